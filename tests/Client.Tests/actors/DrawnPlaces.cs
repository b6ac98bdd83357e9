using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Notes in each frame where an object is drawn, which lies between the places that fixed steps give it.</summary>
internal sealed class DrawnPlaces : Component
{
    [NotData] public List<Vector3> Places { get; } = [];

    public static List<Vector3> Of(SceneObject thing) => thing.Add<DrawnPlaces>().Places;

    protected override void LateFrame() => Places.Add(Object.Position);
}
