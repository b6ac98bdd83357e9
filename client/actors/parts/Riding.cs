/*
 * Holds the one Mount of a MountPlayer and moves his body between the root and the mount's seat.
 * Load starts the loading, and OnLoaded hands over to the owner's updateMountState once the model
 * is there. GetOn seats him or starts a load if the right mount is missing; GetOff puts him back
 * on the root and only hides the mount. The body must be off the model before the mount is
 * disposed, which Clear sees to.
 */
using Engine;

namespace Client;

/// <summary>The own mount of somebody: it carries his body, shows only while he rides, and never takes him along when it goes.</summary>
internal sealed class Riding(MountPlayer owner)
{
    private Mount? mount;

    // Where the name stands over one who walks, sideways; taken when he first rides.
    private float? norNamePos;

    public SceneObject? Model => mount?.gameObject;

    public bool IsLoaded => mount is { isLoaded: true };

    public void Load()
    {
        Clear();
        // Beyond needing a body and an animator, nobody gets a mount of his own while he is dead
        // or isInComount is set.
        if (!owner.avatar.Exists() || !owner.root.Exists() || owner.animationControl is not { } animation
            || owner.mpData is not { mountsData: { } item, isInComount: false, isDead: false } known)
        {
            return;
        }
        mount = new Mount(item, owner.root, animation) { id = known.mount_id, ownerPlayer = owner, initCallback = OnLoaded };
        mount.init();
    }

    private void OnLoaded(int pt)
    {
        if (owner.IsOwnRole && Model is { } model)
            Utils.ChangeRendererLayer(model, ShadowMananger.shadowLayerIndex, false, false, false);
        owner.updateMountState();
        owner.checkLoadBodyComplete();
    }

    public void Clear()
    {
        // Has to run before the disposal below, since the body would otherwise still be a child of
        // the model that goes.
        if (Model is { } model && owner.avatar.Exists() && IsBelow(owner.avatar, model))
            PutBodyOnRoot();
        mount?.dispose();
        mount = null;
        owner.animationControl?.removeMount();
    }

    private static bool IsBelow(SceneObject thing, SceneObject above)
    {
        // Starts at the parent, so a thing does not count as below itself, and climbs until the
        // root of the scene has no parent.
        for (var parent = thing.Parent; parent != null; parent = parent.Parent)
        {
            if (parent == above)
                return true;
        }
        return false;
    }

    private void PutBodyOnRoot()
    {
        owner.avatar!.SetParent(owner.root, keepWorld: false);
        owner.initAvatarPos();
    }

    public void GetOff()
    {
        // The mount is kept, so that getting on again with the same mount_id needs no new load.
        if (Model is { } idle)
            idle.Active = false;
        PutBodyOnRoot();
        MoveName(norNamePos);
    }

    /// <returns>Whether he sits. A mount that has yet to load tells its rider when it has come.</returns>
    public bool GetOn(MpData known)
    {
        if (Model is { } model && mount!.id == known.mount_id)
            return SitOn(model, known);
        // A mount with the right id that is still loading is left alone; otherwise repeated calls
        // would start its load over each time.
        if (mount == null || mount.isLoaded || mount.id != known.mount_id)
        {
            PutBodyOnRoot();
            Load();
        }
        return false;
    }

    private bool SitOn(SceneObject model, MpData known)
    {
        model.Active = true;
        if (known.mountsData is not ZhanQiHanger item || item.getNormalHangPoint(known.career) is not { } bone
            || ContainerUtil.findBoneTransform(model, bone) is not { } seat)
        {
            return false;
        }
        owner.avatar!.SetParent(seat, keepWorld: false);
        owner.avatar.SetLocal(item.localposion, item.localrotion, item.localscale);
        if (known.isShowName && owner.Head is { } head)
        {
            // Taken once only, so that the offset never adds up: with 0.2 at first and an offset
            // of 0.5 the name goes to 0.7 at every mounting, not to 1.2 at the second.
            norNamePos ??= head.LocalPosition.X;
            MoveName(norNamePos + item.getNameOffset());
        }
        return true;
    }

    private void MoveName(float? x)
    {
        // Without a value he has never ridden with his name shown, and there is nothing to put
        // back.
        if (x != null && owner.Head is { } head)
            head.LocalPosition = head.LocalPosition with { X = x.Value };
    }
}
