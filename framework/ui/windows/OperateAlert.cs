/*
 * Packs a text and its look into a MsgStruct and sends it with WIN_SHOW_HIDE to
 * OperateAlertWindow, which queues and shows it. The shorter overloads fill in defaults and end in
 * the show with six arguments, where the struct is built.
 */
using Engine;

namespace Client;

/// <summary>A line that waits for its turn on the screen.</summary>
public struct MsgStruct
{
    public string msg;
    public string? bgStyle;
    public int showpos;
    public int fontSize;
    public int addTime;
    public int applyGradient;
    public string? topColor;
    public string? bottomColor;
    public int effectStyle;
    public string? effectColor;
    /// <summary>
    /// Height between neighbours in a column; OperateAlerItem multiplies it by the message's index.
    /// </summary>
    public int space;
    public int pivot;
}

/// <summary>Shows short messages that rise, stay a moment and go.</summary>
[Scripted]
public static class OperateAlert
{
    public const int LEFT_BUTTOM_POS = 1;
    public const int BOTTOM_POS = 2;

    public static void show(string? msg) => show(msg, "get_tip");

    /// <param name="bg">A sprite behind the text, or null.</param>
    public static void show(string? msg, string? bg) => show(msg, bg, BOTTOM_POS);

    public static void show(string? msg, string? bg, int pos) => show(msg, bg, pos, "4288348053", "4279163169", "4279180818");

    public static void showReward(string? msg, string? bg, int pos) => show(msg, bg, pos);

    public static void show(string? msg, string? bg, int pos, string? topColor, string? bottomColor, string? effectColor)
    {
        var data = new MsgStruct { msg = msg ?? "", bgStyle = bg, showpos = pos, fontSize = 20, space = 45, pivot = (int)UiPivot.Center };
        // Gradient and outline are set for the left column only. At any other position the three
        // colours passed in are dropped, and those fields keep their zeros and nulls.
        if (pos == LEFT_BUTTOM_POS)
        {
            (data.applyGradient, data.topColor, data.bottomColor) = (1, topColor, bottomColor);
            (data.effectStyle, data.effectColor) = ((int)UiTextEffect.Outline8, effectColor);
            (data.space, data.pivot) = (30, (int)UiPivot.Left);
        }
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.OperateAlertWindow, WinParam.ACTION_OPEN, data));
    }
}
