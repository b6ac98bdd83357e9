using Proto;

namespace Server;

/// <summary>Who has died stands up again: at once where newcomers arrive, or after a while near where he fell.</summary>
public sealed class Revivals
{
    private const int Here = 2;
    private const int WaitHereMilliseconds = 10_000;

    private readonly World _world;

    public Revivals(World world)
    {
        _world = world;
        world.On<Proto10400203>(Revive);
    }

    private void Revive(Hero hero, Proto10400203 wish)
    {
        if (!hero.IsDead || (wish.relive == Here && _world.Now < hero.LastFight + WaitHereMilliseconds))
            return;
        hero.Life = hero.MostLife / 2;
        // Others see a new body; the old one lies and would stay there.
        _world.Travels.Move(hero, hero.Land, Refuge.Near(hero, hero.Land, wish.relive == Here ? hero.Place : hero.Land.Arrival), hero.Toward);
        hero.Send(new Proto50400203 { scene_id = hero.Land.Id, cur_blood = hero.Life, cur_magic = hero.Magic, coord = Ground.Coord(hero.Place) });
    }
}
