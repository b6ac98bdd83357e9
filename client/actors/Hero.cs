namespace Client;

/// <summary>What is known of the role that is played here, and its skills. The one who walks about is <see cref="RolePlayer.Own"/>.</summary>
internal static class Hero
{
    private static RoleData? _data;
    private static ThingSortData? _neighbours;
    private static SkillDataCenter? _skills;

    public static RoleData Data => _data ??= new RoleData { mustShow = true };

    /// <summary>Who is near enough to be shown.</summary>
    public static ThingSortData Neighbours => _neighbours ??= new ThingSortData();

    public static SkillDataCenter Skills => _skills ??= new SkillDataCenter();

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
