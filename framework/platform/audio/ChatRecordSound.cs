using Engine;

namespace Client;

/// <summary>
/// Voice messages of the chat. Scripts record with the microphone (command 118, <see cref="DevicesEnd"/>), send what command 119 makes
/// of the clip, and play what comes with 121 and 122. The platform's service may also turn speech into text, from
/// <see cref="startRecordSDK"/> to <see cref="stopRecord"/>.
/// </summary>
[Scripted]
public sealed class ChatRecordSound
{
    private static readonly ChatRecordSound _instance = new();

    private int _voiceIndex;

    public static ChatRecordSound getInstance() => _instance;

    /// <param name="value">The id of the voice message, with which the text comes back.</param>
    public void startRecordSDK(int value)
    {
        _voiceIndex = value;
        Log.Info("@@=====ChatRecordSound.startRecordSDK Android");
        SDKInterface.onBeginSpeaking(value);
    }

    public void stopRecord()
    {
        Log.Info("@@=====ChatRecordSound.stopRecord Android");
        SDKInterface.onStopSpeaking();
    }

    /// <summary>Gives the scripts the text that was understood.</summary>
    public void setVoiceWord(int index, string str) => Scripts.Call("Lua_ChatRecordSound.setVoiceWord", index, str);

    /// <summary>A timer's callback that answers in the place of a missing service.</summary>
    public void stopRecordSDKCallback(float p)
    {
        Log.Info("@@=====ChatRecordSound.RecordStopSDKCallback ");
        FrameTimerManager.getInstance().removeCallback(stopRecordSDKCallback);
        setVoiceWord(_voiceIndex, "test chat voice");
    }

    /// <summary>How many microphones there are.</summary>
    public int DevicesLength() => Microphone.Devices.Count;

    /// <summary>Ends the recording of that microphone, or of the usual one.</summary>
    public void DevicesEnd(bool isEnd, int index)
    {
        if (isEnd)
            Microphone.End(index);
        else
            Microphone.End();
    }
}
