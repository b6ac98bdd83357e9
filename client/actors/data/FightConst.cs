namespace Client;

/// <summary>Numbers of the fight that server and scripts share.</summary>
public static class FightConst
{
    // What a fight changes.
    public const int HP = 1;
    public const int MP = 2;
    public const int EXP = 3;
    public const int FIGHT_STATE = 4;
    public const int BASE_ATTACK_DIS = 5;
    public const int SPEED = 6;
    public const int PK_STATE = 7;
    public const int ANGRY = 8;
    public const int SKILLFUL = 9;
    public const int CAMP = 10;
    public const int JUMP = 11;
    public const int LEVEL = 12;

    /// <summary>Another model.</summary>
    public const int LUOMO = 13;

    // Whom a player may attack.
    public const int PK_STATE_PEASE = 0;
    public const int PK_STATE_ALL = 1;
    public const int PK_STATE_TEAM = 2;
    public const int PK_STATE_FACTION = 3;
    public const int PK_STATE_GOODEVIL = 4;
    public const int PK_STATE_CAMP = 5;

    // Bits of a character's state.
    public const int PLAYER_FIGHT_STATE = 0;
    public const int MAP_FORCE_RIDE = 1;
    public const int MAP_FORCE_JUMP = 2;
    public const int MAP_FORCE_SWIM = 3;
    public const int PLAYER_RIDE_STATE = 4;
    public const int MAP_FORCE_FLIGHT = 5;

    // How a character rides.
    public const int RIDE_STATE_NORMAL = 0;

    /// <summary>On a flying disc.</summary>
    public const int RIDE_STATE_FEIPAN = 1;
    public const int RIDE_STATE_MOUNT = 2;
    public const int RIDE_STATE_SWIM = 3;
    public const int RIDE_STATE_COMOUNT = 4;

    public const int CAN_ATTACK_KILL_VALUE = 50;
    public const int JUMP_PLANE_HEIGHT = 500;
}
