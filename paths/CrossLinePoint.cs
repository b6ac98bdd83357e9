using System.Numerics;

namespace Paths;

/// <summary>Where a straight walk leaves a cell.</summary>
/// <param name="line">The side that it crosses.</param>
/// <param name="p">Its height is that of the cell's middle.</param>
public readonly record struct CrossLinePoint(Line2D line, Vector3 p);
