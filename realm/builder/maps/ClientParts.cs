using Engine;

// Maps carry components of the client, which the builder does not know. Files only hold their full names and data.
namespace Client;

/// <summary>What stands round the surface shows in it.</summary>
internal sealed class MirrorReflection : Component
{
    public int m_TextureSize { get; set; } = 512;
}

/// <summary>Lets pictures of light play on the ground of the water.</summary>
internal sealed class causticsProjector : Component
{
    public Texture?[] images { get; set; } = [];

    public float Delay { get; set; }

    public float CausticIntensity { get; set; }

    public float HeightCut { get; set; }

    public float UnderWaterCut { get; set; }

    public float CausticsSize { get; set; }
}

/// <summary>Fog in a ball as large as the object.</summary>
internal sealed class WaterFog : Component
{
    public Material? FogMaterial { get; set; }
}
