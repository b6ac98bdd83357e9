using System.Numerics;

namespace Server;

/// <summary>Monsters of one kind around one place, as the map's source has them. Who dies returns after a while.</summary>
public sealed class Herd
{
    private readonly Land _land;
    private readonly Row _source;
    private readonly Row _kind;
    private readonly int _kindId;

    private Herd(Land land, Row source)
    {
        _land = land;
        _source = source;
        _kindId = source.Int("id");
        _kind = land.World.Files.Table("tb_monster")[_kindId];
        for (var count = source.Int("count", 1); count > 0; count--)
            Appear();
    }

    public Vector3 Centre => Ground.PlaceOf(_source);

    public float Radius => 100 * _source.Number("r");

    public static void Settle(World world)
    {
        foreach (var land in world.Lands)
            Settle(land);
    }

    public static void Settle(Land land)
    {
        foreach (var source in land.Source["monsters"].Items.Concat(land.Source["gather"].Items))
            _ = new Herd(land, source);
    }

    /// <summary>Where one of them may stand.</summary>
    public Vector3 Somewhere() => _land.Ground.Around(Centre, Radius) ?? _land.Ground.At(Centre)
        ?? throw new InvalidDataException($"{_kind.Text("name")} has no ground on {_land.Source.Text("name")}, at {_source.Number("x")}, {_source.Number("z")}.");

    /// <summary>One of them is dead, or gathered. It lies a little, and later another one comes.</summary>
    public void Lose(Monster monster, int lieMilliseconds)
    {
        _land.World.After(lieMilliseconds, () => _land.Remove(monster));
        _land.World.After(lieMilliseconds + (1000 * _source.Int("again", 20)), Appear);
    }

    private void Appear() => _land.Add(new Monster(_land.World, _kindId, this), Somewhere());
}
