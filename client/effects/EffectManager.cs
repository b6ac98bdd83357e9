using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Plays the effects of skills, jumps, drops and whatever else the table "effect" describes. Requests wait in a queue, so that a
/// burst of hits spreads over several steps; what concerns the own role comes first. How a row is played stands in
/// EffectManager.Playing.cs.
/// </summary>
[Scripted]
public sealed partial class EffectManager
{
    private const float LongestStepSeconds = 0.1f;
    private const float CheckSeconds = 0.1f;
    private const float DelayCheckSeconds = 1;

    private static readonly EffectManager _instance = new();

    private readonly List<EffectCollectData> collectList = [];
    private readonly List<BaseEffect> showingList = [];
    private readonly List<DelayEffect> delayList = [];

    // Something of the own role has come since the last sort.
    private bool isEffectSort;

    private sealed record EffectCollectData(IEffectOwner Self, string Eid, Vector3 Place, IEffectOwner? Target, int PlayerType);

    /// <summary>An effect that appears later.</summary>
    private sealed record DelayEffect(IEffectOwner Player, string Eid, EffectConfigData Config, float Seconds, Vector3 Place, IEffectOwner? Target, bool IsMirrored)
    {
        public EffectClock Time { get; } = new();
    }

    private EffectManager()
    {
    }

    /// <summary>When the present step began, in real seconds: new effects wait when it has lasted long.</summary>
    internal static double StepStart { get; set; }

    public static EffectManager getInstance() => _instance;

    private static bool IsPaused => PlaySpeed.IsChanged && PlaySpeed.Value == 0;

    /// <summary>Asks for an effect of somebody.</summary>
    /// <param name="eid">A row of "effect".</param>
    /// <param name="posX">With posY and posZ a place in map units, which some effects use.</param>
    public void playActionEffect(IEffectOwner? self, string? eid, float posX, float posY, float posZ, IEffectOwner? target)
    {
        if (self?.data == null || string.IsNullOrEmpty(eid))
            return;
        var playerType = self.data.roleId == Session.RoleId ? 1 : target?.data?.roleId == Session.RoleId ? 2 : 3;
        isEffectSort |= playerType < 3;
        collectList.Add(new EffectCollectData(self, eid, new Vector3(posX, posY, posZ), target, playerType));
    }

    /// <summary>The work of a fixed step: moves what flies and plays what waits in the queue, at least one.</summary>
    [Unscripted]
    public void playCollectedEffect()
    {
        for (var i = 0; i < showingList.Count; i++)
            showingList[i].onUpdateFrame();
        if (isEffectSort)
            sortEffect(collectList);
        isEffectSort = false;
        while (collectList.Count > 0)
        {
            var request = collectList[0];
            collectList.RemoveAt(0);
            // Its owner may have left meanwhile.
            if (request.Self.root.Exists())
                Guard.Call(() => _playActionEffect(request.Self, request.Eid, request.Place, request.Target, isCheckSub: true), request.Eid);
            if (Clock.Real - EffectManager.StepStart > LongestStepSeconds)
                return;
        }
    }

    /// <summary>What the own role does first, then what is done to it; equals may change places.</summary>
    private static void sortEffect(List<EffectCollectData> list)
    {
        for (var i = 0; i < list.Count - 1; i++)
        {
            for (var j = i + 1; j < list.Count; j++)
            {
                if (list[j].PlayerType < list[i].PlayerType)
                    (list[i], list[j]) = (list[j], list[i]);
            }
        }
    }

    // ---- those that are shown

    private void addShowingEffect(BaseEffect effect)
    {
        effect.updatePause(IsPaused);
        showingList.Add(effect);
        FrameTimerManager.getInstance().add("onCheckEffectDispose", CheckSeconds, onCheckEffectDispose, -1);
    }

    private void onCheckEffectDispose(float deltaTime)
    {
        // Scripts may end others meanwhile.
        foreach (var effect in showingList.ToArray())
        {
            if (effect.canDispose())
                End(effect);
            else
                effect.onEnterFrame();
        }
        if (showingList.Count == 0)
            FrameTimerManager.getInstance().removeCallback(onCheckEffectDispose);
    }

    private void End(BaseEffect effect)
    {
        if (showingList.Remove(effect))
            effect.disposeObject();
    }

    // ---- those that appear later

    private void addDelayEffect(DelayEffect waiting)
    {
        waiting.Time.IsPaused = IsPaused;
        delayList.Add(waiting);
        FrameTimerManager.getInstance().add("onDelayEffect", DelayCheckSeconds, onDelayEffect, -1);
    }

    private void onDelayEffect(float deltaTime)
    {
        if (IsPaused)
            return;
        foreach (var waiting in delayList.ToArray())
        {
            if (!waiting.Time.HasPassed(waiting.Seconds) || !delayList.Remove(waiting) || !waiting.Player.root.Exists())
                continue;
            var place = waiting.Config.pos_type == AtOwner ? waiting.Player.currentShowPoint * Direction2D.MAP_RATE_MUL : waiting.Place;
            createSkillEffect(waiting.Eid, waiting.Config)
                .play(waiting.Player, waiting.Target, new VecData(place), new VecData(0, -90, waiting.IsMirrored ? 180 : 0, 1), null);
        }
        if (delayList.Count == 0)
            FrameTimerManager.getInstance().removeCallback(onDelayEffect);
    }

    // ---- all at once

    /// <summary>Follows a new <see cref="PlaySpeed.Value"/>.</summary>
    public void updateSpeedAll()
    {
        foreach (var effect in showingList)
            effect.updateSpeed();
    }

    /// <summary>Stands still while <see cref="PlaySpeed.Value"/> is 0.</summary>
    public void updatePauseAll()
    {
        foreach (var effect in showingList)
            effect.updatePause(IsPaused);
        foreach (var waiting in delayList)
            waiting.Time.IsPaused = IsPaused;
    }

    /// <summary>Drops everything.</summary>
    public void disposeEffect()
    {
        collectList.Clear();
        delayList.Clear();
        foreach (var effect in showingList.ToArray())
            End(effect);
        FrameTimerManager.getInstance().removeCallback(onDelayEffect);
        FrameTimerManager.getInstance().removeCallback(onCheckEffectDispose);
    }

    /// <summary>Ends what hangs on a body that goes.</summary>
    [Unscripted]
    public void checkDisposeEffectByPlayer(IEffectOwner s)
    {
        for (var i = showingList.Count - 1; i >= 0; i--)
        {
            if (i < showingList.Count && showingList[i].checkDisposeEffect(s))
                End(showingList[i]);
        }
    }
}
