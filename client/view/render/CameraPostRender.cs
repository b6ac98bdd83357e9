using Engine;

namespace Client;

/// <summary>
/// Draws what its camera sees into a texture of any size, and that through a shader onto the screen: every frame, or only once, for a
/// still picture behind a window.
/// </summary>
public sealed class CameraPostRender : Component, IViewFollower
{
    private const int EveryFrame = 0;
    private const int OnceThenOff = 2;
    private const int OnceThenGone = 3;

    private const string UsualShader = "Custom/2Side_Alpha_Cutout_Custom_shader";

    private Camera? cam;
    private Material? material;
    private RenderTexture? temp;

    /// <summary>The next frame takes the settings up.</summary>
    public bool isInit { get; set; }

    /// <summary>0 every frame, 1 one frame, 2 one frame and then off, 3 one frame and then gone.</summary>
    public int postType { get; set; }

    public Shader? shader { get; set; }

    /// <summary>0 for the screen's.</summary>
    public int w { get; set; }

    public int h { get; set; }

    /// <summary>Every texture here has the one depth and format that it needs; both numbers are kept for the scripts.</summary>
    public int depthBuffer { get; set; }

    public int format { get; set; } = 7;

    /// <summary>Samples for each pixel; 0 for none.</summary>
    public int antiAliasing { get; set; }

    protected override void Started() => cam = Object.Get<Camera>();

    protected override void Frame()
    {
        // Without a size of its own the picture follows the window's.
        if (isInit || (temp != null && (temp.Width, temp.Height) != Size))
            Begin();
        if (temp != null && cam.Exists())
            cam.Target = temp;
    }

    private (int Width, int Height) Size => w > 0 && h > 0 ? (w, h) : (Screen.Width, Screen.Height);

    private void Begin()
    {
        isInit = false;
        ReleaseTexture();
        shader ??= EffectUitl.getShader(UsualShader);
        if (material == null)
            material = new Material(shader);
        else
            material.Shader = shader;
        temp = RenderTexture.GetTemporary(Size.Width, Size.Height, Math.Max(antiAliasing, 1));
    }

    public void AfterDrawing(Camera camera)
    {
        if (temp != null && material != null)
        {
            camera.Target = null;
            Graphics.Blit(temp, null, material);
        }
        if (postType == EveryFrame)
            return;
        ReleaseTexture();
        if (postType == OnceThenOff)
            Enabled = false;
        else if (postType == OnceThenGone)
            Destroy();
    }

    private void ReleaseTexture()
    {
        if (temp != null)
            RenderTexture.ReleaseTemporary(temp);
        temp = null;
    }

    protected override void Switched(bool on)
    {
        // Or the camera would go on drawing where nobody looks.
        if (!on && cam.Exists() && cam.Target == temp)
            cam.Target = null;
    }

    protected override void Destroyed()
    {
        ReleaseTexture();
        material?.Destroy();
    }
}
