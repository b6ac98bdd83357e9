/*
 * Builds an OpenGL program from one pass and feeds it values from materials. The constructor
 * compiles both stages, links them, ties the shared uniform blocks to fixed places and searches
 * the source text for the uniforms to fill. Use then makes the program current and sends each of
 * those uniforms, looking first in the material, then in the shader's defaults, then in the
 * globals. It remembers the material and the change counts it last sent, so that repeated draws
 * with unchanged values cost nothing.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>One compiled pass of a shader, with the list of the values that it wants.</summary>
internal sealed partial class ShaderProgram
{
    private enum Kind
    {
        Float,
        Int,
        Vector2,
        Vector3,
        Vector4,
        Matrix,
        Texture,
    }

    /// <summary>
    /// Id is the number from Shader.PropertyId, under which materials, defaults and globals keep
    /// the value. Unit only counts for textures and is 0 for the rest.
    /// </summary>
    private readonly record struct Uniform(int Id, int Location, Kind Kind, int Unit);

    private readonly Shader _shader;
    private readonly Uniform[] _uniforms = [];
    private readonly uint _handle;
    /// <summary>
    /// What was last sent to the program. Null makes the next Use send everything.
    /// </summary>
    private Material? _material;
    private int _materialVersion;
    private int _globalVersion = -1;

    public ShaderProgram(Shader shader, ShaderSource.Pass pass, bool skinned)
    {
        _shader = shader;
        Pass = pass;
        var gl = Graphics.Gl!;
        var defines = skinned ? "#define SKINNED\n" : "";
        var vertexText = pass.Vertex.Length > 0 ? pass.Vertex : "void main() { plainSurface(); }\n";
        var vertex = Compile(gl, ShaderType.VertexShader, $"{Head}#define VERTEX\n{defines}{ShaderSource.Common}\n#line 1\n{vertexText}");
        var fragment = Compile(gl, ShaderType.FragmentShader, $"{Head}{ShaderSource.Common}\n#line 1\n{pass.Fragment}");
        _handle = gl.CreateProgram();
        gl.AttachShader(_handle, vertex);
        gl.AttachShader(_handle, fragment);
        gl.LinkProgram(_handle);
        // OpenGL keeps attached shaders alive as long as the program needs them, so this only
        // gives up our hold on them.
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        if (gl.GetProgram(_handle, ProgramPropertyARB.LinkStatus) == 0 && gl.GetProgramInfoLog(_handle) is { Length: > 0 } problem)
        {
            Log.Error($"The shader \"{shader.Name}\" can't be used: {problem}");
            // IsUsable stays false and the uniform list empty; Shader.IsSupported passes this on
            // for the first pass.
            return;
        }
        IsUsable = true;
        // These numbers must match the places where the drawing code binds its uniform buffers.
        BindBlock(gl, "View", 0);
        BindBlock(gl, "Thing", 1);
        BindBlock(gl, "Bones", 2);
        _uniforms = FindUniforms(gl, ShaderSource.Common + vertexText + pass.Fragment);
    }

    private const string Head = "#version 330 core\n";

    public ShaderSource.Pass Pass { get; }

    public bool IsUsable { get; }

    /// <summary>Makes the program current and gives it the material's values.</summary>
    public void Use(GL gl, Material material, ref uint current)
    {
        if (current != _handle)
        {
            gl.UseProgram(_handle);
            current = _handle;
            // Another program has used the texture units since.
            _material = null;
        }
        var globals = Shader.Globals;
        // Relies on ShaderValues raising Version with each change. If the globals go from version
        // 10 to 11, all uniforms are sent again, even those that the change did not touch.
        if (_material == material && _materialVersion == material.Values.Version && _globalVersion == globals.Version)
            return;
        (_material, _materialVersion, _globalVersion) = (material, material.Values.Version, globals.Version);
        var values = material.Values;
        foreach (ref readonly var uniform in _uniforms.AsSpan())
        {
            switch (uniform.Kind)
            {
                case Kind.Texture:
                    // A destroyed or null texture in the material counts as missing. A default
                    // that the shader declares hides a global of the same name; white stands in
                    // when nothing is found.
                    if ((!values.Textures.TryGetValue(uniform.Id, out var texture) || !texture.Exists())
                        && !_shader.Source.DefaultTextures.TryGetValue(uniform.Id, out texture))
                        globals.Textures.TryGetValue(uniform.Id, out texture);
                    (texture.Exists() ? texture : Texture.White).Bind(gl, uniform.Unit);
                    break;
                case Kind.Matrix:
                    if (!values.Matrices.TryGetValue(uniform.Id, out var matrix))
                        globals.Matrices.TryGetValue(uniform.Id, out matrix);
                    // A local copy, since the call needs a reference to the first number. Without
                    // transposing, M11 to M14 become the first column in GLSL.
                    Matrix4x4 rows = matrix;
                    gl.UniformMatrix4(uniform.Location, 1, false, in rows.M11);
                    break;
                default:
                    // A name found nowhere leaves the vector at zero, and that is sent, so no
                    // value of an earlier material stays behind.
                    if (!values.Vectors.TryGetValue(uniform.Id, out var vector) && !_shader.Source.Defaults.TryGetValue(uniform.Id, out vector))
                        globals.Vectors.TryGetValue(uniform.Id, out vector);
                    Set(gl, uniform, vector);
                    break;
            }
        }
    }

    private static void Set(GL gl, in Uniform uniform, Vector4 value)
    {
        switch (uniform.Kind)
        {
            case Kind.Int:
                // Values are stored as floats, so the fraction is cut off: 2.9 arrives as 2.
                gl.Uniform1(uniform.Location, (int)value.X);
                break;
            case Kind.Float:
                gl.Uniform1(uniform.Location, value.X);
                break;
            case Kind.Vector2:
                gl.Uniform2(uniform.Location, value.X, value.Y);
                break;
            case Kind.Vector3:
                gl.Uniform3(uniform.Location, value.X, value.Y, value.Z);
                break;
            default:
                gl.Uniform4(uniform.Location, value.X, value.Y, value.Z, value.W);
                break;
        }
    }

    private Uniform[] FindUniforms(GL gl, string text)
    {
        // Uniform1 writes to the current program, and locations exist only after linking. The
        // sampler units set below stay with the program, so Use need not send them again.
        gl.UseProgram(_handle);
        var found = new List<Uniform>();
        var unit = 0;
        foreach (Match match in UniformLine().Matches(text))
        {
            var name = match.Groups[2].Value;
            // Negative for uniforms that the linked program doesn't use, such as those in the
            // common text that this pass ignores.
            var location = gl.GetUniformLocation(_handle, name);
            if (location < 0)
                continue;
            var kind = match.Groups[1].Value switch
            {
                "float" => Kind.Float,
                "int" => Kind.Int,
                "vec2" => Kind.Vector2,
                "vec3" => Kind.Vector3,
                "vec4" => Kind.Vector4,
                "mat4" => Kind.Matrix,
                _ => Kind.Texture,
            };
            if (name == "_Lightmap")
            {
                // Belongs to the renderer, not to the material.
                gl.Uniform1(location, SceneLook.LightmapUnit);
                continue;
            }
            if (kind == Kind.Texture)
                gl.Uniform1(location, unit);
            // The unit moves on only after a texture: a sampler, a vec4 and another sampler get 0,
            // 0 and 1, of which the vec4's is not used.
            found.Add(new Uniform(Shader.PropertyId(name), location, kind, kind == Kind.Texture ? unit++ : 0));
        }
        gl.UseProgram(0);
        return [.. found];
    }

    /// <summary>
    /// An error is only logged, and the handle is returned all the same; linking then fails, and
    /// the constructor deals with that.
    /// </summary>
    private uint Compile(GL gl, ShaderType type, string text)
    {
        var handle = gl.CreateShader(type);
        gl.ShaderSource(handle, text);
        gl.CompileShader(handle);
        if (gl.GetShader(handle, ShaderParameterName.CompileStatus) == 0 && gl.GetShaderInfoLog(handle) is { Length: > 0 } problem)
            Log.Error($"The {type} of \"{_shader.Name}\" does not compile: {problem}");
        return handle;
    }

    private void BindBlock(GL gl, string name, uint place)
    {
        var index = gl.GetUniformBlockIndex(_handle, name);
        // The highest uint is OpenGL's answer for a block that the program doesn't have.
        if (index != uint.MaxValue)
            gl.UniformBlockBinding(_handle, index, place);
    }

    /// <summary>
    /// Finds only plain declarations that start a line, with one name each. Arrays, initial values
    /// and other sampler types don't match, so such uniforms would never be filled by Use.
    /// </summary>
    [GeneratedRegex(@"^\s*uniform\s+(float|int|vec2|vec3|vec4|mat4|sampler2D)\s+(\w+)\s*;", RegexOptions.Multiline)]
    private static partial Regex UniformLine();
}
