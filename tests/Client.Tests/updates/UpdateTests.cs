/*
 * Tests the hotfix, the sub-packages, single assets and the unpacking of packed ones against a
 * WebInterface that serves a temporary folder. All requests of WebRequest.Client pass a
 * BreakableLine, which notes the paths asked for and can replace or withhold an answer. Time is
 * simulated: the clock reads _now, and Until moves it on frame by frame while nothing is under
 * way. A test lays files under Served, starts a manager, waits with Until, and then looks at the
 * files, the saved version and the paths asked for.
 */
using System.Net.Sockets;
using System.Text;
using Engine;
using Server;
using HttpStatusCode = System.Net.HttpStatusCode;

namespace Client.Tests;

/// <summary>Updates and downloads from the realm's own web interface, over a line that can break.</summary>
[Fresh]
public class UpdateTests
{
    private readonly UserFolder _folder = new();
    /// <summary>
    /// What the last Update reported: "done" or the name of an error. More than one entry means
    /// that it ended twice.
    /// </summary>
    private readonly List<string> _ends = [];
    private WebInterface _server = null!;
    private BreakableLine _line = null!;
    /// <summary>
    /// The simulated time in seconds. Until alone moves it, so long timeouts cost hardly any real
    /// time.
    /// </summary>
    private double _now;

    private string Served => _folder.Beside("served");

