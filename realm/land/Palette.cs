/*
 * Holds one shared set of colours and two extension methods that shade them. Modelling code takes
 * a field as its base and calls Darker or Lighter on it for undersides, edges and sunlit parts.
 * Both blend towards one fixed tone, so the shades of different colours drift the same way.
 */
using Engine;

namespace Art;

/// <summary>The colours of the realm. Everything that we model takes its colours from here, so that it belongs together.</summary>
public static class Palette
{
    // people
    public static readonly Color Skin = Color.Hex(0xffd8b4);
    public static readonly Color Blush = Color.Hex(0xff8f80);
    public static readonly Color Chestnut = Color.Hex(0x7a4a2b);
    public static readonly Color Copper = Color.Hex(0xd2693a);
    public static readonly Color Straw = Color.Hex(0xe9c46a);
    public static readonly Color Silver = Color.Hex(0xcfd6e6);
    public static readonly Color Rose = Color.Hex(0xe98fa9);
    public static readonly Color Ink = Color.Hex(0x37364a);
    public static readonly Color GoblinGreen = Color.Hex(0x8fbf6a);

    // cloth
    public static readonly Color Blue = Color.Hex(0x3f74c4);
    public static readonly Color Crimson = Color.Hex(0xc9413f);
    public static readonly Color Indigo = Color.Hex(0x4a4aa8);
    public static readonly Color Plum = Color.Hex(0x9a4f9f);
    public static readonly Color Lilac = Color.Hex(0xb9b2ec);
    public static readonly Color Moss = Color.Hex(0x5f9a4c);
    public static readonly Color Teal = Color.Hex(0x2f8f8b);
    public static readonly Color Ochre = Color.Hex(0xd79a44);
    public static readonly Color Cream = Color.Hex(0xf4ead6);
    public static readonly Color Violet = Color.Hex(0x8a63d2);
    public static readonly Color Sky = Color.Hex(0x4c9be0);
    public static readonly Color Leaf = Color.Hex(0x58a65c);
    public static readonly Color Amber = Color.Hex(0xe0a030);

    // things
    public static readonly Color Leather = Color.Hex(0x96633a);
    public static readonly Color DarkLeather = Color.Hex(0x5d3d2a);
    public static readonly Color Steel = Color.Hex(0xc3cedb);
    /// <summary>
    /// Flowers in Plants compare their colour with this field to choose their middle, and the chest
    /// has its bands and lock in it, so a change shows in both.
    /// </summary>
    public static readonly Color Gold = Color.Hex(0xf2c14e);
    public static readonly Color Bone = Color.Hex(0xece3c8);
    public static readonly Color Bark = Color.Hex(0x7b5638);
    public static readonly Color Stone = Color.Hex(0xa3a7ad);

    /// <summary>
    /// A part of 0 keeps the colour, 1 gives the dark tone. Calls build on each other: 0.2 twice
    /// leaves 0.8 * 0.8 = 0.64 of the first colour.
    /// </summary>
    public static Color Darker(this Color color, float part = 0.2f) => Color.Lerp(color, Color.Hex(0x241f3d), part);

    public static Color Lighter(this Color color, float part = 0.2f) => Color.Lerp(color, Color.Hex(0xfff6e2), part);
}
