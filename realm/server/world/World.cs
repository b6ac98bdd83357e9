using System.Collections.Concurrent;
using System.Diagnostics;
using Proto;

namespace Server;

/// <summary>
/// The maps and all who are there. One thread owns them; other threads only give it work. The clock runs by itself, or is turned by
/// hand, so that tests play an hour in a minute. Each feature stands in a file of its own and says with <see cref="On"/> what it hears.
/// </summary>
public sealed class World : IDisposable
{
    private const int StepMilliseconds = 50;
    private const int LongestLag = 1000;

    private readonly BlockingCollection<Action> _work = [];
    private readonly PriorityQueue<Action, (long Time, long Order)> _later = new();
    private readonly Dictionary<int, (Type Type, Action<Hero, ProtoMessage> Handler)> _handlers = [];
    private readonly Dictionary<int, Land> _lands = [];
    private readonly List<Land> _copies = [];
    private readonly long _started = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
    private readonly bool _turnedByHand;
    private readonly Thread _thread;
    private long _orders;
    private long _lastId = 100_000_000;
    private long _slept;
    private volatile bool _ends;

    public World(WorldFiles files, Accounts accounts, bool turnedByHand = false)
    {
        Files = files;
        foreach (var map in files.Maps())
            _lands[map.Int("id")] = new Land(this, map, new Ground(files.Ways(map.Text("src_id"))));
        Travels = new Travels(this, accounts);
        Fights = new Fights(this);
        Drops = new Drops(this);
        _ = new Walks(this);
        _ = new Revivals(this);
        Wardrobe = new Wardrobe(this);
        _ = new Chat(this);
        _ = new Riding(this);
        Scenes = new Scenes(this);
        _ = new Company(this);
        _ = new Gates(this);
        _ = new Mirrors(this);
        Beats = new Beats(this);
        Tasks.Listen(this);
        Herd.Settle(this);
        Wanderer.Settle(this);

        _turnedByHand = turnedByHand;
        _thread = new Thread(Run) { Name = "world", IsBackground = true };
        _thread.Start();
    }

    public WorldFiles Files { get; }

    public Travels Travels { get; }

    public Fights Fights { get; }

    public Drops Drops { get; }

    public Wardrobe Wardrobe { get; }

    public Scenes Scenes { get; }

    public Beats Beats { get; }

    /// <summary>There is at least one map.</summary>
    public bool IsOpen => _lands.Count > 0;

    public IEnumerable<Land> Lands => _lands.Values.Concat(_copies);

    /// <summary>In all lands.</summary>
    public IEnumerable<Hero> Heroes => Lands.SelectMany(static land => land.Heroes);

    /// <summary>In milliseconds since the world began, without those that the machine slept.</summary>
    public long Now { get; private set; }

    /// <summary>Seconds since 1970, as clients and stored files count. Clients go on by themselves from what they were told once.</summary>
    public long Tick => _started + ((Now + _slept) / 1000);

    public long NewId() => ++_lastId;

    /// <summary>The first map for one that there is not, or no longer.</summary>
    public Land Land(int id) => _lands.GetValueOrDefault(id) ?? _lands.Values.First();

    /// <summary>The same map once more, with monsters of its own.</summary>
    public Land Copy(Land land)
    {
        var copy = new Land(this, land.Source, land.Ground, space: (int)NewId());
        _copies.Add(copy);
        Herd.Settle(copy);
        return copy;
    }

    public void Close(Land copy) => _copies.Remove(copy);

    /// <summary>Says who hears a message of players in the world.</summary>
    public void On<T>(Action<Hero, T> handler) where T : ProtoMessage =>
        _handlers[Frames.IdOf(typeof(T))] = (typeof(T), (hero, message) => handler(hero, (T)message));

    /// <summary>From any thread: a message has come. One that can't be read ends its connection.</summary>
    public void Receive(Player player, int id, byte[] body)
    {
        if (!_handlers.TryGetValue(id, out var known))
            return;
        var message = Frames.Read(known.Type, body);
        Post(() =>
        {
            if (player.Hero is { } hero)
                known.Handler(hero, message);
        });
    }

    /// <summary>From any thread: work for the world's own.</summary>
    public void Post(Action work) => _work.Add(work);

    public void After(int milliseconds, Action work) => _later.Enqueue(work, (Now + milliseconds, _orders++));

    /// <summary>Turns the clock and returns when all of that time has passed.</summary>
    public void Advance(int milliseconds)
    {
        using var passed = new ManualResetEventSlim();
        Post(() =>
        {
            for (var end = Now + milliseconds; Now < end;)
                Step();
            passed.Set();
        });
        passed.Wait();
    }

    private void Run()
    {
        var watch = Stopwatch.StartNew();
        var nextStep = watch.ElapsedMilliseconds;
        while (!_ends)
        {
            var wait = _turnedByHand ? Timeout.Infinite : (int)Math.Max(0, nextStep - watch.ElapsedMilliseconds);
            if (_work.TryTake(out var work, wait))
                Try(work);
            if (_turnedByHand || watch.ElapsedMilliseconds < nextStep)
                continue;
            // A machine that slept does not play the night afterwards.
            var slept = Math.Max(0, watch.ElapsedMilliseconds - LongestLag - nextStep);
            _slept += slept;
            nextStep += slept + StepMilliseconds;
            Step();
        }
    }

    private void Step()
    {
        Now += StepMilliseconds;
        while (_later.TryPeek(out var work, out var due) && due.Time <= Now)
        {
            _later.Dequeue();
            Try(work);
        }
        foreach (var land in Lands.ToList())
            Try(() => land.Step(StepMilliseconds / 1000f));
    }

    // One fault must not end the world for all.
    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception problem)
        {
            Console.Error.WriteLine(problem);
        }
    }

    /// <summary>Stores everybody and ends.</summary>
    public void Dispose()
    {
        Post(() =>
        {
            _ends = true;
            Travels.Save().Wait();
        });
        _thread.Join();
    }
}
