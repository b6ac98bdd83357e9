using System.Diagnostics;

namespace Engine;

/// <summary>The engine's times, in seconds. A test replaces <see cref="Source"/> and turns the hands itself.</summary>
public static class Clock
{
    private static double _frameStart;
    private static double _game;
    private static bool _isInStep;

    /// <summary>Where real time comes from: seconds since the start.</summary>
    public static Func<double> Source { get; set; } = FromProcess();

    /// <summary>Now, never paused or scaled.</summary>
    public static double Real => Source();

    /// <summary>
    /// The same for what fixed steps move. In a step it is the step's own time: steps come in bunches, as the frames have room for them,
    /// and what went by the time of the frame would move unevenly.
    /// </summary>
    public static double Steady => _isInStep ? _frameStart - (_owed / Scale) : Real;

    /// <summary>Scaled time as this frame or this fixed step sees it.</summary>
    public static double Game => _isInStep ? _game - _owed : _game;

    public static float FrameSeconds { get; private set; }

    public static float UnscaledFrameSeconds { get; private set; }

    public static float FixedSeconds { get; set; } = 0.02f;

    /// <summary>0 stands still, 1 is normal.</summary>
    public static float Scale { get; set; } = 1;

    public static int FrameCount { get; private set; }

    /// <summary>Frames a second that <see cref="Loop.Run"/> tries to keep; 0 or less draws as the screen does.</summary>
    public static int TargetFrameRate { get; set; }

    /// <summary>Game time that no fixed step has covered yet.</summary>
    private static double _owed;

    /// <summary>How much of the next fixed step has already passed, from 0 to 1.</summary>
    internal static float StepPart => Math.Clamp((float)(_owed / FixedSeconds), 0, 1);

    internal static void BeginFrame()
    {
        var now = Real;
        // A frame after a long stop (a dragged window, a debugger) counts as a third of a second.
        UnscaledFrameSeconds = FrameCount == 0 ? 0 : (float)Math.Clamp(now - _frameStart, 0, 1 / 3.0);
        _frameStart = now;
        FrameSeconds = UnscaledFrameSeconds * Scale;
        _game += FrameSeconds;
        _owed += FrameSeconds;
        FrameCount++;
    }

    internal static bool TakeFixedStep()
    {
        // Half a microsecond of slack, or rounding would now and then drop a step.
        _isInStep = _owed >= FixedSeconds - 5e-7;
        if (_isInStep)
            _owed -= FixedSeconds;
        return _isInStep;
    }

    private static Func<double> FromProcess()
    {
        var watch = Stopwatch.StartNew();
        return () => watch.Elapsed.TotalSeconds;
    }
}
