using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using StbTrueTypeSharp;

namespace Engine;

/// <summary>
/// A TrueType font that draws each character when it is first needed, at exactly the size in which it appears on the screen.
/// All fonts share one texture, which grows when it is full; labels then follow.
/// </summary>
[Scripted]
public sealed unsafe class UiFont : EngineObject
{
    private const int SmallestTexture = 1024;
    private const int LargestTexture = 4096;
    private const int MostPixels = 256;

    /// <summary>Small letters are drawn at so many places between two pixels, or their distances would look uneven.</summary>
    internal const int Steps = 4;

    private const int LargestInSteps = 32;

    // Tables end where they say, but a letter may be read further than it is long: this far at the most.
    private const int RoomBehindFile = 1 << 20;

    // Around each letter: what lies between pixels is mixed with its neighbours, and those must be empty.
    private const int Margin = 1;

    // Some white pixels stand before all letters, for lines and areas between them.
    private const int SolidSize = 4;

    private static readonly Lazy<UiFont> BuiltInFont = new(LoadBuiltIn);
    private static int _x = SolidSize + Margin;
    private static int _y;
    private static int _rowHeight = SolidSize;

    private readonly byte[] _file;
    private readonly int _length;
    private readonly StbTrueType.stbtt_fontinfo _info = new();
    private readonly Dictionary<int, int> _glyphs = [];
    private readonly Dictionary<(int Character, int Next), float> _advances = [];
    private readonly Dictionary<(int Glyph, int Size, int Rim, int Step), Glyph> _drawn = [];
    private readonly float _unitsPerLine;
    private int _generation;

    /// <summary>A character's picture: its place relative to the pen, and in the texture; both in pixels.</summary>
    public readonly record struct Glyph(Rect Place, Rect Uv);

    /// <summary>A file of one font, or the first font of a collection.</summary>
    /// <param name="like">Stands in one line with that font: its letters get the same size, however high its own lines are.</param>
    /// <exception cref="InvalidDataException">The file is damaged or no font.</exception>
    public UiFont(byte[] file, UiFont? like = null)
    {
        // An array that never moves, and goes when nobody needs the font any more.
        _file = GC.AllocateArray<byte>(file.Length + RoomBehindFile, pinned: true);
        _length = file.Length;
        file.CopyTo(_file, 0);
        var data = (byte*)Unsafe.AsPointer(ref MemoryMarshal.GetArrayDataReference(_file));
        var offset = StbTrueType.stbtt_GetFontOffsetForIndex(data, 0);
        FontTables.Check(file, offset);
        if (StbTrueType.stbtt_InitFont(_info, data, offset) == 0)
            throw new InvalidDataException("The font is of a kind that can't be drawn.");
        int ascent, descent, gap;
        StbTrueType.stbtt_GetFontVMetrics(_info, &ascent, &descent, &gap);
        _unitsPerLine = like == null ? ascent - descent : like._unitsPerLine * UnitsPerEm / like.UnitsPerEm;
        Ascent = ascent / _unitsPerLine;
    }

    /// <summary>Latin, Greek, Cyrillic, Chinese, Japanese and Korean; what labels without another font can use. See <see cref="UiWriting"/> for the rest.</summary>
    public static UiFont BuiltIn => BuiltInFont.Value;

    public static Texture Texture { get; private set; } = NewTexture(SmallestTexture);

    /// <summary>White pixels in <see cref="Texture"/>.</summary>
    internal static Rect Solid => new(1, 1, SolidSize - 2, SolidSize - 2);

    /// <summary>Grows when the texture starts anew, which makes all earlier places worthless.</summary>
    public static int Generation { get; private set; } = 1;

    internal ReadOnlySpan<byte> File => _file.AsSpan(0, _length);

    /// <summary>Of the file, which never moves.</summary>
    internal nint Address => Marshal.UnsafeAddrOfPinnedArrayElement(_file, 0);

    /// <summary>How many units of the font's file a line of height 1 has.</summary>
    internal float UnitsPerLine => _unitsPerLine;

    private float UnitsPerEm => 1 / StbTrueType.stbtt_ScaleForMappingEmToPixels(_info, 1);

    /// <summary>From the top of a line down to the foot of its letters, for lines of height 1.</summary>
    public float Ascent { get; }

    /// <summary>How far the pen moves after a character, in lines of height 1.</summary>
    public float Advance(int character, int next = 0)
    {
        if (_advances.TryGetValue((character, next), out var known))
            return known;
        int advance, bearing;
        var glyph = GlyphOf(character);
        StbTrueType.stbtt_GetGlyphHMetrics(_info, glyph, &advance, &bearing);
        var kerning = next == 0 ? 0 : StbTrueType.stbtt_GetGlyphKernAdvance(_info, glyph, GlyphOf(next));
        return _advances[(character, next)] = (advance + kerning) / _unitsPerLine;
    }

    internal static bool UsesSteps(int pixels) => pixels <= LargestInSteps;

