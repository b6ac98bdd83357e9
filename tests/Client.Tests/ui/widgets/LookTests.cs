/*
 * Follows widgets through chains of calls whose order matters: colour, grey and alpha, countdowns,
 * changes of size, bar values, and pictures that arrive after their widget has gone. The tests
 * work on the window of one Stage and compare what the engine's widget shows at the end, not what
 * was set. Loading and countdowns go on only while the stage runs, so Load or Seconds stands
 * before such results are read. The last two tests also check that atlases can be unloaded once
 * their widgets are gone.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What widgets show after all that scripts do to them in any order.</summary>
[Fresh]
public class LookTests
{
    /// <summary>
    /// One decimal number for alpha, red, green and blue: ff515151, an even grey of 81.
    /// </summary>
    private const string Dark = "4283519313";

    private readonly Stage _stage = new();

    [Test]
    public void Colours_set_in_any_order_end_right()
    {
        // This colour is multiplied into what scripts set: white shows as 80ccff, and Dark as 28,
        // 41, 51, from 40.5, 64.8 and 81. A grey sprite shows 00ffff untouched by it, while a grey
        // label is d0d0d0 tinted to 68a6d0.
        PlayerData.getInstance().phpData._color = new Color(0.5f, 0.8f, 1);
        (string Steps, string Sprite, string Label)[] table =
        [
            ("red", "800000ff", "800000ff"),
            ("dark", "284151ff", "284151ff"),
            ("dark red", "800000ff", "800000ff"),
            ("dark red text", "800000ff", "800000ff"),
            ("red gray", "00ffffff", "68a6d0ff"),
            ("red gray text", "00ffffff", "68a6d0ff"),
            ("red gray text back", "800000ff", "800000ff"),
            ("gray red back", "800000ff", "800000ff"),
            ("dark gray text back text", "284151ff", "284151ff"),
            ("gray gray back", "80ccffff", "80ccffff"),
            ("faint text", "80ccff33", "80ccff33"),
            ("faint red text", "80000033", "800000ff"),
            ("faint red text gray back", "800000ff", "800000ff"),
            ("faint dark gray back text", "284151ff", "284151ff"),
            ("dark black", "000000ff", "000000ff"),
        ];
        // Each row begins with widgets requested anew, so no row builds on the steps of another.
        // Sprite and label differ on purpose where alpha is concerned: after "faint red text" the
        // sprite keeps its 33, while the label is back at ff.
        foreach (var (steps, sprite, label) in table)
        {
            Assert.That(After(UICreate.createUIAtlasImage(_stage.Window, "iconantlas1", "card", 0, 0, 10, 10), steps), Is.EqualTo(sprite), $"a sprite after {steps}");
            Assert.That(After(UICreate.createLabel(_stage.Window, "", 0, 0, 10, 10, 10), steps), Is.EqualTo(label), $"a label after {steps}");
        }
    }

    private string After(SimpleComponent widget, string steps)
    {
        // The first picture has to be there before the steps begin, so that "text" replaces a
        // picture that is shown.
        if (widget is AtlasImage loading)
            _stage.Load(loading);
        foreach (var step in steps.Split(' '))
        {
            switch (step)
            {
                case "red":
                    widget.color = Color.Hex(0xff0000);
                    break;
                case "dark":
                    widget.colorStr = Dark;
                    break;
                case "black":
                    widget.colorStr = "";
                    break;
                case "faint":
                    widget.alpha = 0.2f;
                    break;
                case "gray" or "back":
                    widget.setGray(step == "gray");
                    break;
                // "text" stands for new content, a longer text or another picture. Neither may
                // bring back a colour that was set earlier.
                case "text" when widget is TextField label:
                    label.text += "x";
                    break;
                case "text" when widget is AtlasImage image:
                    image.setAltas("iconantlas1", "card_on");
                    break;
            }
        }
        var color = widget.widget!.Color;
        // Halves go to the even neighbour: 127.5 becomes 128, written 80, and 40.5 becomes 40,
        // written 28.
        return string.Concat(new[] { color.R, color.G, color.B, color.A }.Select(static part => $"{(int)MathF.Round(part * 255):x2}"));
    }

    [Test]
    public void A_button_counts_down_and_looks_as_before()
    {
        var button = UICreate.createButton(_stage.Window, "OK", 0, 0, 200, 60);
        button.txt.color = Color.Hex(0xff0000);
        // The second argument chooses the place of the count: 0 puts it into the caption, 1 into a
        // label of its own and leaves the caption alone.
        button.setDisableTime(3, 0);
        Assert.That(Shown(), Is.EqualTo("OK(3s) OK(2s) OK(1s) OK(0s) OK"));
        Assert.That(button.txt.widget!.Color, Is.EqualTo(Color.Hex(0xff0000)));

        button.setDisableTime(3, 1);
        // The label for the count is the last one under the button's content.
        var below = button.content!.GetAll<UiLabel>()[^1];
        Assert.That((below.Text, button.txt.text), Is.EqualTo(("3s", "OK")));
        _stage.Seconds(2);
        // Started when two of the three seconds have gone. Although 0 is given, the count stays in
        // the label below, because that one is already in use.
        button.setDisableTime(2, 0);
        _stage.Seconds(1.5);
        Assert.That((below.Text, button.txt.text), Is.EqualTo(("0s", "OK")), "a second countdown starts anew, at the same place");
        _stage.Seconds(1);
        Assert.That(below.Text, Is.Empty);

        string Shown()
        {
            var texts = new List<string>();
            // Forty steps of 0.1 seconds outlast the three seconds of the count. Distinct keeps
            // each text at its first appearance, so the string shows the order as well.
            for (var i = 0; i < 40; i++)
            {
                _stage.Seconds(0.1);
                texts.Add(button.txt.text);
            }
            return string.Join(' ', texts.Distinct());
        }
    }

    [Test]
    public void A_caption_stays_within_its_button()
    {
        var button = UICreate.createButton(_stage.Window, "A caption", 0, 0, 200, 60);
        // Too large for a button of 200, so the caption has to shrink. The lower bound of each
        // range makes sure that it doesn't shrink to nothing.
        button.fontSize = 60;
        Assert.That(button.txt.printedSize.X, Is.InRange(100, 200));
        // The caption must be fitted again here, and once more when the count makes its text
        // longer and when the count ends.
        button.SetDimensions(90, 60);
        Assert.That(button.txt.printedSize.X, Is.InRange(40, 90));
        button.setDisableTime(1, 0);
        Assert.That(button.txt.printedSize.X, Is.InRange(40, 90), "while it counts");
        _stage.Seconds(2);
        Assert.That(button.txt.printedSize.X, Is.InRange(40, 90), "and afterwards");
    }

    [Test]
    public void Bars_show_their_value_within_their_ends()
    {
        var bar = UICreate.createProgressBar(_stage.Window, "", "", "", "", 0, 0, 200, 20);
        bar.createBarEff("autoUpdate", "progressBar_eff4", 10, 10, 4, 7);
        bar.setText("{1}/100");
        var light = bar.content!.Children[^1];
        var fill = bar.progressBar;
        (int Value, int Width, string Text, bool Light)[] table = [(50, 98, "50/100", true), (0, 5, "0/100", true), (150, 196, "150/100", false), (-7, 5, "-7/100", true)];
        // The fill has 196 of the bar's 200, 2 being left at each end, so 50 gives 98 and the left
        // end stays at -98. It never gets narrower than 5 or wider than 196, but the text shows
        // the value as it was given. At the full end the light goes out.
        foreach (var (value, width, text, shines) in table)
        {
            bar.setValue(value);
            Assert.That((fill.width, fill.content!.LocalPosition.X, bar.txt.text, light.Active), Is.EqualTo((width, -98f, text, shines)));
        }
        bar.setValue(50);
        // The x is the fill's 98 less the 4 given to createBarEff; the y is the 7 given there.
        Assert.That(light.LocalPosition, Is.EqualTo(new Vector3(94, 7, 0)));
        // Switching this off does not hide a light that is already shown.
        bar.isShowEffBar = false;
        bar.setPercent(0);
        Assert.That((fill.width, light.Active), Is.EqualTo((5, true)));
        // A maximum of zero leaves nothing to divide by, and a bar of 4 has no room left between
        // its ends. The fill must still come out at its least width of 5.
        bar.setMaxValue(0);
        bar.setValue(3);
        bar.SetDimensions(4, 4);
        bar.setValue(3);
        bar.setText("");
        Assert.That((fill.width, bar.txt.isActive), Is.EqualTo((5, false)));
    }

    [Test]
    public void Pictures_that_come_late_find_nobody_and_are_given_back()
    {
        var first = Sprite("iconantlas1", "card");
        // Closed while the first picture is still on its way. The widget goes back to the pool and
        // is handed out again for another atlas, so the late "card" must not replace "shadow".
        _stage.CloseWindow();
        // The same widget, and an atlas that comes after the one that it wanted first.
        Assert.That(Sprite("iconantlas2", "shadow"), Is.SameAs(first));
        var fallback = Sprite("iconantlas1", "nothing");
        fallback.setDefault("iconantlas2", "get_tip");
        _stage.Load(first, fallback);
        Assert.That((((UiSprite)first.widget!).Sprite, fallback.spiteName, first.width), Is.EqualTo(("shadow", "get_tip", 80)), "it takes the picture's size");
        var button = UICreate.createButton(_stage.Window, "", 0, 0, 100, 40);
        var bar = UICreate.createProgressBar(_stage.Window, "iconantlas1", "card", "iconantlas1", "card", 0, 0, 200, 20);
        bar.createBarEff("iconantlas2", "shadow", 10, 10, 0, 0);
        bar.createSlider("iconantlas1", "dot");
        _stage.Load(bar.progressBar);
        button.setStyle(1);
        _stage.CloseWindow();
        // Atlases are let go only after a time without users. A widget that still held its picture
        // would keep its atlas loaded past disposeAsset.
        _stage.Seconds(40);
        LoadManager.getInstance().disposeAsset(false, null, false);
        Assert.That(new[] { "iconantlas1", "iconantlas2" }.Where(static atlas => LoadManager.getInstance().hasResource($"/uiatlas/{atlas}.ab")), Is.Empty);
        Assert.That(_stage.Errors, Is.Empty);

        AtlasImage Sprite(string atlas, string name) => UICreate.createUIAtlasImage(_stage.Window, atlas, name, 0, 0, 0, 0);
    }

    [Test]
    public void A_widget_whose_object_is_taken_away_gives_its_picture_back()
    {
        var lost = UICreate.createUIAtlasImage(_stage.Window, "iconantlas1", "card", 0, 0, 0, 0);
        _stage.Load(lost);
        // The objects are destroyed directly, without the window being closed, so the picture has
        // to be given back without the usual way of ending a widget.
        _stage.Window.DestroyNow();
        _stage.Seconds(40);
        LoadManager.getInstance().disposeAsset(false, null, false);
        Assert.That(LoadManager.getInstance().hasResource("/uiatlas/iconantlas1.ab"), Is.False);
        Assert.That(() => UICreate.createUIAtlasImage(_stage.Window, "", "", 0, 0, 0, 0), Throws.ArgumentException.With.Message.Contains("destroyed"));
    }
}
