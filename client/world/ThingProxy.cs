/*
 * Turns server messages about other things in the world, and a few script events, into calls on
 * the players and drops they concern. Once init has registered the handlers, a message goes to its
 * handler, which looks the thing up by id through Find and leaves quietly when it is not there.
 * Buff handlers change the stored list as well as the visible fighter, so both must stay in step.
 * The own role is treated apart: its moves and jumps from the server are skipped, and its attacks
 * only add targets. The fields keep just the last shake, which limits how often hits shake the
 * view.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>What the server tells of things in the world: how others walk, jump and fight, and what falls to the ground.</summary>
public sealed class ThingProxy : BaseProxy
{
    // Of 80400214.
    private const int Jump = 1;
    private const int FreeJump = 3;
    private const int Teleport = 4;

    // The last shake by a hit, in real seconds, and the skill that made it.
    private double lastShakeTime;
    private int lastSkillId;

    public override string name => "ThingProxy";

    /// <summary>
    /// Nothing here reacts before this has run. Messages are told apart by their type, script
    /// events by their name.
    /// </summary>
    public override void init()
    {
        On<Proto80400201>(activeFightPlay);
        On<Proto80400202>(onUpdateFightInfo);
        On<Proto80400105>(thingMoveHandler);
        On<Proto80400214>(rPlayerJump);
        On<Proto80400112>(onDropItem);
        On<Proto80400203>(onFightBuff);
        On<Proto80400205>(onRemoveFightBuff);
        On<Proto80400207>(onAddFightBuff);
        On("USE_SKILL_KESTAL", UseSkill);
        On("SHOW_MAP_MESH", onShowMapMesh);
        On("SHOW_MAP_ZHUDANGBOX", onShowMapZhudangBox);
        // Any payload that is not a JumpVO is ignored.
        On(EventsDefine.PLAYER_JUMP, static payload =>
        {
            if (payload is JumpVO jump)
                onPlayerJump(jump);
        });
    }

    /// <summary>
    /// Null both for an unknown id and for a thing that is no AnimalPlayer, such as a drop would be
    /// if it had another class; callers take null as nothing to do.
    /// </summary>
    private static AnimalPlayer? Find(long id) => Things.Find(id) as AnimalPlayer;

    private static bool IsOwnRole(long id) => id == Hero.Data.roleId;

    // ---- moving

    public void thingMoveHandler(Proto80400105 move)
    {
        // The own role is not moved by its echo from the server, and cars do not follow this
        // message either.
        if (IsOwnRole(move.mover_id) || Find(move.mover_id) is not { } mover || mover.data!.kind == AnKind.CAR)
            return;
        // Someone who shares a mount does not walk alone. A passenger's message is dropped, and
        // the owner's steps are handed to the mount, found by comountRoleId; if that mount is not
        // there, nothing moves.
        if (mover.data is MpData { isInComount: true, kind: AnKind.USER or AnKind.PLAYER } rider)
        {
            // Its main rider's way is the mount's.
            if (!rider.isComountOwner || Find(rider.comountRoleId) is not { } mount)
                return;
            mover = mount;
        }
        // A message without steps only turns the mover on the spot.
        if (move.step_list.Count == 0)
            mover.direction = move.toward;
        else
            mover.walking([.. move.step_list.Select(static step => new Vector3(step.pixel_x, step.pixel_y, step.pixel_z))]);
    }

    public void rPlayerJump(Proto80400214 jump)
    {
        if (IsOwnRole(jump.mover_id))
            return;
        var place = new Vector3(jump.pixel_x, jump.pixel_y, jump.pixel_z);
        // Action types other than 1, 3 and 4 fall through without effect, as does a teleport of a
        // mover that is not found.
        switch (jump.action_type)
        {
            case Jump or FreeJump:
                onPlayerJump(new JumpVO { roleId = jump.mover_id, targetPoint = place });
                break;
            case Teleport when Find(jump.mover_id) is { } mover:
                // The walk is ended before the place is set, and the scripts hear of the new place
                // last.
                mover.stopMove(true, true, true);
                mover.setPosPoint(place.X, place.Y, place.Z, true);
                Scripts.Call("setThingPos", jump.mover_id, jump.pixel_x, jump.pixel_y, jump.pixel_z);
                break;
        }
    }

    /// <summary>
    /// Both the server's jumps and the PLAYER_JUMP event end here. Only the server's path leaves
    /// out the own role, so the event can make it jump too.
    /// </summary>
    public static void onPlayerJump(JumpVO jump)
    {
        if (Find(jump.roleId) is not { } jumper)
            return;
        (jumper as RolePlayer)?.clearAction(false);
        jumper.jumpFromData(jump);
    }

    // ---- fighting

    public void activeFightPlay(Proto80400201 fight)
    {
        // The own attack must not be started a second time from the server's answer. If it is over
        // already, attacking is null and the targets are dropped.
        if (fight.fighter_id == Session.RoleId)
        {
            // The own attack plays already; now it is known whom it hits.
            Hero.Data.attacking?.targets.AddRange(fight.target_list);
            return;
        }
        if (Find(fight.fighter_id) is not { } fighter)
            return;
        // For a pet the fight state is set in its data first, because the companion is then given
        // that same state object.
        if (fighter is MountPlayer { mpData: { kind: AnKind.PET } pet } companion)
        {
            pet.curState.setState(FightConst.PLAYER_FIGHT_STATE, true);
            companion.setState(pet.curState, false);
        }
        // A fight without a skill_coord gets the zero point as its target point. The step is at
        // least 1: a skill_step of 0 becomes 1, while 3 stays 3.
        fighter.attack(new AttackVO
        {
            attacker = fight.fighter_id,
            target = fight.target_id,
            targets = [.. fight.target_list],
            targetPoint = fight.skill_coord is { } point ? new Vector3(point.pixel_x, point.pixel_y, point.pixel_z) : Vector3.Zero,
            skillData = new SkillListVO { skillID = fight.skill_id, skillLvl = fight.skill_level, attack_step = Math.Max(fight.skill_step, 1) },
        });
    }

    public void onUpdateFightInfo(Proto80400202 change)
    {
        if (change.fight_info is not { } info || Find(change.fighter_id) is not { } fighter)
            return;
        // Each kind of change reaches the fighter first; the two kinds below need something more.
        // For LUOMO the value is the row of the new model. A change of HP shakes the view only if
        // a skill of the own role caused it.
        fighter.fightUpdate(info);
        if (info.type == FightConst.LUOMO)
            ChangeModel(fighter, (int)info.value);
        else if (info.type == FightConst.HP && info.skill_id != 0 && info.attackor_id == Session.RoleId)
            ShakeByHit(info.skill_id);
    }

    /// <summary>
    /// The order matters: the new row is stored first, so that the resets and the loading that
    /// follow find it there.
    /// </summary>
    private static void ChangeModel(AnimalPlayer fighter, int row)
    {
        fighter.data!.objId = row;
        (fighter.data as MonsterData)?.resetDefaultSrc();
        fighter.resetBodyUrl();
        fighter.loadBody();
    }

    /// <summary>
    /// Shakes at most once per getShakeFreq seconds for one skill. With 0.5 and a shake at 10.0, a
    /// hit at 10.4 does nothing and one at 10.6 shakes again. Skills whose second shake type is not
    /// 0 are left out.
    /// </summary>
    private void ShakeByHit(int skillId)
    {
        var skill = BaseSkill.getBaseSkill(skillId);
        if (skill.getShakeType2(1) != 0)
            return;
        // Only one skill is remembered, so a hit by another one starts with a last time of 0 and
        // need not wait for the former skill's pause.
        if (skillId != lastSkillId)
        {
            lastSkillId = skillId;
            lastShakeTime = 0;
        }
        var now = Clock.Real;
        if (now - lastShakeTime <= skill.getShakeFreq(1))
            return;
        // The pause begins only if the shake really took place; the animator's jolt plays either
        // way.
        if (skill.Shake(1))
            lastShakeTime = now;
        if (skill.getShakeAnimator(1) is { } jolt)
            ShakeUtil.playAnimatorAction(jolt);
    }

    // ---- buffs

    public void onFightBuff(Proto80400203 message)
    {
        // A fighter without anData is passed over just like a missing one.
        if (Find(message.fighter_id) is not { anData: { } data } fighter)
            return;
        // The message carries the whole list, so the old one is replaced and not merged.
        data.buffDataList = BuffVo.sort([.. message.status_list.Select(Read)]);
        fighter.playPlayerBuffList(data.buffDataList);
        fighter.checkBlowFly();
    }

    public void onRemoveFightBuff(Proto80400205 message)
    {
        if (Find(message.fighter_id) is not { anData: { } data } fighter)
            return;
        // Gone from the data before the fighter stops showing it, so that checkBlowFly comes after
        // both.
        data.removeBuffData(message.status);
        fighter.removeOneBuff(message.status);
        fighter.checkBlowFly();
    }

    public void onAddFightBuff(Proto80400207 message)
    {
        if (message.status_detial is not { } status || Find(message.fighter_id) is not { anData: { } data } fighter)
            return;
        var buff = Read(status);
        // A buff is known by its buffId. A known one is exchanged in its place without being
        // played again; a new one is added, sorted in and played.
        var known = data.buffDataList.FindIndex(other => other.buffId == buff.buffId);
        if (known >= 0)
        {
            data.buffDataList[known] = buff;
        }
        else
        {
            data.buffDataList.Add(buff);
            // The result is not used, so this relies on the list itself being sorted.
            BuffVo.sort(data.buffDataList);
            fighter.playOneBuff(buff);
        }
        fighter.checkBlowFly();
        // A buff that forbids moving also ends a walk that is under way.
        if (!buff.canMove)
            fighter.stopMove(true);
    }

    private static BuffVo Read(ProtoStatus status)
    {
        var buff = new BuffVo();
        buff.readFromServer(status);
        return buff;
    }

    // ---- drops

    public void onDropItem(Proto80400112 drop)
    {
        var isForMe = drop.viewer_set.Contains(Session.RoleId);
        // Being in no_viewer_set hides every drop. Types 0, 1 and 10 also need the own role in
        // viewer_set; other types show without it.
        if (drop.no_viewer_set.Contains(Session.RoleId) || (drop.drop_type is 0 or 1 or 10 && !isForMe))
            return;
        // protectTime is a moment on the server's clock, or 0 for no protection. At second 100,
        // type 3 gives 101; type 2 with 5 seconds left gives 106 for somebody else's drop and 0
        // for one's own. Type 10 gets this far only if it is one's own, and so has 0.
        Newcomers.Drop(new DropItemData
        {
            kind = AnKind.DROP_ITEM,
            roleId = drop.drop_id,
            itemId = drop.item_id,
            type = drop.drop_type,
            amount = drop.amount,
            px = drop.pixel_x,
            py = drop.pixel_y,
            pz = drop.pixel_z,
            isAutoPickUp = drop.no_auto_pickup == 0,
            protectTime = drop.drop_type switch
            {
                3 or 4 => ServerClock.Seconds + 1,
                0 or 1 => 0,
                _ => isForMe ? 0 : ServerClock.Seconds + drop.left_protect_sec + 1,
            },
        });
    }

    // ---- wishes of the scripts

    private static void UseSkill(object? payload)
    {
        // Without an own role, or while it is acting, the wish is dropped and not kept for later.
        if (Session.IsActing || RolePlayer.Own is not { } role)
            return;
        role.clearAction(false);
        HookControl.getInstance().resetControlTime(CommonConfig.getTempHookTime());
        // The payload must be a whole number as text; anything else throws here, after the running
        // action was cleared.
        role.fightControl.useSkill(int.Parse(LuaText.Of(payload), NumberStyles.Integer, CultureInfo.InvariantCulture), 0, false, true);
    }

    /// <summary>
    /// The payload is not read; the switch is taken from the scripts' DataCenter table.
    /// </summary>
    public void onShowMapMesh(object? payload) => Scene3DControl.getInstance().showSceneMesh(IsOn("mapMesh"));

    /// <summary>
    /// The flag works the other way round here: when it is on, the boxes are hidden.
    /// </summary>
    public void onShowMapZhudangBox(object? payload) => Scene3DControl.getInstance().showZhudangBox(!IsOn("mapZhudangBox"));

    /// <summary>
    /// A missing table counts as off.
    /// </summary>
    private static bool IsOn(string name)
    {
        using var data = Scripts.Table("DataCenter");
        return data?.Get<bool>(name) == true;
    }
}
