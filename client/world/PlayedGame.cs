/*
 * Connects the lower layers to the world by filling their hooks with delegates, and carries out
 * their requests to pause, forget or leave the game. PlugIn sets the hooks once; the delegates
 * look up the role and managers anew at each call.
 */
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Plugs the world into what lies below it, which knows of no maps and characters.</summary>
internal sealed class PlayedGame : IPlayedGame
{
    public bool IsLoading => Scene3DControl.getInstance().loadState == 1;

    /// <summary>
    /// The runtime runs this before other code of the module, so it should do no more than store
    /// objects and delegates.
    /// </summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "The parts below can't look for us.")]
    internal static void PlugIn()
    {
        Line.Game = new PlayedGame();
        ProxyManager.ForWorld = static () => [new ThingProxy(), new PlayerProxy(), new SkillProxy()];
        CamFollowBackManager.Followed = static () => RolePlayer.Own;
        TextTweenDelay.IsThere = Things.Has;
        WorldView.Turned = static () =>
        {
            Things.FaceCamera();
            TextTweenDelay.getInstance().updateFaceCam();
        };
        Session.Role = static () =>
        {
            var role = Hero.Data;
            return new RoleFacts(role.roleId, role.nickname, role.career, role.gender, role.lvl, role.fighting, role.league_name ?? "", role.camp_id, role.scene_id);
        };
    }

    public void Pause()
    {
        // Automatic control is stopped and the walk ended before the things are cleared, while the
        // own role can still be there.
        HookControl.getInstance().stop(false);
        HookControl.getInstance().resetControlTime(0);
        MsgUtil.callFunc("PLAYER_STOP_WALK");
        Things.Clear(ClearOut.Everything);
        Hero.Data.HasMissedNews = true;
        CSubPackageManager.Stop();
    }

    public void Forget()
    {
        Hero.Forget();
        TextTweenDelay.getInstance().stopAll();
    }

    /// <summary>
    /// Without a current world there is nothing to leave.
    /// </summary>
    public void Leave() => GameWorld.Current?.dispose();
}
