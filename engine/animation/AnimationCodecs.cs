/*
 * Stores animation clips and animator controllers as bytes and reads them back. Write and Read of
 * a codec must handle the same fields in the same order, since nothing in the data names them.
 * Read takes everything from the reader at once but returns a function that builds the asset
 * later; a controller needs this because its states refer to clips, whose values are only asked
 * for then. Data that makes no sense ends in an InvalidDataException.
 */
using System.Numerics;

namespace Engine;

/// <summary>Most bones only turn, so that positions and scales that never change are stored once.</summary>
internal sealed class AnimationClipCodec : AssetCodec<AnimationClip>
{
    protected override void Write(AnimationClip asset, AssetWriter to)
    {
        var bones = asset.Bones.Length;
        var samples = asset.Samples.ToArray();
        to.Float(asset.Seconds);
        to.Bool(asset.Loops);
        to.Int(bones);
        to.Int(samples.Length / bones);
        for (var bone = 0; bone < bones; bone++)
        {
            to.Text(asset.Bones[bone]);
            // Samples lie step by step, so a bone's own are every bones-th one: with 3 bones, bone
            // 1 has indexes 1, 4 and 7.
            var own = samples.Where((_, at) => at % bones == bone).ToArray();
            WriteTrack([.. own.Select(static pose => pose.Position)]);
            WriteTrack([.. own.Select(static pose => pose.Rotation)]);
            WriteTrack([.. own.Select(static pose => pose.Scale)]);
        }
        to.Int(asset.Events.Length);
        foreach (var one in asset.Events)
        {
            to.Float(one.Seconds);
            to.Text(one.Method);
            to.Text(one.Text ?? "");
        }

        // Values must be exactly equal to be stored once. There is a first value to compare with,
        // because a clip has at least one sample for each bone.
        void WriteTrack<T>(T[] values) where T : unmanaged =>
            to.Array<T>(values.All(value => value.Equals(values[0])) ? values[..1] : values);
    }

    protected override Func<AnimationClip> Read(AssetReader from)
    {
        var (seconds, loops) = (from.Float(), from.Bool());
        var bones = new string[from.Count()];
        var steps = from.Int();
        // A track that never changes takes few bytes for many steps, so that the file's size does not limit them.
        if (bones.Length == 0 || steps is < 1 or > 100_000 || (long)steps * bones.Length > 10_000_000 || !(seconds > 0))
            throw new InvalidDataException($"{steps} steps of {bones.Length} bones over {seconds} s make no clip.");
        var samples = new BonePose[steps * bones.Length];
        for (var bone = 0; bone < bones.Length; bone++)
        {
            bones[bone] = from.Text();
            var (positions, rotations, scales) = (ReadTrack<Vector3>(), ReadTrack<Quaternion>(), ReadTrack<Vector3>());
            // Back to the clip's order, all bones of one step together; a short track gives its
            // single value to each step.
            for (var step = 0; step < steps; step++)
                samples[(step * bones.Length) + bone] = new BonePose(At(positions, step), Rotation.Clean(At(rotations, step)), At(scales, step));
        }
        // 12 is the least that an event takes, a float and two empty texts; it has to follow when
        // the format changes.
        var events = new ClipEvent[from.Count(leastBytesEach: 12)];
        for (var i = 0; i < events.Length; i++)
            events[i] = new ClipEvent(from.Float(), from.Text(), from.Text() is { Length: > 0 } text ? text : null);
        return () => new AnimationClip("", bones, samples, seconds, loops, events);

        T[] ReadTrack<T>() where T : unmanaged
        {
            var track = from.Array<T>();
            // With one step both lengths are the same. Any other length would leave At without a
            // value for some step.
            return track.Length == 1 || track.Length == steps
                ? track
                : throw new InvalidDataException($"A track has {track.Length} of {steps} steps.");
        }

        static T At<T>(T[] track, int step) => track[track.Length == 1 ? 0 : step];
    }
}

internal sealed class AnimatorControllerCodec : AssetCodec<AnimatorController>
{
    protected override void Write(AnimatorController asset, AssetWriter to)
    {
        to.Int(asset.States.Count);
        foreach (var state in asset.States)
        {
            to.Text(state.Name);
            to.Asset(state.Clip);
            to.Array<int>(state.Actions);
            to.Bool(state.Holds);
            to.Float(state.BlendSeconds);
            to.Float(state.Speed);
        }
    }

    protected override Func<AnimatorController> Read(AssetReader from)
    {
        // As with events, 21 is the least size of a state and belongs to the fields read below.
        var states = new Func<AnimatorState>[from.Count(leastBytesEach: 21)];
        for (var i = 0; i < states.Length; i++)
        {
            var (name, clip, actions) = (from.Text(), from.Asset<AnimationClip>(), from.Array<int>());
            var (holds, blendSeconds, speed) = (from.Bool(), from.Float(), from.Float());
            // The clip is looked at only when this function runs, and a state without one is
            // refused.
            states[i] = () => new AnimatorState(name, clip.Value ?? throw new InvalidDataException($"State {name} has no clip."), actions)
            {
                Holds = holds,
                BlendSeconds = blendSeconds,
                Speed = speed,
            };
        }
        return () =>
        {
            var made = states.Select(static make => make()).ToArray();
            // States are looked up by the hash of their name, so two equal hashes would leave one
            // of them out of reach.
            return made.DistinctBy(static state => state.Hash).Count() == made.Length
                ? new AnimatorController("", made)
                : throw new InvalidDataException("A controller has two states of one name.");
        };
    }
}
