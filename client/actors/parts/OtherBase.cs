using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A model from a bundle of its own that hangs on somebody: what he rides, holds or wears, or an effect. It loads, waits for its turn
/// in the queue of parts, is put on its owner and brings its own effects with it; then its creator moves it to the right bone.
/// </summary>
public abstract class OtherBase(SceneObject? owner)
{
    private const int PartsQueue = 2;
    private const int ExtraEffectCareer = 1;
    private const float RetrySeconds = 5;

    private readonly LoadedFile bodyRes = new("OtherBase");
    private readonly List<ExternalEffect> effectList = [];
    private VoidCallback? _place;
    private TimeFrameItem.OnTick0? _retry;
    private string _model = "";

    public delegate void InitCallback(int ptype);

    /// <summary>Called once, when the model is there.</summary>
    public InitCallback? initCallback;

    /// <summary>What the callback gets: the kind of put-on.</summary>
    public int ptype;

    /// <summary>Effects that hang on the model itself, by their rows in "playerHanger".</summary>
    private protected List<string>? effectNameList;

    /// <summary>The model, once it has loaded.</summary>
    public SceneObject? gameObject { get; private set; }

    /// <summary>The bundle has come, whether the model was in it or not.</summary>
    public bool isLoaded { get; private set; }

    private protected bool IsDisposed { get; private set; }

    private protected SceneObject? Owner => owner;

    private protected abstract string getModelName();

    private protected abstract string getFilePath();

    /// <summary>Loads the model, in place of one that is there.</summary>
    public virtual void init()
    {
        dispose();
        IsDisposed = false;
        isLoaded = false;
        Load();
    }

    private void Load() => bodyRes.Load(
        LoadFileType.ZEMI3D,
        getFilePath(),
        () => DelayManager.getInstance().addDelayCall(PartsQueue, _place ??= loadModelComplete),
        () => FrameTimerManager.getInstance().add("a part's next try", RetrySeconds, _retry ??= _ => Load(), 1));

    /// <summary>Puts the model on its owner.</summary>
    private protected virtual void loadModelComplete()
    {
        if (IsDisposed)
            return;
        isLoaded = true;
        _model = getModelName();
        gameObject = (bodyRes.Resource as BekLoadParam)?.getGameObject(_model);
        if (gameObject == null)
        {
            clearRes();
            return;
        }
        gameObject.SetParent(owner, keepWorld: false);
        gameObject.LocalPosition = Vector3.Zero;
        gameObject.LocalRotation = Quaternion.Identity;
        foreach (var shape in effectNameList ?? [])
        {
            var effect = new ExternalEffect(new ZhanQiHanger(shape, ExtraEffectCareer) { putOnType = MpData.OTHER_EFFECT }, gameObject) { ptype = MpData.OTHER_EFFECT };
            effectList.Add(effect);
            effect.init();
        }
        var created = initCallback;
        initCallback = null;
        if (created != null)
            Guard.Call(() => created(ptype), "a part's creator");
    }

    private void clearRes()
    {
        if (_place != null)
            DelayManager.getInstance().removeDelayCall(PartsQueue, _place);
        if (_retry != null)
            FrameTimerManager.getInstance().removeCallback(_retry);
        foreach (var effect in effectList)
            effect.dispose();
        effectList.Clear();
        // Shaders and layers of the copy may have changed, so it is not used again.
        if (gameObject != null)
            (bodyRes.Resource as BekLoadParam)?.Discard(_model, gameObject);
        gameObject = null;
        bodyRes.Release();
    }

    public virtual void dispose()
    {
        clearRes();
        IsDisposed = true;
    }

    /// <summary>Effects that the model gets when it loads next.</summary>
    public void setAddEffects(List<string>? effectName) => effectNameList = effectName;

    private protected void SetPlace(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (!gameObject.Exists())
            return;
        gameObject.LocalPosition = position;
        gameObject.LocalRotation = rotation;
        gameObject.LocalScale = scale;
    }

    private protected void SetPlace(ZhanQiHanger item) => SetPlace(item.localposion, item.localrotion, item.localscale);
}
