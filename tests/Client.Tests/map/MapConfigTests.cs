/*
 * Checks what a map's Lua row turns into and what the game then decides from it. SmallWorld hands
 * the tables to the scripts and serves the map's files. Tests about ground, safe areas or walls
 * first call Open, which opens map 1 with three separate squares and waits for its report. Tests
 * about rows and exits read the tables alone, with no map opened.
 */
using System.Numerics;

namespace Client.Tests;

/// <summary>What maps' tables say, and the rules that follow from them: safe areas, walls, leaps and ways to other maps.</summary>
[Fresh]
public class MapConfigTests
{
    /// <summary>
    /// Row 999999 holds the 40 that maps 1 and 3 come out with, as their own view_distance is 0 or
    /// missing. Exits lead from 1 to 2 and 3, from 2 to 3, from 3 to 4 and from 4 back to 1.
    /// </summary>
    private const string Tables = """
        tb_scene = {
            [999999] = { view_distance = 40 },
            [1] = {
                scene = "scene1", view_distance = 0, toward = { 5, 0, 7 }, scene_effect_id = 0,
                camera = { default_distance = 17 },
                exits = { { id = 2, posX = 10, posZ = 20, r = 150 }, { id = 3 } },
                jump_point = {
                    { r = 150, posX = 900, posZ = 500, targetX = 2100, targetZ = 500, mid_points = { { 1500, 300, 500 } }, hideEffect = "start|end" },
                    { posX = 2900, posZ = 500, targetX = 4100, targetZ = 500 },
                    { posX = 100, posZ = 500, targetX = 4100, targetZ = 500 },
                },
                tempWall = { { id = 7, type = 0, minH = 0, maxH = 300, leftX = 0, leftY = 300, rightX = 1000, rightY = 300 } },
                safe_area = { { safe_type = 1, center = { 0, 0, 0 }, r = 100 } },
                safe_matrix = { { pos = { { 0, 0, 0 }, { 200, 0, 0 }, { 200, 0, 200 }, { 0, 0, 200 } } } },
            },
            [2] = { scene = "scene2", src_id = 5, view_distance = 30, exits = { { id = 3 } } },
            [3] = { scene = "scene3", res_mpt = "shared/a.mpt", exits = { { id = 4 } } },
            [4] = { scene = "scene4", exits = { { id = 1 } } },
        },
        other_scene_effect = { [1] = { { effectFile = "smoke", posX = 100, posY = 200, posZ = 300, scaX = 1, scaY = 2, scaZ = 3 } } }
        """;

    private readonly SmallWorld _world = new(Tables);

    /// <summary>
    /// canGotoTargetScene takes only a target, so the map where the player stands must be set
    /// before.
    /// </summary>
    [SetUp]
    public void Begin() => PlayerData.getInstance().data.scene_id = 1;

    [TearDown]
    public void End() => _world.Dispose();

    private void Open()
    {
        var isOpen = false;
        _world.HasMap(1, areas: 3);
        SmallWorld.Map.Open3DScene(1, (_, _) => isOpen = true);
        _world.Until(() => isOpen);
    }

    [Test]
    public void A_row_is_read_with_its_defaults()
    {
        // The index is also the map's id; 0 has no row and lives on defaults.
        var maps = Enumerable.Range(0, 4).Select(MapConfigData.getConfigData).ToArray();
        Assert.That(maps.Select(static map => map.res_ab), Is.EqualTo(new[] { "/maps/s0/s0", "/maps/s1/s1", "/maps/s5/s5", "/maps/s3/s3" }));
        Assert.That((maps[2].res_mpt, maps[3].res_mpt), Is.EqualTo(("/maps/s5/s5.mpt", "/maps/shared/a.mpt")));
        Assert.That(maps.Select(static map => map.view_distance), Is.EqualTo(new[] { 40, 40, 30, 40 }));
        Assert.That((maps[1].defaultDistance, maps[1].maxDistance, maps[1].nearClipPlane, maps[1].hasCamera2), Is.EqualTo((17, 9999, 0.3f, false)));
        Assert.That((maps[1].toward, maps[2].toward), Is.EqualTo((new Vector3(5, 0, 7), -Vector3.One)));

        var leap = maps[1].jumpList[0];
        Assert.That((leap.id, leap.midPoints[0], leap.hideStart, leap.hideMid, leap.hideEnd), Is.EqualTo((1, new Vector3(1500, 300, 500), true, false, true)));
        var effect = maps[1].effect_other_list.Single();
        // Table positions are divided by 100 and swap height and depth: (100, 200, 300) becomes
        // (1, 3, 2). The scale is swapped but not divided.
        Assert.That((effect.effect_id, effect.pos, effect.scale, effect.eff_radius, effect.force_hide_dist), Is.EqualTo(("1_1", new Vector3(1, 3, 2), new Vector3(1, 3, 2), 2, -1)));
    }

    // Edges and corners count as inside; the first zone decides the kind; only the circle has a height.
    [TestCase(100, 0, 0, ExpectedResult = 2)]
    [TestCase(100, 1, 0, ExpectedResult = 1)]
    [TestCase(200, 900, 200, ExpectedResult = 1)]
    [TestCase(-60, 90, 0, ExpectedResult = 0)]
    [TestCase(201, 0, 100, ExpectedResult = 0)]
    public int Safe_areas_have_edges_and_kinds(int x, int y, int z)
    {
        // The point (100, 0, 0) is on the edge of both zones, and the circle comes first: 2. One
        // unit higher it is out of the circle, which leaves the square: 1. For (-60, 90, 0), 60² +
        // 90² = 11700 is more than 100², so neither holds it.
        Open();
        return SmallWorld.Map.isInSafeArea(new Vector3(x, y, z));
    }

