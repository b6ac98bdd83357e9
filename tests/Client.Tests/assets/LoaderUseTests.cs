/*
 * Plays random users against LoadManager and keeps its own books on what the loader owes them. Use
 * picks one action, and Answered, which the loader calls, settles the books and may call Use again
 * from inside the callback. Step runs a frame and checks that no held file has vanished. At the
 * end all files are made available, all wishes have to be answered and everything held is
 * returned, after which every resource ever seen must be destroyed.
 */
using Engine;

namespace Client.Tests;

/// <summary>
/// Several people use the loader at random, also while it calls them. Two tables say what must hold: how many answers each still
/// gets, and how often each holds a file.
/// </summary>
[Fresh]
public class LoaderUseTests
{
    private const int Files = 6;
    private const int People = 4;
    private const int Model = 0;

    private readonly FakeWeb _web = new();
    /// <summary>
    /// Answers still owed: raised before Load, lowered by removeLoad and by each answer. Below zero
    /// means somebody was called too often.
    /// </summary>
    private readonly int[,] _wishes = new int[Files, People];
    /// <summary>
    /// Raised when an answer brings a file and lowered in Return. While it is above zero, the
    /// resource in _present must be alive and known to the loader.
    /// </summary>
    private readonly int[,] _held = new int[Files, People];
    private readonly LoadParam?[] _present = new LoadParam?[Files];
    private readonly HashSet<LoadParam> _seen = [];
    /// <summary>
    /// Mistakes are collected here and checked in Step, because the loader catches what its
    /// callbacks throw and a failed assertion in there could get lost.
    /// </summary>
    private readonly List<string> _wrong = [];
    private readonly (DownCompleteDelegate Complete, ErrorDelegate Failed)[] _people;
    private byte[] _bundle = [];
    private Random _random = null!;
    private double _now;
    private int _depth;

    /// <summary>
    /// Each person has one fixed pair of delegates, as removeLoad needs the same one that was given
    /// to Load. The file number comes back as the param.
    /// </summary>
    public LoaderUseTests() => _people = [.. Enumerable.Range(0, People).Select(person => (
        new DownCompleteDelegate((_, file) => Answered((int)file!, person, isLoaded: true)),
        new ErrorDelegate((_, file) => Answered((int)file!, person, isLoaded: false))))];

    private static LoadManager Loader => LoadManager.getInstance();

    private static string Url(int file) => $"http://web/{file}";

    [Test]
    public void Everybody_is_answered_once_and_keeps_what_he_holds([Range(1, 10)] int seed, [Values] bool isAsync)
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        WebRequest.Client = new HttpClient(_web);
        Loader.isAsyncRequest = isAsync;
        _random = new Random(seed);
        var writer = new BundleWriter();
        writer.Add(new Texture(2, 2), "picture");
        _bundle = writer.ToBytes();

        // Answers come from other threads: a busy machine needs more steps until enough has happened.
        for (var i = 0; i < 600 || (_seen.Count < Files * 2 && i < 100_000); i++)
        {
            // At least 600 rounds, and more until 12 different resources were seen. With 6 files,
            // that means some were loaded anew.
            Use();
            Step();
        }

        // At last everything is there, and all who still wait get it.
        for (var file = 0; file < Files; file++)
            Say(file);
        // Files that were refused too often would otherwise fail although their answers are there
        // now.
        Loader.clearError();
        // Any depth above 2 makes Answered stop after its bookkeeping, so no callback makes new
        // wishes or throws while the old ones run out.
        _depth = 10;
        for (var i = 0; i < 3000 && _wishes.Cast<int>().Any(static left => left > 0); i++)
            Step();
        // One more step lets a surplus answer show up.
        Step();
        Assert.That(_wishes, Is.All.Zero);
        for (var file = 0; file < Files; file++)
            ReturnAll(file);
        Loader.disposeAsset(true, null, false);
        Assert.That(_seen.Where(static resource => !resource.isDestory()), Is.Empty);
        Assert.That(_seen, Has.Count.AtLeast(Files * 2), "something has happened");
    }

    private void Step()
    {
        Loop.Frame();
        Loader.OnFrame();
        _now += 0.02;
        Thread.Yield();
        for (var file = 0; file < Files; file++)
        {
            // Checked after each frame, whoever the holder is: a file may neither be destroyed nor
            // forgotten while one person has it.
            if (Enumerable.Range(0, People).Any(person => _held[file, person] > 0) && (_present[file]!.isDestory() || !Loader.hasResource(Url(file))))
                _wrong.Add($"{file} is gone though somebody holds it");
        }
        Assert.That(_wrong, Is.Empty);
    }

    private void Say(int file) => _web.Say($"/{file}", file == Model ? _bundle : "text"u8.ToArray());

    private void Use()
    {
        var (file, person) = (_random.Next(Files), _random.Next(People));
        switch (_random.Next(12))
        {
            case < 5:
                // Counted before the call, so that an answer given during Load would already find
                // its wish.
                _wishes[file, person]++;
                var type = file == Model ? LoadFileType.ZEMI3D : LoadFileType.TXT;
                Loader.Load(type, Url(file), _people[person].Complete, file, _random.Next(3), _people[person].Failed, null, _random.Next(3), true, 0, 3);
                break;
            case 5 when _wishes[file, person] > 0:
                _wishes[file, person]--;
                // Takes back a single wish; if the same person asked twice for the file, the other
                // answer is still due.
                Loader.removeLoad(Url(file), _people[person].Complete);
                break;
            case 6 when _held[file, person] > 0:
                Return(file, person);
                break;
            case 7:
                ReturnAll(file);
                break;
            case 8:
                Loader.disposeAsset(_random.Next(2) == 0, null, false);
                break;
            case 9:
                _web.Refuse($"/{file}");
                break;
            case 10:
                Say(file);
                break;
            // Only outside callbacks: the file falls silent until it gets a new answer, and the
            // clock leaps by up to 29 seconds, so that keep times and time limits run out.
            case 11 when _depth == 0:
                _web.Answers.TryRemove($"/{file}", out _);
                _now += _random.Next(30);
                if (_random.Next(5) == 0)
                    Loader.clearError();
                break;
        }
    }

    private void ReturnAll(int file)
    {
        for (var person = 0; person < People; person++)
        {
            while (_held[file, person] > 0)
                Return(file, person);
        }
    }

    private void Return(int file, int person)
    {
        // Whose count is above zero is known only to the callers, so they have to check before
        // they call this.
        _held[file, person]--;
        Loader.returnResource(_present[file], $"{person}", _random.Next(2) == 0);
    }

    private void Answered(int file, int person, bool isLoaded)
    {
        if (--_wishes[file, person] < 0)
            _wrong.Add($"{person} hears of {file} without waiting for it");
        if (isLoaded)
        {
            if (Loader.getResource(Url(file), $"{person}") is { } resource && !resource.isDestory() && resource.checkRes())
                _seen.Add(_present[file] = resource);
            else
                _wrong.Add($"{person} does not get {file}");
            _held[file, person]++;
        }
        // Callbacks within callbacks go three levels deep at most, which keeps the random actions
        // from nesting without end.
        if (_depth > 2)
            return;
        _depth++;
        for (var left = _random.Next(4); left > 0; left--)
            Use();
        // Lowered before the throw below; otherwise each thrown exception would leave the depth
        // too high for good.
        _depth--;
        // About one callback in eight fails after its books are settled, and the loader has to go
        // on serving the others.
        if (_random.Next(8) == 0)
            throw new InvalidOperationException("at random");
    }
}
