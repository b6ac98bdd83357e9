using System.Numerics;
using Art;
using Engine;

namespace Builder;

/// <summary>What lies on the ground at a point; each part from 0 to 1, and grass where the others leave room.</summary>
public readonly record struct Cover(float Earth, float Paving, float Rock);

/// <summary>
/// The lie of the land: how high it is and what covers it. Drawing, light, plants and ways all ask here, so that they agree.
/// Heights are worked out once for a square of points; between them they are as the drawn triangles are.
/// <code>
/// land = {
///     seed = 3, hills = 9,                                     -- how high it rises behind the edge
///     edge = { { x, z }, ... },                                -- within it one can walk
///     rises = { { x =, z =, r =, up = }, ... },                -- gentle hills and hollows
///     paths = { { width =, of = "earth", { x, z }, ... }, },   -- of earth or paving
///     places = { { x =, z =, r =, of = "paving" }, ... },
///     water = { { depth =, { x, z }, ... }, },
///     terraces = { { up =, of = "masonry", { x, z }, ... }, }, -- only a jump leads there; of cliff, unless it says otherwise
/// }
/// </code>
/// </summary>
public sealed class Land
{
    /// <summary>Metres from one height to the next.</summary>
    public const float Step = 0.5f;

    /// <summary>How far the land goes on behind the map's square.</summary>
    private const float Beyond = 64;

    private readonly record struct Rise(Vector2 Middle, float Radius, float Up);

    private readonly record struct Track(Outline Line, float HalfWidth, bool IsPaved);

    private readonly record struct Basin(Outline Shore, float Depth);

    public sealed record Terrace(Outline Edge, float Up, string Wall)
    {
        /// <summary>The one height of its top.</summary>
        public float Top { get; internal set; }
    }

    private readonly float _hills;
    private readonly Vector2 _seed;
    private readonly Rise[] _rises;
    private readonly Track[] _paths;
    private readonly Basin[] _water;
    private readonly int _count;
    private readonly float[] _heights;

    public Land(Table source, float size)
    {
        Size = size;
        Reach = (size / 2) + Beyond;
        _seed = new Vector2(source.Number("seed") * 37.7f, source.Number("seed") * 11.3f);
        _hills = source.Number("hills", 8);
        Edge = Outline.Smooth(source["edge"].Points(), isClosed: true);
        _rises = [.. source["rises"].Items.Select(static one => new Rise(one.Place, one.Number("r"), one.Number("up")))];
        _paths =
        [
            .. source["paths"].Items.Select(static one => new Track(Outline.Smooth(one.Points(), isClosed: false), one.Number("width", 2.4f) / 2, one.Text("of") == "paving")),
            .. source["places"].Items.Select(static one => new Track(new Outline([one.Place, one.Place + new Vector2(0.01f, 0)], isClosed: false), one.Number("r"), one.Text("of") == "paving")),
        ];
        _water = [.. source["water"].Items.Select(static one => new Basin(Outline.Smooth(one.Points(), isClosed: true), one.Number("depth", 1.2f)))];
        Terraces = [.. source["terraces"].Items.Select(static one => new Terrace(Outline.Smooth(one.Points(), isClosed: true, parts: 3), one.Number("up", 2), one.Has("of") ? one.Text("of") : "cliff"))];

        _count = (int)MathF.Round(2 * Reach / Step) + 1;
        _heights = new float[_count * _count];
        Parallel.For(0, _count, row =>
        {
            for (var column = 0; column < _count; column++)
                _heights[(row * _count) + column] = Rising(PointAt(column, row));
        });
        foreach (var terrace in Terraces)
            terrace.Top = terrace.Edge.Points.Max(Height) + terrace.Up;
        foreach (var basin in _water)
            Waters.Add((basin.Shore, basin.Shore.Points.Min(Height) - 0.12f));
    }

    /// <summary>Of the square that the map's places lie in.</summary>
    public float Size { get; }

    /// <summary>Half the width of all that is drawn.</summary>
    public float Reach { get; }

    public Outline Edge { get; }

    public IReadOnlyList<Terrace> Terraces { get; }

    /// <summary>Ponds with the height of their surface.</summary>
    public List<(Outline Shore, float Level)> Waters { get; } = [];

    public Vector2 PointAt(int column, int row) => (new Vector2(column, row) * Step) - new Vector2(Reach);

