/*
 * Holds one buff as the server reports it, joined to its row in the buff table. readFromServer
 * copies the numbers and stamps them with the local clock, from which leftTime counts down.
 * Setting buffId fetches the shared BuffConfigData that the flags, effects and sort order are read
 * from, so it must be set before any of them is asked for.
 */
using System.Globalization;
using Engine;
using Proto;

namespace Client;

/// <summary>A buff that lies on something that lives.</summary>
public sealed class BuffVo
{
    /// <summary>Who has put it there.</summary>
    public long attackor;

    // Not 0: another model than the table's, by number.
    public int value1;
    public int value2;
    public int value3;

    /// <summary>Seconds that it lasts from <see cref="s_time"/> on.</summary>
    public int lask_tick;
    public int cool_tick;
    public double s_time;
    public BuffConfigData config = null!;

    public int buffId
    {
        get => config.id;
        set => config = BuffConfigData.getBuffConfig(value);
    }

    public void readFromServer(ProtoStatus ps)
    {
        attackor = ps.attackor;
        buffId = ps.status;
        value1 = ps.value1;
        value2 = ps.value2;
        value3 = ps.value3;
        // Crossed, as the server counts them.
        lask_tick = ps.cool_tick;
        cool_tick = ps.last_tick;
        s_time = Clock.Real;
    }

    public static List<BuffVo> sort(List<BuffVo> list)
    {
        // Sorts the given list itself. Equal show_sort falls back to buffId, because List.Sort
        // does not keep the order of equal items.
        list.Sort(static (a, b) => a.show_sort != b.show_sort ? a.show_sort.CompareTo(b.show_sort) : a.buffId.CompareTo(b.buffId));
        return list;
    }

    public int never_shield => config.never_shield;

    public string effect => config.effect;

    public int kongjuSpeed => config.kongjuSpeed;

    public int show_sort => config.show_sort;

    public int effectShowEveryOne => config.effectShowEveryOne;

    public bool canMove => config.noMove == 0;

    public bool canAttack => config.noAttack == 0;

    public bool canShowHurt => config.showHurt == 1;

    public bool kongju => config.kongju == 1;

    public bool hunluan => config.hunluan == 1;

    public bool bianxing => config.bianxing == 1;

    public bool blowFly => config.blowFly == 1;

    public string bianxingFile => value1 != 0 ? value1.ToString(CultureInfo.InvariantCulture) : config.bianxingFile;

    public string bianxingModel => value2 != 0 ? value2.ToString(CultureInfo.InvariantCulture) : config.bianxingModel;

    /// <summary>
    /// With s_time 100 and lask_tick 10, a clock of 104 leaves 6 seconds; at 115 the sum is -5 and
    /// the answer 0.
    /// </summary>
    public float leftTime => (float)Math.Max(0, s_time - Clock.Real + lask_tick);
}
