using System.Numerics;
using Engine;

namespace Client;

/// <summary>A blow throws the body up, where it hangs a while. Only the body moves, not its root.</summary>
internal sealed class BlowMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_FLY)
{
    public const float ShortestSeconds = 0.4f;
    private const float UpSeconds = 0.2f;
    private const float DownSeconds = 0.2f;

    private float _startTime;
    private float _endTime;

    // In the engine's units.
    private float _height;

    /// <summary>A second blow may keep the body up longer, never shorter.</summary>
    public void Start(float seconds, float height)
    {
        var now = (float)Clock.Steady;
        if (!IsRunning)
        {
            _startTime = now;
            _endTime = now;
        }
        _endTime = MathF.Max(_endTime, now + seconds);
        _height = height;
        Begin(Open.Speed);
    }

    public override void Step(float deltaTime)
    {
        var now = (float)Clock.Steady;
        if (now >= _endTime)
        {
            End();
            Land();
            Owner.OnCompleteFly();
            return;
        }
        var (risen, left) = (MathF.Max(now - _startTime, 0), _endTime - now);
        Lift(risen < UpSeconds ? risen / UpSeconds * _height
            : left < DownSeconds ? left / DownSeconds * _height
            : _height + (MathF.Sin(5 * risen) * 0.1f));
    }

    protected override void Land()
    {
        Lift(0);
        if (Owner.curAction == AnConst.FLY_ACT)
            Owner.forceUpdate(AnConst.STAND, false, -1, 0, false, -1, 0);
    }

    private void Lift(float height)
    {
        if (Owner.avatar.Exists())
            Owner.avatar.LocalPosition = new Vector3(0, height, 0);
    }
}
