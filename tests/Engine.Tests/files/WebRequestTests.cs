/*
 * Sends requests to a small HTTP server in the same process and checks how each one ends. Serve
 * starts the server on a free port and answers calls in a background task, choosing the behaviour
 * by path; Stop closes it. Requests make progress for the tests only through Loop.Frame, which
 * Wait calls until a condition holds. The clock is the field _now, so a timeout comes only when a
 * test moves it, however long the real waiting takes.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests;

/// <summary>Against a real server on the loopback address.</summary>
[Fresh]
public class WebRequestTests
{
    private readonly HttpListener _server = new();
    private string _address = "";
    private double _now;
    /// <summary>
    /// Body of the last call to a path without a case of its own. Answer fills it before it closes
    /// the response, so it can be read once the request is finished.
    /// </summary>
    private string _heard = "";

    [SetUp]
    public void Serve()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        // Port 0 lets the system pick a free port. The listener is disposed before the server
        // starts, as both can't hold the same port.
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            _address = $"http://{free.LocalEndpoint}/";
        }
        _server.Prefixes.Add(_address);
        _server.Start();
        // Calls are answered one after another. The loop has no exit of its own: closing the
        // server makes the pending wait throw, which ends the task, and nobody observes that
        // exception.
        _ = Task.Run(async () =>
        {
            while (true)
                Answer(await _server.GetContextAsync());
        });
    }

    [TearDown]
    public void Stop() => _server.Close();

    private void Answer(HttpListenerContext call)
    {
        var response = call.Response;
        switch (call.Request.Url!.AbsolutePath)
        {
            case "/text":
                response.ContentType = "text/plain; charset=iso-8859-1";
                // In Latin-1 this is 5 bytes, in UTF-8 it would be 7, so the text comes out right
                // only if the charset of the header is obeyed.
                response.Close(Encoding.Latin1.GetBytes("Grüße"), false);
                break;
            case "/missing":
                response.StatusCode = 404;
                response.Close("gone"u8.ToArray(), false);
                break;
            case "/broken":
                // Promises far more than it sends and then cuts the connection, so the client
                // meets an end in the middle of a body.
                response.ContentLength64 = 1_000_000_000_000;
                response.OutputStream.Write(new byte[100_000]);
                response.OutputStream.Flush();
                response.Abort();
                break;
            case "/slow":
                // Half of the promised bytes arrive and the response stays open, which holds the
                // request at a progress of exactly 0.5 until it times out or is disposed.
                response.ContentLength64 = 200_000;
                response.OutputStream.Write(new byte[100_000]);
                response.OutputStream.Flush();
                break;
            default:
                _heard = new StreamReader(call.Request.InputStream).ReadToEnd();
                response.Close("ok"u8.ToArray(), false);
                break;
        }
    }

    /// <summary>
    /// Runs a frame and checks again every millisecond, for at most ten real seconds. The engine's
    /// clock stands still meanwhile.
    /// </summary>
    private static void Wait(Func<bool> until) => Assert.That(() =>
    {
        Loop.Frame();
        return until();
    }, Is.True.After(10_000, 1));

    /// <summary>
    /// Insists that the request is still open right after it was made, even if it is bound to fail,
    /// and then runs frames until it is done.
    /// </summary>
    private static WebRequest Finished(WebRequest request)
    {
        Assert.That(request.IsDone, Is.False, "nothing ends in the middle of a frame");
        Wait(() => request.IsDone);
        return request;
    }

    [Test]
    public void An_answer_comes_with_text_and_status()
    {
        var text = Finished(WebRequest.Get(_address + "text"));
        Assert.That((text.Error, text.Text, text.Status, text.Progress), Is.EqualTo(((string?)null, "Grüße", 200, 1f)));
        var missing = Finished(WebRequest.Get(_address + "missing"));
        // An error status sets the error but keeps the body that came with it.
        Assert.That((missing.Error, missing.Text), Is.EqualTo(("The server answered 404 Not Found.", "gone")));
        // Bytes that are no picture decode to null without making the request itself fail.
        var picture = Finished(WebRequest.Get(_address + "text", decode: static bytes => Texture.Decode(bytes)));
        Assert.That((picture.Error, picture.Decoded, picture.Bytes.Length), Is.EqualTo(((string?)null, (object?)null, 5)));
    }

    [Test]
    public void Every_request_ends()
    {
        Assert.That(Finished(WebRequest.Get(_address + "broken")).Error, Is.Not.Null, "the connection broke");
        // An address that can't be parsed fails at once, without a frame, which is why this
        // request doesn't go through Finished.
        Assert.That(WebRequest.Get("no address").Error, Does.Contain("no address"));
        Assert.That(Finished(WebRequest.Get("http://127.0.0.1:1/")).Error, Is.Not.Null, "nobody listens");
        Assert.That(Finished(WebRequest.Get("gopher://127.0.0.1/")).Error, Is.Not.Null);

        var slow = WebRequest.Get(_address + "slow", timeoutSeconds: 20);
        Wait(() => slow.Progress == 0.5f);
        // 19 of the 20 seconds leave the request open; the next 2 make it 21 and end it.
        _now += 19;
        Loop.Frame();
        Assert.That(slow.IsDone, Is.False);
        _now += 2;
        Loop.Frame();
        Assert.That(slow.Error, Does.Contain("timed out"));

        var cancelled = WebRequest.Get(_address + "slow");
        Wait(() => cancelled.Progress == 0.5f);
        // Disposing ends the request on the spot: no frame runs before the check.
        cancelled.Dispose();
        Assert.That((cancelled.IsDone, cancelled.Error), Is.EqualTo((true, "The request was cancelled.")));
    }

    [Test]
    public void Whoever_hears_of_a_timeout_may_give_up_the_rest()
    {
        var others = new[] { WebRequest.Get(_address + "slow"), WebRequest.Get(_address + "slow") };
        var late = WebRequest.Get(_address + "slow", timeoutSeconds: 1);
        // The callback disposes the two other open requests within the very frame that finds the
        // timeout, so whatever goes through the open requests must bear their ending meanwhile.
        late.Then(() => Array.ForEach(others, static other => other.Dispose()));
        _now += 2;
        Loop.Frame();
        Assert.That(others.Append(late).All(static request => request.IsDone));
    }

    [Test]
    public void Forms_carry_fields_and_files()
    {
        var fields = new Dictionary<string, string> { ["name"] = "a&b=ü" };
        Finished(WebRequest.PostForm(_address, fields));
        Assert.That(_heard, Is.EqualTo("name=a%26b%3D%C3%BC"));
        // With a file the form is sent in parts: the field travels unescaped, while the quote in
        // the file name becomes %22 so that it can't end the quoted name early.
        Finished(WebRequest.PostForm(_address, fields, new FormFile("file", "x\".png", "image/png", "PIXELS"u8.ToArray())));
        Assert.That(_heard, Does.Contain("a&b=ü").And.Contain("PIXELS").And.Contain("image/png").And.Contain("filename=\"x%22.png\""));
    }

    [Test]
    public void Files_are_fetched_by_address_whatever_their_names()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        // The percent sign, hash and question mark have a meaning in an address, so the file is
        // found only if they are taken as part of its name. Windows allows no question mark in
        // file names.
        var file = Path.Combine(folder, "50% of #1 ü?.txt");
        if (OperatingSystem.IsWindows())
            file = file.Replace("?", "");
        File.WriteAllText(file, "inside");
        Assert.That(Finished(WebRequest.Get("file://" + file)).Text, Is.EqualTo("inside"));
        Assert.That(Finished(WebRequest.Get("file:///" + file)).Text, Is.EqualTo("inside"));
        Assert.That(Finished(WebRequest.Get("file://" + file + "2")).Error, Does.Contain("No such file"));
        Directory.Delete(folder, recursive: true);
    }

    [TestCase(@"file://\\nas\games/50%.ab", ExpectedResult = @"\\nas\games\50%.ab")]
    [TestCase(@"file://C:\games/a.ab", ExpectedResult = @"C:\games\a.ab")]
    public string Folders_of_Windows_are_found_also_on_other_computers(string address)
    {
        var disk = new Disk();
        // The client is replaced so that the request reaches Disk instead of a real folder; only
        // the address it asks for matters here.
        WebRequest.Client = new HttpClient(disk);
        Finished(WebRequest.Get(address));
        return disk.Asked!.LocalPath;
    }

    private sealed class Disk : HttpMessageHandler
    {
        public Uri? Asked { get; private set; }

        /// <summary>
        /// Notes the address and answers at once with an empty success.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Asked = request.RequestUri;
            return Task.FromResult(new HttpResponseMessage());
        }
    }
}
