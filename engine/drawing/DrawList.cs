using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// What can be seen by cameras. Whoever draws registers with <see cref="Graphics"/> and adds its meshes when asked. Other cameras
/// may be drawn at that moment, for pictures that the mesh shows, such as mirrors.
/// </summary>
public interface IDrawable
{
    void Collect(Camera camera, DrawList list);
}

/// <summary>
/// All that one camera draws, models and widgets alike, in one order: by render queue, then by distance (solid things are
/// grouped by material instead, since the depth buffer sorts them).
/// </summary>
public sealed class DrawList(int number)
{
    private const int FirstTransparentQueue = 2500;
    private const ulong AboveItsQueue = 1ul << 47;

    // Offsets into uniform buffers must be multiples of this on every graphics card.
    private const int Alignment = 256;
    // As many as a byte can name. Every graphics card takes blocks of this size.
    private const int MostBones = 256;
    private const int VectorsPerBone = 3;
    private const int SmallestPalette = Alignment / 16;

    private Item[] _items = new Item[256];
    private ulong[] _keys = new ulong[256];
    private int[] _order = new int[256];
    private byte[] _things = new byte[256 * Alignment];
    private Vector4[] _bones = new Vector4[4096];
    private int _count;
    private int _drawn;
    private int _boneVectors;
    private Vector4 _distance;
    private bool _isFlat;
    private uint _thingBuffer;
    private uint _boneBuffer;

    private struct Item
    {
        public Mesh Mesh;
        public Material Material;
        public int Part;
        public int BonesAt;
        public int Lightmap;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Thing
    {
        public Matrix4x4 World;
        public Vector4 Lightmap;
    }

    public int Count => _count;

    /// <summary>How many other lists are being collected around this one.</summary>
    internal int Number { get; } = number;

    internal void Begin(Camera camera)
    {
        _count = 0;
        _boneVectors = 0;
        // Camera space looks along -z.
        _distance = -camera.WorldToCamera.Row(2);
        _isFlat = camera.Orthographic;
    }

    /// <summary>
    /// Adds widgets. In a flat view they lie over models and particles of the same queue, which would else change places with them
    /// as they move.
    /// </summary>
    public void AddWidgets(Mesh mesh, Material material, in Matrix4x4 world)
    {
        var before = _count;
        Add(mesh, 0, material, world, world.Translation, -1, -1, default);
        if (_isFlat && _count > before)
            _keys[before] |= AboveItsQueue;
    }

    internal void Add(
        Mesh mesh, int part, Material material, in Matrix4x4 world, Vector3 middle, int bonesAt, int lightmap, Vector4 lightmapPlace)
    {
        if (material.Shader == null)
            return;
        if (_count == _items.Length)
            Grow();
        var i = _count++;
        _items[i] = new Item { Mesh = mesh, Material = material, Part = part, BonesAt = bonesAt, Lightmap = lightmap };
        _keys[i] = Key(material, mesh, middle, i);
        _order[i] = i;
        ref var thing = ref Unsafe.As<byte, Thing>(ref _things[i * Alignment]);
        thing.World = world;
        thing.Lightmap = lightmap < 0 ? default : lightmapPlace;
    }

    /// <summary>Stores where the bones of a mesh are now; the answer goes into <see cref="Add(Mesh, int, Material, in Matrix4x4, Vector3, int, int, Vector4)"/>.</summary>
    internal int AddBones(ReadOnlySpan<Matrix4x4> bones)
    {
        var start = _boneVectors;
        // These, and behind them the room that a block reads from the last ones.
        var needed = start + (2 * MostBones * VectorsPerBone) + SmallestPalette;
        if (_bones.Length < needed)
            Array.Resize(ref _bones, needed * 2);
        var at = start;
        foreach (ref readonly var bone in bones[..Math.Min(bones.Length, MostBones)])
        {
            _bones[at++] = new Vector4(bone.M11, bone.M21, bone.M31, bone.M41);
            _bones[at++] = new Vector4(bone.M12, bone.M22, bone.M32, bone.M42);
            _bones[at++] = new Vector4(bone.M13, bone.M23, bone.M33, bone.M43);
        }
        _boneVectors = (at + SmallestPalette - 1) / SmallestPalette * SmallestPalette;
        return start;
    }

