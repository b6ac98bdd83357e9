using System.Collections.Concurrent;
using System.Net;

namespace Client.Tests;

/// <summary>Stands in for every server and disk: answers from a table, and keeps quiet about what the table does not have yet.</summary>
internal sealed class FakeWeb : HttpMessageHandler
{
    private readonly List<string> _asked = [];

    public ConcurrentDictionary<string, Func<HttpResponseMessage>> Answers { get; } = [];

    /// <summary>What was fetched so far, without host.</summary>
    public string[] Asked
    {
        get
        {
            lock (_asked)
                return [.. _asked];
        }
    }

    public FakeWeb Say(string path, byte[] body)
    {
        Answers[path] = () => new HttpResponseMessage { Content = new ByteArrayContent(body) };
        return this;
    }

    public FakeWeb Say(string path, string text) => Say(path, System.Text.Encoding.UTF8.GetBytes(text));

    public FakeWeb Refuse(string path)
    {
        Answers[path] = static () => new HttpResponseMessage(HttpStatusCode.NotFound);
        return this;
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var path = request.RequestUri!.AbsolutePath;
        lock (_asked)
            _asked.Add(path);
        while (true)
        {
            if (Answers.TryGetValue(path, out var answer))
                return answer();
            await Task.Delay(1, cancel);
        }
    }
}
