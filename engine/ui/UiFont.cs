using System.Numerics;
using System.Runtime.InteropServices;
using StbTrueTypeSharp;

namespace Engine;

/// <summary>
/// A TrueType font that draws each character when it is first needed, at exactly the size in which it appears on the screen.
/// All fonts share one texture; when it is full it starts anew and labels follow.
/// </summary>
public sealed unsafe class UiFont : EngineObject
{
    private const int TextureSize = 2048;
    private const int Gap = 1;

    private static readonly Lazy<UiFont> BuiltInFont = new(LoadBuiltIn);
    // Some white pixels stand before all letters, for lines and areas between them.
    private const int SolidSize = 4;

    private static int _x = SolidSize + Gap;
    private static int _y;
    private static int _rowHeight = SolidSize;

    private readonly byte[] _file;
    private readonly GCHandle _pin;
    private readonly StbTrueType.stbtt_fontinfo _info = new();
    private readonly Dictionary<int, int> _glyphs = [];
    private readonly Dictionary<(int Glyph, int Size), Glyph> _drawn = [];
    private readonly float _unitsPerLine;
    private readonly float _ascent;
    private int _generation;

    /// <summary>A character's picture: its place relative to the pen, and in the texture; both in pixels.</summary>
    public readonly record struct Glyph(Rect Place, Rect Uv);

    /// <param name="face">Which font of a collection.</param>
    public UiFont(byte[] file, int face = 0)
    {
        _file = file;
        _pin = GCHandle.Alloc(file, GCHandleType.Pinned);
        var data = (byte*)_pin.AddrOfPinnedObject();
        var offset = StbTrueType.stbtt_GetFontOffsetForIndex(data, face);
        if (offset < 0 || StbTrueType.stbtt_InitFont(_info, data, offset) == 0)
            throw new InvalidDataException("These bytes are no TrueType font.");
        int ascent, descent, gap;
        StbTrueType.stbtt_GetFontVMetrics(_info, &ascent, &descent, &gap);
        _unitsPerLine = ascent - descent;
        _ascent = ascent / _unitsPerLine;
    }

    /// <summary>Latin, Vietnamese, Chinese and Korean; what labels without another font can use.</summary>
    public static UiFont BuiltIn => BuiltInFont.Value;

    public static Texture Texture { get; private set; } = NewTexture();

    /// <summary>White pixels in <see cref="Texture"/>.</summary>
    internal static Rect Solid => new(1, 1, SolidSize - 2, SolidSize - 2);

    /// <summary>Grows when the texture starts anew, which makes all earlier places worthless.</summary>
    public static int Generation { get; private set; } = 1;

    internal byte[] File => _file;

    /// <summary>From the top of a line down to the foot of its letters, for lines of height 1.</summary>
    public float Ascent => _ascent;

    /// <summary>How far the pen moves after a character, in lines of height 1.</summary>
    public float Advance(int character, int next = 0)
    {
        int advance, bearing;
        var glyph = GlyphOf(character);
        StbTrueType.stbtt_GetGlyphHMetrics(_info, glyph, &advance, &bearing);
        var kerning = next == 0 ? 0 : StbTrueType.stbtt_GetGlyphKernAdvance(_info, glyph, GlyphOf(next));
        return (advance + kerning) / _unitsPerLine;
    }

    /// <summary>The picture of a character for lines of that many pixels.</summary>
    public Glyph Draw(int character, int pixels)
    {
        if (_generation != Generation)
        {
            _generation = Generation;
            _drawn.Clear();
        }
        var key = (GlyphOf(character), pixels);
        if (_drawn.TryGetValue(key, out var known))
            return known;

        var scale = pixels / _unitsPerLine;
        int left, top, right, bottom;
        StbTrueType.stbtt_GetGlyphBitmapBox(_info, key.Item1, scale, scale, &left, &top, &right, &bottom);
        var (width, height) = (right - left, bottom - top);
        if (width <= 0 || height <= 0)
            return _drawn[key] = default;
        var (x, y) = TakePlace(width, height);
        _generation = Generation;
        var bitmap = new byte[width * height];
        fixed (byte* first = bitmap)
            StbTrueType.stbtt_MakeGlyphBitmap(_info, first, width, height, width, scale, scale, key.Item1);
        Texture.SetAlpha(x, y, width, height, bitmap);
        return _drawn[key] = new Glyph(new Rect(left, -bottom, width, height), new Rect(x, y, width, height));
    }

    private int GlyphOf(int character) =>
        _glyphs.TryGetValue(character, out var known) ? known : _glyphs[character] = StbTrueType.stbtt_FindGlyphIndex(_info, character);

    private (int X, int Y) TakePlace(int width, int height)
    {
        if (_x + width + Gap > TextureSize)
            (_x, _y, _rowHeight) = (0, _y + _rowHeight + Gap, 0);
        if (_y + height + Gap > TextureSize)
        {
            (_x, _y, _rowHeight) = (SolidSize + Gap, 0, SolidSize);
            Texture = NewTexture();
            Generation++;
            _drawn.Clear();
        }
        var place = (_x, _y);
        _x += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        return place;
    }

    private static Texture NewTexture()
    {
        var texture = new Texture(TextureSize, TextureSize, mipmaps: false) { Name = "letters", Wrap = TextureWrap.Clamp };
        texture.SetAlpha(0, 0, SolidSize, SolidSize, [.. Enumerable.Repeat(byte.MaxValue, SolidSize * SolidSize)]);
        return texture;
    }

    private static UiFont LoadBuiltIn()
    {
        using var stream = typeof(UiFont).Assembly.GetManifestResourceStream("font.ttc")!;
        var file = new byte[stream.Length];
        stream.ReadExactly(file);
        return new UiFont(file) { Name = "built-in" };
    }

    protected override void Release() => _pin.Free();
}

internal sealed class UiFontCodec : AssetCodec<UiFont>
{
    protected override void Write(UiFont asset, AssetWriter to) => to.Array<byte>(asset.File);

    protected override Func<UiFont> Read(AssetReader from)
    {
        var font = new UiFont(from.Array<byte>());
        return () => font;
    }
}
