/*
 * Tells where and how a pair of wings hangs on a body, from the item's id and a number that picks
 * the placement. The constructor looks up the hanger row by model name once; place, turn, scale
 * and effects are read from it later. UsData passes the gender as that number, in the parameter
 * called career.
 */
using System.Numerics;

namespace Client;

/// <summary>Wings: the table "wing" names their model, "playerHanger" says how they hang.</summary>
public sealed class WingHangerData : IPlayerEqu
{
    private readonly int _itemId;
    private readonly int career;
    private readonly PlayerHangerItem? phi;

    public WingHangerData(int itemId, int career)
    {
        _itemId = itemId;
        this.career = career;
        // _itemId must be set before this, because getModelFile reads it. Without a row phi is
        // null, and the wings sit at zero offset in scale 1, with no effects.
        phi = PlayerHangerConfig.instance.getHangerItem(getModelFile());
    }

    public string? getFloder() => null;

    public string? getModelFile() => LuaConfigUtil.getConfigString("wing", _itemId) ?? "";

    public string? getModelId() => getModelFile();

    public string? getModelFile2() => getModelFile();

    public string? getModelId2() => getModelFile();

    public string? getNormalHangPoint(int career) => CommonConfig.getWingBone();

    public string? getFightHangPoint(int career) => CommonConfig.getWingBone();

    public bool shieldWeapon => false;

    public bool shieldMount => false;

    public bool shieldWing => false;

    public bool noJump => false;

    public bool noAngry => false;

    public List<int>? getJumpActs => null;

    public List<string>? exEffectList => phi?.effects;

    public int putOnType { get; set; }

    public Vector3 localposion => phi?.getCareerPos(career) ?? Vector3.Zero;

    public Quaternion localrotion => phi?.getCareerRot(career) ?? default;

    public Vector3 localscale => phi?.getCareerSca(career) ?? Vector3.One;

    public Vector3 localUIScale => Vector3.One;
}
