/*
 * Writes a script's text with the real clock's time, only while no_tips, walking and hooking are
 * all set.
 */
using System.Globalization;
using Engine;

namespace Client;

/// <summary>The scripts' breadcrumbs.</summary>
public static partial class LuaUtil
{
    public static void log(string? str)
    {
        if (GlobalVar.no_tips && GlobalVar.walking && GlobalVar.hooking)
            OutLog.Log([str ?? "", "   ", (Clock.Real).ToString(CultureInfo.InvariantCulture)]);
    }
}
