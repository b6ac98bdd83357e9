using System.Numerics;
using Engine;

namespace Client;

/// <summary>An action that a flight shows from some second on.</summary>
public readonly record struct FlightActIdxObj(int actIdx, float time);

/// <summary>
/// A part of a flight: two curves over its seconds, one up and one ahead, and what the body does meanwhile. The table "flightAct" holds
/// them. All who fly it share one.
/// </summary>
public sealed class FlightActVo : ConfigRow
{
    // Curves count in tens of metres.
    private const float DISTANCE_RATE = 1000;

    // How high, and how far ahead.
    private readonly Curve vanmc;
    private readonly Curve hanmc;
    private readonly List<FlightActIdxObj> actList;
    private readonly float _nextFlightStartTime;
    private readonly bool _bNextFlight;

    public FlightActVo(int bid) : base("flightAct", bid)
    {
        id = bid;
        time = Float("time");
        _nextFlightStartTime = MathF.Min(Float("nextFlightStartTime"), time);
        _bNextFlight = Int("bNextFlight") == 1;
        canMove = Int("canMove") == 1;
        canJoyMove = Int("canJoyMove") == 1;
        noMoveSpeed = Int("noMoveSpeed") == 1;
        endIdx = Int("endIdx");
        // Of two with the same time, the later one shows.
        actList = [.. ListOf("action", i => new FlightActIdxObj(Int("action", i, "actionId"), Float("action", i, "actionStartTime"))).OrderBy(static action => action.time)];
        vanmc = CurveOf("vKeys");
        hanmc = CurveOf("hKeys");
    }

    public int id { get; }

    /// <summary>How long it lasts, in seconds.</summary>
    public float time { get; }

    /// <summary>What follows when the flight is over and the ground is still below; 0 for nothing.</summary>
    public int endIdx { get; }

    public bool canMove { get; }

    public bool canJoyMove { get; }

    public bool noMoveSpeed { get; }

    private Curve CurveOf(string key)
    {
        var keys = ListOf(key, i => new Curve.Key(Float(key, i, "time"), Float(key, i, "value"), Float(key, i, "inTangent"), Float(key, i, "outTangent")));
        if (keys.Count > 0 && keys[^1].Time < time)
            keys.Add(new Curve.Key(time, keys[^1].Value, 0, 0));
        return new Curve([.. keys]);
    }

    /// <summary>The next step of the flight may begin after so many seconds.</summary>
    public bool canFlightNext(float dt) => _bNextFlight && dt >= _nextFlightStartTime;

    /// <summary>The action after some seconds; the old one until the first begins.</summary>
    public int getShowActIdx(int oldIdx, float dt)
    {
        foreach (var action in actList)
        {
            if (action.time > dt)
                break;
            oldIdx = action.actIdx;
        }
        return oldIdx;
    }

    /// <summary>The place after some seconds, in map units.</summary>
    public Vector3 getShowPos(Vector3 startPos, float curDir, float dt)
    {
        var (sin, cos) = MathF.SinCos(curDir * MathF.PI / 180);
        var ahead = hanmc.At(dt) * DISTANCE_RATE;
        return startPos + new Vector3(ahead * cos, vanmc.At(dt) * DISTANCE_RATE, ahead * sin);
    }
}
