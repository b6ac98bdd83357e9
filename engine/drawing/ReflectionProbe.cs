using System.Numerics;

namespace Engine;

/// <summary>
/// Looks around from its object when it is told to, for shiny things: six pictures side by side, which the shader "Shiny" reads.
/// The last one that has looked counts.
/// </summary>
public sealed class ReflectionProbe : Component
{
    // In the order in which the shader looks them up.
    private static readonly Vector3[] Turns = [new(0, 0, 0), new(0, 90, 0), new(0, 180, 0), new(0, -90, 0), new(-90, 0, 0), new(90, 0, 0)];

    private Camera? _eye;

    /// <summary>Pixels along each side of one picture.</summary>
    public int Pixels { get; set; } = 64;

    public int CullingMask { get; set; } = ~(1 << 5);

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 100;

    [NotData]
    public RenderTexture? Picture { get; private set; }

    public void Render()
    {
        if (!Picture.Exists() || Picture.Width != Pixels * 3)
        {
            Picture?.DestroyNow();
            Picture = new RenderTexture(Pixels * 3, Pixels * 2, "probe", samples: 1);
        }
        if (!_eye.Exists())
        {
            _eye = new SceneObject("probe", Object).Add<Camera>();
            _eye.Enabled = false;
            _eye.FieldOfView = 90;
        }
        _eye.Target = Picture;
        _eye.CullingMask = CullingMask;
        _eye.Near = Near;
        _eye.Far = Far;
        for (var i = 0; i < Turns.Length; i++)
        {
            _eye.Object.Euler = Turns[i];
            _eye.Viewport = new Rect(i % 3 / 3f, i / 3 / 2f, 1 / 3f, 1 / 2f);
            _eye.Render();
        }
        Shader.SetGlobal("_Probe", Picture);
    }

    protected internal override void Destroyed() => Picture?.Destroy();
}
