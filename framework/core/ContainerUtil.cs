using Engine;

namespace Client;

/// <summary>The scene objects that everybody finds by name: "uiContainer", "camRoot", "pool" ...</summary>
[Scripted]
public static class ContainerUtil
{
    private static Dictionary<string, SceneObject?> _dic = [];

    /// <summary>The container, looked for in the scene the first time. It is never made here.</summary>
    public static SceneObject? getConainer(string name)
    {
        if (!_dic.TryGetValue(name, out var known) || !known.Exists())
            _dic[name] = known = Scenes.FindObject(name);
        return known;
    }

    [Unscripted]
    public static void addConainer(SceneObject? go)
    {
        if (go != null)
            _dic[go.Name] = go;
    }

    /// <summary>Each is looked for anew, but for the hidden ones, which no search finds: the game may end behind a window that hides its world.</summary>
    public static void clearAll() => _dic = _dic.Where(static known => known.Value.Exists() && !known.Value.ActiveInWorld).ToDictionary();

    /// <summary>The first descendant of that name: direct children first, then child by child. Subtrees whose name holds the ignored text are left out.</summary>
    public static SceneObject? findBoneTransform(SceneObject parent, string bone, string? ignoreStr = null)
    {
        if (ignoreStr != null && parent.Name.Contains(ignoreStr))
            return null;
        if (parent.Find(bone) is { } direct)
            return direct;
        foreach (var child in parent.Children)
        {
            if (findBoneTransform(child, bone, ignoreStr) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The path of an object from below the named ancestor, or from the root.</summary>
    public static string genName(SceneObject go, string stopName)
    {
        var path = go.Name;
        for (var above = go.Parent; above != null && above.Name != stopName; above = above.Parent)
            path = $"{above.Name}/{path}";
        return path;
    }
}
