using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Client;

/// <summary>Plugs the connection into the platform's service below it, whose news may end a game.</summary>
internal sealed class AccountLine : IAccountLine
{
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "The service below can't look for us.")]
    internal static void PlugIn() => SDKMessageHandle.Line = new AccountLine();

    public void NetLost()
    {
        if (!Line.IsReturning && Session.IsInGame)
            ConnectionManager.getInstace().errorAlert(LanUtil.getValue(10003), true);
    }

    public void LoggedOut() => ConnectionManager.getInstace().sdkLoginOut();

    public void Close() => ConnectionManager.getInstace().closeConnenction(Connection.MAIN_SOCKET);
}
