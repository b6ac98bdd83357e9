namespace Engine;

/// <summary>
/// A part of a scene object that does something. Override the callbacks that you need; only those are ever called.
/// Public writable properties and fields are the component's data: copies and bundles carry exactly these
/// (<see cref="NotDataAttribute"/> leaves one out), and they are set before <see cref="Created"/> runs.
/// </summary>
[Scripted]
public abstract class Component : EngineObject
{
    private bool _enabled = true;
    private bool _awake;
    private bool _on;
    private bool _started;
    private List<Routine>? _routines;

    /// <summary>The scene object that carries this component.</summary>
    [NotData]
    public SceneObject Object { get; private set; } = null!;

    [NotData]
    public override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    /// <summary>A component that is off gets no callbacks of the frame; its routines go on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (_awake)
                Update();
        }
    }

    /// <summary>Enabled, and its object is active in the world.</summary>
    public bool IsOn => _on;

    // ---- callbacks, in the order of a life

    /// <summary>At once, inside the add.</summary>
    protected internal virtual void Created()
    {
    }

    /// <summary>Each time the component begins or ceases to be on.</summary>
    protected internal virtual void Switched(bool on)
    {
    }

    /// <summary>Once, before the first step or frame in which the component is on.</summary>
    protected internal virtual void Started()
    {
    }

    /// <summary>Every <see cref="Clock.FixedSeconds"/>, sometimes several times in a frame: game rules live here.</summary>
    protected internal virtual void FixedStep()
    {
    }

    /// <summary>Between steps and frames: animators and particles move on here, and clips call their methods.</summary>
    protected internal virtual void Animate()
    {
    }

    protected internal virtual void Frame()
    {
    }

    /// <summary>After all frames and animations, before drawing: cameras follow here.</summary>
    protected internal virtual void LateFrame()
    {
    }

    /// <summary>Draws the immediate-mode debug layer.</summary>
    protected internal virtual void DebugGui()
    {
    }

    /// <summary>The object or one above it has moved to another parent.</summary>
    protected internal virtual void ParentChanged()
    {
    }

    protected internal virtual void Paused(bool paused)
    {
    }

    protected internal virtual void Focused(bool focused)
    {
    }

    protected internal virtual void Quit()
    {
    }

    protected internal virtual void Destroyed()
    {
    }

    // ---- routines and deferred calls

    /// <summary>
    /// Runs a method that waits in between (<c>yield return Wait.Seconds(1)</c>): its first piece at once, each other one in
    /// a later frame, until it ends or the component is destroyed. Scripts have nothing that they could give here.
    /// </summary>
    [Unscripted]
    public Routine Run(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (IsDestroyed)
        {
            routine.Stop();
            return routine;
        }
        (_routines ??= []).Add(routine);
        Routines.Start(routine);
        return routine;
    }

    public void StopRoutines()
    {
        if (_routines == null)
            return;
        var running = _routines.ToArray();
        _routines.Clear();
        foreach (var routine in running)
            routine.Stop();
    }

    internal void Forget(Routine routine) => _routines?.Remove(routine);

    /// <summary>Calls the method after some seconds, and again after each repeat time if one is given.</summary>
    public void CallLater(Action method, float seconds, float repeatSeconds = 0)
    {
        if (!IsDestroyed)
            DeferredCalls.Add(this, method, seconds, repeatSeconds);
    }

    public void CancelCalls(Action method) => DeferredCalls.Cancel(this, method);

    public void CancelCalls() => DeferredCalls.Cancel(this, null);

    // ---- driven by the scene object

    internal void Attach(SceneObject carrier) => Object = carrier;

    internal void Wake()
    {
        if (_awake || IsDestroyed)
            return;
        _awake = true;
        Guard.Call(this, static component => component.Created(), nameof(Created));
        Update();
    }

    /// <summary>Brings the component's state in line with its own switch and its object's.</summary>
    internal void Update()
    {
        var on = _awake && _enabled && !IsDestroyed && Object.ActiveInWorld;
        if (on == _on)
            return;
        _on = on;
        if (!on)
            FrameCalls.Remove(this);
        else if (_started)
            FrameCalls.Add(this);
        else
            FrameCalls.StartLater(this);
        if (ComponentType.Of(this).Has(Callback.Switched))
            Guard.Call(this, on, static (component, value) => component.Switched(value), nameof(Switched));
    }

    internal void Start()
    {
        if (!_on || _started)
            return;
        _started = true;
        Guard.Call(this, static component => component.Started(), nameof(Started));
        if (_on)
            FrameCalls.Add(this);
    }

    internal void TellParentChanged()
    {
        if (_awake && ComponentType.Of(this).Has(Callback.ParentChanged))
            Guard.Call(this, static component => component.ParentChanged(), nameof(ParentChanged));
    }

    protected sealed override void Release()
    {
        Update();
        StopRoutines();
        DeferredCalls.Cancel(this, null);
        if (_awake)
            Guard.Call(this, static component => component.Destroyed(), nameof(Destroyed));
        Object.Detach(this);
    }

    public override string ToString() => Object == null ? GetType().Name : $"{GetType().Name} of \"{Object.Name}\"";
}
