/*
 * Fills a map with things in one go: the constructor does the work and Things hands out the
 * result. It first reserves spots that must stay clear, then adds terrace walls, the things listed
 * in the source, shore plants, the wood beyond the edge and last the ground cover. Add records a
 * thing and, if its kind blocks, reserves a circle through Take; later plants ask IsFree and give
 * way. Walls, listed single things and lines, and shore plants are added without asking. One
 * seeded random source serves every step, so the order of steps and draws is part of the result.
 */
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
    /// <summary>
    /// Shared by all steps: one draw more or less changes whatever is placed after it, even with
    /// the same seed.
    /// </summary>
    private readonly Random _random;

    // From 0 for meadows to 1 for a dark wood.
    private readonly float _wild;
    private readonly List<Thing> _things = [];

    // What is placed already, by squares, so that plants keep their distance.
    private readonly Dictionary<(int, int), List<(Vector2 At, float Radius)>> _taken = [];

    public Furniture(Land land, Table source, int seed)
    {
        (_land, _random, _wild) = (land, new Random(seed), source["land"].Number("wild"));
        // These spots get no thing here, only a circle of 1.2 m. A tuft, which asks for 0.05 m,
        // therefore stays at least 1.25 m away.
        foreach (var kept in new[] { "npcs", "monsters", "exits", "jumps", "gather" }.SelectMany(key => source[key].Items).Append(source["arrival"]))
            Take(kept.Place, 1.2f);
        foreach (var landing in source["jumps"].Items)
            Take(landing["to"].Place, 1.2f);
        foreach (var terrace in land.Terraces)
            WallIn(terrace);
        foreach (var entry in source["things"].Items)
            Place(entry);
        // Plants come after the walls and listed things because IsFree knows only what has been
        // taken so far.
        PlantShores();
        PlantBeyondTheEdge();
        PlantGround();
    }

    public IReadOnlyList<Thing> Things => _things;

    private void Place(Table entry)
    {
        if (!Furnishing.All.TryGetValue(entry.Kind, out var kind))
            throw new InvalidDataException($"There is no \"{entry.Kind}\" to place; known are {string.Join(", ", Furnishing.All.Keys)}.");
        // The form of the entry decides: two or more points make a line, "every" makes a grove,
        // anything else is a single thing. A line takes no notice of size.
        var size = entry.Number("size", 1);
        if (entry.Points() is { Length: > 1 } line)
            PlaceAlong(entry.Kind, kind, line);
        else if (entry.Has("every"))
            Grow(entry.Kind, entry.Place, entry.Number("r"), entry.Number("every"), size);
        else
            Add(entry.Kind, (int)entry.Number("kind"), entry.Place, 90 - entry.Number("dir", 270), new Vector3(size));
    }

    /// <summary>
    /// Divides each stretch into whole pieces and scales their length to fill it without gaps. With
    /// pieces of 3 m, a stretch of 10 m gets 3 pieces, each stretched by 1.11, with middles at 1/6,
    /// 1/2 and 5/6 of the way. The kind needs a Length above 0.
    /// </summary>
    private void PlaceAlong(string name, Furnishing kind, Vector2[] line)
    {
        for (var i = 1; i < line.Length; i++)
        {
            var way = line[i] - line[i - 1];
            var count = Math.Max((int)MathF.Round(way.Length() / kind.Length), 1);
            for (var piece = 0; piece < count; piece++)
                Add(name, _random.Next(99), line[i - 1] + (way * (piece + 0.5f) / count), Along(way), new Vector3(way.Length() / count / kind.Length, 1, 1));
        }
    }

    /// <summary>The turn that lays a piece along a way.</summary>
    private static float Along(Vector2 way) => -MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;

    /// <summary>Stands rocks or masonry before the edge of a terrace, up to its top.</summary>
    private void WallIn(Land.Terrace terrace)
    {
        var length = Furnishing.All[terrace.Wall].Length;
        var outer = new Outline(terrace.Edge.Grown(0.12f), isClosed: true);
        // Steps are shorter than a piece, so neighbours overlap and leave no gap.
        foreach (var (at, along) in outer.Walk(length * 0.93f))
        {
            // The foot is sunk 0.2 m into the ground, and the height from there to the top becomes
            // the vertical scale: ground at 3 and top at 5 give a foot at 2.8 and a scale of 2.2.
            var foot = _land.Height(at) - 0.2f;
            Add(terrace.Wall, _random.Next(99), at, Along(along), new Vector3(1, terrace.Top - foot, 1), foot);
        }
    }

    private void Grow(string name, Vector2 middle, float radius, float every, float size)
    {
        // Tries are counted, not plants: r = 10 and every = 3 give 55 tries for about 35 places.
        // The surplus makes up for spots that are refused, which are not tried again.
        for (var left = (int)(MathF.PI * radius * radius / (every * every) * 1.6f); left > 0; left--)
        {
            // The square root spreads the spots evenly over the disc; without it they would crowd
            // round the middle.
            var at = middle + (Outline.Direction(_random.NextSingle() * MathF.Tau) * MathF.Sqrt(_random.NextSingle()) * radius);
            if (_land.PathDistance(at) > 1 && _land.IsOpen(at, 0.8f) && IsFree(at, every * 0.4f))
                Add(name, _random.Next(99), at, _random.Next(360), new Vector3(size * Vary(0.2f)));
        }
    }

    /// <summary>
    /// Everything placed passes through here. The name must be a key of Furnishing.All, including
    /// joined ones such as "far pine". Without a given height, floating kinds take the water level
    /// if there is one, and the rest the top of the land.
    /// </summary>
    private void Add(string name, int variant, Vector2 at, float turn, Vector3 size, float? height = null)
    {
        var kind = Furnishing.All[name];
        var mesh = kind.Mesh(variant);
        height ??= (kind.Floats ? _land.WaterLevel(at) : null) ?? _land.Top(at);
        _things.Add(new Thing(name, mesh, new Vector3(at.X, height.Value, at.Y), turn, size));
        // The circle follows the longer side of the scaled footprint: 10 m by 6 m reserves 5 m for
        // kinds with a Length, and 4.2 m for others.
        if (kind.Blocks)
            Take(at, MathF.Max(mesh.Bounds.Size.X * size.X, mesh.Bounds.Size.Z * size.Z) * (kind.Length > 0 ? 0.5f : 0.42f));
    }

    /// <summary>
    /// Enters the circle in every square that its bounding box touches. IsFree searches the same
    /// way, so two circles that overlap always meet in at least one square.
    /// </summary>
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

    /// <summary>
    /// Squares are 4 m wide. Floor matters below zero: -1 belongs to square -1, where a plain cast
    /// would put it in 0 together with 1.
    /// </summary>
    private static int Square(float at) => (int)MathF.Floor(at / 4);

    // ---- plants

    private void PlantShores()
    {
        foreach (var (shore, _) in _land.Waters)
        {
            foreach (var (at, along) in shore.Walk(1.4f))
            {
                // Shifts reeds across the shoreline by -0.2 to 0.8 m, so that they form no exact
                // row.
                var inwards = at + (new Vector2(-along.Y, along.X) * (_random.NextSingle() - 0.2f));
                var kind = Ground.Noise(at * 0.35f);
                if (kind > 0.1f)
                    Add("reeds", _random.Next(99), inwards, _random.Next(360), new Vector3(Vary(0.2f)));
                else if (kind < -0.4f)
                    Add("rock", _random.Next(99), at, _random.Next(360), new Vector3(Vary(0.3f)));
            }
            var (min, max) = (shore.Points.Aggregate(Vector2.Min), shore.Points.Aggregate(Vector2.Max));
            // Tries grow with the diagonal of the box round the water, 27 for 30 m. Distance is
            // negative inside, so lilies stay between 0.9 and 4 m from the shore.
            for (var i = 0; i < (max - min).Length() * 0.9f; i++)
            {
                var at = min + ((max - min) * new Vector2(_random.NextSingle(), _random.NextSingle()));
                if (shore.Distance(at) is < -0.9f and > -4)
                    Add("lilies", i, at, _random.Next(360), Vector3.One);
            }
        }
    }

    /// <summary>Bushes and rocks on the bank, and a dense wood behind it, coarser where nobody comes.</summary>
    private void PlantBeyondTheEdge()
    {
        foreach (var (at, along) in new Outline(_land.Edge.Grown(0.9f), isClosed: true).Walk(1.6f))
        {
            if (_land.PathDistance(at) > 0.9f && _land.IsOpen(at, 0.5f))
            {
                var kind = _random.Next(9) switch { 0 => "boulder", 1 or 2 => "rock", 3 when _wild > 0.5f => "stump", _ => "bush" };
                Add(kind, _random.Next(99), at, _random.Next(360), new Vector3(kind is "boulder" or "stump" ? Vary(0.2f) : 1.75f * Vary(0.25f)));
            }
        }
        // The wood starts 2.4 m beyond the edge, and past 16 m about half of the spots are
        // dropped.
        Scatter(_land.Reach - 2, 3.1f, at =>
        {
            var beyond = _land.Edge.Distance(at);
            if (beyond < 2.4f || _land.PathDistance(at) < 1.4f || !_land.IsOpen(at, 1) || (beyond > 16 && _random.NextSingle() < 0.5f) || !IsFree(at, 0.3f))
                return;
            // Noise makes patches of pines, the draw blurs their borders, and a wilder map shifts
            // the balance: wild = 1 adds 0.24, wild = 0 takes away 0.16.
            var dark = Ground.Noise(at * 0.06f) + (_random.NextSingle() * 0.6f) + ((_wild - 0.4f) * 0.4f);
            Add((beyond > 13 ? "far " : "edge ") + (dark > 0.3f ? "pine" : "tree"), _random.Next(99), at, _random.Next(360), new Vector3(1.3f * Vary(0.25f)));
        });
    }

    /// <summary>Grass everywhere, flowers in drifts, and in the wood ferns and mushrooms.</summary>
    private void PlantGround()
    {
        Scatter(_land.Size / 2, 1.55f, at =>
        {
            if (_land.Edge.Distance(at, 3) > 2 || _land.PathDistance(at) < 0.35f || _land.ShoreDistance(at) < 0.6f || !IsFree(at, 0.1f))
                return;
            // One dice is compared down the whole chain, so the order of the branches sets the
            // shares. From 0.8 to 0.985 the spot stays bare.
            var (drift, dice) = (Ground.Noise(at * 0.19f), _random.NextSingle());
            var size = new Vector3(1.15f * Vary(0.3f));
            if (_land.Terraces.Any(terrace => MathF.Abs(terrace.Edge.Distance(at, 2)) < 0.8f))
                return;
            if (_wild > 0.5f && drift > -0.1f && dice < 0.4f)
                Add("fern", _random.Next(99), at, _random.Next(360), size);
            else if (drift > 0.25f - (0.4f * (1 - _wild)) && dice < 0.55f)
                Add("flowers", (int)(Ground.Noise(at * 0.07f) * 6) + _random.Next(3) + 12, at, _random.Next(360), size);
            else if (dice < 0.8f)
                Add("grass", _random.Next(99), at, _random.Next(360), size);
            else if (dice > 0.985f)
                Add(_wild > 0.5f && dice > 0.992f ? "mushrooms" : "rock", _random.Next(99), at, _random.Next(360), new Vector3(0.6f * Vary(0.3f)));
        });
        // A second, denser pass fills in between, and only inside or within 1 m of the edge.
        Scatter(_land.Size / 2, 1.3f, at =>
        {
            if (_land.Edge.Distance(at, 3) < 1 && _land.PathDistance(at) > 0.25f && _land.ShoreDistance(at) > 0.8f && IsFree(at, 0.05f)
                && !_land.Terraces.Any(terrace => MathF.Abs(terrace.Edge.Distance(at, 2)) < 0.6f))
                Add("tuft", _random.Next(99), at, _random.Next(360), new Vector3(1.2f * Vary(0.35f)));
        });
    }

    /// <summary>Places over the whole square, each a little off its row.</summary>
    private void Scatter(float reach, float every, Action<Vector2> plant)
    {
        // Each spot lies anywhere in its own cell, which avoids both visible rows and large holes.
        // The callback draws from the same random source between spots.
        for (var z = -reach; z < reach; z += every)
        {
            for (var x = -reach; x < reach; x += every)
                plant(new Vector2(x + (_random.NextSingle() * every), z + (_random.NextSingle() * every)));
        }
    }

    /// <summary>
    /// A factor round 1: by = 0.2 gives 0.8 to 1.2.
    /// </summary>
    private float Vary(float by) => 1 + ((_random.NextSingle() - 0.5f) * 2 * by);
}
