using System.Numerics;

namespace Engine;

/// <summary>
/// How a surface turns its material's values into colour. Materials name one; values that a material lacks come from the
/// shader's defaults, and what no shader declares comes from the values that are global to all.
/// </summary>
public sealed class Shader : EngineObject
{
    private static readonly Dictionary<string, int> Ids = [];
    private static readonly Dictionary<string, Shader> Known = [];

    private readonly ShaderProgram?[] _programs;

    private Shader(string name, ShaderSource source)
    {
        (Name, IsLasting) = (name, true);
        Source = source;
        _programs = new ShaderProgram?[source.Passes.Count * 2];
    }

    internal static ShaderValues Globals { get; } = new();

    internal ShaderSource Source { get; }

    public int PassCount => Source.Passes.Count;

    /// <summary>False when the graphics card refuses it.</summary>
    public bool IsSupported => Graphics.Gl == null || Program(0, skinned: false).IsUsable;

    /// <summary>The shader of that name, or null.</summary>
    public static Shader? Find(string name)
    {
        if (Known.TryGetValue(name, out var known))
            return known;
        return ShaderSource.Find(name) is { } source ? Known[name] = new Shader(name, source) : null;
    }

    /// <summary>A number for a property's name; quicker than the name where a value is set every frame.</summary>
    public static int PropertyId(string name)
    {
        lock (Ids)
        {
            if (!Ids.TryGetValue(name, out var id))
                Ids[name] = id = Ids.Count + 1;
            return id;
        }
    }

    /// <summary>The way back; slow.</summary>
    internal static string PropertyName(int id)
    {
        lock (Ids)
            return Ids.First(known => known.Value == id).Key;
    }

    public static void SetGlobal(string name, float value) => Globals.Set(PropertyId(name), new Vector4(value));

    public static void SetGlobal(string name, Vector4 value) => Globals.Set(PropertyId(name), value);

    public static void SetGlobal(string name, Texture? value) => Globals.Set(PropertyId(name), value);

    public static void SetGlobal(string name, Matrix value) => Globals.Set(PropertyId(name), value);

    public static Vector4 GetGlobal(string name) => Globals.Vectors.GetValueOrDefault(PropertyId(name));

    public bool Declares(string property)
    {
        var id = PropertyId(property);
        return Source.Defaults.ContainsKey(id) || Source.DefaultTextures.ContainsKey(id);
    }

    internal ShaderProgram Program(int pass, bool skinned) =>
        _programs[(pass * 2) + (skinned ? 1 : 0)] ??= new ShaderProgram(this, Source.Passes[pass], skinned);
}

/// <summary>Values by property number, with a count of changes.</summary>
internal sealed class ShaderValues
{
    public Dictionary<int, Vector4> Vectors { get; private init; } = [];

    public Dictionary<int, Texture?> Textures { get; private init; } = [];

    public Dictionary<int, Matrix> Matrices { get; private init; } = [];

    public int Version { get; private set; }

    public void Set(int id, Vector4 value)
    {
        if (Vectors.TryGetValue(id, out var old) && old == value)
            return;
        Vectors[id] = value;
        Version++;
    }

    public void Set(int id, Texture? value)
    {
        if (Textures.TryGetValue(id, out var old) && old == value)
            return;
        Textures[id] = value;
        Version++;
    }

    public void Set(int id, Matrix value)
    {
        Matrices[id] = value;
        Version++;
    }

    public ShaderValues Copy() => new()
    {
        Vectors = new Dictionary<int, Vector4>(Vectors),
        Textures = new Dictionary<int, Texture?>(Textures),
        Matrices = new Dictionary<int, Matrix>(Matrices),
    };
}
