/*
 * Checks how many particles a system holds over time and where they are. Both tests set up
 * systems, let time go by with Pass and compare the count or the bounds. The clock is the field
 * _now, so the results depend on the frames that are run, not on real time.
 */
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class ParticleTests
{
    private double _now;

    [SetUp]
    public void TurnTheHandsOurselves()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        Loop.Frame();
    }

    /// <summary>
    /// Splits the time into ten equal frames, so particles are born and die along the way, not all
    /// in one jump.
    /// </summary>
    private void Pass(double seconds)
    {
        for (var i = 0; i < 10; i++)
        {
            _now += seconds / 10;
            Loop.Frame();
        }
    }

    [Test]
    public void Particles_come_live_and_begin_anew_with_their_object()
    {
        var system = new SceneObject("fire").Add<ParticleSystem>();
        (system.Rate, system.Life, system.Duration) = (20, 2, 10);
        Pass(1);
        Assert.That(system.Count, Is.EqualTo(20).Within(1));
        system.Pause();
        Pass(5);
        Assert.That(system.Count, Is.EqualTo(20).Within(1), "paused");
        system.Play();
        Pass(4);
        Assert.That(system.Count, Is.EqualTo(40).Within(2), "as many go as come");
        system.Object.Active = false;
        // Switching the object off and on drops all particles at once and starts anew, so the next
        // half second gives 10.
        system.Object.Active = true;
        Assert.That(system.Count, Is.Zero);
        Pass(0.5);
        Assert.That(system.Count, Is.EqualTo(10).Within(1));
        system.Stop();
        // Stop ends the supply only; 3 seconds outlast the 2 seconds of life, so the last particle
        // is gone too.
        Pass(3);
        Assert.That((system.Count, system.IsAlive), Is.EqualTo((0, false)));
    }

    [Test]
    public void A_burst_flies_with_its_object_or_stays_in_the_world()
    {
        var systems = new[] { true, false }.Select(inWorld =>
        {
            // The object stays inactive until its settings are in place, so the burst comes with
            // them. No rate and no speed leave just five particles that stay where they were born.
            var system = new SceneObject("burst") { Active = false }.Add<ParticleSystem>();
            (system.Rate, system.Burst, system.Loops, system.Speed, system.Life, system.InWorld) = (0, 5, false, 0, 100, inWorld);
            system.Object.Active = true;
            return system;
        }).ToArray();
        Pass(0.1);
        foreach (var system in systems)
            system.Object.Position = new Vector3(50, 0, 0);
        Pass(0.1);
        Assert.That(systems.Select(system => system.Count), Is.All.EqualTo(5));
        // The object has moved to 50 after the burst: particles in the world stay at 0, the others
        // go along.
        Assert.That(systems.Select(system => system.Bounds.Center.X), Is.EqualTo(new[] { 0f, 50 }).Within(0.01));
    }
}
