using System.Numerics;
using Engine;

namespace Client;

/// <summary>A flat piece in a window that is drawn just after a chosen widget, with the realm's material "mask". Hidden until that has come.</summary>
[Scripted]
public sealed class MaskObj : DisplayObject
{
    private const float ShaderKeepSeconds = 60;

    private readonly DrawOrder _order = new();
    private readonly bool _isQuad;
    private SceneObject panel = null!;

    /// <param name="t">0 for a plane, else a quad.</param>
    public MaskObj(SceneObject? go, int t) : base(go)
    {
        _isQuad = t != 0;
        buildShowItem();
    }

    [Unscripted]
    public override void buildShowItem()
    {
        panel = Primitive.Create(_isQuad ? PrimitiveKind.Quad : PrimitiveKind.Plane, content);
        panel.Name = "MaskObj";
        // The plane lies flat, the quad stands already.
        panel.SetLocal(new Vector3(0, 0, -10), Rotation.FromEuler(_isQuad ? 0 : -90, 0, 0), Vector3.One);
        panel.Active = false;
        LoadManager.getInstance().LoadShader(UrlManager.fixFileSuffix("/shader/shader"), onShaderLoaded, null, null, null, 300, ShaderKeepSeconds, false, 0);
    }

    private void onShaderLoaded(LoadRequest request, object? param)
    {
        if (!panel.Exists() || LoadManager.getInstance().getResource(request, "Map") is not ShaderLoadParam loaded || loaded.getMaterial("mask") is not { } material)
            return;
        panel.Get<MeshRenderer>()!.SharedMaterials = [material];
        panel.Active = true;
    }

    public void SetDimensions(float w, float h)
    {
        if (panel.Exists())
            panel.LocalScale = _isQuad ? new Vector3(w, h, 1) : new Vector3(w, 1, h);
    }

    /// <summary>Follows the widget, which comes into other drawings as its neighbours change.</summary>
    /// <param name="offset">How many drawings later.</param>
    public void SetRenderQueue(SimpleComponent? sc, int offset)
    {
        if (sc?.widget == null)
            return;
        _order.Follow(sc.widget, offset, UIEffect.JustOne);
        ResetQueue(0);
        FrameTimerManager.getInstance().add("UIEffect_SetRenderQueue", FrameTimerManager.EveryStep, ResetQueue, -1);
    }

    [Unscripted] public int FinalRenderQueue => _order.FinalRenderQueue;

    private void ResetQueue(float deltaTime)
    {
        if (!panel.Exists())
            dispose();
        else
            _order.Apply(panel);
    }

    public override void dispose()
    {
        base.dispose();
        FrameTimerManager.getInstance().removeCallback(ResetQueue);
    }
}
