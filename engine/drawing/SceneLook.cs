using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

public enum FogMode
{
    Linear = 1,
    Exponential = 2,
    ExponentialSquared = 3,
}

public enum AmbientMode
{
    Sky = 0,
    Gradient = 1,
    Flat = 3,
}

/// <summary>Light and air of the scene: one sun, light from all sides, fog, sky and lightmaps. All cameras see the same.</summary>
public static class SceneLook
{
    public readonly record struct LightmapEntry(Texture? Color, Texture? Direction = null);

    /// <summary>Where the sunlight goes.</summary>
    public static Vector3 SunDirection { get; set; } = Vector3.Normalize(new Vector3(-0.5f, -1, 0.6f));

    public static Color SunColor { get; set; } = Color.Hex(0xfff1d6);

    public static float SunStrength { get; set; } = 0.85f;

    public static AmbientMode AmbientMode { get; set; } = AmbientMode.Gradient;

    public static float AmbientStrength { get; set; } = 0.5f;

    public static Color AmbientSky { get; set; } = Color.Hex(0xa9c8f0);

    public static Color AmbientEquator { get; set; } = Color.Hex(0xa3a8ad);

    public static Color AmbientGround { get; set; } = Color.Hex(0x7b6f5c);

    /// <summary>The one colour of the flat mode.</summary>
    public static Color AmbientFlat { get; set; } = Color.Hex(0x808080);

    public static bool Fog { get; set; }

    public static FogMode FogMode { get; set; } = FogMode.Linear;

    public static Color FogColor { get; set; } = Color.Hex(0xc9dcec);

    public static float FogDensity { get; set; } = 0.01f;

    public static float FogStart { get; set; } = 20;

    public static float FogEnd { get; set; } = 120;

    /// <summary>Drawn behind everything by cameras that clear to the sky; null shows the gradient of the two colours.</summary>
    public static Material? Sky { get; set; }

    public static Color SkyTop { get; set; } = Color.Hex(0x4d93d9);

    public static Color SkyHorizon { get; set; } = Color.Hex(0xd5e8f5);

    /// <summary>Kept for scripts, which set them with the rest of a scene's look.</summary>
    public static Color SubtractiveShadowColor { get; set; } = Color.Hex(0x6b7aa0);

    public static float FlareStrength { get; set; } = 1;

    public static float FlareFadeSpeed { get; set; } = 3;

    public static List<LightmapEntry> Lightmaps { get; set; } = [];

    internal const int LightmapUnit = 15;

    internal static void BindLightmap(GL gl, int index) =>
        ((index < Lightmaps.Count ? Lightmaps[index].Color : null) ?? Texture.White).Bind(gl, LightmapUnit);
}
