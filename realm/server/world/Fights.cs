using System.Numerics;
using Proto;

namespace Server;

/// <summary>
/// Blows, and what becomes of them. A hero's client begins its move before it asks; here is decided whether the skill was ready, who was
/// near enough, and whom it hits. The attack is told at once, the harm when the blow lands.
/// </summary>
public sealed class Fights
{
    /// <summary>So long after the last blow a fight is over.</summary>
    public const int CalmMilliseconds = 5000;

    private const int MilliSecondsBetweenBlows = 300;

    // Messages of a line that holds some back and then hurries may come closer together than they left.
    private const int Hurry = 100;

    // Who answers late on purpose gains no more.
    private const int MostTravelled = 250;

    // What hero and foe may have walked while the message travelled.
    private const int ReachSlack = 150;
    private const int RushSpeed = 1000;
    private const int RushPatience = 1000;
    private const int FullAnger = 100;
    private const int AngerOfBlow = 4;
    private const int RecoverMilliseconds = 2000;

    // Of the one who is hit: it lets half of the harm through, twice as much a third.
    private const float HalvingDefence = 25;

    // A client is never so far ahead of what its server knows.
    private const float Elsewhere = 1000;

    private readonly World _world;
    private readonly Dictionary<int, Skill> _skills;
    private readonly int _commonCool;

    public Fights(World world)
    {
        _world = world;
        _skills = Skill.All(world.Files);
        _commonCool = world.Files.Table("common")["skill_common_cd"].Int("value");
        world.On<Proto10400201>(AttackByHero);
        world.On<Proto10400117>(Rush);
        Recover();
    }

    /// <summary>One that no table has does nothing: a slip in the row of a monster costs that monster its skill, and nobody his game.</summary>
    public Skill SkillOf(int id)
    {
        if (!_skills.TryGetValue(id, out var skill))
        {
            Console.Error.WriteLine($"No table has a skill {id}.");
            _skills[id] = skill = new Skill(id, Row.Empty);
        }
        return skill;
    }

    // ---- heroes

    private void AttackByHero(Hero hero, Proto10400201 wish)
    {
        hero.Arrive(wish.cur_coord);
        var target = hero.Land.Beings.OfType<Fighter>().FirstOrDefault(being => being.Id == wish.target_id);
        // He may have struck on the last map, and not have heard yet that he is on this one.
        var isHere = wish.cur_coord == null || Ground.Distance(hero.Place, Ground.PlaceOf(wish.cur_coord)) < Elsewhere;
        if (!_skills.TryGetValue(wish.skill_id, out var skill) || !isHere || !IsReady(hero, skill, wish.skill_step) || !IsNear(hero, skill, target))
        {
            Refuse(hero, wish, skill?.Kind);
            return;
        }
        Riding.GetOff(hero);
        hero.TakeStance(isReadyToFight: true);
        Pay(hero, skill);
        hero.Toward = target != null && target != hero ? Ground.Direction(hero.Place, target.Place) : wish.angle * 180 / MathF.PI;
        var aim = skill.Shape == SkillShape.AroundPoint || skill.Kind == SkillKind.Jump ? Ground.Ahead(hero.Place, hero.Toward, skill.Distance) : hero.Place;
        if (skill.Kind == SkillKind.Jump)
        {
            // Before a wall he comes down earlier, and his client has found the place.
            if (wish.skill_coord is { } coord && Ground.Distance(hero.Place, Ground.PlaceOf(coord)) <= skill.Distance + ReachSlack)
                aim = Ground.PlaceOf(coord);
            if (hero.Land.Ground.At(aim) is { } landing && !Gates.Bars(hero, [landing]))
                hero.Place = landing;
        }
        Strike(hero, skill, wish.skill_step, target, aim, hero.LevelOf(skill.Id));
    }

