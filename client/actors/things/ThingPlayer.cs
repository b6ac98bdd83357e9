using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Anything that stands in the world: joins its <see cref="ThingData"/> with a root in the scene, a body that comes and goes with the
/// view (ThingPlayer.View.cs) and a table of the scripts, which put name and health over it. <see cref="frameScript"/> runs in each
/// fixed step. <see cref="Things"/> owns all of them.
/// </summary>
[Scripted]
public partial class ThingPlayer : IAnimated
{
    private protected const float MetresOfMapUnit = 0.01f;

    private const float StepSeconds = 0.01f;
    private const float AboveGround = 0.03f;
    private const float GroundRayLength = 10000;
    private const int GroundRayStart = 1000;
    private const float NearestTarget = 5;
    private const float ShortestActionSeconds = 0.4f;
    private const float FaceCameraSeconds = 0.5f;
    private const int _turnSpeed = 7;

    private readonly TimeFrameItem.OnTick0 _step;
    private readonly Body _body;
    private SceneObject? _parent;
    private ThingData? _data;
    private protected Vector3 _currentPoint;
    private protected Vector3 _currentShowPoint;
    private protected float _currDir;

    // A turn that goes on: where to, and by how many degrees in each step.
    private bool _doFacing;
    private int _targetDir;
    private int _turnDir = 2;

    private int _curAction;
    private int _playTime;
    private int _endAction;
    private string? _endActName;
    private double actSetTime;

    private double redirTime;
    private SceneObject? headContainer;
    private BoxCollider? boxCollider;
    private AtlasImage? shadowSp;

    public double flashEndTime = -1;

    /// <summary>The scripts end the flash themselves.</summary>
    public bool isLuaFlash;
    public ShaderMemory shaderDic = [];
    private Color flashColor;
    private float flashWidth;

    /// <summary>The scripts' side of this thing.</summary>
    public LuaTable? playerLuaTable;

    /// <summary>Called whenever a body has come.</summary>
    public VoidCallback? loadBodyCompleteCallBack;

    /// <summary>Nobody shines up when he is hit.</summary>
    internal static bool HidesHits { get; set; }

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

    public void play() => FrameTimerManager.getInstance().add("frameScript", StepSeconds, _step, -1);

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

    public int curAction => _curAction;

    public AnimatorControl? animationControl { get; private protected set; }

    /// <summary>It stands in a window.</summary>
    public bool IsUI { get; set; }

    /// <summary>As the own role has last seen it here.</summary>
    public int isInSafeArea { get; set; }

    public virtual bool selected { get; set; }

    public virtual bool canBeSelected => true;

    // ---- the body comes and goes

    [Unscripted]
    public virtual string getBodyUrl()
    {
        var source = data?.srcCid ?? "";
        var folder = data is CooperateMountData mount ? mount.floder : source.Length > 0 ? PlayerHangerConfig.instance.getHangerItem(source)?.floder : null;
        return $"{(string.IsNullOrEmpty(folder) ? "/model" : folder)}/{UrlManager.fixFileSuffix(source)}";
    }

    public virtual void loadBody() => _body.Load();

    /// <summary>For bodies that need no file.</summary>
    private protected void NeedsNoFile() => _body.NeedsNoFile();

    /// <summary>The next <see cref="loadBody"/> loads again, also the same file.</summary>
    public void resetBodyUrl() => _body.Forget();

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
        _body.Resume(_curAction, _playTime);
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

    internal void initAvatarPos()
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

    private void Turn()
    {
        var step = _turnDir * _turnSpeed;
        if (MathF.Abs(Smooth.AngleBetween(_currDir, _targetDir)) <= Math.Abs(step))
        {
            direction = _targetDir;
            _doFacing = false;
            return;
        }
        direction = _currDir + step;
    }

    private protected static float Normalized(float direction)
    {
        direction %= 360;
        return direction > 180 ? direction - 360 : direction < -180 ? direction + 360 : direction;
    }

    // ---- place

    /// <summary>In map units.</summary>
    public virtual Vector3 currentPoint => _currentPoint;

    /// <summary>Where the root stands, in the engine's units.</summary>
    public virtual Vector3 currentShowPoint => _currentShowPoint;

    public virtual bool isJumping() => false;

    public virtual bool isFlighting() => false;

