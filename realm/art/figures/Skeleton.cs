using System.Numerics;
using Engine;

namespace Art;

/// <summary>The bones that clips move, parents first.</summary>
public enum Bone
{
    Hips,
    Spine,
    Chest,
    Neck,
    Head,
    Eyes,
    Hair,
    Cape,
    CapeEnd,
    RightArm,
    RightElbow,
    RightHand,
    LeftArm,
    LeftElbow,
    LeftHand,
    RightLeg,
    RightKnee,
    RightFoot,
    LeftLeg,
    LeftKnee,
    LeftFoot,

    /// <summary>Hat and hair that stand where a helmet would be. Clips leave it alone, so that scripts may shrink it.</summary>
    Crown,
}

/// <summary>
/// The one skeleton of all humanoids, in metres, as it is modelled: upright, arms half raised. No bone is turned in that pose.
/// Things are hung on the points "RightWeapon", "LeftWeapon", "Back" and "Top", whose names the realm's tables use.
/// </summary>
public static class Skeleton
{
    /// <summary>Of the bones that clips move.</summary>
    public const int Count = (int)Bone.Crown;

    public const float UpperArm = 0.225f;
    public const float LowerArm = 0.205f;
    public const float Ankle = 0.085f;

    /// <summary>The way of the right arm.</summary>
    public static readonly Vector3 ArmWay = Vector3.Normalize(new Vector3(0.62f, -0.78f, 0));

    private static readonly Bone[] Parents =
    [
        Bone.Hips, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck, Bone.Head, Bone.Head, Bone.Chest, Bone.Cape,
        Bone.Chest, Bone.RightArm, Bone.RightElbow, Bone.Chest, Bone.LeftArm, Bone.LeftElbow,
        Bone.Hips, Bone.RightLeg, Bone.RightKnee, Bone.Hips, Bone.LeftLeg, Bone.LeftKnee, Bone.Head,
    ];

    private static readonly Vector3[] Places = MakePlaces();

    public static Bone? Parent(Bone bone) => bone == Bone.Hips ? null : Parents[(int)bone];

    /// <summary>Seen from the ground between the feet.</summary>
    public static Vector3 Place(Bone bone) => Places[(int)bone];

    /// <summary>Seen from the parent.</summary>
    public static Vector3 Offset(Bone bone) => Place(bone) - (Parent(bone) is { } parent ? Place(parent) : Vector3.Zero);

    /// <summary>The paths of the bones below the body, for clips.</summary>
    public static string[] Paths { get; } = [.. Enum.GetValues<Bone>().Take(Count).Select(Path)];

    public static Matrix4x4[] BindPoses => [.. Places.Select(place => Matrix4x4.CreateTranslation(-place))];

    private static string Path(Bone bone) => Parent(bone) is { } parent ? $"{Path(parent)}/{bone}" : $"{bone}";

    /// <summary>Makes the bones as scene objects below a body.</summary>
    public static SceneObject[] Create(SceneObject body)
    {
        var bones = new SceneObject[Places.Length];
        foreach (var bone in Enum.GetValues<Bone>())
            bones[(int)bone] = new SceneObject($"{bone}", Parent(bone) is { } parent ? bones[(int)parent] : body) { LocalPosition = Offset(bone) };
        Hold("RightWeapon", Bone.RightHand, ArmWay);
        Hold("LeftWeapon", Bone.LeftHand, ArmWay * new Vector3(-1, 1, 1));
        _ = new SceneObject("Back", bones[(int)Bone.Chest]) { LocalPosition = new Vector3(0, 0.08f, -0.15f) };
        _ = new SceneObject("Top", bones[(int)Bone.Head]) { LocalPosition = new Vector3(0, 0.55f, 0) };
        return bones;

        // A weapon points forwards (z) out of a fist that hangs down, its edge (-y) away from the arm.
        void Hold(string name, Bone hand, Vector3 way) => _ = new SceneObject(name, bones[(int)hand])
        {
            LocalPosition = way * 0.055f,
            LocalRotation = Rotation.Look(Vector3.UnitZ, -way),
        };
    }

    /// <summary>A bone of a body that <see cref="Create"/> has given them.</summary>
    public static SceneObject Find(SceneObject body, Bone bone) => body.Find(Path(bone))!;

    /// <summary>Where a hand of a body holds its weapon.</summary>
    public static SceneObject Fist(SceneObject body, bool isLeft = false) =>
        isLeft ? Find(body, Bone.LeftHand).Find("LeftWeapon")! : Find(body, Bone.RightHand).Find("RightWeapon")!;

    private static Vector3[] MakePlaces()
    {
        var shoulder = new Vector3(0.158f, 1.175f, 0);
        var elbow = shoulder + (ArmWay * UpperArm);
        var hand = elbow + (ArmWay * LowerArm);
        var mirror = new Vector3(-1, 1, 1);
        return
        [
            new(0, 0.72f, 0), new(0, 0.84f, 0), new(0, 1, 0), new(0, 1.24f, 0), new(0, 1.31f, 0),
            new(0, 1.48f, 0.19f), new(0, 1.6f, -0.2f), new(0, 1.2f, -0.12f), new(0, 0.86f, -0.18f),
            shoulder, elbow, hand, shoulder * mirror, elbow * mirror, hand * mirror,
            new(0.082f, 0.68f, 0), new(0.086f, 0.38f, 0.008f), new(0.088f, Ankle, 0),
            new(-0.082f, 0.68f, 0), new(-0.086f, 0.38f, 0.008f), new(-0.088f, Ankle, 0), new(0, 1.5f, 0),
        ];
    }
}
