using System.Numerics;

namespace Paths;

/// <summary>Measures of the world that all of its code shares.</summary>
public static class Direction2D
{
    /// <summary>How far above a point the search for its ground begins.</summary>
    public const int OFFSET_HEIGHT = 500;
    public const int OFFSET_HEIGHT_2 = 1000;

    /// <summary>Metres of a map unit. Maps, messages and rules count in map units, the scene in metres.</summary>
    public const float MAP_RATE = 0.01f;

    /// <summary>Map units of a metre.</summary>
    public const float MAP_RATE_MUL = 100;

    public const int OUT_VIEW_ADD_RANG = 75;
    public const int MIN_OUT_VIEW_ADD_RANG = -75;

    /// <summary>Straight down, whatever its name says.</summary>
    public static readonly Vector3 Y_AXIS = new(0, -1, 0);

    // Turns, as they are stored: neither of unit length, nor is ZERO the one that turns nothing.
    public static readonly Quaternion ZERO = default;
    public static readonly Quaternion BACK = new(1, 0, 0, 0);
    public static readonly Quaternion RIGHT_UP = new(0.9f, 0, 0.4f, 0);
    public static readonly Quaternion RIGHT = new(0.7f, 0, 0.7f, 0);
    public static readonly Quaternion RIGHT_DOWN = new(0.4f, 0, 0.9f, 0);
    public static readonly Quaternion FRONT = new(0, 0, 1, 0);
    public static readonly Quaternion LEFT_DOWN = new(0.4f, 0, -0.9f, 0);
    public static readonly Quaternion LEFT = new(0.7f, 0, -0.7f, 0);
    public static readonly Quaternion LEFT_UP = new(0.9f, 0, -0.4f, 0);
    public static readonly Quaternion TITLE_RATATION = new(0.9f, 0, 0, -0.3f);
}
