using System.Numerics;

namespace Client;

/// <summary>
/// A flight along a simple path: straight up or down, a hop or a throw. The table "flightAction" holds them. One serves one flight; the
/// curves of <see cref="FlightActVo"/> are what the flight button uses, so the client itself flies none of these. In map units and seconds.
/// </summary>
public sealed class FlightVo : ConfigRow
{
    private const float NoGround = -9999999;

    private readonly int type;
    private readonly float speed;
    private readonly float accSpeed;
    private readonly float distance;
    private readonly float height;

    public FlightVo(int bid) : base("flightAction", bid)
    {
        id = bid;
        type = Int("type");
        speed = Int("speed");
        accSpeed = Int("accSpeed");
        distance = Int("distance");
        height = Int("height");
        time = Float("time");
        action = Int("action");
        endIdx = Int("endIdx");
        canMove = Int("canMove") == 1;
        canJoyMove = Int("canJoyMove") == 1;
        noMoveSpeed = Int("noMoveSpeed") == 1;
        canNextFlight = Int("bNextFlight") == 1;
    }

    public int id { get; }

    public float time { get; }

    public int action { get; }

    public int endIdx { get; }

    public bool canMove { get; }

    public bool canJoyMove { get; }

    public bool noMoveSpeed { get; }

    public bool canNextFlight { get; }

    /// <summary>At the last place that was asked for.</summary>
    public float curSpeed { get; private set; }

    /// <summary>Of a throw, in radians: steep enough to reach the height, or straight up when the speed does not suffice.</summary>
    public float paraCurveAngle => speed == 0 ? 0 : MathF.Asin(MathF.Min(MathF.Sqrt(2 * accSpeed * height) / speed, 1));

    /// <param name="curShowPoint">Where the flyer is now: the path turns with him about it.</param>
    /// <param name="startDir">In degrees, as all directions: 0 along x, 90 along z.</param>
    public Vector3 getShowPos(Vector3 startPos, Vector3 curShowPoint, float startDir, float curDir, float dt)
    {
        var (sin, cos) = MathF.SinCos(curDir * MathF.PI / 180);
        var ahead = new Vector3(cos, 0, sin);
        var start = Turn(startPos, curShowPoint, curDir - startDir);
        return type switch
        {
            1 => Straight(start, ahead, height, -accSpeed, dt),
            2 => Straight(start, ahead, -height, accSpeed, dt),
            3 => Hop(start, ahead, dt),
            4 => Throw(startPos, ahead, dt),
            _ => Vector3.Zero,
        };
    }

    private static Vector3 Turn(Vector3 point, Vector3 middle, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        var way = point - middle;
        return new Vector3(middle.X + (cos * way.X) - (sin * way.Z), point.Y, middle.Z + (sin * way.X) + (cos * way.Z));
    }

    private Vector3 Straight(Vector3 start, Vector3 ahead, float rise, float pull, float dt)
    {
        curSpeed = speed + (pull * dt);
        var way = (ahead * distance) + new Vector3(0, rise, 0);
        var length = way.Length();
        return length == 0 ? start : start + (way / length * ((speed * dt) + (pull * dt * dt / 2)));
    }

    /// <summary>One second long, and down to the ground at its end.</summary>
    private Vector3 Hop(Vector3 start, Vector3 ahead, float dt)
    {
        var end = start + (ahead * distance);
        var ground = Utils.GetGroundY3(end / Direction2D.MAP_RATE_MUL, 0.03f, 10000, 1000);
        if (ground != NoGround)
            end.Y = ground * Direction2D.MAP_RATE_MUL;
        return BezierUtils.CalculateCubicBezierPoint(dt, start, start + (ahead * distance * 0.3f) + new Vector3(0, height, 0), end);
    }

    private Vector3 Throw(Vector3 start, Vector3 ahead, float dt)
    {
        curSpeed = speed;
        var (sin, cos) = MathF.SinCos(paraCurveAngle);
        return start + (ahead * speed * dt * cos) + new Vector3(0, (speed * dt * sin) - (accSpeed * dt * dt / 2), 0);
    }
}
