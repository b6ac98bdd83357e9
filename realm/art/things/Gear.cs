/*
 * Models wearable things, mounts, companions and things to gather, and gives them their small
 * movements. A builder shapes parts with a Sculptor, Show puts each mesh on a named child of the
 * root, and Animate or Gathered adds an Animator whose states play clips made by Clip. A movement
 * is a function from 0 to 1, the share of the clip that has passed, to a place and a turn in
 * degrees. A Part's path must match the child's name, its place replaces the child's LocalPosition
 * instead of adding to it, and a looping movement must end as it began.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// Things that move a little by themselves: what people wear and ride, companions without legs, and what is gathered. All of them
/// know the actions 0 and 1, which mounts and wings get; what is gathered knows those of creatures.
/// </summary>
public static partial class Gear
{
    /// <summary>
    /// How finely Clip samples the movements. A swing that is fast compared with this loses its
    /// peaks.
    /// </summary>
    private const int StepsPerSecond = 20;

    /// <summary>One part of a thing and how it moves.</summary>
    private readonly record struct Part(string Path, Func<float, (Vector3 Place, Vector3 Turn)> At);

    // ---- to wear

    /// <summary>Hangs between the shoulders ("Back").</summary>
    public static SceneObject FeatherWings(string name, Color near, Color far)
    {
        var wings = new SceneObject(name);
        foreach (var side in new[] { -1f, 1f })
        {
            var clay = new Sculptor { Crease = 20 };
            Wings.Feathered(clay, side, 1.05f, near, far, 0);
            // The same offset stands in Flap, whose poses replace this one; change both together.
            Show(new SceneObject(side > 0 ? "right" : "left", wings) { LocalPosition = new Vector3(side * 0.04f, 0, -0.02f) }, clay.ToMesh(name, 0.3f, 0.2f));
        }
        // Resting wings breathe by 6 degrees, moving ones beat by 26 and almost four times as
        // fast.
        return Animate(wings, Flap(6, 2.6f), Flap(26, 0.7f));

        // The left wing has the signs of the right one reversed. Around the spread of 14 degrees
        // the right one goes from 8 to 20 at rest and from -12 to 40 when moving. The cosine runs
        // a quarter of a beat apart from the sine, so the wing tips draw ovals, not lines.
        static (float, Part[]) Flap(float degrees, float seconds) => (seconds,
        [
            new("right", part => (new Vector3(0.04f, 0, -0.02f), new Vector3(0, 14 - (MathF.Sin(part * MathF.Tau) * degrees), MathF.Cos(part * MathF.Tau) * degrees * 0.5f))),
            new("left", part => (new Vector3(-0.04f, 0, -0.02f), new Vector3(0, (MathF.Sin(part * MathF.Tau) * degrees) - 14, -MathF.Cos(part * MathF.Tau) * degrees * 0.5f))),
        ]);
    }

    /// <summary>Hangs from the shoulders ("Back") and blows back when its wearer runs.</summary>
    public static SceneObject Cloak(string name, Color color, Color border)
    {
        var (cloak, clay) = (new SceneObject(name), new Sculptor { Crease = 40 });
        const int Rows = 6;
        const int Columns = 8;
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                // The corners go round the patch, and neighbours get equal ones from At, so the
                // cloth is closed.
                var (a, b, c, d) = (At(row, column), At(row, column + 1), At(row + 1, column + 1), At(row + 1, column));
                // Only the lowest row takes the colour of the border.
                var cloth = row == Rows - 1 ? border : color;
                clay.Quad(d, a, b, c, cloth, 0);
                var inwards = new Vector3(0, 0, 0.012f);
                // The lining has its corners in opposite order, so it faces the wearer. It lies
                // 0.012 in front of the cloth, as two faces in one place would flicker.
                clay.Quad(a + inwards, d + inwards, c + inwards, b + inwards, cloth.Darker(0.4f), 0);
            }
        }
        clay.Tube(
        [
            new Ring(new Vector3(-0.15f, 0.11f, 0.1f), 0.045f, 0.045f, border, 0), new Ring(new Vector3(0, 0.12f, 0.02f), 0.055f, 0.055f, border, 0),
            new Ring(new Vector3(0.15f, 0.11f, 0.1f), 0.045f, 0.045f, border, 0),
        ], 7, Vector3.UnitZ);
        Show(new SceneObject("cloth", cloak), clay.ToMesh(name, 0.4f, 0.2f));
        // Standing tilts the cloak by 1 to 7 degrees in slow swings of 2 s, running by 30 to 46 in
        // 0.6 s.
        return Animate(cloak, Swing(4, 3, 2), Swing(38, 8, 0.6f));

        // Row 0 is the collar and row Rows the hem, so there is one more line of points than there
        // are patches, and the same goes for columns. Down runs from 0 to 1, across from -1 to 1.
        static Vector3 At(int row, int column)
        {
            var (down, across) = ((float)row / Rows, ((float)column / Columns * 2) - 1);
            // The root widens the cloak soonest at the shoulders: a quarter of the way down, half
            // of the widening is done.
            var width = float.Lerp(0.17f, 0.36f, MathF.Sqrt(down));
            // In order: the cloth falls back over the shoulders within the first quarter, drifts
            // further back to the hem, bends its sides forward around the wearer, less so further
            // down, and gets folds that are flat at the collar and deepest at the hem.
            var forward = 0.03f - (0.07f * MathF.Min(down * 4, 1)) - (0.07f * down) + (0.09f * across * across * (1 - (down * 0.5f))) - (0.02f * MathF.Cos(across * 9) * down);
            return new Vector3(across * width, 0.12f - (down * 0.98f), forward);
        }

        static (float, Part[]) Swing(float back, float more, float seconds) =>
            (seconds, [new("cloth", part => (Vector3.Zero, new Vector3(back + (MathF.Sin(part * MathF.Tau) * more), 0, MathF.Cos(part * MathF.Tau) * more * 0.3f)))]);
    }

    /// <summary>Sits on the head; its middle is the end of the neck.</summary>
    public static SceneObject Helmet(string name)
    {
        var (helmet, clay) = (new SceneObject(name), new Sculptor { Crease = 40 });
        var steel = Palette.Steel;
        clay.Tube(
        [
            Band(0.13f, 0.236f, Palette.Gold), Band(0.19f, 0.24f, Palette.Gold), Band(0.195f, 0.234f, steel), Band(0.3f, 0.21f, steel),
            Band(0.39f, 0.14f, steel.Lighter(0.15f)), Band(0.44f, 0.03f, steel.Lighter(0.3f)),
        ], 14, closed: false);
        clay.Box(new Vector3(0, 0.2f, 0.235f), new Vector3(0.04f, 0.16f, 0.03f), Palette.Gold, 0);
        // The crest drops by the square of i, slowly on top and steeply behind: its heights are
        // 0.47, 0.458, 0.422, 0.362, 0.278 and 0.17, each 0.075 further back.
        for (var i = 0; i < 6; i++)
            clay.Ball(new Vector3(0, 0.47f - (i * i * 0.012f), 0.08f - (i * 0.075f)), new Vector3(0.035f, 0.075f, 0.06f), Palette.Crimson.Lighter(i * 0.05f), 0, 7, 5);
        // Side mirrors the horns. Their last ring has radius 0, which closes them to a point.
        foreach (var side in new[] { -1f, 1f })
            clay.Tube(
            [
                new Ring(new Vector3(side * 0.21f, 0.24f, 0), 0.04f, 0.04f, Palette.Bone, 0),
                new Ring(new Vector3(side * 0.33f, 0.3f, 0.02f), 0.03f, 0.03f, Palette.Bone, 0),
                new Ring(new Vector3(side * 0.37f, 0.44f, 0.04f), 0, 0, Palette.Bone.Darker(0.2f), 0),
            ], 7);
        Show(new SceneObject("steel", helmet), clay.ToMesh(name, 0.4f, 0.1f));
        // The helmet does not move by itself, but it still gets both actions like the other things
        // that are worn.
        return Animate(helmet, Still("steel"), Still("steel"));

        static Ring Band(float up, float radius, Color color) => new(new Vector3(0, up, 0.002f), radius, radius * 0.98f, color, 0);
    }

    /// <summary>For the left hand.</summary>
    public static SceneObject Shield(string name)
    {
        var (shield, clay) = (new SceneObject(name), new Sculptor { Crease = 30 });
        // The rings are stacked forwards instead of upwards. Two golden ones of equal radius, 0.02
        // apart, make the flat rim.
        clay.Tube(
        [
            Disc(-0.03f, 0.24f, Palette.Bark), Disc(0.01f, 0.3f, Palette.Gold), Disc(0.03f, 0.3f, Palette.Gold), Disc(0.035f, 0.265f, Palette.Blue),
            Disc(0.07f, 0.12f, Palette.Blue.Lighter(0.15f)), Disc(0.1f, 0.06f, Palette.Gold),
        ], 14);
        Show(new SceneObject("wood", shield), clay.ToMesh(name, 0.3f, 0.1f));
        return Animate(shield, Still("wood"), Still("wood"));

        static Ring Disc(float forward, float radius, Color color) => new(new Vector3(0, 0, forward), radius, radius, color, 0);
    }

    // ---- to ride and to lead

    /// <summary>A stone disc that floats; one stands on "Saddle".</summary>
    public static SceneObject FlyingDisc(string name)
    {
        var disc = new SceneObject(name);
        // The root stays on the ground and only the plate floats; its height of 0.45 is repeated
        // in Float, which sets the place anew.
        var plate = new SceneObject("plate", disc) { LocalPosition = new Vector3(0, 0.45f, 0) };
        var clay = new Sculptor { Crease = 25 };
        // The rings narrow again from 0.06 on and rise by as little as 0.001, so the top is almost
        // flat and the changes of colour draw circles on it.
        clay.Tube(
        [
            Step(-0.2f, 0.1f, Palette.Sky), Step(-0.12f, 0.45f, Palette.Stone.Darker(0.2f)), Step(-0.02f, 0.72f, Palette.Stone), Step(0.03f, 0.74f, Palette.Gold),
            Step(0.06f, 0.7f, Palette.Gold), Step(0.061f, 0.6f, Palette.Stone.Lighter(0.25f)), Step(0.065f, 0.3f, Palette.Sky.Lighter(0.3f)),
            Step(0.066f, 0.2f, Palette.Stone.Lighter(0.3f)),
        ], 16);
        Show(plate, clay.ToMesh(name, 0.35f, 0.2f));
        // The constructor hangs the saddle from the plate, so no variable is needed. As a child of
        // the plate it rises and leans with it, and so does whoever stands there.
        _ = new SceneObject("Saddle", plate) { LocalPosition = new Vector3(0, 0.07f, 0) };
        Effects.Glow(plate, Color.Hex(0x70c8ff), 0.55f).LocalPosition = new Vector3(0, -0.25f, 0);
        return Animate(disc, Float(0.05f, 0, 2.4f), Float(0.03f, 9, 1.2f));

        static Ring Step(float up, float radius, Color color) => new(new Vector3(0, up, 0), radius, radius, color, 0);

        // Lean stays the same through the whole loop: none at rest, 9 degrees on the way. The
        // plate floats between 0.40 and 0.50 at rest and between 0.42 and 0.48 when moving.
        static (float, Part[]) Float(float rise, float lean, float seconds) =>
            (seconds, [new("plate", part => (new Vector3(0, 0.45f + (MathF.Sin(part * MathF.Tau) * rise), 0), new Vector3(lean, 0, MathF.Sin(part * MathF.Tau) * 2)))]);
    }

    /// <summary>A merchant's cart, whose wheels turn when it drives.</summary>
    public static SceneObject DrivingCart(string name)
    {
        var cart = new SceneObject(name);
        var clay = new Sculptor { Crease = 25 };
        Village.CartBody(clay);
        Show(new SceneObject("body", cart), clay.ToMesh(name, 0.5f, 0.4f));
        foreach (var side in new[] { -1f, 1f })
        {
            // A wheel is a mesh of its own, shaped around zero, because it turns around its own
            // middle; the child's place then moves it to the axle.
            var wheel = new Sculptor { Crease = 25 };
            Village.Wheel(wheel, Vector3.Zero, 0.5f);
            Show(new SceneObject(side > 0 ? "right" : "left", cart) { LocalPosition = new Vector3(side * 0.72f, 0.5f, 0) }, wheel.ToMesh("wheel", 0.4f, 0.2f));
        }
        // Driving turns the wheels once in 1.6 s. The loop closes because 360 degrees look like 0.
        return Animate(cart, Drive(0, 1), Drive(360, 1.6f));

        // The places of the wheels are the ones they were built with. Only a driving cart shakes:
        // the absolute value makes four bumps of 0.02 out of two sine waves in each turn of the
        // wheels.
        static (float, Part[]) Drive(float degrees, float seconds) => (seconds,
        [
            new("right", part => (new Vector3(0.72f, 0.5f, 0), new Vector3(part * degrees, 0, 0))),
            new("left", part => (new Vector3(-0.72f, 0.5f, 0), new Vector3(part * degrees, 0, 0))),
            new("body", part => (new Vector3(0, degrees > 0 ? MathF.Abs(MathF.Sin(part * MathF.Tau * 2)) * 0.02f : 0, 0), Vector3.Zero)),
        ]);
    }

    /// <summary>A light with a face of its own, that circles its friend.</summary>
    public static SceneObject Spirit(string name)
    {
        var spirit = new SceneObject(name);
        var clay = new Sculptor { Crease = 60 };
        clay.Ball(Vector3.Zero, new Vector3(0.12f, 0.125f, 0.12f), Color.Hex(0xfff4c0), 0, 12, 8);
        foreach (var side in new[] { -1f, 1f })
        {
            clay.Ball(new Vector3(side * 0.04f, 0.01f, 0.108f), new Vector3(0.014f, 0.024f, 0.01f), Palette.Ink, 0, 7, 5);
            // The wings go into the same mesh as the ball, so they move with the light and cannot
            // beat.
            Wings.Feathered(clay, side, 0.24f, Color.Hex(0xe8fbff), Color.Hex(0x9fe4ff), 0);
        }
        Show(new SceneObject("light", spirit), clay.ToMesh(name, 0, 0.1f));
        Effects.Glow(spirit.Find("light")!, Color.Hex(0xffe890), 0.4f);
        return Animate(spirit, Bob(1.8f, 0.06f), Bob(0.9f, 0.04f));

        // Height and turn follow one sine: at its highest the light has turned 12 degrees to one
        // side, at its lowest 12 to the other.
        static (float, Part[]) Bob(float seconds, float rise) =>
            (seconds, [new("light", part => (new Vector3(0, MathF.Sin(part * MathF.Tau) * rise, 0), new Vector3(0, MathF.Sin(part * MathF.Tau) * 12, 0)))]);
    }

    // ---- to gather

    /// <summary>A plant with shining leaves; gathered, it bows to the ground.</summary>
    public static SceneObject Herb(string name)
    {
        var (herb, clay) = (new SceneObject(name), new Sculptor { Crease = 15 });
        var green = Palette.Leaf;
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7);
            // Way points out from the stem and side lies level at right angles to it, so one set
            // of numbers serves for all seven leaves.
            var (way, side) = (new Vector3(cos, 0, sin), new Vector3(-sin, 0, cos));
            // The middle is higher than the tip, 0.24 against 0.16, so the leaf arches over.
            var (root, middle, tip) = (way * 0.03f, (way * 0.2f) + new Vector3(0, 0.24f, 0), (way * 0.36f) + new Vector3(0, 0.16f, 0));
            // A narrow triangle from the root to the middle and one from there to the tip; they
            // share the widest line, 0.16 across.
            foreach (var (a, b, c) in new[] { (root - (side * 0.02f), middle - (side * 0.08f), middle + (side * 0.08f)), (middle - (side * 0.08f), tip, middle + (side * 0.08f)) })
            {
                clay.Triangle(a, b, c, green.Lighter(i % 2 * 0.15f), 0);
                // The underside: opposite order of corners, and darker.
                clay.Triangle(c, b, a, green.Darker(0.15f), 0);
            }
        }
        for (var i = 0; i < 3; i++)
        {
            // Steps of 2.1 radians are about 120 degrees, which spreads the three stems almost
            // evenly; they end at 0.42, 0.47 and 0.52.
            var top = new Vector3(MathF.Cos(i * 2.1f) * 0.09f, 0.42f + (i * 0.05f), MathF.Sin(i * 2.1f) * 0.09f);
            clay.Tube([new Ring(Vector3.Zero, 0.012f, 0.012f, green, 0), new Ring(top, 0.008f, 0.008f, green, 0)], 4);
            clay.Ball(top, new Vector3(0.055f, 0.07f, 0.055f), Color.Hex(0xbfe8ff), 0, 7, 5);
        }
        Show(new SceneObject("plant", herb), clay.ToMesh(name, 0.4f, 0.15f));
        // Find works only after Show's argument has hung "plant" under the herb. The glow is a
        // child of the plant and bows with it.
        Effects.Glow(herb.Find("plant")!, Color.Hex(0x9fdcff), 0.3f).LocalPosition = new Vector3(0, 0.4f, 0);
        return Gathered(herb, "plant",
            part => (Vector3.Zero, new Vector3(MathF.Sin(part * MathF.Tau) * 4, 0, 0)),
            part => (new Vector3(0, -0.1f * part, 0), new Vector3(80 * part, 0, 0)));
    }

    /// <summary>Its lid opens when it is emptied.</summary>
    public static SceneObject Chest(string name)
    {
        var chest = new SceneObject(name);
        var box = new Sculptor { Crease = 25 };
        var (wood, gold) = (Palette.Leather.Lighter(0.05f), Palette.Gold);
        box.Box(new Vector3(0, 0.26f, 0), new Vector3(1, 0.5f, 0.66f), wood, 0, 1.03f);
        box.Box(new Vector3(0, 0.5f, 0), new Vector3(0.9f, 0.06f, 0.56f), gold.Darker(0.1f), 0);
        var lid = new Sculptor { Crease = 25 };
        // The lid is shaped 0.34 in front of its own zero, so that zero is the line of the hinge
        // and a plain turn around x opens it.
        lid.Tube(
        [
            new Ring(new Vector3(-0.51f, 0, 0.34f), 0.35f, 0.28f, wood.Darker(0.1f), 0), new Ring(new Vector3(0.51f, 0, 0.34f), 0.35f, 0.28f, wood.Darker(0.1f), 0),
        ], 12, Vector3.UnitZ);
        // The bands are split between the two meshes: the lower halves stay with the box, the
        // upper ones open with the lid.
        foreach (var x in new[] { -0.38f, 0.38f })
        {
            box.Box(new Vector3(x, 0.26f, 0), new Vector3(0.1f, 0.53f, 0.72f), gold, 0);
            lid.Tube([new Ring(new Vector3(x - 0.05f, 0, 0.34f), 0.37f, 0.3f, gold, 0), new Ring(new Vector3(x + 0.05f, 0, 0.34f), 0.37f, 0.3f, gold, 0)], 12, Vector3.UnitZ);
        }
        lid.Box(new Vector3(0, 0, 0.7f), new Vector3(0.17f, 0.2f, 0.08f), gold.Lighter(0.2f), 0);
        Show(new SceneObject("box", chest), box.ToMesh(name, 0.5f, 0.2f));
        Show(new SceneObject("lid", chest) { LocalPosition = Hinge }, lid.ToMesh(name, 0.4f, 0.2f));
        // Both movements return Hinge, since a pose without it would pull the lid down to the
        // root. It ends 74 degrees open.
        return Gathered(chest, "lid", static _ => (Hinge, Vector3.Zero), static part => (Hinge, new Vector3(-74 * part, 0, 0)));
    }

    /// <summary>
    /// The lid's place on the chest. Its z takes back the 0.34 by which the lid was shaped
    /// forwards, so the closed lid sits over the middle of the box.
    /// </summary>
    private static readonly Vector3 Hinge = new(0, 0.52f, -0.34f);

    /// <summary>
    /// Gives a thing the actions 0 to 4 while moving only one part of it. Walk reuses the waiting
    /// clip and attack the shaking one, so a call for either still finds a state. Wait is looped
    /// and must close; end runs once, from 0 to its final pose at 1.
    /// </summary>
    private static SceneObject Gathered(SceneObject thing, string part, Func<float, (Vector3, Vector3)> wait, Func<float, (Vector3, Vector3)> end)
    {
        var rest = Clip("wait", 3, true, [new(part, wait)]);
        // The part keeps the place it has at the start of wait, such as the lid's hinge, and is
        // only turned. It swings twice and dies away: 5.25 degrees at an eighth of the time,
        // nothing at the end.
        var shake = Clip("injury", 0.5f, false, [new(part, time => (wait(0).Item1, new Vector3(0, 0, MathF.Sin(time * MathF.Tau * 2) * 6 * (1 - time))))]);
        thing.Add<Animator>().Controller = new AnimatorController(
            thing.Name,
            new AnimatorState("wait", rest, 0, 4000), new AnimatorState("walk", rest, 1), new AnimatorState("attack", shake, 2), new AnimatorState("injury", shake, 3),
            new AnimatorState("dead", Clip("dead", 0.6f, false, [new(part, end)]), 4) { Holds = true });
        return thing;
    }

    // ---- how they move

    private static SceneObject Animate(SceneObject thing, (float Seconds, Part[] Parts) rest, (float Seconds, Part[] Parts) moving)
    {
        // Both clips loop and their states have the numbers 0 and 1. Things made here know no
        // other action.
        thing.Add<Animator>().Controller = new AnimatorController(
            thing.Name,
            new AnimatorState("wait", Clip("wait", rest.Seconds, true, rest.Parts), 0),
            new AnimatorState("walk", Clip("walk", moving.Seconds, true, moving.Parts), 1));
        return thing;
    }

    /// <summary>
    /// The pose is zero, so this suits only a part that sits at the root's own place; any other
    /// would be moved there.
    /// </summary>
    private static (float, Part[]) Still(string part) => (1, [new(part, static _ => (Vector3.Zero, Vector3.Zero))]);

    private static AnimationClip Clip(string name, float seconds, bool loops, Part[] parts)
    {
        // At least one step is kept, as the number is a divisor below. A clip of 3 s gets 60
        // steps, one of 0.5 s gets 10.
        var steps = Math.Max((int)(seconds * StepsPerSecond), 1);
        // One sample more than steps, so that 0 and 1 are both included. The poses are laid out
        // step by step, and within a step in the order of parts, the same order as the paths
        // below. The butterfly's 6 s with three parts make 121 times 3, or 363 poses.
        var samples = Enumerable.Range(0, steps + 1).SelectMany(step => parts.Select(part =>
        {
            var (place, turn) = part.At((float)step / steps);
            // The scale is always one, so a movement cannot grow or shrink a part.
            return new BonePose(place, Rotation.FromEuler(turn), Vector3.One);
        }));
        // Each clip, looping or not, carries an event at its very end.
        return new AnimationClip(name, [.. parts.Select(static part => part.Path)], [.. samples], seconds, loops, new ClipEvent(seconds, "OnExitAnimation"));
    }

    /// <summary>
    /// Makes a part visible. The part is already hung in its place by its constructor; this only
    /// adds the renderer, with a new Material at each call, so parts do not share one.
    /// </summary>
    private static void Show(SceneObject part, Mesh mesh)
    {
        var renderer = part.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.SharedMaterials = [new Material("Character") { Name = "gear" }];
    }
}
