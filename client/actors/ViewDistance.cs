namespace Client;

/// <summary>How far away bodies are still loaded, as squares in map units. 0 or less means no limit, and for monsters none at all. The map says it.</summary>
internal static class ViewDistance
{
    public static float Monsters = 2000 * 2000;
    public static float Players = 4000 * 4000;
    public static float Others = 4000 * 4000;

    /// <summary>Whether a thing is near enough to the own role.</summary>
    public static bool Reaches(ThingPlayer thing)
    {
        var kind = thing.data!.kind;
        var limit = kind switch
        {
            AnKind.MONSTER => Monsters,
            AnKind.USER or AnKind.PET or AnKind.ASSISTANT => Players,
            _ => Others,
        };
        if (limit <= 0 && kind != AnKind.MONSTER)
            return true;
        var (role, place) = (Hero.Data, thing.currentPoint);
        float dx = place.X - role.px, dz = place.Z - role.pz;
        return (dx * dx) + (dz * dz) < limit;
    }
}
