using Silk.NET.OpenGL;
using static Engine.ShaderSource;

namespace Engine;

/// <summary>The fixed switches of the graphics card. Only changes reach it.</summary>
internal struct DrawState(GL gl, bool flipCulling)
{
    private Blending? _blend;
    private Culling? _cull;
    private DepthUse? _depth;

    public void Set(Pass pass)
    {
        if (_blend != pass.Blend)
            SetBlend(pass.Blend);
        if (_cull != pass.Cull)
            SetCull(pass.Cull);
        if (_depth != pass.Depth)
            SetDepth(pass.Depth);
    }

    /// <summary>Leaves depth writing on, or the next camera could not clear.</summary>
    public void Reset() => Set(new Pass());

    private void SetBlend(Blending blend)
    {
        _blend = blend;
        if (blend == Blending.Off)
        {
            gl.Disable(EnableCap.Blend);
            return;
        }
        gl.Enable(EnableCap.Blend);
        gl.BlendEquation(blend == Blending.Min ? BlendEquationModeEXT.Min : BlendEquationModeEXT.FuncAdd);
        var (source, target) = blend switch
        {
            Blending.Add => (BlendingFactor.SrcAlpha, BlendingFactor.One),
            Blending.Premultiplied => (BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha),
            Blending.Multiply => (BlendingFactor.DstColor, BlendingFactor.Zero),
            _ => (BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha),
        };
        // The alpha that is left in the picture says how much of it is covered, whatever the colours do.
        gl.BlendFuncSeparate(source, target, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void SetCull(Culling cull)
    {
        _cull = cull;
        if (cull == Culling.Off)
        {
            gl.Disable(EnableCap.CullFace);
            return;
        }
        gl.Enable(EnableCap.CullFace);
        gl.FrontFace(flipCulling ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        gl.CullFace(cull == Culling.Back ? TriangleFace.Back : TriangleFace.Front);
    }

    private void SetDepth(DepthUse depth)
    {
        _depth = depth;
        if (depth == DepthUse.Off)
            gl.Disable(EnableCap.DepthTest);
        else
            gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(depth == DepthUse.Write);
    }
}
