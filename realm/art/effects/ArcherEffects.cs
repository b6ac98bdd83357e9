/*
 * Builds scene objects for arrows, a vine, holding roots and a bird of fire out of particle
 * layers, ribbons and small meshes shaped in code. A public method makes a named root with
 * EffectLayers.Effect, hangs parts and layers under it and returns it for the caller to place.
 * ArrowMesh, Shot and Root supply the shapes and the flight these methods need. Arrow and Phoenix
 * leave their named parts still, so something outside must move them, while Fan and Roots carry a
 * ClipPlayer of their own.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Arrows, leaves and green light.</summary>
internal static class ArcherEffects
{
    private static readonly Color Wind = Color.Hex(0xb8ff70);
    private static readonly Color Forest = Color.Hex(0x3c9a3a);

    /// <summary>
    /// The arrow points along +Z, from -0.5 at the tail to 0.58 at the tip. The head starts at
    /// 0.36, before the shaft ends at 0.4, so no gap shows between them.
    /// </summary>
    private static Mesh ArrowMesh()
    {
        var clay = new Sculptor { Crease = 20 };
        clay.Tube([new Ring(new Vector3(0, 0, -0.5f), 0.014f, 0.014f, Palette.Bark, 0), new Ring(new Vector3(0, 0, 0.4f), 0.014f, 0.014f, Palette.Bark.Lighter(), 0)], 5);
        clay.Tube([new Ring(new Vector3(0, 0, 0.36f), 0.05f, 0.05f, Palette.Steel, 0), new Ring(new Vector3(0, 0, 0.58f), 0, 0, Color.White, 0)], 4);
        for (var i = 0; i < 3; i++)
        {
            // Place turns what is added after it, so shaft and head must come before this loop.
            // The vanes stand at 0, 120 and 240 degrees.
            clay.Place = Matrix4x4.CreateRotationZ(i * MathF.Tau / 3);
            foreach (var side in new[] { 1f, -1f })
            {
                var (a, b, c, d) = (new Vector3(side * 0.001f, 0.01f, -0.5f), new Vector3(side * 0.001f, 0.09f, -0.54f), new Vector3(side * 0.001f, 0.08f, -0.36f), new Vector3(side * 0.001f, 0.01f, -0.28f));
                // Each vane is two quads 0.002 apart. The second takes its corners in reverse, so
                // that the two face opposite ways.
                if (side > 0)
                    clay.Quad(a, b, c, d, Palette.Cream, 0);
                else
                    clay.Quad(d, c, b, a, Palette.Cream, 0);
            }
        }
        return clay.ToMesh("arrow", 0.2f, 0.05f);
    }

    /// <summary>An arrow ("arrow") and the splinters where it lands ("burst").</summary>
    public static SceneObject Arrow(string name, bool isStrong)
    {
        var effect = EffectLayers.Effect(name);
        var arrow = effect.Part("arrow");
        arrow.Solid(ArrowMesh(), Vector3.Zero, Quaternion.Identity, isStrong ? 1.7f : 1.3f);
        if (isStrong)
            arrow.Ribbon(0.28f, 0.6f, Wind.At(0.9f), Forest.Clear());
        else
            arrow.Ribbon(0.16f, 0.24f, Color.White.At(0.85f), Color.White.Clear());
        if (isStrong)
        {
            arrow.Stream(Particles.Dot, 30, 3, 0.1f, 0.8f, Wind, Wind).Glows().At(0, 0, 0.5f).StaysWithIt();
            arrow.Stream(EffectPictures.Leaf, 40, 3, new Spread(0.4f, 0.7f), new Spread(0.16f, 0.28f), Wind, Forest, Forest.Clear())
                .From(ParticleShape.Sphere, 0.2f).Flies(new Spread(0.5f, 1.6f), 1).TurnedAnyhow(400);
        }
        var burst = effect.Part("burst");
        CommonEffects.Flash(burst, isStrong ? 2 : 1.1f, Color.Hex(0xf4ffd0), Wind);
        burst.Burst(EffectPictures.Leaf, isStrong ? 16 : 5, new Spread(0.35f, 0.6f), new Spread(0.16f, 0.26f), Wind, Forest, Forest.Clear())
            .From(ParticleShape.Sphere, 0.1f).Flies(new Spread(1.5f, 4), 3, -3).TurnedAnyhow(500);
        return effect;
    }

    /// <summary>Seven arrows at once, spread over sixty degrees and six metres far.</summary>
    public static SceneObject Fan(string name)
    {
        const int Count = 7;
        var fan = EffectLayers.Effect(name);
        var mesh = ArrowMesh();
        for (var i = 0; i < Count; i++)
        {
            var way = fan.Part($"way{i + 1}", 0, 1, 0);
            // Count / 2 is a whole 3, so the ways run from -30 degrees at way1 through 0 at way4
            // to +30 at way7. An even Count would lean to one side.
            way.LocalRotation = Rotation.FromEuler(0, (i - (Count / 2)) * 10, 0);
            var arrow = way.Part("arrow");
            arrow.Solid(mesh, Vector3.Zero, Quaternion.Identity, 1.4f);
            // The clip moves the arrow inside its way, so the same flight along +Z goes out in
            // seven directions.
            arrow.Add<ClipPlayer>().Clips.Add(new ClipPlayer.ClipEntry { Clip = Shot() });
            arrow.Ribbon(0.2f, 0.4f, Wind.At(0.9f), Forest.Clear());
        }
        fan.Burst(EffectPictures.Leaf, 16, new Spread(0.3f, 0.6f), new Spread(0.16f, 0.26f), Wind, Forest, Forest.Clear())
            .At(0, 1, 0.6f).From(ParticleShape.Sphere, 0.3f).Flies(new Spread(1, 3.5f), 2, -2).TurnedAnyhow(400);
        return fan;
    }

    private static AnimationClip Shot()
    {
        const int Steps = 20;
        var poses = Enumerable.Range(0, Steps + 1).Select(static step =>
        {
            var part = (float)step / Steps;
            // The factor 1.1 brings the arrow to its full 6.5 at part 0.91, just before the end,
            // while it sinks by up to 0.8. Step 18 (0.9) is still whole; steps 19 and 20 shrink it
            // to a hundredth, which hides it once it has arrived.
            return new BonePose(new Vector3(0, -part * part * 0.8f, 0.5f + (6 * MathF.Min(part * 1.1f, 1))), Quaternion.Identity, part < 0.92f ? Vector3.One : new Vector3(0.01f));
        });
        return new AnimationClip("shot", [""], [.. poses], 0.45f, loops: false);
    }

    /// <summary>Arrows from the sky onto a circle, three metres in radius, for a second and a half.</summary>
    public static SceneObject Rain(string name)
    {
        var rain = EffectLayers.Effect(name);
        // Of the width 6.4 half is 3.2, and the picture has its outer rim at 0.94 of that, which
        // gives the radius of about 3 metres.
        rain.Burst(EffectPictures.Circle, 1, 2, 6.4f, Wind.Clear(), Wind.At(0.9f), Wind.At(0.9f), Wind.Clear()).OnGround().Turned(0, 40).Grows(0.85f, 1);
        // Down: their own "up" points to the ground.
        var sky = rain.Part("sky", 0, 7, 0);
        sky.LocalRotation = Rotation.FromEuler(180, 0, 0);
        // At speed 18 for 0.38 seconds a streak falls 6.84 of the 7 metres and goes out just above
        // the ground, so height, speed and life must change together.
        sky.Stream(EffectPictures.Streak, 90, 1.5f, 0.38f, new Spread(0.2f, 0.28f), Color.White, Color.White, Wind)
            .From(ParticleShape.Disc, 2.7f).Flies(18).Streaks(8);
        // Nothing links an impact to a streak. They agree because both use a disc of 2.7 and the
        // delay of 0.35 lets the first streaks nearly land.
        rain.Stream(EffectPictures.Impact, 45, 1.5f, 0.16f, new Spread(0.5f, 0.8f), Color.White, Wind, Wind.Clear())
            .At(0, 0.25f, 0).From(ParticleShape.Disc, 2.7f).TurnedAnyhow().Grows(0.5f, 1).After(0.35f);
        rain.Stream(EffectPictures.Puff, 24, 1.5f, new Spread(0.4f, 0.7f), new Spread(0.5f, 0.9f), Color.Hex(0xcdbb98, 0), Color.Hex(0xcdbb98, 0.55f), Color.Hex(0xcdbb98, 0))
            .At(0, 0.2f, 0).From(ParticleShape.Disc, 2.7f).Flies(new Spread(0.3f, 0.8f)).TurnedAnyhow(60).Grows(0.5f, 1).After(0.35f);
        return rain;
    }

    /// <summary>A thorny vine along the ground, four metres long with its middle here, and stretched to fit.</summary>
    public static SceneObject Vine(string name)
    {
        var vine = EffectLayers.Effect(name);
        for (var i = 0; i < 2; i++)
        {
            var clay = new Sculptor { Crease = 40 };
            var rings = new Ring[25];
            for (var j = 0; j < rings.Length; j++)
            {
                var part = j / 24f;
                var (sin, cos) = MathF.SinCos((part * 14) + (i * MathF.PI));
                // Both ends taper to a point: ring 0 has no thickness, ring 1 a third of 0.085,
                // and rings 3 to 21 all of it.
                var thick = 0.085f * MathF.Min(MathF.Min(part, 1 - part) * 8, 1);
                rings[j] = new Ring(new Vector3(sin * 0.2f, 0.14f + (cos * 0.1f), (part * 4) - 2), thick, thick, j % 4 < 2 ? Forest : Forest.Darker(), 0);
            }
            clay.Tube(rings, 6, Vector3.UnitX);
            // Thorns sit on rings 2 to 22, where the vine is at least 0.057 thick, so their base
            // of 0.05 stays hidden inside it. Sides alternate: -X at 2, +X at 4.
            for (var j = 2; j < 23; j += 2)
            {
                var root = rings[j].Middle;
                var tip = root + new Vector3(j % 4 == 0 ? 0.22f : -0.22f, 0.16f, 0.06f);
                clay.Tube([new Ring(root, 0.05f, 0.05f, Palette.Leaf, 0), new Ring(tip, 0, 0, Wind, 0)], 4, Vector3.UnitZ);
            }
            vine.Solid(clay.ToMesh("vine", 0.3f, 0.1f), Vector3.Zero, Quaternion.Identity);
        }
        return vine;
    }

    /// <summary>Roots that hold everybody within two metres.</summary>
    public static SceneObject Roots(string name)
    {
        var roots = EffectLayers.Effect(name);
        var ring = roots.Part("ring");
        var mesh = Root();
        for (var i = 0; i < 12; i++)
        {
            var (turn, away) = (i * 30f, i % 2 == 0 ? 1.75f : 1.05f);
            // Each root stands in the direction of its turn and is then faced about, so that +Z,
            // the way Root bends, points at the middle. An outer tip ends at 1.75 - 0.75 * 1.15,
            // about 0.89 from it.
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // They bend inwards.
            ring.Solid(mesh, new Vector3(sin * away, -0.05f, cos * away), Rotation.FromEuler(0, turn + 180, 0), i % 2 == 0 ? 1.15f : 0.8f);
        }
        // The clip sits on the ring, which holds only the roots, so cracks, leaves and dust are
        // not moved by it. Its 2.4 matches the life of the cracks.
        ring.Add<ClipPlayer>().Clips.Add(new ClipPlayer.ClipEntry { Clip = MageEffects.Rise("grow", 2.4f) });
        roots.Burst(EffectPictures.Cracks, 1, 2.4f, 4.6f, Color.Hex(0x3a2a18, 0.8f), Color.Hex(0x3a2a18, 0.7f), Color.Hex(0x3a2a18, 0)).OnGround();
        roots.Burst(EffectPictures.Leaf, 20, new Spread(0.6f, 1.1f), new Spread(0.18f, 0.3f), Wind, Forest, Forest.Clear())
            .At(0, 0.3f, 0).From(ParticleShape.Cone, 1.6f, 40).Flies(new Spread(1.5f, 3.5f), 1.5f, -3).TurnedAnyhow(400);
        CommonEffects.Dust(roots, 10, 1.6f).At(0, 0.1f, 0);
        return roots;
    }

    /// <summary>
    /// Leans towards +Z with the square of its height: half-way up by only 0.19, at the tip by
    /// 0.75. Roots relies on that direction.
    /// </summary>
    private static Mesh Root()
    {
        var clay = new Sculptor { Crease = 40 };
        var rings = new Ring[9];
        for (var i = 0; i < rings.Length; i++)
        {
            var part = i / 8f;
            rings[i] = new Ring(new Vector3(MathF.Sin(part * 5) * 0.06f, part * 1.25f, part * part * 0.75f), 0.12f * (1 - part), 0.12f * (1 - part), Color.Lerp(Palette.Bark, Forest, part), 0);
        }
        clay.Tube(rings, 6);
        return clay.ToMesh("root", 0.3f, 0.1f);
    }

    /// <summary>A bird of fire ("bird") that flies through everything, and its end ("burst").</summary>
    public static SceneObject Phoenix(string name)
    {
        var phoenix = EffectLayers.Effect(name);
        var bird = phoenix.Part("bird");
        foreach (var side in new[] { -1, 1 })
        {
            for (var i = 1; i <= 5; i++)
            {
                // The wings have no mesh, only five clouds a side, from 0.42 to 2.1 away from the
                // body, each smaller and further back than the one before. The sine arches them:
                // the second is at 0.34, the fifth at -0.34.
                bird.Stream(EffectPictures.Puff, 75, 3, new Spread(0.2f, 0.42f), new Spread(0.95f - (i * 0.07f), 1.2f - (i * 0.07f)), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.At(0.8f), CommonEffects.Red.Clear())
                    .At(side * i * 0.42f, 0.35f * MathF.Sin(i * 0.9f), -0.22f * i).TurnedAnyhow(150).Grows(1, 0.25f);
            }
        }
        bird.Stream(EffectPictures.Puff, 70, 3, new Spread(0.5f, 0.8f), new Spread(0.7f, 1), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.At(0.7f), CommonEffects.Red.Clear())
            .From(ParticleShape.Sphere, 0.2f).TurnedAnyhow(150).Grows(1, 0.2f);
        bird.Stream(Particles.Dot, 30, 3, 0.1f, 1.5f, Color.White, CommonEffects.Yellow).Glows().At(0, 0, 0.4f).StaysWithIt();
        bird.Stream(Particles.Dot, 40, 3, new Spread(0.5f, 1), new Spread(0.08f, 0.15f), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.Clear())
            .Glows().From(ParticleShape.Sphere, 1.2f).Flies(new Spread(0.3f, 1), 0, -1);
        MageEffects.Explosion(phoenix.Part("burst"), 1.4f);
        return phoenix;
    }
}
