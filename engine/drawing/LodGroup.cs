using System.Numerics;

namespace Engine;

/// <summary>Shows one of several versions of a model, by the part of the screen's height that it takes.</summary>
public sealed class LodGroup : Component
{
    /// <summary>What each level shows, the finest first. Some may be gone.</summary>
    public Renderer?[][] Levels { get; set; } = [];

    /// <summary>For each level the least height that it is for. Below the last one nothing is shown.</summary>
    public float[] LeastHeights { get; set; } = [];

    /// <summary>Height of the whole model in its own units.</summary>
    public float Size { get; set; } = 1;

    protected internal override void LateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var distance = MathF.Max(Vector3.Distance(camera.Object.Position, Object.Position), 0.01f);
        var height = Quality.DetailBias * Size * Object.WorldScale.Y / (2 * distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360));
        var shown = Math.Clamp(Quality.CoarsestDetail, 0, Math.Max(LeastHeights.Length - 1, 0));
        while (shown < LeastHeights.Length && height < LeastHeights[shown])
            shown++;
        for (var i = 0; i < Levels.Length; i++)
        {
            foreach (var renderer in Levels[i])
            {
                if (renderer != null)
                    renderer.Visible = i == shown;
            }
        }
    }
}
