using Engine;

namespace Client;

[NotBuilt]
public sealed class OutLog : Component
{
    [NotBuilt]
    public static void Log(IEnumerable<string> lines) => Engine.Log.Error(string.Join('\n', lines));
}
