/*
 * Lays out the client's widgets on one page, in sections from top to bottom, and saves a picture
 * of it for a tall and a wide window. The only thing asserted is that no errors came up; how the
 * page looks is for a person to judge. Widgets are placed first, then their pictures are loaded
 * and the finger is used, and the picture is taken last. Depths settle what covers what: the
 * background is at -1, bars at 2, fields at 3, and labels made by Label at 4.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>All widgets of the client on one page, to be looked at.</summary>
[Fresh]
public class PageTests
{
    /// <summary>
    /// A label of 660 that begins here ends at 330, so the rows lie evenly around the middle of the
    /// page.
    /// </summary>
    private const int Left = -330;

    [TestCase(720, 1440)]
    [TestCase(1600, 900)]
    public void Every_widget_in_its_states(int width, int height)
    {
        // Opened before the stage and closed at the end of the test, since the picture is taken
        // from it.
        using var window = Offscreen.Open(width, height);
        var stage = new Stage();
        var page = stage.Window;
        UICreate.createUIAtlasImage(page, "iconantlas1", "dikuang", 0, 0, 712, 1420).setDepth(-1);

        Title(page, "Labels", 670);
        var plain = Label(page, "Plain, [FF9040]coloured[-] and [url=x][7fe0ff]linked[-][/url] — tiếng Việt 中文 한국어", 630);
        plain.color = Color.Hex(0xfff4dc);
        var shadow = Label(page, "Shadow", 590);
        shadow.effectStyle = 1;
        shadow.setEffectDistance(2, 2);
        var outline = Label(page, "Outline", 590, -190);
        (outline.effectStyle, outline.effectColorStr) = (2, "4284890656");
        outline.setEffectDistance(2, 2);
        var gradient = Label(page, "Gradient", 590, -50);
        (gradient.applyGradient, gradient.gradientTop, gradient.gradientBottom) = (1, "4294966242", "4294948671");
        var gray = Label(page, "Grey", 590, 110);
        (gray.effectStyle, gray.colorStr) = (2, "4294901760");
        gray.setEffectDistance(2, 2);
        gray.setGray(true);
        // The pivot at the top left keeps the first line in its place, so that the label grows
        // downwards when the text takes more lines than its height of 30 allows.
        var wrapped = Label(page, "A text that is too long for its line goes on in the next one, and the label grows with it.", 565);
        wrapped.SetDimensions(500, 30);
        (wrapped.pivot, wrapped.overflowMethod) = ((int)UiPivot.TopLeft, (int)UiOverflow.ResizeHeight);

        Title(page, "Sprites", 420);
        // One sprite for each type from 0 to 4. Centres are 133 apart and sprites 120 wide, which
        // leaves gaps of 13; the first centre is at -265, the last at 267.
        for (var type = 0; type < 5; type++)
        {
            var sprite = UICreate.createUIAtlasImage(page, "iconantlas1", "Button2_defaultImage", Left + 65 + (type * 133), 350, 120, 80);
            (sprite.type, sprite.fillAmount) = (type, 0.7f);
        }
        UICreate.createUIAtlasImage(page, "iconantlas1", "Button1_defaultImage", Left + 65, 260, 120, 60).setGray(true);
        // With zero for width and height the sprite takes the size of its picture.
        UICreate.createUIAtlasImage(page, "iconantlas1", "close_btn", Left + 198, 260, 0, 0);
        var faded = UICreate.createUIAtlasImage(page, "iconantlas1", "Button1_defaultImage", Left + 331, 260, 120, 60);
        faded.alpha = 0.4f;
        // The atlas has no sprite of this name, so the one named in setDefault should appear.
        var fallback = UICreate.createUIAtlasImage(page, "iconantlas1", "no such sprite", Left + 464, 260, 120, 60);
        fallback.setDefault("iconantlas1", "Button_pressed");
        var number = new NumberImage(page) { prefix = "a", numWidth = 26 };
        number.setLocation(Left + 560, 260);
        number.minFix = 3;
        number.num = 70;

        Title(page, "Pictures", 190);
        // ToList makes the pictures once. Without it each index below would run the creation again
        // and change an image other than the ones on the page.
        var pictures = Enumerable.Range(0, 5).Select(i => UICreate.createImage(page, "/images/loading/login_bg.jpg", Left + 65 + (i * 133), 110, 120, 100)).ToList();
        pictures[1].setRoundSize(1, 0.5f, 0.5f, 0.5f);
        pictures[2].setRoundSize(2, 0.5f, 0.5f, 0.2f);
        pictures[3].setUVRect(new Vector4(0.3f, 0.5f, 0.3f, 0.4f));
        pictures[4].setGray(true);

        Title(page, "Buttons", 30);
        // The order of the captions matters: the states are set by index below. "Ready" stays as
        // it was made, and "Pressed" gets its state only at the end, from the finger.
        var buttons = new[] { "Ready", "Off", "Wait", "Wait below", "Pressed" }.Select((text, i) =>
            UICreate.createButton(page, text, Left + 65 + (i * 133), -40, 124, 56)).ToList();
        foreach (var caption in buttons.Select(static button => button.txt))
        {
            (caption.color, caption.effectStyle, caption.effectColorStr) = (Color.White, 2, "4285217312");
            caption.setEffectDistance(1.5f, 1.5f);
        }
        buttons[1].setBtnEnable(false);
        // The same countdown in its two places: in the caption with 0, below the button with 1.
        buttons[2].setDisableTime(9, 0);
        buttons[3].setDisableTime(9, 1);

        Title(page, "Check boxes", -130);
        var boxes = new[] { "Music", "Sound", "Grey" }.Select((text, i) => UICreate.createCheckBox(page, text, Left + 50 + (i * 200), -180, 120, 40)).ToList();
        boxes[1].seleted = true;
        boxes[2].setGray(true);

        Title(page, "Bars", -250);
        // Two columns and two rows: i % 2 chooses x, -170 or 170, and i / 2 chooses y, -300 or
        // -360. Bar 3, for instance, stands at (170, -360).
        for (var i = 0; i < 4; i++)
        {
            var bar = UICreate.createProgressBar(page, "autoUpdate", "progressBar_bg4", "autoUpdate", "progressBar_fg4", -170 + (i % 2 * 340), -300 - (i / 2 * 60), 300, 18);
            bar.setText("{1}/100");
            (bar.txt.overflowMethod, bar.txt.effectStyle) = ((int)UiOverflow.ResizeFreely, 2);
            bar.txt.setEffectDistance(1.5f, 1.5f);
            if (i == 1)
                bar.createBarEff("autoUpdate", "progressBar_eff4", 189, 27, 150 + 4 + 92, 0);
            if (i == 2)
                bar.createSlider("iconantlas1", "dot");
            bar.setDepth(2);
            // Set last, when the light of bar 1 and the slider of bar 2 exist and can take their
            // places by the value. The values show both ends and two points between.
            bar.setValue(new[] { 0, 60, 35, 100 }[i]);
        }

        Title(page, "Fields", -430);
        var fields = new[] { ("", "Your name"), ("Anna [b] 你好", ""), ("Grey", "") }.Select((texts, i) =>
        {
            UICreate.createUIAtlasImage(page, "iconantlas1", "field", (i - 1) * 222, -480, 210, 56);
            // The background is placed by its centre, the input by its left end: 90 to the left of
            // that centre, with a width of 180. The field at i = 2 thus runs from 132 to 312
            // inside a frame from 117 to 327.
            var field = UICreate.createInput(page, "", ((i - 1) * 222) - 90, -480, 180, 40, 26);
            (field.text, field.defaultText, field.colorStr) = (texts.Item1, texts.Item2, "4294961116");
            field.setDepth(3);
            return field;
        }).ToList();
        fields[2].setGray(true);

        // Finds the sprites inside compound widgets too, by the PoolConnect on their objects.
        // Those with an empty name are left out, as no picture will come for them.
        stage.Load([.. page.GetAll<PoolConnect>().Select(static marker => marker.poolTarget).OfType<AtlasImage>().Where(static image => image.spiteName != "")]);
        stage.Click(fields[1], 170);
        // Pressed and not released, so that the button is still held when the picture is taken.
        // The click on the field has to come first, because it uses the same finger.
        stage.Press(Stage.PointOf(buttons[4].content!));
        // These are not AtlasImages, so the search above passes them over and they are waited for
        // here.
        stage.Load([.. pictures]);
        stage.Frames(20);
        Offscreen.Picture($"widgets {width}x{height}");
        Assert.That(stage.Errors, Is.Empty);
    }

    private static void Title(SceneObject page, string text, int y) => Label(page, text, y).colorStr = "4291019248";

    /// <summary>
    /// Depth 4 keeps the text above the sprites, bars and fields of the page.
    /// </summary>
    private static TextField Label(SceneObject page, string text, int y, int x = Left)
    {
        var label = UICreate.createLabel(page, text, x, y, 660, 30, 24);
        label.setDepth(4);
        return label;
    }
}
