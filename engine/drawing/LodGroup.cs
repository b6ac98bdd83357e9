using System.Numerics;

namespace Engine;

/// <summary>Shows one of several versions of a model, by the part of the screen's height that it takes.</summary>
public sealed class LodGroup : Component
{
    public sealed class Level(float leastHeight, params Renderer[] renderers)
    {
        public float LeastHeight { get; } = leastHeight;

        public IReadOnlyList<Renderer> Renderers { get; } = renderers;
    }

    /// <summary>The finest first. Below the last one's height nothing is shown.</summary>
    [NotData]
    public List<Level> Levels { get; set; } = [];

    /// <summary>Height of the whole model in its own units.</summary>
    public float Size { get; set; } = 1;

    protected internal override void LateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var distance = MathF.Max(Vector3.Distance(camera.Object.Position, Object.Position), 0.01f);
        var height = Size * Object.WorldScale.Y / (2 * distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360));
        var shown = Levels.FindIndex(level => height >= level.LeastHeight);
        for (var i = 0; i < Levels.Count; i++)
        {
            foreach (var renderer in Levels[i].Renderers)
                renderer.Visible = i == shown;
        }
    }
}
