/*
 * Shows one sprite on a UiSprite and loads the atlas that holds it. setAltas either reuses the
 * atlas it already has or starts a load; both ways end in onAtlasLoadComplete, which fills
 * _sprite, settles the size and then calls the handlers. When a load fails or the atlas lacks the
 * sprite, resetToDefault starts one more load with the names from setDefault. The size in _w and
 * _h decides whether a sprite is stretched or sets the size itself. Reset puts everything back for
 * the next user from the pool.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Shows one sprite of an atlas that it loads by name, with another one in reserve.</summary>
[Scripted]
public class AtlasImage : SimpleComponent
{
    private const int DefaultPriority = 99;
    private const float KeepSeconds = 20;

    /// <summary>
    /// Atlas name to address, shared by all images, so that UrlManager.fixFileSuffix runs only for
    /// a name that isn't in here yet.
    /// </summary>
    private static readonly Dictionary<string, string> dic = [];

    private readonly HandlerList<Action<AtlasImage>> loadCompleteLuaList = new("a handler of a loaded sprite");
    private readonly LoadedFile res = new("AtlasImage");
    private UiSprite _sprite = null!;
    private string? _atlas;
    private string? _spiteName;
    private string? _clickSprite;
    private string? _defaultAtlas;
    private string? _defaultSpiteName;

    /// <summary>For the scripts, which read and set it.</summary>
    public bool dispathUIClickEvent;

    /// <summary>
    /// The call is virtual: for a FlyNumSprite its override runs here, before the body of its own
    /// constructor.
    /// </summary>
    public AtlasImage(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        widget = _sprite = content!.Add<UiSprite>();
        pivot = (int)UiPivot.Center;
        SetUp();
    }

    /// <summary>
    /// Runs when the widget is built and again in Reset, so that one from the pool starts with the
    /// same values as a new one.
    /// </summary>
    private void SetUp()
    {
        name = "AtlasImage";
        dispathUIClickEvent = true;
        _sprite.Kind = UiSpriteKind.Sliced;
        _sprite.Flip = UiFlip.None;
        _sprite.FillAmount = 1;
        _sprite.FillDirection = UiFillDirection.Horizontal;
        _sprite.FillInverted = false;
    }

    /// <summary>
    /// Null while nothing is loaded, so callers have to check it.
    /// </summary>
    private UiAtlas? Loaded => (res.Resource as AtlasLoadParam)?.uiatlas;

    public string? atlas => _atlas;

    public string? spiteName => _spiteName;

    /// <summary>Counted as <see cref="UiSpriteKind"/> does.</summary>
    public int type
    {
        get => (int)_sprite.Kind;
        set => _sprite.Kind = (UiSpriteKind)value;
    }

    public float fillAmount
    {
        get => _sprite.FillAmount;
        set => _sprite.FillAmount = value;
    }

    /// <summary>Counted as <see cref="UiFillDirection"/> does.</summary>
    public int fillDirection
    {
        get => (int)_sprite.FillDirection;
        set => _sprite.FillDirection = (UiFillDirection)value;
    }

    /// <summary>Counted as <see cref="UiFlip"/> does.</summary>
    public int flip
    {
        get => (int)_sprite.Flip;
        set => _sprite.Flip = (UiFlip)value;
    }

    /// <summary>Shown while the image is pressed.</summary>
    public string? clickSprite
    {
        get => _clickSprite;
        set => _clickSprite = value;
    }

    /// <summary>
    /// The handler stays for later loads too, and also hears of the reserve sprite. If the atlas is
    /// already there, handlers run before setAltas returns, so add them first.
    /// </summary>
    public void addLoadCompleteFun(LuaTable? table, LuaFunction? fun) => loadCompleteLuaList.Add(table, fun);

    public void removeLoadCompleteFun(LuaTable? table, LuaFunction? fun) => loadCompleteLuaList.Remove(table, fun);

    /// <summary>Shown once when the wanted sprite can't be.</summary>
    public void setDefault(string? defaultAtlas, string? defaultSpiteName) => (_defaultAtlas, _defaultSpiteName) = (defaultAtlas, defaultSpiteName);

    // ---- loading

    public void setAltas(string? atlas, string? spiteName) => setAltas(atlas, spiteName, DefaultPriority);

    public void setAltas(string? atlas, string? spiteName, int priority)
    {
        // Same atlas and still loaded: only the sprite changes, at once and without a new load.
        if (atlas == _atlas && res.Resource != null)
        {
            _spiteName = spiteName;
            onAtlasLoadComplete();
            return;
        }
        res.Release();
        _atlas = atlas;
        _spiteName = spiteName;
        // With an empty name the old atlas has been released, nothing loads and no handler runs.
        if (string.IsNullOrEmpty(atlas) || string.IsNullOrEmpty(spiteName))
            return;
        if (!dic.TryGetValue(atlas, out var url))
            dic[atlas] = url = "/uiatlas/" + UrlManager.fixFileSuffix(atlas);
        // _atlas and _spiteName have to be set before this, because onLoadComplete looks up the
        // sprite by what they hold when the file arrives.
        res.Load(LoadFileType.ATLAS, url, onLoadComplete, onErrorLoaded, priority, KeepSeconds);
    }

    private void onLoadComplete()
    {
        // The widget may have been destroyed while the file was loading; then the resource is only
        // released, with no reserve and no message.
        if (content.Exists() && Loaded?.Find(_spiteName) != null)
        {
            onAtlasLoadComplete();
            return;
        }
        res.Release();
        if (content.Exists() && !resetToDefault())
            TellMissing();
    }

    private void onErrorLoaded() => resetToDefault();

    /// <summary>
    /// True means that a load of the reserve has been started, not that it worked. The names are
    /// copied and then cleared before setAltas, so a reserve that fails as well finds none here and
    /// the chain ends instead of going round for ever.
    /// </summary>
    private bool resetToDefault()
    {
        var atlas = _defaultAtlas;
        var sprite = _defaultSpiteName;
        if (string.IsNullOrEmpty(atlas) || string.IsNullOrEmpty(sprite))
            return false;
        setDefault(null, null);
        setAltas(atlas, sprite);
        return true;
    }

    private void TellMissing() => Log.Once($"The atlas \"{_atlas}\" has no sprite \"{_spiteName}\".");

    private void onAtlasLoadComplete()
    {
        _sprite.Atlas = Loaded;
        _sprite.Sprite = _spiteName;
        if (_sprite.Data == null && !string.IsNullOrEmpty(_spiteName))
            TellMissing();
        // A colour that was set after the alpha has hidden it, and most are set before the picture comes.
        RefreshColor(_color.A * alpha);
        // One side other than 0 is enough to count as a set size. Without one, the sprite's own
        // size is taken and kept: if the first sprite gives 64 x 48, a later one of 30 x 30 is
        // stretched to 64 x 48 unless resetSize is called.
        if (_w != 0 || _h != 0)
        {
            SetDimensions(_w, _h);
        }
        else
        {
            _sprite.MakePixelPerfect();
            (_w, _h) = (_sprite.Width, _sprite.Height);
            resizeBoxSize();
            resetzBoxPos();
            setSacle(_scaX, _scaY, _scaZ);
        }
        _sprite.Material = WidgetLook.Shared;
        loadCompleteLuaList.Call(handler => handler(this), content);
    }

    /// <summary>
    /// Forgetting the name makes the next setAltas load again, even for the same atlas. _sprite
    /// keeps what it was given; clearAtlas empties that too.
    /// </summary>
    [Unscripted]
    public void clearRes()
    {
        res.Release();
        _atlas = null;
    }

    /// <summary>Shows nothing any more.</summary>
    [Unscripted]
    public void clearAtlas()
    {
        clearRes();
        _sprite.Sprite = null;
        _sprite.Atlas = null;
    }

    // ---- size

    /// <summary>Takes the sprite's own size.</summary>
    public void resetSize()
    {
        // With nothing loaded yet, (0, 0) leaves the choice to onAtlasLoadComplete, which then
        // takes the sprite's own size. If the loaded atlas lacks the sprite, the size stays.
        if (res.Resource == null)
            (_w, _h) = (0, 0);
        else if (Loaded?.Find(_spiteName) is { } data)
            SetDimensions(data.Width, data.Height);
    }

    /// <summary>A click area that no longer follows the size.</summary>
    public void setBoxClliderSize(float x, float y, float z)
    {
        // Without a click area the size is not remembered for later, so the call has to come after
        // the area exists.
        if (!box.Exists() || !widget.Exists())
            return;
        widget.ResizesClickArea = false;
        box.Size = new Vector3(x, y, z);
    }

    /// <summary>
    /// Only the sprite's name is swapped, so the pressed picture must be in the same atlas.
    /// _spiteName is left alone, as it is what comes back on release.
    /// </summary>
    private protected override void ShowPressed(bool pressed)
    {
        base.ShowPressed(pressed);
        if (!string.IsNullOrEmpty(_clickSprite))
            _sprite.Sprite = pressed ? _clickSprite : _spiteName;
    }

    // ---- the pool

    internal override void Reset()
    {
        base.Reset();
        clearAtlas();
        SetUp();
        _clickSprite = null;
        setDefault(null, null);
        SetDimensions(0, 0);
        // Otherwise the next user's loads would call the handlers of the last one.
        loadCompleteLuaList.Clear();
    }
}

/// <summary>A sprite of floating combat numbers, of which there are many: they have a pool of their own.</summary>
public sealed class FlyNumSprite : AtlasImage
{
    public FlyNumSprite(SceneObject? go) : base(go)
    {
    }

    /// <summary>
    /// The name has to follow the base call, because SetUp in there writes "AtlasImage".
    /// </summary>
    public override void buildShowItem()
    {
        base.buildShowItem();
        name = "FlyNumSprite";
    }
}
