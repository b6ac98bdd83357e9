using System.Numerics;
using Proto;

namespace Server;

/// <summary>Heroes come into the world, go from map to map and leave. Whose line breaks keeps his place for a while.</summary>
public sealed class Travels
{
    private const int PatienceMilliseconds = 60_000;
    private const int SaveMilliseconds = 4000;
    private const int TellAgainMilliseconds = 300_000;
    private const int SomebodyElse = 1;

    // An exit of the map's source counts as reached from a little further away: the hero walks on while his wish travels.
    private const float ExitReach = 300;

    private readonly World _world;
    private readonly Accounts _accounts;
    private readonly Dictionary<long, Hero> _heroes = [];
    private Task _saving = Task.CompletedTask;
    private bool _isStored = true;
    private long _tellAgainAt;

    public Travels(World world, Accounts accounts)
    {
        _world = world;
        _accounts = accounts;
        world.On<Proto10400110>(ChangeMap);
        SaveRegularly();
    }

    /// <summary>From any thread. The role is read after all that is still to be stored, in which he may be himself.</summary>
    public void Enter(Player player, long role) => _world.Post(() => _saving = _saving.ContinueWith(_ =>
    {
        if (_accounts.Begin(player.Account!, role) is { } known)
            _world.Post(() => Enter(player, known));
        else
            player.SendAway(SomebodyElse);
    }, TaskScheduler.Default));

    /// <summary>The role as it was stored; one that is still here goes on as it is.</summary>
    private void Enter(Player player, Role role)
    {
        Leave(player);
        // Meanwhile he may have been in the world of another server.
        if (_heroes.TryGetValue(role.Id, out var hero) && hero.Role.Visit < role.Visit - 1)
        {
            Dismiss(hero);
            hero = null;
        }
        if (hero != null)
            hero.Role.Visit = role.Visit;
        // The line may have ended while we read.
        if (player.HasLeft)
            return;
        if (hero != null)
        {
            SendAway(hero);
        }
        else
        {
            _heroes[role.Id] = hero = new Hero(role, _world) { Account = player.Account };
            var land = _world.Land(role.Map);
            var place = land.Id == role.Map ? land.Ground.At(new Vector3(role.X, role.Y, role.Z)) : null;
            land.Add(hero, Refuge.Near(hero, land, place ?? land.Arrival));
        }
        hero.Player = player;
        player.Hero = hero;
        // Who plays another hero does not come back for the one that he left.
        foreach (var left in _heroes.Values.Where(other => other.Player == null && other.Account == player.Account).ToList())
            SaveAndRemove(left);
        Introduce(hero);
        if (!_isStored)
            TellTrouble(hero);
    }

    private static void SendAway(Hero hero)
    {
        if (hero.Player is not { } player)
            return;
        player.Hero = null;
        hero.Player = null;
        player.SendAway(SomebodyElse);
    }

    /// <summary>His line ended, by his will or not.</summary>
    public void Leave(Player player)
    {
        if (player.Hero is not { } hero)
            return;
        player.Hero = null;
        hero.Player = null;
        hero.Stop();
        hero.Seen.Clear();
        // His player may look at his heroes next.
        Save([hero]);
        if (_heroes.Values.Any(other => other.Player?.Account == player.Account))
        {
            Remove(hero);
            return;
        }
        var left = hero.LeftAt = _world.Now;
        _world.After(PatienceMilliseconds, () =>
        {
            if (hero.Player == null && hero.LeftAt == left && _heroes.GetValueOrDefault(hero.Id) == hero)
                SaveAndRemove(hero);
        });
    }

    private void SaveAndRemove(Hero hero)
    {
        Save([hero]);
        Remove(hero);
    }

    private void Remove(Hero hero)
    {
        hero.Land.Remove(hero);
        _heroes.Remove(hero.Id);
    }

    /// <summary>From any thread: his record is gone, or another server has a newer one.</summary>
    public void Forget(long role, int visit = int.MaxValue) => _world.Post(() =>
    {
        if (_heroes.TryGetValue(role, out var hero) && hero.Role.Visit <= visit)
            Dismiss(hero);
    });

    /// <summary>Without storing him.</summary>
    private void Dismiss(Hero hero)
    {
        SendAway(hero);
        Remove(hero);
    }

    public void Move(Hero hero, Land land, Vector3 place, float toward)
    {
        hero.Land.Remove(hero);
        hero.Toward = toward;
        land.Add(hero, place);
    }

    /// <summary>Stores all heroes. The file may keep us waiting for another server, so that happens beside the world.</summary>
    public Task Save() => Save(_heroes.Values);

    private Task Save(IEnumerable<Hero> heroes)
    {
        var roles = heroes.Select(static hero => hero.ToStore()).ToList();
        return _saving = roles.Count == 0 ? _saving : _saving.ContinueWith(_ => Store(roles), TaskScheduler.Default);
    }

    private void Store(List<Role> roles)
    {
        try
        {
            foreach (var late in _accounts.Update(roles))
                Forget(late.Id, late.Visit);
            _world.Post(() => Tell(isStored: true));
        }
        catch (Exception problem) when (Accounts.IsOfDisk(problem))
        {
            Console.Error.WriteLine($"The heroes could not be stored: {problem.Message}");
            _world.Post(() => Tell(isStored: false));
        }
    }

    /// <summary>Players learn that they lose what they win, while there is still something that they can do about it.</summary>
    private void Tell(bool isStored)
    {
        if (isStored == _isStored && (isStored || _world.Now < _tellAgainAt))
            return;
        (_isStored, _tellAgainAt) = (isStored, _world.Now + TellAgainMilliseconds);
        foreach (var hero in _heroes.Values)
            TellTrouble(hero);
    }

    private void TellTrouble(Hero hero)
    {
        if (_isStored)
            hero.Player?.Say("Your progress is saved again.");
        else
            hero.Player?.Say("Your progress can't be saved! The disk is full, or nobody may write there. What you win now is lost when you leave.", isToConfirm: true);
    }

    private void SaveRegularly() => _world.After(SaveMilliseconds, () =>
    {
        Save();
        SaveRegularly();
    });

    private static void Introduce(Hero hero)
    {
        hero.Seen.Clear();
        foreach (var message in hero.Introduction())
            hero.Send(message);
    }

    private void ChangeMap(Hero hero, Proto10400110 wish)
    {
        var exit = hero.Land.Source["exits"].Items.FirstOrDefault(exit =>
            exit.Int("map") == wish.scene_id && Ground.Distance(hero.Goal, Ground.PlaceOf(exit)) < (100 * exit.Number("r", 1)) + ExitReach);
        if (exit == null || hero.IsDead)
            return;
        var land = _world.Land(wish.scene_id);
        Take(hero, land, Refuge.Near(hero, land, land.Ground.At(Ground.PlaceOf(exit["to"])) ?? land.Arrival), exit["to"].Number("dir"));
    }

    /// <summary>Moves him, and lets his client open the map there.</summary>
    public void Take(Hero hero, Land land, Vector3 place, float toward)
    {
        Move(hero, land, place, toward);
        hero.CameAt = _world.Now;
        hero.Send(new Proto50400110
        {
            scene_id = land.Id,
            pixel_x = (int)hero.Place.X,
            pixel_y = (int)hero.Place.Y,
            pixel_z = (int)hero.Place.Z,
            space_id = land.Space,
        });
        if (Riding.SeatOf(hero) is { } seat)
            hero.Send(seat);
        hero.Tasks.Reached(land.Id);
    }
}
