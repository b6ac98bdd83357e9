using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A copy of what a picture's depth buffer holds: from 0 at the near to 1 at the far plane.</summary>
internal sealed class DepthPicture : Texture
{
    private uint _frame;

    public DepthPicture(int width, int height) : base(width, height, mipmaps: false, pixels: [])
    {
        Filter = TextureFilter.Point;
        Wrap = TextureWrap.Clamp;
    }

    /// <param name="source">The frame buffer that is being drawn into; it stays the target.</param>
    public void Take(GL gl, uint source)
    {
        Create(gl);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _frame);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, source);
    }

    private protected override void Prepare(GL gl)
    {
        Create(gl);
        gl.BindTexture(TextureTarget.Texture2D, Handle);
    }

    private unsafe void Create(GL gl)
    {
        if (Handle != 0)
            return;
        Handle = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, Handle);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Depth24Stencil8, (uint)Width, (uint)Height, 0, PixelFormat.DepthStencil, PixelType.UnsignedInt248, null);
        _frame = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, TextureTarget.Texture2D, Handle, 0);
        // There are no colours in it.
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    protected override void Release()
    {
        if (_frame != 0)
            Graphics.Gl?.DeleteFramebuffer(_frame);
        base.Release();
    }
}
