using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Engine;

/// <summary>
/// The text of a shader, from shaders/*.shader: GLSL with lines of our own that begin with "#".
/// <code>
/// #shader Name                                what materials and scripts ask for
/// #queue 3000                                 where its materials are drawn unless they say otherwise
/// #property _Color color 1 1 1 1              color, vector, float or texture (white, black, gray) with its default
/// #pass blend=alpha cull=off depth=read       blend: off alpha add premultiplied multiply min; cull: back front off; depth: write read off
/// #vertex / #fragment                         the stage that the following lines belong to; without #vertex: a plain surface
/// </code>
/// Every stage sees shaders/common.glsl.
/// </summary>
internal sealed class ShaderSource
{
    private const string Folder = "shaders.";

    public string Name { get; private set; } = "";

    public int Queue { get; private set; } = 2000;

    public Dictionary<int, Vector4> Defaults { get; } = [];

    public Dictionary<int, Texture> DefaultTextures { get; } = [];

    public List<Pass> Passes { get; } = [];

    public sealed class Pass
    {
        public Blending Blend;
        public Culling Cull = Culling.Back;
        public DepthUse Depth = DepthUse.Write;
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
        Min,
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
    }

    public static string Common { get; } = Resource(Folder + "common.glsl");

    public static Dictionary<string, ShaderSource> LoadAll() => typeof(ShaderSource).Assembly.GetManifestResourceNames()
        .Where(name => name.EndsWith(".shader", StringComparison.Ordinal))
        .Select(name => Parse(Resource(name)))
        .ToDictionary(source => source.Name);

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
                    source.Name = line["#shader".Length..].Trim();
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
            }
        }
        return pass;
    }
}
