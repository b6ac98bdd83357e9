using Proto;

namespace Server;

/// <summary>
/// What heroes wear, and how others see it. The item's row says where it goes ("wear") and which shape it has there ("shape", or the item
/// itself). Wings, talisman, footprints, cloak, spirit and pet also have messages of their own; all else is put on out of the bag.
/// </summary>
public sealed class Wardrobe
{
    private const int Worn = 2;

    private readonly Row _items;
    private readonly Row _careers;

    public Wardrobe(World world)
    {
        _items = world.Files.Table("item");
        _careers = world.Files.Table("career");
        world.On<Proto11400101>((hero, wish) => hero.Send(wish.pack_type == Worn ? WornBy(hero) : hero.Bag.Contents()));
        world.On<Proto11400110>((hero, wish) =>
        {
            if (hero.Bag.Things.FirstOrDefault(thing => thing.Index == wish.index) is not { } thing)
                return;
            if (_items[thing.Item].Has("cure"))
                Eat(hero, thing.Item);
            else
                PutOn(hero, thing.Item);
        });
        world.On<Proto11400107>((hero, wish) =>
        {
            if (wish.pack_type == Worn)
                TakeOff(hero, hero.Worn.Values.FirstOrDefault(item => item == wish.index));
        });
        world.On<Proto11404210>((hero, wish) =>
        {
            Toggle(hero, "wing", 0, wish.wear_on != 0);
            hero.Send(new Proto51404210 { wear_on = wish.wear_on });
        });
        world.On<Proto11402505>((hero, wish) =>
        {
            Toggle(hero, "mw_shape", wish.mw_id, wish.put_on);
            hero.Send(new Proto51402505 { mw_id = wish.mw_id, put_on = wish.put_on });
        });
        world.On<Proto11403515>((hero, wish) =>
        {
            Toggle(hero, "spoor_shape", wish.spoor_id, wish.wear_on != 0);
            hero.Send(new Proto51403515 { spoor_id = wish.spoor_id, wear_on = wish.wear_on });
        });
        world.On<Proto11403715>((hero, wish) =>
        {
            Toggle(hero, "spirit", wish.fairy_id, wish.wear_on != 0);
            hero.Send(new Proto51403715 { fairy_id = wish.fairy_id, wear_on = wish.wear_on });
        });
        world.On<Proto11400909>((hero, wish) =>
        {
            Toggle(hero, "pet", wish.servant_id, !hero.Worn.ContainsKey("pet"));
            hero.Send(new Proto51400909 { is_battle = hero.Worn.ContainsKey("pet") ? 1 : 0, ser_type = wish.ser_type });
        });
        world.On<Proto11404016>((hero, wish) => Toggle(hero, "cloak", wish.cloak_id, wish.illusion_switch != 0));
    }

    /// <summary>Puts on what he has for that place (0: whatever it is), or takes it off.</summary>
    private void Toggle(Hero hero, string place, int shape, bool isOn)
    {
        if (!isOn)
            TakeOff(hero, hero.Worn.GetValueOrDefault(place));
        else if (hero.Bag.Things.FirstOrDefault(thing => _items[thing.Item].Text("wear") == place && (shape == 0 || ShapeOf(thing.Item) == shape)) is { } thing)
            PutOn(hero, thing.Item);
    }

    private void Eat(Hero hero, int item)
    {
        if (!hero.IsDead && hero.Life < hero.MostLife && hero.Bag.TryTake(item, 1))
            hero.Hurt(hero, -_items[item].Int("cure"), 0, 1, HitText.Cure);
    }

    /// <summary>It is nothing that only another career can use.</summary>
    public bool Suits(Hero hero, int item) => !_items[item].Has("career") || _items[item].Int("career") == hero.Career;

    /// <summary>Puts a gift on at once, unless he wears something else there.</summary>
    public void TryOn(Hero hero, int item)
    {
        if (!hero.Worn.ContainsKey(_items[item].Text("wear")))
            PutOn(hero, item);
    }

