using System.Numerics;
using Engine;

namespace Art;

/// <summary>A kind of thing that maps are furnished with, in some variants.</summary>
/// <param name="Make">The variant's mesh; it looks along z, and a line of it runs along x.</param>
/// <param name="Blocks">Whether one has to walk around it.</param>
/// <param name="HidesView">Whether the camera comes nearer when it stands in between.</param>
/// <param name="Length">Of one piece, for what stands in lines.</param>
public sealed record Furnishing(Func<int, Mesh> Make, int Variants = 1, bool Blocks = true, bool HidesView = false, float Length = 0)
{
    private static readonly Color[] Roofs = [Color.Hex(0xd0644a), Color.Hex(0x5c86b8), Color.Hex(0x7b9a4e), Color.Hex(0xc08a3e)];

    private readonly Dictionary<int, Mesh> _made = [];

    /// <summary>By the names that the maps' sources use.</summary>
    public static IReadOnlyDictionary<string, Furnishing> All { get; } = new Dictionary<string, Furnishing>
    {
        ["house"] = new(static kind => Scenery.House(Roofs[kind]), Roofs.Length, HidesView: true),
        ["fence"] = new(static _ => Scenery.Fence(), Length: 1.95f),
        ["campfire"] = new(static _ => Scenery.Campfire()),
        ["rock"] = new(Scenery.Rock, 6),
        ["tree"] = new(static kind => Plants.Tree(kind, 1), 6),
        ["pine"] = new(static kind => Plants.Pine(kind, 1), 5),
        ["bush"] = new(static kind => Plants.Bush(kind, 1), 5),
        ["grass"] = new(static kind => Plants.Grass(kind, 1), 12, Blocks: false),
        ["far tree"] = new(static kind => Plants.Tree(kind, 2), 4),
        ["far pine"] = new(static kind => Plants.Pine(kind, 2), 4),
    };

    public Mesh Mesh(int variant)
    {
        variant = ((variant % Variants) + Variants) % Variants;
        lock (_made)
        {
            if (!_made.TryGetValue(variant, out var mesh))
                _made[variant] = mesh = Make(variant);
            return mesh;
        }
    }
}
