using System.Numerics;
using Engine;
using Paths;

namespace Client;

/// <summary>
/// A straight barrier that ways know nothing of: a gate, a screen of light, a one-way passage. It is a band between two faces, and
/// stops movements that begin within its height. In map units.
/// </summary>
[Scripted]
public sealed class TempWallData : ThingData
{
    // For type: it stops only those who come from the side away from its normal, or only the others.
    private const int FromBehind = 1;
    private const int FromFront = 2;

    private const float HalfWidth = 20;
    private const float SideTolerance = 0.001f;

    // How far before the face one stops, in two parts: along the face's normal, and along the wall's.
    private const float BackToFace = 0.2f;
    private const float BeforeFace = 3;

    public float minHeight;
    public float maxHeight;

    /// <summary>Points to the wall's front, on the ground.</summary>
    public Vector3 nor;

    /// <summary>The face in front, and the one behind.</summary>
    public readonly Line2D line1;
    public readonly Line2D line2;

    public int type;
    public float scaX = 1;
    public string effect = "light_screen";

    public TempWallData(float minH, float maxH, Vector3 start, Vector3 end)
    {
        minHeight = minH;
        maxHeight = maxH;
        nor = MathUtil.getLineNormal(start, end);
        line1 = new Line2D(Ground(end + (nor * HalfWidth)), Ground(start + (nor * HalfWidth)));
        line2 = new Line2D(Ground(start - (nor * HalfWidth)), Ground(end - (nor * HalfWidth)));
        px = (start.X + end.X) / 2;
        py = (minH + maxH) / 2;
        pz = (start.Z + end.Z) / 2;
        dir = MathUtil.getDirectionByPoint(start, end) + 90;

        static Vector3 Ground(Vector3 point) => point with { Y = 0 };
    }

    public override bool showShadow
    {
        get => false;
        set => _showShadow = value;
    }

    public override bool isShowName
    {
        get => false;
        set => _isShowName = value;
    }

    public override string srcCid => effect;

    public override string modelSrc => effect;

    public override Vector3 scale => new(scaX, 1, 1);

    /// <summary>Whether a movement runs into the wall, and where it must stop then.</summary>
    public bool lineCrossWall(Vector3 sp, Vector3 ep, out Vector3 outPoint)
    {
        outPoint = default;
        if (sp.Y < minHeight || sp.Y > maxHeight)
            return false;
        var isBehind = line1.classifyPoint(sp, SideTolerance) == PointClassification.RIGHT_SIDE;
        if (!isBehind && line2.classifyPoint(sp, SideTolerance) != PointClassification.RIGHT_SIDE)
        {
            Log.Once($"lineCrossWall: the temporary wall {roleId} has no length.");
            return false;
        }
        if (type == (isBehind ? FromFront : FromBehind))
            return false;

        var face = isBehind ? line2 : line1;
        var crossing = Vector3.Zero;
        if (face.intersection(new Line2D(sp, ep), ref crossing) != PointClassification.SEGMENTS_INTERSECT)
            return false;
        var inwards = MathUtil.getLineNormal(face.pointA, face.pointB);
        var depth = Vector3.Dot(inwards, (ep - face.pointA) with { Y = 0 });
        if (depth <= 0)
            return false;
        outPoint = ep - (inwards * (depth + BackToFace)) + (nor * (isBehind ? -BeforeFace : BeforeFace));
        return true;
    }
}
