using System.Numerics;
using Engine;

namespace Client;

/// <summary>Whom an attack hits, by the shape of its ground: circle, fan or strip.</summary>
public sealed partial class FightControl
{
    private const int FanDegrees = 45;
    private const int StripLength = 100;
    private const int StripWidth = 500;

    /// <summary>Kinds of things that the own attacks can hit.</summary>
    public List<int> attackTypes { get; } = [AnKind.MONSTER, AnKind.USER];

    private List<long> TargetsOf(BaseSkill skill, Vector3 start, ThingPlayer? target, Vector3 aim, bool isAuto)
    {
        var ground = new Vector2(start.X, start.Z);
        var reach = skill.radius + player.data!.volume;
        if (skill.skill_type == SkillConst.SKILL_TYPE_JUEXING)
            return [];
        switch (skill.aoeType)
        {
            case SkillConst.AT_SELF_CIRCULAR:
                return getAttacksByRange(ground, reach, skill.object_num, isAuto, attackTypes);
            case SkillConst.AT_TARGET_CIRCULAR:
                return target == null ? [] : getAttacksByRange(new Vector2(target.currentPoint.X, target.currentPoint.Z), reach, skill.object_num, isAuto, attackTypes);
            case SkillConst.AT_FAN:
                Face();
                return getAttacksByFan(ground, player.direction, reach, FanDegrees, skill.object_num, isAuto, attackTypes);
            case SkillConst.AT_LINE:
                Face();
                return getAttacksByLine(player, StripLength, StripWidth, skill.object_num, isAuto, attackTypes);
            default:
                return target == null ? [] : [target.data!.roleId];
        }

        void Face()
        {
            if (target != null)
                player.faceTarget(aim, false);
        }
    }

    /// <summary>The first things in a circle.</summary>
    /// <param name="target">Its middle, x and z.</param>
    /// <param name="maxNum">How many; one is always hit.</param>
    public List<long> getAttacksByRange(Vector2 target, float dis, int maxNum, bool isAuto, List<int> incl) =>
        Find(maxNum, isAuto, incl, (place, volume) => volume + dis >= (int)Vector2.Distance(target, place));

    /// <summary>The first things in a fan, or so near that it does not matter where they stand.</summary>
    /// <param name="dir">Its middle, in degrees.</param>
    /// <param name="angle">Degrees to each side.</param>
    public List<long> getAttacksByFan(Vector2 curPoint, float dir, int dis, float angle, int maxNum, bool isAuto, List<int> incl)
    {
        // In thousandths: whole numbers throughout, as for the places.
        var (sin, cos) = MathF.SinCos(dir * MathF.PI / 180);
        int aheadX = (int)(cos * 1000), aheadZ = (int)(sin * 1000);
        var edge = MathF.Cos(angle * MathF.PI / 180);
        return Find(maxNum, isAuto, incl, (place, volume) =>
        {
            var way = place - curPoint;
            long x = (int)way.X, z = (int)way.Y, reach = dis + volume;
            var squared = (x * x) + (z * z);
            return squared < reach * reach && (squared < 8 || ((aheadX * x) + (aheadZ * z)) / 1000 / MathF.Sqrt(squared) >= edge);
        });
    }

    /// <summary>The first things in a strip along the view, which reaches sideways, and behind as well.</summary>
    public List<long> getAttacksByLine(ThingPlayer player, int width, int height, int maxNum, bool isAuto, List<int> incl)
    {
        var (sin, cos) = MathF.SinCos(player.direction * MathF.PI / 180);
        var start = new Vector2(player.currentPoint.X, player.currentPoint.Z);
        return Find(maxNum, isAuto, incl, (place, _) =>
        {
            var way = place - start;
            var ahead = (way.X * cos) + (way.Y * sin);
            return ahead <= width && MathF.Sqrt(MathF.Max(0, way.LengthSquared() - (ahead * ahead))) <= height / 2;
        });
    }

    private static List<long> Find(int most, bool isAuto, List<int> kinds, Func<Vector2, int, bool> isHit)
    {
        var found = new List<long>();
        foreach (var id in Things.Ids.ToArray())
        {
            if (Things.Find(id) is not AnimalPlayer { data: { } data } thing || !kinds.Contains(data.kind))
                continue;
            if (!isHit(new Vector2(thing.currentPoint.X, thing.currentPoint.Z), data.volume) || !Target.MayAttack(id, isAuto))
                continue;
            found.Add(id);
            if (found.Count >= most)
                break;
        }
        return found;
    }
}
