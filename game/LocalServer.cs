using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// The realm's server as a process of its own. It ends with us, however we end: it watches the pipe that we hold. When it dies
/// before, it is started again at the same places.
/// </summary>
public sealed partial class LocalServer : IDisposable
{
    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(10);
    private static readonly TimeSpan PauseAfterDeath = TimeSpan.FromSeconds(1);

    private readonly string _arguments;
    private readonly Lock _starting = new();
    private readonly Task<string?> _firstLine;
    private Process _process;
    private (int Game, int Web)? _ports;
    private bool _isOver;

    public LocalServer(string arguments)
    {
        _arguments = arguments;
        _process = Start(arguments);
        _firstLine = _process.StandardOutput.ReadLineAsync();
    }

    /// <summary>Where it listens. Waits for it to start, which it does while the window opens.</summary>
    public (int Game, int Web) Ports => _ports ??= ReadPorts();

    /// <summary>Turns the clock of a server that runs by hand, and returns when that time has passed there. Does nothing for a dead one.</summary>
    public void Advance(int milliseconds)
    {
        _ = Ports;
        lock (_starting)
        {
            if (_isOver || _process.HasExited)
                return;
            _process.StandardInput.WriteLine(milliseconds);
            _process.StandardInput.Flush();
            _process.StandardOutput.ReadLine();
        }
    }

    /// <summary>Ends it as a crash would.</summary>
    public void Kill()
    {
        lock (_starting)
        {
            _process.Kill();
            // Until it is gone it looks alive, and the pipe breaks under whoever writes to it.
            _process.WaitForExit();
        }
    }

    private Process Start(string arguments)
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Server.exe" : "Server");
        var process = new Process
        {
            StartInfo = new ProcessStartInfo(program, $"--attached {arguments}")
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                UseShellExecute = false,
                CreateNoWindow = true,
                // On the runtime that we run on: the system may know of no other. In a player's folder the server has its own and does not ask.
                Environment = { ["DOTNET_ROOT"] = Path.GetFullPath(Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "..", "..", "..")) },
            },
            EnableRaisingEvents = true,
        };
        process.Exited += (_, _) => _ = StartAgain();
        process.Start();
        return process;
    }

    private async Task StartAgain()
    {
        await Task.Delay(PauseAfterDeath);
        lock (_starting)
        {
            // One that has never listened has told why, and would fail again.
            if (_isOver || _ports is not var (game, web))
                return;
            _process.Dispose();
            _process = Start($"--game {game} --web {web} {_arguments}");
        }
    }

    private (int, int) ReadPorts()
    {
        var line = _firstLine.Wait(LongestStart) ? _firstLine.Result : null;
        var match = ListeningLine().Match(line ?? "");
        if (!match.Success)
            throw new IOException($"The realm's server has not started. {line}");
        return (int.Parse(match.Groups[1].Value), int.Parse(match.Groups[2].Value));
    }

    public void Dispose()
    {
        lock (_starting)
        {
            _isOver = true;
            _process.StandardInput.Close();
            if (!_process.WaitForExit(2000))
                _process.Kill();
            _process.Dispose();
        }
    }

    [GeneratedRegex(@"^listening game=(\d+) web=(\d+)$")]
    private static partial Regex ListeningLine();
}
