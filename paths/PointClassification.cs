namespace Paths;

/// <summary>How a point lies beside a line, and how two lines lie to each other.</summary>
public static class PointClassification
{
    public const float EPSILON = 1e-5f;

    // Beside a line. For one along +x, RIGHT_SIDE is where z is larger.
    public const int RIGHT_SIDE = 1;
    public const int LEFT_SIDE = 2;
    public const int ON_LINE = 3;

    // Two lines.
    public const int COLLINEAR = 0;
    public const int LINES_INTERSECT = 1;
    public const int SEGMENTS_INTERSECT = 2;

    /// <summary>This line meets the other segment, but outside its own ends.</summary>
    public const int A_BISECTS_B = 3;

    /// <summary>The other line meets this segment, but outside its own ends.</summary>
    public const int B_BISECTS_A = 4;
    public const int PARALELL = 5;
}
