using Client;

namespace Game;

/// <summary>Leads somebody from the login into the world without a hand, so that a check needs no player.</summary>
internal static class Guest
{
    private static bool _isOnHisWay;

    /// <summary>Asked after each frame; begins as soon as there is a login.</summary>
    public static bool IsInWorld(string name)
    {
        if (!_isOnHisWay && WindowMananger.getInstance().isWindowShowing("Lua_StartWindow"))
        {
            _isOnHisWay = true;
            LuaManager.getInstance().CallGlobal("playAtOnce", name);
        }
        return ThingUtil.instance.getRole()?.avatar != null;
    }
}
