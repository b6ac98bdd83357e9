/*
 * Plays the client against a server and interrupts the hero at random. A round puts him at a start
 * with Place, begins a way of moving and then one or two other ways or troubles, waits in
 * ComeToRest, and checks that he stands, obeys and is where the server has him. Each thing begun
 * gets an Errand, and its return value tells whether the earlier errands are given up; one that
 * arrives all the same adds an error. The other tests pin down single cases. Places sent to the
 * server are in metres, a hundredth of the client's units.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>
/// The hero begins any way of moving, and anything may come between at any moment, in a random order that a seed repeats. Afterwards he is
/// as free as before, and his server knows where he is.
/// </summary>
[Fresh]
[Order(0)] // It takes longest, and the others go on beside it.
public class InterruptedWayTests
{
    private const int Village = 1001;
    private const int Wood = 1002;

    // A skill that rushes at its target.
    private const int Rift = 113;

    // Fear, a curse that transforms, and three that hold him where he is.
    private static readonly int[] Spells = [401, 402, 403, 404, 405];

    private static readonly Key[] Keys = [Key.W, Key.A, Key.S, Key.D];

    /// <summary>
    /// What was done, where and for how many frames. Tell prints it after each test, so that a
    /// failed round can be followed step by step.
    /// </summary>
    private readonly List<string> _story = [];
    private readonly List<Errand> _errands = [];
    /// <summary>
    /// The helpers below work on this visitor and on _random, so a test has to set both before it
    /// calls one that needs them.
    /// </summary>
    private Visitor _visitor = null!;
    private Random _random = null!;

    /// <summary>
    /// Looked up anew on each use, because a lost line puts another RolePlayer in his place.
    /// </summary>
    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    /// <summary>
    /// He can be given orders only when his figure is loaded and no change of map is under way.
    /// While a map opens there may be no role at all, and then this is false.
    /// </summary>
    private static bool IsThere => ThingUtil.instance.getRole() is { avatar: not null } role && !role.ac.isDoingAction(AnConst.STATE_CHANGE_MAP) && !GlobalVar.isMapLoading;

    private static bool CanFight => Role.ac.getCanDoAction(AnConst.CAN_FIGHT) && Role.anData!.getBuffCanDo(AnConst.CAN_FIGHT);

    [TearDown]
    public void Tell() => TestContext.Out.WriteLine(string.Join(", ", _story));

    [Test]
    public void Whatever_comes_between_he_stands_and_obeys([Range(1, 3)] int seed)
    {
        _random = new Random(seed);
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("level", 5);
        visitor.PutOn(6001, 6201);
        using var bert = new OtherPlayer(visitor, "Bert");
        // Each says whether the errand before it is given up.
        (string Name, Func<Errand, bool> Do)[] ways =
        [
            ("tap", errand => Walk(errand, Near(800))),
            ("stick", _ => Steer()),
            ("jump", static _ => Jump()),
            ("jump point", static errand => Walk(errand, new Vector3(-2300, 270, 3500))),
            ("rush", Rush),
            ("flight", _ => Fly()),
            ("ride", _ => Ride()),
            ("gathering", Gather),
            ("errand", static errand => Travel(errand)),
            ("scripted walk", WalkByScript),
        ];
        (string Name, Func<Errand, bool> Do)[] troubles =
        [
            ("skill", _ => Strike()),
            ("death", _ => Die()),
            ("spell", _ => Suffer()),
            ("other map", _ => ChangeMap()),
            ("lost line", _ => LoseLine()),
        ];
        // There are ten ways, so 20 rounds begin with each of them twice for every seed.
        for (var round = 0; round < 20; round++)
        {
            var way = ways[round % ways.Length];
            Place(way.Name);
            Begin(way);
            // The first interruption is another way or a trouble, with even chances. It may be the
            // same way again.
            Begin(_random.Next(2) == 0 ? ways[_random.Next(ways.Length)] : troubles[_random.Next(troubles.Length)]);
            // In one round of three something more comes, but only from the first three troubles:
            // skill, death or spell.
            if (_random.Next(3) == 0)
                Begin(troubles[_random.Next(3)]);
            ComeToRest();
            Assert.That(visitor.Errors, Is.Empty);
            CheckGround();
            // Asked before and after the tap and the stick, since those movements must reach the
            // server too.
            CheckServer(bert);
            CheckTap();
            CheckStick();
            CheckServer(bert);
            CheckRide();
        }
    }

    /// <summary>Whom he rushes at may fall before he strikes.</summary>
    [Test]
    public void After_a_rush_without_a_blow_his_horse_carries_him()
    {
        // Near draws its goal from _random, so even this single case needs one, with a fixed seed.
        _random = new Random(1);
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("level", 5);
        visitor.PutOn(6001);
        Place("rush");
        // Rush returns false without doing anything if he can't fight or is not on the ground, and
        // then the rest would prove nothing.
        Assert.That(Rush(new Errand(this, "rush")));
        ComeToRest();
        CheckRide();
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>The stick has told where it would lead, and the blow ends that.</summary>
    [Test]
    public void Who_strikes_as_he_steers_is_where_he_stands()
    {
        const int Frost = 123;
        using var visitor = new Visitor();
        visitor.Play("Anna", career: 2);
        Visitor.Master("level", 5);
        using var bert = new OtherPlayer(visitor, "Bert");
        // The blow falls 1, 2 and 3 frames after the key goes down, to catch the moments before
        // and after the client has told the server of the steering.
        for (var frames = 1; frames < 4; frames++)
        {
            // It rests a while.
            visitor.Frames(600);
            Input.SetKey(Key.D, true);
            visitor.Frames(frames);
            MsgUtil.callFunc("USE_SKILL_KESTAL", $"{Frost}");
            visitor.Frames(2);
            Input.SetKey(Key.D, false);
            // Makes sure that the blow really took hold while the key was down, or the comparison
            // below would show nothing.
            Assert.That(Role.ac.getCanDoAction(AnConst.CAN_JOY_MOVE), Is.False, "it holds her");
            visitor.Frames(60);
            Assert.That(WayStage.Distance(bert.FindVisitor(visitor, 0, 0), Role.currentPoint), Is.LessThan(5), $"after {frames} frames");
        }
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void An_order_given_as_a_map_opens_is_the_last_one()
    {
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        Place("errand");
        var errand = new Errand(this, "errand");
        Travel(errand);
        // The first moment at which he can take an order on the new map, while the errand from the
        // old one may still want to lead him on.
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == Wood && IsThere);
        // Has to come before the new order, so that the old errand is reported if it arrives after
        // all.
        errand.IsGivenUp = true;
        var goal = Role.currentPoint + new Vector3(300, 0, 0);
        Role.moveTo(goal, null);
        visitor.Frames(100);
        Assert.That(WayStage.Distance(Role.currentPoint, goal), Is.LessThan(12));
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>As somebody who sits behind a friend, for example.</summary>
    [Test]
    public void Who_is_taken_to_another_map_in_fear_runs_about_there()
    {
        const int Fear = 401;
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        // Lasts a minute, so that the fear is still on him when the other map has opened.
        Visitor.Master("spell", Fear, 60_000);
        visitor.Until(static () => Role.ac.isDoingAction(AnConst.STATE_KONGJU));
        Visitor.Master("place", Wood, -80, 0);
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == Wood && IsThere);
        var arrival = Role.currentPoint;
        // Nobody gives him an order here, so only the fear can move him.
        visitor.Until(() => Role.currentPoint != arrival);
        visitor.Frames(150);
        Assert.That(WayStage.Distance(Role.currentPoint, arrival), Is.LessThan(300));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_is_taken_to_another_map_from_a_ship_arrives_where_the_server_has_him()
    {
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        Role.jumpTo(new SceneObject("ship") { Position = Role.root!.Position + new Vector3(2, 1, 0) }, 0, 400, 1100, -1, false, false, true, AnConst.STAND);
        // He has to hang on the ship before the map changes, for that is the case in question.
        visitor.Until(static () => Role.root!.Parent?.Name == "ship");
        Visitor.Master("place", Wood, -80, 0);
        visitor.Until(static () => PlayerData.getInstance().data.scene_id == Wood && IsThere);
        // The server was told -80 metres, which is -8000 here.
        Assert.That(WayStage.Distance(Role.currentPoint, new Vector3(-8000, 0, 0)), Is.LessThan(300));
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>A server may introduce him on each map anew, and take for granted that he keeps his spells.</summary>
    [Test]
    public void Told_anew_who_he_is_he_still_gets_over_his_fear()
    {
        const int Fear = 401;
        using var visitor = _visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Master("spell", Fear, 1500);
        visitor.Until(static () => Role.ac.isDoingAction(AnConst.STATE_KONGJU));
        var (known, place) = (Role.usData!, Role.currentPoint);
        // Repeats what he is already, with nothing about spells, while the fear is running. The
        // client must neither forget the fear's end nor stay bound by it.
        PlayerData.getInstance().readFrom(ProtobufNet.Serialize(new Proto80400101
        {
            role_id = known.roleId, name = known.nickname, career = known.career, sex = known.gender, level = known.lvl, scene_id = known.scene_id, speed = known.spd,
            blood = known.hp, max_blood = known.maxHp, coord = new ProtoCoord { pixel_x = (int)place.X, pixel_y = (int)place.Y, pixel_z = (int)place.Z },
        }));
        visitor.Until(static () => !Role.ac.isDoingAction(AnConst.STATE_KONGJU) && Role.ac.getCanDoAction(AnConst.CAN_MOVE), 5);
        Assert.That(visitor.Errors, Is.Empty);
    }

    private void Begin((string Name, Func<Errand, bool> Do) way)
    {
        var errand = new Errand(this, way.Name);
        _story.Add($"{way.Name} at {(int)Role.currentPoint.X} {(int)Role.currentPoint.Z}");
        // The earlier errands are marked before the new one joins the list, so it does not mark
        // itself. A tap followed by a skill that takes hold, for example, must not arrive any
        // more.
        if (way.Do(errand))
            _errands.ForEach(static earlier => earlier.IsGivenUp = true);
        _errands.Add(errand);
        // Between 1 and 69 frames, so that the next thing can fall into the start, the middle or
        // the end of this one.
        var frames = _random.Next(1, 70);
        _story.Add($"{frames} frames");
        _visitor.Frames(frames);
        _visitor.Until(static () => IsThere);
    }

    // ---- ways of moving

    /// <summary>Where each way can begin.</summary>
    private void Place(string way)
    {
        _story.Clear();
        _errands.Clear();
        var (x, z) = way switch
        {
            "gathering" => (-17, -41),
            "errand" => (46, 8),
            _ => (-17, 24),
        };
        Visitor.Master("place", Village, x, z);
        // The order is in metres and currentPoint in hundredths of them: (-17, 24) is reached at
        // (-1700, 2400).
        _visitor.Until(() => IsThere && WayStage.Distance(Role.currentPoint, new Vector3(x, 0, z) * 100) < 10);
        _visitor.Frames(60);
    }

    private Vector3 Near(int reach)
    {
        for (var tries = 0; tries < 2000; tries++)
        {
            var goal = Role.currentPoint + new Vector3(_random.Next(-reach, reach), 0, _random.Next(-reach, reach));
            // A goal counts if it is more than a metre off, has ground under it and can be
            // reached. The way must also keep 200 clear of exits and jump points, unless he
            // already stands that near to one, or he would end up somewhere else than at the goal.
            if (Vector3.Distance(goal, Role.currentPoint) > 100 && SmallWorld.Map.getCellByPos(goal, 500, -1) is { } ground
                && SmallWorld.Map.findPath(Role.currentPoint, ground.setpos) is { Count: > 1 } way && !LeadsAway(way))
            {
                return ground.setpos;
            }
        }
        // Fails here with a clear reason, rather than later through an order that could not be
        // obeyed.
        throw new AssertionException($"No way leads away from {Role.currentPoint}.");
    }

    /// <summary>It comes to an exit or a jump point.</summary>
    private static bool LeadsAway(List<Vector3> way) => ThingUtil.instance.getAllThings().Values
        .Where(static thing => thing is JumpPlayer or ExitPlayer && WayStage.Distance(thing.currentPoint, Role.currentPoint) > 200)
        .Any(thing => way.Zip(way.Skip(1)).Any(piece => Enumerable.Range(0, 11).Any(tenth => WayStage.Distance(Vector3.Lerp(piece.First, piece.Second, tenth / 10f), thing.currentPoint) < 200)));

    private static bool Walk(Errand errand, Vector3 goal)
    {
        // Who can't walk now sets off later, and ends first what he does.
        var isFree = Role.ac.getCanDoAction(AnConst.CAN_MOVE);
        // True only if he could walk at once and a way was found. Otherwise the earlier errand may
        // still be carried out, and that is no error.
        return Role.moveTo(goal, errand) != Vector3.Zero && isFree;
    }

    private bool Steer()
    {
        // The key stays down after this method, so that the next trouble meets him while he
        // steers. ComeToRest lets it go.
        Input.SetKey(Keys[_random.Next(Keys.Length)], true);
        _visitor.Frames(10);
        return Role.ac.isDoingAction(AnConst.STATE_JOY_MOVE);
    }

    private static bool Jump()
    {
        // Read before the click, because the jump itself changes the answer.
        var isFree = Role.fightControl.canJump();
        MsgUtil.callFunc("PLAYER_JUMP_CLICK");
        return isFree;
    }

    private bool Rush(Errand errand)
    {
        if (!CanFight || !IsOnGround)
            return false;
        var goal = Near(500);
        Role.fightControl.curSkill = Rift;
        Role.rushTo(goal, 0, errand, true);
        return true;
    }

    private bool Fly()
    {
        _visitor.Press(Key.F);
        // Taking off or landing does not cancel where he was going, so the earlier errands stay
        // valid. Ride does the same.
        return false;
    }

    private bool Ride()
    {
        _visitor.Press(Key.R);
        return false;
    }

    private static bool Gather(Errand errand)
    {
        var plant = ThingUtil.instance.getAllThings().Values.Where(static thing => thing.data is MonsterData { isCollect: true, hp: > 0 })
            .MinBy(static thing => Vector3.Distance(thing.currentPoint, Role.currentPoint));
        // MinBy gives null when no living plant is left, and then nothing has been begun.
        return plant != null && Walk(errand, plant.currentPoint);
    }

    private static bool Travel(Errand errand)
    {
        var isFree = IsOnGround && Role.ac.getCanDoAction(AnConst.CAN_MOVE);
        WorldMapUtil.moveTo(PlayerData.getInstance().data.scene_id == Village ? Wood : Village, 0, 0, 0, 0, 0, errand, 0);
        return isFree;
    }

    private bool WalkByScript(Errand errand)
    {
        if (!IsOnGround || !Role.ac.getCanDoAction(AnConst.CAN_MOVE))
            return false;
        // walking takes only the path, so the errand for his arrival is set by hand first.
        Role.actionVo = errand;
        Role.walking(SmallWorld.Map.findPath(Role.currentPoint, Near(600)));
        return true;
    }

    private static bool IsOnGround => SmallWorld.Map.getCellByPos(Role.currentPoint, 500, -1) != null && !Role.isJumping() && !Role.isFlighting();

    // ---- what comes between

    private static bool Strike()
    {
        // What waits until he has landed still waits.
        var isFree = Role.ac.getCanDoAction(AnConst.CAN_MOVE);
        MsgUtil.callFunc("USE_SKILL_KESTAL", "110");
        return isFree;
    }

    private bool Die()
    {
        Visitor.Master("harm", 100_000);
        // Waits for the death to reach the client, so that what comes next really meets a dead
        // hero.
        _visitor.Until(static () => Role.data!.isDead);
        return true;
    }

    private bool Suffer()
    {
        // Leaves before the wait below, which ends only when the spell has reached him.
        if (Role.data!.isDead)
            return false;
        var spell = Spells[_random.Next(Spells.Length)];
        _story.Add($"{spell}");
        Visitor.Master("spell", spell, 800);
        _visitor.Until(() => Role.anData!.buffDataList.Exists(buff => buff.buffId == spell));
        // A spell ends the errand only if it forbids walking and he could otherwise walk at once.
        // If he was busy anyway, the errand may still go on later.
        return !Role.anData!.getBuffCanDo(AnConst.CAN_MOVE) && Role.ac.getCanDoAction(AnConst.CAN_MOVE);
    }

    private bool ChangeMap()
    {
        var map = PlayerData.getInstance().data.scene_id == Village ? Wood : Village;
        Visitor.Master("place", map, 0, -6);
        // Waits only for the new map's number. Begin waits afterwards until he is there.
        _visitor.Until(() => PlayerData.getInstance().data.scene_id == map);
        return true;
    }

    private bool LoseLine()
    {
        var before = Role;
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).close();
        // Just after the close the old role still counts as there, so a different one has to
        // appear.
        _visitor.Until(() => IsThere && Role != before);
        return true;
    }

    // ---- afterwards

    private void ComeToRest()
    {
        foreach (var key in Keys)
            Input.SetKey(key, false);
        var (rest, frames, last) = (0, 0, Vector3.Zero);
        _visitor.Until(() =>
        {
            if (!IsThere)
                return false;
            // Asks for revival at the 50th look that finds him dead and again at the 150th, the
            // 250th and so on, in case one request has no effect.
            if (Role.data!.isDead && ++frames % 100 == 50)
                Visitor.Run("require('server').send(10400203, { relive = 1 })");
            // Counts looks in a row at which he is alive, without spells and on the same spot.
            // Anything else sets it back to 0, so a short stop between two movements is not taken
            // for rest.
            rest = Role.currentPoint == last && !Role.data.isDead && Role.anData!.buffDataList.Count == 0 ? rest + 1 : 0;
            last = Role.currentPoint;
            return rest > 70;
        }, 60);
    }

    private void CheckGround()
    {
        Assert.That(SmallWorld.Map.getCellByPos(Role.currentPoint, 500, -1), Is.Not.Null, $"stands at {Role.currentPoint}");
        Assert.That(Role.root!.Position.Y, Is.EqualTo(Role.getGroundY()).Within(0.1f), "stands on the ground");
        // Standing still is not enough: no length of way may be left either, or he would set off
        // again.
        Assert.That((Role.curAction, Role.getMoveingLength()), Is.EqualTo((AnConst.STAND, 0f)), "stands");
    }

    /// <summary>Another player comes, and is told where he stands.</summary>
    private void CheckServer(OtherPlayer other)
    {
        // Whole metres, some of which may lie within a rock.
        var (x, z) = (from east in Enumerable.Range(-3, 7)
                      from north in Enumerable.Range(-3, 7)
                      let metres = (X: east + (int)(Role.currentPoint.X / 100), Z: north + (int)(Role.currentPoint.Z / 100))
                      where SmallWorld.Map.getCellByPos(new Vector3(metres.X * 100, Role.currentPoint.Y, metres.Z * 100), 500, -1) != null
                      select metres).First();
        // Bert is sent to the first whole metre with ground in a square of seven by seven around
        // him, and hears there from the server where he is.
        var place = other.FindVisitor(_visitor, x, z);
        Assert.That(WayStage.Distance(place, Role.currentPoint), Is.LessThan(30), $"his server has him at {place}, and he stands at {Role.currentPoint}");
    }

    private void CheckTap()
    {
        var goal = Near(400);
        _story.Add($"a tap at {goal}");
        var arrival = new Errand(this, "last tap");
        Assert.That(Walk(arrival, goal), Is.True, "obeys");
        // Marked while he is still on his way, so that an old errand which takes over the tap is
        // reported.
        _errands.ForEach(static earlier => earlier.IsGivenUp = true);
        _visitor.Until(() => arrival.IsDone);
        // Waits on after the arrival, for an old order might still draw him away from the goal.
        _visitor.Frames(60);
        Assert.That(WayStage.Distance(Role.currentPoint, goal), Is.LessThan(12), "stays there");
    }

    private void CheckStick()
    {
        var start = Role.currentPoint;
        // Tries the directions in turn until he is more than 50 from the start, as a rock may
        // block some of them.
        foreach (var key in Keys)
        {
            Input.SetKey(key, true);
            _visitor.Frames(20);
            Input.SetKey(key, false);
            _visitor.Frames(2);
            // Perhaps through the gate.
            if (!IsThere || Vector3.Distance(Role.currentPoint, start) > 50)
                break;
        }
        // IsThere is asked first, because there may be no role to measure while a map opens.
        // Having left the map also counts as steered.
        Assert.That(!IsThere || Vector3.Distance(Role.currentPoint, start) > 50, "is steered");
        // Perhaps onto a jump point.
        ComeToRest();
    }

    /// <summary>On his horse and off it, or the other way round.</summary>
    private void CheckRide()
    {
        for (var i = 0; i < 2; i++)
        {
            // A mount_id of 0 means that he is on foot, so the key should seat him. The second
            // turn undoes the first, and he ends as he began.
            var isToSit = PlayerData.getInstance().data.mount_id == 0;
            _visitor.Press(Key.R);
            // Compares twice: whether he hangs on the saddle must equal whether he should. On the
            // way down it waits for the parent to be something else.
            _visitor.Until(() => Role.avatar!.Parent!.Name == "Saddle" == isToSit);
            // Sooner it would be a double click.
            _visitor.Frames(20);
        }
    }

    /// <summary>
    /// Handed to an order as what to do on arrival. It marks itself done, and if it was given up
    /// before, it adds to the visitor's errors, which the tests expect to be empty.
    /// </summary>
    private sealed class Errand(InterruptedWayTests test, string name) : ArriveActionVo
    {
        public bool IsDone { get; private set; }

        /// <summary>Something else has taken its place.</summary>
        public bool IsGivenUp { get; set; }

        public override void exce(RolePlayer? actor)
        {
            IsDone = true;
            if (IsGivenUp)
                test._visitor.Errors.Add($"goes on with the old {name}");
        }
    }
}
