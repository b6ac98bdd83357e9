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

    public static Vector3[] Places(ReadOnlySpan<Vertex> vertices)
    {
        var places = new Vector3[vertices.Length];
        for (var i = 0; i < places.Length; i++)
            places[i] = vertices[i].Position;
        return places;
    }

    public static uint Pack(Color color) => Pack(color.Vector);

    public static Color Unpack(uint color) => new((color & 255) / 255f, ((color >> 8) & 255) / 255f, ((color >> 16) & 255) / 255f, (color >> 24) / 255f);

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

    /// <summary>Bones by number, and weights that need not add up to anything.</summary>
    public static VertexBones Four(Vector4 bones, Vector4 weights)
    {
        weights *= 255 / MathF.Max(Vector4.Dot(weights, Vector4.One), 1e-6f);
        var (second, third, fourth) = ((uint)weights.Y, (uint)weights.Z, (uint)weights.W);
        return new VertexBones
        {
            Bones = (uint)bones.X | ((uint)bones.Y << 8) | ((uint)bones.Z << 16) | ((uint)bones.W << 24),
            // What rounding drops goes to the first one.
            Weights = (255 - second - third - fourth) | (second << 8) | (third << 16) | (fourth << 24),
        };
    }
}
