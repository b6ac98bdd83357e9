using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A body is there only while its thing is worth drawing: on or near the screen, near enough to the own role, and not hidden by the
/// player's settings. Bodies of others wait their turn in the queue of <see cref="DelayManager"/>, so that a crowd does not stop the
/// frame.
/// </summary>
public partial class ThingPlayer
{
    private const string Owner = "Thing";
    private const int BodyQueue = 1;
    private const int ScreenMargin = 75;
    private const float FaceCameraSeconds = 0.5f;
    private const float RetrySeconds = 5;
    private const int ExtraEffectCareer = 1;

    private readonly LoadedFile _res = new(Owner);
    private string? _bodyUrl;

    // A body that could not be had is asked for again after a pause.
    private string? _failedUrl;
    private double _retryTime;

    // The clip that played when the body went, to go on with it.
    private float _actPlayTime;
    private int _actNameHash = -1;
    private BoxCollider? boxCollider;
    private AnimationListener? animationListener;
    private bool justShowName;
    private VoidCallback? _attach;

    /// <summary>Effects that belong to the body.</summary>
    private readonly List<ExternalEffect> effectList = [];

    public bool viewState { get; private set; }

    private enum Loading
    {
        None,
        Running,
        Done,
    }

    private Loading loadState;

    /// <summary>For bodies that need no file.</summary>
    private protected void SetBodyLoaded() => loadState = Loading.Done;

    // ---- loading

    [Unscripted]
    public virtual string getBodyUrl()
    {
        var source = data?.srcCid ?? "";
        var folder = data is CooperateMountData mount ? mount.floder : source.Length > 0 ? PlayerHangerConfig.instance.getHangerItem(source)?.floder : null;
        return $"{(string.IsNullOrEmpty(folder) ? "/model" : folder)}/{UrlManager.fixFileSuffix(source)}";
    }

    public virtual void loadBody()
    {
        var url = getBodyUrl();
        var hasBody = data is { srcCid.Length: > 0 };
        if (url == _bodyUrl || !root.Exists() || (!hasBody && loadState == Loading.None))
            return;
        var goesOn = animationControl != null && avatar.Exists();
        var (clip, time) = goesOn ? animationControl!.getPlayerAnimState() : (Clip: -1, Time: 0);
        clearRes();
        _actPlayTime = time;
        _actNameHash = clip;
        if (!hasBody)
            return;
        _bodyUrl = url;
        loadState = Loading.Running;
        _res.Load(LoadFileType.ZEMI3D, url, preLoadBodyComplete, loadError);
    }

    /// <summary>The next <see cref="loadBody"/> loads again, also the same file.</summary>
    public void resetBodyUrl() => _bodyUrl = null;

    private void preLoadBodyComplete()
    {
        if (data is { noDelay: true } || data?.roleId == Session.RoleId)
            loadBodyComplete();
        else
            DelayManager.getInstance().addDelayCall(BodyQueue, _attach ??= loadBodyComplete);
    }

    private protected virtual void loadError()
    {
        GiveUp();
        _bodyUrl = null;
        loadState = Loading.None;
        callLuaFun("thingLoadBodyError");
    }

    private void GiveUp()
    {
        _failedUrl = _bodyUrl;
        _retryTime = Clock.Real + RetrySeconds;
    }

