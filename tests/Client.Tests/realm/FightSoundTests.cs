/*
 * Starts more sounds at once than a quiet fight would, with the own blow last, and then lets the
 * hero die and come back dead. Sounds looks for a busy player by the beginning of its sound's
 * name.
 */
namespace Client.Tests;

[Fresh]
public class FightSoundTests
{
    [Test]
    public void The_own_blow_is_heard_in_a_crowd_and_a_fall_only_once()
    {
        using var visitor = new Visitor();
        var role = visitor.Play("Anna");
        foreach (var sound in new[] { "howl", "claw", "roots", "player_dead_male", "player_dead_female", "howl", "claw", "swing" })
            AudioManager.play(sound);
        visitor.Until(static () => Sounds("swing"));
        // The fall played by hand must end first, or it would pass for the real one below.
        visitor.Until(static () => !Sounds("player_dead"));

        Visitor.Master("harm", 9000);
        visitor.Until(static () => Sounds("player_dead"));
        Visitor.Run("require('server').returnToHeroes()");
        visitor.Click("Play");
        visitor.Until(() => ThingUtil.instance.getRole() is { avatar: not null, data.isDead: true } back && back != role);
        // Looks in each frame, as a sound may be short.
        for (var i = 0; i < 50; i++)
        {
            visitor.Frames(1);
            Assert.That(Sounds("player_dead"), Is.False);
        }
    }

    private static bool Sounds(string name) => Engine.Scenes.FindAll<AudioItem>().Exists(player => player.IsBusy && player.id!.StartsWith(name, StringComparison.Ordinal));
}
