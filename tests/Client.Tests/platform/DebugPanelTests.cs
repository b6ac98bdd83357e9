/*
 * Drives a frame rate counter, a log viewer and two device panels one frame at a time, under a
 * clock of the test's own. Begin makes Clock.Source read _now, and Frames raises _now before each
 * Loop.Frame, so the expected rates are simply the inverse of the steps passed in. The log test
 * also opens an offscreen window, clicks through the viewer and takes pictures of it.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What developers and curious players let the screen tell them.</summary>
[Fresh]
public class DebugPanelTests
{
    private readonly UserFolder _folder = new();
    private double _now;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
    }

    [TearDown]
    public void End() => _folder.Dispose();

    private void Frames(int count, double seconds)
    {
        for (var i = 0; i < count; i++)
        {
            _now += seconds;
            Loop.Frame();
        }
    }

    [Test]
    public void The_frame_rate_is_that_of_half_a_second_and_of_ten()
    {
        var counter = new SceneObject("camRoot").Add<HUDFPS>();
        Frames(1, 0);
        Assert.That((counter.m_FPS, counter.aveFPS), Is.EqualTo((0, 0)));
        Frames(65, 1 / 60.0);
        Assert.That(counter.m_FPS, Is.EqualTo(60).Within(2));
        // Ten seconds at 30 follow one at 60, so the long average may still hold fast frames and
        // gets a tolerance of 5. Ten seconds more push them out, and 0.1 is enough.
        Frames(300, 1 / 30.0);
        Assert.That((counter.m_FPS, counter.aveFPS), Is.EqualTo((30, 30)).Within(5));
        Frames(300, 1 / 30.0);
        Assert.That(counter.aveFPS, Is.EqualTo(30).Within(0.1), "the fast beginning is forgotten");

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(300, 1 / 30.0);
        Assert.That((GC.GetAllocatedBytesForCurrentThread() - before) / 300, Is.LessThan(24), "who measures must not disturb");

        counter.Enabled = false;
        Frames(300, 1 / 30.0);
        counter.Enabled = true;
        // 16 frames of 1/30 make 0.53 seconds, just past one half-second reading. Had the ten
        // seconds of pause been counted, the rate would come out near 1.5.
        Frames(16, 1 / 30.0);
        Assert.That(counter.m_FPS, Is.EqualTo(30).Within(2), "while it is off, nothing is counted");
    }

    /// <summary>
    /// A unit begins only above its limit: 1024 is still bytes, 1025 is already 1K.
    /// </summary>
    [TestCase(1024, ExpectedResult = "1024B")]
    [TestCase(1025, ExpectedResult = "1K")]
    [TestCase(1536, ExpectedResult = "1.5K")]
    [TestCase(1_048_576, ExpectedResult = "1024K")]
    [TestCase(1_048_577, ExpectedResult = "1M")]
    [TestCase(1_572_864, ExpectedResult = "1.5M")]
    public string Sizes_are_short(long size) => DeviceGui.size2string(size);

    [Test]
    public void The_log_can_be_read_on_the_screen()
    {
        using var window = Offscreen.Open(1000, 600);
        new SceneObject("Main Camera").Add<Camera>().Background = Color.Hex(0x4a6a8a);
        App.Platform = AppPlatform.Android;
        new SceneObject("camRoot").Add<HUDFPS>();
        var viewer = new SceneObject("viewer").Add<ShowDebugInPhone>();
        Frames(1, 0.02);
        for (var i = 0; i < 30; i++)
            Log.Warning($"warning {i}, which is so long that one has to scroll far to the right to read all of what it has to say, if one ever wants to");
        Log.Error("an error");
        Frames(1, 0.02);
        var file = Path.Combine(Folders.Persistent, "outLog.txt");
        Assert.That(File.ReadAllText(file), Does.StartWith("an error\n").And.Not.Contain("warning"));

        Click(100, 30);
        Click(850, 30);
        Offscreen.Picture("debug-log");
        viewer.Enabled = false;
        viewer.Object.Add<AndroidUtilGUI>();
        viewer.Object.Add<iosUtilGUI>();
        Frames(60, 0.02);
        Offscreen.Picture("debug-device");
        Assert.That(viewer.Object.Get<iosUtilGUI>()!.Enabled, Is.False, "it is another system's");

        void Click(float x, float y)
        {
            // Callers count y from the top, Input from the bottom: 30 becomes 570 of 600.
            Input.Click(new Vector2(x, Screen.Height - y));
            Frames(3, 0.02);
        }
    }
}
