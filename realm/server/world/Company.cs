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
