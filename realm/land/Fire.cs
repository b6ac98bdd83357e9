/*
 * Builds a camp fire out of four particle systems under one scene object, so that they can be
 * placed as one. All of them use the same dot as their picture; only the shader and the values set
 * here make it smoke, flame, spark or glow.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Flames, smoke and sparks, as they burn on the wood of a camp.</summary>
public static class Fire
{
    public static SceneObject Create(SceneObject? parent = null)
    {
        var fire = new SceneObject("fire", parent) { Layer = Particles.Layer };
        // Smoke is alpha blended because it has to dim what is behind it, which additive light
        // cannot do. Its colours start and end at opacity 0, so that puffs neither pop up nor
        // vanish at once.
        var smoke = Add("smoke", "Particles/Alpha Blended");
        (smoke.Rate, smoke.Shape, smoke.Radius, smoke.Life, smoke.Speed, smoke.Size) = (5, ParticleShape.Disc, 0.12f, new Spread(2, 3), new Spread(0.5f, 0.8f), new Spread(0.3f, 0.5f));
        (smoke.Colors, smoke.SizeOverLife) = ([Color.Hex(0x55504f, 0), Color.Hex(0x7d7876, 0.22f), Color.Hex(0xa09c9a, 0.12f), Color.Hex(0xb0adab, 0)], new Curve(new(0, 0.6f), new(1, 2.4f)));
        (smoke.Force, smoke.Angle, smoke.Turn) = (new Vector3(0.12f, 0.1f, 0), new Spread(0, 360), new Spread(-30, 30));
        // Lifts the smoke to where the flames thin out, above their root at the origin.
        smoke.Object.LocalPosition = new Vector3(0, 0.7f, 0);

        var flames = Add("flames", "Particles/Additive");
        (flames.Rate, flames.Shape, flames.Radius, flames.Life, flames.Speed, flames.Size) = (50, ParticleShape.Disc, 0.17f, new Spread(0.5f, 1), new Spread(0.9f, 1.5f), new Spread(0.26f, 0.42f));
        // Opacity stays below one half because additive flames sum up: the crowded middle turns
        // bright while single flames at the rim stay red.
        flames.Colors = [Color.Hex(0xffd060, 0), Color.Hex(0xff9a28, 0.42f), Color.Hex(0xff6614, 0.45f), Color.Hex(0xd83a14, 0.26f), Color.Hex(0xa02010, 0)];
        (flames.SizeOverLife, flames.Angle, flames.Turn) = (new Curve(new(0, 0.7f), new(0.25f, 1), new(1, 0.15f)), new Spread(0, 360), new Spread(-90, 90));

        var sparks = Add("sparks", "Particles/Additive");
        (sparks.Rate, sparks.Shape, sparks.Radius, sparks.ConeAngle, sparks.Life, sparks.Speed, sparks.Size) = (9, ParticleShape.Cone, 0.15f, 25, new Spread(0.8f, 1.6f), new Spread(0.9f, 1.8f), new Spread(0.025f, 0.045f));
        (sparks.Colors, sparks.Facing, sparks.Stretch) = ([Color.Hex(0xfff0a0), Color.Hex(0xffa030), Color.Hex(0xff5010, 0)], ParticleFacing.Flight, 2);
        // A slight pull down and to the side bends the sparks' paths.
        sparks.Force = new Vector3(0.2f, -0.1f, 0.1f);

        // Large, faint dots that stay in place. Several overlap at different ages, so their sum
        // wavers like firelight.
        var glow = Add("glow", "Particles/Additive");
        (glow.Rate, glow.Life, glow.Speed, glow.Size, glow.Most) = (6, new Spread(0.5f, 0.7f), 0, new Spread(1.7f, 2.1f), 8);
        glow.Colors = [Color.Hex(0xff8020, 0), Color.Hex(0xff8a2a, 0.13f), Color.Hex(0xff8020, 0)];
        glow.Object.LocalPosition = new Vector3(0, 0.25f, 0);
        return fire;

        ParticleSystem Add(string name, string shader) => Particles.Add(fire, name, shader, Particles.Dot);
    }
}
