using System.Numerics;

namespace Engine;

/// <summary>Calls the method of that name on the components of the animated object.</summary>
public readonly record struct ClipEvent(float Seconds, string Method, string? Text = null);

/// <summary>Where a bone is, seen from its parent. Vectors of four, because those are blended in one step.</summary>
public struct BonePose(Vector3 position, Quaternion rotation, Vector3 scale)
{
    private Vector4 _position = new(position, 0);
    private Vector4 _rotation = rotation.AsVector4();
    private Vector4 _scale = new(scale, 0);

    public BonePose(SceneObject bone) : this(bone.LocalPosition, bone.LocalRotation, bone.LocalScale)
    {
    }

    public readonly Vector3 Position => _position.AsVector3();

    public readonly Quaternion Rotation => _rotation.AsQuaternion();

    public readonly Vector3 Scale => _scale.AsVector3();

    public readonly void Apply(SceneObject bone) => bone.SetLocal(Position, Rotation, Scale);

    /// <summary>The pose between two whose rotations lie on the same side (see <see cref="TurnTowards"/>).</summary>
    public static BonePose Between(in BonePose from, in BonePose to, float part)
    {
        BonePose pose;
        pose._position = from._position + ((to._position - from._position) * part);
        pose._scale = from._scale + ((to._scale - from._scale) * part);
        var rotation = from._rotation + ((to._rotation - from._rotation) * part);
        pose._rotation = rotation * (1 / MathF.Sqrt(Vector4.Dot(rotation, rotation)));
        return pose;
    }

    /// <summary>Each rotation can be written in two ways; this takes the one that is nearer to another pose's.</summary>
    public void TurnTowards(in BonePose other)
    {
        if (Vector4.Dot(_rotation, other._rotation) < 0)
            _rotation = -_rotation;
    }
}

/// <summary>
/// A motion: what each bone does over some seconds, sampled at even steps, and methods that are called on the way.
/// Bones are named by their path below the animated object; the empty path is that object itself.
/// </summary>
public sealed class AnimationClip : EngineObject
{
    private readonly BonePose[] _samples;

    /// <param name="samples">All bones at the first moment, then all at the next one, to the end of the clip.</param>
    public AnimationClip(string name, string[] bones, BonePose[] samples, float seconds, bool loops, params ClipEvent[] events)
    {
        if (seconds <= 0 || bones.Length == 0 || samples.Length < bones.Length || samples.Length % bones.Length != 0)
            throw new ArgumentException($"{samples.Length} samples of {bones.Length} bones over {seconds} s make no clip.");
        Name = name;
        Bones = bones;
        Seconds = seconds;
        Loops = loops;
        Events = [.. events.OrderBy(static one => one.Seconds)];
        _samples = samples;
        for (var i = bones.Length; i < samples.Length; i++)
            samples[i].TurnTowards(samples[i - bones.Length]);
    }

    public string[] Bones { get; }

    public float Seconds { get; }

    /// <summary>Begins anew at its end; otherwise the last pose stays.</summary>
    public bool Loops { get; }

    public ClipEvent[] Events { get; }

    internal ReadOnlySpan<BonePose> Samples => _samples;

    /// <summary>The poses of all bones at a time.</summary>
    public void Sample(double seconds, Span<BonePose> poses)
    {
        var part = seconds / Seconds;
        part = Loops ? part - Math.Floor(part) : Math.Clamp(part, 0, 1);
        var bones = Bones.Length;
        var steps = (_samples.Length / bones) - 1;
        var at = (float)(part * steps);
        var step = Math.Min((int)at, Math.Max(steps - 1, 0));
        var from = _samples.AsSpan(step * bones, bones);
        var to = _samples.AsSpan(Math.Min(step + 1, steps) * bones, bones);
        for (var i = 0; i < bones; i++)
            poses[i] = BonePose.Between(from[i], to[i], at - step);
    }
}
