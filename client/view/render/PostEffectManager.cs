/*
 * Turns picture effects on and off and passes script settings to the components that do the
 * drawing. init fetches the interface's camera and subscribes to two events, whose id picks the
 * effect; dispose takes back only the subscriptions. The volume methods share one PostVolume in
 * ppv, fetched on first need by changePPV, which FindVolume calls with defaults. changePPL and
 * setPostRender work on the camera object they are given and keep nothing here.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// Effects over whole pictures, for the scripts: waves and glow on the interface's camera by event, the glow of volumes, and pictures
/// that are taken once and stay (commands 51 to 56).
/// </summary>
public sealed class PostEffectManager
{
    private const string AddEvent = "ADD_POST_EFFECT";
    private const string RemoveEvent = "REMOVE_POST_EFFECT";
    private const string BloomId = "1";
    private const string WaveId = "2";

    private static readonly PostEffectManager _instance = new();

    private SceneObject? uiCam;
    private PostVolume? ppv;

    public static PostEffectManager getInstance() => _instance;

    public void init()
    {
        uiCam = ContainerUtil.getConainer("Camera");
        MsgUtil.addEventListener(AddEvent, addPostEffect);
        MsgUtil.addEventListener(RemoveEvent, removePostEffect);
    }

    public void dispose()
    {
        MsgUtil.removeEventListener(AddEvent, addPostEffect);
        MsgUtil.removeEventListener(RemoveEvent, removePostEffect);
    }

    private void addPostEffect(object? id)
    {
        // Until init has found the camera, or once it is destroyed, the event is dropped and not
        // remembered.
        if (!uiCam.Exists())
            return;
        PostEffectBase? effect = LuaText.Of(id) switch
        {
            BloomId => uiCam.GetOrAdd<BloomEffect>(),
            WaveId => uiCam.GetOrAdd<WaterWaveEffect>(),
            _ => null,
        };
        if (effect != null)
            effect.Enabled = true;
    }

    /// <summary>
    /// Looks the effect up without adding it, so removing one that was never there creates nothing.
    /// The component stays on the camera, disabled, and a later add event enables the same one
    /// again.
    /// </summary>
    private void removePostEffect(object? id)
    {
        PostEffectBase? effect = LuaText.Of(id) switch
        {
            BloomId => uiCam?.Get<BloomEffect>(),
            WaveId => uiCam?.Get<WaterWaveEffect>(),
            _ => null,
        };
        if (effect != null)
            effect.Enabled = false;
    }

    // ---- volumes, and the cameras that see them

    /// <summary>The look of the main camera's whole picture, as a bundle of shaders brings it; null for none.</summary>
    internal static void SetCameraProfile(EngineObject? profile)
    {
        // Without a profile, a camera that has no layer is left alone; one that has a layer gets
        // its profile cleared below.
        if (CameraControl.Instance.getMainCamera() is not { } camera || (profile == null && camera.Object.Get<PostLayer>() == null))
            return;
        var layer = camera.Object.GetOrAdd<PostLayer>();
        layer.Enabled = true;
        layer.Profile = profile as PostProfile;
    }

    /// <param name="layer">A bit for each layer whose volumes the camera takes on.</param>
    public void changePPL(SceneObject? cameraGo, SceneObject? trigger, int layer)
    {
        if (!cameraGo.Exists() || cameraGo.Get<Camera>() == null)
            return;
        var postLayer = cameraGo.GetOrAdd<PostLayer>();
        postLayer.Trigger = trigger.Exists() ? trigger : cameraGo;
        // A mask, not an index: layer 8 alone is 1 << 8 = 256.
        postLayer.VolumeMask = layer;
    }

    public void changePPV(bool isGlobal, float weight, float priority, float blendDistance)
    {
        if (!ppv.Exists())
            ppv = ContainerUtil.getConainer("postEffect")?.GetOrAdd<PostVolume>();
        if (ppv == null)
            return;
        ppv.IsGlobal = isGlobal;
        ppv.Weight = weight;
        ppv.Priority = priority;
        ppv.BlendDistance = blendDistance;
    }

    /// <summary>
    /// Acts only on a volume that is already held; before that the call has no effect and is not
    /// kept for later.
    /// </summary>
    public void enablePPV(bool isEnable)
    {
        if (ppv.Exists())
            ppv.Enabled = isEnable;
    }

    public void changePPPF(EngineObject? file)
    {
        // Null, or an object of another type, clears the volume's profile.
        if (FindVolume() is { } volume)
            volume.Profile = file as PostProfile;
    }

    /// <summary>Settings of the glow by name, such as "bl_intensity"; what the table lacks is left to other profiles.</summary>
    public void changePPPFData(LuaTable tab)
    {
        if (FindVolume() is not { } volume)
            return;
        if (!volume.Profile.Exists())
            volume.Profile = new PostProfile();
        // A colour part that is no number throws in Part. The settings written before it stay, the
        // error is logged, and the volume is still enabled below.
        try
        {
            setPPPFBloom(volume.Profile, tab);
        }
        catch (Exception problem)
        {
            Log.Error($"post error , {problem}");
        }
        volume.Enabled = true;
    }

    private PostVolume? FindVolume()
    {
        // Whole scene, full weight, priority 0, no blending, but only when no volume is held, so
        // values set earlier through changePPV survive. The result is still null if the container
        // is missing.
        if (!ppv.Exists())
            changePPV(true, 1, 0, 0);
        return ppv;
    }

    private static void setPPPFBloom(PostProfile profile, LuaTable tab)
    {
        var bloom = profile.Bloom ??= new BloomSettings();
        bloom.Intensity = Setting("bl_intensity", bloom.Intensity);
        bloom.Threshold = Setting("bl_threshold", bloom.Threshold);
        bloom.SoftKnee = Setting("bl_softKnee", bloom.SoftKnee);
        bloom.Clamp = Setting("bl_clamp", bloom.Clamp);
        bloom.Diffusion = Setting("bl_diffusion", bloom.Diffusion);
        bloom.AnamorphicRatio = Setting("bl_anamorphicRatio", bloom.AnamorphicRatio);
        // Three outcomes: no key switches the setting off, "1" gives true, anything else gives
        // false.
        bloom.FastMode = tab["bl_fastMode"] is { } fast ? LuaText.Of(fast) == "1" : bloom.FastMode.Off;
        switch (tab["bl_color"])
        {
            case null:
                bloom.Color = bloom.Color.Off;
                break;
            // Lua counts from 1, and all four parts are needed, alpha too. A value that is neither
            // null nor a table leaves the colour as it was.
            case LuaTable parts:
                bloom.Color = new Color(Part(parts, 1), Part(parts, 2), Part(parts, 3), Part(parts, 4));
                parts.Release();
                break;
        }

        // A missing key yields the Off form, but unreadable text yields 0 as a real setting: "0.5"
        // gives 0.5, "abc" gives 0.
        PostSetting<float> Setting(string key, PostSetting<float> known) => tab[key] is { } value
            ? float.TryParse(LuaText.Of(value), CultureInfo.InvariantCulture, out var number) ? number : 0f
            : known.Off;

        static float Part(LuaTable parts, int index) => float.Parse(LuaText.Of(parts[index]), CultureInfo.InvariantCulture);
    }

    /// <summary>Draws a camera's picture through a shader, always or once; see <see cref="CameraPostRender"/>.</summary>
    public void setPostRender(LuaTable tab)
    {
        if (tab["camGo"] is not SceneObject camGo || !camGo.Exists())
            return;
        var render = camGo.GetOrAdd<CameraPostRender>();
        render.Enabled = true;
        // The component's next Frame rebuilds its texture and material, by which time the values
        // below are in place.
        render.isInit = true;
        render.postType = Number("postType", render.postType);
        render.w = Number("w", render.w);
        render.h = Number("h", render.h);
        render.depthBuffer = Number("depthBuffer", render.depthBuffer);
        render.format = Number("format", render.format);
        render.antiAliasing = Number("antiAliasing", render.antiAliasing);
        // A value of another type becomes null, and CameraPostRender then falls back to its usual
        // shader.
        if (tab["shader"] is { } shader)
            render.shader = shader as Shader;

        // Unlike the glow settings, a missing key keeps the present value, so a call may change
        // one number alone. Text that is no whole number, such as "2.5", gives 0, which for
        // postType means every frame.
        int Number(string key, int known) => tab[key] is { } value
            ? int.TryParse(LuaText.Of(value), CultureInfo.InvariantCulture, out var number) ? number : 0
            : known;
    }
}
