using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using static Engine.ShaderSource;

namespace Engine;

/// <summary>
/// Draws the frame: every camera in its order, what it sees in the order of its <see cref="DrawList"/>. Without
/// <see cref="Open"/> nothing is drawn, and the rest of the engine runs all the same.
/// </summary>
public static class Graphics
{
    private const int LastSolidQueue = 2450;

    // After it come name plates and floating numbers, which want every pixel of the window.
    private const int LastWorldQueue = 3499;

    // Of the shaders' clock. Clouds, plants and water jump when it begins again; with much larger numbers they would stutter.
    private const int SecondsOfDay = 86_400;

    private static readonly List<IDrawable> Drawables = [];
    private static readonly Dictionary<IDrawable, int> Places = [];

    // Cameras may draw while another one does (a mirror in the view), so lists are lent.
    private static readonly Stack<DrawList> FreeLists = new();
    private static readonly Lazy<Mesh> Screenful = new(MakeScreenful);
    private static readonly Lazy<Material> SkyGradient = new(() => new Material("Sky gradient"));
    private static readonly Lazy<Material> Copy = new(() => new Material("Copy"));
    private static readonly Lazy<Material> WorldPicture = new(() => new Material("World picture"));
    private static int _listCount;
    private static RenderTexture? _frame;
    private static uint _viewBuffer;
    private static uint _flatThingBuffer;

    [StructLayout(LayoutKind.Sequential)]
    private struct View
    {
        public Matrix4x4 ViewProjection;
        public Matrix4x4 WorldToCamera;
        public Matrix4x4 CameraToWorld;
        public Vector4 Eye;
        public Vector4 SunDirection;
        public Vector4 SunColor;
        public Vector4 SkyLight;
        public Vector4 EquatorLight;
        public Vector4 GroundLight;
        public Vector4 FogColor;
        public Vector4 Fog;
        public Vector4 Size;
        public Vector4 SkyTop;
        public Vector4 SkyHorizon;
        public Vector4 Lens;
        public Vector4 Style;
        public Vector4 Air;
    }

    /// <summary>The graphics card, once a window has opened it.</summary>
    internal static GL? Gl { get; private set; }

    internal static bool CanCompress { get; private set; }

    internal static bool CanSharpen { get; private set; }

    /// <summary>The processor does the graphics card's work.</summary>
    public static bool IsSoftware { get; private set; }

    /// <summary>All that cameras may see.</summary>
    internal static IReadOnlyList<IDrawable> All => Drawables;

    internal static int MostSamples { get; private set; }

    public static string CardName { get; private set; } = "none";

    public static string CardVendor { get; private set; } = "";

    public static string CardVersion { get; private set; } = "";

    /// <summary>Smoothness of edges: samples for each pixel, 1 for none.</summary>
    public static int Samples { get; set; } = 4;

    /// <summary>Nobody sees the window: frames go on, but nothing is drawn.</summary>
    public static bool IsHidden { get; set; }

