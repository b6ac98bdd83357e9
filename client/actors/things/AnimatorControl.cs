/*
 * Drives the "action" number on the animators of a body, its mount, its wing and its weapons.
 * SetAction is the usual way in: it remembers the action asked for, lets the scripts or ValueOf
 * turn it into a clip number, hands mount and wing theirs through Follow and sends the body's
 * through SetActionState. The last number given to each is kept, so that an unchanged one is
 * dropped unless it is forced. The owner's ride state and data are read anew at each SetAction, so
 * a change in them shows only once an action is set again.
 */
using Engine;

namespace Client;

/// <summary>
/// Plays the game's actions on a body and what belongs to it. Riding, swimming and the readiness to fight have clips of their own:
/// <see cref="SetAction"/> finds the number that the animators know.
/// </summary>
public sealed class AnimatorControl
{
    private const int UsualMountOffset = 20000;
    private const int SwimOffset = 50000;
    private const int SwimOnSharedMount = 30009;
    private const int SharedMountOffset = 40000;
    private const int FightOffset = 4000;
    /// <summary>
    /// From this number on a clip restarts in "walk", below it in "wait".
    /// </summary>
    private const int FirstWalkOfRiders = 10000;
    /// <summary>
    /// Stands both for "nothing sent yet" and for "no clip hash given".
    /// </summary>
    private const int Unknown = -1;

    private Animator? playerAnimator;
    private Animator? mountAnimator;
    private Animator? wingAnimator;
    private readonly Dictionary<int, Animator?> weaponAnimators = [];
    private ThingPlayer? _p;
    /// <summary>
    /// Below 0 the rider just stands, whether the mount stands or walks.
    /// </summary>
    private int _mountActOffset = UsualMountOffset;
    private int _mountActGu;
    /// <summary>
    /// The action as it was asked for, before any offset, so that it can be set again when a mount
    /// or a wing arrives.
    /// </summary>
    private int _curAction;

    // What they were told last.
    private int mountAction = Unknown;
    private int wingAction = Unknown;
    /// <summary>
    /// The number after offsets, not the action. The scripts are told it, too.
    /// </summary>
    private int roleAction = Unknown;
    private float _speed = 1;

    /// <summary>Of the clips of players the scripts decide.</summary>
    internal static bool AsksScripts { get; set; }

    /// <summary>Weapons have clips of their own.</summary>
    internal static bool MovesWeapons { get; set; }

    public AnimatorControl(SceneObject? body, ThingPlayer owner)
    {
        playerAnimator = GetAnimator(body);
        _p = owner;
    }

    /// <summary>
    /// Root motion is switched off because the game sets positions itself; a clip that moved its
    /// object as well would pull it off its point.
    /// </summary>
    public Animator? GetAnimator(SceneObject? go)
    {
        var animator = go.Exists() ? go.Get<Animator>() : null;
        if (animator != null)
            animator.RootMotion = false;
        return animator;
    }

    /// <summary>
    /// Sends nothing, and roleAction stays. A new body takes up the same number only when the next
    /// action is forced.
    /// </summary>
    public void SetPlayer(SceneObject? go) => playerAnimator = GetAnimator(go);

    public void SetMount(SceneObject? go)
    {
        // Forgotten before SetAction runs, otherwise Follow would take the new model for one that
        // has been told already.
        mountAction = Unknown;
        mountAnimator = GetAnimator(go);
        SetAction(_curAction, false, false, Unknown, 0);
    }

    public void SetWing(SceneObject? go)
    {
        wingAction = Unknown;
        wingAnimator = GetAnimator(go);
        SetAction(_curAction, false, false, Unknown, 0);
    }

    public void SetWeapon(int index, SceneObject? go)
    {
        // No number is sent here; the weapon joins in at the next SetActionState.
        if (AnimatorControl.MovesWeapons)
            weaponAnimators[index] = GetAnimator(go);
    }

    public void setMountActOffset(int value) => _mountActOffset = value;

    /// <summary>Above 0: the one action of all riders of this mount.</summary>
    public void setMountActGu(int value) => _mountActGu = value;

