using Proto;

namespace Server;

/// <summary>
/// Scenes that clients play, from the table "acting". One with "first" is shown to each hero once, when he comes into the world; it counts
/// as seen when it has ended.
/// </summary>
public sealed class Scenes
{
    private readonly Row _scenes;

    public Scenes(World world)
    {
        _scenes = world.Files.Table("acting");
        world.On<Proto10400111>(End);
    }

    /// <summary>The scene that he has not seen yet; 0 for none.</summary>
    public int FirstOf(Hero hero) => _scenes.Numbered.FirstOrDefault(scene => IsFor(hero, scene.Id)).Id;

    private bool IsFor(Hero hero, int scene) => _scenes[scene].Has("first") && _scenes[scene]["endPos"].Int(1) == hero.Land.Id && !hero.Role.Scenes.Contains(scene);

    // His client has left him standing somewhere; the table knows where.
    private void End(Hero hero, Proto10400111 end)
    {
        var scene = FirstOf(hero);
        var place = _scenes[scene]["endPos"];
        if (scene == 0 || end.scene_id != hero.Land.Id || hero.Land.Ground.At(new(place.Int(2), place.Int(3), place.Int(4))) is not { } ground)
            return;
        hero.Role.Scenes.Add(scene);
        hero.Follow([]);
        hero.Place = ground;
    }
}
