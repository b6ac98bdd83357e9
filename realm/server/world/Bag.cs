using Proto;

namespace Server;

/// <summary>A thing that a hero has, as it is stored.</summary>
public sealed class Possession
{
    /// <summary>The place in the bag, from 1.</summary>
    public int Index { get; set; }

    public int Item { get; set; }

    public int Amount { get; set; }
}

/// <summary>What a hero carries. Money is item 1. Tells the player each change.</summary>
public sealed class Bag(Hero hero, List<Possession> things)
{
    public const int Money = 1;
    private const int Pack = 1;
    private const int Size = 60;

    public IReadOnlyList<Possession> Things => things;

    public int Amount(int item) => things.Find(thing => thing.Item == item)?.Amount ?? 0;

    /// <summary>There is a place for it, or it lies with what he has of it. Money always finds room.</summary>
    public bool HasRoomFor(int item) => item == Money || things.Count < Size || things.Exists(thing => thing.Item == item);

    /// <summary>What he has earned or worn is never lost: a full bag takes that, too, and only what lies on the ground has to wait.</summary>
    /// <param name="isBack">He wore it until now: he gets the whole list, since a change is news of something found.</param>
    public void Add(int item, int amount, bool isBack = false)
    {
        var thing = things.Find(thing => thing.Item == item);
        if (thing == null)
        {
            var place = Enumerable.Range(1, things.Count + 1).First(index => !things.Exists(thing => thing.Index == index));
            things.Add(thing = new Possession { Index = place, Item = item });
        }
        thing.Amount += amount;
        if (isBack)
        {
            hero.Send(Contents());
        }
        else
        {
            var change = new Proto81400101 { pack_type = Pack };
            change.pack_item_list.Add(Entry(thing));
            hero.Send(change);
        }
        hero.Tasks.Carries(item);
    }

    /// <summary>False when he does not have so many.</summary>
    public bool TryTake(int item, int amount)
    {
        if (things.Find(thing => thing.Item == item) is not { } thing || thing.Amount < amount)
            return false;
        thing.Amount -= amount;
        if (thing.Amount == 0)
            things.Remove(thing);
        var change = new Proto81400102 { pack_type = Pack };
        change.del_item_list.Add(new ProtoDelItem { del_index = thing.Index, del_amount = amount });
        hero.Send(change);
        hero.Tasks.Carries(item);
        return true;
    }

    public Proto51400101 Contents()
    {
        var contents = new Proto51400101 { pack_type = Pack, pack_size = Size };
        contents.item_list.AddRange(things.Select(Entry));
        return contents;
    }

    private static ProtoItem Entry(Possession thing) => new() { index = thing.Index, id = thing.Item, amount = thing.Amount };
}
