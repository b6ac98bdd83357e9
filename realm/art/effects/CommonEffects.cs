/*
 * Builds effects for blows, healing, rising in level, coming, dying and moving, and offers pieces
 * that other effects reuse. Flash, Dust and Stones add layers to an object they are given, while
 * the methods that take a name make a new root with EffectLayers.Effect and return it. FireHit and
 * FrostHit start from Hit and add a layer of their own. The streams of Treasure and Selected loop
 * until somebody removes them; the other particle layers run out by themselves.
 */
using Engine;

namespace Art;

/// <summary>What happens to everybody, and pieces that many effects share.</summary>
public static class CommonEffects
{
    /// <summary>
    /// These three also colour the burning in BuffEffects and the phoenix in ArcherEffects, so a
    /// change here shows there too.
    /// </summary>
    public static readonly Color Yellow = Color.Hex(0xffd850);
    public static readonly Color Orange = Color.Hex(0xff8a20);
    public static readonly Color Red = Color.Hex(0xc83010);

    private static readonly Color Life = Color.Hex(0x58e070);
    private static readonly Color Gold = Color.Hex(0xffd050);
    private static readonly Color Earth = Color.Hex(0xcdbb98);

    // ---- pieces

    /// <summary>The moment of a blow: it must also be seen on bright ground, so it is not only light.</summary>
    public static void Flash(SceneObject effect, float size, Color bright, Color strong)
    {
        // Three layers that end one after another: the glow after 0.16 seconds, the bright core
        // after 0.17, this strong one after 0.2. The core has 0.72 of the size, so for size 3 it
        // is 2.16 wide and leaves a rim of the strong colour around it.
        effect.Burst(EffectPictures.Impact, 1, 0.2f, size, strong, strong, strong.Clear()).TurnedAnyhow().Grows(0.5f, 1.1f);
        effect.Burst(EffectPictures.Impact, 1, 0.17f, size * 0.72f, Color.White, bright, bright.Clear()).TurnedAnyhow().Grows(0.5f, 1.1f);
        effect.Burst(Particles.Dot, 1, 0.16f, size, bright.At(0.5f), strong.Clear()).Glows();
    }

    /// <summary>
    /// The wide cone of 80 and the drag of 3 make the dust spread low and come to rest quickly. It
    /// returns its layer so that a caller can still move it with At, as Jump does.
    /// </summary>
    public static ParticleSystem Dust(SceneObject effect, int count, float radius) =>
        effect.Burst(EffectPictures.Puff, count, new Spread(0.5f, 1), new Spread(0.6f, 1.1f), Earth.At(0.7f), Earth.At(0.5f), Earth.Clear())
            .From(ParticleShape.Cone, radius, 80).Flies(new Spread(0.8f, 2.4f), 3, 0.6f).TurnedAnyhow(60).Grows(0.5f, 1.3f);

    /// <summary>
    /// Hardly braked but pulled down by 14, the stones fly up in an arc and drop again, unlike the
    /// dust, which drifts upwards.
    /// </summary>
    public static ParticleSystem Stones(SceneObject effect, int count, float radius) =>
        effect.Burst(EffectPictures.Shard, count, new Spread(0.5f, 0.8f), new Spread(0.14f, 0.32f), Color.Hex(0x8a7458), Color.Hex(0x6a5842), Color.Hex(0x6a5842, 0))
            .From(ParticleShape.Cone, radius, 45).Flies(new Spread(3, 6.5f), 0.5f, -14).TurnedAnyhow(600);

    // ---- blows

    public static SceneObject Hit(string name, Color bright, Color strong)
    {
        var hit = EffectLayers.Effect(name);
        // Flash and sparks hang under a part of their own, while FireHit and FrostHit add their
        // layers to the root, so whatever moves or hides "middle" leaves flames and splinters
        // alone.
        var middle = hit.Part("middle");
        Flash(middle, 3, bright, strong);
        middle.Burst(EffectPictures.Streak, 13, new Spread(0.2f, 0.36f), new Spread(0.12f, 0.2f), Color.White, bright, strong.Clear())
            .From(ParticleShape.Sphere, 0.3f).Flies(new Spread(4, 9), 4).Streaks(5);
        return hit;
    }

