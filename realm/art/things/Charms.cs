/*
 * Builds charms that hover, grow or wave around their wearer, and the signs that float. Most
 * methods shape meshes with a Sculptor, hang them by Show as named children under a root, and
 * return the root from Animate with one loop for standing and a second for moving. The children's
 * names tie the halves together, since the loops find their parts by them. The two effects for
 * boots have no such loops: their particles do the moving.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Small magic that people wear: it floats around them, lies at their feet, or waves behind them. All of it hangs on the place where they stand.</summary>
public static partial class Gear
{
    /// <summary>Three stones that circle the chest.</summary>
    public static SceneObject Runes(string name)
    {
        var runes = new SceneObject(name);
        string[] stones = ["first", "second", "third"];
        // Each name in stones serves three times: for the child, for the Find below and as the
        // path in Circle. A stone gets no place here, as the loop supplies it.
        foreach (var stone in stones)
        {
            var clay = new Sculptor { Crease = 20 };
            clay.Tube([Cut(-0.11f, 0), Cut(-0.05f, 0.055f), Cut(0.06f, 0.06f), Cut(0.11f, 0)], 6);
            clay.Box(new Vector3(0, 0.01f, 0.045f), new Vector3(0.015f, 0.09f, 0.03f), Color.Hex(0x9ff0ff), 0);
            Show(new SceneObject(stone, runes), clay.ToMesh(name, 0.2f, 0.05f));
            Effects.Glow(runes.Find(stone)!, Color.Hex(0x70d8ff), 0.14f);
        }
        // Moving halves the time of a round, so the stones circle twice as fast.
        return Animate(runes, Circle(7), Circle(3.5f));

        static Ring Cut(float up, float radius) => new(new Vector3(0, up, 0), radius, radius * 0.7f, Palette.Stone.Lighter(0.2f), 0);

        (float, Part[]) Circle(float seconds) => (seconds, [.. stones.Select((stone, at) => new Part(stone, part =>
        {
            // A third of a round lies between neighbours. At part 0 the first stone is at (0,
            // 0.52) in x and z, the second at about (0.45, -0.26).
            var (sin, cos) = MathF.SinCos((part + (at / 3f)) * MathF.Tau);
            // The height swings twice in a round. It must be a whole number of times, or the
            // stones would jump where the loop starts again.
            return (new Vector3(sin * 0.52f, 1.05f + (MathF.Sin((part + (at / 3f)) * MathF.Tau * 2) * 0.08f), cos * 0.52f), new Vector3(0, (part + (at / 3f)) * 360, 0));
        }))]);
    }

    /// <summary>Flutters around one shoulder.</summary>
    public static SceneObject Butterfly(string name)
    {
        var butterfly = new SceneObject(name);
        var body = new SceneObject("body", butterfly);
        var clay = new Sculptor { Crease = 60 };
        clay.Ball(Vector3.Zero, new Vector3(0.014f, 0.014f, 0.06f), Palette.Ink, 0, 7, 5);
        Show(body, clay.ToMesh(name, 0.1f, 0.05f));
        // The wings hang from the body, not from the root, so they fly along with it and their
        // paths read "body/right" and "body/left".
        foreach (var side in new[] { -1f, 1f })
        {
            var wing = new Sculptor { Crease = 10 };
            Petal(wing, side, new Vector3(0.17f, 0, 0.13f), Color.Hex(0x58a8ff), Color.Hex(0xbfe8ff));
            Petal(wing, side, new Vector3(0.12f, 0, -0.11f), Color.Hex(0x3f7fe0), Color.Hex(0x9fd0ff));
            Show(new SceneObject(side > 0 ? "right" : "left", body), wing.ToMesh(name, 0, 0.05f));
        }
        Effects.Glow(body, Color.Hex(0x80c0ff), 0.12f);
        // Beats must be whole numbers for the loop to close. Standing gives 14 in 6 s, about 2.3 a
        // second; moving gives 16 in 4 s, which is 4 a second.
        return Animate(butterfly, Flutter(6, 14), Flutter(4, 16));

        static void Petal(Sculptor wing, float side, Vector3 tip, Color near, Color far)
        {
            // Side mirrors the tip in x. Across points roughly at right angles to the petal, so
            // its z has to change sign between the front petal and the back one.
            var (end, across) = (tip with { X = tip.X * side }, new Vector3(side * 0.02f, 0, tip.Z > 0 ? -0.06f : 0.06f));
            foreach (var corner in new[] { (end * 0.75f) + across, (end * 0.75f) - across })
            {
                // Each half of the petal is drawn twice, with its corners in opposite order, so
                // that the flat wing has a face above and one below.
                wing.Triangle(Vector3.Zero, near, corner, near, end, far, 0);
                wing.Triangle(end, far, corner, near, Vector3.Zero, near, 0);
            }
        }

        // The wings' angles mirror each other: the right one swings between -25 and 75 degrees,
        // the left one between 25 and -75.
        static (float, Part[]) Flutter(float seconds, int beats) => (seconds,
        [
            new("body", part => (new Vector3(0.42f + (MathF.Sin(part * MathF.Tau) * 0.16f), 1.5f + (MathF.Sin(part * MathF.Tau * 3) * 0.07f), MathF.Cos(part * MathF.Tau) * 0.2f), new Vector3(-20, part * 360, 0))),
            new("body/right", part => (Vector3.Zero, new Vector3(0, 0, 25 + (MathF.Sin(part * MathF.Tau * beats) * 50)))),
            new("body/left", part => (Vector3.Zero, new Vector3(0, 0, -25 - (MathF.Sin(part * MathF.Tau * beats) * 50)))),
        ]);
    }

    /// <summary>Grass and flowers come up where one rests.</summary>
    public static SceneObject SpringRing(string name)
    {
        var (ring, clay) = (new SceneObject(name), new Sculptor { Crease = 15 });
        for (var i = 0; i < 26; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 26);
            // The remainder spreads the blades over three circles, at 0.45, 0.52 and 0.59, so the
            // ring does not look like a fence.
            var foot = new Vector3(cos, 0, sin) * (0.45f + (i % 3 * 0.07f));
            var side = new Vector3(-sin, 0, cos) * 0.025f;
            // The tips lean outwards by 12 percent and stand between 0.12 and 0.225 high.
            var top = (foot * 1.12f) + new Vector3(0, 0.12f + (i % 4 * 0.035f), 0);
            clay.Triangle(foot - side, top, foot + side, Palette.Leaf.Lighter(i % 2 * 0.2f), 0);
            clay.Triangle(foot + side, top, foot - side, Palette.Leaf, 0);
            // Every third blade carries a flower, nine in all. As i goes up by 3, it is even and
            // odd in turn, so rose and cream alternate.
            if (i % 3 == 0)
                clay.Ball(top, new Vector3(0.035f, 0.022f, 0.035f), i % 2 == 0 ? Palette.Rose : Palette.Cream, 0, 7, 4);
        }
        Show(new SceneObject("grass", ring), clay.ToMesh(name, 0.2f, 0.1f));
        return Animate(ring, Sway(4), Sway(2));

        // Sine and cosine together keep the tilt at about 2 degrees while its direction goes
        // round, so the grass never stands quite upright.
        static (float, Part[]) Sway(float seconds) => (seconds, [new("grass", static part => (Vector3.Zero, new Vector3(MathF.Sin(part * MathF.Tau) * 2, 0, MathF.Cos(part * MathF.Tau) * 2)))]);
    }

    /// <summary>A pole on the back with the village's colours.</summary>
    public static SceneObject Banner(string name)
    {
        var (banner, pole, cloth) = (new SceneObject(name), new Sculptor { Crease = 30 }, new Sculptor { Crease = 40 });
        pole.Tube([Round(-0.35f), Round(1.25f)], 7);
        pole.Ball(new Vector3(0, 1.3f, -0.05f), new Vector3(0.045f, 0.06f, 0.045f), Palette.Gold, 0, 8, 6);
        pole.Box(new Vector3(0, 1.14f, -0.05f), new Vector3(0.56f, 0.03f, 0.03f), Palette.Bark, 0);
        const int Rows = 5;
        for (var row = 0; row < Rows; row++)
        {
            // Neighbouring rows take their common edge from the same At, so the cloth has no gaps.
            // Five rows of 0.13 make it 0.65 long.
            var (top, bottom) = (At(row), At(row + 1));
            var color = row is 0 or 3 ? Palette.Gold : Palette.Blue;
            var half = new Vector3(0.25f, 0, 0);
            cloth.Quad(bottom - half, bottom + half, top + half, top - half, color, 0);
            // The back of the cloth: the same corners in opposite order, a little darker.
            cloth.Quad(bottom + half, bottom - half, top - half, top + half, color.Darker(0.15f), 0);
        }
        Show(new SceneObject("pole", banner), pole.ToMesh(name, 0.3f, 0.1f));
        // Hang is given here and again in Wave, because a pose sets the whole place of the cloth;
        // without it there the cloth would drop to the root.
        Show(new SceneObject("cloth", banner) { LocalPosition = Hang }, cloth.ToMesh(name, 0.2f, 0.1f));
        return Animate(banner, Wave(4, 2.4f), Wave(16, 0.8f));

        static Ring Round(float up) => new(new Vector3(0, up, -0.05f), 0.018f, 0.018f, Palette.Bark, 0);

        static Vector3 At(int row) => new(0, -0.13f * row, -0.02f * MathF.Sin(row * 1.3f));

        // The swing is 0.6 of the lean, so the cloth stays on one side of the pole: from 1.6 to
        // 6.4 degrees at rest, from 6.4 to 25.6 when moving.
        static (float, Part[]) Wave(float degrees, float seconds) => (seconds, [new("cloth", part => (Hang, new Vector3(degrees + (MathF.Sin(part * MathF.Tau) * degrees * 0.6f), 0, 0)))]);
    }

    private static readonly Vector3 Hang = new(0, 1.12f, -0.075f);

    /// <summary>A sign with its dot, which rises and sinks a little.</summary>
    internal static SceneObject Floating(string name, Sculptor sign, Color color)
    {
        // The dot goes into the caller's own Sculptor, so each call needs a fresh one.
        sign.Ball(new Vector3(0, 0.05f, 0), new Vector3(0.045f, 0.045f, 0.045f), color, 0, 10, 7);
        var mark = new SceneObject(name);
        Show(new SceneObject("sign", mark), sign.ToMesh(name, 0.1f, 0.05f));
        return Animate(mark, Bob(), Bob());

        // Standing and moving use this same loop. The sign turns 25 degrees to either side in step
        // with its rise of 0.04.
        static (float, Part[]) Bob() => (1.6f, [new("sign", static part => (new Vector3(0, MathF.Sin(part * MathF.Tau) * 0.04f, 0), new Vector3(0, MathF.Sin(part * MathF.Tau) * 25, 0)))]);
    }

    /// <summary>Rises behind feet that hurry.</summary>
    public static SceneObject BootsDust(string name)
    {
        var dust = new SceneObject(name) { Layer = Particles.Layer };
        // The cloud starts and ends its life at the colours with 0 and is strongest between them,
        // while it grows from 0.5 to 1.8 of its size, so puffs neither pop up nor break off.
        var cloud = Particles.Add(dust, "cloud", "Particles/Alpha Blended", Particles.Dot);
        (cloud.Rate, cloud.Shape, cloud.Radius, cloud.Life, cloud.Speed, cloud.Size) = (16, ParticleShape.Disc, 0.14f, new Spread(0.5f, 0.8f), new Spread(0.2f, 0.5f), new Spread(0.16f, 0.3f));
        (cloud.Colors, cloud.SizeOverLife) = ([Color.Hex(0xe8dcc0, 0), Color.Hex(0xe8dcc0, 0.5f), Color.Hex(0xf0e8d8, 0)], new Curve(new(0, 0.5f), new(1, 1.8f)));
        return dust;
    }

    /// <summary>Lights around boots that can hardly wait.</summary>
    public static SceneObject BootsGlitter(string name)
    {
        var glitter = new SceneObject(name) { Layer = Particles.Layer };
        // Sparks hands back its emitter, whose rate is replaced here.
        Effects.Sparks(glitter, Color.Hex(0xa8f0d0), 0.3f).Rate = 9;
        return glitter;
    }
}
