/*
 * Turns the "drops" rows of a monster's kind into things for heroes, in two ways. Leave lays them
 * on the map as beings of their own, which PickUp moves into a bag or Vanish takes away when their
 * time is up. Gather puts them straight into the bag, but needs two wishes for the same plant: the
 * first notes plant and time in the hero's Gathers, the second collects.
 */
using Proto;

namespace Server;

/// <summary>What monsters leave and heroes pick up, and what grows or stands there to be gathered.</summary>
public sealed class Drops
{
    private const int ThingDrop = 2;
    private const int MoneyDrop = 5;
    private const int LieMilliseconds = 60_000;
    private const int ProtectedSeconds = 15;
    private const float Reach = 500;
    private const int IsGathering = 1;

    // The second wish may travel faster than the first one.
    private const int Hurry = 200;

    // What the client's table "error" says for it.
    private const int BagFull = 1302;

    private readonly World _world;

    public Drops(World world)
    {
        _world = world;
        world.On<Proto10400002>(PickUp);
        world.On<Proto10400010>(Gather);
    }

    public void Leave(Monster monster, Hero finder)
    {
        foreach (var drop in LeftBy(monster))
        {
            var place = monster.Land.Ground.Around(monster.Place, 80) ?? monster.Place;
            var lying = new Drop(_world, drop.Int("item"), drop.Int("amount", 1), finder);
            monster.Land.Add(lying, place);
            _world.After(LieMilliseconds, () => Vanish(lying));
        }
    }

    /// <summary>
    /// Each row is rolled by itself, so several may fall, or none. The roll is 0 to 99: a chance of
    /// 30 wins with 0 to 29, 100 always, 0 never. It is rolled anew whenever the result is walked
    /// through, so walk through it once.
    /// </summary>
    private static IEnumerable<Row> LeftBy(Monster monster) => monster.Kind["drops"].Items.Where(static drop => Random.Shared.Next(100) < drop.Int("chance"));

    private static void Vanish(Drop drop)
    {
        // The timer runs even if somebody has picked the thing up meanwhile.
        if (drop.Land.Beings.Contains(drop))
            drop.Land.Remove(drop);
    }

    private void PickUp(Hero hero, Proto10400002 wish)
    {
        if (hero.IsDead || hero.Land.Beings.FirstOrDefault(being => being.Id == wish.drop_id) is not Drop drop
            || Ground.Distance(hero.Goal, drop.Place) > Reach || (drop.Finder != hero && _world.Now < drop.FreeAt))
        {
            return;
        }
        // Asked before anything is removed: with a full bag the thing stays on the ground.
        if (!hero.Bag.HasRoomFor(drop.Item))
        {
            hero.Send(new Proto50400002 { drop_id = drop.Id }, BagFull);
            return;
        }
        // Off the map first, so that a second wish for the same id finds nothing.
        drop.Land.Remove(drop);
        hero.Send(new Proto50400002 { drop_id = drop.Id });
        hero.Bag.Add(drop.Item, drop.Amount);
    }

    /// <summary>The client asks when it begins and when the time is up; only then there is something to take.</summary>
    private void Gather(Hero hero, Proto10400010 wish)
    {
        if (hero.IsDead || hero.Land.Beings.FirstOrDefault(being => being.Id == wish.id) is not Monster { IsGathered: true, IsDead: false } plant
            || Ground.Distance(hero.Goal, plant.Place) > Reach)
        {
            return;
        }
        // Another plant than the one noted starts the wait from the beginning.
        if (hero.Gathers.What != plant)
        {
            hero.Gathers = (plant, _world.Now);
            hero.Land.Tell(hero, new Proto80400320 { role_id = hero.Id, state = IsGathering, gather_good_id = plant.Id });
            return;
        }
        // A line that held the first wish back brings both together.
        if (hero.Gathers.Since + plant.Kind.Int("collect_time") - Hurry - _world.Now is > 0 and var left)
        {
            // Begun at 10000 with a collect_time of 3000, a second wish at 12500 has 300 left and
            // is tried again at 12800, with all checks repeated.
            _world.After((int)left, () =>
            {
                // If he has finished or turned to another plant, Gather would take this late wish
                // for a first one and start over.
                if (hero.Gathers.What == plant)
                    Gather(hero, wish);
            });
            return;
        }
        hero.Gathers = default;
        hero.Land.Tell(hero, new Proto80400320 { role_id = hero.Id, state = 0, gather_good_id = plant.Id });
        hero.Send(new Proto50400010 { id = plant.Id, gather_good_id = plant.Id });
        foreach (var drop in LeftBy(plant))
            hero.Bag.Add(drop.Int("item"), drop.Int("amount", 1));
        // Dead from here on, so the check at the top turns away others who were gathering it too.
        plant.Life = 0;
        plant.Herd.Lose(plant, 0);
    }

    private sealed class Drop(World world, int item, int amount, Hero finder) : Being(world.NewId())
    {
        public int Item { get; } = item;

        public int Amount { get; } = amount;

        public Hero Finder { get; } = finder;

        /// <summary>
        /// For the first 15 of its 60 seconds only the finder may take it, afterwards whoever is
        /// near enough.
        /// </summary>
        public long FreeAt { get; } = world.Now + (1000 * ProtectedSeconds);

        protected override ProtoMessage LookNotice()
        {
            // The protection left is counted when the notice is made, in whole seconds rounded
            // down: 14900 milliseconds show as 14.
            var look = new Proto80400112
            {
                drop_id = Id,
                drop_type = Item == Bag.Money ? MoneyDrop : ThingDrop,
                item_id = Item,
                amount = Amount,
                pixel_x = (int)Place.X,
                pixel_y = (int)Place.Y,
                pixel_z = (int)Place.Z,
                left_protect_sec = (int)Math.Max(0, (FreeAt - world.Now) / 1000),
            };
            look.viewer_set.Add(Finder.Id);
            return look;
        }
    }
}
