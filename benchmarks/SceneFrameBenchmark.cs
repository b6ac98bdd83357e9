/*
 * Times Loop.Frame on a scene of animated characters and still scenery, with OpenGL functions that
 * do nothing. BuildScene ties the clock to _seconds, which Frame moves on by a sixtieth, so the
 * animation takes the same step however long the machine needs. Before anything is timed it runs
 * 100 frames and checks that the camera sees everything.
 */
using System.Numerics;
using Art;
using BenchmarkDotNet.Attributes;
using Engine;

/// <summary>
/// A whole frame of a crowded place, without the graphics card's part: 300 characters in motion and 1,000 plain objects, all in
/// view. Promised in under 3 ms and without allocation.
/// </summary>
[MemoryDiagnoser]
public class SceneFrameBenchmark
{
    private const int Characters = 300;
    private const int Things = 1000;
    private const float Apart = 1.5f;

    private double _seconds;

    [GlobalSetup]
    public void BuildScene()
    {
        Clock.Source = () => _seconds;
        SilentOpenGl.Open();
        Screen.SetResolution(1280, 720, fullScreen: false);
        var camera = new SceneObject("Main Camera") { Position = new Vector3(0, 40, -55) }.Add<Camera>();
        camera.Object.LookAt(Vector3.Zero);

        var template = Humanoid.Create(Figure.Hero(1, 1), "hero", Moves.Controller("hero", Moves.Weapon.Sword));
        for (var i = 0; i < Characters; i++)
        {
            var hero = template.Copy(null);
            hero.Position = Place(i, 20);
            // Walking, standing and fighting, each at another moment of its clip.
            hero.Get<Animator>()!.SetInteger("action", (i % 3) switch { 0 => 0, 1 => 1, _ => 4000 });
            // Seven speeds from 0.90 to 1.08, so that characters with the same action drift apart.
            hero.Get<Animator>()!.Speed = 0.9f + (i % 7 * 0.03f);
        }
        // The template would otherwise be counted as one more character below.
        template.DestroyNow();

        Mesh[] meshes = [Plants.Tree(1), Plants.Pine(1), Scenery.Rock(1), Plants.Bush(1), Plants.Grass(1)];
        for (var i = 0; i < Things; i++)
            Scenery.Create(meshes[i % meshes.Length], Place(i, 36), i * 37);

        for (var i = 0; i < 100; i++)
            Frame();
        // Expects one renderer for each character and each thing, 1,300 together.
        var seen = Scenes.FindAll<Renderer>().Count(thing => IsInView(camera.WorldToScreen(thing.Bounds.Center)));
        if (seen != Characters + Things)
            throw new InvalidOperationException($"{seen} things are in view.");
    }

    /// <summary>
    /// Without the test of Z, a point behind the camera could still fall within the screen.
    /// </summary>
    private static bool IsInView(Vector3 pixel) => pixel.Z > 0 && pixel.X > 0 && pixel.X < Screen.Width && pixel.Y > 0 && pixel.Y < Screen.Height;

    /// <summary>
    /// Fills rows from the left: with 20 across, number 25 is the sixth of the second row, at x =
    /// (5 - 10) * 1.5 = -7.5 and z = (1 - 6) * 1.5 = -7.5.
    /// </summary>
    private static Vector3 Place(int i, int across) => new((i % across - (across / 2)) * Apart, 0, (i / across - (across / 3)) * Apart);

    [Benchmark]
    public void Frame()
    {
        _seconds += 1 / 60.0;
        Loop.Frame();
    }
}
