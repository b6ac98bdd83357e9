using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Anything that stands in the world: joins its <see cref="ThingData"/> with a root in the scene, a body that comes and goes with the
/// view (ThingPlayer.Body.cs) and a table of the scripts, which put name and health over it. <see cref="frameScript"/> runs in each
/// fixed step. <see cref="Things"/> owns all of them.
/// </summary>
[Scripted]
public partial class ThingPlayer : IAnimated, IEffectOwner
{
    private const float FaceCameraSeconds = 0.5f;

    private readonly TimeFrameItem.OnTick0 _step;
    private readonly Body _body;
    private SceneObject? _parent;
    private ThingData? _data;
    private double redirTime;

    /// <summary>The scripts' side of this thing.</summary>
    public LuaTable? playerLuaTable;

    /// <summary>Called whenever a body has come.</summary>
    public VoidCallback? loadBodyCompleteCallBack;

    public ThingPlayer(SceneObject? parent)
    {
        _step = frameScript;
        _body = new Body(this);
        _parent = parent ?? ContainerUtil.getConainer("Thing");
        playerLuaTable = createPlayerLuaTable(getLuaTableStr());
        playerLuaTable.Invoke("setPlayer", this);
        play();
    }

    private protected virtual string getLuaTableStr() => "ThingPlayer";

    private static LuaTable? createPlayerLuaTable(string kind)
    {
        using var maker = Scripts.Table("Lua_ThingTableGen");
        using var make = maker?.Get<LuaFunction>("genPlayerTable");
        LuaTable? made = null;
        if (make != null)
            Guard.Call(() => made = make.Call<LuaTable>(kind), "genPlayerTable");
        return made;
    }

    public void play() => FrameTimerManager.getInstance().add("frameScript", FrameTimerManager.EveryStep, _step, -1);

    public void stop() => FrameTimerManager.getInstance().removeCallback(_step);

    [Unscripted]
    public void callLuaFun(string name) => playerLuaTable.Invoke(name);

    // ---- data and root

    public virtual ThingData? data
    {
        get => _data;
        set
        {
            if (value != null)
                initData(value);
        }
    }

    [Unscripted]
    public virtual void initData(ThingData value)
    {
        _data = value;
        root ??= UICreate.createSceneObject(_parent);
        root.Name = value.roleId.ToString(CultureInfo.InvariantCulture);
        setPosPoint(value.px, value.py, value.pz, true);
        direction = value.dir;
        showShadow();
        callLuaFun("initData");
    }

    /// <summary>Carries everything that belongs to the thing; named by its id, which taps read.</summary>
    public SceneObject? root { get; private protected set; }

    /// <summary>The body; null while the thing has none.</summary>
    public SceneObject? avatar => _body.Model;

    public SceneObject? parent
    {
        set => _parent = value;
    }

    public AnimatorControl? animationControl { get; private protected set; }

    /// <summary>It stands in a window.</summary>
    public bool IsUI { get; set; }

    /// <summary>As the own role has last seen it here.</summary>
    public int isInSafeArea { get; set; }

    public virtual bool selected { get; set; }

    public virtual bool canBeSelected => true;

    // ---- each step

    /// <summary>All that a thing does in a fixed step, in this order. What differs by kind is a step of its own, which the kinds fill in.</summary>
    public virtual void frameScript(float deltaTime)
    {
        if (flashEndTime != -1 && flashEndTime <= Clock.Real)
            resetFlashShader();
        if (_data != null)
            checkLoadRes();
        if (_doFacing)
            Turn();
        Move(deltaTime);
        LeaveFootprints();
        if (FacesCamera)
            faceToCam();
    }

    private protected virtual void Move(float deltaTime)
    {
    }

    private protected virtual void LeaveFootprints()
    {
    }

    /// <summary>Its name must follow the camera in each step, not only when one of them turns.</summary>
    private protected virtual bool FacesCamera => Clock.Real < redirTime;

    // ---- the body comes and goes

    /// <summary>All that happens when a body has loaded and its turn has come, in this order. What differs by kind is a step of its own, which the kinds fill in.</summary>
    internal void loadBodyComplete()
    {
        if (!root.Exists())
        {
            dispose();
            return;
        }
        ClearKneadHead();
        if (!_body.Attach())
            return;
        ChangeAnimatorController();
        ChangeKneadHead();
        initAvatarPos();
        initBoxCollider();
        initBody();
        showShadow();
        animationControl = _body.Animate();
        checkLoadBodyComplete();
        hideName();
        justShowName = false;
        _body.Resume();
        doLoadComplete();
        redirTime = Clock.Real + FaceCameraSeconds;
        _body.AddEffects();

        ShowCondition();
        Dress();
        OnBody();
    }

    public virtual void initBody()
    {
    }

    [Unscripted]
    public virtual void checkLoadBodyComplete() => loadBodyCompleteCallBack?.Invoke();

    /// <summary>Whether it lives, what buffs do to it.</summary>
    private protected virtual void ShowCondition()
    {
    }

    /// <summary>What it rides, holds and wears.</summary>
    private protected virtual void Dress()
    {
    }

    /// <summary>The last word of its kind.</summary>
    private protected virtual void OnBody()
    {
    }

    /// <summary>Lets go of the body and all that hangs on it; the thing stays.</summary>
    [Unscripted]
    public virtual void clearRes()
    {
        hideName();
        justShowName = false;
        if (flashEndTime != -1)
            resetFlashShader();
        EffectManager.getInstance().checkDisposeEffectByPlayer(this);
        ClearKneadHead();
        if (avatar.Exists())
            callLuaFun("clearRes");
        _body.Clear();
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

    // ---- what subclasses do

    /// <summary>One of the ride states in <see cref="FightConst"/>.</summary>
    public virtual int getRideState() => FightConst.RIDE_STATE_NORMAL;

    public virtual bool isMountLoaded() => false;

    public virtual void ChangeAnimatorController()
    {
    }

    public virtual void ChangeKneadHead()
    {
    }

    public virtual void ClearKneadHead()
    {
    }

    [Unscripted]
    public virtual void PlayDeadEffect(bool showRelive)
    {
    }

    [Unscripted]
    public virtual void setSwimState(bool value)
    {
    }

    [Unscripted]
    public virtual void setFlyMountState(bool value)
    {
    }
}
