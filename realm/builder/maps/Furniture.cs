using System.Numerics;
using Art;

namespace Builder;

/// <summary>
/// Places all that stands on a map: what its source lists, and plants by rules, so that no spot is bare and the edge is plain to see.
/// <code>
/// things = {
///     { "house", x =, z =, dir =, kind =, size = },      -- dir is where its front looks
///     { "fence", { x, z }, { x, z }, ... },               -- along a line
///     { "tree", x =, z =, r =, every = 3 },               -- a grove: about one on a square of so many metres
/// }
/// </code>
/// </summary>
public sealed class Furniture
{
    private readonly Land _land;
    private readonly Random _random;
    private readonly List<Thing> _things = [];

    // What is placed already, by squares, so that plants keep their distance.
    private readonly Dictionary<(int, int), List<(Vector2 At, float Radius)>> _taken = [];

    public Furniture(Land land, Table things, int seed)
    {
        (_land, _random) = (land, new Random(seed));
        foreach (var entry in things.Items)
            Place(entry);
        PlantBeyondTheEdge();
        PlantMeadows();
    }

    public IReadOnlyList<Thing> Things => _things;

    private void Place(Table entry)
    {
        if (!Furnishing.All.TryGetValue(entry.Kind, out var kind))
            throw new InvalidDataException($"There is no \"{entry.Kind}\" to place; known are {string.Join(", ", Furnishing.All.Keys)}.");
        var size = entry.Number("size", 1);
        if (entry.Points() is { Length: > 1 } line)
            PlaceAlong(entry.Kind, kind, line);
        else if (entry.Has("every"))
            Grow(entry.Kind, entry.Place, entry.Number("r"), entry.Number("every"), size);
        else
            Add(entry.Kind, (int)entry.Number("kind"), entry.Place, 90 - entry.Number("dir", 270), size);
    }

    private void PlaceAlong(string name, Furnishing kind, Vector2[] line)
    {
        for (var i = 1; i < line.Length; i++)
        {
            var way = line[i] - line[i - 1];
            var count = Math.Max((int)MathF.Round(way.Length() / kind.Length), 1);
            for (var piece = 0; piece < count; piece++)
            {
                var at = line[i - 1] + (way * (piece + 0.5f) / count);
                Add(name, piece, at, -MathF.Atan2(way.Y, way.X) * 180 / MathF.PI, 1, stretch: way.Length() / count / kind.Length);
            }
        }
    }

    private void Grow(string name, Vector2 middle, float radius, float every, float size)
    {
        for (var left = (int)(MathF.PI * radius * radius / (every * every) * 1.6f); left > 0; left--)
        {
            var at = middle + (Outline.Direction(_random.NextSingle() * MathF.Tau) * MathF.Sqrt(_random.NextSingle()) * radius);
            if (_land.PathDistance(at) > 1 && _land.IsOpen(at, 0.8f) && IsFree(at, every * 0.4f))
                Add(name, _random.Next(99), at, _random.Next(360), size * Vary(0.2f));
        }
    }

    private void Add(string name, int variant, Vector2 at, float turn, float size, float stretch = 1)
    {
        var mesh = Furnishing.All[name].Mesh(variant);
        var thing = new Thing(name, mesh, new Vector3(at.X, _land.Top(at), at.Y), turn, new Vector3(size * stretch, size, size));
        _things.Add(thing);
        if (thing.Kind.Blocks)
            Take(at, MathF.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) * size / 2);
    }

    private void Take(Vector2 at, float radius)
    {
        for (var x = Square(at.X - radius); x <= Square(at.X + radius); x++)
        {
            for (var z = Square(at.Y - radius); z <= Square(at.Y + radius); z++)
            {
                if (!_taken.TryGetValue((x, z), out var list))
                    _taken[(x, z)] = list = [];
                list.Add((at, radius));
            }
        }
    }

    private bool IsFree(Vector2 at, float radius)
    {
        for (var x = Square(at.X - radius); x <= Square(at.X + radius); x++)
        {
            for (var z = Square(at.Y - radius); z <= Square(at.Y + radius); z++)
            {
                if (_taken.TryGetValue((x, z), out var list) && list.Any(other => Vector2.Distance(other.At, at) < other.Radius + radius))
                    return false;
            }
        }
        return true;
    }

    private static int Square(float at) => (int)MathF.Floor(at / 4);

    // ---- plants

    /// <summary>A dense wood on the bank and the hills behind it, coarser where nobody comes.</summary>
    private void PlantBeyondTheEdge()
    {
        Scatter(_land.Reach - 2, 3.2f, at =>
        {
            var beyond = _land.Edge.Distance(at);
            if (beyond < 1 || _land.PathDistance(at) < 1.6f || !_land.IsOpen(at, 1) || (beyond > 16 && _random.NextSingle() < 0.55f))
                return;
            var wood = Ground.Noise(at * 0.06f) + (_random.NextSingle() * 0.6f);
            if (beyond < 2.6f)
                Add(_random.Next(4) == 0 ? "rock" : "bush", _random.Next(99), at, _random.Next(360), 1.3f * Vary(0.3f));
            else
                Add((beyond > 14 ? "far " : "") + (wood > 0.3f ? "pine" : "tree"), _random.Next(99), at, _random.Next(360), 1.25f * Vary(0.25f));
        });
    }

    private void PlantMeadows()
    {
        Scatter(_land.Size / 2, 1.9f, at =>
        {
            if (_land.Edge.Distance(at, 3) > 2 || _land.PathDistance(at) < 0.5f || !_land.IsOpen(at, 0.3f) || !IsFree(at, 0.1f))
                return;
            if (Ground.Noise(at * 0.21f) + _random.NextSingle() > 0.35f)
                Add("grass", _random.Next(99), at, _random.Next(360), Vary(0.3f));
        });
    }

    /// <summary>Places over the whole square, each a little off its row.</summary>
    private void Scatter(float reach, float every, Action<Vector2> plant)
    {
        for (var z = -reach; z < reach; z += every)
        {
            for (var x = -reach; x < reach; x += every)
                plant(new Vector2(x + (_random.NextSingle() * every), z + (_random.NextSingle() * every)));
        }
    }

    private float Vary(float by) => 1 + ((_random.NextSingle() - 0.5f) * 2 * by);
}
