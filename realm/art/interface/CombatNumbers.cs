using System.Numerics;
using Engine;
using static Art.Shapes;

namespace Art;

/// <summary>
/// What rises from heroes and monsters in a fight: for each kind its digits, its signs and a word, leaning forward, in thick
/// letters that can be read on a meadow as well as before a roof. The table "setting" says how wide each of them stands.
/// </summary>
internal static class CombatNumbers
{
    private const int Margin = 10;
    private const float Weight = 1.7f;
    private const float Lean = 0.16f;

    private static readonly Color Ink = Color.Hex(0x2a1630);

    private readonly record struct Style(string Prefix, uint High, uint Low, int Size, string Word);

    private static readonly Style[] Styles =
    [
        new("a", 0xffffff, 0xe6d2c4, 40, "Hit"),
        new("b", 0xfff6b0, 0xff9a2e, 42, "Hit"),
        new("c", 0xfff08a, 0xff4a26, 54, "Critical"),
        new("d", 0xd8fbff, 0x46a4f2, 42, "Pet"),
        new("e", 0xffd0e0, 0xe8285c, 50, "Finish"),
        new("f", 0xffc09a, 0xe83424, 42, "Ouch"),
        new("g", 0xeaffae, 0x3fbe4e, 42, "Heal"),
        new("h", 0xffffff, 0xa6a0ea, 42, "Bonus"),
    ];

    /// <summary>Words that stand alone.</summary>
    private static readonly Style[] Words =
    [
        new("dodge", 0xffffff, 0xa8b4ee, 42, "Dodge"),
        new("block", 0xe6f6ff, 0x6c9cdc, 42, "Blocked"),
        new("stone", 0xf6ecd8, 0xa8947c, 42, "Petrified"),
        new("frozen", 0xf4ffff, 0x58c4f4, 42, "Frozen"),
        new("immune", 0xfffbe0, 0xe4b23c, 42, "Immune"),
    ];

    public static IEnumerable<Sprite> All() => Styles
        .SelectMany(static style => "0123456789+-"
            .Select(sign => new Sprite(style.Prefix + sign, Draw(sign.ToString(), style)))
            .Append(new Sprite(style.Prefix + "word", Draw(style.Word, style))))
        .Concat(Words.Select(static word => new Sprite(word.Prefix, Draw(word.Word, word))));

    private static Canvas Draw(string text, Style style)
    {
        var letters = Letters.Of(text, style.Size, gap: 3);
        var canvas = new Canvas(letters.Width + (Margin * 2), letters.Height + (Margin * 2));
        var middle = canvas.Height / 2f;
        var low = Margin + (style.Size * 0.2f);
        return canvas
            .Fill(Thicker(4), Ink with { A = 0.45f }, 4)
            .Fill(Thicker(4), Ink)
            .Fill(Thicker(0.9f), Color.Hex(style.High))
            .Fill(Thicker(0), point => Color.Lerp(Color.Hex(style.Low), Color.Hex(style.High), (point.Y - low) / (style.Size * 0.7f)));

        Shape Thicker(float by) => point =>
            letters.Distance(new Vector2(point.X - ((point.Y - middle) * Lean), point.Y) - new Vector2(Margin)) - Weight - by;
    }
}
