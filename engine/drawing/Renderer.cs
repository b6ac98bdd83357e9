using System.Numerics;

namespace Engine;

/// <summary>Shows something of its object with materials, one for each part of the mesh.</summary>
public abstract class Renderer : Component, IDrawable
{
    private Material?[] _shared = [];
    private Material?[]? _own;

    /// <summary>The materials as the assets hold them. A change to one shows wherever it is used.</summary>
    public Material?[] SharedMaterials
    {
        get => _shared;
        set => (_shared, _own) = (value, null);
    }

    /// <summary>Copies that belong to this renderer alone, made when first asked for.</summary>
    public IReadOnlyList<Material?> Materials => _own ??= [.. _shared.Select(static material => material?.Copy())];

    public bool Visible { get; set; } = true;

    /// <summary>It only makes a place fuller: the lowest quality leaves it out.</summary>
    public bool IsExtra { get; set; }

    /// <summary>The place in <see cref="SceneLook.Lightmaps"/>; -1 for none.</summary>
    public int Lightmap { get; set; } = -1;

    /// <summary>Scale (x, y) and offset (z, w) into the lightmap.</summary>
    public Vector4 LightmapPlace { get; set; } = new(1, 1, 0, 0);

    /// <summary>How it takes light from probes, which this engine does not use: kept for maps that say so.</summary>
    public int ProbeUse { get; set; }

    public SceneObject? ProbeVolume { get; set; }

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    protected internal override void Switched(bool on)
    {
        if (on)
            Graphics.Register(this);
        else
            Graphics.Unregister(this);
    }

    public void Collect(Camera camera, DrawList list)
    {
        if (Visible && !(IsExtra && Quality.LeavesOutExtras) && (camera.CullingMask & (1 << Object.Layer)) != 0)
            Add(camera, list);
    }

    protected abstract void Add(Camera camera, DrawList list);

    /// <summary>The material of the first part, as it is drawn.</summary>
    private protected Material? FirstMaterial => (_own ?? _shared) is [var first, ..] ? first : null;

    private protected void AddParts(DrawList list, Mesh mesh, in Matrix4x4 world, Vector3 middle, int bonesAt)
    {
        var materials = _own ?? _shared;
        for (var i = 0; i < materials.Length; i++)
        {
            // Materials beyond the last part draw that one again, for outlines and overlays.
            if (materials[i] is { } material)
                list.Add(mesh, Math.Min(i, mesh.Parts.Count - 1), material, world, middle, bonesAt, Lightmap, LightmapPlace);
        }
    }
}

public sealed class MeshRenderer : Renderer
{
    private Bounds _bounds;
    private int _boundsVersion = -1;
    private Mesh? _mesh;

    public Mesh? Mesh
    {
        get => _mesh;
        set => (_mesh, _boundsVersion) = (value, -1);
    }

    public override Bounds Bounds
    {
        get
        {
            ref readonly var place = ref Object.LocalToWorld;
            if (_boundsVersion != Object.PlaceVersion)
            {
                _boundsVersion = Object.PlaceVersion;
                _bounds = (_mesh?.Bounds ?? default).Moved(place);
            }
            return _bounds;
        }
    }

    protected override void Add(Camera camera, DrawList list)
    {
        if (!_mesh.Exists() || !camera.Sees(Bounds) || camera.IsSpeck(_bounds))
            return;
        AddParts(list, _mesh, Object.LocalToWorld, _bounds.Center, -1);
    }
}

/// <summary>A mesh whose vertices follow bones, which are ordinary scene objects.</summary>
public sealed class SkinnedRenderer : Renderer
{
    private static readonly Lazy<Material> Outline = new(static () => new Material("Outline"));
    private static Matrix4x4[] _palette = new Matrix4x4[64];

    public Mesh? Mesh { get; set; }

    /// <summary>Stand in for the mesh where it is small in the picture, each coarser than the last and with the same bones; see <see cref="CoarseMesh.Make"/>.</summary>
    public Mesh?[] Coarse { get; set; } = [];

    /// <summary>In the order of the mesh's bind poses.</summary>
    public SceneObject?[] Bones { get; set; } = [];

    /// <summary>Generous, since bones can leave the box of the modelling pose.</summary>
    public override Bounds Bounds
    {
        get
        {
            var bounds = (Mesh?.Bounds ?? default).Moved(Object.LocalToWorld);
            return bounds with { Size = bounds.Size * 1.5f };
        }
    }

    protected override void Add(Camera camera, DrawList list)
    {
        if (!Mesh.Exists() || Mesh.Bones == null)
            return;
        var bounds = Bounds;
        if (!camera.Sees(bounds))
            return;
        var coarseness = Math.Min(camera.Coarseness(bounds), Coarse.Length);
        var mesh = coarseness > 0 && Coarse[coarseness - 1] is { IsDestroyed: false, Bones: not null } coarse ? coarse : Mesh;
        var poses = Mesh.BindPoses;
        if (_palette.Length < poses.Length)
            _palette = new Matrix4x4[poses.Length];
        for (var i = 0; i < poses.Length; i++)
        {
            var bone = i < Bones.Length ? Bones[i] : null;
            _palette[i] = bone.Exists() ? poses[i] * bone.LocalToWorld : Object.LocalToWorld;
        }
        ref readonly var world = ref Object.LocalToWorld;
        var bonesAt = list.AddBones(_palette.AsSpan(0, poses.Length));
        AddParts(list, mesh, world, world.Translation, bonesAt);
        // Not between widgets, whose order the line would have to follow.
        if (Quality.Outlines && camera is { Replacement: null, Orthographic: false } && FirstMaterial is { Shader.Source.HasOutline: true })
            list.Add(mesh, 0, Outline.Value, world, world.Translation, bonesAt, -1, default);
    }
}
