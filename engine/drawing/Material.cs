/*
 * Holds a material's own values by property id, with vectors, matrices and textures apart. Numbers
 * and colours are kept as vectors too, so setting one kind under a name replaces the other.
 * Reading a vector falls back to the shader's default and then to zero, while textures have no
 * such fallback here.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// A shader with values for its properties. Values stay when the shader changes; what a shader does not declare, it ignores.
/// Renderers share materials until somebody touches <see cref="Renderer.Materials"/>.
/// </summary>
[Scripted]
public sealed class Material(Shader? shader) : EngineObject
{
    private static readonly int ColorId = Shader.PropertyId("_Color");
    private static readonly int TextureId = Shader.PropertyId("_MainTex");
    /// <summary>
    /// Null while the material follows its shader's queue.
    /// </summary>
    private int? _queue;

    public Material(string shaderName) : this(Shader.Find(shaderName) ?? throw new ArgumentException($"There is no shader \"{shaderName}\"."))
    {
    }

    public Shader? Shader { get; set; } = shader;

    internal ShaderValues Values { get; private init; } = new();

    /// <summary>When it is drawn: 2000 solid, 3000 transparent; its shader's own unless set.</summary>
    public int RenderQueue
    {
        get => _queue ?? Shader?.Source.Queue ?? 2000;
        // Any negative number gives the queue back to the shader; MaterialCodec relies on this.
        set => _queue = value < 0 ? null : value;
    }

    public Color MainColor
    {
        get => Color.FromVector(GetVector(ColorId));
        set => Values.Set(ColorId, value.Vector);
    }

    public Texture? MainTexture
    {
        get => Values.Textures.GetValueOrDefault(TextureId);
        set => Values.Set(TextureId, value);
    }

    /// <summary>
    /// Asks the shader, not the values: a value that was set can still give false here.
    /// </summary>
    public bool Has(string property) => Shader?.Declares(property) ?? false;

    public float GetFloat(string property) => GetVector(Shader.PropertyId(property)).X;

    public Vector4 GetVector(string property) => GetVector(Shader.PropertyId(property));

    public Color GetColor(string property) => Color.FromVector(GetVector(property));

    public Texture? GetTexture(string property) => Values.Textures.GetValueOrDefault(Shader.PropertyId(property));

    /// <summary>
    /// Fills all four components, so 0.5 becomes (0.5, 0.5, 0.5, 0.5), and GetFloat reads back the
    /// first.
    /// </summary>
    public void Set(string property, float value) => Values.Set(Shader.PropertyId(property), new Vector4(value));

    public void Set(string property, Vector4 value) => Values.Set(Shader.PropertyId(property), value);

    public void Set(string property, Color value) => Values.Set(Shader.PropertyId(property), value.Vector);

    public void Set(string property, Texture? value) => Values.Set(Shader.PropertyId(property), value);

    public void Set(string property, Matrix value) => Values.Set(Shader.PropertyId(property), value);

    /// <summary>
    /// The shader is shared. The field is copied rather than RenderQueue, so that an unset queue
    /// stays unset in the copy.
    /// </summary>
    public Material Copy() => new(Shader) { Name = Name, Values = Values.Copy(), _queue = _queue };

    /// <summary>
    /// When the material has no value of its own, the second lookup fills the same variable with
    /// the shader's default.
    /// </summary>
    private Vector4 GetVector(int id) =>
        Values.Vectors.TryGetValue(id, out var value) || (Shader != null && Shader.Source.Defaults.TryGetValue(id, out value)) ? value : default;
}