    [Test]
    public void Leaps_join_the_areas_of_a_map()
    {
        // The tables are read before the ways are there.
        Assert.That(MapDivider.instance.findPath(1, 2), Is.Null);
        Open();
        // Squares begin at x = 0, 2000 and 4000 and are 1000 wide. The leap from 900 to 2100 thus
        // joins areas 1 and 2, and the third, from 100 to 4100, makes 1 to 3 a single step. None
        // leads back.
        Assert.That(new[] { (1, 2), (2, 3), (1, 3) }.Select(static way => MapDivider.instance.findPath(way.Item1, way.Item2)!.Single().jumpPointKey), Is.EqualTo(new[] { 1, 2, 3 }));
        Assert.That((MapDivider.instance.findPath(1, 1), MapDivider.instance.findPath(3, 1)), Is.EqualTo(((object?)null, (object?)null)));

        // Start, take-off at 900 and the leap's middle point come first, the target last. Without
        // the leap nothing crosses the gap from 1000 to 2000.
        var way = SmallWorld.Map.genWholePath(new Vector3(500, 0, 400), new Vector3(2500, 0, 400))!;
        Assert.That(way, Has.Count.EqualTo(5));
        Assert.That((way[0].X, way[1].X, way[2], way[^1].X), Is.EqualTo((500, 900, new Vector3(1500, 300, 500), 2500)));
        Assert.That(SmallWorld.Map.genWholePath(new Vector3(500, 0, 400), new Vector3(1500, 0, 400)), Is.Null, "no ground there");
        Assert.That(SmallWorld.Map.findClosestPos(new Vector3(500, 0, 400), new Vector3(1500, 0, 400), 1)!.foundPos.X, Is.InRange(970, 1001));
        Assert.That((SmallWorld.Map.CanWalkThePath(new Vector3(500, 0, 400), new Vector3(100, 90, 700)), SmallWorld.Map.CanWalkThePath(new Vector3(500, 0, 400), new Vector3(2500, 0, 400))), Is.EqualTo((true, false)));
    }

    [Test]
    public void Maps_hang_together_by_exits()
    {
        // The shortest way wins: 3, 4 and not 2, 3, 4. The start is left out, so a way from 1 to
        // itself is the whole round trip.
        Assert.That((WorldMapUtil.findMapPath(1, 4), WorldMapUtil.findMapPath(1, 1), WorldMapUtil.findMapPath(1, 9)), Is.EqualTo((new[] { 3, 4 }, new[] { 3, 4, 1 }, (List<int>?)null)));
        Assert.That((WorldMapUtil.canGotoTargetScene(2), WorldMapUtil.canGotoTargetScene(9)), Is.EqualTo((true, false)));
    }

    [Test]
    public void A_closed_wall_stands_in_the_way()
    {
        Open();
        Assert.That((WorldMapUtil.isCrossWall(500, 0, 100, 500, 0, 600), WorldMapUtil.isCrossWall(500, 0, 100, 500, 0, 200)), Is.EqualTo((true, false)));
        // The wall is at z = 300, and whoever walks into it is stopped 23.2 before it.
        Assert.That(WorldMapUtil.getCrossWallPos(500, 0, 100, 500, 0, 600).Z, Is.EqualTo(276.8f).Within(0.1f));
        PlayerData.getInstance().data.addClearWall(7);
        // A wall that the player has cleared counts no more; this far-off point means that nothing
        // was crossed.
        Assert.That(WorldMapUtil.getCrossWallPos(500, 0, 100, 500, 0, 600), Is.EqualTo(new Vector3(-999999, 0, 0)));
    }

    // From (x, height, z) to z, at a wall from (0, 0) to (100, 0): where it stops, if it does.
    [TestCase(0, 50, 100, -50, 50, ExpectedResult = -23.2f)]
    [TestCase(1, 50, 100, -50, 50, ExpectedResult = -23.2f)]
    [TestCase(2, 50, 100, -50, 50, ExpectedResult = null)]
    [TestCase(0, 50, 100, 50, -50, ExpectedResult = 23.2f)]
    [TestCase(1, 50, 100, 50, -50, ExpectedResult = null)]
    [TestCase(0, 50, 301, -50, 50, ExpectedResult = null)]
    [TestCase(0, 50, -1, -50, 50, ExpectedResult = null)]
    [TestCase(0, 50, 100, -50, -25, ExpectedResult = null)]
    [TestCase(0, 50, 100, 0, 50, ExpectedResult = null)]
    [TestCase(0, 150, 100, -50, 50, ExpectedResult = null)]
    public float? Walls_stop_who_comes_from_a_closed_side(int type, int x, int height, int from, int to)
    {
        // Type 0 stops both directions, type 1 only the way from negative to positive z, and type
        // 2 lets that way through. Heights 301 and -1 miss the range of 0 to 300, x = 150 passes
        // beside the wall, and a start on the wall itself is no crossing.
        var wall = new TempWallData(0, 300, Vector3.Zero, new Vector3(100, 0, 0)) { type = type };
        return wall.lineCrossWall(new Vector3(x, height, from), new Vector3(x, height, to), out var stop) ? MathF.Round(stop.Z, 2) : null;
    }
}
