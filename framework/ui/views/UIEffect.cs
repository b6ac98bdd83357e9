using System.Numerics;
using Engine;

namespace Client;

public delegate void UIEffectCallback(UIEffect effect);

/// <summary>
/// Shows a model or a particle effect in a window, drawn just above a chosen widget. Settings made before it has loaded are
/// applied then. Grey, turning by hand and its own effects stand in UIEffect.Extras.cs.
/// </summary>
[Scripted]
public sealed partial class UIEffect : UIComponent
{
    /// <summary>All parts of the model are drawn at once.</summary>
    public const int JustOne = 1;

    /// <summary>The parts keep their order among each other.</summary>
    public const int NormalSort = 2;

    private const int LoadPriority = 50;
    private const float KeepSeconds = 60;
    private const float SortSeconds = 0.5f;
    private const int ParkedLayer = 1;

    private readonly LoadedModel res = new("UIEffect");
    private string? _modelName;
    private double startTime;
    private float _leftTime = -1;
    private LuaCallBack callBackFun;
    private int _act = -1;
    private int _preAct = -1;
    private bool _loop;
    private int _showLayer = UiRoot.LayerNumber;

    private readonly DrawOrder _order = new();
    private int renderQueue;
    private double lastSetTime;
    private bool resizePariticl = true;

    [Unscripted] public UIEffectCallback? callBack;

    /// <summary>1 adds the effects that the configuration hangs on the model.</summary>
    public int checkAddEffect = 1;

    /// <summary>The model goes back to the others of its kind and is used again.</summary>
    public bool circulate;

