using Proto;

namespace Server;

/// <summary>
/// Heroes ride what they have put on as their mount. One with seats for two is a thing of its own for clients: its rider may ask somebody
/// beside him to sit behind him.
/// </summary>
public sealed class Riding
{
    // Of 80400208: who sits where, not what he wears.
    private const int Seat = 1;
    private const int Accepts = 1;
    private const int LookMilliseconds = 200;
    private const int WaitMilliseconds = 30_000;
    private const float Reach = 600;

    // What 51402402 says.
    private const int Fine = 0;
    private const int TooLate = 1;

    private readonly World _world;
    private readonly Dictionary<(long From, long To), long> _askedAt = [];

    public Riding(World world)
    {
        _world = world;
        world.On<Proto11400415>((hero, wish) =>
        {
            if (wish.ride_on == 0)
                GetOff(hero);
            else if (hero.Worn.ContainsKey("mount") && hero.Carrier == null && !hero.IsDead)
                GetOn(hero, hero);
            hero.Send(new Proto51400415 { mount_id = hero.Worn.GetValueOrDefault("mount"), ride_on = hero.Carrier == null ? 0 : 1 });
        });
        world.On<Proto11402401>(Ask);
        world.On<Proto11402402>(Answer);
        KeepTogether();
    }

    private static bool HasSeat(Hero hero) => hero.Carrier == hero && hero.Mount.Has("seats") && !hero.Land.Heroes.Any(other => other != hero && other.Carrier == hero);

    private void Ask(Hero hero, Proto11402401 wish)
    {
        if (!HasSeat(hero) || Beside(hero, wish.role_id) is not { Carrier: null } asked)
            return;
        _askedAt[(hero.Id, asked.Id)] = _world.Now;
        asked.Send(new Proto80400241 { role_id = hero.Id, role_name = hero.Name });
    }

    private static Hero? Beside(Hero hero, long id) =>
        hero.Land.Heroes.FirstOrDefault(other => other.Id == id && other != hero && !other.IsDead && Ground.Distance(hero.Place, other.Place) < Reach);

    private void Answer(Hero hero, Proto11402402 answer)
    {
        if (!_askedAt.Remove((answer.role_id, hero.Id), out var time))
            return;
        var isPossible = _world.Now - time < WaitMilliseconds && !hero.IsDead && hero.Carrier == null && Beside(hero, answer.role_id) is { } main && HasSeat(main);
        if (Beside(hero, answer.role_id) is { } asker)
        {
            asker.Send(new Proto80400242 { respone_type = answer.respone_type, role_id = hero.Id, role_name = hero.Name });
            if (answer.respone_type == Accepts && isPossible)
                GetOn(hero, asker);
        }
        hero.Send(new Proto51402402 { condition = isPossible || answer.respone_type != Accepts ? Fine : TooLate });
    }

    // ---- on and off

    private static void GetOn(Hero hero, Hero carrier)
    {
        hero.Arrive();
        hero.TakeStance(isReadyToFight: false);
        hero.Carrier = carrier;
        Tell(hero);
    }

    /// <summary>Also who sits behind him.</summary>
    public static void GetOff(Hero hero)
    {
        if (hero.Carrier is not { } carrier)
            return;
        var wasShared = carrier.Mount.Has("seats");
        foreach (var other in hero.Land.Heroes.Where(other => other != hero && other.Carrier == hero).ToList())
            GetOff(other);
        hero.Carrier = null;
        if (wasShared)
            hero.Land.Tell(hero, new Proto80400243 { role_id = hero.Id });
        Tell(hero);
    }

    private static void Tell(Hero hero)
    {
        hero.UpdateValues();
        hero.Change(FightChange.Speed, hero.Pace);
        hero.Land.Tell(hero, SeatOf(hero) ?? hero.Land.World.Wardrobe.NewLooks(hero));
    }

    /// <summary>Where somebody sits on a mount for two; null for all others.</summary>
    public static Proto80400208? SeatOf(Hero hero) => hero.Carrier is { } carrier && carrier.Mount.Has("seats")
        ? new Proto80400208 { role_id = hero.Id, update_type = Seat, mount_id = carrier.Mount.Int("seats"), src_role_id = carrier.Id }
        : null;

    /// <summary>Who rides behind somebody goes where he goes, also to other maps. Death, and a line that broke for good, part them.</summary>
    private void KeepTogether()
    {
        _world.After(LookMilliseconds, KeepTogether);
        foreach (var hero in _world.Heroes.Where(static hero => hero.Carrier != null).ToList())
        {
            // Who got off a moment ago may have taken him along.
            if (hero.Carrier is not { } carrier)
                continue;
            if (hero.IsDead || carrier.IsDead || carrier.Carrier != carrier || !carrier.Worn.ContainsKey("mount") || !carrier.Land.Beings.Contains(carrier))
                GetOff(hero);
            else if (carrier.Land != hero.Land)
                _world.Travels.Take(hero, carrier.Land, carrier.Place, carrier.Toward);
        }
    }
}
