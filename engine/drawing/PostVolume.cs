using System.Numerics;

namespace Engine;

/// <summary>A box along the axes of its object, as colliders are.</summary>
public interface IBox
{
    Vector3 Center { get; }

    Vector3 Size { get; }
}

/// <summary>
/// A part of the world with a look of its own: everywhere, or in the box colliders of its object and a little around them. Cameras
/// with a <see cref="PostLayer"/> take it on.
/// </summary>
public sealed class PostVolume : Component
{
    private static readonly List<PostVolume> Volumes = [];

    /// <summary>Those that are on, the least important first.</summary>
    internal static IEnumerable<PostVolume> All => Volumes.OrderBy(static volume => volume.Priority);

    public bool IsGlobal { get; set; }

    /// <summary>How far its values count, from 0 to 1.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>Of two volumes in one place the higher one comes last, and so counts more.</summary>
    public float Priority { get; set; }

    /// <summary>How far outside of its boxes it begins.</summary>
    public float BlendDistance { get; set; }

    public PostProfile? Profile { get; set; }

    /// <summary>How much of it there is at a place in the world, from 0 to 1.</summary>
    internal float At(Vector3 place)
    {
        var weight = Math.Clamp(Weight, 0, 1);
        if (IsGlobal)
            return weight;
        var nearest = float.MaxValue;
        foreach (var component in Object.Components)
        {
            if (component is not IBox box || !component.IsOn)
                continue;
            var local = Object.ToLocal(place) - box.Center;
            var outside = Vector3.Max(Vector3.Abs(local) - (Vector3.Abs(box.Size) / 2), Vector3.Zero) * Vector3.Abs(Object.WorldScale);
            nearest = MathF.Min(nearest, outside.Length());
        }
        return nearest <= 0 ? weight : nearest < BlendDistance ? weight * (1 - (nearest / BlendDistance)) : 0;
    }

    protected internal override void Switched(bool on)
    {
        if (on)
            Volumes.Add(this);
        else
            Volumes.Remove(this);
    }
}