    /// <summary>Puts the loaded body on its root.</summary>
    private protected virtual void loadBodyComplete()
    {
        if (!root.Exists())
        {
            dispose();
            return;
        }
        // What it looks like has changed meanwhile: the next step loads that.
        if (getBodyUrl() != _bodyUrl)
        {
            clearRes();
            return;
        }
        loadState = Loading.Done;
        if (data is not { } known || (_res.Resource as BekLoadParam)?.getGameObject(known.modelSrc) is not { } body)
        {
            GiveUp();
            clearRes();
            return;
        }
        _failedUrl = null;
        avatar = body;
        body.SetParent(root, keepWorld: false);
        body.SetLocal(Vector3.Zero, Rotation.FromEuler(known.rot), known.scale);
        body.Name = known.roleId.ToString(CultureInfo.InvariantCulture);
        body.Get<BoxCollider>()?.Destroy();

        ChangeAnimatorController();
        ChangeKneadHead();
        initAvatarPos();
        initBoxCollider();
        initBody();
        showShadow();
        animationListener = body.GetOrAdd<AnimationListener>();
        animationListener.player = this;
        animationControl = new AnimatorControl(body, this);
        animationControl.setAniSpeed(known.aniSpeed);
        checkLoadBodyComplete();
        hideName();
        justShowName = false;
        forceUpdate(_curAction, true, _playTime, 0, false, _actNameHash, _actPlayTime);
        doLoadComplete();
        redirTime = Clock.Real + FaceCameraSeconds;
        foreach (var shape in PlayerHangerConfig.instance.getHangerItem(known.modelSrc)?.effects ?? [])
        {
            var effect = new ExternalEffect(new ZhanQiHanger(shape, ExtraEffectCareer) { putOnType = MpData.OTHER_EFFECT }, body) { ptype = MpData.OTHER_EFFECT };
            effect.init();
            effectList.Add(effect);
        }
    }

    [Unscripted]
    public virtual void checkLoadBodyComplete() => loadBodyCompleteCallBack?.Invoke();

    private protected void initAvatarPos()
    {
        if (!avatar.Exists())
            return;
        avatar.LocalPosition = Vector3.Zero;
        avatar.LocalScale = data?.scale ?? Vector3.One;
        if (data is { kind: AnKind.SCENE_EFFECT })
            return;
        avatar.LocalRotation = Quaternion.Identity;
        direction = direction;
    }

    /// <summary>Where taps find the thing.</summary>
    private void initBoxCollider()
    {
        if (data is not { canBeClick: true } || boxCollider.Exists() || !root.Exists())
            return;
        boxCollider = root.GetOrAdd<BoxCollider>();
        boxCollider.Center = BodyBox.CenterOf(data.srcCid);
        boxCollider.Size = BodyBox.SizeOf(data.srcCid);
        root.Layer = LayerDefine.THINGOBJ_LAYER_INDEX;
    }

    private protected void SetTappable(bool value)
    {
        if (boxCollider.Exists())
            boxCollider.Enabled = value;
    }

    // ---- letting go

    /// <summary>Lets go of the body and all that hangs on it; the thing stays.</summary>
    [Unscripted]
    public virtual void clearRes()
    {
        hideName();
        foreach (var effect in effectList)
            effect.dispose();
        effectList.Clear();
        loadState = Loading.None;
        justShowName = false;
        if (flashEndTime != -1)
            resetFlashShader();
        if (animationListener.Exists())
            animationListener.player = null;
        animationListener = null;
        if (_attach != null)
            DelayManager.getInstance().removeDelayCall(BodyQueue, _attach);
        _bodyUrl = null;
        EffectManager.getInstance().checkDisposeEffectByPlayer(this);
        ClearKneadHead();
        if (avatar.Exists())
        {
            callLuaFun("clearRes");
            avatar.SetParent(null, keepWorld: false);
            avatar.Destroy();
        }
        avatar = null;
        _res.Release();
    }

    public virtual void dispose()
    {
        callLuaFun("dispose");
        stop();
        clearRes();
        playerLuaTable?.Release();
        playerLuaTable = null;
        if (shadowSp != null)
            PoolManager.getInstance().returnPoolObject(shadowSp);
        shadowSp = null;
        root?.Destroy();
        root = null;
    }

    // ---- view

    /// <summary>Whether the thing is on or near the screen and near enough to the own role.</summary>
    [Unscripted]
    public virtual bool isInView()
    {
        if (data is MpData { comountRoleId: not 0, kind: AnKind.USER or AnKind.PLAYER } rider && Things.Find(rider.comountRoleId) is CooperateMount mount)
            return viewState = mount.viewState;
        if (data == null || WorldView.Camera is not { } camera || !camera.Exists() || !CameraControl.Instance.camState)
            return viewState;
        return viewState = IsOnScreen(camera) && IsNearEnough();
    }

