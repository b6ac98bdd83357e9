/*
 * Tests text in two halves: how labels measure, break, order and draw it, and how input fields let
 * users edit it. The label tests start from Label, which opens a new page, and read sizes or probe
 * points with LinkAt. The field tests start from FocusedField, which opens a page and clicks into
 * a field, then send typing, keys and clicks and run frames so that these take effect.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>What labels do with texts, and what users can do to them.</summary>
[Fresh]
public class TextTests
{
    /// <summary>
    /// The text is empty at first and the font size is 20, which is also the height of a line in
    /// these tests. Each call opens another page.
    /// </summary>
    private static UiLabel Label(UiOverflow overflow, int width = 200)
    {
        var label = WidgetPage.Text(WidgetPage.Open(), 0, 0, "", 20, width);
        label.Overflow = overflow;
        return label;
    }

    [Test]
    public void A_label_knows_its_new_size_at_once()
    {
        var label = Label(UiOverflow.ResizeFreely);
        label.Text = "Hi";
        var (width, height) = (label.Width, label.Height);
        var sizes = new List<(int, int)>();
        // Attached only after "Hi" was set, so the list holds nothing but the change to two lines.
        label.Resized = () => sizes.Add((label.Width, label.Height));
        label.Text = "Hi there,\nyou [ff0000]there[-]";
        Assert.That((label.Width > width * 2, label.Height), Is.EqualTo((true, height * 2)));
        Assert.That(label.SizeOf("Hi").X, Is.EqualTo(width).Within(1), "asking for another text's size changes nothing");
        Assert.That(label.Height, Is.EqualTo(height * 2));
        Assert.That(sizes, Is.EqualTo(new[] { (label.Width, label.Height) }), "told once, when both sides are right");
    }

    [TestCase("one two three", 2)]
    [TestCase("one  two", 2, Description = "blanks at a break take no room")]
    [TestCase("wonderfully", 2, Description = "a word without room breaks somewhere")]
    [TestCase("中文字。中", 2, Description = "no line begins with a full stop")]
    [TestCase("中文two", 2, Description = "a word after Chinese stays whole")]
    [TestCase("a\n\nb", 3)]
    [TestCase("[not markup] [12", 3)]
    [TestCase("", 1)]
    public void Lines_break_where_readers_expect(string text, int lines)
    {
        // Taking a full-width letter as 20 wide, three fit into 62. In "中文字。中" the full stop would
        // then start the second line, so 字 moves down with it: 中文, then 字。中. An empty text still
        // counts as one line.
        var label = Label(UiOverflow.ResizeHeight, 62);
        label.Text = text;
        Assert.That(label.Height, Is.EqualTo(lines * 20));
        Assert.That(label.PrintedSize.X, Is.LessThanOrEqualTo(62));
    }

    [Test]
    public void A_link_in_a_later_line_is_found_under_the_pointer()
    {
        // The scale of 1.5 proves that LinkAt takes world points, as the probes are converted from
        // the label's own units. With the pivot at the top left, y runs downwards from 0: -30 lies
        // in the second line and -10 in the first. The empty string in the expected set stands for
        // places without a link.
        var label = Label(UiOverflow.ResizeHeight);
        (label.Pivot, label.Object.LocalScale) = (UiPivot.TopLeft, new Vector3(1.5f));
        label.Text = "The first line is a long one, [url=a:1]then[/url] [url=b:2]comes[/url]";
        Loop.Frame();
        var links = new HashSet<string>();
        for (var x = 0; x < 200; x++)
            links.Add(label.LinkAt(label.Object.ToWorld(new Vector3(x, -30, 0))));
        Assert.That(links, Is.EquivalentTo(new[] { "", "a:1", "b:2" }));
        Assert.That(label.LinkAt(label.Object.ToWorld(new Vector3(20, -10, 0))), Is.Empty);
    }

    /// <summary>A full texture of letters starts anew, while some labels of the frame have drawn theirs into the old one.</summary>
    [Test]
    public void Text_stays_right_when_its_letters_no_longer_fit([Values] bool wasOff)
    {
        using var window = Offscreen.Open(720, 1440);
        var page = WidgetPage.Open();
        WidgetPage.Text(page, -340, 680, "These words were there before", 40, 680);
        var before = Offscreen.Picture("letters-before");
        // Taken after the first picture, so that a rise proves that the letters were started anew
        // in between.
        var generation = UiFont.Generation;
        var panel = page.GetInParents<UiPanel>()!;
        var others = new SceneObject("others", page) { Layer = page.Layer };
        others.Add<UiPanel>();
        // One case hides the old text while the new letters arrive, the other keeps it on, to be
        // drawn in the same frame as they are.
        panel.Enabled = !wasOff;
        // Each text starts 60 characters after the one before, so no letter comes twice: 20 labels
        // need 1200 new ones, each label in its own size.
        for (var i = 0; i < 20; i++)
            WidgetPage.Text(others, -340, 500 - (i * 50), string.Concat(Enumerable.Range(0x4e00 + (i * 60), 60).Select(static letter => (char)letter)), 60 + i, 3000);
        if (wasOff)
            Loop.Frame();
        panel.Enabled = true;
        // A single frame, so the text has to be right at once and not only after another redraw.
        var after = Offscreen.Picture("letters-after", frames: 1);
        Assert.That(UiFont.Generation, Is.GreaterThan(generation));
        var different = 0;
        // Only the strip with the old text is compared. It stands 680 above the middle of a window
        // 1440 high, so around row 720 + 680 = 1400. The new labels begin at 500, well below the
        // strip.
        for (var y = 1380; y < 1440; y++)
        {
            for (var x = 0; x < 720; x++)
                different += before.GetPixel(x, y) == after.GetPixel(x, y) ? 0 : 1;
        }
        Assert.That(different, Is.Zero);
    }

    /// <summary>The numbers of the letters as they stand from left to right. Each is a link, so that it can be found.</summary>
    [TestCase("abc", ExpectedResult = "012")]
    [TestCase("אב גד", ExpectedResult = "43210", Description = "the blank belongs to them")]
    [TestCase("אב12", ExpectedResult = "2310", Description = "but numbers don't turn")]
    [TestCase("a אב b", ExpectedResult = "013245")]
    [TestCase("אב3.5", ExpectedResult = "23410", Description = "nor does their point")]
    [TestCase("א 1:2 ב", ExpectedResult = "6523410")]
    [TestCase("א٣٫٥", ExpectedResult = "1230")]
    [TestCase("٣٫٥", ExpectedResult = "012")]
    [TestCase("א (ב) a", ExpectedResult = "4321056", Description = "a bracket closes where it was opened")]
    [TestCase("(אב)", ExpectedResult = "0213")]
    public string Letters_run_to_the_left_where_their_writing_does(string text)
    {
        var label = Label(UiOverflow.ResizeFreely);
        label.Pivot = UiPivot.TopLeft;
        // Each letter becomes a link named after its place in the string. The texts have at most
        // seven letters, so a name is one digit and the joined result can be read letter by
        // letter.
        label.Text = string.Concat(text.Select(static (letter, i) => $"[url={i}]{letter}[/url]"));
        // Probes the middle of each pixel column from left to right and keeps each link's first
        // appearance. For "אב12" this meets 1 and 2 first, then ב and א, hence 2310. Places
        // without a link add only an empty string.
        return string.Concat(Enumerable.Range(0, label.Width).Select(x => label.LinkAt(label.Object.ToWorld(new Vector3(x + 0.5f, -5, 0)))).Distinct());
    }

    /// <summary>Which shows in their widths.</summary>
    [TestCase("محمد")]
    [TestCase("क्षत्रिय")]
    public void Letters_take_their_shape_from_their_neighbours(string word)
    {
        var label = Label(UiOverflow.ResizeFreely);
        // Compares the word with the sum of its letters measured one by one. They must differ by
        // more than 1, which they wouldn't if each letter kept its lone shape.
        Assert.That(label.SizeOf(word).X, Is.GreaterThan(0).And.Not.EqualTo(word.Sum(letter => label.SizeOf(letter.ToString()).X)).Within(1));
    }

    [TestCase("❤", "❤\ufe0f", Description = "a wish for a picture takes no room")]
    [TestCase("☀", "☀\ufe0f", Description = "nor after one that the built-in font has")]
    [TestCase("👩", "👩‍🚀", Description = "several become one")]
    public void Emojis_are_pictures(string emoji, string same)
    {
        var label = Label(UiOverflow.ResizeFreely);
        Assert.That(label.SizeOf(same), Is.EqualTo(label.SizeOf(emoji)));
        // Guards against both sizes being equal merely because the same substitute for a missing
        // letter was measured.
        Assert.That(label.SizeOf(emoji).X, Is.Not.EqualTo(label.SizeOf("\uabcd").X), "which no font has");
    }

    [Test]
    public void Letters_that_may_join_take_no_spacing([Values("א", "a")] string letter)
    {
        var label = Label(UiOverflow.ResizeFreely);
        var width = label.SizeOf(letter).X;
        label.Spacing = new Vector2(5, 0);
        // One letter has no neighbour, so a spacing of 5 must not be added after it.
        Assert.That(label.SizeOf(letter).X, Is.EqualTo(width));
    }

    /// <summary>
    /// Both modifiers are set on each call, which also releases those held by the call before;
    /// until then they stay down. The key gets one frame down and one up, so that pressing it again
    /// counts as a new press.
    /// </summary>
    private static void Press(Key key, bool shift = false, bool control = false)
    {
        Input.SetKey(Key.Shift, shift);
        Input.SetKey(Key.Control, control);
        Input.SetKey(key, true);
        Loop.Frame();
        Input.SetKey(key, false);
        Loop.Frame();
    }

    private static UiInput FocusedField()
    {
        var input = WidgetPage.Field(WidgetPage.Open(), -160);
        Loop.Frame();
        var place = UiRoot.Camera!.WorldToScreen(input.Object.Position);
        // The label's pivot is at its left edge, so 5 pixels to the right lies inside the field.
        Input.Click(new Vector2(place.X + 5, place.Y));
        Loop.Frame();
        Loop.Frame();
        Assert.That(input.IsFocused, "a click begins the typing");
        return input;
    }

    [Test]
    public void A_user_types_selects_copies_and_pastes()
    {
        var input = FocusedField();
        var changes = 0;
        input.Changed = () => changes++;
        Input.Type("Hello word");
        Loop.Frame();
        // Puts the caret before the d, so that the l turns "word" into "world". Text typed within
        // one frame counts as one change, which makes two in all.
        Press(Key.Left);
        Input.Type("l");
        Loop.Frame();
        Assert.That((input.Value, changes), Is.EqualTo(("Hello world", 2)));
        Press(Key.Home);
        for (var i = 0; i < 5; i++)
            Press(Key.Right, shift: true);
        Assert.That(input.Selection, Is.EqualTo("Hello"));
        // Cutting leaves " world" with its blank, and the paste goes to the end.
        Press(Key.X, control: true);
        Press(Key.End);
        Press(Key.V, control: true);
        Assert.That(input.Value, Is.EqualTo(" worldHello"));
        Press(Key.A, control: true);
        Input.Type("新");
        Loop.Frame();
        Press(Key.Enter);
        Assert.That((input.Value, input.IsFocused), Is.EqualTo(("新", false)));
    }

    [Test]
    public void Caret_and_selection_go_with_the_typing()
    {
        var input = FocusedField();
        Input.Type("Hello");
        Loop.Frame();
        // Selects the text so that there is a mark to hide. The click in the corner must end the
        // typing and leave no child of the field active.
        Press(Key.A, control: true);
        Input.Click(new Vector2(1, 1));
        Loop.Frame();
        Assert.That((input.IsFocused, input.Object.Children.Any(static mark => mark.Active)), Is.EqualTo((false, false)));
    }

    [Test]
    public void Who_is_led_back_to_a_field_by_a_press_elsewhere_goes_on_typing()
    {
        var input = FocusedField();
        Input.Type("Ann");
        Loop.Frame();
        // Takes the focus back in the very moment when the click elsewhere removes it. Typing must
        // then go on behind "Ann" instead of replacing it.
        UiEvents.SelectionChanged = (_, isSelected) =>
        {
            if (!isSelected)
                input.Focus();
        };
        Input.Click(new Vector2(1, 1));
        Loop.Frame();
        Loop.Frame();
        Input.Type("a");
        Loop.Frame();
        Assert.That(input.Value, Is.EqualTo("Anna"));
    }

    [Test]
    public void Pasted_text_passes_limit_and_validator_letter_by_letter()
    {
        var input = FocusedField();
        input.CharacterLimit = 6;
        // Refuses x and letters already present, and makes the others capitals. An emoji takes two
        // chars: A, B, C and one smile make 5, a second would make 7, and D fills the sixth place.
        input.Validator = static (text, _, letter) => letter == 'x' || text.Contains(letter) ? '\0' : char.ToUpperInvariant(letter);
        Clipboard.Text = "ax\nbc😀😀d";
        Press(Key.V, control: true);
        Assert.That(input.Value, Is.EqualTo("ABC😀D"), "a second smile had no room, and no half of it stays");
        (input.CharacterLimit, input.Validator, input.Value) = (0, static (text, _, letter) => text.Length < 3 ? letter : '\0', "");
        // The first smile brings the length to 2. The validator would still let in the first half
        // of the second but not its other half, so both must go.
        Input.Type("😀😀");
        Loop.Frame();
        Assert.That(input.Value, Is.EqualTo("😀"), "nor by a validator that counts");
        (input.Validator, input.Validation, input.Value) = (null, UiValidation.Integer, "");
        // A minus counts only at the start; the second one, the point and the letter are dropped.
        Input.Type("-1-2.5a");
        Loop.Frame();
        Assert.That(input.Value, Is.EqualTo("-125"));
        (input.Value, input.Placeholder) = ("", "Name");
        Press(Key.Enter);
        Assert.That((input.Value, input.Label!.Text), Is.EqualTo(("", "Name")), "the placeholder is no value");
    }

    [Test]
    public void The_caret_stays_in_sight_in_a_long_text()
    {
        var input = FocusedField();
        // These 43 letters are too wide for the field, so the label's text is only the part around
        // the caret, here the end.
        Input.Type(new string('w', 40) + "end");
        Loop.Frame();
        Assert.That(input.Label!.Text, Does.EndWith("end"));
        Assert.That(input.Label!.Text.Length, Is.InRange(10, 40));
        Press(Key.Home);
        Assert.That(input.Label!.Text, Does.StartWith("www").And.EndWith("end"));
        Press(Key.End);
        // 35 of 43 letters go: "end" and 32 times w. The 8 left are fewer than the field can show,
        // so the label must hold them all again.
        for (var i = 0; i < 35; i++)
            Press(Key.Backspace);
        Assert.That(input.Label!.Text, Is.EqualTo("wwwwwwww"), "what was pushed out comes back when there is room");
    }
}
