using System.Numerics;

namespace Engine;

/// <summary>Light and air of one scene: one sun, light from all sides, fog, sky and lightmaps. See <see cref="SceneLook"/>.</summary>
public sealed class Look : SceneData
{
    /// <summary>Where the sunlight goes.</summary>
    public Vector3 SunDirection { get; set; } = Vector3.Normalize(new Vector3(-0.5f, -1, 0.6f));

    public Color SunColor { get; set; } = Color.Hex(0xfff1d6);

    public float SunStrength { get; set; } = 0.85f;

    public AmbientMode AmbientMode { get; set; } = AmbientMode.Gradient;

    public float AmbientStrength { get; set; } = 0.5f;

    public Color AmbientSky { get; set; } = Color.Hex(0xa9c8f0);

    public Color AmbientEquator { get; set; } = Color.Hex(0xa3a8ad);

    public Color AmbientGround { get; set; } = Color.Hex(0x7b6f5c);

    /// <summary>The one colour of the flat mode.</summary>
    public Color AmbientFlat { get; set; } = Color.Hex(0x808080);

    public bool Fog { get; set; }

    public FogMode FogMode { get; set; } = FogMode.Linear;

    public Color FogColor { get; set; } = Color.Hex(0xc9dcec);

    public float FogDensity { get; set; } = 0.01f;

    public float FogStart { get; set; } = 20;

    public float FogEnd { get; set; } = 120;

    /// <summary>Drawn behind everything by cameras that clear to the sky; null shows the gradient of the two colours.</summary>
    public Material? Sky { get; set; }

    public Color SkyTop { get; set; } = Color.Hex(0x4d93d9);

    public Color SkyHorizon { get; set; } = Color.Hex(0xd5e8f5);

    /// <summary>Kept for scripts, which set them with the rest of a scene's look.</summary>
    public Color SubtractiveShadowColor { get; set; } = Color.Hex(0x6b7aa0);

    public float FlareStrength { get; set; } = 1;

    public float FlareFadeSpeed { get; set; } = 3;

    public List<SceneLook.LightmapEntry> Lightmaps { get; set; } = [];

    /// <summary>How strongly colours are worked up, from 0 to 1: warm light, cool shade, and darker corners.</summary>
    public float Grading { get; set; } = 1;

    /// <summary>Clouds in the sky, and their shade on the ground; 0 for none.</summary>
    public float Clouds { get; set; } = 0.6f;
}
