/*
 * Builds the particle effects for monsters' attacks and for fear. Each method gets an effect of
 * the given name from EffectLayers, adds layers to it with Burst or Stream, shapes each layer by
 * the calls chained behind it, and returns the effect. The methods share nothing but the colour
 * Blood, so they can be called in any order.
 */
using Engine;

namespace Art;

internal static class MonsterEffects
{
    private static readonly Color Blood = Color.Hex(0xd02820);

    /// <summary>Three scratches before it.</summary>
    public static SceneObject Claw(string name)
    {
        var claw = EffectLayers.Effect(name);
        // The red scratches and the white ones below share picture, size, turn and growth, so that
        // they cover each other. The white ones lie 0.02 further forward and have 0.1 where the
        // red have 0.34. Change both lines together, or the two sets come apart.
        claw.Burst(EffectPictures.Claws, 1, 0.34f, 2.3f, Blood, Blood, Blood.Clear()).At(0, 1, 1).Turned(-25, 0).Grows(0.7f, 1.05f);
        claw.Burst(EffectPictures.Claws, 1, 0.1f, 2.3f, Color.White.At(0.7f), Color.White.Clear()).At(0, 1, 1.02f).Turned(-25, 0).Grows(0.7f, 1.05f);
        return claw;
    }

    /// <summary>Waves of sound that frighten.</summary>
    public static SceneObject Howl(string name)
    {
        var howl = EffectLayers.Effect(name);
        var (voice, dark) = (Color.Hex(0xb0a0ff), Color.Hex(0x4a3890));
        howl.Stream(EffectPictures.Ring, 7, 0.75f, 0.8f, 9, dark.At(0.9f), voice.At(0.7f), voice.Clear()).At(0, 0.6f, 0).Lies().Grows(0.08f, 1);
        howl.Stream(EffectPictures.Ring, 7, 0.75f, 0.5f, 2.2f, Color.White, voice.At(0.8f), voice.Clear()).At(0, 1.3f, 0.4f).Grows(0.15f, 1);
        return howl;
    }

    /// <summary>A poisonous cloud, out of which one comes changed.</summary>
    public static SceneObject Spores(string name)
    {
        var spores = EffectLayers.Effect(name);
        var (green, violet) = (Color.Hex(0x9ad848), Color.Hex(0x9048b0));
        // The colours begin and end clear, so that no puff pops up or breaks off at full strength.
        spores.Burst(EffectPictures.Puff, 16, new Spread(0.9f, 1.5f), new Spread(0.6f, 1.1f), violet.Clear(), violet.At(0.6f), green.At(0.45f), green.Clear())
            .At(0, 0.7f, 0).From(ParticleShape.Sphere, 0.6f).Flies(new Spread(0.5f, 1.6f), 2, 0.5f).TurnedAnyhow(60).Grows(0.4f, 1);
        spores.Stream(Particles.Dot, 40, 0.8f, new Spread(0.6f, 1.2f), new Spread(0.1f, 0.2f), Color.Hex(0xe8ff90), green, green.Clear())
            .At(0, 0.6f, 0).From(ParticleShape.Sphere, 1).Flies(new Spread(0.5f, 1.4f), 1, 0.8f);
        return spores;
    }

    /// <summary>A giant hits the ground: four metres in radius.</summary>
    public static SceneObject Slam(string name)
    {
        var slam = EffectLayers.Effect(name);
        var earth = Color.Hex(0xd8b888);
        // The size of 8 is twice the four metres of radius; the second ring below has the same 8,
        // so a new radius means changing both.
        slam.Burst(EffectPictures.Cracks, 1, 2, 8, Color.Hex(0x2a1e14, 0.9f), Color.Hex(0x2a1e14, 0.8f), Color.Hex(0x2a1e14, 0)).OnGround();
        slam.Burst(EffectPictures.Ring, 1, 0.45f, 9, Color.White, earth, earth.Clear()).OnGround().Grows(0.1f, 1);
        slam.Burst(EffectPictures.Ring, 1, 0.6f, 8, earth, earth.At(0.7f), earth.Clear()).At(0, 0.3f, 0).Lies().Grows(0.1f, 1).After(0.1f);
        CommonEffects.Stones(slam, 34, 2.4f).At(0, 0.1f, 0);
        CommonEffects.Dust(slam, 26, 2.8f).At(0, 0.2f, 0);
        return slam;
    }

    /// <summary>Over the head of somebody who is afraid.</summary>
    public static SceneObject Fear(string name)
    {
        var fear = EffectLayers.Effect(name);
        var dark = Color.Hex(0x50308a);
        // Infinity stands where the streams of Howl have 0.75: this effect sets no end of its own,
        // so whoever shows it has to take it away.
        fear.Stream(EffectPictures.Flame, 9, float.PositiveInfinity, new Spread(0.6f, 0.9f), new Spread(0.5f, 0.8f), dark.Clear(), dark.At(0.9f), Color.Hex(0x9070d0, 0))
            .From(ParticleShape.Ring, 0.32f).Flies(new Spread(0.3f, 0.6f)).Stands();
        fear.Stream(EffectPictures.Star, 5, float.PositiveInfinity, 0.7f, 0.35f, Color.White.Clear(), Color.White, dark.Clear()).Glows().From(ParticleShape.Ring, 0.35f).TurnedAnyhow(200);
        return fear;
    }
}
