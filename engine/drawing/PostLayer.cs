using System.Numerics;

namespace Engine;

/// <summary>
/// Gives a camera's finished picture the look of the volumes that the camera is in, after that of its own profile. It stands beside
/// the camera.
/// </summary>
public sealed class PostLayer : Component, IFramePass
{
    private static readonly Lazy<Material> Bloom = new(static () => new Material("BloomEffect"));

    /// <summary>Whose place says which volumes count; the camera's own without it.</summary>
    public SceneObject? Trigger { get; set; }

    /// <summary>A bit for each layer whose volumes count.</summary>
    public int VolumeMask { get; set; } = 1;

    /// <summary>For this camera alone, wherever it is.</summary>
    public PostProfile? Profile { get; set; }

    public void Draw(RenderTexture source, RenderTexture destination)
    {
        var settings = Settings();
        if (settings.Intensity.Value > 0)
            Shine(settings, source, destination);
        else
            Graphics.Blit(source, destination);
    }

    private BloomSettings Settings()
    {
        var settings = new BloomSettings();
        if (Profile is { IsDestroyed: false, Bloom: { } own })
            settings.Approach(own, 1);
        var place = (Trigger.Exists() ? Trigger : Object).Position;
        foreach (var volume in PostVolume.All)
        {
            if ((VolumeMask & (1 << volume.Object.Layer)) != 0 && volume.Profile is { IsDestroyed: false, Bloom: { } bloom })
                settings.Approach(bloom, volume.At(place));
        }
        return settings;
    }

    private static void Shine(BloomSettings settings, RenderTexture source, RenderTexture destination)
    {
        var material = Bloom.Value;
        var parts = settings.FastMode.Value ? 4 : 2;
        var bright = RenderTexture.GetTemporary(source.Width / parts, source.Height / parts);
        var blurred = RenderTexture.GetTemporary(source.Width / parts, source.Height / parts);
        material.Set("_colorThreshold", new Vector4(settings.Threshold.Value));
        material.Set("_softKnee", settings.SoftKnee.Value);
        material.Set("_clamp", settings.Clamp.Value);
        Graphics.Blit(source, bright, material, 0);
        var stretch = Math.Clamp(settings.AnamorphicRatio.Value, -1, 1) * 0.8f;
        var reach = Math.Clamp(settings.Diffusion.Value, 1, 10) / (parts * 2);
        // Twice, the second time farther: a soft glow without a visible end.
        for (var round = 1; round <= 2; round++)
        {
            material.Set("_offsets", new Vector4(0, reach * round * (1 - MathF.Max(stretch, 0)), 0, 0));
            Graphics.Blit(bright, blurred, material, 1);
            material.Set("_offsets", new Vector4(reach * round * (1 + MathF.Min(stretch, 0)), 0, 0, 0));
            Graphics.Blit(blurred, bright, material, 1);
        }
        material.Set("_BlurTex", bright);
        material.Set("_bloomColor", settings.Color.Value);
        material.Set("_bloomFactor", settings.Intensity.Value);
        Graphics.Blit(source, destination, material, 2);
        RenderTexture.ReleaseTemporary(bright);
        RenderTexture.ReleaseTemporary(blurred);
    }
}
