using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a mesh. One layout serves models, widgets and particles, so that they share every code path.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Vector3 normal, Vector2 uv, uint color = 0xffffffff)
{
    public Vector3 Position = position;
    public Vector3 Normal = normal;
    public Vector2 Uv = uv;

    /// <summary>The place in the lightmap; free for other shaders.</summary>
    public Vector2 Uv2;

    /// <summary>Four bytes: red is the lowest.</summary>
    public uint Color = color;

    public static uint Pack(Color color) => Pack(color.Vector);

    public static uint Pack(Vector4 parts)
    {
        parts = (Vector4.Clamp(parts, Vector4.Zero, Vector4.One) * 255) + new Vector4(0.5f);
        return (uint)parts.X | ((uint)parts.Y << 8) | ((uint)parts.Z << 16) | ((uint)parts.W << 24);
    }
}

/// <summary>Up to four bones that pull at a vertex: their numbers and weights (0 to 255, 255 in all), a byte each.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct VertexBones
{
    public uint Bones;
    public uint Weights;

    public static VertexBones One(int bone) => new() { Bones = (uint)bone, Weights = 255 };

    public static VertexBones Two(int first, int second, float secondWeight)
    {
        var part = (uint)Math.Clamp((secondWeight * 255) + 0.5f, 0, 255);
        return new VertexBones { Bones = (uint)first | ((uint)second << 8), Weights = (255 - part) | (part << 8) };
    }
}
