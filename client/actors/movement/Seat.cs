using Engine;

namespace Client;

/// <summary>Hangs beside somebody on what carries him, and lets him off before that goes: of an object's children the last one ends first.</summary>
internal sealed class Seat : Component
{
    private AnimalPlayer? _rider;

    public static Seat On(SceneObject carrier, AnimalPlayer rider)
    {
        var seat = new SceneObject("seat", carrier).Add<Seat>();
        seat._rider = rider;
        return seat;
    }

    /// <summary>The scripts may have taken him off.</summary>
    public bool IsTaken => _rider?.root is { } root && root.Exists() && root.Parent == Object.Parent;

    protected override void Destroyed() => _rider?.GetOff(toLand: true);
}
