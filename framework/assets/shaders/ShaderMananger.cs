using Engine;

namespace Client;

/// <summary>Marks an object whose shaders stay as they are, with all below it.</summary>
public sealed class NeverChangeShader : Component;

/// <summary>The client's own shaders, and the materials and textures that go with them, by name.</summary>
public sealed class ShaderMananger
{
    private const int Priority = 300;
    private const int KeepSeconds = 60;

    private static readonly ShaderMananger _instance = new();

    // The bundle, once it has come.
    private ShaderLoadParam? slp;

    public static ShaderMananger getInstance() => _instance;

    public void init()
    {
        if (slp == null)
            LoadManager.getInstance().LoadShader(UrlManager.fixFileSuffix("/shader/shader"), onShaderLoaded, null, null, null, Priority, KeepSeconds, false, 0);
    }

    public void onShaderLoaded(LoadRequest param, object? paramObj)
    {
        if (LoadManager.getInstance().getResource(param, "Map") is ShaderLoadParam loaded)
            (slp, ShaderBook.FindShader, ShaderBook.FindTexture) = (loaded, getShader, getTexture);
    }

    /// <summary>From the bundle, or one of the engine's.</summary>
    public Shader? getShader(string str) => slp?.getShader(str) ?? Shader.Find(str);

    public Material? getMaterial(string str) => slp?.getMaterial(str);

    public Texture? getTexture(string str) => slp?.getTexture(str);

    public EngineObject? getObject(string str) => slp?.getObject(str);
}
