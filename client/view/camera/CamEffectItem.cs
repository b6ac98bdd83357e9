/*
 * Keeps effects by their cid and hangs each model on the main camera once it has loaded. A place
 * counts only if setPos comes after loadEffect, which sets it back to zero.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>An effect that hangs before the camera: leaves, snow, a frame of light. The scripts make it; there is one of each number.</summary>
[Scripted]
public sealed class CamEffectItem
{
    private static readonly Dictionary<int, CamEffectItem> Shown = [];

    private readonly LoadedModel _model = new("CamEffectItem");
    private Vector3 _place;

    public int cid;

    internal static void Show(CamEffectItem item)
    {
        // Showing the same item again must not release its own model; only another one under this
        // cid goes.
        if (Shown.TryGetValue(item.cid, out var known) && known != item)
            known.dispose();
        Shown[item.cid] = item;
    }

    internal static void Remove(int cid)
    {
        if (Shown.Remove(cid, out var item))
            item.dispose();
    }

    public void setPos(Vector3 pos)
    {
        // Remembered, since the model may still be loading; the private Show applies it then.
        _place = pos;
        if (_model.Object.Exists())
            _model.Object.LocalPosition = pos;
    }

    public void loadEffect(string str, string modelName)
    {
        _place = Vector3.Zero;
        _model.Load(UrlManager.fixFileSuffix(str), modelName, Show);
    }

    private void Show()
    {
        _model.Object!.SetParent(CameraControl.Instance.getMainCamera()?.Object, keepWorld: false);
        _model.Object.SetLocal(_place, Quaternion.Identity, Vector3.One);
    }

    /// <summary>
    /// The item stays in Shown; Remove takes it out too.
    /// </summary>
    public void dispose() => _model.Release();
}
