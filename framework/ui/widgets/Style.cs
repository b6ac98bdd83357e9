using Engine;

namespace Client;

/// <summary>A look of buttons or check boxes: the first sprite as they are, the second pressed or ticked.</summary>
public sealed record StyleStruct(string uiatlas, List<string> spriteNames);

/// <summary>The numbered looks of buttons and check boxes.</summary>
public sealed class Style
{
    public const int STYLE1 = 1;
    public const int STYLE2 = 2;
    private const string Atlas = "iconantlas1";

    private static readonly Style _instance = new();

    // The first window opens before that atlas has come; it has its own.
    private readonly Dictionary<int, StyleStruct> styles = new()
    {
        [STYLE1] = new("autoUpdate", ["Button_defaultImage", "Button_defaultImage", "Button_defaultImage"]),
        [STYLE2] = new(Atlas, ["CheckBox_defaultImage", "CheckBox_selectedImage"]),
    };

    public static Style getInstance() => _instance;

    public void setStyleDefault() =>
        styles[STYLE1] = new StyleStruct(Atlas, ["Button1_defaultImage", "Button1_defaultImage", "Button1_defaultImage"]);

    public StyleStruct getStyleSkin(int t) => styles.TryGetValue(t, out var skin) ? skin : styles[STYLE1];

    public void addStyle(int t, List<string> names) => styles[t] = new StyleStruct(Atlas, names);

    public void setStyleUIAtlas(int t, string atlas)
    {
        if (styles.TryGetValue(t, out var skin))
            styles[t] = skin with { uiatlas = atlas };
    }
}

public static class MyUISettings
{
    /// <summary>The font of all labels; set when it has loaded.</summary>
    public static UiFont? defaultFont { get; set; }
}
