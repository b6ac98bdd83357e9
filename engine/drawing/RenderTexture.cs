using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture that cameras and full-screen passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<RenderTexture> Spare = [];

    private uint _frame;
    private uint _depth;
    private uint _smoothFrame;
    private uint _smoothColor;
    private int _sampled;

    /// <param name="depthBits">0 for pictures whose order alone decides what is in front.</param>
    /// <param name="samples">Above 1, edges are smoothed.</param>
    public RenderTexture(int width, int height, int depthBits = 24, string name = "", int samples = 1)
        : base(width, height, mipmaps: false, pixels: [])
    {
        Name = name;
        DepthBits = depthBits;
        Samples = samples;
        Wrap = TextureWrap.Clamp;
    }

    public int DepthBits { get; }

    public int Samples { get; }

    /// <summary>One that is free for use until <see cref="ReleaseTemporary"/>; what it holds is left over from the last user.</summary>
    public static RenderTexture GetTemporary(int width, int height, int depthBits = 0)
    {
        var found = Spare.FindIndex(texture => texture.Width == width && texture.Height == height && texture.DepthBits == depthBits);
        if (found < 0)
            return new RenderTexture(width, height, depthBits, "temporary");
        var taken = Spare[found];
        Spare.RemoveAt(found);
        return taken;
    }

    public static void ReleaseTemporary(RenderTexture texture)
    {
        Spare.Add(texture);
        // A window that changes its size leaves textures behind that nobody will ask for again.
        if (Spare.Count > 16)
        {
            Spare[0].DestroyNow();
            Spare.RemoveAt(0);
        }
    }

    /// <summary>The pixels as they are now, as a plain texture.</summary>
    public Texture Read() => Read(new Rect(0, 0, Width, Height));

    public unsafe Texture Read(Rect part)
    {
        var gl = Graphics.Gl ?? throw new InvalidOperationException("There are no graphics to read from.");
        Resolve(gl);
        Create(gl);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        var pixels = new byte[(int)part.Width * (int)part.Height * 4];
        fixed (byte* first = pixels)
            gl.ReadPixels((int)part.X, (int)part.Y, (uint)part.Width, (uint)part.Height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        return new Texture((int)part.Width, (int)part.Height, mipmaps: false, pixels) { Name = Name };
    }

    /// <summary>Makes this the target of all drawing.</summary>
    internal void BindAsTarget(GL gl)
    {
        Create(gl);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Samples > 1 ? _smoothFrame : _frame);
        gl.Viewport(0, 0, (uint)Width, (uint)Height);
        _sampled = 0;
    }

    /// <summary>Turns the samples into plain pixels, which reading and showing need.</summary>
    internal void Resolve(GL gl)
    {
        if (Samples <= 1 || _smoothFrame == 0 || _sampled == 1)
            return;
        _sampled = 1;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _smoothFrame);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    internal override void Bind(GL gl, int unit)
    {
        Resolve(gl);
        Create(gl);
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, Handle);
    }

    private unsafe void Create(GL gl)
    {
        if (Handle != 0)
            return;
        Handle = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Handle);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        ApplySettings(gl);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Handle, 0);
        if (Samples > 1)
        {
            _smoothColor = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _smoothColor);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, InternalFormat.Rgba8, (uint)Width, (uint)Height);
            _smoothFrame = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _smoothFrame);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, _smoothColor);
        }
        if (DepthBits > 0)
        {
            _depth = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth);
            if (Samples > 1)
                gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, InternalFormat.DepthComponent24, (uint)Width, (uint)Height);
            else
                gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)Width, (uint)Height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, _depth);
        }
    }

    protected override void Release()
    {
        if (Graphics.Gl is { } gl && Handle != 0)
        {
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
