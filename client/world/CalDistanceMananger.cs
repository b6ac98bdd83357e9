/*
 * Measures the distance between pairs of taps in map units and shows a disc of chosen size on the
 * own role. GameWorld switches it through startDis, which adds or removes the two circle
 * listeners, and hands it ground taps through setPos. Taps alternate by checkNum: one stores the
 * start in lp, the next reports the distance and makes ready for a new start. Results leave as
 * MsgUtil calls, and the markers live until measuring is switched off.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A tool for those who build maps: two taps on the ground tell the distance between them, a disc around the role shows a radius.</summary>
public sealed class CalDistanceMananger
{
    private static readonly CalDistanceMananger _instance = new();

    // 1 when the next tap ends a measurement.
    private int checkNum;

    // Where the measurement began.
    private Vector3 lp;

    private SceneObject? startObj;
    private SceneObject? endObj;
    private SceneObject? circleObj;

    public static CalDistanceMananger getInstance() => _instance;

    public void startDis(bool val)
    {
        // Switching either way drops a half-done measurement, so the next tap is a start.
        checkNum = 0;
        if (val)
        {
            MsgUtil.addEventListener("SHOW_CIRCLE", onShowCircle);
            MsgUtil.addEventListener("CIRCLE_CHANGE", onCircleChange);
            return;
        }
        MsgUtil.removeEventListener("SHOW_CIRCLE", onShowCircle);
        MsgUtil.removeEventListener("CIRCLE_CHANGE", onCircleChange);
        startObj?.Destroy();
        endObj?.Destroy();
        circleObj?.Destroy();
        startObj = null;
        endObj = null;
        circleObj = null;
    }

    /// <summary>A tap on the ground, in the engine's units.</summary>
    public void setPos(Vector3 t2)
    {
        var place = t2 * Direction2D.MAP_RATE_MUL;
        // The casts cut toward zero: 12.9 is told as 12 and -12.9 as -12.
        var (x, y, z) = ((int)place.X, (int)place.Y, (int)place.Z);
        var text = string.Create(CultureInfo.InvariantCulture, $"{x}, {y}, {z}");
        if (checkNum == 0)
        {
            checkNum = 1;
            lp = new Vector3(x, y, z);
            MsgUtil.callFunc("START_POINT", text);
            Mark(ref startObj, t2);
            // The end of the previous measurement is hidden, not destroyed; Mark shows it again at
            // the next end.
            if (endObj.Exists())
                endObj.Active = false;
            return;
        }
        checkNum = 0;
        MsgUtil.callFunc("END_POINT", text);
        MsgUtil.callFunc("POINT_DIS", (int)Vector3.Distance(place, lp));
        Mark(ref endObj, t2);
    }

    /// <summary>
    /// Takes the field by reference, so a cube made here stays in it and later taps just move it.
    /// </summary>
    private static void Mark(ref SceneObject? marker, Vector3 place)
    {
        if (!marker.Exists())
        {
            marker = Primitive.Create(PrimitiveKind.Cube, ContainerUtil.getConainer("Thing"));
            marker.LocalScale = new Vector3(0.2f);
        }
        marker.Active = true;
        marker.LocalPosition = place;
    }

    private void onShowCircle(object? o)
    {
        var shows = UtilObject.ToBool(LuaText.Of(o));
        // The disc hangs on the role's root and so moves with it. Without an own role none is
        // made.
        if (shows && !circleObj.Exists() && RolePlayer.Own?.root is { } role)
        {
            circleObj = Primitive.Create(PrimitiveKind.Cylinder, role);
            circleObj.LocalPosition = Vector3.UnitY;
            circleObj.LocalScale = new Vector3(1, 0.02f, 1);
        }
        if (circleObj.Exists())
            circleObj.Active = shows;
    }

    private void onCircleChange(object? o)
    {
        // Map units; the disc shows whole units of the engine.
        var diameter = UtilObject.ToInt32(LuaText.Of(o)) * 2 / 100;
        // Whole-number division drops the rest: a radius of 250 gives 250 * 2 / 100 = 5, one of 30
        // gives 0.
        if (circleObj.Exists())
            circleObj.LocalScale = new Vector3(diameter, 0.02f, diameter);
    }
}
