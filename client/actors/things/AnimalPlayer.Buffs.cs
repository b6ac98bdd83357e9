/*
 * Turns a character's buffs into effects that hang on him, and into being blown up, frightened or
 * transformed. Buff effects share one list with the other hanging effects, such as a skill's, and
 * are told apart by type alone. addHangerEffect replaces what has the same type, and removal
 * disposes an effect before it leaves the list. checkBlowFly does not look at that list: it
 * compares the buffs in the character's data with the fear and transformation states stored there,
 * and starts or stops those two only on a difference.
 */
using Engine;

namespace Client;

/// <summary>What buffs show and do to somebody, and the effects that hang on him.</summary>
public partial class AnimalPlayer
{
    /// <summary>
    /// Added to a buff's id to form its effect type, so buff 25 hangs as type 10025; showing and
    /// removing must agree on it.
    /// </summary>
    private const int FirstBuffEffect = 10000;
    private const float BlowHeight = 1;

    private readonly List<PlayerEffect> effectList = [];

    // ---- buffs

    /// <summary>Shows these and nothing else.</summary>
    public void playPlayerBuffList(List<BuffVo> list)
    {
        clearEffectList();
        foreach (var buff in list)
            playOneBuff(buff);
    }

    public void playOneBuff(BuffVo buff)
    {
        var type = FirstBuffEffect + buff.buffId;
        // A buff that already hangs is left playing, since addHangerEffect would remove it and
        // start it afresh.
        if (buff.effect.Length == 0 || hasHangerEffect(type))
            return;
        // Unless everyone may see it, it shows only on the own role or when the own role is its
        // attackor.
        if (buff.effectShowEveryOne == 1 || IsOwnRole || buff.attackor == Session.RoleId)
            addHangerEffect(type, buff.effect);
    }

    public void removeOneBuff(int buffId) => removeEffect(FirstBuffEffect + buffId);

    /// <summary>Blows him into the air, frightens or transforms him, as his buffs say now.</summary>
    public void checkBlowFly()
    {
        if (anData is not { sky_hit: 1 } known)
            return;
        var seconds = -1f;
        BuffVo? fear = null;
        BuffVo? transform = null;
        foreach (var buff in known.buffDataList)
        {
            // Of several blows the longest counts, 2 and 3.5 seconds giving 3.5; of several fears
            // or transformations the last in the list does.
            if (buff.blowFly)
                seconds = MathF.Max(seconds, buff.leftTime);
            else if (buff.kongju)
                fear = buff;
            else if (buff.bianxing)
                transform = buff;
        }
        blowFly(seconds, AnConst.FLY_ACT, BlowHeight);

        if (fear != null && known.kongjuState == 0)
            startKongju(fear);
        else if (fear == null && known.kongjuState == 1)
            stopKongju();
        if (transform != null && known.bianXingState == 0)
            startBianXing(transform);
        else if (transform == null && known.bianXingState == 1)
            stopBianXing();
    }

    public virtual void startKongju(BuffVo buff)
    {
        if (anData is { } known)
            known.kongjuState = 1;
    }

    public virtual void stopKongju()
    {
        if (anData is { } known)
            known.kongjuState = 0;
    }

    public virtual void startBianXing(BuffVo buff) => Transform(1);

    public virtual void stopBianXing() => Transform(0);

    private void Transform(int state)
    {
        if (anData is not { } known)
            return;
        known.bianXingState = state;
        loadBody();
    }

    // ---- effects that hang on him, each kind once

    public void addHangerEffect(int type, string? name)
    {
        // The old effect goes before the checks, so a call that then returns early leaves none of
        // this type.
        removeEffect(type);
        if (name == null || getRideState() == FightConst.RIDE_STATE_SWIM || !root.Exists() || PlayerHangerConfig.instance.getHangerItem(name) is not { } item)
            return;
        if (item.hang is { Length: > 0 } and not "base" && !avatar.Exists())
            return;
        var effect = new PlayerEffect(new PlayerEffectData(name, item, type), root, avatar);
        effect.init();
        effectList.Add(effect);
        updateEffectPos();
    }

    public bool hasHangerEffect(int type) => effectList.Exists(effect => effect.data.type == type);

    [Unscripted]
    public void removeEffect(int type)
    {
        // Runs backwards so that RemoveAt shifts only entries already looked at.
        for (var i = effectList.Count - 1; i >= 0; i--)
        {
            if (effectList[i].data.type != type)
                continue;
            effectList[i].dispose();
            effectList.RemoveAt(i);
        }
    }

    private protected void clearEffectList()
    {
        foreach (var effect in effectList)
            effect.dispose();
        effectList.Clear();
    }

    private protected void updateEffectPos()
    {
        foreach (var effect in effectList)
            effect.updateState();
    }

    /// <summary>Whatever is asked, the effects of that kind go.</summary>
    public virtual void showHideEffect(int effectType, bool value) => removeEffect(effectType);
}
