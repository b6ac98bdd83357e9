using System.Net;
using System.Net.Sockets;
using Engine;

namespace Client;

/// <summary>The server that the player has chosen, and the way to it.</summary>
internal static class ServerChoice
{
    private static readonly TimeSpan LongestLookUp = TimeSpan.FromSeconds(5);

    /// <summary>Takes an entry of the server list as the server to connect to.</summary>
    public static void Take(LuaTable entry)
    {
        var server = new ScriptValue(entry);
        LoginData.gatewayIP = AddressOf(server["hostname"].TextOrNull) ?? server["server_addr"].Text;
        LoginData.gatewayPort = server["server_port"].ToInt;
        // Crosswise, as the servers expect it.
        ServerConfig.flag = server["sign"].Text;
        ServerConfig.time = server["tick"].Text;
        ServerConfig.sign = server["flag"].Text;
        ServerConfig.serverId = server["sort"].ToInt;
        ServerConfig.serverName = server["name"].Text;
    }

    private static string? AddressOf(string? hostname)
    {
        if (string.IsNullOrEmpty(hostname))
            return null;
        try
        {
            var look = Dns.GetHostAddressesAsync(hostname);
            return look.Wait(LongestLookUp) ? look.Result.FirstOrDefault()?.ToString() : null;
        }
        catch (AggregateException problem) when (problem.InnerException is SocketException)
        {
            return null;
        }
    }
}
