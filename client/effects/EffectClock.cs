using Engine;

namespace Client;

/// <summary>Real seconds since its start, without the pauses of the fight.</summary>
internal sealed class EffectClock
{
    private double _start = Clock.Steady;
    private double? _pausedAt;

    public bool IsPaused
    {
        get => _pausedAt != null;
        set
        {
            if (value == IsPaused)
                return;
            _start += _pausedAt is { } paused ? Clock.Steady - paused : 0;
            _pausedAt = value ? Clock.Steady : null;
        }
    }

    // It may begin in the frame, which is a little ahead of its steps.
    public float Seconds => MathF.Max((float)((_pausedAt ?? Clock.Steady) - _start), 0);

    public void Restart()
    {
        _start = Clock.Steady;
        if (IsPaused)
            _pausedAt = _start;
    }

    /// <summary>Whether so many seconds of the fight have passed, which may run faster or slower than real ones.</summary>
    public bool HasPassed(float seconds) => Seconds >= seconds * PlaySpeed.Inverse;
}
