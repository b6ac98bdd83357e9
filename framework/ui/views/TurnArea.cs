using System.Numerics;
using Engine;

namespace Client;

/// <summary>An invisible area over a model in which a finger turns it: a pixel to the right is a degree less.</summary>
/// <param name="turned">What turns, as long as it is there.</param>
/// <param name="turning">Hears that it does.</param>
internal sealed class TurnArea(Func<SceneObject?> turned, Action? turning = null)
{
    private AtlasImage? rotBg;
    private bool isRotStart;
    private float startRot;
    private float startPos;

    public void Show(SceneObject window, float x, float y, int width, int height, int depth)
    {
        // The one in a window that has closed is gone with it.
        if (rotBg != null && (rotBg.parent != window || !rotBg.mainContent.Exists()))
            Dispose();
        if (rotBg == null)
        {
            rotBg = UICreate.createUIAtlasImage(window, "iconantlas1", "xxpzdi", 0, 0, 400, 400);
            rotBg.name = "rotBg";
            rotBg.setIsPool(false);
        }
        rotBg.SetDimensions(width, height);
        rotBg.setDepth(depth);
        rotBg.setLocation(x, y);
        rotBg.setSacle(1, 1, 1);
        rotBg.clickScale = false;
        // Less than a step of colour, but drawn: what is not drawn lies below all others.
        rotBg.alpha = 0.001f;
        rotBg.addClickFuntion(onMouseDown);
        rotBg.addMouseUpFuntion(onMouseUp);
    }

    /// <summary>Stays where it is, without a use.</summary>
    public void TurnOff()
    {
        Stop();
        rotBg?.clearListener();
    }

    public void SetEnable(bool value)
    {
        // The finger's release won't reach a hidden area.
        Stop();
        rotBg?.setEnable(value);
    }

    public void Dispose()
    {
        Stop();
        rotBg?.dispose();
        rotBg = null;
    }

    public void onMouseDown(SceneObject go)
    {
        if (isRotStart || turned() is not { IsDestroyed: false } model)
            return;
        (isRotStart, startPos, startRot) = (true, Input.MousePosition.X, model.LocalEuler.Y);
        FrameTimerManager.getInstance().add("modelRot", FrameTimerManager.EveryStep, onModelRoting, -1);
    }

    public void onModelRoting(float val)
    {
        turning?.Invoke();
        if (turned() is { IsDestroyed: false } model)
            model.LocalEuler = new Vector3(0, startRot - (Input.MousePosition.X - startPos), 0);
    }

    public void onMouseUp(SceneObject go) => Stop();

    private void Stop()
    {
        isRotStart = false;
        FrameTimerManager.getInstance().removeCallback(onModelRoting);
    }
}
