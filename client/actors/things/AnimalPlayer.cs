using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Something that moves and fights: monsters, people, players, companions. Here stand its step and its walk; other ways of moving are
/// in AnimalPlayer.Motions.cs, attacks in AnimalPlayer.Attack.cs, hits and death in AnimalPlayer.Hits.cs.
/// </summary>
[Scripted]
public partial class AnimalPlayer : ThingPlayer
{
    private const float ThereAlready = 1.2f;
    private const float ShortestTurn = 0.3f;

    private static readonly Vector3 NoPoint = new(-1, -1, 0);

    // The waypoint that it has turned to.
    private Vector3 targetPoint = NoPoint;
    private bool _dirChange;

    /// <summary>Whether it stops when it arrives.</summary>
    private protected bool arriveStop = true;

    public AnimalPlayer(SceneObject? parent) : base(parent)
    {
        ac = new ActionControl(this);
        _rush = new RushMotion(this);
        _jump = new JumpMotion(this);
        _blow = new BlowMotion(this);
        _flight = new FlightMotion(this);
    }

    public ActionControl ac { get; set; }

    public AnData? anData => data as AnData;

    /// <summary>What it still has to walk, in map units, the next point first.</summary>
    public List<Vector3> walkingPath { get; set; } = [];

    public override bool selected
    {
        get => base.selected;
        set
        {
            if (value == base.selected)
                return;
            base.selected = value;
            checkSelected();
        }
    }

    public override bool canBeSelected => data is { isDead: false };

    [Unscripted]
    public void checkSelected() => callLuaFun("checkSelected");

    public override void initBody()
    {
        base.initBody();
        checkSelected();
    }

    private protected override void ShowCondition()
    {
        invalidDir();
        if (data is { isDead: true })
        {
            PlayDeadEffect(true);
            forceResetPlay("dead", 1);
        }
        if (data is { isCollect: true })
            forceUpdate(AnConst.STAND, true, 1, 0, false, -1, 0);
        if (anData is { } known)
            playPlayerBuffList(known.buffDataList);
        checkSelected();
        updateEffectPos();
    }

    public override void clearRes()
    {
        base.clearRes();
        clearEffectList();
    }

    public override void dispose()
    {
        stopMove(true);
        GetOff(toLand: true);
        if (anData is { IsUI: true } && root.Exists())
            EffectUitl.transLayer(root, 1);
        base.dispose();
    }

    // ---- each step

    private protected override void Move(float deltaTime)
    {
        EndSkillAction();
        BeCarried();
        if (_rush.IsRunning)
            _rush.Step(deltaTime);
        else if (_jump.IsRunning)
            _jump.Step(deltaTime);
        else if (_blow.IsRunning)
            _blow.Step(deltaTime);
        else if (_flight.IsRunning)
            _flight.Step(deltaTime);
        else
            animalMove(deltaTime);
    }

    // ---- walking

    /// <summary>Walks through points in map units. Ignored while something forbids moving.</summary>
    public virtual void walking(List<Vector3>? paths)
    {
        if (paths == null || !ac.getCanDoAction(AnConst.CAN_MOVE))
            return;
        if (paths.Count > 0 && IsAt(paths[^1]))
        {
            Arrive();
            return;
        }
        walkingPath = paths;
        if (paths.Count == 0)
            return;
        ac.Begin(AnConst.STATE_MOVE, Open.Move | Open.Fight | Open.Rush | Open.Jump | Open.Action | Open.Stick | Open.Speed);
        tailShowSetActive(true);
    }

    private protected bool IsAt(Vector3 point) => Vector3.Distance(currentPoint, point) < ThereAlready;

    /// <summary>One step of the walk: as far as the speed carries, over several points if they are near.</summary>
    private protected virtual void animalMove(float deltaTime)
    {
        if (anData is not { isDead: false } known)
            return;
        if (walkingPath.Count == 0)
            disableMoveState(true);
        if (!ac.isDoingAction(AnConst.STATE_MOVE))
            return;
        for (var left = (float)known.actSpeed * deltaTime; left > 0;)
        {
            if (checkArriveTarget(walkingPath, currentPoint, 0))
            {
                Arrive();
                return;
            }
            var path = walkingPath;
            var next = path[0];
            var way = next - currentPoint;
            way.Y = 0;
            var length = way.Length();
            if (curAction != AnConst.WALK && ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
                Act(AnConst.WALK);
            TurnTo(next);
            if (length >= left)
            {
                animalMoveToPoint(currentPoint + (way * left / length));
                return;
            }
            animalMoveToPoint(next);
            // A wall may have ended the walk there, a jump begun, or the scripts have sent it elsewhere.
            if (!ac.isDoingAction(AnConst.STATE_MOVE) || path != walkingPath || path.Count == 0)
                return;
            path.RemoveAt(0);
            left -= length;
            if (path.Count == 0)
            {
                Arrive();
                return;
            }
        }
    }

    private void TurnTo(Vector3 point)
    {
        if (point == targetPoint && !_dirChange)
            return;
        _dirChange = false;
        if (Vector3.Distance(currentPoint, point) > ShortestTurn)
            faceTarget(point, false);
        targetPoint = point;
    }

    private protected virtual void Arrive()
    {
        if (arriveStop)
            stopMove(true, false);
        arriveTarget();
    }

    private protected virtual void animalMoveToPoint(Vector3 t) => setPosPoint(t.X, t.Y, t.Z, true);

    /// <summary>Whether a walk may end before its last point.</summary>
    private protected virtual bool checkArriveTarget(List<Vector3> path, Vector3 checkPoint, int index) => false;

    private protected virtual void arriveTarget()
    {
    }

    /// <summary>The next step turns to its point again.</summary>
    [Unscripted]
    public void invalidDir() => _dirChange = true;

    public void stopMove(bool isNow) => stopMove(isNow, true, true);

    public void stopMove(bool isNow, bool resetStopTime) => stopMove(isNow, resetStopTime, true);

    /// <param name="isNow">Where it is, not where others have been told that it goes.</param>
    /// <param name="resetAct">It stands afterwards.</param>
    public virtual void stopMove(bool isNow, bool resetStopTime, bool resetAct)
    {
        disableMoveState(true);
        targetPoint = NoPoint;
        if (resetAct && ac.getCanDoAction(AnConst.CAN_ACTION_CHANGE))
            Act(AnConst.STAND);
        tailShowSetActive(false);
    }

    /// <param name="isCheck">The own role tells the server where it has stopped.</param>
    public virtual void disableMoveState(bool isCheck)
    {
        ac.disableActionState(AnConst.STATE_MOVE);
        // The list may be its giver's. Whoever stands comes here in each step.
        if (walkingPath.Count > 0)
            walkingPath = [];
    }

    /// <summary>The trail that a player leaves while walking.</summary>
    public virtual void tailShowSetActive(bool showEff)
    {
    }

    public override void forceUpdate(int action, bool isForce, int playTime, int endAction, bool resetAct, int actHash, float actTime)
    {
        base.forceUpdate(action, isForce, playTime, endAction, resetAct, actHash, actTime);
        if (equEffectAct != -1 && action != equEffectAct)
            EndSkillEffect();
    }
}
