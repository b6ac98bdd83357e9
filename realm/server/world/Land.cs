using System.Numerics;
using Proto;

namespace Server;

/// <summary>One map and all who are on it. Decides what each player sees, and tells him.</summary>
/// <param name="space">0 for the map itself, another number for each copy of it.</param>
public sealed class Land(World world, Row source, Ground ground, int space = 0)
{
    // Who comes nearer appears, who goes further disappears; between them nothing flickers.
    private const float Near = 4500;
    private const float Far = 5200;
    private const int LookMilliseconds = 300;

    private readonly List<Being> _beings = [];
    private long _nextLook;

    public World World { get; } = world;

    public int Id { get; } = source.Int("id");

    public int Space { get; } = space;

    /// <summary>The map as its author describes it, in metres.</summary>
    public Row Source { get; } = source;

    public Ground Ground { get; } = ground;

    public IReadOnlyList<Being> Beings => _beings;

    public IEnumerable<Hero> Heroes => _beings.OfType<Hero>();

    public Vector3 Arrival => Ground.At(Ground.PlaceOf(Source["arrival"])) ?? throw new InvalidDataException($"Nobody can stand at the arrival of {Source.Text("name")}.");

    /// <summary>Monsters leave heroes in peace there.</summary>
    public bool IsSafe(Vector3 place) => Source["safe"].Items.Any(area => Ground.Distance(place, Ground.PlaceOf(area)) <= 100 * area.Number("r"));

    public void Add(Being being, Vector3 place)
    {
        being.Land = this;
        being.Place = place;
        being.Follow([]);
        _beings.Add(being);
        _nextLook = 0;
    }

    public void Remove(Being being)
    {
        _beings.Remove(being);
        Tell(being, new Proto80400104 { mover_id = being.Id }, except: being);
        foreach (var hero in Heroes)
            hero.Seen.Remove(being);
        (being as Hero)?.Seen.Clear();
    }

    /// <summary>Tells the player himself and all who see him, it or her.</summary>
    public void Tell(Being about, ProtoMessage message, Being? except = null)
    {
        byte[]? frame = null;
        foreach (var hero in Heroes)
        {
            if (hero != except && (hero == about || hero.Seen.Contains(about)))
                hero.Send(frame ??= Frames.Of(message));
        }
    }

    public void Step(float seconds)
    {
        // A map without players stands still.
        if (!Heroes.Any())
            return;
        // First, so that nobody acts unseen.
        if (World.Now >= _nextLook)
        {
            _nextLook = World.Now + LookMilliseconds;
            foreach (var hero in Heroes)
                Look(hero);
        }
        foreach (var being in _beings.ToArray())
        {
            if (being.Land == this)
                being.Step(seconds);
        }
    }

    private void Look(Hero hero)
    {
        foreach (var being in _beings)
        {
            if (being == hero)
                continue;
            var distance = Ground.Distance(hero.Place, being.Place);
            if (distance < Near && hero.Seen.Add(being))
            {
                foreach (var message in being.Appearance())
                    hero.Send(message);
                // While he was out of sight, whoever sits behind him stood on his own feet there.
                if (being == hero.Carrier && Riding.SeatOf(hero) is { } seat)
                    hero.Send(seat);
            }
            else if (distance > Far && hero.Seen.Remove(being))
            {
                hero.Send(new Proto80400104 { mover_id = being.Id });
            }
        }
    }
}
