/*
 * Builds looping particle effects that mark a state somebody is in. Each method makes a root by
 * name, hangs its streams under it and returns it. The streams get infinite seconds, which makes
 * them loop, so an effect ends only when its holder removes or stops it. The methods do not depend
 * on one another.
 */
using Engine;

namespace Art;

/// <summary>What stays on somebody after a blow, until he is free of it.</summary>
public static class BuffEffects
{
    public static SceneObject Stunned(string name)
    {
        var stunned = EffectLayers.Effect(name);
        // With no At, the stars circle the origin of the effect itself, so its height is up to the
        // caller. About 7 * 0.9, or six, are seen at once.
        stunned.Stream(EffectPictures.Star, 7, float.PositiveInfinity, 0.9f, new Spread(0.25f, 0.4f), CommonEffects.Yellow.Clear(), CommonEffects.Yellow, CommonEffects.Yellow.Clear())
            .From(ParticleShape.Ring, 0.4f).Flies(new Spread(0.05f, 0.15f)).TurnedAnyhow(200);
        return stunned;
    }

    public static SceneObject Burning(string name)
    {
        var burning = EffectLayers.Effect(name);
        burning.Stream(EffectPictures.Flame, 14, float.PositiveInfinity, new Spread(0.35f, 0.6f), new Spread(0.35f, 0.7f), CommonEffects.Yellow.Clear(), CommonEffects.Yellow, CommonEffects.Orange, CommonEffects.Red.Clear())
            .At(0, 0.7f, 0).From(ParticleShape.Sphere, 0.4f).Flies(new Spread(0.5f, 1.1f)).Stands().Grows(1, 0.4f);
        burning.Stream(Particles.Dot, 9, float.PositiveInfinity, new Spread(0.5f, 0.9f), new Spread(0.06f, 0.12f), CommonEffects.Yellow, CommonEffects.Red.Clear())
            .Glows().At(0, 0.8f, 0).From(ParticleShape.Sphere, 0.4f).Flies(new Spread(0.8f, 1.6f));
        return burning;
    }

    public static SceneObject Frozen(string name)
    {
        var frozen = EffectLayers.Effect(name);
        var (ice, deep) = (Color.Hex(0xc8f0ff), Color.Hex(0x4aa0e8));
        // A new ring comes every 0.83 seconds and lives 1.2, so the next fades in before the last
        // is gone.
        frozen.Stream(EffectPictures.Ring, 1.2f, float.PositiveInfinity, 1.2f, 1.7f, deep.Clear(), deep, deep.Clear()).OnGround();
        frozen.Stream(EffectPictures.Shard, 12, float.PositiveInfinity, new Spread(0.6f, 1), new Spread(0.12f, 0.24f), Color.White.Clear(), ice, deep.Clear())
            .At(0, 0.15f, 0).From(ParticleShape.Ring, 0.5f).Flies(new Spread(0.2f, 0.5f)).TurnedAnyhow(90);
        return frozen;
    }

    public static SceneObject Caught(string name)
    {
        var caught = EffectLayers.Effect(name);
        var green = Color.Hex(0x5aa838);
        // Each ring shrinks from 1.5 to 0.75, so it seems to tighten around the feet.
        caught.Stream(EffectPictures.Ring, 2, float.PositiveInfinity, 0.8f, 1.5f, green.Clear(), green, green.Clear()).OnGround().Grows(1, 0.5f);
        caught.Stream(EffectPictures.Leaf, 10, float.PositiveInfinity, new Spread(0.6f, 1), new Spread(0.2f, 0.32f), green.Clear(), green, green.Clear())
            .At(0, 0.15f, 0).From(ParticleShape.Ring, 0.5f).Flies(new Spread(0.2f, 0.6f)).TurnedAnyhow(120);
        return caught;
    }
}
