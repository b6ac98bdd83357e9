/*
 * Presents a row of the "playerHanger" table as an IPlayerEqu, so that mounts, weapons and put-on
 * parts can read it like equipment. The row is looked up once, when the object is made; if there
 * is none, the shape string itself serves as file and model name and the other values fall back to
 * neutral ones.
 */
using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>Whatever hangs on a character and is no equipment: mounts, cloaks, banners, effects. The table "playerHanger" says how.</summary>
public sealed class ZhanQiHanger(string shapeStr, int career) : IPlayerEqu
{
    /// <summary>
    /// Used when there is no row and also when its actAdd is 0, which counts as not set.
    /// </summary>
    private const int DefaultActOffset = 20000;

    private readonly PlayerHangerItem? phi = PlayerHangerConfig.instance.getHangerItem(shapeStr);

    /// <summary>
    /// The invariant culture keeps the table key the same whatever the language of the system.
    /// </summary>
    public ZhanQiHanger(int shape, int career) : this(shape.ToString(CultureInfo.InvariantCulture), career)
    {
    }

    public string? getFloder() => phi?.floder;

    /// <summary>
    /// Only a missing row falls back to the shape; a row without a file name gives null, which
    /// callers turn into an empty string.
    /// </summary>
    public string? getModelFile() => phi == null ? shapeStr : phi.fileName;

    public string? getModelId() => phi == null ? shapeStr : phi.modelName;

    public string? getModelFile2() => getModelFile();

    public string? getModelId2() => getModelId();

    /// <summary>
    /// The bone is the same for every career, at rest and in a fight.
    /// </summary>
    public string? getNormalHangPoint(int career) => phi?.hang;

    public string? getFightHangPoint(int career) => phi?.hang;

    public bool shieldWeapon => false;

    public bool shieldMount => false;

    public bool shieldWing => false;

    public bool noJump => false;

    public bool noAngry => false;

    public List<int>? getJumpActs => null;

    public List<string>? exEffectList => phi?.effects;

    /// <summary>
    /// Set from outside, not read from the table; Wing compares it with MpData.WING.
    /// </summary>
    public int putOnType { get; set; }

    /// <summary>Added to a rider's actions.</summary>
    public int actOffset => phi is { actAdd: not 0 } ? phi.actAdd : DefaultActOffset;

    public int actGuOffset => phi?.act_gu ?? 0;

    public string hideShader => phi?.hideShader is { Length: > 0 } own ? own : "Custom/mesh/Custom_zuoqi_mesh_Hide";

    public float getNameOffset() => phi?.nameOffset ?? 0;

    public Vector3 getOffsetPos() => phi?.offsetPos ?? Vector3.Zero;

    /// <summary>
    /// Position, rotation and scale depend on the career given to the constructor, so an object
    /// made for one career does not suit another.
    /// </summary>
    public Vector3 localposion => phi?.getCareerPos(career) ?? Vector3.Zero;

    public Quaternion localrotion => phi?.getCareerRot(career) ?? default;

    public Vector3 localscale => phi?.getCareerSca(career) ?? Vector3.One;

    public Vector3 localUIScale => Vector3.One;
}
