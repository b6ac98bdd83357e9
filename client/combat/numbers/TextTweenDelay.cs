/*
 * Queues requests for combat numbers and shows them step by step, so that a busy fight does not
 * build them all in one frame. addTextTween only stores a request; OnFrame takes requests out,
 * drops those whose people have gone and passes the others to addFightText, which gets a sprite,
 * fills its row and starts its motion. A shown number sits in numberSpriteDic until
 * returnNumberSprite moves it to numberSpritePool. Queued numbers show only after
 * TextTweenDefine.InitConfig has read a limit, which is 0 before.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// The numbers that rise from characters in a fight. They wait in a queue, few are shown in one step, and never more than the
/// settings allow. How they move stands in TextTweenDelay.Motion.cs.
/// </summary>
public sealed partial class TextTweenDelay
{
    private const int InjuredMotion = -1;

    private static readonly TextTweenDelay _instance = new();

    private readonly Queue<TextTweenData> textTweenDataList = [];
    private readonly HashSet<NumberSprite> numberSpriteDic = [];
    private readonly Stack<NumberSprite> numberSpritePool = [];

    /// <summary>Shown in one step at most.</summary>
    public int checkTextCount = 1;

    /// <summary>Seconds that a step may spend on them, when it shows several.</summary>
    public float maxCheckTime = 0.01f;

    /// <summary>New ones are refused.</summary>
    public bool isForceHide;

    public int textDepth = 100;

    private readonly record struct TextTweenData(long showId, long attackerId, int type, double num, int attSource, Vector3 showPos, Vector3 attackPos);

    /// <summary>
    /// Asked for anew at each use, because the instance is replaced when the scripts end.
    /// </summary>
    private static TextTweenDefine textDefine => TextTweenDefine.getInstance();

    public static TextTweenDelay getInstance() => _instance;

    /// <param name="sid">Whose number it is, 0 for nobody's; it is dropped when he has gone.</param>
    /// <param name="aid">Who struck, likewise.</param>
    public void addTextTween(long sid, long aid, Vector3 showPos, Vector3 attackPos, int type, double num, int attSource)
    {
        if (!isForceHide)
            textTweenDataList.Enqueue(new TextTweenData(sid, aid, type, num, attSource, showPos, attackPos));
    }

    public bool isMaxCount() => numberSpriteDic.Count >= textDefine.spriteMaxNubmer;

    public void OnFrame()
    {
        // Motions go first, so numbers that end in this frame can free their places before the
        // limit is checked.
        TweenUtil.getInstance().OnFrame();
        var end = Clock.Real + maxCheckTime;
        // A checkTextCount of 0 or less still works as 1.
        for (var left = Math.Max(checkTextCount, 1); left > 0 && textTweenDataList.TryDequeue(out var data);)
        {
            // The request is already off the queue, so at the limit it is dropped, not kept for
            // later.
            if (isMaxCount())
                return;
            if (HasGone(data.showId) || HasGone(data.attackerId))
            {
                // With a count below 2 a dropped request uses up the step; with a higher one it is
                // passed over and does not count.
                if (checkTextCount < 2)
                    return;
                continue;
            }
            left--;
            addFightText(data.type, data.num, data.attSource, data.attackPos, data.showPos);
            // Looked at only after a number has been shown, so one gets through however short the
            // time is.
            if (Clock.Real >= end)
                return;
        }
    }

    /// <summary>Whether somebody still stands in the world.</summary>
    internal static Predicate<long> IsThere { get; set; } = static _ => true;

    private static bool HasGone(long id) => id != 0 && !IsThere(id);

    // ---- building one

    public void addFightText(int type, double num, int attSource, Vector3 attackPos, Vector3 showPos)
    {
        // A direct call passes by the queue, and with it the limit and the check for people who
        // have gone.
        var number = getNumberSprite(ContainerUtil.getConainer("Thing"));
        (number.name, number.depth) = ("num", textDepth);
        // Rounds down, so -120.5 becomes -121 and is drawn as 121.
        var whole = Math.Floor(num);
        var motion = textDefine.getNumType.Contains(type)
            ? AskScripts(number, type, whole, attSource)
            : Compose(number, type, num, whole, attSource);
        // Depth and pictures must be in place by now, because the sprites are made here and take
        // both over.
        number.buildNums();
        beginTween(showPos, number, motion);
    }

    private static int AskScripts(NumberSprite number, int type, double whole, int attSource)
    {
        // Stays 0, a usual motion at height 3.75, when the function is missing or gives no answer;
        // the row is then empty.
        var motion = 0;
        using var function = Scripts.Function("getNumType");
        Guard.Call(Ask, "getNumType");
        return motion;

        void Ask()
        {
            // Only the scripts get the amount clamped to an int; the digits are drawn from the
            // full one.
            using var answer = function?.Call<LuaTable>(type, (int)Math.Clamp(whole, int.MinValue, int.MaxValue), attSource);
            if (answer == null)
                return;
            // The order of these steps is the order of the pictures from left to right.
            if (answer.Get<bool>("addSpecial"))
                number.addSpecial(attSource);
            if (answer.Get<bool>("addPre"))
                number.addPreType(attSource);
            if (answer.Get<bool>("addAdd"))
                number.addAdd(attSource);
            if (answer.Get<bool>("addCut"))
                number.addCut(attSource);
            if (answer.Get<bool>("addNum"))
                number.addNum(attSource, type, Math.Abs(whole));
            motion = answer.Get<int>("tweenType");
        }
    }

    private static int Compose(NumberSprite number, int type, double num, double whole, int attSource)
    {
        // Type 2 with -120.5 from CRIT_SOURCE gives the leading word and 121 without a sign, in
        // motion 100. Type 1 with the same amount from OTHER_SOURCE gives the cut sign and 121, in
        // the rising motion.
        var hit = HitKind.Of(type, attSource);
        switch (hit.WordIn(attSource))
        {
            case HitWord.Lead:
                number.addPreType(attSource);
                break;
            case HitWord.Special:
                number.addSpecial(attSource);
                break;
        }
        var isInjury = type == HitKind.Small || attSource == TextTweenDefine.OTHER_SOURCE;
        // An exact 0 shows at most its word, while 0.4 shows the digit 0 without a sign.
        if (num != 0)
        {
            if (whole > 0)
                number.addAdd(attSource);
            else if (whole < 0 && isInjury)
                number.addCut(attSource);
            number.addNum(attSource, type, Math.Abs(whole));
        }
        return isInjury ? InjuredMotion : hit.Motion;
    }

    // ---- used ones

    public NumberSprite getNumberSprite(SceneObject? parent)
    {
        if (!numberSpritePool.TryPop(out var used))
            return new NumberSprite(parent);
        // Also makes a new row if the old one was destroyed while it lay in the pool.
        used.checkCreateSceneObject(parent);
        return used;
    }

    public void returnNumberSprite(NumberSprite? numberSpt)
    {
        // Remove lets a number go back only once. A second call, or one for a number that is not
        // being shown, does nothing, so the pool cannot hold the same one twice.
        if (numberSpt == null || !numberSpriteDic.Remove(numberSpt))
            return;
        numberSpt.returnPoolObject();
        numberSpritePool.Push(numberSpt);
    }

    /// <summary>The camera has turned.</summary>
    public void updateFaceCam()
    {
        foreach (var number in numberSpriteDic)
            number.faceCam();
    }

    public void stopAll()
    {
        textTweenDataList.Clear();
        stopEffect();
    }

    /// <summary>Only numbers: motions of the scripts go on, whose windows may be opening to tell why the game has ended.</summary>
    public void stopEffect()
    {
        // Walks a copy, since returnNumberSprite takes numbers out of the set.
        foreach (var number in numberSpriteDic.ToArray())
        {
            TweenUtil.getInstance().stop(number.mainContent);
            returnNumberSprite(number);
        }
    }

    /// <summary>
    /// Unlike stopAll, which keeps the sprites for reuse, this destroys them, pooled ones included;
    /// later requests build new ones.
    /// </summary>
    public void dispose()
    {
        textTweenDataList.Clear();
        destroyEffect();
    }

    public void destroyEffect()
    {
        // A number's own dispose touches neither collection, so both can be walked directly and
        // cleared afterwards.
        foreach (var number in numberSpriteDic.Concat(numberSpritePool))
            number.dispose();
        numberSpriteDic.Clear();
        numberSpritePool.Clear();
    }
}
