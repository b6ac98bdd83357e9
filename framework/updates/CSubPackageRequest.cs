using System.Globalization;
using System.Net.Sockets;
using System.Text;
using Engine;

namespace Client;

/// <summary>
/// Fetches one file after the other over a connection of its own that stays open, on a thread of its own. For downloads that must
/// not share the usual web requests. The client keeps it ready and does not use it itself.
/// </summary>
public sealed class CSubPackageRequest(string server, int port) : IDisposable
{
    private const int SilenceMilliseconds = 5001;
    private const int LargestFile = 20971520;
    private const string LengthField = "Content-Length: ";

    private TcpClient? _connection;
    private Operation<byte[]>? _file;

    public byte[] bytes => _file?.Result ?? [];

    public int fileLength => bytes.Length;

    public bool isDone => _file is { IsDone: true, Error: null };

    public bool isLoading => _file is { IsDone: false };

    public string error { get; private set; } = "";

    public string url { get; private set; } = "";

    public static string GetRequest(string url, string host) => $"GET {url} HTTP/1.1\r\nHost: {host}\r\n\r\n";

    /// <summary>To be run by a component. Calls back at the end, however it ends; a second file has to wait for the first.</summary>
    public IEnumerator<Wait> RequestDownload(string url, Action<object?> callback, object? param)
    {
        if (isLoading)
            throw new InvalidOperationException("CSubPackageSocket Error Duplicate RequestDownload !");
        (this.url, error) = (url, "");
        var file = _file = Worker.Run(() => Fetch(url));
        yield return Wait.For(file);
        if (file.Error != null)
        {
            error = $"CSubPackageSocket Error {file.Error}";
            Close();
        }
        callback(param);
    }

    /// <summary>Breaks the download off.</summary>
    public void Pause() => Close();

    public void Release() => Close();

    public void Dispose() => Close();

    private void Close() => Interlocked.Exchange(ref _connection, null)?.Dispose();

    private TcpClient Connect()
    {
        // Readable while nobody is to say anything: the server has closed it since the last file.
        if (_connection is { Connected: true } known && !known.Client.Poll(0, SelectMode.SelectRead))
            return known;
        Close();
        // Known before it connects, so that this can be broken off, too.
        var made = _connection = new TcpClient { ReceiveTimeout = SilenceMilliseconds, SendTimeout = SilenceMilliseconds };
        made.Connect(server.Split(':')[0], port);
        return made;
    }

    private byte[] Fetch(string url)
    {
        var stream = Connect().GetStream();
        stream.Write(Encoding.ASCII.GetBytes(GetRequest(url, url.Split('/')[2])));

        var head = new StringBuilder();
        while (!head.ToString().EndsWith("\r\n\r\n", StringComparison.Ordinal))
            head.Append((char)Next(stream));
        var lines = head.ToString().Split("\r\n");
        // The page of an error is not the file.
        if (lines[0].Split(' ') is not [_, "200", ..])
            throw new IOException($"The server answers {lines[0]}.");
        var length = Array.Find(lines, static line => line.StartsWith(LengthField, StringComparison.OrdinalIgnoreCase))?[LengthField.Length..];
        if (!int.TryParse(length, CultureInfo.InvariantCulture, out var size) || size is < 0 or > LargestFile)
            throw new IOException($"\"{length}\" is no length of a file.");
        var file = new byte[size];
        stream.ReadExactly(file);
        return file;
    }

    private static int Next(NetworkStream stream) => stream.ReadByte() is >= 0 and var next ? next : throw new EndOfStreamException("The server has closed the connection.");
}
