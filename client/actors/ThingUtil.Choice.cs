/*
 * Finds targets by asking global script functions, finds what a tap hit by a ray from the main
 * camera, and switches things between shown and hidden. Hiding has two halves: SetShown turns off
 * the roots of things already in the map, while hideList is asked by addUser and addPet for those
 * that join later. The rest acts on the own role, on things in the map, or on camera effects held
 * by cid.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Whom to choose, what a tap has hit, and who is hidden. Which target is the right one, only the scripts know.</summary>
public sealed partial class ThingUtil
{
    private const float TapRayLength = 50;

    private readonly Dictionary<int, CamEffectItem> camEffectDic = [];

    // ---- targets

    public long findTarget(bool isAuto) =>
        long.TryParse(LuaManager.getInstance().AskGlobal<string>("c_findTarget", isAuto), NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : 0;

    public bool isTargetSuit(long targetId, bool isAuto) =>
        LuaManager.getInstance().AskGlobal<bool>("c_isTargetSuit", targetId.ToString(CultureInfo.InvariantCulture), isAuto);

    /// <summary>How much farther one can reach for drops of a kind.</summary>
    public int getFairyPickUpRage(int itemType) => LuaManager.getInstance().AskGlobal<int>("c_getFairyPickUpRage", itemType);

    // ---- taps

    /// <summary>What stands at a point of the screen.</summary>
    public ThingPlayer? onMouseDown(Vector2 position)
    {
        // No tap counts while camState is off or the main camera is missing.
        if (!CameraControl.Instance.camState || GlobalVar.gameWorld?.main_camera is not { } camera || !camera.Exists())
            return null;
        // The map is asked by the name of the object that bears the collider, so that name must be
        // the thing's key.
        return Physics.Raycast(camera.ScreenRay(position), TapRayLength, LayerDefine.THINGOBJ_LAYER, out var hit) ? _map.get(hit.Collider.Object.Name) : null;
    }

    /// <summary>
    /// Only a hasSize of 1 makes the configured size count; a missing table, row or flag falls back
    /// to BASE_SIZE.
    /// </summary>
    public Vector3 getBodilySize(string cid) => Bodily(cid) is { hasSize: 1 } body ? body.size : AnConst.BASE_SIZE;

    public Vector3 getBodilyCenter(string cid) => Bodily(cid) is { hasCenter: 1 } body ? body.center : AnConst.BASE_CENTER;

    private static BodilyConfigStruct? Bodily(string cid) => (Tables.Get("bodily") as BodilyConfigData)?.getConfig(cid);

    // ---- hiding

    /// <summary>Hides a thing, and a player with all who accompany him, also if he comes only later.</summary>
    public void hidePlayer(long rid)
    {
        // One entry per id, so a single Remove in showPlayer undoes any number of calls.
        if (!hideList.Contains(rid))
            hideList.Add(rid);
        SetShown(rid, false);
    }

    public void showPlayer(long rid)
    {
        hideList.Remove(rid);
        SetShown(rid, true);
        if (getThingById(rid) is UserPlayer { usData: { } data } player)
            player.setState(data.curState, true);
    }

    public bool isHidingItem(long rid) => hideList.Contains(rid);

    private void SetShown(long id, bool value)
    {
        if (getThingById(id) is not { } thing)
            return;
        if (thing.data is UsData player)
        {
            // Companions are looked up by the ids in the player's data; one that is absent gives
            // null, which SetActive passes over.
            SetActive(getThingById(player.pet_id), value);
            SetActive(getThingById(JingLingAddData.SpiritOf(id)), value);
            SetActive(getThingById(player.pet_zhushou_id), value);
        }
        SetActive(thing, value);
    }

    /// <summary>All of the world at once.</summary>
    public void setScenceShowHide(bool val)
    {
        if (ContainerUtil.getConainer("Thing") is { } things)
            things.Active = val;
        CameraControl.Instance.setCameraEnable(val);
    }

    // ---- the own role's control

    public void lockControl() => OwnRole?.ac.Begin(AnConst.STATE_CHANGE_MAP, Open.Nothing);

    /// <summary>
    /// Ends the state that lockControl begins, so the two belong in pairs; without an own role both
    /// do nothing.
    /// </summary>
    public void cancelLockControl() => OwnRole?.ac.disableActionState(AnConst.STATE_CHANGE_MAP);

    private RolePlayer? OwnRole => getThingById(PlayerData.getInstance().data.roleId) as RolePlayer;

    // ---- all at once

    public void resetTargetDir(string rid, float dir)
    {
        if (_map.get(rid) is { } thing)
            thing.direction = dir;
    }

    public void updateFaceTitle() => _map.eachValue(static thing => thing.faceToCam(), -1);

    public void updateNameState()
    {
        var shows = PlayerData.getInstance().uiShowState == 1;
        _map.eachValue(thing =>
        {
            if (shows)
                thing.doLoadComplete();
            else
                thing.hideName();
        }, -1);
    }

    public void updateShieldState() => _map.eachValue(static thing => thing.hideShield(), -1);

    // ---- effects before the camera

    public void addCamEffect(CamEffectItem item)
    {
        // Another item under the same cid is disposed of before it is replaced; adding the same
        // item again leaves it alive.
        if (camEffectDic.TryGetValue(item.cid, out var known) && known != item)
            known.dispose();
        camEffectDic[item.cid] = item;
    }

    public void removeCamEffect(int cid)
    {
        if (camEffectDic.Remove(cid, out var item))
            item.dispose();
    }
}
