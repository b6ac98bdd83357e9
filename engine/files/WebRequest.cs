using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>A file of a <see cref="WebRequest.PostForm"/>.</summary>
public readonly record struct FormFile(string Field, string FileName, string MediaType, byte[] Bytes);

/// <summary>
/// Fetches an http, https or file address. The work runs elsewhere; the result appears between two frames. An error status of
/// the server is an error, the body stays readable. Certificates are checked in the standard way.
/// </summary>
public sealed class WebRequest : Operation, IDisposable
{
    private static readonly List<WebRequest> Running = [];

    private readonly CancellationTokenSource _cancel = new();
    private readonly double _deadline;
    private string? _text;
    private Encoding _encoding = Encoding.UTF8;

    private WebRequest(string url, float timeoutSeconds)
    {
        Url = url;
        _deadline = timeoutSeconds > 0 ? Clock.Real + timeoutSeconds : double.PositiveInfinity;
    }

    /// <summary>Carries out all requests, those for files too. A test puts its own here.</summary>
    public static HttpClient Client { get; set; } = new(new FileAddresses(new SocketsHttpHandler()))
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    public string Url { get; }

    public byte[] Bytes { get; private set; } = [];

    /// <summary>The body in the character set that the server names, else UTF-8.</summary>
    public string Text => _text ??= _encoding.GetString(Bytes).TrimStart('\uFEFF');

    /// <summary>What the decoder made of the body.</summary>
    public object? Decoded { get; private set; }

    /// <summary>The server's answer, 0 when none came.</summary>
    public int Status { get; private set; }

    /// <summary>How long the body will be, 0 while unknown.</summary>
    public long Length { get; private set; }

    /// <summary>Bytes of the body that are here already.</summary>
    public long Received { get; private set; }

    /// <param name="timeoutSeconds">0 waits as long as it takes.</param>
    /// <param name="decode">Runs on the worker that fetches, for all that takes time.</param>
    public static WebRequest Get(string url, float timeoutSeconds = 0, Func<byte[], object?>? decode = null) =>
        Send(url, timeoutSeconds, HttpMethod.Get, null, decode);

    public static WebRequest PostForm(
        string url, IEnumerable<KeyValuePair<string, string>> fields, FormFile? file = null, float timeoutSeconds = 0)
    {
        if (file == null)
            return Send(url, timeoutSeconds, HttpMethod.Post, new FormUrlEncodedContent(fields));
        var form = new MultipartFormDataContent();
        var part = new ByteArrayContent(file.Value.Bytes);
        part.Headers.ContentType = MediaTypeHeaderValue.Parse(file.Value.MediaType);
        form.Add(part, Quoted(file.Value.Field), Quoted(file.Value.FileName));
        foreach (var (name, value) in fields)
            form.Add(new StringContent(value), Quoted(name));
        return Send(url, timeoutSeconds, HttpMethod.Post, form);

        // A quote or line break would end the name and begin another header.
        static string Quoted(string name) =>
            $"\"{name.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A")}\"";
    }

    /// <summary>Breaks the request off if it still runs. What it has fetched stays readable.</summary>
    public void Dispose() => End("The request was cancelled.");

    private static WebRequest Send(string url, float timeoutSeconds, HttpMethod method, HttpContent? content, Func<byte[], object?>? decode = null)
    {
        var request = new WebRequest(url, timeoutSeconds);
        if (!Uri.TryCreate(FileAddresses.Escape(url), UriKind.Absolute, out var address))
        {
            request.Finish($"\"{url}\" is no address.");
            return request;
        }
        Running.Add(request);
        var message = new HttpRequestMessage(method, address) { Content = content };
        _ = Task.Run(() => request.Fetch(message, decode));
        return request;
    }

    private async Task Fetch(HttpRequestMessage message, Func<byte[], object?>? decode)
    {
        byte[] bytes = [];
        object? decoded = null;
        string? error = null;
        var status = 0;
        try
        {
            using (message)
            using (var response = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _cancel.Token))
            {
                status = (int)response.StatusCode;
                if (!response.IsSuccessStatusCode)
                    error = $"The server answered {status} {response.ReasonPhrase}.";
                _encoding = EncodingOf(response.Content.Headers.ContentType?.CharSet);
                Length = response.Content.Headers.ContentLength ?? 0;
                bytes = await Read(response.Content);
                decoded = decode?.Invoke(bytes);
            }
        }
        catch (Exception problem)
        {
            error = problem.InnerException == null ? problem.Message : $"{problem.Message} {problem.InnerException.Message}";
        }
        MainThread.Post(() =>
        {
            if (IsDone)
                return;
            (Bytes, Decoded, Status) = (bytes, decoded, status);
            End(error);
        });
    }

    private async Task<byte[]> Read(HttpContent content)
    {
        await using var from = await content.ReadAsStreamAsync(_cancel.Token);
        // The announced length is only a hint: memory grows with what really arrives.
        using var to = new MemoryStream((int)Math.Clamp(Length, 0, 1 << 20));
        var piece = new byte[1 << 16];
        int count;
        while ((count = await from.ReadAsync(piece, _cancel.Token)) > 0)
        {
            to.Write(piece, 0, count);
            Received = to.Length;
            if (Length > 0)
                Progress = Math.Min(1, (float)Received / Length);
        }
        return to.ToArray();
    }

    private void End(string? error)
    {
        if (IsDone)
            return;
        Finish(error);
        Running.Remove(this);
        _cancel.Cancel();
    }

    /// <summary>Ends what took too long, by the engine's clock.</summary>
    internal static void CheckTimes()
    {
        // Whoever hears of one end may bring about others.
        for (var i = Running.Count - 1; i >= 0; i = Math.Min(i, Running.Count) - 1)
        {
            if (Clock.Real >= Running[i]._deadline)
                Running[i].End("The request timed out.");
        }
    }

    private static Encoding EncodingOf(string? name)
    {
        try
        {
            return string.IsNullOrEmpty(name) ? Encoding.UTF8 : Encoding.GetEncoding(name.Trim('"'));
        }
        catch (ArgumentException)
        {
            return Encoding.UTF8;
        }
    }
}

/// <summary>Answers file:// addresses from the disk, so that callers need not care where a file lies.</summary>
internal sealed class FileAddresses(HttpMessageHandler others) : DelegatingHandler(others)
{
    private const string Scheme = "file://";

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        if (request.RequestUri is not { IsFile: true } address)
            return base.SendAsync(request, cancel);
        if (!File.Exists(address.LocalPath))
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound) { ReasonPhrase = "No such file" });
        return Task.FromResult(new HttpResponseMessage { Content = new StreamContent(File.OpenRead(address.LocalPath)) });
    }

    /// <summary>File addresses are put together from plain paths, which may hold "#", "%" or "?" and begin with several slashes.</summary>
    public static string Escape(string url)
    {
        if (!url.StartsWith(Scheme, StringComparison.OrdinalIgnoreCase))
            return url;
        // Two backslashes stand before the name of a computer that shares the folder.
        var root = url.AsSpan(Scheme.Length).StartsWith(@"\\") ? "//" : "/";
        var path = url[Scheme.Length..].Replace('\\', '/').TrimStart('/');
        return Scheme + root + path.Replace("%", "%25").Replace("#", "%23").Replace("?", "%3F");
    }
}
