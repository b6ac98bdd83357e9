using System.Numerics;

namespace Client;

/// <summary>A place of the current map from which players leap to another one, perhaps over some between. In map units.</summary>
public sealed class JumpPoint
{
    /// <summary>Its place in the map's list, from 1.</summary>
    public int id;
    public float posX;
    public float posY;
    public float posZ;
    public float targetX;
    public float targetY;
    public float targetZ;
    public List<Vector3> midPoints = [];

    /// <summary>How near one must come.</summary>
    public float r;
    public bool hideStart;
    public bool hideMid;
    public bool hideEnd;

    /// <summary>The scripted performance that it plays; 0 for none.</summary>
    public int actingId;

    // A turned rectangle, in place of the circle when both sides are above 0.
    public float rectAngle;
    public float rectWidth;
    public float rectHeight;

    public float r_square => r * r;

    /// <summary>The area in which it begins, on the ways that are loaded now; 0 where there is no ground.</summary>
    public int from => AreaAt(posX, posY, posZ);

    /// <summary>The area in which it ends.</summary>
    public int jumpTo => AreaAt(targetX, targetY, targetZ);

    private static int AreaAt(float x, float y, float z) =>
        Scene3DControl.getInstance().getCellByPos(new Vector3(x, y, z), Direction2D.OFFSET_HEIGHT, -1)?.cell?.areaId ?? 0;
}
