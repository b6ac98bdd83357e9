using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A flat mirror, its face along the object's up axis: before a camera draws the object, another one draws the world as it stands on
/// its head, and the object's materials get that picture. Players see it only at the highest quality.
/// </summary>
public sealed class MirrorReflection : Component, IDrawable
{
    // What shall never be seen in mirrors.
    private const int HiddenLayer = 4;

    private static bool s_InsideRendering;

    private readonly Dictionary<Camera, Camera> m_ReflectionCameras = [];
    private RenderTexture? m_ReflectionTexture;
    private int m_OldReflectionTextureSize;

    /// <summary>Kept for bundles that set it: this engine has no lights that would be left out.</summary>
    public bool m_DisablePixelLights { get; set; } = true;

    public int m_TextureSize { get; set; } = 256;

    /// <summary>How far above the mirror the picture begins, so that the mirror's own edge does not show.</summary>
    public float m_ClipPlaneOffset { get; set; } = 0.07f;

    /// <summary>A bit for each layer that is seen in it.</summary>
    public int m_ReflectLayers { get; set; } = -1;

    protected override void Switched(bool on)
    {
        if (on)
        {
            Graphics.Register(this);
            return;
        }
        Graphics.Unregister(this);
        m_ReflectionTexture?.Destroy();
        m_ReflectionTexture = null;
        foreach (var camera in m_ReflectionCameras.Values)
            camera.Object.Destroy();
        m_ReflectionCameras.Clear();
        Show(Object.Get<Renderer>(), isSeen: false);
    }

    public void Collect(Camera camera, DrawList list)
    {
        if (s_InsideRendering || camera.Replacement != null || (camera.CullingMask & (1 << Object.Layer)) == 0)
            return;
        if (Object.Get<Renderer>() is not { IsOn: true, Visible: true } renderer || renderer.SharedMaterials.FirstOrDefault() == null || !camera.Sees(renderer.Bounds))
            return;
        if (!Quality.IsFinest)
        {
            Show(renderer, isSeen: false);
            return;
        }
        s_InsideRendering = true;
        try
        {
            DrawReflection(camera, CreateMirrorObjects(camera));
            Show(renderer, isSeen: true);
            Project(camera, renderer);
        }
        finally
        {
            s_InsideRendering = false;
        }
    }

    private Camera CreateMirrorObjects(Camera viewer)
    {
        if (!m_ReflectionTexture.Exists() || m_OldReflectionTextureSize != m_TextureSize)
        {
            m_ReflectionTexture?.Destroy();
            m_ReflectionTexture = new RenderTexture(m_TextureSize, m_TextureSize, $"__MirrorReflection{Id}", samples: 1);
            m_OldReflectionTextureSize = m_TextureSize;
        }
        if (m_ReflectionCameras.TryGetValue(viewer, out var known) && known.Exists())
            return known;
        var made = new SceneObject($"Mirror Refl Camera id{Id} for {viewer.Id}") { Position = Object.Position, Rotation = Object.Rotation }.Add<Camera>();
        made.Enabled = false;
        return m_ReflectionCameras[viewer] = made;
    }

    private void DrawReflection(Camera viewer, Camera mirrored)
    {
        var normal = Object.Up;
        UpdateCameraModes(viewer, mirrored);
        var reflection = CalculateReflectionMatrix(new Vector4(normal, -Vector3.Dot(normal, Object.Position) - m_ClipPlaneOffset));
        mirrored.WorldToCamera = viewer.WorldToCamera * reflection;
        mirrored.Projection = CalculateObliqueMatrix(viewer.Projection, CameraSpacePlane(mirrored, Object.Position, normal, 1));
        // Never more than the viewer sees: the interface stands in the same world.
        mirrored.CullingMask = m_ReflectLayers & viewer.CullingMask & ~(1 << HiddenLayer);
        mirrored.Target = m_ReflectionTexture;
        mirrored.FlipCulling = true;
        var euler = viewer.Object.Euler;
        mirrored.Object.Position = reflection.Point(viewer.Object.Position);
        mirrored.Object.Euler = euler with { X = 0 };
        mirrored.Render();
        mirrored.Object.Position = viewer.Object.Position;
    }

    private static void UpdateCameraModes(Camera from, Camera to)
    {
        to.ClearMode = from.ClearMode;
        to.Background = from.Background;
        to.Sky = from.Sky;
        to.Far = from.Far;
        to.Near = from.Near;
        to.Orthographic = from.Orthographic;
        to.FieldOfView = from.FieldOfView;
        to.Aspect = from.Aspect;
        to.OrthographicSize = from.OrthographicSize;
    }

    /// <param name="plane">Its normal, and in w the negative distance from the origin.</param>
    internal static Matrix CalculateReflectionMatrix(Vector4 plane)
    {
        var (x, y, z, w) = (plane.X, plane.Y, plane.Z, plane.W);
        return new Matrix(
            1 - (2 * x * x), -2 * x * y, -2 * x * z, -2 * w * x,
            -2 * y * x, 1 - (2 * y * y), -2 * y * z, -2 * w * y,
            -2 * z * x, -2 * z * y, 1 - (2 * z * z), -2 * w * z,
            0, 0, 0, 1);
    }

    private Vector4 CameraSpacePlane(Camera camera, Vector3 pos, Vector3 normal, float sideSign)
    {
        var toCamera = camera.WorldToCamera;
        var point = toCamera.Point(pos + (normal * m_ClipPlaneOffset));
        var direction = Vector3.Normalize(toCamera.Direction(normal)) * sideSign;
        return new Vector4(direction, -Vector3.Dot(point, direction));
    }

    /// <summary>Moves the near plane of a projection into the mirror, so that nothing behind it is drawn.</summary>
    internal static Matrix CalculateObliqueMatrix(Matrix projection, Vector4 clipPlane)
    {
        var corner = projection.Inverse * new Vector4(MathF.Sign(clipPlane.X), MathF.Sign(clipPlane.Y), 1, 1);
        var scaled = clipPlane * (2 / Vector4.Dot(clipPlane, corner));
        return projection.WithRow(2, scaled - projection.Row(3));
    }

    /// <summary>Gives the picture to those materials that can show it, or tells them that there is none.</summary>
    private void Show(Renderer? renderer, bool isSeen)
    {
        foreach (var material in renderer?.Materials ?? [])
        {
            if (material == null || !material.Has("_ReflectionTex"))
                continue;
            material.Set("_ReflectionTex", isSeen ? m_ReflectionTexture : null);
            material.Set("_Reflects", isSeen ? 1 : 0);
        }
    }

    /// <summary>Where each point of the object lies in the picture, for shaders that don't know the screen.</summary>
    private void Project(Camera viewer, Renderer renderer)
    {
        var scale = Object.WorldScale;
        var toTexture = Matrix.Translation(new Vector3(0.5f)) * Matrix.Scaling(new Vector3(0.5f));
        var place = (Matrix)Object.LocalToWorld * Matrix.Scaling(new Vector3(1 / scale.X, 1 / scale.Y, 1 / scale.Z));
        foreach (var material in renderer.Materials)
            material?.Set("_ProjMatrix", toTexture * viewer.Projection * viewer.WorldToCamera * place);
    }
}
