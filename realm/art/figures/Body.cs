/*
 * Models a figure's trunk, limbs, clothes and headgear out of tubes, balls, boxes and quads, each
 * tied to skeleton bones so that it moves with them. Make is the entry point: it builds the trunk,
 * then each limb pair from one right-hand model, then the clothes and headgear that the figure's
 * settings select. The methods share two pieces of state on the sculptor: Place, the transform for
 * what is built next, and Skin, a function from a point to its bones. Parts that pass default
 * bones are built while Skin is set; limbs and hats name their bones themselves. Whoever sets
 * Place or Skin puts it back afterwards, so each method can count on a neutral start.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Trunk and limbs in their clothes.</summary>
internal sealed class Body(Sculptor clay, Figure figure)
{
    /// <summary>
    /// Read once at construction; it selects the trunk outline and the measures of the clothes that
    /// must fit over it.
    /// </summary>
    private readonly bool _isFemale = figure.Sex == Sex.Female;

    public void Make()
    {
        clay.Crease = 55;
        Trunk();
        foreach (var isLeft in new[] { false, true })
        {
            // The limbs are modelled at positive X, the figure's right, and scaling X by -1 turns
            // the same shapes into left ones. Only the geometry is mirrored this way, so Leg and
            // Arm still need isLeft to pick the bones.
            clay.Place = isLeft ? Matrix4x4.CreateScale(-1, 1, 1) : Matrix4x4.Identity;
            Leg(isLeft);
            Arm(isLeft);
        }
        // The clothes are modelled round the middle of the body, so the mirror of the last pass
        // has to be taken off first.
        clay.Place = Matrix4x4.Identity;
        switch (figure.Outfit)
        {
            case Outfit.Swordsman:
                Swordsman();
                break;
            case Outfit.Mage:
                Mage();
                break;
            case Outfit.Archer:
                Archer();
                break;
            case Outfit.Wild:
                Wild();
                break;
            default:
                // Skirt does not scale its hem by bulk, so the scaling is put into the width here.
                // A bulk of 0.9 keeps 0.19, while 1.2 gives 0.228.
                Skirt(figure.Main, 0.59f, 0.19f * MathF.Max(figure.Bulk, 1));
                Belt(figure.Second);
                break;
        }
        if (figure.Apron is { } apron)
            Apron(apron);
        switch (figure.Headgear)
        {
            // The usual headgear exists only for a mage; with another outfit no case matches and
            // the head stays bare. Straw and mushroom hats go with any outfit.
            case Headgear.Usual when figure.Outfit == Outfit.Mage:
                Hat();
                break;
            case Headgear.Straw:
                StrawHat();
                break;
            case Headgear.Mushroom:
                Wilds.Mushroom(clay, new Vector3(0, 1.05f, -0.01f), 0.88f, Palette.Crimson, (int)Bone.Head);
                break;
        }
    }

    // ---- bones by place

    private static Pull Upright(Vector3 point)
    {
        // Each bone takes over softly from the one below.
        (float Height, Bone Bone)[] chain = [(0.78f, Bone.Hips), (0.92f, Bone.Spine), (1.2f, Bone.Chest), (1.28f, Bone.Neck), (9, Bone.Head)];
        // Heights are the tops of the bones' ranges, in rising order, and the first range that
        // reaches the point wins. The blend runs from 0.05 below a top to 0.05 above it: at 0.78
        // the part is 0.5, half hips and half spine, while at 0.85 the hips are passed and the
        // spine's own blend has not begun, so the spine pulls alone.
        for (var i = 0; i < chain.Length; i++)
        {
            var (top, bone) = chain[i];
            if (point.Y > top + 0.05f)
                continue;
            var part = Math.Clamp((point.Y - (top - 0.05f)) / 0.1f, 0, 1);
            // The last entry has no bone above it to blend with, so the index check must come
            // before chain[i + 1] is read.
            return i + 1 < chain.Length && part > 0 ? new Pull((int)bone, (int)chain[i + 1].Bone, part) : (int)bone;
        }
        return (int)Bone.Head;
    }

    /// <summary>Skirts follow both legs, the nearer one more, and the hips at the belt.</summary>
    private static Pull Hanging(Vector3 point)
    {
        // Above the hips the cloth must move exactly as the trunk beneath it does, so the same
        // function decides.
        if (point.Y > 0.78f)
            return Upright(point);
        // The legs' share grows from 0 at height 0.78 to its limit of 0.8 at 0.53, so the hips
        // keep a fifth even at a low hem.
        var legs = Math.Clamp((0.78f - point.Y) / 0.25f, 0, 1) * 0.8f;
        // Splits the legs' share by side: 0.5 in the middle, all right from X 0.08 and all left
        // from -0.08. At X 0.04 and height 0.655 the legs have 0.4 together and right is 0.75,
        // giving 0.3 to the right leg and 0.1 to the left.
        var right = Math.Clamp((point.X / 0.16f) + 0.5f, 0, 1);
        return new Pull((int)Bone.Hips, (int)Bone.RightLeg, legs * right, (int)Bone.LeftLeg, legs * (1 - right));
    }

    // ---- trunk

    private void Trunk()
    {
        // The rings below pass default bones, so this must be set before the first tube and stay
        // until the neck is done.
        clay.Skin = Upright;
        var bulk = figure.Bulk;
        var (shirt, trousers) = (figure.Main, figure.Second);
        (float Height, float Width, float Depth, float Forward)[] outline = _isFemale
            ?
            [
                (0.625f, 0.1f, 0.09f, 0), (0.68f, 0.142f, 0.118f, 0), (0.74f, 0.145f, 0.115f, 0), (0.8f, 0.122f, 0.098f, 0),
                (0.87f, 0.104f, 0.086f, 0), (0.95f, 0.116f, 0.095f, 0.004f), (1.04f, 0.138f, 0.118f, 0.012f),
                (1.1f, 0.14f, 0.112f, 0.008f), (1.17f, 0.132f, 0.09f, 0), (1.215f, 0.1f, 0.074f, 0), (1.245f, 0.06f, 0.058f, 0),
            ]
            :
            [
                (0.625f, 0.1f, 0.09f, 0), (0.68f, 0.135f, 0.112f, 0), (0.74f, 0.138f, 0.112f, 0), (0.8f, 0.132f, 0.106f, 0),
                (0.88f, 0.128f, 0.1f, 0), (0.97f, 0.148f, 0.11f, 0.004f), (1.06f, 0.168f, 0.12f, 0.006f),
                (1.13f, 0.17f, 0.114f, 0.003f), (1.18f, 0.155f, 0.1f, 0), (1.22f, 0.112f, 0.08f, 0), (1.25f, 0.066f, 0.062f, 0),
            ];
        // Bulk widens and deepens the rings but leaves their heights alone, so the joints still
        // match the skeleton. Rings below 0.76 take the trousers' colour, the rest the shirt's.
        clay.Tube(
            [.. outline.Select(ring => new Ring(
                new Vector3(0, ring.Height, ring.Forward), ring.Width * bulk, ring.Depth * bulk, ring.Height < 0.76f ? trousers : shirt, default, 0.12f))],
            14);
        // The neck starts at 1.2, below the top ring of the trunk at 1.245 or 1.25, so the two
        // overlap and no gap opens between them. It ignores bulk.
        clay.Tube(
            [
                new Ring(new Vector3(0, 1.2f, 0), 0.056f, 0.056f, figure.Skin, default),
                new Ring(new Vector3(0, 1.27f, 0.002f), 0.05f, 0.05f, figure.Skin, default),
                new Ring(new Vector3(0, 1.36f, 0.008f), 0.054f, 0.056f, figure.Skin.Darker(0.12f), default),
            ],
            10);
        clay.Skin = null;
    }

    // ---- limbs, modelled on the right side

    private void Leg(bool isLeft)
    {
        // Since bones are not mirrored by Place, they are chosen here; a wrong choice would leave
        // a left leg following the right one.
        var (leg, knee, foot) = isLeft ? (Bone.LeftLeg, Bone.LeftKnee, Bone.LeftFoot) : (Bone.RightLeg, Bone.RightKnee, Bone.RightFoot);
        var bulk = figure.Bulk;
        var cloth = figure.Outfit switch
        {
            Outfit.Wild => figure.Skin,
            Outfit.Mage when _isFemale => figure.Second.Darker(0.25f),
            _ => figure.Second,
        };
        var boot = figure.Outfit == Outfit.Wild ? figure.Skin : Palette.DarkLeather;
        // Runs from the hip down. Near the joints the rings share their pull, for instance 0.3 and
        // then 0.7 for the knee at heights 0.405 and 0.365, so that the cloth bends in a curve
        // instead of folding at one ring.
        clay.Tube(
            [
                Ring(0.7f, 0.07f, cloth, new Pull((int)Bone.Hips, (int)leg, 0.35f)),
                Ring(0.64f, 0.083f, cloth, new Pull((int)leg, (int)Bone.Hips, 0.25f)),
                Ring(0.55f, 0.078f, cloth, (int)leg),
                Ring(0.45f, 0.066f, cloth, (int)leg),
                Ring(0.405f, 0.062f, cloth, new Pull((int)leg, (int)knee, 0.3f)),
                Ring(0.365f, 0.06f, cloth, new Pull((int)leg, (int)knee, 0.7f)),
                Ring(0.32f, 0.059f, cloth, (int)knee),
                Ring(0.24f, 0.056f, cloth, (int)knee),
                Ring(0.1f, 0.045f, cloth.Darker(0.1f), (int)knee),
            ],
            10);
        // The wild outfit gets no boot shaft; its foot below uses the same shoe shape in skin
        // colour and so looks bare.
        if (figure.Outfit != Outfit.Wild)
        {
            // Each ring is wider than the leg inside it, or cloth would poke through. The jump
            // from 0.069 to 0.078 within 0.005 of height makes the ledge of the turned-down cuff,
            // and the last ring closes in on the leg again.
            clay.Tube(
                [
                    Ring(0.05f, 0.05f, boot, new Pull((int)foot, (int)knee, 0.2f)),
                    Ring(0.11f, 0.056f, boot, new Pull((int)knee, (int)foot, 0.35f)),
                    Ring(0.2f, 0.062f, boot, (int)knee),
                    Ring(0.265f, 0.069f, boot, (int)knee),
                    Ring(0.27f, 0.078f, boot.Lighter(0.25f), (int)knee),
                    Ring(0.305f, 0.08f, boot.Lighter(0.25f), (int)knee),
                    Ring(0.31f, 0.06f, boot.Lighter(0.1f), (int)knee),
                ],
                10);
        }
        // The sole is flat, and the toes point a little outwards.
        (float Forward, float Width, float Height)[] shoe =
        [
            (-0.072f, 0.03f, 0.05f), (-0.06f, 0.046f, 0.075f), (-0.02f, 0.053f, 0.1f), (0.03f, 0.056f, 0.094f),
            (0.085f, 0.06f, 0.07f), (0.125f, 0.052f, 0.052f), (0.148f, 0.03f, 0.032f),
        ];
        // Each ring is centred at half its height and reaches that half up and down, so its lowest
        // point is at 0: a height of 0.1 spans 0 to 0.1. The sideways shift grows with Forward,
        // from about X 0.079 at the heel to 0.106 at the toes.
        clay.Tube(
            [.. shoe.Select(ring => new Ring(
                new Vector3(0.088f + (ring.Forward * 0.12f), ring.Height / 2, ring.Forward), ring.Width, ring.Height / 2, boot, (int)foot, 0.45f))],
            10);

        // Shares its name with the Ring type: calls without new come here and get the leg's axis
        // and bulk, while new Ring, as in the shoe, takes its measures unchanged.
        Ring Ring(float height, float radius, Color color, Pull bones)
        {
            var inwards = height > 0.6f ? 0.082f : 0.086f;
            return new Ring(new Vector3(inwards, height, 0.004f), radius * bulk, radius * bulk * 1.04f, color, bones);
        }
    }

    private void Arm(bool isLeft)
    {
        var (arm, elbow, hand) = isLeft ? (Bone.LeftArm, Bone.LeftElbow, Bone.LeftHand) : (Bone.RightArm, Bone.RightElbow, Bone.RightHand);
        var bulk = figure.Bulk * (_isFemale ? 0.88f : 1);
        // The right shoulder serves for both arms, because Place mirrors the finished shape;
        // taking the left one for the left arm would mirror it back to the right.
        var start = Skeleton.Place(Bone.RightArm);
        var sleeve = figure.Outfit == Outfit.Wild ? figure.Skin : figure.Outfit == Outfit.Archer ? figure.Trim : figure.Main;
        var lower = figure.Outfit is Outfit.Swordsman or Outfit.Archer ? Palette.Leather : figure.Outfit == Outfit.Mage ? figure.Main : figure.Skin;
        const float Elbow = Skeleton.UpperArm;
        const float Wrist = Elbow + Skeleton.LowerArm;
        // Distances run along the arm from the shoulder. The first ring lies at -0.05, inside the
        // trunk and tied to the chest, so the shoulder stays joined when the arm swings. Close to
        // the wrist the radius drops from 0.041 to 0.034 within 0.001, which forms the sleeve's
        // end.
        clay.Tube(
            [
                Ring(-0.05f, 0.045f, sleeve, (int)Bone.Chest),
                Ring(-0.01f, 0.064f, sleeve, new Pull((int)arm, (int)Bone.Chest, 0.4f)),
                Ring(0.04f, 0.061f, sleeve, (int)arm),
                Ring(0.12f, 0.053f, sleeve, (int)arm),
                Ring(Elbow - 0.03f, 0.047f, sleeve, new Pull((int)arm, (int)elbow, 0.25f)),
                Ring(Elbow + 0.02f, 0.046f, sleeve, new Pull((int)arm, (int)elbow, 0.75f)),
                Ring(Elbow + 0.06f, 0.045f, sleeve, (int)elbow),
                Ring(Wrist - 0.045f, 0.041f, sleeve, (int)elbow),
                Ring(Wrist - 0.044f, 0.034f, lower, (int)elbow),
                Ring(Wrist, 0.033f, lower, (int)elbow),
            ],
            10, Vector3.UnitZ);
        // The rings go out to the opening and then turn back: the last two lie further up the arm,
        // narrower and darker, and form the lining. Their order matters, since sorting them by
        // distance would lose the hollow.
        if (figure.Outfit == Outfit.Mage)
        {
            // Wide sleeves that open towards the hand.
            clay.Tube(
                [
                    Ring(Elbow - 0.03f, 0.05f, figure.Main, new Pull((int)arm, (int)elbow, 0.4f)),
                    Ring(Elbow + 0.06f, 0.058f, figure.Main, (int)elbow),
                    Ring(Wrist - 0.035f, 0.082f, figure.Main, (int)elbow),
                    Ring(Wrist - 0.03f, 0.086f, figure.Trim, (int)elbow),
                    Ring(Wrist - 0.005f, 0.09f, figure.Trim, (int)elbow),
                    Ring(Wrist - 0.02f, 0.07f, figure.Main.Darker(0.5f), (int)elbow),
                    Ring(Wrist - 0.09f, 0.03f, figure.Main.Darker(0.6f), (int)elbow),
                ],
                10, Vector3.UnitZ);
        }
        else if (figure.Outfit != Outfit.Villager)
        {
            // Forearm guards for the outfits other than mage and villager. They take the colour of
            // the lower arm, so on the wild outfit they are skin-coloured.
            clay.Tube(
                [
                    Ring(Elbow + 0.07f, 0.047f, lower, (int)elbow), Ring(Elbow + 0.08f, 0.054f, lower.Lighter(0.15f), (int)elbow),
                    Ring(Wrist - 0.03f, 0.047f, lower, (int)elbow), Ring(Wrist + 0.005f, 0.05f, lower.Lighter(0.15f), (int)elbow),
                    Ring(Wrist + 0.01f, 0.035f, lower, (int)elbow),
                ],
                10, Vector3.UnitZ);
        }
        // A fist that can hold things, with the thumb in front.
        var skin = figure.Skin;
        clay.Tube(
            [
                Ring(Wrist - 0.01f, 0.03f, skin, (int)hand), Ring(Wrist + 0.02f, 0.043f, skin, (int)hand), Ring(Wrist + 0.06f, 0.049f, skin, (int)hand),
                Ring(Wrist + 0.09f, 0.043f, skin, (int)hand), Ring(Wrist + 0.107f, 0.022f, skin, (int)hand),
            ],
            9, Vector3.UnitZ);
        var thumb = start + (Skeleton.ArmWay * (Wrist + 0.035f));
        clay.Ball(thumb + new Vector3(-0.012f, -0.006f, 0.045f), new Vector3(0.017f, 0.026f, 0.02f), skin, (int)hand, 7, 5);

        // Measures along the arm's direction from the shoulder, so a change in the skeleton's arm
        // lengths or direction moves sleeves, guards and hand together.
        Ring Ring(float along, float radius, Color color, Pull bones) =>
            new(start + (Skeleton.ArmWay * along), radius * bulk, radius * bulk, color, bones);
    }

    // ---- clothes

    /// <summary>From the belt down, with an inside, since it is seen from below in jumps.</summary>
    private void Skirt(Color color, float hem, float width, Color? border = null)
    {
        // The cloth has to swing with the legs, which Upright would not allow as it knows only
        // hips and the bones above.
        clay.Skin = Hanging;
        var waist = _isFemale ? 0.112f : 0.135f;
        var edge = border ?? color;
        // Runs down the outside, round the hem and back up inside. The rings at 0.035 and 0.034
        // above the hem lie almost together to give the border a sharp edge. Only the two waist
        // rings use bulk. With a male waist, hem 0.59 and width 0.19, the middle ring sits at 0.69
        // and is 0.155 + 0.6 * 0.035 = 0.176 wide.
        clay.Tube(
            [
                new Ring(new Vector3(0, 0.86f, 0), waist * figure.Bulk, (waist - 0.02f) * figure.Bulk, color, default),
                new Ring(new Vector3(0, 0.79f, 0), (waist + 0.018f) * figure.Bulk, waist * figure.Bulk, color, default),
                new Ring(new Vector3(0, float.Lerp(0.79f, hem, 0.5f), 0), float.Lerp(waist + 0.02f, width, 0.6f), float.Lerp(waist, width, 0.55f), color, default),
                new Ring(new Vector3(0, hem + 0.035f, 0), width * 0.97f, width * 0.95f, color, default),
                new Ring(new Vector3(0, hem + 0.034f, 0), width * 0.98f, width * 0.96f, edge, default),
                new Ring(new Vector3(0, hem, 0), width, width * 0.98f, edge, default),
                new Ring(new Vector3(0, hem + 0.006f, 0), width * 0.94f, width * 0.92f, color.Darker(0.45f), default),
                new Ring(new Vector3(0, hem + 0.12f, 0), waist * 0.8f, waist * 0.75f, color.Darker(0.6f), default),
            ],
            16, closed: false);
        clay.Skin = null;
    }

    /// <summary>
    /// Drawn over the skirt, so its base measures are larger than the skirt's waist and must grow
    /// along with it. Without a buckle colour the buckle is gold.
    /// </summary>
    private void Belt(Color color, Color? buckle = null)
    {
        clay.Skin = Upright;
        var (width, depth) = _isFemale ? (0.123f, 0.108f) : (0.149f, 0.128f);
        Ring At(float height, float more) => new(new Vector3(0, height, 0), (width + more) * figure.Bulk, (depth + more) * figure.Bulk, color, default, 0.1f);
        clay.Tube([At(0.815f, -0.01f), At(0.82f, 0.004f), At(0.86f, 0.002f), At(0.865f, -0.012f)], 14, closed: false);
        clay.Box(new Vector3(0, 0.84f, depth * figure.Bulk), new Vector3(0.06f, 0.05f, 0.02f), buckle ?? Palette.Gold, default, 0.9f);
        clay.Skin = null;
    }

    /// <summary>
    /// Spans the heights where chest, neck and head blend, so it turns partly with the head. Its
    /// size does not depend on bulk.
    /// </summary>
    private void Scarf(Color color)
    {
        clay.Skin = Upright;
        Ring At(float height, float radius, float forward) => new(new Vector3(0, height, forward), radius, radius * 0.92f, color, default);
        clay.Tube([At(1.19f, 0.075f, 0.005f), At(1.2f, 0.108f, 0.008f), At(1.235f, 0.118f, 0.01f), At(1.27f, 0.1f, 0.008f), At(1.278f, 0.06f, 0.004f)], 12, closed: false);
        clay.Skin = null;
    }

    /// <summary>
    /// A sheet hanging from the shoulders, made of a grid of quads; length is its drop and width
    /// half its breadth at the hem.
    /// </summary>
    private void Cape(Color color, float length, float width)
    {
        clay.Skin = point =>
        {
            // The chest hands over to the cape between 1.2 and 1.08, and the cape to its end
            // between 0.98 and 0.74. These ranges must not overlap, because only one pair of bones
            // is returned: 1.14 gives half chest and half cape, 0.86 half cape and half cape end.
            var down = Math.Clamp((1.2f - point.Y) / 0.12f, 0, 1);
            var end = Math.Clamp((0.98f - point.Y) / 0.24f, 0, 1);
            return down < 1 ? new Pull((int)Bone.Chest, (int)Bone.Cape, down) : new Pull((int)Bone.Cape, (int)Bone.CapeEnd, end);
        };
        const int Rows = 6;
        const int Columns = 6;
        for (var side = 0; side < 2; side++)
        {
            // The inside lies a little nearer to the body and is darker.
            var (shade, off) = side == 0 ? (color, 0f) : (color.Darker(0.35f), 0.008f);
            for (var row = 0; row < Rows; row++)
            {
                for (var column = 0; column < Columns; column++)
                {
                    var (a, b, c, d) = (At(row, column), At(row, column + 1), At(row + 1, column + 1), At(row + 1, column));
                    // The two sides list their corners in opposite directions, so that one faces
                    // backwards and the other the body.
                    if (side == 0)
                        clay.Quad(d, a, b, c, shade, default);
                    else
                        clay.Quad(a, d, c, b, shade, default);
                }
            }

            Vector3 At(int row, int column)
            {
                // Down runs from 0 at the shoulders to 1 at the hem, across from -1 to 1 with 0 at
                // the spine.
                var (down, across) = ((float)row / Rows, ((float)column / Columns * 2) - 1);
                var half = float.Lerp(0.115f, width, MathF.Sqrt(down));
                // Negative Z is behind the body. The cape steps back by 0.05 within the first row,
                // then drifts further; the squared term brings the side edges forward round the
                // body, and the cosine makes folds that deepen towards the hem. At the middle of
                // the hem this gives -0.1 - 0.05 - 0.075 - 0.012 = -0.237.
                var behind = -0.1f - (0.05f * MathF.Min(down * 6, 1)) - (0.075f * down) + ((0.055f - (0.02f * down)) * across * across) - (0.012f * MathF.Cos(across * 7) * down);
                return new Vector3(across * half, 1.215f - (length * down) + (0.02f * MathF.Cos(across * 7) * down), behind + off);
            }
        }
        clay.Skin = null;
    }

    private void Swordsman()
    {
        Skirt(figure.Main, _isFemale ? 0.56f : 0.6f, _isFemale ? 0.2f : 0.18f, figure.Trim.Lighter(0.3f));
        Belt(Palette.Leather);
        // A breastplate over the shirt, and a round plate on each shoulder.
        clay.Skin = Upright;
        var steel = Palette.Steel;
        var (w, d) = _isFemale ? (0.145f, 0.124f) : (0.174f, 0.126f);
        // The steps at 0.935 and 0.958 set off a gold rim from the steel above it. These measures
        // are fixed and do not follow bulk.
        clay.Tube(
            [
                Plate(0.93f, w * 0.86f, d * 0.86f, steel.Darker(0.1f)), Plate(0.935f, w * 0.9f, d * 0.92f, Palette.Gold), Plate(0.955f, w * 0.92f, d * 0.94f, Palette.Gold),
                Plate(0.958f, w * 0.915f, d * 0.93f, steel), Plate(1.05f, w * 1.02f, d * 1.06f, steel), Plate(1.12f, w * 0.98f, d, steel), Plate(1.165f, w * 0.88f, d * 0.86f, steel),
            ],
            14, closed: false);
        clay.Skin = null;
        foreach (var isLeft in new[] { false, true })
        {
            // Mirrors again as for the limbs, so the bones are again picked by side; Place must be
            // back to identity before the scarf and cape.
            clay.Place = isLeft ? Matrix4x4.CreateScale(-1, 1, 1) : Matrix4x4.Identity;
            var bones = new Pull((int)Bone.Chest, isLeft ? (int)Bone.LeftArm : (int)Bone.RightArm, 0.55f);
            clay.Ball(new Vector3(0.178f, 1.172f, 0), new Vector3(0.078f, 0.07f, 0.085f) * (_isFemale ? 0.85f : 1), steel, bones, 10, 6);
            // Lies lower and further out than the steel ball, so it shows as a gold edge beneath
            // it.
            clay.Ball(new Vector3(0.195f, 1.15f, 0), new Vector3(0.078f, 0.05f, 0.082f) * (_isFemale ? 0.85f : 1), Palette.Gold, bones, 10, 5);
        }
        clay.Place = Matrix4x4.Identity;
        // Keeps scarf and cape apart from the shirt: crimson unless the main colour is crimson
        // itself, then cream.
        var red = figure.Main == Palette.Crimson ? Palette.Cream : Palette.Crimson;
        Scarf(red);
        Cape(red, 0.66f, 0.2f);

        static Ring Plate(float height, float width, float depth, Color color) => new(new Vector3(0, height, 0.004f), width, depth, color, default, 0.12f);
    }

    private void Mage()
    {
        // The hem at 0.2 makes a long robe for men, while the one at 0.47 leaves the darker
        // stockings from Leg in view.
        Skirt(figure.Main, _isFemale ? 0.47f : 0.2f, _isFemale ? 0.24f : 0.215f, figure.Trim);
        Belt(figure.Trim, figure.Second);
        Scarf(figure.Second);
    }

    /// <summary>Lies on the front, from the chest to the knees.</summary>
    private void Apron(Color color)
    {
        // The hem follows the widening of the villager's skirt, with a floor of 1.04 instead of 1
        // to stay in front of it: at bulk 1 it is 0.1976 against 0.19.
        var (waist, hem) = ((_isFemale ? 0.146f : 0.152f) * figure.Bulk, 0.19f * MathF.Max(figure.Bulk, 1.04f));
        (float Height, float Width, float Forward)[] rows = [(1.12f, 0.085f, waist * 0.92f), (0.97f, 0.1f, waist * 0.95f), (0.86f, 0.12f, waist * 0.96f), (0.74f, 0.14f, waist * 1.12f), (0.56f, 0.14f, hem)];
        for (var i = 0; i + 1 < rows.Length; i++)
        {
            var (high, low) = (rows[i], rows[i + 1]);
            for (var part = -2; part < 2; part++)
            {
                // Chosen per strip by its lower edge. The strip from 0.86 to 0.74 uses Hanging,
                // but its upper corners lie above 0.78, where Hanging passes on to Upright, so
                // they move with the strip above and the seam holds.
                clay.Skin = low.Height < 0.8f ? Hanging : Upright;
                clay.Quad(At(low, part / 2f), At(high, part / 2f), At(high, (part + 1) / 2f), At(low, (part + 1) / 2f), i == 2 ? color.Darker(0.12f) : color, default);
            }
        }
        clay.Skin = null;

        // Round the body, seen from the front: its left is on the right.
        static Vector3 At((float Height, float Width, float Forward) row, float across) =>
            new(-across * row.Width, row.Height, (row.Forward * (1 - (0.3f * across * across))) + 0.012f);
    }

    private void StrawHat()
    {
        var straw = Color.Hex(0xe3c26a);
        // Begins under the brim at the head, goes out round the edge and up to a radius of 0,
        // which closes the top. All of it follows the head rigidly.
        clay.Tube([At(1.655f, 0.16f, straw.Darker(0.3f)), At(1.64f, 0.37f, straw.Darker(0.15f)), At(1.655f, 0.375f, straw), At(1.69f, 0.215f, straw), At(1.692f, 0.21f, figure.Second), At(1.74f, 0.2f, figure.Second), At(1.742f, 0.195f, straw), At(1.82f, 0.15f, straw), At(1.845f, 0, straw.Lighter(0.15f))], 14, closed: false);

        static Ring At(float up, float radius, Color color) => new(new Vector3(0, up, -0.02f), radius, radius, color, (int)Bone.Head);
    }

    private void Hat()
    {
        const int On = (int)Bone.Crown;
        // A position, not an angle: the base of the hat, from which its rings are measured. The
        // backward lean comes from the rings' own offsets.
        var tilt = new Vector3(0, 1.675f, -0.035f);
        var dark = figure.Main.Darker(0.12f);
        clay.Tube(
            [
                At(-0.012f, 0.17f, 0, dark.Darker(0.3f)), At(-0.012f, 0.345f, 0, dark.Darker(0.15f)), At(0.004f, 0.35f, 0, figure.Trim), At(0.012f, 0.335f, 0, figure.Main),
                At(0.022f, 0.215f, 0, figure.Main), At(0.025f, 0.207f, 0, figure.Trim), At(0.07f, 0.193f, -0.004f, figure.Trim), At(0.073f, 0.188f, -0.004f, figure.Main),
                At(0.17f, 0.132f, -0.02f, figure.Main), At(0.27f, 0.08f, -0.055f, figure.Main), At(0.34f, 0.046f, -0.115f, figure.Main), At(0.355f, 0, -0.185f, figure.Main.Lighter(0.2f)),
            ],
            14, closed: false);

        // Each ring also moves back by 0.12 of its height, so the tip at 0.355 lies 0.185 + 0.043
        // = 0.228 behind the base.
        Ring At(float up, float radius, float back, Color color) =>
            new(tilt + new Vector3(0, up, back - (up * 0.12f)), radius, radius, color, On);
    }

    private void Archer()
    {
        Skirt(figure.Main, _isFemale ? 0.55f : 0.58f, _isFemale ? 0.2f : 0.18f, figure.Trim);
        Belt(Palette.DarkLeather);
        // A hooded collar, and a quiver on its strap.
        Scarf(figure.Main.Darker(0.15f));
        Cape(figure.Main.Darker(0.15f), 0.42f, 0.17f);
        const int On = (int)Bone.Chest;
        // The quiver is modelled upright round the origin, then tilted, then moved onto the back.
        // The rotation must come first, or it would swing the quiver round the figure's feet; the
        // top ends up leaning to the left.
        clay.Place = Matrix4x4.CreateRotationZ(0.5f) * Matrix4x4.CreateTranslation(0.02f, 1.06f, -0.2f);
        // The last ring drops back below the rim, narrower and dark, so the mouth looks hollow.
        clay.Tube(
            [
                new Ring(new Vector3(0, -0.2f, 0), 0.04f, 0.04f, Palette.DarkLeather, On), new Ring(new Vector3(0, 0.17f, 0), 0.056f, 0.056f, Palette.Leather, On),
                new Ring(new Vector3(0, 0.172f, 0), 0.062f, 0.062f, Palette.Gold, On), new Ring(new Vector3(0, 0.2f, 0), 0.062f, 0.062f, Palette.Gold, On),
                new Ring(new Vector3(0, 0.19f, 0), 0.045f, 0.045f, Palette.DarkLeather.Darker(0.4f), On),
            ],
            9);
        foreach (var (x, z, color) in new[] { (-0.02f, 0.01f, Palette.Cream), (0.02f, 0.02f, Palette.Crimson), (0.005f, -0.02f, Palette.Cream) })
        {
            clay.Box(new Vector3(x, 0.26f, z), new Vector3(0.01f, 0.14f, 0.01f), Palette.Bark, On);
            clay.Box(new Vector3(x, 0.32f, z), new Vector3(0.034f, 0.075f, 0.012f), color, On, 0.6f);
        }
        // Make goes on to the apron and headgear after this, and they would be tilted along with
        // the quiver if it were left out.
        clay.Place = Matrix4x4.Identity;
    }

    private void Wild()
    {
        Skirt(figure.Main, 0.6f, 0.18f, figure.Second);
        Belt(figure.Second, Palette.Bone);
        // Uses the sign of X instead of the mirror: positive is the right side, and each shoulder
        // tuft divides its pull equally between chest and arm.
        foreach (var side in new[] { -1, 1 })
            clay.Ball(new Vector3(side * 0.17f, 1.19f, 0), new Vector3(0.07f, 0.045f, 0.08f), figure.Second, new Pull((int)Bone.Chest, side > 0 ? (int)Bone.RightArm : (int)Bone.LeftArm, 0.5f), 9, 5);
    }
}
