/*
 * Keeps the default font; setStyleDefault only calls NotBuilt.Note.
 */
using Engine;

namespace Client;

public static class Style
{
    [NotBuilt] public static void setStyleDefault() => NotBuilt.Note();
}

public static class MyUISettings
{
    /// <summary>
    /// Null until one of GameEnter's font callbacks sets it.
    /// </summary>
    public static UiFont? defaultFont;
}
