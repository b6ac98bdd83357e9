using System.Numerics;
using Engine;

namespace Client;

/// <summary>All who and what stands in the world now. New ones come through <see cref="Newcomers"/>, and what a map brings through <see cref="MapThings"/>.</summary>
internal static class Things
{
    private const float TapRayLength = 50;

    private static readonly ThingMap Map = new();

    /// <summary>The list itself: read it only.</summary>
    public static List<long> Ids => Map.Ids;

    public static Dictionary<long, ThingPlayer> All => Map.Things;

    public static ThingPlayer? Find(long id) => Map.get(id);

    public static ThingPlayer? Find(string id) => Map.get(id);

    /// <summary>The first monster of that row.</summary>
    public static ThingPlayer? FindByRow(int row) => Map.getThingByObjId(row);

    public static bool Has(long id) => Map.isExists(id);

    /// <summary>What stands at a point of the screen.</summary>
    public static ThingPlayer? At(Vector2 place)
    {
        if (!CameraControl.Instance.camState || WorldView.Camera is not { } camera || !camera.Exists())
            return null;
        return Physics.Raycast(camera.ScreenRay(place), TapRayLength, LayerDefine.THINGOBJ_LAYER, out var hit) ? Find(hit.Collider.Object.Name) : null;
    }

    public static void Add(ThingPlayer thing) => Map.add(thing);

    public static void Remove(ThingPlayer thing) => Map.remove(thing);

    public static void Remove(long id) => Map.remove(id);

    public static void Clear(ClearOut kind) => Map.disposeAllThing((int)kind);

    // ---- all at once

    public static void FaceCamera() => Map.eachValue(static thing => thing.faceToCam(), -1);

    /// <summary>As the scripts' screen of the world comes and goes.</summary>
    public static void UpdateNames() => Map.eachValue(static thing =>
    {
        if (WorldView.HasInterface)
            thing.doLoadComplete();
        else
            thing.hideName();
    }, -1);

    /// <summary>The player has changed whom he wants to see.</summary>
    public static void UpdateShielded() => Map.eachValue(static thing => thing.hideShield(), -1);
}
