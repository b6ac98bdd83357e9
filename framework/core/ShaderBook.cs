using Engine;

namespace Client;

/// <summary>Shaders and their textures by name: the engine's, and the client's own once their bundle has come.</summary>
internal static class ShaderBook
{
    public static Func<string, Shader?> FindShader { get; set; } = Shader.Find;

    public static Func<string, Texture?> FindTexture { get; set; } = static _ => null;
}
