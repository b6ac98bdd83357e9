using Proto;

namespace Server;

/// <summary>Somebody who lives, fights, and may die.</summary>
public abstract class Fighter(long id) : Being(id)
{
    private readonly List<Buff> _buffs = [];

    public int Level { get; set; } = 1;

    public long Life { get; set; }

    public long MostLife { get; set; }

    public int Attack { get; set; }

    public int Defence { get; set; }

    /// <summary>How far the body reaches around its place, in map units.</summary>
    public int Volume { get; set; }

    /// <summary>When the last blow was taken or given.</summary>
    public long LastFight { get; set; } = -Fights.CalmMilliseconds;

    public bool IsDead => Life <= 0;

    public bool CanMove => !IsDead && !_buffs.Exists(static buff => buff.Row.Has("noMove"));

    /// <summary>When something last took the power to move from him.</summary>
    public long HeldAt { get; private set; } = -Fights.CalmMilliseconds;

    public bool CanAttack => !IsDead && !_buffs.Exists(static buff => buff.Row.Has("noAttack"));

    public override float Pace => base.Pace * (100 - _buffs.Sum(static buff => buff.Row.Int("slow"))) / 100f;

    /// <summary>The share of a blow's harm that gets through.</summary>
    public float Exposed => (100 - _buffs.Sum(static buff => buff.Row.Int("guard"))) / 100f;

    public abstract bool IsFoe(Fighter other);

    /// <summary>Who answers for its blows.</summary>
    public virtual Fighter Leader => this;

    public override IEnumerable<ProtoMessage> Appearance()
    {
        foreach (var message in base.Appearance())
            yield return message;
        if (_buffs.Count > 0)
            yield return Buffs();
    }

    protected Proto80400203 Buffs()
    {
        var buffs = new Proto80400203 { fighter_id = Id };
        buffs.status_id_list.AddRange(_buffs.Select(static buff => buff.Id));
        buffs.status_list.AddRange(_buffs.Select(Status));
        return buffs;
    }

    /// <summary>Changes the life, and tells it with the number that rises.</summary>
    /// <param name="harm">Below 0 it heals.</param>
    public virtual void Hurt(Fighter attacker, long harm, int skill, int step, HitText text)
    {
        if (IsDead)
            return;
        Life = Math.Clamp(Life - harm, 0, MostLife);
        if (harm > 0)
            LastFight = Land.World.Now;
        Change(FightChange.Life, harm, attacker.Id, skill, Life, (int)text, step);
        if (IsDead)
        {
            Follow([]);
            // Who stands up again would otherwise still be afraid.
            foreach (var buff in _buffs)
                Land.Tell(this, new Proto80400205 { fighter_id = Id, status = buff.Id });
            _buffs.Clear();
            Die(attacker);
        }
    }

    public void Change(FightChange what, double value, long attacker = 0, int skill = 0, long first = 0, long second = 0, long third = 0) =>
        Land.Tell(this, new Proto80400202
        {
            fighter_id = Id,
            fight_info = new ProtoFightInfo { type = (int)what, value = value, attackor_id = attacker, skill_id = skill, tips1 = first, tips2 = second, tips3 = third },
        });

    protected abstract void Die(Fighter killer);

    // ---- buffs

    public void Add(int id, int milliseconds, Fighter giver)
    {
        var couldMove = CanMove;
        _buffs.RemoveAll(buff => buff.Id == id);
        var buff = new Buff(id, Land.World.Files.Table("tb_buff")[id], Land.World.Now + milliseconds, giver);
        _buffs.Add(buff);
        if (!CanMove)
            Halt();
        if (couldMove && !CanMove)
            HeldAt = Land.World.Now;
        Land.Tell(this, new Proto80400207 { fighter_id = Id, status = id, status_detial = Status(buff) });
        TellPace(buff);
    }

    public override void Step(float seconds)
    {
        base.Step(seconds);
        for (var i = _buffs.Count - 1; i >= 0; i--)
        {
            var buff = _buffs[i];
            if (Land.World.Now >= buff.NextPulse && buff.Row.Int("harm") - buff.Row.Int("cure") is not 0 and var share)
            {
                buff.NextPulse += Buff.PulseMilliseconds;
                Hurt(buff.Giver, MostLife * share / 100, 0, 1, share > 0 ? HitText.Plain : HitText.Cure);
                if (IsDead)
                    return;
            }
            if (Land.World.Now < buff.End)
                continue;
            _buffs.RemoveAt(i);
            Land.Tell(this, new Proto80400205 { fighter_id = Id, status = buff.Id });
            TellPace(buff);
        }
    }

    /// <summary>Something holds him where he is.</summary>
    protected virtual void Halt() => Follow([]);

    private void TellPace(Buff changed)
    {
        if (changed.Row.Has("slow"))
            Change(FightChange.Speed, Pace);
    }

    private ProtoStatus Status(Buff buff)
    {
        // Clients count the time that is left in "cool_tick".
        var left = (int)Math.Ceiling((buff.End - Land.World.Now) / 1000f);
        return new ProtoStatus { status = buff.Id, cool_tick = left, last_tick = left, attackor = buff.Giver.Id };
    }

    private sealed record Buff(int Id, Row Row, long End, Fighter Giver)
    {
        public const int PulseMilliseconds = 1000;

        public long NextPulse { get; set; } = Giver.Land.World.Now + PulseMilliseconds;
    }
}

/// <summary>What a notice of a fight changes, as clients count.</summary>
public enum FightChange
{
    Life = 1,
    Magic = 2,
    Stance = 4,
    Speed = 6,
    Anger = 8,
    Level = 12,
}

/// <summary>The number or word that rises from one who is hit, as clients count.</summary>
public enum HitText
{
    None = 0,
    Plain = 1,
    Critical = 2,
    Dodged = 3,
    Cure = 4,
}
