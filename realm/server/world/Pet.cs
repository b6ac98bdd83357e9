/*
 * Keeps a companion near its master and has it strike monsters that fight him. Each step first
 * matches speed and attack to the master's, then runs the base step; decisions wait until the
 * thinking pause is over. A foe comes before following: the pet walks into reach, then strikes
 * once its skill has cooled down.
 */
using System.Numerics;
using Proto;

namespace Server;

/// <summary>Fights whoever fights its master.</summary>
public sealed class Pet : Companion
{
    private const int ThinkMilliseconds = 300;
    /// <summary>
    /// Following starts beyond Far but aims at Near, so the pet doesn't set out at each small move
    /// of its master.
    /// </summary>
    private const float Near = 250;
    private const float Far = 370;
    private const float Sight = 1200;
    private const float ShareOfAttack = 0.4f;

    private readonly Skill _skill;
    private long _nextThought;
    private long _readyAt;

    public Pet(World world, Hero master, int item, Row row) : base(world, master, item, row, CompanionKind.Pet)
    {
        _skill = world.Fights.SkillOf(row["skills"].Int(1));
        Life = MostLife = 1;
        Volume = 30;
        Speed = Pursuit;
    }

    // A little faster than its master, or it would never catch up.
    private int Pursuit => Master.Speed * 5 / 4;

    public override void Step(float seconds)
    {
        if (Speed != Pursuit)
        {
            Speed = Pursuit;
            Change(FightChange.Speed, Pace);
        }
        Attack = (int)(Master.Attack * ShareOfAttack);
        base.Step(seconds);
        if (Land.World.Now < _nextThought)
            return;
        _nextThought = Land.World.Now + ThinkMilliseconds;
        if (Foe() is { } foe)
            Fight(foe);
        else if (Ground.Distance(Place, Master.Place) > Far && Ground.Distance(Goal, Master.Place) > Near)
            WalkTo(Beside(Master.Place, Near));
    }

    private Monster? Foe() => Master.IsDead ? null : Land.Beings.OfType<Monster>()
        .Where(monster => monster is { IsDead: false } && monster.Foe == Master && Ground.Distance(monster.Place, Master.Place) < Sight)
        .MinBy(monster => Ground.Distance(monster.Place, Place));

    private void Fight(Monster foe)
    {
        var reach = _skill.Distance + Volume + foe.Volume;
        if (Ground.Distance(Place, foe.Place) > reach)
        {
            // A walk that already ends within reach goes on; a new goal is set only when the foe
            // has left the old one.
            if (Ground.Distance(Goal, foe.Place) > reach)
                WalkTo(Beside(foe.Place, reach - 20));
            return;
        }
        if (Land.World.Now < _readyAt)
            return;
        Stop();
        _readyAt = Land.World.Now + _skill.CoolMilliseconds;
        Toward = Ground.Direction(Place, foe.Place);
        Land.World.Fights.Strike(this, _skill, 1, foe, foe.Place, Master.Level);
    }

    /// <summary>
    /// A point between whom and the pet: for 250 at 1000 away the share is 0.25. The cap of 1 keeps
    /// a nearer pet from backing off, and the inner 1 prevents division by zero.
    /// </summary>
    private Vector3 Beside(Vector3 whom, float distance) =>
        Vector3.Lerp(whom, Place, Math.Min(1, distance / Math.Max(1, Ground.Distance(Place, whom))));
}
