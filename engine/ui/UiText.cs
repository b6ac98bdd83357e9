using System.Globalization;
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>Lays a text out in lines: where each character stands, in which colour, and which link it belongs to.</summary>
internal sealed class UiText
{
    /// <param name="Writing">Whose font has its <paramref name="Signs"/>, or null when it looks as the label's font says.</param>
    public readonly record struct Letter(int Character, float X, int Line, float Advance, uint? Color, int Link, UiWriting? Writing, UiWriting.Sign[]? Signs)
    {
        public bool RunsLeft => Writing != null && Writing.RunsLeft(Character);

        /// <summary>Where the text before it ends, and where it ends itself.</summary>
        public float Start => RunsLeft ? X + Advance : X;

        public float End => RunsLeft ? X : X + Advance;
    }

    private readonly record struct Piece(int Character, uint? Color, int Link, UiWriting? Writing = null, float Advance = 0, UiWriting.Sign[]? Signs = null);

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
        ShapeWords();
    }

    private void ShapeWords()
    {
        for (int i = 0, end; i < _pieces.Count; i = end)
        {
            end = i + 1;
            if (UiWriting.Of(_pieces[i].Character) is not { } writing)
                continue;
            while (end < _pieces.Count && writing.Continues(_pieces[end - 1].Character, _pieces[end].Character))
                end++;
            var word = new int[end - i];
            var advances = new float[word.Length];
            var signs = new UiWriting.Sign[word.Length][];
            for (var letter = 0; letter < word.Length; letter++)
                word[letter] = _pieces[i + letter].Character;
            writing.Shape(word, advances, signs);
            for (var letter = 0; letter < word.Length; letter++)
                _pieces[i + letter] = _pieces[i + letter] with { Writing = writing, Advance = advances[letter], Signs = signs[letter] };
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
            var lines = piece.Writing != null ? piece.Advance : font.Advance(piece.Character, i + 1 < _pieces.Count ? _pieces[i + 1].Character : 0);
            // What has grown together must not be torn apart.
            var advance = (lines * size) + (piece.Writing != null ? 0 : spacing);
            if (width > 0 && x + (lines * size) > width && Letters.Count > lineStart && piece.Character != ' ')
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
            Letters.Add(new Letter(piece.Character, x, line, advance, piece.Color, piece.Link, piece.Writing, piece.Signs));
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
            var end = last < lineStart ? 0 : MathF.Max(Letters[last].X + Letters[last].Advance - (Letters[last].Writing == null ? spacing : 0), 0);
            LineWidths.Add(end);
            Width = MathF.Max(Width, end);
            TurnRuns(lineStart);
            (x, line, lineStart) = (0, line + 1, Letters.Count);
        }
    }

    /// <summary>
    /// Lays words of writings that run left from right to left, with the blanks between them, the numbers that touch them and the
    /// brackets that open among them. The line itself runs right.
    /// </summary>
    private void TurnRuns(int start)
    {
        for (var i = start; i < Letters.Count; i++)
        {
            if (!Letters[i].RunsLeft || IsInNumber(i))
                continue;
            var (last, open) = (i, 0);
            for (var next = i + 1; next < Letters.Count && (Letters[next].RunsLeft || !Rune.IsLetter(new Rune(Letters[next].Character))); next++)
            {
                var bracket = Brackets.IndexOf((char)Letters[next].Character);
                var closes = bracket % 2 == 1 && open-- > 0;
                if (bracket >= 0 && bracket % 2 == 0)
                    open++;
                if (Letters[next].RunsLeft || closes || (last == next - 1 && IsInNumber(next)))
                    last = next;
            }
            var x = Letters[i].X;
            for (int end = last, from; end >= i; end = from - 1)
            {
                from = end;
                while (from > i && IsInNumber(from) && IsInNumber(from - 1))
                    from--;
                for (var letter = from; letter <= end; letter++)
                {
                    var character = Letters[letter].Character;
                    var bracket = Brackets.IndexOf((char)character);
                    Letters[letter] = Letters[letter] with { X = x, Character = bracket < 0 ? character : Brackets[bracket ^ 1] };
                    x += Letters[letter].Advance;
                }
            }
            i = last;
        }
    }

    // In pairs: where the text runs left, each looks like the other.
    private const string Brackets = "()[]{}<>«»";

    /// <summary>Digits, and what stands between two of them as in 3.5 and 12:30.</summary>
    private bool IsInNumber(int letter)
    {
        return IsDigit(letter) || (".,:/٫٬".Contains((char)Letters[letter].Character) && IsDigit(letter - 1) && IsDigit(letter + 1));

        bool IsDigit(int place) => place >= 0 && place < Letters.Count && UiWriting.IsDigit(Letters[place].Character);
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
