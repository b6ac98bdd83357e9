using Engine;

namespace Client;

/// <summary>The mark where the player has tapped the ground. It keeps its body wherever the camera looks.</summary>
public sealed class MouseClickEffect(SceneObject? p) : ThingPlayer(p)
{
    public override bool isInView() => true;
}
