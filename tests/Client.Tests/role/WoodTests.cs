/*
 * Plays fights, spells, death and gathering in the wood against the server and checks how the own
 * role's pose and orders hold up. Begin logs in and has the master set level and place; tests then
 * press skills by message, key, button or tap and wait for the answer in frames. Because the
 * server answers later, a test waits until a spell, a blow or a flinch has arrived before it
 * disturbs it. Most checks come down to the same rule: whatever cuts an action short, the role
 * stands again and obeys the next order.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Fights in the wood as a player has them, with the real server.</summary>
[Fresh]
public class WoodTests
{
    private const int Wood = 1002;
    private const int GoblinKind = 3001;
    private const int Moonleaf = 5003;

    private static PlayerData Me => PlayerData.getInstance();

    /// <summary>
    /// Looked up anew at each use; null when the chosen id belongs to nobody here or to something
    /// that is no AnimalPlayer.
    /// </summary>
    private static AnimalPlayer? Target => ThingUtil.instance.getThingById(Me.selectedId) as AnimalPlayer;

    private static RolePlayer Begin(Visitor visitor, int career, int level, int x, int z)
    {
        visitor.Play("Anna", career);
        Visitor.Master("level", level);
        Visitor.Master("place", Wood, x, z);
        // x and z are metres, hence the factor 100. He is ready once his body is loaded and he is
        // within 3 m of the place; orders given earlier would start from the old one.
        visitor.Until(() => ThingUtil.instance.getRole() is { avatar: not null } role && Vector2.Distance(new Vector2(role.currentPoint.X, role.currentPoint.Z), new Vector2(x, z) * 100) < 300);
        visitor.Frames(20);
        return ThingUtil.instance.getRole()!;
    }

    private static void Press(int skill) => MsgUtil.callFunc("USE_SKILL_KESTAL", $"{skill}");

    /// <summary>
    /// The ids are copied first, so the things may change while the list is walked. Fallen goblins
    /// are included until they are taken away.
    /// </summary>
    private static IEnumerable<AnimalPlayer> Goblins => ThingUtil.instance.getThingIds().ToArray().Select(ThingUtil.instance.getThingById).OfType<AnimalPlayer>().Where(static thing => thing.data!.objId == GoblinKind);

    [TestCase(1)]
    [TestCase(2)]
    [TestCase(3)]
    public void A_hero_fights_a_group_until_it_lies_there(int career)
    {
        using var visitor = new Visitor();
        var role = Begin(visitor, career, 5, -33, 36);
        // The first skill is 110, 210 or 310 by career. The fallen are kept as a set of ids, since
        // one body is seen in many rounds and later disappears.
        var (first, fallen) = ((career * 10) + 100, new HashSet<long>());
        // Three strokes of the first skill and then the four others, over and over, so that
        // resting skills are pressed too.
        int[] skills = [first, first, first, first + 1, first + 2, first + 3, first + 4];
        for (var presses = 0; fallen.Count < 6; presses++)
        {
            // 400 presses of 12 frames each are the limit, so a fight that gets nowhere fails
            // instead of running on.
            Assert.That(presses, Is.LessThan(400), $"{fallen.Count} lie there");
            // Asked before the press, for the press itself changes the answer.
            var (skill, isFree) = (skills[presses % skills.Length], !role.fightControl.isFighting && role.ac.getCanDoAction(AnConst.CAN_FIGHT));
            var isNear = Target is { anData.hp: > 0 } target && Vector3.Distance(role.currentPoint, target.currentPoint) < 100;
            Press(skill);
            if (isFree && isNear && skill == first)
                Assert.That((role.fightControl.isFighting, role.curAction), Is.Not.EqualTo((true, AnConst.STAND)), "the move begins at once, before the server knows");
            visitor.Frames(12);
            fallen.UnionWith(Goblins.Where(static goblin => goblin.anData!.hp <= 0).Select(static goblin => goblin.data!.roleId));
        }
        Assert.That(role.anData!.hp, Is.Positive);
        visitor.Frames(400);
        Assert.That(Goblins.Any(goblin => fallen.Contains(goblin.data!.roleId)), Is.False, "the dead are taken away");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Whose_next_skill_still_rests_lowers_his_weapon()
    {
        const int CirclingBlades = 111;
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -80, 0);
        Press(CirclingBlades);
        visitor.Frames(10);
        Assert.That(role.fightControl.isFighting);
        // Pressed again during the first blow, so that the skill waits as the next one while it
        // still rests.
        Press(CirclingBlades);
        visitor.Until(() => !role.fightControl.isFighting);
        // Two frames after the blow he must stand, and not hold the pose in wait for the resting
        // skill.
        visitor.Frames(2);
        Assert.That(role.curAction, Is.EqualTo(AnConst.STAND));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_can_not_strike_hears_that_a_spell_holds_him_and_not_that_nobody_is_there()
    {
        const int Fear = 401;
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -80, 0);
        Visitor.Master("spell", Fear, 5000);
        // The spell is on him when it shows in his list; a key pressed before that would be an
        // ordinary stroke.
        visitor.Until(() => role.anData!.buffDataList.Count > 0);
        visitor.Press(Key.Space);
        visitor.See("A spell holds you");
        Assert.That(visitor.Find("There is nobody"), Is.Null);
    }

    [Test]
    public void Who_flinches_stands_again_also_when_a_fight_begins_meanwhile()
    {
        const int Stunned = 404;
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -80, 0);
        Visitor.Master("spell", Stunned, 60_000);
        visitor.Until(() => role.anData!.buffDataList.Count > 0);
        // Early, middle and late moments, as the flinch may be playing or nearly over when the
        // fight begins.
        foreach (var frames in new[] { 5, 15, 25 })
        {
            Visitor.Master("harm", 1);
            visitor.Until(() => role.curAction == AnConst.INJURY);
            visitor.Frames(frames);
            // Given to the role directly, ready and then not ready at once, so that the moment is
            // exact and does not hang on the server.
            foreach (var isReady in new[] { 1, 0 })
                role.fightUpdate(new ProtoFightInfo { type = FightConst.FIGHT_STATE, value = isReady });
            visitor.Frames(100);
            Assert.That(role.curAction, Is.EqualTo(AnConst.STAND), $"after {frames} frames");
        }
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_is_transformed_in_a_flinch_stands_again()
    {
        const int Stunned = 404;
        const int Transformed = 402;
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -80, 0);
        Visitor.Master("spell", Stunned, 60_000);
        visitor.Until(() => role.anData!.buffDataList.Count > 0);
        var stuck = new List<int>();
        // Tries frames 1, 4, 7 and on to 22. Moments that leave him in another pose are gathered,
        // so that one run shows which they are.
        for (var frames = 1; frames < 25; frames += 3)
        {
            Visitor.Master("harm", 1);
            visitor.Until(() => role.curAction == AnConst.INJURY);
            visitor.Frames(frames);
            Visitor.Master("spell", Transformed, 3000);
            visitor.Frames(100);
            if (role.curAction != AnConst.STAND)
                stuck.Add(frames);
            visitor.Frames(100);
            // Puts him back on his feet, so that a try that got stuck does not spoil the ones
            // after it.
            role.forceUpdate(AnConst.STAND, true, -1, 0, false, -1, 0);
        }
        Assert.That(stuck, Is.Empty);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Scripts_end_a_blow_before_its_time()
    {
        const int CirclingBlades = 111;
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -80, 0);
        Press(CirclingBlades);
        visitor.Frames(10);
        // Makes sure that a blow is under way; otherwise the check after endAction would pass by
        // itself.
        Assert.That(role.curAction, Is.Not.EqualTo(AnConst.STAND));
        role.fightControl.endAction();
        // Checked without a frame in between: the call itself has to bring the standing pose.
        Assert.That(role.curAction, Is.EqualTo(AnConst.STAND));
    }

    [Test]
    public void Who_holds_the_button_strikes_on()
    {
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -33, 36);
        var blows = new List<int>();
        // Keeps the step of the combo for every blow that is struck.
        MsgUtil.addEventListener("PLAYER_ATTACK", attack => blows.Add(((AttackVO)attack!).skillData.attack_step));
        var button = visitor.See("Space");
        // From the middle of the button to the UI's world and on to the screen, so the test holds
        // wherever the button is laid out.
        var place = UiRoot.Camera!.WorldToScreen(button.Object.ToWorld(new Vector3(button.LocalRect.Center, 0)));
        Input.MovePointer(new Vector2(place.X, place.Y));
        Input.SetMouseButton(0, true);
        // Five blows without letting go are more than one round of the three steps, so the combo
        // must start again as well.
        visitor.Until(() => blows.Count >= 5);
        Assert.That(blows.Distinct(), Is.EquivalentTo(new[] { 1, 2, 3 }), "all of the combo");
        Input.SetMouseButton(0, false);
        visitor.Frames(60);
        // The last press may have sent him to the next goblin.
        visitor.Until(() => role.getMoveingLength() == 0 && !role.fightControl.isFighting);
        visitor.Frames(10);
        // Counted once he neither walks nor fights; from here on any further blow would come from
        // a button that is no longer held.
        var count = blows.Count;
        visitor.Frames(100);
        Assert.That(blows, Has.Count.EqualTo(count));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_is_sent_away_in_the_midst_of_a_blow_goes_whatever_he_was_to_strike_next()
    {
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 5, -33, 36);
        foreach (var goal in new[] { new Vector3(-4200, 0, 3300), new Vector3(-3100, 0, 3070), new Vector3(-4200, 0, 3300) })
        {
            // The condition itself presses and lets 10 frames pass, so pressing is repeated until
            // a blow is under way, even if he first has to walk to a goblin.
            visitor.Until(() =>
            {
                Press(110);
                visitor.Frames(10);
                return role.fightControl.isFighting;
            });
            // Leaves a next stroke waiting, which the order to walk has to outweigh.
            Press(110);
            role.moveTo(goal, null);
            visitor.Until(() => WayStage.Distance(role.currentPoint, goal) < 30, 10);
        }
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_falls_to_the_master_of_the_wood_stands_up_in_safety()
    {
        using var visitor = new Visitor();
        // On level 1 he is placed there and does nothing; the test waits for him to be struck
        // down.
        var role = Begin(visitor, 2, 1, 74, 17);
        visitor.See("You have fallen", 90);
        Assert.That(role.curAction, Is.EqualTo(AnConst.DEATH));
        visitor.Click("Wake in safety");
        visitor.Until(() => role.anData!.hp > 0);
        visitor.Frames(50);
        Assert.That(role.curAction, Is.EqualTo(AnConst.STAND));
        Assert.That(visitor.Find("You have fallen"), Is.Null);
        var start = role.currentPoint;
        role.moveTo(start + new Vector3(300, 0, 0), null);
        visitor.Frames(100);
        // He was sent 300 units away; 250 prove that he walks, with room for the time he needs.
        Assert.That(Vector3.Distance(role.currentPoint, start), Is.GreaterThan(250), "and can walk");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_herb_is_gathered_and_who_dies_before_he_is_seen_lies_there()
    {
        using var visitor = new Visitor();
        var role = Begin(visitor, 1, 1, -58, -31);
        var herb = ThingUtil.instance.getThingIds().ToArray().Select(ThingUtil.instance.getThingById).Where(static thing => thing?.data is MonsterData { isCollect: true })
            .MinBy(thing => Vector3.Distance(thing!.currentPoint, role.currentPoint))!;
        visitor.Until(() => herb.avatar != null);
        // The shown place is already in metres, so nothing is divided; 0.3 m above it the tap
        // meets the plant and not the ground.
        var screen = GlobalVar.gameWorld!.main_camera!.WorldToScreen(herb.currentShowPoint + new Vector3(0, 0.3f, 0));
        Input.Click(new Vector2(screen.X, screen.Y));
        // Asks the script's pack itself, which fills after the walk and the gathering are done.
        visitor.Until(static () => LuaManager.getInstance().lua!.Run($"return require('pack').amount({Moonleaf}) > 0") is [true]);

        const long Late = 77;
        var place = role.currentPoint;
        // Put into the client directly and told in the same breath that he has no life left,
        // before his body is loaded. When the body comes, it must take the pose of the dead.
        var goblin = ThingUtil.instance.addAnimal(new MonsterData(Late, GoblinKind) { kind = AnKind.MONSTER, hp = 50, maxHp = 50, px = place.X + 100, py = place.Y, pz = place.Z });
        ((AnimalPlayer)goblin).fightUpdate(new ProtoFightInfo { type = FightConst.HP, tips2 = 1 });
        visitor.Until(() => goblin.avatar != null);
        visitor.Frames(30);
        Assert.That(((AnimalPlayer)goblin).curAction, Is.EqualTo(AnConst.DEATH));
        Assert.That(visitor.Errors, Is.Empty);
    }
}
