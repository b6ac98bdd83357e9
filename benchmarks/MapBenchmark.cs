using System.Diagnostics;
using Client;

/// <summary>
/// From the press on Play until the hero stands in the village. Promised: 1.5 s of our own work at most, and no frame above 50 ms. A
/// single run, since players only ever do it with a cold program.
/// </summary>
internal static class MapBenchmark
{
    // Nobody gets from the login to Play in less than three seconds.
    private const int FramesBefore = 180;
    private const int FramesAfterwards = 60;

    public static void Play()
    {
        using var game = new RealGame();
        game.CreateHero();
        game.Frames(FramesBefore);
        game.Work.Clear();
        var watch = Stopwatch.StartNew();
        game.Enter();
        var seconds = watch.Elapsed.TotalSeconds;
        game.Frames(FramesAfterwards);
        Console.WriteLine($"{game.Work.Sum(static work => work.Passed):0} ms of our own work in {game.Work.Count} frames, the hero stands there after {seconds:0.00} s");
        Console.WriteLine($"the longest frames: {Longest(static work => work.Passed)} ms; by the processor time of the main thread: {Longest(static work => work.Computed)} ms");

        string Longest(Func<(double Passed, double Computed), double> length) => string.Join(", ", game.Work.Select(length).OrderDescending().Take(8).Select(static time => $"{time:0}"));
    }
}
