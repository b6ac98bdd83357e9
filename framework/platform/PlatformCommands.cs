/*
 * Maps numbers to calls into logging, audio, microphone and platform data, all registered in the
 * constructor. Do handlers act on a value, Answer handlers turn a value into a result, and Ask
 * handlers return a result without taking a value. Ask numbers are counted apart: 10, 12 and 120
 * also occur among the others with another meaning.
 */
using Engine;

namespace Client;

/// <summary>Commands for logs, sounds, voice, and the account of the platform.</summary>
internal sealed class PlatformCommands : ScriptCommands
{
    public PlatformCommands()
    {
        Do(10, static value => LogManager.getInstance().showLog(value.Text));
        Do(12, static value => OutLog.isNotPrintAndRecord = value.Bool);
        Do(31, static value => SDKInterface.loginInfoCallback(value.Text));
        Do(96, static value => LogManager.getInstance().cacheTime = value.Int);
        Do(97, static _ => LogManager.getInstance().clearLogCache());
        Do(98, static value => LogManager.getInstance().sendLogToServer(value["log"].Text, Scripts.Place, (LogKind)value["type"].Int));
        Do(99, static value => LogManager.getInstance().sendLogToServer(value.Text, Scripts.Place, LogKind.Log));
        Do(101, static value => OutLog.Log([value.Text]));
        Do(107, static value => AudioManager.play(value.Text));
        Do(108, static value => AudioManager.stopLogin(value.Text));
        // A missing or empty name ends every player of the channel, otherwise only those holding
        // that sound.
        Do(109, static value => AudioManager.stop(value["playerType"].ToInt, value["name"].TextOrNull, value["isDispose"].ToBool));
        // The other channels stay muted for voiceLength plus three seconds, so 4 gives 7.
        Do(122, static value => AudioManager.play(value["test"].Must<AudioClip>(), value["voiceLength"].ToInt));
        // Players apply the settings only when their volume is set, so changed settings need this
        // to reach sounds already playing.
        Do(130, static _ => AudioManager.resetMosicVolumn());
        Do(171, static _ => AudioManager.removeLogin());
        // Creates the channel lists; until then only login sounds can play. It also disposes the
        // login players.
        Do(740, static _ => AudioManager.init());
        Do(741, static _ => AudioManager.updateSpeed());
        Do(742, static _ => AudioManager.updatePause());
        Answer(118, static value =>
        {
            var device = value["index"].ToInt;
            // With two devices only 0 and 1 pass; with none, every index throws.
            if (device < 0 || device >= Microphone.Devices.Count)
                throw new ArgumentOutOfRangeException(nameof(value), $"There is no microphone {device}.");
            return Microphone.Start(device, value["loop"].ToBool, value["max"].ToInt, value["frequency"].ToInt);
        });
        // The packed bytes hold neither channels nor frequency, so whoever unpacks them with 121
        // must supply both.
        Answer(119, static value => AudioClipCompressor.CompressAudioClip(value.Must<AudioClip>(), 1));
        // Adds the clip to the table it was given and returns that table. Without code or samples
        // it comes back unchanged, so "audio" may be absent.
        Answer(120, static value =>
        {
            if (value["code"].IsMissing)
                return value.Raw;
            var sound = new WAV(value["code"].Bytes);
            if (sound.SampleCount == 0)
                return value.Raw;
            var clip = AudioClip.Create("chatSound", sound.SampleCount, value["channel"].ToInt, sound.Frequency);
            clip.Write(sound.LeftChannel);
            value.Table.Set("audio", clip);
            value.Table.Set("frequency", sound.Frequency);
            return value.Raw;
        });
        // Missing code yields null, as do bytes that decode to no samples; damaged bytes throw.
        Answer(121, static value => AudioClipCompressor.DecompressAudioClip(
            value["code"].IsMissing ? null : value["code"].Bytes, value["channel"].ToInt, value["frequency"].ToInt, 1));
        Do(129, static value => SDKInterface.IsCreateRole = value.ToBool);
        Do(131, static value => SDKInterface.CreateRoleTime = value.Text);
        Do(156, static value => SDKPlatform.ChannelID = value.Text);
        Do(700, static value => GameReported.Instance.reportedData(value.Int));

        Ask(9, static () => SDKInterface.sdkConfigVersion);
        Ask(10, static () => SDKPlatform.GetPackageName());
        Ask(11, static () => SDKPlatform.ChannelID);
        Ask(12, static () => SDKPlatform.CUR_PLATFORM);
        Ask(17, static () => SDKInterface.SdkConfig);
        Ask(19, static () => SDKInterface.IsNeedLoginOut);
        Ask(20, static () => SDKInterface.IsNeedPriorServerList);
        Ask(21, static () => SDKInterface.IsNeedSDKBackShowLogin);
        Ask(22, static () => SDKInterface.IsDontNeedEffect);
        Ask(103, static () => SDKInfo.MACAddress);
        Ask(110, static () => SDKInfo.NetState);
        Ask(111, static () => SDKInfo.SystemVersion);
        Ask(112, static () => SDKInfo.PhoneModel);
        Ask(120, static () => SDKInfo.TotalMemory);
        // Unlike its neighbours this one acts: it plays the login click, and the answer is a
        // constant.
        Ask(163, static () =>
        {
            AudioManager.play("LOGIN_CLICK");
            return -1;
        });
        Ask(220, static () => ContainerUtil.getConainer("camRoot")?.Get<HUDFPS>());
    }
}
