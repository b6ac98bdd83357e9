/*
 * Answers the client's HTTP requests on the loopback address with fixed replies, a server list
 * that leads to the game port, and what UpdateFiles finds. The constructor opens the listener and
 * starts Serve, which hands each request to the thread pool. Answers may therefore run side by
 * side; the fields they share are set before Serve starts. ReplyTo chooses the body by path, and
 * Answer sends it.
 */
using System.Net;
using System.Text;
using System.Text.Json;

namespace Server;

/// <summary>
/// What the client asks over HTTP: versions, server list, notices, reports; and the updates below /data/.
/// </summary>
public sealed class WebInterface : IDisposable
{
    private readonly HttpListener _listener;
    private readonly int _gamePort;
    private readonly UpdateFiles _files;

    public WebInterface(int port, int gamePort, string files)
    {
        (_gamePort, _files) = (gamePort, new UpdateFiles(files));
        // Port 0 asks for any free one; the out parameter then overwrites it, so Port names the
        // one really in use.
        _listener = port != 0 ? Listen(port) : ListenAnywhere(out port);
        Port = port;
        _ = Serve();
    }

    public int Port { get; }

    private static HttpListener Listen(int port)
    {
        var listener = new HttpListener();
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        listener.Start();
        return listener;
    }

    /// <summary>The system only names a free port: somebody else may take it before we listen there.</summary>
    private static HttpListener ListenAnywhere(out int port)
    {
        // Another free port is tried when one is lost: left runs from 20 down to 0, so the 21st
        // failure passes the filter and reaches the caller.
        for (var left = 20; ; left--)
        {
            port = FreePort();
            try
            {
                return Listen(port);
            }
            catch (HttpListenerException) when (left > 0)
            {
            }
        }
    }

    private static int FreePort()
    {
        var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        var port = ((IPEndPoint)probe.LocalEndpoint).Port;
        // The probe has to let go of the port before the HTTP listener can take it.
        probe.Stop();
        return port;
    }

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                var request = await _listener.GetContextAsync();
                _ = Task.Run(() => Answer(request));
            }
        }
        catch (Exception problem) when (problem is HttpListenerException or ObjectDisposedException)
        {
            // The server ends.
        }
    }

    private void Answer(HttpListenerContext context)
    {
        try
        {
            var reply = ReplyTo(context.Request);
            context.Response.StatusCode = reply == null ? 404 : 200;
            // Headers leave with the first bytes of the body, so status and length are set before
            // the write.
            context.Response.ContentLength64 = reply?.Length ?? 0;
            context.Response.OutputStream.Write(reply ?? []);
            context.Response.Close();
        }
        catch (HttpListenerException)
        {
            // The client no longer waits.
        }
        catch (Exception problem)
        {
            Console.Error.WriteLine($"{context.Request.RawUrl}: {problem}");
            context.Response.StatusCode = 500;
            context.Response.Close();
        }
    }

    /// <summary>
    /// Null becomes a 404, while an empty text is a 200 without a body. A "lastsvn" that is missing
    /// or no number counts as 0.
    /// </summary>
    private byte[]? ReplyTo(HttpListenerRequest request) => request.Url!.AbsolutePath switch
    {
        "/velk/serverNew2/mark" => Text(Wrap($$"""{"res":0,"cdn_host":"127.0.0.1:{{Port}}"}""")),
        "/velk/version" => Text(_files.Newer(request.QueryString["plat"] ?? "", int.TryParse(request.QueryString["lastsvn"], out var mini) ? mini : 0)),
        "/velk/serverNew2/serversrecom" or "/velk/serverNew2/serverstype" or "/velk/serverNew2/server" => Text(Servers()),
        "/velk/notice/login_notice" => Text("""[{"title":"Welcome","text":"The realm has opened its gates."}]"""),
        "/velk/shield_word" or "/velk/serverLast" or "/connector/client" => Text(""),
        var path when path.StartsWith("/velk/logClient/", StringComparison.Ordinal) => Text(""),
        var path when path.StartsWith("/data/", StringComparison.Ordinal) => _files.Get(Uri.UnescapeDataString(path["/data/".Length..])),
        _ => null,
    };

    private string Servers() => JsonSerializer.Serialize(new[]
    {
        Server(1, "Dawnhaven", "open"),
        Server(2, "Silverbrook", "open"),
        Server(3, "Emberfall", "busy"),
    });

    /// <summary>
    /// The property names become the JSON keys, so renaming one changes the reply.
    /// </summary>
    private object Server(int number, string name, string state) => new
    {
        sort = number,
        name,
        state,
        hostname = "",
        server_addr = "127.0.0.1",
        server_port = _gamePort,
        sign = "s",
        tick = "0",
        flag = number.ToString(),
    };

    private static byte[] Text(string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>The two layers of Base64 that replies of this address come in, each with its count of letters too many.</summary>
    private static string Wrap(string json)
    {
        // For the text "a", Base64 gives "YQ==", inner is "YQ||0", and the result is "0WVF8fDA|":
        // the extra 0 stands last inside, but first outside.
        var inner = Convert.ToBase64String(Text(json)).Replace('=', '|') + "0";
        return "0" + Convert.ToBase64String(Text(inner)).Replace('=', '|');
    }

    /// <summary>
    /// Closing makes the waiting GetContextAsync fail, which ends the loop in Serve.
    /// </summary>
    public void Dispose() => _listener.Close();
}
