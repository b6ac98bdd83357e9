using Engine;

namespace Client;

/// <summary>Hears the events of the clips that play on its object.</summary>
public sealed class AnimationListener : Component
{
    [NotData] public Action? onExitAnimation { get; set; }

    /// <summary>Called by a clip that ends.</summary>
    public void OnExitAnimation() => onExitAnimation?.Invoke();

    /// <summary>Called by the clips of role creation.</summary>
    public void createRoleExit() => MsgUtil.callFunc("CREATE_ROLE_EXIT_FRAME");
}
