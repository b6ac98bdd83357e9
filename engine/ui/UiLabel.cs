using System.Numerics;

namespace Engine;

public enum UiOverflow
{
    /// <summary>Letters shrink until the text fits.</summary>
    Shrink,

    /// <summary>What does not fit is left out.</summary>
    Clamp,

    /// <summary>The label takes the size of its text.</summary>
    ResizeFreely,

    /// <summary>Lines break at the label's width; its height follows.</summary>
    ResizeHeight,
}

public enum UiTextEffect
{
    None,
    Shadow,
    Outline,

    /// <summary>Looks like <see cref="Outline"/>, which is round already.</summary>
    Outline8,
}

/// <summary>Shows a text. Size and lines are known as soon as they are asked for.</summary>
[Scripted]
public sealed class UiLabel : UiWidget
{
    private const int SmallestPixels = 4;
    private const float EnlargingStep = 1.25f;

    // Of a capital letter, in lines.
    private const float CapitalHeight = 0.6f;

    // For texts that no label shows.
    private static readonly UiText Measure = new();

    private readonly UiText _layout = new();
    private UiFont? _font;
    private string _text = "";
    private int _fontSize = 20;
    private UiOverflow _overflow;
    private int _mostLines;
    private Vector2 _spacing;
    private UiTextEffect _effect;
    private Color _effectColor = Color.Black;
    private Vector2 _effectDistance = Vector2.One;
    private bool _gradient;
    private Color _gradientTop = Color.White;
    private Color _gradientBottom = Color.Hex(0xb3b3b3);
    private bool _markup = true;
    private Func<string, string?>? _modifier;
    private bool _laidOut;
    private float _size;
    private int _lines;

    public UiFont? Font
    {
        get => _font;
        set => Relay(Change(ref _font, value));
    }

    public string Text
    {
        get => _text;
        set => Relay(Change(ref _text, value ?? ""));
    }

    /// <summary>Height of a line in units.</summary>
    public int FontSize
    {
        get => _fontSize;
        set => Relay(Change(ref _fontSize, Math.Max(value, 1)));
    }

    public UiOverflow Overflow
    {
        get => _overflow;
        set => Relay(Change(ref _overflow, value));
    }

    /// <summary>0 for any number.</summary>
    public int MostLines
    {
        get => _mostLines;
        set => Relay(Change(ref _mostLines, value));
    }

    /// <summary>More room between letters and between lines.</summary>
    public Vector2 Spacing
    {
        get => _spacing;
        set => Relay(Change(ref _spacing, value));
    }

    public UiTextEffect Effect
    {
        get => _effect;
        set => Change(ref _effect, value);
    }

    public Color EffectColor
    {
        get => _effectColor;
        set => Change(ref _effectColor, value);
    }

    public Vector2 EffectDistance
    {
        get => _effectDistance;
        set => Change(ref _effectDistance, value);
    }

    public bool Gradient
    {
        get => _gradient;
        set => Change(ref _gradient, value);
    }

    public Color GradientTop
    {
        get => _gradientTop;
        set => Change(ref _gradientTop, value);
    }

    public Color GradientBottom
    {
        get => _gradientBottom;
        set => Change(ref _gradientBottom, value);
    }

    /// <summary>Reads [FF0000]colours[-] and [url=x]links[/url].</summary>
    public bool Markup
    {
        get => _markup;
        set => Relay(Change(ref _markup, value));
    }

    /// <summary>Changes the text on its way to the screen.</summary>
    [NotData]
    public Func<string, string?>? Modifier
    {
        get => _modifier;
        set => Relay(Change(ref _modifier, value));
    }

    public override int Width
    {
        get
        {
            if (_overflow == UiOverflow.ResizeFreely)
                LayOut();
            return base.Width;
        }
        set
        {
            base.Width = value;
            Relay(true);
        }
    }

    public override void SetSize(int width, int height)
    {
        Relay(true);
        base.SetSize(width, height);
    }

    public override int Height
    {
        get
        {
            if (_overflow is UiOverflow.ResizeFreely or UiOverflow.ResizeHeight)
                LayOut();
            return base.Height;
        }
        set
        {
            base.Height = value;
            Relay(true);
        }
    }

    /// <summary>What the text itself takes.</summary>
    public Vector2 PrintedSize
    {
        get
        {
            LayOut();
            return new Vector2(_layout.Width, HeightOf(_lines, _size));
        }
    }

    internal override Texture? Picture => UiFont.Texture;

    /// <summary>The size that another text would take here.</summary>
    public Vector2 SizeOf(string text)
    {
        if (!_font.Exists())
            return Vector2.Zero;
        Measure.Parse(text, _markup);
        var lines = Measure.LayOut(_font, _fontSize, _spacing.X, _overflow == UiOverflow.ResizeFreely ? 0 : base.Width, _mostLines);
        return new Vector2(Measure.Width, HeightOf(lines, _fontSize));
    }

