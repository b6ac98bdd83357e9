namespace Builder;

/// <summary>A map as its author has written it, with the land and the things that follow from that.</summary>
public sealed class MapSource
{
    public MapSource(string file)
    {
        Values = Table.Load(file);
        Land = new Land(Values["land"], Values.Number("size"));
        Furniture = new Furniture(Land, Values["things"], Id);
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
        var footprints = Furniture.Things.Where(thing => Land.Edge.Distance(new(thing.Place.X, thing.Place.Z), 6) < 6).Select(static thing => thing.Footprint()).OfType<System.Numerics.Vector2[]>().ToList();
        var blocked = footprints.Concat(Land.Waters.Select(static water => water.Shore.Points)).Concat(Land.Terraces.Select(static terrace => terrace.Edge.Points));
        return new GroundPlan(
            [
                new GroundArea(Land.Edge.Points, [.. blocked]),
                .. Land.Terraces.Select(terrace => new GroundArea(terrace.Edge.Points, [.. footprints.Where(footprint => footprint.Any(terrace.Edge.Contains))])),
            ],
            Land.Top);
    }
}
