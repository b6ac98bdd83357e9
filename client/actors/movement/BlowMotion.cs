using System.Numerics;
using Engine;

namespace Client;

/// <summary>A blow throws the body up, where it hangs a while. Only the body moves, not its root.</summary>
internal sealed class BlowMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_FLY)
{
    public const float MIN_FLY_TIME = 0.4f;
    private const float FLY_UP_TIME = 0.2f;
    private const float FLY_DOWN_TIME = 0.2f;

    private double _flyStartTime;
    private double _flyEndTime;

    // In the engine's units.
    private float _flyHeight;

    /// <summary>A second blow may keep the body up longer, never shorter.</summary>
    public void Start(float seconds, float height)
    {
        var now = Clock.Steady;
        if (!IsRunning)
        {
            _flyStartTime = now;
            _flyEndTime = now;
        }
        _flyEndTime = Math.Max(_flyEndTime, now + seconds);
        _flyHeight = height;
        Begin(Open.Speed);
    }

    public override void Step(float deltaTime)
    {
        var now = Clock.Steady;
        if (now >= _flyEndTime)
        {
            End();
            Land();
            Owner.OnCompleteFly();
            return;
        }
        var (risen, left) = ((float)Math.Max(now - _flyStartTime, 0), (float)(_flyEndTime - now));
        Lift(risen < FLY_UP_TIME ? risen / FLY_UP_TIME * _flyHeight
            : left < FLY_DOWN_TIME ? left / FLY_DOWN_TIME * _flyHeight
            : _flyHeight + (MathF.Sin(5 * risen) * 0.1f));
    }

    protected override void Land()
    {
        Lift(0);
        if (Owner.curAction == AnConst.FLY_ACT)
            Owner.Act(AnConst.STAND);
    }

    private void Lift(float height)
    {
        if (Owner.avatar.Exists())
            Owner.avatar.LocalPosition = new Vector3(0, height, 0);
    }
}
