/*
 * Tests rays against box and mesh colliders. Box makes a collider on an object of its own and
 * Height casts a ray and returns the y of the nearest hit, or null for a miss; most checks are
 * built from these two. Simple scenes cover placement, masks and switching, a long random run
 * compares the engine with a plain calculation, and a bumpy map is probed along its edges. The
 * last test makes sure that broken numbers in one collider don't spoil the others.
 */
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class RayTests
{
    private static readonly Vector3 Down = -Vector3.UnitY;

    /// <summary>
    /// The size is set after the collider is added, so each box also passes through a change of
    /// size.
    /// </summary>
    private static BoxCollider Box(Vector3 position, Vector3 size, int layer = 0)
    {
        var box = new SceneObject("box") { LocalPosition = position, Layer = layer }.Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    private static float? Height(Vector3 from, Vector3 direction, int mask = Physics.AllLayers, float length = 10_000) =>
        Physics.Raycast(new Ray(from, direction), length, mask, out var hit) ? hit.Point.Y : null;

    [Test]
    public void Boxes_are_met_where_they_stand()
    {
        // A plate without thickness, a trigger, turned towards the ray and squeezed flat by its object.
        var plate = Box(new Vector3(0, 5, 0), new Vector3(4, 4, 0));
        plate.Trigger = true;
        plate.Object.LocalEuler = new Vector3(90, 0, 0);
        // A scale of 0 along its normal leaves the object without an invertible matrix, and the
        // plate must still be hit. Turned by 90 degrees, it lies flat and reaches 2 to each side,
        // so 1.9 hits and 2.1 misses.
        plate.Object.LocalScale = new Vector3(1, 1, 0);
        Assert.That(Height(new Vector3(1.9f, 1000, -1.9f), Down), Is.EqualTo(5).Within(1e-3));
        Assert.That(Height(new Vector3(2.1f, 1000, 0), Down), Is.Null, "past its edge");
        // The plate is 995 below the start, just out of reach of 990.
        Assert.That(Height(new Vector3(0, 1000, 0), Down, length: 990), Is.Null, "too short");
        Assert.That(Height(new Vector3(0, 1000, 0), Vector3.Zero), Is.Null);

        // It follows its parents, other sizes and switches at once.
        var boat = new SceneObject("boat");
        plate.Object.SetParent(boat);
        // The plate kept its place at height 5 when it got the boat as parent, so the boat's move
        // puts it at (100, 6, 0).
        boat.LocalPosition = new Vector3(100, 1, 0);
        Assert.That(Height(new Vector3(0, 1000, 0), Down), Is.Null);
        Assert.That(Height(new Vector3(100, 1000, 0), Down), Is.EqualTo(6).Within(1e-3));
        // The half width grows from 2 to 4, so the ray at 103 now meets the plate.
        plate.Size = new Vector3(8, 8, 0);
        Assert.That(Height(new Vector3(103, 1000, 0), Down), Is.EqualTo(6).Within(1e-3));
        boat.Active = false;
        Assert.That(Height(new Vector3(100, 1000, 0), Down), Is.Null);
        boat.Active = true;
        Assert.That(Height(new Vector3(100, 1000, 0), Down), Is.EqualTo(6).Within(1e-3));
        // Destroying the boat takes the plate below it along.
        boat.DestroyNow();
        Assert.That(Height(new Vector3(100, 1000, 0), Down), Is.Null);
    }

    [Test]
    public void The_nearest_on_the_mask_wins_and_all_can_be_had()
    {
        Box(new Vector3(0, 30, 0), Vector3.One, layer: 9);
        Box(new Vector3(0, 20, 0), Vector3.One, layer: 8);
        Box(new Vector3(0, 10, 0), Vector3.One, layer: 8);
        var from = new Vector3(0.2f, 40, 0.2f);
        Assert.That(Height(from, Down * 7), Is.EqualTo(30.5f), "the direction's length doesn't matter");
        // Mask 256 is the bit of layer 8, so the higher box on layer 9 (bit 512) is passed over.
        // Each box is one unit high, so its top lies half a unit above its centre.
        Assert.That(Height(from, Down, mask: 256), Is.EqualTo(20.5f));
        Assert.That(Height(from - new Vector3(0, 20, 0), Down, mask: 256), Is.EqualTo(10.5f), "not the box in which it begins");

        // The list starts with a stale entry, so the check also shows that old hits are cleared.
        // The order of the hits is left open.
        var hits = new List<RayHit> { default };
        Physics.RaycastAll(new Ray(from, Down), 100, 256 | 512, hits);
        Assert.That(hits.Select(hit => hit.Distance), Is.EquivalentTo(new[] { 9.5f, 19.5f, 29.5f }));
        Assert.That(hits.Select(hit => hit.Normal), Has.All.EqualTo(Vector3.UnitY));
    }

    /// <summary>Against the plain way of looking at each box, while things come, go and move.</summary>
    [Test]
    public void Many_moving_boxes_lose_no_hit()
    {
        var random = new Random(3);
        var boxes = new List<BoxCollider>();
        for (var round = 0; round < 3000; round++)
        {
            // Boxes are added in two of three rounds and removed in one of four, so their number
            // keeps growing past 200 on average. Sides are between 1 and 7 long and layers run
            // from 0 to 2.
            if (boxes.Count < 200 || random.Next(3) > 0)
                boxes.Add(Box(Somewhere(50), Somewhere(3) + new Vector3(4), random.Next(3)));
            var one = boxes[random.Next(boxes.Count)];
            if (random.Next(4) == 0)
            {
                one.Object.DestroyNow();
                boxes.Remove(one);
            }
            else
            {
                // Both place and turn change just before the ray is cast, so a stale position kept
                // by the search would show up at once.
                one.Object.Position += Somewhere(10);
                one.Object.LocalEuler = Somewhere(180);
            }

            var ray = new Ray(Somewhere(80), Vector3.Normalize(Somewhere(1)));
            var expected = float.PositiveInfinity;
            // Layer 2 is left out here because the mask below holds the bits of layers 0 and 1
            // only.
            foreach (var box in boxes.Where(box => box.Object.Layer != 2))
            {
                // Seen from the box it is a plain box at the origin.
                var (from, along) = (box.Object.ToLocal(ray.Origin), box.Object.DirectionToLocal(ray.Direction));
                // The ray is inside the box where it is between both faces on all three axes.
                // Starting near at 0 drops boxes behind the ray.
                var (near, far) = (0f, float.PositiveInfinity);
                var inside = true;
                for (var axis = 0; axis < 3; axis++)
                {
                    var half = box.Size[axis] / 2;
                    // Distances at which the ray crosses the two faces of this axis. From -10
                    // along +1 with a half size of 2 they are 8 and 12. The smaller is the entry
                    // whichever way the ray runs.
                    var (a, b) = ((-half - from[axis]) / along[axis], (half - from[axis]) / along[axis]);
                    (near, far) = (MathF.Max(near, MathF.Min(a, b)), MathF.Min(far, MathF.Max(a, b)));
                    inside &= MathF.Abs(from[axis]) < half;
                }
                // A box in which the ray begins doesn't count, matching the rule for Raycast.
                if (near <= far && !inside)
                    expected = MathF.Min(expected, near);
            }
            var met = Physics.Raycast(ray, 1000, 0b11, out var hit);
            // A miss counts as infinity on both sides, so a hit found by only one of them fails as
            // well.
            Assert.That(met ? hit.Distance : float.PositiveInfinity, Is.EqualTo(expected).Within(1e-2), $"round {round}");
        }

        // Each coordinate lies between -reach and reach. The fixed seed makes a failing round
        // repeatable.
        Vector3 Somewhere(float reach) =>
            new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 2 * reach;
    }

    /// <summary>Ground rays start far above, and paths like to run along the edges and corners of the map's grid.</summary>
    [Test]
    public void No_ray_slips_through_the_edges_of_a_map()
    {
        const int Side = 60;
        var random = new Random(5);
        var points = new List<Vertex>();
        var corners = new List<uint>();
        for (var z = 0; z <= Side; z++)
        {
            // A grid of 61 by 61 points, 0.7 apart, with random heights from 0 to 1.
            for (var x = 0; x <= Side; x++)
                points.Add(new Vertex(new Vector3((x * 0.7f) - 13.3f, random.NextSingle(), (z * 0.7f) - 13.3f), default, default));
        }
        for (var z = 0; z < Side; z++)
        {
            for (var x = 0; x < Side; x++)
            {
                // A row holds Side + 1 points, so at + Side + 1 is the neighbour in the next row.
                // Both triangles of a cell share the diagonal between that point and at + 1.
                var at = (uint)((z * (Side + 1)) + x);
                corners.AddRange([at, at + Side + 1, at + 1, at + 1, at + Side + 1, at + Side + 2]);
            }
        }
        var ground = new SceneObject("ground") { Layer = 8, LocalPosition = new Vector3(100, 20, -50), LocalScale = new Vector3(3, 2, 3) };
        ground.Add<MeshCollider>().Mesh = new Mesh([.. points], [.. corners]);

        // Points on the rim are left out: a ray there may rightly pass beside the map.
        foreach (var point in points.Select(vertex => vertex.Position).Where((_, i) => i % (Side + 1) is > 0 and < Side && i / (Side + 1) is > 0 and < Side))
        {
            var corner = ground.ToWorld(point);
            Assert.That(Height(corner + new Vector3(0, 1000, 0), Down, 256), Is.EqualTo(corner.Y).Within(0.01), $"the corner {corner}");
            // Half a grid step to the side lies on the edge between two points. Its height there
            // depends on both of them, so only a hit is asked for, not a height.
            var edge = corner + (ground.ToWorld(point + new Vector3(0.35f, 0, 0)) - corner);
            Assert.That(Height(edge with { Y = 1000 }, Down, 256), Is.Not.Null, $"the edge at {edge}");
            // The ground lies between heights 20 and 22, so this ray starts below it and must meet
            // the triangles from behind.
            Assert.That(Height(edge with { Y = -100 }, -Down, 256), Is.Not.Null, "from below");
        }
    }

    [TestCase(float.NaN)]
    [TestCase(float.PositiveInfinity)]
    public void A_thing_without_a_real_place_hides_no_other(float wrong)
    {
        Box(new Vector3(0, 5, 0), Vector3.One);
        // This box would be the nearer one if its place were real. It must not be hit, and it must
        // not keep the search from finding the box below.
        var lost = Box(new Vector3(wrong, 20, 0), Vector3.One);
        Assert.That(Height(new Vector3(0, 1000, 0), Down), Is.EqualTo(5.5f));
        // Given a real place, it must come back into the search.
        lost.Object.Position = new Vector3(0, 20, 0);
        Assert.That(Height(new Vector3(0, 1000, 0), Down), Is.EqualTo(20.5f), "found again");
        lost.Size = new Vector3(wrong);
        Assert.That(Height(new Vector3(0, 1000, 0), Down), Is.EqualTo(5.5f));

        // Nor does a corner that a damaged map has lost.
        Vertex At(float x, float y, float z) => new(new Vector3(x, y, z), Vector3.UnitY, default);
        var ground = new SceneObject("ground") { LocalPosition = new Vector3(0, 40, 0) }.Add<MeshCollider>();
        // The first triangle is sound and lies below the ray; the second uses the lost corner. The
        // mesh as a whole must stay hittable.
        ground.Mesh = new Mesh([At(-9, 0, -9), At(0, 0, 9), At(9, 0, -9), At(wrong, 0, 0)], [0, 1, 2, 1, 2, 3]);
        Assert.That(Height(new Vector3(0, 1000, 0), Down), Is.EqualTo(40));
    }
}
