/*
 * Sorts keys by time and blends the two around the asked time with a cubic Hermite polynomial.
 */
namespace Engine;

/// <summary>A curve through keys, smooth by their slopes, flat outside.</summary>
public sealed class Curve(params Curve.Key[] keys)
{
    public readonly record struct Key(float Time, float Value, float InSlope = 0, float OutSlope = 0);

    public IReadOnlyList<Key> Keys { get; } = keys.OrderBy(key => key.Time).ToArray();

    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (var i = 1; i < Keys.Count; i++)
        {
            // Of keys at the same time the last one counts, so span below is never zero.
            if (time >= Keys[i].Time)
                continue;
            var (from, to) = (Keys[i - 1], Keys[i]);
            var span = to.Time - from.Time;
            var t = (time - from.Time) / span;
            var (t2, t3) = (t * t, t * t * t);
            // Slopes are per unit of time, hence the span. Keys (0, 0) and (2, 10) with flat
            // slopes give 5 at time 1.
            return (((2 * t3) - (3 * t2) + 1) * from.Value)
                + ((t3 - (2 * t2) + t) * span * from.OutSlope)
                + (((3 * t2) - (2 * t3)) * to.Value)
                + ((t3 - t2) * span * to.InSlope);
        }
        return Keys[^1].Value;
    }
}
