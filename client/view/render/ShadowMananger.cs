using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The projected shadow of the own role: a second camera looks down along the light at the layer on which the role puts its body, mount
/// and wings, and what it notes is what ground and walls read. Everybody else has a blob. The camera rig switches it and calls
/// <see cref="updateMatrix"/> whenever it has moved.
/// </summary>
public sealed class ShadowMananger
{
    public const int shadowLayerIndex = 11;
    public const int shadowLayer = 1 << shadowLayerIndex;

    private const int Pixels = 512;
    private const float Near = 1;
    private const float Far = 50;

    // Trees and roofs open round this height above the feet.
    private const float ChestHeight = 1.1f;

    private static readonly ShadowMananger _instance = new();

    private bool _shadowState;
    private Camera? shadowCam;
    private RenderTexture? _rTexture;
    private Matrix _matVP;
    private Matrix camProjection;

    public static ShadowMananger instance => _instance;

    public RenderTexture? rTexture => _rTexture;

    public Matrix matVP => _matVP;

    /// <summary>Whether there are live shadows.</summary>
    public bool shadowState
    {
        get => _shadowState;
        set
        {
            _shadowState = value;
            if (value)
            {
                buildShadowCam();
            }
            else
            {
                if (shadowCam.Exists())
                    shadowCam.Enabled = false;
                Shader.SetGlobal("_showShadow", 0);
            }
            MsgUtil.callFunc(EventsDefine.SHADOW_STATE_CHANGE);
        }
    }

    private void buildShadowCam()
    {
        if (!shadowCam.Exists() && ContainerUtil.getConainer("camRoot") is { } camRoot)
            shadowCam = MakeCamera(camRoot);
        if (!shadowCam.Exists())
            return;
        shadowCam.Enabled = true;
        Shader.SetGlobal("_showShadow", 1);
        Shader.SetGlobal("_shadowDark", CommonConfig.getShadowDark() / 100f);
        Shader.SetGlobal("_shadowTex", _rTexture);
        updateMatrix();
    }

    private Camera MakeCamera(SceneObject camRoot)
    {
        var camera = new SceneObject("shadowCam", camRoot).Add<Camera>();
        camera.ClearMode = CameraClear.Color;
        camera.Background = Color.White;
        camera.Orthographic = true;
        camera.OrthographicSize = 5;
        camera.Near = Near;
        camera.Far = Far;
        camera.HighRange = false;
        camera.Smoothing = false;
        camera.CullingMask = shadowLayer;
        // Before the picture that shows its shadows.
        camera.Depth = -10;
        camera.Object.LocalPosition = CommonConfig.getShadowCamPos();
        camera.Object.LookAt(camRoot.Position);
        camera.Replacement = ShaderMananger.getInstance().getShader("genShadow");
        _rTexture ??= new RenderTexture(Pixels, Pixels, "shadow", samples: 1);
        camera.Target = _rTexture;
        return camera;
    }

    public void updateMatrix()
    {
        if (ContainerUtil.getConainer("camRoot") is { } followed)
            Shader.SetGlobal("_focus", new Vector4(followed.Position + new Vector3(0, ChestHeight, 0), 1));
        if (!_shadowState || !shadowCam.Exists())
            return;
        // Depths from 0 at the near to 1 at the far plane, as the picture holds them.
        const float Depth = -1 / (Far - Near);
        camProjection = shadowCam.TextureProjection.With(2, 2, Depth).With(2, 3, Depth);
        _matVP = camProjection * shadowCam.WorldToCamera;
        Shader.SetGlobal("shadowMatrix", _matVP);
    }

    /// <param name="val">From 0 to 100.</param>
    public void updateGray(int val)
    {
        if (_shadowState)
            Shader.SetGlobal("_shadowDark", val / 100f);
    }

    public void updateCareamX(float posX) => MoveCamera(place => place with { X = posX });

    public void updateCareamY(float posY) => MoveCamera(place => place with { Y = posY });

    public void updateCareamZ(float posZ) => MoveCamera(place => place with { Z = posZ });

    private void MoveCamera(Func<Vector3, Vector3> change)
    {
        if (shadowCam.Exists())
            shadowCam.Object.LocalPosition = change(shadowCam.Object.LocalPosition);
    }
}
