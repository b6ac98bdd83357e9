using Engine;

namespace Client;

/// <summary>The scripts that have come but were not read yet, by their bare file names.</summary>
public sealed partial class LuaManager
{
    public readonly Dictionary<string, byte[]> luaDic = [];
    public readonly List<string> noRemoveFile = [BaseScript];

    public void onDecompress(string name, byte[] data) => luaDic[Path.GetFileNameWithoutExtension(name)] = data;

    /// <summary>Gives a script to the state that requires it. Each can be read once, so that its text does not stay in memory.</summary>
    public byte[]? getLuaBuffer(string name)
    {
        var key = Path.GetFileNameWithoutExtension(name);
        if (!luaDic.TryGetValue(key, out var code))
            return null;
        if (!noRemoveFile.Contains(key))
            luaDic.Remove(key);
        return code;
    }

    public bool isExistsLuaBuffer(string name) => luaDic.ContainsKey(name);

    /// <summary>Scripts come in packs only; there is no folder to read.</summary>
    public void readLuaFloder(string searchPattern)
    {
    }

    public void RefreshLuaFile(string luaFile)
    {
    }
}
