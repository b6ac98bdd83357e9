using System.Numerics;

namespace Engine;

/// <summary>What a ray met first of a collider.</summary>
/// <param name="Normal">Of the surface, turned against the ray.</param>
[Scripted]
public readonly record struct RayHit(Vector3 Point, Vector3 Normal, float Distance, Collider Collider)
{
    public SceneObject Object => Collider.Object;
}

/// <summary>
/// Answers what a ray meets among the colliders that are on. They follow their objects: a ray sees them where they are now.
/// Triggers count. A box in which the ray begins does not, so that nothing hits itself.
/// </summary>
public static class Physics
{
    public const int AllLayers = -1;

    // So many may wait for a ray that never comes. They hold on to objects that are long gone.
    private const int MostChanged = 200;

    private static readonly ColliderTree Tree = new();
    private static readonly List<Collider> Changed = [];

    /// <summary>The nearest hit on the layers of the mask (bit 8 stands for layer 8).</summary>
    public static bool Raycast(Ray ray, float length, int mask, out RayHit hit) => Cast(ray, length, mask, null, out hit);

    /// <summary>The nearest hit of each collider, in any order. The list is emptied first.</summary>
    public static void RaycastAll(Ray ray, float length, int mask, List<RayHit> hits)
    {
        hits.Clear();
        Cast(ray, length, mask, hits, out _);
    }

    private static bool Cast(in Ray ray, float length, int mask, List<RayHit>? all, out RayHit hit)
    {
        hit = default;
        var size = ray.Direction.Length();
        if (!(size > 0) || !float.IsFinite(size))
            return false;
        FollowObjects();
        return Tree.Cast(new Ray(ray.Origin, ray.Direction / size), length, mask, all, out hit);
    }

    internal static void Add(Collider collider) => Tree.Add(collider);

    internal static void Remove(Collider collider) => Tree.Remove(collider);

    /// <summary>The collider has another place or size. The tree learns it before the next ray.</summary>
    internal static void Change(Collider collider) => Changed.Add(collider);

    internal static void Frame()
    {
        if (Changed.Count > MostChanged)
            FollowObjects();
    }

    private static void FollowObjects()
    {
        foreach (var collider in Changed)
        {
            collider.IsChanged = false;
            if (collider.IsOn)
                Tree.Move(collider);
        }
        Changed.Clear();
    }
}
