using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// Fills the shadow picture that ground and walls read: a camera looks along the sunlight at this object and notes how far
/// away each thing is.
/// </summary>
public sealed class SunShadow : Component
{
    private const float Near = 1;
    private const float Far = 50;
    private Camera? _camera;

    /// <summary>Half the width of the square that gets shadows.</summary>
    public float Reach { get; set; } = 12;

    public float Darkness { get; set; } = 0.55f;

    public int Pixels { get; set; } = 2048;

    /// <summary>Who throws shadows: a bit for each layer.</summary>
    public int Casters { get; set; } = ~((1 << Ground.Layer) | (1 << Particles.Layer));

    protected override void Started()
    {
        var eye = new SceneObject("sun", Object);
        _camera = eye.Add<Camera>();
        _camera.Depth = -10;
        (_camera.Orthographic, _camera.OrthographicSize, _camera.Near, _camera.Far) = (true, Reach, Near, Far);
        (_camera.ClearMode, _camera.Background) = (CameraClear.Color, Color.White);
        _camera.CullingMask = Casters;
        _camera.Replacement = Shader.Find("genShadow");
        _camera.Target = new RenderTexture(Pixels, Pixels, "shadow", samples: 1);
        Shader.SetGlobal("_showShadow", 1);
        Shader.SetGlobal("_shadowDark", Darkness);
        Shader.SetGlobal("_shadowTex", _camera.Target);
    }

    protected override void LateFrame()
    {
        _camera!.Enabled = Quality.Shadows > 0;
        var eye = _camera.Object;
        eye.Position = Object.Position - (SceneLook.SunDirection * (Far / 2));
        eye.LookAt(Object.Position);
        Shader.SetGlobal("shadowMatrix", _camera.TextureProjection * _camera.WorldToCamera);
    }

    protected override void Switched(bool on) => Shader.SetGlobal("_showShadow", on ? 1 : 0);

    protected override void Destroyed() => _camera?.Target?.Destroy();
}
