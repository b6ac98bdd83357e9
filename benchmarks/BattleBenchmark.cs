using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using Engine;

/// <summary>
/// A frame of <see cref="Battle"/>. Promised: at most 1.5 ms of our own code, which is what this measures. With "battle" in place of
/// a filter the program draws it with the driver that is there and prints the processor's time for each frame.
/// </summary>
[MemoryDiagnoser]
public class BattleBenchmark
{
    private static double _seconds;

    [GlobalSetup]
    public void BuildScene()
    {
        SilentOpenGl.Open();
        Screen.SetResolution(1280, 720, fullScreen: false);
        Begin(frames: 100);
    }

    private static void Begin(int frames)
    {
        Clock.Source = static () => _seconds;
        Battle.Build();
        for (var i = 0; i < frames; i++)
            OneFrame();
    }

    [Benchmark]
    public void Frame() => OneFrame();

    private static void OneFrame()
    {
        _seconds += 1 / 60.0;
        Loop.Frame();
    }

    /// <param name="level">Of <see cref="Quality"/>.</param>
    /// <param name="picture">Where the last frame goes.</param>
    public static void Draw(int level, string? picture)
    {
        Quality.Level = level;
        const int Frames = 20;
        Loop.Window = new GameWindow("battle", 960, 540);
        Begin(frames: 10);
        var process = Process.GetCurrentProcess();
        var (before, watch) = (process.TotalProcessorTime, Stopwatch.StartNew());
        for (var i = 0; i < Frames; i++)
            OneFrame();
        _ = Graphics.Capture();
        process.Refresh();
        Console.WriteLine($"{Graphics.CardName}, level {Quality.Level}: {(process.TotalProcessorTime - before).TotalMilliseconds / Frames:0} ms of processor time a frame, {watch.Elapsed.TotalMilliseconds / Frames:0} ms by the clock");
        if (picture != null)
            File.WriteAllBytes(picture, Graphics.Capture().EncodePng());
    }
}
