using Proto;

namespace Server;

/// <summary>The sound of voice messages. The chat only carries its number; who wants to hear it asks for it.</summary>
public sealed class Voices
{
    private const int MostKept = 200;

    // Half a minute, as clients record.
    private const int MostSeconds = 30;
    private const int MostBytes = MostSeconds * 8000;

    private readonly World _world;
    private readonly OrderedDictionary<long, Proto50200006> _kept = [];

    public Voices(World world)
    {
        _world = world;
        world.On<Proto10200006>((hero, wish) => hero.Send(_kept.GetValueOrDefault(wish.voice_id) ?? new Proto50200006 { voice_id = wish.voice_id }));
    }

    /// <returns>The number by which players ask for it, until many newer ones have come; 0 for what is too long.</returns>
    public long Keep(byte[] sound, int seconds)
    {
        if (sound.Length > MostBytes || seconds > MostSeconds)
            return 0;
        if (_kept.Count == MostKept)
            _kept.RemoveAt(0);
        var voice = new Proto50200006 { voice_id = _world.NewId(), content = sound, voice_length = seconds };
        _kept.Add(voice.voice_id, voice);
        return voice.voice_id;
    }
}
