using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Client;

[Scripted]
public static partial class CommonUtil
{
    public static bool isApplePlatform => App.Platform is AppPlatform.Phone or AppPlatform.Mac;

    /// <summary>Gives back what nobody uses any more, here and in the scripts.</summary>
    public static void clearMemory()
    {
        GC.Collect();
        App.ReleaseUnused();
        LuaManager.getInstance().luaGC(null);
    }

    public static void logError(string str) => Log.Error(str);

    /// <summary>The name under which a configuration file is loaded: some channels get their own.</summary>
    public static string getReplaceFileName(string str)
    {
        var index = PhpDefineData.Current.config_replace;
        return index != 0 && Tables.Get("ios_replace") is IosReplaceConfigData table ? table.getReplaceName(index, str) : str;
    }

    public static string getMD5(string sDataIn) => Utils.GetMD5HashCode(sDataIn);

    /// <summary>Percent; 80 where there is no battery to ask.</summary>
    public static float getBatteryLevel() => 80;
}

public static class EncryptUtil
{
    public static string convertToMd5(byte[] sourceStr) => Convert.ToHexStringLower(MD5.HashData(sourceStr));
}
