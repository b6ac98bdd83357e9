using System.Numerics;
using Engine;

namespace Client;

/// <summary>A place in map units, three angles, a rotation or a scale, as effects and their scripts hand it on.</summary>
[Scripted]
public sealed class VecData(float x, float y, float z, float w)
{
    public float sx = x;
    public float sy = y;
    public float sz = z;
    public float sw = w;

    internal VecData(Vector3 value) : this(value.X, value.Y, value.Z, 1)
    {
    }

    internal VecData(Quaternion value) : this(value.X, value.Y, value.Z, value.W)
    {
    }

    internal Vector3 Vector => new(sx, sy, sz);

    internal Quaternion Quaternion => new(sx, sy, sz, sw);
}
