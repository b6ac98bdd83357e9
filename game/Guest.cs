using Client;
using Engine;

namespace Game;

/// <summary>Leads somebody from the login into the world without a hand, so that a check needs no player.</summary>
/// <param name="isAlone">Nobody sits there who could see what is wrong.</param>
internal sealed class Guest(string name, bool isAlone)
{
    // A slow machine that draws without a graphics card takes one of them.
    private const int MostMinutes = 3;

    private bool _isOnHisWay;

    /// <summary>Asked after each frame; begins as soon as there is a login.</summary>
    /// <exception cref="IOException">He is alone, and the server does not let him in.</exception>
    public bool IsInWorld()
    {
        if (!_isOnHisWay && WindowMananger.getInstance().isWindowShowing("Lua_StartWindow"))
        {
            _isOnHisWay = true;
            Scripts.Call("playAtOnce", name);
        }
        if (RolePlayer.Own?.avatar != null)
            return true;
        return isAlone && Clock.Real > MostMinutes * 60 ? throw new IOException($"{name} has not come into the world within {MostMinutes} minutes.") : false;
    }
}
