namespace Client;

/// <summary>The kinds and channels of sounds, and the two that the client knows without the sound table.</summary>
public static class AudioDefine
{
    // Kinds: which settings of the player apply.
    public const int MUSIC = 1;
    public const int SOUND = 2;
    public const int CHAT = 3;
    public const int LOGIN = 4;
    public const int NPC_TALK = 5;

    // Channels: how many may sound at once.
    public const int CHAT_PLAYER = 0;
    public const int BG_PLAYER = 1;
    public const int SCENE_PLAYER = 2;
    public const int EFFECT_PLAYER = 3;
    public const int UI_PLAYER = 4;
    public const int NPC_PLAYER = 5;
    public const int OTHER_PLAYER = 6;

    public const int ChannelCount = 7;

    public const string LOGIN_WIN_BG = "LOGIN_WIN_BG";
    public const string LOGIN_CLICK = "LOGIN_CLICK";

    private static readonly int[] Lengths = [1, 1, 1, 5, 3, 1, 1];

    // Talk is recorded quietly: more than full volume makes up for a low setting of the player.
    public static readonly float[] defaultVolumn = [1, 0.7f, 0.7f, 0.4f, 0.7f, 10, 0.7f];

    public static SoundStruct longinWinConfig { get; } = new() { id = LOGIN_WIN_BG, fileName = "10001", kind = LOGIN, player_id = BG_PLAYER, play_rate = 100, loop = 1 };

    public static SoundStruct longinClickConfig { get; } = new() { id = LOGIN_CLICK, fileName = "login_click", kind = LOGIN, player_id = UI_PLAYER, play_rate = 100 };

    /// <summary>The most players of a channel.</summary>
    public static int getSoundLength(int val) => val is >= 0 and < ChannelCount ? Lengths[val] : 0;
}
