/*
 * Checks the generated humanoid motions by calculation and the finished sample scene by its
 * picture. The first test runs once for each weapon, samples the clips about 60 times a second and
 * gathers its findings in a list, so that one run reports them all. The second draws the scene,
 * collects errors from the log, and reads one pixel at the hero's neck.
 */
using System.Numerics;
using Art;

namespace Engine.Tests;

[Fresh]
public class HumanoidTests
{
    [SetUp]
    public void Quietly() => Log.ToConsole = false;

    [Test]
    public void Motions_are_smooth_and_end_as_the_client_expects([Values] Moves.Weapon weapon)
    {
        var faults = new List<string>();
        foreach (var state in Moves.Controller("moves", weapon).States)
        {
            var clip = state.Clip;
            if (!clip.Loops && clip.Seconds <= 0.4f)
                faults.Add($"{state.Name} lasts only {clip.Seconds} s: its end would be ignored and the body stay in it");
            // The game learns from this event that the motion is over, so it has to be the last
            // one and lie exactly at the end.
            if (clip.Events[^1] != new ClipEvent(clip.Seconds, "OnExitAnimation"))
                faults.Add($"{state.Name} does not tell its end");

            var steps = (int)(clip.Seconds * 60);
            var (last, now) = (new BonePose[Skeleton.Count], new BonePose[Skeleton.Count]);
            // A loop starts its comparison with the pose just before its end, so the first step
            // also tests the seam from the end back to the beginning.
            clip.Sample(clip.Loops ? clip.Seconds * 0.9999f : 0, last);
            for (var step = 0; step <= steps; step++)
            {
                // Dividing by steps + 1 keeps the sample short of the end: a clip of 1 s is read
                // at 0/61 up to 60/61.
                clip.Sample(clip.Seconds * step / (steps + 1), now);
                for (var bone = 0; bone < Skeleton.Count; bone++)
                {
                    // A limb that bends the wrong way for a moment turns half round from one frame to the next.
                    var turn = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(last[bone].Rotation, now[bone].Rotation)), 0, 1)) * 180 / MathF.PI;
                    // Written as a negation so that NaN counts as a fault too. The absolute value
                    // in the dot product is needed because q and -q are the same rotation.
                    if (!(turn < 50))
                        faults.Add($"{state.Name} turns {(Bone)bone} by {turn:F0} degrees at {clip.Seconds * step / (steps + 1):F2} s");
                }
                (last, now) = (now, last);
            }
        }
        Assert.That(faults, Is.Empty);
    }

    [Test]
    public void The_sample_scene_shows_its_heroes()
    {
        using var window = Offscreen.Open(960, 600);
        var problems = new List<string>();
        // Must come before Build, or errors logged while the scene is built would be missed.
        Log.Subscribe((text, _, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                problems.Add(text);
        });
        SampleScene.Build();
        var picture = Offscreen.Picture("sample scene", frames: 3);
        Assert.That(problems, Is.Empty);

        // The swordsman's scarf: bones, skinning, material and camera must all be right for red to be just there.
        var neck = Skeleton.Find(Scenes.FindObject("hero")!, Bone.Neck).Position;
        var at = Camera.Main!.WorldToScreen(neck - new Vector3(0, 0.02f, 0));
        var color = picture.GetPixel((int)at.X, (int)at.Y);
        // Twice as much red as green rules out white and grey, which would pass a test of red
        // alone.
        Assert.That(color.R, Is.GreaterThan(0.5f).And.GreaterThan(color.G * 2), $"{color} at {at}");
    }
}
