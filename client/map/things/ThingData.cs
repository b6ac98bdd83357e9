using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// What is known of a thing in the world: who and where it is, and what its body needs to be loaded and shown. Plain data and the
/// rules of its kind; the body itself is a <see cref="ThingPlayer"/>. Places are in map units, hundredths of the engine's.
/// </summary>
[Scripted]
public class ThingData
{
    public long roleId;

    /// <summary>The row of the thing's table.</summary>
    public int objId;
    public int colorId;

    /// <summary>Pixels beyond the edge of the screen at which it still counts as seen, and how near to the camera it may be.</summary>
    public float viewOff;
    public float viewOff_z;

    public float px;
    public float py;
    public float pz;
    public int space_id;
    public int fight_state;
    public float aniSpeed = 1;

    /// <summary>It turns to the player who talks to it.</summary>
    public bool talkFaceTarget = true;

    public int spd;

    /// <summary>In degrees from -180 to 180: 0 along x, 90 along z.</summary>
    public float dir;
    public int _cid;

    /// <summary>0 for none.</summary>
    public int camp_id;
    public long sub_id;

    /// <summary>It shows also where the player's settings would hide it.</summary>
    public bool mustShow;

    /// <summary>Its body does not wait in the queue of new bodies.</summary>
    public bool noDelay;

    private protected bool _isShowName = true;
    private protected bool _isShowHpBar;
    private protected bool _showShadow = true;
    private protected string? _nickname;
    private protected int _scene_id;
    private bool _canBeClick = true;
    private int _kind;
    private string? _category;

    public virtual bool showShadow
    {
        get => _showShadow;
        set => _showShadow = value;
    }

    public virtual bool canBeClick
    {
        get => _canBeClick;
        set => _canBeClick = value;
    }

    public virtual bool isShowName
    {
        get => _isShowName && IsInterfaceShown;
        set => _isShowName = value;
    }

    public virtual bool isShowHpBar
    {
        get => _isShowHpBar;
        set => _isShowHpBar = value;
    }

    /// <summary>One of <see cref="AnKind"/>.</summary>
    public virtual int kind
    {
        get => _kind;
        set => _kind = value;
    }

    public virtual bool canBeAttacked => true;

    public virtual string nickname
    {
        get => _nickname ?? "";
        set => _nickname = value;
    }

    /// <summary>The file of the body.</summary>
    public virtual string srcCid => "";

    /// <summary>The model in that file.</summary>
    public virtual string modelSrc => "";

    public virtual string defaultSrcCid => "";

    public virtual string defaultModelSrc => "";

    public virtual Vector3 scale => Vector3.One;

    /// <summary>Angles in degrees.</summary>
    public virtual Vector3 rot => Vector3.Zero;

    public virtual bool isDead => false;

    /// <summary>How far its body reaches around its place.</summary>
    public virtual int volume => 1;

    /// <summary>It is gathered, not fought.</summary>
    public virtual bool isCollect => false;

    public virtual string nameColor => "[FFFFFF]";

    public virtual string? deadSound => null;

    /// <summary>By the first letter of the body's file, unless the scripts have said it.</summary>
    public virtual string category
    {
        get => _category ??= srcCid is ['6' or '7', ..] ? "mounts" : "monster";
        set => _category = value;
    }

    public int cid
    {
        get => _cid;
        set => _cid = value;
    }

    public int scene_id
    {
        get => _scene_id;
        set => _scene_id = value;
    }

    private protected static bool IsInterfaceShown => WorldView.HasInterface;
}
