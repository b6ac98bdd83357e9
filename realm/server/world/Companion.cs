using Proto;

namespace Server;

/// <summary>Somebody who belongs to a hero and stays with him.</summary>
public abstract class Companion(World world, Hero master, int item, Row row, CompanionKind kind) : Fighter(world.NewId())
{
    public Hero Master { get; } = master;

    public int Item { get; } = item;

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
        type = (int)kind,
        toward = (int)Toward,
        beast_speed = Speed,
        location = Ground.Coord(Place),
        blood = 1,
        max_blood = 1,
        level = Master.Level,
    };
}