    /// <summary>How wide these letters stand in one line, whatever they say.</summary>
    internal float WidthOf(string letters)
    {
        if (!_font.Exists())
            return 0;
        Measure.Parse(letters, markup: false);
        Measure.LayOut(_font, _fontSize, _spacing.X, 0, 0);
        return Measure.Width;
    }

    /// <summary>The link under a point of the world, or "".</summary>
    public string LinkAt(Vector3 worldPoint)
    {
        var letter = LetterAt(worldPoint);
        return letter < 0 ? "" : _layout.LinkAt(letter);
    }

    private int LetterAt(Vector3 worldPoint)
    {
        LayOut();
        var point = Object.ToLocal(worldPoint);
        for (var i = 0; i < _layout.Letters.Count; i++)
        {
            var letter = _layout.Letters[i];
            var corner = PlaceOf(letter);
            if (point.Y <= corner.Y && point.Y > corner.Y - _size - _spacing.Y && point.X >= corner.X && point.X < corner.X + letter.Advance)
                return i;
        }
        return -1;
    }

    /// <summary>How many letters stand before a point of the world, in the line nearest to it.</summary>
    internal int CaretAt(Vector3 worldPoint)
    {
        LayOut();
        var point = Object.ToLocal(worldPoint);
        var (best, nearest) = (0, float.MaxValue);
        for (var i = 0; i <= _layout.Letters.Count; i++)
        {
            var place = CaretPlace(i);
            var distance = MathF.Abs(point.X - place.X) + (MathF.Abs(point.Y - place.Y + (_size / 2)) * 100);
            if (distance < nearest)
                (best, nearest) = (i, distance);
        }
        return best;
    }

    /// <summary>The upper end of the gap after so many letters, in the label's own space.</summary>
    internal Vector2 CaretPlace(int letters)
    {
        LayOut();
        if (_layout.Letters.Count == 0)
        {
            var (column, row) = ((int)Pivot % 3, (int)Pivot / 3);
            var rect = LocalRect;
            return new Vector2(rect.X + (rect.Width * column / 2), rect.Top - ((rect.Height - _size) * row / 2));
        }
        if (letters < _layout.Letters.Count && _layout.Letters[letters] is var next)
            return PlaceOf(next) + new Vector2(next.Start - next.X, 0);
        var last = _layout.Letters[^1];
        return PlaceOf(last) + new Vector2(last.End - last.X, 0);
    }

    /// <summary>The upper left corner of a letter's cell, in the label's own space.</summary>
    private Vector2 PlaceOf(in UiText.Letter letter)
    {
        var rect = LocalRect;
        var (column, row) = ((int)Pivot % 3, (int)Pivot / 3);
        var left = rect.X + ((rect.Width - _layout.LineWidths[letter.Line]) * column / 2);
        var top = rect.Top - ((rect.Height - HeightOf(_lines, _size)) * row / 2);
        return new Vector2(left + letter.X, top - (letter.Line * (_size + _spacing.Y)));
    }

    private void Relay(bool changed) => _laidOut &= !changed;

    private float HeightOf(int lines, float size) => lines == 0 ? 0 : (lines * size) + ((lines - 1) * _spacing.Y);

    private void LayOut()
    {
        if (_laidOut)
            return;
        _laidOut = true;
        _lines = 0;
        _size = _fontSize;
        _layout.Parse(_font.Exists() ? Modifier?.Invoke(_text) ?? _text : "", _markup);
        if (!_font.Exists())
        {
            _layout.LayOut(UiFont.BuiltIn, 1, 0, 0, 0);
            return;
        }
        var (width, height) = (base.Width, base.Height);
        switch (_overflow)
        {
            case UiOverflow.ResizeFreely:
                _lines = _layout.LayOut(_font, _size, _spacing.X, 0, _mostLines);
                Take((int)MathF.Ceiling(_layout.Width), (int)MathF.Ceiling(HeightOf(_lines, _size)));
                break;
            case UiOverflow.ResizeHeight:
                _lines = _layout.LayOut(_font, _size, _spacing.X, width, _mostLines);
                Take(width, (int)MathF.Ceiling(HeightOf(_lines, _size)));
                break;
            case UiOverflow.Clamp:
                var room = Math.Max(1, (int)((height + _spacing.Y + 0.5f) / (_size + _spacing.Y)));
                _lines = _layout.LayOut(_font, _size, _spacing.X, width, _mostLines > 0 ? Math.Min(_mostLines, room) : room);
                break;
            default:
                for (; ; _size = MathF.Max(_size * 0.92f, 4))
                {
                    _lines = _layout.LayOut(_font, _size, _spacing.X, width, _mostLines);
                    if (_size <= 4 || (_layout.Width <= width + 0.5f && HeightOf(_lines, _size) <= height + 0.5f))
                        break;
                }
                break;
        }
    }

    private void Take(int width, int height) => base.SetSize(width, height);

