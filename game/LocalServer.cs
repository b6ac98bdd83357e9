using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// The realm's server as a process of its own. It ends with us, however we end: it watches the pipe that we hold.
/// </summary>
public sealed partial class LocalServer : IDisposable
{
    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(10);

    private readonly Process _process;
    private readonly Task<string?> _firstLine;
    private (int Game, int Web)? _ports;

    public LocalServer(string arguments)
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "server");
        _process = Process.Start(new ProcessStartInfo("dotnet", $"\"{Path.Combine(folder, "Server.dll")}\" {arguments}")
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            UseShellExecute = false,
        }) ?? throw new InvalidOperationException("The realm's server does not start.");
        _firstLine = _process.StandardOutput.ReadLineAsync();
    }

    /// <summary>Where it listens. Waits for it to start, which it does while the window opens.</summary>
    public (int Game, int Web) Ports => _ports ??= ReadPorts();

    private (int, int) ReadPorts()
    {
        var line = _firstLine.Wait(LongestStart) ? _firstLine.Result : null;
        var match = ListeningLine().Match(line ?? "");
        if (!match.Success)
            throw new InvalidOperationException($"The realm's server has not started: {line}");
        return (int.Parse(match.Groups[1].Value), int.Parse(match.Groups[2].Value));
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        if (!_process.WaitForExit(2000))
            _process.Kill();
        _process.Dispose();
    }

    [GeneratedRegex(@"^listening game=(\d+) web=(\d+)$")]
    private static partial Regex ListeningLine();
}
