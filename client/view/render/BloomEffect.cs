/*
 * Makes the glow on two small temporary pictures that take turns as input and output, with pass 0
 * first and pass 1 twice, then has pass 2 draw it together with the full-size source.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Bright parts of the picture shine over their edges.</summary>
public sealed class BloomEffect : PostEffectBase
{
    /// <summary>How often the picture is halved for the glow.</summary>
    public int downSample { get; set; } = 1;

    /// <summary>How far it spreads.</summary>
    public int samplerScale { get; set; } = 1;

    public Color colorThreshold { get; set; } = new(0.5f, 0.5f, 0.5f);

    public Color bloomColor { get; set; } = Color.White;

    public float bloomFactor { get; set; } = 0.5f;

    public override string shaderStr => "BloomEffect";

    public override void Draw(RenderTexture source, RenderTexture destination)
    {
        // Without a material the picture still has to reach the destination, so it is copied
        // unchanged.
        if (_Material is not { } material)
        {
            Graphics.Blit(source, destination);
            return;
        }
        // Each step halves both sides, rounding down: 1920 by 1080 becomes 960 by 540 at 1, 480 by
        // 270 at 2.
        var (width, height) = (source.Width >> downSample, source.Height >> downSample);
        var first = RenderTexture.GetTemporary(width, height);
        var second = RenderTexture.GetTemporary(width, height);
        Graphics.Blit(source, first);
        material.Set("_colorThreshold", colorThreshold);
        Graphics.Blit(first, second, material, 0);
        // Pass 1 runs once per axis, so the offsets must change between the two blits.
        material.Set("_offsets", new Vector4(0, samplerScale, 0, 0));
        Graphics.Blit(second, first, material, 1);
        material.Set("_offsets", new Vector4(samplerScale, 0, 0, 0));
        Graphics.Blit(first, second, material, 1);
        material.Set("_BlurTex", second);
        material.Set("_bloomColor", bloomColor);
        material.Set("_bloomFactor", bloomFactor);
        Graphics.Blit(source, destination, material, 2);
        // Only now, as the last blit still reads the second through _BlurTex.
        RenderTexture.ReleaseTemporary(first);
        RenderTexture.ReleaseTemporary(second);
    }
}