    public UIEffect(SceneObject? go) : base(go)
    {
        _turnArea = new TurnArea(() => effectObj.Exists() ? rotObj ?? effectObj : null);
        buildShowItem();
    }

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "UIEffect";
    }

    // ---- loading

    public void setUrl(string? url, string? modelName)
    {
        if (string.IsNullOrEmpty(url) || string.IsNullOrEmpty(modelName))
            clearRes();
        else
            setFullUrl(UrlManager.fixFileSuffix(url), modelName);
    }

    /// <param name="url">With its suffix.</param>
    public void setFullUrl(string? url, string? modelName)
    {
        clearRes();
        // Scripts go on with an effect whose window has closed.
        if (isDispose)
            return;
        _modelName = modelName;
        if (url != null && modelName != null)
            res.Load(url, modelName, onEffectLoaded, clearRes, LoadPriority, KeepSeconds);
    }

    /// <summary>Called once, after the next load.</summary>
    public void addLuaLoadedCallBack(LuaTable? tb, LuaFunction? lf) => LuaCallBack.Put(ref callBackFun, tb, lf, "a loaded effect");

    private SceneObject? effectObj => res.Object;

    private void onEffectLoaded()
    {
        startTime = Clock.Real;
        Hang();
        if (checkAddEffect == 1 && PlayerHangerConfig.instance.getHangerItem(_modelName) is { } row)
            effectNameList = row.effects;
        EffectUitl.transLayer(effectObj!, _showLayer);
        if (_act != -1)
            Act();
        if (_loop)
            setLoop(true);
        ResetQueue(0);
        if (hasSetGray)
            resetGrayState();
        if (hasSetRot)
            ApplyTurning();
        AddEffects();
        callBack?.Invoke(this);
        var script = callBackFun;
        callBackFun = default;
        script.CallAndRelease("a loaded effect");
    }

    private void Hang()
    {
        // Each model begins as it was made, not as a finger has turned the one before.
        if (rotObj != null)
            rotObj.LocalRotation = Quaternion.Identity;
        effectObj!.SetParent(rotObj ?? content, keepWorld: false);
        effectObj.SetLocal(Vector3.Zero, rotObj == null ? Quaternion.Identity : Rotation.FromEuler(_angles), Vector3.One);
    }

    [Unscripted]
    public void clearRes()
    {
        shaderDic.Clear();
        foreach (var effect in effectList)
            effect.dispose();
        effectList.Clear();
        if (circulate && effectObj.Exists() && res.Bundle?.getStruct(_modelName!).prefab is { } template)
        {
            EffectUitl.transLayer(effectObj, ParkedLayer);
            MakeNew(effectObj, template);
            res.Release();
        }
        else
        {
            res.Discard();
        }
        _turnArea.Dispose();
    }

    /// <summary>Undoes what effects do to their models, since the next one who gets it may want something else.</summary>
    private static void MakeNew(SceneObject used, SceneObject template)
    {
        used.Active = template.Active;
        if (used.Get<AnimationListener>() is { } listener)
            listener.onExitAnimation = null;
        if (used.Get<Animator>() is { } animator && template.Get<Animator>() is { } still)
        {
            animator.RootMotion = still.RootMotion;
            animator.SetInteger("action", still.GetInteger("action"));
        }
        if (used.Get<Renderer>() is { } renderer && template.Get<Renderer>() is { } plain)
            renderer.SharedMaterials = plain.SharedMaterials;
        if (used.Get<ParticleSystem>() is { } particles && template.Get<ParticleSystem>() is { } fresh)
            (particles.Loops, particles.Scaling, used.LocalScale) = (fresh.Loops, fresh.Scaling, template.LocalScale);
        // Effects that hang on the model come after its own parts.
        foreach (var (part, original) in used.Children.Zip(template.Children))
            MakeNew(part, original);
    }

    // ---- what it does

    /// <summary>The layer on which cameras look for it.</summary>
    public int showLayer
    {
        get => _showLayer;
        set
        {
            _showLayer = value;
            if (effectObj.Exists())
                EffectUitl.transLayer(effectObj, value);
        }
    }

    public void setAction(int val)
    {
        (_act, _preAct) = (val, -1);
        Act();
    }

    /// <summary>Plays <paramref name="preVal"/> once, then <paramref name="val"/>.</summary>
    public void setAction(int val, int preVal)
    {
        _act = Math.Max(val, 0);
        _preAct = preVal < 0 || preVal == _act ? -1 : preVal;
        Act();
    }

    private void Act()
    {
        if (!effectObj.Exists())
            return;
        if (_preAct != -1)
            effectObj.GetOrAdd<AnimationListener>().onExitAnimation = () => setAction(_act);
        foreach (var animator in effectObj.GetAll<Animator>())
        {
            (animator.Enabled, animator.RootMotion) = (true, false);
            animator.SetInteger("action", _preAct != -1 ? _preAct : _act);
        }
    }

    public void setLoop(bool val)
    {
        _loop = val;
        if (!effectObj.Exists())
            return;
        foreach (var particles in effectObj.GetAll<ParticleSystem>())
            particles.Loops = val;
    }

    public void setParticleState(bool val)
    {
        if (effectObj.Exists())
            EffectUitl.setParticleState(effectObj, val);
    }

    /// <summary>Seconds after which it goes by itself; needs <see cref="SetRenderQueue(SimpleComponent?, int, int)"/>.</summary>
    public void setAutoDisposeTime(float lifeTime) => _leftTime = lifeTime;

    // ---- between which widgets it is drawn

    public void SetRenderQueue(SimpleComponent? sc, int offset, int sortType)
    {
        if (sc?.widget == null || isDispose)
            return;
        _order.Follow(sc.widget, offset, sortType);
        FrameTimerManager.getInstance().add("UIEffect_SetRenderQueue", 0.05f, ResetQueue, -1);
        ResetQueue(0);
    }

    public void SetRenderQueue(SimpleComponent? sc, int offset, int sortType, bool resizePariticl)
    {
        this.resizePariticl = resizePariticl;
        SetRenderQueue(sc, offset, sortType);
    }

    [Unscripted] public int FinalRenderQueue => _order.FinalRenderQueue;

    private void ResetQueue(float deltaTime)
    {
        var first = FinalRenderQueue;
        if (!effectObj.Exists() || first == 0 || (deltaTime > 0 && first == renderQueue && Clock.Real - lastSetTime < SortSeconds))
            return;
        (renderQueue, lastSetTime) = (first, Clock.Real);
        _order.Apply(content!);
        if (resizePariticl)
            EffectUitl.setParticleScaleMode(effectObj, true);
        if (_leftTime != -1 && Clock.Real - startTime > _leftTime)
            dispose();
    }

    // ---- the end, as effects have no pool

    [Unscripted]
    public override void doWhenReturnPool()
    {
        clearRes();
        base.doWhenReturnPool();
        addLuaLoadedCallBack(null, null);
        FrameTimerManager.getInstance().removeCallback(ResetQueue);
    }
}
