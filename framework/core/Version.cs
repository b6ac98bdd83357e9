using Engine;

namespace Client;

/// <summary>The version of this program, as reports and scripts show it.</summary>
[Scripted]
public static class Version
{
    public static long PROGRAM_VERSION = 201808230000;
    public static string SHOW_VERSION = "1.0.0.1";
    public static int SHOW_VERSION_NUM = 1001;
    public const int VERSION_TYPE = 1;
}
