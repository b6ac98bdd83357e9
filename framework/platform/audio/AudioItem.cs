using Engine;

namespace Client;

/// <summary>One player with one audio source: loads the clip of a sound, plays it, fades it, and gives the clip back when it has ended.</summary>
public sealed class AudioItem : Component
{
    private const int Priority = 2;
    private const float KeepSeconds = 30;

    // A full fade takes two seconds.
    private const float delay = 0.1f;
    private const float rate = 0.05f;

    private readonly LoadedFile _clip = new("Audio");
    private AudioVo? data;
    private AudioSource? _audioSource;
    private float currentVolumn;
    private float endVolumn;
    private float _pitch = 1;
    private bool stopWhenZero;
    private bool _isMute;
    private bool _isPause;
    private bool _isWaiting;
    private bool _fadesIn;

    /// <summary>It has its scene object for itself, and goes with the sound.</summary>
    internal bool IsSceneSound { get; set; }

    public AudioSource? audioSource => _audioSource.Exists() ? _audioSource : isDispose ? null : _audioSource = Object.Add<AudioSource>();

    public bool isDispose { get; private set; }

    /// <summary>The sound that it holds; it keeps it for a moment after the end.</summary>
    public string? id => data?.id;

    public bool isPlaying => _audioSource is { IsPlaying: true };

    /// <summary>Plays, or will as soon as its clip is there or its delay is over.</summary>
    public bool IsBusy => _isWaiting || isPlaying;

    public float volume
    {
        get => currentVolumn;
        set
        {
            currentVolumn = Math.Clamp(value, 0, 1);
            if (audioSource is { } source)
                source.Volume = checkSound(currentVolumn);
        }
    }

    public bool mute
    {
        get => _isMute;
        set
        {
            _isMute = value;
            if (audioSource is { } source)
                source.Mute = value;
        }
    }

    public float pitch
    {
        set
        {
            _pitch = value;
            if (audioSource is { } source)
                source.Pitch = value;
        }
    }

    // ---- a sound of the table

    public void playData(AudioVo value)
    {
        clear();
        data = value;
        // Who waits for no file would never be free again.
        if (value.path.Length == 0 || (value.kind == AudioDefine.SOUND && PlayerSettings.Get(SettingDefine.IS_PLAY_SOUND) == 0))
            return;
        _isWaiting = true;
        _clip.Load(LoadFileType.AUDIO, value.path, onLoad, clear, Priority, KeepSeconds);
    }

    private void onLoad()
    {
        if (data == null || (_clip.Resource as AudioLoadParam)?.audioClip is not { } clip || audioSource is not { } source)
        {
            clear();
            return;
        }
        source.Clip = clip;
        source.Loop = data.loop;
        volume = _fadesIn ? 0 : 1;
        if (data.delay_time > 0)
            CallLater(delayPlay, data.delay_time);
        else
            delayPlay();
    }

    public void delayPlay()
    {
        if (audioSource is not { } source)
            return;
        source.Pitch = _pitch;
        source.Mute = _isMute;
        source.Play();
        updateAudioPause(_isPause);
        _isWaiting = false;
        if (!_fadesIn)
            return;
        // Somebody who talks right now keeps it silent.
        if (_isMute)
            volume = 1;
        else
            countUpTo(1);
    }

    protected override void FixedStep()
    {
        if (IsBusy)
            return;
        if (IsSceneSound)
            dispose();
        else if (data != null)
            clear();
    }

    /// <summary>Forgets its sound, also one that is still to come.</summary>
    public void clear()
    {
        _isWaiting = _fadesIn = false;
        CancelCalls();
        if (_audioSource.Exists())
        {
            _audioSource.Stop();
            _audioSource.Clip = null;
        }
        _clip.Release();
        data = null;
    }

    // ---- any clip

    /// <summary>Plays a clip that belongs to no sound of the table: a recorded voice.</summary>
    public void Play(AudioClip clip)
    {
        clear();
        if (audioSource is not { } source)
            return;
        volume = 1;
        mute = false;
        source.Clip = clip;
        source.Loop = false;
        source.Pitch = 1;
        source.Play();
    }

    public void Stop()
    {
        // Its clip must not begin to play after all when it arrives.
        if (_isWaiting)
            clear();
        else
            _audioSource?.Stop();
    }

    // ---- volume

    /// <summary>What the player's settings leave of a volume.</summary>
    public float checkSound(float volume)
    {
        var (isOn, level) = data?.kind switch
        {
            AudioDefine.MUSIC or AudioDefine.LOGIN => (SettingDefine.IS_PLAY_MUSIC, SettingDefine.MUSIC_VOLUME),
            AudioDefine.SOUND => (SettingDefine.IS_PLAY_SOUND, SettingDefine.SOUND_VOLUME),
            _ => (null, null),
        };
        if (isOn == null || level == null)
            return volume;
        if (PlayerSettings.Get(isOn) == 0)
            return 0;
        var usual = data!.player_id is >= 0 and < AudioDefine.ChannelCount and var channel ? AudioDefine.defaultVolumn[channel] : 1;
        return PlayerSettings.Get(level) * volume * usual / 100;
    }

    public void fade(float v, bool stopWhenZero)
    {
        // The music of a map is asked to fade in before its clip is there.
        _fadesIn = _isWaiting && v > currentVolumn;
        if (isDispose || !isPlaying)
            return;
        if (v == 0 && currentVolumn == 0)
        {
            mute = true;
            return;
        }
        this.stopWhenZero = stopWhenZero;
        if (v > currentVolumn)
            countUpTo(v);
        else
            countDownTo(v);
    }

    public void fadeOut()
    {
        if (isDispose || !isPlaying)
            return;
        stopWhenZero = false;
        countDownTo(0);
        CallLater(muteMusic, 1);
    }

    public void fadeIn()
    {
        if (!isDispose && isPlaying)
            countUpTo(1);
    }

    public void countUpTo(float volume) => Count(volume, up);

    public void countDownTo(float volume) => Count(volume, down);

    private void Count(float target, Action step)
    {
        clearTimeOut();
        mute = false;
        endVolumn = target;
        CallLater(step, delay, delay);
    }

    public void up() => Step(rate);

    public void down() => Step(-rate);

    private void Step(float change)
    {
        var stepsLeft = (endVolumn - currentVolumn) / change;
        if (stepsLeft > 1.5f)
        {
            volume += change;
            return;
        }
        clearTimeOut();
        volume = endVolumn;
        if (stopWhenZero && endVolumn == 0)
            _audioSource?.Stop();
    }

    public void muteMusic() => mute = true;

    /// <summary>Ends a fade where it is.</summary>
    public void clearTimeOut()
    {
        CancelCalls(up);
        CancelCalls(down);
        CancelCalls(muteMusic);
    }

    // ---- the speed of fights

    public void updatePause(bool isPause)
    {
        if (isPause == _isPause)
            return;
        _isPause = isPause;
        updateAudioPause(isPause);
    }

    public void updateAudioPause(bool isPause)
    {
        if (!PlaySpeed.IsChanged || !_audioSource.Exists())
            return;
        if (isPause)
            _audioSource.Pause();
        else
            _audioSource.Resume();
    }

    // ---- the end

    public void dispose()
    {
        if (IsSceneSound)
            Object.Destroy();
        else
            Destroy();
        Leave();
    }

    protected override void Destroyed() => Leave();

    private void Leave()
    {
        if (isDispose)
            return;
        clear();
        isDispose = true;
        _audioSource?.Destroy();
        AudioManager.Forget(this);
    }
}
