/*
 * Answers numbered script commands about the device, the window, input, preferences and the scene
 * roots. The constructor registers them all: Do takes handlers without a result, Answer those that
 * turn the argument into a result, and Ask those that need no argument. Nothing is read at
 * registration, because a lambda or method is handed over and reads the engine when it runs. Touch
 * questions share FirstTouch and its fallback NoTouch, while DescribeScenes writes its findings
 * into the table that the script passed in.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands for the window, the screen, preferences, and what stands in the scenes.</summary>
internal sealed class DeviceCommands : ScriptCommands
{
    /// <summary>
    /// All three parts are -9999, so commands 91 and 92 also answer -9999 while nothing touches the
    /// screen. Scripts thus get a point far off the screen and not nil.
    /// </summary>
    private static readonly Vector3 NoTouch = new(-9999);

    public DeviceCommands()
    {
        Do(-1, DescribeScenes);
        Answer(18, static value => Primitive.Create((PrimitiveKind)value.Int));
        Do(19, static value => Clipboard.Text = value.Text);
        Do(21, static value => App.OpenUrl(value.Text));
        Do(60, static value => Loop.RunsInBackground = value.Bool);
        Do(61, static _ => App.RequestQuit());
        // Without a main camera the command does nothing. The number is cast to the enum without a
        // check.
        Do(103, static value =>
        {
            if (Camera.Main is { } camera)
                camera.ClearMode = (CameraClear)value.Int;
        });
        // Only the listener goes, not the camera or its object. An object without a listener is
        // left as it is.
        Do(111, static value => value.Must<Camera>().Object.Get<AudioListener>()?.Destroy());
        // With no touch at all the mouse stands in, whichever finger was asked for. Once there are
        // touches only a matching finger counts: asking for finger 1 while only finger 0 is down
        // gives null, not the mouse.
        Answer(187, static value =>
        {
            var finger = value.Int;
            if (Input.Touches.Count == 0)
                return new Vector3(Input.MousePosition, 0);
            foreach (var touch in Input.Touches)
            {
                if (touch.Finger == finger)
                    return touch.Position;
            }
            return null;
        });
        Do(320, static _ => Preferences.DeleteAll());
        Do(321, static value => Preferences.Delete(value.Text));
        Answer(322, static value => Preferences.Has(value.Text));
        Do(323, static _ => Preferences.Save());
        Answer(324, static value => Preferences.GetFloat(value.Text));
        Answer(325, static value => Preferences.GetFloat(value["key"].Text, value["defaultValue"].Float), releases: true);
        Answer(326, static value => Preferences.GetInt(value.Text));
        // Answered as a float, unlike 326, which hands over the int itself.
        Answer(327, static value => (float)Preferences.GetInt(value["key"].Text, value["defaultValue"].Int), releases: true);
        Answer(328, static value => Preferences.GetText(value.Text));
        Answer(329, static value => Preferences.GetText(value["key"].Text, value["defaultValue"].Text), releases: true);
        Do(330, static value => Preferences.SetFloat(value["key"].Text, value["value"].Float), releases: true);
        Do(331, static value => Preferences.SetInt(value["key"].Text, value["value"].Int), releases: true);
        Do(332, static value => Preferences.SetText(value["key"].Text, value["value"].Text), releases: true);

        Ask(1, static () => Clock.FrameSeconds);
        Ask(2, static () => Clock.Real);
        Ask(4, static () => "");
        Ask(5, static () => Version.PROGRAM_VERSION);
        Ask(6, static () => Version.SHOW_VERSION);
        Ask(13, static () => false);
        // A tick count has 18 digits, more than a double holds exactly, so it goes out as text.
        // The invariant culture keeps the digits plain wherever the game runs.
        Ask(14, static () => DateTime.Now.Ticks.ToString(CultureInfo.InvariantCulture));
        Ask(15, static () => false);
        Ask(16, static () => Version.SHOW_VERSION_NUM);
        Ask(23, static () => Device.UniqueId);
        Ask(24, static () => Device.Model);
        Ask(25, static () => Device.Name);
        Ask(26, static () => (int)Device.Type);
        Ask(27, static () => Device.OperatingSystem);
        Ask(29, static () => -1);
        Ask(31, static () => 1);
        Ask(32, static () => GameData.getInstance().GetLocalValue(GameData.key_miniVersion));
        Ask(50, static () => UiRoot.Camera);
        Ask(51, static () => UiEvents.LastHit);
        Ask(52, static () => UiEvents.LastWorldPosition);
        Ask(53, static () => UiEvents.CurrentFinger);
        Ask(54, static () => UiEvents.FallThrough);
        // 90 gives the whole point, 91 and 92 one coordinate of it. Each reads the touches anew.
        Ask(90, static () => FirstTouch);
        Ask(91, static () => FirstTouch.X);
        Ask(92, static () => FirstTouch.Y);
        Ask(101, static () => false);
        Ask(108, static () => false);
        Ask(109, static () => true);
        Ask(119, static () => Device.MemoryMegabytes);
        Ask(121, static () => false);
        Ask(122, static () => Device.RenderTargets);
        Ask(123, static () => Device.GraphicsMemoryMegabytes);
        Ask(151, static () => true);
        Ask(200, static () => Folders.Data);
        Ask(201, static () => Folders.Persistent);
        Ask(202, static () => "");
        Ask(203, static () => Folders.Package);
        Ask(204, static () => (int)App.Platform);
        Ask(205, static () => 0);
        Ask(206, static () => App.HasFocus);
        Ask(207, static () => true);
        Ask(209, static () => false);
    }

    /// <summary>
    /// The first touch in the list, whatever its finger number. The mouse is not considered here,
    /// unlike in command 187.
    /// </summary>
    private static Vector3 FirstTouch => Input.Touches.Count > 0 ? new Vector3(Input.Touches[0].Position, 0) : NoTouch;

    /// <summary>Writes down what stands at the top of the first and the active scene: 1 a panel, 2 a root of widgets, 3 both.</summary>
    private static void DescribeScenes(ScriptValue value)
    {
        // The results go into the caller's table, so any other argument leaves nothing to do.
        if (value.Raw is not LuaTable table)
            return;
        table.Set("rootCount1", UiRoot.All.Count);
        table.Set("rootCount2", UiRoot.All.Count);
        // The order fixes the key endings: 0 is the scene found by name, 1 the active one. Both
        // may be the same scene, which is then described twice.
        Scene?[] scenes = [Scenes.Find("CodeUpdate"), Scenes.Active];
        for (var i = 0; i < scenes.Length; i++)
        {
            // A scene that is not there counts as one without roots, so its two keys are still
            // set, to an empty array and "".
            var roots = scenes[i]?.Roots.ToArray() ?? [];
            table.Set($"scene_go_{i}", roots);
            // A root named "Main" with both components gives 2 + 1 = 3 and is written as "Main_3 ,
            // ". Roots with neither give no text here, though they are in the scene_go array. The
            // separator also follows the last entry.
            table.Set($"scene_s_{i}", string.Concat(roots.Select(static root =>
                ((root.Get<UiRoot>() != null ? 2 : 0) + (root.Get<UiPanel>() != null ? 1 : 0)) is > 0 and var kind ? $"{root.Name}_{kind} , " : "")));
        }
    }
}