    protected override void Fill(UiGeometry geometry)
    {
        LayOut();
        if (!_font.Exists() || _layout.Letters.Count == 0)
            return;
        // New letters can fill their texture. One start anew makes room enough for all but absurd texts.
        for (var tries = 0; tries < 2; tries++)
        {
            var generation = UiFont.Generation;
            geometry.Clear();
            Draw(geometry, _font);
            if (generation == UiFont.Generation)
                break;
        }
    }

    /// <summary>
    /// Letters are drawn in the size that they have on the screen and stand on whole pixels, which keeps small texts sharp. Texts
    /// that are turned, enlarged, or stand in the world, have no such pixels and are drawn where they are.
    /// </summary>
    private void Draw(UiGeometry geometry, UiFont font)
    {
        var perUnit = UiRoot.PixelsPerUnit;
        var place = PlaceInPanel;
        var isStraight = Panel!.PixelsPerUnit > 0 && MathF.Abs(place.M12) + MathF.Abs(place.M21) < 1e-4f;
        var enlarged = isStraight ? Enlarged(Panel.PixelsPerUnit / perUnit * place.M11) : 0;
        var onPixels = enlarged == 1;
        if (enlarged > 1)
            perUnit *= enlarged;
        var pixels = Math.Max((int)MathF.Round(_size * perUnit), SmallestPixels);
        var unit = onPixels ? 1 / perUnit : _size / pixels;
        var texel = 1f / UiFont.Texture.Width;

        if (_effect != UiTextEffect.None && _effectDistance != Vector2.Zero)
        {
            var color = Vertex.Pack(_effectColor with { A = _effectColor.A * Color.A });
            var distance = _effectDistance / unit;
            if (_effect == UiTextEffect.Shadow)
                DrawLetters(WholePixels(distance.X) * unit, -WholePixels(distance.Y) * unit, 0, color);
            else
                DrawLetters(0, 0, MathF.Max(MathF.Max(MathF.Abs(distance.X), MathF.Abs(distance.Y)), 1), color);
        }
        DrawLetters(0, 0, 0, null);

        void DrawLetters(float right, float up, float rim, uint? only)
        {
            foreach (var letter in _layout.Letters)
            {
                // The pen stands at the foot of the letter.
                var foot = PlaceOf(letter) - new Vector2(0, font.Ascent * _size);
                if (letter.Signs == null)
                    DrawSign(letter, font, font.GlyphOf(letter.Character), foot);
                foreach (var sign in letter.Signs ?? [])
                    DrawSign(letter, letter.Writing!.Font, sign.Glyph, foot + (sign.Place * _size));
            }

            void DrawSign(in UiText.Letter letter, UiFont from, int number, Vector2 pen)
            {
                var step = 0;
                if (onPixels)
                {
                    var origin = new Vector2(place.M41, place.M42);
                    var point = (pen + origin) * perUnit;
                    var steps = UiFont.UsesSteps(pixels) ? UiFont.Steps : 1;
                    var x = (int)MathF.Round(point.X * steps);
                    step = x & (steps - 1);
                    pen = (new Vector2((x - step) / steps, MathF.Round(point.Y)) * unit) - origin;
                }
                var glyph = from.DrawGlyph(number, pixels, step, rim);
                if (glyph.Place.Width == 0)
                    return;
                var corner = pen + new Vector2(right + (glyph.Place.X * unit), up + (glyph.Place.Y * unit));
                var box = new Rect(corner.X, corner.Y, glyph.Place.Width * unit, glyph.Place.Height * unit);
                var uv = new Rect(glyph.Uv.X * texel, glyph.Uv.Top * texel, glyph.Uv.Width * texel, -glyph.Uv.Height * texel);
                var (low, high) = only is { } plain
                    ? (plain, plain)
                    : (ColorOf(letter, (box.Y - pen.Y) / _size), ColorOf(letter, (box.Top - pen.Y) / _size));
                geometry.Quad(box, uv, low, high);
            }
        }
    }

    /// <summary>
    /// How much larger letters are drawn for a text of that scale: 1 only for those that keep to the pixels, 0 for smaller ones,
    /// which shrink what is there. It goes up in steps, or a window that grows would draw its texts anew in each frame.
    /// </summary>
    internal static float Enlarged(float scale) =>
        MathF.Abs(scale - 1) < 1e-3f ? 1 : scale < 1 ? 0 : MathF.Pow(EnlargingStep, MathF.Ceiling(MathF.Log(scale, EnlargingStep)));

    /// <summary>Short ways don't vanish in small windows.</summary>
    private static float WholePixels(float distance) => distance == 0 ? 0 : MathF.CopySign(MathF.Max(MathF.Round(MathF.Abs(distance)), 1), distance);

    /// <param name="height">Above the letters' foot, in lines.</param>
    private uint ColorOf(in UiText.Letter letter, float height)
    {
        if (letter.Color is { } own)
            return (own & 0xffffff) | ((uint)((own >> 24) * Color.A) << 24);
        return Vertex.Pack(_gradient ? Color * Color.Lerp(_gradientBottom, _gradientTop, Math.Clamp(height / CapitalHeight, 0, 1)) : Color);
    }
}
