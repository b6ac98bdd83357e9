using Engine;

namespace Client;

/// <summary>A wall that stands until the own role has cleared it.</summary>
public sealed class WallPlayer : ThingPlayer
{
    public WallPlayer(SceneObject? p) : base(p) => MsgUtil.addEventListener("WALL_CLEAR", onWallClearChange);

    public override void dispose()
    {
        base.dispose();
        MsgUtil.removeEventListener("WALL_CLEAR", onWallClearChange);
    }

    private void onWallClearChange(object? payload)
    {
        if (root.Exists() && data != null)
            root.Active = !Hero.Data.isWallClear(data.roleId);
    }
}
