/*
 * Keeps at most one Wing for each kind number of a MountPlayer, while the item behind a kind is
 * read afresh from the owner's mpData whenever it is needed. Load makes the part and starts its
 * loading; OnLoaded, its callback, hangs the model on a bone and places it. ShowByAction then
 * switches the parts that depend on what the owner is doing, and LeaveFootprints plays the walking
 * effect at intervals.
 */
using Engine;

namespace Client;

/// <summary>What somebody wears besides his weapons, one of each kind in <see cref="MpData"/>: wings, hat, cloak, what he leaves behind while walking.</summary>
internal sealed class PutOns(MountPlayer owner)
{
    /// <summary>
    /// Keyed by kind. A part enters before its model has loaded, so an entry does not prove that
    /// there is a model to show.
    /// </summary>
    private readonly Dictionary<int, Wing> putOnDic = [];
    private double lastSpoorTime;

    /// <summary>
    /// Gives null for a kind that is not listed, for an owner without mpData and for an empty slot;
    /// Load and OnLoaded treat the three alike.
    /// </summary>
    private IPlayerEqu? Find(int pt) => pt switch
    {
        MpData.WING => owner.mpData?.wingData,
        MpData.FAIRY => owner.mpData?.fairyData,
        MpData.FAQI => owner.mpData?.faqiData,
        MpData.SPOOR => owner.mpData?.spoorData,
        MpData.FASHIN_HEAD => owner.mpData?.fashionHeadData,
        MpData.LONGMAI => owner.mpData?.longmaiData,
        MpData.CLOAK => owner.mpData?.cloakData,
        MpData.SCURRY1 => owner.mpData?.scurry1Data,
        MpData.SCURRY2 => owner.mpData?.scurry2Data,
        _ => null,
    };

    public void LoadAll()
    {
        for (var pt = 1; pt <= MpData.PUT_ON_NUM; pt++)
            Load(pt);
    }

    public void Load(int pt)
    {
        // Clearing comes before the checks, so a kind whose item has been taken off, or whose
        // owner swims, ends up bare instead of keeping the old part.
        Clear(pt);
        if (!owner.avatar.Exists() || !owner.root.Exists() || owner.animationControl is not { } animation
            || owner.getRideState() == FightConst.RIDE_STATE_SWIM || Find(pt) is not { } item)
        {
            return;
        }
        var part = new Wing(item, owner.root, animation) { ownerPlayer = owner, ptype = pt, initCallback = OnLoaded };
        // Must be stored before init, because a model that is already here calls back at once and
        // OnLoaded looks its part up in this dictionary.
        putOnDic[pt] = part;
        part.init();
    }

    private void OnLoaded(int pt)
    {
        // The body or the item may have gone while the model was loading, so everything is checked
        // again.
        if (!owner.avatar.Exists() || !owner.root.Exists() || !putOnDic.TryGetValue(pt, out var part) || Find(pt) is not { } item)
            return;
        var bone = item.getNormalHangPoint(owner.mpData!.career);
        // "base" means the root, an empty name the body itself, and any other name a bone that is
        // searched for in the body.
        var parent = bone == "base" ? owner.root : string.IsNullOrEmpty(bone) ? owner.avatar : ContainerUtil.findBoneTransform(owner.avatar, bone);
        if (parent == null)
            return;
        part.gameObject?.SetParent(parent, keepWorld: false);
        part.updateConfigTrans(owner.getRideState() == FightConst.RIDE_STATE_MOUNT);
        owner.checkLoadBodyComplete();
        // A model that has just come must take on the visibility that fits the present action.
        ShowByAction();
        if (pt == MpData.WING && owner.IsOwnRole && part.gameObject is { } model)
            Utils.ChangeRendererLayer(model, ShadowMananger.shadowLayerIndex, false, false, false);
    }

    public void Clear(int pt)
    {
        if (putOnDic.Remove(pt, out var part))
            part.dispose();
    }

    public void ClearAll(bool keepsHat = false)
    {
        for (var pt = 1; pt <= MpData.PUT_ON_NUM; pt++)
        {
            if (!keepsHat || pt != MpData.FASHIN_HEAD)
                Clear(pt);
        }
    }

    /// <summary>Some show only while he stands, or only while he walks.</summary>
    public void ShowByAction()
    {
        if (putOnDic.Count == 0)
            return;
        var (action, ac) = (owner.curAction, owner.ac);
        var scurries = owner.mpData is { isScurry: true };
        // The spoor's own model shows only while he neither walks, jumps nor moves; on the way,
        // LeaveFootprints plays an effect instead.
        Show(MpData.SPOOR, action != AnConst.WALK && !ac.isDoingAction(AnConst.STATE_JUMP) && !ac.isDoingAction(AnConst.STATE_MOVE) && !owner.spoorForceHide);
        Show(MpData.SCURRY1, scurries && action == AnConst.WALK);
        Show(MpData.SCURRY2, scurries && action == AnConst.STAND);
    }

    private void Show(int pt, bool value)
    {
        if (putOnDic.TryGetValue(pt, out var part) && part.gameObject.Exists())
            part.gameObject.Active = value;
    }

    public void LeaveFootprints()
    {
        if (!putOnDic.ContainsKey(MpData.SPOOR) || owner.spoorForceHide)
            return;
        var moves = owner.ac.isDoingAction(AnConst.STATE_MOVE) || owner.ac.isDoingAction(AnConst.STATE_JOY_MOVE);
        var now = Clock.Real;
        // The interval has to be exceeded: if it is 0.5 and the last print was at 10.0, a call at
        // 10.5 is still refused and one at 10.6 passes.
        if (!moves || owner.ac.isDoingAction(AnConst.STATE_JUMP) || now - lastSpoorTime <= CommonConfig.getSpoorTime())
            return;
        // Stamped even when the role is hidden, so the interval runs on without an effect being
        // played.
        lastSpoorTime = now;
        if (!HiddenThings.Has(owner.data!.roleId))
            EffectManager.getInstance().playActionEffect(owner, $"{owner.mpData!.spoorId}", 0, -1, 0, owner);
    }
}
