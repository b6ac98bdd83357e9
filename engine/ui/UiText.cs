using System.Globalization;
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>Lays a text out in lines: where each character stands, in which colour, and which link it belongs to.</summary>
internal sealed class UiText
{
    public readonly record struct Letter(int Character, float X, int Line, float Advance, uint? Color, int Link);

    private readonly record struct Piece(int Character, uint? Color, int Link);

    private readonly List<Piece> _pieces = [];
    private readonly List<string> _links = [];
    private readonly List<uint?> _colors = [];

    public List<Letter> Letters { get; } = [];

    public List<float> LineWidths { get; } = [];

    public float Width { get; private set; }

    public string LinkAt(int letter) => Letters[letter].Link >= 0 ? _links[Letters[letter].Link] : "";

    /// <summary>
    /// Reads the markup: [FF0000] begins a colour, [-] ends it, [url=x] … [/url] is a link. Anything else in brackets is text.
    /// </summary>
    public void Parse(string text, bool markup)
    {
        _pieces.Clear();
        _links.Clear();
        _colors.Clear();
        var link = -1;
        for (var i = 0; i < text.Length;)
        {
            if (markup && text[i] == '[' && text.IndexOf(']', i) is var end and > 0)
            {
                var mark = text.AsSpan(i + 1, end - i - 1);
                var known = true;
                if (mark is "-")
                {
                    if (_colors.Count > 0)
                        _colors.RemoveAt(_colors.Count - 1);
                }
                else if (mark.StartsWith("url="))
                {
                    link = _links.Count;
                    _links.Add(mark[4..].ToString());
                }
                else if (mark is "/url")
                {
                    link = -1;
                }
                else if (mark.Length is 6 or 8 && uint.TryParse(mark, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
                {
                    var color = mark.Length == 6 ? Color.Hex(value) : Color.Hex(value >> 8, (value & 255) / 255f);
                    _colors.Add(Vertex.Pack(color));
                }
                else
                {
                    known = false;
                }
                if (known)
                {
                    i = end + 1;
                    continue;
                }
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var letter, out var length);
            i += length;
            if (letter.Value != '\r')
                _pieces.Add(new Piece(letter.Value, _colors.Count > 0 ? _colors[^1] : null, link));
        }
    }

    /// <param name="width">Where lines break; 0 for never.</param>
    /// <returns>How many lines it takes.</returns>
    public int LayOut(UiFont font, float size, float spacing, float width, int mostLines)
    {
        Letters.Clear();
        LineWidths.Clear();
        Width = 0;
        var (x, line, lineStart) = (0f, 0, 0);
        // The last place where a line may break: its letter, and the piece that the letter came from.
        var (breakLetter, breakPiece) = (0, 0);
        for (var i = 0; i < _pieces.Count && (mostLines <= 0 || line < mostLines); i++)
        {
            var piece = _pieces[i];
            if (piece.Character == '\n')
            {
                EndLine(breaks: false);
                continue;
            }
            if (i > 0 && MayBreakBetween(_pieces[i - 1].Character, piece.Character))
                (breakLetter, breakPiece) = (Letters.Count, i);
            var advance = (font.Advance(piece.Character, i + 1 < _pieces.Count ? _pieces[i + 1].Character : 0) * size) + spacing;
            if (width > 0 && x + advance - spacing > width && Letters.Count > lineStart && piece.Character != ' ')
            {
                if (breakLetter > lineStart)
                {
                    Letters.RemoveRange(breakLetter, Letters.Count - breakLetter);
                    i = breakPiece;
                }
                EndLine(breaks: true);
                i--;
                continue;
            }
            Letters.Add(new Letter(piece.Character, x, line, advance, piece.Color, piece.Link));
            x += advance;
        }
        if (mostLines <= 0 || line < mostLines)
            EndLine(breaks: false);
        return line;

        void EndLine(bool breaks)
        {
            var last = Letters.Count - 1;
            // Blanks at a break hang over the edge and don't count.
            while (breaks && last > lineStart && Letters[last].Character == ' ')
                last--;
            var end = last < lineStart ? 0 : MathF.Max(Letters[last].X + Letters[last].Advance - spacing, 0);
            LineWidths.Add(end);
            Width = MathF.Max(Width, end);
            (x, line, lineStart) = (0, line + 1, Letters.Count);
        }
    }

    /// <summary>
    /// Words stay whole. Writings without blanks break anywhere, but no line begins with the end of a sentence or ends with an
    /// opening bracket.
    /// </summary>
    private static bool MayBreakBetween(int before, int after) =>
        after != ' ' && (before == ' ' || ((IsWide(before) || IsWide(after)) && !Closing.Contains((char)after) && !Opening.Contains((char)before)));

    private const string Closing = ",.!?;:)]}%，。！？；：、）】》」』”’…";
    private const string Opening = "([{（【《「『“‘";

    private static bool IsWide(int character) => character >= 0x2e80;
}
