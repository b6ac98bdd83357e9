/*
 * Opens question boxes through CLoginManager and inspects the objects they put under uiContainer.
 * The steps of the test build on each other: a second box replaces the first, a click closes it,
 * and a language without a box leaves nothing behind.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The boxes that ask before there are scripts, with the realm's own templates.</summary>
[Fresh]
public class StartBoxTests
{
    private readonly UserFolder _folder = new();
    private readonly List<string> _heard = [];

    [SetUp]
    public void Begin() => Log.ToConsole = false;

    [TearDown]
    public void End() => _folder.Dispose();

    /// <summary>
    /// Searches the tree anew at each call. After another ShowAlertUI a part must be fetched again,
    /// as an earlier one may belong to the replaced box.
    /// </summary>
    private static SceneObject Part(string path) => ContainerUtil.getConainer("uiContainer")!.Find("ui_sure_alertWin_com/" + path)!;

    /// <summary>
    /// Calls the handler directly, without any pointer input or hit test.
    /// </summary>
    private static void Click(SceneObject button) => UiListener.On(button).Click!(button);

    [Test]
    public void A_question_shows_its_buttons_and_hears_one_answer()
    {
        Offscreen.Open(720, 1440);
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        var boxes = CLoginManager.getInstance();
        boxes.ShowAlertUI("检查到有[00FF00]25.3 MB[-]可更新资源包\n请点击更新", "更新", _ => _heard.Add("yes"), _ => _heard.Add("no"));
        Offscreen.Picture("start-question");
        Assert.That(Part("language_JT/titleLabel").Get<UiLabel>()!.Text, Is.EqualTo("更新公告"));
        Assert.That(Part("language_HW").Active, Is.False);
        Assert.That(Part("language_JT/ui_btnOk").LocalPosition, Is.EqualTo(new Vector3(-170, -64, 0)));

        // With no callback for the second button, that button is hidden and OK moves from x = -170
        // to the middle.
        boxes.ShowAlertUI("again", "OK", _ => _heard.Add("ok"), null);
        var ok = Part("language_JT/ui_btnOk");
        Assert.That((ok.LocalPosition.X, Part("language_JT/ui_btnCancel").Active), Is.EqualTo((0f, false)));
        // The second click must do nothing, and the replaced box's "yes" must not be heard either.
        Click(ok);
        Click(ok);
        Assert.That(_heard, Is.EqualTo(new[] { "ok" }));
        // The closed box leaves the tree only after a frame.
        Loop.Frame();
        Assert.That(ContainerUtil.getConainer("uiContainer")!.Find("ui_sure_alertWin_com"), Is.Null);

        GameData.getInstance().Save(GameData.key_language, 8);
        Assert.That(boxes.ShowAlertUI("in no language", "OK", null, null), Is.False);
        Loop.Frame();
        Assert.That(ContainerUtil.getConainer("uiContainer")!.Find("ui_sure_alertWin_com"), Is.Null);
    }
}
