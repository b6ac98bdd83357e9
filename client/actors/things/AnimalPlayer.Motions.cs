using System.Numerics;
using Engine;

namespace Client;

/// <summary>Rushing, jumping, being blown away and flying; each is a <see cref="Motion"/>.</summary>
public partial class AnimalPlayer
{
    private const float RUSH_SPEED = 1000;

    private protected readonly RushMotion _rush;
    private protected readonly JumpMotion _jump;
    private readonly BlowMotion _blow;
    private readonly FlightMotion _flight;

    // On what has carried him since a jump onto it.
    private Seat? _seat;

    public override bool isJumping() => _jump.IsRunning;

    public override bool isFlighting() => _flight.IsRunning;

    /// <summary>Where the last rush or jump goes, or the last flight began.</summary>
    public Vector3 jumpTraget { get; private protected set; }

    public Vector3 getRushTargetPoint() => jumpTraget;

    /// <summary>Ends every one of them at once, where it would have ended.</summary>
    public virtual void cancelJumpAndRushActions()
    {
        _rush.Cancel();
        _jump.Cancel();
        _blow.Cancel();
        _flight.Cancel();
    }

    // ---- by his own will: only the own role does more, since its server does not know yet

    /// <summary>Lands at once.</summary>
    internal virtual void ComeDown() => cancelJumpAndRushActions();

    /// <summary>Somebody has put him down here.</summary>
    internal virtual void TellPlace()
    {
    }

    // ---- rushing

    /// <param name="action">-1 keeps the one that plays.</param>
    /// <param name="rushSpeed">0 for the usual.</param>
    public virtual void Rush(Vector3 targetPos, int action, bool chageDir, bool showEffect, float rushSpeed)
    {
        if (!root.Exists() || data == null)
            return;
        disableMoveState(false);
        _jump.Break();
        jumpTraget = targetPos;
        _rush.Start(targetPos, rushSpeed > 0 ? rushSpeed : RUSH_SPEED);
        // Whoever asks where it is gets the end of the rush.
        data.px = targetPos.X;
        data.py = targetPos.Y;
        data.pz = targetPos.Z;
        if (chageDir)
            faceTarget(targetPos, false);
        if (action != -1)
            Act(action);
        if (showEffect)
            EffectManager.getInstance().playActionEffect(this, "rush1", 0, 0, 0, this);
    }

    public void stopRush(float posX, float posY, float posZ)
    {
        ac.disableActionState(AnConst.STATE_RUSH);
        setPosPoint(posX, posY, posZ, true);
        OnCompleteRushing();
    }

    [Unscripted]
    public virtual void OnCompleteRushing()
    {
        if (curAction == AnConst.RUSH)
            Act(AnConst.STAND);
    }

    // ---- jumping

    /// <summary>Where to land on something that moves, for the next jump to it.</summary>
    public void setJumpOffset(int jumpFaceDir, Vector3 jumpOffsetPos, Quaternion jumpOffsetRot) => _jump.SetSeat(jumpFaceDir, jumpOffsetPos, jumpOffsetRot);

    /// <param name="action">Not used: the jump has actions of its own.</param>
    /// <param name="stillJump">It may jump again in the air.</param>
    public virtual void jumpTo(Vector3 jumpPoint, float jumpSpeed, float jumpAcc, int action, bool stillJump, bool fromJumpPoint, bool toLand, int jumpEndAct)
    {
        if (!Leap(jumpPoint, null, 0, jumpSpeed, jumpAcc, stillJump, fromJumpPoint, toLand, jumpEndAct))
            return;
        jumpTraget = jumpPoint;
        if (Vector2.Distance(new Vector2(currentPoint.X, currentPoint.Z), new Vector2(jumpPoint.X, jumpPoint.Z)) > 10)
            faceTarget(jumpPoint, false);
        tailShowSetActive(false);
        MsgUtil.callFunc("JUMP_START_JP", this);
    }

    public void jumpTo(SceneObject jumpTf, float offsetY, float jumpSpeed, float jumpAcc, int action, bool stillJump, bool fromJumpPoint, bool toLand, int jumpEndAct)
    {
        if (Leap(default, jumpTf, offsetY, jumpSpeed, jumpAcc, stillJump, fromJumpPoint, toLand, jumpEndAct))
            MsgUtil.callFunc("JUMP_START_TF", this);
    }

    private bool Leap(
        Vector3 point, SceneObject? carrier, float raise, float speed, float acceleration, bool stillJump, bool fromJumpPoint, bool toLand, int endAction)
    {
        if (data is not { isDead: false })
            return false;
        disableMoveState(false);
        ac.disableActionState(AnConst.STATE_RUSH);
        GetOff(toLand: false);
        _jump.Start(point, carrier, raise, speed, acceleration, stillJump, fromJumpPoint, toLand, endAction);
        ShowTrails();
        Act(_jump.StartAction);
        return true;
    }

