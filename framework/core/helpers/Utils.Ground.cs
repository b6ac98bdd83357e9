/*
 * Finds the ground by casting rays, from the camera through a screen point or straight down from a
 * raised position. The downward methods rest on GetGroundY2, which writes its result only on a
 * hit, so its callers put their fallback in the variable beforehand.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Where the ground is.</summary>
public static partial class Utils
{
    /// <summary>
    /// Without a camera or a hit, groundPos keeps what the caller had in it.
    /// </summary>
    [Unscripted]
    public static bool GetGroundByScreenPoint(Vector3 screenPos, ref Vector3 groundPos, float len, int layer)
    {
        if (WorldView.Camera is not { } camera || !Physics.Raycast(camera.ScreenRay(new Vector2(screenPos.X, screenPos.Y)), len, layer, out var hit))
            return false;
        groundPos = hit.Point;
        return true;
    }

    /// <summary>
    /// The length counts from the raised start: with len 10000 and offsetHeight 1000 the ray
    /// reaches 9000 below the position.
    /// </summary>
    [Unscripted]
    public static bool GetGroundY2(Vector3 position, ref float rs, float offsetY, float len, float offsetHeight)
    {
        var ray = new Ray(position + (Vector3.UnitY * offsetHeight), -Vector3.UnitY);
        if (!Physics.Raycast(ray, len, LayerDefine.TERRAIN_LAYER, out var hit))
            return false;
        rs = hit.Point.Y + offsetY;
        return true;
    }

    /// <summary>The height of the ground below a point that is raised first; without ground the point's own.</summary>
    public static float GetGroundY(Vector3 position, float offsetY, float len, int offsetHeight)
    {
        // On a miss this comes back as it is, without offsetY.
        var height = position.Y;
        GetGroundY2(position, ref height, offsetY, len, offsetHeight);
        return height;
    }

    /// <summary>The same, but -9999999 without ground.</summary>
    public static float GetGroundY3(Vector3 position, float offsetY, float len, int offsetHeight)
    {
        var height = NoGround;
        GetGroundY2(position, ref height, offsetY, len, offsetHeight);
        return height;
    }

    public static Vector3 GetGround(Vector3 position, float offsetY, float len) => position with { Y = GetGroundY(position, offsetY, len, 1000) };

    public static void SetGroundPostion(SceneObject? go)
    {
        // Places the object 0.03 above the ground; on a miss it stays where it is.
        if (go.Exists())
            go.Position = GetGround(go.Position, 0.03f, 10000);
    }
}
