/*
 * Answers the questions of IPlayerEqu for a worn item by passing them on to the inherited config,
 * so nearly nothing is kept here. For an item on several bones there are further lists, in which
 * the entries at one index describe the same bone: its name, position, rotation and scale, once
 * for normal standing and once for fighting.
 */
using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>Something that is worn. It may hang on several bones at once, as two blades do.</summary>
public sealed class EquipVO(int id, int counts, int bind) : ToolVO(id, counts, bind), IPlayerEqu
{
    public string? getFloder() => null;

    public string? getModelFile() => config.modelFile;

    public string? getModelId() => config.model;

    public string? getModelFile2() => null;

    public string? getModelId2() => null;

    /// <summary>
    /// The career is ignored: the item hangs on the same bone for everyone.
    /// </summary>
    public string? getNormalHangPoint(int career) => config.boneNameNormal;

    public string? getFightHangPoint(int career) => config.boneNameFight;

    public bool shieldWeapon => false;

    public bool shieldMount => false;

    public bool shieldWing => false;

    public bool shieldYuanShen => false;

    public bool noJump => false;

    public bool noAngry => false;

    public List<int>? getJumpActs => null;

    /// <summary>
    /// The hanger table is keyed by text, so the id is written the same way under every system
    /// language. Null when the table has no such item.
    /// </summary>
    public List<string>? exEffectList => PlayerHangerConfig.instance.getHangerItem(id.ToString(CultureInfo.InvariantCulture))?.effects;

    public int putOnType { get; set; }

    // One entry for each bone.
    public List<string> getNormalHangPoints(int career) => config.boneNameNormals;

    public List<string> getFightHangPoints(int career) => config.boneNameFights;

    public List<Vector3> getNormalPos => config.offsetNorPos;

    public List<Vector3> getFightPos => config.offsetFightPos;

    public List<Quaternion> getNormalRot => config.offsetNorRot;

    public List<Quaternion> getFightRot => config.offsetFightRot;

    public List<Vector3> getNormalSca => config.offsetNorSca;

    public List<Vector3> getFightSca => config.offsetFightSca;
}
