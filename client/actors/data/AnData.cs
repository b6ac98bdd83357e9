using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What is known of something that lives.</summary>
[Scripted]
public class AnData : ThingData
{
    /// <summary>The attack that it plays.</summary>
    public AttackVO? attacking;

    /// <summary>Its death is announced: nobody attacks it any more.</summary>
    public bool isSetDead;

    // 1 while transformed, and while in fear.
    public int bianXingState;
    public int kongjuState;

    public long hp;
    public long maxHp;
    public long mp;
    public long maxMp;
    public int attack;
    public int defence;
    public int hit;
    public int dodge;
    public int crit;
    public int toughness;
    public int critAdd;
    public int damageBonus;
    public int damageReduction;
    public int pkValue;
    public int charm;
    public int fighting;

    /// <summary>It stands in a window, not in the world.</summary>
    public bool IsUI;
    public int killValue;

    private int _lvl;

    /// <summary>Scripts may clear it with nil.</summary>
    [AllowNull]
    public List<BuffVo> buffDataList
    {
        get;
        set => field = value ?? [];
    } = [];

    public virtual int lvl
    {
        get => _lvl;
        set => _lvl = value;
    }

    /// <summary>1: a buff can throw it into the air.</summary>
    public virtual int sky_hit => 1;

    public virtual int life_num => 0;

    /// <summary>The blow that kills it throws it back.</summary>
    public virtual bool repelled => false;

    public virtual bool hurt => true;

    /// <summary>It turns to whom it attacks.</summary>
    public virtual bool faceTarget => true;

    /// <summary>It stands ready to fight.</summary>
    public virtual bool isFightAct => false;

    /// <summary>Map units a second.</summary>
    public virtual double actSpeed => spd;

    public int reliveSec { get; set; }

    public string otherName { get; set; } = "";

    public int otherLvl { get; set; }

    public override string nameColor
    {
        get
        {
            if (kind == AnKind.NPC)
                return "[FFFF00]";
            if (roleId == Session.RoleId)
                return "[FFFFFF]";
            var isEnemy = camp_id != 0 ? camp_id != Hero.Data.camp_id : kind == AnKind.MONSTER;
            return isEnemy ? "[FF0000]" : "[FFFFFF]";
        }
    }

    public override bool isDead
    {
        get
        {
            if (hp > 0)
                return false;
            // Reading it ends the announcement, and scripts count on that.
            isSetDead = false;
            return true;
        }
    }

    public override bool canBeAttacked =>
        kind is AnKind.MONSTER or AnKind.USER && hp >= 1 && !isSetDead && Scene3DControl.getInstance().isInSafeArea(new Vector3(px, py, pz)) == 0;

    // ---- buffs

    public BuffVo? findBuffVo(int id) => buffDataList.Find(buff => buff.buffId == id);

    public void removeBuffData(int id) => buffDataList.RemoveAll(buff => buff.buffId == id);

    /// <summary>The first buff that confuses it.</summary>
    public BuffVo? getBuffHunLuan() => First(static buff => buff.hunluan);

    /// <summary>The first buff that frightens it.</summary>
    public BuffVo? getBuffKongJu() => First(static buff => buff.kongju);

    /// <summary>The first buff that transforms it.</summary>
    public BuffVo? getBuffBianXing() => First(static buff => buff.bianxing);

    /// <param name="type"><see cref="AnConst.CAN_MOVE"/> or <see cref="AnConst.CAN_FIGHT"/>; buffs forbid nothing else.</param>
    public bool getBuffCanDo(int type) => type switch
    {
        AnConst.CAN_MOVE => First(static buff => !buff.canMove) == null,
        AnConst.CAN_FIGHT => First(static buff => !buff.canAttack) == null,
        _ => true,
    };

    private BuffVo? First(Predicate<BuffVo> fits) => buffDataList.Count == 0 ? null : buffDataList.Find(fits);
}