    /// <summary>His client has begun the blow already, and learns here how things really are.</summary>
    private static void Refuse(Hero hero, Proto10400201 wish, SkillKind? kind)
    {
        hero.TellSkill(wish.skill_id);
        hero.TellStance();
        if (kind == SkillKind.Anger)
            hero.TellAnger();
        // He is in the air.
        if (kind == SkillKind.Jump)
            hero.Send(new Proto50400109 { scene_id = hero.Land.Id, coord = wish.skill_coord, error_coord = Ground.Coord(hero.Place) });
    }

    private void Pay(Hero hero, Skill skill)
    {
        hero.LastBlow = _world.Now;
        hero.RushesWith = 0;
        hero.ReadyAt[skill.Id] = _world.Now + skill.CoolMilliseconds;
        hero.SpendMagic(skill.Magic(hero.LevelOf(skill.Id)));
        if (skill.Kind == SkillKind.Career)
            hero.CareerReadyAt = _world.Now + _commonCool;
        if (skill.Kind == SkillKind.Anger)
            hero.SetAnger(0);
    }

    private bool IsReady(Hero hero, Skill skill, int step) =>
        hero.CanAttack
        && hero.LevelOf(skill.Id) > 0
        && step >= 1 && step <= skill.Steps
        && _world.Now - hero.LastBlow >= MilliSecondsBetweenBlows - Hurry
        && (hero.RushesWith == skill.Id || _world.Now >= hero.ReadyAt.GetValueOrDefault(skill.Id) - Hurry)
        && (skill.Kind != SkillKind.Career || _world.Now >= hero.CareerReadyAt - Hurry)
        && (skill.Kind != SkillKind.Anger || hero.Anger >= FullAnger)
        && hero.Magic >= skill.Magic(hero.LevelOf(skill.Id));

    private static bool IsNear(Hero hero, Skill skill, Fighter? target) => target == null
        ? !skill.NeedsTarget
        : target == hero || Ground.Distance(hero.Place, target.Place) <= skill.Distance + hero.Volume + target.Volume + ReachSlack || !skill.NeedsTarget;

    private void Rush(Hero hero, Proto10400117 wish)
    {
        hero.Arrive();
        var goal = new Vector3(wish.pixel_x, wish.pixel_y, wish.pixel_z);
        var isPossible = hero.CanMove
            && hero.RushesWith == 0
            && _skills.TryGetValue(wish.skill_id, out var skill)
            && IsReady(hero, skill, 1)
            && Ground.Distance(hero.Place, goal) <= skill.LongestRush + ReachSlack
            && hero.Land.Ground.IsStraight(hero.Place, goal)
            && !Gates.Bars(hero, [goal]);
        if (isPossible)
        {
            RestFrom(hero, _skills[wish.skill_id], (int)(1000 * Ground.Distance(hero.Place, goal) / RushSpeed) + RushPatience);
            hero.Follow([]);
            hero.Toward = Ground.Direction(hero.Place, goal);
            hero.Place = goal;
            var rush = new Proto80400225
            {
                mover_id = hero.Id,
                pixel_x = wish.pixel_x,
                pixel_y = wish.pixel_y,
                pixel_z = wish.pixel_z,
                attack_id = wish.attack_id,
                dart_type = wish.dart_type,
                rush_speed = RushSpeed,
            };
            hero.Land.Tell(hero, rush, except: hero);
        }
        else
        {
            hero.TellStance();
        }
        var place = Ground.Coord(hero.Place);
        hero.Send(new Proto50400117 { need_correct = isPossible ? 0 : 1, pixel_x = place.pixel_x, pixel_y = place.pixel_y, pixel_z = place.pixel_z });
    }

    /// <summary>A rush takes the skill's time to rest, and only the blow that ends it is free. Without one the player has rushed for nothing.</summary>
    private void RestFrom(Hero hero, Skill skill, int patience)
    {
        hero.ReadyAt[skill.Id] = _world.Now + skill.CoolMilliseconds;
        hero.RushesWith = skill.Id;
        _world.After(patience, () =>
        {
            if (hero.RushesWith != skill.Id)
                return;
            hero.RushesWith = 0;
            hero.TellSkill(skill.Id);
            hero.TellStance();
        });
    }

