using System.Numerics;
using Engine;

namespace Client;

/// <summary>What an effect in a window can do besides: turn grey, be turned by hand or for good, carry effects of its own.</summary>
public sealed partial class UIEffect
{
    private const int MostNested = 3;

    private readonly ShaderMemory shaderDic = [];
    private readonly List<UIEffect> effectList = [];
    private List<string> effectNameList = [];
    private int _nesting;
    private bool _effectShowState = true;

    private bool _gray = true;
    private bool _particalGray;
    private string _grayShader = "Transparent_Gray";

    private readonly TurnArea _turnArea;
    private (bool On, float X, float Y, int Width, int Height, int Depth) _turning;
    private SceneObject? rotObj;
    private Vector3 _angles;

    [Unscripted] public bool hasSetGray;

    public bool hasSetRot;

    // ---- grey

    public override void setGray(bool val)
    {
        (hasSetGray, _gray) = (true, val);
        resetGrayState();
    }

    public void setGrayShader(string str) => setGrayShader(str, false);

    /// <param name="particalGray">Particles turn grey, too, in place of hiding.</param>
    public void setGrayShader(string str, bool particalGray) => (_grayShader, _particalGray) = (str, particalGray);

    private void resetGrayState()
    {
        if (!effectObj.Exists())
            return;
        if (!_gray)
            EffectUitl.setShader(effectObj, shaderDic, null, 1, null, true, null);
        else if (EffectUitl.getShader(_grayShader) is { } gray)
            EffectUitl.setShader(effectObj, shaderDic, gray, 1, null, false, _particalGray ? EffectUitl.getShader("Particle_Gray") : null);
        ResetQueue(0);
    }

    // ---- turned by hand

    /// <summary>Lays an invisible area over the model in which a finger turns it.</summary>
    public void setRotEnable(bool val, float px, float py, int width, int height, int depth)
    {
        _turning = (val, px, py, width, height, depth);
        hasSetRot = true;
        ApplyTurning();
    }

    private void ApplyTurning()
    {
        if (content?.Parent is not { } window)
            return;
        var (isOn, x, y, width, height, depth) = _turning;
        // All windows stand at x = -1000 in the world; the scripts count with the hundred units that are left over.
        if (isOn)
            _turnArea.Show(window, content.Position.X + 900 + x, content.Position.Y + y, width, height, depth);
        else
            _turnArea.TurnOff();
    }

    // ---- turned for good

    public void setRot(int rx, int ry, int rz)
    {
        _angles = new Vector3(rx, ry, rz);
        if (!content.Exists())
            return;
        rotObj ??= UICreate.createSceneObject(content);
        if (effectObj.Exists())
            Hang();
    }

    // ---- effects of its own

    /// <summary>Shows or hides the effects that hang on the model.</summary>
    public void setEffectShowState(bool val)
    {
        _effectShowState = val;
        foreach (var effect in effectList)
            effect.setEnable(val);
    }

    private void AddEffects()
    {
        // Two rows of the table may name each other.
        if (_nesting >= MostNested)
            return;
        foreach (var effectName in effectNameList)
        {
            var row = PlayerHangerConfig.instance.getHangerItem(effectName);
            var bone = row?.hang;
            var target = bone == "base" ? effectObj : bone == null ? null : ContainerUtil.findBoneTransform(content!, bone);
            if (target == null)
                continue;
            var effect = UICreate.createUIEffect(target, null, null, 0, 0);
            (effect.callBack, effect._nesting) = (resetDepthNow, _nesting + 1);
            effect.setUrl($"{row!.floder ?? "/mounts"}/{row.fileName}", row.modelName);
            effectList.Add(effect);
        }
        setEffectShowState(_effectShowState);
    }

    /// <summary>One has come: it joins the model on which it hangs.</summary>
    private void resetDepthNow(UIEffect effect)
    {
        effect.showLayer = _showLayer;
        if (hasSetGray)
            resetGrayState();
        ResetQueue(0);
    }
}
