using Proto;

namespace Server;

/// <summary>A monster, or something to gather. Strolls around the place of its herd.</summary>
public sealed class Monster : Fighter
{
    private readonly int _kindId;
    private readonly Herd _herd;
    private long _nextWalk;

    public Monster(long id, int kindId, Row kind, Herd herd) : base(id)
    {
        _kindId = kindId;
        _herd = herd;
        Level = kind.Int("level", 1);
        MostLife = kind.Int("life", 1);
        Life = MostLife;
        Speed = kind.Int("speed");
        Toward = Random.Shared.Next(360) - 180;
    }

    public override void Step(float seconds)
    {
        base.Step(seconds);
        if (Speed == 0 || Land.World.Now < _nextWalk)
            return;
        if (_nextWalk > 0)
            WalkTo(_herd.Somewhere());
        _nextWalk = Land.World.Now + Random.Shared.Next(4000, 12_000);
    }

    protected override ProtoMessage Look() => new Proto80400111
    {
        ai_id = Id,
        ai_sort = _kindId,
        speed = Speed,
        toward = (int)Toward,
        ai_blood = Life,
        max_blood = MostLife,
        scene_id = Land.Id,
        coord = Ground.Coord(Place),
        lvl = Level,
    };
}
