/*
 * Moves the named nodes of a model, or the whole model, to a goal in phases. Once the model is
 * there, play calls initEffectPos, which notes the nodes with their home positions and begins
 * Waits; onUpdateFrame, called in each fixed step, then leads through Flies and HasArrived to
 * IsOver, upon which canDispose lets EffectManager end it. Time restarts with each phase, so the
 * durations in the row count separately. The model is used again later, so restoreObj must put its
 * nodes back before it is released or replayed.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// An effect that flies: arrows, fire balls, souls. It waits, flies to a point or after its target, and stays a moment where it has
/// arrived; at each change some of its parts appear and others go.
/// </summary>
public sealed class FollowEffect(string eId, EffectConfigData config) : SkillEffect(eId, config)
{
    private enum Flight
    {
        None,
        Waits,
        Flies,
        HasArrived,
        IsOver,
    }

    /// <summary>
    /// moveType 2 needs no constant: whatever is neither of the point types follows the target, and
    /// only 3 and 4 keep their height.
    /// </summary>
    private const int ToPoint = 1;
    private const int ToPointLevel = 3;
    private const int AfterTargetLevel = 4;

    private readonly List<(SceneObject Node, Vector3 Home)> _flying = [];
    private Flight state;
    /// <summary>
    /// In engine units, fixed at the start; the goal of a point flight, and the fallback when a
    /// followed target has lost its data.
    /// </summary>
    private Vector3 _targePos;
    private float _flownSeconds;

    private bool IsLevel => Config.moveType is ToPointLevel or AfterTargetLevel;

    /// <summary>
    /// While the model loads the base class decides, with its limit for loading. Once the phases
    /// run, Config.time no longer counts.
    /// </summary>
    public override bool canDispose() => state switch
    {
        Flight.None => base.canDispose(),
        Flight.IsOver => true,
        _ => IsLost,
    };

    private protected override void initEffectPos(IEffectOwner startPlayer, IEffectOwner? targetPlayer, VecData pos, VecData? rot, VecData? scale)
    {
        // Comes first, because a replay finds the nodes where the last flight left them, and their
        // homes are read anew below.
        restoreObj();
        base.initEffectPos(startPlayer, targetPlayer, pos, rot, scale);
        foreach (var name in Config.moveNode)
        {
            if (avatar!.Find(name) is { } node)
                _flying.Add((node, node.LocalPosition));
        }
        if (_flying.Count == 0)
            _flying.Add((avatar!, avatar!.LocalPosition));
        _targePos = (targetPlayer?.currentPoint ?? pos.Vector) * Direction2D.MAP_RATE;
        showOrHide(Config.moveHideNode, false);
        Begin(Flight.Waits);
    }

    public override void onUpdateFrame()
    {
        // Time stands still in a pause as well, so the phase goes on afterwards where it stopped.
        if (Time.IsPaused || IsLost)
            return;
        switch (state)
        {
            case Flight.Waits when Time.HasPassed(Config.moveSTime):
                showOrHide(Config.moveSHideNode, false);
                showOrHide(Config.moveSShowNode, true);
                Begin(Flight.Flies);
                break;
            // Must stand before the unguarded Flies case. The last Fly(1) puts the nodes exactly
            // on the goal.
            case Flight.Flies when Time.HasPassed(Config.moveTime):
                showOrHide(Config.moveEHideNode, false);
                showOrHide(Config.moveEShowNode, true);
                Fly(1);
                Begin(Flight.HasArrived);
                break;
            case Flight.Flies:
                // Each step covers its share of what is left, so that it is in time also after a target that runs.
                var now = Time.Seconds;
                // With 1 second in all, 0.6 flown and now 0.7, the step covers 0.1 / 0.4, a
                // quarter of the remaining way. The case above has taken finished flights, so left
                // stays above zero.
                var left = (Config.moveTime * PlaySpeed.Inverse) - _flownSeconds;
                Fly(Math.Clamp((now - _flownSeconds) / left, 0, 1));
                _flownSeconds = now;
                break;
            case Flight.HasArrived when Time.HasPassed(Config.moveERemoveTime):
                state = Flight.IsOver;
                break;
        }
    }

    private void Begin(Flight next)
    {
        state = next;
        _flownSeconds = 0;
        Time.Restart();
    }

    private void Fly(float part)
    {
        var follows = Config.moveType is not (ToPoint or ToPointLevel) && Target is { data: not null };
        var goal = follows ? Target!.currentPoint * Direction2D.MAP_RATE : _targePos;
        // goal is a copy, so the offset does not add up in _targePos from step to step.
        goal.Y += Config.moveOffsetY;
        foreach (var (node, _) in _flying)
        {
            if (!node.Exists())
                continue;
            var place = node.Position;
            // A level flight keeps each node's own height, so moveOffsetY has no effect on it.
            node.Position = Vector3.Lerp(place, IsLevel ? goal with { Y = place.Y } : goal, part);
        }
    }

    private void showOrHide(List<string> nodes, bool value)
    {
        foreach (var name in nodes)
        {
            if (avatar?.Find(name) is { } node)
                node.Active = value;
        }
    }

    private void restoreObj()
    {
        if (avatar.Exists())
        {
            showOrHide(Config.moveHideNode, true);
            showOrHide(Config.moveSHideNode, true);
            showOrHide(Config.moveEHideNode, true);
        }
        foreach (var (node, home) in _flying)
        {
            if (node.Exists())
                node.LocalPosition = home;
        }
        // Emptied so that a second call moves nothing and the next start does not list nodes
        // twice.
        _flying.Clear();
    }

    public override void resetStatus()
    {
        // Hands canDispose back to the base class, which reports the effect as finished until it
        // is played again.
        state = Flight.None;
        restoreObj();
        base.resetStatus();
    }

    public override void disposeObject()
    {
        // Must precede the base call, which releases the model for its next use.
        restoreObj();
        state = Flight.IsOver;
        base.disposeObject();
    }
}
