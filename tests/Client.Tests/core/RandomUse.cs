using Engine;

namespace Client.Tests;

/// <summary>
/// Uses something at random, the same way for the same seed; what it calls does the same and fails now and then. Two players, one
/// with the real thing and one with the simplest that could be right, must tell the same story.
/// </summary>
internal abstract class RandomUse(int seed)
{
    protected const int Things = 6;
    private const int Steps = 400;

    private readonly int[] _calls = new int[Things];
    private int _depth;

    private static double _now;

    public List<string> Story { get; } = [];

    public static void Compare(RandomUse real, RandomUse simple)
    {
        Log.ToConsole = false;
        Clock.Source = static () => _now;
        for (var i = 0; i < Steps; i++)
        {
            _now += i % 7 == 0 ? 0.1 : 0.02;
            foreach (var player in new[] { real, simple })
            {
                player.Play(i);
                player.Step();
            }
        }
        Assert.That(real.Story, Is.EqualTo(simple.Story));
        Assert.That(real.Story, Has.Count.GreaterThan(Steps / 4), "something has happened");
    }

    /// <summary>One random operation.</summary>
    protected abstract void Use(Random random, int thing);

    /// <summary>What the client does once in each fixed step.</summary>
    protected abstract void Step();

    protected void Called(int thing, object? how = null)
    {
        Story.Add($"{thing} {how}");
        if (_depth > 2)
            return;
        _depth++;
        var random = new Random((seed * 1000) + (thing * 100_000) + _calls[thing]++);
        Play(random, 3);
        _depth--;
        if (random.Next(4) == 0)
            throw new InvalidOperationException("at random");
    }

    protected static void Quietly(Action call)
    {
        try
        {
            call();
        }
        catch (InvalidOperationException)
        {
        }
    }

    private void Play(int step) => Play(new Random((seed * 100_000) + step), 4);

    private void Play(Random random, int most)
    {
        for (var left = random.Next(most); left > 0; left--)
            Use(random, random.Next(Things));
    }
}
