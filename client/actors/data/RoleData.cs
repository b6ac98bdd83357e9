using Engine;
using Proto;

namespace Client;

/// <summary>What is known of the own role.</summary>
[Scripted]
public sealed class RoleData : UsData
{
    public double exp;
    public int chatScene;
    public int last_scene;
    public long collectId;

    private readonly List<long> _clearWall = [];

    public override bool canBeClick
    {
        get => false;
        set => base.canBeClick = value;
    }

    public void readFromServer(Proto80400101 msg)
    {
        kind = AnKind.PLAYER;
        roleId = msg.role_id;
        nickname = msg.name;
        career = msg.career;
        lvl = msg.level;
        gender = msg.sex;
        scene_id = msg.scene_id;
        px = msg.coord.pixel_x;
        py = msg.coord.pixel_y;
        pz = msg.coord.pixel_z;
        dir = msg.toward;
        hp = msg.blood;
        maxHp = msg.max_blood;
        mp = msg.magic;
        maxMp = msg.max_magic;
        pk_state = msg.pk_state;
        exp = msg.experience;
        spd = msg.speed;
        space_id = msg.space_id;
        fighting = (int)msg.force;
        // 0 keeps the camp that the role had.
        if (msg.camp_id != 0)
            camp_id = msg.camp_id;

        // After career and sex: the usual weapon depends on them.
        var shape = msg.shape_info;
        weapon_id = shape.weapon;
        clothes_id = shape.clothes;
        league_id = msg.league_id;
        league_name = msg.league_name;
        wingId = shape.wing;
        fairyId = shape.fairy_shape;
        mount_id = shape.mount_shape;
        faqiId = shape.mw_shape;
        spoorId = shape.spoor_shape;
        fashion_weapon_id = shape.fashion_weapon_id;
        fashion_clothes_id = shape.fashion_clothes_id;
        fashionHeadId = shape.fashion_headdress_id;
        longmaiId = shape.longmai_shape;
        jinglingId = shape.fairy_id;
        transId = msg.model_id;
        curState.setState(FightConst.PLAYER_RIDE_STATE, mount_id != 0);
        if (HasMissedNews)
        {
            curState.setState(FightConst.PLAYER_FIGHT_STATE, false);
            (buffDataList, kongjuState, bianXingState, HasMissedNews) = ([], 0, 0, false);
        }
        vipType = msg.vip_type;
        profession = msg.profession;
        Session.RoleId = msg.role_id;
    }

    /// <summary>The line was lost, and nobody has told us what ended since. When the server introduces him again it also says what still holds him.</summary>
    internal bool HasMissedNews { get; set; }

    public bool isMyEnemy(long id) => false;

    // ---- temporary walls that are open for the own role

    public void clearWall() => _clearWall.Clear();

    public void addClearWall(long wallId)
    {
        if (_clearWall.Contains(wallId))
            return;
        _clearWall.Add(wallId);
        MsgUtil.callFunc("WALL_CLEAR");
    }

    public bool isWallClear(long wallId) => _clearWall.Contains(wallId);
}
