namespace Client;

/// <summary>How far away bodies are still loaded, as squares in map units; 0 or less means no limit. The map says it.</summary>
internal static class ViewDistance
{
    public static float Monsters = 2000 * 2000;
    public static float Players = 4000 * 4000;
    public static float Others = 4000 * 4000;
}