    private bool IsOnScreen(Camera camera)
    {
        var point = camera.WorldToScreen(currentShowPoint);
        var margin = ScreenMargin + data!.viewOff;
        return point.Z >= data.viewOff_z
            && point.X >= -margin && point.X <= Screen.Width + margin
            && point.Y >= -margin && point.Y <= Screen.Height + margin;
    }

    private bool IsNearEnough()
    {
        var kind = data!.kind;
        var limit = kind switch
        {
            AnKind.MONSTER => ViewDistance.Monsters,
            AnKind.USER or AnKind.PET or AnKind.ASSISTANT => ViewDistance.Players,
            _ => ViewDistance.Others,
        };
        if (limit <= 0 && kind != AnKind.MONSTER)
            return true;
        var role = Hero.Data;
        var place = currentPoint;
        float dx = place.X - role.px, dz = place.Z - role.pz;
        return (dx * dx) + (dz * dz) < limit;
    }

    // ---- the player's settings

    /// <summary>The player's settings hide the thing.</summary>
    public virtual bool checkIsShield()
    {
        if (data is not { } known)
        {
            dispose();
            return true;
        }
        if (known.isCollect)
            return false;
        switch (known.kind)
        {
            case AnKind.SCENE_EFFECT:
                return MapThings.IsEffect(known.roleId) && Setting(SettingDefine.SHIELD_SCENE_EFFECT) == 1;
            case AnKind.MONSTER:
                return !Hero.Neighbours.canShow(AnKind.MONSTER, known.roleId);
            case AnKind.USER:
                if (known is UsData player)
                    return IsPlayerShielded(player);
                Things.Remove(known.roleId);
                return true;
            case AnKind.PET or AnKind.JINGLING:
                if (known is not PetData pet || Things.Find(pet.master_id) is not UserPlayer { usData: { } owner })
                    return true;
                return (owner.roleId != Session.RoleId && Setting(SettingDefine.SHIELD_OTHER_PET) == 1) || IsPlayerShielded(owner);
            default:
                return false;
        }
    }

    private bool IsPlayerShielded(UsData player)
    {
        if (player.IsUI || player.mustShow || player.kind == AnKind.PLAYER)
            return false;
        foreach (var buff in player.buffDataList)
        {
            if (buff.never_shield == 1)
                return false;
        }
        var hidesFriends = !MapConfigData.getConfigData(Hero.Data.scene_id).is_normal_map && Setting(SettingDefine.SHIELD_FRIEND) == 1;
        return hidesFriends
            ? !Target.MayAttack(data!.roleId, false)
            : !Hero.Neighbours.canShow(AnKind.USER, player.roleId);
    }

    private static int Setting(string key) => PlayerSettings.Get(key);

    /// <summary>Shows and hides what the settings have changed.</summary>
    public void hideShield()
    {
        if (checkIsShield())
            doWhileHideShield();
        else
            checkShieldState();
    }

    [Unscripted]
    public virtual void checkShieldState()
    {
    }

    [Unscripted]
    public virtual void doWhileHideShield() => clearRes();

    /// <summary>Loads the body or lets it go, as the view has changed.</summary>
    public virtual void checkLoadRes()
    {
        var known = data!;
        if (loadState != Loading.None)
        {
            if (known.mustShow)
                viewState = true;
            else if (!(isInView() || known is AnData { IsUI: true }) || checkIsShield())
                clearRes();
            return;
        }
        if (!known.mustShow && !isInView())
        {
            _failedUrl = null;
            return;
        }
        if (!known.mustShow && checkIsShield())
        {
            // No body, but a name that can be read and tapped.
            if (justShowName || known.kind is not (AnKind.USER or AnKind.PLAYER or AnKind.MONSTER))
                return;
            justShowName = true;
            initBoxCollider();
            doLoadComplete();
            return;
        }
        if (_failedUrl == null || _retryTime <= Clock.Real || _failedUrl != getBodyUrl())
            loadBody();
    }
}
