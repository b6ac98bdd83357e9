using Engine;

// Maps carry components of the client, which the builder does not know. Files only hold their full names and data.
namespace Client;

/// <summary>What stands round the surface shows in it.</summary>
internal sealed class MirrorReflection : Component
{
    public int m_TextureSize { get; set; } = 512;
}
