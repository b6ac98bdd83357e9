using Engine;

namespace Client;

/// <summary>
/// Which pack holds a resource, from the pack configuration. Until one has come, no resource is in a pack. For games that put
/// resources together: this client loads each by itself.
/// </summary>
public sealed class PackFileManager
{
    private const string Owner = "packfile";

    private static readonly PackFileManager _instance = new();

    private Dictionary<string, string>? packDic;

    public static PackFileManager getInstance() => _instance;

    /// <summary>Whoever uses packs loads their configuration, <see cref="UrlManager.PACK_FILE_NAME"/>, with these two callbacks.</summary>
    public void initPackConfig()
    {
    }

    public void onFileLoaded(LoadRequest lr, object? o)
    {
        var resource = LoadManager.getInstance().getResource(lr, Owner);
        packDic ??= [];
        foreach (var (name, pack) in (resource as JsonLoadParam)?.jsonObj ?? [])
            packDic[name] = JsonUtil.TextOf(pack) ?? "";
        LoadManager.getInstance().returnResource(resource, Owner, true);
        MsgUtil.callFunc("FILE_PACK_INIT");
    }

    public void onLoadError(LoadRequest lr, object? paramObj) => MsgUtil.callFunc("FILE_PACK_INIT");

    public string? getPackFileName(string resName) => packDic?.GetValueOrDefault(resName);
}
