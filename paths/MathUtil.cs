/*
 * Calculations without state, so calls need no order. Points in space lie on the ground with x and
 * z, and a Vector2 carries z in its Y. A direction passes through a chain: two points give radians
 * by Atan2, these become degrees, and the degrees are cut to a whole number. The other methods
 * compare points, meet a line with a plane, or build, test and turn shapes on the ground. The
 * walking code leans on the squared distance, isSamePoint and getLineCrossPlane.
 */
using System.Numerics;

namespace Paths;

/// <summary>Geometry on the ground plane. Directions are whole degrees from -180 to 180, counted from +x towards +z.</summary>
public static class MathUtil
{
    public const float PRECISION = 1e-5f;
    /// <summary>
    /// Degrees in one radian; a factor for going from radians to degrees.
    /// </summary>
    public static readonly double ONE_RADIANS = 180 / Math.PI;

    /// <summary>
    /// The opposite factor, radians in one degree, as a float for MathF.
    /// </summary>
    private const float Radians = 0.017453292f;

    public static double getRadiansByPoint(Vector2 p1, Vector2 p2) => getRadiansByXY(p1.X, p1.Y, p2.X, p2.Y);

    public static double getRadiansByXY(float x1, float y1, float x2, float y2) => Math.Atan2(y2 - y1, x2 - x1);

    public static double getAngle(double radians) => radians * ONE_RADIANS;

    /// <summary>
    /// The cast cuts towards zero and does not round: 59.9 gives 59 and -59.9 gives -59, so
    /// everything between -1 and 1 degree becomes 0.
    /// </summary>
    public static int getDirectionByRadians(double radians) => (int)getAngle(radians);

    public static int getDirectionByXY(float x1, float y1, float x2, float y2) => getDirectionByRadians(getRadiansByXY(x1, y1, x2, y2));

    public static int getDirectionByPoint(Vector3 p1, Vector3 p2) => getDirectionByXY(p1.X, p1.Z, p2.X, p2.Z);

    public static double getDistanceByTwoPoint(Vector2 p1, Vector2 p2) => Vector2.Distance(p1, p2);

    public static double getDistanceByTwoPoint(float ax, float ay, float bx, float by) => MathF.Sqrt(getDistanceSqrt(ax, ay, bx, by));

    /// <summary>The squared distance, whatever its name says.</summary>
    public static float getDistanceSqrt(float ax, float ay, float bx, float by) => ((ax - bx) * (ax - bx)) + ((ay - by) * (ay - by));

    public static float dotVector2(Vector2 p1, Vector2 p2) => Vector2.Dot(p1, p2);

    public static bool equalsVector2(float fx, float fy, float sx, float sy, float epsilon) =>
        MathF.Abs(fx - sx) < epsilon && MathF.Abs(fy - sy) < epsilon;

    public static bool equalsVector2(Vector2 p1, Vector2 p2, float epsilon) => equalsVector2(p1.X, p1.Y, p2.X, p2.Y, epsilon);

    public static bool equalsVector3(Vector3 p1, Vector3 p2, float epsilon) =>
        MathF.Abs(p1.X - p2.X) < epsilon && MathF.Abs(p1.Y - p2.Y) < epsilon && MathF.Abs(p1.Z - p2.Z) < epsilon;

    /// <summary>The three differences together stay below epsilon.</summary>
    public static bool isSamePoint(Vector3 p1, Vector3 p2, float epsilon)
    {
        // Stricter than equalsVector3 with the same epsilon: differences of 0.0005 on each axis
        // add up to 0.0015, which is not the same point at 0.001.
        var difference = Vector3.Abs(p1 - p2);
        return difference.X + difference.Y + difference.Z < epsilon;
    }

    /// <summary>One step towards the target, the shorter way round. The result lies near the target and may leave -180 to 180.</summary>
    public static int getAngleApproach(int startAn, int targetAn, int interval)
    {
        // Moves the start by full turns until the target is at most half a turn away. From 170 to
        // -170 the start becomes -190, and a step of 15 then gives -175.
        while (Math.Abs(targetAn - startAn) > 180)
            startAn += startAn < targetAn ? 360 : -360;
        // Max and Min stop the step at the target, so it can't overshoot; this needs an interval
        // that is not negative.
        return startAn > targetAn ? Math.Max(startAn - interval, targetAn) : Math.Min(startAn + interval, targetAn);
    }

