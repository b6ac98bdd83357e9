using System.Numerics;

namespace Client;

/// <summary>The boxes in which bodies are tapped, by the names of their files; the usual one for those that the table lacks.</summary>
internal static class BodyBox
{
    public static Vector3 SizeOf(string body) => Find(body) is { hasSize: 1 } box ? box.size : AnConst.BASE_SIZE;

    public static Vector3 CenterOf(string body) => Find(body) is { hasCenter: 1 } box ? box.center : AnConst.BASE_CENTER;

    private static BodilyConfigStruct? Find(string body) => (Tables.Get("bodily") as BodilyConfigData)?.getConfig(body);
}
