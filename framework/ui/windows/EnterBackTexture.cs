/*
 * Puts a screen-filling picture on a panel of its own and loads the image for it in the
 * background. Created starts the load, onImageLoaded shows the result, and each SCREEN_RESIZE
 * message fits it again. LoginBgWindow calls Remove when it closes, which destroys the object and
 * so leads to Destroyed.
 */
using Engine;

namespace Client;

/// <summary>The first picture of all: from the moment the scene is built until the login's own background closes.</summary>
public sealed class EnterBackTexture : Component
{
    /// <summary>Its object; one is enough.</summary>
    public const string NodeName = "__backTextureNode";

    private const int Depth = 2000;
    private const int Priority = 2;
    private const float KeepSeconds = 30;

    /// <summary>There is something to see.</summary>
    public static bool HasShown { get; private set; }

    private readonly LoadedFile _backTextureParem = new("Image");
    private UiTexture __backTexture = null!;

    public static void Remove() => Scenes.FindObject(NodeName)?.Destroy();

    protected override void Created()
    {
        var panel = Object.Add<UiPanel>();
        panel.Depth = panel.StartingQueue = Depth;
        __backTexture = UICreate.createSceneObject(Object).Add<UiTexture>();
        __backTexture.Depth = 1;
        MsgUtil.addEventListener("SCREEN_RESIZE", Fit);
        _backTextureParem.Load(LoadFileType.IMG, PhpDefineData.Current.getLoadingScreenFirst(), onImageLoaded, null, Priority, KeepSeconds);
    }

    private void onImageLoaded()
    {
        // The load can finish after the texture's object is gone; then there is nothing left to
        // fill.
        if (!__backTexture.Exists())
            return;
        __backTexture.Texture = (_backTextureParem.Resource as TextureLoadParam)?.texture2d;
        Fit(null);
        HasShown = true;
    }

    private void Fit(object? o) => FullSizeWindow.FillScreen(__backTexture);

    protected override void Destroyed()
    {
        // MsgUtil would otherwise keep calling Fit on a component that no longer exists.
        MsgUtil.removeEventListener("SCREEN_RESIZE", Fit);
        _backTextureParem.Release(removeNow: true);
    }
}
