namespace Client;

/// <summary>The role that is played here: what is known of it, its skills, and the one who walks about.</summary>
internal static class Hero
{
    private static RoleData? _data;
    private static ThingSortData? _neighbours;
    private static SkillDataCenter? _skills;

    public static RoleData Data => _data ??= new RoleData { mustShow = true };

    /// <summary>Who is near enough to be shown.</summary>
    public static ThingSortData Neighbours => _neighbours ??= new ThingSortData();

    public static SkillDataCenter Skills => _skills ??= new SkillDataCenter();

    /// <summary>Null until he stands on a map.</summary>
    public static RolePlayer? Player => Things.Find(Session.RoleId) as RolePlayer;

    /// <summary>What he gathers; 0 for nothing.</summary>
    public static long Gathered { get; set; }

    /// <summary>When he came to this map, in real seconds.</summary>
    public static double Arrived { get; set; }

    public static void Forget()
    {
        _skills?.Reset();
        _neighbours?.dispose();
        (_skills, _neighbours, _data) = (null, null, null);
        PlayerSettings.Forget();
    }
}
