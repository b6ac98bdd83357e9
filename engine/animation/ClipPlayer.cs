namespace Engine;

/// <summary>Plays single clips by name, for effects and scenery that need no states. Each clip has a speed of its own.</summary>
public sealed class ClipPlayer : Component
{
    private readonly ClipRun _run = new();
    private ClipEntry? _current;
    private bool _wasInactive = true;

    public sealed class ClipEntry
    {
        public AnimationClip? Clip { get; set; }

        public float Speed { get; set; } = 1;
    }

    /// <summary>The first one is played by itself when the object appears, if <see cref="PlaysAtStart"/> says so.</summary>
    public List<ClipEntry> Clips { get; set; } = [];

    public bool PlaysAtStart { get; set; } = true;

    /// <summary>The clip that is playing.</summary>
    public ClipEntry? Current => IsPlaying ? _current : null;

    public bool IsPlaying => _current?.Clip is { } clip && (clip.Loops || _run.Seconds < clip.Seconds);

    public ClipEntry? Find(string name) => Clips.Find(entry => entry.Clip?.Name == name);

    /// <summary>From the beginning; false when there is no such clip.</summary>
    public bool Play(string name)
    {
        if (Find(name) is not { } entry)
            return false;
        Play(entry);
        return true;
    }

    /// <summary>The objects stay where they are.</summary>
    public void Stop() => _current = null;

    private void Play(ClipEntry entry)
    {
        _current = entry;
        _run.Start(entry.Clip, 0, 0);
    }

    protected internal override void Switched(bool on)
    {
        if (on)
        {
            _run.Rebind();
            if (_wasInactive && PlaysAtStart && Clips.Count > 0)
                Play(Clips[0]);
        }
        _wasInactive = !on && !Object.ActiveInWorld;
    }

    protected internal override void Animate()
    {
        if (Current is { } entry)
            _run.Advance(Object, Clock.FrameSeconds * entry.Speed, movesRoot: true);
    }
}
