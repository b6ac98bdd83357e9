using Engine;

namespace Client;

/// <summary>The own role's attacks, from the press of a button to the blow.</summary>
[Scripted]
public sealed class FightControl(RolePlayer player)
{
    public int curSkill;

    [Unscripted] public RolePlayer Player => player;

    /// <summary>What a caster may do while a skill holds him.</summary>
    internal static Open LeftOpenBy(BaseSkill skill) =>
        Open.Fight
        | (skill.can_move == 1 ? Open.Move : Open.Nothing)
        | (skill.can_move == 1 || skill.joyRot == 1 ? Open.Stick : Open.Nothing)
        | (skill.joyRot != 1 ? Open.Speed : Open.Nothing);

    public void useSkill(int id, long setTarget, bool isAuto, bool findWhenOutRange)
    {
    }

    public void resetStep()
    {
    }

    public void forceClearNextSkill()
    {
    }
}
