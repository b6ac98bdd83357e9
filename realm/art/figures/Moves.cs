/*
 * Holds the motions of humanoids as code and gathers them into animator controllers. Controller
 * first makes the stance of the weapon with Ready; attacks, injury, rush and the fighting walk
 * build on that pose, so changing it changes them all. Loops are functions of a part from 0 to 1,
 * made of whole waves so that the end meets the beginning, while single actions run through timed
 * key poses. Walks and runs come from a Gait by way of Walking, Step, Foot and Hand. State turns
 * each Move into a clip and ties it to its action numbers.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// How humanoids move. <see cref="Controller"/> gathers the motions of a weapon under the values of "action" that the client
/// sends; the numbers above 100 are ours, for skills and jumps in the tables.
/// </summary>
public static class Moves
{
    /// <summary>In metres a second, about as in the table of careers.</summary>
    private const float HeroSpeed = 4.8f;

    /// <summary>
    /// Used for both ways of walking of Weapon.Claws, so the speed given to Controller has no
    /// effect for that weapon.
    /// </summary>
    private const float GoblinSpeed = 2.6f;
    /// <summary>
    /// Added to an action for its fighting form: 0 becomes 4000 for waiting and 1 becomes 4001 for
    /// walking.
    /// </summary>
    private const int Fight = 4000;
    /// <summary>
    /// Sitting answers to this base with 0 and 1 added, each with and without Fight: 20000, 20001,
    /// 24000 and 24001. Shared gives four more numbers in the same way.
    /// </summary>
    private const int Mounted = 20000;
    private const int Shared = 40000;
    private const int Swimming = 50000;

    /// <summary>
    /// A new weapon needs its own arm in both Ready and Attacks. Without one it falls to their last
    /// arm, which gives the hunched stance and the sword blows.
    /// </summary>
    public enum Weapon
    {
        Sword = 1,
        Staff = 2,
        Bow = 3,
        Claws = 4,
    }

    /// <param name="speed">How fast the body will move while it runs, in metres a second, so that its feet don't slip.</param>
    public static AnimatorController Controller(string name, Weapon weapon, Sex sex = Sex.Male, float speed = HeroSpeed)
    {
        // Must come first, since the moves for fighting start from this pose and return to it.
        var ready = Ready(weapon);
        // Three moves are expected, in the order of the actions 2, 102 and 103; a shorter array
        // would fail below.
        var attacks = Attacks(weapon, ready);
        var sit = Sit().ToClip();
        // Kept as a Move and not just as a clip, because the greeting starts and ends in its first
        // posture.
        var wait = Wait(sex, weapon);
        var isBeast = weapon == Weapon.Claws;
        // State names and action numbers are two separate keys: beasts have their prowl and others
        // their run under the same name "walk" and action 1. The state "dead" is built by hand,
        // since it has to hold its last posture.
        return new AnimatorController(
            name,
            State("wait", wait, 0),
            State("walk", isBeast ? Prowl() : Run(speed), 1),
            State("attack", attacks[0], 2),
            State("injury", Injury(ready), 3),
            new AnimatorState("dead", Die().ToClip(), 4) { Holds = true, BlendSeconds = 0.1f },
            State("jump", Jump(), 5),
            State("rush", Rush(ready), 6),
            State("collect", Collect(), 7),
            State("float", Float(), 8),
            State("sprint", Sprint(), 10),
            State("blown", Blown(), 35),
            State("attack2", attacks[1], 102),
            State("attack3", attacks[2], 103),
            State("jump_start", JumpStart(), 111),
            State("jump_loop", JumpLoop(), 112),
            State("jump_down", JumpDown(), 113),
            State("stroll", Stroll(), 120),
            State("wave", Greet(wait.PoseAt(0)), 121),
            State("fight_wait", FightWait(ready), Fight),
            State("fight_walk", FightRun(ready, isBeast ? GoblinSpeed : speed), Fight + 1),
            new AnimatorState("sit", sit, Mounted, Mounted + 1, Mounted + Fight, Mounted + Fight + 1, Shared, Shared + 1, Shared + Fight, Shared + Fight + 1),
            State("swim_wait", Tread(), Swimming, 30009),
            State("swim", Swim(), Swimming + 1, Swimming + 2));
    }

    /// <summary>Runs and does nothing else.</summary>
    public static AnimatorController Runner(string name) => new(name, State("walk", Run(HeroSpeed), 0));

    /// <summary>
    /// Loops blend in slowly, over 0.2 seconds; single actions take 0.08, so that a blow is not
    /// blurred away at its start.
    /// </summary>
    private static AnimatorState State(string name, Move move, params int[] actions) =>
        new(name, move.ToClip(), actions) { BlendSeconds = move.Loops ? 0.2f : 0.08f };

    /// <summary>
    /// One full sine wave for each whole step of part. A loop closes only if part is multiplied by
    /// a whole number, as in Wave(part * 2). The offset shifts the wave in parts of a turn: with
    /// 0.25 it starts at its peak.
    /// </summary>
    private static float Wave(float part, float offset = 0) => MathF.Sin((part + offset) * MathF.Tau);

    /// <summary>
    /// Soft step from 0 to 1, clamped outside. Bounds beyond 0 and 1 cut off the slow ends of the
    /// curve, which Foot uses.
    /// </summary>
    private static float Ease(float from, float to, float value)
    {
        var part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - (2 * part));
    }

    /// <summary>0, but 1 for a moment around a time.</summary>
    private static float Blink(float part, float at, float width) => MathF.Max(1 - (MathF.Abs(part - at) / width), 0) * 1.6f;

    // ---- standing

    private static Move Wait(Sex sex, Weapon weapon) => new("wait", 4, true, part =>
    {
        // Two breaths and one sway in the 4 seconds. The head looks aside by 10 degrees from about
        // 1.2 to 2.6 seconds: one Ease brings it there and the other takes it back. Each Blink
        // lasts about 0.18 seconds from first to last movement and peaks at 1.6, so its value
        // stays at 1 or more for over a third of that time.
        var (breath, sway) = (Wave(part * 2), Wave(part));
        // The expression makes a copy, so the assignments further down do not touch Pose.Standing.
        var pose = Pose.Standing with
        {
            Hips = new Vector3(sway * 0.008f, -0.008f + (breath * 0.004f), 0),
            HipsTurn = new Vector3(0, 0, sway * 1.2f),
            Spine = new Vector3(-1 + breath, 0, -sway),
            Chest = new Vector3(1 + (breath * 1.5f), sway * 2, 0),
            Head = new Vector3(-1 - breath, 10 * Ease(0.3f, 0.38f, part) * (1 - Ease(0.55f, 0.65f, part)), sway),
            RightHand = new Vector3(0.14f, -0.38f + (breath * 0.004f), 0.05f),
            LeftHand = new Vector3(0.14f, -0.38f + (breath * 0.004f), 0.03f),
            RightAim = new Vector3(-0.1f, -0.55f, 0.85f),
            Eyes = new Vector3(Blink(part, 0.28f, 0.022f) + Blink(part, 0.7f, 0.022f), 0, 0),
        };
        // Changes the common pose: the left hand rests near the hip, the feet stand closer and the
        // hips shift and tilt to one side. Adding to HipsTurn.Z and Hips.X keeps the sway from
        // above.
        if (sex == Sex.Female)
        {
            pose.LeftHand = new Vector3(0.075f, -0.225f, 0.035f);
            pose.LeftElbow = new Vector3(1, 0, -0.35f);
            pose.RightFoot.X = pose.LeftFoot.X = -0.01f;
            pose.HipsTurn.Z += 3;
            pose.Hips.X += 0.012f;
        }
        // Comes after the part for women and sets just the right arm, so a woman with a staff
        // keeps her left hand at the hip.
        if (weapon == Weapon.Staff)
        {
            // It stands beside the foot like a walking stick.
            pose.RightHand = new Vector3(0.2f, -0.2f + (breath * 0.003f), 0.17f);
            pose.RightElbow = new Vector3(1, -0.7f, -0.6f);
            pose.RightAim = new Vector3(0.04f, 1, 0.06f);
        }
        // Hunched adds to what is there, so it has to come last; the values set above would
        // otherwise wipe it out.
        return weapon == Weapon.Claws ? Hunched(pose) : pose;
    });

    /// <summary>
    /// Spine and chest bend forwards by 30 degrees together and the head bends back by 28, so the
    /// face still looks ahead. These are additions: applying it twice to one pose would double the
    /// stoop.
    /// </summary>
    private static Pose Hunched(Pose pose) => pose with
    {
        Hips = pose.Hips + new Vector3(0, -0.07f, -0.03f),
        Spine = pose.Spine + new Vector3(16, 0, 0),
        Chest = pose.Chest + new Vector3(14, 0, 0),
        Head = pose.Head + new Vector3(-28, 0, 0),
        RightHand = pose.RightHand + new Vector3(0.06f, 0.1f, 0.14f),
        LeftHand = pose.LeftHand + new Vector3(0.06f, 0.1f, 0.14f),
        RightFoot = pose.RightFoot + new Vector3(0.05f, 0, 0),
        LeftFoot = pose.LeftFoot + new Vector3(0.05f, 0, 0),
    };

    /// <summary>The stance from which a weapon strikes.</summary>
    private static Pose Ready(Weapon weapon)
    {
        // Turned aside, with the left foot in front and the right one behind. The turns add up
        // along the body: hips 18 and chest 6, less 22 for the head, leave the face 2 degrees off
        // the front. Whoever changes one of them must balance the others.
        var pose = Pose.Standing with
        {
            Hips = new Vector3(0, -0.055f, 0),
            HipsTurn = new Vector3(0, 18, 0),
            Spine = new Vector3(6, 0, 0),
            Chest = new Vector3(4, 6, 0),
            Head = new Vector3(-8, -22, 0),
            RightFoot = new Vector3(0.06f, 0, -0.13f),
            RightFootTurn = new Vector3(0, 38, 0),
            LeftFoot = new Vector3(0.035f, 0, 0.13f),
            LeftFootTurn = new Vector3(0, 2, 0),
        };
        // Arms replace just the fields they name. The bow turns the body further, 35 and 15
        // degrees, and therefore the head back by 46. In the last arm the hands are set after
        // Hunched, so its shift of the hands does not count here.
        return weapon switch
        {
            Weapon.Sword => pose with
            {
                RightHand = new Vector3(0.06f, -0.2f, 0.2f), RightElbow = new Vector3(1, -0.6f, -0.6f), RightAim = new Vector3(-0.35f, 0.75f, 0.6f),
                LeftHand = new Vector3(0.08f, -0.22f, 0.2f), LeftElbow = new Vector3(1, -0.5f, -0.8f),
            },
            Weapon.Staff => pose with
            {
                RightHand = new Vector3(0.09f, -0.2f, 0.2f), RightElbow = new Vector3(1, -0.6f, -0.6f), RightAim = new Vector3(0.1f, 1, 0.25f),
                LeftHand = new Vector3(0.02f, -0.13f, 0.26f), LeftElbow = new Vector3(1, -0.8f, -0.2f),
            },
            Weapon.Bow => pose with
            {
                HipsTurn = new Vector3(0, 35, 0), Chest = new Vector3(3, 15, 0), Head = new Vector3(-6, -46, 0),
                RightHand = new Vector3(0.02f, -0.2f, 0.2f), RightElbow = new Vector3(1, -0.4f, -0.7f),
                LeftHand = new Vector3(0.2f, -0.22f, 0.2f), LeftElbow = new Vector3(1, -0.4f, -0.6f), LeftAim = new Vector3(-0.3f, 0.85f, -0.45f),
            },
            _ => Hunched(pose) with
            {
                RightHand = new Vector3(0.12f, -0.1f, 0.26f), LeftHand = new Vector3(0.12f, -0.14f, 0.28f), RightAim = new Vector3(0, 0.8f, 0.5f),
            },
        };
    }

    private static Move FightWait(Pose ready) => new("fight_wait", 1.6f, true, part =>
    {
        // The hands run 0.15 of the loop, or 0.24 seconds, ahead of the breath, so that the body
        // does not move as one block. All of it is added to the stance, which therefore serves
        // every weapon.
        var (breath, bounce) = (Wave(part), Wave(part, 0.15f));
        return ready with
        {
            Hips = ready.Hips + new Vector3(0, breath * 0.009f, 0),
            Chest = ready.Chest + new Vector3(breath * 2, 0, 0),
            Head = ready.Head + new Vector3(-breath * 1.5f, 0, 0),
            RightHand = ready.RightHand + new Vector3(0, bounce * 0.008f, 0),
            LeftHand = ready.LeftHand + new Vector3(0, bounce * 0.01f, 0),
            Eyes = new Vector3(Blink(part, 0.6f, 0.05f), 0, 0),
        };
    });

    // ---- on the way

    /// <summary>What tells one way of walking from another.</summary>
    /// <param name="Stride">How far a foot goes back while it stands.</param>
    /// <param name="Standing">The part of the time in which a foot is on the ground; below a half, both are sometimes in the air.</param>
    private readonly record struct Gait(float Stride, float Standing, float Lift, float Bounce, float Lean, float Arms, float Bent, float Twist, float Crouch);

    /// <summary>
    /// Part 0 is the moment in which the right foot lands in front; the left foot does the same at
    /// 0.5. Hips, back, arms and feet all follow from this one number, so they cannot drift apart.
    /// </summary>
    private static Pose Step(in Gait gait, float part)
    {
        // 1 when the right foot is in front, -1 when the left one is.
        var swing = MathF.Cos(part * MathF.Tau);
        // The body is lowest shortly after a foot has landed.
        var bounce = -MathF.Cos(((part * 2) - 0.12f) * MathF.Tau) * gait.Bounce;
        // The lean is shared out: 0.4 in the hips, 0.35 in the spine and 0.25 in the chest, of
        // which the head takes back 0.8. In the twist, spine and chest undo that of the hips and
        // turn as far the other way, while the head ends within a tenth of it. So the shoulders
        // work against the hips and the eyes stay on the way.
        var pose = new Pose
        {
            Hips = new Vector3(Wave(part) * 0.01f, bounce - gait.Crouch, 0),
            HipsTurn = new Vector3(gait.Lean * 0.4f, -swing * gait.Twist, Wave(part) * -2.5f),
            Spine = new Vector3(gait.Lean * 0.35f, swing * gait.Twist * 0.9f, Wave(part) * 1.5f),
            Chest = new Vector3(gait.Lean * 0.25f, swing * gait.Twist * 1.1f, Wave(part)),
            Head = new Vector3(-gait.Lean * 0.8f, -swing * gait.Twist * 0.9f, 0),
            RightElbow = new Vector3(0.35f, -0.2f, -1),
            LeftElbow = new Vector3(0.35f, -0.2f, -1),
        };
        (pose.RightFoot, pose.RightFootTurn) = Foot(gait, part);
        (pose.LeftFoot, pose.LeftFootTurn) = Foot(gait, part + 0.5f);
        // The sign is turned, so each arm goes forwards with the opposite leg.
        pose.RightHand = Hand(gait, -swing);
        pose.LeftHand = Hand(gait, swing);
        return pose;
    }

    /// <summary>
    /// Swings the hand like a pendulum below the shoulder; forward runs from -1 to 1. Bending the
    /// arm raises the middle of the swing by 28 degrees and shortens the arm. With Arms 46 and Bent
    /// 1 the angle goes from -18 to 74 degrees at a length of 0.27, so in front the hand is 0.26
    /// ahead and 0.07 below.
    /// </summary>
    private static Vector3 Hand(in Gait gait, float forward)
    {
        var (sin, cos) = MathF.SinCos(((forward * gait.Arms) + (gait.Bent * 28)) * MathF.PI / 180);
        var length = 0.4f - (gait.Bent * 0.13f);
        // In front, a bent arm also comes inwards, by up to 0.05 * Bent.
        return new Vector3(0.1f - (0.05f * gait.Bent * MathF.Max(forward, 0)), -cos * length, sin * length);
    }

    /// <summary>
    /// Place and turn of one foot in the cycle. It stands for the first part, Gait.Standing, and
    /// flies for the rest; Standing must lie between 0 and 1, without the ends, because both
    /// branches divide by their share.
    /// </summary>
    private static (Vector3 Place, Vector3 Turn) Foot(in Gait gait, float part)
    {
        // The left foot arrives with up to 1.5, so whole turns are taken off.
        part -= MathF.Floor(part);
        var half = gait.Stride / 2;
        float forward, up, toes;
        if (part < gait.Standing)
        {
            var stand = part / gait.Standing;
            // Evenly from half a stride in front to half a stride behind. An eased curve would
            // make the foot slip, as the body moves at a steady speed.
            forward = half - (gait.Stride * stand);
            up = 0;
            // Lands on the heel with the toes 14 degrees up, is flat after a fifth of the stand,
            // and rolls up to 38 degrees before it leaves. The flight starts with 38 and ends with
            // -14, so the two branches meet.
            toes = (-14 * (1 - Ease(0, 0.2f, stand))) + (38 * Ease(0.62f, 1, stand));
        }
        else
        {
            var fly = (part - gait.Standing) / (1 - gait.Standing);
            // The bounds beyond 0 and 1 cut off the slow ends, so the foot is already moving when
            // it leaves and still moving when it lands.
            forward = float.Lerp(-half, half, Ease(-0.12f, 1.08f, fly));
            // Highest in the first half of the flight, since the last factor falls from 1.15 to
            // 0.65. Halfway the foot is at 0.9 of Lift.
            up = MathF.Pow(MathF.Sin(fly * MathF.PI), 1.2f) * gait.Lift * (1.15f - (0.5f * fly));
            // The toes point down further just after the foot has left, more so with a higher
            // Lift, and come up to the landing angle by 0.95 of the flight.
            toes = float.Lerp(38 + (gait.Lift * 90 * MathF.Sin(MathF.Min(fly * 2, 1) * MathF.PI)), -14, Ease(0.15f, 0.95f, fly));
        }
        // The foot rolls over its heel and its ball, not about the ankle.
        var roll = toes * MathF.PI / 180;
        // The place given back is that of the ankle, which must rise when the foot tips either
        // way. At 38 degrees on the ball it is about 0.07 higher, at -14 on the heel about 0.012.
        // The limit of 1.2 stops the rise at about 69 degrees.
        up += toes > 0 ? 0.115f * MathF.Sin(MathF.Min(roll, 1.2f)) : -0.05f * MathF.Sin(roll);
        return (new Vector3(-0.015f, up, forward), new Vector3(toes, 4, 0));
    }

    // As long as a foot stands, it goes back as fast as the body goes ahead.
    private static Move Walking(string name, float speed, Gait gait, Func<Pose, Pose>? change = null) =>
        new(name, gait.Stride / (gait.Standing * speed), true, part => change?.Invoke(Step(gait, part)) ?? Step(gait, part)) { Speed = speed };

    /// <summary>
    /// Walking works out the length of the loop: 0.46 / (0.6 * 0.77) is about 1 second. The foot
    /// stands for 0.6 of that and covers its 0.46 metres at 0.77 metres a second. Standing above a
    /// half keeps a foot on the ground at each moment.
    /// </summary>
    private static Move Stroll() => Walking("stroll", 0.77f, new Gait(0.46f, 0.6f, 0.05f, 0.012f, 3, 26, 0.15f, 5, 0.02f));

    /// <summary>
    /// The speed must be above 0, since the length of the loop is divided by it. At 4.8 one cycle
    /// of two steps takes 0.74 / (0.31 * 4.8), about 0.5 seconds.
    /// </summary>
    private static Move Run(float speed) => Walking("walk", speed, Running(speed), AimLow);

    /// <summary>Who runs faster takes longer steps, leans forward and is more in the air.</summary>
    private static Gait Running(float speed)
    {
        // 0 up to 2 metres a second and 1 from HeroSpeed on. At 3.4 it is 0.5, which gives a
        // stride of 0.66 and a standing part of 0.395. Beyond the ends the gait stays the same and
        // just the cycle gets shorter or longer.
        var haste = Ease(2, HeroSpeed, speed);
        return new Gait(
            float.Lerp(0.58f, 0.74f, haste), float.Lerp(0.48f, 0.31f, haste), float.Lerp(0.1f, 0.19f, haste), 0.028f, float.Lerp(6, 15, haste), float.Lerp(28, 46, haste), 1, 9, 0.05f);
    }

    /// <summary>
    /// With 0.28 for each foot, both are in the air for 44 percent of the time. The cycle takes
    /// about 0.44 seconds.
    /// </summary>
    private static Move Sprint() => Walking("sprint", 6.4f, new Gait(0.78f, 0.28f, 0.22f, 0.03f, 26, 56, 1.1f, 12, 0.06f), AimLow);

    /// <summary>
    /// AimLow sets the aim and Hunched leaves the aim alone, so the two do not disturb each other.
    /// </summary>
    private static Move Prowl() => Walking("prowl", GoblinSpeed, new Gait(0.56f, 0.4f, 0.12f, 0.02f, 8, 30, 0.5f, 9, 0.04f), pose => Hunched(AimLow(pose)));

    /// <summary>
    /// Lets the weapon point ahead and a little down while running. Step leaves the aim unset, so
    /// each run has to choose one.
    /// </summary>
    private static Pose AimLow(Pose pose) => pose with { RightAim = new Vector3(0.25f, -0.35f, 0.9f) };

    /// <summary>
    /// The legs run as in Run, because Stride and Standing stay as they are and the length of the
    /// loop with them. Arms and twist are calmer, and the hands are drawn towards the stance, the
    /// right one by three quarters and the left by half, so the weapon stays up and still swings a
    /// little.
    /// </summary>
    private static Move FightRun(Pose ready, float speed) => Walking("fight_walk", speed, Running(speed) with { Arms = 18, Twist = 6, Crouch = 0.06f }, pose => pose with
    {
        RightHand = Vector3.Lerp(pose.RightHand, ready.RightHand, 0.75f), RightElbow = ready.RightElbow, RightAim = ready.RightAim,
        LeftHand = Vector3.Lerp(pose.LeftHand, ready.LeftHand, 0.5f), LeftElbow = ready.LeftElbow, LeftAim = ready.LeftAim,
    });

    /// <summary>
    /// A glide in one fixed posture with a slight tremble; neither foot takes steps. Speed does not
    /// move the body here: it goes into the wind that blows hair and cape back.
    /// </summary>
    private static Move Rush(Pose ready) => new("rush", 0.6f, true, part => ready with
    {
        Hips = new Vector3(0, -0.13f + (Wave(part) * 0.006f), 0.02f),
        HipsTurn = new Vector3(22, 10, 0),
        Spine = new Vector3(14, 0, 0),
        Chest = new Vector3(8, 0, 0),
        Head = new Vector3(-34, -10, 0),
        RightHand = new Vector3(0.12f, -0.25f, -0.26f), RightElbow = new Vector3(1, 0.4f, -0.5f), RightAim = new Vector3(0.2f, -0.1f, -1),
        LeftHand = new Vector3(-0.04f, -0.12f, 0.3f),
        RightFoot = new Vector3(0.02f, 0.07f, -0.34f), RightFootTurn = new Vector3(55, 5, 0),
        LeftFoot = new Vector3(0, 0.02f + (Wave(part) * 0.005f), 0.24f), LeftFootTurn = new Vector3(-4, 0, 0),
    }) { Speed = 6 };

    // ---- blows

    private static Move[] Attacks(Weapon weapon, Pose ready) => weapon switch
    {
        Weapon.Staff =>
        [
            Cast("attack", ready, 0.8f, new Vector3(0.02f, 0.02f, 0.38f), new Vector3(0, 0.55f, 0.85f)),
            Cast("attack2", ready, 0.85f, new Vector3(-0.08f, -0.08f, 0.37f), new Vector3(-0.5f, 0.5f, 0.7f)),
            Cast("attack3", ready, 1.1f, new Vector3(0.05f, 0.36f, 0.14f), new Vector3(0, 1, 0.1f)),
        ],
        Weapon.Bow => [Shoot("attack", ready, 0.8f, 0), Shoot("attack2", ready, 0.75f, 4), Shoot("attack3", ready, 1.1f, -28)],
        _ => [SlashDown(ready), SlashAcross(ready), Smash(ready)],
    };

    /// <summary>
    /// A lunge: the left foot takes the whole distance, the hips 0.6 of it and the right foot 0.2,
    /// so 0.1 metres move them by 0.1, 0.06 and 0.02. Fields named in a following with win over
    /// these, as Hips does in the later keys of Smash.
    /// </summary>
    private static Pose Forward(Pose pose, float metres) => pose with
    {
        Hips = pose.Hips + new Vector3(0, -0.02f, metres * 0.6f),
        RightFoot = pose.RightFoot + new Vector3(0, 0, metres * 0.2f),
        LeftFoot = pose.LeftFoot + new Vector3(0, 0, metres),
    };

    /// <summary>
    /// Winds up until 0.17, strikes at 0.29, follows through until 0.4 and returns to the stance.
    /// Hips, spine and chest together turn from 64 degrees to -38 between the first two, which
    /// gives the blow its force, and the head turns against them to keep its eyes ahead. Hits
    /// repeats the time of the striking key, so the two must be changed together.
    /// </summary>
    private static Move SlashDown(Pose ready) => new(
        "attack",
        (0, ready),
        (0.17f, ready with
        {
            Hips = ready.Hips + new Vector3(0, 0.02f, -0.04f), HipsTurn = new Vector3(0, 32, 0), Spine = new Vector3(-6, 10, 0), Chest = new Vector3(-6, 22, 0),
            Head = new Vector3(0, -58, 0), RightHand = new Vector3(0.14f, 0.22f, -0.08f), RightElbow = new Vector3(1, 0.3f, -0.2f), RightAim = new Vector3(0.2f, 0.95f, -0.4f),
            LeftHand = new Vector3(0.05f, -0.1f, 0.3f),
        }),
        (0.29f, Forward(ready, 0.1f) with
        {
            HipsTurn = new Vector3(4, -8, 0), Spine = new Vector3(10, -10, 0), Chest = new Vector3(12, -20, 0), Head = new Vector3(-16, 34, 0),
            RightHand = new Vector3(-0.06f, 0.02f, 0.4f), RightElbow = new Vector3(1, -0.2f, 0), RightAim = new Vector3(-0.25f, 0.1f, 1),
            LeftHand = new Vector3(0.2f, -0.25f, -0.1f),
        }),
        (0.4f, Forward(ready, 0.12f) with
        {
            HipsTurn = new Vector3(6, -18, 0), Spine = new Vector3(14, -14, 0), Chest = new Vector3(14, -26, 0), Head = new Vector3(-20, 48, 0),
            RightHand = new Vector3(-0.22f, -0.26f, 0.24f), RightElbow = new Vector3(1, -0.2f, 0.2f), RightAim = new Vector3(-0.8f, -0.5f, 0.3f),
            LeftHand = new Vector3(0.24f, -0.22f, -0.16f),
        }),
        (0.72f, ready)) { Hits = [0.29f] };

    /// <summary>
    /// The opposite of SlashDown: the body winds up to -58 degrees, is at 36 when the blow lands at
    /// 0.28 and runs on to 72. The weapon goes from the left side to the right.
    /// </summary>
    private static Move SlashAcross(Pose ready) => new(
        "attack2",
        (0, ready),
        (0.15f, ready with
        {
            HipsTurn = new Vector3(4, -22, 0), Spine = new Vector3(4, -12, 0), Chest = new Vector3(6, -24, 0), Head = new Vector3(-10, 52, 0),
            RightHand = new Vector3(-0.24f, -0.04f, 0.2f), RightElbow = new Vector3(0.8f, 0, 0.6f), RightAim = new Vector3(-0.9f, 0.25f, -0.25f),
            LeftHand = new Vector3(0.16f, -0.2f, 0.02f),
        }),
        (0.28f, Forward(ready, 0.08f) with
        {
            HipsTurn = new Vector3(4, 14, 0), Spine = new Vector3(6, 8, 0), Chest = new Vector3(4, 14, 0), Head = new Vector3(-10, -34, 0),
            RightHand = new Vector3(0.08f, -0.02f, 0.4f), RightElbow = new Vector3(1, -0.3f, -0.3f), RightAim = new Vector3(0.15f, 0.05f, 1),
            LeftHand = new Vector3(0.24f, -0.12f, 0.02f),
        }),
        (0.4f, Forward(ready, 0.08f) with
        {
            HipsTurn = new Vector3(2, 34, 0), Spine = new Vector3(2, 14, 0), Chest = new Vector3(0, 24, 0), Head = new Vector3(-6, -66, 0),
            RightHand = new Vector3(0.34f, 0.04f, 0.12f), RightElbow = new Vector3(0.8f, -0.6f, -0.6f), RightAim = new Vector3(0.95f, 0.2f, -0.2f),
            LeftHand = new Vector3(0.2f, -0.16f, 0.14f),
        }),
        (0.72f, ready)) { Hits = [0.28f] };

    /// <summary>A leap with the weapon over the head.</summary>
    private static Move Smash(Pose ready) => new(
        "attack3",
        (0, ready),
        (0.14f, ready with { Hips = ready.Hips + new Vector3(0, -0.08f, 0), Spine = new Vector3(18, 0, 0) }),
        (0.34f, ready with
        {
            Hips = new Vector3(0, 0.24f, 0.05f), HipsTurn = new Vector3(-6, 0, 0), Spine = new Vector3(-14, 0, 0), Chest = new Vector3(-14, 0, 0), Head = new Vector3(14, 0, 0),
            RightHand = new Vector3(-0.06f, 0.36f, -0.06f), RightElbow = new Vector3(1, 0.4f, 0.4f), RightAim = new Vector3(-0.1f, 0.9f, -0.6f),
            LeftHand = new Vector3(-0.1f, 0.34f, -0.02f), LeftElbow = new Vector3(1, 0.4f, 0.4f),
            RightFoot = new Vector3(0, 0.28f, -0.2f), RightFootTurn = new Vector3(50, 5, 0), LeftFoot = new Vector3(0, 0.36f, 0.1f), LeftFootTurn = new Vector3(25, 0, 0),
        }),
        (0.5f, Forward(ready, 0.16f) with
        {
            Hips = new Vector3(0, -0.16f, 0.12f), HipsTurn = new Vector3(14, 0, 0), Spine = new Vector3(22, 0, 0), Chest = new Vector3(20, 0, 0), Head = new Vector3(-36, 0, 0),
            RightHand = new Vector3(-0.1f, -0.12f, 0.36f), RightElbow = new Vector3(1, -0.2f, 0), RightAim = new Vector3(-0.05f, -0.25f, 1),
            LeftHand = new Vector3(-0.1f, -0.16f, 0.3f), LeftElbow = new Vector3(1, -0.2f, 0),
        }),
        (0.68f, Forward(ready, 0.14f) with
        {
            Hips = new Vector3(0, -0.15f, 0.11f), HipsTurn = new Vector3(12, 0, 0), Spine = new Vector3(20, 0, 0), Chest = new Vector3(18, 0, 0), Head = new Vector3(-32, 0, 0),
            RightHand = new Vector3(-0.1f, -0.14f, 0.35f), RightElbow = new Vector3(1, -0.2f, 0), RightAim = new Vector3(-0.05f, -0.2f, 1),
            LeftHand = new Vector3(-0.08f, -0.18f, 0.3f), LeftElbow = new Vector3(1, -0.2f, 0),
        }),
        (1.05f, ready)) { Hits = [0.5f] };

    /// <summary>
    /// All keys are parts of the length, so a spell can be made slower with one number. Hand and
    /// aim say where the staff is thrust, and that is what tells the three spells apart. With 0.8
    /// seconds it draws back until 0.24, releases at 0.4 and holds until 0.544, with the hand
    /// sinking back by 3 percent.
    /// </summary>
    private static Move Cast(string name, Pose ready, float seconds, Vector3 hand, Vector3 aim) => new(
        name,
        (0, ready),
        (seconds * 0.3f, ready with
        {
            Hips = ready.Hips + new Vector3(0, 0.01f, -0.05f), Spine = new Vector3(-6, 8, 0), Chest = new Vector3(-8, 16, 0), Head = new Vector3(0, -38, 0),
            RightHand = new Vector3(0.16f, -0.04f, 0.02f), RightElbow = new Vector3(1, -0.3f, -0.8f), RightAim = new Vector3(0.25f, 0.95f, -0.2f),
            LeftHand = new Vector3(-0.05f, 0, 0.33f),
        }),
        (seconds * 0.5f, Forward(ready, 0.08f) with
        {
            HipsTurn = new Vector3(4, -6, 0), Spine = new Vector3(8, -6, 0), Chest = new Vector3(6, -14, 0), Head = new Vector3(-12, 24, 0),
            RightHand = hand, RightElbow = new Vector3(1, -0.5f, 0), RightAim = aim, LeftHand = new Vector3(0.24f, -0.14f, -0.04f),
        }),
        (seconds * 0.68f, Forward(ready, 0.08f) with
        {
            HipsTurn = new Vector3(4, -6, 0), Spine = new Vector3(7, -6, 0), Chest = new Vector3(5, -14, 0), Head = new Vector3(-12, 24, 0),
            RightHand = hand * 0.97f, RightElbow = new Vector3(1, -0.5f, 0), RightAim = aim, LeftHand = new Vector3(0.25f, -0.12f, -0.05f),
        }),
        (seconds, ready)) { Hits = [seconds * 0.5f] };

    private static Move Shoot(string name, Pose ready, float seconds, float up)
    {
        // Sideways, the bow arm to the front, the other one draws to the cheek.
        var high = MathF.Sin(-up * MathF.PI / 180) * 0.4f;
        // A negative up aims high: -28 gives about 0.19 for high, which raises the bow hand and
        // tilts the bow, while 4 lowers it by about 0.03. Spine and chest lean along with it. The
        // body turns 80 degrees aside and the head 78 back, so it looks along the arrow.
        var aimed = ready with
        {
            HipsTurn = new Vector3(0, 62, 0), Spine = new Vector3(0, 8, -up * 0.3f), Chest = new Vector3(0, 10, -up * 0.2f), Head = new Vector3(-2, -78, 0),
            LeftHand = new Vector3(0.4f, high, 0.07f), LeftElbow = new Vector3(0, -1, -0.4f), LeftAim = new Vector3(high * 0.9f, 1, 0),
            RightHand = new Vector3(-0.26f, 0.02f + (high * 0.6f), 0.18f), RightElbow = new Vector3(0.6f, 0.1f, 0.7f),
        };
        // Just the right arm changes, from the string beside the bow to the cheek, so the aim
        // stays still while it draws.
        var drawn = aimed with { RightHand = new Vector3(-0.03f, 0.03f, 0.17f), RightElbow = new Vector3(1, 0.15f, -0.1f) };
        // The same pose at 0.48 and 0.56 keeps the string drawn for a moment. The arrow leaves at
        // 0.58, just as the hand begins to spring back; with 0.8 seconds that is at 0.464.
        return new Move(
            name,
            (0, ready),
            (seconds * 0.25f, aimed),
            (seconds * 0.48f, drawn),
            (seconds * 0.56f, drawn),
            (seconds * 0.62f, drawn with { RightHand = new Vector3(0.1f, 0.02f, 0.1f) }),
            (seconds * 0.76f, drawn with { RightHand = new Vector3(0.12f, -0.02f, 0.1f) }),
            (seconds, ready)) { Hits = [seconds * 0.58f] };
    }

    // ---- suffered

    private static Move Injury(Pose ready) => new(
        "injury",
        (0, ready),
        (0.09f, ready with
        {
            Hips = ready.Hips + new Vector3(0, -0.02f, -0.08f), HipsTurn = new Vector3(-8, 24, 0), Spine = new Vector3(-12, 6, 0), Chest = new Vector3(-10, 12, 0),
            Head = new Vector3(18, -30, 8), RightHand = new Vector3(0.24f, -0.14f, 0.12f), LeftHand = new Vector3(0.22f, -0.08f, 0.16f), Eyes = new Vector3(1, 0, 0),
        }),
        (0.22f, ready with
        {
            Hips = ready.Hips + new Vector3(0, -0.05f, -0.1f), Spine = new Vector3(12, 4, 0), Chest = new Vector3(10, 8, 0), Head = new Vector3(6, -22, 4), Eyes = new Vector3(1, 0, 0),
        }),
        (0.5f, ready));

    /// <summary>Falls on the back and stays there.</summary>
    private static Move Die()
    {
        // The resting posture, on its own so that the fall can reuse it. With the hips at -0.575,
        // Move.Hang scales its pull on hair and cape down to 0, as it does at -0.55 and below.
        var lying = new Pose
        {
            Hips = new Vector3(0, -0.575f, -0.28f), HipsTurn = new Vector3(-88, 0, 0), Spine = new Vector3(6, 0, 0), Chest = new Vector3(8, 0, 0), Head = new Vector3(16, 14, 0),
            RightHand = new Vector3(0.32f, -0.2f, -0.06f), RightElbow = new Vector3(0.3f, 1, 0.1f), RightAim = new Vector3(0.8f, -0.4f, 0),
            LeftHand = new Vector3(0.26f, -0.3f, -0.06f), LeftElbow = new Vector3(0.3f, 1, 0.1f),
            RightFoot = new Vector3(0.08f, 0.0f, 0.3f), RightFootTurn = new Vector3(-62, 30, 0), LeftFoot = new Vector3(0.05f, 0.02f, 0.16f), LeftFootTurn = new Vector3(-20, 12, 0),
            Eyes = new Vector3(1, 0, 0),
        };
        // Starts from Pose.Standing and not from a stance, so one fall serves all weapons. The
        // body lies at 0.62, bounces up by 0.025 and is down again at 0.8. The last key repeats
        // the pose to give the clip a still end, which the state "dead" then holds.
        return new Move(
            "dead",
            (0, Pose.Standing),
            (0.2f, Pose.Standing with
            {
                Hips = new Vector3(0, -0.06f, -0.06f), HipsTurn = new Vector3(-10, 0, 0), Spine = new Vector3(-14, 0, 0), Chest = new Vector3(-10, 0, 0), Head = new Vector3(-10, 0, 0),
                RightHand = new Vector3(0.3f, 0, 0.15f), LeftHand = new Vector3(0.3f, 0.02f, 0.15f), Eyes = new Vector3(0.6f, 0, 0),
            }),
            (0.42f, lying with
            {
                Hips = new Vector3(0, -0.34f, -0.2f), HipsTurn = new Vector3(-46, 0, 0), Spine = new Vector3(10, 0, 0), Head = new Vector3(20, 0, 0),
                RightHand = new Vector3(0.3f, 0.05f, 0.2f), LeftHand = new Vector3(0.3f, 0.05f, 0.2f),
            }),
            (0.62f, lying),
            (0.7f, lying with { Hips = lying.Hips + new Vector3(0, 0.025f, 0) }),
            (0.8f, lying),
            (1.1f, lying));
    }

    /// <summary>
    /// Keeps the drifting limbs of Floating, but tips the body back by about 62 degrees and shuts
    /// the eyes.
    /// </summary>
    private static Move Blown() => new("blown", 0.8f, true, part => Floating(part) with
    {
        HipsTurn = new Vector3(-62 + (Wave(part) * 4), 0, Wave(part, 0.2f) * 4),
        Head = new Vector3(24, 0, 0),
        Eyes = new Vector3(1, 0, 0),
    });

    /// <summary>
    /// The base for Float, Blown and Tread. Each limb has its own offset in the wave, so they drift
    /// one after the other and not in step; all use one whole wave, so the loops close.
    /// </summary>
    private static Pose Floating(float part) => new()
    {
        Hips = new Vector3(0, 0.1f + (Wave(part) * 0.02f), 0),
        Spine = new Vector3(-4, 0, 0), Chest = new Vector3(-6 + (Wave(part) * 2), 0, 0), Head = new Vector3(4, 0, 0),
        RightHand = new Vector3(0.33f, -0.12f + (Wave(part, 0.1f) * 0.03f), 0.08f), RightElbow = new Vector3(0, -0.5f, -1),
        LeftHand = new Vector3(0.33f, -0.12f + (Wave(part, 0.2f) * 0.03f), 0.08f), LeftElbow = new Vector3(0, -0.5f, -1),
        RightFoot = new Vector3(0, 0.16f + (Wave(part, 0.3f) * 0.02f), -0.1f), RightFootTurn = new Vector3(40, 4, 0),
        LeftFoot = new Vector3(0, 0.2f + (Wave(part, 0.5f) * 0.02f), 0.08f), LeftFootTurn = new Vector3(30, 4, 0),
    };

    private static Move Float() => new("float", 2, true, Floating);

    // ---- jumps

    private static Pose Crouched { get; } = Pose.Standing with
    {
        Hips = new Vector3(0, -0.17f, -0.03f), HipsTurn = new Vector3(18, 0, 0), Spine = new Vector3(16, 0, 0), Chest = new Vector3(8, 0, 0), Head = new Vector3(-30, 0, 0),
        RightHand = new Vector3(0.18f, -0.28f, -0.2f), LeftHand = new Vector3(0.18f, -0.28f, -0.2f),
    };

    /// <summary>
    /// Serves both as a loop and, at fixed parts, as a key pose. Flying(0) is the seam between
    /// JumpStart, JumpLoop and JumpDown, so a change here keeps the three together.
    /// </summary>
    private static Pose Flying(float part) => new()
    {
        Hips = new Vector3(0, 0.05f, 0), HipsTurn = new Vector3(8, 0, 0), Spine = new Vector3(4, 0, 0), Chest = new Vector3(Wave(part) * 2, 0, 0), Head = new Vector3(-10, 0, 0),
        RightHand = new Vector3(0.32f, 0.02f + (Wave(part) * 0.02f), 0.06f), RightElbow = new Vector3(0.1f, -0.6f, -1),
        LeftHand = new Vector3(0.3f, 0.06f + (Wave(part, 0.2f) * 0.02f), 0.1f), LeftElbow = new Vector3(0.1f, -0.6f, -1),
        RightFoot = new Vector3(0, 0.14f, -0.2f), RightFootTurn = new Vector3(55, 4, 0), LeftFoot = new Vector3(0, 0.3f, 0.14f), LeftFootTurn = new Vector3(18, 4, 0),
    };

    /// <summary>
    /// The whole jump in one second, for when its length is known: crouch, in the air from 0.3 to
    /// 0.62, crouch on landing, stand up. Flying(0.2) as the second pose in the air keeps the body
    /// from freezing.
    /// </summary>
    private static Move Jump() => new("jump", (0, Pose.Standing), (0.14f, Crouched), (0.3f, Flying(0)), (0.62f, Flying(0.2f)), (0.76f, Crouched), (1, Pose.Standing));

    /// <summary>
    /// Begins already crouched and holds it for 0.12 seconds, then ends in the pose with which
    /// JumpLoop begins.
    /// </summary>
    private static Move JumpStart() => new("jump_start", (0, Crouched), (0.12f, Crouched), (0.3f, Flying(0)), (0.45f, Flying(0)));

    /// <summary>
    /// Can repeat for as long as the body is in the air. Speed is there for the wind in hair and
    /// cape.
    /// </summary>
    private static Move JumpLoop() => new("jump_loop", 0.6f, true, Flying) { Speed = 3 };

    /// <summary>
    /// Takes over from the first pose of JumpLoop, holds the crouch from 0.12 to 0.2 to catch the
    /// weight, and ends standing.
    /// </summary>
    private static Move JumpDown() => new("jump_down", (0, Flying(0)), (0.12f, Crouched), (0.2f, Crouched), (0.45f, Pose.Standing));

    // ---- other things

    /// <summary>On one knee, hands at work on the ground.</summary>
    private static Move Collect() => new("collect", 1.2f, true, part => new Pose
    {
        Hips = new Vector3(0, -0.33f + (Wave(part) * 0.005f), -0.04f), HipsTurn = new Vector3(16, 0, 0), Spine = new Vector3(16, 0, 0), Chest = new Vector3(12, Wave(part) * 4, 0), Head = new Vector3(4, 0, 0),
        RightHand = new Vector3(-0.06f, -0.32f + (Wave(part) * 0.03f), 0.22f + (Wave(part, 0.25f) * 0.03f)), RightElbow = new Vector3(1, 0, -0.6f),
        LeftHand = new Vector3(-0.06f, -0.32f - (Wave(part) * 0.03f), 0.22f - (Wave(part, 0.25f) * 0.03f)), LeftElbow = new Vector3(1, 0, -0.6f),
        RightFoot = new Vector3(0.02f, 0.08f, -0.3f), RightFootTurn = new Vector3(62, 4, 0), LeftFoot = new Vector3(0.02f, 0, 0.17f), LeftFootTurn = new Vector3(0, 6, 0),
        Eyes = new Vector3(Blink(part, 0.5f, 0.06f), 0, 0),
    });

    /// <summary>Astride, the hands at the reins. The hips stay where they are: the mount's saddle carries them.</summary>
    private static Move Sit() => new("sit", 1.6f, true, part => new Pose
    {
        Hips = new Vector3(0, Wave(part) * 0.006f, 0), Spine = new Vector3(2 + Wave(part), 0, 0), Chest = new Vector3(2 + Wave(part, 0.1f), 0, 0), Head = new Vector3(-3, 0, 0),
        RightHand = new Vector3(-0.03f, -0.24f + (Wave(part) * 0.006f), 0.27f), RightElbow = new Vector3(1, -0.6f, -0.5f), RightAim = new Vector3(-0.2f, 0.9f, 0.4f),
        LeftHand = new Vector3(-0.03f, -0.24f + (Wave(part) * 0.006f), 0.27f), LeftElbow = new Vector3(1, -0.6f, -0.5f), LeftAim = new Vector3(-0.2f, 0.9f, 0.4f),
        RightFoot = new Vector3(0.16f, 0.18f, 0.1f), RightFootTurn = new Vector3(-6, 28, 0), LeftFoot = new Vector3(0.16f, 0.18f, 0.1f), LeftFootTurn = new Vector3(-6, 28, 0),
        Eyes = new Vector3(Blink(part, 0.4f, 0.05f), 0, 0),
    });

    /// <summary>
    /// Both arms move to and fro together, while the legs go against each other, hence the minus
    /// for the left foot.
    /// </summary>
    private static Move Tread() => new("swim_wait", 1.6f, true, part => Floating(part) with
    {
        RightHand = new Vector3(0.3f, -0.06f, 0.16f + (Wave(part) * 0.08f)), LeftHand = new Vector3(0.3f, -0.06f, 0.16f + (Wave(part) * 0.08f)),
        RightFoot = new Vector3(0.02f, 0.12f, Wave(part) * 0.12f), LeftFoot = new Vector3(0.02f, 0.12f, -Wave(part) * 0.12f),
    });

    private static Move Swim() => new("swim", 1.3f, true, part =>
    {
        // Both arms reach out, sweep back and come forwards again, while the legs kick.
        var (sin, cos) = MathF.SinCos(part * MathF.Tau);
        // With the body tipped forwards by 66 degrees, Y reaches ahead. At part 0 the hand is
        // stretched out at 0.4, at 0.5 it is back at 0.04, and at 0.75 it is widest, at 0.32. Both
        // hands use this one value.
        var hand = new Vector3(0.14f + (MathF.Max(-sin, 0) * 0.18f), 0.22f + (cos * 0.18f), 0.16f + (sin * 0.12f));
        // The head bends back by 52 of the 66 degrees, so the face looks ahead. The feet kick
        // twice for each stroke of the arms, one up while the other is down.
        return new Pose
        {
            Hips = new Vector3(0, 0.1f + (sin * 0.02f), 0), HipsTurn = new Vector3(66, 0, 0), Spine = new Vector3(4, 0, 0), Chest = new Vector3(-4 + (sin * 5), 0, 0), Head = new Vector3(-52, 0, 0),
            RightHand = hand, RightElbow = new Vector3(1, 0, -0.4f), LeftHand = hand, LeftElbow = new Vector3(1, 0, -0.4f),
            RightFoot = new Vector3(0, 0.42f + (Wave(part * 2) * 0.09f), -0.5f), RightFootTurn = new Vector3(100, 0, 0),
            LeftFoot = new Vector3(0, 0.42f - (Wave(part * 2) * 0.09f), -0.5f), LeftFootTurn = new Vector3(100, 0, 0),
        };
    }) { Speed = 1 };

    /// <summary>
    /// Waves with the left hand, so a weapon in the right one stays where the waiting pose has it.
    /// </summary>
    private static Move Greet(Pose rest)
    {
        // Feet, hips and right arm are taken over from rest, and so nothing but chest, head and
        // left arm moves.
        var up = rest with
        {
            Chest = new Vector3(0, 4, 3), Head = new Vector3(0, -4, -6),
            LeftHand = new Vector3(0.24f, 0.22f, 0.1f), LeftElbow = new Vector3(1, -0.9f, 0),
        };
        var aside = up with { LeftHand = new Vector3(0.36f, 0.15f, 0.1f), Head = new Vector3(0, -4, -3) };
        // The hand swings between the two poses every 0.2 seconds. The first and last key are the
        // beginning of the waiting loop, so that loop can go on without a jolt.
        return new Move("wave", (0, rest), (0.3f, up), (0.5f, aside), (0.7f, up), (0.9f, aside), (1.1f, up), (1.5f, rest));
    }
}
