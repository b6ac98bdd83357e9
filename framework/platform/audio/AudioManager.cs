using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Plays sounds by their ids in the sound table. Each goes to one of seven channels with few players, so that a battle stays
/// bearable. The login has players of its own, since it sounds before the scripts have set up the channels.
/// </summary>
public static class AudioManager
{
    private const int MostLoginPlayers = 3;

    // Seconds that the music stays away after a voice.
    private const int SilenceAfterVoice = 3;

    private static readonly Dictionary<int, List<AudioItem>> dic = [];
    private static readonly List<AudioItem> loginList = [];
    private static AudioItem? loginBgItem;
    private static AudioItem? chatAS;

    /// <summary>A recorded voice is heard, everything else is silent.</summary>
    public static bool isPlayingVioce { get; private set; }

    public static void init()
    {
        dispose();
        for (var channel = 0; channel < AudioDefine.ChannelCount; channel++)
            dic[channel] = [];
        removeLogin();
    }

    // ---- playing

    public static void play(string id)
    {
        var sound = new AudioVo(id);
        if (!sound.hasConfig && id.Length > 0 && Tables.Get("sound") != null)
            Log.Once($"The table \"sound\" has no row \"{id}\".");
        if (!sound.hasConfig || !sound.canPlay)
            return;
        if (sound.kind == AudioDefine.LOGIN)
        {
            if (GetLoginAudioItem(sound.player_id) is { } login && !(login.id == id && login.IsBusy))
                login.playData(sound);
            return;
        }
        if ((sound.player_id == AudioDefine.SCENE_PLAYER ? GetSceneAudioItem(sound) : GetAudioItem(sound)) is not { } player)
            return;
        // A fade may have left it silent; only somebody who talks right now keeps a new sound so.
        player.mute = isPlayingVioce && player != chatAS;
        if (PlaySpeed.IsChanged && sound.player_id == AudioDefine.EFFECT_PLAYER)
        {
            player.pitch = PlaySpeed.Value;
            player.updatePause(PlaySpeed.Value == 0);
        }
        player.playData(sound);
    }

    /// <summary>Plays a recorded voice. Everything but the login is silent until it is over.</summary>
    public static void play(AudioClip? clip, int delaytimes)
    {
        if (clip == null || Players(AudioDefine.CHAT_PLAYER) is not { } voices || Ears is not { } ears)
            return;
        if (voices.Count == 0)
            voices.Add(ears.Add<AudioItem>());
        chatAS = voices[0];
        chatAS.Play(clip);
        isPlayingVioce = true;
        muteAllMusic();
        // A second voice gets its own whole time.
        FrameTimerManager.getInstance().removeCallback(msgHandler);
        FrameTimerManager.getInstance().add("msgHandler", delaytimes + SilenceAfterVoice, msgHandler, 1);
    }

    public static void msgHandler(float deltaTime)
    {
        chatAS?.Stop();
        chatAS = null;
        isPlayingVioce = false;
        playAllMusic();
    }

    // ---- choosing a player

    private static SceneObject? Ears => Camera.Main?.Object;

    private static List<AudioItem>? Players(int channel) => dic.GetValueOrDefault(channel);

    private static AudioItem? GetAudioItem(AudioVo sound)
    {
        if (Ears is not { } ears || Players(sound.player_id) is not { } players)
            return null;
        AudioItem? chosen = null;
        foreach (var player in players)
        {
            // New music replaces the old.
            if (sound.player_id is AudioDefine.CHAT_PLAYER or AudioDefine.BG_PLAYER || !player.IsBusy)
                chosen = player;
            else if (sound.unique && player.id == sound.id)
                return null;
        }
        if (chosen != null || players.Count >= AudioDefine.getSoundLength(sound.player_id))
            return chosen;
        chosen = ears.Add<AudioItem>();
        players.Add(chosen);
        return chosen;
    }

    private static AudioItem? GetLoginAudioItem(int playerType)
    {
        if ((Ears ?? Scenes.FindObject("Main Camera")) is not { } ears)
            return null;
        if (playerType == AudioDefine.BG_PLAYER)
            return loginBgItem ??= ears.Add<AudioItem>();
        if (loginList.Find(static player => !player.IsBusy) is { } idle)
            return idle;
        if (loginList.Count >= MostLoginPlayers)
            return null;
        loginList.Add(ears.Add<AudioItem>());
        return loginList[^1];
    }

