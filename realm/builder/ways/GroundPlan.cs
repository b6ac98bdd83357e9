using System.Numerics;

namespace Builder;

/// <summary>The ground of a map as ways need it: in metres, x and z.</summary>
/// <param name="Areas">Each is whole by itself; from one to another lead only jumps. They count from 1 in the way file.</param>
/// <param name="Height">How high the ground is at a point.</param>
public sealed record GroundPlan(IReadOnlyList<GroundArea> Areas, Func<Vector2, float> Height);

/// <summary>Walkable ground within an outline, around what stands on it. Both may be given in either turn.</summary>
/// <param name="Obstacles">The footprints of what blocks the way. They may touch, overlap and cross the outline.</param>
public sealed record GroundArea(Vector2[] Outline, IReadOnlyList<Vector2[]> Obstacles);
