using System.Numerics;

namespace Engine;

/// <summary>Motion towards a target. The caller keeps the velocity of one that slows down as it arrives.</summary>
public static class Smooth
{
    public static float Damp(float current, float target, ref float velocity, float time, float deltaSeconds)
    {
        if (time <= 0)
        {
            velocity = 0;
            return target;
        }
        if (deltaSeconds <= 0)
            return current;
        var omega = 2 / time;
        var change = current - target;
        var kept = velocity + (omega * change);
        var decay = MathF.Exp(-omega * deltaSeconds);
        var value = target + ((change + (kept * deltaSeconds)) * decay);
        velocity = (velocity - (omega * kept * deltaSeconds)) * decay;
        if (change == 0 || (value - target) * change >= 0)
            return value;
        velocity = 0;
        return target;
    }

    public static Vector3 Damp(Vector3 current, Vector3 target, ref Vector3 velocity, float time, float deltaSeconds) => new(
        Damp(current.X, target.X, ref velocity.X, time, deltaSeconds),
        Damp(current.Y, target.Y, ref velocity.Y, time, deltaSeconds),
        Damp(current.Z, target.Z, ref velocity.Z, time, deltaSeconds));

    /// <summary>Degrees from one angle to the other, in [-180, 180].</summary>
    public static float AngleBetween(float from, float to) => MathF.IEEERemainder(to - from, 360);

    /// <summary>The angle after a step of so many degrees at the most, the shorter way round.</summary>
    public static float Turn(float from, float to, float most)
    {
        var way = AngleBetween(from, to);
        return MathF.Abs(way) <= most ? to : from + MathF.CopySign(most, way);
    }
}
