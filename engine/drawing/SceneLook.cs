/*
 * Passes reads and writes of light, fog, sky and lightmap settings on to the Look of whichever
 * scene is active at that moment. The settings hold nothing here: both accessors of each go
 * through Now, which swaps its cached Look once Scenes.Active is another scene. A value therefore
 * stays with the scene that was active when it was set, so a scene must be active before its look
 * is set up. BindLightmap puts one of that scene's lightmaps on a texture unit of its own, apart
 * from the material textures.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// No mode has the value 0, so a default FogMode is none of these; whether there is fog at all is
/// kept in SceneLook.Fog.
/// </summary>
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

/// <summary>
/// Light and air as all cameras see them: those of the active scene. Each scene keeps its own <see cref="Look"/>, which counts again
/// when the scenes that came after it are gone.
/// </summary>
public static class SceneLook
{
    public readonly record struct LightmapEntry(Texture? Color, Texture? Direction = null);

    /// <summary>
    /// ShaderProgram points the "_Lightmap" sampler here and numbers material textures from 0
    /// upwards, so a pass has units 0 to 14 for those before they collide.
    /// </summary>
    internal const int LightmapUnit = 15;

    /// <summary>
    /// Tells whose Look is in _now, so the two must change together. The first Look serves only
    /// while Scenes.Active is still null.
    /// </summary>
    private static Scene? _scene;
    private static Look _now = new();

    private static Look Now
    {
        get
        {
            if (_scene == Scenes.Active)
                return _now;
            _scene = Scenes.Active;
            return _now = _scene.Data<Look>();
        }
    }

    public static Vector3 SunDirection
    {
        get => Now.SunDirection;
        set => Now.SunDirection = value;
    }

    public static Color SunColor
    {
        get => Now.SunColor;
        set => Now.SunColor = value;
    }

    public static float SunStrength
    {
        get => Now.SunStrength;
        set => Now.SunStrength = value;
    }

    public static AmbientMode AmbientMode
    {
        get => Now.AmbientMode;
        set => Now.AmbientMode = value;
    }

    public static float AmbientStrength
    {
        get => Now.AmbientStrength;
        set => Now.AmbientStrength = value;
    }

    public static Color AmbientSky
    {
        get => Now.AmbientSky;
        set => Now.AmbientSky = value;
    }

    public static Color AmbientEquator
    {
        get => Now.AmbientEquator;
        set => Now.AmbientEquator = value;
    }

    public static Color AmbientGround
    {
        get => Now.AmbientGround;
        set => Now.AmbientGround = value;
    }

    public static Color AmbientFlat
    {
        get => Now.AmbientFlat;
        set => Now.AmbientFlat = value;
    }

    public static bool Fog
    {
        get => Now.Fog;
        set => Now.Fog = value;
    }

    public static FogMode FogMode
    {
        get => Now.FogMode;
        set => Now.FogMode = value;
    }

    public static Color FogColor
    {
        get => Now.FogColor;
        set => Now.FogColor = value;
    }

    public static float FogDensity
    {
        get => Now.FogDensity;
        set => Now.FogDensity = value;
    }

    public static float FogStart
    {
        get => Now.FogStart;
        set => Now.FogStart = value;
    }

    public static float FogEnd
    {
        get => Now.FogEnd;
        set => Now.FogEnd = value;
    }

    public static Material? Sky
    {
        get => Now.Sky;
        set => Now.Sky = value;
    }

    public static Color SkyTop
    {
        get => Now.SkyTop;
        set => Now.SkyTop = value;
    }

    public static Color SkyHorizon
    {
        get => Now.SkyHorizon;
        set => Now.SkyHorizon = value;
    }

    public static Color SubtractiveShadowColor
    {
        get => Now.SubtractiveShadowColor;
        set => Now.SubtractiveShadowColor = value;
    }

    public static float FlareStrength
    {
        get => Now.FlareStrength;
        set => Now.FlareStrength = value;
    }

    public static float FlareFadeSpeed
    {
        get => Now.FlareFadeSpeed;
        set => Now.FlareFadeSpeed = value;
    }

    public static List<LightmapEntry> Lightmaps
    {
        get => Now.Lightmaps;
        set => Now.Lightmaps = value;
    }

    public static float Grading
    {
        get => Now.Grading;
        set => Now.Grading = value;
    }

    public static float Clouds
    {
        get => Now.Clouds;
        set => Now.Clouds = value;
    }

    /// <summary>
    /// An index past the end or an entry without Color gives white: with two entries, index 2 binds
    /// Texture.White, so the sampler doesn't keep the lightmap of an earlier draw.
    /// </summary>
    internal static void BindLightmap(GL gl, int index) =>
        ((index < Lightmaps.Count ? Lightmaps[index].Color : null) ?? Texture.White).Bind(gl, LightmapUnit);
}
