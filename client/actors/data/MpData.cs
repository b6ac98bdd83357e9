/*
 * Keeps the ids of what a character wears and rides, and turns them into descriptions of models to
 * load. Assigning an id goes through Put, which forgets the old description; the next read of the
 * matching data property builds a new one through Worn. Swimming, transformation and a shared
 * mount only make those properties answer null: ids and descriptions stay, so everything is back
 * when the state ends.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Client;

/// <summary>
/// What is known of a character that wears and rides things. Each part has an id; its description is made when it is first asked
/// for, and hidden while the character swims or is transformed.
/// </summary>
[Scripted]
public class MpData : AnData
{
    // Kinds of things that are put on.
    public const int WING = 1;
    public const int FAIRY = 2;
    public const int FAQI = 3;
    public const int SPOOR = 4;
    public const int FASHIN_HEAD = 5;
    public const int LONGMAI = 6;
    public const int CLOAK = 7;
    public const int SCURRY1 = 8;
    public const int SCURRY2 = 9;
    /// <summary>
    /// The highest of the consecutive kinds above; OTHER_EFFECT lies outside that range.
    /// </summary>
    public const int PUT_ON_NUM = 9;
    public const int OTHER_EFFECT = 90;

    private const int FirstLongmaiShape = 1_100_000;

    public long pet_id;
    public long escort_id;
    public long pet_zhushou_id;

    /// <summary>Bits of <see cref="FightConst"/>: fights, jumps, swims, rides.</summary>
    public ActionState curState = new();

    // The shared mount that the character sits on; 0 for none.
    public int comountConfigId;
    public long comountRoleId;
    public long coplayerID;
    public long comountOwner;

    /// <summary>Whoever is another model wears nothing.</summary>
    public long transId;
    public bool isScurry;

    /// <summary>A ride state that the scripts force; -1 for none.</summary>
    public int forceState = -1;
    public int career;

    /// <summary>
    /// This class only clears or returns these four. Filling them is left to derived classes, as
    /// PetData does.
    /// </summary>
    private protected IPlayerEqu? _mountsData;
    private protected IPlayerEqu? _weaponData;
    private protected IPlayerEqu? _wingData;
    private protected IPlayerEqu? _cloakData;
    private IPlayerEqu? _fairyData;
    private IPlayerEqu? _faqiData;
    private IPlayerEqu? _spoorData;
    private IPlayerEqu? _fashionHeadData;
    private IPlayerEqu? _longmaiData;
    private IPlayerEqu? _scurry1Data;
    private IPlayerEqu? _scurry2Data;
    private int _mount_id;
    private int _cloakId;
    private int _fairyId;
    private int _faqiId;
    private int _spoorId;
    private int _fashionHeadId;
    private int _longmaiId;
    private int _jinglingId;
    private string _scurry1Id = "";
    private string _scurry2Id = "";

    private protected bool Swims => curState.getState(FightConst.MAP_FORCE_SWIM);

    /// <summary>
    /// Only transId counts here; a buff that transforms does not set it by itself.
    /// </summary>
    private protected bool IsTransformed => transId != 0;

    /// <summary>
    /// Hides weapon, mount, cloak, wings, fairy, faqi and fashion head. The other parts ask for
    /// Swims alone and so remain on a transformed character.
    /// </summary>
    private bool IsBare => IsTransformed || Swims;

    public virtual IPlayerEqu? weaponVo => IsBare ? null : _weaponData;

    /// <summary>
    /// On a shared mount the character's own mount is hidden as well, or he would sit on two.
    /// </summary>
    public virtual IPlayerEqu? mountsData => IsBare || isInComount ? null : _mountsData;

    public virtual IPlayerEqu? cloakData => IsBare ? null : _cloakData;

    public virtual IPlayerEqu? wingData => IsBare ? null : _wingData;

    public virtual int fairyId
    {
        get => _fairyId;
        set => Put(ref _fairyId, value, ref _fairyData);
    }

    public virtual IPlayerEqu? fairyData => IsBare ? null : Worn(ref _fairyData, fairyId, FAIRY);

    public virtual int faqiId
    {
        get => _faqiId;
        set => Put(ref _faqiId, value, ref _faqiData);
    }

    public virtual IPlayerEqu? faqiData => IsBare ? null : Worn(ref _faqiData, faqiId, FAQI);

    public virtual int spoorId
    {
        get => _spoorId;
        set => Put(ref _spoorId, value, ref _spoorData);
    }

    public virtual IPlayerEqu? spoorData => Swims ? null : Worn(ref _spoorData, spoorId, SPOOR);

    public virtual int fashionHeadId
    {
        get => _fashionHeadId;
        set => Put(ref _fashionHeadId, value, ref _fashionHeadData);
    }

    public virtual IPlayerEqu? fashionHeadData => IsBare ? null : Worn(ref _fashionHeadData, fashionHeadId, FASHIN_HEAD);

    /// <summary>The spirit that accompanies the character.</summary>
    public virtual int jinglingId
    {
        // Only the answer is 0 while swimming; the stored id survives.
        get => Swims ? 0 : _jinglingId;
        set => _jinglingId = value;
    }

    public virtual int longmaiId
    {
        get => _longmaiId;
        set => Put(ref _longmaiId, value, ref _longmaiData);
    }

    /// <summary>
    /// Shapes are numbered from FirstLongmaiShape: id 5 gives shape 1100005. 0 must stay 0, since
    /// Worn takes just that for nothing worn.
    /// </summary>
    public virtual IPlayerEqu? longmaiData => Swims ? null : Worn(ref _longmaiData, longmaiId == 0 ? 0 : longmaiId + FirstLongmaiShape, LONGMAI);

    /// <summary>
    /// Null from a script is stored as empty text, which Worn reads as nothing worn.
    /// </summary>
    [AllowNull]
    public virtual string scurry1Id
    {
        get => _scurry1Id;
        set => Put(ref _scurry1Id, value ?? "", ref _scurry1Data);
    }

    public virtual IPlayerEqu? scurry1Data => Swims ? null : Worn(ref _scurry1Data, scurry1Id, SCURRY1);

    [AllowNull]
    public virtual string scurry2Id
    {
        get => _scurry2Id;
        set => Put(ref _scurry2Id, value ?? "", ref _scurry2Data);
    }

    public virtual IPlayerEqu? scurry2Data => Swims ? null : Worn(ref _scurry2Data, scurry2Id, SCURRY2);

    public bool isInComount => comountConfigId != 0;

    /// <summary>
    /// The shared mount has one owner; a passenger has the same comountConfigId but another
    /// comountOwner.
    /// </summary>
    public bool isComountOwner => isInComount && comountOwner == roleId;

    public int mount_id
    {
        get => _mount_id;
        set => Put(ref _mount_id, value, ref _mountsData);
    }

    /// <summary>Set by its row in "cloakInfo"; reads as the shape that the row names.</summary>
    public int cloakId
    {
        get => _cloakId;
        // Reading gives the shape and not the row, so a value read here must not be assigned back.
        // 0 takes the cloak off without a look at the table.
        set => Put(ref _cloakId, value == 0 ? 0 : LuaConfigUtil.getConfigInt("cloakInfo", value, "illusion"), ref _cloakData);
    }

    /// <summary>
    /// Id and description must change together, or the old model would still be shown. Assigning
    /// the same id again also forces a new description.
    /// </summary>
    private protected static void Put<T>(ref T place, T value, ref IPlayerEqu? description)
    {
        place = value;
        description = null;
    }

    /// <summary>
    /// Through the reference the new description lands in the caller's field, so later reads return
    /// the same object. It is built with the career of that moment: a later change of career has no
    /// effect until the id is assigned again.
    /// </summary>
    private IPlayerEqu? Worn(ref IPlayerEqu? known, int shape, int putOnType) =>
        known ?? (shape == 0 ? null : known = new ZhanQiHanger(shape, career) { putOnType = putOnType });

    private IPlayerEqu? Worn(ref IPlayerEqu? known, string shape, int putOnType) =>
        known ?? (shape.Length == 0 ? null : known = new ZhanQiHanger(shape, career) { putOnType = putOnType });
}
