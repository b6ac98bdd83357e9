/*
 * Holds two global flags and one instance, created at the first getInstance.
 */
using Engine;

namespace Client;

[NotBuilt]
public sealed class DB
{
    private static DB? _instance;

    public static bool IsActive;
    public static bool IsActiveHttp;

    [NotBuilt] public static DB getInstance() => _instance ??= NotBuilt.Answer(new DB());
}
