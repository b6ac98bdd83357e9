/*
 * Turns the client's events about the own role into messages to the server, with init binding each
 * event to its handler. Walks, attacks and turns are reported as they happen, whereas a test move
 * only sends a goal, and the role starts walking when the answer brings the steps. Walks, jumps
 * and jump skills also update Reported, the shared record of where the server believes the role is
 * heading.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>Tells the server how the own role walks, turns, jumps and attacks.</summary>
public sealed class PlayerProxy : BaseProxy
{
    // Of 10400113.
    private const int FreeJump = 3;

    /// <summary>Where he has last told the server to be going, however he gets there.</summary>
    internal static Vector3 Reported { get; set; }

    public override string name => "PlayerProxy";

    public override void init()
    {
        On<Proto50400050>(onPlayerTestMove);
        On(EventsDefine.PLAYER_MOVE, sPlayerMove);
        On(EventsDefine.PLAYER_TEST_MOVE, sPlayerTestMove);
        On(EventsDefine.PLAYER_ATTACK, sPlayerAttack);
        On(EventsDefine.PLAYER_MAP_JUMP, sPlayerMapJump);
        On("PLAYER_JUMP_CLICK", onPlayerJumpClick);
        On("PLAYER_FLIGHT_CLICK", onPlayerFlightClick);
        On("PLAYER_FLIGHT_COMPLETE", onPlayerFlightComplete);
        On("PLAYER_CHANGE_ROT", onPlayerDirChange);
    }

    private static RolePlayer? Role => RolePlayer.Own;

    // ---- walking

    public void sPlayerMove(object? payload)
    {
        if (Session.IsActing || payload is not BlockPlayerMove { pointArr: { Count: > 0 } points })
            return;
        var report = new Proto10400109 { scene_id = Hero.Data.scene_id };
        var previous = -Vector3.One;
        foreach (var point in points)
        {
            // Cutting off the fractions can make neighbours equal: (10.2, 0, 5.9) and (10.8, 0,
            // 5.1) both give (10, 0, 5), and the second is left out.
            var whole = new Vector3((int)point.X, (int)point.Y, (int)point.Z);
            if (whole == previous)
                continue;
            previous = whole;
            // One point without ground drops the whole report: nothing is sent and Reported keeps
            // its old value.
            if (GroundAt(point) is not { } ground)
            {
                Log.Info($"getCellByPos:{point}");
                return;
            }
            report.step_list.Add(CoordOf(ground.foundPos));
            report.step_cell.Add(ground.cell.index);
        }
        if (report.step_list.Count > 0)
        {
            // Taken from the ground that was found, not from the requested point, so it matches
            // what the server receives.
            var last = report.step_list[^1];
            Reported = new Vector3(last.pixel_x, last.pixel_y, last.pixel_z);
        }
        // The direction of the last leg, from the raw points. A single point is seen from where
        // the role stands now.
        report.toward = MathUtil.getDirectionByPoint(points.Count > 1 ? points[^2] : Role?.currentPoint ?? points[^1], points[^1]);
        Send(report);
    }

    /// <summary>
    /// Sends a heading without steps, its fraction cut off; Reported stays as it was.
    /// </summary>
    public void onPlayerDirChange(object? payload) =>
        con.sendMsg(new Proto10400109 { toward = (int)UtilObject.ToFloat(payload), scene_id = Hero.Data.scene_id });

    /// <summary>Asks the server for a way, which the role then walks.</summary>
    public void sPlayerTestMove(object? payload)
    {
        if (payload is BlockPlayerMove { pointArr: [.., var goal] })
            con.sendMsg(new Proto10400050 { goal = CoordOf(goal) });
    }

    /// <summary>
    /// On an error the role is not told to walk, so whatever it was doing goes on.
    /// </summary>
    public void onPlayerTestMove(Proto50400050 answer, int error)
    {
        if (error == 0)
            Role?.walking([.. answer.steps.Select(static step => new Vector3(step.pixel_x, step.pixel_y, step.pixel_z))]);
    }

    // ---- attacking

    public void sPlayerAttack(object? payload)
    {
        if (payload is not AttackVO attack)
            return;
        var role = Hero.Data;
        // Only a jump skill carries the role to its target point; other attacks leave Reported
        // alone.
        if (attack.skillData.data.skill_type == SkillConst.SKILL_TYPE_JUMP)
            Reported = attack.targetPoint;
        Send(new Proto10400201
        {
            skill_id = attack.skillData.skillID,
            skill_step = attack.skillData.attack_step,
            angle = attack.angle,
            target_id = attack.target,
            skill_coord = CoordOf(attack.targetPoint),
            cur_coord = CoordOf(new Vector3(role.px, role.py, role.pz)),
        });
    }

    // ---- jumping and flying

    public void sPlayerMapJump(object? payload)
    {
        if (payload is Proto10400113 jump)
            SendJump(jump);
    }

    /// <summary>
    /// The count goes up only after canJump has agreed, since canJump compares that same count with
    /// the limit. The local event gets the raw target, while the server gets the ground found near
    /// it.
    /// </summary>
    public void onPlayerJumpClick(object? payload)
    {
        if (Session.IsActing || Role is not { } role || !role.fightControl.canJump())
            return;
        var target = role.getJumpTargetPoint(CommonConfig.getPlayerJumpDis());
        role.fightControl.actJumpCount();
        MsgUtil.callFunc(EventsDefine.PLAYER_JUMP, new JumpVO { roleId = role.data!.roleId, targetPoint = target });
        SendJump(JumpTo(target));
    }

    public void onPlayerFlightClick(object? payload)
    {
        if (!Session.IsActing)
            Role?.flight();
    }

    public void onPlayerFlightComplete(object? payload)
    {
        // The shown point is scaled to map units first, because the ground search and the message
        // work in those.
        if (Role is { } role)
            SendJump(JumpTo(role.currentShowPoint * Direction2D.MAP_RATE_MUL));
    }

    /// <summary>Ends on the ground next to the point, or at the point where there is none.</summary>
    private static Proto10400113 JumpTo(Vector3 point) => RolePlayer.JumpTo(GroundAt(point)?.foundPos ?? point, FreeJump);

    // ---- helpers

    private void SendJump(Proto10400113 jump)
    {
        Reported = new Vector3(jump.pixel_x, jump.pixel_y, jump.pixel_z);
        con.sendMsg(jump);
    }

    /// <summary>
    /// Walk reports and attacks pass through here and so renew Line.SentAt; turns, test moves and
    /// jumps go straight to con and do not.
    /// </summary>
    private void Send(ProtoMessage message)
    {
        con.sendMsg(message);
        Line.SentAt = Clock.Real;
    }

    private static CrossPlaneData? GroundAt(Vector3 point) => Scene3DControl.getInstance().getRoundCellByPos(point, 500, -1);

    private static ProtoCoord CoordOf(Vector3 point) => new() { pixel_x = (int)point.X, pixel_y = (int)point.Y, pixel_z = (int)point.Z };
}
