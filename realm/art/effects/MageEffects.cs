/*
 * Puts together the mage's effects from particle layers, solid meshes and short clips. What flies
 * is split into a "ball" part and a "burst" part; FireBall and Meteor share BurningBall and
 * Explosion for these, at different sizes. Frost stands meshes from Spike in a circle and lets the
 * clip from Rise push them up, while Lightning builds jagged bands with Ribbon and makes them jump
 * with Flicker. Nothing here moves a ball to its target. Random numbers come from fixed seeds, so
 * a shape is the same each time it is built.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Violet light, fire, ice and lightning.</summary>
internal static class MageEffects
{
    private static readonly Color Magic = Color.Hex(0xb060ff);
    private static readonly Color DeepMagic = Color.Hex(0x6020d0);
    private static readonly Color Ice = Color.Hex(0x90e0ff);
    private static readonly Color DeepIce = Color.Hex(0x3890e0);
    private static readonly Color Spark = Color.Hex(0x90d0ff);

    /// <summary>A ball of light ("ball") that bursts where it arrives ("burst").</summary>
    public static SceneObject Bolt(string name, float size)
    {
        var bolt = EffectLayers.Effect(name);
        var ball = bolt.Part("ball");
        // Short lives at a high rate make a steady body: 30 a second for 0.12 seconds is about
        // four dots on top of each other. StaysWithIt keeps them on the ball, while the two layers
        // further down go without it and can trail. All four stop after 3 seconds, so a longer
        // flight would end without light.
        ball.Stream(Particles.Dot, 30, 3, 0.12f, 0.85f * size, DeepMagic.At(0.9f), Magic.At(0.8f)).StaysWithIt();
        ball.Stream(Particles.Dot, 30, 3, 0.1f, 0.5f * size, Color.White, Color.White).Glows().StaysWithIt();
        ball.Stream(Particles.Dot, 70, 3, new Spread(0.25f, 0.45f), new Spread(0.3f * size, 0.5f * size), Magic.At(0.8f), DeepMagic.At(0.5f), DeepMagic.Clear())
            .From(ParticleShape.Sphere, 0.12f * size).Flies(new Spread(0, 0.4f)).Grows(1, 0.2f);
        ball.Stream(EffectPictures.Star, 24, 3, new Spread(0.3f, 0.6f), new Spread(0.2f, 0.36f), Color.White, Magic, Magic.Clear())
            .Glows().From(ParticleShape.Sphere, 0.25f * size).Flies(new Spread(0.2f, 0.8f)).TurnedAnyhow(120);
        // Size scales the flash and the ring, but the stars keep their own size and speed.
        var burst = bolt.Part("burst");
        CommonEffects.Flash(burst, 2.6f * size, Color.Hex(0xe8c8ff), Magic);
        burst.Burst(EffectPictures.Ring, 1, 0.3f, 2.2f * size, Color.White, Magic, DeepMagic.Clear()).Grows(0.2f, 1);
        burst.Burst(EffectPictures.Star, 12, new Spread(0.3f, 0.55f), new Spread(0.25f, 0.45f), Color.White, Magic, Magic.Clear())
            .Glows().From(ParticleShape.Sphere, 0.15f).Flies(new Spread(1.5f, 4), 3).TurnedAnyhow(200);
        return bolt;
    }

    /// <summary>A ball of fire ("ball") that explodes ("burst").</summary>
    public static SceneObject FireBall(string name)
    {
        var effect = EffectLayers.Effect(name);
        BurningBall(effect.Part("ball"), 1);
        Explosion(effect.Part("burst"), 1);
        return effect;
    }

    /// <summary>
    /// Smoke, flames, a white core that stays with the ball, and sparks. As in Bolt, the layers
    /// give out after 3 seconds. Size does not touch the sparks' own size or any speed, so a large
    /// ball burns no faster: Meteor passes 1.7, FireBall 1.
    /// </summary>
    private static void BurningBall(SceneObject ball, float size)
    {
        ball.Stream(EffectPictures.Puff, 26, 3, new Spread(0.6f, 1), new Spread(0.5f * size, 0.8f * size), Color.Hex(0x40302c, 0), Color.Hex(0x4a3a36, 0.4f), Color.Hex(0x605450, 0))
            .From(ParticleShape.Sphere, 0.15f * size).Flies(new Spread(0, 0.3f), 0, 0.8f).TurnedAnyhow(60).Grows(0.7f, 1.5f);
        ball.Stream(EffectPictures.Puff, 80, 3, new Spread(0.25f, 0.45f), new Spread(0.7f * size, size), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.At(0.8f), CommonEffects.Red.Clear())
            .From(ParticleShape.Sphere, 0.18f * size).Flies(new Spread(0, 0.5f)).TurnedAnyhow(200).Grows(1, 0.3f);
        ball.Stream(Particles.Dot, 30, 3, 0.1f, 0.8f * size, Color.White, CommonEffects.Yellow).Glows().StaysWithIt();
        ball.Stream(Particles.Dot, 30, 3, new Spread(0.4f, 0.8f), new Spread(0.07f, 0.14f), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.Clear())
            .Glows().From(ParticleShape.Sphere, 0.3f * size).Flies(new Spread(0.5f, 1.5f), 1, -2);
    }

    /// <summary>
    /// Expects its part to stand 0.9 above the ground, because the ring is laid 0.9 below it
    /// whatever the size. Fire and streaks fly faster with size, while the smoke keeps its speed.
    /// </summary>
    public static void Explosion(SceneObject burst, float size)
    {
        CommonEffects.Flash(burst, 3.2f * size, CommonEffects.Yellow, CommonEffects.Orange);
        burst.Burst(EffectPictures.Puff, 12, new Spread(0.8f, 1.3f), new Spread(1.2f * size, 1.9f * size), Color.Hex(0x3a2c28, 0), Color.Hex(0x443632, 0.6f), Color.Hex(0x6a5e5a, 0.3f), Color.Hex(0x80746e, 0))
            .From(ParticleShape.Sphere, 0.6f * size).Flies(new Spread(0.8f, 2), 2, 1.2f).TurnedAnyhow(40).Grows(0.5f, 1.2f);
        burst.Burst(EffectPictures.Puff, 22, new Spread(0.3f, 0.6f), new Spread(0.9f * size, 1.5f * size), Color.Hex(0xfff0b0), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.At(0.7f), CommonEffects.Red.Clear())
            .From(ParticleShape.Sphere, 0.3f * size).Flies(new Spread(1.5f * size, 4.5f * size), 4).TurnedAnyhow(90).Grows(0.5f, 1);
        burst.Burst(EffectPictures.Ring, 1, 0.35f, 5 * size, Color.White, CommonEffects.Orange, CommonEffects.Red.Clear()).At(0, -0.9f, 0).Lies().Grows(0.15f, 1);
        burst.Burst(EffectPictures.Streak, 22, new Spread(0.35f, 0.7f), new Spread(0.08f, 0.16f), Color.White, CommonEffects.Yellow, CommonEffects.Red.Clear())
            .Glows().From(ParticleShape.Sphere, 0.2f).Flies(new Spread(4 * size, 9 * size), 2, -6).Streaks(5);
    }

    /// <summary>Spikes of ice shoot out of a frozen circle, three metres in radius.</summary>
    public static SceneObject Frost(string name)
    {
        var frost = EffectLayers.Effect(name);
        frost.Burst(EffectPictures.Puff, 3, new Spread(1.6f, 2), new Spread(5.5f, 6.5f), Ice.Clear(), Color.Hex(0xd8f4ff, 0.75f), Color.Hex(0xc0ecff, 0.6f), Ice.Clear())
            .OnGround().TurnedAnyhow().Grows(0.5f, 1);
        frost.Burst(EffectPictures.Ring, 1, 0.5f, 7, Color.White, Ice, Ice.Clear()).OnGround().Grows(0.1f, 1);
        var spikes = frost.Part("spikes");
        // The fixed seed gives each circle of ice the same spikes.
        var random = new Random(5);
        Mesh[] kinds = [Spike(1), Spike(2), Spike(3)];
        for (var i = 0; i < 17; i++)
        {
            // Five spikes stand close in, at 0.35 to 0.75, then five at 1.4 and seven at 2.4.
            // Steps of 137.5 degrees put neighbours in the count far apart, and no two of the 17
            // share a direction.
            var (away, turn) = (i < 5 ? 0.35f + (i * 0.1f) : i < 10 ? 1.4f : 2.4f, i * 137.5f);
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            // The base is sunk by 0.25 so that a tilted spike shows no gap at its foot. The first
            // rotation turns z away from the centre; the second tilts by 4 degrees plus 9 for each
            // metre out, so about 26 at the rim. Scale falls the other way, from about 1.5 near
            // the middle to 0.88.
            spikes.Solid(kinds[i % 3], new Vector3(cos * away, -0.25f, sin * away), Rotation.FromEuler(0, 90 - turn, 0) * Rotation.FromEuler(4 + (away * 9), random.Next(72), 0), 1.6f - (away * 0.3f));
        }
        // The clip sits on the part that holds the spikes, so a single scale raises and sinks them
        // together.
        spikes.Add<ClipPlayer>().Clips.Add(new ClipPlayer.ClipEntry { Clip = Rise("rise", 1.6f) });
        frost.Burst(EffectPictures.Shard, 26, new Spread(0.4f, 0.8f), new Spread(0.16f, 0.34f), Color.White, Ice, DeepIce.Clear())
            .At(0, 0.3f, 0).From(ParticleShape.Cone, 2, 50).Flies(new Spread(2, 5), 1, -9).TurnedAnyhow(400).After(0.08f);
        frost.Stream(EffectPictures.Star, 18, 1.2f, new Spread(0.5f, 0.9f), new Spread(0.2f, 0.4f), Color.White.Clear(), Color.White, Ice.Clear())
            .Glows().At(0, 0.4f, 0).From(ParticleShape.Disc, 2.6f).Flies(new Spread(0.3f, 0.8f)).TurnedAnyhow(60);
        return frost;
    }

    /// <summary>
    /// The seed is a size step and nothing random: 1 gives a spike 1.4 tall and 0.225 in radius at
    /// the foot, 3 gives 2.0 and 0.275. The last ring has no radius and so closes the tip, a little
    /// off the middle.
    /// </summary>
    private static Mesh Spike(int seed)
    {
        var clay = new Sculptor { Crease = 5 };
        var (wide, tall) = (0.2f + (seed * 0.025f), 1.1f + (seed * 0.3f));
        clay.Tube(
            [
                new Ring(Vector3.Zero, wide, wide, DeepIce, 0), new Ring(new Vector3(0, tall * 0.45f, 0), wide * 0.85f, wide * 0.7f, Ice, 0),
                new Ring(new Vector3(0.03f, tall, 0), 0, 0, Color.White, 0),
            ],
            5);
        return clay.ToMesh("spike", 0.2f, 0.1f);
    }

    /// <summary>Shoots out of the ground, stands and sinks back.</summary>
    public static AnimationClip Rise(string name, float seconds)
    {
        const int Steps = 32;
        var poses = Enumerable.Range(0, Steps + 1).Select(static step =>
        {
            var part = (float)step / Steps;
            // Four stretches of time: up past full height within the first tenth, back to 1 by
            // 0.16, still until 0.75, then down to 0 at the end. Step 3 gives about 1.08, step 4
            // about 1.09, step 6 is 1 and step 28 is 0.5.
            var height = part < 0.1f ? part * 11.5f : part < 0.16f ? 1.15f - ((part - 0.1f) * 2.5f) : part < 0.75f ? 1 : MathF.Max(1 - ((part - 0.75f) * 4), 0);
            // Height stays at 0.01 or more, as a scale of 0 would flatten the mesh into a plane
            // and leave a transform that cannot be inverted.
            return new BonePose(Vector3.Zero, Quaternion.Identity, new Vector3(1, MathF.Max(height, 0.01f), 1));
        });
        return new AnimationClip(name, [""], [.. poses], seconds, loops: false);
    }

    /// <summary>A flash from the staff to its target: ten metres long along z, and stretched to fit.</summary>
    public static SceneObject Lightning(string name)
    {
        const float Length = 10;
        var lightning = EffectLayers.Effect(name);
        // One generator serves the three flashes in turn, so they differ from each other. An extra
        // draw anywhere would change those that follow.
        var random = new Random(3);
        for (var i = 0; i < 3; i++)
        {
            var flash = lightning.Part($"flash{i + 1}");
            var shape = new MeshShape();
            // The first flash is thick and fairly straight, the other two are half as wide and
            // jump further.
            Ribbon(shape, random, Length, i == 0 ? 0.2f : 0.1f, i == 0 ? 0.28f : 0.5f);
            var renderer = flash.Add<MeshRenderer>();
            renderer.Mesh = shape.ToMesh();
            renderer.SharedMaterials = [new Material("Particles/Additive") { Name = "flash", MainTexture = Particles.Dot }];
            // The clip writes the scale of the flash itself, so stretching to a target belongs on
            // the root: for seven metres, a z scale of 0.7.
            flash.Add<ClipPlayer>().Clips.Add(new ClipPlayer.ClipEntry { Clip = Flicker(i) });
        }
        return lightning;
    }

    /// <summary>Two bands across each other, so that it is seen from every side.</summary>
    private static void Ribbon(MeshShape shape, Random random, float length, float half, float jump)
    {
        const int Corners = 13;
        var way = new Vector3[Corners];
        for (var i = 0; i < Corners; i++)
        {
            // Zero at both ends and 1 in the middle, so the path may stray on its way but starts
            // and ends on the z axis, at the staff and at the target.
            var loose = MathF.Sin(MathF.PI * i / (Corners - 1));
            way[i] = new Vector3(((random.NextSingle() * 2) - 1) * jump * loose, ((random.NextSingle() * 2) - 1) * jump * loose, length * i / (Corners - 1));
        }
        // A blue band and a narrower white one along the same path. The width counts to each side,
        // so a half of 0.2 gives bands 1.04 and 0.4 across.
        foreach (var (width, color) in new[] { (half * 2.6f, Color.Hex(0x4070ff, 0.9f)), (half, Color.White) })
        {
            shape.Color = Vertex.Pack(color);
            foreach (var across in new[] { Vector3.UnitX * width, Vector3.UnitY * width })
            {
                for (var i = 0; i + 1 < Corners; i++)
                {
                    // The dot's middle row is the bright line.
                    var first = (uint)shape.Vertices.Count;
                    // Four corners for each piece, with the texture running from 0 to 1 across the
                    // band and standing still along it. Neighbouring pieces use the same corner of
                    // the path and the same offset, so they meet without a gap.
                    shape.Vertices.Add(new Vertex(way[i] - across, Vector3.UnitY, new Vector2(0.5f, 0), shape.Color));
                    shape.Vertices.Add(new Vertex(way[i] + across, Vector3.UnitY, new Vector2(0.5f, 1), shape.Color));
                    shape.Vertices.Add(new Vertex(way[i + 1] + across, Vector3.UnitY, new Vector2(0.5f, 1), shape.Color));
                    shape.Vertices.Add(new Vertex(way[i + 1] - across, Vector3.UnitY, new Vector2(0.5f, 0), shape.Color));
                    shape.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
                }
            }
        }
    }

    /// <summary>Leaps from side to side and is gone after a third of a second.</summary>
    private static AnimationClip Flicker(int start)
    {
        // Mirrored forms of one mesh stand in for new shapes. Whole-number division holds each for
        // four steps, and start makes each flash begin on another one. The band thins by 0.03 a
        // step, to 0.58 at step 14, and shrinks to almost nothing from step 15; z stays 1, so the
        // length does not change.
        Vector3[] sides = [Vector3.One, new(-1, 1, 1), new(1, -1, 1), new(-1, -1, 1)];
        // Two poses each, so that it does not glide.
        var poses = Enumerable.Range(0, 17).Select(step => new BonePose(
            Vector3.Zero, Quaternion.Identity, step >= 15 ? new Vector3(0.01f, 0.01f, 1) : sides[((step / 4) + start) % 4] * new Vector3(1 - (step * 0.03f), 1 - (step * 0.03f), 1)));
        return new AnimationClip("flicker", [""], [.. poses], 0.4f, loops: false);
    }

    /// <summary>Falls out of the sky ("ball") and explodes on the ground ("burst").</summary>
    public static SceneObject Meteor(string name)
    {
        var meteor = EffectLayers.Effect(name);
        // Only the starting place, ten metres up and to one side; the way down is not part of this
        // method.
        var ball = meteor.Part("ball", -3, 10, 2);
        ball.Solid(Scenery.Rock(2), Vector3.Zero, Rotation.FromEuler(40, 20, 60), 0.55f);
        BurningBall(ball, 1.7f);
        // The height of 0.9 cancels the -0.9 of the ring in Explosion, which then lies on the
        // ground. The cracks end up at 0.05 and the stones at 0.1.
        var burst = meteor.Part("burst", 0, 0.9f, 0);
        Explosion(burst, 1.1f);
        burst.Burst(EffectPictures.Cracks, 1, 1.6f, 3.6f, Color.Hex(0xff7a20), Color.Hex(0x50200c, 0.9f), Color.Hex(0x2a1c14, 0)).At(0, -0.85f, 0).Lies().TurnedAnyhow();
        CommonEffects.Stones(burst, 12, 0.6f).At(0, -0.8f, 0);
        return meteor;
    }

    /// <summary>Under whoever casts something great.</summary>
    public static SceneObject SpellCircle(string name)
    {
        var circle = EffectLayers.Effect(name);
        // Grows from 1.35 to 1.8 in radius and turns by about 100 degrees in its 1.3 seconds. The
        // streaks below rise from a ring of 1.6, just inside its final edge, and the last are gone
        // after at most 1.6 seconds.
        circle.Burst(EffectPictures.Circle, 1, 1.3f, 3.6f, Magic.Clear(), Magic, Magic, Magic.Clear()).OnGround().Turned(0, 80).Grows(0.75f, 1);
        circle.Stream(EffectPictures.Streak, 26, 0.9f, new Spread(0.4f, 0.7f), new Spread(0.1f, 0.16f), Magic.Clear(), Color.Hex(0xd8a8ff), Magic.Clear())
            .At(0, 0.1f, 0).From(ParticleShape.Ring, 1.6f).Flies(new Spread(1, 2.2f)).Streaks(8);
        return circle;
    }
}
