/*
 * Builds the meshes of the ground from the heights, edge and cover that Land gives, for drawing,
 * for baked light and for colliders. Pieces makes the drawn squares through Make, which takes its
 * fineness from StepAt and hangs skirts on its rim; Relief makes a coarse copy for light. Walkable
 * and Heights meet at the land's edge: one pulls corners beyond it in, the other pulls corners
 * within it out. AddTop adds a terrace's top to a given shape, so the drawn top and the walkable
 * one have the same corners. Land must be complete before, as its heights are read throughout.
 */
using System.Numerics;
using Art;
using Engine;

namespace Builder;

/// <summary>Makes the meshes of the land: what is drawn, in squares that are finer where one walks, and what rays and clicks meet.</summary>
public sealed class GroundShape(Land land, Table colors)
{
    /// <summary>Metres across one drawn piece. All steps below divide it.</summary>
    public const float Piece = 16;

    private const float Skirt = 0.6f;

    private readonly Color _meadow = Color.Hex((uint)colors.Number("meadow", 0x8fc552));
    private readonly Color _shady = Color.Hex((uint)colors.Number("shady", 0x5d9c44));

    public IEnumerable<Mesh> Pieces()
    {
        // With a land size of 128 the reach is 128 too, which gives 16 corners a side, from -128
        // to 112.
        var corners = Enumerable.Range(0, (int)(2 * land.Reach / Piece)).Select(i => (i * Piece) - land.Reach).ToArray();
        // Make runs on several threads at once, so it may only read from the land and must keep
        // its shape to itself. AsOrdered keeps the pieces row by row, the same in each run.
        return corners.SelectMany(z => corners.Select(x => new Vector2(x, z))).AsParallel().AsOrdered().Select(Make).ToArray();
    }

    /// <summary>Whether a piece lies where one can stand, or right beside it.</summary>
    private float StepAt(Vector2 corner)
    {
        // The middle's distance less about half the diagonal (16 * 0.71 = 11.36) is the least that
        // a point of the piece can lie beyond the edge. A middle 14 metres out gives 2.64 and so
        // the finest step, one 20 out gives 8.64 and 1 metre, one 30 out gives 18.64 and 4 metres.
        var beyond = land.Edge.Distance(corner + new Vector2(Piece / 2)) - (Piece * 0.71f);
        return beyond < 3 ? Land.Step : beyond < 16 ? 1 : 4;
    }

