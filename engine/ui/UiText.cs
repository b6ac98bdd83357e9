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
        var (x, line, lineStart, breakAt) = (0f, 0, 0, -1);
        for (var i = 0; i < _pieces.Count; i++)
        {
            var piece = _pieces[i];
            if (piece.Character == '\n')
            {
                EndLine();
                if (IsFull())
                    return line;
                continue;
            }
            var advance = (font.Advance(piece.Character, i + 1 < _pieces.Count ? _pieces[i + 1].Character : 0) * size) + spacing;
            if (width > 0 && x + advance - spacing > width && Letters.Count > lineStart && piece.Character != ' ')
            {
                // Words move down whole; writings without blanks break anywhere.
                if (breakAt >= lineStart && breakAt + 1 < Letters.Count && !BreaksAnywhere(piece.Character))
                {
                    var back = Letters.Count - breakAt - 1;
                    Letters.RemoveRange(breakAt, Letters.Count - breakAt);
                    i -= back + 1;
                    x = Letters.Count > lineStart ? Letters[^1].X + Letters[^1].Advance : 0;
                    EndLine();
                    if (IsFull())
                        return line;
                    continue;
                }
                EndLine();
                if (IsFull())
                    return line;
            }
            if (piece.Character == ' ')
                breakAt = Letters.Count;
            Letters.Add(new Letter(piece.Character, x, line, advance, piece.Color, piece.Link));
            x += advance;
        }
        EndLine();
        return line;

        void EndLine()
        {
            var end = MathF.Max(x - spacing, 0);
            LineWidths.Add(end);
            Width = MathF.Max(Width, end);
            (x, line, lineStart, breakAt) = (0, line + 1, Letters.Count, -1);
        }

        bool IsFull() => mostLines > 0 && line >= mostLines;
    }

    private static bool BreaksAnywhere(int character) => character >= 0x2e80;
}
