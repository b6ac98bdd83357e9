using System.Numerics;
using Engine;

namespace Client;

/// <summary>Finds what stands between the camera and what it looks at: the ground, houses and rocks.</summary>
public sealed class CamViewFrustum(Camera camera)
{
    private const int LAYER_MASK = LayerDefine.TERRAIN_LAYER | LayerDefine.WALL_LAYER;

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
}
