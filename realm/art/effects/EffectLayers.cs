using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// Effects are layers of particles, written down in the order in which one would tell of them: what it is, how many, how long, how
/// large, in which colours over its life; then what else is special about it.
/// </summary>
internal static class EffectLayers
{
    public static SceneObject Effect(string name) => new(name) { Layer = Particles.Layer };

    /// <summary>Some at once.</summary>
    public static ParticleSystem Burst(this SceneObject effect, Texture picture, int count, Spread life, Spread size, params Color[] colors)
    {
        var layer = Layer(effect, picture, life, size, colors);
        layer.Rate = 0;
        layer.Burst = layer.Most = count;
        layer.Loops = false;
        layer.Duration = 1;
        return layer;
    }

    /// <summary>Ever new ones, for some seconds or for ever.</summary>
    public static ParticleSystem Stream(this SceneObject effect, Texture picture, float rate, float seconds, Spread life, Spread size, params Color[] colors)
    {
        var layer = Layer(effect, picture, life, size, colors);
        layer.Rate = rate;
        layer.Loops = float.IsInfinity(seconds);
        layer.Duration = layer.Loops ? 5 : seconds;
        return layer;
    }

    private static ParticleSystem Layer(SceneObject effect, Texture picture, Spread life, Spread size, Color[] colors)
    {
        var layer = new SceneObject(picture.Name, effect).Add<ParticleSystem>();
        layer.SharedMaterials = [new Material("Particles/Alpha Blended") { Name = picture.Name, MainTexture = picture }];
        layer.Life = life;
        layer.Size = size;
        layer.Colors = colors;
        layer.Speed = 0;
        return layer;
    }

    /// <summary>Light: it only makes brighter what is behind it.</summary>
    public static ParticleSystem Glows(this ParticleSystem layer)
    {
        layer.SharedMaterials = [new Material("Particles/Additive") { Name = layer.Object.Name, MainTexture = layer.SharedMaterials[0]!.MainTexture }];
        return layer;
    }

    public static ParticleSystem At(this ParticleSystem layer, float x, float y, float z)
    {
        layer.Object.LocalPosition = new Vector3(x, y, z);
        return layer;
    }

    /// <summary>Lies in the plane of the ground, turned as the effect is, and tilted by some degrees.</summary>
    public static ParticleSystem Lies(this ParticleSystem layer, float tiltX = 0, float tiltZ = 0)
    {
        layer.Facing = ParticleFacing.Ground;
        layer.InWorld = false;
        layer.Object.LocalRotation = Rotation.FromEuler(tiltX, 0, tiltZ);
        return layer;
    }

    /// <summary>Lies on the ground. The wider it is, the higher above it: ground that rises would hide a part.</summary>
    public static ParticleSystem OnGround(this ParticleSystem layer, float away = 0) => layer.At(0, 0.05f * layer.Size.To, away).Lies();

    public static ParticleSystem Stands(this ParticleSystem layer)
    {
        layer.Facing = ParticleFacing.Upright;
        return layer;
    }

    public static ParticleSystem After(this ParticleSystem layer, float seconds)
    {
        layer.Delay = seconds;
        return layer;
    }

    public static ParticleSystem From(this ParticleSystem layer, ParticleShape shape, float radius, float coneAngle = 15)
    {
        layer.Shape = shape;
        layer.Radius = radius;
        layer.ConeAngle = coneAngle;
        return layer;
    }

    public static ParticleSystem Flies(this ParticleSystem layer, Spread speed, float drag = 0, float up = 0)
    {
        layer.Speed = speed;
        layer.Drag = drag;
        layer.Force = new Vector3(0, up, 0);
        return layer;
    }

    /// <summary>Drawn out along its way.</summary>
    public static ParticleSystem Streaks(this ParticleSystem layer, float stretch)
    {
        layer.Facing = ParticleFacing.Flight;
        layer.Stretch = stretch;
        return layer;
    }

    /// <summary>Its size over its life; it changes fast at first.</summary>
    public static ParticleSystem Grows(this ParticleSystem layer, float from, float to)
    {
        layer.SizeOverLife = new Curve(new(0, from, 0, (to - from) * 2.4f), new(1, to));
        return layer;
    }

    /// <summary>Degrees at first, and degrees a second.</summary>
    public static ParticleSystem Turned(this ParticleSystem layer, Spread angle, Spread turn)
    {
        layer.Angle = angle;
        layer.Turn = turn;
        return layer;
    }

    public static ParticleSystem TurnedAnyhow(this ParticleSystem layer, float turn = 0) => layer.Turned(new Spread(0, 360), new Spread(-turn, turn));

    /// <summary>Moves with the effect.</summary>
    public static ParticleSystem StaysWithIt(this ParticleSystem layer)
    {
        layer.InWorld = false;
        return layer;
    }

    /// <summary>A part of its own, which may fly, appear or go: the table "effect" names it.</summary>
    public static SceneObject Part(this SceneObject effect, string name, float x = 0, float y = 0, float z = 0) =>
        new(name, effect) { LocalPosition = new Vector3(x, y, z) };

    /// <summary>What it leaves behind while it moves.</summary>
    public static void Ribbon(this SceneObject effect, float seconds, float width, Color start, Color end)
    {
        var trail = effect.Part("trail").Add<Trail>();
        trail.SharedMaterials = [new Material("Particles/Alpha Blended") { Name = "trail", MainTexture = EffectPictures.Band }];
        trail.Seconds = seconds;
        trail.StartWidth = width;
        trail.StartColor = start;
        trail.EndColor = end;
    }

    public static SceneObject Solid(this SceneObject effect, Mesh mesh, Vector3 place, Quaternion turn, float size = 1)
    {
        var thing = Weapons.Create(mesh, effect);
        thing.LocalPosition = place;
        thing.LocalRotation = turn;
        thing.LocalScale = new Vector3(size);
        return thing;
    }

    public static Color Clear(this Color color) => color with { A = 0 };

    public static Color At(this Color color, float strength) => color with { A = strength };
}
