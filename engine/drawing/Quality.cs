namespace Engine;

/// <summary>
/// How finely to draw, as settings screens want it. A level sets all that costs or shows much: smooth edges, detail of models and
/// pictures, shadows, outlines, clouds. Each can be set for itself afterwards.
/// </summary>
public static class Quality
{
    private readonly record struct Grade(string Name, int Smoothing, float DetailBias, int Shadows, float ResolutionScale, int Anisotropy, int DroppedMipmaps);

    private static readonly Grade[] Levels =
    [
        new("Low", 1, 0.35f, 0, 0.75f, 0, 1),
        new("Medium", 2, 0.6f, 1, 0.85f, 1, 0),
        new("High", 4, 1, 2, 1, 2, 0),
    ];

    private static int _level = Levels.Length - 1;
    private static int _verticalSync = 1;
    private static float _resolutionScale = 1;
    private static int _droppedMipmaps;

    public static string[] LevelNames => [.. Levels.Select(static level => level.Name)];

    /// <summary>A place in <see cref="LevelNames"/>; values beyond them count as the last one.</summary>
    public static int Level
    {
        get => _level;
        set
        {
            _level = Math.Clamp(value, 0, Levels.Length - 1);
            var grade = Levels[_level];
            Smoothing = grade.Smoothing;
            DetailBias = grade.DetailBias;
            Shadows = grade.Shadows;
            ResolutionScale = grade.ResolutionScale;
            AnisotropicFiltering = grade.Anisotropy;
            DroppedMipmaps = grade.DroppedMipmaps;
        }
    }

    /// <summary>The level for what costs much and adds a little: mirrors, mist, light under water.</summary>
    public static bool IsFinest => _level == Levels.Length - 1;

    /// <summary>See <see cref="Renderer.IsExtra"/>.</summary>
    internal static bool LeavesOutExtras => _level == 0;

    /// <summary>A thin dark line round everybody who acts.</summary>
    internal static bool Outlines => _level > 0;

    /// <summary>Samples for each pixel; 0 or 1 for none.</summary>
    public static int Smoothing
    {
        get => Graphics.Samples;
        set => Graphics.Samples = Math.Max(value, 1);
    }

    /// <summary>Above 1 models keep their detail farther away.</summary>
    public static float DetailBias { get; set; } = 1;

    /// <summary>The finest version of models that is shown: 0 for the full one, 1 for the next.</summary>
    public static int CoarsestDetail { get; set; }

    /// <summary>Live shadows: 0 none, 1 with hard edges, 2 with soft ones.</summary>
    public static int Shadows { get; set; } = 2;

    /// <summary>Pixels of the world by pixels of the window, along each side. The interface is always sharp.</summary>
    public static float ResolutionScale
    {
        get => _resolutionScale;
        set => _resolutionScale = float.IsFinite(value) ? Math.Clamp(value, 0.25f, 2) : 1;
    }

    /// <summary>How often pictures on things are halved before the graphics card gets them. Counts for those that come from now on.</summary>
    public static int DroppedMipmaps
    {
        get => _droppedMipmaps;
        set => _droppedMipmaps = Math.Clamp(value, 0, 8);
    }

    /// <summary>Sharp pictures on ground that is seen from the side: 0 off, 1 a little, 2 wherever it helps.</summary>
    public static int AnisotropicFiltering { get; set; } = 2;

    internal static int Sharpness => AnisotropicFiltering <= 0 ? 1 : AnisotropicFiltering == 1 ? 2 : 8;

    /// <summary>What a frame may spend on bringing new pictures to the graphics card.</summary>
    public static int UploadMilliseconds { get; set; } = 2;

    /// <summary>How many refreshes of the display each frame waits for; 0 for none.</summary>
    public static int VerticalSync
    {
        get => _verticalSync;
        set => WaitForDisplay(_verticalSync = Math.Clamp(value, 0, 4));
    }

    internal static Action<int> WaitForDisplay { get; set; } = static _ => { };

    /// <summary>Colours are blended as artists write them.</summary>
    public static int ColorSpace => 0;
}
