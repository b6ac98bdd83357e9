/*
 * Builds widgets and bare scene objects. Each widget method asks the pool, through Take, for a
 * used one of exactly the requested class and makes a new one if that yields none. Place then
 * resets rotation and position, and in its longer form scale and size too, after which text,
 * picture or font size follow. A pooled widget may come from another owner, so what a caller
 * relies on must be set here or by the widget's own Reset. The style methods only pass on to the
 * Style singleton.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The corners of what a tree of widgets covers.</summary>
[Scripted]
public record struct UIBounds(Vector3 min, Vector3 max);

/// <summary>Makes every widget: takes a used one from its pool, or a new one, and puts it into a known state.</summary>
[Scripted]
public static partial class UICreate
{
    // ---- scene objects

    public static SceneObject createSceneObject(SceneObject? p, float x = 0, float y = 0, float z = 0)
    {
        var made = DisplayObject.NewContent(p);
        made.LocalPosition = new Vector3(x, y, z);
        return made;
    }

    /// <param name="side">Counted as <see cref="UiSide"/> does.</param>
    public static void AddAnchorToSceneObject(SceneObject p, string? containerName, int side, Vector2 relativeOffset, Vector2 pixelOffset) =>
        UIComponent.SetAnchor(p.Add<UiAnchor>(), containerName, side, relativeOffset, pixelOffset);

    /// <summary>What the visible widgets at and below an object cover, in its own space.</summary>
    public static UIBounds caculateBounds(SceneObject trans)
    {
        // The box starts inside out, so that the first widget replaces both corners. Without any
        // widget it is returned like that, with min.X above max.X.
        const float Limit = 2147483648;
        var (min, max) = (new Vector3(Limit, Limit, 0), new Vector3(-Limit, -Limit, 0));
        foreach (var widget in trans.GetAll<UiWidget>())
        {
            var area = widget.LocalRect;
            // Corners go through world space into that of trans, so that offsets and scales on the
            // way count. An unturned, unscaled widget at (10, 0) with a rect from (-50, -15) to
            // (50, 15) gives (-40, -15) and (60, 15).
            var low = trans.ToLocal(widget.Object.ToWorld(new Vector3(area.X, area.Y, 0)));
            var high = trans.ToLocal(widget.Object.ToWorld(new Vector3(area.Right, area.Top, 0)));
            min = Vector3.Min(min, low with { Z = 0 });
            max = Vector3.Max(max, high with { Z = 0 });
        }
        return new UIBounds(min, max);
    }

    // ---- widgets

    private static T Take<T>(SceneObject? p, Func<SceneObject?, T> make) where T : UIComponent =>
        PoolManager.getInstance().getPoolObject(typeof(T), DisplayObject.Alive(p)) as T ?? make(p);

    /// <summary>
    /// Leaves scale and size alone; createLabel sets those itself, together with the pivot. The
    /// widget's content must exist.
    /// </summary>
    private static T Place<T>(T widget, float x, float y) where T : UIComponent
    {
        widget.setLocation(x, y);
        widget.content!.LocalRotation = Quaternion.Identity;
        return widget;
    }

    /// <summary>
    /// Resets the scale as well, since a used widget may come back with another one.
    /// </summary>
    private static T Place<T>(T widget, float x, float y, int w, int h) where T : UIComponent
    {
        widget.setSacle(1, 1, 1);
        widget.SetDimensions(w, h);
        return Place(widget, x, y);
    }

    public static TextField createLabel(SceneObject? p, string? lab, float x, float y, int w, int h, int fontSize)
    {
        var label = Take(p, static parent => new TextField(parent));
        label.text = lab ?? "";
        label.setSacle(1, 1, 1);
        label.pivot = (int)UiPivot.Left;
        label.SetDimensions(w, h);
        Place(label, x, y);
        label.fontSize = fontSize;
        return label;
    }

    /// <summary>
    /// The given text also becomes the default text; null counts as empty for both.
    /// </summary>
    public static TextInput createInput(SceneObject? p, string? lab, float x, float y, int w, int h, int fontSize)
    {
        var input = Take(p, static parent => new TextInput(parent));
        (input.text, input.defaultText) = (lab ?? "", lab ?? "");
        Place(input, x, y, w, h);
        input.fontSize = fontSize;
        return input;
    }

    public static AtlasImage createUIAtlasImage(SceneObject? p, string? atlas, string? spiteName, float x, float y, int w, int h)
    {
        var image = Place(Take(p, static parent => new AtlasImage(parent)), x, y, w, h);
        image.setAltas(atlas, spiteName);
        return image;
    }

    /// <summary>
    /// Same steps as for an atlas image, but Take looks under FlyNumSprite: widgets name their own
    /// runtime class as their pool, so the two kinds don't mix.
    /// </summary>
    public static FlyNumSprite createFlyNumSp(SceneObject? p, string? atlas, string? spiteName, float x, float y, int w, int h)
    {
        var sprite = Place(Take(p, static parent => new FlyNumSprite(parent)), x, y, w, h);
        sprite.setAltas(atlas, spiteName);
        return sprite;
    }

    /// <summary>
    /// The url may be null: FullSizeWindow makes its picture that way and sets the path later.
    /// </summary>
    public static Image createImage(SceneObject? p, string? url, float x, float y, int w, int h)
    {
        var image = Place(Take(p, static parent => new Image(parent)), x, y, w, h);
        image.setUrl(url);
        return image;
    }

    public static Button createButton(SceneObject? p, string? label, float x, float y, int w, int h)
    {
        var button = Place(Take(p, static parent => new Button(parent)), x, y, w, h);
        button.label = label ?? "";
        return button;
    }

    public static CheckBox createCheckBox(SceneObject? p, string? label, float x, float y, int w, int h)
    {
        var box = Place(Take(p, static parent => new CheckBox(parent)), x, y, w, h);
        box.label = label ?? "";
        return box;
    }

    // ---- looks of buttons and check boxes

    public static void setStyleUIAtlas(int t, string s1) => Style.getInstance().setStyleUIAtlas(t, s1);

    /// <summary>
    /// The overloads differ only in how many names they gather into one list; the order of the
    /// arguments is kept.
    /// </summary>
    public static void addStyle(int t, string s1) => Style.getInstance().addStyle(t, [s1]);

    public static void addStyle(int t, string s1, string s2) => Style.getInstance().addStyle(t, [s1, s2]);

    public static void addStyle(int t, string s1, string s2, string s3) => Style.getInstance().addStyle(t, [s1, s2, s3]);

    public static void addStyle(int t, string s1, string s2, string s3, string s4) => Style.getInstance().addStyle(t, [s1, s2, s3, s4]);
}
