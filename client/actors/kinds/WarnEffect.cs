using System.Numerics;
using Engine;

namespace Client;

/// <summary>A ring on the ground that warns of a blow: an inner one grows inside it again and again until its time is over.</summary>
public sealed class WarnEffect(SceneObject? go) : ThingPlayer(go)
{
    private const float SmallestAngle = 88;

    // In metres: ground that rises around the middle would hide a part of it.
    private const float Raise = 0.4f;

    private AtlasImage? outRing;
    private AtlasImage? insideRing;

    // The inner ring's size is the cosine of this.
    private float curAngle;

    private WarnEffectData? Warning => data as WarnEffectData;

    /// <summary>Needs no file.</summary>
    public override void loadBody()
    {
        if (outRing != null || Warning is not { } warning)
            return;
        NeedsNoFile();
        outRing = CreateRing(warning.outside_r, warning.outAtlas, warning.outSprite);
        insideRing = CreateRing(warning.inside_r, warning.insideAtlas, warning.insideSprite);
    }

    private AtlasImage CreateRing(int radius, string atlas, string sprite)
    {
        var ring = UICreate.createUIAtlasImage(root, atlas, sprite, 0, 0, radius * 2, radius * 2);
        var flat = Rotation.FromEuler(90, 0, 0);
        ring.setRot(flat.X, flat.Y, flat.Z, flat.W);
        ring.setSacle(MainWinDefine.SCENE_UI_SCALE, MainWinDefine.SCENE_UI_SCALE, MainWinDefine.SCENE_UI_SCALE);
        ring.mainContent!.LocalPosition = new Vector3(0, Raise, 0);
        return ring;
    }

    public override void frameScript(float deltaTime)
    {
        base.frameScript(0);
        if (Warning is not { } warning)
            return;
        curAngle -= warning.spd * deltaTime;
        if (curAngle < 0)
            curAngle = SmallestAngle;
        var size = (int)(MathF.Cos(curAngle * MathF.PI / 180) * warning.inside_r * 2);
        insideRing?.SetDimensions(size, size);
        if (Clock.Real > warning.lastTime)
            Things.Remove(warning.roleId);
    }

    public override void clearRes()
    {
        outRing?.dispose();
        insideRing?.dispose();
        outRing = null;
        insideRing = null;
        base.clearRes();
    }

    /// <summary>No setting hides a warning.</summary>
    public override bool checkIsShield() => false;
}

public sealed class WarnEffectData : ThingData
{
    public string outAtlas = "";
    public string outSprite = "";
    public string insideAtlas = "";
    public string insideSprite = "";

    /// <summary>When it ends, in real seconds.</summary>
    public double lastTime;

    /// <summary>Radii in the pixels of widgets, which are <see cref="MainWinDefine.SCENE_UI_SCALE"/> metres large here.</summary>
    public int outside_r;
    public int inside_r;

    public override bool showShadow
    {
        get => false;
        set => _showShadow = value;
    }

    public override bool isShowName
    {
        get => false;
        set => _isShowName = value;
    }
}
