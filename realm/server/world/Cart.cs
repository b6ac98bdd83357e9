using Proto;

namespace Server;

/// <summary>Clients lead it after its master by themselves; here it only keeps its place among those who are seen.</summary>
public sealed class Cart : Companion
{
    private const float Far = 370;

    public Cart(World world, Hero master, int item, Row row) : base(world, master, item, row, CompanionKind.Cart)
    {
        Life = MostLife = 1;
        Speed = master.Speed;
    }

    public override void Step(float seconds)
    {
        Speed = Master.Speed;
        base.Step(seconds);
        if (Ground.Distance(Goal, Master.Place) > Far && Land.Ground.Way(Place, Master.Place) is { } way)
            Follow(way);
    }
}
