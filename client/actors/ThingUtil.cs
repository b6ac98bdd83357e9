/*
 * Holds the register of things in the world, _map, and the methods that put things into it. Nearly
 * all add methods go through Join, which gives a new thing its data and only then enters it in the
 * map. Users and companions are checked against hideList after they have joined, so that someone
 * hidden earlier stays unseen. Callers look things up by id and remove them singly or by one of
 * three kinds of clearing.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// All things that stand in the world: makes them by kind, finds them, removes them. What the map itself brings stands in
/// ThingUtil.Scene.cs, targets, taps and hiding in ThingUtil.Choice.cs.
/// </summary>
[Scripted]
public sealed partial class ThingUtil
{
    /// <summary>Kinds of clearing away: the end of the game, a change of scenes, which the own role survives, and only those who come and go.</summary>
    [Unscripted] public const int Teardown = 0;
    [Unscripted] public const int SceneChanges = 1;
    [Unscripted] public const int OthersLeave = 2;

    /// <summary>
    /// Base ids for things that get theirs by counting, spaced by kind: exits from 50000, warnings
    /// from 60000. Added indices must stay below the next base, or two kinds would share an id.
    /// </summary>
    private const long FirstExit = 50000;
    private const long FirstWarning = 60000;
    /// <summary>
    /// Marks count from 70001, which leaves room for 4999 before scene effects begin at 75000.
    /// </summary>
    private const long FirstSafeArea = 70000;
    internal const long FirstSceneEffect = 75000;
    private const long FirstJump = 80001;

    /// <summary>
    /// Goes up with each ring, so that rings lying at the same time differ: 60000, then 60001.
    /// </summary>
    private static int warnEffectIndex;

    private readonly ThingMap _map = new();
    /// <summary>
    /// Holds ids, not things, so an entry can stand before its user has come and still count when
    /// he joins.
    /// </summary>
    private readonly List<long> hideList = [];

    private ThingUtil()
    {
    }

    public static ThingUtil instance { get; } = new();

    public ThingPlayer? getThingById(long id) => _map.get(id);

    /// <summary>The first monster of that row.</summary>
    public ThingPlayer? getThingByObjId(int objId) => _map.getThingByObjId(objId);

    public bool isThingExists(long id) => _map.isExists(id);

    /// <summary>The list itself: read it only.</summary>
    public List<long> getThingIds() => _map.Ids;

    public Dictionary<long, ThingPlayer> getAllThings() => _map.Things;

    [Unscripted]
    public RolePlayer? getRole() => getThingById(GlobalVar.roleId) as RolePlayer;

    public void add(ThingPlayer thing) => _map.add(thing);

    public void removeThing(ThingPlayer thing) => _map.remove(thing);

    public void removeThing(long id) => _map.remove(id);

    public void removeAll(int removeType) => _map.disposeAllThing(removeType);

    // ---- making things

    public UserPlayer addUser(UsData data)
    {
        var user = Join(new UserPlayer(null), data);
        if (data.gather_state > 0)
            user.startCollectState();
        if (isHidingItem(data.roleId))
            SetActive(user, false);
        return user;
    }

    public AnimalPlayer addAnimal(AnData data) => Join(new AnimalPlayer(null), data);

    public NpcPlayer addNpc(AnData data) => Join(new NpcPlayer(null), data);

    /// <summary>A companion of the kind that its data names; null for an unknown one.</summary>
    public ThingPlayer? addPet(IFollower follower)
    {
        Follower? made = follower.followType switch
        {
            1 => new Pet(null, 250, 370),
            2 => new FaQiObject(null),
            3 => new Car(null, 270, 370),
            4 => new Pet(null, 300, 400),
            _ => null,
        };
        // A known kind fails here too if the follower is not AnData, since the follower object
        // itself serves as the thing's data.
        if (made == null || follower is not AnData data)
        {
            Log.Error($"There is no companion of the kind {follower.followType}.");
            return null;
        }
        Join(made, data);
        var master = getThingById(follower.master_id);
        // The own role's companion of kind 1 joins unseen while the role is flying; kind 4, though
        // also a Pet, is not affected. If the master is not in the map yet, this is false.
        var flies = follower.followType == 1 && follower.master_id == GlobalVar.roleId && master is UserPlayer && master.isFlighting();
        if (isHidingItem(follower.master_id) || flies)
            SetActive(made, false);
        return made;
    }

    public ExitPlayer addExit(ExitData data) => Join(new ExitPlayer(null), data);

    public WallPlayer addWall(TempWallData data) => Join(new WallPlayer(null), data);

    public JumpPlayer addJump(JumpData data) => Join(new JumpPlayer(null), data);

    public SceneEffect addSceneEffect(SceneEffectData data) => Join(new SceneEffect(null), data);

    public MouseClickEffect addMouseEffect(MouseClickData data) => Join(new MouseClickEffect(null), data);

    public DropItemThing addDropThing(DropItemData data)
    {
        // loadBody runs before add, so the data is set here and not by Join.
        var drop = new DropItemThing(null) { data = data };
        drop.loadBody();
        add(drop);
        return drop;
    }

    public CooperateMount addCoMount(CooperateMountData data) => Join(new CooperateMount(null), data);

    /// <summary>A ring on the ground that warns of a blow.</summary>
    /// <param name="lt">Seconds that it stays.</param>
    public WarnEffect addWarnEffect(
        float px, float py, float pz, int outsideR, int insideR, float lt, int speed, string outAtlas, string outSprite, string insideAtlas, string insideSprite) =>
        Join(new WarnEffect(null), new WarnEffectData
        {
            roleId = FirstWarning + warnEffectIndex++,
            px = px,
            py = py,
            pz = pz,
            spd = speed,
            outside_r = outsideR,
            inside_r = insideR,
            lastTime = Clock.Real + lt,
            outAtlas = outAtlas,
            outSprite = outSprite,
            insideAtlas = insideAtlas,
            insideSprite = insideSprite,
        });

    /// <summary>
    /// All values are read while the table is still open, since using disposes of it on leaving.
    /// The casts cut off fractions: an outsideR of 2.9 becomes 2.
    /// </summary>
    public WarnEffect addWarnEffect(LuaTable table)
    {
        using (table)
        {
            return addWarnEffect(
                Number("px"), Number("py"), Number("pz"), (int)Number("outsideR"), (int)Number("insideR"), Number("lt"), (int)Number("speed"),
                Text("outAtlas"), Text("outSprite"), Text("insideAtlas"), Text("insideSprite"));
        }

        float Number(string key) => UtilObject.ToFloat(table[key]);

        string Text(string key) => LuaText.Of(table[key]);
    }

    private T Join<T>(T thing, ThingData data) where T : ThingPlayer
    {
        thing.data = data;
        add(thing);
        return thing;
    }

    private static void SetActive(ThingPlayer? thing, bool value)
    {
        // Callers pass lookup results straight in, so a missing thing or a root that no longer
        // exists is passed over.
        if (thing?.root is { } root && root.Exists())
            root.Active = value;
    }
}
