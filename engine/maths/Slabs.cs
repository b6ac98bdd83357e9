using System.Numerics;

namespace Engine;

/// <summary>Tests one ray against many boxes along the axes.</summary>
internal readonly struct Slabs(in Ray ray)
{
    // Rounding must not let a ray slip between two boxes that touch.
    private const float Slack = 1.00001f;

    private readonly Vector3 _origin = ray.Origin;
    private readonly Vector3 _inverse = Vector3.One / WithoutZeros(ray.Direction);

    /// <summary>Whether the ray crosses the box within the length, and where it enters (0 from inside).</summary>
    public bool Cross(in Vector3 min, in Vector3 max, float length, out float enter)
    {
        var first = (min - _origin) * _inverse;
        var second = (max - _origin) * _inverse;
        var enters = Vector3.Min(first, second);
        var leaves = Vector3.Max(first, second);
        enter = MathF.Max(MathF.Max(enters.X, enters.Y), MathF.Max(enters.Z, 0));
        return enter <= MathF.Min(MathF.Min(leaves.X, leaves.Y), MathF.Min(leaves.Z, length)) * Slack;
    }

    /// <summary>A direction along an axis would make 0 / 0 where the ray runs in a face of the box.</summary>
    public static Vector3 WithoutZeros(Vector3 direction) => new(Nonzero(direction.X), Nonzero(direction.Y), Nonzero(direction.Z));

    private static float Nonzero(float part) => MathF.Abs(part) < 1e-20f ? 1e-20f : part;
}
