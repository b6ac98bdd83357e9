/*
 * Writes textures, meshes, shaders and materials as asset data and builds them again. The fields
 * carry no labels, so each Read must take them in just the order and types in which its Write puts
 * them. Read takes all its data from the reader at once and returns a function that delivers the
 * asset. What needs the graphics card, a shader by name or other assets waits until that function
 * is called.
 */
using System.Numerics;

namespace Engine;

/// <summary>Pixels, each stored as its difference to the one before: that packs far better.</summary>
internal sealed class TextureCodec : AssetCodec<Texture>
{
    protected override void Write(Texture asset, AssetWriter to)
    {
        to.Int(asset.Width);
        to.Int(asset.Height);
        to.Bool(asset.HasMipmaps);
        to.Int((int)asset.Filter);
        to.Int((int)asset.Wrap);
        to.Bool(asset.IsCompressed);
        // A copy, since the loop below overwrites it and the asset must keep its pixels.
        var steps = asset.Pixels.ToArray();
        // Backwards, so that the value four bytes before, the same channel of the previous pixel,
        // is still unchanged when it is subtracted. Bytes wrap: 250 followed by 4 is stored as 10,
        // and reading gets 250 + 10 = 260, which is 4 again. The first pixel stays as it is.
        for (var i = steps.Length - 1; i >= 4; i--)
            steps[i] -= steps[i - 4];
        to.Array<byte>(steps);
    }

    protected override Func<Texture> Read(AssetReader from)
    {
        var (width, height, mipmaps) = (from.Int(), from.Int(), from.Bool());
        var (filter, wrap, compressed) = ((TextureFilter)from.Int(), (TextureWrap)from.Int(), from.Bool());
        var pixels = from.Array<byte>();
        if (width is < 1 or > Texture.Largest || height is < 1 or > Texture.Largest || pixels.Length != width * height * 4)
            throw new InvalidDataException($"{pixels.Length} bytes make no texture of {width} × {height}.");
        // Forwards, unlike in Write: each step adds to a pixel that has already been restored.
        for (var i = 4; i < pixels.Length; i++)
            pixels[i] += pixels[i - 4];
        var texture = new Texture(width, height, mipmaps, pixels) { Filter = filter, Wrap = wrap };
        texture.MakeReady();
        // The data holds four plain bytes a pixel even for a compressed texture, so it is
        // compressed anew here.
        if (compressed)
            texture.Compress();
        return () =>
        {
            // Now, while there is time for it, and not in the frame that shows it first.
            if (Graphics.Gl is { } gl)
                texture.Bind(gl, 0);
            return texture;
        };
    }
}

internal sealed class MeshCodec : AssetCodec<Mesh>
{
    protected override void Write(Mesh asset, AssetWriter to)
    {
        to.Array(asset.Vertices);
        to.Array(asset.Indices);
        to.Array<Mesh.Part>(asset.Parts.ToArray());
        to.Raw(asset.Bounds);
        // No bones are written as an empty array, which Read turns back into null.
        to.Array<VertexBones>(asset.Bones ?? []);
        to.Array<Matrix4x4>(asset.BindPoses);
    }

    protected override Func<Mesh> Read(AssetReader from)
    {
        var vertices = from.Array<Vertex>();
        var indices = from.Array<uint>();
        var parts = from.Array<Mesh.Part>();
        var bounds = from.Raw<Bounds>();
        var bones = from.Array<VertexBones>();
        var poses = from.Array<Matrix4x4>();
        // The graphics card does not check what it is told to draw.
        if (indices.Any(index => index >= vertices.Length)
            || parts.Any(part => part.Start < 0 || part.Count < 0 || (long)part.Start + part.Count > indices.Length)
            || (bones.Length > 0 && bones.Length != vertices.Length))
            throw new InvalidDataException($"A mesh of {vertices.Length} vertices points at some that it lacks.");
        // The initializer runs after the constructor: the stored bounds replace the measured ones,
        // and the setter of Bones can compare its length with the vertices.
        var mesh = new Mesh(vertices, indices, parts) { Bounds = bounds, Bones = bones.Length > 0 ? bones : null, BindPoses = poses };
        return () =>
        {
            if (Graphics.Gl is { } gl)
                mesh.Bind(gl);
            return mesh;
        };
    }
}

/// <summary>Shaders are part of the engine; bundles only name them.</summary>
internal sealed class ShaderCodec : AssetCodec<Shader>
{
    protected override void Write(Shader asset, AssetWriter to) => to.Text(asset.Name);

    protected override Func<Shader> Read(AssetReader from)
    {
        var name = from.Text();
        // An unknown name fails only when this function is called, not while the data is read.
        return () => Shader.Find(name) ?? throw new InvalidDataException($"There is no shader \"{name}\".");
    }
}

internal sealed class MaterialCodec : AssetCodec<Material>
{
    /// <summary>
    /// Negative, because the setter of RenderQueue takes that as having no queue of its own.
    /// </summary>
    private const int QueueOfShader = -1;

    protected override void Write(Material asset, AssetWriter to)
    {
        to.Asset(asset.Shader);
        // A material at 3000 whose shader is at 3000 too writes -1, and follows its shader again
        // once loaded. Without a shader the number itself is written.
        to.Int(asset.RenderQueue == asset.Shader?.Source.Queue ? QueueOfShader : asset.RenderQueue);
        WriteValues(asset.Values.Vectors, value => to.Raw(value));
        WriteValues(asset.Values.Matrices, value => to.Raw(value));
        WriteValues(asset.Values.Textures, to.Asset);

        void WriteValues<T>(Dictionary<int, T> values, Action<T> write)
        {
            to.Int(values.Count);
            // Names are written in place of the ids that serve as keys, and Set looks the ids up
            // again. The ordinal order makes equal values give equal data, whatever the order of
            // the dictionary.
            foreach (var (name, value) in values.Select(pair => (Shader.PropertyName(pair.Key), pair.Value)).OrderBy(pair => pair.Item1, StringComparer.Ordinal))
            {
                to.Text(name);
                write(value);
            }
        }
    }

    protected override Func<Material> Read(AssetReader from)
    {
        var shader = from.Asset<Shader>();
        var queue = from.Int();
        var vectors = ReadValues(from.Raw<Vector4>);
        var matrices = ReadValues(from.Raw<Matrix>);
        var textures = ReadValues(from.Asset<Texture>);
        return () =>
        {
            var material = new Material(shader.Value) { RenderQueue = queue };
            Array.ForEach(vectors, pair => material.Set(pair.Name, pair.Value));
            Array.ForEach(matrices, pair => material.Set(pair.Name, pair.Value));
            // The first Value is the texture's entry in the pair, the second the texture itself,
            // asked for only now.
            Array.ForEach(textures, pair => material.Set(pair.Name, pair.Value.Value));
            return material;
        };

        (string Name, T Value)[] ReadValues<T>(Func<T> read)
        {
            var values = new (string, T)[from.Count(8)];
            for (var i = 0; i < values.Length; i++)
                values[i] = (from.Text(), read());
            return values;
        }
    }
}
