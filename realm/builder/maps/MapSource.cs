using System.Numerics;

namespace Builder;

/// <summary>A map as its author has written it, with the land and the things that follow from that.</summary>
public sealed class MapSource
{
    /// <summary>How far the face of a terrace stands out in front of its edge.</summary>
    private const float WallThickness = 0.6f;

    /// <summary>Metres at which haze hides everything, unless the map's look says it; nothing is drawn beyond.</summary>
    public const float SeenTo = 120;

    public MapSource(string file)
    {
        Values = Table.Load(file);
        Land = new Land(Values["land"], Values.Number("size"));
        Furniture = new Furniture(Land, Values, Id);
    }

    public Table Values { get; }

    public int Id => (int)Values.Number("id");

    /// <summary>Of its scene and its files, such as "s1001".</summary>
    public string Name => Values.Text("src_id");

    public Land Land { get; }

    public Furniture Furniture { get; }

    /// <summary>The ground as the ways need it, from the same things that are drawn.</summary>
    public GroundPlan Plan()
    {
        // What stands behind the edge is out of reach already.
        var footprints = Furniture.Things
            .Where(thing => Land.Edge.Distance(new Vector2(thing.Place.X, thing.Place.Z), 3) < 3)
            .Select(static thing => thing.Footprint())
            .OfType<Vector2[]>()
            .ToList();
        var main = new GroundArea(Land.Edge.Points,
        [
            .. footprints.Where(footprint => !Land.Terraces.Any(terrace => footprint.All(terrace.Edge.Contains))),
            .. Land.Waters.Select(static water => water.Shore.Points),
            .. Land.Terraces.Select(static terrace => terrace.Edge.Grown(WallThickness)),
        ]);
        var terraces = Land.Terraces.Select(terrace => new GroundArea(terrace.Edge.Grown(-WallThickness / 2), [.. footprints.Where(footprint => footprint.Any(terrace.Edge.Contains))]));
        return new GroundPlan([main, .. terraces], Land.Top);
    }
}
