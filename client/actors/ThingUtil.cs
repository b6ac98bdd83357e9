using Engine;

namespace Client;

public sealed class ThingUtil
{
    public static readonly ThingUtil instance = new();

    [NotBuilt] public ThingPlayer? getThingById(long id) => NotBuilt.Answer<ThingPlayer?>(null);

    [NotBuilt] public bool isThingExists(long id) => NotBuilt.Answer(false);

    [NotBuilt] public RolePlayer? getRole() => NotBuilt.Answer<RolePlayer?>(null);

    [NotBuilt] public void updateNameState() => NotBuilt.Note();

    [NotBuilt] public void removeAll(int type) => NotBuilt.Note();
}

[NotBuilt]
public class ThingPlayer
{
    public bool isSelected;
}

[NotBuilt]
public sealed class RolePlayer : ThingPlayer
{
    /// <summary>The skill in use while the role may move, or 0.</summary>
    public int movingSkill;
}

[NotBuilt]
public class AnimalPlayer : ThingPlayer
{
    public ActionControl actionControl { get; } = new();
}

[NotBuilt]
public class UserPlayer : AnimalPlayer;

[NotBuilt]
public sealed class ActionControl
{
    [NotBuilt]
    public void setActionState(
        int state, bool canMove, bool canFight, bool canRush, bool canJump, bool canChangeAction, bool canJoyMove, bool noMoveSpeed, float lastTime, bool canFlight) =>
        NotBuilt.Note();

    [NotBuilt] public void disableActionState(int state) => NotBuilt.Note();
}
