/*
 * Holds fixed colours, once as Color values and once as hex texts, with two tables that pick one
 * by an item's grade. The two forms are separate literals and nothing derives one from the other,
 * so a change of colour has to be made in both. Static fields are set from top to bottom, so
 * moneyColor and PROP_COLORS must stay below the colours they copy.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The colours of texts, and those of items by their grade.</summary>
public static class FontConfig
{
    public static readonly Color White_Text = Color.White;
    public static readonly Color Green_Text = Color.Hex(0x18c828);
    public static readonly Color Blue_Text = Color.Hex(0x55d2ff);
    public static readonly Color Blue_Text2 = Color.Hex(0x008e8c);
    public static readonly Color Purple_Text = Color.Hex(0xd900d6);
    public static readonly Color Orange_Text = Color.Hex(0xed9700);
    public static readonly Color Red_Text = Color.Hex(0xf42a2a);
    public static readonly Color Yellow_Text = new(1, 1, 0);
    public static readonly Color Gray_Text = new(0.5f, 0.5f, 0.5f);
    public static readonly Color Black_Text = Color.Black;
    public static readonly Color Black_Text2 = Color.Hex(0x1e1e1e);
    public static readonly Color Brown_Text = Color.Hex(0xffebc4);
    public static readonly Color Brown_Text2 = Color.Hex(0x724c3d);

    public const string White_Text_str = "FFFFFF";
    public const string Green_Text_str = "18c828";
    public const string Blue_Text_str = "55D2FF";
    public const string Blue_Text2_str = "008E8C";
    public const string Purple_Text_str = "d900d6";
    public const string Orange_Text_str = "ed9700";
    public const string Red_Text_str = "f42a2a";
    public const string Yellow_Text_str = "FFFF00";
    /// <summary>
    /// 0x80 is 128 of 255, about 0.502, and so the nearest hex text to the 0.5 of Gray_Text.
    /// </summary>
    public const string Gray_Text_str = "808080";
    public const string Black_Text_str = "000000";
    public const string Black_Text2_str = "514947";
    public const string Brown_Text_str = "FFEBC4";
    public const string Brown_Text2_str = "724A3D";
    /// <summary>
    /// Has no Color beside it; it serves index 6 of PROP_COLORS_STR.
    /// </summary>
    public const string Pink_Text_str = "ff5da5";

    /// <summary>
    /// Copied once at start. Above Yellow_Text it would get the default colour.
    /// </summary>
    public static readonly Color moneyColor = Yellow_Text;
    public static readonly Color itemnameColor = Color.Hex(0x063221);
    public static readonly Vector3 normal_size = new(20, 20, 1);
    /// <summary>
    /// One number sets both parts, so the stroke is equally wide across and down.
    /// </summary>
    public static readonly Vector2 stroke_0 = new(0.8f);
    public static readonly Vector2 stroke_1 = new(1);
    public static readonly Vector2 stroke_2 = new(2.5f);

    /// <summary>
    /// Indexed by grade, 0 to 12; any other index throws. Grade 2 uses the second blue, not
    /// Blue_Text.
    /// </summary>
    public static readonly string[] PROP_COLORS_STR =
    [
        White_Text_str, Green_Text_str, Blue_Text2_str, Purple_Text_str, Orange_Text_str, Red_Text_str, Pink_Text_str,
        Red_Text_str, Red_Text_str, Red_Text_str, Red_Text_str, Red_Text_str, Red_Text_str,
    ];

    /// <summary>
    /// Must keep the same length and order as PROP_COLORS_STR, so that a grade is valid in both.
    /// </summary>
    public static readonly Color[] PROP_COLORS =
    [
        White_Text, Green_Text, Blue_Text2, Purple_Text, Orange_Text, Red_Text, Red_Text,
        Red_Text, Red_Text, Red_Text, Red_Text, Red_Text, Red_Text,
    ];
}
