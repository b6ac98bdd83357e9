using System.Numerics;

namespace Client;

/// <summary>A zone of a map where players can't fight each other: a circle, or four corners on the ground. In map units.</summary>
public sealed class SafeAreaData
{
    public const int Circle = 1;
    public const int Corners = 2;

    private const int SecondKind = 1;

    // In order around the edge.
    public Vector3 topLeftVec;
    public Vector3 topRightVec;
    public Vector3 bottomRightVec;
    public Vector3 bottomLeftVec;

    public Vector3 center;
    public float radius;

    /// <summary>How many marks stand along the edge.</summary>
    public int effectNum;
    public int areaType;
    public int safeType;

    public bool isCircular => areaType == Circle;

    public bool isRectangle => areaType == Corners;

    /// <summary>The way along the four edges; 0 for a circle.</summary>
    public float distance
    {
        get
        {
            var way = 0f;
            var corners = vertexList;
            for (var i = 0; i < corners.Count; i++)
                way += Vector3.Distance(corners[i], corners[(i + 1) % corners.Count]);
            return way;
        }
    }

    /// <summary>The four corners; none for a circle.</summary>
    public List<Vector3> vertexList => isRectangle ? [topLeftVec, topRightVec, bottomRightVec, bottomLeftVec] : [];

    /// <summary>0 outside; 1 and 2 are the two kinds of zones. The edge counts as inside, and only a circle has a height.</summary>
    public int isInSafeArea(Vector3 pos)
    {
        var isInside = areaType switch
        {
            Circle => Vector3.Distance(pos, center) <= radius,
            Corners => MathUtil.isPointInRect(pos, Flat(topLeftVec), Flat(topRightVec), Flat(bottomRightVec), Flat(bottomLeftVec)),
            _ => false,
        };
        return !isInside ? 0 : safeType == SecondKind ? 2 : 1;

        static Vector2 Flat(Vector3 corner) => new(corner.X, corner.Z);
    }
}
