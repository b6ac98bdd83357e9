using Engine;

namespace Client;

public static class ShakeUtil
{
    [NotBuilt] public static void initShake() => NotBuilt.Note();

    /// <param name="gap">How far, in the engine's units.</param>
    [NotBuilt] public static void beginShake(float time, float gap, float delay) => NotBuilt.Note();

    [NotBuilt] public static void playAnimatorAction(string name) => NotBuilt.Note();

    /// <summary>The shake that a step of a skill names, if it names one.</summary>
    internal static bool Shake(BaseSkill skill, int step)
    {
        var (time, gap) = (skill.getShakeTime(step), skill.getShakeGapPos(step));
        if (time <= 0 || gap <= 0)
            return false;
        beginShake(time, gap * 0.01f, skill.getShakeDelay(step));
        return true;
    }
}
