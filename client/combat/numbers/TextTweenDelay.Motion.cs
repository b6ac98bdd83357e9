/*
 * Chooses and starts the motion of a number whose row is already built. beginTween picks one of
 * three motions; each draws fresh deviations, places the number, hands its path to TweenUtil and
 * closes with End, which has the number sent back through returnNumberSprite. The deviations live
 * in one shared array, so DrawDeviations must run before Start, Arc or Deviation read it. The
 * limits are zero until setRangle fills them, and until then nothing deviates.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// How combat numbers move: the usual ones pop up and fly an arc to their right, special ones to the left from a height of their
/// own, those on others just rise.
/// </summary>
public sealed partial class TextTweenDelay
{
    private const float NormalScale = 0.015f;
    private const float ArcWidth = 2.5f;

    // Seconds and scales, which the scripts may tune.
    public float maxTime = 0.05f;
    public float minTime = 0.15f;
    public float multiple = 0.033f;
    public float maxTime_end = 0.25f;
    public float minTime_end = 0.45f;
    public float multiple_end = 0.0165f;
    public float peak_end = 2;

    // Limits, lowest and highest in turn, between which each motion's deviations are drawn.
    private readonly float[] rangeArr1 = new float[18];
    private readonly float[] rangeArr2 = new float[12];
    private readonly float[] rangeArr3 = new float[18];
    /// <summary>
    /// Three vectors in a row: entries 0 to 2 shift the start, 3 to 5 the bend of an arc or the end
    /// of a rise, 6 to 8 the end of an arc.
    /// </summary>
    private readonly float[] rangeValues = new float[9];
    private bool isRange = true;

    public void setRangle(int type, LuaTable tab)
    {
        var limits = type switch
        {
            1 => rangeArr1,
            2 => rangeArr2,
            3 => rangeArr3,
            _ => [],
        };
        for (var i = 0; i < limits.Length; i++)
        {
            // Lua counts from 1. A missing entry leaves the old limit as it is, and one that is no
            // number becomes 0.
            if (tab[i + 1] is { } value)
                limits[i] = float.TryParse(LuaText.Of(value), CultureInfo.InvariantCulture, out var number) ? number : 0;
        }
    }

    public void setIsRange(bool isRange)
    {
        this.isRange = isRange;
        // DrawDeviations leaves the array alone from now on, so the last draw would stay in force
        // if it were not cleared.
        if (!isRange)
            Array.Clear(rangeValues);
    }

    private void DrawDeviations(float[] limits)
    {
        if (!isRange)
            return;
        // Each pair gives one value: limits -0.2 and 0.4 with a random 0.5 give 0.1. The 12 limits
        // of the rising motion fill just six values, which is all that it reads.
        for (var i = 0; i < limits.Length / 2; i++)
            rangeValues[i] = limits[i * 2] + ((limits[(i * 2) + 1] - limits[i * 2]) * Random.Shared.NextSingle());
    }

    private Vector3 Deviation(int first) => new(rangeValues[first], rangeValues[first + 1], rangeValues[first + 2]);

    /// <param name="effectType">-1: on others; 100 and more: special; else the usual, the higher the number the higher up.</param>
    public void beginTween(Vector3 point, NumberSprite numImg, int effectType)
    {
        // Apart from deviations, motion 1 starts 3.95 above the point and motion 7 starts 5.15
        // above it, while 103 takes its height from entry 3 of the settings.
        if (effectType == InjuredMotion)
            buildEffectTypeInjured(numImg, point, 4.5f);
        else if (effectType >= 100)
            buildEffectTypeSpecialOffset(numImg, point, effectType);
        else
            buildEffectType(numImg, point, (effectType * 0.2f) + 3.75f);
        // From here on the number counts towards the limit, turns with the camera and can be
        // returned.
        numberSpriteDic.Add(numImg);
    }

    private void buildEffectType(NumberSprite numImg, Vector3 point, float offset)
    {
        DrawDeviations(rangeArr1);
        Start(numImg, point + (Vector3.UnitY * offset), NormalScale);
        // The last two arguments are delay and time. With the defaults the number grows at once
        // within 0.05 seconds, then shrinks after a delay of 0.05 within 0.15; the second swelling
        // is much weaker.
        Scale(numImg, multiple, 0, maxTime);
        Scale(numImg, NormalScale, maxTime, minTime);
        Scale(numImg, multiple_end, minTime, maxTime_end);
        Scale(numImg, NormalScale, maxTime_end, minTime_end);
        Arc(numImg, point + (Vector3.UnitY * offset), ArcWidth, peak_end);
    }

    private void buildEffectTypeSpecialOffset(NumberSprite numImg, Vector3 point, int effectType)
    {
        DrawDeviations(rangeArr3);
        var heights = textDefine.spriteSpecialOffset;
        // A kind without a height in the settings starts level with the point.
        var height = effectType % 100 < heights.Count ? heights[effectType % 100] : 0;
        Start(numImg, point + (Vector3.UnitY * height), NormalScale);
        Scale(numImg, 0.018f, 0, 0.45f);
        Scale(numImg, NormalScale, 0.05f, 0.15f);
        Scale(numImg, 0.018f, 0.15f, 0.25f);
        Scale(numImg, NormalScale, 0.15f, 0.45f);
        Arc(numImg, point + (Vector3.UnitY * height), -ArcWidth, 2);
    }

    private void buildEffectTypeInjured(NumberSprite numImg, Vector3 point, float offset)
    {
        DrawDeviations(rangeArr2);
        // Starts at 4.2 and rises to 4.5, deviations aside.
        Start(numImg, point + new Vector3(0, offset - 0.3f, 0), 0.01f);
        var target = point + (Vector3.UnitY * offset) + Deviation(3);
        TweenUtil.getInstance().addTransTween(numImg.mainContent, minTime_end, 0, target);
        End(numImg, minTime_end);
    }

    private void Start(NumberSprite numImg, Vector3 place, float scale)
    {
        place += Deviation(0);
        numImg.setLocation(place.X, place.Y, place.Z);
        numImg.setSacle(scale, scale, scale);
    }

    private static void Scale(NumberSprite numImg, float scale, float delay, float time) =>
        TweenUtil.getInstance().addTween(numImg.mainContent, time, delay, null, null, new Vector3(scale));

    private void Arc(NumberSprite numImg, Vector3 from, float width, float peak)
    {
        // The number's own right: it faces the camera.
        var angle = -numImg.mainContent!.Euler.Y * MathF.PI / 180;
        // At a yaw of 0 the number flies 2.5 along x, at 90 degrees 2.5 against z; a negative
        // width sends it left. The start's deviation is not part of the place passed in, so it
        // does not shift the target.
        var target = from + new Vector3(MathF.Cos(angle) * width, 0, MathF.Sin(angle) * width) + Deviation(6);
        var bend = Deviation(3) + (Vector3.UnitY * peak);
        TweenUtil.getInstance().addShootTween(numImg.mainContent, minTime_end, minTime, bend, target, null, null);
        // Leaves room for the flight, which by default waits 0.15 seconds and lasts 0.45. The
        // extra half second has to cover that wait, so minTime should stay below it.
        End(numImg, minTime_end + 0.5f);
    }

    /// <summary>An empty step: when it is over, the number goes back.</summary>
    private static void End(NumberSprite numImg, float delay)
    {
        TweenUtil.getInstance().addTween(numImg.mainContent, 0, delay, null, null, null);
        TweenUtil.getInstance().addNumberSprite(numImg);
    }
}
