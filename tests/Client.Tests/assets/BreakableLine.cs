namespace Client.Tests;

/// <summary>Leads to the real servers and files, and breaks where the test says.</summary>
internal sealed class BreakableLine(HttpClient beyond) : HttpMessageHandler
{
    private readonly List<string> _asked = [];
    private int _open;

    /// <summary>What becomes of the answer to a path; null keeps it back for ever.</summary>
    public Func<string, HttpResponseMessage, HttpResponseMessage?> Change { get; set; } = static (_, answer) => answer;

    /// <summary>Paths on servers, without their queries.</summary>
    public string[] Asked
    {
        get
        {
            lock (_asked)
                return [.. _asked];
        }
    }

    /// <summary>An answer is on its way: the clock has to wait for it.</summary>
    public bool IsBusy => Volatile.Read(ref _open) > 0;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        HttpResponseMessage? answer;
        Interlocked.Increment(ref _open);
        try
        {
            using var copy = new HttpRequestMessage(request.Method, request.RequestUri) { Content = request.Content };
            answer = await beyond.SendAsync(copy, HttpCompletionOption.ResponseContentRead, cancel);
            if (!request.RequestUri!.IsFile)
            {
                lock (_asked)
                    _asked.Add(request.RequestUri.AbsolutePath);
                answer = Change(request.RequestUri.AbsolutePath, answer);
            }
        }
        finally
        {
            Interlocked.Decrement(ref _open);
        }
        if (answer != null)
            return answer;
        await Task.Delay(Timeout.Infinite, cancel);
        throw new OperationCanceledException(cancel);
    }
}
