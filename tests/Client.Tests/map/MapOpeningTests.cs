/*
 * Opens maps through Scene3DControl while SmallWorld decides which files arrive, fail or stay on
 * their way. Listeners and the callback of Open write what they hear into one list, and Done waits
 * for it, reads it and empties it. Comparing that whole text therefore also proves that nothing
 * else was told. After each test the teardown leaves the map and checks that no scene and no map
 * file remains.
 */
using System.Numerics;
using Engine;
using Paths;

namespace Client.Tests;

/// <summary>Opening maps whose files come late, damaged or not at all, and leaving them at any moment.</summary>
[Fresh]
public class MapOpeningTests
{
    /// <summary>
    /// Map 3 uses the scene and files of map 1 under another id; map 4 names no scene at all.
    /// </summary>
    private const string Maps = """tb_scene = { [1] = { scene = "scene1" }, [2] = { scene = "scene2" }, [3] = { scene = "scene1", src_id = 1 }, [4] = {} }""";

    private readonly SmallWorld _world = new(Maps);
    private readonly List<string> _done = [];
    private readonly List<int> _progress = [];

    [SetUp]
    public void Begin()
    {
        foreach (var name in new[] { "LOAD_MPT_ERROR", "SCENE_MIRROR_MAP", "CHANGE_MPT_COMPLETE", "CHANGE_MPT_ERROR" })
            MsgUtil.addEventListener(name, payload => _done.Add($"{name} {payload}"));
        // Values of the loading screen are kept in the order in which they were shown.
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, window => _progress.Add(((LoadingScreenData)((WinParam)window!).data!).curValue));
        _world.HasMap(1);
        _world.HasMap(2);
    }

    [TearDown]
    public void End()
    {
        // Whatever has happened: a player who has left leaves nothing behind.
        SmallWorld.Map.DestoryCurrScene();
        // Loads still on their way need frames to end, and only then can unused assets be thrown
        // out. Checking earlier would find files that are merely not released yet.
        _world.Steps(20);
        LoadManager.getInstance().disposeAsset(true, null, false);
        Assert.That(Scenes.All.Select(static scene => scene.Name), Is.EqualTo(new[] { "Main" }));
        Assert.That(Enumerable.Range(1, 2).SelectMany(static id => new[] { $"/maps/s{id}/s{id}.mpt", $"/maps/s{id}/s{id}.ab", $"/maps/s{id}/s{id}_tex.ab" }).Where(LoadManager.getInstance().hasResource), Is.Empty);
        _world.Dispose();
    }

    private void Open(int map) => SmallWorld.Map.Open3DScene(map, (error, isMirror) => _done.Add($"{map}: {error} {isMirror}"));

    /// <summary>
    /// The 20 steps after the first entry give late or doubled reports time to show up in the
    /// result.
    /// </summary>
    private string Done()
    {
        _world.Until(() => _done.Count > 0);
        _world.Steps(20);
        var all = string.Join(", ", _done);
        _done.Clear();
        return all;
    }

    [Test]
    public void A_map_opens_with_growing_progress_and_gets_its_textures_later()
    {
        // The map counts as open, with loadState 2, although its textures have not come.
        _world.Delays("/maps/s1/s1_tex.ab");
        Open(1);
        Assert.That((Done(), SmallWorld.Map.loadState), Is.EqualTo(("1: 0 False", 2)));
        Assert.That(_progress, Is.Ordered);
        Assert.That((_progress[0], _progress[^1]), Is.EqualTo((1, 98)));

        var house = SmallWorld.Map.findGameObject("/model/house")!.Get<MeshRenderer>()!;
        Assert.That(house.SharedMaterials[0]!.MainTexture, Is.Null);
        // Serving all files again ends the delay.
        _world.HasMap(1);
        _world.Until(() => house.SharedMaterials[0]!.MainTexture != null);

        SmallWorld.Map.showZhudangBox(false);
        Assert.That(SmallWorld.Map.findGameObject("collider/box")!.Get<BoxCollider>()!.Enabled, Is.False);
        Assert.That(SmallWorld.Map.getRoundCellByPos(new Vector3(-0.5f, 3, 500), 500, -1)!.foundPos, Is.EqualTo(new Vector3(0, 0, 500)).Or.EqualTo(new Vector3(-1, 0, 500)));
    }

    [Test]
    public void Its_ways_can_be_seen_until_the_next_map()
    {
        Open(1);
        Done();
        SmallWorld.Map.showSceneMesh(true);
        var view = ContainerUtil.getConainer("MapMeshObj")!;
        // One square is two triangles, so six indices.
        Assert.That((view.Active, view.Get<MeshRenderer>()!.Mesh!.Indices.Length), Is.EqualTo((true, 6)));
        Assert.That(view.Get<MeshRenderer>()!.Bounds.Size.X, Is.GreaterThan(1), "a camera leaves out what has no size");
        Open(2);
        Assert.That(view.Active, Is.False);
    }

    [Test]
    public void Whoever_comes_at_once_does_not_stand_on_the_hills_of_the_last_map()
    {
        // On this layer the box is ground, and its top is at 0.5. No frame runs between Open(2)
        // and the second measurement, so the old map must be out of the way at once. With no
        // ground hit, the given height of -7 comes back.
        Open(1);
        Done();
        SmallWorld.Map.findGameObject("collider/box")!.Layer = LayerDefine.Find("Terrain")!.Value;
        var heights = new List<float> { Utils.GetGroundY(new Vector3(0, -7, 0), 0, 10000, 1000) };
        Open(2);
        heights.Add(Utils.GetGroundY(new Vector3(0, -7, 0), 0, 10000, 1000));
        Assert.That(heights, Is.EqualTo(new[] { 0.5f, -7 }));
    }

    [TestCase("/maps/s1/s1.mpt", "LOAD_MPT_ERROR 1")]
    [TestCase("/maps/s1/s1.ab", "1: 111500 False")]
    public void Without_a_file_the_next_try_works(string file, string told)
    {
        // More often than the loader tries a file.
        for (var i = 0; i < 5; i++)
        {
            // Missing and damaged files take turns. Both must end in the same message and in
            // loadState 0, or the next try would not start afresh.
            if (i % 2 == 0)
                _world.Lacks(file);
            else
                _world.Has(file, "damaged"u8.ToArray());
            Open(1);
            Assert.That((Done(), SmallWorld.Map.loadState), Is.EqualTo((told, 0)));
        }
        _world.HasMap(1);
        _progress.Clear();
        Open(1);
        Assert.That((Done(), _progress[0]), Is.EqualTo(("1: 0 False", 1)));
    }

    [Test]
    public void A_map_needs_a_scene_but_no_late_textures()
    {
        // The bundle is sound but holds a scene of another name than the table asks for.
        _world.Has("/maps/s1/s1.ab", SmallWorld.SceneFile("another"));
        _world.Lacks("/maps/s2/s2_tex.ab");
        Open(1);
        Assert.That(Done(), Is.EqualTo("1: 111500 False"));
        Open(2);
        Assert.That(Done(), Is.EqualTo("2: 0 False"));
        Open(4);
        Assert.That((Done(), SmallWorld.Map.findGameObject("model")), Is.Not.EqualTo(("4: 111500 False", (SceneObject?)null)), "the old map stays");
    }

    [Test]
    public void The_same_scene_under_another_id_stays_or_goes_on_loading()
    {
        Open(1);
        // Map 1 is still loading here, so its load goes on for map 3, and only the callback of map
        // 3 is called. The message names the map that was left. Later, with the scene standing,
        // the same change reports isMirror as true.
        Open(3);
        _world.Until(() => SmallWorld.Map.loadState == 2);
        Assert.That(Done(), Is.EqualTo("SCENE_MIRROR_MAP 1, 3: 0 False"));
        Open(1);
        Assert.That(Done(), Is.EqualTo("SCENE_MIRROR_MAP 3, 1: 0 True"));
    }

    [Test]
    public void Of_maps_that_are_asked_for_at_random_only_the_last_one_opens([Range(1, 8)] int seed)
    {
        var random = new Random(seed);
        for (var i = 0; i < 12; i++)
        {
            // The upper bound is exclusive: maps 1 and 2. The same map may come twice in a row,
            // which adds a SCENE_MIRROR_MAP message to the callback; hence up to two entries.
            var map = random.Next(1, 3);
            _done.Clear();
            Open(map);
            _world.Steps(random.Next(25));
            Assert.That(_done, Has.Count.LessThanOrEqualTo(2));
            // The last one counts, whatever was on its way before.
            if (i < 11)
                continue;
            _world.Until(() => SmallWorld.Map.loadState == 2);
            Assert.That(_done.Where(static told => !told.StartsWith("SCENE_", StringComparison.Ordinal)), Has.One.Items.And.All.StartsWith($"{map}: 0"));
            Assert.That(Scenes.All.Select(static scene => scene.Name), Is.EqualTo(new[] { "Main", $"scene{map}" }));
        }
    }

    [Test]
    public void A_hundred_changes_of_map_leave_memory_where_it_was()
    {
        SmallWorld.Map.mapKeepTime = 0;
        // The first 20 changes fill caches and pools, so that only growth after them counts. If
        // each of the next 100 maps stayed, that would be about 1 MB, ten times the limit.
        var before = MemoryAfter(20);
        // Each map of this test takes some 10 kB.
        Assert.That(MemoryAfter(100) - before, Is.LessThan(100_000));

        long MemoryAfter(int changes)
        {
            for (var i = 0; i < changes; i++)
            {
                SmallWorld.Map.Open3DScene(1 + (i % 2), static (_, _) => { });
                _world.Until(static () => SmallWorld.Map.loadState == 2);
                // The test's own list would otherwise grow and be measured too.
                _progress.Clear();
            }
            SmallWorld.Map.DestoryCurrScene();
            // Beyond all keep times.
            _world.Wait(200);
            return GC.GetTotalMemory(forceFullCollection: true);
        }
    }

    [Test]
    public void A_map_can_be_opened_while_another_reports_that_it_is_there()
    {
        // Only the inner call writes into the list, so the result shows that map 2 opened from
        // within the callback.
        SmallWorld.Map.Open3DScene(1, (_, _) => Open(2));
        Assert.That(Done(), Is.EqualTo("2: 0 False"));
    }

    [Test]
    public void Other_ways_replace_the_old_ones_when_they_are_here()
    {
        const string Wide = "/maps/s1/wide.mpt";
        var beyond = new Vector3(2500, 0, 500);
        Open(1);
        Done();
        // Asking twice shows that a failed file is tried again, and that each failure is told.
        for (var i = 0; i < 2; i++)
        {
            _world.Lacks(Wide);
            SmallWorld.Map.changeMpt(Wide);
            Assert.That(Done(), Is.EqualTo("CHANGE_MPT_ERROR 1"));
        }
        // After the failures the old ways still hold: area 1 is there, and nothing at x = 2500.
        Assert.That((SmallWorld.Map.getCellByPos(beyond, 500, -1), SmallWorld.Map.getCellByPos(new Vector3(500, 0, 400), 500, -1)?.cell.areaId), Is.EqualTo(((CrossPlaneData?)null, 1)));
        _world.Has(Wide, SmallWorld.Ways(2));
        SmallWorld.Map.changeMpt(Wide);
        Assert.That(Done(), Is.EqualTo("CHANGE_MPT_COMPLETE 1"));
        Assert.That((SmallWorld.Map.getCellByPos(beyond, 500, -1)?.cell.areaId, SmallWorld.Map.scene_mpt), Is.EqualTo((2, "1 , s1/wide.mpt")));

        // No CHANGE_MPT_COMPLETE comes here; the report of the opened map covers the new ways as
        // well.
        Open(2);
        SmallWorld.Map.changeMpt(Wide);
        Assert.That((Done(), SmallWorld.Map.scene_mpt), Is.EqualTo(("2: 0 False", "2 , s1/wide.mpt")), "also while the map is still loading");
    }
}
