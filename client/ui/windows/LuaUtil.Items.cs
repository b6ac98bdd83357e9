using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Widgets by the names of their objects, for scripts.</summary>
public static partial class LuaUtil
{
    /// <summary>Puts the panels of all windows in order. One that joins an open window lies below everything until then.</summary>
    public static void updateWindowDepth(string windowName) => WindowMananger.getInstance().resortLayer(windowName);

    public static SceneObject? getUIItem(string str) =>
        ContainerUtil.getConainer("uiContainer") is { } container ? ContainerUtil.findBoneTransform(container, str) : null;

    private static UIComponent? ComponentOf(SceneObject? item) => item?.Get<PoolConnect>() is { isPool: true, poolTarget: UIComponent component } ? component : null;

    /// <summary>"width|height|x|y|z" of an item; its middle in the space of all windows.</summary>
    public static string getUIItemSize(string str)
    {
        if (getUIItem(str) is not { } item)
            return "0|0|0|0|0";
        var place = ContainerUtil.getConainer("uiContainer")!.ToLocal(item.Position);
        if (ComponentOf(item) is not { } component)
            return string.Create(CultureInfo.InvariantCulture, $"0|0|{(int)place.X}|{(int)place.Y}|{(int)place.Z}");
        var offset = component is SimpleComponent simple ? getPivotOffset(simple) : Vector2.Zero;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{component.width}|{component.height}|{offset.X + (int)place.X}|{offset.Y + (int)place.Y}|{(int)place.Z}");
    }

    /// <summary>From a widget's pivot to its middle.</summary>
    public static Vector2 getPivotOffset(SimpleComponent ui)
    {
        var (column, row) = (ui.pivot % 3, ui.pivot / 3);
        return new Vector2((1 - column) * (ui.width / 2), (row - 1) * (ui.height / 2));
    }

    public static void callUIItemClick(string str) => ComponentOf(getUIItem(str))?.callUIItemClick();

    public static void AddOrResert(SceneObject? go, int d_value, int id, bool isNow) => QuorUIManager.Instance.AddOrResert(go, d_value, id, isNow);

    public static void UpdateChildRenderQueueNow(SceneObject? go, int d_value, int renderQueue) => QuorUIManager.UpdateChildRenderQueueNow(go, d_value, renderQueue);

    public static void UpdateChildRenderQueueNowAll(SceneObject? go, int d_value, int renderQueue) =>
        QuorUIManager.UpdateChildRenderQueueNowAll(go, d_value, renderQueue);
}
