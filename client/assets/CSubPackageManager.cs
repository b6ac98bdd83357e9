/*
 * Takes the calls that start and stop the downloads of sub packages and only notes them through
 * NotBuilt.
 */
using Engine;

namespace Client;

public sealed class CSubPackageManager
{
    private static readonly CSubPackageManager _instance = new();

    public static CSubPackageManager getInstance() => _instance;

    /// <summary>Ends all downloads.</summary>
    [NotBuilt] public static void Stop() => NotBuilt.Note();

    [NotBuilt] public void DownAllSubAssetList() => NotBuilt.Note();
}
