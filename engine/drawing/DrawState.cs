using Silk.NET.OpenGL;
using static Engine.ShaderSource;

namespace Engine;

/// <summary>The fixed switches of the graphics card. Only changes reach it.</summary>
internal struct DrawState(GL gl, bool flipCulling)
{
    private static readonly Pass Usual = new();
    private Blending? _blend;
    private Culling? _cull;
    private DepthUse? _depth;
    private bool _oneLayer;

    public void Set(Pass pass)
    {
        Set(pass.Blend, pass.Cull, pass.Depth);
        if (_oneLayer != pass.OneLayer)
            SetOneLayer(pass.OneLayer);
    }

    /// <summary>For passes over the whole screen, which say themselves what is in front of them.</summary>
    public void SetFlat(Pass pass, DepthUse depth) => Set(pass.Blend, Culling.Off, depth);

    private void Set(Blending blend, Culling cull, DepthUse depth)
    {
        if (_blend != blend)
            SetBlend(blend);
        if (_cull != cull)
            SetCull(cull);
        if (_depth != depth)
            SetDepth(depth);
    }

    /// <summary>Leaves depth writing on, or the next camera could not clear.</summary>
    public void Reset() => Set(Usual);

    private void SetBlend(Blending blend)
    {
        _blend = blend;
        if (blend == Blending.Off)
        {
            gl.Disable(EnableCap.Blend);
            return;
        }
        gl.Enable(EnableCap.Blend);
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

    /// <summary>Counts in the stencil buffer what has been drawn, and draws only where that is nothing.</summary>
    private void SetOneLayer(bool oneLayer)
    {
        _oneLayer = oneLayer;
        if (!oneLayer)
        {
            gl.Disable(EnableCap.StencilTest);
            return;
        }
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Equal, 0, 255);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Incr);
    }

    private void SetDepth(DepthUse depth)
    {
        _depth = depth;
        if (depth == DepthUse.Off)
            gl.Disable(EnableCap.DepthTest);
        else
            gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(depth switch
        {
            DepthUse.Behind => DepthFunction.Greater,
            DepthUse.Replace => DepthFunction.Always,
            _ => DepthFunction.Lequal,
        });
        gl.DepthMask(depth is DepthUse.Write or DepthUse.Replace);
    }
}
