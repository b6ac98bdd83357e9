/*
 * Turns a skill's shape into the list of fighters that it hits. Area shapes test the attacker's
 * foes on his land by circle, fan or line, and keep the nearest to him up to the skill's limit.
 * Other shapes, and an area around a missing target, hit just the target if it is a foe, or
 * nobody.
 */
using System.Numerics;

namespace Server;

/// <summary>Who stands where a blow lands. The client shows hits by the same shapes.</summary>
public static class Shapes
{
    /// <summary>
    /// To either side of where the attacker looks, so the fan is 90 degrees wide.
    /// </summary>
    private const float FanDegrees = 45;
    private const float LineLength = 500;
    private const float LineWidth = 100;

    /// <param name="aim">Where an area around a point lies.</param>
    public static List<Fighter> Hit(Fighter attacker, Skill skill, Fighter? target, Vector3 aim) => skill.Shape switch
    {
        SkillShape.Oneself => [attacker],
        SkillShape.AroundOneself => Foes(attacker, skill, foe => Reaches(attacker.Place, skill.Radius + attacker.Volume, foe)),
        SkillShape.AroundTarget when target != null => Foes(attacker, skill, foe => Reaches(target.Place, skill.Radius + attacker.Volume, foe)),
        SkillShape.AroundPoint => Foes(attacker, skill, foe => Reaches(aim, skill.Radius, foe)),
        SkillShape.Fan => Foes(attacker, skill, foe => Reaches(attacker.Place, skill.Radius + attacker.Volume, foe) && IsInFan(attacker, foe)),
        SkillShape.Line => Foes(attacker, skill, foe => IsInLine(attacker, foe)),
        _ => target != null && attacker.IsFoe(target) ? [target] : [],
    };

    // The nearest first, when there are more than the skill can hit.
    private static List<Fighter> Foes(Fighter attacker, Skill skill, Func<Fighter, bool> isHit) =>
        [.. attacker.Land.Beings.OfType<Fighter>()
            .Where(foe => attacker.IsFoe(foe) && isHit(foe))
            .OrderBy(foe => Ground.Distance(attacker.Place, foe.Place))
            .Take(skill.MostTargets)];

    /// <summary>
    /// The foe's own volume counts, so touching the edge of the circle is enough.
    /// </summary>
    private static bool Reaches(Vector3 centre, float radius, Fighter foe) => Ground.Distance(centre, foe.Place) <= radius + foe.Volume;

    /// <summary>
    /// Closer than 3 the direction says little, so it isn't asked. The remainder handles the turn
    /// past 360: 350 against 10 gives -20, not 340, and is a hit.
    /// </summary>
    private static bool IsInFan(Fighter attacker, Fighter foe) =>
        Ground.Distance(attacker.Place, foe.Place) < 3 || MathF.Abs(MathF.IEEERemainder(Ground.Direction(attacker.Place, foe.Place) - attacker.Toward, 360)) <= FanDegrees;

    private static bool IsInLine(Fighter attacker, Fighter foe)
    {
        var ahead = Ground.Ahead(Vector3.Zero, attacker.Toward, 1);
        // Height is left out, so a slope neither lengthens the way nor moves a foe off the line.
        var way = (foe.Place - attacker.Place) with { Y = 0 };
        var along = Vector3.Dot(way, ahead);
        return along >= -foe.Volume && along <= LineLength + foe.Volume && (way - (along * ahead)).Length() <= (LineWidth / 2) + foe.Volume;
    }
}
