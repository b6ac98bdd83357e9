/*
 * Binds command numbers to the picture effects, the joystick and the camera. The constructor
 * registers them all: the effect commands unpack their values and hand them to PostEffectManager,
 * and the questions about fingers are answered by Joystick, PickTouch or CameraControl. PickTouch
 * tests each place with Fits, which asks IsOverWidget only when the script wants widgets left out.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands for picture effects, and the fingers that steer.</summary>
internal sealed class ViewCommands : ScriptCommands
{
    public ViewCommands()
    {
        Do(51, static value => PostEffectManager.getInstance().changePPL(value["cameraGo"].As<SceneObject>(), value["trigger"].As<SceneObject>(), value["layer"].Int));
        Do(52, static value => PostEffectManager.getInstance().changePPV(value["isGlobal"].Bool, value["weight"].Float, value["priority"].Float, value["blendDistance"].Float));
        Do(53, static value => PostEffectManager.getInstance().enablePPV(value.Bool));
        Do(54, static value => PostEffectManager.getInstance().changePPPF(value.As<EngineObject>()));
        Do(55, static value => PostEffectManager.getInstance().changePPPFData(value.Table), releases: true);
        Do(56, static value => PostEffectManager.getInstance().setPostRender(value.Table), releases: true);
        Answer(185, static _ => Joystick.Finger);
        Answer(186, PickTouch, releases: true);

        Ask(70, static () => CameraControl.Instance.getMoveFingerId());
    }

    /// <summary>The first touch on a side of the screen, under some conditions: its finger, or -1.</summary>
    private static object PickTouch(ScriptValue value)
    {
        var (side, range) = (value["type"].Int, value["range"].Float);
        var (skipsEnded, skipsCamera, skipsWidgets) = (value["isNotOverTouch"].Bool, value["isNotMoveFingerId"].Bool, value["isCheckUICollider"].Bool);
        // Without touches the mouse counts as finger 0. Only its place is tested, not its phase or
        // the camera's finger.
        if (Input.Touches.Count == 0)
            return Fits(Input.MousePosition) ? 0f : (object)-1;
        foreach (var touch in Input.Touches)
        {
            if (Fits(touch.Position)
                && !(skipsEnded && touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                && !(skipsCamera && touch.Finger == CameraControl.Instance.getMoveFingerId()))
                return (float)touch.Finger;
        }
        return -1f;

        // A side other than 1 and 2 takes the whole width. The border belongs to both: with range
        // 960, x = 960 fits side 1 and side 2.
        bool Fits(Vector2 place) => (side != 1 || place.X <= range) && (side != 2 || place.X >= range) && !(skipsWidgets && IsOverWidget(place));
    }

    /// <summary>
    /// A hit on the map's own tap area is no widget. Without that area, the interface's camera or a
    /// hit, the answer is false and the touch stays in the choice.
    /// </summary>
    private static bool IsOverWidget(Vector2 place) => WorldView.TapArea is { } map && UiRoot.Camera is { } camera
        && Physics.Raycast(camera.ScreenRay(place), float.MaxValue, Physics.AllLayers, out var hit) && hit.Object != map.Object;
}
