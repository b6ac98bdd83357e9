using Proto;

namespace Server;

/// <summary>A villager who looks like a player's hero and goes from one place of interest to the next, so that a player alone meets life.</summary>
public sealed class Wanderer : Being
{
    private readonly Row _who;
    private long _nextWalk;

    private Wanderer(long id, Row who) : base(id)
    {
        _who = who;
        Speed = who.Int("speed");
    }

    public static void Settle(World world)
    {
        foreach (var who in world.Files.Table("wanderer").Items)
        {
            var land = world.Land(who.Int("map"));
            if (land.Id == who.Int("map"))
                land.Add(new Wanderer(world.NewId(), who), land.Ground.Around(land.Arrival, 1500) ?? land.Arrival);
        }
    }

    public override void Step(float seconds)
    {
        base.Step(seconds);
        if (IsWalking || Land.World.Now < _nextWalk)
            return;
        Row[] places = [.. Land.Source["npcs"].Items, .. Land.Source["gather"].Items];
        // Only where there is nothing else: newcomers wake there, and he would stand on them.
        if (places.Length == 0)
            places = [Land.Source["arrival"]];
        // Beside, not on top of who stands there.
        var beside = Ground.Ahead(Ground.PlaceOf(places[Random.Shared.Next(places.Length)]), Random.Shared.Next(360), Random.Shared.Next(150, 400));
        if (Land.Ground.At(beside) is { } goal)
            WalkTo(goal);
        _nextWalk = Land.World.Now + Random.Shared.Next(8000, 25_000);
    }

    protected override ProtoMessage LookNotice() => new Proto80400102
    {
        role_id = Id,
        copy_player = true,
        name = _who.Text("name"),
        level = _who.Int("level"),
        sex = _who.Int("sex"),
        career = _who.Int("career"),
        scene_id = Land.Id,
        coord = Ground.Coord(Place),
        toward = (int)Toward,
        blood = 1,
        max_blood = 1,
        speed = Speed,
        shape_info = new ProtoRoleShape
        {
            role_id = Id,
            sex = _who.Int("sex"),
            career = _who.Int("career"),
            clothes = Land.World.Files.Table("career")[_who.Int("career")]["clothes"].Int(_who.Int("sex")),
        },
    };
}
