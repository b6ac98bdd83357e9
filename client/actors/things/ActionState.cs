using Engine;

namespace Client;

/// <summary>A set of bits with an end: one of a moving thing's activities, or the states of a body.</summary>
[Scripted]
public sealed class ActionState
{
    public int value;

    /// <summary>In game seconds; -1 for none.</summary>
    public double endTime = -1;

    public bool getState(int bit) => (value & (1 << bit)) > 0;

    public void setState(int bit, bool on) => value = on ? value | (1 << bit) : value & ~(1 << bit);

    public void reset() => value = 0;
}
