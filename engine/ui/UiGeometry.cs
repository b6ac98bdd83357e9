using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Corners of widgets, four for each rectangle.</summary>
public sealed class UiGeometry
{
    private static int _lastVersion;

    public List<Vertex> Vertices { get; } = [];

    /// <summary>Another one after each change.</summary>
    internal int Version { get; private set; }

    /// <summary>The rectangle around all corners.</summary>
    internal Rect Area { get; private set; }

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

    /// <summary>Brings the corners to where they are drawn. Nothing may change after this.</summary>
    internal void Finish(in Matrix4x4 place)
    {
        Version = ++_lastVersion;
        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        var facing = Vector3.TransformNormal(-Vector3.UnitZ, place);
        foreach (ref var vertex in CollectionsMarshal.AsSpan(Vertices))
        {
            vertex.Position = Vector3.Transform(vertex.Position, place);
            vertex.Normal = facing;
            var point = new Vector2(vertex.Position.X, vertex.Position.Y);
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
        }
        Area = Vertices.Count == 0 ? default : new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }
}
