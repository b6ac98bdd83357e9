using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Art;

/// <summary>
/// A posture as an animator thinks of it: where hips, hands and feet are; knees and elbows follow from that. Turns are
/// degrees (x bends forwards, y turns to the right, z leans), places are metres. Hands and feet count outwards from the body's
/// middle in x, so that both sides are described alike.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Pose
{
    /// <summary>Away from where they are when standing upright.</summary>
    public Vector3 Hips;
    public Vector3 HipsTurn;
    public Vector3 Spine;
    public Vector3 Chest;
    public Vector3 Head;

    /// <summary>From the shoulder, seen by the chest; an arm is 0.43 long.</summary>
    public Vector3 RightHand;

    /// <summary>Where the elbow points.</summary>
    public Vector3 RightElbow;

    /// <summary>Where a thing in the fist points; all zero leaves the fist in line with the arm.</summary>
    public Vector3 RightAim;
    public Vector3 LeftHand;
    public Vector3 LeftElbow;
    public Vector3 LeftAim;

    /// <summary>The ankles, from where they are when standing upright.</summary>
    public Vector3 RightFoot;

    /// <summary>x: toes down, y: toes outwards.</summary>
    public Vector3 RightFootTurn;
    public Vector3 LeftFoot;
    public Vector3 LeftFootTurn;

    /// <summary>x: eyes open (0 or less) to closed (1).</summary>
    public Vector3 Eyes;

    /// <summary>At ease.</summary>
    public static Pose Standing { get; } = new()
    {
        RightHand = new(0.13f, -0.385f, 0.03f), RightElbow = new(0.5f, 0, -1),
        LeftHand = new(0.13f, -0.385f, 0.03f), LeftElbow = new(0.5f, 0, -1),
        RightFoot = new(0.015f, 0, -0.01f), RightFootTurn = new(0, 8, 0),
        LeftFoot = new(0.015f, 0, 0.02f), LeftFootTurn = new(0, 8, 0),
    };

    private static readonly int Numbers = Marshal.SizeOf<Pose>() / sizeof(float);

    /// <summary>A smooth way through four postures, between the second and the third.</summary>
    public static Pose Through(in Pose before, in Pose from, in Pose to, in Pose after, float part, Vector3 spans)
    {
        var pose = default(Pose);
        var a = Parts(before);
        var b = Parts(from);
        var c = Parts(to);
        var d = Parts(after);
        var into = MemoryMarshal.Cast<Pose, float>(new Span<Pose>(ref pose));
        var (t2, t3) = (part * part, part * part * part);
        for (var i = 0; i < Numbers; i++)
        {
            var slopeB = Slope(a[i], b[i], c[i], spans.X, spans.Y) * spans.Y;
            var slopeC = Slope(b[i], c[i], d[i], spans.Y, spans.Z) * spans.Y;
            into[i] = (((2 * t3) - (3 * t2) + 1) * b[i]) + ((t3 - (2 * t2) + part) * slopeB) + (((3 * t2) - (2 * t3)) * c[i]) + ((t3 - t2) * slopeC);
        }
        return pose;

        static ReadOnlySpan<float> Parts(in Pose pose) => MemoryMarshal.Cast<Pose, float>(new ReadOnlySpan<Pose>(in pose));

        // Flat at turning points, so that nothing overshoots.
        static float Slope(float left, float middle, float right, float leftSpan, float rightSpan)
        {
            var (first, second) = ((middle - left) / MathF.Max(leftSpan, 1e-4f), (right - middle) / MathF.Max(rightSpan, 1e-4f));
            return first * second <= 0 ? 0 : 2 * first * second / (first + second);
        }
    }

    // ---- to bones

    /// <summary>The turn of every bone, seen from its parent, and the place of the hips.</summary>
    public readonly BonePose[] ToBones(Vector3 hair = default, Vector3 cape = default, Vector3 capeEnd = default)
    {
        var world = new Quaternion[Skeleton.Count];
        var places = new Vector3[Skeleton.Count];
        var turns = new Quaternion[Skeleton.Count];
        Set(Bone.Hips, Rotation.FromEuler(HipsTurn));
        places[(int)Bone.Hips] = Skeleton.Place(Bone.Hips) + Hips;
        Set(Bone.Spine, Rotation.FromEuler(Spine));
        Set(Bone.Chest, Rotation.FromEuler(Chest));
        // Neck and head share the turn, and look ahead by themselves when the body bends.
        var half = Quaternion.Slerp(Quaternion.Identity, Rotation.FromEuler(Head), 0.5f);
        Set(Bone.Neck, half);
        Set(Bone.Head, half);
        Set(Bone.Eyes, Quaternion.Identity);
        Set(Bone.Hair, Rotation.FromEuler(hair));
        Set(Bone.Cape, Rotation.FromEuler(cape));
        Set(Bone.CapeEnd, Rotation.FromEuler(capeEnd));
        Arm(Bone.RightArm, RightHand, RightElbow, RightAim, 1);
        Arm(Bone.LeftArm, LeftHand, LeftElbow, LeftAim, -1);
        Leg(Bone.RightLeg, RightFoot, RightFootTurn, 1);
        Leg(Bone.LeftLeg, LeftFoot, LeftFootTurn, -1);

        var poses = new BonePose[Skeleton.Count];
        for (var bone = Bone.Hips; bone < Bone.Crown; bone++)
            poses[(int)bone] = new BonePose(Skeleton.Offset(bone), turns[(int)bone], Vector3.One);
        poses[(int)Bone.Hips] = new BonePose(places[(int)Bone.Hips], turns[(int)Bone.Hips], Vector3.One);
        var lids = 1 - (0.92f * Math.Clamp(Eyes.X, 0, 1));
        poses[(int)Bone.Eyes] = new BonePose(Skeleton.Offset(Bone.Eyes), Quaternion.Identity, new Vector3(1, lids, 1));
        return poses;

        void Set(Bone bone, Quaternion turn)
        {
            turns[(int)bone] = turn;
            if (Skeleton.Parent(bone) is not { } parent)
            {
                world[(int)bone] = turn;
                return;
            }
            world[(int)bone] = world[(int)parent] * turn;
            places[(int)bone] = places[(int)parent] + Vector3.Transform(Skeleton.Offset(bone), world[(int)parent]);
        }

        void SetWorld(Bone bone, Quaternion turn) => Set(bone, Quaternion.Conjugate(world[(int)Skeleton.Parent(bone)!]) * turn);

        void Arm(Bone arm, Vector3 hand, Vector3 elbowWay, Vector3 aim, float side)
        {
            var mirror = new Vector3(side, 1, 1);
            Set(arm, Quaternion.Identity);
            var chest = world[(int)Bone.Chest];
            var target = places[(int)arm] + Vector3.Transform(hand * mirror, chest);
            var way = Skeleton.ArmWay * mirror;
            Limb(arm, target, Vector3.Transform(elbowWay * mirror, chest), way, way, -Vector3.UnitZ, Skeleton.UpperArm, Skeleton.LowerArm);
            // The wrist turns no further than the aim asks for; a faint aim turns it only in part.
            var grip = Vector3.Transform(Vector3.UnitZ, world[(int)arm + 1]);
            var turn = Between(grip, Vector3.Normalize(Vector3.Transform(aim * mirror, chest) + (grip * 1e-4f)));
            SetWorld(arm + 2, Quaternion.Slerp(Quaternion.Identity, turn, MathF.Min(aim.Length() * 1.5f, 1)) * world[(int)arm + 1]);
        }

        void Leg(Bone leg, Vector3 foot, Vector3 footTurn, float side)
        {
            Set(leg, Quaternion.Identity);
            var ankle = Skeleton.Place(leg + 2) + (foot * new Vector3(side, 1, 1));
            var turn = Rotation.FromEuler(footTurn * new Vector3(1, side, side));
            var knee = Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(0, footTurn.Y * side, 0) * Quaternion.Slerp(Quaternion.Identity, world[(int)Bone.Hips], 0.5f));
            var (upper, lower) = (Skeleton.Offset(leg + 1), Skeleton.Offset(leg + 2));
            Limb(leg, ankle, knee, upper, lower, Vector3.UnitZ, upper.Length(), lower.Length());
            SetWorld(leg + 2, turn);
        }

        // Bends a limb so that its end reaches the target, with the joint towards a side.
        void Limb(Bone first, Vector3 target, Vector3 towards, Vector3 firstWay, Vector3 secondWay, Vector3 modelledTowards, float upper, float lower)
        {
            var start = places[(int)first];
            var reach = target - start;
            var length = Math.Clamp(reach.Length(), MathF.Abs(upper - lower) + 0.01f, (upper + lower) * 0.9985f);
            var straight = Vector3.Normalize(reach);
            var aside = towards - (straight * Vector3.Dot(towards, straight));
            aside = aside.LengthSquared() > 1e-8f ? Vector3.Normalize(aside) : Vector3.UnitZ;
            var along = ((upper * upper) + (length * length) - (lower * lower)) / (2 * length);
            var away = MathF.Sqrt(MathF.Max((upper * upper) - (along * along), 0));
            var joint = start + (straight * along) + (aside * away);
            SetWorld(first, Align(firstWay, modelledTowards, joint - start, aside));
            Set(first + 1, Quaternion.Identity);
            SetWorld(first + 1, Align(secondWay, modelledTowards, start + (straight * length) - joint, aside));
            Set(first + 2, Quaternion.Identity);
        }
    }

    /// <summary>The turn that brings one way exactly to another, and a second one as near as it can.</summary>
    internal static Quaternion Align(Vector3 from, Vector3 fromSide, Vector3 to, Vector3 toSide) =>
        Frame(to, toSide) * Quaternion.Conjugate(Frame(from, fromSide));

    /// <summary>The shortest turn from one direction to another.</summary>
    private static Quaternion Between(Vector3 from, Vector3 to)
    {
        var cross = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(cross, 1.0001f + Vector3.Dot(from, to)));
    }

    private static Quaternion Frame(Vector3 forward, Vector3 up) => Rotation.Look(forward, up);
}
