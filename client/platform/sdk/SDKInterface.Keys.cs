/*
 * Handles Escape and Home in each fixed step: the press closes the top window, or else goes back
 * from a role window, or else calls Exit.
 */
using Engine;

namespace Client;

public sealed partial class SDKInterface
{
    // One press of the back key is often felt in several steps.
    private const int StepsAfterPress = 10;

    private int count;

    protected override void FixedStep()
    {
        if (count > 0)
        {
            // The press sets 1, nine steps count to 10 and the next resets to 0: ten steps ignore
            // the keys.
            count = count < StepsAfterPress ? count + 1 : 0;
            return;
        }
        if (!Input.KeyDown(Key.Escape) && !Input.KeyDown(Key.Home))
            return;
        count++;
        var windows = WindowMananger.getInstance();
        if (windows.closeTopWindow())
            return;
        if (windows.isWindowShowing("Lua_CreateRoleWindow"))
            MsgUtil.callFuncLua("CREATE_ROLE_BACK", null);
        else if (windows.isWindowShowing("Lua_SelectRoleWindow"))
            MsgUtil.callFuncLua("SELECT_ROLE_BACK", null);
        else
            Exit();
    }
}