    public static SceneObject FireHit(string name)
    {
        var hit = Hit(name, Yellow, Orange);
        // Stands keeps the tongues of fire upright, and Grows lets them burn down to 0.4 of their
        // size as they rise.
        hit.Burst(EffectPictures.Flame, 14, new Spread(0.35f, 0.7f), new Spread(0.8f, 1.4f), Yellow, Orange, Red.Clear())
            .From(ParticleShape.Disc, 0.5f).Flies(new Spread(0.6f, 1.6f)).Stands().Grows(1, 0.4f);
        return hit;
    }

    public static SceneObject FrostHit(string name)
    {
        var (ice, deep) = (Color.Hex(0xb8ecff), Color.Hex(0x3890e0));
        var hit = Hit(name, ice, deep);
        hit.Burst(EffectPictures.Shard, 12, new Spread(0.35f, 0.6f), new Spread(0.18f, 0.34f), Color.White, ice, deep.Clear())
            .From(ParticleShape.Sphere, 0.2f).Flies(new Spread(1.5f, 4), 1, -8).TurnedAnyhow(500);
        return hit;
    }

    // ---- good things

    public static SceneObject Heal(string name)
    {
        var heal = EffectLayers.Effect(name);
        // The two rings start together, but each draws its own life between 0.6 and 0.9 seconds,
        // so one can widen faster than the other. Both grow from 0.78 to 2.6.
        heal.Burst(EffectPictures.Ring, 2, new Spread(0.6f, 0.9f), 2.6f, Color.White, Life, Life.Clear()).OnGround().Grows(0.3f, 1);
        heal.Stream(EffectPictures.Plus, 16, 0.9f, new Spread(0.7f, 1.1f), new Spread(0.22f, 0.4f), Color.White, Life, Life, Life.Clear())
            .At(0, 0.2f, 0).From(ParticleShape.Disc, 0.75f).Flies(new Spread(1, 1.9f));
        heal.Stream(EffectPictures.Streak, 26, 0.9f, new Spread(0.5f, 0.9f), new Spread(0.08f, 0.14f), Life.Clear(), Color.Hex(0xc8ffd0), Life.Clear())
            .Glows().At(0, 0.1f, 0).From(ParticleShape.Ring, 0.8f).Flies(new Spread(1, 2)).Streaks(8);
        return heal;
    }

    public static SceneObject LevelUp(string name)
    {
        var levelUp = EffectLayers.Effect(name);
        levelUp.Burst(EffectPictures.Circle, 1, 1.8f, 4, Gold.Clear(), Gold, Gold, Gold.Clear()).OnGround().Turned(0, 70).Grows(0.6f, 1);
        for (var i = 0; i < 3; i++)
        {
            // The rings start at 0, 0.22 and 0.44 seconds and each travels 2.6 * 0.9, or 2.34,
            // while it narrows to 0.7. The last is gone after 1.34 seconds. Flies must not be
            // followed by another At, which would undo the height that OnGround has set.
            levelUp.Burst(EffectPictures.Ring, 1, 0.9f, 2.6f, Gold.Clear(), Color.Hex(0xfff0a0), Gold.Clear())
                .OnGround().Flies(2.6f).Grows(1, 0.7f).After(i * 0.22f);
        }
        levelUp.Stream(EffectPictures.Streak, 60, 1.1f, new Spread(0.5f, 0.8f), new Spread(0.12f, 0.24f), Gold.Clear(), Color.Hex(0xfff4c0), Gold.Clear())
            .Glows().At(0, 0.2f, 0).From(ParticleShape.Ring, 0.95f).Flies(new Spread(3, 5.5f)).Streaks(11);
        levelUp.Stream(EffectPictures.Star, 34, 1.2f, new Spread(0.7f, 1.3f), new Spread(0.3f, 0.55f), Color.White, Gold, Orange.Clear())
            .At(0, 0.5f, 0).From(ParticleShape.Cone, 0.8f, 30).Flies(new Spread(1.6f, 3.4f), 0.8f).TurnedAnyhow(150);
        return levelUp;
    }

