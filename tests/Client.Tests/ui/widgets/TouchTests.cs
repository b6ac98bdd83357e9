/*
 * Presses, moves and types on widgets through the stage and checks what their handlers hear and
 * how the widgets look. Handlers made by Hear add a word to a shared list, and Heard returns the
 * words in order and empties it, so each check covers only the steps since the last. Points are
 * given in a widget's own units and turned into screen points by Stage.PointOf, which keeps them
 * right for scaled windows and labels.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What a finger, or the mouse, does to the widgets that one touches.</summary>
[Fresh]
public class TouchTests
{
    private readonly Stage _stage = new();
    private readonly List<string> _heard = [];

    /// <summary>
    /// Gives "" when nothing was heard, which the checks for silence rely on.
    /// </summary>
    private string Heard()
    {
        var all = string.Join(' ', _heard);
        _heard.Clear();
        return all;
    }

    private Action<SceneObject> Hear(string what) => _ => _heard.Add(what);

    /// <summary>
    /// Looks at direct children only and throws if none of them is an atlas picture.
    /// </summary>
    private static AtlasImage PictureOf(UIComponent widget) => widget.content!.Children.Select(static part => part.Get<PoolConnect>()?.poolTarget).OfType<AtlasImage>().First();

    [Test]
    public void A_button_shows_and_tells_both_ends_of_a_press()
    {
        UICreate.addStyle(5, "Button2_defaultImage", "Button_pressed");
        var button = UICreate.createButton(_stage.Window, "OK", 0, 0, 200, 60);
        button.setStyle(5);
        button.addClickFuntion(Hear("down"));
        var picture = PictureOf(button);
        picture.addMouseUpFuntion(Hear("up"));
        _stage.Load(picture);

        // Near a corner of the 200 by 60 button, whose edges lie 100 and 30 from its middle.
        _stage.Press(Stage.PointOf(button.content!, 90, 20));
        Assert.That((Heard(), Look()), Is.EqualTo(("down", "Button_pressed 1.1")));
        _stage.Move(Stage.PointOf(button.content!, 0, 300));
        _stage.Release();
        Assert.That((Heard(), Look()), Is.EqualTo(("up", "Button2_defaultImage 1")), "also when the finger has left it");

        // The release never comes to a button that went off.
        button.addClickFuntion(_ => button.setBtnEnable(false));
        // The handler switches the button off during the press, so "up" is missing, yet picture
        // and size must return to normal.
        _stage.Click(button);
        Assert.That((Heard(), Look()), Is.EqualTo(("down", "Button2_defaultImage 1")));
        _stage.Click(button);
        Assert.That(Heard(), Is.Empty);
        button.callUIItemClick();
        Assert.That(Heard(), Is.EqualTo("down up"), "scripts can click it all the same");
        Assert.That(_stage.Errors, Is.Empty);

        string Look() => FormattableString.Invariant($"{((UiSprite)picture.widget!).Sprite} {picture.content!.LocalScale.X}");
    }

    /// <summary>
    /// The second handler closes the window and gets the same object back for a new owner, while
    /// the finger is still down. That press must reach neither the old handlers still waiting nor
    /// the new ones.
    /// </summary>
    [Test]
    public void A_press_that_closes_its_window_is_over_for_all_who_use_the_widgets_next()
    {
        var image = Make();
        image.addClickFuntion(Hear("first"));
        image.addClickFuntion(_ =>
        {
            _stage.CloseWindow();
            var next = Make();
            Assert.That(next, Is.SameAs(image));
            next.addClickFuntion(Hear("next down"));
            next.addMouseUpFuntion(Hear("next up"));
        });
        image.addClickFuntion(Hear("later"));
        image.addMouseUpFuntion(Hear("up"));
        _stage.Load(image);
        _stage.Click(image);
        Assert.That(Heard(), Is.EqualTo("first"));
        Assert.That(image.content!.LocalScale, Is.EqualTo(Vector3.One));
        // A new press belongs to the new owner alone.
        _stage.Click(image);
        Assert.That(Heard(), Is.EqualTo("next down next up"));
        Assert.That(_stage.Errors, Is.Empty);

        AtlasImage Make() => UICreate.createUIAtlasImage(_stage.Window, "iconantlas1", "card", 0, 0, 100, 100);
    }

    /// <summary>
    /// Unlike a button switched off, a picture whose window is hidden still hears the release and
    /// shrinks back.
    /// </summary>
    [Test]
    public void A_press_that_hides_its_window_ends_all_the_same()
    {
        var image = UICreate.createUIAtlasImage(_stage.Window, "iconantlas1", "card", 0, 0, 100, 100);
        image.addClickFuntion(_ => _stage.Window.Active = false);
        image.addMouseUpFuntion(Hear("up"));
        _stage.Load(image);
        _stage.Click(image);
        Assert.That((Heard(), image.content!.LocalScale), Is.EqualTo(("up", Vector3.One)));
    }

    [Test]
    public void A_check_box_hears_its_box_and_its_caption()
    {
        var box = UICreate.createCheckBox(_stage.Window, "Sound", 0, 0, 120, 40);
        box.addBoxChange(on => _heard.Add($"{on}"));
        _stage.Load(PictureOf(box));
        // At -23 the finger meets the box, at 60 the caption; both toggle it.
        _stage.Click(box, -23);
        Assert.That((box.seleted, Heard()), Is.EqualTo((true, "True")));
        _stage.Click(box, 60);
        box.callUIItemClick();
        // The caption click turns it off, and the click by code turns it on again.
        Assert.That(Heard(), Is.EqualTo("False True"));
        box.seleted = false;
        box.setBoxEnable(false);
        _stage.Click(box, -23);
        _stage.Click(box, 60);
        Assert.That((box.seleted, Heard()), Is.EqualTo((false, "")), "code tells nobody, and an idle box hears nobody");
    }

    [Test]
    public void A_knob_moves_the_value_from_end_to_end()
    {
        // The window may be scaled.
        _stage.Window.LocalScale = new Vector3(1.5f);
        // The knob travels 200 units for 100 values, from the middle: 75 lies at (75 - 50) * 2 =
        // 50.
        var bar = UICreate.createProgressBar(_stage.Window, "autoUpdate", "progressBar_bg4", "autoUpdate", "progressBar_fg4", 0, 0, 204, 20);
        bar.setValue(75);
        bar.createSlider("iconantlas1", "dot");
        Assert.That(bar.content!.Children[^1].LocalPosition.X, Is.EqualTo(50), "at the value, which was there before");
        bar.setValue(50);
        bar.addSlidingFun(value => _heard.Add($"{value}"));
        bar.addSlideEndFun(value => _heard.Add($"end{value}"));
        var knob = bar.content!.Children[^1];
        _stage.Load((AtlasImage)knob.Get<PoolConnect>()!.poolTarget!);

        _stage.Press(Stage.PointOf(knob));
        _stage.Frames(1);
        // Three frames have passed under the finger, but the value is told once, as it has not
        // changed since.
        Assert.That(Heard(), Is.EqualTo("50"));
        _stage.Move(Stage.PointOf(bar.content!, 30));
        // 50 + 30 / 2 = 65. Further out the value is held: 200 would give 150 and becomes 100, and
        // -200 becomes 0.
        Assert.That(_heard[^1], Is.EqualTo("65"));
        _stage.Move(Stage.PointOf(bar.content!, 200));
        Assert.That(_heard[^1], Is.EqualTo("100"));
        _stage.Move(Stage.PointOf(bar.content!, -200));
        _heard.Clear();
        _stage.Release();
        Assert.That(_heard[^1], Is.EqualTo("end0"));
        _heard.Clear();
        // The knob no longer follows once the finger is up.
        _stage.Move(Stage.PointOf(bar.content!, 50));
        Assert.That(Heard(), Is.Empty);
    }

    [Test]
    public void A_field_takes_what_its_limits_let_in()
    {
        var input = UICreate.createInput(_stage.Window, "", -100, 0, 200, 40, 20);
        input.defaultText = "Name";
        input.setByteLenLimit(10);
        _stage.Click(input, 100);
        Type("你好ab cdef");
        // A wide letter counts as two, so 2 * 2 + 6 = 10 fills the limit and the f is dropped;
        // counted as letters that makes 8.
        Assert.That((input.text, input.getInputLenth(true), input.getInputLenth(false)), Is.EqualTo(("你好ab cde", 10, 8)));
        input.text = "ab cdefgh";
        Type("你i");
        // Nine are taken: the wide letter would make 11, the i makes 10.
        Assert.That(input.text, Is.EqualTo("ab cdefghi"), "no room for a wide letter, but for a narrow one");

        input.inputMouseEnable = false;
        // Zero lifts the limit, so it is not what keeps the x out here; later the text does grow
        // to 11.
        input.setByteLenLimit(0);
        _stage.Click(input, 100);
        Type("x");
        Assert.That(input.text, Is.EqualTo("ab cdefghi"));
        (input.inputMouseEnable, input.mouseEnable) = (true, false);
        _stage.Click(input, 100);
        Type("x");
        Assert.That(input.text, Is.EqualTo("ab cdefghi"));
        (input.mouseEnable, input.validation) = (true, "int");
        // The rule judges only what is typed: the x is refused, the 7 goes in, and the letters
        // already there stay.
        _stage.Click(input, 190);
        Type("x7");
        Assert.That(input.text, Is.EqualTo("ab cdefghi7"));

        input.text = "";
        // A click far outside takes the focus away, and the empty field shows its default text
        // while its own text remains "".
        _stage.Click(input, 0, 300);
        Assert.That((input.text, ShownIn(input)), Is.EqualTo(("", "Name")));
        Assert.That(_stage.Errors, Is.Empty);

        void Type(string text)
        {
            Input.Type(text);
            _stage.Frames();
        }
    }

    private static string ShownIn(TextInput input) => input.content!.GetAll<UiLabel>()[0].Text;

    [Test]
    public void Links_are_found_in_wrapped_and_enlarged_texts()
    {
        var label = UICreate.createLabel(_stage.Window, "Somebody has sent you [url=gift 7]a gift[/url] today", 0, 0, 200, 30, 24);
        label.overflowMethod = (int)UiOverflow.ResizeHeight;
        label.setScale(1.5f, 1.5f);
        label.addUrlClickFuntion(_heard.Add);
        // The height used below follows from the wrapped text, so it is read after these frames.
        _stage.Frames();
        // Covers the label with clicks 8 units apart, 25 to a row. The x starts at the left edge,
        // while y runs from half the height below the middle to half above it.
        for (var y = -label.height / 2f; y < label.height / 2f; y += 8)
        {
            for (var x = 4; x < 200; x += 8)
                _stage.Click(label, x, y);
        }
        Assert.That(_heard.Distinct(), Is.EqualTo(new[] { "gift 7" }));
        // Too few hits would mean that parts of the link are deaf, too many that the words around
        // it answer as well.
        Assert.That(_heard, Has.Count.InRange(15, 60), "only where the words stand");
    }
}
