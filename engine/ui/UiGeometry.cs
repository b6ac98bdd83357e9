using System.Numerics;

namespace Engine;

/// <summary>Corners of widgets, four for each rectangle.</summary>
public sealed class UiGeometry
{
    public List<Vertex> Vertices { get; } = [];

    public void Clear() => Vertices.Clear();

    /// <summary>A rectangle with its part of the picture; colours for its lower and upper edge.</summary>
    public void Quad(Rect place, Rect uv, uint low, uint high) => Quad(
        new Vector2(place.X, place.Y), new Vector2(place.X, place.Top), new Vector2(place.Right, place.Top), new Vector2(place.Right, place.Y),
        new Vector2(uv.X, uv.Y), new Vector2(uv.X, uv.Top), new Vector2(uv.Right, uv.Top), new Vector2(uv.Right, uv.Y),
        low, high);

    public void Quad(Rect place, Rect uv, uint color) => Quad(place, uv, color, color);

    /// <summary>Any four corners: lower left, upper left, upper right, lower right.</summary>
    public void Quad(
        Vector2 a, Vector2 b, Vector2 c, Vector2 d,
        Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD,
        uint low, uint high)
    {
        Vertices.Add(new Vertex(new Vector3(a, 0), -Vector3.UnitZ, uvA, low));
        Vertices.Add(new Vertex(new Vector3(b, 0), -Vector3.UnitZ, uvB, high));
        Vertices.Add(new Vertex(new Vector3(c, 0), -Vector3.UnitZ, uvC, high));
        Vertices.Add(new Vertex(new Vector3(d, 0), -Vector3.UnitZ, uvD, low));
    }

    internal void Move(in Matrix4x4 matrix)
    {
        foreach (ref var vertex in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Vertices))
            vertex.Position = Vector3.Transform(vertex.Position, matrix);
    }
}
