/*
 * Checks the ground that WayFile makes from a plan: its height, its distance from obstacles, the
 * search tree over its cells, and the error for an area that a wall cuts in two. Heights and gaps
 * are in metres, positions on the map in map units.
 */
using System.Numerics;
using Builder;

namespace Paths.Tests;

public class GroundTests
{
    [Test]
    public void The_ground_follows_the_hills_and_keeps_away_from_boxes([Range(1, 5)] int seed)
    {
        var ground = new RandomGround(seed, 20 * seed);
        for (var i = 0; i < 2000; i++)
        {
            var metres = ground.Point() / Direction2D.MAP_RATE_MUL;
            var at = new Vector2(metres.X, metres.Z);
            // Flat triangles only approximate the curved hills, hence the tolerance.
            Assert.That(metres.Y, Is.EqualTo(RandomGround.Height(at)).Within(0.08), $"height at {at}");
            Assert.That(ground.Boxes.Min(box => Gap(box, at)), Is.GreaterThan(0.2), $"room at {at}");
        }
    }

    [Test]
    public void The_tree_finds_what_a_look_at_every_cell_finds()
    {
        var ground = new RandomGround(1, 40);
        for (var i = 0; i < 5000; i++)
        {
            // Reaches 100 units past the rim, so that misses are compared as well, and starts far
            // above the highest hill.
            var point = new Vector3(ground.Random.Next(-5100, 5100), 1000, ground.Random.Next(-5100, 5100));
            var isGround = ground.Map.cellList.Any(cell => cell.checkRayCollision(point, Direction2D.Y_AXIS, out _));
            Assert.That(ground.Map.nav!.findClosestCell(point, -1) != null, Is.EqualTo(isGround), $"{point}");
        }
    }

    [Test]
    public void A_wall_through_an_area_is_an_error_that_names_both_sides()
    {
        Vector2[] outline = [new(-10, -10), new(10, -10), new(10, 10), new(-10, 10)];
        // Sticks out by 1 m on both sides, which leaves two strips with their middles at y = 5.5
        // and -5.5.
        Vector2[] wall = [new(-11, -1), new(11, -1), new(11, 1), new(-11, 1)];
        var plan = new GroundPlan([new GroundArea(outline, [wall])], _ => 0);
        Assert.That(() => WayFile.Make(plan), Throws.InstanceOf<InvalidDataException>().With.Message.Contains("(0, 5").And.Message.Contains("(0, -5"));
    }

    // How far a point is from a box; below 0 within it.
    private static float Gap(Vector2[] box, Vector2 point)
    {
        var gap = float.NegativeInfinity;
        for (var i = 0; i < 4; i++)
        {
            var side = Vector2.Normalize(box[(i + 1) % 4] - box[i]);
            // The box runs counterclockwise, so this normal points outwards and the largest
            // distance counts. Beyond a corner that is less than the true gap: 1 instead of 1.41
            // for a box from -1 to 1 and the point (2, 2).
            gap = MathF.Max(gap, Vector2.Dot(point - box[i], new Vector2(side.Y, -side.X)));
        }
        return gap;
    }
}
