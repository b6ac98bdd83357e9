namespace Engine;

/// <summary>
/// Moves the objects below its own as the clips of a controller say. The integer "action" chooses the state:
/// <list type="bullet">
/// <item>A state is left as soon as "action" has another state's value, so that playing "wait" by name starts an attack anew.</item>
/// <item>States that hold are only left when "action" is set again, be it to the same value.</item>
/// <item>A value that no state has changes nothing.</item>
/// </list>
/// </summary>
public sealed class Animator : Component
{
    private readonly ClipRun _run = new();
    private AnimatorController? _controller;
    private AnimatorState? _state;
    private int _action;
    private bool _isActionNew;
    private bool _wasToLeave;
    private bool _wasInactive;

    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            if (_controller == value)
                return;
            _controller = value;
            Enter(value?.ForAction(_action) ?? value?.States.FirstOrDefault(), 0, 0);
        }
    }

    /// <summary>0 freezes.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether clips may also move the object that carries the animator.</summary>
    public bool RootMotion { get; set; } = true;

    /// <summary>Stands for the current state's name; 0 without a controller.</summary>
    public int StateHash => _state?.Hash ?? 0;

    /// <summary>Runs of the current clip since it began: 1 at its first end, and growing.</summary>
    public float NormalizedTime => _run.Clip == null ? 0 : (float)(_run.Seconds / _run.Clip.Seconds);

    /// <summary>Takes effect with the next animation. Controllers know only "action".</summary>
    public void SetInteger(string name, int value)
    {
        if (name != "action")
            return;
        _wasToLeave |= _controller?.ForAction(value) is { } state && state != _state;
        _action = value;
        _isActionNew = true;
    }

    public int GetInteger(string name) => name == "action" ? _action : 0;

    /// <summary>Goes to a state at once, without a blend. Unknown ones do nothing.</summary>
    /// <param name="layer">There is one layer, 0; -1 means any.</param>
    public void Play(string state, int layer = -1, float normalizedTime = 0) =>
        Play(AnimatorState.HashOf(state), layer, normalizedTime);

    public void Play(int stateHash, int layer = -1, float normalizedTime = 0)
    {
        if (layer > 0 || _controller?.WithHash(stateHash) is not { } state)
            return;
        Enter(state, normalizedTime, 0);
        _isActionNew = _wasToLeave = false;
    }

    /// <summary>Lets time pass; 0 seconds apply the current state now.</summary>
    public void Advance(float seconds)
    {
        if (_controller == null || _state == null)
            return;
        // Whoever has ended an action and begins it again within a frame does it once more; what loops just goes on.
        if ((_isActionNew || !_state.Holds) && _controller.ForAction(_action) is { } next && (next != _state || (_wasToLeave && !next.Clip.Loops)))
            Enter(next, 0, next.BlendSeconds);
        _isActionNew = _wasToLeave = false;
        _run.Advance(Object, seconds * Speed * _state.Speed, RootMotion);
    }

    private void Enter(AnimatorState? state, float normalizedTime, float blendSeconds)
    {
        _state = state;
        _run.Start(state?.Clip, normalizedTime * (state?.Clip.Seconds ?? 0), blendSeconds);
    }

    protected internal override void Switched(bool on)
    {
        if (on)
        {
            _run.Rebind();
            // An object that was away begins anew; one whose animator was off goes on.
            if (_wasInactive)
                Enter(_controller?.ForAction(_action) ?? _state, 0, 0);
        }
        _wasInactive = !on && !Object.ActiveInWorld;
    }

    protected internal override void Animate() => Advance(Clock.FrameSeconds);
}
