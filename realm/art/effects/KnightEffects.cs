/*
 * Puts together the knight's effects from layers: EffectLayers.Effect makes the root, Burst and
 * Stream add a layer to it or to a named part, and the calls chained after them place, turn and
 * delay that layer. Slash and Cleave share Stroke for the sweep of the blade, while stones and
 * dust come from CommonEffects. Layers that belong to one blow are tied together only by equal
 * places and equal After times, so these must be changed together. Blades and Judgement also hang
 * solid swords on named parts, and Blades turns its wheel with the clip from Round.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Steel and blue light.</summary>
internal static class KnightEffects
{
    /// <summary>
    /// Most layers here run from white through Blade to a clear Deep or Blade. Ending on the clear
    /// form of a hue keeps the tint while the layer fades.
    /// </summary>
    private static readonly Color Blade = Color.Hex(0x58b4ff);
    private static readonly Color Deep = Color.Hex(0x2460e0);
    /// <summary>
    /// Used by Judgement alone, which has no blue in it.
    /// </summary>
    private static readonly Color Holy = Color.Hex(0xffd060);

    /// <summary>One stroke across the front.</summary>
    /// <param name="tilt">Degrees from level.</param>
    public static SceneObject Slash(string name, float tilt, bool turnsBack)
    {
        var slash = EffectLayers.Effect(name);
        Stroke(slash, 4.2f, tilt, turnsBack, 0);
        slash.Burst(EffectPictures.Streak, 7, new Spread(0.12f, 0.22f), new Spread(0.08f, 0.13f), Color.White, Blade, Blade.Clear())
            .Glows().At(0, 1, 1.2f).From(ParticleShape.Sphere, 0.5f).Flies(new Spread(3, 7), 4).Streaks(6);
        return slash;
    }

    /// <summary>
    /// Draws the sweep twice: a wide blue arc and, just above it, a slightly smaller white one that
    /// glows. The white one lives 0.24 seconds against 0.3, so the stroke ends in blue.
    /// </summary>
    private static void Stroke(SceneObject effect, float size, float tilt, bool turnsBack, float delay)
    {
        // Seen from the other side it runs the other way.
        var over = turnsBack ? 180 : 0;
        // Both ends of the spread are equal, so the arc starts at exactly 70 degrees. At -430
        // degrees a second it turns 129 degrees in 0.3 seconds and ends near -59, which carries it
        // across the front.
        var way = new Spread(70, 70);
        effect.Burst(EffectPictures.Slash, 1, 0.3f, size, Deep.At(0.9f), Blade.At(0.85f), Deep.Clear())
            .At(0, 1, 0).Lies(tiltZ: tilt + over).Turned(way, -430).Grows(0.85f, 1.05f).After(delay);
        effect.Burst(EffectPictures.Slash, 1, 0.24f, size * 0.97f, Color.White, Color.White.At(0.8f), Blade.Clear())
            .Glows().At(0, 1.01f, 0).Lies(tiltZ: tilt + over).Turned(way, -430).Grows(0.85f, 1.05f).After(delay);
    }

    /// <summary>The last stroke of a series comes from above and breaks the ground.</summary>
    public static SceneObject Cleave(string name)
    {
        var cleave = EffectLayers.Effect(name);
        // The stroke lasts 0.3 seconds and the layers below wait 0.12, so the ground breaks while
        // the blade is still sweeping. They all sit two metres ahead; a new place or delay has to
        // go into each of the four.
        Stroke(cleave, 5.4f, 70, false, 0);
        cleave.Burst(EffectPictures.Cracks, 1, 1.1f, 2.8f, Color.Hex(0x2a2018, 0.85f), Color.Hex(0x2a2018, 0.75f), Color.Hex(0x2a2018, 0))
            .OnGround(2).TurnedAnyhow().After(0.12f);
        cleave.Burst(EffectPictures.Ring, 1, 0.35f, 4.4f, Color.White, Blade, Deep.Clear()).Glows().OnGround(2).Grows(0.2f, 1).After(0.12f);
        CommonEffects.Stones(cleave, 14, 0.4f).At(0, 0.1f, 2).After(0.12f);
        CommonEffects.Dust(cleave, 8, 0.7f).At(0, 0.1f, 2).After(0.12f);
        return cleave;
    }

    /// <summary>Twice round, everybody near.</summary>
    public static SceneObject Whirl(string name)
    {
        var whirl = EffectLayers.Effect(name);
        // Three arcs a third of a turn apart, at heights 0.8, 0.95 and 1.1 and tilted by 5, 0 and
        // -5 degrees, so that they cross instead of lying in one plane.
        for (var i = 0; i < 3; i++)
        {
            var start = i * 120f;
            // At 1000 degrees a second for 0.7 seconds the arc turns 700 degrees, just short of
            // two rounds. Changing the life alone changes the number of rounds.
            whirl.Burst(EffectPictures.Slash, 1, 0.7f, 5.4f, Deep.At(0.3f), Blade.At(0.9f), Blade.At(0.8f), Deep.Clear())
                .At(0, 0.8f + (i * 0.15f), 0).Lies(tiltX: 5 - (i * 5)).Turned(start, -1000).Grows(0.6f, 1);
            whirl.Burst(EffectPictures.Slash, 1, 0.65f, 5.3f, Color.White.Clear(), Color.White, Color.White.At(0.7f), Blade.Clear())
                .Glows().At(0, 0.82f + (i * 0.15f), 0).Lies(tiltX: 5 - (i * 5)).Turned(start, -1000).Grows(0.6f, 1);
        }
        whirl.Burst(EffectPictures.Ring, 2, new Spread(0.5f, 0.7f), 6, Color.White.At(0.7f), Blade.At(0.5f), Blade.Clear()).OnGround().Grows(0.3f, 1);
        CommonEffects.Dust(whirl, 16, 1.6f).At(0, 0.1f, 0);
        return whirl;
    }

    /// <summary>The ground breaks open in a line before him, seven metres long.</summary>
    public static SceneObject Rift(string name)
    {
        var rift = EffectLayers.Effect(name);
        for (var i = 0; i < 6; i++)
        {
            // The places run from 1.2 to 6.95 metres, each opening 0.06 seconds after the one
            // before, so the last breaks at 0.3 seconds. The cracks are 2.3 wide, twice the step
            // of 1.15, and so run into each other.
            var (away, later) = (1.2f + (i * 1.15f), i * 0.06f);
            rift.Burst(EffectPictures.Cracks, 1, 1.3f, 2.3f, Color.Hex(0x241a14, 0.9f), Color.Hex(0x241a14, 0.8f), Color.Hex(0x241a14, 0))
                .OnGround(away).TurnedAnyhow().After(later);
            rift.Burst(EffectPictures.Flame, 3, new Spread(0.3f, 0.5f), new Spread(1.2f, 2), Color.White, Blade, Deep.Clear())
                .Glows().At(0, 0.6f, away).From(ParticleShape.Disc, 0.35f).Stands().Grows(0.4f, 1).After(later);
            CommonEffects.Stones(rift, 6, 0.35f).At(0, 0.1f, away).After(later);
            CommonEffects.Dust(rift, 3, 0.45f).At(0, 0.1f, away).After(later);
        }
        return rift;
    }

    /// <summary>Five swords of light that circle him. The scripts let them come and go one by one.</summary>
    public static SceneObject Blades(string name)
    {
        var blades = EffectLayers.Effect(name);
        var wheel = blades.Part("wheel", 0, 1, 0);
        var clips = wheel.Add<ClipPlayer>();
        clips.Clips.Add(new ClipPlayer.ClipEntry { Clip = Round() });
        const int Count = 5;
        // Made once and shared by all five blades.
        var sword = Weapons.Sword();
        for (var i = 0; i < Count; i++)
        {
            // Five equal parts of the circle: 0, 72, 144, 216 and 288 degrees. Each part stands at
            // the hub and is only turned; the 1.5 along z, given to both sword and trail, puts
            // them out on the rim.
            var turn = Rotation.FromEuler(0, i * 360f / Count, 0);
            var blade = wheel.Part($"blade{i + 1}");
            blade.LocalRotation = turn;
            // Point up, leaning into the turn.
            blade.Solid(sword, new Vector3(0, -0.1f, 1.5f), Rotation.FromEuler(-70, 90, 0), 1.9f);
            // An endless duration, here and for the ring below: the light does not run out by
            // itself, but lasts as long as its part does.
            blade.Stream(Particles.Dot, 60, float.PositiveInfinity, new Spread(0.25f, 0.35f), new Spread(0.5f, 0.6f), Blade.At(0.55f), Deep.At(0.4f), Deep.Clear())
                .At(0, 0.45f, 1.5f).Grows(1, 0.3f);
        }
        // Hangs on the root and not on the wheel, which is a metre up and turning.
        blades.Stream(EffectPictures.Ring, 2, float.PositiveInfinity, 0.8f, 3.4f, Blade.Clear(), Blade.At(0.6f), Blade.Clear()).OnGround();
        return blades;
    }

    /// <summary>
    /// One round in 1.5 seconds, in steps of 45 degrees. A first and a last pose alone would be the
    /// same rotation, with nothing to turn between; small steps fix the direction. The ninth pose
    /// equals the first, so the loop closes without a jerk. The poses carry a position too, and
    /// their height of 1 has to match the one Blades gives the wheel.
    /// </summary>
    private static AnimationClip Round()
    {
        const int Steps = 8;
        var poses = Enumerable.Range(0, Steps + 1).Select(static step => new BonePose(new Vector3(0, 1, 0), Rotation.FromEuler(0, step * 360f / Steps, 0), Vector3.One));
        return new AnimationClip("round", [""], [.. poses], 1.5f, loops: true);
    }

    /// <summary>A sword of light as tall as a house falls from the sky ("sword") and shakes the ground ("blow").</summary>
    public static SceneObject Judgement(string name)
    {
        var judgement = EffectLayers.Effect(name);
        // The fall is not animated here: the part is only placed nine metres up.
        var sword = judgement.Part("sword", 0, 9, 0);
        var shine = Weapons.Sword();
        // Blades tips the same model up with -70 degrees about x, so 90 points it down.
        sword.Solid(shine, new Vector3(0, 3.4f, 0), Rotation.FromEuler(90, 0, 0), 4.6f);
        sword.Stream(Particles.Dot, 60, 3, new Spread(0.2f, 0.35f), new Spread(1, 1.5f), Color.White.At(0.7f), Holy.At(0.5f), Holy.Clear())
            .Glows().At(0, 1.6f, 0).From(ParticleShape.Sphere, 1.2f);
        sword.Stream(EffectPictures.Streak, 30, 0.8f, 0.35f, new Spread(0.2f, 0.4f), Color.White.At(0.8f), Holy.Clear())
            .Glows().At(0, 2.5f, 0).From(ParticleShape.Disc, 0.7f).Flies(new Spread(1, 3)).Streaks(9);
        judgement.Burst(EffectPictures.Circle, 1, 1.6f, 6, Holy.Clear(), Holy, Holy.At(0.9f), Holy.Clear()).OnGround().Turned(0, 60).Grows(0.7f, 1);

        // Holds what belongs to the landing. Its layers start together, except for the second
        // ring, which trails by 0.12 seconds.
        var blow = judgement.Part("blow");
        blow.Burst(Particles.Dot, 2, 0.4f, 7, Color.White, Holy.At(0.7f), Holy.Clear()).Glows().At(0, 1, 0).Grows(0.4f, 1);
        blow.Burst(EffectPictures.Ring, 1, 0.5f, 9, Color.White, Holy, Holy.Clear()).OnGround().Grows(0.1f, 1);
        blow.Burst(EffectPictures.Ring, 1, 0.7f, 8, Color.White, Holy, Holy.Clear()).OnGround().Grows(0.1f, 1).After(0.12f);
        blow.Burst(EffectPictures.Cracks, 1, 2, 5.5f, Color.Hex(0x2a1c10, 0.9f), Color.Hex(0x2a1c10, 0.8f), Color.Hex(0x2a1c10, 0)).OnGround();
        blow.Burst(EffectPictures.Streak, 26, new Spread(0.4f, 0.7f), new Spread(0.14f, 0.26f), Color.White, Holy, Holy.Clear())
            .Glows().At(0, 0.2f, 0).From(ParticleShape.Cone, 0.8f, 70).Flies(new Spread(5, 11), 2).Streaks(8);
        CommonEffects.Stones(blow, 24, 0.9f).At(0, 0.1f, 0);
        CommonEffects.Dust(blow, 18, 1.6f).At(0, 0.1f, 0);
        return judgement;
    }
}
