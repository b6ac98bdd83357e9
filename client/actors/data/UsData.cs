/*
 * Holds a player's state and works out from it what is worn and which model to load. Setting an id
 * such as weapon_id keeps the number and, through Wear, puts an EquipVO into equipList or
 * fashionList; weaponVo and clothVo look it up through Worn. The clothes then lead to srcCid and
 * modelSrc, unless a transformation decides those. Writing to a list directly changes what is worn
 * but leaves the id property as it was.
 */
using Engine;

namespace Client;

/// <summary>What is known of a player.</summary>
[Scripted]
public class UsData : MpData
{
    public int serverId;
    public string? serverPrev;
    public int pk_state;
    public int skillBuffIcon;
    public int onLine;
    public int profession;
    public string? league_name;
    public long league_id;
    public int vipLv;
    public int gender;
    public string? baseName;
    public int titleId;
    public int force;
    public int vipType;

    /// <summary>100 is enough for the great skill.</summary>
    public int angry;
    public int jumpValue;

    /// <summary>By place, as <see cref="RoleDefine"/> counts them. Fashion goes before equipment.</summary>
    [Unscripted] public Dictionary<int, EquipVO> equipList = [];
    [Unscripted] public Dictionary<int, EquipVO> fashionList = [];

    private int _weapon_id;
    private int _clothes_id;
    private int _fashion_weapon_id;
    private int _fashion_clothes_id;
    private int _wing_id;

    public int gather_state { get; set; }

    public int ascription_state { get; set; }

    /// <summary>0 gives the usual weapon of the career.</summary>
    public int weapon_id
    {
        get => _weapon_id;
        // With 0 the default is worked out once, here, so career and gender must be set before. If
        // the default is 501, weapon_id reads 501 afterwards, not 0, and equipList holds 501 under
        // place 12.
        set => Wear(equipList, RoleDefine.PART_WEAPON, _weapon_id = value == 0 ? AnUtil.getDefaultWeaponId(career, gender) : value);
    }

    public int clothes_id
    {
        get => _clothes_id;
        set => Wear(equipList, RoleDefine.PART_CLOTH, _clothes_id = value);
    }

    public int fashion_weapon_id
    {
        get => _fashion_weapon_id;
        set => Wear(fashionList, RoleDefine.PART_WEAPON, _fashion_weapon_id = value);
    }

    public int fashion_clothes_id
    {
        get => _fashion_clothes_id;
        set => Wear(fashionList, RoleDefine.PART_CLOTH, _fashion_clothes_id = value);
    }

    public int wingId
    {
        get => _wing_id;
        set => Put(ref _wing_id, value, ref _wingData);
    }

    public override IPlayerEqu? weaponVo => Worn(RoleDefine.PART_WEAPON);

    public EquipVO? clothVo => Worn(RoleDefine.PART_CLOTH);

    // Tables place these by sex, where they place other things by career.
    public override IPlayerEqu? mountsData => IsTransformed ? null : _mountsData ??= mount_id == 0 ? null : new ZhanQiHanger(mount_id, gender);

    /// <summary>
    /// Built on the first read with the gender of that moment, then kept. A transformation only
    /// hides it and leaves the kept object alone.
    /// </summary>
    public override IPlayerEqu? cloakData => IsTransformed ? null : _cloakData ??= cloakId == 0 ? null : new ZhanQiHanger(cloakId, gender);

    public override IPlayerEqu? wingData => IsTransformed ? null : _wingData ??= wingId == 0 ? null : new WingHangerData(wingId, gender) { putOnType = WING };

    public bool hasMount => mount_id != 0;

    public bool hasWing => wingId != 0;

    /// <summary>
    /// The transformation comes first, then the clothes worn, then the default for career and
    /// gender. Known matters here because ?? passes over null but not over an empty name.
    /// </summary>
    public override string srcCid => getBuffBianXing()?.bianxingFile ?? Known(clothVo?.getModelFile()) ?? AnUtil.getDefaultCId(career, gender);

    public override string modelSrc => getBuffBianXing()?.bianxingModel ?? Known(clothVo?.getModelId()) ?? AnUtil.getDefaultModelId(career, gender);

    // Clothes that no table knows have neither.
    private static string? Known(string? name) => string.IsNullOrEmpty(name) ? null : name;

    public override bool showShadow
    {
        // Swimming hides the shadow without touching the stored wish, so it comes back by itself
        // afterwards.
        get => _showShadow && !Swims;
        set => _showShadow = value;
    }

    public override int volume => CommonConfig.getPlayerVolume();

    public override string? deadSound => gender == RoleDefine.FEMALE ? "player_dead_female" : "player_dead_male";

    public override bool isFightAct => curState.getState(FightConst.PLAYER_FIGHT_STATE);

    public void setRideMount()
    {
        curState.setState(FightConst.PLAYER_RIDE_STATE, true);
        curState.setState(FightConst.MAP_FORCE_JUMP, true);
    }

    /// <summary>
    /// Id 0 must remove the entry rather than store it, since Worn takes whatever fashionList holds
    /// first: fashion weapon 900 covers weapon 501, and setting the fashion to 0 shows 501 again.
    /// </summary>
    private static void Wear(Dictionary<int, EquipVO> places, int place, int id)
    {
        if (id == 0)
            places.Remove(place);
        else
            places[place] = new EquipVO(id, 0, 0);
    }

    private EquipVO? Worn(int place) => fashionList.GetValueOrDefault(place) ?? equipList.GetValueOrDefault(place);
}
