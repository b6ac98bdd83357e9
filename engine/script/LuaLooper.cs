/*
 * Setting State looks up three glue functions once; the frame callbacks then call them with the
 * clock's seconds, and a null State stops them.
 */
namespace Engine;

/// <summary>Gives the scripts their share of each frame: UpdateBeat, LateUpdateBeat and FixedUpdateBeat.</summary>
public sealed class LuaLooper : Component
{
    private LuaFunction? _update;
    private LuaFunction? _late;
    private LuaFunction? _fixed;
    private LuaState? _state;

    [NotData]
    public LuaState? State
    {
        get => _state;
        set
        {
            _state = value;
            _update = value?.GlueFunction("update");
            _late = value?.GlueFunction("late");
            _fixed = value?.GlueFunction("fixed");
        }
    }

    protected internal override void FixedStep() => Beat(_fixed, Clock.FixedSeconds);

    protected internal override void Frame()
    {
        Beat(_update, Clock.FrameSeconds, Clock.UnscaledFrameSeconds);
        // Checked after the beat, because scripts run in it and the state may be closed by now.
        if (_state is { IsClosed: false })
            _state.ReleaseForgotten();
    }

    protected internal override void LateFrame() => Beat(_late);

    private void Beat(LuaFunction? beat, params ReadOnlySpan<object?> arguments)
    {
        // IsReleased also turns true when the state closes, so later beats are skipped instead of
        // throwing in Key.
        if (beat is { IsReleased: false })
            beat.Call(arguments);
    }
}
