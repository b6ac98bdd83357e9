/*
 * Gives scripts one entrance to the world and passes their calls on: looking up, adding and
 * removing go to Things, making newcomers to Newcomers, what belongs to the map to MapThings,
 * choosing and hiding to Target and HiddenThings. The object holds no state of its own, so
 * whatever a call changes lives in those classes or on RolePlayer.Own. Calls that steer the own
 * role do nothing while there is none; cancelLockControl ends the state that lockControl begins.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>All things that stand in the world, as scripts know them.</summary>
[Scripted]
public sealed class ThingUtil
{
    /// <summary>
    /// These are ClearOut values as plain numbers, the form in which removeAll takes them before it
    /// casts them back.
    /// </summary>
    [Unscripted] public const int Teardown = (int)ClearOut.Everything;
    [Unscripted] public const int SceneChanges = (int)ClearOut.ForNextMap;
    [Unscripted] public const int OthersLeave = (int)ClearOut.WhoComesAndGoes;

    /// <summary>
    /// Private, so that the instance below stays the only one and callers share it.
    /// </summary>
    private ThingUtil()
    {
    }

    public static ThingUtil instance { get; } = new();

    // ---- who is there

    public ThingPlayer? getThingById(long id) => Things.Find(id);

    /// <summary>
    /// Searches by a row number, which is another key than the long id of getThingById; the result
    /// may be null.
    /// </summary>
    public ThingPlayer? getThingByObjId(int objId) => Things.FindByRow(objId);

    public bool isThingExists(long id) => Things.Has(id);

    public List<long> getThingIds() => Things.Ids;

    public Dictionary<long, ThingPlayer> getAllThings() => Things.All;

    [Unscripted] public RolePlayer? getRole() => RolePlayer.Own;

    public ThingPlayer? onMouseDown(Vector2 position) => Things.At(position);

    public void add(ThingPlayer thing) => Things.Add(thing);

    public void removeThing(ThingPlayer thing) => Things.Remove(thing);

    /// <summary>
    /// The type of the argument picks the overload: a long removes by id, a ThingPlayer removes
    /// that very object.
    /// </summary>
    public void removeThing(long id) => Things.Remove(id);

    /// <summary>
    /// The cast checks nothing: a number that ClearOut does not name reaches Things.Clear as it is.
    /// </summary>
    public void removeAll(int removeType) => Things.Clear((ClearOut)removeType);

    // ---- who comes

    public UserPlayer addUser(UsData data) => Newcomers.User(data);

    public AnimalPlayer addAnimal(AnData data) => Newcomers.Animal(data);

    public NpcPlayer addNpc(AnData data) => Newcomers.Npc(data);

    /// <summary>
    /// May return null, unlike the other methods that add a newcomer, so callers have to test the
    /// result.
    /// </summary>
    public ThingPlayer? addPet(IFollower follower) => Newcomers.Companion(follower);

    public ExitPlayer addExit(ExitData data) => Newcomers.Exit(data);

    public WallPlayer addWall(TempWallData data) => Newcomers.Wall(data);

    public JumpPlayer addJump(JumpData data) => Newcomers.Jump(data);

    public SceneEffect addSceneEffect(SceneEffectData data) => Newcomers.Effect(data);

    public MouseClickEffect addMouseEffect(MouseClickData data) => Newcomers.TapMark(data);

    public DropItemThing addDropThing(DropItemData data) => Newcomers.Drop(data);

    public CooperateMount addCoMount(CooperateMountData data) => Newcomers.SharedMount(data);

    /// <param name="lt">Seconds that it stays.</param>
    public WarnEffect addWarnEffect(
        float px, float py, float pz, int outsideR, int insideR, float lt, int speed, string outAtlas, string outSprite, string insideAtlas, string insideSprite) =>
        Newcomers.Warning(px, py, pz, outsideR, insideR, lt, speed, outAtlas, outSprite, insideAtlas, insideSprite);

    /// <summary>
    /// The same warning with its values taken from a Lua table in place of eleven arguments.
    /// </summary>
    public WarnEffect addWarnEffect(LuaTable table) => Newcomers.Warning(table);

    // ---- what the map brings

    public void initSceneConfigObject() => MapThings.Place();

    /// <summary>
    /// Returns the description of an exit, in the form that addExit takes, and not an ExitPlayer.
    /// </summary>
    public ExitData createExitData(
        int idx, int targetScene, string effectFile, string effectName, int posX, int posY, int posZ, int targetPosX, int targetPosY, int targetPosZ, float r) =>
        MapThings.ExitOf(idx, targetScene, effectFile, effectName, posX, posY, posZ, targetPosX, targetPosY, targetPosZ, r);

    public SceneEffect addSafeAreaEff(int idx, Vector3 pos) => MapThings.MarkSafeArea(idx, pos);

    [Unscripted] public void showMouseClickEffect(float px, float py, float pz) => MapThings.MarkTap(px, py, pz);

    public void addCamEffect(CamEffectItem item) => CamEffectItem.Show(item);

    public void removeCamEffect(int cid) => CamEffectItem.Remove(cid);

    // ---- targets

    public long findTarget(bool isAuto) => Target.Find(isAuto);

    /// <summary>
    /// Hand in the same isAuto as to findTarget, since the answer may depend on it.
    /// </summary>
    public bool isTargetSuit(long targetId, bool isAuto) => Target.MayAttack(targetId, isAuto);

    public int getFairyPickUpRage(int itemType) => DropItemThing.ReachFor(itemType);

    public Vector3 getBodilySize(string cid) => BodyBox.SizeOf(cid);

    public Vector3 getBodilyCenter(string cid) => BodyBox.CenterOf(cid);

    // ---- hiding

    public void hidePlayer(long rid) => HiddenThings.Hide(rid);

    public void showPlayer(long rid) => HiddenThings.Release(rid);

    public bool isHidingItem(long rid) => HiddenThings.Has(rid);

    /// <summary>All of the world at once.</summary>
    public void setScenceShowHide(bool val)
    {
        // Without a container named "Thing" this half is skipped, and the camera below is still
        // switched.
        if (ContainerUtil.getConainer("Thing") is { } things)
            things.Active = val;
        CameraControl.Instance.setCameraEnable(val);
    }

    public void updateFaceTitle() => Things.FaceCamera();

    public void updateNameState() => Things.UpdateNames();

    public void updateShieldState() => Things.UpdateShielded();

    // ---- the own role's control

    public void lockControl() => RolePlayer.Own?.ac.Begin(AnConst.STATE_CHANGE_MAP, Open.Nothing);

    /// <summary>
    /// Ends STATE_CHANGE_MAP on the same action control on which lockControl began it; both must
    /// name the same state.
    /// </summary>
    public void cancelLockControl() => RolePlayer.Own?.ac.disableActionState(AnConst.STATE_CHANGE_MAP);

    /// <summary>
    /// Takes the id as text, where the other lookups by id take a long; an id that is not found
    /// changes nothing.
    /// </summary>
    public void resetTargetDir(string rid, float dir)
    {
        if (Things.Find(rid) is { } thing)
            thing.direction = dir;
    }
}
