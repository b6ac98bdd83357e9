/*
 * Turns downloaded bytes into typed resources: pictures, bundles and the assets picked out of
 * them, JSON, raw bytes and archives. Bytes enter through initByBytes or decodeFromWww. JSON text,
 * raw bytes and archives are ready when that call returns, while pictures and bundles start an
 * Operation whose result is taken over by a later checkAsync. While such an operation is held
 * isDone is false; afterwards checkRes tells whether there is something to use.
 */
using System.Security.Cryptography;
using System.Text.Json.Nodes;
using Engine;

namespace Client;

/// <summary>A picture, made ready on another thread. Those below "/images" are encrypted, except the ones that show while loading.</summary>
public sealed class TextureLoadParam : LoadParam
{
    // Kept for the scripts, which switch them: pictures never hold up the frame.
    public static bool isAsyncCompress;
    public static bool isAsyncLoad;

    private Operation<Texture>? _making;
    private Texture? _texture2d;

    /// <summary>
    /// The field keeps its reference after Destroy, so Exists decides whether the picture can still
    /// be handed out.
    /// </summary>
    public Texture? texture2d => _texture2d.Exists() ? _texture2d : null;

    public override bool isDone => _making == null;

    public override bool checkRes() => _texture2d.Exists();

    public override void decodeFromWww(WebRequest download)
    {
        // Both are read before the worker starts, so the worker does not touch the download
        // itself.
        var (bytes, plain) = (download.Bytes, (Texture?)download.Decoded);
        // "/images/icons/a.png" counts as encrypted; "/images/loading/a.png" does not, nor does
        // any address without "/images/".
        var encrypted = download.Url.Contains("/images/") && !download.Url.Contains("/images/loading");
        // A plain picture where an encrypted one belongs shows, too.
        _making = Worker.Run(() => Compressed((encrypted ? Decrypt(bytes) : null) ?? plain ?? Texture.Decode(bytes)));
    }

    public override void initByBytes(byte[] bytes) => _making = Worker.Run(() => Compressed(Texture.Decode(bytes)));

    public override void checkAsync()
    {
        if (_making is not { IsDone: true } made)
            return;
        // Cleared first, so a failure is thrown only once and isDone turns true either way.
        _making = null;
        _texture2d = made.Result ?? throw new InvalidDataException(made.Error);
    }

    private static Texture Compressed(Texture? picture)
    {
        if (picture == null)
            throw new InvalidDataException("This is no picture.");
        picture.Compress();
        return picture;
    }

    /// <summary>
    /// Null when decryption fails, which sends the caller on to the plain picture; other exceptions
    /// pass through and fail the operation.
    /// </summary>
    private static Texture? Decrypt(byte[] bytes)
    {
        try
        {
            return Texture.Decode(Utils.DecryptBytes(bytes, GameData.key_texture_encryption), mipmaps: false);
        }
        catch (CryptographicException)
        {
            return null;
        }
    }

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        _texture2d?.DestroyNow();
    }
}

/// <summary>A resource out of a bundle, which is opened without stopping the frame and stays open as long as the resource.</summary>
public abstract class BundleLoadParam : LoadParam
{
    private Operation<Bundle>? _creation;

    protected Bundle? assetbundle { get; private set; }

    public override bool isDone => _creation == null;

    public override bool checkRes() => assetbundle.Exists();

    public override void initByBytes(byte[] bytes)
    {
        _creation = Bundle.Load(bytes);
        // A bundle that is open at once is taken over without waiting for the next check, so a
        // failure can be thrown from this call, too.
        checkAsync();
    }

    public override void checkAsync()
    {
        if (_creation is not { IsDone: true } creation)
            return;
        _creation = null;
        if (creation.Result == null)
            throw new InvalidDataException(creation.Error ?? "The bundle can't be opened.");
        assetbundle = creation.Result;
        opened(assetbundle);
    }

    /// <summary>
    /// Runs once the bundle is stored; overrides pick their asset out of it here.
    /// </summary>
    protected virtual void opened(Bundle bundle)
    {
    }

    /// <summary>
    /// True makes Destroy leave the bundle open, whether it has arrived or is still being opened.
    /// </summary>
    protected virtual bool outlivesCache => false;

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        if (outlivesCache)
            return;
        // What still arrives belongs to nobody.
        if (_creation is { } creation)
            creation.Then(() => creation.Result?.Unload(true));
        assetbundle?.Unload(true);
        assetbundle = null;
    }
}

public sealed class AtlasLoadParam : BundleLoadParam
{
    /// <summary>
    /// Null when the bundle holds no atlas; checkRes looks at the bundle alone.
    /// </summary>
    public UiAtlas? uiatlas { get; private set; }

    protected override void opened(Bundle bundle) => uiatlas = bundle.MainAsset as UiAtlas ?? bundle.GetAll<UiAtlas>().FirstOrDefault();
}

public sealed class FontLoadParam : BundleLoadParam
{
    public UiFont? font { get; private set; }

    protected override void opened(Bundle bundle) => font = bundle.GetAll<UiFont>().FirstOrDefault();
}

public sealed class AudioLoadParam : BundleLoadParam
{
    public AudioClip? audioClip { get; private set; }

    protected override void opened(Bundle bundle) => audioClip = bundle.MainAsset as AudioClip ?? bundle.GetAll<AudioClip>().FirstOrDefault();
}

/// <summary>Materials by name. They stay, because models everywhere use them.</summary>
public sealed class MaterialLoadParam : BundleLoadParam
{
    public Material? getMaterial(string str) => assetbundle?.Get<Material>(str);

    public override bool checkDispose(bool checkNoUse) => false;
}

public sealed class JsonLoadParam : LoadParam
{
    private string? _text;
    private JsonObject? dic;

    public string? text => _text;

    /// <summary>
    /// Parsed on first use and then kept, so callers share one object and see each other's changes.
    /// </summary>
    public JsonObject? jsonObj => dic ??= _text == null ? null : JsonUtil.ParseObject(_text);

    public override bool checkRes() => _text != null;

    public override void decodeFromWww(WebRequest download) => _text = download.Text;

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        (_text, dic) = (null, null);
    }
}

public sealed class BinrayLoadParam : LoadParam
{
    public byte[]? bytes { get; private set; }

    public override bool checkRes() => bytes != null;

    public override void initByBytes(byte[] bytes) => this.bytes = bytes;
}

/// <summary>A whole archive, by the files' bare names.</summary>
public sealed class ZipLoadParam : LoadParam
{
    public Dictionary<string, byte[]>? zipDic { get; private set; }

    public override bool checkRes() => zipDic != null;

    /// <summary>
    /// "ui/icons/a.png" looks up "a.png"; without a slash LastIndexOf gives -1, and the whole name
    /// is used.
    /// </summary>
    public byte[]? getZipByte(string str) => zipDic?.GetValueOrDefault(str[(str.LastIndexOf('/') + 1)..]);

    public override void initByBytes(byte[] bytes)
    {
        zipDic = [];
        // This only stores the archive and the callback in the shared manager; onEnterFrame reads
        // everything before it returns, so the two calls belong together in this order.
        ZipManager.getInstance().decompress(bytes, onZipDecompress, 0);
        ZipManager.getInstance().onEnterFrame();
    }

    /// <summary>
    /// Files with the same bare name share a key: after "a/x.txt", "b/x.txt" replaces it.
    /// </summary>
    public void onZipDecompress(string name, string entryName, byte[] data) => zipDic![name] = data;
}
