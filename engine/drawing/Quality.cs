using System.Numerics;

namespace Engine;

/// <summary>
/// How finely to draw, as settings screens want it. The level sets what costs most here: smooth edges, and how soon models lose
/// detail. Settings for techniques that this engine does not use are kept for whoever reads them back.
/// </summary>
public static class Quality
{
    private static readonly (string Name, int Smoothing, float DetailBias)[] Levels =
        [("Lowest", 1, 0.5f), ("Low", 1, 0.7f), ("Medium", 2, 1), ("High", 4, 1), ("Highest", 8, 2)];

    private static int _level = 3;
    private static int _verticalSync = 1;

    public static string[] LevelNames => [.. Levels.Select(static level => level.Name)];

    /// <summary>A place in <see cref="LevelNames"/>; values beyond them count as the last one.</summary>
    public static int Level
    {
        get => _level;
        set
        {
            _level = Math.Clamp(value, 0, Levels.Length - 1);
            (Smoothing, DetailBias) = (Levels[_level].Smoothing, Levels[_level].DetailBias);
        }
    }

    /// <summary>Samples for each pixel; 0 or 1 for none.</summary>
    public static int Smoothing
    {
        get => Graphics.Samples;
        set => Graphics.Samples = Math.Max(value, 1);
    }

    /// <summary>Above 1 models keep their detail farther away.</summary>
    public static float DetailBias { get; set; } = 1;

    /// <summary>How many refreshes of the display each frame waits for; 0 for none.</summary>
    public static int VerticalSync
    {
        get => _verticalSync;
        set => WaitForDisplay(_verticalSync = Math.Clamp(value, 0, 4));
    }

    internal static Action<int> WaitForDisplay { get; set; } = static _ => { };

    /// <summary>Colours are blended as artists write them.</summary>
    public static int ColorSpace => 0;

    // ---- kept

    public static int AnisotropicFiltering { get; set; } = 1;
    public static int ParticleRaycasts { get; set; } = 256;
    public static bool SoftVegetation { get; set; }
    public static int UploadMilliseconds { get; set; } = 2;
    public static int UploadMegabytes { get; set; } = 16;
    public static bool KeepsUploadBuffer { get; set; } = true;
    public static bool LiveReflections { get; set; }
    public static bool BillboardsFaceCamera { get; set; } = true;
    public static float ResolutionScale { get; set; } = 1;
    public static int BonesPerVertex { get; set; } = 4;
    public static bool StreamsMipmaps { get; set; }
    public static float MipmapMegabytes { get; set; } = 512;
    public static bool StreamsForAllCameras { get; set; } = true;
    public static int MipmapReads { get; set; } = 1024;
    public static int QueuedFrames { get; set; } = 2;
    public static bool SoftParticles { get; set; }
    public static int DroppedMipmaps { get; set; }
    public static int PixelLights { get; set; } = 1;
    public static int Shadows { get; set; }
    public static int CoarsestDetail { get; set; }
    public static int ShadowCascades { get; set; } = 1;
    public static float ShadowDistance { get; set; } = 40;
    public static int ShadowProjection { get; set; }
    public static int ShadowMask { get; set; }
    public static float ShadowNear { get; set; } = 3;
    public static float ShadowSplit { get; set; } = 0.33f;
    public static Vector3 ShadowSplits { get; set; } = new(0.07f, 0.2f, 0.47f);
    public static int ShadowResolution { get; set; }
}
