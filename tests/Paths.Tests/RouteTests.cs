/*
 * Tests the routes over generated ground: against the slow but plain search of PlainSearch, on a
 * copy of a map whose cells share no vertices, between separate areas, and along a straight walk
 * up to a wall. Plans are in metres and the map in hundredths of them, so a square of 10 m ends
 * 500 units from its middle.
 */
using System.Buffers.Binary;
using System.Numerics;
using Builder;

namespace Paths.Tests;

public class RouteTests
{
    [Test]
    public void Ways_cut_no_wall_and_are_hardly_longer_than_the_shortest()
    {
        var detours = new List<float>();
        for (var seed = 0; seed < 2; seed++)
        {
            var ground = new RandomGround(seed, 10 + (5 * seed));
            var plain = new PlainSearch(ground.Map);
            for (var i = 0; i < 50; i++)
            {
                var (start, end) = (ground.Point(), ground.Point());
                var way = ground.Map.nav!.findPath(start, end)!;
                // Pairs each point with its successor: three points give two legs.
                var legs = way.Zip(way.Skip(1)).ToList();
                Assert.That(legs.All(leg => plain.IsFree(leg.First, leg.Second)), $"seed {seed}: {string.Join(" ", way)}");
                detours.Add(legs.Sum(leg => PlainSearch.Distance(leg.First, leg.Second)) / plain.Shortest(start, end));
            }
        }
        detours.Sort();
        // The list is sorted, so the first ratio is the smallest. The missing thousandth leaves
        // room for rounding.
        Assert.That(detours[0], Is.GreaterThan(0.999f), "nothing is shorter than the shortest");
        // Of 100 ratios this is number 96, so at most four ways may be longer by a tenth or more.
        Assert.That(detours[detours.Count * 19 / 20], Is.LessThan(1.1f));
    }

    [Test]
    public void Neighbours_need_not_share_their_vertices()
    {
        var ground = new RandomGround(1, 10);
        var apart = new MapData();
        apart.read(TakeApart(ground));
        for (var i = 0; i < 50; i++)
        {
            var (start, end) = (ground.Point(), ground.Point());
            Assert.That(apart.nav!.findPath(start, end), Is.EqualTo(ground.Map.nav!.findPath(start, end)));
        }
    }

    /// <summary>The same way file with three vertices for each cell.</summary>
    private static byte[] TakeApart(RandomGround ground)
    {
        // The head is a byte and the vertex count; a vertex is three ints and a flag. A cell is
        // seven shorts, four floats, a byte and three costs: 14 + 16 + 1 + 6 = 37.
        const int Head = 5, VertexSize = 13, CellSize = 37;
        var cells = ground.Map.cellList;
        var file = new MemoryStream();
        file.Write(ground.File, 0, 1);
        file.Write(BitConverter.GetBytes(3 * cells.Length));
        // Starts with the number of cells and is a copy, so the file of the ground stays as it is.
        var rest = ground.File[(Head + (VertexSize * ground.Map.verList.Length))..];
        foreach (var cell in cells)
        {
            int[] corners = [cell.p1_index, cell.p2_index, cell.p3_index];
            for (var i = 0; i < 3; i++)
            {
                file.Write(ground.File, Head + (VertexSize * corners[i]), VertexSize);
                // Skips the count, the cells before and the first short of this one. Corner 1 of
                // cell 2 is at 4 + 74 + 4 = 82 and becomes vertex 7. The links stay, and they
                // alone still tell who is whose neighbour.
                BinaryPrimitives.WriteInt16LittleEndian(rest.AsSpan(sizeof(int) + (CellSize * cell.index) + (2 * (i + 1))), (short)((3 * cell.index) + i));
            }
        }
        file.Write(rest);
        return file.ToArray();
    }

    [Test]
    public void No_way_leads_to_another_area_or_off_the_ground()
    {
        var plan = new GroundPlan([Square(0), Square(20)], static _ => 1);
        var map = new MapData();
        map.read(WayFile.Make(plan));
        var nav = map.nav!;
        var lines = new List<string>();
        nav.log = lines.Add;

        Assert.That(nav.getCellByPos(new Vector3(2000, 0, 0), 500, -1)!.cell.areaId, Is.EqualTo(2));
        Assert.That(nav.findPath(Vector3.Zero, new Vector3(2000, 0, 0)), Is.Null);
        // Two areas without a connection are an ordinary answer and not logged. This has to be
        // checked before the next search, whose end lies in the gap between the squares and does
        // add a line.
        Assert.That(lines, Is.Empty);
        Assert.That(nav.findPath(Vector3.Zero, new Vector3(1000, 0, 0)), Is.Null);
        Assert.That(lines, Has.Count.EqualTo(1));
    }

    [Test]
    public void A_straight_walk_tells_the_wall_that_it_meets()
    {
        var map = new MapData();
        map.read(WayFile.Make(new GroundPlan([Square(0)], static _ => 0)));
        var nav = map.nav!;

        Assert.That(nav.rayPointList(Vector3.Zero, new Vector3(400, 0, 100))![^1].setpos, Is.EqualTo(new Vector3(400, 0, 100)));
        Assert.That(nav.rayPointList(Vector3.Zero, new Vector3(700, 0, 0)), Is.Null, "no ground at the end");
        // Given a direction instead of an end, the walk goes on to the rim at x = 500, and its
        // last point carries the wall.
        var last = nav.rayPointList(new Vector3(0, 0, 100), Vector3.UnitX, -1)![^1];
        Assert.That(last.p, Is.EqualTo(new Vector3(500, 0, 100)));
        var wall = nav.rayCrossLastLine(new Vector3(0, 0, 100), nav.getCellByPos(new Vector3(0, 0, 100), 500, -1)!.cell, Vector3.UnitX, -1);
        // Both ways of asking must return the very same line object, not an equal one.
        Assert.That(wall, Is.SameAs(last.line));
    }

    private static GroundArea Square(float x) => new([new(x - 5, -5), new(x + 5, -5), new(x + 5, 5), new(x - 5, 5)], []);
}
