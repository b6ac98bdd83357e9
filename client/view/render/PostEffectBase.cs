using Engine;

namespace Client;

/// <summary>Draws its camera's finished picture again through a shader, which comes from the bundle of shaders unless it is set.</summary>
public abstract class PostEffectBase : Component, IFramePass
{
    private const int Priority = 300;

    private readonly LoadedFile _shaders = new("PostEffectBase");
    private Material? _material;

    public Shader? shader { get; set; }

    public virtual string shaderStr => "";

    /// <summary>Null until the shader is here, and where the graphics card refuses it.</summary>
    protected Material? _Material => _material ??= shader is { IsSupported: true } ? new Material(shader) : null;

    protected override void Started()
    {
        if (shader == null)
            _shaders.Load(LoadFileType.SHADER, UrlManager.fixFileSuffix("/shader/shader"), OnShaders, priority: Priority);
    }

    private void OnShaders() => shader = (_shaders.Resource as ShaderLoadParam)?.getShader(shaderStr) ?? Shader.Find(shaderStr);

    public virtual void Draw(RenderTexture source, RenderTexture destination)
    {
        if (_Material == null)
            Graphics.Blit(source, destination);
        else
            doRenderImage(source, destination);
    }

    /// <summary>Called with the material ready.</summary>
    public virtual void doRenderImage(RenderTexture source, RenderTexture destination)
    {
    }

    protected override void Destroyed() => _shaders.Release();
}
