using System.Numerics;
using Engine;

namespace Client;

[NotBuilt]
public class ThingPlayer
{
    public bool isSelected;
    public float direction;

    public SceneObject? root { get; protected set; }

    public Vector3 currentPoint { get; private set; }

    [NotBuilt] public void setPosPoint(float px, float py, float pz, bool toLand) => NotBuilt.Note();
}

[NotBuilt]
public class AnimalPlayer : ThingPlayer
{
    public ActionControl ac { get; } = new();
}

[NotBuilt]
public class UserPlayer : AnimalPlayer;

[NotBuilt]
public sealed class RolePlayer : UserPlayer
{
    /// <summary>The skill in use while the role may move, or 0.</summary>
    public int movingSkill;

    public RolePlayer(SceneObject? body) => root = body;

    public RoleData? data { get; set; }

    /// <summary>Where the role goes now, in map units; zero when it can't go there.</summary>
    [NotBuilt] public Vector3 moveTo(Vector3 target, object? actionVo) => NotBuilt.Answer(Vector3.Zero);
}

[NotBuilt]
public sealed class ActionControl
{
    [NotBuilt]
    public void setActionState(
        int state, bool canMove, bool canFight, bool canRush, bool canJump, bool canChangeAction, bool canJoyMove, bool noMoveSpeed, float liftTime, bool canFlight) =>
        NotBuilt.Note();

    [NotBuilt] public void disableActionState(int state) => NotBuilt.Note();
}
