using System.Numerics;
using Engine;

namespace Art;

/// <summary>A kind of thing that maps are furnished with, in some variants.</summary>
/// <param name="Make">The variant's mesh; it looks along z, and a line of it runs along x.</param>
/// <param name="Blocks">Whether one has to walk around it.</param>
/// <param name="GivesWay">Whether it grows thin where it would hide the hero. What holds up a terrace does not: the ground on it stays, too.</param>
/// <param name="IsLawn">Part of the ground: it takes its colour, and only makes it fuller.</param>
/// <param name="Length">Of one piece, for what stands in lines.</param>
/// <param name="Floats">It lies on water where there is some.</param>
/// <param name="Sways">How far its top moves in the wind, from 0 to 1.</param>
/// <param name="Chimney">Where its smoke comes out, if it has any.</param>
public sealed record Furnishing(
    Func<int, Mesh> Make, int Variants = 1, bool Blocks = true, bool GivesWay = true, bool IsLawn = false, float Length = 0, bool Floats = false, float Sways = 0, Vector3? Chimney = null)
{
    private static readonly Color[] Roofs = [Color.Hex(0xd0644a), Color.Hex(0x5c86b8), Color.Hex(0x7b9a4e), Color.Hex(0xc08a3e), Color.Hex(0x8d6bb0)];
    private static readonly Color[] Blossoms = [Color.Hex(0xf3b6c6), Color.Hex(0xffdce6), Color.Hex(0xe99a4a)];

    private readonly Dictionary<int, Mesh> _made = [];

    /// <summary>By the names that the maps' sources use.</summary>
    public static IReadOnlyDictionary<string, Furnishing> All { get; } = new Dictionary<string, Furnishing>
    {
        // what people build
        ["house"] = new(static kind => Scenery.House(Roofs[kind]), Roofs.Length, Chimney: new(-1.2f, 5.05f, -0.7f)),
        ["smithy"] = new(static _ => Village.Smithy(), Chimney: new(-1, 4.7f, -1.5f)),
        ["stable"] = new(static _ => Village.Stable()),
        ["windmill"] = new(static _ => Village.Windmill()),
        ["stall"] = new(Village.Stall, 2),
        ["well"] = new(static _ => Village.Well()),
        ["signpost"] = new(static _ => Village.Signpost()),
        ["lantern"] = new(static _ => Village.Lantern()),
        ["bench"] = new(static _ => Village.Bench()),
        ["stores"] = new(Village.Stores, 4),
        ["hay"] = new(Village.Hay, 2),
        ["cart"] = new(static _ => Village.Cart()),
        ["bed"] = new(Village.Bed, 6),
        ["campfire"] = new(static _ => Scenery.Campfire()),
        ["fence"] = new(static _ => Scenery.Fence(), Length: 1.95f),
        ["hedge"] = new(Village.Hedge, 3, Length: 1.5f),
        ["field wall"] = new(Village.FieldWall, 4, Length: 1.9f),

        // what grows and lies around
        ["tree"] = new(static kind => Plants.Tree(kind), 6, Sways: 0.14f),
        ["blossom"] = new(static kind => Plants.Tree(kind + 3, 0, Blossoms[kind]), Blossoms.Length, Sways: 0.14f),
        ["pine"] = new(static kind => Plants.Pine(kind), 5, Sways: 0.1f),
        ["bush"] = new(static kind => Plants.Bush(kind, 1), 5, Sways: 0.08f),
        ["rock"] = new(Scenery.Rock, 6),
        ["boulder"] = new(Wilds.Boulder, 5),
        ["stump"] = new(Wilds.Stump, 2),
        ["trunk"] = new(Wilds.Trunk, 2),
        ["mushrooms"] = new(Wilds.Mushrooms, 6),
        ["fern"] = new(Wilds.Fern, 4, Blocks: false, Sways: 0.12f),
        ["grass"] = new(static kind => Plants.Grass((kind * 3) + 1, 1), 8, Blocks: false, Sways: 0.2f),
        ["tuft"] = new(Plants.Tuft, 6, Blocks: false, IsLawn: true, Sways: 0.1f),
        ["flowers"] = new(static kind => Plants.Grass(kind * 3, 1), 12, Blocks: false, Sways: 0.2f),
        ["reeds"] = new(Wilds.Reeds, 4, Blocks: false, Sways: 0.3f),
        ["lilies"] = new(Wilds.Lilies, 4, Blocks: false, Floats: true),
        ["edge tree"] = new(static kind => Plants.Tree(kind, 1), 6, Sways: 0.14f),
        ["edge pine"] = new(static kind => Plants.Pine(kind, 1), 5, Sways: 0.1f),
        ["far tree"] = new(static kind => Plants.Tree(kind, 2), 4, Sways: 0.12f),
        ["far pine"] = new(static kind => Plants.Pine(kind, 2), 4, Sways: 0.08f),

        // old walls and goblins
        ["cliff"] = new(Wilds.Cliff, 5, GivesWay: false, Length: 1.2f),
        ["masonry"] = new(Wilds.Masonry, 4, GivesWay: false, Length: 1.45f),
        ["ruin wall"] = new(Wilds.RuinWall, 5, Length: 2.4f),
        ["column"] = new(Wilds.Column, 3),
        ["runestone"] = new(static _ => Wilds.Runestone()),
        ["gate tower"] = new(static _ => Wilds.GateTower()),
        ["tent"] = new(Wilds.Tent, 3),
        ["palisade"] = new(Wilds.Palisade, 4, Length: 2),
        ["totem"] = new(static _ => Wilds.Totem()),
        ["bones"] = new(Wilds.Bones, 3, Blocks: false),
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
