using Engine;

namespace Client;

/// <summary>What the body plays: an action some times, and another one after it.</summary>
public partial class ThingPlayer
{
    private const float ShortestActionSeconds = 0.4f;

    private int _curAction;
    private int _playTime;
    private int _endAction;
    private string? _endActName;
    private double actSetTime;

    public int curAction => _curAction;

    /// <summary>Plays a clip by name, some times, and another one after it.</summary>
    public void setAction(int action, string actName, int playTime, int endAction, string? endActName)
    {
        if (animationControl == null)
            return;
        SetPlay(action, playTime, endAction, endActName);
        animationControl.setPlayerAct(action, actName);
    }

    /// <param name="playTime">How often the clip runs before <paramref name="endAction"/>; -1 for ever.</param>
    public virtual void forceUpdate(int action, bool isForce, int playTime, int endAction, bool resetAct, int actHash, float actTime)
    {
        if ((_data is { isDead: true } && action != AnConst.DEATH) || animationControl == null)
            return;
        SetPlay(action, playTime, endAction, null);
        animationControl.SetAction(action, isForce, resetAct, actHash, actTime);
    }

    /// <summary>An action without an end of its own.</summary>
    internal void Act(int action, bool isForce = false) => forceUpdate(action, isForce, -1, 0, false, -1, 0);

    /// <summary>Tells the body its action once more. The clip goes on, and its end still counts.</summary>
    internal void PlayAgain(bool isForce, int clip = -1, float time = 0)
    {
        var since = actSetTime;
        forceUpdate(_curAction, isForce, _playTime, 0, false, clip, time);
        actSetTime = since;
    }

    private void SetPlay(int action, int playTime, int endAction, string? endActName)
    {
        _curAction = action;
        _playTime = playTime;
        _endAction = endAction;
        _endActName = endActName;
        actSetTime = Clock.Real;
    }

    public void forceResetPlay(string actionName, float normalizedTime) => animationControl?.ResetPlay(actionName, normalizedTime);

    public virtual void OnAttack()
    {
    }

    public virtual void OnfukongAnimation()
    {
    }

    public virtual void OnIntoAnimation()
    {
    }

    /// <summary>A clip of the body has ended.</summary>
    public virtual void OnExitAnimation()
    {
        // It may still be the end of the last one.
        if (data == null || Clock.Real - actSetTime < ShortestActionSeconds || _playTime == -1)
            return;
        _playTime--;
        if (_playTime == 0)
            actionEnd();
    }

    public virtual void actionEnd()
    {
        if (_endActName == null)
        {
            Act(_endAction);
            return;
        }
        animationControl?.setPlayerAct(_endAction, _endActName);
        _endActName = null;
    }

    public virtual void setAniSpeed(float speed)
    {
        if (speed < 0 || _data == null || speed == _data.aniSpeed)
            return;
        _data.aniSpeed = speed;
        animationControl?.setAniSpeed(speed);
    }
}