    /// <summary>Places the thing, in map units. On land it stands on the highest ground there.</summary>
    public virtual void setPosPoint(float px, float py, float pz, bool toLand)
    {
        _currentPoint = new Vector3(px, py, pz);
        if (_data != null)
        {
            _data.px = px;
            _data.py = py;
            _data.pz = pz;
        }
        var onGround = toLand && !isJumping() && !isFlighting();
        _currentShowPoint = _currentPoint * MetresOfMapUnit;
        _currentShowPoint.Y = onGround ? getGroundY() : _currentShowPoint.Y + AboveGround;
        if (!root.Exists())
            return;
        if (_data is MpData { comountRoleId: not 0, kind: AnKind.USER or AnKind.PLAYER } rider && Things.Find(rider.comountRoleId) is { } mount)
            mount.setPosPoint(px, py, pz, toLand);
        else
            root.LocalPosition = _currentShowPoint;
    }

    [Unscripted]
    public virtual float getGroundY() => Utils.GetGroundY(_currentPoint * MetresOfMapUnit, AboveGround, GroundRayLength, GroundRayStart);

    /// <summary>In degrees: 0 along x, 90 along z.</summary>
    public virtual float direction
    {
        get => _currDir;
        set
        {
            TurnBody(Yaw(value));
            faceToCam();
            _currDir = Normalized(value);
            if (_data != null)
                _data.dir = _currDir;
        }
    }

    private protected virtual void TurnBody(Quaternion turn)
    {
        if (avatar.Exists())
            avatar.Rotation = turn;
    }

    private protected static Quaternion Yaw(float direction) => Rotation.FromEuler(0, 90 - direction, 0);

    public virtual void faceTarget(ThingPlayer other, bool frame) => faceTarget(other.currentPoint, frame);

    /// <param name="frame">Turns step by step, not at once.</param>
    public virtual void faceTarget(Vector3 point, bool frame)
    {
        var place = currentPoint;
        if (Vector3.Distance(place, point) < NearestTarget)
            return;
        var target = MathUtil.getDirectionByXY(place.X, place.Z, point.X, point.Z);
        if (!frame)
        {
            direction = target;
            _doFacing = false;
            return;
        }
        _targetDir = target;
        _doFacing = true;
        var way = Smooth.AngleBetween(_currDir, target);
        if (way != 0)
            _turnDir = way is > 0 and < 180 ? 2 : -2;
    }

    /// <summary>Turns name and health to the camera.</summary>
    public virtual void faceToCam()
    {
        if (_data is not ({ isShowName: true } or { isShowHpBar: true }) || playerLuaTable == null)
            return;
        if (Head is { } head && WorldView.Camera is { } camera && camera.Exists())
            head.Rotation = camera.Object.Rotation;
    }

    /// <summary>What carries name and health; the scripts make it.</summary>
    internal SceneObject? Head => headContainer.Exists() ? headContainer : headContainer = playerLuaTable?.Get<SceneObject>("headContainer");

    /// <summary>Puts the root on something that moves, or back on the ground.</summary>
    public void resetRoot(SceneObject? tf, Vector3 offsetPos, Quaternion offsetRot, Vector3 offsetSca, bool isRoot)
    {
        if (!root.Exists())
            return;
        if (isRoot)
        {
            root.SetParent(_parent, keepWorld: false);
            root.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            if (_data != null)
                setPosPoint(_data.px, _data.py, _data.pz, true);
            direction = _currDir;
            return;
        }
        root.SetParent(tf, keepWorld: false);
        root.SetLocal(offsetPos, offsetRot, offsetSca == Vector3.Zero ? root.LocalScale : offsetSca);
        direction = 0;
    }

    // ---- actions

    /// <summary>Plays a clip by name, some times, and another one after it.</summary>
    public void setAction(int action, string actName, int playTime, int endAction, string? endActName)
    {
        if (animationControl == null)
            return;
        SetPlay(action, playTime, endAction, endActName);
        animationControl.setPlayerAct(action, actName);
    }

    /// <param name="playTime">How often the clip runs before <paramref name="endAction"/>; -1 for ever.</param>
    public virtual void forceUpdate(int action, bool isForce, int playTime, int endAction, bool resetAct, int actHash, float actTime)
    {
        if ((_data is { isDead: true } && action != AnConst.DEATH) || animationControl == null)
            return;
        SetPlay(action, playTime, endAction, null);
        animationControl.SetAction(action, isForce, resetAct, actHash, actTime);
    }

