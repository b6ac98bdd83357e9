/*
 * Builds, hangs, shows and drops the weapons and put-ons of a player. Each part is made from an
 * item in mpData and started with init; its callback then hangs it on a bone and checks the body
 * again. Weapons are replaced as a whole set, put-ons one kind at a time. Nothing is loaded
 * without a body, without an animation control or while he swims. What is visible afterwards
 * depends on the ride state, the current action and the two hide flags.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Weapons in the hand or on the back, and everything that is put on.</summary>
public partial class MountPlayer
{
    /// <summary>
    /// By kind, at most one of each. A kind that is missing here makes a late callback do nothing.
    /// </summary>
    private readonly Dictionary<int, Wing> putOnDic = [];
    private readonly List<Weapon> weapons = [];
    /// <summary>
    /// In Clock.Real time.
    /// </summary>
    private double lastSpoorTime;

    /// <summary>The scripts hide footprints, and weapons.</summary>
    public bool spoorForceHide;
    /// <summary>
    /// Read by setWeaponState, so a change shows at its next call.
    /// </summary>
    public bool weaponForceHide;

    // ---- weapons

    public void initWeapons()
    {
        // Returns before anything is cleared: weapons already held stay when there is no item or
        // he swims.
        if (!avatar.Exists() || animationControl == null || getRideState() == FightConst.RIDE_STATE_SWIM || mpData is not { weaponVo: { } item } known)
            return;
        clearWeapons();
        var equipment = item as EquipVO;
        var career = known.career;
        // The points at rest decide how many weapons there are: equipment with two points gives
        // two, any other item gives one.
        List<string?> atRest = equipment != null ? [.. equipment.getNormalHangPoints(career)] : [item.getNormalHangPoint(career)];
        // May be shorter than the list at rest. With two points at rest and one for the fight, the
        // second weapon keeps its resting bone in a fight.
        List<string?> inFight = equipment != null ? [.. equipment.getFightHangPoints(career)] : [item.getFightHangPoint(career)];
        // The whole set is listed before the first init, because a callback hangs everything in
        // the list. The loop that starts them runs over a copy, since a failed callback empties
        // the list meanwhile.
        for (var i = 0; i < atRest.Count; i++)
        {
            weapons.Add(new Weapon(item, avatar, animationControl)
            {
                index = i,
                ownerPlayer = this,
                initCallback = onWeaponInit,
                normalBone = atRest[i] ?? "",
                fightBone = (i < inFight.Count ? inFight[i] : atRest[i]) ?? "",
                offsetNorPos = At(equipment?.getNormalPos, i, Vector3.Zero),
                offsetFightPos = At(equipment?.getFightPos, i, Vector3.Zero),
                offsetNorRot = At(equipment?.getNormalRot, i, default),
                offsetFightRot = At(equipment?.getFightRot, i, default),
                offsetNorSca = At(equipment?.getNormalSca, i, Vector3.One),
                offsetFightSca = At(equipment?.getFightSca, i, Vector3.One),
            });
        }
        // One that is here already calls back at once.
        foreach (var weapon in weapons.ToArray())
            weapon.init();

        // Falls back when the item is no equipment or its list is too short. Scales fall back to
        // one, as zero would make the weapon vanish.
        static T At<T>(List<T>? list, int i, T otherwise) => list != null && i < list.Count ? list[i] : otherwise;
    }

    private void onWeaponInit(int pt)
    {
        if (!avatar.Exists())
            return;
        // If hanging one weapon fails, the whole set is dropped rather than left half hung.
        var isHung = Guard.Call(() =>
        {
            // Hung first, shown or hidden last: on a mount the weapons are put in place but stay
            // out of sight.
            resetWeaponHange();
            checkLoadBodyComplete();
            setWeaponState(getRideState() != FightConst.RIDE_STATE_MOUNT);
        }, "a new weapon");
        if (!isHung)
            clearWeapons();
    }

    /// <summary>Hangs the weapons where they belong, at rest or in a fight. One without a bone stays on the body.</summary>
    public void resetWeaponHange()
    {
        if (!avatar.Exists() || mpData is not { } known)
            return;
        var fights = known.curState.getState(FightConst.PLAYER_FIGHT_STATE);
        foreach (var weapon in weapons)
        {
            // Not loaded yet; its own callback comes back here for it.
            if (weapon.gameObject is not { } model || !model.Exists())
                continue;
            var bone = fights ? weapon.fightBone : weapon.normalBone;
            // An empty bone and one that the body lacks both end at the body itself.
            model.SetParent(string.IsNullOrEmpty(bone) ? avatar : ContainerUtil.findBoneTransform(avatar, bone) ?? avatar, keepWorld: false);
            // 2 takes the placement for the fight, 1 the one at rest. It follows the new parent
            // because the model keeps its local values, not its place in the world.
            weapon.updateConfigTrans(fights ? 2 : 1);
        }
    }

    public override void setWeaponState(bool val)
    {
        var show = val && !weaponForceHide;
        // Showing is refused on a mount, whoever asks. Hiding goes through in every state.
        if (show && getRideState() == FightConst.RIDE_STATE_MOUNT)
            return;
        foreach (var weapon in weapons)
        {
            if (weapon.gameObject.Exists())
                weapon.gameObject.Active = show;
        }
    }

    private void clearWeapons()
    {
        foreach (var weapon in weapons)
            weapon.dispose();
        weapons.Clear();
    }

    // ---- put-ons

    private IPlayerEqu? getPutOnData(int pt) => pt switch
    {
        MpData.WING => mpData?.wingData,
        MpData.FAIRY => mpData?.fairyData,
        MpData.FAQI => mpData?.faqiData,
        MpData.SPOOR => mpData?.spoorData,
        MpData.FASHIN_HEAD => mpData?.fashionHeadData,
        MpData.LONGMAI => mpData?.longmaiData,
        MpData.CLOAK => mpData?.cloakData,
        MpData.SCURRY1 => mpData?.scurry1Data,
        MpData.SCURRY2 => mpData?.scurry2Data,
        _ => null,
    };

    /// <param name="pt">A kind of put-on in <see cref="MpData"/>.</param>
    public void initPutOn(int pt)
    {
        // Comes before the checks, so a call for a kind whose item is gone from the data simply
        // takes the old part off.
        clearPutOn(pt);
        if (!avatar.Exists() || !root.Exists() || animationControl == null || getRideState() == FightConst.RIDE_STATE_SWIM || getPutOnData(pt) is not { } item)
            return;
        var part = new Wing(item, root, animationControl) { ownerPlayer = this, ptype = pt, initCallback = onPutOnInit };
        // Entered before init, which may call back at once; onPutOnInit looks the part up here.
        putOnDic[pt] = part;
        part.init();
    }

    private void onPutOnInit(int pt)
    {
        // Asked again because body, part or item may have gone between init and this callback.
        if (!avatar.Exists() || !root.Exists() || !putOnDic.TryGetValue(pt, out var part) || getPutOnData(pt) is not { } item)
            return;
        var bone = item.getNormalHangPoint(mpData!.career);
        // "base" hangs it on the root, an empty name on the body. Unlike a weapon, a put-on whose
        // bone is missing is not hung anywhere else.
        var parent = bone == "base" ? root : string.IsNullOrEmpty(bone) ? avatar : ContainerUtil.findBoneTransform(avatar, bone);
        if (parent == null)
            return;
        part.gameObject?.SetParent(parent, keepWorld: false);
        // The placement differs on a mount, so it depends on the ride state at this moment.
        part.updateConfigTrans(getRideState() == FightConst.RIDE_STATE_MOUNT);
        checkLoadBodyComplete();
        switch (pt)
        {
            case MpData.SCURRY1 or MpData.SCURRY2:
                // Set at once; otherwise the new model would show until the next action corrects
                // it.
                checkShowScurryEffect();
                break;
            case MpData.SPOOR:
                checkShowSpoor();
                break;
            case MpData.WING when IsOwnRole && part.gameObject is { } model:
                Utils.ChangeRendererLayer(model, ShadowMananger.shadowLayerIndex, false, false, false);
                break;
        }
    }

    public void clearPutOn(int pt)
    {
        // Taken out of the dictionary first, so that a callback that still comes finds nothing.
        if (putOnDic.Remove(pt, out var part))
            part.dispose();
    }

    [Unscripted]
    public void showAllPutOn()
    {
        // Kinds count from 1 up to and including PUT_ON_NUM. Those without an item are just
        // cleared.
        for (var pt = 1; pt <= MpData.PUT_ON_NUM; pt++)
            initPutOn(pt);
    }

    /// <param name="hideMyEffect">The own hat stays.</param>
    private void clearAllPutOn(bool hideMyEffect)
    {
        for (var pt = 1; pt <= MpData.PUT_ON_NUM; pt++)
        {
            if (!hideMyEffect || pt != MpData.FASHIN_HEAD)
                clearPutOn(pt);
        }
    }

    public override void checkShieldState()
    {
        var setting = IsOwnRole ? SettingDefine.SHIELD_MYEFFECT : SettingDefine.SHIELD_OTHER_PET;
        // A setting of 1 hides the put-ons, except on figures in the interface. Showing loads each
        // one anew, since initPutOn clears it first.
        if (PlayerSettings.Get(setting) != 1 || anData is { IsUI: true })
            showAllPutOn();
        else
            clearAllPutOn(IsOwnRole);
    }

    // ---- what shows only while he stands or walks

    public override void forceUpdate(int action, bool isForce, int playTime, int endAction, bool resetAct, int actHash, float actTime)
    {
        base.forceUpdate(action, isForce, playTime, endAction, resetAct, actHash, actTime);
        if (putOnDic.Count == 0)
            return;
        // These read the current action, so they follow the base call.
        checkShowSpoor();
        checkShowScurryEffect();
    }

    /// <summary>
    /// The put-on itself shows while he neither walks, moves nor jumps. The prints of
    /// LeaveFootprints are the counterpart, made while he moves.
    /// </summary>
    private void checkShowSpoor() => Show(
        MpData.SPOOR,
        curAction != AnConst.WALK && !ac.isDoingAction(AnConst.STATE_JUMP) && !ac.isDoingAction(AnConst.STATE_MOVE) && !spoorForceHide);

    private void checkShowScurryEffect()
    {
        // Walking shows the first and hides the second, standing the reverse; any other action
        // hides both.
        var scurries = mpData is { isScurry: true };
        Show(MpData.SCURRY1, scurries && curAction == AnConst.WALK);
        Show(MpData.SCURRY2, scurries && curAction == AnConst.STAND);
    }

    private void Show(int pt, bool value)
    {
        // One without a model is passed over; its callback runs the check again.
        if (putOnDic.TryGetValue(pt, out var part) && part.gameObject.Exists())
            part.gameObject.Active = value;
    }

    public override void frameScript(float deltaTime)
    {
        base.frameScript(deltaTime);
        if (putOnDic.ContainsKey(MpData.SPOOR))
            LeaveFootprints();
    }

    private void LeaveFootprints()
    {
        var moves = ac.isDoingAction(AnConst.STATE_MOVE) || ac.isDoingAction(AnConst.STATE_JOY_MOVE);
        var now = Clock.Real;
        // More than the set time must have passed: with 0.5 a print at 10.0 is followed by one
        // after 10.5, not at it.
        if (spoorForceHide || !moves || ac.isDoingAction(AnConst.STATE_JUMP) || now - lastSpoorTime <= CommonConfig.getSpoorTime())
            return;
        // Noted before the check for hidden roles, so these wait out the time as well.
        lastSpoorTime = now;
        if (!HiddenThings.Has(data!.roleId))
            EffectManager.getInstance().playActionEffect(this, $"{mpData!.spoorId}", 0, -1, 0, this);
    }
}
