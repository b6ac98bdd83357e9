/*
 * Drives the question window, the loading screen and the message window of a booted client and
 * reads the widgets they built. SetUp boots a Starter in a temporary folder and closes the start
 * window; TearDown disposes the client before it deletes the folder. Windows are opened and closed
 * by events, so a test sends its request, lets the client run for a moment and only then looks.
 * AllIn finds a window's widgets by the window's name below uiContainer, and Click turns a widget
 * into a screen point for the simulated input.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The windows that the framework builds itself, with the realm's texts and pictures.</summary>
[Fresh]
public class BuiltInWindowTests
{
    private readonly string _home = Directory.CreateTempSubdirectory("built-in-").FullName;
    private Starter _client = null!;

    [SetUp]
    public void Begin()
    {
        _client = new Starter(_home);
        _client.Boot();
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(Starter.StartWindow, WinParam.ACTION_CLOSE));
    }

    [TearDown]
    public void End()
    {
        _client.Dispose();
        UserFolder.Delete(_home);
    }

    /// <summary>
    /// The condition given to Run never holds, so the time alone ends it: the client gets 0.1 s to
    /// build the window and fill it with the data.
    /// </summary>
    private void Open(string name, object data)
    {
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(name, WinParam.ACTION_OPEN, data));
        _client.Run(static () => false, 0.1f);
    }

    /// <summary>
    /// A window without an object below uiContainer yields an empty sequence, so a closed window
    /// reads as one without widgets and needs no check of its own.
    /// </summary>
    private static IEnumerable<T> AllIn<T>(string window) where T : Component =>
        ContainerUtil.getConainer("uiContainer")!.Find(window)?.GetAll<T>() ?? [];

    /// <summary>
    /// The centre of the widget's rectangle goes through its object into the world and through the
    /// UI camera to the screen, so the press takes the way of a real one and can miss if something
    /// else lies on top.
    /// </summary>
    private void Click(UiWidget widget)
    {
        var point = UiRoot.Camera!.WorldToScreen(widget.Object.ToWorld(new Vector3(widget.LocalRect.Center, 0)));
        Input.Click(new Vector2(point.X, point.Y));
        _client.Run(static () => false, 0.1f);
    }

    [TestCase(1, false, "OK", ExpectedResult = "yes")]
    [TestCase(1, false, "Cancel", ExpectedResult = "no")]
    [TestCase(1, false, "close_btn", ExpectedResult = "no")]
    [TestCase(2, true, "OK", ExpectedResult = "yes")]
    [TestCase(2, true, "Cancel", ExpectedResult = "still asked")]
    [TestCase(2, true, "close_btn", ExpectedResult = "still asked")]
    [TestCase(0, false, "OK", ExpectedResult = "still asked")]
    public string A_question_is_answered_by_the_buttons_that_it_shows(int type, bool hideClose, string button)
    {
        var heard = new List<string>();
        var question = new TipsData { des = "Shall we?", type = type, hideClose = hideClose };
        question.onSubClick = asked => heard.Add(asked == question ? "yes" : "yes to something else");
        question.onCancelClick = asked => heard.Add(asked == question ? "no" : "no to something else");
        // The first question leaves nothing behind.
        Open(WindowDefine.TipsWindow, new TipsData { type = 2 - type, hideClose = !hideClose });
        // The question before it had type 2 - type and the opposite hideClose. Ahead of the case
        // (2, true) that is type 0 with its close button, so a widget left over from it would be
        // found and pressed below.
        Open(WindowDefine.TipsWindow, question);
        _client.Run(static () => AllIn<UiSprite>(WindowDefine.TipsWindow).All(static sprite => sprite.Data != null));
        // A new question takes no press at first.
        _client.Run(static () => false, 0.4f);

        // Texts are found as labels and "close_btn" as the name of a sprite. If neither is there,
        // nothing is pressed and the result is "still asked".
        var widget = AllIn<UiLabel>(WindowDefine.TipsWindow).FirstOrDefault(label => label.Text == button)
            ?? (UiWidget?)AllIn<UiSprite>(WindowDefine.TipsWindow).FirstOrDefault(sprite => sprite.Sprite == button);
        if (widget != null)
            Click(widget);
        // A label that is left means that the window is still open, so it has to be gone exactly
        // when an answer was heard.
        Assert.That(AllIn<UiLabel>(WindowDefine.TipsWindow).Any(), Is.EqualTo(heard.Count == 0));
        return heard.Count == 0 ? "still asked" : string.Join(", ", heard);
    }

    [Test]
    public void A_press_for_the_last_question_does_not_answer_the_next()
    {
        var isAgreed = false;
        Open(WindowDefine.TipsWindow, new TipsData { des = "Leave?" });
        // After 0.4 s the first question would take a press. The second has had only the 0.1 s of
        // Open when its OK is clicked, so that click must not count.
        _client.Run(static () => false, 0.4f);
        Open(WindowDefine.TipsWindow, new TipsData { des = "Ride along?", onSubClick = _ => isAgreed = true });
        Click(AllIn<UiLabel>(WindowDefine.TipsWindow).Single(static label => label.Text == "OK"));
        Assert.That(isAgreed, Is.False);
    }

    [Test]
    public void The_loading_screen_tells_how_far_it_is_and_gives_everything_back()
    {
        string Show(int most, int now, int kind)
        {
            Open(WindowDefine.LoadingScreenWindow, LoadingScreenData.getData(most, now, "{1} %", kind));
            return AllIn<UiLabel>(WindowDefine.LoadingScreenWindow).Single(static label => label.Object.Name == "proTxt").Text;
        }

        UiTexture Picture() => AllIn<UiTexture>(WindowDefine.LoadingScreenWindow).Single();

        static int Filled() => AllIn<UiSprite>(WindowDefine.LoadingScreenWindow).Single(static sprite => sprite.Sprite == "progressBar_fg4").Width;

        // Nothing of nothing must not divide by zero and reads 1 %. In the second pair
        // 1,000,000,000 times 100 would not fit into an int, and 50 of 200 gives the plain 25 %.
        Assert.That(new[] { Show(0, 0, 5), Show(2_000_000_000, 1_000_000_000, 4), Show(200, 50, 6) }, Is.EqualTo(new[] { "1 %", "50 %", "25 %" }));
        var narrow = Filled();
        Screen.SetResolution(1600, 900, false);
        _client.Run(static () => false, 0.5f);
        // At 25 % the bar is a quarter of the width less 2: (720 - 2) / 4 = 179 at first, and
        // (2560 - 2) / 4 = 639 once the window is 1600 x 900.
        Assert.That((narrow, Filled()), Is.EqualTo(((720 - 2) / 4, (2560 - 2) / 4)), "the user may pull the window meanwhile");
        Assert.That(Picture().Texture, Is.Null, "these kinds bring no picture");
        var tip = Show(100, 10, LoadingScreenData.LOADING_NOR);
        Assert.That((tip, Show(100, 90, LoadingScreenData.LOADING_NOR)), Is.EqualTo((tip, tip)), "it can be read in peace");
        Assert.That(tip, Is.Not.Empty.And.Not.Contain("%"));
        _client.Run(() => Picture().Texture != null);
        // Both files have to be in the loader while the screen shows them, or their absence after
        // disposeAsset would prove nothing.
        var files = new[] { "/model/loading_model.ab", ((Image)Picture().Object.Get<PoolConnect>()!.poolTarget!).url! };
        Assert.That(files, Has.All.Matches<string>(LoadManager.getInstance().hasResource));

        // The first picture of all lies behind the login and goes with it.
        foreach (var name in new[] { WindowDefine.LoadingScreenWindow, WindowDefine.LoginBgWindow })
            MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(name, WinParam.ACTION_CLOSE));
        _client.Run(static () => false, 0.1f);
        // The windows have to be closed and the client run on before this, since the files can go
        // only when nobody uses them any more.
        LoadManager.getInstance().disposeAsset(true, null, false);
        Assert.That(files, Has.None.Matches<string>(LoadManager.getInstance().hasResource));
        Assert.That(_client.Errors, Is.Empty);
    }

    [Test]
    public void Messages_come_one_after_the_other_in_two_columns_and_the_oldest_make_room()
    {
        // The first one opens their window, and the others come before it is built.
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.OperateAlertWindow, WinParam.ACTION_CLOSE));
        _client.Run(static () => false, 0.1f);
        for (var i = 1; i <= 12; i++)
        {
            OperateAlert.show($"low {i}");
            OperateAlert.show($"left {i}", null, OperateAlert.LEFT_BUTTOM_POS);
        }
        // Position 3 is neither of the two columns, and its text is missing from the set that is
        // expected below.
        OperateAlert.show("nowhere", null, 3);
        var seen = new Dictionary<string, (double From, double To)>();
        var most = 0;
        // Looks about every 0.02 s for 8 s and keeps for each text when it was first and last
        // seen. The times are therefore only as exact as one such step.
        for (var start = Clock.Real; Clock.Real < start + 8;)
        {
            _client.Run(static () => false, 0.02f);
            var shown = AllIn<UiLabel>(WindowDefine.OperateAlertWindow).Select(static label => label.Text).ToArray();
            foreach (var text in shown)
                seen[text] = (seen.TryGetValue(text, out var known) ? known.From : Clock.Real, Clock.Real);
            most = Math.Max(most, shown.Count(static text => text.StartsWith("left", StringComparison.Ordinal)));
        }
        // Numbers 3 to 12: twelve messages came to each column, and the two oldest had to make
        // room.
        var waiting = Enumerable.Range(3, 10).ToArray();
        Assert.That(seen.Keys, Is.EquivalentTo(waiting.SelectMany(static i => new[] { $"low {i}", $"left {i}" })), "ten wait at most");
        foreach (var (column, pause) in new[] { ("low", 0.4), ("left", 0.1) })
        {
            var times = waiting.Select(i => seen[$"{column} {i}"]).ToArray();
            // Neighbours begin 0.4 s apart in the low column and 0.1 s apart in the left one; the
            // 0.05 s on top allows for the steps of looking.
            Assert.That(times.Zip(times.Skip(1), static (one, next) => next.From - one.From), Has.All.InRange(pause, pause + 0.05));
            Assert.That(times.Select(static time => time.To - time.From), Has.All.InRange(0.3, 1.55));
        }
        Assert.That(most, Is.InRange(5, 7), "a fifth one goes at once");
    }
}
