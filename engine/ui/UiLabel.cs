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
    Outline8,
}

/// <summary>Shows a text. Size and lines are known as soon as they are asked for.</summary>
[Scripted]
public sealed class UiLabel : UiWidget
{
    private static readonly Vector2[] Around =
        [new(1, -1), new(-1, 1), new(1, 1), new(-1, -1), new(-1.4f, 0), new(1.4f, 0), new(0, 1.4f), new(0, -1.4f)];

    private static readonly Vector2[] Circle =
        [.. Enumerable.Range(0, 24).Select(static step => new Vector2(MathF.Cos(step * MathF.Tau / 24), MathF.Sin(step * MathF.Tau / 24)) * 1.3f)];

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
    private bool _laidOut;
    private float _size;
    private int _lines;
    private int _generation;
    private float _pixels;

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
    public Func<string, string?>? Modifier { get; set; }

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
        var layout = new UiText();
        layout.Parse(text, _markup);
        var lines = layout.LayOut(_font, _fontSize, _spacing.X, _overflow == UiOverflow.ResizeFreely ? 0 : base.Width, _mostLines);
        return new Vector2(layout.Width, HeightOf(lines, _fontSize));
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
        if (letters < _layout.Letters.Count)
            return PlaceOf(_layout.Letters[letters]);
        var last = _layout.Letters[^1];
        return PlaceOf(last) + new Vector2(last.Advance, 0);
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

    private void Take(int width, int height)
    {
        if (base.Width == width && base.Height == height)
            return;
        base.Width = width;
        base.Height = height;
    }

    protected internal override void Frame()
    {
        // Letters are drawn for the window's size, and anew when their texture starts over.
        if (_generation == UiFont.Generation && _pixels == UiRoot.PixelsPerUnit)
            return;
        MarkChanged();
    }

    protected override void Fill(UiGeometry geometry)
    {
        LayOut();
        if (!_font.Exists() || _layout.Letters.Count == 0)
            return;
        _pixels = UiRoot.PixelsPerUnit;
        do
        {
            _generation = UiFont.Generation;
            geometry.Clear();
            Draw(geometry, _font, MathF.Max(_size * _pixels, 4));
        }
        while (_generation != UiFont.Generation);
    }

    /// <summary>
    /// Puts each letter onto whole pixels of the screen, which keeps small texts sharp. Texts that are turned, or that stand in the
    /// world, have no such pixels and are drawn where they are.
    /// </summary>
    private void Draw(UiGeometry geometry, UiFont font, float lineInPixels)
    {
        var pixels = (int)MathF.Round(lineInPixels);
        var (origin, perUnit) = PixelGrid() ?? (Vector2.Zero, 0);
        var texel = 1f / UiFont.Texture.Width;
        if (_effect != UiTextEffect.None)
        {
            var effect = Vertex.Pack(_effectColor with { A = _effectColor.A * Color.A });
            foreach (var way in WaysOf(_effect, _effectDistance.X * UiRoot.PixelsPerUnit))
                DrawLetters(way * _effectDistance, effect);
        }
        DrawLetters(Vector2.Zero, null);

        void DrawLetters(Vector2 shift, uint? only)
        {
            foreach (var letter in _layout.Letters)
            {
                var glyph = font.Draw(letter.Character, pixels);
                if (glyph.Place.Width == 0)
                    continue;
                // The pen stands at the foot of the letter.
                var pen = PlaceOf(letter) - new Vector2(0, font.Ascent * _size);
                var unit = _size / pixels;
                if (perUnit > 0)
                {
                    unit = 1 / perUnit;
                    var onScreen = origin + (pen * perUnit);
                    pen = (new Vector2(MathF.Round(onScreen.X), MathF.Round(onScreen.Y)) - origin) * unit;
                }
                pen += shift;
                var place = new Rect(pen.X + (glyph.Place.X * unit), pen.Y + (glyph.Place.Y * unit), glyph.Place.Width * unit, glyph.Place.Height * unit);
                var uv = new Rect(glyph.Uv.X * texel, (glyph.Uv.Y + glyph.Uv.Height) * texel, glyph.Uv.Width * texel, -glyph.Uv.Height * texel);
                var (low, high) = only is { } plain ? (plain, plain) : (ColorOf(letter, _gradientBottom), ColorOf(letter, _gradientTop));
                geometry.Quad(place, uv, low, high);
            }
        }
    }

    /// <summary>Where the label's own origin lies on the screen, and how many pixels a unit of it takes.</summary>
    private (Vector2 Origin, float PerUnit)? PixelGrid()
    {
        if (UiRoot.All.Count == 0)
            return null;
        var place = Object.LocalToWorld * UiRoot.All[0].Object.WorldToLocal;
        if (MathF.Abs(place.M12) + MathF.Abs(place.M21) > 1e-4f || MathF.Abs(place.M11 - 1) > 1e-3f)
            return null;
        var perUnit = UiRoot.PixelsPerUnit;
        return (new Vector2((Screen.Width / 2f) + (place.M41 * perUnit), (Screen.Height / 2f) + (place.M42 * perUnit)), perUnit);
    }

    /// <summary>Thick rims need more copies of the letters, or their corners show.</summary>
    private static Vector2[] WaysOf(UiTextEffect effect, float pixels) => effect switch
    {
        UiTextEffect.Shadow => Around[..1],
        UiTextEffect.Outline => Around[..4],
        _ => pixels > 1.5f ? Circle : Around,
    };

    private uint ColorOf(in UiText.Letter letter, Color gradient)
    {
        if (letter.Color is { } own)
            return (own & 0xffffff) | ((uint)((own >> 24) * Color.A) << 24);
        return Vertex.Pack(_gradient ? Color * gradient : Color);
    }
}
