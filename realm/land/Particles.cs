using System.Numerics;
using Engine;

namespace Art;

/// <summary>What fire, smoke and light in the air are made with.</summary>
public static class Particles
{
    /// <summary>Apart from solid things, since they throw no shadow.</summary>
    public const int Layer = 1;

    /// <summary>Round and soft.</summary>
    public static readonly Texture Dot = Paint("dot", 64, static at => MathF.Pow(MathF.Max(1 - at.Length(), 0), 1.6f));

    public static ParticleSystem Add(SceneObject parent, string name, string shader, Texture texture)
    {
        var system = new SceneObject(name, parent).Add<ParticleSystem>();
        system.IsWarm = true;
        system.SharedMaterials = [new Material(shader) { Name = name, MainTexture = texture }];
        return system;
    }

    /// <summary>A white shape, to which an effect gives its colours.</summary>
    /// <param name="strength">From the middle, whose distance to each side is 1.</param>
    public static Texture Paint(string name, int size, Func<Vector2, float> strength)
    {
        var pixels = new byte[size * size * 4];
        for (var i = 0; i < size * size; i++)
        {
            var at = (new Vector2(i % size, i / size) + new Vector2(0.5f - (size / 2f))) / (size / 2f);
            pixels[i * 4] = pixels[(i * 4) + 1] = pixels[(i * 4) + 2] = 255;
            pixels[(i * 4) + 3] = (byte)(255 * Math.Clamp(strength(at), 0, 1));
        }
        return new Texture(size, size, mipmaps: true, pixels) { Name = name, Wrap = TextureWrap.Clamp };
    }
}
