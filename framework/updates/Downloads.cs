using Engine;

namespace Client;

/// <param name="Store">Puts the bytes where they belong, on another thread. An exception counts as a failed download.</param>
/// <param name="Present">How many bytes an earlier run has brought of the whole file, 0 without it; also asked on another thread.</param>
internal sealed record Download(string Name, string Url, Action<byte[]> Store, Func<int>? Present = null);

/// <summary>
/// Fetches files, a few at once, without holding up the frame. A file that fails is tried again after a pause and given up at
/// last; the others go on meanwhile, unless none of them arrives either.
/// </summary>
/// <param name="log">How lines of the log begin.</param>
internal sealed class Downloads(Component owner, int atOnce, string log)
{
    private const int MostTries = 5;
    private const float PauseSeconds = 2;
    private const int NotFound = 404;

    public const string Silence = "no more bytes have come";

    // A line that is still up brings something in this time.
    private const float SilenceSeconds = 25;

    private readonly Queue<Download> _waiting = new();
    private readonly List<Download> _lost = [];
    private readonly List<Routine> _workers = [];
    private int _working;
    private int _lostInARow;
    private bool _paused;
    private bool _isOver;

    /// <summary>A file is in its place; with its size.</summary>
    public Action<Download, int>? Arrived { get; init; }

    /// <summary>Nothing is left to fetch. Gets the files that were given up.</summary>
    public required Action<IReadOnlyList<Download>> Ended { get; init; }

    /// <summary>The server is away or the disk full: the others have no better chance, and somebody waits for the end.</summary>
    // One bad file says nothing: the others may be large and still on their way.
    private bool NothingComes => _lostInARow >= atOnce;

    public void Start(IEnumerable<Download> files, bool paused = false)
    {
        _paused = paused;
        foreach (var file in files)
            _waiting.Enqueue(file);
        Go();
    }

    /// <summary>What runs already ends; nothing new begins.</summary>
    public void Pause(bool paused)
    {
        _paused = paused;
        if (!paused)
            Go();
    }

    /// <summary>Breaks everything off.</summary>
    public void Stop()
    {
        _isOver = true;
        _waiting.Clear();
        foreach (var worker in _workers)
            worker.Stop();
    }

    private void Go()
    {
        for (var missing = _paused ? 0 : Math.Min(atOnce - _working, _waiting.Count); missing > 0; missing--)
        {
            _working++;
            _workers.Add(owner.Run(Work()));
        }
        EndIfDone();
    }

    private void EndIfDone()
    {
        if (_isOver || _working > 0 || _waiting.Count > 0)
            return;
        _isOver = true;
        Tell(() => Ended(_lost));
    }

    /// <summary>A listener that fails must not keep the other files from coming.</summary>
    private void Tell(Action listener) => Guard.Call(listener, log);

    private IEnumerator<Wait> Work()
    {
        // The first file waits for the next frame, so that nobody hears of an end before the beginning.
        yield return Wait.NextFrame;
        while (!_paused && _waiting.TryDequeue(out var file))
        {
            if (file.Present != null)
            {
                var present = Worker.Run(file.Present);
                yield return Wait.For(present);
                if (present.Result > 0)
                {
                    Tell(() => Arrived?.Invoke(file, present.Result));
                    continue;
                }
            }
            var (problem, isMissing) = ((string?)null, false);
            for (var tries = 0; tries < MostTries; tries++)
            {
                if (tries > 0)
                {
                    yield return Wait.Seconds(PauseSeconds);
                    yield return Wait.Until(() => !_paused);
                }
                using var request = WebRequest.Get(file.Url);
                yield return Wait.Until(EndOrSilence(request));
                problem = request.IsDone ? request.Error : Silence;
                isMissing = request.Status == NotFound;
                if (problem == null)
                {
                    var stored = Worker.Run(() => Store(file, request.Bytes));
                    yield return Wait.For(stored);
                    problem = stored.Error;
                }
                if (problem == null)
                {
                    _lostInARow = 0;
                    Tell(() => Arrived?.Invoke(file, request.Bytes.Length));
                    break;
                }
                Log.Warning($"{log} fail : {problem}\n{file.Url}");
                if (NothingComes)
                    break;
            }
            if (problem == null)
                continue;
            _lost.Add(file);
            if (!isMissing)
                _lostInARow++;
            if (!NothingComes)
                continue;
            _lost.AddRange(_waiting);
            _waiting.Clear();
        }
        _working--;
        EndIfDone();
    }

    private static bool Store(Download file, byte[] bytes)
    {
        file.Store(bytes);
        return true;
    }

    /// <summary>True when the request has ended, or when nothing has come for so long that the line must be dead.</summary>
    public static Func<bool> EndOrSilence(WebRequest request)
    {
        var (received, since) = (0L, Clock.Real);
        return () =>
        {
            if (request.Received != received)
                (received, since) = (request.Received, Clock.Real);
            return request.IsDone || Clock.Real - since > SilenceSeconds;
        };
    }
}

/// <summary>How much of a download has come, and how fast.</summary>
internal sealed class TransferMeter(long total)
{
    private long _lastHas;
    private long _lastMilliseconds;

    public long Total { get; } = total;

    public long Has { get; set; }

    /// <summary>0 to 1; 0 where the size is not known.</summary>
    public float Progress => Total >= 1 ? (float)Has / Total : 0;

    /// <summary>Bytes a second since the last look, over a frame at least.</summary>
    public int Speed()
    {
        var now = Utils.getMs();
        var elapsed = Math.Max(Math.Max(now - _lastMilliseconds, (long)MathF.Round(Clock.UnscaledFrameSeconds * 1000)), 1);
        var speed = _lastMilliseconds == 0 ? 0 : (int)((Has - _lastHas) * 1000 / elapsed);
        (_lastHas, _lastMilliseconds) = (Has, now);
        return speed;
    }
}
