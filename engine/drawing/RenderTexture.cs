using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras and full-screen passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    private const int FramesKept = 60;

    private static readonly List<RenderTexture> Spare = [];

    // What is drawn into now. Textures are made ready while others are drawn, and must leave that as it was.
    private static uint _target;

    private uint _frame;
    private uint _depth;
    private uint _smoothFrame;
    private uint _smoothColor;
    private bool _isResolved;
    private int _released;
    private DepthPicture? _depthPicture;

    /// <param name="samples">Above 1, edges are smoothed; as smooth as the window unless given.</param>
    public RenderTexture(int width, int height, string name = "", int? samples = null)
        : base(width, height, mipmaps: false, pixels: [])
    {
        Name = name;
        Samples = samples ?? Graphics.Samples;
        Wrap = TextureWrap.Clamp;
    }

    public int Samples { get; }

    /// <summary>One that is free for use until <see cref="ReleaseTemporary"/>; what it holds is left over from the last user.</summary>
    public static RenderTexture GetTemporary(int width, int height, int samples = 1)
    {
        // Effects work on halves and eighths of pictures that may be tiny.
        (width, height) = (Math.Max(width, 1), Math.Max(height, 1));
        for (var i = 0; i < Spare.Count; i++)
        {
            var spare = Spare[i];
            if (spare.Width != width || spare.Height != height || spare.Samples != samples)
                continue;
            Spare.RemoveAt(i);
            (spare.Filter, spare.Wrap) = (TextureFilter.Bilinear, TextureWrap.Clamp);
            return spare;
        }
        return new RenderTexture(width, height, "temporary", samples);
    }

    public static void ReleaseTemporary(RenderTexture texture)
    {
        texture._released = Clock.FrameCount;
        Spare.Add(texture);
    }

    /// <summary>Effects that have ended and windows that have changed their size leave textures behind that nobody asks for.</summary>
    internal static void DestroyUnused()
    {
        for (var i = Spare.Count - 1; i >= 0; i--)
        {
            if (Clock.FrameCount - Spare[i]._released <= FramesKept)
                continue;
            Spare[i].DestroyNow();
            Spare.RemoveAt(i);
        }
    }

    /// <summary>The pixels as they are now, as a plain texture.</summary>
    public Texture Read() => Read(new Rect(0, 0, Width, Height));

    public unsafe Texture Read(Rect part)
    {
        var gl = Graphics.Gl ?? throw new InvalidOperationException("There are no graphics to read from.");
        Create(gl);
        Resolve(gl);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        var pixels = new byte[(int)part.Width * (int)part.Height * 4];
        fixed (byte* first = pixels)
            gl.ReadPixels((int)part.X, (int)part.Y, (uint)part.Width, (uint)part.Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _target);
        return new Texture((int)part.Width, (int)part.Height, mipmaps: false, pixels) { Name = Name };
    }

    /// <summary>Makes this the target of all drawing.</summary>
    internal void BindAsTarget(GL gl)
    {
        Create(gl);
        _target = Samples > 1 ? _smoothFrame : _frame;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _target);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
        _isResolved = false;
    }

    /// <summary>The same for cameras, which also note what is in front.</summary>
    internal void BindAsView(GL gl)
    {
        BindAsTarget(gl);
        if (_depth != 0)
            return;
        _depth = gl.GenRenderbuffer();
        AddBuffer(gl, _depth, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
    }

    /// <summary>Gives shaders the distances of all that has been drawn so far, as "_CameraDepthTexture".</summary>
    internal void KeepDepth(GL gl)
    {
        _depthPicture ??= new DepthPicture(Width, Height);
        _depthPicture.Take(gl, _target);
        Shader.SetGlobal("_CameraDepthTexture", _depthPicture);
    }

    /// <summary>Makes the window the target of all drawing.</summary>
    internal static void BindWindowAsTarget(GL gl)
    {
        _target = 0;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)Screen.Width, (uint)Screen.Height);
    }

    /// <summary>Turns the samples into plain pixels, which reading and showing need.</summary>
    private void Resolve(GL gl)
    {
        if (Samples <= 1 || _isResolved)
            return;
        _isResolved = true;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _smoothFrame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _target);
    }

    private protected override void Prepare(GL gl)
    {
        Create(gl);
        Resolve(gl);
        gl.BindTexture(TextureTarget.Texture2D, Handle);
    }

    private unsafe void Create(GL gl)
    {
        if (Handle != 0)
            return;
        Handle = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Handle);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Handle, 0);
        if (Samples > 1)
        {
            _smoothFrame = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _smoothFrame);
            _smoothColor = gl.GenRenderbuffer();
            AddBuffer(gl, _smoothColor, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _target);
    }

    private void AddBuffer(GL gl, uint buffer, InternalFormat format, FramebufferAttachment place)
    {
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        var samples = Samples > 1 ? Math.Min(Samples, Graphics.MostSamples) : 0;
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
    }

    protected override void Release()
    {
        _depthPicture?.DestroyNow();
        if (Graphics.Gl is { } gl && Handle != 0)
        {
            if (_target == _frame || _target == _smoothFrame)
                _target = 0;
            gl.DeleteFramebuffer(_frame);
            if (_smoothFrame != 0)
            {
                gl.DeleteFramebuffer(_smoothFrame);
                gl.DeleteRenderbuffer(_smoothColor);
            }
            if (_depth != 0)
                gl.DeleteRenderbuffer(_depth);
        }
        base.Release();
    }
}
