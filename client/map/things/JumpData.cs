using System.Numerics;

namespace Client;

/// <summary>What is known of a place that throws players to another one, perhaps over some between.</summary>
public sealed class JumpData : ThingData
{
    public float targetX;
    public float targetY;
    public float targetZ;
    public List<Vector3> midPoints = [];
    public float radius;
    public int actingId;

    // A turned rectangle, in place of the circle when both sides are above 0.
    public float rectAngle;
    public float rectWidth;
    public float rectHeight;

    private string _srcCid = "jump_point";

    /// <summary>Only marks a landing on the way.</summary>
    public bool isMidPoint { get; set; }

    public bool showBody { get; set; } = true;

    public string setSrcCid
    {
        set => _srcCid = value;
    }

    public override string srcCid => showBody ? _srcCid : "";

    public override string modelSrc => srcCid;
}
