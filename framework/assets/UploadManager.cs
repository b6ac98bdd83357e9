using System.Globalization;
using System.Text;
using Engine;

namespace Client;

/// <summary>Posts forms to the web interface: small encrypted texts, and pictures. Looks ten times a second whether they have arrived.</summary>
[Scripted]
public sealed class UploadManager
{
    private const float CheckSeconds = 0.1f;

    private static readonly UploadManager _instance = new();

    private readonly List<UpdateRequest> uploadList = [];
    private bool isRunning;

    public static UploadManager getInstance() => _instance;

    /// <summary>Posts "a=1&amp;b=2" as encrypted JSON; the table can switch off either.</summary>
    public void uploadPhpPost(LuaTable tab)
    {
        var (url, content) = (LuaText.Of(tab["url"]), LuaText.Of(tab["tokenstr"]));
        Log.Info($"{LuaText.Of(tab["namestr"])}:  {url}");
        if (!tab.Contains("noJson"))
            content = AESClass.decodeSdkStrToJson(content);
        if (!tab.Contains("noEncry"))
            content = AESClass.randomKeyAndEncryContent(content);
        var request = new UpdateRequest
        {
            table = tab["lt"] as LuaTable,
            doneFun = tab["doneFun"] as LuaFunction,
            errorFun = tab["errorFun"] as LuaFunction,
        };
        if (float.TryParse(LuaText.Of(tab["outTime"]), CultureInfo.InvariantCulture, out var seconds))
            request.outTime = seconds;
        request.updatePhpPost(url, content);
        Queue(request);
    }

    [Unscripted]
    public void uploadPhpPostC(string uploadUrl, string tokenstr, PhpPostDelegate? doneCFun, PhpPostDelegate? errorCFun, ZemiWebRequestDelegate? errorCFun2, object? param, float outTime)
    {
        Log.Info($"uploadPhpPostC:  {uploadUrl}");
        Post(uploadUrl, AESClass.decodeSdkStrToJson(tokenstr), doneCFun, errorCFun, errorCFun2, param, outTime);
    }

    [Unscripted]
    public void uploadPhpPostC(string uploadUrl, Dictionary<string, object?> formData, PhpPostDelegate? doneCFun, PhpPostDelegate? errorCFun, ZemiWebRequestDelegate? errorCFun2, object? param, float outTime, bool islog)
    {
        if (islog)
            Log.Info($"uploadPhpPostC:  {uploadUrl}");
        Post(uploadUrl, JsonUtil.dictionaryToJson(formData), doneCFun, errorCFun, errorCFun2, param, outTime);
    }

    private void Post(string url, string json, PhpPostDelegate? done, PhpPostDelegate? failed, ZemiWebRequestDelegate? failedRequest, object? param, float seconds)
    {
        var request = new UpdateRequest { doneCFun = done, errorCFun = failed, errorCFun2 = failedRequest, param = param, outTime = seconds };
        request.updatePhpPost(url, AESClass.randomKeyAndEncryContent(json));
        Queue(request);
    }

    /// <summary>Uploads a PNG or JPEG. The scripts give its bytes or its path, which are both texts to them; no path begins like a picture.</summary>
    public void uploadFile(string uploadUrl, byte[] bytes, string saveName, LuaTable? lt, LuaFunction? doneFun, LuaFunction? errorFun, float outTime)
    {
        if (bytes is not [0x89 or 0xff, ..])
        {
            uploadFile(uploadUrl, Encoding.UTF8.GetString(bytes), saveName, lt, doneFun, errorFun, outTime);
            return;
        }
        var request = new UpdateRequest { table = lt, doneFun = doneFun, errorFun = errorFun, outTime = outTime };
        request.updateFile(uploadUrl, bytes, saveName);
        Queue(request);
    }

    /// <summary>A file that is on its way already starts again, and only the newest caller hears of it.</summary>
    [Unscripted]
    public void uploadFile(string uploadUrl, string str, string saveName, LuaTable? lt, LuaFunction? doneFun, LuaFunction? errorFun, float outTime)
    {
        var request = getByUploadFile(str) ?? new UpdateRequest();
        (request.table, request.doneFun, request.errorFun, request.outTime) = (lt, doneFun, errorFun, outTime);
        if (request.updateFile(uploadUrl, str, saveName) == UpdateRequest.NoFile)
            request.callError("no file");
        else
            Queue(request);
    }

    [Unscripted]
    public UpdateRequest? getByUploadFile(string str) => uploadList.Find(request => request.uploadFileName == str && !request.isDelete);

    private void Queue(UpdateRequest request)
    {
        if (!uploadList.Contains(request))
            uploadList.Add(request);
        doCheck();
    }

    [Unscripted]
    public void doCheck()
    {
        if (isRunning || uploadList.Count == 0)
            return;
        isRunning = true;
        FrameTimerManager.getInstance().add("upload", CheckSeconds, onCheckUpload, -1);
    }

    [Unscripted]
    public void stopCheck()
    {
        isRunning = false;
        FrameTimerManager.getInstance().removeCallback(onCheckUpload);
    }

    [Unscripted]
    public void onCheckUpload(float dt)
    {
        foreach (var request in uploadList.ToArray())
        {
            var state = request.isDone();
            if (state == UpdateRequest.Running || request.isDelete)
                continue;
            // Before the callbacks: one that throws must not be called again.
            request.isDelete = true;
            Guard.Call(
                () =>
                {
                    if (state == UpdateRequest.Done)
                        request.callDone();
                    else
                        request.callError(state == UpdateRequest.TimedOut ? "upload time out" : null);
                },
                "a callback of an upload");
        }
        foreach (var ended in uploadList.FindAll(static request => request.isDelete))
        {
            uploadList.Remove(ended);
            ended.dispose();
        }
        if (uploadList.Count == 0)
            stopCheck();
    }

    /// <summary>Drops all that is on its way, without a word to anybody.</summary>
    [Unscripted]
    public void dispose()
    {
        foreach (var request in uploadList)
            request.dispose();
        uploadList.Clear();
    }
}
