using Engine;

namespace Client;

public sealed class AudioManager
{
    private static readonly AudioManager _instance = new();

    public static AudioManager getInstance() => _instance;

    [NotBuilt] public void play(string id) => NotBuilt.Note();

    [NotBuilt] public void removeAllSound(bool all) => NotBuilt.Note();
}
