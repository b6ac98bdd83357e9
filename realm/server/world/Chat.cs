/*
 * Carries what one hero says to the heroes of the world or to a single one. The constructor
 * registers a handler for each case; both turn away overlong text first and then let Entry build
 * what is heard. A voice doesn't travel in the entry: its bytes go to Voices, and the entry holds
 * only the id that comes back.
 */
using Proto;

namespace Server;

/// <summary>What players say to all, or to one, as text or as voice.</summary>
public sealed class Chat
{
    private const int ToAll = 1;
    private const int ToOne = 6;
    private const int MostLetters = 300;

    private readonly World _world;
    private readonly Voices _voices;

    public Chat(World world)
    {
        _world = world;
        _voices = new Voices(world);
        world.On<Proto10200002>((hero, said) =>
        {
            if (IsTooLong(hero, said.wcontent, said.scontent))
                return;
            var heard = new Proto80200002();
            heard.content.Add(Entry(hero, ToAll, said.type, said.wcontent, said.scontent, said.vcontent, said.voice_len));
            // Framed once, before the loop, so that the same frame serves all listeners.
            var frame = Frames.Of(heard);
            foreach (var listener in _world.Heroes)
                listener.Send(frame);
        });
        world.On<Proto10200003>(Whisper);
    }

    private static bool IsTooLong(Hero hero, string text, string more)
    {
        // Each text is measured by itself: 300 letters in both pass, 301 in either stop the
        // message.
        if (text.Length <= MostLetters && more.Length <= MostLetters)
            return false;
        hero.Player?.Say($"Nobody has heard that: a message has at most {MostLetters} letters.");
        return true;
    }

    private void Whisper(Hero hero, Proto10200003 said)
    {
        if (IsTooLong(hero, said.wcontent, said.scontent))
            return;
        // Whoever has left hears nothing; the speaker sees that his words don't come back.
        if (_world.Heroes.FirstOrDefault(other => other.Id == said.dst_role_id) is not { Player: not null } listener || listener == hero)
            return;
        // Made only once the listener is found, so that no voice is kept for a whisper that goes
        // nowhere.
        var entry = Entry(hero, ToOne, said.type, said.wcontent, said.scontent, said.vcontent, said.voice_len);
        (entry.target_id, entry.target_name, entry.target_level) = (listener.Id, listener.Name, listener.Level);
        var heard = new Proto80200003();
        heard.content.Add(entry);
        hero.Send(heard);
        listener.Send(heard);
    }

    /// <summary>
    /// Without voice bytes, null or empty, nothing is kept and the voice id is 0.
    /// </summary>
    private ProtoChatInfo Entry(Hero hero, int channel, int type, string text, string more, byte[]? voice, int seconds) => new()
    {
        channel = channel,
        type = type,
        voice_id = voice is { Length: > 0 } ? _voices.Keep(voice, seconds) : 0,
        voice_len = seconds,
        role_id = hero.Id,
        name = hero.Name,
        level = hero.Level,
        career = hero.Career,
        time = (int)_world.Tick,
        content = text,
        scontent = more,
    };
}
