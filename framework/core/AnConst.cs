using System.Numerics;

namespace Client;

/// <summary>Actions of bodies, and the activities that a moving thing can be in.</summary>
public static class AnConst
{
    // Actions.
    public const int STAND = 0;
    public const int WALK = 1;
    public const int ATTACK = 2;
    public const int INJURY = 3;
    public const int DEATH = 4;
    public const int JUMP = 5;
    public const int RUSH = 6;
    public const int COLLECT = 7;
    public const int FLOATING = 8;
    public const int SCURRY = 10;
    public const int FLY_ACT = 35;

    // Bits of an ActionState: whether it is active, and what it leaves open meanwhile.
    public const int CUR = 0;
    public const int CAN_MOVE = 1;
    public const int CAN_JUMP = 2;
    public const int CAN_FIGHT = 3;
    public const int CAN_RUSH = 4;
    public const int CAN_ACTION_CHANGE = 5;
    public const int CAN_JOY_MOVE = 6;
    public const int CAN_NORMAL_MOVE_SPEED = 7;
    public const int CAN_FLIGHT = 8;

    // Activities, by their place in an ActionControl.
    public const int STATE_LEN = 17;
    public const int STATE_MOVE = 0;
    public const int STATE_JUMP = 1;
    public const int STATE_FIGHT = 2;
    public const int STATE_RUSH = 3;
    public const int STATE_JOY_MOVE = 4;
    public const int STATE_COLLECT = 5;
    public const int STATE_PRACTIVE = 6;
    public const int STATE_FLY = 7;

    // Fear, another shape, confusion.
    public const int STATE_KONGJU = 8;
    public const int STATE_BIANXING = 9;
    public const int STATE_HUNLUAN = 10;

    public const int STATE_CHANGE_MAP = 11;
    public const int STATE_FLOATING = 12;
    public const int STATE_FOLLOW = 13;
    public const int STATE_COMOUNT_MAIN = 14;
    public const int STATE_COMOUNT_PLAYER = 15;
    public const int STATE_FLIGHT = 16;

    /// <summary>Where a body can be tapped when the table "bodily" does not say.</summary>
    public static readonly Vector3 BASE_CENTER = new(0, 0.9f, 0);
    public static readonly Vector3 BASE_SIZE = new(0.8f, 1.8f, 0.8f);
}