    /// <summary>The picture of a character for lines of that many pixels.</summary>
    /// <param name="step">How far right of a pixel the pen stands, from 0 to <see cref="Steps"/> - 1; see <see cref="UsesSteps"/>.</param>
    /// <param name="rim">How many pixels wider it is on all sides, as an outline behind the letter needs it.</param>
    public Glyph Draw(int character, int pixels, int step = 0, float rim = 0) => DrawGlyph(GlyphOf(character), pixels, step, rim);

    /// <param name="glyph">A number of the font's own; several may stand for one character.</param>
    internal Glyph DrawGlyph(int glyph, int pixels, int step, float rim)
    {
        ForgetOld();
        var key = (glyph, pixels, (int)(rim * 8), step);
        if (_drawn.TryGetValue(key, out var known))
            return known;

        // Nobody sees a difference in giant letters, but the texture would be full of them.
        var drawn = Math.Min(pixels, MostPixels);
        var stretch = (float)pixels / drawn;
        var scale = drawn / _unitsPerLine;
        int left, top, right, bottom;
        var shift = (float)step / Steps;
        StbTrueType.stbtt_GetGlyphBitmapBoxSubpixel(_info, glyph, scale, scale, shift, 0, &left, &top, &right, &bottom);
        if (right <= left || bottom <= top)
            return _drawn[key] = default;
        rim /= stretch;
        var border = Margin + (int)MathF.Ceiling(rim);
        (left, top, right, bottom) = (left - border, top - border, right + border, bottom + border);
        var (width, height) = (right - left, bottom - top);
        var (x, y) = TakePlace(width, height);
        ForgetOld();
        var bitmap = new byte[width * height];
        fixed (byte* first = bitmap)
            StbTrueType.stbtt_MakeGlyphBitmapSubpixel(_info, first + (border * width) + border, width - (border * 2), height - (border * 2), width, scale, scale, shift, 0, glyph);
        if (rim > 0)
            bitmap = Widen(bitmap, width, height, rim);
        Texture.SetAlpha(x, y, width, height, bitmap);
        return _drawn[key] = new Glyph(
            new Rect(left * stretch, -bottom * stretch, width * stretch, height * stretch),
            new Rect(x, y, width, height));
    }

    private void ForgetOld()
    {
        if (_generation == Generation)
            return;
        _generation = Generation;
        _drawn.Clear();
    }

    /// <summary>Each pixel takes the strongest one within reach, so that corners become round.</summary>
    private static byte[] Widen(byte[] letter, int width, int height, float by)
    {
        var wide = new byte[letter.Length];
        var reach = (int)MathF.Ceiling(by);
        for (var dy = -reach; dy <= reach; dy++)
        {
            for (var dx = -reach; dx <= reach; dx++)
            {
                var strength = (int)(Math.Clamp(by + 1 - MathF.Sqrt((dx * dx) + (dy * dy)), 0, 1) * 256);
                if (strength == 0)
                    continue;
                for (var y = Math.Max(0, -dy); y < Math.Min(height, height - dy); y++)
                {
                    var from = letter.AsSpan(((y + dy) * width) + Math.Max(0, dx), width - Math.Abs(dx));
                    var to = wide.AsSpan((y * width) + Math.Max(0, -dx), from.Length);
                    for (var x = 0; x < from.Length; x++)
                        to[x] = Math.Max(to[x], (byte)(from[x] * strength >> 8));
                }
            }
        }
        return wide;
    }

    internal int GlyphOf(int character)
    {
        if (_glyphs.TryGetValue(character, out var known))
            return known;
        // Tabs and the like have no picture, but must not show as an unknown letter.
        return _glyphs[character] = StbTrueType.stbtt_FindGlyphIndex(_info, Math.Max(character, ' '));
    }

    private static (int X, int Y) TakePlace(int width, int height)
    {
        if (_x + width > Texture.Width)
            (_x, _y, _rowHeight) = (0, _y + _rowHeight, 0);
        if (_y + height > Texture.Height)
        {
            (_x, _y, _rowHeight) = (SolidSize + Margin, 0, SolidSize);
            // Labels move to the new one before the frame is drawn.
            Texture.Destroy();
            Texture = NewTexture(Math.Min(Texture.Width * 2, LargestTexture));
            Generation++;
        }
        var place = (_x, _y);
        _x += width;
        _rowHeight = Math.Max(_rowHeight, height);
        return place;
    }

    private static Texture NewTexture(int size)
    {
        var texture = new Texture(size, size, mipmaps: false) { Name = "letters", Wrap = TextureWrap.Clamp };
        texture.SetAlpha(0, 0, SolidSize, SolidSize, [.. Enumerable.Repeat(byte.MaxValue, SolidSize * SolidSize)]);
        return texture;
    }

    private static UiFont LoadBuiltIn() => new(ReadFile("font.ttc")) { Name = "built-in", IsLasting = true };

    internal static byte[] ReadFile(string name)
    {
        using var stream = typeof(UiFont).Assembly.GetManifestResourceStream(name)!;
        var file = new byte[stream.Length];
        stream.ReadExactly(file);
        return file;
    }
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
