using System.Buffers;
using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Triangles, in one or more parts that each take a material. Seen from their front, corners go clockwise.
/// The graphics card gets them when they are first drawn, and again after each change.
/// </summary>
public sealed class Mesh : EngineObject
{
    // Corners of quads that follow each other, for all who need no more.
    private static uint[] _quads = [];

    private Vertex[] _vertices = [];
    private uint[] _indices = [];
    private VertexBones[]? _bones;
    private int _vertexCount;
    private int _indexCount;
    private uint _array;
    private uint _vertexBuffer;
    private uint _indexBuffer;
    private uint _boneBuffer;
    private bool _changed = true;
    private bool _isRented;
    private bool _sharesIndices;

    /// <summary>Where a part begins in the indices, and how many it has.</summary>
    public readonly record struct Part(int Start, int Count);

    public Mesh()
    {
    }

    public Mesh(Vertex[] vertices, uint[] indices, params Part[] parts)
    {
        _vertices = vertices;
        _indices = indices;
        (_vertexCount, _indexCount) = (vertices.Length, indices.Length);
        Parts = parts.Length > 0 ? parts : [new Part(0, indices.Length)];
        MeasureBounds();
    }

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    public ReadOnlySpan<uint> Indices => _indices.AsSpan(0, _indexCount);

    public IReadOnlyList<Part> Parts { get; private set; } = [default];

    public Bounds Bounds { get; set; }

    /// <summary>One entry for each vertex of a mesh that bones move.</summary>
    public VertexBones[]? Bones
    {
        get => _bones;
        set
        {
            if (value != null && value.Length != _vertexCount)
                throw new ArgumentException($"{value.Length} bone entries for {_vertexCount} vertices.");
            _bones = value;
            _changed = true;
        }
    }

    /// <summary>For each bone, the matrix from the mesh into the bone's own space in the pose of modelling.</summary>
    public Matrix4x4[] BindPoses { get; set; } = [];

    /// <summary>Replaces the geometry by copies of these, in one part. The room is kept, so that widgets can do this often.</summary>
    public void Set(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<uint> indices)
    {
        if (_vertices.Length < vertices.Length)
            _vertices = new Vertex[Math.Max(vertices.Length, _vertices.Length * 2)];
        if (_indices.Length < indices.Length || _sharesIndices)
            (_indices, _sharesIndices) = (new uint[Math.Max(indices.Length, _indices.Length * 2)], false);
        vertices.CopyTo(_vertices);
        indices.CopyTo(_indices);
        Began(vertices.Length, indices.Length);
    }

    /// <summary>
    /// Makes it a mesh of so many quads, whose corners the caller writes: bottom left, top left, top right, bottom right. Effects come
    /// and go all the time, so the room is lent, and goes back when the mesh is destroyed.
    /// </summary>
    internal Span<Vertex> SetQuads(int count)
    {
        if (_vertices.Length < count * 4)
        {
            GiveBack();
            (_vertices, _isRented) = (ArrayPool<Vertex>.Shared.Rent(count * 4), true);
        }
        if (_quads.Length < count * 6)
            _quads = MakeQuads(Math.Max(count, _quads.Length / 3));
        (_indices, _sharesIndices) = (_quads, true);
        Began(count * 4, count * 6);
        return _vertices.AsSpan(0, count * 4);
    }

    private static uint[] MakeQuads(int count)
    {
        var indices = new uint[count * 6];
        for (var (at, first) = (0, 0u); at < indices.Length; at += 6, first += 4)
        {
            (indices[at], indices[at + 1], indices[at + 2]) = (first, first + 1, first + 2);
            (indices[at + 3], indices[at + 4], indices[at + 5]) = (first, first + 2, first + 3);
        }
        return indices;
    }

    private void Began(int vertices, int indices)
    {
        (_vertexCount, _indexCount) = (vertices, indices);
        if (Parts.Count != 1 || Parts[0] != new Part(0, indices))
            Parts = [new Part(0, indices)];
        _bones = null;
        _changed = true;
    }

    private void GiveBack()
    {
        if (_isRented)
            ArrayPool<Vertex>.Shared.Return(_vertices);
        (_vertices, _vertexCount, _isRented) = ([], 0, false);
    }

    public void MeasureBounds()
    {
        if (_vertexCount == 0)
        {
            Bounds = default;
            return;
        }
        var (min, max) = (_vertices[0].Position, _vertices[0].Position);
        foreach (ref readonly var vertex in Vertices)
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        Bounds = Bounds.Between(min, max);
    }

    /// <summary>Makes the mesh current on the graphics card.</summary>
    internal void Bind(GL gl)
    {
        if (_array == 0)
            _array = gl.GenVertexArray();
        gl.BindVertexArray(_array);
        if (_changed)
            Upload(gl);
    }

    private unsafe void Upload(GL gl)
    {
        _changed = false;
        if (_vertexBuffer == 0)
        {
            _vertexBuffer = gl.GenBuffer();
            _indexBuffer = gl.GenBuffer();
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer);
            var stride = (uint)sizeof(Vertex);
            Attribute(0, 3, VertexAttribPointerType.Float, false, stride, 0);
            Attribute(1, 3, VertexAttribPointerType.Float, false, stride, 12);
            Attribute(2, 2, VertexAttribPointerType.Float, false, stride, 24);
            Attribute(3, 2, VertexAttribPointerType.Float, false, stride, 32);
            Attribute(4, 4, VertexAttribPointerType.UnsignedByte, true, stride, 40);
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer);
        }
        Fill(gl, BufferTargetARB.ArrayBuffer, _vertexBuffer, Vertices);
        Fill(gl, BufferTargetARB.ElementArrayBuffer, _indexBuffer, Indices);
        if (_bones == null)
            return;
        if (_boneBuffer == 0)
        {
            _boneBuffer = gl.GenBuffer();
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, _boneBuffer);
            var stride = (uint)sizeof(VertexBones);
            gl.EnableVertexAttribArray(5);
            gl.VertexAttribIPointer(5, 4, VertexAttribIType.UnsignedByte, stride, null);
            Attribute(6, 4, VertexAttribPointerType.UnsignedByte, true, stride, 4);
        }
        Fill<VertexBones>(gl, BufferTargetARB.ArrayBuffer, _boneBuffer, _bones);

        void Attribute(uint place, int size, VertexAttribPointerType type, bool normalized, uint stride, int offset)
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, size, type, normalized, stride, (void*)offset);
        }
    }

    /// <summary>Gives the buffer new room each time: what it held may still be drawn, and nobody shall wait for that.</summary>
    private static void Fill<T>(GL gl, BufferTargetARB target, uint buffer, ReadOnlySpan<T> content) where T : unmanaged
    {
        gl.BindBuffer(target, buffer);
        gl.BufferData(target, content, BufferUsageARB.StaticDraw);
    }

    // As with textures: the graphics card holds on to what everybody else has forgotten.
    ~Mesh()
    {
        if (_array != 0)
            MainThread.Post(DestroyNow);
    }

    protected override void Release()
    {
        GC.SuppressFinalize(this);
        if (_isRented)
            GiveBack();
        if (_array == 0 || Graphics.Gl is not { } gl)
            return;
        gl.DeleteVertexArray(_array);
        gl.DeleteBuffer(_vertexBuffer);
        gl.DeleteBuffer(_indexBuffer);
        if (_boneBuffer != 0)
            gl.DeleteBuffer(_boneBuffer);
    }
}
