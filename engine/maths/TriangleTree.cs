/*
 * Finds the nearest triangle that a ray meets without testing them all. The constructor gathers
 * the triangles, and Divide sorts them in place into a binary tree of boxes: Split looks for a
 * good cut, and where there is none the range is halved by count. Leaves name their triangles only
 * by a range in the one array, so its order must stay as Divide left it. Cast writes no field; it
 * walks the tree with a stack of its own, lets Slabs test boxes and Meets test triangles, and
 * shortens the ray with each hit.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Triangles that don't move, sorted for rays. Both sides count. Rays through an edge or corner that triangles share never
/// slip between them: the test of an edge gives exactly the opposite value for its other triangle.
/// </summary>
internal sealed class TriangleTree
{
    private const int MostInLeaf = 4;
    private const int Bins = 12;

    // From here on the halves are made equal, which ends after 17 more levels for any mesh that fits into memory.
    private const int DeepestUneven = 40;

    /// <summary>Its children are First and First + 1; a leaf has a Count of triangles from First on.</summary>
    private struct Node
    {
        public Vector3 Min;
        public int First;
        public Vector3 Max;
        /// <summary>
        /// 0 marks an inner node. The root of an empty tree has 0 as well, so Cast must check that
        /// there are triangles before it follows First.
        /// </summary>
        public int Count;
    }

    private struct Triangle
    {
        public Vector3 A;
        public Vector3 B;
        public Vector3 C;

        public readonly Vector3 Min => Vector3.Min(A, Vector3.Min(B, C));
        public readonly Vector3 Max => Vector3.Max(A, Vector3.Max(B, C));
        public readonly Vector3 Middle => (A + B + C) / 3;
    }

    private readonly Triangle[] _triangles;
    private readonly Node[] _nodes;
    /// <summary>
    /// The next free node; 0 is taken by the root.
    /// </summary>
    private int _used = 1;

    public TriangleTree(Vector3[] places, uint[] corners)
    {
        var triangles = new List<Triangle>(corners.Length / 3);
        // One or two corners left over at the end make no triangle and are dropped.
        for (var i = 0; i + 2 < corners.Length; i += 3)
        {
            var triangle = new Triangle
            {
                A = places[corners[i]], B = places[corners[i + 1]], C = places[corners[i + 2]],
            };
            // One corner without a real place would hide all triangles around it.
            if (Bounds.Between(triangle.Min, triangle.Max).IsFinite)
                triangles.Add(triangle);
        }
        _triangles = [.. triangles];
        // With at least one triangle in each leaf, n triangles need 2n - 1 nodes at the most. An
        // empty mesh still gets one, since Divide writes the root in any case.
        _nodes = new Node[Math.Max(1, 2 * _triangles.Length)];
        Divide(0, 0, _triangles.Length, 0);
    }

    /// <param name="distance">In lengths of the ray's direction.</param>
    public bool Cast(in Ray ray, float length, out float distance, out Vector3 normal)
    {
        // Holds the nearest hit so far and is the limit for all later tests. After a miss it is
        // still the full length.
        distance = length;
        normal = default;
        var hit = -1;
        var slabs = new Slabs(ray);
        // Each level takes one entry off and puts two on at the most, so the stack grows by one a
        // level. 64 is enough only as long as DeepestUneven bounds the depth.
        Span<(int Node, float Enter)> stack = stackalloc (int, float)[64];
        var depth = 0;
        if (_triangles.Length > 0 && slabs.Cross(_nodes[0].Min, _nodes[0].Max, distance, out var enter))
            stack[depth++] = (0, enter);
        while (depth > 0)
        {
            var (at, entered) = stack[--depth];
            // A hit found since this node was pushed may be nearer than its box.
            if (entered > distance)
                continue;
            ref readonly var node = ref _nodes[at];
            if (node.Count > 0)
            {
                for (var i = node.First; i < node.First + node.Count; i++)
                {
                    if (Meets(_triangles[i], ray, ref distance))
                        hit = i;
                }
                continue;
            }
            ref readonly var left = ref _nodes[node.First];
            ref readonly var right = ref _nodes[node.First + 1];
            var crossesLeft = slabs.Cross(left.Min, left.Max, distance, out var enterLeft);
            var crossesRight = slabs.Cross(right.Min, right.Max, distance, out var enterRight);
            // The nearer one is pushed last, so that it is looked at first.
            if (crossesLeft && crossesRight && enterLeft < enterRight)
            {
                stack[depth++] = (node.First + 1, enterRight);
                stack[depth++] = (node.First, enterLeft);
            }
            else
            {
                // If both are crossed here, the right one is as near or nearer, so it goes on top.
                if (crossesLeft)
                    stack[depth++] = (node.First, enterLeft);
                if (crossesRight)
                    stack[depth++] = (node.First + 1, enterRight);
            }
        }
        if (hit < 0)
            return false;
        ref readonly var triangle = ref _triangles[hit];
        // Not of unit length. It is turned against the ray, whichever way round the corners run.
        normal = Vector3.Cross(triangle.B - triangle.A, triangle.C - triangle.A);
        if (Vector3.Dot(normal, ray.Direction) > 0)
            normal = -normal;
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool Meets(in Triangle triangle, in Ray ray, ref float distance)
    {
        var a = triangle.A - ray.Origin;
        var b = triangle.B - ray.Origin;
        var c = triangle.C - ray.Origin;
        // The edges are taken in one turn, a to b to c to a, so the line passes inside where no
        // two signs differ. Zero fits either sign, which lets a line exactly through an edge count
        // as inside.
        var ab = Side(ray.Direction, a, b);
        var bc = Side(ray.Direction, b, c);
        var ca = Side(ray.Direction, c, a);
        if (!((ab >= 0 && bc >= 0 && ca >= 0) || (ab <= 0 && bc <= 0 && ca <= 0)))
            return false;
        var normal = Vector3.Cross(b - a, c - a);
        var along = Vector3.Dot(normal, ray.Direction);
        if (along == 0)
            return false;
        // Where the ray meets the plane: for a plane at z = 5, seen from zero along (0, 0, 2), it
        // is 5 / 2 = 2.5 lengths of the direction.
        var at = Vector3.Dot(normal, a) / along;
        // Put as a negation so that NaN is turned away too.
        if (!(at >= 0 && at <= distance))
            return false;
        distance = at;
        return true;
    }

    /// <summary>
    /// On which side the line passes the edge. Written out, since the library's cross product may round the two directions of
    /// an edge differently.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Side(in Vector3 line, in Vector3 from, in Vector3 to) =>
        (line.X * ((from.Y * to.Z) - (from.Z * to.Y)))
        + (line.Y * ((from.Z * to.X) - (from.X * to.Z)))
        + (line.Z * ((from.X * to.Y) - (from.Y * to.X)));

    // ---- building

    private void Divide(int at, int first, int count, int depth)
    {
        var min = new Vector3(float.PositiveInfinity);
        var max = new Vector3(float.NegativeInfinity);
        var least = min;
        var most = max;
        foreach (ref readonly var triangle in _triangles.AsSpan(first, count))
        {
            min = Vector3.Min(min, triangle.Min);
            max = Vector3.Max(max, triangle.Max);
            least = Vector3.Min(least, triangle.Middle);
            most = Vector3.Max(most, triangle.Middle);
        }
        // Entered as a leaf first; if the range is divided, First and Count are overwritten below.
        _nodes[at] = new Node { Min = min, Max = max, First = first, Count = count };
        if (count <= MostInLeaf)
            return;

        // The middles choose the axis, not the boxes, because Split sorts by middles: large
        // triangles may overlap so that their middles coincide.
        var extent = most - least;
        var axis = extent.X >= extent.Y && extent.X >= extent.Z ? 0 : extent.Y >= extent.Z ? 1 : 2;
        var leftCount = depth < DeepestUneven && extent[axis] > 0 ? Split(first, count, axis, least[axis], extent[axis]) : 0;
        // With one side empty, a child would get the same range again. Halving by count always
        // gets smaller: 9 triangles become 4 and 5.
        if (leftCount == 0 || leftCount == count)
        {
            _triangles.AsSpan(first, count).Sort((a, b) => a.Middle[axis].CompareTo(b.Middle[axis]));
            leftCount = count / 2;
        }
        // Both children are reserved before either is divided, since a node only knows the first
        // and expects the other right behind it.
        var children = _used;
        _used += 2;
        (_nodes[at].First, _nodes[at].Count) = (children, 0);
        Divide(children, first, leftCount, depth + 1);
        Divide(children + 1, first + leftCount, count - leftCount, depth + 1);
    }

    /// <summary>Parts the triangles where both boxes together give rays the least to do. Returns how many lie on the first side.</summary>
    private int Split(int first, int count, int axis, float start, float extent)
    {
        var triangles = _triangles.AsSpan(first, count);
        // A little less than Bins, so that the farthest middle falls into the last bin and not
        // past it: with an extent of 6 the scale is 1.9998, and 6 * 1.9998 = 11.9988 gives bin 11.
        var scale = Bins * 0.9999f / extent;
        Span<Bin> bins = stackalloc Bin[Bins];
        bins.Fill(Bin.Empty);
        foreach (ref readonly var triangle in triangles)
            bins[(int)((triangle.Middle[axis] - start) * scale)].Take(triangle.Min, triangle.Max, 1);

        Span<float> costs = stackalloc float[Bins];
        var sum = Bin.Empty;
        // costs[i] is the price of a first side made of bins 0 to i.
        for (var i = 0; i < Bins - 1; i++)
        {
            sum.Take(bins[i].Min, bins[i].Max, bins[i].Count);
            costs[i] = sum.Cost;
        }
        sum = Bin.Empty;
        var best = 0;
        var bestCost = float.PositiveInfinity;
        // Now the second side grows from the far end: bins i and up, together with costs[i - 1].
        // If no sum is below infinity, best stays 0, nothing goes left and Divide halves instead.
        for (var i = Bins - 1; i > 0; i--)
        {
            sum.Take(bins[i].Min, bins[i].Max, bins[i].Count);
            if (costs[i - 1] + sum.Cost >= bestCost)
                continue;
            bestCost = costs[i - 1] + sum.Cost;
            best = i;
        }

        var left = 0;
        for (var i = 0; i < count; i++)
        {
            // The same calculation as for the bins, so that rounding can't put a triangle on
            // another side than the one it was priced for.
            if ((int)((triangles[i].Middle[axis] - start) * scale) >= best)
                continue;
            (triangles[left], triangles[i]) = (triangles[i], triangles[left]);
            left++;
        }
        return left;
    }

    private struct Bin
    {
        public Vector3 Min;
        public Vector3 Max;
        public int Count;

        public static Bin Empty => new() { Min = new Vector3(float.PositiveInfinity), Max = new Vector3(float.NegativeInfinity) };

        /// <summary>
        /// Half the surface of the box, which stands for how often rays cross it, times its
        /// triangles: 2 by 3 by 4 with 5 triangles gives 5 * (6 + 12 + 8) = 130.
        /// </summary>
        public readonly float Cost
        {
            get
            {
                var size = Max - Min;
                // An empty box has infinite sides, and 0 times infinity would be NaN, which the
                // comparison in Split lets through.
                return Count == 0 ? 0 : Count * ((size.X * size.Y) + (size.Y * size.Z) + (size.Z * size.X));
            }
        }

        public void Take(in Vector3 min, in Vector3 max, int count)
        {
            Min = Vector3.Min(Min, min);
            Max = Vector3.Max(Max, max);
            Count += count;
        }
    }
}