    private void PutOn(Hero hero, int item)
    {
        var row = _items[item];
        var place = row.Text("wear");
        if (place.Length == 0 || hero.Level < row.Int("level") || !Suits(hero, item) || hero.Bag.Amount(item) == 0)
            return;
        if (place == "mount")
            Riding.GetOff(hero);
        // First, or it would lie where the new one lay, and a second press would put it on again.
        if (hero.Worn.TryGetValue(place, out var before))
            hero.Bag.Add(before, 1, isBack: true);
        hero.Bag.TryTake(item, 1);
        hero.Worn[place] = item;
        Tell(hero);
    }

    private void TakeOff(Hero hero, int item)
    {
        if (item == 0)
            return;
        var place = hero.Worn.First(entry => entry.Value == item).Key;
        if (place == "mount")
            Riding.GetOff(hero);
        hero.Worn.Remove(place);
        hero.Bag.Add(item, 1, isBack: true);
        Tell(hero);
    }

    private void Tell(Hero hero)
    {
        hero.UpdateValues();
        hero.SendValues();
        hero.Change(FightChange.Speed, hero.Pace);
        hero.Send(WornBy(hero));
        hero.Land.Tell(hero, NewLooks(hero));
    }

    /// <summary>Each has its item's number as its index: whoever presses twice on a slow line takes nothing else off.</summary>
    public static Proto51400101 WornBy(Hero hero)
    {
        var worn = new Proto51400101 { pack_type = Worn };
        worn.item_list.AddRange(hero.Worn.Values.Order().Select(static item => new ProtoItem { index = item, id = item, amount = 1 }));
        return worn;
    }

    // ---- what is seen of it

    /// <summary>For whoever sees him for the first time.</summary>
    public ProtoRoleShape Looks(Hero hero)
    {
        var looks = Looks(hero.Role);
        // One for two is a thing of its own.
        if (hero.Carrier == hero && !hero.Mount.Has("seats") && hero.Worn.TryGetValue("mount", out var mount))
            looks.mount_shape = ShapeOf(mount);
        return looks;
    }

    /// <summary>From any thread: the same of one who may be nowhere now, on foot.</summary>
    public ProtoRoleShape Looks(Role role)
    {
        return new()
        {
            role_id = role.Id,
            career = role.Career,
            sex = role.Sex,
            weapon = At("weapon"),
            clothes = At("clothes") is not 0 and var clothes ? clothes : _careers[role.Career]["clothes"].Int(role.Sex),
            wing = At("wing"),
            fairy_shape = At("fairy_shape"),
            mw_shape = At("mw_shape"),
            spoor_shape = At("spoor_shape"),
            fashion_headdress_id = At("fashion_headdress_id"),
            longmai_shape = At("longmai_shape"),
            cloak = At("cloak"),
            fairy_id = At("spirit"),
            shield_id = At("boots"),
        };

        int At(string place) => role.Worn.TryGetValue(place, out var item) ? ShapeOf(item) : 0;
    }

    /// <summary>The same for those who see him already.</summary>
    public Proto80400208 NewLooks(Hero hero)
    {
        var looks = Looks(hero);
        return new()
        {
            role_id = hero.Id,
            role_level = hero.Level,
            weapon_id = looks.weapon,
            clothes_id = looks.clothes,
            wing_id = looks.wing,
            fairy_shape = looks.fairy_shape,
            mw_id = looks.mw_shape,
            spoor_shape = looks.spoor_shape,
            fashion_hat = looks.fashion_headdress_id,
            longmai_exterior = looks.longmai_shape,
            cloak = looks.cloak,
            fairy_id = looks.fairy_id,
            shield_id = looks.shield_id,
            mount_id = looks.mount_shape,
        };
    }

    private int ShapeOf(int item) => _items[item].Int("shape", item);
}
