using Engine;

namespace Client;

/// <summary>A body is there only while its thing is worth drawing: on or near the screen, near enough to the own role, and not hidden by the player's settings.</summary>
public partial class ThingPlayer
{
    private const int ScreenMargin = 75;

    private bool justShowName;

    public bool viewState { get; private set; }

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
}
