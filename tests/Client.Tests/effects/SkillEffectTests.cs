/*
 * Plays effects through EffectManager against a scripted configuration and checks that they end,
 * move and come in the right order. Begin builds the Lua state, loads Scripts into it and creates
 * an owner and a target. Play only requests an effect; Seconds then moves the stage in small steps
 * and has the manager start what was collected. Load does the same with real pauses until the file
 * has arrived, and Shown finds the visible models in the scene.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Effects in the world: whatever happens to them or their owner, they end, and their models wait for the next use.</summary>
[Fresh]
public class SkillEffectTests
{
    /// <summary>
    /// Stands in for the game's configuration and script effects. find ignores its first argument,
    /// so a lookup in whatever table ends in rows; a missing step gives nil, which
    /// getConfigInLuaInt turns into 0. The fake script effect leaves its traces in told, ids and
    /// ticks, which tests read back.
    /// </summary>
    private const string Scripts = """
        local rows = {
            hit = { path = "hit", floder = "effects", time = 30, limit_num = -1 },
            only = { path = "hit", floder = "effects", time = 30, limit_num = 1, hang = 1 },
            lost = { path = "none", floder = "effects", time = 30, limit_num = -1 },
            absent = { path = "hit2", floder = "effects", time = 30, limit_num = -1 },
            body = { path = "hit", floder = "effects", time = 30, limit_num = -1, hang = 2 },
            late = { path = "hit", floder = "effects", time = 30, limit_num = -1, delayTime = 2 },
            line = { path = "hit", floder = "effects", time = 30, limit_num = -1, type = 2, direction = 3 },
            rain = { path = "hit", floder = "effects", time = 30, limit_num = -1, type = 1, num = 3, interval = 1, range = 200 },
            arrow = { path = "hit", floder = "effects", limit_num = -1, moveType = 2, moveSTime = 0.2, moveTime = 1, moveERemoveTime = 0.3, sub_ids = { "hit" } },
            stray = { path = "none", floder = "effects", limit_num = -1, moveType = 2, moveTime = 1 },
            script = { path = "hit", floder = "effects", time = 30, limit_num = -1, inLua = 1 },
        }
        for _, id in ipairs { "W", "X", "Y", "Z" } do rows[id] = rows.script end
        local function find(_, ...)
            local value = rows
            for _, step in ipairs { ... } do value = type(value) == "table" and value[step] or nil end
            return value
        end
        function getConfigInLuaInt(...) return find(...) or 0 end
        function getConfigInLua(...) return find(...) end
        function getConfigInLuaLen(...) return #(find(...) or {}) end
        function getConfigInLuaContain(...) return find(...) ~= nil end

        told, ids = "", ""
        local function note(name) return function(self) told = told .. name .. " " end end
        Lua_EffectMananger = { createEffect = function()
            return { setEid = function(_, id) ids = ids .. id end, setAvatar = note "avatar", initEffectPos = note "place", onEnterFrame = function() ticks = (ticks or 0) + 1 end }
        end }
        """;

    private readonly Stage _stage = new();
    private ThingPlayer _owner = null!;
    private ThingPlayer _target = null!;

    [SetUp]
    public void Begin()
    {
        // The state has to exist before Scripts can define its globals in it.
        LuaManager.getInstance().buildLua();
        LuaManager.getInstance().lua!.Run(Scripts);
        // Things measure in hundredths of a world unit, so the target stands 10 units away along
        // x.
        _owner = Thing(1, 0);
        _target = Thing(2, 1000);
    }

    [TearDown]
    public void End() => LuaManager.getInstance().dispose();

    private static ThingPlayer Thing(long id, float x) => new(null) { data = new ThingData { roleId = id, px = x } };

    private void Play(string effect) => EffectManager.getInstance().playActionEffect(_owner, effect, 300, 0, 0, _target);

    private void Seconds(double seconds)
    {
        // One round is a fixed step of 0.02 seconds. The frame comes first, so that frameStartTime
        // and the effects started after it use the new time. Rounding in left can add a step.
        for (var left = seconds; left > 0; left -= 0.02)
        {
            _stage.Frames(1);
            GlobalVar.frameStartTime = (float)Clock.Real;
            EffectManager.getInstance().playCollectedEffect();
        }
    }

    /// <summary>Files are read on other threads, which need real time.</summary>
    private void Load()
    {
        for (var tries = 0; Shown.Length == 0; tries++)
        {
            // Gives up after 3000 tries and shows the stage's errors instead of waiting forever.
            Assert.That(tries, Is.LessThan(3000), string.Join('\n', _stage.Errors));
            Seconds(0.02);
            Thread.Sleep(1);
        }
        // On a busy machine the others of that file come some steps later.
        for (var i = 0; i < 10; i++)
        {
            Seconds(0.02);
            Thread.Sleep(10);
        }
    }

    /// <summary>
    /// Models waiting for their next use are inactive and don't count. Each row with the path "hit"
    /// shows a model of this name, so this covers them all.
    /// </summary>
    private static SceneObject[] Shown =>
        [.. Scenes.Active.Roots.SelectMany(static root => root.Descendants().Prepend(root)).Where(static thing => thing.Name == "hit" && thing.ActiveInWorld)];

    [TestCase("")]
    [TestCase("its owner goes while they load")]
    [TestCase("its owner goes")]
    [TestCase("all are dropped")]
    [TestCase("twice as fast")]
    [TestCase("paused")]
    public void All_end_and_give_their_models_back(string meanwhile)
    {
        // Besides ordinary rows this has one that may run only once at a time and is played twice,
        // paths without a usable file, and an id that has no row.
        foreach (var effect in new[] { "hit", "only", "only", "lost", "absent", "body", "late", "line", "rain", "arrow", "stray", "script", "unknown" })
            Play(effect);
        if (meanwhile == "its owner goes while they load")
        {
            // One step is enough to start the effects, but their owner is gone before Load could
            // have waited for the file.
            Seconds(0.02);
            _owner.dispose();
        }
        else
        {
            Load();
        }
        switch (meanwhile)
        {
            case "its owner goes":
                _owner.dispose();
                break;
            case "all are dropped":
                EffectManager.getInstance().disposeEffect();
                Assert.That(Shown, Is.Empty);
                break;
            case "twice as fast":
                GlobalVar.fightPlaySpeed = 2;
                EffectManager.getInstance().updateSpeedAll();
                break;
            case "paused":
                SetSpeed(0);
                var before = Shown.Length;
                // At speed 0 even 20 seconds may neither end an effect nor bring up a new one.
                Seconds(20);
                Assert.That(Shown, Has.Length.EqualTo(before));
                SetSpeed(1);
                break;
        }
        // Only seconds after the file's arrival count towards the ten, because loading takes real
        // time and the stage's clock runs ahead of it.
        for (var (left, tries) = (10, 0); left > 0; tries++)
        {
            Assert.That(tries, Is.LessThan(1000), "the file doesn't come");
            Seconds(1);
            Thread.Sleep(20);
            // All that it shows ends within some seconds after that.
            if (LoadManager.getInstance().hasResource("/effects/hit.ab"))
                left--;
        }
        Assert.That(Shown, Is.Empty);
        if (meanwhile == "its owner goes while they load")
            Assert.That(LuaManager.getInstance().lua!.Run("return told")[0], Is.Empty, "nor do the scripts place one");
        // The test takes a hold on the file under its own name and must return it before haveEle
        // is asked, or it would see itself. As many models in the list as were ever made means
        // that none is still out.
        var bundle = (BekLoadParam?)LoadManager.getInstance().getResource("/effects/hit.ab", "test");
        var pool = bundle!.getStruct("hit");
        bundle.returnTo("test");
        Assert.That((pool.list.Count, bundle.haveEle()), Is.EqualTo((pool.instanceNum, false)));
    }

    private static void SetSpeed(float speed)
    {
        // Stored first, since the two updates are handed no value.
        GlobalVar.fightPlaySpeed = speed;
        EffectManager.getInstance().updateSpeedAll();
        EffectManager.getInstance().updatePauseAll();
    }

    [Test]
    public void An_arrow_reaches_a_target_that_runs()
    {
        // This first effect only brings in the file and ends within the two seconds, so the arrow
        // starts without a loading delay.
        Play("hit");
        Load();
        Seconds(2);
        Play("arrow");
        Seconds(0.1);
        // The hit that comes with it stands at its owner, too.
        var arrow = Shown[0];
        var start = arrow.Position;
        // Now 0.7 seconds have passed: 0.2 of waiting (moveSTime) and about half of the one second
        // of flight, so the arrow is somewhere in the middle of its 10 units.
        Seconds(0.6);
        Assert.That(arrow.Position.X, Is.InRange(start.X + 2, 8));
        _target.setPosPoint(500, 0, 500, false);
        SetSpeed(0);
        var halted = arrow.Position;
        Seconds(3);
        Assert.That(arrow.Position, Is.EqualTo(halted));
        SetSpeed(1);
        // The pause doesn't count, so this makes about 1.32 seconds: past the arrival at 1.2 but
        // before the removal at 1.5. The arrow must stand where the target went during the flight,
        // at 500 / 100 = 5 in x and z.
        Seconds(0.62);
        Assert.That(Vector3.Distance(arrow.Position, new Vector3(5, 0, 5)), Is.LessThan(0.05f));
        Seconds(0.5);
        Assert.That(Shown, Is.Empty);
    }

    [Test]
    public void What_concerns_the_own_role_comes_first()
    {
        GlobalVar.roleId = 7;
        var own = Thing(7, 500);
        // All four are requested before any step, so the manager can sort them. X and Z concern
        // role 7, as owner and as target, and keep their order; of the others the later one, Y,
        // comes before W.
        foreach (var (id, self, target) in new[] { ("W", _owner, _target), ("X", own, _target), ("Y", _owner, _target), ("Z", _owner, own) })
            EffectManager.getInstance().playActionEffect(self, id, 0, 0, 0, target);
        Seconds(0.02);
        Assert.That(LuaManager.getInstance().lua!.Run("return ids")[0], Is.EqualTo("XZYW"));
    }

    [Test]
    public void Scripts_place_and_move_their_own()
    {
        Play("script");
        Load();
        Seconds(0.3);
        var lua = LuaManager.getInstance().lua!;
        Assert.That(lua.Run("return told, ticks")[0], Is.EqualTo("avatar place "));
        // ticks counts calls of onEnterFrame, which come more rarely than steps: Load and the 0.3
        // seconds make at least 25 steps, yet only 3 to 6 calls are expected.
        Assert.That(Convert.ToInt32(lua.Run("return ticks")[0]), Is.InRange(3, 6));
    }
}
