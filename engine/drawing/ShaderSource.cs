using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>
/// The text of a shader, from shaders/*.shader: GLSL with lines of our own that begin with "#".
/// <code>
/// #shader Name                                what materials and scripts ask for; more of these lines for more names
/// #use Name                                   takes in all that another shader says
/// #outline                                    characters that wear it get a thin dark line round them
/// #queue 3000                                 where its materials are drawn unless they say otherwise
/// #property _Color color 1 1 1 1              color, vector, float or texture (white, black, gray) with its default
/// #pass blend=alpha cull=off depth=read       blend: off alpha add premultiplied multiply; cull: back front off;
///                                             depth: write read off behind (only where something is in front);
///                                             layers=one: no pixel twice, however many surfaces lie over it
/// #vertex / #fragment                         the stage that the following lines belong to; without #vertex: a plain surface
/// </code>
/// Every stage sees shaders/common.glsl.
/// </summary>
internal sealed class ShaderSource
{
    private const string Folder = "shaders.";
    private const string NameLine = "#shader ";

    private static readonly Lazy<Dictionary<string, string>> Texts = new(ReadAll);

    public int Queue { get; private set; } = 2000;

    public bool HasOutline { get; private set; }

    public Dictionary<int, Vector4> Defaults { get; } = [];

    public Dictionary<int, Texture> DefaultTextures { get; } = [];

    public List<Pass> Passes { get; } = [];

    public sealed class Pass
    {
        public Blending Blend;
        public Culling Cull = Culling.Back;
        public DepthUse Depth = DepthUse.Write;
        public bool OneLayer;
        public string Vertex = "";
        public string Fragment = "";
    }

    public enum Blending
    {
        Off,
        Alpha,
        Add,
        Premultiplied,
        Multiply,
    }

    public enum Culling
    {
        Back,
        Front,
        Off,
    }

    public enum DepthUse
    {
        Write,
        Read,
        Off,
        Behind,
        Replace,
    }

    public static string Common { get; } = Resource(Folder + "common.glsl");

    public static ShaderSource? Find(string name) => Texts.Value.TryGetValue(name, out var text) ? Parse(text) : null;

    private static Dictionary<string, string> ReadAll() => typeof(ShaderSource).Assembly.GetManifestResourceNames()
        .Where(static file => file.EndsWith(".shader", StringComparison.Ordinal))
        .Select(Resource)
        .SelectMany(static text => text.Split('\n')
            .Where(static line => line.StartsWith(NameLine, StringComparison.Ordinal))
            .Select(line => (Name: line[NameLine.Length..].Trim(), Text: text)))
        .ToDictionary(static shader => shader.Name, static shader => shader.Text);

    private static string Resource(string name)
    {
        var assembly = Assembly.GetExecutingAssembly();
        var full = assembly.GetManifestResourceNames().First(known => known.EndsWith(name, StringComparison.Ordinal));
        using var reader = new StreamReader(assembly.GetManifestResourceStream(full)!);
        return reader.ReadToEnd();
    }

    private static ShaderSource Parse(string text)
    {
        var source = new ShaderSource();
        var inVertex = false;
        foreach (var line in text.Split('\n'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            switch (words.FirstOrDefault())
            {
                case "#shader":
                    break;
                case "#use":
                    source.TakeIn(Find(line["#use".Length..].Trim())!);
                    break;
                case "#outline":
                    source.HasOutline = true;
                    break;
                case "#queue":
                    source.Queue = int.Parse(words[1], CultureInfo.InvariantCulture);
                    break;
                case "#property":
                    source.AddProperty(words);
                    break;
                case "#pass":
                    source.Passes.Add(ParsePass(words));
                    inVertex = false;
                    break;
                case "#vertex":
                    inVertex = true;
                    break;
                case "#fragment":
                    inVertex = false;
                    break;
                default:
                    if (source.Passes.Count == 0)
                        break;
                    if (inVertex)
                        source.Passes[^1].Vertex += line + "\n";
                    else
                        source.Passes[^1].Fragment += line + "\n";
                    break;
            }
        }
        return source;
    }

    private void TakeIn(ShaderSource other)
    {
        Queue = other.Queue;
        HasOutline = other.HasOutline;
        foreach (var (id, value) in other.Defaults)
            Defaults[id] = value;
        foreach (var (id, texture) in other.DefaultTextures)
            DefaultTextures[id] = texture;
        Passes.AddRange(other.Passes);
    }

    private void AddProperty(string[] words)
    {
        var id = Shader.PropertyId(words[1]);
        if (words[2] == "texture")
        {
            DefaultTextures[id] = words[3] switch
            {
                "black" => Texture.Black,
                "gray" => Texture.Gray,
                _ => Texture.White,
            };
            return;
        }
        var parts = words.Skip(3).Select(word => float.Parse(word, CultureInfo.InvariantCulture)).Concat(new float[4]).ToArray();
        Defaults[id] = new Vector4(parts[0], parts[1], parts[2], parts[3]);
    }

    private static Pass ParsePass(string[] words)
    {
        var pass = new Pass();
        foreach (var word in words.Skip(1))
        {
            var (name, value) = (word.Split('=')[0], word.Split('=')[1]);
            switch (name)
            {
                case "blend":
                    pass.Blend = Enum.Parse<Blending>(value, ignoreCase: true);
                    break;
                case "cull":
                    pass.Cull = Enum.Parse<Culling>(value, ignoreCase: true);
                    break;
                case "depth":
                    pass.Depth = Enum.Parse<DepthUse>(value, ignoreCase: true);
                    break;
                case "layers":
                    pass.OneLayer = value == "one";
                    break;
            }
        }
        return pass;
    }
}