    private Mesh Make(Vector2 corner)
    {
        var step = StepAt(corner);
        var (count, shape) = ((int)(Piece / step), new MeshShape());
        for (var z = 0; z <= count; z++)
        {
            for (var x = 0; x <= count; x++)
            {
                shape.Vertices.Add(Corner(corner + (new Vector2(x, z) * step), 0));
                if (x == count || z == count)
                    continue;
                // A row holds count + 1 corners, so next is the corner one row on. Both triangles
                // share the diagonal from first to next + 1, the one that Land.Height uses too;
                // with the finest step the drawn ground therefore lies where Height says.
                var first = (uint)((z * (count + 1)) + x);
                var next = first + (uint)count + 1;
                shape.Indices.AddRange([first, next, next + 1, first, next + 1, first + 1]);
            }
        }
        // Beside coarser neighbours thin gaps would show the sky.
        for (var i = 0; i < count; i++)
        {
            Hang(new Vector2(i + 1, 0), new Vector2(i, 0));
            Hang(new Vector2(i, count), new Vector2(i + 1, count));
            Hang(new Vector2(0, i), new Vector2(0, i + 1));
            Hang(new Vector2(count, i + 1), new Vector2(count, i));
        }
        var mesh = shape.ToMesh();
        mesh.Name = $"ground {corner.X} {corner.Y}";
        return mesh;

        void Hang(Vector2 from, Vector2 to)
        {
            // No skirt where this piece has the finest step and the ground 8 metres out from this
            // bit of the rim would get it as well. Other bits hang one, even between equal coarse
            // steps.
            if (step == Land.Step && StepAt(corner + ((from + to) / 2 * step) + Outwards(from, to)) == step)
                return;
            var first = (uint)shape.Vertices.Count;
            shape.Vertices.AddRange([Corner(corner + (from * step), 0), Corner(corner + (to * step), 0), Corner(corner + (to * step), Skirt), Corner(corner + (from * step), Skirt)]);
            // The same two triangles are given twice, in opposite windings, so that the skirt has
            // a face on both sides.
            shape.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3, first, first + 2, first + 1, first, first + 3, first + 2]);
        }

        Vector2 Outwards(Vector2 from, Vector2 to)
        {
            // The larger part of the offset from the piece's middle tells the side. The half piece
            // taken off is what StepAt adds to a corner: where z is 0 this gives (0, -8) - (8, 8)
            // = (-8, -16), and StepAt then measures 8 metres straight out from the rim.
            var middle = ((from + to) / 2) - new Vector2(count / 2f);
            var side = MathF.Abs(middle.X) > MathF.Abs(middle.Y) ? new Vector2(MathF.Sign(middle.X), 0) : new Vector2(0, MathF.Sign(middle.Y));
            return (side * Piece / 2) - new Vector2(Piece / 2);
        }
    }

    private Vertex Corner(Vector2 at, float lower)
    {
        var cover = land.CoverAt(at);
        // Paving and rock travel as texture coordinates, earth as the colour's alpha. A skirt's
        // lower corner differs from the rim above it in height alone, so it looks the same.
        return new Vertex(new Vector3(at.X, land.Height(at) - lower, at.Y), land.Normal(at), new Vector2(cover.Paving, cover.Rock), Vertex.Pack(Grass(at) with { A = cover.Earth }))
        {
            // Runs from 0 at -Reach to 1 at Reach, the place in the coarse lightmap; MapScene
            // scales it for the fine one.
            Uv2 = LightPlace(at),
        };
    }

    /// <summary>
    /// Depends on the place alone, so pieces agree where they meet, and MapScene can tint lawn to
    /// match the ground below it.
    /// </summary>
    public Color Grass(Vector2 at) => Color.Lerp(_meadow, _shady, 0.5f + (Ground.Noise(at * 0.09f) * 0.45f) + (Ground.Noise(at * 0.37f) * 0.3f));

    /// <summary>Where a point lies in a lightmap of all the land.</summary>
    private Vector2 LightPlace(Vector2 at) => (at / (2 * land.Reach)) + new Vector2(0.5f);

    /// <summary>All the land in large triangles, a little lower than it is drawn, for what it shades.</summary>
    public Mesh Relief()
    {
        const float Size = 2;
        var (count, shape) = ((int)(2 * land.Reach / Size), new MeshShape());
        for (var z = 0; z <= count; z++)
        {
            for (var x = 0; x <= count; x++)
            {
                var at = (new Vector2(x, z) * Size) - new Vector2(land.Reach);
                // Large triangles cut across small hollows and would lie above the drawn ground
                // there; the 0.25 makes up for that, so that the land does not darken itself.
                shape.Vertices.Add(new Vertex(new Vector3(at.X, land.Height(at) - 0.25f, at.Y), Vector3.UnitY, default));
                if (x == count || z == count)
                    continue;
                var first = (uint)((z * (count + 1)) + x);
                var next = first + (uint)count + 1;
                shape.Indices.AddRange([first, next, next + 1, first, next + 1, first + 1]);
            }
        }
        return shape.ToMesh();
    }

    /// <summary>Only where one can walk. Corners beyond the edge are drawn in to it.</summary>
    public Mesh Walkable()
    {
        const float Size = 1;
        var half = (int)MathF.Ceiling(land.Size / 2);
        var (places, shape) = (new Dictionary<(int, int), uint>(), new MeshShape());
        for (var z = -half; z < half; z++)
        {
            for (var x = -half; x < half; x++)
            {
                var middle = new Vector2(x + 0.5f, z + 0.5f) * Size;
                // A middle up to 0.35 beyond the edge still counts, since At pulls the outer
                // corners in; otherwise more gaps would stay along a slanting edge.
                if (land.Edge.Distance(middle, 1) > 0.35f || !land.IsOpen(middle))
                    continue;
                var (a, b, c, d) = (At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z));
                shape.Indices.AddRange([a, b, c, a, c, d]);
            }
        }
        foreach (var terrace in land.Terraces)
            AddTop(terrace, shape);
        var mesh = shape.ToMesh();
        mesh.Name = "walkable";
        return mesh;

        uint At(int x, int z)
        {
            if (places.TryGetValue((x, z), out var place))
                return place;
            var at = new Vector2(x, z) * Size;
            if (land.Edge.Distance(at, 0) > 0)
                at = land.Edge.Nearest(at);
            shape.Vertices.Add(new Vertex(new Vector3(at.X, land.Height(at), at.Y), Vector3.UnitY, default));
            return places[(x, z)] = (uint)shape.Vertices.Count - 1;
        }
    }

    /// <summary>What rises around the places where one can walk: the land behind the edge, and the sides of terraces.</summary>
    public Mesh Heights()
    {
        const float Size = 2;
        // As far as a camera gets from its hero.
        const float Seen = 26;
        const float Room = 0.4f;
        var (reach, shape) = ((int)MathF.Ceiling(((land.Size / 2) + Seen) / Size), new MeshShape());
        var places = new Dictionary<(int, int), uint>();
        for (var z = -reach; z < reach; z++)
        {
            for (var x = -reach; x < reach; x++)
            {
                // Keeps squares from 2 metres within the edge to 26 beyond. Those that straddle it
                // are needed, as At pulls their inner corners out and so closes the mesh up to the
                // edge.
                if (land.Edge.Distance(new Vector2(x + 0.5f, z + 0.5f) * Size, Seen) is < -Size or >= Seen)
                    continue;
                var (a, b, c, d) = (At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z));
                shape.Indices.AddRange([a, b, c, a, c, d]);
            }
        }
        foreach (var terrace in land.Terraces)
        {
            // Before the edge stand its rocks; nobody gets nearer than the flattest.
            var rocks = Furnishing.All[terrace.Wall];
            var foot = terrace.Edge.Grown(Enumerable.Range(0, rocks.Variants).Min(kind => rocks.Mesh(kind).Bounds.Max.Z));
            for (var i = 0; i < foot.Length; i++)
            {
                // The remainder joins the last corner to the first, which closes the wall.
                var (from, to) = (foot[i], foot[(i + 1) % foot.Length]);
                var first = (uint)shape.Vertices.Count;
                Add(from, terrace.Top);
                Add(to, terrace.Top);
                Add(to, land.Height(to));
                Add(from, land.Height(from));
                shape.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }
        var mesh = shape.ToMesh();
        mesh.Name = "heights";
        return mesh;

        uint At(int x, int z)
        {
            if (places.TryGetValue((x, z), out var place))
                return place;
            var at = new Vector2(x, z) * Size;
            if (land.Edge.Distance(at, 0) < 0)
                at = land.Edge.Nearest(at);
            // Between two corners the land may be higher than both.
            Add(at, land.Height(at) + (land.Edge.Distance(at) > 0.5f ? Room : 0));
            return places[(x, z)] = (uint)shape.Vertices.Count - 1;
        }

        void Add(Vector2 at, float height) => shape.Vertices.Add(new Vertex(new Vector3(at.X, height, at.Y), Vector3.UnitY, default));
    }

    public Mesh TerraceTop(Land.Terrace terrace)
    {
        var shape = new MeshShape();
        AddTop(terrace, shape);
        return shape.ToMesh();
    }

    /// <summary>Squares whose outer corners are drawn in to the edge, so that it runs as smoothly as it is given.</summary>
    private void AddTop(Land.Terrace terrace, MeshShape shape)
    {
        // Corners are shared within one terrace only. Their numbers count on from what the shape
        // already holds, so a top can follow other squares, as it does in Walkable.
        var places = new Dictionary<(int, int), uint>();
        var (min, max) = (terrace.Edge.Points.Aggregate(Vector2.Min), terrace.Edge.Points.Aggregate(Vector2.Max));
        // Rounds down below zero too: a least value of -3.2 gives -7, so the first corner lies at
        // -3.5 and the rim is covered.
        for (var z = (int)MathF.Floor(min.Y / Land.Step); z * Land.Step < max.Y; z++)
        {
            for (var x = (int)MathF.Floor(min.X / Land.Step); x * Land.Step < max.X; x++)
            {
                var corners = new[] { (x, z), (x, z + 1), (x + 1, z + 1), (x + 1, z) };
                if (!corners.Any(corner => terrace.Edge.Contains(new Vector2(corner.Item1, corner.Item2) * Land.Step)))
                    continue;
                var (a, b, c, d) = (At(corners[0]), At(corners[1]), At(corners[2]), At(corners[3]));
                shape.Indices.AddRange([a, b, c, a, c, d]);
            }
        }

        uint At((int X, int Z) corner)
        {
            if (places.TryGetValue(corner, out var place))
                return place;
            var at = new Vector2(corner.X, corner.Z) * Land.Step;
            if (!terrace.Edge.Contains(at))
                at = terrace.Edge.Nearest(at);
            // Colour, cover and light place come from the land below; only height and normal are
            // the terrace's own.
            shape.Vertices.Add(Corner(at, 0) with { Position = new Vector3(at.X, terrace.Top, at.Y), Normal = Vector3.UnitY });
            return places[corner] = (uint)shape.Vertices.Count - 1;
        }
    }
}
