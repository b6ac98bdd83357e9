using System.Numerics;

namespace Engine;

/// <summary>
/// Plays one clip at a time from where its object is: full up to <see cref="MinDistance"/>, then less and less, nothing from
/// <see cref="MaxDistance"/> on. Switching it off stops it.
/// </summary>
public sealed class AudioSource : Component
{
    private Voice? _voice;
    private float _volume = 1;
    private float _pitch = 1;
    private bool _loop;
    private bool _mute;

    public AudioClip? Clip { get; set; }

    /// <summary>0 to 1; what is louder counts as 1.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            Steer();
        }
    }

    /// <summary>1 is the clip's own speed and height, 0 stands still.</summary>
    public float Pitch
    {
        get => _pitch;
        set
        {
            _pitch = value;
            Steer();
        }
    }

    public bool Loop
    {
        get => _loop;
        set
        {
            _loop = value;
            Steer();
        }
    }

    /// <summary>A muted sound goes on unheard.</summary>
    public bool Mute
    {
        get => _mute;
        set
        {
            _mute = value;
            Steer();
        }
    }

    public float MinDistance { get; set; } = 1;

    public float MaxDistance { get; set; } = 500;

    /// <summary>A paused sound counts as playing: it has not ended.</summary>
    public bool IsPlaying => _voice is { IsOver: false };

    /// <summary>Starts the clip from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (!IsOn || !Clip.Exists())
            return;
        _voice = new Voice(Clip);
        Steer();
        Mixer.Add(_voice);
    }

    public void Stop()
    {
        if (_voice != null)
            _voice.IsStopped = true;
        _voice = null;
    }

    public void Pause()
    {
        if (_voice != null)
            _voice.IsPaused = true;
    }

    public void Resume()
    {
        if (_voice != null)
            _voice.IsPaused = false;
    }

    protected internal override void LateFrame()
    {
        if (IsPlaying)
            Steer();
    }

    protected internal override void Switched(bool on)
    {
        if (!on)
            Stop();
    }

    /// <summary>Hands over to the mixer how the sound is to be heard from now on.</summary>
    private void Steer()
    {
        if (_voice == null)
            return;
        var loudness = _mute ? 0 : _volume;
        var side = 0f;
        if (AudioListener.Current is { } listener)
        {
            var way = Object.Position - listener.Object.Position;
            var distance = way.Length();
            if (distance > MinDistance)
                loudness *= distance < MaxDistance ? (MaxDistance - distance) / (MaxDistance - MinDistance) : 0;
            // Near the head a sound is on both sides, far away the other ear still hears a little.
            if (distance > 0)
                side = 0.8f * Vector3.Dot(way / distance, listener.Object.Right) * Math.Min(1, distance / Math.Max(MinDistance, 0.01f));
        }
        _voice.Loops = _loop;
        _voice.Pitch = _pitch;
        _voice.Left = loudness * Math.Min(1, 1 - side);
        _voice.Right = loudness * Math.Min(1, 1 + side);
    }
}
