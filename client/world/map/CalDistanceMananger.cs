/*
 * Offers one shared instance, reached through getInstance, with startDis taking a switch and
 * setPos a point in space.
 */
using System.Numerics;

namespace Client;

/// <summary>Measures on the ground between two taps.</summary>
public sealed class CalDistanceMananger
{
    private static readonly CalDistanceMananger _instance = new();

    public static CalDistanceMananger getInstance() => _instance;

    [NotBuilt] public void startDis(bool val) => NotBuilt.Note();

    [NotBuilt] public void setPos(Vector3 t2) => NotBuilt.Note();
}
