using System.Buffers.Binary;
using System.Diagnostics;
using System.Numerics;
using Silk.NET.OpenGL;
using StbImageSharp;
using StbImageWriteSharp;

namespace Engine;

public enum TextureFilter
{
    Point,
    Bilinear,
    Trilinear,
}

public enum TextureWrap
{
    Repeat,
    Clamp,
}

/// <summary>
/// A picture for drawing: four bytes a pixel, the first row at the bottom. The graphics card gets it when it is first drawn, and
/// again after <see cref="Apply"/>. Of pictures that were loaded, it alone keeps the pixels from then on.
/// </summary>
public class Texture : EngineObject
{
    /// <summary>Pixels on one side. Graphics cards take no more.</summary>
    internal const int Largest = 16384;

    // More in one picture is damage or a mistake, and would take gigabytes on the way.
    private const int MostPixels = 8192 * 8192;

    // What is left out while many pictures come at once: all but a 64th of the pixels.
    private const int LevelsToWait = 3;

    private byte[] _pixels;

    // The picture and its smaller copies as the graphics card shall get them, made ready where there was time for it.
    private byte[][]? _levels;
    private InternalFormat _format = InternalFormat.Rgba8;
    private bool _isLoaded;
    private bool _changed = true;
    private (int Low, int High) _changedRows = (-1, -1);
    private TextureFilter _filter = TextureFilter.Bilinear;
    private TextureWrap _wrap;
    private bool _settingsChanged = true;
    private int _sharpness;

    // The graphics card has the picture and its smaller copies from this one on.
    private int _firstLevel;

    public Texture(int width, int height, bool mipmaps = true) : this(width, height, mipmaps, new byte[BytesOf(width, height)])
    {
    }

    /// <param name="pixels">Red, green, blue, alpha; bottom row first. The texture keeps the array.</param>
    public Texture(int width, int height, bool mipmaps, byte[] pixels)
    {
        ByteSize = BytesOf(width, height);
        if (pixels.Length != 0 && pixels.Length != ByteSize)
            throw new ArgumentException($"{pixels.Length} bytes make no texture of {width} × {height}.");
        (Width, Height, HasMipmaps) = (width, height, mipmaps);
        _pixels = pixels;
    }

    /// <summary>Drivers end the program when they are asked for more than there is.</summary>
    private static int BytesOf(int width, int height) => IsPossible(width, height) ? width * height * 4
        : throw new ArgumentException($"There is no texture of {width} × {height}: a side has up to {Largest} pixels, the whole up to {MostPixels}.");

    private static bool IsPossible(int width, int height) => width is >= 1 and <= Largest && height is >= 1 and <= Largest && width * height <= MostPixels;

    public int Width { get; }

    public int Height { get; }

    public bool HasMipmaps { get; }

    /// <summary>Bytes of the pixels as the graphics card holds them, without the smaller copies.</summary>
    public int ByteSize { get; private set; }

    internal bool IsCompressed => _format != InternalFormat.Rgba8;

    public TextureFilter Filter
    {
        get => _filter;
        set => (_filter, _settingsChanged) = (value, true);
    }

    public TextureWrap Wrap
    {
        get => _wrap;
        set => (_wrap, _settingsChanged) = (value, true);
    }

    internal uint Handle { get; private protected set; }

    public ReadOnlySpan<byte> Pixels => Fetch();

    /// <summary>A PNG or JPEG as a texture of its size; null when the bytes are no such picture. Any thread may decode.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> image, bool mipmaps = true)
    {
        try
        {
            using var bytes = new PictureBytes(image.ToArray());
            // A few damaged bytes can claim a picture that fills the memory.
            if (!IsWhole(image) || ImageInfo.FromStream(bytes) is not { } size || !IsPossible(size.Width, size.Height))
                return null;
            var decoded = ImageResult.FromStream(bytes, StbImageSharp.ColorComponents.RedGreenBlueAlpha);
            var texture = new Texture(decoded.Width, decoded.Height, mipmaps, Flip(decoded.Data, decoded.Width));
            texture.MakeReady();
            return texture;
        }
        catch (Exception)
        {
            // The decoder fails in whatever way the damage leads it to.
            return null;
        }
    }