    private ulong Key(Material material, Mesh mesh, Vector3 middle, int sequence)
    {
        var queue = (ulong)Math.Clamp(material.RenderQueue, 0, ushort.MaxValue);
        ulong order;
        if (queue < FirstTransparentQueue)
        {
            order = (((ulong)material.Shader!.Id & 0xff) << 20) | (((ulong)material.Id & 0xfff) << 8) | ((ulong)mesh.Id & 0xff);
        }
        else
        {
            // The farthest comes first. The bits of floats sort like the numbers once those of negative ones are turned round.
            var distance = BitConverter.SingleToInt32Bits(Vector4.Dot(new Vector4(middle, 1), _distance));
            order = (uint)(distance < 0 ? distance : distance ^ int.MaxValue) >> 5;
        }
        return (queue << 48) | (order << 20) | ((ulong)sequence & 0xfffff);
    }

    private void Grow()
    {
        var size = _items.Length * 2;
        Array.Resize(ref _items, size);
        Array.Resize(ref _keys, size);
        Array.Resize(ref _order, size);
        Array.Resize(ref _things, size * Alignment);
    }

    /// <summary>Sorts all that has been collected and hands its places to the graphics card.</summary>
    internal void BeginDrawing(GL gl)
    {
        _drawn = 0;
        if (_count == 0)
            return;
        Array.Sort(_keys, _order, 0, _count);
        Upload(gl, ref _thingBuffer, _things.AsSpan(0, _count * Alignment));
        // A block is always read whole, so the last palette needs room behind it.
        if (_boneVectors > 0)
            Upload(gl, ref _boneBuffer, MemoryMarshal.AsBytes(_bones.AsSpan(0, _boneVectors + (MostBones * VectorsPerBone))));
    }

    /// <summary>Whether something is left to draw.</summary>
    internal bool HasMore => _drawn < _count;

    /// <summary>Draws what comes next, up to and with a queue.</summary>
    internal void DrawUpTo(int lastQueue, GL gl, Camera camera)
    {
        var program = 0u;
        var replacement = camera.Replacement;
        var state = new DrawState(gl, camera.FlipCulling);
        var bonesBound = -1;
        Mesh? bound = null;
        for (; _drawn < _count && (int)(_keys[_drawn] >> 48) <= lastQueue; _drawn++)
        {
            var at = _order[_drawn];
            ref readonly var item = ref _items[at];
            // The hooks between collecting and drawing may have taken away what it needs.
            if (!item.Mesh.Exists() || (replacement ?? item.Material.Shader) is not { } shader)
                continue;
            var isFirstPass = true;
            for (var pass = 0; pass < shader.PassCount; pass++)
            {
                var compiled = shader.Program(pass, item.BonesAt >= 0);
                if (!compiled.IsUsable)
                    continue;
                compiled.Use(gl, item.Material, ref program);
                state.Set(compiled.Pass);
                if (isFirstPass)
                {
                    isFirstPass = false;
                    if (bound != item.Mesh)
                        (bound = item.Mesh).Bind(gl);
                    gl.BindBufferRange(BufferTargetARB.UniformBuffer, 1, _thingBuffer, at * Alignment, (nuint)Unsafe.SizeOf<Thing>());
                    if (item.BonesAt >= 0 && item.BonesAt != bonesBound)
                    {
                        bonesBound = item.BonesAt;
                        gl.BindBufferRange(BufferTargetARB.UniformBuffer, 2, _boneBuffer, bonesBound * 16, MostBones * VectorsPerBone * 16);
                    }
                    if (item.Lightmap >= 0)
                        SceneLook.BindLightmap(gl, item.Lightmap);
                }
                var part = item.Mesh.Parts[item.Part];
                unsafe
                {
                    gl.DrawElements(PrimitiveType.Triangles, (uint)part.Count, DrawElementsType.UnsignedInt, (void*)(part.Start * sizeof(uint)));
                }
            }
        }
        state.Reset();
    }

    /// <summary>Forgets all that it has drawn, or it would keep alive what everybody else has forgotten.</summary>
    internal void EndDrawing() => Array.Clear(_items, 0, _count);

    private static void Upload(GL gl, ref uint buffer, ReadOnlySpan<byte> content)
    {
        if (buffer == 0)
            buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer);
        gl.BufferData(BufferTargetARB.UniformBuffer, content, BufferUsageARB.StreamDraw);
    }
}