    public void removeMount()
    {
        // The offset and the shared action belong to the mount that leaves, so they go back to
        // their defaults for the next one.
        mountAnimator = null;
        _mountActOffset = UsualMountOffset;
        _mountActGu = 0;
    }

    public void removeWing() => wingAnimator = null;

    public void removeWeapon(int index) => weaponAnimators.Remove(index);

    // ---- actions

    /// <param name="action">One of <see cref="AnConst"/>, or a skill's.</param>
    /// <param name="isForce">Sends it again, too.</param>
    /// <param name="resetAct">Begins the clip anew.</param>
    /// <param name="actNameHash">The clip to go on with at a given time, or -1.</param>
    public void SetAction(int action, bool isForce, bool resetAct, int actNameHash, float actTime)
    {
        // Kept before any early return, so that SetMount and SetWing repeat the latest wish even
        // if the body's number did not change.
        _curAction = action;
        if (!SetByScripts(action, isForce, resetAct, actNameHash, actTime, out var value))
        {
            var rideState = _p?.getRideState() ?? FightConst.RIDE_STATE_NORMAL;
            value = ValueOf(action, rideState);
            // Mount and wing know standing and walking here. During a skill they go on with what
            // they were told last.
            if (action is AnConst.STAND or AnConst.WALK)
            {
                if (rideState != FightConst.RIDE_STATE_FEIPAN)
                    Follow(mountAnimator, ref mountAction, action, isForce);
                Follow(wingAnimator, ref wingAction, action, isForce);
            }
        }
        // Compares final numbers: standing that turns into standing ready to fight differs by 4000
        // and is sent, though the action is the same. An unforced repeat also drops resetAct and
        // the clip hash.
        if (value == roleAction && !isForce)
            return;
        roleAction = value;
        SetActionState(value, resetAct, actNameHash, actTime);
    }

    /// <summary>
    /// For a standing or walking action a with the usual offset: a on foot, a + 4000 when ready to
    /// fight, a + 20000 on a mount, a + 24000 for both. Skills get no fight offset.
    /// </summary>
    private int ValueOf(int action, int rideState)
    {
        var data = _p?.data;
        var rests = action is AnConst.STAND or AnConst.WALK;
        var fight = rests && data is AnData { isFightAct: true } ? FightOffset : 0;
        switch (rideState)
        {
            case FightConst.RIDE_STATE_NORMAL:
                // The readiness to fight goes before scurrying, and standing keeps its own number.
                if (fight == 0 && action == AnConst.WALK && data is MpData { isScurry: true, transId: 0 })
                    return AnConst.SCURRY;
                return action + fight;
            case FightConst.RIDE_STATE_FEIPAN:
                return rests ? AnConst.STAND : action;
            // Until the mount is loaded this case fails and the default plays the plain action;
            // SetMount then sets the action again. A missing owner counts as RIDE_STATE_NORMAL, so
            // _p is not null here.
            case FightConst.RIDE_STATE_MOUNT when _p!.isMountLoaded():
                if (rests && _mountActOffset < 0)
                    return AnConst.STAND;
                return (_mountActGu > 0 ? _mountActGu : action + _mountActOffset) + fight;
            case FightConst.RIDE_STATE_SWIM:
                // Data of another kind, or none, swims one number higher: a + 50001 instead of a +
                // 50000.
                if (data is not { kind: AnKind.USER or AnKind.PLAYER })
                    return action + SwimOffset + 1;
                return data is MpData { isInComount: true } ? SwimOnSharedMount : action + SwimOffset;
            case FightConst.RIDE_STATE_COMOUNT:
                return action + SharedMountOffset + fight;
            default:
                return action;
        }
    }

    /// <summary>The scripts may choose for players: for the body, and for what it rides and wears.</summary>
    private bool SetByScripts(int action, bool isForce, bool resetAct, int actNameHash, float actTime, out int value)
    {
        // Stays the plain action when the scripts answer without "actionState". No offset is added
        // then, because a true result skips ValueOf.
        value = action;
        if (!AnimatorControl.AsksScripts || _p?.data is not UsData)
            return false;
        using var chosen = Scripts.Ask<LuaTable>("c_LuaCheckAction", _p, action, isForce, resetAct, actNameHash, actTime, roleAction);
        if (chosen == null)
            return false;
        if (chosen.Contains("actionState"))
            value = chosen.Get<int>("actionState");
        if (chosen.Contains("mountAction"))
            Follow(mountAnimator, ref mountAction, chosen.Get<int>("mountAction"), isForce);
        if (chosen.Contains("wingAction"))
            Follow(wingAnimator, ref wingAction, chosen.Get<int>("wingAction"), isForce);
        return true;
    }

