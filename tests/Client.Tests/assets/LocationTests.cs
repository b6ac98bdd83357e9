/*
 * Follows a resource name to its source on disk or server, then checks what the loader refuses,
 * what is taken from the web interface's answer, and how the object pool keeps to its size. The
 * tests work on singletons such as LoadManager, PlayerData and PoolManager. What they write lands
 * in the folder that UserFolder stands for, which End disposes.
 */
using Engine;

namespace Client.Tests;

/// <summary>Where files come from, and what the web interface may change about pictures.</summary>
[Fresh]
public class LocationTests
{
    private readonly UserFolder _folder = new();

    [SetUp]
    public void Begin() => Log.ToConsole = false;

    [TearDown]
    public void End() => _folder.Dispose();

    private static (int Type, string Url) Find(string name)
    {
        var found = UrlManager.GetRealResourcesRootPath(name, false);
        return (found.type, found.rsUrl);
    }

    [Test]
    public void A_download_wins_over_the_package_and_the_package_over_the_server()
    {
        const string Name = "/model/goblin.ab";
        Assert.That(Find(Name), Is.EqualTo((UrlManager.Package, $"file://{Folders.Package}/bundles_JT{Name}")));
        // PATH_ASSETBUNDLE is put straight before the name, so Name[1..] drops the leading slash.
        // With the copy saved, the same lookup moves from Package to Persistent.
        Utils.saveFileToLocale(GlobalPath.PATH_ASSETBUNDLE + Name[1..], "newer", false);
        Assert.That(Find(Name), Is.EqualTo((UrlManager.Persistent, $"file://{Folders.Persistent}/bundles_JT{Name}")));
        Assert.That(Find("/model/none.ab"), Is.EqualTo((UrlManager.Server, "http://127.0.0.1:8922/data/subpver/a/1/0/5/model/none.ab")));
    }

    [TestCase("/../../secret.txt")]
    [TestCase("/images/..\\..\\..\\secret.txt")]
    public void A_name_that_leads_out_of_the_assets_is_not_loaded(string name)
    {
        var failed = "";
        // The first callback means success and the second failure. One OnFrame is enough to hear
        // the refusal, whether the way out is written with slashes or backslashes.
        LoadManager.getInstance().Load(LoadFileType.TXT, name, (_, _) => failed = "no", null, 1, (_, _) => failed = "yes", null, 0, false, 0, 3);
        LoadManager.getInstance().OnFrame();
        Assert.That(failed, Is.EqualTo("yes"));
    }

    [Test]
    public void A_stamp_against_caches_does_not_hide_a_file_of_the_disk()
    {
        Utils.saveFileToLocale(GlobalPath.PATH_ASSETBUNDLE + "a.txt", "text", false);
        var request = new LoadRequest("/a.txt", LoadFileType.TXT, 1, false, 1);
        request.startLoad();
        // The read ends in its own time, so the loop polls. The bound of 2000 rounds lets a
        // request that never ends fail the assertion instead of hanging.
        for (var i = 0; i < 2000 && request.Check() == LoadState.Running; i++)
        {
            Loop.Frame();
            Thread.Sleep(1);
        }
        Assert.That((request.getLoadParam() as JsonLoadParam)?.text, Is.EqualTo("text"));
        Assert.That(request.requestURl, Does.Match(@"a\.txt\?a=\d+$"));
    }

    /// <summary>
    /// In the second case " a.jpg " is trimmed, the empty name dropped, 80 becomes 0.8, and the
    /// recharge items lose their 0 and join as "6_30". A list with nothing but blanks leaves one
    /// default screen, while no list at all leaves three. A bright of 1 must not be scaled as
    /// saturation is, which would give 0.01.
    /// </summary>
    [TestCase("{}", "loading1.jpg loading2.jpg loading3.jpg", 0)]
    [TestCase("""{"loading_screens":[" a.jpg ","","b.jpg"],"saturation":80,"recharge_items":[0,6,"30"]}""", "a.jpg b.jpg", 0)]
    [TestCase("""{"loading_screens":[" "],"config_replace":3}""", "loading1.jpg", 3)]
    [TestCase("""{"config_replace":3,"hue":"much","bright":1}""", "loading1.jpg loading2.jpg loading3.jpg", 3)]
    [TestCase("no JSON", "loading1.jpg loading2.jpg loading3.jpg", 0)]
    public void What_the_web_interface_wants_is_taken_as_far_as_it_makes_sense(string answer, string screens, int replacement)
    {
        var wishes = PlayerData.getInstance().phpData;
        wishes.bTishenServer = true;
        wishes.decodeFromServer(answer);
        Assert.That((string.Join(' ', wishes.loading_screens), wishes.config_replace, wishes.bright), Is.EqualTo((screens, replacement, 1f)));
        if (answer.Contains("recharge"))
        {
            Assert.That((wishes.getRechargeItemsStr(), wishes.saturation), Is.EqualTo(("6_30", 0.8f)));
            // A new object that has decoded nothing still knows a.jpg, so decoding must store the
            // first screen outside the object it fills.
            var next = new PhpDefineData();
            next.initDefaultData();
            Assert.That(next.loading_screens, Is.EqualTo(new[] { "a.jpg" }), "the next start shows it at once");
        }
    }

    /// <summary>
    /// The things share one log, so it shows the order of calls across them.
    /// </summary>
    private sealed class Thing(List<string> log) : IPoolable
    {
        public bool isPoolDispose { get; set; }

        public void doWhenGetOutPool() => log.Add("out");

        public void doWhenReturnPool() => log.Add("in");

        public void dispose() => isPoolDispose = true;

        public Type getPoolType() => typeof(Thing);
    }

    [Test]
    public void A_pool_keeps_its_size_and_never_hands_out_what_was_given_up()
    {
        var (log, pool) = (new List<string>(), PoolManager.getInstance());
        pool.registPoolableType(typeof(Thing), 2);
        // The first registration counts: were the size now 99, the third return below would be
        // accepted.
        pool.registPoolableType(typeof(Thing), 99);
        var things = Enumerable.Range(0, 3).Select(_ => new Thing(log)).ToArray();
        Assert.That(things.Select(pool.returnPoolObject), Is.EqualTo(new[] { true, true, false }));
        Assert.That(things[2].isPoolDispose);
        // This one is disposed while it waits in the pool. The pool must pass it over, so the
        // second request gets null and the log has a single "out".
        things[1].dispose();
        Assert.That(pool.getPoolObject(typeof(Thing), null), Is.SameAs(things[0]));
        Assert.That(pool.getPoolObject(typeof(Thing), null), Is.Null);
        Assert.That(log, Is.EqualTo(new[] { "in", "in", "out" }));
    }
}
