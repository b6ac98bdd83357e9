/*
 * Describes four-legged creatures by a few measures and colours, and builds them as skinned scene
 * objects. Place turns the measures into the resting place of each bone; the offsets, the bind
 * matrices, the mesh and the poses in BeastMoves rest on it, so a change there moves them
 * together. Create makes the bones, lets MakeMesh model the hide part by part with one Sculptor,
 * and adds the Animator. Bones are found by their number in BeastBone, so the order of that enum
 * ties arrays, mesh and clips to each other.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>The bones of all that goes on four legs, parents first. Riders sit on "Saddle"; "Top" is above the head.</summary>
public enum BeastBone
{
    /// <summary>
    /// Has to stay first: it is the root without a parent, and BeastMoves keeps its place at index
    /// 0.
    /// </summary>
    Body,
    Chest,
    Neck,
    Head,
    Jaw,
    Tail,
    TailEnd,
    RightWing,
    LeftWing,
    /// <summary>
    /// From here on each leg takes three numbers in a row, hip, knee and foot, fore legs before
    /// hind legs and right before left. LegPlace divides by three, and MakeLeg and BeastMoves add 1
    /// and 2 to the hip, so nothing may be put in between.
    /// </summary>
    RightFore,
    RightForeKnee,
    RightForeFoot,
    LeftFore,
    LeftForeKnee,
    LeftForeFoot,
    RightHind,
    RightHindKnee,
    RightHindFoot,
    LeftHind,
    LeftHindKnee,
    LeftHindFoot,
}

/// <summary>What a four-legged creature looks like, in metres. <see cref="Create"/> makes it; how it moves stands in <see cref="BeastMoves"/>.</summary>
public sealed record Beast
{
    /// <summary>
    /// Counts up to LeftHindFoot, so a bone added after that one has to take its place here.
    /// </summary>
    public const int BoneCount = (int)BeastBone.LeftHindFoot + 1;

    /// <summary>
    /// Read by the number of the bone, one entry for each. The first entry only fills the place of
    /// Body, for which Parent answers null without looking here.
    /// </summary>
    private static readonly BeastBone[] Parents =
    [
        BeastBone.Body, BeastBone.Body, BeastBone.Chest, BeastBone.Neck, BeastBone.Head, BeastBone.Body, BeastBone.Tail, BeastBone.Chest, BeastBone.Chest,
        BeastBone.Chest, BeastBone.RightFore, BeastBone.RightForeKnee, BeastBone.Chest, BeastBone.LeftFore, BeastBone.LeftForeKnee,
        BeastBone.Body, BeastBone.RightHind, BeastBone.RightHindKnee, BeastBone.Body, BeastBone.LeftHind, BeastBone.LeftHindKnee,
    ];

    /// <summary>Of its back.</summary>
    public float Height { get; init; } = 0.7f;

    /// <summary>How fast it will move while it trots, in metres a second.</summary>
    public float Speed { get; init; } = 4.8f;

    /// <summary>From the hips to the shoulders.</summary>
    public float Length { get; init; } = 0.6f;

    /// <summary>
    /// Roughly half the thickness of the trunk. It also sets how far apart the legs stand (0.62 of
    /// it to each side), where saddle, wings and comb sit, and how high the body lies when dead.
    /// </summary>
    public float Girth { get; init; } = 0.16f;

    /// <summary>Half the width of a leg.</summary>
    public float Leg { get; init; } = 0.05f;

    /// <summary>The way from the shoulders to the head.</summary>
    public Vector3 Neck { get; init; } = new(0, 0.2f, 0.24f);

    /// <summary>
    /// Half the width of the skull; eyes, jaw, nose and tusks are measured in it.
    /// </summary>
    public float Head { get; init; } = 0.13f;

    /// <summary>
    /// How far the snout reaches forward, beginning 0.62 of Head before the middle of the skull.
    /// </summary>
    public float Muzzle { get; init; } = 0.17f;

    /// <summary>
    /// The height of an ear above its root. On creatures with wings it makes a horn, which also
    /// sweeps back by 1.1 times this.
    /// </summary>
    public float Ear { get; init; } = 0.13f;

    /// <summary>
    /// About the length of the whole tail: TailEnd lies 0.45 of it behind the root, and MakeTail
    /// goes on beyond that to 0.945.
    /// </summary>
    public float Tail { get; init; } = 0.42f;

    /// <summary>Half the width of the tail in its middle.</summary>
    public float TailBush { get; init; } = 0.07f;

    public Color Coat { get; init; } = Color.Hex(0x7d8794);

    /// <summary>
    /// Also colours the lower jaw, the snout of those without wings, and the end of the tail of
    /// those without hooves.
    /// </summary>
    public Color Belly { get; init; } = Color.Hex(0xd5d8dc);

    public Color Feet { get; init; } = Color.Hex(0x565d69);

    public Color Eyes { get; init; } = Palette.Amber;

    /// <summary>Along the neck of horses and wolves.</summary>
    public Color? Mane { get; init; }

    /// <summary>
    /// Changes more than the feet: the snout slopes down further, and the tail keeps one colour to
    /// its tip.
    /// </summary>
    public bool HasHooves { get; init; }

    /// <summary>
    /// Only decides whether a saddle is modelled. Create adds the object "Saddle" to each beast,
    /// with or without it.
    /// </summary>
    public bool HasSaddle { get; init; }

    /// <summary>
    /// Also gives horns for ears, a thick tail and a comb, and leaves out the nose. The wing bones
    /// exist without it too, since clips have the same paths for each beast.
    /// </summary>
    public bool HasWings { get; init; }

    /// <summary>Thorns along the back, moss on it, and tusks.</summary>
    public bool IsThorny { get; init; }

    public static Beast Wolf { get; } = new()
    {
        Height = 0.82f, Speed = 4, Length = 0.66f, Girth = 0.2f, Leg = 0.06f, Neck = new(0, 0.2f, 0.3f), Head = 0.16f, Muzzle = 0.2f, Ear = 0.16f, Tail = 0.5f, TailBush = 0.09f, Mane = Color.Hex(0x59626f),
    };

    public static Beast Fox { get; } = new()
    {
        Height = 0.4f, Length = 0.32f, Girth = 0.095f, Leg = 0.03f, Neck = new(0, 0.13f, 0.13f), Head = 0.105f, Muzzle = 0.11f, Ear = 0.13f, Tail = 0.42f, TailBush = 0.085f,
        Coat = Color.Hex(0xe07b34), Belly = Palette.Cream, Feet = Palette.DarkLeather, Eyes = Palette.Leaf,
    };

    public static Beast Horse { get; } = new()
    {
        Height = 1.32f, Length = 0.95f, Girth = 0.27f, Leg = 0.075f, Neck = new(0, 0.52f, 0.4f), Head = 0.155f, Muzzle = 0.33f, Ear = 0.15f, Tail = 0.75f, TailBush = 0.1f,
        Coat = Color.Hex(0xa8693c), Belly = Color.Hex(0xb97b4b), Feet = Palette.Cream, Eyes = Palette.DarkLeather, Mane = Palette.Cream, HasHooves = true, HasSaddle = true,
    };

    public static Beast Dragon { get; } = new()
    {
        Height = 0.42f, Length = 0.32f, Girth = 0.13f, Leg = 0.045f, Neck = new(0, 0.2f, 0.13f), Head = 0.14f, Muzzle = 0.12f, Ear = 0.12f, Tail = 0.55f, TailBush = 0.045f,
        Coat = Palette.Teal, Belly = Palette.Gold, Feet = Palette.Teal.Darker(0.2f), Eyes = Palette.Amber, HasWings = true,
    };

    /// <summary>Carries two.</summary>
    public static Beast Drake { get; } = new()
    {
        Height = 1.12f, Length = 1.3f, Girth = 0.4f, Leg = 0.14f, Neck = new(0, 0.72f, 0.42f), Head = 0.25f, Muzzle = 0.38f, Ear = 0.3f, Tail = 1.55f, TailBush = 0.14f,
        Coat = Color.Hex(0x7d94a6), Belly = Palette.Cream, Feet = Color.Hex(0x56697c), Eyes = Palette.Amber, HasWings = true, HasSaddle = true,
    };

    /// <summary>
    /// The neck's Y is negative, so the head hangs lower than the shoulders.
    /// </summary>
    public static Beast Thornhide { get; } = new()
    {
        Height = 1.95f, Speed = 3, Length = 1.5f, Girth = 0.72f, Leg = 0.22f, Neck = new(0, -0.1f, 0.72f), Head = 0.46f, Muzzle = 0.58f, Ear = 0.36f, Tail = 0.6f, TailBush = 0.08f,
        Coat = Color.Hex(0x6f5a48), Belly = Color.Hex(0x8f7860), Feet = Palette.DarkLeather, Eyes = Palette.Crimson, Mane = Color.Hex(0x4b6b3a), HasHooves = true, IsThorny = true,
    };

    // ---- bones

    public static BeastBone? Parent(BeastBone bone) => bone == BeastBone.Body ? null : Parents[(int)bone];

    /// <summary>
    /// Paths from the object that Create returns down to each bone, such as "Body/Chest/Neck", in
    /// the order of the enum. The clips use them, so the objects of the bones must keep the names
    /// of the enum. Static initializers run from top to bottom, so this has to stay below Parents.
    /// </summary>
    public static string[] Paths { get; } = [.. Enum.GetValues<BeastBone>().Select(Path)];

    private static string Path(BeastBone bone) => Parent(bone) is { } parent ? $"{Path(parent)}/{bone}" : $"{bone}";

    /// <summary>Seen from the ground below its middle.</summary>
    public Vector3 Place(BeastBone bone)
    {
        // Forward is +Z and right is +X, with the ground at Y 0. Half the length lies before the
        // middle and half behind it.
        var (half, side) = (Length / 2, Girth * 0.62f);
        var shoulder = new Vector3(0, Height, half);
        return bone switch
        {
            BeastBone.Body => new Vector3(0, Height, 0),
            BeastBone.Chest => new Vector3(0, Height, half * 0.4f),
            BeastBone.Neck => shoulder + new Vector3(0, Girth * 0.2f, Girth * 0.5f),
            BeastBone.Head => shoulder + Neck,
            BeastBone.Jaw => shoulder + Neck + new Vector3(0, -Head * 0.35f, Head * 0.3f),
            BeastBone.Tail => new Vector3(0, Height + (Girth * 0.1f), -half - (Girth * 0.6f)),
            BeastBone.TailEnd => new Vector3(0, Height - (Tail * 0.2f), -half - (Girth * 0.6f) - (Tail * 0.45f)),
            BeastBone.RightWing => shoulder + new Vector3(Girth * 0.5f, Girth * 0.6f, -0.03f),
            BeastBone.LeftWing => shoulder + new Vector3(-Girth * 0.5f, Girth * 0.6f, -0.03f),
            _ => LegPlace(),
        };

        // Takes the bones that the switch doesn't name, which are those of the legs.
        Vector3 LegPlace()
        {
            // Counts from the right fore hip. For LeftHindKnee that is 19 - 9 = 10: at least 6, so
            // hind; 10 / 3 = 3 is odd, so left; 10 % 3 = 1, so the knee.
            var part = (int)bone - (int)BeastBone.RightFore;
            var (isHind, isLeft, joint) = (part >= 6, part / 3 % 2 == 1, part % 3);
            // Fore legs bend forwards at the knee, hind legs backwards at the hock.
            var place = joint switch
            {
                0 => new Vector3(side, Height * 0.84f, isHind ? -half : half),
                1 => new Vector3(side, Height * 0.43f, isHind ? -half - (Height * 0.07f) : half + (Height * 0.03f)),
                _ => new Vector3(side, Leg * 0.8f, isHind ? -half : half),
            };
            // The places above are those of right legs; the left ones are their mirror image in X.
            return isLeft ? place * new Vector3(-1, 1, 1) : place;
        }
    }

    /// <summary>
    /// The place relative to the parent. A plain difference is enough because no bone is turned at
    /// rest.
    /// </summary>
    public Vector3 Offset(BeastBone bone) => Place(bone) - (Parent(bone) is { } parent ? Place(parent) : Vector3.Zero);

    // ---- the body

    public SceneObject Create(string name, AnimatorController? controller = null)
    {
        // The enum gives parents before children, so the parent's object is there when a child
        // asks for it in the loop below.
        var body = new SceneObject(name);
        var bones = new SceneObject[BoneCount];
        foreach (var bone in Enum.GetValues<BeastBone>())
            bones[(int)bone] = new SceneObject($"{bone}", Parent(bone) is { } parent ? bones[(int)parent] : body) { LocalPosition = Offset(bone) };
        // Neither this nor "Top" is in the array of bones, so no skin hangs on them; they are
        // carried along by the body and the head.
        _ = new SceneObject("Saddle", bones[(int)BeastBone.Body]) { LocalPosition = new Vector3(0, Girth * 0.95f, 0.02f) };
        _ = new SceneObject("Top", bones[(int)BeastBone.Head]) { LocalPosition = new Vector3(0, Head * 2.2f, 0) };
        var renderer = new SceneObject("skin", body).Add<SkinnedRenderer>();
        renderer.Mesh = MakeMesh(name);
        // In the order of the enum, just as the bind matrices in MakeMesh. If one order changes
        // without the other, the skin follows the wrong bones.
        renderer.Bones = bones;
        renderer.SharedMaterials = [new Material("Character") { Name = "beast" }];
        // Without a controller a whole set of clips is computed for this one creature. Pass one in
        // to share it between creatures with the same measures.
        body.Add<Animator>().Controller = controller ?? BeastMoves.Controller(name, this);
        return body;
    }

    private Mesh MakeMesh(string name)
    {
        // One Sculptor collects the parts. MakeThorns lowers its Crease and doesn't set it back,
        // which is why it comes last.
        var clay = new Sculptor { Crease = 45 };
        Trunk(clay);
        // Steps from hip to hip: 9, 12, 15 and 18.
        for (var leg = BeastBone.RightFore; leg <= BeastBone.LeftHind; leg += 3)
            MakeLeg(clay, leg);
        MakeHead(clay);
        MakeTail(clay);
        if (HasSaddle)
            MakeSaddle(clay);
        if (HasWings)
        {
            MakeWings(clay);
            MakeComb(clay);
        }
        if (IsThorny)
            MakeThorns(clay);
        // The bind matrices undo the resting place of each bone. They are mere shifts, since no
        // bone is turned at rest.
        return clay.ToMesh(name, 0.5f, Girth * 1.3f, [.. Enum.GetValues<BeastBone>().Select(bone => Matrix4x4.CreateTranslation(-Place(bone)))]);
    }

    /// <summary>
    /// Shares a point between two bones by its Z: all back up to from - soft, all front as of from
    /// + soft, half and half at from. For the wolf's trunk, from is 0.132 and soft 0.165, so the
    /// change runs from -0.033 to 0.297. The third value of a Pull is the share of the second bone.
    /// soft must be above zero, because it is divided by.
    /// </summary>
    private static Pull Along(float z, float from, BeastBone back, BeastBone front, float soft)
    {
        var part = Math.Clamp((z - from + soft) / (soft * 2), 0, 1);
        return part <= 0 ? (int)back : part >= 1 ? (int)front : new Pull((int)back, (int)front, part);
    }

    private void Trunk(Sculptor clay)
    {
        // The rings run from the rump to the breast. Z is in metres, while Width, Depth and Up are
        // in units of Girth, so a stouter beast keeps its outline.
        var (half, middle) = (Length / 2, Place(BeastBone.Chest).Z);
        (float Z, float Width, float Depth, float Up)[] rings =
        [
            (-half - (Girth * 0.95f), 0.25f, 0.3f, 0.05f), (-half - (Girth * 0.7f), 0.7f, 0.72f, 0), (-half - (Girth * 0.1f), 0.95f, 1, 0), (-half * 0.4f, 0.86f, 0.9f, 0),
            (half * 0.1f, 0.92f, 1, -0.06f), (half * 0.7f, 1, 1.12f, -0.08f), (half + (Girth * 0.35f), 0.9f, 1.02f, 0), (half + (Girth * 0.85f), 0.5f, 0.62f, 0.12f),
        ];
        clay.Skin = null;
        // The belly leaves out the first and last ring, so it ends inside the coat. At a ring of
        // depth 1 it reaches 0.93 + 0.14 = 1.07 Girth down where the coat reaches 1, and it stays
        // narrower at the sides.
        foreach (var isBelly in new[] { false, true })
        {
            // A lighter belly shows a little below the coat.
            var (color, lower, size) = isBelly ? (Belly, -Girth * 0.14f, 0.93f) : (Coat, 0, 1);
            clay.Tube(
                [.. (isBelly ? rings[1..^1] : rings).Select(ring => new Ring(
                    new Vector3(0, Height + ((ring.Up - 0.12f) * Girth) + lower, ring.Z), ring.Width * Girth * size, ring.Depth * Girth * size, color, Along(ring.Z, middle, BeastBone.Body, BeastBone.Chest, half * 0.5f)))],
                12);
        }
        // The neck, from deep in the chest.
        var (neck, head) = (Place(BeastBone.Neck), Place(BeastBone.Head));
        // The first ring hangs wholly on the chest and the last wholly on the head, while those
        // between are shared, so the neck bends without coming loose at either end.
        clay.Tube(
            [
                new Ring(neck - new Vector3(0, Girth * 0.25f, Girth * 0.5f), Girth * 0.72f, Girth * 0.8f, Coat, (int)BeastBone.Chest),
                new Ring(Vector3.Lerp(neck, head, 0.25f), Girth * 0.58f, Girth * 0.68f, Coat, new Pull((int)BeastBone.Neck, (int)BeastBone.Chest, 0.4f)),
                new Ring(Vector3.Lerp(neck, head, 0.7f), Head * 0.82f, Head * 0.95f, Coat, new Pull((int)BeastBone.Neck, (int)BeastBone.Head, 0.3f)),
                new Ring(head, Head * 0.75f, Head * 0.8f, Coat, (int)BeastBone.Head),
            ],
            10);
        if (Mane is { } mane)
        {
            var up = Nape();
            const int Tufts = 7;
            for (var i = 0; i < Tufts; i++)
            {
                // The middle of each seventh, from 0.07 to 0.93, so no tuft sits right at either
                // end of the neck.
                var part = (i + 0.5f) / Tufts;
                var root = Vector3.Lerp(neck - new Vector3(0, 0, Girth * 0.5f), head, part);
                // Tufts shrink from the measure of the trunk to that of the head, as the neck
                // below them does.
                var reach = float.Lerp(Girth * 0.75f, Head, part);
                clay.Tube(
                    [
                        new Ring(root, Girth * 0.3f, Girth * 0.34f, mane, Bones(part)), new Ring(root + (up * reach * 0.85f), Girth * 0.24f, Girth * 0.32f, mane, Bones(part)),
                        new Ring(root + (up * reach * 1.35f) - new Vector3(0, 0, Girth * 0.35f), 0, 0, mane.Lighter(0.15f), Bones(part)),
                    ],
                    6);
            }
        }

        // Goes over from chest to neck and then from neck to head, much as the neck's own rings
        // do. The tufts at 0.07 and 0.21 follow the neck by 0.14 and 0.43, those at 0.36 and 0.5
        // wholly, and the last follows the head by 0.43.
        static Pull Bones(float part) => part < 0.3f ? new Pull((int)BeastBone.Chest, (int)BeastBone.Neck, part * 2) : new Pull((int)BeastBone.Neck, (int)BeastBone.Head, MathF.Max(part - 0.5f, 0));
    }

    /// <summary>The way out of the neck's upper side.</summary>
    private Vector3 Nape()
    {
        // The vector in brackets leads from the neck bone to the head bone. Crossed with X it
        // gives a way square to the neck in the middle plane: for the wolf (0, 0.16, 0.2) becomes
        // about (0, 0.78, -0.62), up and back. The sign is turned where the head lies behind the
        // neck bone, so that the result still points up.
        var way = Vector3.Normalize(Vector3.Cross(Neck - new Vector3(0, Girth * 0.2f, Girth * 0.5f), Vector3.UnitX));
        return way.Y < 0 ? -way : way;
    }

    /// <summary>
    /// Takes the hip of a leg; the knee and the foot are the next two bones. The rings above and
    /// below the knee each take a quarter from the bone on the other side, so that the bend stays
    /// round.
    /// </summary>
    private void MakeLeg(Sculptor clay, BeastBone leg)
    {
        var (root, knee, foot) = (Place(leg), Place(leg + 1), Place(leg + 2));
        var isHind = leg >= BeastBone.RightHind;
        var trunk = isHind ? BeastBone.Body : BeastBone.Chest;
        clay.Tube(
            [
                // Ends in the trunk, so that no edge of it stands out.
                new Ring(root + new Vector3(-root.X * 0.4f, Leg * 2.4f, 0), Leg * 0.8f, Leg * (isHind ? 1.6f : 1.2f), Coat, (int)trunk),
                new Ring(root + new Vector3(0, Leg * 0.8f, 0), Leg * 1.5f, Leg * (isHind ? 2.6f : 2), Coat, new Pull((int)trunk, (int)leg, 0.4f)),
                new Ring(Vector3.Lerp(root, knee, 0.35f), Leg * 1.4f, Leg * (isHind ? 2.1f : 1.6f), Coat, (int)leg),
                new Ring(Vector3.Lerp(root, knee, 0.8f), Leg, Leg * 1.15f, Coat, new Pull((int)leg, (int)leg + 1, 0.25f)),
                new Ring(Vector3.Lerp(knee, foot, 0.12f), Leg * 0.95f, Leg * 1.05f, Coat, new Pull((int)leg + 1, (int)leg, 0.25f)),
                new Ring(Vector3.Lerp(knee, foot, 0.5f), Leg * 0.78f, Leg * 0.85f, Feet, (int)leg + 1),
                new Ring(foot + new Vector3(0, Leg * 0.4f, 0), Leg * 0.85f, Leg * 0.9f, Feet, new Pull((int)leg + 1, (int)leg + 2, 0.5f)),
            ],
            8);
        if (HasHooves)
        {
            var hoof = Palette.DarkLeather.Darker(0.2f);
            // The foot bone stands 0.8 of Leg above the ground, so the hoof starts at Y 0 instead
            // of at the bone.
            clay.Tube([new Ring(foot with { Y = 0 }, Leg * 1.3f, Leg * 1.35f, hoof, (int)leg + 2), new Ring(foot + new Vector3(0, Leg * 0.5f, 0), Leg * 0.95f, Leg, hoof, (int)leg + 2)], 8);
        }
        else
        {
            // The middle lies at 0.7 of Leg and half the height is 0.72, so the paw just touches
            // the ground.
            clay.Ball(foot + new Vector3(0, -Leg * 0.1f, Leg * 0.7f), new Vector3(Leg * 1.15f, Leg * 0.72f, Leg * 1.7f), Feet, (int)leg + 2, 8, 5);
        }
    }

    private void MakeHead(Sculptor clay)
    {
        const int On = (int)BeastBone.Head;
        // The skull sits a little above and before its bone, so that the head turns about the top
        // of the neck. The parts of the face are placed from here.
        var at = Place(BeastBone.Head) + new Vector3(0, Head * 0.15f, Head * 0.25f);
        clay.Ball(at, new Vector3(Head, Head * 0.95f, Head * 1.05f), Coat, On, 12, 8);
        var (snout, horn) = HasWings ? (Coat.Darker(0.15f), Palette.Bone) : (Belly, Coat);
        // How far the snout drops on its way forward. Its second ring takes half of it and the
        // last two all of it; jaw, nose and tusks add it too, so that they stay with the snout.
        var slope = new Vector3(0, -Head * (HasHooves ? 0.95f : 0.35f), 0);
        clay.Tube(
            [
                new Ring(at + new Vector3(0, -Head * 0.12f, Head * 0.3f), Head * 0.75f, Head * 0.68f, Coat, On),
                new Ring(at + (slope * 0.5f) + new Vector3(0, -Head * 0.12f, Head * 0.6f + (Muzzle * 0.5f)), Head * 0.52f, Head * 0.46f, Coat, On),
                new Ring(at + slope + new Vector3(0, -Head * 0.12f, Head * 0.6f + (Muzzle * 0.92f)), Head * 0.44f, Head * 0.38f, snout, On),
                new Ring(at + slope + new Vector3(0, -Head * 0.12f, Head * 0.62f + Muzzle), Head * 0.28f, Head * 0.24f, snout, On),
            ],
            10);
        // The lower jaw opens.
        clay.Tube(
            [
                new Ring(at + new Vector3(0, -Head * 0.5f, Head * 0.2f), Head * 0.55f, Head * 0.3f, Belly, (int)BeastBone.Jaw),
                new Ring(at + slope + new Vector3(0, -Head * 0.5f, Head * 0.5f + (Muzzle * 0.85f)), Head * 0.34f, Head * 0.16f, Belly, (int)BeastBone.Jaw),
            ],
            8);
        if (!HasWings)
            clay.Ball(at + slope + new Vector3(0, Head * 0.1f, Head * 0.62f + Muzzle), new Vector3(Head * 0.2f, Head * 0.15f, Head * 0.14f), IsThorny ? Palette.Rose.Darker(0.2f) : Palette.Ink, On, 7, 5);
        foreach (var side in new[] { -1f, 1f })
        {
            // Set into the head, under a brow.
            var eye = at + new Vector3(side * Head * 0.62f, Head * 0.2f, Head * 0.66f);
            // White, iris, pupil and glint each stand out a little beyond the one before: their
            // fronts lie at 0.17, 0.2, 0.215 and 0.23 of Head before the eye's middle. If one is
            // enlarged or moved, the next can sink into it.
            clay.Ball(eye, new Vector3(Head * 0.2f, Head * 0.23f, Head * 0.17f), IsThorny ? Palette.Ink : Color.White, On, 8, 5);
            clay.Ball(eye + new Vector3(side * Head * 0.05f, -Head * 0.01f, Head * 0.07f), new Vector3(Head * 0.165f, Head * 0.2f, Head * 0.13f), Eyes, On, 8, 5);
            clay.Ball(eye + new Vector3(side * Head * 0.08f, 0, Head * 0.115f), new Vector3(Head * 0.1f, Head * 0.15f, Head * 0.1f), Palette.Ink, On, 7, 5);
            clay.Ball(eye + new Vector3(side * Head * 0.07f, Head * 0.08f, Head * 0.19f), new Vector3(Head * 0.04f), Color.White, On, 5, 3);
            clay.Ball(eye + new Vector3(side * Head * 0.02f, Head * 0.2f, Head * 0.03f), new Vector3(Head * 0.27f, Head * (IsThorny ? 0.13f : 0.08f), Head * 0.2f), Coat.Darker(0.12f), On, 8, 4);
            var ear = at + new Vector3(side * Head * 0.52f, Head * 0.6f, -Head * 0.15f);
            // An ear stands nearly upright, while a horn leans back further than it rises.
            var tip = ear + new Vector3(side * Ear * 0.35f, Ear, HasWings ? -Ear * 1.1f : -Ear * 0.1f);
            clay.Tube([new Ring(ear, Head * 0.3f, Head * 0.16f, horn, On), new Ring(Vector3.Lerp(ear, tip, 0.45f), Head * 0.26f, Head * 0.12f, horn, On), new Ring(tip, 0, 0, (HasWings ? Palette.Bone : Feet).Darker(0.1f), On)], 6);
            // What follows in this loop is for tusks; anything that other beasts need on both
            // sides has to stand above.
            if (!IsThorny)
                continue;
            var tusk = at + slope + new Vector3(side * Head * 0.42f, -Head * 0.3f, Head * 0.4f + (Muzzle * 0.75f));
            clay.Tube([new Ring(tusk, Head * 0.13f, Head * 0.13f, Palette.Bone, On), new Ring(tusk + new Vector3(side * Head * 0.35f, Head * 0.25f, Head * 0.3f), Head * 0.1f, Head * 0.1f, Palette.Bone, On), new Ring(tusk + new Vector3(side * Head * 0.3f, Head * 0.85f, Head * 0.45f), 0, 0, Color.White, On)], 7);
        }
    }

    private void MakeTail(Sculptor clay)
    {
        var (root, end) = (Place(BeastBone.Tail), Place(BeastBone.TailEnd));
        // As far again behind the end bone as that lies behind the root, and a tenth more, so the
        // last part swings with TailEnd alone.
        var tip = end + ((end - root) * 1.1f);
        // A horse's tail is of the hair of its mane. Thornhide has hooves and a mane as well,
        // hence the last condition.
        var color = HasHooves && Mane is { } mane && !IsThorny ? mane : Coat;
        // Only those with wings have a tail as strong as their body.
        var (first, middle) = HasWings ? (Girth * 0.68f, Girth * 0.5f) : (TailBush * 0.5f, TailBush * 0.85f);
        // The first ring lies inside the rump and hangs on the body, so no gap opens when the tail
        // swings.
        clay.Tube(
            [
                new Ring(root + new Vector3(0, 0, Girth * 0.3f), first, first, color, (int)BeastBone.Body),
                new Ring(Vector3.Lerp(root, end, 0.5f), middle, middle, color, (int)BeastBone.Tail),
                new Ring(end, TailBush, TailBush, color, new Pull((int)BeastBone.Tail, (int)BeastBone.TailEnd, 0.6f)),
                new Ring(Vector3.Lerp(end, tip, 0.55f), TailBush * 0.85f, TailBush * 0.85f, HasHooves ? color : Belly, (int)BeastBone.TailEnd),
                new Ring(tip, 0, 0, HasHooves ? color : Belly, (int)BeastBone.TailEnd),
            ],
            8);
    }

    private void MakeSaddle(Sculptor clay)
    {
        const int On = (int)BeastBone.Body;
        // The same axis as the coat's rings in Trunk, 0.12 of Girth below Height, so that the
        // cloth lies evenly around the body.
        var back = new Vector3(0, Height - (Girth * 0.12f), 0);
        // Z is in metres, so the cloth is 0.54 long on any beast, and just its girth grows along.
        // Blue and gold rings stand 0.01 or less apart, which keeps the borders between the
        // colours sharp.
        clay.Tube([Cloth(-0.27f, 1.02f, Palette.Blue), Cloth(-0.26f, 1.07f, Palette.Gold), Cloth(-0.22f, 1.07f, Palette.Gold), Cloth(-0.215f, 1.05f, Palette.Blue), Cloth(0.215f, 1.08f, Palette.Blue), Cloth(0.22f, 1.1f, Palette.Gold), Cloth(0.26f, 1.1f, Palette.Gold), Cloth(0.27f, 1.02f, Palette.Blue)], 12);
        clay.Ball(back + new Vector3(0, Girth * 1.02f, 0.01f), new Vector3(Girth * 0.55f, 0.05f, 0.24f), Palette.Leather, On, 10, 5);
        clay.Ball(back + new Vector3(0, Girth * 1.2f, -0.2f), new Vector3(Girth * 0.5f, 0.07f, 0.05f), Palette.DarkLeather, On, 9, 5);
        clay.Ball(back + new Vector3(0, Girth * 1.2f, 0.2f), new Vector3(0.05f, 0.08f, 0.05f), Palette.DarkLeather, On, 8, 5);

        Ring Cloth(float z, float size, Color color) => new(back + new Vector3(0, 0, z), Girth * 0.92f * size, Girth * size, color, On);
    }

    private void MakeWings(Sculptor clay)
    {
        foreach (var side in new[] { -1f, 1f })
        {
            var bone = side > 0 ? BeastBone.RightWing : BeastBone.LeftWing;
            // The measure handed over grows with the beast: 1.12 + 0.7 * 1.3 = 2.03 for the drake.
            // Each wing hangs on its own bone, which BeastMoves turns in opposite ways left and
            // right.
            Wings.Leather(clay, Place(bone), side, Height + (Length * 0.7f), Coat, Palette.Amber, (int)bone);
        }
    }

    /// <summary>Plates from the head to the tip of the tail; a saddle keeps its place.</summary>
    private void MakeComb(Sculptor clay)
    {
        var (neck, head, tail, end) = (Place(BeastBone.Neck), Place(BeastBone.Head), Place(BeastBone.Tail), Place(BeastBone.TailEnd));
        var up = Nape();
        // Four plates at 0.15, 0.41, 0.67 and 0.93 of the neck. They move closer and shrink
        // towards the head; the first two follow the neck, the others the head.
        for (var i = 0; i < 4; i++)
            Plate(Vector3.Lerp(neck, head, 0.15f + (i * 0.26f)) + (up * float.Lerp(Girth * 0.6f, Head * 0.85f, i / 3f)), up, 1 - (i * 0.12f), i < 2 ? (int)BeastBone.Neck : (int)BeastBone.Head);
        // One plate before the saddle and one behind it: on the drake at 0.69 and -0.59, while the
        // cloth ends at 0.27 to either side.
        Plate(new Vector3(0, Height + (Girth * 0.95f), (Length / 2) + (Girth * 0.1f)), Vector3.UnitY, 1.1f, (int)BeastBone.Chest);
        Plate(new Vector3(0, Height + (Girth * 0.85f), (-Length / 2) + (Girth * 0.15f)), Vector3.UnitY, 1.1f, (int)BeastBone.Body);
        for (var i = 0; i < 6; i++)
        {
            // Runs on past 1, the end bone, up to 1.7; the tail's tip is at 2.1. The thickness
            // follows the strong tail that MakeTail gives to those with wings.
            var part = i * 0.34f;
            var thick = float.Lerp(Girth * 0.6f, TailBush * 0.5f, MathF.Min(part / 1.6f, 1));
            Plate(tail + ((end - tail) * part) + new Vector3(0, thick, 0), Vector3.UnitY, 1 - (i * 0.11f), part < 1 ? (int)BeastBone.Tail : (int)BeastBone.TailEnd);
        }

        void Plate(Vector3 root, Vector3 way, float size, Pull bones) => clay.Tube(
            [
                new Ring(root - (way * Girth * 0.25f), Girth * 0.1f, Girth * 0.42f * size, Palette.Amber.Darker(0.15f), bones),
                new Ring(root + (way * Girth * 0.62f * size) - new Vector3(0, 0, Girth * 0.3f * size), 0, 0, Palette.Gold, bones),
            ],
            5, Vector3.UnitX);
    }

    private void MakeThorns(Sculptor clay)
    {
        clay.Crease = 20;
        // A fixed seed gives the same thorns each time. One more or one fewer draw changes those
        // that come after it.
        var random = new Random(4);
        for (var row = 0; row < 9; row++)
        {
            for (var column = -2; column <= 2; column++)
            {
                // The remainder keeps its sign, so column -1 is moved half a row back and column 1
                // half a row forward, while -2, 0 and 2 stay. Part can thus run from -0.0625 to
                // 1.0625, a little beyond both ends. The turn goes up to 1 radian, about 57
                // degrees, to either side.
                var (part, turn) = ((row + (column % 2 * 0.5f)) / 8, column * 0.5f);
                var z = float.Lerp(-Length * 0.62f, Length * 0.62f, part);
                var (sin, cos) = MathF.SinCos(turn);
                var way = Vector3.Normalize(new Vector3(sin, cos, -0.45f));
                var root = new Vector3(sin * Girth * 0.8f, Height + (cos * Girth * 0.82f), z);
                // Longest on the spine: at a Girth of 0.72 from 0.43 to 0.7 metres, while the
                // outermost columns start at 0.28.
                var length = Girth * (0.75f - (MathF.Abs(column) * 0.13f)) * (0.8f + (random.NextSingle() * 0.5f));
                // The same split as in Trunk, where half * 0.5 is also a quarter of Length, so the
                // thorns move with the hide under them.
                var bones = Along(z, Place(BeastBone.Chest).Z, BeastBone.Body, BeastBone.Chest, Length * 0.25f);
                clay.Tube([new Ring(root - (way * 0.06f), 0.1f, 0.1f, Palette.Bark.Darker(0.2f), bones), new Ring(root + (way * length), 0, 0, Palette.Bone, bones)], 6);
                if ((row + column) % 2 == 0)
                    clay.Ball(root, new Vector3(0.24f, 0.12f, 0.26f), Plants.Leaves.Darker(0.15f).Lighter(random.NextSingle() * 0.2f), bones, 7, 4);
            }
        }
    }
}