    /// <summary>Meshes that the last frame drew.</summary>
    public static int DrawnLastFrame { get; private set; }

    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "swiftshader", "gdi generic"];

    /// <param name="find">Gives the OpenGL functions of the current context by name.</param>
    public static void Open(Func<string, nint> find)
    {
        var gl = GL.GetApi(find);
        Gl = gl;
        CardName = gl.GetStringS(StringName.Renderer) ?? "";
        CardVendor = gl.GetStringS(StringName.Vendor) ?? "";
        CardVersion = gl.GetStringS(StringName.Version) ?? "";
        MostSamples = gl.GetInteger((GetPName)GLEnum.MaxSamples);
        CanCompress = gl.IsExtensionPresent("GL_EXT_texture_compression_s3tc");
        IsSoftware = Array.Exists(SoftwareDrivers, static name => CardName.Contains(name, StringComparison.OrdinalIgnoreCase));
        if (IsSoftware)
            SoftwareDriver.KeepMemory();
        CanSharpen = !IsSoftware && gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic");
    }

    public static void Register(IDrawable drawable)
    {
        Places[drawable] = Drawables.Count;
        Drawables.Add(drawable);
    }

    public static void Unregister(IDrawable drawable)
    {
        if (!Places.Remove(drawable, out var place))
            return;
        // The last one takes the free place: the order of drawing comes from the draw list, not from here.
        var last = Drawables[^1];
        Drawables.RemoveAt(Drawables.Count - 1);
        if (last == drawable)
            return;
        Drawables[place] = last;
        Places[last] = place;
    }

    internal static void Frame()
    {
        DrawnLastFrame = 0;
        if (Gl == null || IsHidden)
            return;
        FrameTarget().BindAsView(Gl);
        Clear(Gl, Color.Black);
        for (var i = 0; i < Camera.All.Count; i++)
            Draw(Camera.All[i]);
        RenderTexture.DestroyUnused();
    }

    /// <summary>Copies the finished frame into the window.</summary>
    internal static void Present()
    {
        if (Gl == null || _frame == null)
            return;
        RenderTexture.BindWindowAsTarget(Gl);
        BlitToTarget(Gl, _frame, Copy.Value, 0);
    }

    /// <summary>The last frame as a picture.</summary>
    public static Texture Capture() => (_frame ?? throw new InvalidOperationException("No frame has been drawn yet.")).Read();

    /// <summary>Draws a texture over the whole destination (null: the frame) through a pass of a material, plainly without one.</summary>
    public static void Blit(Texture source, RenderTexture? destination, Material? material = null, int pass = 0)
    {
        if (Gl == null)
            return;
        (destination ?? FrameTarget()).BindAsTarget(Gl);
        BlitToTarget(Gl, source, material ?? Copy.Value, pass);
    }

    private static void BlitToTarget(GL gl, Texture source, Material material, int pass, DepthUse depth = DepthUse.Off)
    {
        BindFlatView(gl, source);
        material.MainTexture = source;
        DrawScreenful(gl, material, pass, depth);
    }

    internal static void Draw(Camera camera)
    {
        if (Gl is not { } gl)
            return;
        Call(Camera.BeforeCulling, camera);
        var list = FreeLists.TryPop(out var free) ? free : new DrawList(_listCount++);
        list.Begin(camera);
        camera.BeginView();
        for (var i = 0; i < Drawables.Count; i++)
            Collect(Drawables[i], camera, list);
        DrawnLastFrame += list.Count;

        Call(Camera.BeforeRendering, camera);
        var target = camera.Target.Exists() ? camera.Target : FrameTarget();
        list.BeginDrawing(gl);
        if (DrawsAside(camera))
        {
            var scale = Quality.ResolutionScale;
            var canvas = RenderTexture.GetTemporary((int)(target.Width * scale), (int)(target.Height * scale), SmoothsAfterwards ? 1 : Samples);
            DrawWorld(gl, camera, list, canvas, new Rect(0, 0, canvas.Width, canvas.Height));
            list.DrawUpTo(LastWorldQueue, gl, camera);
            Bring(gl, canvas, target, withDepth: list.HasMore);
            RenderTexture.ReleaseTemporary(canvas);
            BindView(gl, camera, camera.PixelRect);
        }
        else
        {
            DrawWorld(gl, camera, list, target, camera.PixelRect);
        }
        list.DrawUpTo(int.MaxValue, gl, camera);
        list.EndDrawing();
        FreeLists.Push(list);
        Finish(camera, target);
        Call(Camera.AfterRendering, camera);
    }

    /// <summary>Solid things, and behind them the sky.</summary>
    private static void DrawWorld(GL gl, Camera camera, DrawList list, RenderTexture canvas, Rect pixels)
    {
        canvas.BindAsView(gl);
        gl.Viewport((int)pixels.X, (int)pixels.Y, (uint)pixels.Width, (uint)pixels.Height);
        BindView(gl, camera, pixels);
        ClearFor(gl, camera, pixels);
        list.DrawUpTo(LastSolidQueue, gl, camera);
        // After them, since they hide the most of it.
        if (camera.ClearMode == CameraClear.Sky)
            DrawScreenful(gl, camera.Sky ?? SceneLook.Sky ?? SkyGradient.Value, 0, DepthUse.Read);
        if (camera.RendersDepth && list.HasMore)
            canvas.KeepDepth(gl);
    }

    /// <summary>Shows the world's picture in the frame. With its distances, what follows can still stand behind things.</summary>
    private static void Bring(GL gl, RenderTexture canvas, RenderTexture target, bool withDepth)
    {
        if (withDepth)
            canvas.KeepDepth(gl);
        target.BindAsView(gl);
        BlitToTarget(gl, canvas, WorldPicture.Value, SmoothsAfterwards ? 0 : 1, withDepth ? DepthUse.Replace : DepthUse.Off);
    }

    /// <summary>Several samples a pixel cost a processor several times the work; a look at the finished edges costs little.</summary>
    private static bool SmoothsAfterwards => IsSoftware && Samples > 1;

    /// <summary>The world may have other pixels than the window. Only a camera that fills the frame can bring its picture from elsewhere.</summary>
    private static bool DrawsAside(Camera camera) =>
        (SmoothsAfterwards || Quality.ResolutionScale != 1)
        && !camera.Orthographic && !camera.Target.Exists()
        && camera.ClearMode is CameraClear.Sky or CameraClear.Color
        && camera.Viewport == new Rect(0, 0, 1, 1);

    private static void Collect(IDrawable drawable, Camera camera, DrawList list)
    {
        try
        {
            drawable.Collect(camera, list);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"the drawing of {drawable}");
        }
    }

    private static void Call(Action<Camera>? hook, Camera camera)
    {
        try
        {
            hook?.Invoke(camera);
        }
        catch (Exception problem)
        {
            Log.Exception(problem, $"a hook of {camera}");
        }
    }

    private static RenderTexture FrameTarget()
    {
        var samples = SmoothsAfterwards ? 1 : Samples;
        if (_frame != null && _frame.Width == Screen.Width && _frame.Height == Screen.Height && _frame.Samples == samples)
            return _frame;
        _frame?.DestroyNow();
        return _frame = new RenderTexture(Screen.Width, Screen.Height, "frame", samples);
    }

    private static void ClearFor(GL gl, Camera camera, Rect pixels)
    {
        if (camera.ClearMode == CameraClear.Nothing)
            return;
        // Clearing does not stop at the viewport, only at the scissors.
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor((int)pixels.X, (int)pixels.Y, (uint)pixels.Width, (uint)pixels.Height);
        Clear(gl, camera.ClearMode == CameraClear.Depth ? null : camera.Background);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <param name="background">Null keeps the picture and only forgets what is in front.</param>
    private static void Clear(GL gl, Color? background)
    {
        var parts = ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit;
        if (background is { } color)
        {
            gl.ClearColor(color.R, color.G, color.B, color.A);
            parts |= ClearBufferMask.ColorBufferBit;
        }
        gl.Clear(parts);
    }

    private static void DrawScreenful(GL gl, Material material, int pass, DepthUse depth)
    {
        if (material.Shader?.Program(pass, skinned: false) is not { IsUsable: true } program)
            return;
        var state = new DrawState(gl, flipCulling: false);
        var current = 0u;
        program.Use(gl, material, ref current);
        state.SetFlat(program.Pass, depth);
        Screenful.Value.Bind(gl);
        unsafe
        {
            gl.DrawElements(PrimitiveType.Triangles, 3, DrawElementsType.UnsignedInt, null);
        }
        state.Reset();
    }

    /// <summary>One triangle that covers the screen, given in screen coordinates.</summary>
    private static Mesh MakeScreenful() => new(
        [
            new Vertex(new Vector3(-1, -1, 1), Vector3.UnitZ, Vector2.Zero),
            new Vertex(new Vector3(-1, 3, 1), Vector3.UnitZ, new Vector2(0, 2)),
            new Vertex(new Vector3(3, -1, 1), Vector3.UnitZ, new Vector2(2, 0)),
        ],
        [0, 1, 2]);

    /// <summary>Lets the components beside the camera work on what it has drawn, in their order.</summary>
    private static void Finish(Camera camera, RenderTexture target)
    {
        var components = camera.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component is not (IFramePass or IViewFollower) || !component.IsOn)
                continue;
            try
            {
                if (component is IFramePass pass)
                    Run(pass, target);
                if (component is IViewFollower follower)
                    follower.AfterDrawing(camera);
            }
            catch (Exception problem)
            {
                Log.Exception(problem, $"{component} after drawing");
            }
        }
    }

    private static void Run(IFramePass pass, RenderTexture target)
    {
        var result = RenderTexture.GetTemporary(target.Width, target.Height);
        try
        {
            pass.Draw(target, result);
            Blit(result, target);
        }
        finally
        {
            RenderTexture.ReleaseTemporary(result);
        }
    }

    private static void BindView(GL gl, Camera camera, Rect pixels)
    {
        var (projection, toCamera) = (camera.Projection, camera.WorldToCamera);
        var toWorld = toCamera.Inverse;
        var (sky, equator, ground) = SceneLook.AmbientMode == AmbientMode.Flat
            ? (SceneLook.AmbientFlat, SceneLook.AmbientFlat, SceneLook.AmbientFlat)
            : (SceneLook.AmbientSky, SceneLook.AmbientEquator, SceneLook.AmbientGround);
        // Widgets, and models among them, stand in no air.
        var fog = SceneLook.Fog && !camera.Orthographic ? (int)SceneLook.FogMode : 0;
        var isMainView = !camera.Orthographic && !camera.Target.Exists();
        var view = new View
        {
            ViewProjection = projection * toCamera,
            WorldToCamera = toCamera,
            CameraToWorld = toWorld,
            Eye = new Vector4(toWorld.Point(Vector3.Zero), (float)(Clock.Game % SecondsOfDay)),
            SunDirection = new Vector4(-SceneLook.SunDirection, 0),
            SunColor = Linear(SceneLook.SunColor) * SceneLook.SunStrength,
            SkyLight = Linear(sky) * SceneLook.AmbientStrength,
            EquatorLight = Linear(equator) * SceneLook.AmbientStrength,
            GroundLight = Linear(ground) * SceneLook.AmbientStrength,
            FogColor = Linear(SceneLook.FogColor),
            Fog = new Vector4(fog, SceneLook.FogStart, SceneLook.FogEnd, SceneLook.FogDensity),
            Size = new Vector4(pixels.Width, pixels.Height, 1 / pixels.Width, 1 / pixels.Height),
            SkyTop = SceneLook.SkyTop.Vector,
            SkyHorizon = SceneLook.SkyHorizon.Vector,
            Lens = new Vector4(1 / projection[0, 0], 1 / projection[1, 1], camera.Near, camera.Far),
            Style = new Vector4(SceneLook.Grading, Quality.Shadows, Quality.Level, isMainView ? 1 : 0),
            Air = new Vector4(SceneLook.Clouds, 0, 0, 0),
        };
        Fill(gl, ref _viewBuffer, 0, new ReadOnlySpan<View>(in view));
    }

    /// <summary>Screen coordinates and even light, so that a surface's shader can also draw a whole picture.</summary>
    private static void BindFlatView(GL gl, Texture source)
    {
        var view = new View
        {
            ViewProjection = Matrix4x4.Identity,
            WorldToCamera = Matrix4x4.Identity,
            CameraToWorld = Matrix4x4.Identity,
            SkyLight = Vector4.One,
            EquatorLight = Vector4.One,
            GroundLight = Vector4.One,
            Size = new Vector4(source.Width, source.Height, 1f / source.Width, 1f / source.Height),
        };
        Fill(gl, ref _viewBuffer, 0, new ReadOnlySpan<View>(in view));
        // The thing itself stands still and has no lightmap.
        Fill<Matrix4x4>(gl, ref _flatThingBuffer, 1, [Matrix4x4.Identity, default]);
    }

    private static void Fill<T>(GL gl, ref uint buffer, uint block, ReadOnlySpan<T> content) where T : unmanaged
    {
        if (buffer == 0)
            buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer);
        gl.BufferData(BufferTargetARB.UniformBuffer, content, BufferUsageARB.StreamDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, block, buffer);
    }

    private static Vector4 Linear(Color color) => new(MathF.Pow(color.R, 2.2f), MathF.Pow(color.G, 2.2f), MathF.Pow(color.B, 2.2f), color.A);
}