    private static void Follow(Animator? animator, ref int last, int action, bool isForce)
    {
        // A missing animator leaves the last number untouched, so the action still counts as new
        // when a model comes.
        if (!animator.Exists() || (action == last && !isForce))
            return;
        last = action;
        animator.SetInteger("action", action);
    }

    /// <summary>Sends a number to the body as it is.</summary>
    public void SetActionState(int state, bool resetAct, int actNameHash, float actTime)
    {
        // Without a body or its controller the weapons get nothing either.
        if (!playerAnimator.Exists() || playerAnimator.Controller == null)
            return;
        playerAnimator.SetInteger("action", state);
        if (actNameHash != Unknown)
            playerAnimator.Play(actNameHash, 0, actTime);
        if (weaponAnimators.Count > 0)
        {
            // Weapons under index 0 and 1 are driven; one stored under another index is not.
            for (var i = 0; i < 2; i++)
            {
                if (weaponAnimators.GetValueOrDefault(i) is { } weapon && weapon.Exists())
                    weapon.SetInteger("action", state);
            }
        }
        // Comes after the clip hash, so a reset wins if both are asked for. 4000 restarts in
        // "wait", 20000 in "walk".
        if (resetAct)
            playerAnimator.Play(state < FirstWalkOfRiders ? "wait" : "walk", 0, 0);
    }

    /// <summary>
    /// Goes past roleAction: SetAction still compares with the number that it sent itself.
    /// </summary>
    public void setPlayerAct(int actNum, string actName)
    {
        if (!playerAnimator.Exists())
            return;
        playerAnimator.SetInteger("action", actNum);
        playerAnimator.Play(actName, 0, 0);
    }

    public void ResetPlay(string actionName, float normalizedTime)
    {
        if (!playerAnimator.Exists())
            return;
        // Brings back the speed that stopAt has set to 0.
        playerAnimator.Speed = _speed;
        playerAnimator.Play(actionName, -1, normalizedTime);
    }

    public void PlayAt(int hash, int layer, float time)
    {
        if (playerAnimator.Exists())
            playerAnimator.Play(hash, layer, time);
    }

    /// <summary>Freezes the body in its walk.</summary>
    public void stopAt()
    {
        if (!playerAnimator.Exists())
            return;
        playerAnimator.SetInteger("action", AnConst.WALK);
        // _speed keeps the wanted value, from which ResetPlay restores it.
        playerAnimator.Speed = 0;
    }

    public void setAniSpeed(float speed)
    {
        if (speed == _speed)
            return;
        // Remembered even for the dead, whose clip keeps its present speed until ResetPlay.
        _speed = speed;
        if (_p?.data is { isDead: false } && playerAnimator.Exists())
            playerAnimator.Speed = speed;
    }

    // ---- where the body's clip is

    public float getMainAnimatorPlayRate() => getPlayerAnimState().Time;

    public int getMainAnimatorPlayPath() => getPlayerAnimState().Clip;

    /// <summary>The clip, and how often it has run, with a fraction.</summary>
    public (int Clip, float Time) getPlayerAnimState() => playerAnimator.Exists() ? (playerAnimator.StateHash, playerAnimator.NormalizedTime) : default;

    /// <summary>
    /// No body counts as ended, so that whoever waits for the end does not wait for ever.
    /// </summary>
    public bool iaActionEnd() => !playerAnimator.Exists() || playerAnimator.NormalizedTime >= 1;

    public void dispose()
    {
        // The body's object is not destroyed here, so it is left standing before it is let go.
        if (playerAnimator.Exists())
            playerAnimator.SetInteger("action", AnConst.STAND);
        playerAnimator = null;
        mountAnimator = null;
        wingAnimator = null;
        weaponAnimators.Clear();
        _p = null;
    }
}
