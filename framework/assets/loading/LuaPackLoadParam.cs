using Engine;

namespace Client;

/// <summary>A loaded pack of scripts or Lua tables.</summary>
public sealed class LuaPackLoadParam : LoadParam
{
    private Dictionary<string, byte[]>? _zipDic;

    /// <summary>The files by their full names, in the order of the pack.</summary>
    public Dictionary<string, byte[]>? zipDic => _zipDic;

    public override bool isDone => _zipDic != null;

    public override bool checkRes() => _zipDic != null;

    public void onZipDecompress(string name, string entryName, byte[] data) => (_zipDic ??= [])[name] = data;

    public override void decodeFromWww(WebRequest download)
    {
        _zipDic = PackReader.Read(UtilityZip.UnzipPack(download) ?? throw new InvalidDataException("The pack can't be opened."));
    }

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        _zipDic?.Clear();
    }
}
