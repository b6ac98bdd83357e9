using Engine;

namespace Client;

/// <summary>Somebody whose clips name moments: the blow lands, a run of the clip ends.</summary>
public interface IAnimated
{
    void OnAttack();

    void OnfukongAnimation();

    void OnIntoAnimation();

    void OnExitAnimation();
}

/// <summary>Hears the events of the clips that play on its object, and tells the thing whose body that is.</summary>
public sealed class AnimationListener : Component
{
    [NotData] public IAnimated? player { get; set; }

    [NotData] public Action? onExitAnimation { get; set; }

    /// <summary>The blow lands.</summary>
    public void OnAttack() => player?.OnAttack();

    public void OnfukongAnimation() => player?.OnfukongAnimation();

    public void OnIntoAnimation() => player?.OnIntoAnimation();

    /// <summary>Called at the end of each run of a clip.</summary>
    public void OnExitAnimation()
    {
        player?.OnExitAnimation();
        onExitAnimation?.Invoke();
    }

    /// <summary>Called by the clips of role creation.</summary>
    public void createRoleExit() => MsgUtil.callFunc("CREATE_ROLE_EXIT_FRAME");

    // Clips name these, too; they ask for nothing.
    public void dunpa()
    {
    }

    public void OnSpecialEventCall()
    {
    }

    public void OnCompleteRushing()
    {
    }

    public void RushToWait()
    {
    }
}
