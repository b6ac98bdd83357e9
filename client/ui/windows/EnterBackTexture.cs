/*
 * Builds a panel at depth 2000 with one texture, and fills it with the first loading picture once
 * LoadManager has it. Fit runs after the load and on each SCREEN_RESIZE, so the picture keeps
 * covering the screen. Destroyed undoes what Created began: the listener, the resource and the
 * load request.
 */
using Engine;

namespace Client;

/// <summary>The first picture of all: from the moment the scene is built until the login's own background closes.</summary>
public sealed class EnterBackTexture : Component
{
    private const string Owner = "Image";
    private const int Depth = 2000;

    private string? _backTextureURL;
    private TextureLoadParam? _backTextureParem;
    private UiTexture? __backTexture;

    protected override void Created()
    {
        var panel = Object.Add<UiPanel>();
        panel.Depth = panel.StartingQueue = Depth;
        __backTexture = UICreate.createSceneObject(Object).Add<UiTexture>();
        __backTexture.Depth = 1;
        MsgUtil.addEventListener("SCREEN_RESIZE", Fit);
        _backTextureURL = PlayerData.getInstance().phpData.getLoadingScreenFirst();
        LoadManager.getInstance().LoadImg(_backTextureURL, onImageLoaded, null, null, null, 2, 30, 0, false);
    }

    public void onImageLoaded(LoadRequest lr, object? obj)
    {
        // The load can end after the texture has gone; no resource is taken then.
        if (!__backTexture.Exists())
            return;
        _backTextureParem = LoadManager.getInstance().getResource(lr, Owner) as TextureLoadParam;
        __backTexture.Texture = _backTextureParem?.texture2d;
        Fit(null);
    }

    private void Fit(object? o) => FullSizeWindow.FillScreen(__backTexture!);

    protected override void Destroyed()
    {
        MsgUtil.removeEventListener("SCREEN_RESIZE", Fit);
        LoadManager.getInstance().returnResource(_backTextureParem, Owner, true);
        // Names the same URL and callback as LoadImg did, so the fields may be cleared only after
        // this.
        LoadManager.getInstance().removeLoad(_backTextureURL, onImageLoaded);
        (_backTextureParem, _backTextureURL, __backTexture) = (null, null, null);
    }
}
