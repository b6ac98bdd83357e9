namespace Client;

/// <summary>What login, uploads, reports and tables need to know of the own role.</summary>
public readonly record struct RoleFacts(long Id, string Name, int Career, int Gender, int Level, int Power, string Guild, int Camp, int Map);

/// <summary>Who plays, and what keeps him busy. The world writes it; without one there is nobody.</summary>
public static class Session
{
    /// <summary>The own role's id; 0 outside the game.</summary>
    public static long RoleId { get; set; }

    public static Func<RoleFacts> Role { get; set; } = static () => default(RoleFacts) with { Name = "", Guild = "" };

    /// <summary>From the first entry into the world on.</summary>
    public static bool IsInGame { get; set; }

    /// <summary>From the wish for a map until the role stands on it.</summary>
    public static bool IsMapLoading { get; set; }

    /// <summary>The role looks for monsters and fights them by itself.</summary>
    public static bool IsHunting { get; set; }

    /// <summary>A scene plays, and nobody steers.</summary>
    public static bool IsActing { get; set; }

    /// <summary>A scene that belongs to a leap: not even a tap counts.</summary>
    public static bool IsActingLeap { get; set; }
}