    /// <summary>Whether all pieces of a PNG lie within the file. The decoder makes room for what they claim.</summary>
    private static bool IsWhole(ReadOnlySpan<byte> image)
    {
        ReadOnlySpan<byte> signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10];
        if (!image.StartsWith(signature))
            return true;
        const int Frame = 12;
        for (long at = signature.Length; at + Frame <= image.Length;)
        {
            var length = BinaryPrimitives.ReadUInt32BigEndian(image[(int)at..]);
            if (at + Frame + length > image.Length)
                return false;
            at += Frame + length;
        }
        return true;
    }

    /// <summary>The decoder skips what a damaged picture tells it to, and would read for ever once it is beyond the end.</summary>
    private sealed class PictureBytes(byte[] bytes) : MemoryStream(bytes)
    {
        public override long Position
        {
            get => base.Position;
            set => base.Position = Math.Clamp(value, 0, Length);
        }

        public override long Seek(long offset, SeekOrigin from) =>
            Position = offset + (from == SeekOrigin.Begin ? 0 : from == SeekOrigin.Current ? Position : Length);
    }

    public byte[] EncodePng()
    {
        using var png = new MemoryStream();
        new ImageWriter().WritePng(Flip((byte[])Fetch().Clone(), Width), Width, Height, StbImageWriteSharp.ColorComponents.RedGreenBlueAlpha, png);
        return png.ToArray();
    }

    private static byte[] Flip(byte[] pixels, int width)
    {
        var stride = width * 4;
        var row = new byte[stride];
        for (int low = 0, high = pixels.Length - stride; low < high; low += stride, high -= stride)
        {
            pixels.AsSpan(low, stride).CopyTo(row);
            pixels.AsSpan(high, stride).CopyTo(pixels.AsSpan(low));
            row.CopyTo(pixels.AsSpan(high));
        }
        return pixels;
    }

    /// <summary>The pixels, from the graphics card if nobody else has them any more.</summary>
    private byte[] Fetch()
    {
        if (_pixels.Length > 0 || !_isLoaded || Handle == 0 || Graphics.Gl is not { } gl)
            return _pixels;
        MainThread.Check();
        _pixels = new byte[Width * Height * 4];
        gl.BindTexture(TextureTarget.Texture2D, Handle);
        gl.GetTexImage<byte>(TextureTarget.Texture2D, 0, PixelFormat.Rgba, PixelType.UnsignedByte, _pixels.AsSpan());
        return _pixels;
    }

    public Color GetPixel(int x, int y)
    {
        var pixels = Fetch();
        var at = ((Math.Clamp(y, 0, Height - 1) * Width) + Math.Clamp(x, 0, Width - 1)) * 4;
        return new Color(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f, pixels[at + 3] / 255f);
    }

    public void SetPixel(int x, int y, Color color)
    {
        if (x >= 0 && y >= 0 && x < Width && y < Height)
            BitConverter.TryWriteBytes(Fetch().AsSpan(((y * Width) + x) * 4), Vertex.Pack(color));
    }

    /// <summary>White pixels of these opacities, the first row on top, as fonts draw their letters. Only the changed rows travel.</summary>
    internal void SetAlpha(int x, int y, int width, int height, byte[] opacities)
    {
        for (var row = 0; row < height; row++)
        {
            for (var column = 0; column < width; column++)
                BitConverter.TryWriteBytes(_pixels.AsSpan((((y + row) * Width) + x + column) * 4), 0xffffffu | ((uint)opacities[(row * width) + column] << 24));
        }
        _changedRows = _changedRows.Low < 0
            ? (y, y + height)
            : (Math.Min(_changedRows.Low, y), Math.Max(_changedRows.High, y + height));
    }

    /// <summary>The colour at a place between 0 and 1, mixed from the four pixels around it.</summary>
    public Color Sample(float u, float v)
    {
        var (x, y) = ((u * Width) - 0.5f, (v * Height) - 0.5f);
        var (left, low) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var bottom = Color.Lerp(GetPixel(left, low), GetPixel(left + 1, low), x - left);
        var top = Color.Lerp(GetPixel(left, low + 1), GetPixel(left + 1, low + 1), x - left);
        return Color.Lerp(bottom, top, y - low);
    }

    /// <summary>Sends changed pixels to the graphics card before the next drawing.</summary>
    public void Apply()
    {
        Fetch();
        (_levels, _format, _isLoaded, _changed) = (null, InternalFormat.Rgba8, false, true);
        ByteSize = Width * Height * 4;
    }

    /// <summary>For pictures that have just been loaded: takes work off the main thread, which then only has to hand the pixels over.</summary>
    internal void MakeReady() => (_levels, _isLoaded) = (HasMipmaps ? Mipmaps.Of(_pixels, Width, Height) : [_pixels], true);

    /// <summary>Holds the picture in a quarter of the memory (an eighth without transparency); some fine detail goes.</summary>
    public void Compress()
    {
        var pixels = Fetch();
        if (Width % 4 != 0 || Height % 4 != 0 || pixels.Length == 0 || IsCompressed)
            return;
        var isOpaque = BlockCompression.IsOpaque(pixels);
        var levels = _levels ?? (HasMipmaps ? Mipmaps.Of(pixels, Width, Height) : [pixels]);
        _levels = [.. levels.Select((part, level) => BlockCompression.Encode(part, SizeAt(Width, level), SizeAt(Height, level), isOpaque))];
        _format = isOpaque ? InternalFormat.CompressedRgbS3TCDxt1Ext : InternalFormat.CompressedRgbaS3TCDxt5Ext;
        (ByteSize, _changed) = (_levels[0].Length, true);
    }

    /// <summary>Brings the texture to the graphics card, if it is not there yet, and binds it.</summary>
    internal void Bind(GL gl, int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Prepare(gl);
        if (_settingsChanged || _sharpness != Quality.Sharpness)
            ApplySettings(gl);
    }

    /// <summary>Binds the texture to the current unit with its newest pixels.</summary>
    private protected virtual void Prepare(GL gl)
    {
        if (Handle == 0)
            Handle = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Handle);
        if (_changed)
            Upload(gl);
        else if (_changedRows.Low >= 0)
            UploadRows(gl);
    }

    private void UploadRows(GL gl)
    {
        var (low, high) = _changedRows;
        _changedRows = (-1, -1);
        gl.TexSubImage2D<byte>(TextureTarget.Texture2D, 0, 0, low, (uint)Width, (uint)(high - low), PixelFormat.Rgba, PixelType.UnsignedByte, _pixels.AsSpan(low * Width * 4, (high - low) * Width * 4));
    }

    private void Upload(GL gl)
    {
        var isCompressed = IsCompressed && Graphics.CanCompress;
        var levels = _levels != null && isCompressed == IsCompressed ? _levels : [_pixels];
        var first = Math.Min(Quality.DroppedMipmaps, levels.Length - 1);
        // While many pictures come at once, each is there in few pixels first, and whole some frames later.
        var waits = _isLoaded && levels.Length > first + LevelsToWait && UploadTime.IsOver;
        if (waits)
            first += LevelsToWait;
        if (waits && _firstLevel == first)
            return;
        var start = Stopwatch.GetTimestamp();
        for (var level = first; level < levels.Length; level++)
        {
            var (pixels, width, height) = (levels[level], (uint)SizeAt(Width, level), (uint)SizeAt(Height, level));
            if (isCompressed)
                gl.CompressedTexImage2D<byte>(TextureTarget.Texture2D, level, _format, width, height, 0, (uint)pixels.Length, pixels);
            else
                gl.TexImage2D<byte>(TextureTarget.Texture2D, level, InternalFormat.Rgba8, width, height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        }
        if (HasMipmaps && levels.Length == 1)
            gl.GenerateMipmap(TextureTarget.Texture2D);
        if (first != _firstLevel)
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBaseLevel, _firstLevel = first);
        UploadTime.Add(Stopwatch.GetElapsedTime(start));
        if (waits)
            return;
        _changed = false;
        _changedRows = (-1, -1);
        _levels = null;
        if (_isLoaded && first == 0)
            _pixels = [];
    }

    private static int SizeAt(int size, int level) => Math.Max(size >> level, 1);

    private void ApplySettings(GL gl)
    {
        _settingsChanged = false;
        _sharpness = Quality.Sharpness;
        if (HasMipmaps && Graphics.CanSharpen)
            gl.TexParameter(TextureTarget.Texture2D, MaxAnisotropy, _sharpness);
        // The step between two mipmaps is never worth seeing, so bilinear means trilinear.
        var (near, far) = Filter == TextureFilter.Point
            ? (TextureMagFilter.Nearest, HasMipmaps ? TextureMinFilter.NearestMipmapNearest : TextureMinFilter.Nearest)
            : (TextureMagFilter.Linear, HasMipmaps ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear);
        var wrap = (int)(Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)near);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
    }

    // An extension that all graphics cards have, and that the standard took in much later.
    private const TextureParameterName MaxAnisotropy = (TextureParameterName)0x84FE;

    // Nobody knows the texture any more, but the graphics card still holds it, and only the main thread may tell it.
    ~Texture()
    {
        if (Handle != 0)
            MainThread.Post(DestroyNow);
    }

    protected override void Release()
    {
        GC.SuppressFinalize(this);
        if (Handle != 0)
            Graphics.Gl?.DeleteTexture(Handle);
        Handle = 0;
    }

    // ---- what shaders get where nobody set a texture

    public static readonly Texture White = Plain("white", 0xffffffff);
    public static readonly Texture Black = Plain("black", 0xff000000);
    public static readonly Texture Gray = Plain("gray", 0xff808080);

    private static Texture Plain(string name, uint color) =>
        new(1, 1, false, BitConverter.GetBytes(color)) { Name = name, IsLasting = true };
}
