using System.Collections;
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>What scripts reach by function and not by class. What stands behind a function has its room elsewhere.</summary>
[Scripted]
public static class LuaUtil
{
    // ---- commands and questions by number

    /// <summary>Runs a command. Most answer nothing, and a number that nobody knows does nothing.</summary>
    public static object? setValue(int index, object? value = null) => ScriptCommands.Run(index, value);

    /// <summary>A number that nobody answers gives nil.</summary>
    public static object? getValue(int index) => ScriptCommands.Ask(index);

    [Unscripted] public static IReadOnlyCollection<int> CommandNumbers => ScriptCommands.Numbers;

    // ---- lists, dictionaries, texts, numbers

    public static object? transToListType(int type_num, object?[] arr) => ScriptLists.transToListType(type_num, arr);

    public static object? tableToTypeList(int type_num, LuaTable table) => ScriptLists.tableToTypeList(type_num, table);

    public static object?[] ListToArray(object list) => ScriptCalls.ItemsOf(list);

    public static int collectType(object? collect) => ScriptLists.collectType(collect);

    public static object? dicHandle(int type, object dic, object? key = null, object? val = null) => ScriptLists.dicHandle(type, dic, key, val);

    public static DicEnumerator dicGetEnumerator(object dic) => ScriptLists.dicGetEnumerator(dic);

    public static object? listHandle(int type, object list, int index = 0, object? value = null) => ScriptLists.listHandle(type, list, index, value);

    public static bool strWith(string? str, string str2, bool isStart) =>
        str != null && (isStart ? str.StartsWith(str2, StringComparison.Ordinal) : str.EndsWith(str2, StringComparison.Ordinal));

    public static string? strReplace(string? str, string? str2, string? str3) =>
        str == null || str2 == null || str3 == null ? str : str.Replace(str2, str3, StringComparison.Ordinal);

    public static string bytesToString(byte[] arr, string? encoding) => ScriptLists.bytesToString(arr, encoding);

    public static byte[] stringToBytes(string str, string? encoding) => ScriptLists.stringToBytes(str, encoding);

    public static bool isCompareLong(object? param01, object? param02, int _type) => ScriptLists.isCompareLong(param01, param02, _type);

    public static object? getMiniValue(object data, string key, string _type) => ScriptLists.getMiniValue(data, key, _type);

    public static Color colorHx16toRGB(string? strHxColor) => Utils.ColorOf(strHxColor);

    /// <summary>Missing, or destroyed already.</summary>
    public static bool isNull(EngineObject? obj) => !obj.Exists();

    public static void log(string? str)
    {
        if (GlobalVar.no_tips && GlobalVar.walking && GlobalVar.hooking)
            OutLog.Log([str ?? "", "   ", Clock.Real.ToString(CultureInfo.InvariantCulture)]);
    }

    // ---- motions and pictures

    public static void PanelSpring(SceneObject obj, float x, float y, float z, float strength) => UiSpring.Begin(obj, new Vector3(x, y, z), strength);

    public static Dictionary<string, object?> Hash(params object?[] args) => ScriptPictures.Hash(args);

    public static void fluxOper(int type, SceneObject go, Dictionary<string, object?>? hash, LuaTable? table) => ScriptPictures.fluxOper(type, go, hash, table);

    /// <summary>A function to call with its argument when a motion has ended.</summary>
    [Unscripted] public sealed record FluxAction(object? param, LuaFunction? callBack) : MotionEnd(param, callBack);

    public static FluxAction fluxAction(object? param, LuaFunction? callBack) => new(param, callBack);

    public static RenderTexture CameraRenderTexture(Camera? camera, int width, int height, int depth) => ScriptPictures.CameraRenderTexture(camera, width, height, depth);

    public static void CameraRenderTextureClear(Camera? camera) => ScriptPictures.CameraRenderTextureClear(camera);

    public static Texture CaptureCamera(
        Camera camera, LuaTable pixelTable, LuaTable texTable, float textScale, int depth, int rendType, int textureFormat, int wrapMode, int filterMode, int compress) =>
        ScriptPictures.CaptureCamera(camera, pixelTable, texTable, textScale, depth, rendType, textureFormat, wrapMode, filterMode, compress);

    public static Texture ScaleTexture(Texture source, int targetWidth, int targetHeight) => ScriptPictures.ScaleTexture(source, targetWidth, targetHeight);

    /// <param name="filterModel">Counted as <see cref="TextureFilter"/> does.</param>
    public static void setTextureFilterModel(Texture? tex, int filterModel)
    {
        if (tex.Exists())
            tex.Filter = (TextureFilter)filterModel;
    }

    /// <summary>This engine has no motion vectors that could be switched off.</summary>
    public static void ContrSkinnedParam(SceneObject go, bool contr, bool singel)
    {
    }

    // ---- widgets by the names of their objects

    /// <summary>Puts the panels of all windows in order. One that joins an open window lies below everything until then.</summary>
    public static void updateWindowDepth(string windowName) => WindowMananger.getInstance().resortLayer(windowName);

    public static SceneObject? getUIItem(string str) => NamedItems.getUIItem(str);

    public static string getUIItemSize(string str) => NamedItems.getUIItemSize(str);

    public static Vector2 getPivotOffset(SimpleComponent ui) => NamedItems.getPivotOffset(ui);

    public static void callUIItemClick(string str) => NamedItems.callUIItemClick(str);

    public static void AddOrResert(SceneObject? go, int d_value, int id, bool isNow) => QuorUIManager.Instance.AddOrResert(go, d_value, id, isNow);

    public static void UpdateChildRenderQueueNow(SceneObject? go, int d_value, int renderQueue) => QuorUIManager.UpdateChildRenderQueueNow(go, d_value, renderQueue);

    public static void UpdateChildRenderQueueNowAll(SceneObject? go, int d_value, int renderQueue) =>
        QuorUIManager.UpdateChildRenderQueueNowAll(go, d_value, renderQueue);

    // ---- the server

    public static void addLuaMsg(int msgid, LuaTable? table, LuaFunction luaFun, bool disCs = false) =>
        ScriptListeners.Add(new LuaMsgStruct { msgid = msgid, ltable = table, luaFun = luaFun, disCs = disCs });

    /// <summary>By the name of a function in the table, which is looked up for each message.</summary>
    public static void addLuaMsg(int msgid, LuaTable? table, string luaFun, bool disCs = false) =>
        ScriptListeners.Add(new LuaMsgStruct { msgid = msgid, ltable = table, funName = luaFun, disCs = disCs });

    [Unscripted] public static List<LuaMsgStruct>? getLusMsgOperate(int msgid) => ScriptListeners.Of(msgid);

    /// <summary>Sends what <see cref="ProtolBuffer"/> holds, on the game connection.</summary>
    public static void sendSocket(int socketType) => ProtolBuffer.Send();

    [Unscripted] public static void Lua_tosetSoket(LuaTable _server_data) => ServerChoice.Take(_server_data);

    public static void relogin() => ConnectionManager.getInstace().relogin();

    public static void reconnectLoginOut(string platform) => ConnectionManager.getInstace().LoginAgain(platform);

    // ---- the world

    public static List<Vector3>? findPath(Vector3 st, Vector3 et) => Scene3DControl.getInstance().findPath(st, et);

    public static void setPlayerState(LuaTable lt) => ActionControl.SetByScript(lt);
}

/// <summary>What <see cref="LuaUtil"/> does, by number.</summary>
internal sealed class DoorCommands : ScriptCommands
{
    public DoorCommands() => Do(303, static value => LuaUtil.log(value.Text));
}
