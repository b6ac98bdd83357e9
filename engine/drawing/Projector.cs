using System.Numerics;

namespace Engine;

/// <summary>
/// Lays a material over all that stands before its object, as a slide projector does: light under water, marks on the ground. The
/// material finds the place of a point in the picture with "_Projector", from -1 to 1 along each axis.
/// </summary>
public sealed class Projector : Component, IDrawable
{
    public Material? Material { get; set; }

    public bool Orthographic { get; set; }

    /// <summary>Half the height of what it reaches, for orthographic ones.</summary>
    public float OrthographicSize { get; set; } = 10;

    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.1f;

    public float Far { get; set; } = 100;

    /// <summary>Width by height.</summary>
    public float Aspect { get; set; } = 1;

    /// <summary>A bit for each layer that it passes by.</summary>
    public int IgnoredLayers { get; set; }

    protected internal override void Switched(bool on)
    {
        if (on)
            Graphics.Register(this);
        else
            Graphics.Unregister(this);
    }

    public void Collect(Camera camera, DrawList list)
    {
        if (!Material.Exists() || camera.Replacement != null || (camera.CullingMask & (1 << Object.Layer)) == 0)
            return;
        var seen = camera.CullingMask & ~IgnoredLayers;
        var toLocal = Object.WorldToLocal;
        Material.Set("_Projector", Projection() * (Matrix)toLocal);
        for (var i = 0; i < Graphics.All.Count; i++)
        {
            if (Graphics.All[i] is not MeshRenderer { Visible: true } renderer || !renderer.Mesh.Exists() || (seen & (1 << renderer.Object.Layer)) == 0)
                continue;
            var bounds = renderer.Bounds;
            if (!Reaches(bounds.Moved(toLocal)) || !camera.Sees(bounds))
                continue;
            for (var part = 0; part < renderer.Mesh.Parts.Count; part++)
                list.Add(renderer.Mesh, part, Material, renderer.Object.LocalToWorld, bounds.Center, -1, -1, default);
        }
    }

    private float HeightAt(float distance) => Orthographic ? OrthographicSize : distance * MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <param name="box">In the projector's own space.</param>
    private bool Reaches(in Bounds box)
    {
        var height = HeightAt(Far);
        return box.Max.Z > Near && box.Min.Z < Far
            && box.Max.Y > -height && box.Min.Y < height
            && box.Max.X > -height * Aspect && box.Min.X < height * Aspect;
    }

    /// <summary>Like a camera's, but along +z.</summary>
    private Matrix Projection()
    {
        var depth = Far - Near;
        var height = HeightAt(1);
        return Orthographic
            ? new Matrix(1 / (height * Aspect), 0, 0, 0, 0, 1 / height, 0, 0, 0, 0, 2 / depth, -(Far + Near) / depth, 0, 0, 0, 1)
            : new Matrix(1 / (height * Aspect), 0, 0, 0, 0, 1 / height, 0, 0, 0, 0, (Far + Near) / depth, -2 * Far * Near / depth, 0, 0, 1, 0);
    }
}