    /// <summary>Without terraces.</summary>
    public float Height(Vector2 at)
    {
        var place = Vector2.Clamp((at + new Vector2(Reach)) / Step, Vector2.Zero, new Vector2(_count - 1.001f));
        var (x, z) = ((int)place.X, (int)place.Y);
        var (right, up) = (place.X - x, place.Y - z);
        var first = (z * _count) + x;
        var (a, b, c, d) = (_heights[first], _heights[first + 1], _heights[first + _count], _heights[first + _count + 1]);
        // The two triangles of the square meet on its diagonal from a to d.
        return right > up ? a + ((b - a) * right) + ((d - b) * up) : a + ((d - c) * right) + ((c - a) * up);
    }

    /// <summary>The surface of the water at a point; null on land.</summary>
    public float? WaterLevel(Vector2 at)
    {
        foreach (var (shore, level) in Waters)
        {
            if (shore.Distance(at, 1) < 1 && level > Height(at))
                return level;
        }
        return null;
    }

    /// <summary>Metres to the next shore; negative in the water.</summary>
    public float ShoreDistance(Vector2 at) => Waters.Count == 0 ? 99 : Waters.Min(water => water.Shore.Distance(at, 20));

    /// <summary>Where one stands: the highest ground.</summary>
    public float Top(Vector2 at) => Terraces.FirstOrDefault(terrace => terrace.Edge.Contains(at))?.Top ?? Height(at);

    public Vector3 Normal(Vector2 at) => Vector3.Normalize(new Vector3(
        Height(at - new Vector2(Step, 0)) - Height(at + new Vector2(Step, 0)), 2 * Step, Height(at - new Vector2(0, Step)) - Height(at + new Vector2(0, Step))));

    /// <summary>Whether there is dry ground, and no terrace.</summary>
    public bool IsOpen(Vector2 at, float room = 0) =>
        !_water.Any(basin => basin.Shore.Distance(at, room + 1) < room) && !Terraces.Any(terrace => terrace.Edge.Distance(at, room + 1) < room);

    /// <summary>Metres to the rim of the next path or square; negative on it.</summary>
    public float PathDistance(Vector2 at) => _paths.Length == 0 ? 99 : _paths.Min(path => path.Line.Distance(at, 30) - path.HalfWidth);

    public Cover CoverAt(Vector2 at)
    {
        var rough = Ground.Noise((at * 0.9f) + _seed) * 0.3f;
        var (earth, paving) = (0f, 0f);
        foreach (var path in _paths)
        {
            var part = Math.Clamp(0.5f + ((path.HalfWidth + rough - path.Line.Distance(at, path.HalfWidth + 2)) * 0.75f), 0, 1);
            if (path.IsPaved)
                paving = MathF.Max(paving, part);
            else
                earth = MathF.Max(earth, part);
        }
        foreach (var basin in _water)
            earth = MathF.Max(earth, Math.Clamp(0.95f - ((basin.Shore.Distance(at, 3) + rough) * 0.8f), 0, 1));
        // Worn spots in the grass.
        earth = MathF.Max(earth, (Ground.Noise((at * 0.17f) - _seed) - 0.62f) * 1.5f);
        var steep = Math.Clamp((0.84f - Normal(at).Y) * 5, 0, 1);
        return new Cover(earth, paving, steep);
    }

    private float Rising(Vector2 at)
    {
        var height = (Ground.Noise((at * 0.045f) + _seed) * 0.5f) + (Ground.Noise((at * 0.16f) - _seed) * 0.1f);
        foreach (var rise in _rises)
            height += rise.Up * Soft(1 - (Vector2.Distance(at, rise.Middle) / rise.Radius));
        foreach (var basin in _water)
            height -= basin.Depth * Soft((0.6f - basin.Shore.Distance(at, 4)) / 3);
        var beyond = Edge.Distance(at);
        if (beyond <= 0)
            return height;
        // A bank that is plainly too steep, and behind it hills. Paths that go on out of the map cut through them.
        var open = _paths.Length == 0 ? 0 : _paths.Max(path => Soft(1.4f - ((path.Line.Distance(at, path.HalfWidth + 7) - path.HalfWidth) / 5)));
        var bank = (1.5f + (Ground.Noise((at * 0.12f) + (_seed * 2)) * 0.5f)) * Soft((beyond - 0.3f) / 1.9f);
        var far = MathF.Max(beyond - 3, 0);
        var hill = _hills * (1 + (0.6f * Ground.Noise((at * 0.021f) - _seed))) * Soft(far / (Beyond * 0.9f)) + (far * 0.06f);
        return height + (bank * (1 - open)) + (hill * (1 - (open * 0.55f)));
    }

    private static float Soft(float part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - (2 * part));
    }
}
