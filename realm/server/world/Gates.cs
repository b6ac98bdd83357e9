using System.Numerics;
using Proto;

namespace Server;

/// <summary>
/// Walls of a map that open for one hero after the other: each for whoever has taken the task that its source names, or has done it.
/// </summary>
public sealed class Gates
{
    private const int Open = 1;
    private const int LookMilliseconds = 300;

    private readonly World _world;

    // The gates that a player's client knows to be open, by his hero and the map that he is on.
    private readonly Dictionary<Hero, (Land Land, Player? Player, HashSet<int> Gates)> _told = [];

    public Gates(World world)
    {
        _world = world;
        Look();
    }

    private void Look()
    {
        _world.After(LookMilliseconds, Look);
        foreach (var hero in _world.Heroes)
        {
            if (!_told.TryGetValue(hero, out var known) || known.Land != hero.Land || known.Player != hero.Player)
                _told[hero] = known = (hero.Land, hero.Player, []);
            foreach (var gate in hero.Land.Source["walls"].Items.Where(gate => IsOpen(hero, gate) && known.Gates.Add(gate.Int("id"))))
                hero.Send(new Proto81401703 { even_id = gate.Int("id"), even_value = Open });
        }
        foreach (var gone in _told.Keys.Where(static hero => !hero.Land.Beings.Contains(hero)).ToList())
            _told.Remove(gone);
    }

    private static bool IsOpen(Hero hero, Row gate) => !gate.Has("task") || hero.Tasks.Has(gate.Int("task"));

    /// <summary>A way through a gate that is closed for him.</summary>
    public static bool Bars(Hero hero, IEnumerable<Vector3> way) => Bars(hero, hero.Land, hero.Place, way);

    public static bool Bars(Hero hero, Land land, Vector3 from, IEnumerable<Vector3> way)
    {
        foreach (var to in way)
        {
            if (land.Source["walls"].Items.Any(gate => !IsOpen(hero, gate) && Crosses(from, to, Ground.PlaceOf(gate["from"]), Ground.PlaceOf(gate["to"]))))
                return true;
            from = to;
        }
        return false;
    }

    private static bool Crosses(Vector3 a, Vector3 b, Vector3 c, Vector3 d) => Side(a, b, c) * Side(a, b, d) < 0 && Side(c, d, a) * Side(c, d, b) < 0;

    private static float Side(Vector3 from, Vector3 to, Vector3 point) => ((to.X - from.X) * (point.Z - from.Z)) - ((to.Z - from.Z) * (point.X - from.X));
}
