using System.Numerics;

namespace Engine;

public enum CameraClear
{
    Sky = 1,
    Color = 2,
    Depth = 3,
    Nothing = 4,
}

/// <summary>Works on the finished frame of the camera whose object carries it.</summary>
public interface IFramePass
{
    void Draw(RenderTexture source, RenderTexture destination);
}

/// <summary>Hears when the camera whose object carries it has drawn; may take its target away and show it in another way.</summary>
public interface IViewFollower
{
    void AfterDrawing(Camera camera);
}

/// <summary>
/// Looks along its object's forward axis. Cameras draw in the order of their depth, into the window or into
/// <see cref="Target"/>. Points on the screen are pixels from the lower left corner.
/// </summary>
[Scripted]
public sealed class Camera : Component
{
    private static readonly List<Camera> Cameras = [];

    private Matrix? _worldToCamera;
    private Matrix? _projection;
    private float _aspect;

    /// <summary>All that are on, in the order of drawing.</summary>
    public static IReadOnlyList<Camera> All => Cameras;

    /// <summary>The one on the object "Main Camera".</summary>
    public static Camera? Main => Cameras.Find(static camera => camera.Name == "Main Camera");

    // One hook each, for all cameras.
    public static Action<Camera>? BeforeCulling { get; set; }
    public static Action<Camera>? BeforeRendering { get; set; }
    public static Action<Camera>? AfterRendering { get; set; }

    private float _depth;

    public float Depth
    {
        get => _depth;
        set
        {
            _depth = value;
            Sort();
        }
    }

    /// <summary>A bit for each layer that it sees.</summary>
    public int CullingMask { get; set; } = -1;

    public CameraClear ClearMode { get; set; } = CameraClear.Sky;

    public Color Background { get; set; } = Color.Hex(0x314d79);

    /// <summary>What it clears to in place of the scene's own sky.</summary>
    public Material? Sky { get; set; }

    public bool Orthographic { get; set; }

    /// <summary>Half the height of the view, for orthographic cameras.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1000;

    /// <summary>The part of the target that it fills, from 0 to 1.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    public RenderTexture? Target { get; set; }

    /// <summary>Draws everything with this shader in place of its own.</summary>
    public Shader? Replacement { get; set; }

    /// <summary>For mirrored views, in which fronts turn into backs.</summary>
    public bool FlipCulling { get; set; }

    /// <summary>Shaders of what is not solid (water, fog) can ask how far away the solid things behind are.</summary>
    public bool RendersDepth { get; set; }

    /// <summary>Kept for scripts and settings; the frame has one range and one smoothing.</summary>
    public bool HighRange { get; set; }

    public bool Smoothing { get; set; } = true;

    /// <summary>Width by height; the shape of the drawing area unless set. 0 returns to that.</summary>
    public float Aspect
    {
        get => _aspect > 0 ? _aspect : PixelRect is { Height: > 0 } pixels ? pixels.Width / pixels.Height : 1;
        set => _aspect = value;
    }

    public Rect PixelRect
    {
        get
        {
            var (width, height) = Target.Exists() ? (Target.Width, Target.Height) : (Screen.Width, Screen.Height);
            return new Rect(Viewport.X * width, Viewport.Y * height, Viewport.Width * width, Viewport.Height * height);
        }
    }

    /// <summary>Moves the view in the camera's own space, on top of its object's place.</summary>
    [NotData]
    public (Vector3 Position, Quaternion Rotation) Shake { get; set; } = (Vector3.Zero, Quaternion.Identity);

    /// <summary>Into the camera's space, which looks along -z. Follows the object until set; see <see cref="ResetWorldToCamera"/>.</summary>
    [NotData]
    public Matrix WorldToCamera
    {
        get => _worldToCamera ?? Matrix.Scaling(new Vector3(1, 1, -1)) * (Matrix)Unscaled();
        set => _worldToCamera = value;
    }

    [NotData]
    public Matrix Projection
    {
        get => _projection ?? (Orthographic ? OrthographicProjection() : PerspectiveProjection());
        set => _projection = value;
    }

    /// <summary>The same with depths from 0 at the near to 1 at the far plane, as a shadow picture holds them.</summary>
    public Matrix TextureProjection => Projection.WithRow(2, (Projection.Row(2) + Projection.Row(3)) / 2);

    public void ResetWorldToCamera() => _worldToCamera = null;

    public Ray ScreenRay(Vector2 point)
    {
        var toWorld = (Projection * WorldToCamera).Inverse;
        var (x, y) = ToUnit(point);
        var near = toWorld.Project(new Vector3(x, y, -1));
        var far = toWorld.Project(new Vector3(x, y, 1));
        return new Ray(near, Vector3.Normalize(far - near));
    }

