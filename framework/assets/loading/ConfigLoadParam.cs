using System.Text;
using Engine;

namespace Client;

/// <summary>A loaded framework table.</summary>
public sealed class ConfigLoadParam : LoadParam
{
    private IConfigDataBase? _config;
    private byte[]? _bytes;

    public override bool isDone => _bytes != null || _config != null;

    public override bool checkRes() => isDone;

    public override void decodeFromWww(WebRequest download)
    {
        var files = PackReader.Read(UtilityZip.UnzipPack(download) ?? throw new InvalidDataException("The pack can't be opened."));
        _bytes = files.Count > 0 ? files.Last().Value : throw new InvalidDataException("The pack is empty.");
    }

    public IConfigDataBase? getConfig(string name)
    {
        if (_config != null || _bytes == null || Tables.Make(name) is not { } config)
            return _config;
        var text = Encoding.UTF8.GetString(_bytes).TrimStart('\ufeff');
        // Dropped first: a damaged table counts as not loaded, and the next request fetches it anew.
        _bytes = null;
        config.decodeFromStr(text);
        return _config = config;
    }

    public override void Destroy(bool removeAll)
    {
        base.Destroy(removeAll);
        _bytes = null;
    }
}
