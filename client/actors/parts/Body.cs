using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The model of a thing, from a file of its own. Bodies of others wait their turn in the queue of <see cref="DelayManager"/>, so that a
/// crowd does not stop the frame; then <see cref="ThingPlayer.loadBodyComplete"/> puts them on.
/// </summary>
internal sealed class Body(ThingPlayer owner)
{
    private const int BodyQueue = 1;
    private const float RetrySeconds = 5;
    private const int ExtraEffectCareer = 1;

    private readonly LoadedFile _res = new("Thing");
    private readonly List<ExternalEffect> effectList = [];
    private string? _bodyUrl;
    private VoidCallback? _attach;
    private AnimationListener? animationListener;

    // One that could not be had is asked for again after a pause.
    private string? _failedUrl;
    private double _retryTime;

    // The clip that played when the last one went, to go on with it.
    private float _actPlayTime;
    private int _actNameHash = -1;

    public SceneObject? Model { get; private set; }

    /// <summary>It is there or on its way.</summary>
    public bool IsWanted { get; private set; }

    public bool IsResting => _failedUrl != null && _retryTime > Clock.Real && _failedUrl == owner.getBodyUrl();

    // ---- loading

    public void Load()
    {
        var hasBody = owner.data is { srcCid.Length: > 0 };
        if (!owner.root.Exists() || !(hasBody || IsWanted))
            return;
        var url = owner.getBodyUrl();
        if (url == _bodyUrl)
            return;
        var (clip, time) = owner.animationControl != null && Model.Exists() ? owner.animationControl.getPlayerAnimState() : (Clip: -1, Time: 0);
        owner.clearRes();
        (_actNameHash, _actPlayTime) = (clip, time);
        if (!hasBody)
            return;
        _bodyUrl = url;
        IsWanted = true;
        _res.Load(LoadFileType.ZEMI3D, url, Queue, Fail);
    }

    /// <summary>For bodies that need no file.</summary>
    public void NeedsNoFile() => IsWanted = true;

    /// <summary>The next <see cref="Load"/> loads again, also the same file.</summary>
    public void Forget() => _bodyUrl = null;

    /// <summary>One that failed is not asked for in vain; it may come when the thing is next seen.</summary>
    public void TryAgain() => _failedUrl = null;

    private void Queue()
    {
        if (owner.data is { noDelay: true } || owner.data?.roleId == Session.RoleId)
            owner.loadBodyComplete();
        else
            DelayManager.getInstance().addDelayCall(BodyQueue, _attach ??= owner.loadBodyComplete);
    }

    private void Fail()
    {
        Rest();
        _bodyUrl = null;
        IsWanted = false;
        owner.callLuaFun("thingLoadBodyError");
    }

    private void Rest()
    {
        _failedUrl = _bodyUrl;
        _retryTime = Clock.Real + RetrySeconds;
    }

    // ---- on the thing

    /// <summary>Puts the loaded model on its owner's root.</summary>
    /// <returns>False when there is none, or the owner looks different by now; then it is gone, and the next step loads again.</returns>
    public bool Attach()
    {
        if (owner.getBodyUrl() != _bodyUrl)
        {
            owner.clearRes();
            return false;
        }
        if (owner.data is not { } known || (_res.Resource as BekLoadParam)?.getGameObject(known.modelSrc) is not { } model)
        {
            Rest();
            owner.clearRes();
            return false;
        }
        _failedUrl = null;
        Model = model;
        model.SetParent(owner.root, keepWorld: false);
        model.SetLocal(Vector3.Zero, Rotation.FromEuler(known.rot), known.scale);
        model.Name = known.roleId.ToString(CultureInfo.InvariantCulture);
        model.Get<BoxCollider>()?.Destroy();
        return true;
    }

    public AnimatorControl Animate()
    {
        animationListener = Model!.GetOrAdd<AnimationListener>();
        animationListener.player = owner;
        var control = new AnimatorControl(Model, owner);
        control.setAniSpeed(owner.data!.aniSpeed);
        return control;
    }

    /// <summary>Goes on with the action where the last body has left it.</summary>
    public void Resume() => owner.PlayAgain(isForce: true, _actNameHash, _actPlayTime);

    public void AddEffects()
    {
        foreach (var shape in PlayerHangerConfig.instance.getHangerItem(owner.data!.modelSrc)?.effects ?? [])
        {
            var effect = new ExternalEffect(new ZhanQiHanger(shape, ExtraEffectCareer) { putOnType = MpData.OTHER_EFFECT }, Model) { ptype = MpData.OTHER_EFFECT };
            effect.init();
            effectList.Add(effect);
        }
    }

    public void Clear()
    {
        foreach (var effect in effectList)
            effect.dispose();
        effectList.Clear();
        if (animationListener.Exists())
            animationListener.player = null;
        animationListener = null;
        if (_attach != null)
            DelayManager.getInstance().removeDelayCall(BodyQueue, _attach);
        if (Model.Exists())
        {
            // It goes after this frame is drawn, and would stand in the middle of the map until then.
            Model.Active = false;
            Model.SetParent(null, keepWorld: false);
            Model.Destroy();
        }
        Model = null;
        _res.Release();
        _bodyUrl = null;
        IsWanted = false;
    }
}
