/*
 * Lets bar fills shrink step by step towards a goal. HandleLuaContent turns a script's table into
 * a numbered, listed ProccessBarData and starts a frame timer; each timer call runs
 * CheckProcessContent, which has Step lower the running bars and writes the result to their
 * images. Stopped bars stay listed, so changeLuaContent can wake them by number until
 * remoMathProccess takes them out. A pass that finds nothing running removes the timer, so whoever
 * wakes a bar must call starFrame again.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>A bar that drains slowly to its new value, perhaps through several layers.</summary>
public sealed class ProccessBarData(AtlasImage? image)
{
    public int flag;
    /// <summary>
    /// Taken off once per timer call, not per second: at 0.01 a full bar needs about 100 calls.
    /// </summary>
    public float speed = 0.01f;

    /// <summary>Where it stops, from 0 to 1.</summary>
    public float preNum;

    public float cur_di_num;
    public string? bgSpriteName;
    public string? bgSpriteAltasName;
    public int depth;

    /// <summary>1 while the layer that shows must empty before the next one comes.</summary>
    public int cur_is_new;

    public bool isStop;
    public bool isSingle = true;

    private readonly int _uses = image?.uses ?? 0;

    /// <summary>The picture, until its window closes: then it belongs to somebody else.</summary>
    public AtlasImage? bgSprite => image is { isPoolDispose: false } && image.uses == _uses ? image : null;
}

/// <summary>Lets the slow fill behind health bars follow. The scripts hand in one table for each bar.</summary>
[Scripted]
public sealed class ProccessBarManager
{
    private static readonly ProccessBarManager _instance = new();

    private readonly List<ProccessBarData> math_list = [];
    private int flag;
    private float delay = 0.01f;

    public static ProccessBarManager getInstance() => _instance;

    /// <summary>Starts a bar and returns its number.</summary>
    public int HandleLuaContent(LuaTable table)
    {
        try
        {
            // Reading comes before listing: a missing key or a text that is no number throws and
            // leaves no half-made bar behind. A bgSprite that is no AtlasImage becomes null, and
            // the first pass stops that bar.
            var data = new ProccessBarData(table["bgSprite"] as AtlasImage)
            {
                preNum = Number(table, "preNum"),
                bgSpriteName = Text(table, "bgSpriteName"),
                bgSpriteAltasName = Text(table, "bgSpriteAltasName"),
                depth = (int)Number(table, "depth"),
                cur_di_num = Number(table, "cur_di_num"),
                cur_is_new = (int)Number(table, "cur_is_new"),
                speed = Number(table, "speed"),
                isSingle = bool.Parse(Text(table, "isSingle")),
            };
            // One delay serves the whole manager: changeLuaContent restarts the timer with that of
            // the bar started last.
            delay = Number(table, "delay");
            data.flag = ++flag;
            addMathProccess(data.flag, data);
            starFrame(delay);
            return data.flag;
        }
        finally
        {
            table.Release();
        }
    }

    /// <summary>Gives the bar of the table's "flag" a new goal.</summary>
    public void changeLuaContent(LuaTable table)
    {
        try
        {
            var wanted = (int)Number(table, "flag");
            if (math_list.Find(known => known.flag == wanted) is not { } data)
                return;
            // The goal must be in the table, or Text throws; the keys below may be missing and
            // then keep their old values.
            data.preNum = Number(table, "preNum");
            if (table.Contains("bgSpriteName"))
                data.bgSpriteName = Text(table, "bgSpriteName");
            if (table.Contains("bgSpriteAltasName"))
                data.bgSpriteAltasName = Text(table, "bgSpriteAltasName");
            if (table.Contains("cur_di_num"))
                data.cur_di_num = Number(table, "cur_di_num");
            // A layer change still pending is left alone until Step has carried it out.
            if (table.Contains("cur_is_new") && data.cur_is_new == 0)
            {
                data.bgSprite?.setDepth(data.depth + 1);
                data.cur_is_new = (int)Number(table, "cur_is_new");
            }
            data.isStop = false;
            starFrame(delay);
        }
        finally
        {
            table.Release();
        }
    }

    public void remoMathProccess(int id)
    {
        math_list.RemoveAll(data => data.flag == id);
        if (math_list.Count == 0)
            FrameTimerManager.getInstance().removeCallback(CheckProcessContent);
    }

    [Unscripted]
    public void starFrame(float interval) => FrameTimerManager.getInstance().add("CheckProcessContent", interval, CheckProcessContent, -1);

    [Unscripted]
    public void addMathProccess(int id, ProccessBarData entry)
    {
        // A number stands in the list once at most, so a lookup by number finds one bar.
        math_list.RemoveAll(data => data.flag == id);
        math_list.Add(entry);
    }

    private void CheckProcessContent(float deltaTime)
    {
        var isRun = false;
        // Not with foreach: a script that hears of the next layer's sprite may take bars away.
        for (var i = 0; i < math_list.Count; i++)
        {
            var data = math_list[i];
            if (data.isStop)
                continue;
            if (data.bgSprite is not { } image)
            {
                data.isStop = true;
                continue;
            }
            isRun = true;
            Step(data, image);
            image.fillAmount = data.cur_di_num;
        }
        if (!isRun)
            FrameTimerManager.getInstance().removeCallback(CheckProcessContent);
    }

    /// <summary>
    /// A single bar stops at its goal, a layered one only below it. From 0.75 to 0.5 at speed
    /// 0.125, the single bar stops at the second call; the layered one falls to 0.375 at the third
    /// and is put back to 0.5 before it is drawn.
    /// </summary>
    private static void Step(ProccessBarData data, AtlasImage image)
    {
        data.cur_di_num -= data.speed;
        if (!data.isSingle && data.cur_is_new >= 1)
        {
            // At 0.25 with speed 0.25 the layer reaches 0, jumps to 1 with the new sprite, and
            // later calls drain it from there to preNum.
            if (data.cur_di_num > 0)
                return;
            (data.cur_di_num, data.cur_is_new) = (1, 0);
            image.setAltas(data.bgSpriteAltasName, data.bgSpriteName);
            image.setDepth(data.depth - 1);
        }
        else if (data.isSingle ? data.cur_di_num <= Math.Max(data.preNum, 0) : data.cur_di_num < data.preNum)
        {
            (data.cur_di_num, data.isStop) = (data.preNum, true);
        }
    }

    private static string Text(LuaTable table, string key) =>
        table.Contains(key) ? LuaText.Of(table[key]) ?? "" : throw new ArgumentException($"The bar's table lacks \"{key}\".");

    /// <summary>
    /// Invariant culture, so "0.5" reads alike under any system language. Where the caller casts to
    /// int, the fraction is cut off: "2.9" gives 2.
    /// </summary>
    private static float Number(LuaTable table, string key) => float.Parse(Text(table, key), CultureInfo.InvariantCulture);
}
