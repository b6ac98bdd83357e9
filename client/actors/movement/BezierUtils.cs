using System.Numerics;
using Engine;

namespace Client;

/// <summary>Curves from one point to another that a third one pulls aside.</summary>
public static class BezierUtils
{
    /// <param name="t">0 at the first point, 1 at the last.</param>
    public static Vector3 CalculateCubicBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2) =>
        ((1 - t) * (1 - t) * p0) + (2 * (1 - t) * t * p1) + (t * t * p2);

    /// <summary>The ends of equal parts; the start is not among them.</summary>
    public static Vector3[] GetBeizerList(Vector3 startPoint, Vector3 controlPoint, Vector3 endPoint, int segmentNum)
    {
        var points = new Vector3[segmentNum];
        for (var i = 1; i <= segmentNum; i++)
        {
            points[i - 1] = CalculateCubicBezierPoint(i / (float)segmentNum, startPoint, controlPoint, endPoint);
            Log.Info($"{points[i - 1]}");
        }
        return points;
    }
}
