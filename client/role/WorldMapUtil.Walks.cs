using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Sends the own role somewhere, through other maps if need be, and does something there: a chain of links, one for each leg of the way.</summary>
public static partial class WorldMapUtil
{
    private static readonly Type[] StepKinds =
    [
        typeof(TalkArriveAction), typeof(CollectArriveAction), typeof(FightArriveAction), typeof(JumpArriveAction), typeof(MoveArriveAction),
        typeof(WaitArriveAction), typeof(MoveToNpcAction), typeof(HookMonsterAction), typeof(EnterMirrorMapAction), typeof(JumpPointDoneAction),
        typeof(MoveCompleteCallBackAction), typeof(RideFloatingAction), typeof(ExcuTaskAction),
    ];

    /// <summary>The own role, unless a map loads or a scene plays.</summary>
    private static RolePlayer? FreeRole => Session.IsMapLoading || Session.IsActing ? null : RolePlayer.Own;

    /// <param name="radius">How near is near enough.</param>
    public static void moveToPos(int posx, int posy, int posz, int radius) =>
        FreeRole?.moveTo(new Vector3(posx, posy, posz), new ArriveActionVo { range = radius });

    /// <param name="targetId">Whom to talk to or to hunt there; 0 or -1 for nobody.</param>
    /// <param name="targetType">Kind of the target, one of <see cref="AnKind"/>.</param>
    /// <param name="act">What to do at a place without a target.</param>
    public static void moveTo(int scenceId, int posx, int posy, int posz, long targetId, int targetType, ArriveActionVo? act, int dailytask)
    {
        if (FreeRole is not { } role)
            return;
        var hasTarget = targetId is not (0 or -1);
        if (scenceId != CurrentScene)
        {
            ArriveActionVo? end = !hasTarget ? new MoveArriveAction(posx, posy, posz, act)
                : targetType == AnKind.NPC ? new MoveToNpcAction(targetId, new TalkArriveAction(targetId))
                : targetType == AnKind.MONSTER ? new MoveArriveAction(posx, posy, posz, new HookMonsterAction(targetId, dailytask))
                : null;
            Travel(role, scenceId, end);
        }
        else if (!hasTarget)
        {
            role.moveTo(new Vector3(posx, GroundHeight(posx, posy, posz), posz), act);
        }
        else if (targetType == AnKind.NPC)
        {
            if (Things.Find(targetId) is { } npc)
                role.moveTo(npc, new TalkArriveAction(targetId));
        }
        else if (targetType == AnKind.MONSTER)
        {
            var hunt = new HookMonsterAction(targetId, dailytask);
            if (act != null)
                act.next = hunt;
            role.moveTo(new Vector3(posx, MonsterHeight(targetId, posx, posy, posz), posz), act ?? hunt);
        }
    }

    /// <summary>Walks to the first exit now; each further leg begins when the map before it is there.</summary>
    private static void Travel(RolePlayer role, int scene, ArriveActionVo? end)
    {
        if (findMapPath(CurrentScene, scene) is not { } maps)
            return;
        var chain = new WaitArriveAction(scene, end);
        for (var i = maps.Count - 1; i > 0; i--)
        {
            var exit = ExitTo(maps[i - 1], maps[i]);
            chain = new WaitArriveAction(maps[i - 1], new MoveArriveAction(exit.X, exit.Y, exit.Z, chain));
        }
        // Scripts count the links, and a way to the next map waits twice.
        if (maps.Count == 1)
            chain = new WaitArriveAction(scene, chain);
        role.moveTo(ExitTo(CurrentScene, maps[0]), chain);
    }

    private static Vector3 ExitTo(int from, int to) =>
        MapConfigData.getConfigData(from).exits.Find(exit => exit.targetScene == to) is { } exit ? new Vector3(exit.posX, exit.posY, exit.posZ) : Vector3.Zero;

    /// <summary>0 and 1 stand for "wherever it is".</summary>
    private static float MonsterHeight(long id, int posx, int posy, int posz)
    {
        if (posy is not (0 or 1))
            return posy;
        return Things.Find(id) is { } monster ? MathF.Round(monster.currentShowPoint.Y * Direction2D.MAP_RATE_MUL) : GroundHeight(posx, posy, posz);
    }

    private static float GroundHeight(int posx, int posy, int posz)
    {
        if (Scene3DControl.getInstance().getCellByPos(new Vector3(posx, AboveAll, posz), Direction2D.OFFSET_HEIGHT, -1) is { } ground)
            return MathF.Round(ground.setpos.Y);
        Log.Info($"未获取到地面高度 {posx}, {posz}");
        return posy;
    }

    // ---- links that the scripts describe

    /// <summary>The link that a table describes by its "type", with those after it; null for an unknown one.</summary>
    public static ArriveActionVo? genArriveActionVo(LuaTable? lt)
    {
        if (lt == null)
            return null;
        using (lt)
        {
            return Whole("type") switch
            {
                1 => new TalkArriveAction(Id("npcId")),
                2 => new CollectArriveAction(Id("collectionId")),
                3 => new CollectArriveAction(Id("targetId")),
                4 => new JumpArriveAction(Place(), Whole("index"), Next(), lt.Get<bool>("toServer"), true, lt.Contains("actingId") ? Whole("actingId") : 0),
                5 => new MoveArriveAction(Place().X, Place().Y, Place().Z, Next()),
                6 => new WaitArriveAction(0, Next()),
                7 => new MoveToNpcAction(Id("npcId"), Next()),
                8 => new HookMonsterAction(Whole("monsterId"), Whole("dailytask")),
                9 => new EnterMirrorMapAction(Whole("taskId")),
                10 => new MoveCompleteCallBackAction(Id("targetId")),
                11 => new RideFloatingAction(Next()),
                12 => new ExcuTaskAction(Whole("taskId")),
                13 => new ExcuLuaAction(lt["classTab"] as LuaTable, lt["func"] as LuaFunction, lt["param"]),
                _ => null,
            };
        }

        // The scripts hear of a number that is missing.
        int Whole(string key) => int.Parse(LuaText.Of(lt[key]), CultureInfo.InvariantCulture);

        long Id(string key) => long.Parse(LuaText.Of(lt[key]), CultureInfo.InvariantCulture);

        float Number(string key) => float.Parse(LuaText.Of(lt[key]), CultureInfo.InvariantCulture);

        Vector3 Place() => new(Number("jp_x"), Number("jp_y"), Number("jp_z"));

        ArriveActionVo? Next() => genArriveActionVo(lt["next"] as LuaTable);
    }

    /// <summary>Carries out a link now, given as one or as a table.</summary>
    public static void exceArriveActionVo(object? vo) =>
        (vo as ArriveActionVo ?? genArriveActionVo(vo as LuaTable))?.exce(RolePlayer.Own);

    /// <summary>How many links of the own role's chain come before the first of a kind; -1 when there is none.</summary>
    /// <param name="type">Its place in a list of kinds of its own, from 1.</param>
    public static int findArraiveActionStep(int type)
    {
        if (type < 1 || type > StepKinds.Length)
            return -1;
        var step = 0;
        for (var link = RolePlayer.Own?.actionVo; link != null; link = link.next)
        {
            if (StepKinds[type - 1].IsInstanceOfType(link))
                return step;
            step++;
        }
        return -1;
    }
}
