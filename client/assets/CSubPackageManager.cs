using Engine;

namespace Client;

public sealed class CSubPackageManager
{
    private static readonly CSubPackageManager _instance = new();

    public static CSubPackageManager getInstance() => _instance;

    [NotBuilt] public void DownAllSubAssetList() => NotBuilt.Note();
}
