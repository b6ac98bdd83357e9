/*
 * Stands for one skill; its lookup answers null, so callers must cope without one.
 */
namespace Client;

public sealed class BaseSkill
{
    public int max_step;

    [NotBuilt] public static BaseSkill? getBaseSkill(int id) => NotBuilt.Answer<BaseSkill?>(null);

    [NotBuilt] public string getActionEffect(int step) => NotBuilt.Answer("");
}
