using Engine;

namespace Client;

public sealed class EffectManager
{
    private static readonly EffectManager _instance = new();

    public static EffectManager getInstance() => _instance;

    [NotBuilt] public void playCollectedEffect() => NotBuilt.Note();

    /// <summary>Plays an effect by its row in "effect".</summary>
    /// <param name="px">A place in map units, which some effects use.</param>
    [NotBuilt] public void playActionEffect(ThingPlayer owner, string id, float px, float py, float pz, ThingPlayer? target) => NotBuilt.Note();

    /// <summary>Ends the effects that belong to a body that goes.</summary>
    [NotBuilt] public void checkDisposeEffectByPlayer(ThingPlayer owner) => NotBuilt.Note();
}
