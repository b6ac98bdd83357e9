using System.Numerics;
using Engine;

namespace Client;

/// <summary>Shows a whole picture that it loads by its address.</summary>
[Scripted]
public sealed class Image : SimpleComponent
{
    private const int DefaultPriority = 98;
    private const float KeepSeconds = 30;

    private readonly HandlerList<Action<Image>> loadCompleteLuaList = new("a handler of a loaded picture");
    private readonly LoadedFile res = new("Image");
    private string? _url;
    private Shader? _shader;
    private Vector4? showRadius;
    private Vector4 showCenter;

    /// <summary>The picture takes the height of full-screen backgrounds, and the width that goes with it.</summary>
    public bool resetBgSize;

    /// <summary>Runs each time a picture shows.</summary>
    [Unscripted] public Action<Image>? callBack;

    public Image(SceneObject? go) : base(go) => buildShowItem();

    [Unscripted] public UiTexture Texture { get; private set; } = null!;

    [Unscripted]
    public override void buildShowItem()
    {
        base.buildShowItem();
        widget = Texture = content!.Add<UiTexture>();
        pivot = (int)UiPivot.Center;
        SetUp();
    }

    private void SetUp()
    {
        name = "Image";
        Texture.Uv = new Rect(0, 0, 1, 1);
        Texture.Kind = UiSpriteKind.Simple;
        Texture.Flip = UiFlip.None;
        Texture.FillAmount = 1;
        Texture.FillDirection = UiFillDirection.Radial360;
        Texture.FillInverted = false;
    }

    /// <summary>1 simple, 2 sliced without its middle, 3 filled, 4 sliced, 5 tiled.</summary>
    public int imgTypeNum
    {
        set => Texture.Kind = value switch
        {
            1 => UiSpriteKind.Simple,
            2 => UiSpriteKind.Advanced,
            3 => UiSpriteKind.Filled,
            4 => UiSpriteKind.Sliced,
            5 => UiSpriteKind.Tiled,
            _ => Texture.Kind,
        };
    }

    /// <summary>Counted as <see cref="UiFlip"/> does.</summary>
    public int flip
    {
        get => (int)Texture.Flip;
        set => Texture.Flip = (UiFlip)value;
    }

    /// <summary>The part of the picture that shows: its corner, then height and width.</summary>
    public void setUVRect(Vector4 vec) => Texture.Uv = new Rect(vec.X, vec.Y, vec.W, vec.Z);

    public void addLoadCompleteFun(LuaTable? table, LuaFunction? fun) => loadCompleteLuaList.Add(table, fun);

    public void removeLoadCompleteFun(LuaTable? table, LuaFunction? fun) => loadCompleteLuaList.Remove(table, fun);

    // ---- loading

    public string? url => _url;

    public void setUrl(string? url) => setUrl(url, DefaultPriority, false);

    public void setUrl(string? url, int priority) => setUrl(url, priority, false);

    /// <param name="isReal">The address is complete and not one of our resources.</param>
    public void setUrl(string? url, int priority, bool isReal)
    {
        clearRes(false);
        _url = url;
        if (!string.IsNullOrEmpty(url))
            res.Load(LoadFileType.IMG, url, onImageLoaded, null, priority, KeepSeconds, isFullAddress: isReal);
    }

    public void clearRes(bool bRemoveNow)
    {
        res.Release(bRemoveNow);
        _url = null;
        showRadius = null;
        Texture.Texture = null;
        Texture.Material = null;
    }

    private void onImageLoaded()
    {
        if (!content.Exists() || (res.Resource as TextureLoadParam)?.texture2d is not { } picture)
        {
            res.Release();
            return;
        }
        Texture.Texture = picture;
        if (_w != 0 || _h != 0)
        {
            if (resetBgSize)
                (_w, _h) = ((int)((float)picture.Width / picture.Height * MainWinDefine.bgHeight), MainWinDefine.bgHeight);
            SetDimensions(_w, _h);
        }
        else
        {
            Texture.MakePixelPerfect();
            (_w, _h) = (Texture.Width, Texture.Height);
            setSacle(_scaX, _scaY, _scaZ);
        }
        RefreshColor();
        UpdateMaterial();
        callBack?.Invoke(this);
        loadCompleteLuaList.Call(handler => handler(this), content);
    }

    /// <summary>A texture that others fill, as cameras do.</summary>
    internal void Show(Texture picture)
    {
        Texture.Texture = picture;
        UpdateMaterial();
    }

    // ---- look

    public void setShader(string? name)
    {
        _shader = name is null or WidgetLook.UsualShader ? null : ShaderMananger.getInstance().getShader(name);
        UpdateMaterial();
    }

    /// <summary>Cuts the picture: to a circle (type 1) or a rectangle with round corners (2).</summary>
    /// <param name="r">The radius as a part of the picture's height.</param>
    public void setRoundSize(int type, float centerX, float centerY, float r)
    {
        showRadius = new Vector4(type, 0, r, 1);
        showCenter = new Vector4(centerX, centerY, 0, 1);
        UpdateMaterial();
    }

    private void UpdateMaterial()
    {
        if (Texture.Texture is not { } picture)
            return;
        if (showRadius is { } radius && height > 0)
            showRadius = radius with { W = (float)width / height };
        Texture.Material = WidgetLook.For(picture, _shader, showRadius, showCenter);
    }

    // ---- the pool

    internal override void Reset()
    {
        base.Reset();
        clearRes(false);
        SetUp();
        _shader = null;
        resetBgSize = false;
        callBack = null;
        loadCompleteLuaList.Clear();
    }
}
