using Engine;

namespace Client;

/// <summary>Reports how far a device has come in its first start, each point once. Those who lead the realm see by it where players are lost.</summary>
public static class CSendPoint
{
    public enum POINT_TYPE
    {
        START_GAME = 10,
        INIT_SDK = 20,
        INIT_SDK_SUCC = 25,
        CHECK_HOTFIX = 30,
        CHECK_HOTFIX_START = 31,
        CHECK_HOTFIX_SUCC = 35,
        LUA_SUCC = 40,
    }

    private static readonly HashSet<int> OnTheirWay = [];
    private static string m_deviceID = "";

    public static void SendPointData(int pStep)
    {
        if (GlobalPath.platform_macro == (int)GlobalPath.PLATFORM.PLAT_WIN)
            return;
        if (m_deviceID.Length == 0)
            m_deviceID = PhoneInfo.Instance.GetDeviceID();
        var key = $"{m_deviceID}_step_{pStep}";
        var link = GlobalPath.GetPointLink(pStep);
        if (link.Length == 0 || GameData.getInstance().Has(key) || !OnTheirWay.Add(pStep))
            return;
        var request = WebRequest.Get(link, timeoutSeconds: 15);
        request.Then(() =>
        {
            OnTheirWay.Remove(pStep);
            // A point that got lost is sent again by the next start.
            if (request.Error == null)
                GameData.getInstance().Save(key, pStep);
            request.Dispose();
        });
        DB.Log($"CSendPoint SendPointData link: {link}", 0);
    }
}
