namespace Engine;

/// <summary>A clip on its way: moves the bones, blends from where they were, and calls the clip's events.</summary>
internal sealed class ClipRun
{
    // One clip is sampled at a time, so they can all use the same room.
    private static BonePose[] _poses = new BonePose[64];

    private string[] _names = [];
    private SceneObject?[] _bones = [];
    private BonePose[] _from = [];
    private float _blendSeconds;
    private float _blended;
    private bool _isFresh;
    private int _starts;

    public AnimationClip? Clip { get; private set; }

    /// <summary>Since the clip's beginning; loops don't set it back.</summary>
    public double Seconds { get; private set; }

    public void Start(AnimationClip? clip, double seconds, float blendSeconds)
    {
        Clip = clip;
        Seconds = seconds;
        _blendSeconds = blendSeconds;
        _blended = 0;
        _isFresh = true;
        _starts++;
    }

    /// <summary>Looks for the bones again: the tree below the object may have changed.</summary>
    public void Rebind() => _names = [];

    public void Advance(SceneObject root, float seconds, bool movesRoot)
    {
        if (Clip is not { } clip)
            return;
        var before = Seconds;
        Seconds += seconds;
        if (_names != clip.Bones)
            Bind(root, clip);
        if (_isFresh && _blendSeconds > 0)
            KeepPose();
        _blended += seconds;
        Move(root, clip, movesRoot);

        var isFresh = _isFresh;
        _isFresh = false;
        if (clip.Events.Length > 0)
            CallEvents(root, clip, before, Seconds, isFresh);
    }

    private void Bind(SceneObject root, AnimationClip clip)
    {
        // Clips of one character usually name the same bones.
        if (!_names.AsSpan().SequenceEqual(clip.Bones))
            _bones = [.. clip.Bones.Select(path => path.Length == 0 ? root : root.Find(path))];
        _names = clip.Bones;
        if (_poses.Length < _bones.Length)
            _poses = new BonePose[_bones.Length];
    }

    private void KeepPose()
    {
        if (_from.Length < _bones.Length)
            _from = new BonePose[_bones.Length];
        for (var i = 0; i < _bones.Length; i++)
        {
            if (_bones[i] is { } bone)
                _from[i] = new BonePose(bone);
        }
    }

    private void Move(SceneObject root, AnimationClip clip, bool movesRoot)
    {
        clip.Sample(Seconds, _poses);
        var blend = 1f;
        if (_blended < _blendSeconds)
        {
            var part = _blended / _blendSeconds;
            blend = part * part * (3 - (2 * part));
        }
        for (var i = 0; i < _bones.Length; i++)
        {
            if (_bones[i] is not { } bone)
                continue;
            ref var pose = ref _poses[i];
            if (blend < 1)
            {
                _from[i].TurnTowards(pose);
                pose = BonePose.Between(_from[i], pose, blend);
            }
            if (bone != root)
                pose.Apply(bone);
            else if (movesRoot)
                MoveRoot(root, pose);
        }
    }

    private static void MoveRoot(SceneObject root, in BonePose pose)
    {
        // A camera is placed anew in each frame by whoever steers it; the clip only shakes it.
        if (root.Get<Camera>() is { } camera)
            camera.Shake = (pose.Position, pose.Rotation);
        else
            pose.Apply(root);
    }

    /// <summary>Each event once in each run of the clip, however long the frame was.</summary>
    private void CallEvents(SceneObject root, AnimationClip clip, double from, double to, bool withFrom)
    {
        var started = _starts;
        var run = clip.Loops ? Math.Max(Math.Floor(from / clip.Seconds) - 1, 0) : 0;
        for (; run * clip.Seconds <= to; run++)
        {
            foreach (var one in clip.Events)
            {
                var at = (run * clip.Seconds) + one.Seconds;
                if (at > to)
                    break;
                if (at < from || (at == from && !withFrom))
                    continue;
                root.Send(one.Method, one.Text);
                // The method may have started another clip or taken the object away.
                if (_starts != started || root.IsDestroyed)
                    return;
            }
            if (!clip.Loops)
                return;
        }
    }
}
