using Proto;

namespace Server;

/// <summary>
/// The server's heart, which players in the world hear: a line that stands but is dead is silent. Their clients answer with a beat of
/// theirs, which tells how long messages travel.
/// </summary>
public sealed class Beats
{
    private const int EveryMilliseconds = 2000;

    private readonly World _world;

    public Beats(World world)
    {
        _world = world;
        Beat();
    }

    private void Beat()
    {
        _world.After(EveryMilliseconds, Beat);
        foreach (var player in _world.Heroes.Select(static hero => hero.Player).OfType<Player>())
        {
            player.AskedAt ??= _world.Now;
            player.Send(new Proto80200008());
        }
    }

    /// <summary>From any thread.</summary>
    public void Hear(Player player) => _world.Post(() =>
    {
        // Clients beat by themselves, too.
        if (player.AskedAt is not { } askedAt)
            return;
        player.AskedAt = null;
        var way = (int)(_world.Now - askedAt) / 2;
        // One late answer says little.
        player.WayMilliseconds = player.WayMilliseconds is { } usual ? ((3 * usual) + way) / 4 : way;
    });
}
