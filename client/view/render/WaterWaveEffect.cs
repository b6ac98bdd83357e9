using System.Numerics;
using Engine;

namespace Client;

/// <summary>A ring runs over the picture as over water, from wherever it was last touched.</summary>
public sealed class WaterWaveEffect : PostEffectBase
{
    public float totalFactor { get; set; } = 1;

    public float timeFactor { get; set; } = 3;

    public float waveWidth { get; set; } = 0.15f;

    public float waveSpeed { get; set; } = 0.3f;

    /// <summary>In game time.</summary>
    public double waveStartTime { get; set; }

    /// <summary>Parts of the screen's width and height.</summary>
    public Vector4 startPos { get; set; } = new(0.5f, 0.5f, 0, 0);

    public override string shaderStr => "WaterWave Effect";

    protected override void Switched(bool on)
    {
        // Or the first ring would have left the picture long ago.
        if (on)
            waveStartTime = Clock.Game;
    }

    protected override void Frame()
    {
        if (!Input.MouseButton(0))
            return;
        startPos = new Vector4(Input.MousePosition.X / Screen.Width, Input.MousePosition.Y / Screen.Height, 0, 0);
        waveStartTime = Clock.Game;
    }

    public override void doRenderImage(RenderTexture source, RenderTexture destination)
    {
        var material = _Material!;
        material.Set("_timeFactor", timeFactor);
        material.Set("_totalFactor", totalFactor);
        material.Set("_waveWidth", waveWidth);
        material.Set("_curWaveDis", waveSpeed + ((float)(Clock.Game - waveStartTime) * waveSpeed));
        material.Set("_startPos", startPos);
        Graphics.Blit(source, destination, material);
    }
}
