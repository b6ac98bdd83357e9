using Engine;

namespace Client;

/// <summary>Motions of combat numbers.</summary>
public sealed partial class TweenUtil
{
    /// <summary>The number goes back when the motion of its object ends.</summary>
    [Unscripted]
    public void addNumberSprite(NumberSprite nSpt)
    {
        if (nSpt.mainContent is { } go)
            WhenOver(go, static number => TextTweenDelay.getInstance().returnNumberSprite((NumberSprite)number), nSpt);
    }
}
