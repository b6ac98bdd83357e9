using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A mount for two, a thing of its own: the main rider steers it, the other one sits behind. Both hang on its body, or on its root while
/// it has none.
/// </summary>
[Scripted]
public sealed class CooperateMount(SceneObject? p) : AnimalPlayer(p)
{
    private const int MainRider = 1;

    private bool _isEnding;

    private CooperateMountData? Mount => data as CooperateMountData;

    private static MountPlayer? Find(long id) => Things.Find(id) as MountPlayer;

    private IEnumerable<MountPlayer> Riders => new[] { Find(Mount?.mainId ?? 0), Find(Mount?.cooperId ?? 0) }.OfType<MountPlayer>();

    // ---- getting on

    /// <param name="type">1 for the main rider.</param>
    public void addRider(int type, MountPlayer mp)
    {
        if (Mount is not { } mount || mp.mpData is not { } rider)
            return;
        var seen = mp.currentPoint;
        var isNew = rider.comountRoleId != mount.roleId;
        if (isNew)
        {
            // Whoever is still in the air, or on the way, would take the mount there.
            if (type == MainRider)
                mp.ComeDown();
            else
                mp.cancelJumpAndRushActions();
            mp.GetOff(toLand: false);
            mp.stopMove(true);
        }
        // The mount comes to the own role, unless he sits down behind somebody, and to whoever comes down for it. All others come to the mount:
        // a server may keep only its place.
        var sitsBehind = type != MainRider && Find(mount.mainId)?.mpData?.comountRoleId == mount.roleId;
        if (isNew && !sitsBehind && (mp.IsOwnRole || mp.currentPoint != seen))
            setPosPoint(rider.px, rider.py, rider.pz, true);
        else
            (rider.px, rider.py, rider.pz) = (mount.px, mount.py, mount.pz);
        rider.comountConfigId = mount.objId;
        if (type == MainRider)
            mount.mainId = rider.roleId;
        else
            mount.cooperId = rider.roleId;
        rider.comountOwner = mount.mainId;
        rider.comountRoleId = mount.roleId;
        updateRiderState();
    }

    [Unscripted]
    public void updateRiderState()
    {
        if (Mount is not { } mount)
            return;
        // Whoever sits down looks ahead, and would turn it with him.
        var ahead = direction;
        if (Find(mount.mainId) is { } main)
        {
            if (mount.cooperId == 0 || !avatar.Exists())
                Seat(main, mount.hang, mount.wing_pos, mount.wing_rot, mount.wing_sca);
            else
                Seat(main, mount.hang1, mount.wing_pos1, mount.wing_rot1, mount.wing_sca1);
            main.ac.Begin(AnConst.STATE_COMOUNT_MAIN, Open.Move | Open.Stick | Open.Speed);
        }
        if (Find(mount.cooperId) is { } second)
        {
            Seat(second, mount.hang2, mount.wing_pos2, mount.wing_rot2, mount.wing_sca2);
            second.ac.Begin(AnConst.STATE_COMOUNT_PLAYER, Open.Nothing);
        }
        direction = ahead;
    }

    private void Seat(MountPlayer rider, string? bone, Vector3 place, Quaternion turn, Vector3 scale)
    {
        var body = avatar.Exists() ? avatar : null;
        var seat = body == null || string.IsNullOrEmpty(bone) ? null : ContainerUtil.findBoneTransform(body, bone);
        rider.resetRoot(seat ?? root, place, turn, scale, false);
        if (body != null)
            rider.setShadowState(false);
        rider.forceUpdate(rider.curAction, true, -1, 0, false, -1, 0);
        rider.faceToCam();
    }

    private protected override void OnBody()
    {
        updateRiderState();
    }

    // ---- getting off

    public void removeRider(long roleId)
    {
        if (roleId == 0 || Mount is not { } mount || (roleId != mount.mainId && roleId != mount.cooperId) || Find(roleId) is not { mpData: { } rider } player)
            return;
        rider.comountConfigId = 0;
        rider.comountOwner = 0;
        rider.comountRoleId = 0;
        rider.curState.setState(FightConst.PLAYER_RIDE_STATE, false);
        // Where his own data says: that is here, or already the next map's place when the mount goes with the last one.
        var isHere = (rider.px, rider.pz) == (mount.px, mount.pz);
        player.resetRoot(null, default, default, default, true);
        player.direction = direction;
        player.setShadowState(true);
        player.forceUpdate(player.curAction, true, -1, 0, false, -1, 0);
        if (roleId == mount.cooperId)
        {
            player.ac.disableActionState(AnConst.STATE_COMOUNT_PLAYER);
            mount.cooperId = 0;
            // The server has counted the way of the main rider, whom he sees a little before or behind that.
            if (isHere)
                player.TellPlace();
            return;
        }
        player.ac.disableActionState(AnConst.STATE_COMOUNT_MAIN);
        mount.mainId = 0;
        // Without him it has no way to go.
        if (!_isEnding)
            Things.Remove(mount.roleId);
    }

    public void clearRider()
    {
        if (Mount is not { } mount)
            return;
        removeRider(mount.mainId);
        removeRider(mount.cooperId);
    }

    /// <summary>The riders must not go with the body that carries them.</summary>
    public override void clearRes()
    {
        if (avatar.Exists())
        {
            foreach (var rider in Riders)
                rider.resetRoot(root, Vector3.Zero, Quaternion.Identity, Vector3.One, false);
        }
        base.clearRes();
    }

    public override void dispose()
    {
        _isEnding = true;
        clearRider();
        base.dispose();
    }

    // ---- it carries them along

    /// <summary>The own role steers by walking itself: the mount is only put where he is, and must not glide there.</summary>
    private protected override void Move(float deltaTime)
    {
        base.Move(deltaTime);
        if (Mount?.mainId != Session.RoleId || Find(Session.RoleId) is not { ac: var rider })
            return;
        var action = rider.isDoingAction(AnConst.STATE_MOVE) || rider.isDoingAction(AnConst.STATE_JOY_MOVE) ? AnConst.WALK : AnConst.STAND;
        if (action != curAction)
            Act(action);
    }

    public override void setPosPoint(float px, float py, float pz, bool toLand)
    {
        base.setPosPoint(px, py, pz, toLand);
        foreach (var rider in Riders)
        {
            if (rider.data is not { } known)
                continue;
            known.px = px;
            known.py = py;
            known.pz = pz;
        }
    }

    public override float direction
    {
        get => base.direction;
        set
        {
            base.direction = value;
            foreach (var rider in Riders)
            {
                rider.data!.dir = base.direction;
                rider.faceToCam();
            }
        }
    }
}
