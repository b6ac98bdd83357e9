using System.Numerics;

namespace Engine;

public enum UiScrollWay
{
    None,
    Vertical,
    Horizontal,
    Both,
}

/// <summary>
/// Lets the user scroll through the clipping panel on the same object: by dragging anything in it, or with the wheel. It runs on
/// for a while when let go, and springs back from beyond the ends.
/// </summary>
[Scripted]
public sealed class UiScroll : Component
{
    private const float SlowingPerSecond = 4;
    private const float SpringPerSecond = 12;
    private const float UnitsPerNotch = 90;

    // Beyond the ends the content follows the finger only half the way.
    private const float Resistance = 0.5f;
    private const float NearEnough = 0.2f;

    private Vector2 _speed;
    private Vector2 _dragged;
    private bool _held;
    private bool _shown;

    /// <summary>Where it can be moved to; nowhere until set.</summary>
    public UiScrollWay Way { get; set; }

    /// <summary>The one that a finger on this object moves.</summary>
    internal static UiScroll? Around(SceneObject? thing) =>
        thing?.GetInParents<UiScroll>() is { IsOn: true, Way: not UiScrollWay.None } scroll ? scroll : null;

    private UiPanel? Panel => Object.Get<UiPanel>() is { IsOn: true, Clips: true } panel ? panel : null;

    internal void Hold() => (_held, _speed, _dragged) = (true, Vector2.Zero, Vector2.Zero);

    internal void Drag(Vector2 pixels) => _dragged += pixels / UiRoot.PixelsPerUnit;

    internal void LetGo() => _held = false;

    internal void Turn(float notches)
    {
        var way = Way == UiScrollWay.Horizontal ? Vector2.UnitX : -Vector2.UnitY;
        _speed += way * notches * UnitsPerNotch * SlowingPerSecond;
    }

    protected internal override void Frame()
    {
        if (Way == UiScrollWay.None)
            (_speed, _dragged) = (Vector2.Zero, Vector2.Zero);
        if (Panel is not { } panel || Way == UiScrollWay.None)
            return;
        var outside = Outside(panel);
        if (!_shown)
        {
            // Until it has been drawn once, nobody knows how large the content is. Then it stands at its beginning at once.
            _shown = panel.ContentArea.Width > 0;
            if (_shown)
                Move(panel, outside);
            return;
        }
        var seconds = Clock.UnscaledFrameSeconds;
        if (_held || _dragged != Vector2.Zero)
        {
            var way = new Vector2(outside.X == 0 ? _dragged.X : _dragged.X * Resistance, outside.Y == 0 ? _dragged.Y : _dragged.Y * Resistance);
            // The finger's speed over the last few frames is what goes on when it leaves.
            if (seconds > 0)
                _speed = Vector2.Lerp(_speed, way / seconds, 0.4f);
            _dragged = Vector2.Zero;
            Move(panel, way);
            return;
        }
        var slowed = _speed * MathF.Exp(-SlowingPerSecond * seconds);
        var step = (_speed - slowed) / SlowingPerSecond;
        _speed = slowed.Length() < 1 ? Vector2.Zero : slowed;
        if (outside.X != 0)
            (step.X, _speed.X) = (Spring(outside.X, seconds), 0);
        if (outside.Y != 0)
            (step.Y, _speed.Y) = (Spring(outside.Y, seconds), 0);
        Move(panel, step);
    }

    private static float Spring(float distance, float seconds) =>
        MathF.Abs(distance) < NearEnough ? distance : distance * (1 - MathF.Exp(-SpringPerSecond * seconds));

    private void Move(UiPanel panel, Vector2 by)
    {
        if (Way == UiScrollWay.Vertical)
            by.X = 0;
        if (Way == UiScrollWay.Horizontal)
            by.Y = 0;
        if (by != Vector2.Zero)
            panel.ScrollBy(new Vector3(by, 0));
    }

    /// <summary>How far the content must move to fill the region again. Short content stays at the beginning.</summary>
    private Vector2 Outside(UiPanel panel)
    {
        var (region, content) = (panel.FinalRegion, panel.ContentArea);
        var right = Way == UiScrollWay.Vertical ? 0
            : content.X > region.X || content.Width <= region.Width ? region.X - content.X
            : MathF.Max(region.Right - content.Right, 0);
        var up = Way == UiScrollWay.Horizontal ? 0
            : content.Top < region.Top || content.Height <= region.Height ? region.Top - content.Top
            : MathF.Min(region.Y - content.Y, 0);
        return new Vector2(right, up);
    }
}