    /// <summary>The direction of the segment turned by 90° from +x towards +z.</summary>
    public static Vector3 getLineNormal(Vector3 p1, Vector3 p2)
    {
        // With z negated, sine and cosine give (-dz, dx) at unit length without a division, so two
        // equal points yield +z and not NaN.
        var angle = Math.Atan2(-(p2.Z - p1.Z), p2.X - p1.X);
        return new Vector3((float)Math.Sin(angle), 0, (float)Math.Cos(angle));
    }

    /// <param name="dirCheck">True also takes a crossing behind the start.</param>
    public static bool getLineCrossPlane(Vector3 lineStart, Vector3 lineDir, Vector3 planeNormal, Vector3 planePoint, ref Vector3 outPos, bool dirCheck)
    {
        // Counted in lengths of lineDir, which need not be a unit vector; below 0 the plane lies
        // behind the start.
        var distance = (Vector3.Dot(planeNormal, planePoint) - Vector3.Dot(planeNormal, lineStart)) / Vector3.Dot(planeNormal, lineDir);
        // Written as a negation so that NaN, from a start in a plane parallel to the line, is
        // refused too. outPos then keeps its old value.
        if (!(distance >= 0) && !dirCheck)
            return false;
        outPos = lineStart + (lineDir * distance);
        return true;
    }

    public static Vector2[] getPointRectByAngle(Vector3 center, float angle, float width, float height) =>
        getPointRectByRadian(center, angle * Math.PI / 180, width, height);

    /// <summary>The corners of a rectangle whose height lies along the direction, in order around it.</summary>
    public static Vector2[] getPointRectByRadian(Vector3 center, double radian, float width, float height)
    {
        var along = new Vector2((float)Math.Cos(radian), (float)Math.Sin(radian));
        // Half the width, at a right angle to the direction. For angle 0, width 2 and height 4
        // around the origin, the corners are (-2,-1), (-2,1), (2,1) and (2,-1).
        var across = new Vector2(along.Y, -along.X) * (width / 2);
        var back = new Vector2(center.X, center.Z) - (along * (height / 2));
        return [back + across, back - across, back - across + (along * height), back + across + (along * height)];
    }

    /// <summary>Inside the four corners, given in order; edges count.</summary>
    public static bool isPointInRect(Vector3 mover, Vector2 pointA, Vector2 pointB, Vector2 pointC, Vector2 pointD)
    {
        // Opposite sides run in opposite directions, so a point between them has the same sign for
        // both, whichever way round the corners go. In the rectangle from -2 to 2 by -1 to 1, the
        // point (3,0) gives -10 and 2, and is outside.
        return Cross(pointA, pointB) * Cross(pointC, pointD) >= 0 && Cross(pointB, pointC) * Cross(pointD, pointA) >= 0;

        float Cross(Vector2 from, Vector2 to) =>
            ((to.X - from.X) * (mover.Z - from.Y)) - ((to.Y - from.Y) * (mover.X - from.X));
    }

    /// <summary>
    /// Turns around the origin point by shifting it to zero and back: (12,10) around (10,10) by 90°
    /// comes to about (10,12).
    /// </summary>
    public static Vector2 getRotatePos(float originX, float originZ, float posX, float posZ, float angle) =>
        getRotatePos(posX - originX, posZ - originZ, angle) + new Vector2(originX, originZ);

    public static Vector2 getRotatePos(float posX, float posZ, float angle) => new(getRotatePosX(posX, posZ, angle), getRotatePosZ(posX, posZ, angle));

    public static float getRotatePosX(float posX, float posZ, float angle)
    {
        // The angle is in degrees, and a positive one turns from +x towards +z, as directions are
        // counted here.
        var (sin, cos) = MathF.SinCos(angle * Radians);
        return (posX * cos) - (posZ * sin);
    }

    public static float getRotatePosZ(float posX, float posZ, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * Radians);
        return (posX * sin) + (posZ * cos);
    }
}
