/*
 * Throws the own role to another place once it stands or walks on this one. On CheckJump the
 * role's position is tested against a rectangle or circle, and _entering decides from that result
 * whether doJump runs. doJump turns the middle points and the landing into a chain of arrival
 * actions and starts the first leap. Until initData has set the data, a check does nothing.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A place that throws the own role to another one, perhaps over some between.</summary>
public sealed class JumpPlayer : ThingPlayer
{
    private const int EscortCantJump = 110638;
    private const float WarningPause = 3;

    private readonly EnterOnce _entering = new();

    // The corners of a place that is no circle.
    private Vector2[]? rectPoint;
    /// <summary>
    /// Starts one pause in the past, so that the first warning shows even with the clock at 0.
    /// </summary>
    private double lastTipTime = -WarningPause;

    public JumpPlayer(SceneObject? p) : base(p) => MsgUtil.addEventListener("CheckJump", onCheckRolePlayerPos);

    private JumpData? Jump => data as JumpData;

    public override void initData(ThingData value)
    {
        base.initData(value);
        if (value is not JumpData { rectWidth: > 0, rectHeight: > 0 } jump)
            return;
        // Reached only when both sides are above 0; otherwise rectPoint stays null and the circle
        // is tested.
        rectPoint = MathUtil.getPointRectByAngle(new Vector3(jump.px, 0, jump.pz), jump.rectAngle, jump.rectWidth, jump.rectHeight);
    }

    public override void dispose()
    {
        base.dispose();
        MsgUtil.removeEventListener("CheckJump", onCheckRolePlayerPos);
    }

    public override bool checkIsShield() => Jump is not { showBody: true };

    private void onCheckRolePlayerPos(object? payload)
    {
        // A role whose pending action is a JumpArriveAction is still inside a chain, so no new
        // throw begins there.
        if (Session.IsActingLeap || Jump is not { isMidPoint: false } jump || RolePlayer.Own is not { actionVo: not JumpArriveAction } role
            || !role.ac.getCanDoAction(AnConst.CAN_JUMP))
        {
            return;
        }
        if (_entering.Check(isInJumpArea(role, jump)))
            doJump(role, jump);
    }

    private bool isInJumpArea(ThingPlayer role, JumpData jump)
    {
        if (role.curAction is not (AnConst.STAND or AnConst.WALK))
            return false;
        var place = role.currentPoint;
        return rectPoint != null
            ? MathUtil.isPointInRect(place, rectPoint[0], rectPoint[1], rectPoint[2], rectPoint[3])
            : Vector2.DistanceSquared(new Vector2(place.X, place.Z), new Vector2(jump.px, jump.pz)) <= jump.radius * jump.radius;
    }

    private void doJump(RolePlayer role, JumpData jump)
    {
        if (role.mpData is { escort_id: not 0 })
        {
            var now = Clock.Real;
            if (now - lastTipTime < WarningPause)
                return;
            lastTipTime = now;
            OperateAlert.show(LanUtil.getValue(EscortCantJump));
            return;
        }
        var landing = new Vector3(jump.targetX, jump.targetY, jump.targetZ);
        if (jump.actingId > 0 && Scripts.Ask<bool>("c_actingJumpCheck", jump.actingId, (int)jump.roleId, landing, null))
            return;
        // From the last jump back to the second; the first one begins now.
        ArriveActionVo chain = new JumpPointDoneAction(null);
        // With middle points A and B and landing C, the loop wraps C (i = 2), then B (i = 1): the
        // leap to A carries B, which carries C. Without middle points the loop does not run and
        // the only leap goes to the landing.
        List<Vector3> stops = [.. jump.midPoints, landing];
        for (var i = stops.Count - 1; i > 0; i--)
            chain = new JumpArriveAction(stops[i], i, chain, true, i < stops.Count - 1, 0);
        role.roleJumpTo(stops[0], 0, -1, chain, true, CommonConfig.getMapJumpSpeed(), CommonConfig.getMapJumpAcc(), true);
    }
}
