using System.Globalization;
using Engine;

namespace Client;

[Scripted]
public static partial class LuaUtil
{
    /// <summary>A colour from "RRGGBB"; white for anything else.</summary>
    public static Color colorHx16toRGB(string? color) =>
        color is { Length: 6 } && uint.TryParse(color, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var rgb) ? Color.Hex(rgb) : Color.White;
}
