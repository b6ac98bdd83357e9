/*
 * Builds three boxes as trees of scene objects: a transition screen, a question with two buttons
 * and an error with one. All fetches the two atlases once and hands them to the builders, which
 * set up a panel, then the shared frame, then the texts of each language. Button and Label go
 * through Add, which makes an object with one widget on it. The names of the objects are what the
 * client searches for, so they can't be changed freely.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// The boxes that the client shows before it has scripts, by the names that it looks for. Each language has a group of its own;
/// the client fills in the texts, and the font.
/// </summary>
public static class StartBoxes
{
    private const int AboveAllWindows = 9000;

    // Name of the language, and what its second button says.
    private static readonly (string Name, string Cancel)[] Languages =
        [("FT", "取消"), ("HW", "취소"), ("XM", "取消"), ("YN", "Hủy"), ("JT", "取消"), ("JTDNY", "取消"), ("JTFL", "取消")];

    private static readonly Color Ink = Color.Hex(0xf6f0dc);
    private static readonly Color ButtonInk = Color.Hex(0x5a3214);

    public static IEnumerable<SceneObject> All()
    {
        var atlases = Interface.All();
        var (dialog, buttons) = (atlases["bigimage2"](), atlases["autoUpdate"]());
        yield return Transition();
        yield return Alert(dialog, buttons);
        yield return Error(dialog, buttons);
    }

    /// <summary>Empty until somebody gives it a text.</summary>
    private static SceneObject Transition()
    {
        // Lies 100 below the question, which in turn lies 100 below the error, so a later warning
        // covers what is already shown.
        var root = Panel("ui_trans", AboveAllWindows - 100);
        Add<UiTexture>("trans_bg", root, 0, 0, 720, 1440, 0);
        Add<UiTexture>("trans_img", root, 0, 0, 720, 720, 1);
        foreach (var (language, _) in Languages)
            Label("trans_txt_" + language, root, 0, -560, 640, 60, 26, Ink);
        return root;
    }

    private static SceneObject Alert(UiAtlas dialog, UiAtlas buttons)
    {
        var root = Panel("ui_sure_alertWin_com", AboveAllWindows);
        Frame(root, dialog, buttons);
        foreach (var (language, cancel) in Languages)
        {
            // The children have the same names in each group, so they can only be told apart by
            // way of the group.
            var group = new SceneObject("language_" + language, root);
            Label("titleLabel", group, 0, 248, 320, 36, 26, Ink);
            Label("ui_noticeLb", group, 0, 90, 520, 190, 26, Ink);
            Button("ui_btnOk", "ui_lblOK", group, -170, buttons);
            Button("ui_btnCancel", "ui_lblCancel", group, 170, buttons).Text = cancel;
        }
        return root;
    }

    private static SceneObject Error(UiAtlas dialog, UiAtlas buttons)
    {
        var root = Panel("ui_sure_alertWin_com_err", AboveAllWindows + 100);
        Frame(root, dialog, buttons);
        // Button returns the label, and the parent of that is the face of the button. It is kept
        // because the labels of the other languages must hang on the same face.
        var button = Button("ui_btnOk", "ui_lblOK_" + Languages[0].Name, root, 0, buttons).Object.Parent!;
        foreach (var (language, _) in Languages)
        {
            Label("ui_noticeLb_" + language, root, 0, 90, 520, 190, 26, Ink);
            // The first language already has its label from Button. Place and size repeat those
            // used there, so that all languages sit alike.
            if (language != Languages[0].Name)
                Label("ui_lblOK_" + language, button, 0, 3, 200, 36, 24, ButtonInk);
        }
        return root;
    }

    private static SceneObject Panel(string name, int depth)
    {
        var root = new SceneObject(name) { Layer = UiRoot.LayerNumber };
        var panel = root.Add<UiPanel>();
        (panel.Depth, panel.StartingQueue) = (depth, depth);
        return root;
    }

    /// <summary>The frame of all question boxes over a dark screen, which also keeps clicks from what lies below.</summary>
    private static void Frame(SceneObject root, UiAtlas dialog, UiAtlas buttons)
    {
        var shade = Add<UiTexture>("shade", root, 0, 0, 4000, 4000, 0);
        (shade.Texture, shade.Color) = (Texture.White, new Color(0.02f, 0.03f, 0.08f, 0.6f));
        // The shade has a collider one deep, while those of the buttons are two deep at the same
        // z, so the buttons are not buried in it.
        shade.Object.Add<BoxCollider>().Size = new Vector3(4000, 4000, 1);
        var frame = Add<UiSprite>("frame", root, 0, 78, 622, 392, 1);
        (frame.Atlas, frame.Sprite) = (dialog, "common_win_3");
        var inset = Add<UiSprite>("inset", root, 0, 90, 578, 212, 2);
        (inset.Atlas, inset.Sprite, inset.Kind) = (buttons, "neikuangBg", UiSpriteKind.Sliced);
    }

    /// <summary>
    /// Returns the label and not the face, so that the caller can set the text or climb to the
    /// face. Two buttons at -170 and 170, each 220 wide, leave 120 between them.
    /// </summary>
    private static UiLabel Button(string name, string label, SceneObject parent, int x, UiAtlas atlas)
    {
        var face = Add<UiSprite>(name, parent, x, -64, 220, 68, 3);
        (face.Atlas, face.Sprite, face.Kind) = (atlas, "Button_defaultImage", UiSpriteKind.Sliced);
        face.Object.Add<BoxCollider>().Size = new Vector3(220, 68, 2);
        return Label(label, face.Object, 0, 3, 200, 36, 24, ButtonInk);
    }

    private static UiLabel Label(string name, SceneObject parent, int x, int y, int width, int height, int size, Color color)
    {
        var label = Add<UiLabel>(name, parent, x, y, width, height, 5);
        (label.FontSize, label.Color, label.Overflow) = (size, color, UiOverflow.Shrink);
        return label;
    }

    private static T Add<T>(string name, SceneObject parent, int x, int y, int width, int height, int depth) where T : UiWidget, new()
    {
        var widget = new SceneObject(name, parent) { LocalPosition = new Vector3(x, y, 0) }.Add<T>();
        (widget.Width, widget.Height, widget.Depth) = (width, height, depth);
        return widget;
    }
}
