using Proto;

namespace Server;

/// <summary>
/// Copies of a map, each for one hero and a task of his whose row names that map as "mirror": nobody else is there. He leaves it by asking
/// again, or through an exit, and then it goes.
/// </summary>
public sealed class Mirrors
{
    private const int SweepMilliseconds = 5000;

    private readonly World _world;

    public Mirrors(World world)
    {
        _world = world;
        world.On<Proto11404101>(Enter);
        Sweep();
    }

    private void Enter(Hero hero, Proto11404101 wish)
    {
        var isMirror = hero.Land.Space != 0;
        if (hero.IsDead || hero.Carrier != null || (!isMirror && !(hero.Tasks.Has(wish.task_id) && _world.Files.Table("task")[wish.task_id].Int("mirror") == hero.Land.Id)))
            return;
        var land = isMirror ? _world.Land(hero.Land.Id) : _world.Copy(hero.Land);
        _world.Travels.Move(hero, land, hero.Place, hero.Toward);
        hero.Send(new Proto80400115 { space_id = land.Space });
    }

    private void Sweep()
    {
        _world.After(SweepMilliseconds, Sweep);
        foreach (var left in _world.Lands.Where(static land => land.Space != 0 && !land.Heroes.Any()).ToList())
            _world.Close(left);
    }
}
