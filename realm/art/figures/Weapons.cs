/*
 * Builds the meshes of hand-held weapons and hangs a finished mesh on a scene object. Each builder
 * fills a Sculptor of its own with solids laid out along z and turns it into a mesh at the end, so
 * calls share no state. Create sets no place or turn: it relies on the grip lying at the origin,
 * because the object that Skeleton.Fist returns already has both. Shifting a model's parts along z
 * therefore shifts the weapon in the hand.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Things for the fists (<see cref="Skeleton.Fist"/>): the fist is at the middle, the blade goes along z, its edge looks down.</summary>
public static class Weapons
{
    /// <param name="isForged">The smith's: longer and broader, with a red stone.</param>
    public static Mesh Sword(bool isForged = false)
    {
        var clay = new Sculptor { Crease = 25 };
        var (length, half, guard, steel, stone) = isForged
            ? (0.92f, 0.054f, 0.27f, Color.Lerp(Palette.Steel, Palette.Sky, 0.35f), Palette.Crimson)
            : (0.74f, 0.034f, 0.17f, Palette.Steel, Palette.Sky);
        // The length is the z at which the tip ends, not the blade's own: from 0.075 to 0.74
        // leaves 0.665. Blade closes no face at its start, which lies by the guard.
        Blade(clay, 0.075f, length, half, 0.011f, steel.Lighter(0.35f), steel);
        Rod(clay, (-0.075f, 0.016f, Palette.DarkLeather), (0.06f, 0.016f, Palette.DarkLeather));
        clay.Ball(new Vector3(0, 0, -0.09f), new Vector3(0.025f), Palette.Gold, 0, 7, 5);
        clay.Box(new Vector3(0, 0, 0.068f), new Vector3(0.028f, guard, 0.028f), Palette.Gold, 0);
        clay.Ball(new Vector3(0, 0, 0.068f), new Vector3(half * 0.62f), stone, 0, 6, 4);
        return clay.ToMesh("sword", 0.4f, 0.1f);
    }

    public static Mesh Hammer()
    {
        var clay = new Sculptor { Crease = 25 };
        Rod(clay, (-0.12f, 0.015f, Palette.DarkLeather), (0.3f, 0.015f, Palette.Bark));
        clay.Box(new Vector3(0, 0, 0.3f), new Vector3(0.075f, 0.2f, 0.08f), Palette.Steel.Darker(0.2f), 0);
        clay.Box(new Vector3(0, -0.11f, 0.3f), new Vector3(0.09f, 0.03f, 0.095f), Palette.Steel, 0);
        return clay.ToMesh("hammer", 0.4f, 0.1f);
    }

    /// <param name="isAsh">The smith's: of pale wood, with a large violet crystal.</param>
    public static Mesh Staff(bool isAsh = false)
    {
        var clay = new Sculptor { Crease = 30 };
        var (wood, size, crystal) = isAsh ? (Palette.Bone.Darker(0.15f), 1.6f, Palette.Violet) : (Palette.Bark, 1, Palette.Sky);
        var light = wood.Lighter(0.15f);
        // Scales about a point on the shaft, so that z = 0.48 stays put and the rest grows away
        // from it: at 1.6 the crystal's tip goes from 0.71 to 0.48 + 0.23 * 1.6 = 0.848. The shaft
        // is laid before Place is set and keeps its size.
        var head = Matrix4x4.CreateScale(size, size, size, new Vector3(0, 0, 0.48f));
        Rod(clay, (-0.62f, 0.012f, wood), (-0.3f, 0.017f, light), (0.1f, 0.016f, wood), (0.42f, 0.021f, light), (0.46f, 0.03f, Palette.Gold), (0.5f, 0.022f, Palette.Gold));
        // Three claws hold a crystal.
        for (var i = 0; i < 3; i++)
        {
            clay.Place = Matrix4x4.CreateRotationZ(i * MathF.Tau / 3) * head;
            clay.Tube(
                [
                    new Ring(new Vector3(0, 0.012f, 0.48f), 0.012f, 0.012f, Palette.Gold, 0), new Ring(new Vector3(0, 0.066f, 0.53f), 0.013f, 0.013f, Palette.Gold, 0),
                    new Ring(new Vector3(0, 0.075f, 0.6f), 0.01f, 0.01f, Palette.Gold, 0), new Ring(new Vector3(0, 0.035f, 0.67f), 0, 0, Palette.Gold, 0),
                ],
                5);
        }
        // Drops the turn of the last claw, since Place holds for whatever is added next.
        clay.Place = head;
        clay.Crease = 5;
        clay.Tube(
            [
                new Ring(new Vector3(0, 0, 0.51f), 0, 0, crystal, 0), new Ring(new Vector3(0, 0, 0.57f), 0.046f, 0.046f, crystal, 0),
                new Ring(new Vector3(0, 0, 0.62f), 0.046f, 0.046f, crystal.Lighter(0.5f), 0), new Ring(new Vector3(0, 0, 0.71f), 0, 0, Color.White, 0),
            ],
            6);
        return clay.ToMesh("staff", 0.35f, 0.08f);
    }

    /// <summary>Its belly looks away from the arm, the string towards it.</summary>
    /// <param name="isYew">The smith's: longer and stronger, of red wood with gold.</param>
    public static Mesh Bow(bool isYew = false)
    {
        var clay = new Sculptor { Crease = 40 };
        var (half, thick, wood, grip, gold) = isYew ? (0.62f, 1.5f, Palette.Copper, Palette.Gold, 0.7f) : (0.5f, 1, Palette.Bark, Palette.Leather, 0.9f);
        var limbs = new Ring[13];
        for (var i = 0; i < limbs.Length; i++)
        {
            // Runs from -1 through 0 at the grip to 1. The 6 is half of the 13 rings less one, so
            // the two numbers must change together.
            var part = (i / 6f) - 1;
            var (length, bend) = (MathF.Abs(part), 0.2f * part * part);
            // The tips turn back a little.
            bend -= 0.05f * MathF.Max(length - 0.8f, 0) / 0.2f;
            // The middle three rings (0 and 0.167) are grip. The gold value is a threshold: at 0.7
            // the outer two rings of each limb (0.833 and 1) turn gold, at 0.9 only the last.
            var color = length < 0.2f ? grip : length > gold ? Palette.Gold : wood;
            limbs[i] = new Ring(new Vector3(0, bend, part * half), thick * (0.02f - (0.011f * length)), thick * (0.017f - (0.008f * length)), color, 0);
        }
        clay.Tube(limbs, 6);
        clay.Box(new Vector3(0, 0.165f, 0), new Vector3(0.004f, 0.004f, 1.88f * half), Palette.Cream, 0);
        return clay.ToMesh("bow", 0.3f, 0.08f);
    }

    public static Mesh Club()
    {
        var clay = new Sculptor { Crease = 20 };
        Rod(clay, (-0.08f, 0.018f, Palette.Bark), (0.12f, 0.022f, Palette.Bark), (0.28f, 0.05f, Palette.Bark.Lighter(0.1f)), (0.42f, 0.062f, Palette.Bark.Lighter(0.1f)), (0.47f, 0.04f, Palette.Bark));
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // Neighbouring spikes alternate between z 0.3 and 0.4. The root, 0.045 from the axis,
            // is sunk in the wood, whose radius there is about 0.052 or 0.06; the point ends at
            // 0.1.
            var root = new Vector3(cos * 0.045f, sin * 0.045f, 0.3f + (i % 2 * 0.1f));
            clay.Tube([new Ring(root, 0.017f, 0.017f, Palette.Bone, 0), new Ring(root + new Vector3(cos * 0.055f, sin * 0.055f, 0), 0, 0, Color.White, 0)], 5, Vector3.UnitZ);
        }
        return clay.ToMesh("club", 0.4f, 0.1f);
    }

    /// <summary>
    /// Each call makes a new material, so two objects of one mesh share the mesh but not the
    /// material.
    /// </summary>
    public static SceneObject Create(Mesh mesh, SceneObject? hand = null)
    {
        var made = new SceneObject(mesh.Name, hand);
        var renderer = made.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterials = [new Material("Character") { Name = mesh.Name }];
        return made;
    }

    /// <summary>
    /// The cross-section is a flat diamond with ridges at x = ±thick and edges at y = ±half. The
    /// last 0.12 is the point, so the blade must be longer than that or its shoulder would fall
    /// behind its start.
    /// </summary>
    private static void Blade(Sculptor clay, float from, float to, float half, float thick, Color bright, Color dark)
    {
        // Two slopes on each side, so that it glints.
        var shoulder = to - 0.12f;
        foreach (var side in new[] { -1f, 1f })
        {
            foreach (var edge in new[] { -1f, 1f })
            {
                var color = edge < 0 ? bright : dark;
                var (ridgeA, ridgeB, tip) = (new Vector3(side * thick, 0, from), new Vector3(side * thick, 0, shoulder), new Vector3(0, 0, to));
                var (edgeA, edgeB) = (new Vector3(0, edge * half * 0.9f, from), new Vector3(0, edge * half, shoulder));
                // Mirroring a face once reverses the order of its corners, mirroring it twice
                // restores it. Equal signs therefore start at the ridge and unequal ones at the
                // edge, which keeps all four slopes facing outwards.
                if (side * edge > 0)
                {
                    clay.Quad(ridgeA, edgeA, edgeB, ridgeB, color, 0);
                    clay.Triangle(ridgeB, edgeB, tip, color, 0);
                }
                else
                {
                    clay.Quad(edgeA, ridgeA, ridgeB, edgeB, color, 0);
                    clay.Triangle(edgeB, ridgeB, tip, color, 0);
                }
            }
        }
    }

    private static void Rod(Sculptor clay, params (float At, float Radius, Color Color)[] rings) =>
        clay.Tube([.. rings.Select(ring => new Ring(new Vector3(0, 0, ring.At), ring.Radius, ring.Radius, ring.Color, 0))], 7);
}
