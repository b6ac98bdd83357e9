using System.Numerics;
using Engine;

namespace Client;

/// <summary>A body is there only while its thing is worth drawing: on or near the screen, near enough to the own role, and not hidden by the player's settings.</summary>
public partial class ThingPlayer
{
    private const int ScreenMargin = 75;

    private BoxCollider? boxCollider;
    private bool justShowName;

    public bool viewState { get; private set; }

    // ---- whether it is there

    /// <summary>Loads the body or lets it go, as the view has changed.</summary>
    public virtual void checkLoadRes()
    {
        var known = data!;
        if (_body.IsWanted)
        {
            if (known.mustShow)
                viewState = true;
            else if (!(isInView() || known is AnData { IsUI: true }) || checkIsShield())
                clearRes();
            return;
        }
        if (!known.mustShow && !isInView())
        {
            _body.TryAgain();
            return;
        }
        if (!known.mustShow && checkIsShield())
        {
            // No body, but a name that can be read and tapped.
            if (justShowName || known.kind is not (AnKind.USER or AnKind.PLAYER or AnKind.MONSTER))
                return;
            justShowName = true;
            initBoxCollider();
            doLoadComplete();
            return;
        }
        if (!_body.IsResting)
            loadBody();
    }

    /// <summary>Whether the thing is on or near the screen and near enough to the own role.</summary>
    [Unscripted]
    public virtual bool isInView()
    {
        if (data is MpData { comountRoleId: not 0, kind: AnKind.USER or AnKind.PLAYER } rider && Things.Find(rider.comountRoleId) is CooperateMount mount)
            return viewState = mount.viewState;
        if (data == null || WorldView.Camera is not { } camera || !camera.Exists() || !CameraControl.Instance.camState)
            return viewState;
        return viewState = IsOnScreen(camera) && ViewDistance.Reaches(this);
    }

    private bool IsOnScreen(Camera camera)
    {
        var point = camera.WorldToScreen(currentShowPoint);
        var margin = ScreenMargin + data!.viewOff;
        return point.Z >= data.viewOff_z
            && point.X >= -margin && point.X <= Screen.Width + margin
            && point.Y >= -margin && point.Y <= Screen.Height + margin;
    }

    /// <summary>The player's settings hide the thing.</summary>
    public virtual bool checkIsShield()
    {
        if (data is { } known)
            return HiddenBySettings.Has(known);
        dispose();
        return true;
    }

    /// <summary>Shows and hides what the settings have changed.</summary>
    public void hideShield()
    {
        if (checkIsShield())
            doWhileHideShield();
        else
            checkShieldState();
    }

    [Unscripted]
    public virtual void checkShieldState()
    {
    }

    [Unscripted]
    public virtual void doWhileHideShield() => clearRes();

    // ---- which one

    [Unscripted]
    public virtual string getBodyUrl()
    {
        var source = data?.srcCid ?? "";
        var folder = data is CooperateMountData mount ? mount.floder : source.Length > 0 ? PlayerHangerConfig.instance.getHangerItem(source)?.floder : null;
        return $"{(string.IsNullOrEmpty(folder) ? "/model" : folder)}/{UrlManager.fixFileSuffix(source)}";
    }

    public virtual void loadBody() => _body.Load();

    /// <summary>For bodies that need no file.</summary>
    private protected void NeedsNoFile() => _body.NeedsNoFile();

    /// <summary>The next <see cref="loadBody"/> loads again, also the same file.</summary>
    public void resetBodyUrl() => _body.Forget();

    // ---- how it stands, and where taps find it

    internal void initAvatarPos()
    {
        if (!avatar.Exists())
            return;
        avatar.LocalPosition = Vector3.Zero;
        avatar.LocalScale = data?.scale ?? Vector3.One;
        if (data is { kind: AnKind.SCENE_EFFECT })
            return;
        avatar.LocalRotation = Quaternion.Identity;
        direction = direction;
    }

    private void initBoxCollider()
    {
        if (data is not { canBeClick: true } || boxCollider.Exists() || !root.Exists())
            return;
        boxCollider = root.GetOrAdd<BoxCollider>();
        boxCollider.Center = BodyBox.CenterOf(data.srcCid);
        boxCollider.Size = BodyBox.SizeOf(data.srcCid);
        root.Layer = LayerDefine.THINGOBJ_LAYER_INDEX;
    }

    private protected void SetTappable(bool value)
    {
        if (boxCollider.Exists())
            boxCollider.Enabled = value;
    }
}
