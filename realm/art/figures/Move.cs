using System.Numerics;
using Engine;

namespace Art;

/// <summary>One motion of a humanoid: a posture for each moment. Hair and cape follow by themselves.</summary>
public sealed class Move
{
    private const int StepsPerSecond = 30;

    /// <param name="poseAt">The posture at a part (0 to 1) of the motion.</param>
    public Move(string name, float seconds, bool loops, Func<float, Pose> poseAt)
    {
        Name = name;
        Seconds = seconds;
        Loops = loops;
        PoseAt = poseAt;
    }

    /// <summary>A motion through postures at certain seconds; the last one tells its length.</summary>
    public Move(string name, params (float Seconds, Pose Pose)[] keys)
        : this(name, keys[^1].Seconds, false, part => Between(keys, part * keys[^1].Seconds))
    {
    }

    public string Name { get; }

    public float Seconds { get; }

    public bool Loops { get; }

    public Func<float, Pose> PoseAt { get; }

    /// <summary>When a blow lands or an arrow leaves, in seconds.</summary>
    public float[] Hits { get; init; } = [];

    /// <summary>Metres a second that the body travels meanwhile; blows hair and cape back.</summary>
    public float Speed { get; init; }

    private static Pose Between((float Seconds, Pose Pose)[] keys, float seconds)
    {
        var at = Math.Clamp(Array.FindLastIndex(keys, key => key.Seconds <= seconds), 0, keys.Length - 2);
        var (before, from, to, after) = (keys[Math.Max(at - 1, 0)], keys[at], keys[at + 1], keys[Math.Min(at + 2, keys.Length - 1)]);
        var spans = new Vector3(from.Seconds - before.Seconds, to.Seconds - from.Seconds, after.Seconds - to.Seconds);
        return Pose.Through(before.Pose, from.Pose, to.Pose, after.Pose, Math.Clamp((seconds - from.Seconds) / spans.Y, 0, 1), spans);
    }

    /// <summary>The scripts end one-shot actions with the event at the end, which every clip therefore has.</summary>
    public AnimationClip ToClip()
    {
        var steps = Math.Max((int)MathF.Round(Seconds * StepsPerSecond), 1);
        var poses = Enumerable.Range(0, steps + 1).Select(step => PoseAt((float)step / steps)).ToArray();
        var (hair, cape) = (Hang(poses, 0.25f, 6), Hang(poses, 1, 10));
        var end = Hang(poses, 1.25f, 7);
        var samples = poses.SelectMany((pose, step) => pose.ToBones(hair[step], cape[step], end[step] - (cape[step] * 0.7f))).ToArray();
        var events = Hits.Select(static seconds => new ClipEvent(seconds, "OnAttack")).Append(new ClipEvent(Seconds, "OnExitAnimation"));
        return new AnimationClip(Name, Skeleton.Paths, samples, Seconds, Loops, [.. events]);
    }

    /// <summary>How far something light that hangs on the chest swings, step by step: a damped spring pulled by motion and wind.</summary>
    private Vector3[] Hang(Pose[] poses, float wind, float stiffness)
    {
        var swings = new Vector3[poses.Length];
        var (swing, speed) = (Vector3.Zero, Vector3.Zero);
        // Loops go round three times, until the end fits the beginning.
        for (var round = 0; round < (Loops ? 3 : 1); round++)
        {
            for (var step = 0; step < poses.Length; step++)
            {
                var last = poses[step > 0 ? step - 1 : Loops ? ^2 : 0];
                var motion = (poses[step].Hips - last.Hips) * StepsPerSecond;
                var turn = (poses[step].Chest.Y + poses[step].Spine.Y + poses[step].HipsTurn.Y - last.Chest.Y - last.Spine.Y - last.HipsTurn.Y) * StepsPerSecond;
                var bend = poses[step].Chest.X + poses[step].Spine.X + poses[step].HipsTurn.X;
                var target = new Vector3(
                    Math.Clamp((wind * ((Speed + motion.Z) * 11)) - (motion.Y * 22) - bend, 0, 80), 0, Math.Clamp(turn * 0.05f, -20, 20));
                // On the ground it lies flat.
                target *= Math.Clamp((poses[step].Hips.Y + 0.55f) / 0.3f, 0, 1);
                if (round == 0 && step == 0)
                    swing = target;
                const float Step = 1f / StepsPerSecond;
                speed += ((target - swing) * stiffness * stiffness * Step) - (speed * stiffness * 1.1f * Step);
                swing += speed * Step;
                swing.X = MathF.Max(swing.X, 0);
                swings[step] = swing;
            }
        }
        if (Loops)
            swings[^1] = swings[0];
        return swings;
    }
}