    internal void ShowTrails()
    {
        var career = data is UsData player ? player.career : 1;
        addHangerEffect(PlayerEffect.JUMP_LEFT_HAND_EFFECT, $"u{career}_jump1_left");
        addHangerEffect(PlayerEffect.JUMP_RIGHT_HAND_EFFECT, $"u{career}_jump1_right");
        EffectManager.getInstance().playActionEffect(this, "u1_jump", 0, 0, 0, this);
    }

    internal void HideTrails()
    {
        removeEffect(PlayerEffect.JUMP_LEFT_HAND_EFFECT);
        removeEffect(PlayerEffect.JUMP_RIGHT_HAND_EFFECT);
    }

    /// <summary>A jump that the server tells of.</summary>
    public virtual void jumpFromData(JumpVO jvo) =>
        jumpTo(jvo.targetPoint, CommonConfig.getMapJumpSpeed(), CommonConfig.getMapJumpAcc(), -1, true, false, false, AnConst.STAND);

    /// <summary>Rides on what it has landed on.</summary>
    internal void SitOn(SceneObject carrier, Vector3 seat, Quaternion turn)
    {
        resetRoot(carrier, seat, turn, Vector3.Zero, false);
        ac.Begin(AnConst.STATE_FOLLOW, Open.Jump | Open.Action);
        setShadowState(false);
        _seat = Seat.On(carrier, this);
    }

    /// <summary>He is where he has been carried.</summary>
    private void BeCarried()
    {
        // What is about to go may lie anywhere.
        if (_seat is not { IsTaken: true, Object.ActiveInWorld: true } || data is not { } known)
            return;
        _currentShowPoint = root!.Position;
        _currentPoint = _currentShowPoint * Direction2D.MAP_RATE_MUL;
        (known.px, known.py, known.pz) = (_currentPoint.X, _currentPoint.Y, _currentPoint.Z);
    }

    /// <summary>Back into the world, there where he has been carried.</summary>
    internal void GetOff(bool toLand)
    {
        if (_seat is not { } seat)
            return;
        _seat = null;
        var sat = seat.IsTaken;
        seat.Object.Destroy();
        if (!sat)
            return;
        var place = _currentPoint;
        ac.disableActionState(AnConst.STATE_FOLLOW);
        resetRoot(null, default, default, default, true);
        setPosPoint(place.X, place.Y, place.Z, toLand);
        setShadowState(true);
    }

    /// <summary>Whoever is put elsewhere is carried no longer.</summary>
    public override void setPosPoint(float px, float py, float pz, bool toLand)
    {
        GetOff(toLand);
        base.setPosPoint(px, py, pz, toLand);
    }

    /// <summary>Where he stands when his jump to a point is cut short.</summary>
    internal virtual Vector3 LandingOf(Vector3 target) => target;

    public virtual void OnCompleteJumping()
    {
        HideTrails();
        Act(_jump.EndAction);
        MsgUtil.callFunc("JUMP_COMPLETE", this);
    }

    // ---- the shadow of somebody in the air

    public virtual void setShadowState(bool val) => Shadow?.setEnable(val);

    internal void KeepShadowOnGround()
    {
        if (Shadow is not { } shadow)
            return;
        var ground = 0f;
        var isFound = Utils.GetGroundY2(currentShowPoint, ref ground, 0.03f, 10000, 1000);
        var offset = isFound ? ground - currentShowPoint.Y : -currentShowPoint.Y;
        if (isFound)
            setPlanePos(offset);
        shadow.setLocation(0, offset);
    }

    internal void PutShadowBack()
    {
        if (Shadow is not { } shadow)
            return;
        setPlanePos(0);
        shadow.setLocation(0, 0);
        shadow.SetDimensions(MainWinDefine.DEFAULT_SHADOW_SIZE, MainWinDefine.DEFAULT_SHADOW_SIZE);
    }

    /// <summary>How far below the ground lies, for whoever rides a disc.</summary>
    private protected virtual void setPlanePos(float offsetH)
    {
    }

    // ---- being blown into the air

    /// <param name="flyHeight">In the engine's units.</param>
    public void blowFly(float flyTime, int action, float flyHeight)
    {
        if (flyTime < BlowMotion.MIN_FLY_TIME || data is not { isDead: false } || !avatar.Exists())
            return;
        _blow.Start(flyTime, flyHeight);
        if (action != -1)
            Act(action);
    }

    [Unscripted]
    public virtual void OnCompleteFly()
    {
    }

    // ---- flying

    /// <summary>Begins the next step of a flight, where the map allows it. Whoever is in the air by a jump or a blow comes down first.</summary>
    public virtual void flight()
    {
        if (!_jump.IsRunning && !_blow.IsRunning)
            _flight.Next();
    }

    public virtual void OnCompleteFlighting() => _flight.Finish();

    public override float direction
    {
        get => _currDir;
        set
        {
            base.direction = value;
            if (isFlighting())
                _flight.Turn(value);
        }
    }

    /// <summary>The stick moves the whole flight.</summary>
    internal void ShiftFlight(Vector3 way) => _flight.Shift(way);

    internal void TakeOffFrom(Vector3 point) => jumpTraget = point;
}