    /// <summary>Sounds of the scene stand where they belong, each on an object of its own.</summary>
    private static AudioItem? GetSceneAudioItem(AudioVo sound)
    {
        if (Players(AudioDefine.SCENE_PLAYER) is not { } players)
            return null;
        var player = new SceneObject($"sound {sound.id}") { LocalPosition = new Vector3(sound.px, 0, sound.py) }.Add<AudioItem>();
        player.IsSceneSound = true;
        (player.audioSource!.MinDistance, player.audioSource.MaxDistance) = (sound.minDistance, sound.maxDistance);
        players.Add(player);
        return player;
    }

    // ---- ending

    /// <summary>Stops the players of a channel that hold this sound, or all of them.</summary>
    public static void stop(int playerType, string? name, bool isDispose)
    {
        foreach (var player in Players(playerType)?.ToArray() ?? [])
        {
            if (!string.IsNullOrEmpty(name) && player.id != name)
                continue;
            if (isDispose)
                player.dispose();
            else
                player.Stop();
        }
    }

    public static void stopLogin(string id)
    {
        foreach (var player in loginList.Append(loginBgItem))
        {
            if (player?.id == id)
                player.Stop();
        }
    }

    public static void removeLogin()
    {
        foreach (var player in loginList.ToArray())
            player.dispose();
        loginBgItem?.dispose();
    }

    /// <summary>Whatever is said of "all": every sound of every channel ends.</summary>
    public static void removeAllSound(bool removeAll) => Each(static player => player.dispose());

    public static void dispose()
    {
        removeAllSound(true);
        dic.Clear();
    }

    /// <summary>A player is gone, by us or with its scene object.</summary>
    internal static void Forget(AudioItem player)
    {
        foreach (var players in dic.Values)
            players.Remove(player);
        loginList.Remove(player);
        if (loginBgItem == player)
            loginBgItem = null;
        if (chatAS == player)
            chatAS = null;
    }

    // ---- all at once

    /// <summary>The player has changed the settings.</summary>
    public static void resetMosicVolumn()
    {
        foreach (var channel in new[] { AudioDefine.BG_PLAYER, AudioDefine.SCENE_PLAYER, AudioDefine.UI_PLAYER })
            Each(channel, static player => player.volume = player.volume);
    }

    public static void updateSpeed() => Each(AudioDefine.EFFECT_PLAYER, static player =>
    {
        if (player.isPlaying)
            player.pitch = PlaySpeed.Value;
    });

    public static void updatePause() => Each(AudioDefine.EFFECT_PLAYER, static player => player.updatePause(PlaySpeed.Value == 0));

    /// <summary>Takes a channel to a volume, or with -1 all but the voices.</summary>
    public static void allMusicDownTo(float volume, int type, bool stopWhenZero, bool isFade)
    {
        if (isPlayingVioce)
            return;
        Action<AudioItem> change = isFade ? player => player.fade(volume, stopWhenZero) : player => player.volume = volume;
        if (type == -1)
            EachButVoices(change);
        else
            Each(type, change);
    }

    public static bool isPlaying(int playerType, string name) => Players(playerType)?.Find(player => player.id == name) is { isPlaying: true };

    public static void muteAllMusic() => EachButVoices(static player => player.mute = true);

    public static void playAllMusic() => EachButVoices(static player => player.mute = false);

    public static void muteAllMusicByFadeOut() => EachButVoices(static player => player.fadeOut());

    public static void muteAllMusicByFadeIn() => EachButVoices(static player => player.fadeIn());

    private static void EachButVoices(Action<AudioItem> action)
    {
        for (var channel = AudioDefine.CHAT_PLAYER + 1; channel < AudioDefine.ChannelCount; channel++)
            Each(channel, action);
    }

    private static void Each(Action<AudioItem> action)
    {
        for (var channel = 0; channel < AudioDefine.ChannelCount; channel++)
            Each(channel, action);
    }

    // From the end, since a player that is disposed of leaves the list.
    private static void Each(int channel, Action<AudioItem> action)
    {
        var players = Players(channel);
        for (var i = (players?.Count ?? 0) - 1; i >= 0; i--)
            action(players![i]);
    }
}
