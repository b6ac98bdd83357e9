#if DRAWS
using Engine;

/// <summary>A window in memory for tests that look at pictures. Without a graphics library they are skipped, in CI they fail.</summary>
public static class Offscreen
{
    public static GameWindow Open(int width, int height)
    {
        Environment.SetEnvironmentVariable("SDL_VIDEO_DRIVER", "offscreen");
        try
        {
            return Loop.Window = new GameWindow("test", width, height);
        }
        catch (PlatformNotSupportedException problem) when (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("CI")))
        {
            Assert.Ignore(problem.Message);
            throw;
        }
    }

    /// <summary>Draws some frames and keeps the last one beside the tests' other results.</summary>
    public static Texture Picture(string name, int frames = 2)
    {
        for (var i = 0; i < frames; i++)
            Loop.Frame();
        var picture = Graphics.Capture();
        var folder = Directory.CreateDirectory(Path.Combine(TestContext.CurrentContext.WorkDirectory, "pictures"));
        File.WriteAllBytes(Path.Combine(folder.FullName, name + ".png"), picture.EncodePng());
        return picture;
    }
}
#endif
