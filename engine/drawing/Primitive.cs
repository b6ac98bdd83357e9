/*
 * Makes each simple shape once, with MeshShape, and keeps its mesh by kind for later calls. Create
 * puts that shared mesh on a new object, so changing the mesh changes it for all who show it.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// The names of these also become the names of the objects and meshes.
/// </summary>
public enum PrimitiveKind
{
    Sphere,
    Capsule,
    Cylinder,
    Cube,
    Plane,
    Quad,
}

/// <summary>Simple shapes, about one unit large (the plane: 10 × 10), as meshes and as objects that show them.</summary>
public static class Primitive
{
    private const int Around = 24;
    private static readonly Dictionary<PrimitiveKind, Mesh> Meshes = [];

    public static SceneObject Create(PrimitiveKind kind, SceneObject? parent = null)
    {
        var made = new SceneObject(kind.ToString(), parent);
        var renderer = made.Add<MeshRenderer>();
        renderer.Mesh = Mesh(kind);
        // A new material for each object, unlike the mesh, so one can be coloured without the
        // others.
        renderer.SharedMaterials = [new Material("Lit")];
        return made;
    }

    public static Mesh Mesh(PrimitiveKind kind)
    {
        if (Meshes.TryGetValue(kind, out var known))
            return known;
        var shape = new MeshShape();
        switch (kind)
        {
            case PrimitiveKind.Sphere:
                Round(shape, 0.5f, 0);
                break;
            case PrimitiveKind.Capsule:
                Round(shape, 0.5f, 0.5f);
                break;
            case PrimitiveKind.Cylinder:
                // The doubled rim points only space out the texture: caps and wall take a fifth of
                // its height each, the wall from 0.4 to 0.6.
                shape.Turn([new(0, -1), new(0.5f, -1), new(0.5f, -1), new(0.5f, 1), new(0.5f, 1), new(0, 1)], Around);
                break;
            case PrimitiveKind.Cube:
                shape.Box(Vector3.Zero, Vector3.One);
                break;
            case PrimitiveKind.Plane:
                shape.Quad(new(-5, 0, -5), new(-5, 0, 5), new(5, 0, 5), new(5, 0, -5));
                break;
            // Quad, and also values outside the enum. It faces -z.
            default:
                shape.Quad(new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0));
                break;
        }
        return Meshes[kind] = new Mesh([.. shape.Vertices], [.. shape.Indices]) { Name = kind.ToString(), IsLasting = true };
    }

    /// <summary>
    /// Half a circle from the bottom pole to the top one in 12 steps, its halves moved apart by
    /// halfLength: 0.5 and 0.5 make a capsule 2 high.
    /// </summary>
    private static void Round(MeshShape shape, float radius, float halfLength)
    {
        var outline = new List<Vector2>();
        for (var i = 0; i <= 12; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / 12);
            outline.Add(new Vector2(sin * radius, (-cos * radius) + (i <= 6 ? -halfLength : halfLength)));
            // The equator comes a second time, at the upper end, which gives the capsule its
            // straight wall.
            if (i == 6 && halfLength > 0)
                outline.Add(new Vector2(sin * radius, (-cos * radius) + halfLength));
        }
        shape.Turn([.. outline], Around, smooth: true);
    }
}
