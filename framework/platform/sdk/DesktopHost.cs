using Engine;

namespace Client;

/// <summary>
/// The desktop in the place of the phone's host: logs in with a test account, sells nothing, and does the rest with what the system has.
/// </summary>
public sealed class DesktopHost : IHostActivity
{
    private readonly DesktopSpeech _speech = new();

    private const string SettingsWindow = "Lua_SettingsWindow";

    public string? Call(string method, params string[] arguments)
    {
        var text = arguments.FirstOrDefault("");
        switch (method)
        {
            case "GetPhoneInfo":
                return $"{Device.Model}~{Device.OperatingSystem}~{Device.MacAddress}~{Device.FreeMemoryMegabytes}";
            case "GetDeviceID":
                return Device.UniqueId;
            case "Login":
                Answer(SDKMessageType.ON_LOGIN, TestLogin());
                break;
            // Builds without a platform service log out by themselves: an answer would end the next login.
            case "LoginOut" when SDKPlatform.CUR_PLATFORM != 0:
                Answer(SDKMessageType.ON_LOGOUT, "");
                break;
            // What players do there is to change the account. Ours is the same again.
            case "ShowCenter" when SDKPlatform.CUR_PLATFORM != 0:
                Answer(SDKMessageType.ON_CHANGE_USER, TestLogin());
                break;
            case "Exit":
                AskToLeave();
                break;
            case "setClipboard":
                Clipboard.Text = text;
                break;
            case "PopupDialog":
                Dialogs.Show(text);
                break;
            case "OpenAlbum":
                Dialogs.PickFile(file => Answer("OnOpenAlbum", file));
                break;
            case "onBeginSpeaking":
                _speech.Begin();
                break;
            case "onStopSpeaking":
                _speech.Store();
                // Nobody here understands what was said.
                Answer("SpeechRecognition", "");
                break;
            case "Pay":
                OperateAlert.show(LanUtil.getValue(10001378));
                break;
            case "Init" or "LoginOut" or "ShowCenter" or "AddMethod" or "loginInfoCallback" or "ShieldPush" or "showShareDialog" or "GetChannelID":
            case "CreateRole" or "UpdatePlayerInfo" or "UpdateLevel" or "AcceptTaskMission" or "SubmitTaskMission" or "UseItem" or "BuyItem" or "GetGold" or "goldchange":
                // Reports for a service that is not there.
                break;
            default:
                throw new MissingMethodException(nameof(DesktopHost), method);
        }
        return null;
    }

    public IAlarmReceiver CreateAlarmReceiver() => new DesktopAlarms();

    private static void AskToLeave()
    {
        // In the world the settings come first; one of their buttons leaves the game.
        var windows = WindowMananger.getInstance();
        if (windows.isWindowShowing("Lua_WorldWindow") && !windows.isWindowShowing(SettingsWindow))
        {
            windows.openWindow(SettingsWindow, null);
            return;
        }
        // While the client starts there are no texts to ask with, and nothing to lose.
        if (!Tables.AreFirstLoaded)
        {
            App.RequestQuit();
            return;
        }
        var question = new TipsData { des = $"{LanUtil.getValue(10112)}?", onSubClick = static _ => App.RequestQuit() };
        WindowMananger.getInstance().openWindow(nameof(TipsWindow), question);
    }

    private static string TestLogin() => JsonUtil.dictionaryToJson(new Dictionary<string, object?>
    {
        ["pid"] = Settings.Current.TestLoginPid,
        ["token"] = Settings.Current.TestLoginToken,
        ["sdkUserId"] = Device.UniqueId,
    });

    private static void Answer(SDKMessageType code, string payload) => Answer("OnMessage", $"{(int)code};{payload}");

    private static void Answer(string method, string text) =>
        MainThread.Post(() => Scenes.FindObject(nameof(SDKInterface))?.Send(method, text));
}

/// <summary>Records what the player says into the file where the client looks for it.</summary>
internal sealed class DesktopSpeech
{
    private const int Frequency = 16000;

    private AudioClip? _said;
    private double _began;

    public void Begin()
    {
        End();
        _said = Microphone.Devices.Count > 0 ? Microphone.Start(0, loop: false, ChatDefine.Max_RecordTimes, Frequency) : null;
        _began = Clock.Real;
    }

    public void Store()
    {
        if (_said == null)
            return;
        var path = SDKInterface.SpokenFile;
        Microphone.End(_said);
        Guard.Call(Write, path);
        End();

        void Write()
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, _said.ToWave((float)(Clock.Real - _began)));
        }
    }

    private void End()
    {
        if (_said == null)
            return;
        Microphone.End(_said);
        _said.Destroy();
        _said = null;
    }
}

/// <summary>Reminders on a desktop: toasts, for as long as the game runs.</summary>
internal sealed class DesktopAlarms : IAlarmReceiver
{
    private const int DaySeconds = 24 * 60 * 60;

    private readonly Dictionary<int, Alarm> _alarms = [];

    private sealed record Alarm(string Text, bool Repeats)
    {
        public void Ring(float elapsed)
        {
            OperateAlert.show(Text);
            if (Repeats)
                FrameTimerManager.getInstance().add("alarm", DaySeconds, Ring, -1);
        }
    }

    public void Register(int id, string name, string title, string content, int delaySeconds, bool repeat)
    {
        Unregister(id);
        var alarm = _alarms[id] = new Alarm(title.Length > 0 ? $"{title}: {content}" : content, repeat);
        FrameTimerManager.getInstance().add("alarm", delaySeconds < 0 ? delaySeconds + DaySeconds : delaySeconds, alarm.Ring, repeat ? -1 : 1);
    }

    public void Unregister(int id)
    {
        if (_alarms.Remove(id, out var alarm))
            FrameTimerManager.getInstance().removeCallback(alarm.Ring);
    }
}