    /// <summary>An action without an end of its own.</summary>
    private protected void Act(int action, bool isForce = false) => forceUpdate(action, isForce, -1, 0, false, -1, 0);

    /// <summary>The action that it is in, anew.</summary>
    private protected void PlayAgain(bool isForce) => forceUpdate(_curAction, isForce, _playTime, 0, false, -1, 0);

    private void SetPlay(int action, int playTime, int endAction, string? endActName)
    {
        _curAction = action;
        _playTime = playTime;
        _endAction = endAction;
        _endActName = endActName;
        actSetTime = Clock.Real;
    }

    public void forceResetPlay(string actionName, float normalizedTime) => animationControl?.ResetPlay(actionName, normalizedTime);

    public virtual void OnAttack()
    {
    }

    public virtual void OnfukongAnimation()
    {
    }

    public virtual void OnIntoAnimation()
    {
    }

    /// <summary>A clip of the body has ended.</summary>
    public virtual void OnExitAnimation()
    {
        // It may still be the end of the last one.
        if (data == null || Clock.Real - actSetTime < ShortestActionSeconds || _playTime == -1)
            return;
        _playTime--;
        if (_playTime == 0)
            actionEnd();
    }

    public virtual void actionEnd()
    {
        if (_endActName == null)
        {
            Act(_endAction);
            return;
        }
        animationControl?.setPlayerAct(_endAction, _endActName);
        _endActName = null;
    }

    public virtual void setAniSpeed(float speed)
    {
        if (speed < 0 || _data == null || speed == _data.aniSpeed)
            return;
        _data.aniSpeed = speed;
        animationControl?.setAniSpeed(speed);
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

    // ---- the flash of a hit

    [Unscripted]
    public virtual void doFlash(Color color, float fw, float t)
    {
        if (ThingPlayer.HidesHits || !avatar.Exists() || ShaderMananger.getInstance().getShader("Custom_shouji") is not { } shader)
            return;
        flashColor = color;
        flashWidth = fw;
        EffectUitl.setShader(avatar, shaderDic, shader, 1, ShowFlash, false, null);
        flashEndTime = Clock.Real + t;

        void ShowFlash(Material material)
        {
            material.Set("_Color", Color.White);
            material.Set("_RimColor", flashColor);
            material.Set("_RimWidth", flashWidth);
        }
    }

    public void resetFlashShader()
    {
        if (isLuaFlash)
        {
            callLuaFun("resetFlashShader");
            return;
        }
        flashEndTime = -1;
        if (avatar.Exists())
            EffectUitl.setShader(avatar, shaderDic, null, 1, HideFlash, true, null);

        static void HideFlash(Material material)
        {
            material.Set("_Color", Color.White);
            material.Set("_RimColor", Color.White);
        }
    }

    // ---- shadow, names, numbers

    [Unscripted]
    public void showShadow()
    {
        if (_data is not { showShadow: true })
        {
            shadowSp?.setEnable(false);
            return;
        }
        if (shadowSp == null)
        {
            shadowSp = UICreate.createUIAtlasImage(root, "iconantlas2", "shadow", 0, 0, 2, 2);
            var flat = Rotation.FromEuler(90, 0, 0);
            shadowSp.setRot(flat.X, flat.Y, flat.Z, flat.W);
            shadowSp.setSacle(MainWinDefine.SCENE_UI_SCALE, MainWinDefine.SCENE_UI_SCALE, MainWinDefine.SCENE_UI_SCALE);
            shadowSp.setDepth(-2);
        }
        shadowSp.setEnable(true);
        shadowSp.SetDimensions(MainWinDefine.DEFAULT_SHADOW_SIZE, MainWinDefine.DEFAULT_SHADOW_SIZE);
    }

    private protected AtlasImage? Shadow => shadowSp;

    public void refreshName() => callLuaFun("showName");

    public void refreshLeagueName() => callLuaFun("showLeagueName");

    public void hideName() => callLuaFun("hideName");

    /// <summary>Shows name and health, also without a body.</summary>
    public void doLoadComplete() => callLuaFun("loadBodyComplete");

    /// <summary>A number that floats up from the thing.</summary>
    [Unscripted]
    public void addFightText(int type, double num, int attSource, ThingPlayer? attacker)
    {
        if (_data != null && attacker?.data != null)
            TextTweenDelay.getInstance().addTextTween(_data.roleId, attacker.data.roleId, currentShowPoint, attacker.currentShowPoint, type, num, attSource);
    }
}
