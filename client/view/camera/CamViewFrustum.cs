using System.Numerics;
using Engine;

namespace Client;

/// <summary>Finds what stands between the camera and what it looks at: the ground, houses and rocks.</summary>
public sealed class CamViewFrustum(Camera camera)
{
    private const int LAYER_MASK = LayerDefine.TERRAIN_LAYER | LayerDefine.WALL_LAYER;

    private const float Highest = 50;

    /// <summary>Also looks along the corners of the picture.</summary>
    public bool isCheckSide { get; set; }

    /// <summary>How far from the target the view is free on the way to a place; -1 when all of it is.</summary>
    public float CheckForOcclusion(Vector3 atPosition, Vector3 target)
    {
        var way = atPosition - target;
        var nearest = Free(target, way, float.MaxValue);
        if (isCheckSide && way != Vector3.Zero)
        {
            var forward = Vector3.Normalize(-way);
            var halfHeight = camera.Near * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
            var right = camera.Object.Right * halfHeight * camera.Aspect;
            var up = Vector3.Normalize(Vector3.Cross(forward, camera.Object.Right)) * halfHeight;
            var middle = target + (forward * camera.Near);
            nearest = Free(middle - right + up, way, nearest);
            nearest = Free(middle + right + up, way, nearest);
            nearest = Free(middle - right - up, way, nearest);
            nearest = Free(middle + right - up, way, nearest);
        }
        return nearest == float.MaxValue ? -1 : nearest;
    }

    private static float Free(Vector3 from, Vector3 way, float otherwise) =>
        Physics.Raycast(new Ray(from, way), way.Length(), LAYER_MASK, out var hit) ? MathF.Min(hit.Distance, otherwise) : otherwise;

    /// <summary>Whether the land itself lies between: a hill or a plateau, over which one can look from higher up.</summary>
    public static bool IsBehindLand(Vector3 atPosition, Vector3 target) =>
        Physics.Raycast(new Ray(target, atPosition - target), Vector3.Distance(atPosition, target), LayerDefine.TERRAIN_LAYER, out _);

    public static bool IsUnderLand(Vector3 place) => Physics.Raycast(new Ray(place, Vector3.UnitY), Highest, LayerDefine.TERRAIN_LAYER, out _);
}