    /// <summary>
    /// The feathers are the leaf picture in white. They start at 2.4 with no speed, and only the
    /// downward force of 1.6 sets them moving, while the drag of 1 keeps the fall slow.
    /// </summary>
    public static SceneObject Revive(string name)
    {
        var revive = EffectLayers.Effect(name);
        var light = Color.Hex(0xfff0b8);
        revive.Burst(EffectPictures.Circle, 1, 1.6f, 3.4f, light.Clear(), light, light, light.Clear()).OnGround().Turned(0, -60);
        revive.Stream(EffectPictures.Streak, 40, 1.2f, new Spread(0.6f, 1), new Spread(0.25f, 0.45f), light.Clear(), light.At(0.8f), light.Clear())
            .Glows().At(0, 0.3f, 0).From(ParticleShape.Disc, 0.6f).Flies(new Spread(1.5f, 3)).Streaks(9);
        // Feathers sink down.
        revive.Stream(EffectPictures.Leaf, 16, 1.2f, new Spread(1, 1.6f), new Spread(0.22f, 0.36f), Color.White.Clear(), Color.White, Color.White.At(0.9f), Color.White.Clear())
            .At(0, 2.4f, 0).From(ParticleShape.Disc, 0.9f).Flies(0, 1, -1.6f).TurnedAnyhow(130);
        return revive;
    }

    /// <summary>Lies where something precious has fallen.</summary>
    public static SceneObject Treasure(string name)
    {
        var treasure = EffectLayers.Effect(name);
        // Streaks draws a particle out along its flight, so even this nearly still light gets a
        // small speed of 0.15. About six overlap at once, which makes a steady beam.
        treasure.Stream(EffectPictures.Streak, 5, float.PositiveInfinity, new Spread(1, 1.5f), new Spread(0.35f, 0.5f), Gold.Clear(), Gold.At(0.8f), Gold.Clear())
            .Glows().At(0, 1.4f, 0).From(ParticleShape.Disc, 0.1f).Flies(0.15f).Streaks(7);
        treasure.Stream(EffectPictures.Star, 5, float.PositiveInfinity, new Spread(0.6f, 1), new Spread(0.25f, 0.45f), Color.White.Clear(), Color.Hex(0xffec90), Gold.Clear())
            .At(0, 0.4f, 0).From(ParticleShape.Sphere, 0.5f).Flies(new Spread(0.1f, 0.4f)).TurnedAnyhow(60);
        // One ring a second, each living 1.2, so a new one starts before the last has faded.
        treasure.Stream(EffectPictures.Ring, 1, float.PositiveInfinity, 1.2f, 1.6f, Gold.At(0.9f), Gold.Clear()).OnGround().Grows(0.3f, 1);
        return treasure;
    }

    // ---- coming and going

    /// <summary>Somebody comes into the world.</summary>
    public static SceneObject Appear(string name)
    {
        var appear = EffectLayers.Effect(name);
        var sky = Color.Hex(0xa0dcff);
        // Closes in from 3 to 0.6, the opposite of the ring in Heal, so that the eye is led to the
        // one who appears.
        appear.Burst(EffectPictures.Ring, 1, 0.6f, 3, Color.White, sky, sky.Clear()).OnGround().Grows(1, 0.2f);
        appear.Burst(EffectPictures.Puff, 14, new Spread(0.5f, 0.9f), new Spread(0.7f, 1.2f), Color.White, Color.White.At(0.7f), Color.White.Clear())
            .At(0, 0.6f, 0).From(ParticleShape.Sphere, 0.45f).Flies(new Spread(0.6f, 1.8f), 2).TurnedAnyhow(60).Grows(0.5f, 1.2f);
        appear.Burst(EffectPictures.Star, 12, new Spread(0.5f, 0.9f), new Spread(0.25f, 0.42f), Color.White, sky, sky.Clear())
            .At(0, 0.8f, 0).From(ParticleShape.Sphere, 0.5f).Flies(new Spread(1, 2.4f), 1.5f).TurnedAnyhow(150);
        return appear;
    }

