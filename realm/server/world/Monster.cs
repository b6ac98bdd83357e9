using System.Numerics;
using Proto;

namespace Server;

/// <summary>
/// A monster, or something to gather. Strolls around the place of its herd; attacks who has hurt it, and some attack whoever comes near;
/// goes home when the chase leads too far.
/// </summary>
public sealed class Monster : Fighter
{
    private const float Leash = 2000;
    private const int ThinkMilliseconds = 300;
    private const int LieMilliseconds = 4000;

    // A step closer than the skill reaches, so that a foe who steps back stays in reach.
    private const float Closer = 20;

    // Bodies overlap a little in a crowd.
    private const float Room = 0.8f;

    private readonly int _kindId;
    private readonly Skill[] _skills;
    private readonly Dictionary<Skill, long> _readyAt = [];
    private bool _goesHome;
    private long _nextThought;
    private long _nextStroll;

    public Monster(World world, int kindId, Herd herd) : base(world.NewId())
    {
        _kindId = kindId;
        Kind = world.Files.Table("tb_monster")[kindId];
        Herd = herd;
        _skills = [.. Enumerable.Range(1, Kind["skills"].Length).Select(at => world.Fights.SkillOf(Kind["skills"].Int(at)))];
        Level = Kind.Int("level", 1);
        MostLife = Kind.Int("life", 1);
        Life = MostLife;
        Attack = Kind.Int("attack");
        Defence = Kind.Int("defence");
        Volume = Kind.Int("volume");
        Speed = Kind.Int("speed");
        Toward = Random.Shared.Next(360) - 180;
    }

    /// <summary>A herb or a chest, not a foe.</summary>
    public bool IsGathered => Kind.Has("monster_type");

    public Herd Herd { get; }

    /// <summary>So near it attacks by itself; 0 for never.</summary>
    public int Sight => Kind.Int("sight");

    /// <summary>Whom it attacks.</summary>
    public Fighter? Foe { get; private set; }

    /// <summary>The row of its kind.</summary>
    public Row Kind { get; }

    public override bool IsFoe(Fighter other) => other is Hero { IsDead: false };

    public override void Step(float seconds)
    {
        base.Step(seconds);
        if (IsDead || Speed == 0 || Land.World.Now < _nextThought)
            return;
        _nextThought = Land.World.Now + ThinkMilliseconds;
        if (_goesHome)
            _goesHome = IsWalking;
        else if (_skills.Length > 0 && FindFoe() is { } foe)
            Fight(foe);
        else if (!IsWalking)
            Stroll();
    }

    private void Stroll()
    {
        if (Land.World.Now < _nextStroll)
            return;
        if (_nextStroll > 0)
            WalkTo(Herd.Somewhere());
        _nextStroll = Land.World.Now + Random.Shared.Next(4000, 12_000);
    }

    private Fighter? FindFoe()
    {
        if (Foe is { IsDead: false } && Foe.Land == Land && !Land.IsSafe(Foe.Place) && Ground.Distance(Place, Herd.Centre) < Herd.Radius + Leash)
            return Foe;
        if (Foe != null)
        {
            // Nobody wears it down by running in and out.
            Foe = null;
            Life = MostLife;
            Change(FightChange.Life, 0, Id, first: Life);
            _goesHome = WalkTo(Herd.Somewhere());
            return null;
        }
        return Foe = Sight == 0 ? null : Land.Heroes.FirstOrDefault(hero => !hero.IsDead && Ground.Distance(Place, hero.Place) < Sight && !Land.IsSafe(hero.Place));
    }

    private void Fight(Fighter foe)
    {
        var distance = Ground.Distance(Place, foe.Place) - Volume - foe.Volume;
        // The last skill is the one that it always has.
        var reach = _skills[^1].Distance - Closer + Volume + foe.Volume;
        var isTooClose = Ground.Distance(Place, foe.Place) < (Volume + foe.Volume) * Room;
        var beside = CanMove && (isTooClose || IsTaken(Place)) ? PlaceAround(foe, reach) : null;
        var ready = Array.Find(_skills, skill => Land.World.Now >= _readyAt.GetValueOrDefault(skill) && distance <= skill.Distance);
        if (ready != null && CanAttack && beside == null)
        {
            Stop();
            Toward = Ground.Direction(Place, foe.Place);
            _readyAt[ready] = Land.World.Now + ready.CoolMilliseconds;
            _nextThought = Land.World.Now + ready.WarnMilliseconds + ready.HoldMilliseconds(1);
            Land.World.Fights.StrikeWithWarning(this, ready, foe);
            return;
        }
        var isNear = Ground.Distance(Goal, foe.Place) <= reach + Closer && !IsTaken(Goal);
        if (CanMove && !isNear && (beside ?? PlaceAround(foe, reach)) is { } place)
            WalkTo(place);
    }

    /// <summary>The nearest place at that distance from a foe that no other one has; null when they stand all around.</summary>
    private Vector3? PlaceAround(Fighter foe, float distance)
    {
        var own = Ground.Direction(foe.Place, Place);
        for (var turn = 0; turn <= 180; turn += 20)
        {
            foreach (var side in new[] { turn, -turn })
            {
                var place = Ground.Ahead(foe.Place, own + side, distance);
                if (!IsTaken(place) && Land.Ground.At(place) is { } ground)
                    return ground;
            }
        }
        return null;
    }

    /// <summary>Another one stands there or goes there. Of two that want the same place the elder has it.</summary>
    private bool IsTaken(Vector3 place) => Land.Beings.Any(being =>
        being is Monster { IsDead: false } other && other.Id < Id && Ground.Distance(other.Goal, place) < (Volume + other.Volume) * Room);

    /// <summary>Whoever hurts it last has its attention.</summary>
    public override void Hurt(Fighter attacker, long harm, int skill, int step, HitText text)
    {
        if (attacker != this && !_goesHome)
            Foe = attacker.Leader;
        base.Hurt(attacker, harm, skill, step, text);
    }

    protected override void Die(Fighter killer)
    {
        if (killer.Leader is Hero hero)
        {
            hero.Gain(Kind.Int("experience"));
            hero.Tasks.Killed(_kindId);
            Land.World.Drops.Leave(this, hero);
        }
        Herd.Lose(this, LieMilliseconds);
    }

    protected override ProtoMessage LookNotice() => new Proto80400111
    {
        ai_id = Id,
        ai_sort = _kindId,
        speed = (int)Pace,
        toward = (int)Toward,
        ai_blood = Life,
        max_blood = MostLife,
        scene_id = Land.Id,
        coord = Ground.Coord(Place),
        lvl = Level,
    };
}
