namespace Client;

/// <summary>The wish to hear a sound, with its entry of the sound table.</summary>
public sealed class AudioVo(string _id)
{
    public SoundStruct? config { get; } = _id switch
    {
        AudioDefine.LOGIN_CLICK => AudioDefine.longinClickConfig,
        AudioDefine.LOGIN_WIN_BG => AudioDefine.longinWinConfig,
        _ => (Tables.Get("sound") as SoundConfigData)?.configs.GetValueOrDefault(_id),
    };

    public string id => _id;

    public bool hasConfig => config != null;

    public int kind => config?.kind ?? 0;

    public int player_id => config?.player_id ?? 0;

    public int px => config?.px ?? 0;

    public int py => config?.py ?? 0;

    public float delay_time => config?.delay_time ?? 0;

    public int maxDistance => config?.maxDistance ?? 0;

    public int minDistance => config?.minDistance ?? 0;

    public bool loop => config?.loop == 1;

    public bool unique => config?.unique == 1;

    public string path => config?.fileName is { } file ? StringCache.getInstance().getCacheString(file, StringCache.LINK_AUDIO_URL, file) : "";

    /// <summary>Throws the dice for sounds that don't play each time.</summary>
    public bool canPlay => config?.play_rate > Random.Shared.Next(100);
}
