using System.Globalization;
using System.Security.Cryptography;

namespace Client;

/// <param name="progress">0 to 1.</param>
/// <param name="speed">Bytes a second.</param>
public delegate void EVENT_ELEMENT_HOTFIX_PROGRESS(float progress, float speed, long hasSize, long totalSize);

public delegate void EVENT_ELEMENT_HOTFIX_ERROR(HotfixError error);

public enum HotfixError
{
    ApplyError,
    ApplyResultDecodeError,
    HotfixDataError,
    HotfixBigUrlError,
}

public enum HotfixFlag
{
    No,
    Yes,
}

public enum HotfixUnit
{
    B,
    KB,
    MB,
    GB,
}

public enum HotfixType
{
    Force = 1,
    Selectable = 2,
}

/// <summary>The folders that an update can bring files for, by their names.</summary>
public enum HotfixResource
{
    audio,
    configs,
    effects,
    lua,
    maps,
    model,
    images,
    mounts,
    shader,
    uiatlas,
}

/// <summary>What the server says of the newest version: "flag|size|mini versions|big version|address of a new program|type".</summary>
public sealed class HotfixData
{
    private static readonly HotfixUnit[] Units = [HotfixUnit.KB, HotfixUnit.MB, HotfixUnit.GB, HotfixUnit.B];

    public HotfixFlag flag;
    public HotfixUnit totalSizeUnit;
    public float totalSize;
    public List<int> miniVerList = [];
    public int bigVer;
    public string newUrl = "";
    public HotfixType type;

    public int miniVerLast => miniVerList.Count > 0 ? miniVerList[^1] : 0;

    /// <summary>Null when fields are missing.</summary>
    public static HotfixData? Parse(string text)
    {
        if (text.Trim().Split('|') is not [var flag, var size, var minis, var big, var newUrl, var type, ..])
            return null;
        var unit = Units.FirstOrDefault(unit => size.EndsWith(unit.ToString(), StringComparison.Ordinal));
        return new HotfixData
        {
            flag = UtilObject.ToInt32(flag) == 0 ? HotfixFlag.No : HotfixFlag.Yes,
            totalSizeUnit = unit,
            totalSize = UtilObject.ToFloat(size.Replace(unit.ToString(), "").Trim()),
            miniVerList = [.. minis.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static mini => UtilObject.ToInt32(mini)).Order()],
            bigVer = UtilObject.ToInt32(big),
            newUrl = newUrl.Trim(),
            type = (HotfixType)UtilObject.ToInt32(type),
        };
    }

    /// <summary>Large enough to ask the player first.</summary>
    public bool IsLarge => totalSizeUnit == HotfixUnit.GB || (totalSizeUnit == HotfixUnit.MB && totalSize > 20);

    public string SizeText => totalSize.ToString(CultureInfo.CurrentCulture);
}

/// <summary>One file of an update.</summary>
public sealed class HotfixFile
{
    // What a list says that gives no checksum.
    private const string NoSum = "00000000000";

    public int miniVersion;
    public HotfixResource resource;
    public string url = "";
    public string savePath = "";
    public int size;
    public string md5 = NoSum;

    /// <summary>Only a full checksum says anything; some lists hold a row of zeros.</summary>
    internal bool HasSum => md5.Length == 32;

    internal bool IsSumOf(byte[] digest) => md5.Equals(Convert.ToHexString(digest), StringComparison.OrdinalIgnoreCase);

    /// <summary>An update that broke off has brought the file already, and nothing has changed it since.</summary>
    internal int BytesInPlace()
    {
        if (!HasSum || !File.Exists(savePath))
            return 0;
        using var present = File.OpenRead(savePath);
        return IsSumOf(MD5.HashData(present)) ? (int)present.Length : 0;
    }

    /// <summary>A line "name|size|md5"; null when it is none, or names a place outside its folder.</summary>
    internal static HotfixFile? Parse(string line, int miniVersion, HotfixResource resource, string folderUrl)
    {
        var fields = line.Split('|');
        if (fields.Length < 2 || !int.TryParse(fields[1], CultureInfo.InvariantCulture, out var size)
            || Engine.Folders.Inside(UpdatedFiles.NextFolder + resource, fields[0]) is not { } path)
            return null;
        return new HotfixFile
        {
            miniVersion = miniVersion,
            resource = resource,
            url = (folderUrl + fields[0]).Replace('\\', '/'),
            savePath = path,
            size = size,
            md5 = fields.Length > 2 ? fields[2].Trim() : NoSum,
        };
    }
}
