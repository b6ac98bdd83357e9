using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;

namespace Engine;

/// <summary>
/// A writing whose letters change with their neighbours, like Arabic and the Indic ones, or that other fonts lack. It has a
/// built-in font of its own, loaded when somebody first writes in it.
/// </summary>
internal sealed class UiWriting
{
    /// <summary>A picture of a letter or of a part of it: a number of the font's, and its place behind the letter's, in lines of height 1.</summary>
    public readonly record struct Sign(int Glyph, Vector2 Place);

    private static readonly (int First, int Last, UiWriting Writing)[] Blocks = MakeBlocks();
    private static readonly UiWriting Emojis = new("Emoji", false, "Noto");

    private readonly Lazy<(UiFont Font, Font Shapes, HarfBuzzSharp.Buffer Buffer)> _font;
    private readonly bool _runsLeft;

    private UiWriting(string name, bool runsLeft, string family = "NotoSans")
    {
        _runsLeft = runsLeft;
        _font = new(() => Load($"{family}{name}.ttf"));
    }

    public UiFont Font => _font.Value.Font;

    private static (int, int, UiWriting)[] MakeBlocks()
    {
        UiWriting hebrew = new("Hebrew", runsLeft: true), arabic = new("Arabic", runsLeft: true), georgian = new("Georgian", false);
        return
        [
            (0x530, 0x58f, new("Armenian", false)), (0x590, 0x5ff, hebrew), (0x600, 0x6ff, arabic), (0x750, 0x77f, arabic),
            (0x8a0, 0x8ff, arabic), (0x900, 0x97f, new("Devanagari", false)), (0x980, 0x9ff, new("Bengali", false)),
            (0xa00, 0xa7f, new("Gurmukhi", false)), (0xa80, 0xaff, new("Gujarati", false)), (0xb00, 0xb7f, new("Oriya", false)),
            (0xb80, 0xbff, new("Tamil", false)), (0xc00, 0xc7f, new("Telugu", false)), (0xc80, 0xcff, new("Kannada", false)),
            (0xd00, 0xd7f, new("Malayalam", false)), (0xd80, 0xdff, new("Sinhala", false)), (0xe00, 0xe7f, new("Thai", false)),
            (0xe80, 0xeff, new("Lao", false)), (0x1000, 0x109f, new("Myanmar", false)), (0x10a0, 0x10ff, georgian),
            (0x1200, 0x139f, new("Ethiopic", false)), (0x1780, 0x17ff, new("Khmer", false)), (0x1c90, 0x1cbf, georgian),
            (0xfb1d, 0xfb4f, hebrew), (0xfb50, 0xfdff, arabic), (0xfe70, 0xfeff, arabic),
        ];
    }

    /// <summary>The writing of a character, or null when the label's own font serves.</summary>
    public static UiWriting? Of(int character)
    {
        if (character < Blocks[0].First)
            return null;
        if (IsEmoji(character))
            return Emojis;
        foreach (var (first, last, writing) in Blocks)
        {
            if (character >= first && character <= last)
                return writing;
        }
        return null;
    }

    /// <summary>Some stand among arrows and the like, which the built-in font has. One that looks like text may be followed by a wish for a picture.</summary>
    private static bool IsEmoji(int character) => character switch
    {
        >= 0x1f000 and < 0x1fb00 or 0xfe0e or 0xfe0f => true,
        >= 0x20d0 and < 0x2c00 => UiFont.BuiltIn.GlyphOf(character) == 0,
        _ => false,
    };

    /// <summary>Numbers run to the right everywhere.</summary>
    public bool RunsLeft(int character) => _runsLeft && !IsDigit(character);

    public static bool IsDigit(int character) => Rune.IsValid(character) && Rune.GetUnicodeCategory(new Rune(character)) == UnicodeCategory.DecimalDigitNumber;

    /// <summary>Whether the character takes part in the shape of the word before it. Two marks without a picture only join or part letters.</summary>
    public bool Continues(int before, int character) =>
        character is 0x200c or 0x200d || (Of(character) == this && IsDigit(before) == IsDigit(character));

    /// <summary>Finds the signs of a word. All those of letters that have grown together are the first one's.</summary>
    /// <param name="advances">For each letter, how far the pen moves after it, in lines of height 1.</param>
    public void Shape(ReadOnlySpan<int> word, Span<float> advances, Span<Sign[]> signs)
    {
        var (font, shapes, buffer) = _font.Value;
        buffer.ClearContents();
        buffer.AddCodepoints(word);
        buffer.GuessSegmentProperties();
        buffer.Direction = RunsLeft(word[0]) ? Direction.RightToLeft : Direction.LeftToRight;
        shapes.Shape(buffer);
        advances.Clear();
        signs.Fill([]);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        for (int i = 0, end; i < infos.Length; i = end)
        {
            var letter = (int)infos[i].Cluster;
            for (end = i + 1; end < infos.Length && infos[end].Cluster == letter;)
                end++;
            var parts = signs[letter] = new Sign[end - i];
            for (var part = 0; part < parts.Length; part++)
            {
                var place = places[i + part];
                parts[part] = new Sign((int)infos[i + part].Codepoint, new Vector2(advances[letter] + (place.XOffset / font.UnitsPerLine), place.YOffset / font.UnitsPerLine));
                advances[letter] += place.XAdvance / font.UnitsPerLine;
            }
        }
    }

    private static (UiFont, Font, HarfBuzzSharp.Buffer) Load(string name)
    {
        var font = new UiFont(UiFont.ReadFile(name), like: UiFont.BuiltIn) { Name = name };
        // Both read the same bytes, which never move and stay as long as the program runs.
        using var blob = new Blob(font.Address, font.File.Length, MemoryMode.ReadOnly);
        return (font, new Font(new Face(blob, 0)), new HarfBuzzSharp.Buffer());
    }
}