    /// <summary>The body turns to dust and a soul rises.</summary>
    public static SceneObject Death(string name)
    {
        var death = EffectLayers.Effect(name);
        var (soul, dark) = (Color.Hex(0xb8f0ff), Color.Hex(0xb8a890));
        // The dust comes at once, and the two layers of the soul wait 0.15 seconds, so the body is
        // seen to go first.
        death.Burst(EffectPictures.Puff, 14, new Spread(0.7f, 1.2f), new Spread(0.5f, 0.9f), dark.Clear(), dark.At(0.4f), dark.Clear())
            .At(0, 0.35f, 0).From(ParticleShape.Disc, 0.6f).Flies(new Spread(0.3f, 0.9f), 1).TurnedAnyhow(50).Grows(0.5f, 1.2f);
        // The disc of 0.06 keeps the two flames almost in one place, so they look like a single
        // soul.
        death.Burst(EffectPictures.Flame, 2, new Spread(1.3f, 1.6f), new Spread(0.6f, 0.8f), soul.Clear(), soul.At(0.7f), soul.At(0.5f), soul.Clear())
            .At(0, 0.6f, 0).From(ParticleShape.Disc, 0.06f).Flies(new Spread(1.2f, 1.4f)).Stands().After(0.15f);
        death.Stream(Particles.Dot, 30, 1, new Spread(0.6f, 1.1f), new Spread(0.1f, 0.2f), Color.White, soul, soul.Clear())
            .At(0, 0.4f, 0).From(ParticleShape.Disc, 0.4f).Flies(new Spread(0.8f, 2)).After(0.15f);
        return death;
    }

    /// <summary>Lies under whom the player has chosen.</summary>
    public static SceneObject Selected(string name)
    {
        var selected = EffectLayers.Effect(name);
        // Eight rings a second that live half a second make four at any time, so their fading in
        // and out adds up to a nearly steady ring.
        selected.Stream(EffectPictures.Ring, 8, float.PositiveInfinity, 0.5f, 1.9f, Red.Clear(), Orange, Red.Clear()).OnGround().StaysWithIt();
        // Shrinks from 2.5 to 1.875, which is just about the width of the steady ring of 1.9, and
        // so seems to run into it.
        selected.Stream(EffectPictures.Ring, 1, float.PositiveInfinity, 1, 2.5f, Orange.Clear(), Orange.At(0.7f), Orange.Clear()).OnGround().Grows(1, 0.75f).StaysWithIt();
        return selected;
    }

    // ---- moving

    public static SceneObject Jump(string name)
    {
        var jump = EffectLayers.Effect(name);
        jump.Burst(EffectPictures.Ring, 1, 0.35f, 2.4f, Color.White, Color.White.At(0.7f), Color.White.Clear()).OnGround().Grows(0.2f, 1);
        // At comes after Dust, which leaves its layer at the origin of the effect.
        Dust(jump, 9, 0.4f).At(0, 0.1f, 0);
        return jump;
    }

    public static SceneObject Rush(string name)
    {
        var rush = EffectLayers.Effect(name);
        rush.Stream(EffectPictures.Puff, 40, 0.4f, new Spread(0.4f, 0.7f), new Spread(0.5f, 0.9f), Earth.At(0.7f), Earth.At(0.5f), Earth.Clear())
            .At(0, 0.2f, 0).From(ParticleShape.Disc, 0.3f).Flies(new Spread(0.2f, 0.7f)).TurnedAnyhow(60).Grows(0.5f, 1.2f);
        for (var side = -1; side <= 1; side++)
        {
            // Makes side1, side2 and side3 at x -0.3, 0 and 0.3. The term with Math.Abs is 1 for
            // the middle only, which lifts it to 1.25 while the outer two stay at 0.9. The ribbons
            // show only while the effect moves.
            rush.Part($"side{side + 2}", side * 0.3f, 0.9f + (0.35f * (1 - Math.Abs(side))), 0).Ribbon(0.25f, 0.26f, Color.White.At(0.85f), Color.Hex(0x80c8ff, 0));
        }
        return rush;
    }

    /// <summary>A ribbon from each hand.</summary>
    public static SceneObject JumpTrail(string name)
    {
        var holder = EffectLayers.Effect(name);
        // One call makes one ribbon, so each hand needs an effect of its own that moves with it.
        holder.Ribbon(0.4f, 0.3f, Color.Hex(0xc8f0ff, 0.95f), Color.Hex(0x60a8ff, 0));
        return holder;
    }
}