    /// <summary>Pixels, and in z the distance before the camera (negative behind it).</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var seen = WorldToCamera.Point(point);
        var flat = Projection * new Vector4(seen, 1);
        var pixels = PixelRect;
        var w = flat.W == 0 ? 1e-6f : flat.W;
        return new Vector3(
            pixels.X + (((flat.X / w) + 1) / 2 * pixels.Width),
            pixels.Y + (((flat.Y / w) + 1) / 2 * pixels.Height),
            -seen.Z);
    }

    /// <summary>The world point under a pixel at a distance (z) before the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var (x, y) = ToUnit(new Vector2(point.X, point.Y));
        var depth = Projection * new Vector4(0, 0, -point.Z, 1);
        return (Projection * WorldToCamera).Inverse.Project(new Vector3(x, y, depth.Z / (depth.W == 0 ? 1 : depth.W)));
    }

    /// <summary>The corners of the view at a distance: top left, top right, bottom left, bottom right.</summary>
    public Vector3[] Corners(float distance)
    {
        var pixels = PixelRect;
        return
        [
            ScreenToWorld(new Vector3(pixels.X, pixels.Top, distance)),
            ScreenToWorld(new Vector3(pixels.Right, pixels.Top, distance)),
            ScreenToWorld(new Vector3(pixels.X, pixels.Y, distance)),
            ScreenToWorld(new Vector3(pixels.Right, pixels.Y, distance)),
        ];
    }

    /// <summary>Draws once, now, also while the camera is off.</summary>
    public void Render() => Graphics.Draw(this);

    // ---- culling: the planes of the view while it is drawn, pointing inwards

    // Seen smaller than these parts of the picture's height, models show their coarser versions.
    private const float Speck = 0.005f;
    private static readonly float[] SmallParts = [0.2f, 0.14f];

    private readonly Plane[] _planes = new Plane[6];
    private Vector3 _eye;
    private float _heightAtOne;

    internal void BeginView()
    {
        var view = Projection * WorldToCamera;
        _eye = WorldToCamera.Inverse.Point(Vector3.Zero);
        _heightAtOne = 2 / MathF.Max(Projection[1, 1], 1e-6f);
        var last = view.Row(3);
        for (var i = 0; i < 3; i++)
        {
            _planes[i * 2] = Plane.Normalize(new Plane(last + view.Row(i)));
            _planes[(i * 2) + 1] = Plane.Normalize(new Plane(last - view.Row(i)));
        }
    }

    /// <summary>False when the box lies wholly outside the view that is being drawn.</summary>
    public bool Sees(in Bounds box)
    {
        var half = box.Size / 2;
        foreach (ref readonly var plane in _planes.AsSpan())
        {
            if (Plane.DotCoordinate(plane, box.Center) < -Vector3.Dot(Vector3.Abs(plane.Normal), half))
                return false;
        }
        return true;
    }

    /// <summary>Whether a box that the view sees is too small in it to be missed.</summary>
    internal bool IsSpeck(in Bounds box) =>
        MathF.Max(box.Size.X, MathF.Max(box.Size.Y, box.Size.Z)) * Quality.DetailBias < Speck * _heightAtOne * (Orthographic ? 1 : Vector3.Distance(box.Center, _eye));

    /// <summary>How many steps of fine detail nobody misses in the box, as small as the view that is being drawn shows it. Shadows need none at all.</summary>
    internal int Coarseness(in Bounds box)
    {
        if (Replacement != null)
            return SmallParts.Length;
        // Who stands among widgets is looked at closely, at any quality.
        var part = box.Size.Y / _heightAtOne * (Orthographic ? 1 : Quality.DetailBias / Vector3.Distance(box.Center, _eye));
        var steps = 0;
        while (steps < SmallParts.Length && part < SmallParts[steps])
            steps++;
        return Math.Max(steps, Quality.CoarsestDetail);
    }

    protected internal override void Switched(bool on)
    {
        if (on)
            Cameras.Add(this);
        else
            Cameras.Remove(this);
        Sort();
    }

    private static void Sort()
    {
        // Cameras of the same depth keep the order in which they came.
        var sorted = Cameras.OrderBy(static camera => camera.Depth).ToArray();
        Cameras.Clear();
        Cameras.AddRange(sorted);
    }

    private (float X, float Y) ToUnit(Vector2 point)
    {
        var pixels = PixelRect;
        return (((point.X - pixels.X) / pixels.Width * 2) - 1, ((point.Y - pixels.Y) / pixels.Height * 2) - 1);
    }

    // A camera does not grow with the objects that it hangs on.
    private Matrix4x4 Unscaled()
    {
        var rotation = Object.Rotation;
        var position = Object.Position + Vector3.Transform(Shake.Position, rotation);
        return Matrix4x4.CreateTranslation(-position)
            * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation * Shake.Rotation));
    }

    private Matrix PerspectiveProjection()
    {
        var focus = 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
        return new Matrix(
            focus / Aspect, 0, 0, 0,
            0, focus, 0, 0,
            0, 0, -(Far + Near) / (Far - Near), -2 * Far * Near / (Far - Near),
            0, 0, -1, 0);
    }

    private Matrix OrthographicProjection() => new(
        1 / (OrthographicSize * Aspect), 0, 0, 0,
        0, 1 / OrthographicSize, 0, 0,
        0, 0, -2 / (Far - Near), -(Far + Near) / (Far - Near),
        0, 0, 0, 1);
}
