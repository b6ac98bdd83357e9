/*
 * Plays the game through a BadLine that delays or holds what client and server send, and checks
 * that the hero neither leaps back nor loses what he was doing. Each test waits for the login
 * screen, then makes the line, because its constructor swaps the port of the server already
 * chosen, and only then plays, so that the connection runs through it. StandStill holds the line
 * and watches the hero frame by frame; Strike and Carried measure whether fighting and gathering
 * go on afterwards.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What becomes of a player whose line stands still: once it is back, nothing of it is to be seen.</summary>
[Fresh]
public class BadLineTests
{
    private const int Seconds = 50; // frames
    private const int Horse = 6001;
    private const int Moonleaf = 5003;

    // In map units; a rider goes 16.
    private const float LongestStep = 60;

    /// <summary>
    /// Looked up anew at each use, because a change of map or a new login can put another object in
    /// the hero's place.
    /// </summary>
    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    /// <summary>
    /// A test sets this and the line before it calls Strike or StandStill, which work on both.
    /// </summary>
    private Visitor _visitor = null!;
    private BadLine _line = null!;

    [Test]
    public void A_stall_of_five_seconds_throws_nobody_back_and_costs_nothing()
    {
        using var visitor = _visitor = new Visitor();
        visitor.See("Dawnhaven");
        using var line = _line = new BadLine { Seconds = 0.06f };
        visitor.Play("Anna");
        Visitor.Master("level", 8);

        // The way must be long enough that he is still walking when the line is held, 50 frames
        // later.
        Role.moveTo(new Vector3(4000, 0, 900), null);
        visitor.Frames(1 * Seconds);
        StandStill("walking");
        visitor.Until(static () => Role.curAction == AnConst.STAND);
        Assert.That(Role.currentPoint.X, Is.EqualTo(4000).Within(100));

        visitor.PutOn(Horse);
        visitor.Click("Ride");
        visitor.Until(static () => Role.avatar?.Parent?.Name == "Saddle");
        Role.moveTo(new Vector3(-1000, 0, -500), null);
        visitor.Frames(1 * Seconds);
        StandStill("riding");
        visitor.Until(static () => Role.curAction == AnConst.STAND);

        // Places are given in hundreds of map units: -25 becomes about -2500, so X below -2000
        // tells that he has arrived.
        Visitor.Master("place", 1001, -25, -22);
        visitor.Until(static () => Role.currentPoint.X < -2000);
        // Each check strikes again, until somebody nearby has lost life.
        visitor.Until(() => Strike() < 0);
        StandStill("fighting", () => Strike());
        // The sum after the stall is only a mark to compare with: it has to change again, which
        // shows that blows still reach the server and their results come back.
        var wounds = Strike();
        visitor.Until(() => Strike() != wounds, 10);

        Visitor.Master("place", 1001, 26, -36);
        visitor.Until(static () => Role.currentPoint.X > 2000 && Things().Any(static data => data.isCollect && data.px > 3000));
        var herbs = Carried();
        var herb = Things().First(static data => data.isCollect && data.px > 3000).roleId;
        // The second argument of moveTo tells what to do on arrival, so the walk ends in
        // gathering. The doubled braces insert the herb's id, while the single ones stay Lua
        // tables.
        Visitor.Run($$"""
            local things = ThingUtil.instance
            local vo = WorldMapUtil.genArriveActionVo { type = 2, collectionId = {{herb}} }
            things:getThingById(GlobalVar.roleId):moveTo(things:getThingById({{herb}}), vo)
            """);
        visitor.Frames(10);
        StandStill("gathering");
        visitor.Until(() => Carried() > herbs, 10);

        Visitor.Master("place", 1001, 48, 9);
        visitor.Until(static () => Role.currentPoint.X is > 4700 and < 4900);
        // The goal lies beyond the way to map 1002, so he comes to the change of maps while the
        // line is held. StandStill would not do here, as its limit for a step only makes sense
        // within one map.
        Role.moveTo(new Vector3(5500, 0, 950), null);
        visitor.Frames(10);
        line.IsHeld = true;
        visitor.Frames(5 * Seconds);
        line.IsHeld = false;
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == 1002 && ThingUtil.instance.getRole() is { avatar: not null });
        visitor.Frames(1 * Seconds);
        Role.moveTo(new Vector3(-8000, 0, 0), null);
        visitor.Until(static () => Role.currentPoint.X > -8050);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_silent_server_is_missed_and_nobody_waits_in_an_empty_world()
    {
        using var visitor = _visitor = new Visitor();
        visitor.See("Dawnhaven");
        using var line = _line = new BadLine();
        visitor.Play("Anna");
        // A held BadLine still accepts connections and merely keeps back the bytes. The client can
        // therefore connect again and again and yet hear nothing, which is a different case from a
        // server that is gone.
        line.IsHeld = true;
        visitor.See("The server does not answer", 15);
        // It hangs up, but also the new line is silent.
        visitor.See("Looking for the server", 15);
        visitor.See("No connection", 30);
        line.IsHeld = false;
        visitor.Click("Try again");
        visitor.Until(static () => ThingUtil.instance.getRole() is { avatar: not null });
        visitor.See("1  Anna");
        // 600 frames without trouble: the silence before must not be counted against the new
        // connection.
        visitor.Frames(12 * Seconds);
        Assert.That(visitor.Find("The server does not answer") ?? visitor.Find("Looking for the server"), Is.Null);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_late_refusal_takes_nobody_back_who_has_leapt_since()
    {
        using var visitor = _visitor = new Visitor();
        visitor.See("Dawnhaven");
        using var line = _line = new BadLine();
        visitor.Play("Anna");
        visitor.Frames(1 * Seconds);
        var start = Role.currentPoint;
        line.IsHeld = true;
        // This far step is sent by hand before the leap, and both fall into the time when the line
        // is held. The answer to it thus arrives when the hero already stands elsewhere.
        Visitor.Run("""require("server").send(10400109, { scene_id = 1001, step_list = { { pixel_x = 9000, pixel_z = 9000 } } })""");
        MsgUtil.callFunc("PLAYER_JUMP_CLICK");
        visitor.Frames(2 * Seconds);
        var landing = Role.currentPoint;
        Assert.That(Vector3.Distance(start, landing), Is.GreaterThan(200));
        line.IsHeld = false;
        visitor.Frames(1 * Seconds);
        // Exactly equal, without tolerance: he stands still after the leap, so even a small
        // correction would be a step back.
        Assert.That(Role.currentPoint, Is.EqualTo(landing));
        Assert.That(visitor.Errors, Is.Empty);
    }

    private static IEnumerable<MonsterData> Things() => ThingUtil.instance.getAllThings().Values.Select(static thing => thing.data).OfType<MonsterData>();

    private static int Carried() => Convert.ToInt32(LuaManager.getInstance().lua!.Run($"""return require("pack").amount({Moonleaf})""")[0]);

    /// <returns>What all who are hurt lack of their lives.</returns>
    private long Strike()
    {
        // The sum is zero while nobody is hurt and falls with each wound: lives of 80 of 100 and
        // 95 of 100 give -25.
        _visitor.Press(Key.Space);
        return Things().Sum(static data => data.hp - data.maxHp);
    }

    /// <summary>The line does; the hero goes on with what he does, and must not jump when it is back.</summary>
    private void StandStill(string what, Action? meanwhile = null)
    {
        _line.IsHeld = true;
        for (var frame = 0; frame < 8 * Seconds; frame++)
        {
            // Held in frames 0 to 249 and open in 250 to 399, so the watch also covers the moment
            // when all that was kept back arrives at once.
            _line.IsHeld = frame < 5 * Seconds;
            var before = Role.currentPoint;
            // Runs in frames 0, 20, 40 and so on up to 380: 13 times while the line is held and 7
            // times after.
            if (frame % 20 == 0)
                meanwhile?.Invoke();
            _visitor.Frames(1);
            Assert.That(Vector3.Distance(before, Role.currentPoint), Is.LessThan(LongestStep), what);
        }
    }
}
