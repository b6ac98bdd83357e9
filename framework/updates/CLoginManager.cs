/*
 * Shows the transition screen and two message boxes, a question and an error, each copied from a
 * bundle in the package's resources folder. The first getInstance call builds the transition
 * screen, while a box is built only when it is first shown and is dropped once its button is
 * clicked. Texts go to children whose names end in the current language's enum name, so the
 * templates must follow that naming. A missing template is logged and leaves null, which the later
 * calls tolerate.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The few boxes that must work before there are scripts: made from templates that are built into the package.</summary>
public sealed class CLoginManager
{
    private const string Template = "ui/";
    private const string TransitionScreen = "ui_trans";
    private const string AlertWindow = "ui_sure_alertWin_com";
    private const string ErrorWindow = "ui_sure_alertWin_com_err";
    /// <summary>
    /// Local y of the OK button, not its size.
    /// </summary>
    private const int ButtonHeight = -64;
    /// <summary>
    /// Local x of the OK button when a cancel button is shown too; alone it sits at x 0.
    /// </summary>
    private const int ButtonBeside = -170;

    private static CLoginManager? m_instance;

    private SceneObject? m_uiGo;
    private SceneObject? m_alertUIGo;
    private SceneObject? m_alertErrUIGo;

    public static CLoginManager getInstance()
    {
        if (m_instance != null)
            return m_instance;
        // Kept before the screen is built, so a missing template is not looked up again on each
        // call; GetGo then returns null.
        m_instance = new CLoginManager();
        m_instance.CreateUI();
        return m_instance;
    }

    public void CreateUI() => m_uiGo = Create(TransitionScreen);

    public void Destroy()
    {
        m_uiGo?.Destroy();
        m_instance = null;
    }

    private static SceneObject? Create(string name)
    {
        // For ui_trans this gives resources/ui/ui_trans.ab below the package folder, read
        // synchronously.
        var file = Path.Combine(Folders.Package, "resources", Template + name + ".ab");
        if (!File.Exists(file) || Bundle.LoadNow(File.ReadAllBytes(file))?.MainAsset is not SceneObject template)
        {
            Log.Error($"The package lacks the window {name}.");
            return null;
        }
        var made = template.Copy(ContainerUtil.getConainer("uiContainer"));
        made.Name = name;
        made.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        made.Active = true;
        // Hidden labels count too, since a language group may be switched on later; a font set in
        // the template stays.
        foreach (var label in made.GetAll<UiLabel>(inactive: true))
            label.Font ??= MyUISettings.defaultFont ?? UiFont.BuiltIn;
        return made;
    }

    // ---- the transition screen

    public SceneObject? GetGo(string strGoName) => m_uiGo.Exists() ? m_uiGo.Find(strGoName) : null;

    public void SetTransTxt(string strTransTxt) => SetText(GetGo("trans_txt_" + GetLanguageTypeTxt()), strTransTxt);

    public void SetTransView(string strTransImg, string strTransBg, string strTransTxt)
    {
        // An empty text leaves the present one standing.
        if (strTransTxt.Length > 0)
            SetTransTxt(strTransTxt);
    }

    // ---- boxes

    /// <summary>Asks the player. Without a second answer the first button stands alone in the middle. False when nobody could be asked.</summary>
    public bool ShowAlertUI(string strContent, string strBtn, Action<SceneObject?>? callOk, Action<SceneObject?>? callCancel)
    {
        // A box that is still open is reused: the new question replaces its texts and click
        // handlers, and the earlier callbacks are not called.
        if (!m_alertUIGo.Exists())
            m_alertUIGo = Create(AlertWindow);
        if (m_alertUIGo == null)
            return false;
        foreach (var language in Enum.GetNames<GlobalPath.LANGUAGE>())
        {
            if (m_alertUIGo.Find("language_" + language) is { } other)
                other.Active = language == GetLanguageTypeTxt();
        }
        if (m_alertUIGo.Find("language_" + GetLanguageTypeTxt()) is not { } group)
        {
            // Without a button nothing would ever take its shade from the screen.
            Answer(null);
            return false;
        }
        SetText(group.Find("titleLabel"), updateAlertTitle());
        SetText(group.Find("ui_noticeLb"), strContent);
        SetText(group.Find("ui_btnOk/ui_lblOK"), strBtn);
        if (group.Find("ui_btnOk") is { } ok)
        {
            // Set on each call, because a reused box may have been laid out for the other number
            // of buttons.
            ok.LocalPosition = new Vector3(callCancel == null ? 0 : ButtonBeside, ButtonHeight, 0);
            UiListener.On(ok).Click = _ => Answer(callOk);
        }
        if (group.Find("ui_btnCancel") is { } cancel)
        {
            cancel.Active = callCancel != null;
            UiListener.On(cancel).Click = _ => Answer(callCancel);
        }
        return true;
    }

    /// <summary>Closes before it calls, because the answer may open the next question.</summary>
    private void Answer(Action<SceneObject?>? call)
    {
        // A further click after the box has gone ends here, so one question gets at most one
        // answer.
        if (!m_alertUIGo.Exists())
            return;
        m_alertUIGo.Destroy();
        // Cleared before the callback, so that a ShowAlertUI call inside it builds a fresh box.
        m_alertUIGo = null;
        call?.Invoke(null);
    }

    /// <summary>
    /// Here the language picks single labels instead of a whole group. If the template is missing,
    /// nothing is shown and btnFunc is not called.
    /// </summary>
    public void ShowAlertUIError(string strContent, string strBtn, Action<SceneObject?>? btnFunc)
    {
        if (!m_alertErrUIGo.Exists())
            m_alertErrUIGo = Create(ErrorWindow);
        if (m_alertErrUIGo == null)
            return;
        SetText(m_alertErrUIGo.Find("ui_noticeLb_" + GetLanguageTypeTxt()), strContent);
        SetText(m_alertErrUIGo.Find("ui_btnOk/ui_lblOK_" + GetLanguageTypeTxt()), strBtn);
        if (m_alertErrUIGo.Find("ui_btnOk") is not { } ok)
            return;
        // With the flag off the box stays up without a button, and btnFunc is not reached by a
        // click.
        ok.Active = GlobalPath.isShowErrorBtn;
        UiListener.On(ok).Click = _ =>
        {
            m_alertErrUIGo?.Destroy();
            m_alertErrUIGo = null;
            btnFunc?.Invoke(null);
        };
    }

    private static void SetText(SceneObject? holder, string text)
    {
        if (holder?.Get<UiLabel>() is { } label)
            label.Text = text;
    }

    // ---- language

    private static int Language => UtilObject.ToInt32(GameData.getInstance().GetLocalValue(GameData.key_language));

    /// <summary>
    /// A stored number without an enum member gives "", so lookups then search for bare prefixes
    /// such as "language_".
    /// </summary>
    public string GetLanguageTypeTxt() => Enum.GetName((GlobalPath.LANGUAGE)Language) ?? "";

    public string updateAlertTitle() => Language switch
    {
        2 => "업데이트 공지",
        >= 1 and <= 7 => "更新公告",
        _ => "",
    };
}
