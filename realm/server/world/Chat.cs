using Proto;

namespace Server;

/// <summary>What players say to all, as text or as voice.</summary>
public sealed class Chat
{
    private const int ToAll = 1;

    private readonly World _world;
    private readonly Voices _voices;

    public Chat(World world)
    {
        _world = world;
        _voices = new Voices(world);
        world.On<Proto10200002>(Say);
    }

    private void Say(Hero hero, Proto10200002 said)
    {
        var heard = new Proto80200002();
        heard.content.Add(new ProtoChatInfo
        {
            channel = ToAll,
            type = said.type,
            voice_id = said.vcontent is { Length: > 0 } sound ? _voices.Keep(sound, said.voice_len) : 0,
            voice_len = said.voice_len,
            role_id = hero.Id,
            name = hero.Name,
            level = hero.Level,
            career = hero.Career,
            time = (int)_world.Tick,
            content = said.wcontent,
            scontent = said.scontent,
        });
        var frame = Frames.Of(heard);
        foreach (var listener in _world.Lands.SelectMany(static land => land.Heroes))
            listener.Send(frame);
    }
}
