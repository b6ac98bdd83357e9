using System.Numerics;

namespace Engine;

/// <summary>Rotations by degrees (about z, then x, then y) and by directions. Four zeros mean "not rotated".</summary>
public static class Rotation
{
    private const float Radians = MathF.PI / 180;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Radians, degrees.X * Radians, degrees.Z * Radians);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>Degrees from 0 to 360 that give this rotation again.</summary>
    public static Vector3 ToEuler(Quaternion rotation)
    {
        var q = Clean(rotation);
        var sinX = 2 * ((q.W * q.X) - (q.Y * q.Z));
        float x, y, z;
        if (MathF.Abs(sinX) > 0.99999f)
        {
            // Looking straight up or down: y and z turn about the same axis, so z takes nothing.
            x = MathF.CopySign(MathF.PI / 2, sinX);
            y = MathF.Atan2(-2 * ((q.X * q.Z) - (q.W * q.Y)), 1 - (2 * ((q.Y * q.Y) + (q.Z * q.Z))));
            z = 0;
        }
        else
        {
            x = MathF.Asin(sinX);
            y = MathF.Atan2(2 * ((q.X * q.Z) + (q.W * q.Y)), 1 - (2 * ((q.X * q.X) + (q.Y * q.Y))));
            z = MathF.Atan2(2 * ((q.X * q.Y) + (q.W * q.Z)), 1 - (2 * ((q.X * q.X) + (q.Z * q.Z))));
        }
        return new Vector3(Turn(x), Turn(y), Turn(z));
    }

    /// <summary>The rotation that turns +z along <paramref name="forward"/>; a zero vector gives none.</summary>
    public static Quaternion Look(Vector3 forward, Vector3? up = null)
    {
        if (forward.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var x = Vector3.Cross(up ?? Vector3.UnitY, z);
        if (x.LengthSquared() < 1e-9f)
            x = Vector3.Cross(MathF.Abs(z.Y) > 0.9f ? -Vector3.UnitZ * MathF.Sign(z.Y) : Vector3.UnitY, z);
        x = Vector3.Normalize(x);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1));
    }

    /// <summary>A unit rotation; what has no length is no rotation.</summary>
    public static Quaternion Clean(Quaternion rotation)
    {
        var length = rotation.LengthSquared();
        if (length is > 0.99999f and < 1.00001f)
            return rotation;
        return length > 1e-12f ? Quaternion.Normalize(rotation) : Quaternion.Identity;
    }

    private static float Turn(float radians)
    {
        var degrees = radians / Radians;
        return degrees < -1e-4f ? degrees + 360 : MathF.Max(degrees, 0);
    }
}