    private static string Assets => GlobalPath.PATH_ASSETBUNDLE;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        App.Platform = AppPlatform.Linux;
        // Port 0 lets the system choose a free one, so the address below has to be read from the
        // running server.
        _server = new WebInterface(0, 0, Served);
        Settings.Current.UseWebInterface($"127.0.0.1:{_server.Port}");
        // The line wraps the client that was there and becomes the handler of the new one.
        // HttpClient's own timeout runs in real time and is switched off, so that giving up is
        // left to the code under test and the simulated clock.
        _line = new BreakableLine(WebRequest.Client);
        WebRequest.Client = new HttpClient(_line) { Timeout = Timeout.InfiniteTimeSpan };
        // A phone's package that updates itself.
        foreach (var (key, value) in new[] { ("packgeType", "4"), ("external_test", "1"), ("hotfix_flag", "true"), ("subpackageTotal", "3") })
            GameData.getInstance().Save(key, value);
    }

    [TearDown]
    public void End()
    {
        _server.Dispose();
        LuaManager.getInstance().dispose();
        _folder.Dispose();
    }

    private static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);

    private void Serve(string path, byte[] content)
    {
        var full = Path.Combine(Served, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllBytes(full, content);
    }

    /// <summary>
    /// Writes the empty file "whole" into the version's folder after the content, so it does not
    /// stand there before the first file does. ServeUpdate(3, "lua/one.lz", ...) leaves
    /// velkvernew/a/3/lua/one.lz and velkvernew/a/3/whole.
    /// </summary>
    private void ServeUpdate(int version, string path, byte[] content)
    {
        Serve($"velkvernew/a/{version}/{path}", content);
        Serve($"velkvernew/a/{version}/whole", []);
    }

    /// <summary>What the loader finds of downloaded files.</summary>
    internal static string? Have(string name) => UrlManager.GetRealResourcesRootPath("/" + name, false) is { type: UrlManager.Persistent } found
        ? File.ReadAllText(found.rsUrl[UrlManager.FIX_FILE_PATH.Length..])
        : null;

    /// <summary>
    /// The version as saved text, "0" after a reset and null if none was saved.
    /// </summary>
    private static string? Version => GameData.getInstance().GetLocalValue(GameData.key_miniVersion);

    /// <summary>Lets hours pass while nothing moves, but none while an answer is on its way.</summary>
    private void Until(Func<bool> condition)
    {
        // Patience is 60 s of real time, apart from _now. It ends a test that would hang, and the
        // failure lists the paths asked for.
        for (var patience = Environment.TickCount64 + 60_000; !condition();)
        {
            Assert.That(Environment.TickCount64, Is.LessThan(patience), string.Join('\n', _line.Asked));
            Loop.Frame();
            // Were the clock to run while an answer or another thread is busy, a slow machine
            // would meet timeouts that no test asked for.
            if (!_line.IsBusy && !OtherThreads.AreBusy)
                _now += 0.1;
            Thread.Yield();
        }
    }

    private void Update()
    {
        // A test may update several times, and a second camRoot must not appear.
        if (ContainerUtil.getConainer("camRoot") == null)
            _ = new SceneObject("camRoot");
        _ends.Clear();
        // Progress of 1 or more counts as the good end, and an error is kept by its name. Either
        // one ends the wait below.
        CHotfixManagerNew.getInstance().BeginHotfix(
            (progress, _, _, _) =>
            {
                if (progress >= 1)
                    _ends.Add("done");
            },
            error => _ends.Add(error.ToString()));
        Until(() => _ends.Count > 0);
        // A second end would come soon.
        for (var i = 0; i < 20; i++)
            Loop.Frame();
    }

    /// <summary>Two versions: the second changes a file of the first and brings an archive with a password.</summary>
    private void ServeTwoVersions()
    {
        // Version 5 follows 3 directly, so the numbers may have gaps. The two files named same.ab
        // differ only in their folder, which shows that the whole path counts and not the name
        // alone.
        ServeUpdate(3, "lua/one.lz", Bytes("old"));
        ServeUpdate(3, "lua/two.lz", Bytes("old"));
        ServeUpdate(3, "maps/same.ab", Bytes("map"));
        ServeUpdate(3, "model/same.ab", Bytes("model"));
        ServeUpdate(5, "lua/one.lz", Bytes("new"));
        var packed = _folder.Beside("two.lz");
        File.WriteAllText(packed, "new");
        // two.lz comes a second time inside an archive locked with lua_encry_key, so its new text
        // arrives only if the archive is unpacked.
        UtilityZip.Zip([packed], _folder.Beside("more.zip"), GlobalPath.lua_encry_key);
        ServeUpdate(5, "lua/more.zip", File.ReadAllBytes(_folder.Beside("more.zip")));
    }

    private static void AssertUpdated()
    {
        // Both scripts read "new" only if version 5 wins over 3. The archive itself must not stay
        // behind among the files.
        Assert.That((Have("lua/one.lz"), Have("lua/two.lz"), Have("maps/same.ab"), Have("model/same.ab")), Is.EqualTo(("new", "new", "map", "model")));
        Assert.That(Have("lua/more.zip"), Is.Null);
        Assert.That(Version, Is.EqualTo("5"));
    }

    [Test]
    public void Two_versions_and_an_archive_are_brought_in_order()
    {
        ServeTwoVersions();
        Update();
        Assert.That(_ends, Is.EqualTo(new[] { "done" }));
        AssertUpdated();
        Update();
        Assert.That(_line.Asked, Has.Exactly(2).EqualTo("/velk/version"), "the second time there is nothing to fetch");
        // One request in all, although both versions hold one.lz: the old one is passed over when
        // a later version replaces it.
        Assert.That(_line.Asked.Count(static path => path.EndsWith("one.lz")), Is.EqualTo(1));
    }

    [TestCase("refused")]
    [TestCase("damaged")]
    [TestCase("silent")]
    public void An_update_that_breaks_off_anywhere_does_not_count_and_the_next_start_repairs_it(string how)
    {
        ServeTwoVersions();
        Update();
        // The first, undisturbed run tells which paths an update asks for, and each becomes a
        // place where a later run breaks off. The length check keeps the loop from passing because
        // it had next to nothing to try.
        var stations = _line.Asked.Distinct().ToArray();
        Assert.That(stations, Has.Length.GreaterThan(20));
        foreach (var station in stations)
        {
            // Back to a client that has nothing, so that the update asks at every station again.
            Utils.DeleteDirectory(Assets, false);
            GameData.getInstance().Save(GameData.key_miniVersion, 0);
            // "silent" gives no answer at all, and "damaged" sends other content with a good
            // status. Text files are refused with a 500 in the damaged case as well.
            _line.Change = (path, answer) => path != station ? answer
                : how == "silent" ? null
                : how == "damaged" && !path.EndsWith(".txt") ? new HttpResponseMessage { Content = new StringContent("what?") }
                : new HttpResponseMessage(HttpStatusCode.InternalServerError);
            Update();
            Assert.That(_ends, Has.Count.EqualTo(1), station);
            // A version that was saved too early would make the next start believe that it has
            // everything.
            Assert.That(Version, Is.EqualTo("0"), station);
            // The folder is not cleared here: the second run has to cope with whatever the broken
            // one left.
            _line.Change = static (_, answer) => answer;
            Update();
            AssertUpdated();
        }
    }

    [Test]
    public void What_a_broken_update_has_brought_is_not_fetched_again()
    {
        ServeTwoVersions();
        // Only the script of version 5 is missing, so the other files arrive in the first run
        // although that run fails.
        _line.Change = static (path, answer) => path.EndsWith("5/lua/one.lz") ? new HttpResponseMessage(HttpStatusCode.NotFound) : answer;
        Update();
        _line.Change = static (_, answer) => answer;
        Update();
        AssertUpdated();
        Assert.That(_line.Asked.Count(static path => path.EndsWith("same.ab")), Is.EqualTo(2), "each of the two once");
    }

    [TestCase(true, 200)]
    [TestCase(false, 60)]
    public void Whoever_waits_for_a_dead_server_waits_for_one_file_not_for_all(bool isSilent, int seconds)
    {
        // Two hundred files that are listed but not there; the line decides how each request for
        // one fails.
        var names = Enumerable.Range(0, 200).Select(static number => $"{number}.ab").ToArray();
        ServeUpdate(2, "model/_FileList.txt", Bytes(string.Join('\n', names.Select(static name => $"{name}|4|"))));
        _line.Change = (path, answer) => !path.EndsWith(".ab") ? answer : isSilent ? null : new HttpResponseMessage(HttpStatusCode.BadGateway);
        Update();
        Assert.That(_ends, Is.EqualTo(new[] { nameof(HotfixError.HotfixDataError) }));
        // Measured in simulated time. 200 s for 200 files would leave one second each, so the
        // limit holds only if the waits do not add up file by file.
        Assert.That(_now, Is.LessThan(seconds));
    }

    [Test]
    public void A_bad_file_does_not_cost_those_that_wait_behind_slow_ones()
    {
        var names = Enumerable.Range(0, 10).Select(static number => $"{number}.ab").ToArray();
        ServeUpdate(2, "model/_FileList.txt", Bytes(string.Join('\n', names.Select(static name => $"{name}|4|"))));
        // File 0 fails at once, while the other nine answer at once but deliver their content 15
        // simulated seconds later. They are still under way when the failure is known and have to
        // be kept all the same.
        _line.Change = (path, answer) => !path.EndsWith(".ab") ? answer
            : path.EndsWith("/0.ab") ? new HttpResponseMessage(HttpStatusCode.BadGateway)
            : new HttpResponseMessage { Content = SlowFile(_now + 15) };
        Update();
        Assert.That(names.Where(static name => !File.Exists($"{Assets}updates/1/model/{name}")), Is.EqualTo(new[] { "0.ab" }), "for the next start");
    }

    private StreamContent SlowFile(double arrives) => new(new LateStream(() => _now >= arrives));

    /// <summary>
    /// Holds one byte and keeps its reader waiting until isHere says yes. It asks again every
    /// millisecond of real time, because the simulated clock wakes nobody; the clock has to be free
    /// to run meanwhile, or the content would not arrive.
    /// </summary>
    private sealed class LateStream(Func<bool> isHere) : MemoryStream([1])
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> into, CancellationToken cancel = default)
        {
            while (!isHere())
                await Task.Delay(1, cancel);
            return Read(into.Span);
        }
    }

    [Test]
    public void The_updated_script_is_the_one_that_runs()
    {
        // isUpdated tells this script from any other, and the empty functions stand in for those
        // that the client calls in its base script.
        const string Script = """
            isUpdated = true
            function initLua() end
            function getConfigInLuaInt() return 0 end
            function getConfigInLuaLen() return 0 end
            function getConfigInLuaContain() return false end
            function getConfigInLua() end
            """;
        // The pack is a count of files and then for each the length of its name, the name, the
        // length of its content and the content, all numbers with 32 bits. Here it begins with 1,
        // 8 and "base.lua".
        var pack = new MemoryStream();
        var to = new BinaryWriter(pack);
        to.Write(1);
        to.Write("base.lua"u8.Length);
        to.Write("base.lua"u8);
        // Counts characters, which equals the number of bytes because the script is plain ASCII.
        // Any other letter in it would make the length too short.
        to.Write(Script.Length);
        to.Write(Bytes(Script));
        var file = _folder.Beside("main.lz");
        // The pack is compressed under the name "main" first and then put into an archive with a
        // password, so the update has two wrappings to undo.
        File.WriteAllBytes(file, UtilityZip.ZipByte(pack.ToArray(), "main")!);
        UtilityZip.Zip([file], _folder.Beside("main.zip"), GlobalPath.lua_encry_key);
        ServeUpdate(2, "lua/main.zip", File.ReadAllBytes(_folder.Beside("main.zip")));

        new SceneObject("Main Camera").Add<Camera>();
        // Nobody calls the update here: the component starts it by itself once frames run, and
        // isBind tells that the scripts are up.
        new SceneObject("CodeUpdate").Add<CodeUpdate>();
        Until(() => LuaManager.getInstance().isBind);
        Assert.That(LuaManager.getInstance().lua!.Run("return isUpdated"), Is.EqualTo(new object[] { true }));
        Assert.That(Version, Is.EqualTo("2"));
    }

    /// <summary>
    /// Each name is tried in three places that take file names from elsewhere: the list of an
    /// update, the list of a sub-package and the entries of an archive.
    /// </summary>
    [TestCase("../../../outside.txt")]
    [TestCase("..\\..\\..\\outside.txt")]
    [TestCase("/tmp/outside.txt")]
    [TestCase("a/../../../../outside.txt")]
    public void Names_that_lead_out_of_the_folder_leave_nothing_there(string name)
    {
        ServeUpdate(2, "lua/_FileList.txt", Bytes($"{name}|4|"));
        // The request is answered with real content, so that a file would appear if the name were
        // accepted.
        _line.Change = (path, answer) => path.EndsWith("outside.txt") ? new HttpResponseMessage { Content = new StringContent("evil") } : answer;
        Update();
        Assert.That(_ends, Is.EqualTo(new[] { nameof(HotfixError.HotfixDataError) }));

        Serve("subpver/a/1/2/5/1_2.asset", Bytes(name));
        var sub = CSubPackageManager.getInstance();
        sub.BeginSubPackage(2, null, null);
        Until(() => _line.Asked.Any(static path => path.EndsWith("1_2.asset")));
        // The sub-package was given nobody to tell, so a hundred frames after its list was asked
        // for give it time to act on the name.
        for (var i = 0; i < 100; i++)
            Loop.Frame();

        var archive = new MemoryStream();
        // The entry has to be closed before the archive, and the archive before ToArray, since a
        // zip gets its directory of entries only at the end.
        using (var zip = new System.IO.Compression.ZipArchive(archive, System.IO.Compression.ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = zip.CreateEntry(name).Open();
            entry.Write("evil"u8);
        }
        Assert.That(UtilityZip.UnzipFile(archive.ToArray(), _folder.Beside("a/b")), Is.False);

        Assert.That(File.Exists("/tmp/outside.txt"), Is.False);
        // Searches the whole temporary folder, since a name with fewer steps up may end anywhere
        // in it.
        Assert.That(Directory.GetFiles(_folder.Beside(""), "outside.txt", SearchOption.AllDirectories), Is.Empty);
    }

    [Test]
    public void Sub_packages_follow_each_other_and_bring_only_what_is_missing()
    {
        Serve("subpver/a/1/2/5/model/one.ab", Bytes("one"));
        Serve("subpver/a/1/2/5/model/two.ab", Bytes("two"));
        Serve("subpver/a/1/3/5/maps/three.ab", Bytes("three"));
        _ = new SceneObject("camRoot");
        // The client has its own two.ab already, with other content than the server's, so both a
        // fetch and an overwriting would show.
        Utils.saveFileToLocale(Assets + "model/two.ab", "mine", false);
        LuaManager.getInstance().buildLua();
        LuaManager.getInstance().lua!.Run("told = {} function progress(part) told[#told + 1] = part end function failed(code) told[#told + 1] = 'error ' .. code end");

        // Both jobs at once, as at the start of the game.
        var packages = CSubPackageManager.getInstance();
        packages.DownAllSubAssetList();
        packages.BeginSubPackage(2, LuaManager.getInstance().getFuntion("progress"), LuaManager.getInstance().getFuntion("failed"));
        // The saved index tells that package 3 was reached, and 1_3.asset is the list that the
        // last step below relies on.
        Until(() => GameData.getInstance().GetLocalValue(GameData.key_subpackageIndex) == "3" && File.Exists(GlobalPath.PATH_CONFIG + "1_3.asset"));

        Assert.That((Have("model/one.ab"), Have("model/two.ab"), Have("maps/three.ab")), Is.EqualTo(("one", "mine", "three")));
        Assert.That(_line.Asked, Has.None.EndsWith("two.ab"));
        // Two packages bring four reports of full progress and no error, since failed would have
        // added its text to the same table.
        Assert.That(LuaManager.getInstance().lua!.Run("return table.concat(told, ' ')"), Is.EqualTo(new[] { "1.0 1.0 1.0 1.0" }));
        // The loader finds a file of the third by its list.
        File.Delete(Assets + "maps/three.ab");
        // With the local file gone, the name is looked up in the list and leads to the address on
        // the server.
        Assert.That(UrlManager.GetRealResourcesRootPath("/maps/three.ab", false).rsUrl, Does.EndWith("/data/subpver/a/1/3/5/maps/three.ab"));
    }

    [Test]
    public void A_sub_package_that_calls_itself_by_an_earlier_number_is_fetched_once()
    {
        Serve("subpver/a/1/2/5/model/two.ab", Bytes("two"));
        // Asked about package 3, the server answers with the folder and number of package 2.
        // Whoever took that as the place to go on from would come back here again and again.
        Serve("subpver/a/1/3/5/1_ver.txt", Bytes("1|3|/data/subpver/a/1/2/5/|2|1|5"));
        _ = new SceneObject("camRoot");
        CSubPackageManager.getInstance().BeginSubPackage(2, null, null);
        Until(() => _line.Asked.Any(static path => path.EndsWith("3/5/1_ver.txt")));
        var before = _now;
        // Sixty more simulated seconds give a repeated request time to show itself.
        Until(() => _now > before + 60);
        Assert.That(_line.Asked, Has.Exactly(1).EndsWith("3/5/1_ver.txt"));
    }

    /// <summary>
    /// Each reply differs in one point from a good one: a field too few, another first number, a
    /// path in place of the package number, 8 in the fifth field, 13 in the sixth. The last is well
    /// formed, but its list names no file.
    /// </summary>
    [TestCase("1|9|/p/|2|1", 404)]
    [TestCase("2|9|/p/|2|1|5", 404)]
    [TestCase("1|9|/p/|../2|1|5", 404)]
    [TestCase("1|9|/p/|2|8|5", 403)]
    [TestCase("1|9|/p/|2|1|13", 500)]
    [TestCase("1|9|/data/empty/|2|1|5", 100)]
    public void Scripts_hear_why_a_sub_package_does_not_come(string reply, int code)
    {
        Serve("subpver/a/1/2/5/1_ver.txt", Bytes(reply));
        Serve("empty/1_2.asset", Bytes(","));
        _ = new SceneObject("camRoot");
        LuaManager.getInstance().buildLua();
        // The fourth argument comes back as self ahead of the code, so a reply with too few fields
        // leaves "me404" in told.
        LuaManager.getInstance().lua!.Run("""
            CSubPackageManager.getInstance():BeginSubPackage(2, nil, function(self, code) told = self.name .. code end, { name = "me" })
            """);
        Until(() => LuaManager.getInstance().lua!.Run("return told") is [string]);
        Assert.That(LuaManager.getInstance().lua!.Run("return told"), Is.EqualTo(new[] { $"me{code}" }));
        // Pausing and going on must not tell the failure a second time, so told stays nil.
        LuaManager.getInstance().lua!.Run("told = nil; local packages = CSubPackageManager.getInstance(); packages:Pause(true); packages:Pause(false)");
        Assert.That(LuaManager.getInstance().lua!.Run("return told"), Is.EqualTo(new object?[] { null }), "once is enough");
        Assert.That(GameData.getInstance().GetLocalValue(GameData.key_subpackageIndex), Is.EqualTo("1"));
    }

    [Test]
    public void Single_assets_come_while_the_game_runs_and_the_missing_ones_are_counted()
    {
        // A space and a plus are written differently in an address, so the file arrives only if
        // its name is encoded for the request and kept as it is on disk.
        Serve("assets/a/model/a b+c.ab", Bytes("one"));
        Serve("assets/a/empty.ab", []);
        _ = new SceneObject("camRoot");
        var heard = new List<string>();
        CAssetLoaderManager.getInstance().DownloadAssets(
            ["model/a b+c.ab", "empty.ab", "none.ab", "../../x"],
            (progress, _, has, total) => heard.Add($"{progress} {has}/{total}"), missing => heard.Add($"{missing} missing"), () => heard.Add("done"));
        Until(() => heard.Contains("done"));
        // Of four names three count in the total, and one report covers them. Missing are all but
        // the first: an empty file counts as missing, and so do one that is not served and one
        // that leads out of the folder.
        Assert.That(heard, Is.EqualTo(new[] { "1 3/3", "3 missing", "done" }));
        Assert.That(Have("model/a b+c.ab"), Is.EqualTo("one"));
    }

    [Test]
    public void Packed_assets_are_unpacked_once_and_a_damaged_archive_does_not_count()
    {
        // Points the package folder at the temporary one, so that unpacking and deleting touch
        // nothing real.
        Folders.Package = _folder.Beside("package");
        _ = new SceneObject("camRoot");
        var (archive, ends) = (Path.Combine(Folders.Package, "assets/maps/first.zip"), 0);
        Directory.CreateDirectory(Path.GetDirectoryName(archive)!);
        File.WriteAllText(archive, "damaged");
        var errors = ErrorLog.Collect();
        Start();
        Until(() => errors.Count > 0);
        // The error is logged, but the end is not told and the archive stays, so a later start can
        // try again.
        Assert.That((ends, File.Exists(archive)), Is.EqualTo((0, true)));

        File.WriteAllText(_folder.Beside("tree.ab"), "tree");
        UtilityZip.Zip([_folder.Beside("tree.ab")], archive);
        Start();
        Until(() => ends == 1);
        // The content lands in assets and not beside the archive in assets/maps. The archive is
        // deleted, which is what makes the next start find nothing to do.
        Assert.That((File.ReadAllText(Path.Combine(Folders.Package, "assets/tree.ab")), File.Exists(archive)), Is.EqualTo(("tree", false)));
        Start();
        // No frame runs between Start and this line, so with nothing left to unpack the end has to
        // come within the call.
        Assert.That(ends, Is.EqualTo(2), "at once");

        void Start() => CUnzipStreamingAssets.GetInstance().StartUnzip(_ => ends++, null);
    }

    [Test]
    public void A_line_of_its_own_fetches_one_file_after_the_other()
    {
        Serve("a.txt", Bytes("first"));
        Serve("b.txt", Bytes("second one"));
        var owner = new SceneObject("camRoot").Add<CAssetLoaderManager>();
        using var line = new CSubPackageRequest("127.0.0.1", _server.Port);
        // One line serves all four requests. The missing file has to leave bytes empty although a
        // longer one came before it, and its error must be gone again for the fourth.
        foreach (var (name, content) in new[] { ("a", "first"), ("b", "second one"), ("none", ""), ("a", "first") })
        {
            var ended = false;
            owner.Run(line.RequestDownload($"http://127.0.0.1:{_server.Port}/data/{name}.txt", _ => ended = true, null));
            Until(() => ended);
            Assert.That((Encoding.UTF8.GetString(line.bytes), line.isDone, line.error.Length == 0), Is.EqualTo((content, content.Length > 0, content.Length > 0)));
        }
    }

    [Test]
    public void A_line_that_the_server_closes_after_each_file_is_opened_again()
    {
        // A bare listener in place of the WebInterface lets the test decide when the connection
        // ends.
        using var server = new TcpListener(System.Net.IPAddress.Loopback, 0);
        server.Start();
        var port = ((System.Net.IPEndPoint)server.LocalEndpoint).Port;
        var owner = new SceneObject("camRoot").Add<CAssetLoaderManager>();
        using var line = new CSubPackageRequest("127.0.0.1", port);
        for (var i = 0; i < 2; i++)
        {
            var ended = false;
            owner.Run(line.RequestDownload($"http://127.0.0.1:{port}/a.txt", _ => ended = true, null));
            // Waits for a new connection in each round. The second round gets past this only if
            // the line notices that its old connection is closed and opens another.
            Until(server.Pending);
            using (var client = server.AcceptTcpClient())
            {
                // The first letter of GET shows that the request has come before it is answered.
                Assert.That(client.GetStream().ReadByte(), Is.EqualTo('G'));
                client.GetStream().Write("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nabc"u8);
                // Ends only the sending side, so the client reads the whole answer and then the
                // end of the connection, while the socket stays until the request has ended.
                client.Client.Shutdown(SocketShutdown.Send);
                Until(() => ended);
            }
            Assert.That((line.error, line.fileLength), Is.EqualTo(("", 3)));
        }
    }
}
