/*
 * Sets up as much of the client as a window of the scripts needs, then times opening one, drawing
 * it once and closing it. Start writes a small package, starts the managers and Lua, and opens
 * windows until the pools are warm and the atlas is loaded. Both benchmarks go through
 * OpenAndClose and differ in whether PoolManager takes the widgets back.
 */
using BenchmarkDotNet.Attributes;
using Client;
using Engine;

/// <summary>
/// A window of the scripts with 100 widgets opens, is drawn for the first time, and closes: from warm pools within 5 ms. Beside it
/// the same without pools, where each widget is made anew.
/// </summary>
[MemoryDiagnoser]
public class WindowBenchmark
{
    private readonly LuaState _lua = new(static _ => null);
    private LuaFunction _build = null!;
    private double _now;

    [GlobalSetup]
    public void Start()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        SilentOpenGl.Open();
        // Also points Folders at the new package, so it has to come before the first window asks
        // for its atlas.
        MakePackage();
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        WindowMananger.getInstance().init();
        Style.getInstance().setStyleDefault();
        MyUISettings.defaultFont = UiFont.BuiltIn;
        _lua.Start();
        // 40 pictures, 40 labels, 15 buttons and 5 check boxes make the 100 widgets.
        _lua.Run("""
            function build(window)
                for i = 1, 40 do
                    UICreate.createUIAtlasImage(window, "iconantlas1", "card", i, i, 100, 40):setDepth(i)
                end
                for i = 1, 40 do
                    local label = UICreate.createLabel(window, "text " .. i, i, i, 100, 30, 24)
                    label.colorStr = "4294967295"
                    label:setDepth(i)
                end
                for i = 1, 15 do
                    UICreate.createButton(window, "OK", i, i, 100, 40):addClickFuntion(print)
                end
                for i = 1, 5 do
                    UICreate.createCheckBox(window, "Sound", i, i, 100, 40)
                end
            end
            """);
        // Fetched once, so that neither compiling the script nor looking up the function is timed.
        _build = _lua.GetFunction("build")!;
        // Each round leaves its widgets in the pools for the next, and the pauses give the loading
        // at least half a second.
        for (var i = 0; i < 50; i++)
        {
            Pooled();
            // The atlas is read on another thread.
            Thread.Sleep(10);
        }
        // Otherwise a missing atlas would go unnoticed and windows without pictures would be
        // timed.
        if (!LoadManager.getInstance().hasResource("/uiatlas/iconantlas1.ab"))
            throw new InvalidOperationException("The widgets have no pictures.");
    }

    /// <summary>The least that the client takes for a package: what it is, the list of its files, and one atlas.</summary>
    private static void MakePackage()
    {
        var home = Directory.CreateTempSubdirectory("windows-").FullName;
        (Folders.Package, Folders.Persistent) = (Path.Combine(home, "package"), Path.Combine(home, "files"));
        var writer = new BundleWriter();
        writer.Add(Art.Interface.All()["iconantlas1"](), "iconantlas1");
        Write("bundles_JT/uiatlas/iconantlas1.ab", writer.ToBytes());
        Write("resources/txt/data_game.txt", """{ "language": 5 }"""u8);
        // Names the file written above, but with backslashes and with its ending once more after
        // the bar.
        Write("resources/txt/JT/list_asset_first.txt", @"bundles_JT\uiatlas\iconantlas1.ab|.ab"u8);

        static void Write(string name, ReadOnlySpan<byte> bytes)
        {
            var path = Path.Combine(Folders.Package, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }

    [Benchmark(Baseline = true)]
    public void Pooled() => OpenAndClose(pooled: true);

    [Benchmark]
    public void Made_anew() => OpenAndClose(pooled: false);

    private void OpenAndClose(bool pooled)
    {
        // The manager is shared, so the flag is set in each call and not left as the last one had
        // it.
        PoolManager.getInstance().isReturn = pooled;
        var window = UICreate.createSceneObject(ContainerUtil.getConainer("uiContainer"));
        window.Add<UiPanel>();
        _build.Call(window);
        _now += 1 / 60.0;
        // The loader gets its turn by hand, ahead of the frame that draws the window.
        LoadManager.getInstance().OnFrame();
        Loop.Frame();
        // The widgets go back first; destroying the window before that would take them with it.
        WindowMananger.getInstance().returnToPool(window);
        window.DestroyNow();
    }
}
