using Engine;

namespace Client;

/// <summary>Checks a picture that the player wants to upload against the limits of the table "common", and cuts a part out of it.</summary>
[Scripted]
public sealed class ImageManager
{
    private const string Owner = "Image";
    private const int SmallestSide = 9;
    private const int Kilobyte = 1024;

    private const int Fine = 0;
    private const int TooLarge = 1;
    private const int TooHeavy = 2;
    private const int TooSmall = 3;
    private const int Unreadable = 4;

    private static readonly ImageManager _instance = new();

    public static ImageManager getInstance() => _instance;

    /// <summary>Answers later with the event "CHECKIMG_UPLOAD": the address, "|" and the code.</summary>
    public void checkImgNew(string? str)
    {
        if (string.IsNullOrEmpty(str))
            Answer(str, Unreadable);
        else
            LoadManager.getInstance().LoadImg(str, onLoaded, null, static (request, _) => Answer(request.url, Unreadable), null, 99, 30, 0, true);
    }

    private static void onLoaded(LoadRequest request, object? paramObj)
    {
        var resource = LoadManager.getInstance().getResource(request, Owner) as TextureLoadParam;
        var code = resource?.texture2d is not { } picture ? Unreadable
            : SizeOf(picture) is not Fine and var wrong ? wrong
            : picture.ByteSize > CommonConfig.getImgSize() * Kilobyte ? TooHeavy
            : Fine;
        LoadManager.getInstance().returnResource(resource, Owner, code != Fine);
        Answer(request.url, code);
    }

    private static void Answer(string? url, int code) => MsgUtil.callFunc("CHECKIMG_UPLOAD", $"{url}|{code}");

    /// <summary>The code of a picture file, at once.</summary>
    public int checkImg(string str)
    {
        byte[] bytes;
        try
        {
            bytes = File.ReadAllBytes(str);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return Unreadable;
        }
        return bytes.Length == 0 ? Unreadable
            : bytes.Length > CommonConfig.getImgSize() * Kilobyte ? TooHeavy
            : checkPic(bytes) is var code and (Fine or Unreadable) ? code : TooLarge;
    }

    [Unscripted]
    public int checkPic(byte[] bytes) => Texture.Decode(bytes, mipmaps: false) is { } picture ? SizeOf(picture) : Unreadable;

    private static int SizeOf(Texture picture) => picture switch
    {
        _ when picture.Width < SmallestSide || picture.Height < SmallestSide => TooSmall,
        _ when picture.Height > CommonConfig.getImgHeight() || picture.Width > CommonConfig.getImgWidth() => TooLarge,
        _ => Fine,
    };

    /// <summary>
    /// A part of a picture file as a PNG. The part is given in the size in which the player saw the picture, from its lower left
    /// corner. What lies outside the picture repeats its edge.
    /// </summary>
    public byte[] cutImage(string url, int showWidth, int showHeight, int cutLeftX, int cutLeftY, int cutWidth, int cutHeight)
    {
        var picture = Texture.Decode(File.ReadAllBytes(url), mipmaps: false) ?? throw new InvalidDataException($"{url} is no picture.");
        var part = new Texture(cutWidth, cutHeight, mipmaps: false);
        var (scaleX, scaleY) = ((float)showWidth / picture.Width, (float)showHeight / picture.Height);
        for (var j = 0; j < cutHeight; j++)
        {
            for (var i = 0; i < cutWidth; i++)
                part.SetPixel(i, j, picture.GetPixel((int)((cutLeftX + i) / scaleX), (int)((cutLeftY + j) / scaleY)));
        }
        return part.EncodePng();
    }
}
