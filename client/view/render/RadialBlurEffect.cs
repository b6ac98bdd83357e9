/*
 * Blurs a shrunken copy of the picture with the shader's pass 0, then draws the full picture with
 * pass 1, which receives that copy as _BlurTex.
 */
using Engine;

namespace Client;

/// <summary>The picture rushes past its middle.</summary>
public sealed class RadialBlurEffect : PostEffectBase
{
    private const int Parts = 8;

    public float SampleDist { get; set; } = 0.17f;

    public float SampleStrength { get; set; } = 2.09f;

    public override string shaderStr => "RadialBlurShader";

    public override void doRenderImage(RenderTexture source, RenderTexture destination)
    {
        var material = _Material!;
        material.Set("_SampleDist", SampleDist);
        material.Set("_SampleStrength", SampleStrength);
        // An eighth of each side: 1920 x 1080 becomes 240 x 135, so the blur pass fills 64 times
        // fewer pixels.
        var small = RenderTexture.GetTemporary(source.Width / Parts, source.Height / Parts);
        var blurred = RenderTexture.GetTemporary(source.Width / Parts, source.Height / Parts);
        Graphics.Blit(source, small);
        Graphics.Blit(small, blurred, material, 0);
        material.Set("_BlurTex", blurred);
        Graphics.Blit(source, destination, material, 1);
        // Only now, since the last pass still reads the blurred copy.
        RenderTexture.ReleaseTemporary(small);
        RenderTexture.ReleaseTemporary(blurred);
    }
}
