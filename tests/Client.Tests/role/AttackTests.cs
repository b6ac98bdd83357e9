/*
 * Tests how the own role fights and jumps, on a small stage with config tables of its own. A press
 * goes to useSkill, and a blow that really begins comes back as a PLAYER_ATTACK event, which Begin
 * records in _attacks with skill, step and time. The tests move the stage on themselves with
 * Seconds or Until, so they can tell what happens at once from what waits. The last ones ask
 * directly about shapes and jumps.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>The own role's attacks, from the press of a button on: when they come, in which order, and whom they hit.</summary>
[Fresh]
public class AttackTests
{
    /// <summary>
    /// These numbers are rows of tb_player_skill below, which Lua counts from 1: Combo has three
    /// actions, Blow a cool of 3, Whirl noTarget and Stride can_move.
    /// </summary>
    private const int Combo = 1;
    private const int Blow = 2;
    private const int Whirl = 3;
    private const int Stride = 4;
    private const long Foe = 9;

    /// <summary>
    /// Each replaced function follows its arguments through the tables first, so that "common",
    /// "base_attack_interval", "value" gives 2, and asks the former function only when nothing is
    /// found.
    /// </summary>
    private const string Scripts = """
        local tables = {
            tb_player_skill = {
                { skill_type = 5, distance = 60, object = 1, actions = { 2, 102, 103 }, last_time = { 0.5, 0.5, 0.5 } },
                { skill_type = 1, distance = 60, object = 1, cool = 3, actions = { 102 }, last_time = { 0.5 } },
                { skill_type = 1, noTarget = 1, object = 1, actions = { 102 }, last_time = { 0.5 } },
                { skill_type = 1, distance = 60, object = 1, can_move = 1, actions = { 102 }, last_time = { 0.5 } },
            },
            common = { base_attack_interval = { value = 2 }, max_jump_time = { value = 2 } },
            tb_monster = { { noSelect = 1 } },
            tb_buff = { { noAttack = 1 } },
        }
        local function find(...)
            local value = tables
            for _, step in ipairs { ... } do value = type(value) == "table" and value[step] or nil end
            return value
        end
        local text, int, contains, length = getConfigInLua, getConfigInLuaInt, getConfigInLuaContain, getConfigInLuaLen
        function getConfigInLua(...) local value = find(...) return value ~= nil and tostring(value) or text(...) end
        function getConfigInLuaInt(...) return find(...) or int(...) end
        function getConfigInLuaContain(...) return find(...) ~= nil or contains(...) end
        function getConfigInLuaLen(...) local list = find(...) return list and #list or length(...) end
        asked = 0
        function c_findTarget() asked = asked + 1 return "9" end
        function c_isTargetSuit() return true end
        """;

    private readonly List<(int Skill, int Step, float Time)> _attacks = [];
    private WayStage _stage = null!;

    [SetUp]
    public void Begin()
    {
        _stage = new WayStage(SmallWorld.Ways(1), new Vector3(200, 0, 500));
        _ = new SceneObject("camRoot");
        LuaManager.getInstance().lua!.Run(Scripts);
        MsgUtil.addEventListener("PLAYER_ATTACK", attack => _attacks.Add((((AttackVO)attack!).skillData.skillID, ((AttackVO)attack).skillData.attack_step, (float)Clock.Real)));
        foreach (var skill in new[] { Combo, Blow, Whirl, Stride })
            PlayerData.getInstance().skillData.UpdateSkillData(skill, new SkillListVO { skillID = skill, skillLvl = 1 });
        PlayerData.getInstance().selectedId = Foe;
    }

    [TearDown]
    public void End()
    {
        Assert.That(_stage.Errors, Is.Empty);
        _stage.Dispose();
    }

    private static void Put(long id, float x, float z) =>
        ThingUtil.instance.add(new AnimalPlayer(null) { data = new MonsterData(id, 1) { kind = AnKind.MONSTER, hp = 100, px = x, pz = z } });

    private void Press(int skill) => _stage.Role.fightControl.useSkill(skill, 0, false, true);

    /// <summary>
    /// Rounds, because a float division can fall just below a whole number and a plain cast would
    /// then lose a step.
    /// </summary>
    private void Seconds(float seconds) => _stage.Steps((int)MathF.Round(seconds / WayStage.StepSeconds));

    [Test]
    public void A_press_leads_to_the_foe_and_others_wait_for_their_turn()
    {
        Put(Foe, 800, 500);
        Press(Combo);
        Assert.That(_attacks, Is.Empty, "too far away");
        _stage.Until(() => _attacks.Count > 0);
        // Combo has a distance of 60, so from x = 200 he must walk to about 740 before the blow
        // comes.
        Assert.That(WayStage.Distance(_stage.Role.currentPoint, new Vector3(800, 0, 500)), Is.LessThanOrEqualTo(60));
        Press(Combo);
        Press(Blow);
        Assert.That(_attacks, Has.Count.EqualTo(1), "the role is busy");
        // A blow lasts 0.5 seconds. Both presses fell into the first one and only the later is
        // kept, so Blow comes now and no Combo follows it.
        Seconds(0.6f);
        Assert.That(_attacks[^1].Skill, Is.EqualTo(Blow), "the last wish counts");
        Seconds(2);
        Assert.That(_attacks, Has.Count.EqualTo(2));
        // Blow has a cool of 3 and was cast at most 2.6 seconds ago, so this press does nothing.
        Press(Blow);
        Assert.That(_attacks, Has.Count.EqualTo(2), "it rests");
    }

    [Test]
    public void A_skill_that_waits_is_not_cast_under_a_spell()
    {
        Put(Foe, 240, 500);
        Press(Combo);
        Assert.That(LuaManager.getInstance().lua!.Run("return asked")[0], Is.EqualTo(1), "the scripts choose once a press");
        Press(Blow);
        // Row 1 of tb_buff has noAttack. It arrives while Blow still waits for Combo to end, so
        // Blow must not be cast when its turn comes.
        _stage.Role.anData!.buffDataList.Add(new BuffVo { buffId = 1 });
        Seconds(2);
        Assert.That((_attacks.Count, _stage.Role.fightControl.isFighting, _stage.Role.curAction), Is.EqualTo((1, false, AnConst.STAND)));
        _stage.Role.anData.buffDataList = null;
        // This one comes at once, which also shows that the Blow held back did not start its
        // cooldown.
        Press(Blow);
        Assert.That(_attacks, Has.Count.EqualTo(2), "the spell is over");
    }

    [Test]
    public void An_order_ends_the_wish_to_strike_unless_there_is_no_way()
    {
        Put(Foe, 240, 500);
        Press(Stride);
        Press(Blow);
        // No way leads 5000 off, so moveTo returns zero and the waiting Blow survives. The later
        // moveTo does find a way and wipes out the waiting Combo.
        Assert.That(_stage.Role.moveTo(_stage.Role.currentPoint - new Vector3(0, 5000, 0), null), Is.EqualTo(Vector3.Zero));
        Seconds(2);
        Press(Stride);
        Press(Combo);
        _stage.Role.moveTo(new Vector3(300, 0, 500), null);
        Seconds(2);
        Assert.That(_attacks.Select(static attack => attack.Skill), Is.EqualTo(new[] { Stride, Blow, Stride }));
    }

    [Test]
    public void A_combo_goes_round_and_begins_anew_after_a_pause()
    {
        Put(Foe, 240, 500);
        foreach (var _ in Enumerable.Range(0, 4))
        {
            Press(Combo);
            Seconds(0.6f);
        }
        Seconds(2.5f);
        Press(Combo);
        // The steps go 1, 2, 3 and round to 1. The fifth would be 2, but 3.1 seconds after the
        // fourth press it starts at 1 again.
        Assert.That(_attacks.Select(static attack => attack.Step), Is.EqualTo(new[] { 1, 2, 3, 1, 1 }));
        Assert.That(_attacks.Zip(_attacks.Skip(1), static (one, next) => next.Time - one.Time), Has.All.GreaterThan(0.3f));
    }

    [Test]
    public void Some_skills_need_nobody()
    {
        // Nobody stands on the stage, though 9 is selected. Blow needs a foe and does nothing, and
        // it must not hold up Whirl.
        Press(Blow);
        Press(Whirl);
        Assert.That(_attacks.Select(static attack => (attack.Skill, attack.Step)), Is.EqualTo(new[] { (Whirl, 1) }));
        Assert.That(_stage.Role.fightControl.isFighting);
    }

    /// <summary>
    /// Ids run from 11 in the order of the points below. The circle of 100 leaves out 12, which is
    /// 120 away, and 15, which is 204 away. The fan takes 12, as its 42 degrees lie within 45 to
    /// one side and 120 within 150. The strip misses only 15, which is 200 ahead.
    /// </summary>
    [TestCase("circle", 9, ExpectedResult = "11 13 14 16 17")]
    [TestCase("circle", 2, ExpectedResult = "11 13")]
    [TestCase("circle", 0, ExpectedResult = "11", Description = "one is always hit")]
    [TestCase("fan", 9, ExpectedResult = "11 12 16 17")]
    [TestCase("strip", 9, ExpectedResult = "11 12 13 14 16 17")]
    [TestCase("strip", 3, ExpectedResult = "11 12 13")]
    public string Shapes_hit_who_stands_in_them(string shape, int most)
    {
        var (role, fight) = (_stage.Role, _stage.Role.fightControl);
        var id = 11L;
        // Ahead, ahead at the left, left, behind, far ahead, and two so near that it does not matter where.
        foreach (var (x, z) in new[] { (60, 0), (90, 80), (0, 90), (-60, 0), (200, 40), (2, 0), (-2, 0) })
            Put(id++, role.currentPoint.X + x, role.currentPoint.Z + z);
        role.direction = 0;
        var middle = new Vector2(role.currentPoint.X, role.currentPoint.Z);
        var hit = shape switch
        {
            "circle" => fight.getAttacksByRange(middle, 100, most, false, fight.attackTypes),
            "fan" => fight.getAttacksByFan(middle, 0, 150, 45, most, false, fight.attackTypes),
            _ => fight.getAttacksByLine(role, 100, 500, most, false, fight.attackTypes),
        };
        return string.Join(' ', hit);
    }

    [TestCase(400)]
    [TestCase(1e18f)]
    public void A_jump_beyond_the_ground_lands_at_its_edge(float far)
    {
        // Looks towards smaller x. From x = 200 a jump of 400 would end at -200, but the ground
        // ends at 0.
        _stage.Role.direction = 180;
        Assert.That(_stage.Role.getJumpTargetPoint(far).X, Is.EqualTo(0).Within(2));
    }

    [Test]
    public void Who_dies_in_mid_jump_comes_down_and_can_jump_again()
    {
        var role = _stage.Role;
        ThingProxy.onPlayerJump(new JumpVO { roleId = role.data!.roleId, targetPoint = new Vector3(600, 0, 500) });
        role.fightControl.actJumpCount();
        role.fightControl.actJumpCount();
        Seconds(0.2f);
        Assert.That(role.isJumping());
        // He dies in the air and must be down 0.1 seconds later, yet he may jump again only after
        // the message with tips1 = 50.
        role.fightUpdate(new ProtoFightInfo { type = FightConst.HP, tips2 = 1 });
        Seconds(0.1f);
        Assert.That((role.isJumping(), role.currentPoint.Y, role.fightControl.canJump()), Is.EqualTo((false, 0f, false)));
        role.fightUpdate(new ProtoFightInfo { type = FightConst.HP, tips1 = 50 });
        Seconds(0.1f);
        Assert.That(role.fightControl.canJump());
    }
}
