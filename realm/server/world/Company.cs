using System.Numerics;
using Proto;

namespace Server;

/// <summary>
/// Pets and carts. Whoever has put one on has it beside him: here is looked a few times a second who lacks one, has one too many, or has
/// left his own behind on another map.
/// </summary>
public sealed class Company
{
    private const int LookMilliseconds = 200;

    // Who is left so far behind comes by a jump.
    private const float Lost = 2500;
    private const float Beside = 150;

    private readonly World _world;
    private readonly Row _items;
    private readonly Dictionary<(Hero Master, string Place), Companion> _companions = [];

    public Company(World world)
    {
        _world = world;
        _items = world.Files.Table("item");
        Look();
    }

    private void Look()
    {
        _world.After(LookMilliseconds, Look);
        var heroes = _world.Heroes.ToHashSet();
        foreach (var (key, companion) in _companions.ToList())
        {
            if (heroes.Contains(key.Master) && key.Master.Worn.GetValueOrDefault(key.Place) == companion.Item)
                continue;
            companion.Land.Remove(companion);
            _companions.Remove(key);
        }
        foreach (var hero in heroes)
        {
            BringHome(hero);
            Join(hero, "pet", item => new Pet(_world, hero, item, _items[item]));
            Join(hero, "cart", item => new Cart(_world, hero, item, _items[item]));
        }
    }

    private void Join(Hero hero, string place, Func<int, Companion> make)
    {
        if (!hero.Worn.TryGetValue(place, out var item))
            return;
        if (!_companions.TryGetValue((hero, place), out var companion))
            _companions[(hero, place)] = companion = make(item);
        else if (companion.Land == hero.Land && Ground.Distance(companion.Place, hero.Place) < Lost)
            return;
        else
            companion.Land.Remove(companion);
        hero.Land.Add(companion, hero.Land.Ground.Around(hero.Place, Beside) ?? hero.Place);
    }

    /// <summary>A cart that was led to its map is paid for, and stays there.</summary>
    private void BringHome(Hero hero)
    {
        if (!hero.Worn.TryGetValue("cart", out var cart) || _items[cart].Int("home") != hero.Land.Id)
            return;
        hero.Worn.Remove("cart");
        hero.Send(Wardrobe.WornBy(hero));
        hero.Bag.Add(Bag.Money, _items[cart].Int("pays"));
        hero.Tasks.Led(cart);
    }
}

/// <summary>Somebody who belongs to a hero and stays with him.</summary>
public abstract class Companion(World world, Hero master, int item, Row row) : Fighter(world.NewId())
{
    public Hero Master { get; } = master;

    public int Item { get; } = item;

    protected abstract CompanionKind Kind { get; }

    // Nobody attacks it, and its blows are its master's.
    public override Fighter Leader => Master;

    public override bool IsFoe(Fighter other) => Master.IsFoe(other);

    protected override void Die(Fighter killer)
    {
    }

    protected override ProtoMessage LookNotice() => new Proto80400103
    {
        beast_id = Id,
        master_id = Master.Id,
        beast_sort = Item,
        beast_name = row.Text("name"),
        type = (int)Kind,
        toward = (int)Toward,
        beast_speed = Speed,
        location = Ground.Coord(Place),
        blood = 1,
        max_blood = 1,
        level = Master.Level,
    };
}

/// <summary>Fights whoever fights its master.</summary>
public sealed class Pet : Companion
{
    private const int ThinkMilliseconds = 300;
    private const float Near = 250;
    private const float Far = 370;
    private const float Sight = 1200;
    private const float ShareOfAttack = 0.4f;

    private readonly Skill _skill;
    private long _nextThought;
    private long _readyAt;

    public Pet(World world, Hero master, int item, Row row) : base(world, master, item, row)
    {
        _skill = world.Fights.SkillOf(row["skills"].Int(1));
        Life = MostLife = 1;
        Volume = 30;
        Speed = Pursuit;
    }

    protected override CompanionKind Kind => CompanionKind.Pet;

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

    private Vector3 Beside(Vector3 whom, float distance) =>
        Vector3.Lerp(whom, Place, Math.Min(1, distance / Math.Max(1, Ground.Distance(Place, whom))));
}

/// <summary>Clients lead it after its master by themselves; here it only keeps its place among those who are seen.</summary>
public sealed class Cart : Companion
{
    private const float Far = 370;

    public Cart(World world, Hero master, int item, Row row) : base(world, master, item, row)
    {
        Life = MostLife = 1;
        Speed = master.Speed;
    }

    protected override CompanionKind Kind => CompanionKind.Cart;

    public override void Step(float seconds)
    {
        Speed = Master.Speed;
        base.Step(seconds);
        if (Ground.Distance(Goal, Master.Place) > Far && Land.Ground.Way(Place, Master.Place) is { } way)
            Follow(way);
    }
}
