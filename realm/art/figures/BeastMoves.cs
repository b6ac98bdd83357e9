/*
 * Computes the animation clips of four-legged creatures from poses. Controller makes one clip for
 * each state; Clip samples a function from the part of the time, 0 to 1, to a BeastPose, and Bones
 * turns each pose into bone turns. Wait and Trot are waves that repeat, while the other moves go
 * through a list of moments by way of Through. Feet are given as places and the legs are solved to
 * reach them, so Bones has to set body and chest before the legs.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>A moment of a four-legged creature. Turns are in degrees, feet are moved from where they stand.</summary>
public record struct BeastPose
{
    /// <summary>
    /// Moved from its place at rest, in metres, so the moves multiply it by the height. A pose of
    /// nothing but zeros is the beast standing at rest.
    /// </summary>
    public Vector3 Body;
    public Vector3 BodyTurn;
    public Vector3 ChestTurn;
    /// <summary>
    /// Relative to the chest, as each turn is to its parent. A positive X lowers the head and a
    /// negative one raises it, as Toss shows with 34 and then -34.
    /// </summary>
    public Vector3 Neck;
    public Vector3 Head;
    public float Jaw;
    /// <summary>
    /// The end of the tail turns by a further 0.7 of this.
    /// </summary>
    public Vector3 Tail;

    /// <summary>How far the wings are lifted.</summary>
    public float Wings;
    /// <summary>
    /// In metres along the axes of the ground, so a foot left at zero stays planted while the body
    /// moves above it.
    /// </summary>
    public Vector3 RightFore;
    public Vector3 LeftFore;
    public Vector3 RightHind;
    public Vector3 LeftHind;

    /// <summary>1: the legs no longer stand on the ground, they hang on the body.</summary>
    public float Limp;

    /// <summary>
    /// Blends field by field. A field added to the pose has to be added here too, or it would be
    /// zero in the moves that go through moments.
    /// </summary>
    public static BeastPose Between(in BeastPose from, in BeastPose to, float part) => new()
    {
        Body = Vector3.Lerp(from.Body, to.Body, part), BodyTurn = Vector3.Lerp(from.BodyTurn, to.BodyTurn, part), ChestTurn = Vector3.Lerp(from.ChestTurn, to.ChestTurn, part),
        Neck = Vector3.Lerp(from.Neck, to.Neck, part), Head = Vector3.Lerp(from.Head, to.Head, part), Jaw = float.Lerp(from.Jaw, to.Jaw, part),
        Tail = Vector3.Lerp(from.Tail, to.Tail, part), Wings = float.Lerp(from.Wings, to.Wings, part), Limp = float.Lerp(from.Limp, to.Limp, part),
        RightFore = Vector3.Lerp(from.RightFore, to.RightFore, part), LeftFore = Vector3.Lerp(from.LeftFore, to.LeftFore, part),
        RightHind = Vector3.Lerp(from.RightHind, to.RightHind, part), LeftHind = Vector3.Lerp(from.LeftHind, to.LeftHind, part),
    };
}

/// <summary>How creatures on four legs move, under the same values of "action" as people: 0 to 4, and the fight's 4000 and 4001.</summary>
public static class BeastMoves
{
    private const int StepsPerSecond = 30;

    // Of a trot: the part of the time in which a foot stands, and half of the way that it goes back meanwhile, of the height.
    private const float Standing = 0.42f;
    /// <summary>
    /// The foot lands this far before its resting place and leaves the ground as far behind it.
    /// </summary>
    private const float Reach = 0.42f;

    // Small ones that keep up with people can't move their legs any faster.
    private const float ShortestTrot = 0.26f;

    public static AnimatorController Controller(string name, Beast beast)
    {
        // Large ones are slow.
        var pace = MathF.Sqrt(beast.Height / 0.7f);
        // One loop takes 3.2 seconds at the default height of 0.7, and about 5.3 for Thornhide.
        var wait = Clip(beast, "wait", 3.2f * pace, true, part => Wait(beast, part));
        // While a foot stands it goes back 2 * Reach * Height, and the trot lasts just as long as
        // Speed needs for that. For the horse it is 1.1088 / 2.016 = 0.55 seconds; for the fox it
        // would be 0.17, which is raised to 0.26. The last number given to the clips of attack,
        // toss and howl is the part at which OnAttack comes; it matches the moment at 0.42, 0.5
        // and 0.4 in Lunge, Toss and Howl, so move both together.
        return new AnimatorController(
            name,
            new AnimatorState("wait", wait, 0, 4000),
            new AnimatorState("walk", Clip(beast, "walk", MathF.Max(2 * Reach * beast.Height / (Standing * beast.Speed), ShortestTrot), true, part => Trot(beast, part)), 1, 4001, 10),
            new AnimatorState("attack", Clip(beast, "attack", 0.8f * pace, false, part => Through(part, Lunge(beast)), 0.42f), 2) { BlendSeconds = 0.08f },
            new AnimatorState("injury", Clip(beast, "injury", 0.55f, false, part => Through(part, Flinch(beast))), 3, 35) { BlendSeconds = 0.06f },
            new AnimatorState("dead", Clip(beast, "dead", 0.9f * pace, false, part => Through(part, Fall(beast))), 4) { Holds = true, BlendSeconds = 0.1f },
            new AnimatorState("toss", Clip(beast, "toss", 1.1f * pace, false, part => Through(part, Toss(beast)), 0.5f), 102) { BlendSeconds = 0.1f },
            new AnimatorState("howl", Clip(beast, "howl", 1.8f, false, part => Through(part, Howl()), 0.4f), 103));
    }

    /// <summary>
    /// One full wave while part goes from 0 to 1. In a clip that loops, part may only be multiplied
    /// by whole numbers, or the end wouldn't meet the beginning.
    /// </summary>
    private static float Wave(float part, float offset = 0) => MathF.Sin((part + offset) * MathF.Tau);

    private static BeastPose Wait(Beast beast, float part) => new()
    {
        Body = new Vector3(0, Wave(part * 2) * beast.Height * 0.008f, 0),
        ChestTurn = new Vector3(Wave(part * 2) * 1.2f, 0, 0),
        Neck = new Vector3(3 + (Wave(part, 0.1f) * 3), Wave(part) * 7, 0),
        Head = new Vector3(Wave(part * 2, 0.3f) * 2, Wave(part, 0.05f) * 9, Wave(part) * 3),
        Tail = new Vector3(0, Wave(part * 3) * 14, 0),
        Wings = 8 + (Wave(part * 2) * 6),
    };

    /// <summary>The legs go in pairs across.</summary>
    private static BeastPose Trot(Beast beast, float part)
    {
        var size = beast.Height;
        // The body bobs twice in a trot, once for each pair of legs. It stays 0.005 to 0.055 of
        // the height below its rest, which leaves the legs some bend to reach forward and back.
        return new BeastPose
        {
            Body = new Vector3(0, (MathF.Cos(part * 2 * MathF.Tau) * size * 0.025f) - (size * 0.03f), 0),
            BodyTurn = new Vector3(Wave(part * 2) * 2, 0, Wave(part) * 2),
            ChestTurn = new Vector3(0, Wave(part) * 4, 0),
            Neck = new Vector3(6 + (Wave(part * 2, 0.2f) * 4), 0, 0),
            Head = new Vector3(-4 - (Wave(part * 2, 0.2f) * 3), 0, 0),
            Tail = new Vector3(-22, Wave(part) * 10, 0),
            Wings = 20 + (Wave(part * 2) * 22),
            RightFore = Foot(size, part), LeftFore = Foot(size, part + 0.5f), RightHind = Foot(size, part + 0.52f), LeftHind = Foot(size, part + 0.02f),
        };
    }

    private static Vector3 Foot(float size, float part)
    {
        // Brings shifted parts back to 0 up to 1: 1.02 becomes 0.02.
        part -= MathF.Floor(part);
        var half = size * Reach;
        // A standing foot goes back at an even speed, as the ground does under a moving beast.
        if (part < Standing)
            return new Vector3(0, 0, float.Lerp(half, -half, part / Standing));
        var fly = (part - Standing) / (1 - Standing);
        // Begins at -half and ends at half, where standing ends and begins, so the foot doesn't
        // jump. It is highest midway, at 0.22 of the size.
        return new Vector3(0, MathF.Sin(fly * MathF.PI) * size * 0.22f, -half * MathF.Cos(fly * MathF.PI));
    }

    // ---- once, through some moments at parts of the time

    private static BeastPose Through(float part, (float Part, BeastPose Pose)[] moments)
    {
        // Finds the last moment already reached, but never the final one, so that there is a next
        // one to go to at part 1. The list needs at least two moments, with parts that rise, since
        // their difference is divided by.
        var at = Math.Clamp(Array.FindLastIndex(moments, moment => moment.Part <= part), 0, moments.Length - 2);
        var (from, to) = (moments[at], moments[at + 1]);
        var way = Math.Clamp((part - from.Part) / (to.Part - from.Part), 0, 1);
        // Starts and stops softly at each moment: a quarter of the way in time is 0.16 of the way
        // in pose.
        return BeastPose.Between(from.Pose, to.Pose, way * way * (3 - (2 * way)));
    }

    /// <summary>
    /// Crouches, leaps with open jaws at 0.42, lands, and returns to rest. The hind feet aren't
    /// moved, so they push from where they stand.
    /// </summary>
    private static (float, BeastPose)[] Lunge(Beast beast)
    {
        var size = beast.Height;
        return
        [
            (0, default),
            (0.25f, new BeastPose { Body = new Vector3(0, -0.14f, -0.16f) * size, BodyTurn = new Vector3(-4, 0, 0), Neck = new Vector3(-14, 0, 0), Head = new Vector3(8, 0, 0), Tail = new Vector3(-20, 0, 0), Wings = 50 }),
            (0.42f, new BeastPose
            {
                Body = new Vector3(0, 0.06f, 0.34f) * size, BodyTurn = new Vector3(-9, 0, 0), Neck = new Vector3(16, 0, 0), Head = new Vector3(-12, 0, 0), Jaw = 38, Tail = new Vector3(-35, 0, 0), Wings = 10,
                RightFore = new Vector3(0, 0.24f, 0.5f) * size, LeftFore = new Vector3(0, 0.16f, 0.42f) * size,
            }),
            (0.55f, new BeastPose { Body = new Vector3(0, -0.08f, 0.3f) * size, BodyTurn = new Vector3(5, 0, 0), Neck = new Vector3(24, 0, 0), Head = new Vector3(-8, 0, 0), Tail = new Vector3(-10, 0, 0), RightFore = new Vector3(0, 0, 0.3f) * size, LeftFore = new Vector3(0, 0, 0.26f) * size }),
            (1, default),
        ];
    }

    /// <summary>Head down, and up with whoever stands before it.</summary>
    private static (float, BeastPose)[] Toss(Beast beast)
    {
        var size = beast.Height;
        return
        [
            (0, default),
            (0.3f, new BeastPose { Body = new Vector3(0, -0.14f, -0.1f) * size, BodyTurn = new Vector3(9, 0, 0), Neck = new Vector3(34, 0, 0), Head = new Vector3(14, 0, 0), Tail = new Vector3(-30, 0, 0) }),
            (0.5f, new BeastPose { Body = new Vector3(0, 0.1f, 0.2f) * size, BodyTurn = new Vector3(-20, 0, 0), Neck = new Vector3(-34, 0, 0), Head = new Vector3(-22, 0, 0), Jaw = 26, RightFore = new Vector3(0, 0.34f, 0.2f) * size, LeftFore = new Vector3(0, 0.26f, 0.24f) * size }),
            (0.72f, new BeastPose { Body = new Vector3(0, -0.08f, 0.1f) * size, BodyTurn = new Vector3(4, 0, 0), Neck = new Vector3(4, 0, 0) }),
            (1, default),
        ];
    }

    private static (float, BeastPose)[] Howl()
    {
        // Held from 0.4 to 0.8 with a slight sway of the head. There are turns and no lengths in
        // it, so it needs no beast.
        var up = new BeastPose { ChestTurn = new Vector3(-8, 0, 0), Neck = new Vector3(-34, 0, 0), Head = new Vector3(-32, 0, 0), Jaw = 22, Tail = new Vector3(10, 0, 0), Wings = 60 };
        return [(0, default), (0.2f, new BeastPose { Neck = new Vector3(18, 0, 0) }), (0.4f, up), (0.8f, up with { Head = new Vector3(-36, 6, 0) }), (1, default)];
    }

    private static (float, BeastPose)[] Flinch(Beast beast) =>
    [
        (0, default),
        (0.2f, new BeastPose { Body = new Vector3(0, -0.06f, -0.14f) * beast.Height, BodyTurn = new Vector3(-3, 0, 6), Neck = new Vector3(-16, 18, 0), Head = new Vector3(10, 14, 12), Jaw = 16, Tail = new Vector3(25, 0, 0) }),
        (1, default),
    ];

    private static (float, BeastPose)[] Fall(Beast beast)
    {
        // Lowers the middle of the body to Girth above the ground, for the wolf from 0.82 to 0.2,
        // and lays it on its side. Limp takes the legs along. The body bounces once by a tenth of
        // Girth, and the last moment is lying instead of rest, for a state that holds.
        var lying = new BeastPose
        {
            Body = new Vector3(0, beast.Girth - beast.Height, 0), BodyTurn = new Vector3(0, 0, -84), Neck = new Vector3(14, 0, -6), Head = new Vector3(10, 0, 0), Jaw = 8, Limp = 1,
            RightFore = new Vector3(0, 0.06f, 0.2f) * beast.Height, LeftHind = new Vector3(0, 0.04f, -0.14f) * beast.Height, Tail = new Vector3(20, 0, 0),
        };
        return [(0, default), (0.3f, new BeastPose { Body = new Vector3(0, -0.2f * beast.Height, 0), BodyTurn = new Vector3(6, 0, -14), Neck = new Vector3(-20, 0, 0), Jaw = 24 }), (0.72f, lying), (0.82f, lying with { Body = lying.Body + new Vector3(0, beast.Girth * 0.1f, 0) }), (1, lying)];
    }

    // ---- to bones

    private static AnimationClip Clip(Beast beast, string name, float seconds, bool loops, Func<float, BeastPose> poseAt, float hit = 0)
    {
        // At least one step, because the parts are divided by it.
        var steps = Math.Max((int)MathF.Round(seconds * StepsPerSecond), 1);
        // Both ends are sampled, so 1.8 seconds give 54 steps and 55 poses. They lie one after
        // another, each with its bones in the order of Beast.Paths.
        var samples = Enumerable.Range(0, steps + 1).SelectMany(step => Bones(beast, poseAt((float)step / steps))).ToArray();
        // Without a hit there is no OnAttack. The hit is a part of the clip and becomes seconds
        // here.
        ClipEvent[] events = hit > 0 ? [new(hit * seconds, "OnAttack"), new(seconds, "OnExitAnimation")] : [new(seconds, "OnExitAnimation")];
        return new AnimationClip(name, Beast.Paths, samples, seconds, loops, events);
    }

    private static BonePose[] Bones(Beast beast, in BeastPose pose)
    {
        // Turns are relative to the parent, as the clip wants them; world and places are as seen
        // from the creature's root and serve to solve the legs.
        var (turns, world, places) = (new Quaternion[Beast.BoneCount], new Quaternion[Beast.BoneCount], new Vector3[Beast.BoneCount]);
        places[0] = beast.Place(BeastBone.Body) + pose.Body;
        // Parents first: each Set reads the world turn and the place of its parent, which would
        // still be zero otherwise.
        Set(BeastBone.Body, pose.BodyTurn);
        Set(BeastBone.Chest, pose.ChestTurn);
        Set(BeastBone.Neck, pose.Neck);
        Set(BeastBone.Head, pose.Head);
        Set(BeastBone.Jaw, new Vector3(pose.Jaw, 0, 0));
        Set(BeastBone.Tail, pose.Tail);
        Set(BeastBone.TailEnd, pose.Tail * 0.7f);
        Set(BeastBone.RightWing, new Vector3(0, 0, pose.Wings));
        Set(BeastBone.LeftWing, new Vector3(0, 0, -pose.Wings));
        Leg(BeastBone.RightFore, pose.RightFore, pose.Limp);
        Leg(BeastBone.LeftFore, pose.LeftFore, pose.Limp);
        Leg(BeastBone.RightHind, pose.RightHind, pose.Limp);
        Leg(BeastBone.LeftHind, pose.LeftHind, pose.Limp);
        // Apart from the body each bone keeps its resting offset, so bones never stretch.
        return [.. Enum.GetValues<BeastBone>().Select(bone => new BonePose(bone == BeastBone.Body ? places[0] : beast.Offset(bone), turns[(int)bone], Vector3.One))];

        void Set(BeastBone bone, Vector3 turn) => SetTurn(bone, Rotation.FromEuler(turn));

        void SetTurn(BeastBone bone, Quaternion turn)
        {
            turns[(int)bone] = turn;
            if (Beast.Parent(bone) is not { } parent)
            {
                world[(int)bone] = turn;
                return;
            }
            world[(int)bone] = world[(int)parent] * turn;
            places[(int)bone] = places[(int)parent] + Vector3.Transform(beast.Offset(bone), world[(int)parent]);
        }

        // Takes the parent's turn out again, so that SetTurn arrives at just this turn in the
        // world. The conjugate is the inverse because the turns have length 1. The bone must have
        // a parent.
        void SetWorld(BeastBone bone, Quaternion turn) => SetTurn(bone, Quaternion.Conjugate(world[(int)Beast.Parent(bone)!]) * turn);

        // Bends the leg so that its foot comes to where it belongs.
        void Leg(BeastBone leg, Vector3 foot, float limp)
        {
            // Puts the hip where chest or body have carried it; its place is read below, before
            // its real turn is known.
            SetTurn(leg, Quaternion.Identity);
            var body = world[(int)BeastBone.Body];
            // Where the foot belongs on the ground, whatever the body does; hanging is the same
            // point carried along by the body.
            var standing = beast.Place(leg + 2) + foot;
            var hanging = places[0] + Vector3.Transform(standing - beast.Place(BeastBone.Body), body);
            var (start, target) = (places[(int)leg], Vector3.Lerp(standing, hanging, limp));
            var (upper, lower) = (beast.Offset(leg + 1), beast.Offset(leg + 2));
            var bend = new Vector3(0, 0, leg >= BeastBone.RightHind ? -1 : 1);
            var (a, b, reach) = (upper.Length(), lower.Length(), target - start);
            // Keeps hip, knee and foot a possible triangle. A target out of reach is approached as
            // far as the leg allows, and the knee is never quite straight, so it has a side to
            // bend to.
            var length = Math.Clamp(reach.Length(), MathF.Abs(a - b) + 0.01f, (a + b) * 0.998f);
            var straight = Vector3.Normalize(reach);
            var towards = Vector3.Transform(bend, body);
            // The part of the bend that is square to the line from hip to foot, so moving the knee
            // along it doesn't disturb the distances.
            var aside = Vector3.Normalize(towards - (straight * Vector3.Dot(towards, straight)));
            // By the law of cosines, how far along that line the knee lies. With both bones 0.5
            // long and the foot 0.8 away it is 0.4, and the knee stands 0.3 aside.
            var along = ((a * a) + (length * length) - (b * b)) / (2 * length);
            var knee = start + (straight * along) + (aside * MathF.Sqrt(MathF.Max((a * a) - (along * along), 0)));
            SetWorld(leg, Pose.Align(upper, bend, knee - start, aside));
            SetTurn(leg + 1, Quaternion.Identity);
            // Aims at the end of the clamped length instead of the target, which may lie out of
            // reach.
            SetWorld(leg + 1, Pose.Align(lower, bend, start + (straight * length) - knee, aside));
            SetTurn(leg + 2, Quaternion.Identity);
            // A standing foot stays level however the leg is turned; a limp one turns with the
            // body.
            SetWorld(leg + 2, Quaternion.Slerp(Quaternion.Identity, body, limp));
        }
    }
}
