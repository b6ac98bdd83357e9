using Engine;

namespace Client;

/// <summary>Real seconds since its start, without the pauses of the fight.</summary>
internal sealed class EffectClock
{
    private double _start = Clock.Real;
    private double? _pausedAt;

    public bool IsPaused
    {
        get => _pausedAt != null;
        set
        {
            if (value == IsPaused)
                return;
            _start += _pausedAt is { } paused ? Clock.Real - paused : 0;
            _pausedAt = value ? Clock.Real : null;
        }
    }

    public float Seconds => (float)((_pausedAt ?? Clock.Real) - _start);

    public void Restart()
    {
        _start = Clock.Real;
        if (IsPaused)
            _pausedAt = _start;
    }

    /// <summary>Whether so many seconds of the fight have passed, which may run faster or slower than real ones.</summary>
    public bool HasPassed(float seconds) => Seconds >= seconds * GlobalVar.fightPlaySpeed_div;
}
