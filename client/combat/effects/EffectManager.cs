using Engine;

namespace Client;

public sealed class EffectManager
{
    private static readonly EffectManager _instance = new();

    public static EffectManager getInstance() => _instance;

    [NotBuilt] public void playCollectedEffect() => NotBuilt.Note();
}
