using System.Numerics;

namespace Engine;

/// <summary>Pulls a panel to a place as a spring does. What a clipping panel shows stays where it is; its content moves below.</summary>
[Scripted]
public sealed class UiSpring : Component
{
    private const float NearEnough = 0.1f;

    public Vector3 Target { get; set; }

    /// <summary>How fast it gets there.</summary>
    public float Strength { get; set; } = 10;

    public static void Begin(SceneObject thing, Vector3 target, float strength)
    {
        var spring = thing.GetOrAdd<UiSpring>();
        (spring.Target, spring.Strength, spring.Enabled) = (target, strength, true);
    }

    protected internal override void Frame()
    {
        var before = Object.LocalPosition;
        var after = Vector3.Lerp(before, Target, 1 - MathF.Exp(-Strength * Clock.UnscaledFrameSeconds));
        if (Vector3.Distance(after, Target) < NearEnough)
            (after, Enabled) = (Target, false);
        if (Object.Get<UiPanel>() is { } panel)
            panel.ScrollBy(after - before);
        else
            Object.LocalPosition = after;
    }
}
