/*
 * Finds an object by name below "uiContainer" and goes through its PoolConnect to the widget, so
 * that scripts can measure or click by name alone. A name that leads nowhere gives null, zeros or
 * no click.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Widgets by the names of their objects, for scripts.</summary>
internal static class NamedItems
{
    public static SceneObject? getUIItem(string str) =>
        ContainerUtil.getConainer("uiContainer") is { } container ? ContainerUtil.findBoneTransform(container, str) : null;

    private static UIComponent? ComponentOf(SceneObject? item) => item?.Get<PoolConnect>() is { isPool: true, poolTarget: UIComponent component } ? component : null;

    /// <summary>"width|height|x|y|z" of an item; its middle in the space of all windows.</summary>
    public static string getUIItemSize(string str)
    {
        if (getUIItem(str) is not { } item)
            return "0|0|0|0|0";
        // The "!" holds because getUIItem only returns an item when it has found this container.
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
        // Pivots count 0 to 8 in reading order. Pivot 0 gives column 0, row 0, thus (width / 2,
        // -height / 2): right and down to the middle. Pivot 4 gives zero.
        var (column, row) = (ui.pivot % 3, ui.pivot / 3);
        return new Vector2((1 - column) * (ui.width / 2), (row - 1) * (ui.height / 2));
    }

    public static void callUIItemClick(string str) => ComponentOf(getUIItem(str))?.callUIItemClick();
}
