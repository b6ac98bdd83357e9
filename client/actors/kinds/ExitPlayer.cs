/*
 * Checks, each time the event CheckEixt is raised, whether the player's own role stands or walks
 * within reach of the portal. EnterOnce holds back a role that was there at the first check until
 * it has been seen outside. After that each check inside calls the scripts, with bShowTips true
 * only for the first call of a stay; a portal without ExitData shows an alert instead.
 */
using Engine;

namespace Client;

/// <summary>A portal to another map.</summary>
[Scripted]
public sealed class ExitPlayer : ThingPlayer
{
    private const int NoSuchMap = 107502;

    // Squared, in map units.
    private const float TRIGGER_RANGE = 10000;

    private readonly EnterOnce _entering = new();
    private bool bShowTips = true;

    public ExitPlayer(SceneObject? p) : base(p) => MsgUtil.addEventListener("CheckEixt", onCheckRolePlayerPos);

    public override void dispose()
    {
        base.dispose();
        // Must match the constructor's registration, or the event would go on calling a disposed
        // portal.
        MsgUtil.removeEventListener("CheckEixt", onCheckRolePlayerPos);
    }

    private void onCheckRolePlayerPos(object? payload)
    {
        var inside = isInExitArea();
        if (!inside)
            bShowTips = true;
        if (_entering.Check(inside))
            doTrance();
    }

    private bool isInExitArea()
    {
        if (data == null || Things.Find(Session.RoleId) is not { curAction: AnConst.STAND or AnConst.WALK })
            return false;
        var role = Hero.Data;
        float dx = data.px - role.px, dz = data.pz - role.pz;
        // Squared like the sum below: an r of 50 gives 2500, so an offset of 30 and 40 is just
        // inside. Without r the reach is 100 units.
        var reach = data is ExitData { r: > 0 } exit ? exit.r * exit.r : TRIGGER_RANGE;
        return (dx * dx) + (dz * dz) <= reach;
    }

    /// <summary>The scripts decide what it means to stand here, and to stay.</summary>
    private void doTrance()
    {
        if (data is ExitData exit)
        {
            Scripts.Call("enterExitPlayer", this, exit.targetScene, (float)exit.targetX, (float)exit.targetY, (float)exit.targetZ, bShowTips);
            bShowTips = false;
        }
        else
        {
            OperateAlert.show(LanUtil.getValue(NoSuchMap));
        }
    }
}
