/*
 * Describes a companion, whose body, mount, weapon and wings are each given by a shape number. The
 * setters of mount, weapon and wings drop the description that MpData holds, and the overridden
 * getters build it again on the next read. Unlike those of MpData, these getters hide nothing
 * while the companion swims or is transformed.
 */
using Engine;

namespace Client;

/// <summary>Something that belongs to a player and stays with him.</summary>
public interface IFollower
{
    long master_id { get; set; }

    /// <summary>A <see cref="Proto.CompanionKind"/>.</summary>
    int followType { get; }
}

/// <summary>What is known of a companion.</summary>
[Scripted]
public class PetData : MpData, IFollower
{
    public long _master_id;

    /// <summary>
    /// Fixed when the companion is made; only a derived class can answer otherwise.
    /// </summary>
    private readonly int _followType;
    private int _beast_id;
    private int _mount_shape;
    private int _weapon_shape;
    private int _wing_shape;
    private ZhanQiHanger? _bodyData;

    /// <summary>The last three are for the scripts.</summary>
    public PetData(int followType, int mountType, int weaponType, int wingType)
    {
        _followType = followType;
        showShadow = false;
    }

    public virtual long master_id
    {
        get => _master_id;
        set => _master_id = value;
    }

    public virtual int followType => _followType;

    /// <summary>1: follows the owner's pet, if he has one.</summary>
    public int followTarget { get; set; }

    /// <summary>The shape of the body.</summary>
    public virtual int beast_id
    {
        get => _beast_id;
        set
        {
            _beast_id = value;
            // Built at once and not on first reading, for 0 too. Until the first assignment there
            // is no body, and both model names are empty.
            _bodyData = new ZhanQiHanger(value, 0);
        }
    }

    public override string srcCid => _bodyData?.getModelFile() ?? "";

    public override string modelSrc => _bodyData?.getModelId() ?? "";

    /// <summary>
    /// Whoever carries a weapon stands ready to fight.
    /// </summary>
    public override bool isFightAct => weapon_shape != 0;

    public int mount_shape
    {
        get => _mount_shape;
        set
        {
            Put(ref _mount_shape, value, ref _mountsData);
            // The ride state has to follow the shape: any mount sets the bit and 0 clears it.
            curState.setState(FightConst.PLAYER_RIDE_STATE, value != 0);
        }
    }

    /// <summary>
    /// Built from mount_shape alone. Assigning the inherited mount_id merely drops the description,
    /// which then comes back with the same shape.
    /// </summary>
    public override IPlayerEqu? mountsData => _mountsData ??= Hung(mount_shape);

    public int weapon_shape
    {
        get => _weapon_shape;
        set => Put(ref _weapon_shape, value, ref _weaponData);
    }

    public override IPlayerEqu? weaponVo => _weaponData ??= Hung(weapon_shape);

    public int wing_shape
    {
        get => _wing_shape;
        set => Put(ref _wing_shape, value, ref _wingData);
    }

    public override IPlayerEqu? wingData => _wingData ??= Hung(wing_shape, WING);

    /// <summary>
    /// Companions have no career, so 0 is passed. Only wings name their kind; mount and weapon keep
    /// 0.
    /// </summary>
    private static ZhanQiHanger? Hung(int shape, int putOnType = 0) => shape == 0 ? null : new ZhanQiHanger(shape, 0) { putOnType = putOnType };
}
