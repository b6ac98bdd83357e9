using System.Numerics;

namespace Paths;

/// <summary>Where a way may turn.</summary>
/// <param name="posIndex">The vertex there; -1 for the way's own ends.</param>
/// <param name="cellAt">Which of the cells along the way it belongs to.</param>
internal readonly record struct WayPoint(Vector3 position, int posIndex, int cellAt);
