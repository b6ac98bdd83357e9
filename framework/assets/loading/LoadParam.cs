using Engine;

namespace Client;

/// <summary>
/// A loaded resource. Whoever keeps it is counted under a name of his own; when nobody is left it stays for its keep time and
/// goes then.
/// </summary>
public class LoadParam
{
    /// <summary>Kept for the scripts, which switch it: bundles are always made without stopping the frame.</summary>
    public static bool isAsyncCreateRequest;

    private Dictionary<string, int>? reference = [];
    private double lastUseTime;
    private float _keepTime = 25;

    public string url { get; internal set; } = "";

    public int fileType { get; internal set; }

    /// <summary>The last part of the address.</summary>
    public string fileName => url[(url.LastIndexOf('/') + 1)..];

    /// <summary>Seconds that it stays after its last owner. Setting it starts them anew.</summary>
    public float keepTime
    {
        set
        {
            _keepTime = value;
            addKeepTime();
        }
    }

    public void addKeepTime() => lastUseTime = Clock.Real + _keepTime;

    /// <summary>It is built, well or not.</summary>
    public virtual bool isDone => true;

    /// <summary>Goes on with a build that takes several steps.</summary>
    public virtual void checkAsync()
    {
    }

    /// <summary>It can still be handed out.</summary>
    public virtual bool checkRes() => false;

    public virtual void decodeFromWww(WebRequest download) => initByBytes(download.Bytes);

    public virtual void initByBytes(byte[] bytes)
    {
    }

    public virtual void Destroy(bool removeAll) => reference = null;

    /// <summary>Nobody holds it, and its time is over (or does not matter).</summary>
    public virtual bool checkDispose(bool checkNoUse) => !haveEle() && (checkNoUse || Clock.Real >= lastUseTime);

    public void getOut(string str)
    {
        if (reference != null)
            reference[str] = reference.GetValueOrDefault(str) + 1;
    }

    public void returnTo(string str)
    {
        if (reference == null || !reference.TryGetValue(str, out var count))
            return;
        if (count > 1)
            reference[str] = count - 1;
        else
            reference.Remove(str);
        if (reference.Count == 0)
            addKeepTime();
    }

    public bool haveEle() => reference is { Count: > 0 };

    public bool isDestory() => reference == null;
}
