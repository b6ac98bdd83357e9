using System.Numerics;
using Paths;

namespace Builder;

/// <summary>Makes sure that players come to everything on a map: on foot from where they arrive, and by its jumps.</summary>
public static class MapCheck
{
    private const float MapUnits = 100;
    private const int FromAbove = 5000;

    /// <exception cref="InvalidDataException">Its text names what is out of reach.</exception>
    public static void Run(MapSource map, byte[] ways)
    {
        var data = new MapData();
        data.read(ways);
        var ground = data.nav!;
        var reached = new List<Vector3> { Stand("the arrival", map.Values["arrival"]) };
        var jumps = map.Values["jumps"].Items.Select((jump, i) => (From: Stand($"jump {i + 1}", jump), To: Stand($"the end of jump {i + 1}", jump["to"]))).ToList();
        // Each round may open the way to further jumps.
        for (var before = 0; before < reached.Count;)
        {
            before = reached.Count;
            reached.AddRange(jumps.Where(jump => IsReached(jump.From) && !IsReached(jump.To)).Select(static jump => jump.To).ToList());
        }
        foreach (var kind in new[] { "exits", "npcs", "monsters", "gather", "jumps" })
        {
            foreach (var (number, place) in map.Values[kind].Items.Index())
            {
                if (!IsReached(Stand($"{kind} {number + 1}", place)))
                    throw new InvalidDataException($"{map.Values.Text("name")}: no way leads to {Name($"{kind} {number + 1}", place)}.");
            }
        }

        bool IsReached(Vector3 place) => reached.Exists(from => from == place || ground.findPath(from, place) is { Count: > 0 });

        Vector3 Stand(string what, Table place) =>
            ground.getRoundCellByPos(new Vector3(place.Place.X, 0, place.Place.Y) * MapUnits, FromAbove, -1)?.foundPos
            ?? throw new InvalidDataException($"{map.Values.Text("name")}: nobody can stand at {Name(what, place)}.");
    }

    private static string Name(string what, Table place) => FormattableString.Invariant($"{what} ({place.Place.X}, {place.Place.Y})");
}
