/*
 * Makes the world's things from their data and adds them to Things. Nearly all kinds pass through
 * Join; User and Companion afterwards hide what HiddenThings has on record, and Drop loads its
 * body itself before it is added. MapThings uses these methods for what belongs to a map. Warning
 * rings number themselves, while the other data arrives with its id set.
 */
using Engine;
using Proto;

namespace Client;

/// <summary>Lets things into the world, each kind by the data that it needs.</summary>
internal static class Newcomers
{
    private const long FirstWarning = 60000;

    /// <summary>
    /// Counts on through map changes, so each ring gets an id not used by an earlier one: 60000,
    /// 60001 and so on.
    /// </summary>
    private static int _warnings;

    public static UserPlayer User(UsData data)
    {
        var user = Join(new UserPlayer(null), data);
        // Someone may already be gathering when they come into the world, so the state is taken up
        // right away.
        if (data.gather_state > 0)
            user.startCollectState();
        // Hidden things are remembered by id, so a user who comes back as a new object is hidden
        // again.
        if (HiddenThings.Has(data.roleId))
            HiddenThings.Show(user, false);
        return user;
    }

    public static AnimalPlayer Animal(AnData data) => Join(new AnimalPlayer(null), data);

    public static NpcPlayer Npc(AnData data) => Join(new NpcPlayer(null), data);

    /// <summary>A companion of the kind that its data names; null for an unknown one.</summary>
    public static ThingPlayer? Companion(IFollower follower)
    {
        // The cast accepts a number that has no name in the enum; such a one falls to the last arm
        // and gives null.
        Follower? made = (CompanionKind)follower.followType switch
        {
            CompanionKind.Pet => new Pet(null, 250, 370),
            CompanionKind.Spirit => new FaQiObject(null),
            CompanionKind.Cart => new Car(null, 270, 370),
            CompanionKind.Assistant => new Pet(null, 300, 400),
            _ => null,
        };
        // Data that is not AnData can't be joined either. In both cases nothing enters the world,
        // and callers must expect null.
        if (made == null || follower is not AnData data)
        {
            Log.Error($"There is no companion of the kind {follower.followType}.");
            return null;
        }
        Join(made, data);
        var master = Things.Find(follower.master_id);
        // Concerns the player's own pet alone: it stays out of sight while its master flies. If
        // the master is not found, this is false.
        var flies = follower.followType == (int)CompanionKind.Pet && follower.master_id == Session.RoleId && master is UserPlayer && master.isFlighting();
        // A companion is also hidden when its master is, which is looked up by the master's id and
        // works without the master being there.
        if (HiddenThings.Has(follower.master_id) || flies)
            HiddenThings.Show(made, false);
        return made;
    }

    public static ExitPlayer Exit(ExitData data) => Join(new ExitPlayer(null), data);

    public static WallPlayer Wall(TempWallData data) => Join(new WallPlayer(null), data);

    public static JumpPlayer Jump(JumpData data) => Join(new JumpPlayer(null), data);

    public static SceneEffect Effect(SceneEffectData data) => Join(new SceneEffect(null), data);

    public static MouseClickEffect TapMark(MouseClickData data) => Join(new MouseClickEffect(null), data);

    public static DropItemThing Drop(DropItemData data)
    {
        var drop = new DropItemThing(null) { data = data };
        // The body is asked for before the drop joins the world, so this kind can't go through
        // Join.
        drop.loadBody();
        Things.Add(drop);
        return drop;
    }

    public static CooperateMount SharedMount(CooperateMountData data) => Join(new CooperateMount(null), data);

    /// <summary>A ring on the ground that warns of a blow.</summary>
    /// <param name="lt">Seconds that it stays.</param>
    public static WarnEffect Warning(
        float px, float py, float pz, int outsideR, int insideR, float lt, int speed, string outAtlas, string outSprite, string insideAtlas, string insideSprite) =>
        Join(new WarnEffect(null), new WarnEffectData
        {
            roleId = FirstWarning + _warnings++,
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
    /// Takes over the table and disposes it, so the caller must not use it afterwards. The
    /// arguments are all read before that happens.
    /// </summary>
    public static WarnEffect Warning(LuaTable table)
    {
        using (table)
        {
            return Warning(
                Number("px"), Number("py"), Number("pz"), (int)Number("outsideR"), (int)Number("insideR"), Number("lt"), (int)Number("speed"),
                Text("outAtlas"), Text("outSprite"), Text("insideAtlas"), Text("insideSprite"));
        }

        float Number(string key) => UtilObject.ToFloat(table[key]);

        string Text(string key) => LuaText.Of(table[key]);
    }

    private static T Join<T>(T thing, ThingData data) where T : ThingPlayer
    {
        // The data goes in before the thing is added, so that whoever meets it in Things finds it
        // with its data, the id included.
        thing.data = data;
        Things.Add(thing);
        return thing;
    }
}
