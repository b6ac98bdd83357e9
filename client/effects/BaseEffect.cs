using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// One effect in the world: loads its model, is placed, lives for a time and gives the model back for its next use.
/// <see cref="EffectManager"/> makes it, plays it and ends it.
/// </summary>
public abstract class BaseEffect
{
    private const float LongestLoadSeconds = 100;
    private const float KeepFileSeconds = 3600;
    private const float FramesPerSecond = 30;
    private const float AtOnce = -1;

    private readonly LoadedModel _model = new("Effect");
    private float endTime = AtOnce;
    private float lastSpeed = 1;

    protected BaseEffect(string eId, EffectConfigData config)
    {
        this.eId = eId;
        Config = config;
    }

    public string eId { get; }

    /// <summary>Whose effect it is.</summary>
    public IEffectOwner? player { get; private set; }

    private protected IEffectOwner? Target { get; private set; }

    private protected EffectConfigData Config { get; }

    private protected EffectClock Time { get; } = new();

    private protected SceneObject? avatar => _model.Object;

    /// <summary>Shows it, or shows it again elsewhere.</summary>
    /// <param name="pos">In map units.</param>
    /// <param name="rot">Angles in degrees, or the rotation of a line.</param>
    public void play(IEffectOwner startPlayer, IEffectOwner? targetPlayer, VecData pos, VecData? rot, VecData? scale)
    {
        player = startPlayer;
        Target = targetPlayer;
        endTime = AtOnce;
        if (!canPlayEffect())
            return;
        Time.Restart();
        endTime = LongestLoadSeconds;
        if (avatar.Exists())
            Place();
        else
            _model.Load($"/{Config.floder}/{UrlManager.fixFileSuffix(Config.path)}", Config.path, Place, () => endTime = AtOnce, keepSeconds: KeepFileSeconds, most: Config.limit_num);

        void Place()
        {
            endTime = AtOnce;
            // Its owner may have gone while it was loading.
            if (!canPlayEffect())
                return;
            Time.Restart();
            endTime = Config.time / FramesPerSecond;
            initEffectPos(startPlayer, targetPlayer, pos, rot, scale);
            updateSpeed();
        }
    }

    private protected virtual bool canPlayEffect() => true;

    private protected abstract void initEffectPos(IEffectOwner startPlayer, IEffectOwner? targetPlayer, VecData pos, VecData? rot, VecData? scale);

    /// <summary>Ten times a second.</summary>
    public virtual void onEnterFrame()
    {
    }

    /// <summary>In each fixed step.</summary>
    public virtual void onUpdateFrame()
    {
    }

    /// <summary>It has had its time, could not be shown, or has gone with what it hung on.</summary>
    public virtual bool canDispose() => endTime == AtOnce || Time.HasPassed(endTime) || IsLost;

    private protected bool IsLost => avatar is { IsDestroyed: true };

    /// <summary>It goes when this one's body goes.</summary>
    public virtual bool checkDisposeEffect(IEffectOwner s) => false;

    /// <summary>Makes ready for another <see cref="play"/>; without one it ends.</summary>
    public virtual void resetStatus()
    {
        endTime = AtOnce;
        if (Config.resetActive != 1 || !avatar.Exists())
            return;
        avatar.Active = false;
        avatar.Active = true;
    }

    public void updatePause(bool isPause)
    {
        Time.IsPaused = isPause;
        updateSpeed();
    }

    public void updateSpeed()
    {
        if (PlaySpeed.IsChanged)
            SetSpeed(Time.IsPaused ? 0 : PlaySpeed.Value);
    }

    private void SetSpeed(float speed)
    {
        if (speed == lastSpeed || !avatar.Exists())
            return;
        lastSpeed = speed;
        EffectUitl.updateSpeed(avatar, speed);
    }

    public virtual void disposeObject()
    {
        player = null;
        Target = null;
        // Whoever gets the model next expects it as it was.
        SetSpeed(1);
        _model.Release();
        endTime = AtOnce;
    }
}
