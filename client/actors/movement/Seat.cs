using Engine;

namespace Client;

/// <summary>Hangs beside somebody on what carries him, and lets him off before that goes: of an object's children the last one ends first.</summary>
internal sealed class Seat : Component
{
    private AnimalPlayer? _rider;

    public static SceneObject On(SceneObject carrier, AnimalPlayer rider)
    {
        var seat = new SceneObject("seat", carrier);
        seat.Add<Seat>()._rider = rider;
        return seat;
    }

    protected override void Destroyed() => _rider?.GetOff(toLand: true);
}
