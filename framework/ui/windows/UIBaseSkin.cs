/*
 * Turns a list of item descriptions into scene objects and widgets. A subclass supplies the list
 * through getSkinList; buildSkin walks it once, in order, has Create make each widget and
 * remembers every result by name, so that later items can be hung below it. The order of the list
 * therefore matters: a parent has to come before its children.
 */
using Engine;

namespace Client;

/// <summary>One widget of a <see cref="UIBaseSkin"/>.</summary>
public struct UIItemStruct
{
    /// <summary>One of the kinds that <see cref="UIBaseSkin"/> knows.</summary>
    public int type;

    public int width, height, depth;
    public string? txt;

    /// <summary>Of a button or check box.</summary>
    public int style;

    public string? target_item;
    public int fontsize;

    /// <summary>1 to 9, from the upper left corner in reading order.</summary>
    public int pivot;

    /// <summary>
    /// Read for UI_PB only, the back and the bar of a progress bar; sprites take atlas and
    /// spriteName.
    /// </summary>
    public string? bgAtals, bgSpriteName, barAtals, barSpriteName;
    public int offsetWidth, offsetHeight;
    public string? atlas, spriteName;

    /// <summary>An item that stands before this one, or "content".</summary>
    public string? parent;

    public string? name;
    /// <summary>
    /// z is passed on for a UI_CONTAINER only; widgets are created with x and y.
    /// </summary>
    public int x, y, z;
    public float rx, ry, rz, rw, sx, sy, sz;
}

/// <summary>Describes what stands in a window as a list, instead of building it with calls. See <see cref="Window.buildFromSkin"/>.</summary>
public class UIBaseSkin
{
    public const int UI_CONTAINER = 1;
    public const int UI_SPRITE = 2;
    public const int UI_LABEL = 3;
    public const int UI_CHECKBOX = 4;
    public const int UI_BUTTON = 5;
    public const int UI_COSTOM = 6;
    public const int UI_TEXTINPUT = 7;
    public const int UI_IMAGE = 8;
    public const int UI_PB = 9;

    /// <summary>
    /// Null counts as an empty list, so buildSkin then makes nothing.
    /// </summary>
    public virtual IReadOnlyList<UIItemStruct>? getSkinList() => null;

    /// <param name="skinItems">Takes the widgets by their names.</param>
    public void buildSkin(SceneObject go, Dictionary<string, UIComponent> skinItems)
    {
        // "content" stands for the object passed in, so top-level items name it as their parent.
        // When a name occurs twice, the later item replaces the earlier one here and in skinItems,
        // though both stay in the scene.
        var holders = new Dictionary<string, SceneObject> { ["content"] = go };
        foreach (var item in getSkinList() ?? [])
        {
            var name = item.name ?? "";
            // An item left out is not entered in holders, so whatever names it as parent is left
            // out as well, each with its own warning.
            if (!holders.TryGetValue(item.parent ?? "", out var parent))
            {
                Log.Warning($"{GetType().Name}: \"{name}\" is left out, since nothing before it is called \"{item.parent}\".");
                continue;
            }
            if (item.type == UI_CONTAINER)
            {
                var container = UICreate.createSceneObject(parent, item.x, item.y, item.z);
                // Containers are plain scene objects, not widgets: they can be parents but do not
                // appear in skinItems.
                holders[name] = container;
                container.Name = name;
            }
            else if (Create(item, parent) is { } widget)
            {
                widget.depth = item.depth;
                // Children go below the widget's content object.
                holders[name] = widget.content!;
                skinItems[name] = widget;
            }
        }
    }

    /// <summary>
    /// Returns null for a type without a case; buildSkin then skips the item without a warning, and
    /// its children are reported as lacking a parent.
    /// </summary>
    private static UIComponent? Create(in UIItemStruct item, SceneObject parent)
    {
        switch (item.type)
        {
            case UI_SPRITE:
                var sprite = UICreate.createUIAtlasImage(parent, item.atlas, item.spriteName, item.x, item.y, item.width, item.height);
                // Skins count pivots from 1, so 5 becomes 4, the middle. A pivot left at 0 is out
                // of range and becomes UiPivot.Left.
                sprite.pivot = getPivot(item.pivot);
                return sprite;
            case UI_LABEL:
                var label = UICreate.createLabel(parent, item.txt, item.x, item.y, item.width, item.height, item.fontsize);
                label.pivot = getPivot(item.pivot);
                return label;
            case UI_CHECKBOX:
                var box = UICreate.createCheckBox(parent, item.txt, item.x, item.y, item.width, item.height);
                box.setStyle(item.style);
                return box;
            case UI_BUTTON:
                var button = UICreate.createButton(parent, item.txt, item.x, item.y, item.width, item.height);
                button.setStyle(item.style);
                return button;
            case UI_TEXTINPUT:
                var input = UICreate.createInput(parent, item.txt, item.x, item.y, item.width, item.height, item.fontsize);
                input.pivot = getPivot(item.pivot);
                return input;
            case UI_IMAGE:
                return UICreate.createImage(parent, null, item.x, item.y, item.width, item.height);
            case UI_PB:
                var bar = UICreate.createProgressBar(
                    parent, item.bgAtals, item.bgSpriteName, item.barAtals, item.barSpriteName, item.x, item.y, item.width, item.height);
                bar.setBarOffset(item.offsetWidth, item.offsetHeight);
                return bar;
            default:
                return null;
        }
    }

    /// <summary>From the numbers of a skin to those of <see cref="UiPivot"/>.</summary>
    public static int getPivot(int v) => v is >= 1 and <= 9 ? v - 1 : (int)UiPivot.Left;
}
