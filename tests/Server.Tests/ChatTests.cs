/*
 * Checks the limits on chat: a text too long is refused without harming the next one, and a player
 * who stops reading loses his connection. Both tests let two players join one TestRealm and talk
 * through its messages.
 */
using Proto;

namespace Server.Tests;

/// <summary>What players say, and what one of them can do to the others with it.</summary>
public class ChatTests
{
    private const int ToAll = 1;

    [Test]
    public void Nobody_says_more_than_others_can_read()
    {
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        // If the 100,000 letters had gone through, bert would hear them first and the check for
        // "Hello" would fail.
        anna.Send(new Proto10200002 { channel = ToAll, wcontent = new string('a', 100_000) });
        anna.Hear<Proto80200007>(notice => notice.content.Contains("at most", StringComparison.Ordinal));
        anna.Send(new Proto10200002 { channel = ToAll, wcontent = "Hello" });
        Assert.That(bert.Hear<Proto80200002>().content[0].content, Is.EqualTo("Hello"));
    }

    [Test]
    public void Who_does_not_read_is_given_up_before_he_fills_the_memory()
    {
        const int Sound = 200_000;
        using var realm = new TestRealm();
        using var anna = realm.Join("Anna");
        using var bert = realm.Join("Bert");
        var deaf = realm.World.Lands.First().Heroes.Last();
        Assert.That(deaf.Name, Is.EqualTo("Bert"));
        anna.Send(new Proto10200002 { channel = ToAll, vcontent = new byte[Sound], voice_len = 1 });
        var voice = anna.Hear<Proto80200002>().content[0].voice_id;
        // A hundred wishes for 200,000 bytes ask for 20,000,000, and bert never listens.
        for (var i = 0; i < 100; i++)
            bert.Send(new Proto10200006 { voice_id = voice });
        for (var waits = 0; waits < 1000 && deaf.Player != null; waits++)
            anna.TryHear<Proto50999999>(seconds: 1);
        Assert.That(deaf.Player, Is.Null);
    }
}
