using System.Numerics;
using Engine;

namespace Client;

/// <summary>Keeps a reflection probe where the camera's mirror image is, below the ground, and lets it look around now and then.</summary>
public sealed class ReflectionProbeHelper : Component
{
    public bool RenderProbe { get; set; }

    public float RayLength { get; set; } = 100;

    /// <summary>Seconds between two looks.</summary>
    public float RenderDelay { get; set; } = 0.1f;

    public float curTime { get; set; }

    public ReflectionProbe? probe { get; set; }

    protected override void Created() => probe = Object.Get<ReflectionProbe>();

    protected override void Frame()
    {
        if (!RenderProbe || Camera.Main is not { } camera)
            return;
        var eye = camera.Object.Position;
        var ground = Physics.Raycast(new Ray(eye, -Vector3.UnitY), RayLength, Physics.AllLayers, out var hit) ? hit.Point.Y : 0;
        Object.Position = eye with { Y = ground - (eye.Y - ground) };
        if (!probe.Exists())
            return;
        curTime += Clock.FrameSeconds;
        if (curTime <= RenderDelay)
            return;
        probe.Render();
        curTime = 0;
    }
}
