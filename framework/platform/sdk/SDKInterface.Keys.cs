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
            count = count < StepsAfterPress ? count + 1 : 0;
    }

    /// <summary>Text fields read their keys in frames: a step may come so late that the field which the key has ended is gone.</summary>
    protected override void Frame()
    {
        if (count > 0 || !IsPressed)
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

    /// <summary>A phone has both keys for us alone. On a keyboard "Home" moves the caret, and the first "Escape" leaves the text field.</summary>
    private static bool IsPressed =>
        App.Platform == AppPlatform.Phone ? Input.KeyDown(Key.Escape) || Input.KeyDown(Key.Home) : Input.KeyDown(Key.Escape) && Input.TextField == null;
}
