using System.Globalization;
using Engine;

namespace Client;

public delegate void PhpPostDelegate(string? text, object? param);

public delegate void ZemiWebRequestDelegate(WebRequest? www, string? error);

/// <summary>One form on its way to the web interface, and who wants to hear of it.</summary>
public sealed class UpdateRequest
{
    public const int Running = 0;
    public const int Failed = 1;
    public const int Done = 2;
    public const int TimedOut = 3;
    public const int NoFile = 2;

    // When the present form went out.
    private double st;

    public WebRequest? www { get; private set; }

    /// <summary>Goes first into the script functions, which are called only when it is there.</summary>
    public LuaTable? table;

    public LuaFunction? doneFun;
    public LuaFunction? errorFun;
    public PhpPostDelegate? doneCFun;
    public PhpPostDelegate? errorCFun;
    public ZemiWebRequestDelegate? errorCFun2;
    public object? param;
    public float outTime = 15;
    public string? uploadFileName;
    public bool isDelete;

    public int updatePhpPost(string url, string tokenstr)
    {
        Send(WebRequest.PostForm(url, [KeyValuePair.Create("tokenstr", tokenstr)]));
        return 0;
    }

    /// <summary>Uploads a picture with the player's identity, signed.</summary>
    public int updateFile(string url, byte[] bytes, string saveName)
    {
        var form = new List<KeyValuePair<string, string>>();
        Send(WebRequest.PostForm(getUploadUrl(url, form), form, new FormFile("file", saveName, "image/png", bytes)));
        Log.Info($"updateFile:{bytes.Length}");
        return 0;
    }

    /// <summary>Says in the form whose picture it is. The address stays as it is.</summary>
    public string getUploadUrl(string url, List<KeyValuePair<string, string>> form)
    {
        var role = Session.Role();
        var (id, time) = (role.Id.ToString(CultureInfo.InvariantCulture), ServerClock.TimeText);
        form.Add(KeyValuePair.Create("channel", SceneData.channel));
        form.Add(KeyValuePair.Create("server", getServerDataFlag()));
        form.Add(KeyValuePair.Create("role_name", role.Name));
        form.Add(KeyValuePair.Create("role_id", id));
        form.Add(KeyValuePair.Create("time", time));
        form.Add(KeyValuePair.Create("sign", getSign(id, time, Settings.Current.UploadSalt)));
        return url;
    }

    public string getSign(string roleId, string time, string key) => Utils.GetMD5HashCode(roleId + time + key);

    public int updateFile(string url, string str, string saveName)
    {
        uploadFileName = str;
        try
        {
            var bytes = File.ReadAllBytes(str);
            return bytes.Length == 0 ? NoFile : updateFile(url, bytes, saveName);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Log.Warning($"{str} can't be uploaded: {problem.Message}");
            return NoFile;
        }
    }

    private void Send(WebRequest request)
    {
        www?.Dispose();
        (www, st) = (request, Clock.Real);
    }

    public string getServerDataFlag() => Scripts.Ask<string>("c_getServerDataFlag") ?? "";

    public int isDone() => www switch
    {
        null or { IsDone: true, Error: not null } => Failed,
        { IsDone: true } => Done,
        _ => Clock.Real - st > outTime ? TimedOut : Running,
    };

    /// <summary>What the server has answered.</summary>
    public string? getRs() => www?.Text;

    public void callDone()
    {
        if (table != null)
            doneFun?.Call(table, getRs());
        doneCFun?.Invoke(getRs(), param);
    }

    public void callError(string? str)
    {
        if (table != null)
            errorFun?.Call(table, str ?? www?.Error);
        errorCFun?.Invoke(str, param);
        errorCFun2?.Invoke(www, str);
    }

    public void dispose()
    {
        www?.Dispose();
        table?.Release();
        doneFun?.Release();
        errorFun?.Release();
        www = null;
        table = null;
        doneFun = null;
        errorFun = null;
        doneCFun = null;
        errorCFun = null;
        errorCFun2 = null;
    }
}
