using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// An effect that belongs to a map, such as smoke or fireflies, with its place in the engine's units. It is loaded only while the player
/// can see it; <see cref="CSceneEfxManager"/> looks after it.
/// </summary>
public sealed class SceneNewEffectData
{
    public const float RADIUS_DEFAULT = 2;

    private const float Everywhere = 99999;
    private const float ScreenMargin = 75;

    private readonly LoadedModel _model = new("SceneEffect");

    // Asked for, though it may have failed: then it is not asked for again before it has been out of view.
    private bool _isWanted;

    public string effect_id = "";
    public string srcCid = "";

    /// <summary>It shows from this quality on.</summary>
    public int occ_type;
    public Vector3 pos;

    /// <summary>The point that must be in view; its height is that of what the camera looks at.</summary>
    public Vector3 checkPos;
    public Vector3 rotation;
    public Vector3 scale = Vector3.One;

    /// <summary>99999 for one that always shows.</summary>
    public float eff_radius = RADIUS_DEFAULT;

    /// <summary>How far before the camera it must be.</summary>
    public float viewOff_z;

    /// <summary>Farther away it never shows; -1 for any distance.</summary>
    public float force_hide_dist = -1;

    /// <summary>Effects of maps have a folder of their own, unless the table of wearable things names another.</summary>
    internal static string UrlOf(string effectFile)
    {
        var folder = PlayerHangerConfig.instance.getHangerItem(effectFile)?.floder;
        return UrlManager.fixFileSuffix($"{(string.IsNullOrEmpty(folder) ? "/effects/scsEffects" : folder)}/{effectFile}");
    }

    public void updateInView()
    {
        var isWanted = eff_radius == Everywhere || IsInView();
        if (isWanted == _isWanted)
            return;
        if (isWanted)
            loadBody();
        else
            dispose();
    }

    private bool IsInView()
    {
        if (WorldView.Aim is not { } view || (WorldView.Camera ?? Camera.Main) is not { } camera)
            return false;
        checkPos.Y = view.lookAtPosition.Y;
        var way = view.lookAtPosition - checkPos;
        var distance = way.Length();
        if (distance < eff_radius)
            return true;
        if (force_hide_dist > 0 && distance > force_hide_dist)
            return false;
        // The nearest point of its circle.
        var point = camera.WorldToScreen(checkPos + (way / distance * eff_radius));
        return point.Z >= viewOff_z
            && point.X >= -ScreenMargin && point.X <= Screen.Width + ScreenMargin
            && point.Y >= -ScreenMargin && point.Y <= Screen.Height + ScreenMargin;
    }

    private void loadBody()
    {
        _isWanted = true;
        _model.Load(UrlOf(srcCid), srcCid, Show, () =>
        {
            if (_model.Error.Length == 0)
                Log.Error($"SceneNewEffectData.loadBodyComplete not exists data.srcCid:{srcCid}");
        });
    }

    private void Show()
    {
        var effect = _model.Object!;
        effect.SetParent(ContainerUtil.getConainer("sceEffect"), keepWorld: false);
        effect.Euler = rotation;
        effect.LocalScale = scale;
        effect.Position = pos;
    }

    /// <summary>Out of the scene; it comes back when it is seen again.</summary>
    public void dispose()
    {
        _isWanted = false;
        _model.Release();
    }
}
