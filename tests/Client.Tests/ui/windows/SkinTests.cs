/*
 * Builds a window from a list of widget descriptions and checks which widgets come out, where they
 * hang and how their values were carried over. Skin hands its items to buildFromSkin, and
 * SkinWindow lets the test read the skinItems that this fills. A second call with a bare skin
 * shows that the first set is cleared away.
 */
using Engine;

namespace Client.Tests;

/// <summary>A window whose widgets come from a list.</summary>
[Fresh]
public class SkinTests
{
    private sealed class Skin(params UIItemStruct[] items) : UIBaseSkin
    {
        public override IReadOnlyList<UIItemStruct> getSkinList() => items;
    }

    private sealed class SkinWindow : Window
    {
        /// <summary>
        /// skinItems may be null, so read this only after buildFromSkin.
        /// </summary>
        public Dictionary<string, UIComponent> Items => skinItems!;
    }

    [Test]
    public void Widgets_stand_where_the_list_says()
    {
        var stage = new Stage();
        var warnings = 0;
        // Counts only warnings that speak of "lost", the last item of the list; other messages do
        // not disturb the test.
        Log.Subscribe((message, _, kind) => warnings += kind == LogKind.Warning && message.Contains("lost") ? 1 : 0);
        var window = stage.Window.Add<SkinWindow>();
        stage.Frames();
        // The checkbox and the button below refer to style 5, so it is made known before they are
        // built.
        UICreate.addStyle(5, "Button2_defaultImage", "Button_pressed");
        window.buildFromSkin(new Skin(
            new() { type = UIBaseSkin.UI_CONTAINER, parent = "content", name = "box", x = 10, y = 20, z = -3 },
            new() { type = UIBaseSkin.UI_SPRITE, parent = "box", name = "card", atlas = "iconantlas1", spriteName = "card", width = 80, height = 40, depth = 2, pivot = 1 },
            new() { type = UIBaseSkin.UI_LABEL, parent = "card", name = "title", txt = "Title", width = 80, height = 20, fontsize = 24, pivot = 9 },
            new() { type = UIBaseSkin.UI_CHECKBOX, parent = "box", name = "sound", txt = "Sound", width = 100, height = 30, style = 5 },
            new() { type = UIBaseSkin.UI_BUTTON, parent = "box", name = "ok", txt = "OK", width = 100, height = 30, style = 5, depth = 4 },
            new() { type = UIBaseSkin.UI_COSTOM, parent = "box", name = "custom" },
            new() { type = UIBaseSkin.UI_TEXTINPUT, parent = "box", name = "field", txt = "Name", width = 100, height = 30, fontsize = 20, pivot = 0 },
            new() { type = UIBaseSkin.UI_IMAGE, parent = "box", name = "photo", width = 50, height = 50 },
            new() { type = UIBaseSkin.UI_PB, parent = "box", name = "life", bgAtals = "autoUpdate", bgSpriteName = "progressBar_bg4", barAtals = "autoUpdate", barSpriteName = "progressBar_fg4", width = 100, height = 10 },
            new() { type = UIBaseSkin.UI_IMAGE, parent = "custom", name = "lost" }));
        // The container "box" serves as a parent but is no item itself. "custom" is none either,
        // and "lost", which wants to hang on it, is left out with one warning.
        Assert.That(window.Items.Keys, Is.EqualTo(new[] { "card", "title", "sound", "ok", "field", "photo", "life" }));
        Assert.That(warnings, Is.EqualTo(1));
        var (card, title) = ((AtlasImage)window.Items["card"], (TextField)window.Items["title"]);
        // Pivots count from 1 in the list and from 0 in the widget: the card's 1 becomes 0 and the
        // title's 9 becomes 8.
        Assert.That((card.pivot, card.depth, card.width, title.text, title.fontSize, title.pivot), Is.EqualTo((0, 2, 80, "Title", 24, 8)));
        // A pivot of 0 in the list does not become -1 but gives the field Left.
        Assert.That(((TextInput)window.Items["field"]).pivot, Is.EqualTo((int)UiPivot.Left));
        // A child hangs in the content of its parent widget, and the container keeps its z of -3.
        Assert.That((title.parent, card.parent!.Name, card.parent.LocalPosition.Z), Is.EqualTo((card.content, "box", -3)));

        window.buildFromSkin(new UIBaseSkin());
        Assert.That((window.Items.Count, stage.Errors), Is.EqualTo((0, new List<string>())));
    }
}
