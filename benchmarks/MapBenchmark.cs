using System.Diagnostics;
using Client;

/// <summary>
/// From the press on Play until the hero stands in the village. Promised: 1.5 s of our own work at most, and no frame above 50 ms. A
/// single run, since players only ever do it with a cold program.
/// </summary>
internal static class MapBenchmark
{
    private const int FramesAfterwards = 60;

    public static void Play()
    {
        using var game = new RealGame();
        game.CreateHero();
        game.Frames(FramesAfterwards);
        game.Work.Clear();
        var watch = Stopwatch.StartNew();
        game.Enter();
        var seconds = watch.Elapsed.TotalSeconds;
        game.Frames(FramesAfterwards);
        Console.WriteLine($"{game.Work.Sum():0} ms of our own work in {game.Work.Count} frames, the hero stands there after {seconds:0.00} s; the longest frames: {string.Join(", ", game.Work.OrderDescending().Take(8).Select(static work => $"{work:0}"))} ms");
    }
}
