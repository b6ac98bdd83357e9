using System.Numerics;

namespace Engine;

public enum TweenKind
{
    Move = 1,
    Scale = 2,
    Rotate = 3,
}

/// <summary>Leads its object's place, scale or rotation to a target and is gone then. Several may run on one object.</summary>
public sealed class Tween : Component
{
    private Vector3 _from;
    private Quaternion _fromRotation;
    private double _start;
    private bool _moves;

    public TweenKind Kind { get; set; }

    /// <summary>Where to, in the world; degrees for a rotation. <see cref="IsLocal"/> counts from the parent.</summary>
    public Vector3 Target { get; set; }

    /// <summary>The target is added to what is.</summary>
    public bool IsAdded { get; set; }

    public bool IsLocal { get; set; }

    public float Seconds { get; set; } = 1;

    public float Delay { get; set; }

    /// <summary>From 0 to 1 as time passes from 0 to 1.</summary>
    [NotData] public Func<float, float> Ease { get; set; } = EaseOut;

    [NotData] public Action<Tween>? Ended { get; set; }

    public static float EaseOut(float part) => 1 - MathF.Pow(1 - part, 3);

    public static float EaseInOut(float part) => part * part * (3 - (2 * part));

    public static float Linear(float part) => part;

    /// <summary>Goes a little too far and comes back.</summary>
    public static float EaseOutBack(float part) => 1 + (2.7f * MathF.Pow(part - 1, 3)) + (1.7f * MathF.Pow(part - 1, 2));

    public static void StopAll(SceneObject thing)
    {
        while (thing.Get<Tween>() is { } tween)
            tween.DestroyNow();
    }

    protected internal override void Started() => _start = Clock.Game + Delay;

    protected internal override void Frame()
    {
        if (Clock.Game < _start)
            return;
        if (!_moves)
            Begin();
        var part = Seconds <= 0 ? 1 : Math.Clamp((float)(Clock.Game - _start) / Seconds, 0, 1);
        var eased = part >= 1 ? 1 : Ease(part);
        if (Kind == TweenKind.Rotate)
            Turn(eased);
        else
            Value = _from + ((Target - _from) * eased);
        if (part < 1)
            return;
        var ended = Ended;
        DestroyNow();
        ended?.Invoke(this);
    }

    // Not before the delay is over: an earlier tween may still be at work.
    private void Begin()
    {
        _moves = true;
        (_from, _fromRotation) = (Value, IsLocal ? Object.LocalRotation : Object.Rotation);
        if (IsAdded && Kind != TweenKind.Rotate)
            Target += _from;
    }

    private Vector3 Value
    {
        get => Kind == TweenKind.Scale ? Object.LocalScale : IsLocal ? Object.LocalPosition : Object.Position;
        set
        {
            if (Kind == TweenKind.Scale)
                Object.LocalScale = value;
            else if (IsLocal)
                Object.LocalPosition = value;
            else
                Object.Position = value;
        }
    }

    private void Turn(float part)
    {
        var rotation = IsAdded
            ? _fromRotation * Rotation.FromEuler(Target * part)
            : Quaternion.Slerp(_fromRotation, Rotation.FromEuler(Target), part);
        if (IsLocal)
            Object.LocalRotation = rotation;
        else
            Object.Rotation = rotation;
    }
}