    // ---- everybody

    /// <summary>A heavy blow is shown on the ground first, so that there is time to go.</summary>
    public void StrikeWithWarning(Fighter attacker, Skill skill, Fighter target)
    {
        var aim = target.Place;
        if (skill.WarnMilliseconds == 0)
        {
            Strike(attacker, skill, 1, target, aim, level: 1);
            return;
        }
        attacker.Land.Tell(attacker, new Proto80400220 { fighter_id = attacker.Id, skill_id = skill.Id, skill_level = 1, skill_pixel_x = (int)aim.X, skill_pixel_y = (int)aim.Z });
        _world.After(skill.WarnMilliseconds, () =>
        {
            if (attacker.CanAttack)
                Strike(attacker, skill, 1, null, aim, level: 1);
        });
    }

    public void Strike(Fighter attacker, Skill skill, int step, Fighter? target, Vector3 aim, int level)
    {
        attacker.LastFight = _world.Now;
        var hit = Shapes.Hit(attacker, skill, target, aim);
        var attack = new Proto80400201
        {
            fighter_id = attacker.Id,
            skill_id = skill.Id,
            skill_level = level,
            skill_step = step,
            skill_coord = Ground.Coord(skill.Shape == SkillShape.AroundPoint || target == null ? aim : target.Place),
            target_id = target?.Id ?? 0,
        };
        attack.target_list.AddRange(hit.Select(static fighter => fighter.Id));
        attacker.Land.Tell(attacker, attack);
        _world.After(skill.LandsAfterMilliseconds(step) - Travelled(attacker), () =>
        {
            foreach (var fighter in hit)
            {
                if (fighter.Land == attacker.Land && !fighter.IsDead && !attacker.IsDead)
                    TakeEffect(attacker, skill, step, fighter, level);
            }
        });
    }

    /// <summary>A player sees his blow begin when he strikes, not when we hear of it.</summary>
    private static int Travelled(Fighter attacker) => Math.Min(MostTravelled, (attacker as Hero)?.Player?.WayMilliseconds ?? 0);

    private static void TakeEffect(Fighter attacker, Skill skill, int step, Fighter hit, int level)
    {
        if (skill.Heal > 0)
            hit.Hurt(attacker, -hit.MostLife * skill.Heal / 100, skill.Id, step, HitText.Cure);
        if (skill.Power(step, level) is > 0 and var power)
        {
            var chance = Random.Shared.Next(100);
            var text = chance < 4 ? HitText.Dodged : chance < 16 ? HitText.Critical : HitText.Plain;
            var harm = Math.Max(1, attacker.Attack * power / 100f * (0.9f + (0.2f * Random.Shared.NextSingle())) * HalvingDefence / (HalvingDefence + hit.Defence) * hit.Exposed);
            hit.Hurt(attacker, text == HitText.Dodged ? 0 : (long)(text == HitText.Critical ? harm * 1.6f : harm), skill.Id, step, text);
            (attacker as Hero)?.SetAnger(((Hero)attacker).Anger + AngerOfBlow);
            (hit as Hero)?.SetAnger(((Hero)hit).Anger + AngerOfBlow);
        }
        if (skill.Buff > 0 && !hit.IsDead)
            hit.Add(skill.Buff, skill.BuffMilliseconds, attacker);
    }

    // Life comes back when the fight is over, magic always.
    private void Recover() => _world.After(RecoverMilliseconds, () =>
    {
        foreach (var hero in _world.Heroes.Where(static hero => !hero.IsDead).ToList())
        {
            hero.SpendMagic(-Math.Max(1, hero.MostMagic * 4 / 100));
            if (_world.Now - hero.LastFight < CalmMilliseconds)
                continue;
            hero.TakeStance(isReadyToFight: false);
            if (hero.Life < hero.MostLife)
                hero.Hurt(hero, -Math.Max(1, hero.MostLife * 5 / 100), 0, 1, HitText.None);
        }
        Recover();
    });
}
