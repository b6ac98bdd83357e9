/*
 * Registers the script commands used around start and login: world and loading screen, server
 * settings, ciphers, preloading and touch queries. Short commands are written in place, and the
 * longer ones are methods below that unpack the request table themselves. Much of the state they
 * change lives in static classes such as GlobalVar, ServerConfig and UrlManager, so the effect
 * outlasts the call. PickTouch and command 187 belong together: the first finds a finger, the
 * second tells where it is.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands 80 to 187 but those of the platform: the loading screen, the way into the world, the server profile, ciphers, touches.</summary>
public static partial class LuaUtil
{
    private static void AddStartCommands()
    {
        Do(80, static value => PoolManager.getInstance().isReturn = value.Bool);
        Do(103, static value =>
        {
            // Without a main camera the command does nothing.
            if (Camera.Main is { } camera)
                camera.ClearMode = (CameraClear)value.Int;
        });
        Do(104, static _ => ConfigManager.getInstance().reloadIosReplaceFile());
        Do(105, static value => ServerConfig.switchingUserInfo = value.TextOrNull);
        Do(106, static value => UrlManager.serverRootPath = value.TextOrNull);
        Do(110, ShowLoadingScreen);
        Do(111, static value => value.Must<Camera>().Object.Get<AudioListener>()?.Destroy());
        Answer(112, static value =>
        {
            var banner = new ZhanQiHanger(value["shape"].Int, value["career"].Int);
            // Answers two values in one text, the model's path and its id with a comma between
            // them. A missing folder becomes "/mounts".
            return $"{UrlManager.ModelPath(banner.getModelFile() ?? "", banner.getFloder() ?? "/mounts")},{banner.getModelId()}";
        });
        Do(124, static _ => LuaManager.getInstance().setWaitBind());
        Do(125, static _ => ConfigManager.getInstance().loadOtherConfig());
        Do(126, static value =>
        {
            // The first call makes the world and stores it before init runs, so code called from
            // init already finds it in GlobalVar. Later calls set up the camera again if the value
            // is "0" and otherwise do nothing.
            if (GlobalVar.gameWorld == null)
                (GlobalVar.gameWorld = new GameWorld()).init();
            else if (value.TextOrNull == "0")
                GlobalVar.gameWorld.initCamera();
        });
        Do(128, AddServerAddresses);
        Answer(132, static value => value.Raw is UserPlayer);
        Answer(133, static value => value.ToLong);
        Do(134, static _ => ConnectionManager.getInstace().loginOut());
        Do(140, static value => PreLoadManager.getInstance().isAniProLoadObject = value.Bool);
        Do(141, static value => PreLoadManager.getInstance().preLoadSkilllByCareer(value.Int));
        Do(142, static _ => PreLoadManager.getInstance().proloadKneadHead());
        Do(143, static _ => PreLoadManager.getInstance().proloadAnimator());
        Do(150, static value => GlobalVar.isLuaCheckAction = value.Bool);
        Answer(151, static value => EncryptUtil.convertToMd5(value.Text));
        Do(152, static value => ServerConfig.flag = value.Text);
        Do(153, static value => Lua_tosetSoket(value.Table));
        // The time must match the given format exactly, or parsing throws. Ticks are 100
        // nanoseconds, about 6.4e17 for present dates; as text they keep digits that a double
        // would lose.
        Answer(154, static value =>
            DateTime.ParseExact(value["timeStr"].Text, value["data_type"].Text, CultureInfo.CurrentCulture).Ticks.ToString(CultureInfo.InvariantCulture));
        Do(155, static value => ServerConfig.market = value.ToInt);
        Do(157, static value => ServerConfig.channel = value.Text);
        Answer(158, static value => AESClass.decodeSdkStrToJson(value.Text));
        // Keys and values both go on as texts; when the value is no table, null is passed.
        Answer(159, static value => AESClass.decodeSdkStrToJson(
            value.As<LuaTable>()?.ToPairs().ToDictionary(static entry => LuaText.Of(entry.Key), static entry => LuaText.Of(entry.Value))));
        Answer(160, static value => AESClass.randomKeyAndEncryContent(value.Text));
        Answer(161, static value => AESClass.getDecryptPhpContent(value.Text));
        Do(170, static value => Quality.AnisotropicFiltering = value.ToInt);
        Do(172, static value => CSceneEfxManager.g_instance.changeViewOff(value["id"].Text, value["val"].Float, value["val_z"].Float));
        Do(173, static value => CSceneEfxManager.g_instance.forceHide = value.Bool);
        Answer(185, static _ => GlobalVar.joystickFingerId);
        Answer(186, PickTouch);
        Answer(187, static value =>
        {
            var finger = value.Int;
            // Without touches the mouse stands in, whatever finger was asked for. With touches, a
            // finger that is not among them gives null.
            if (Input.Touches.Count == 0)
                return new Vector3(Input.MousePosition, 0);
            foreach (var touch in Input.Touches)
            {
                if (touch.Finger == finger)
                    return touch.Position;
            }
            return null;
        });
    }

    private static void ShowLoadingScreen(ScriptValue value)
    {
        var action = value["winParam"].Int;
        // Closing needs no progress, so its fields are not read in that case.
        var progress = action == WinParam.ACTION_CLOSE
            ? null
            : LoadingScreenData.getData(value["maxValue"].Int, value["curValue"].Int, value["str"].Text, value["type"].Int);
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.LoadingScreenWindow, action, progress));
    }

    private static void AddServerAddresses(ScriptValue value)
    {
        var entries = value.Table;
        // Script lists start at 1. An entry that is no table stops the loop with an error, and the
        // addresses before it stay added.
        for (var i = 1; i <= entries.Length; i++)
        {
            // Each entry is released at the end of its round, also when reading it throws.
            using var entry = entries.Get<LuaTable>(i) ?? throw new ArgumentException($"address {i} is no table");
            var read = new ScriptValue(entry);
            LoginData.addAddress(new SceneAddressVo
            {
                address = AddressOf(read["domain"].Text) ?? read["address"].Text,
                scene_id = read["scene_id"].ToInt,
                port = read["port"].ToInt,
            });
        }
    }

    /// <summary>The first touch on a side of the screen, under some conditions: its finger, or -1.</summary>
    private static object PickTouch(ScriptValue value)
    {
        // Type 1 wants places up to the range, type 2 places from it on, and other types set no
        // limit. With a range of 400, a touch at X 350 fits type 1 but not type 2, and one at
        // exactly 400 fits both.
        var (side, range) = (value["type"].Int, value["range"].Float);
        var (skipsEnded, skipsCamera, skipsWidgets) = (value["isNotOverTouch"].Bool, value["isNotMoveFingerId"].Bool, value["isCheckUICollider"].Bool);
        // The mouse counts as finger 0. It is tested for its place alone, as it has no phase and
        // no finger to compare.
        if (Input.Touches.Count == 0)
            return Fits(Input.MousePosition) ? 0f : (object)-1;
        // The first touch that passes wins, in the order of the list. The conditions on phase and
        // camera finger apply when the request turns them on.
        foreach (var touch in Input.Touches)
        {
            if (Fits(touch.Position)
                && !(skipsEnded && touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                && !(skipsCamera && touch.Finger == CameraControl.Instance.getMoveFingerId()))
                return (float)touch.Finger;
        }
        return -1f;

        bool Fits(Vector2 place) => (side != 1 || place.X <= range) && (side != 2 || place.X >= range) && !(skipsWidgets && IsOverWidget(place));
    }

    /// <summary>
    /// Sends a ray from the camera of the widgets through the place. A hit on the map's click area
    /// counts as free, a hit on another object as a widget. Without the map's area or that camera
    /// the answer is false.
    /// </summary>
    private static bool IsOverWidget(Vector2 place) => GlobalVar.mapClickCollider is { } map && UiRoot.Camera is { } camera
        && Physics.Raycast(camera.ScreenRay(place), float.MaxValue, Physics.AllLayers, out var hit) && hit.Object != map.Object;
}
