using System.Globalization;

namespace Client;

/// <summary>The auto-hunt is the scripts' work; here the framework starts, stops and pauses it.</summary>
public sealed class HookControl
{
    private static readonly HookControl _instance = new();

    public static HookControl getInstance() => _instance;

    public void start(int dailytask) => Scripts.Call("c_start", dailytask);

    public void stop(bool val) => Scripts.Call("c_stop", val);

    /// <summary>Leaves the role to the player for some seconds.</summary>
    public void resetControlTime(float val) => Scripts.Call("c_resetControlTime", val);

    public void setMonsterTarget(long targetId) => Scripts.Call("c_hookSetMonsterTarget", targetId.ToString(CultureInfo.InvariantCulture));
}
