using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client;

/// <summary>The server that the player has chosen, and the way to it.</summary>
internal static class ServerChoice
{
    private static readonly TimeSpan LongestLookUp = TimeSpan.FromSeconds(5);

    // The system knows many names itself, and scripts may ask for the address in their next line.
    private static readonly TimeSpan AtOnce = TimeSpan.FromMilliseconds(30);

    private static Task<string?>? _lookUp;

    /// <summary>False while the server's name is still looked up.</summary>
    public static bool HasAddress()
    {
        if (_lookUp is { IsCompleted: false })
            return false;
        if (_lookUp?.Result is { } address)
            LoginData.gatewayIP = address;
        _lookUp = null;
        return true;
    }

    /// <summary>Takes an entry of the server list as the server to connect to.</summary>
    public static void Take(LuaTable entry)
    {
        var server = new ScriptValue(entry);
        var name = server["hostname"].TextOrNull;
        // Serves also when the name leads nowhere.
        LoginData.gatewayIP = string.IsNullOrEmpty(name) ? server["server_addr"].Text : server["server_addr"].TextOrNull ?? "";
        _lookUp = AddressOf(name);
        _lookUp.Wait(AtOnce);
        HasAddress();
        LoginData.gatewayPort = server["server_port"].ToInt;
        // Crosswise, as the servers expect it.
        ServerConfig.flag = server["sign"].Text;
        ServerConfig.time = server["tick"].Text;
        ServerConfig.sign = server["flag"].Text;
        ServerConfig.serverId = server["sort"].ToInt;
        ServerConfig.serverName = server["name"].Text;
    }

    private static async Task<string?> AddressOf(string? hostname)
    {
        if (string.IsNullOrEmpty(hostname))
            return null;
        try
        {
            var addresses = await Dns.GetHostAddressesAsync(hostname).WaitAsync(LongestLookUp).ConfigureAwait(false);
            return addresses.FirstOrDefault()?.ToString();
        }
        catch (Exception problem) when (problem is SocketException or TimeoutException or ArgumentException)
        {
            Log.Info($"The server's name \"{hostname}\" leads nowhere: {problem.Message}");
            return null;
        }
    }
}
