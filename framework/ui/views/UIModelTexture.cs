using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Shows a model in a window as a picture, which lies between the widgets like any other: a camera of its own draws the model far
/// beside the window. Settings made before <see cref="init(SceneObject, Vector2, Vector2, int)"/> count for what that makes.
/// </summary>
[Scripted]
public sealed class UIModelTexture
{
    private readonly TurnArea _rotBg;
    private SceneObject? _parent;
    private SceneObject? _root;
    private Camera? _uiEffectCam;
    private RenderTexture? _renderTexture;
    private UIEffect? _uiEffect;
    private Image? _effectImage;
    private int _imgDepth;
    private Vector2 _imgPos;
    private string _shaderStr = "Unlit/Premultiplied Colored";
    private Color _camColor;
    private bool _isUserPlayer;
    private float offsetZ = 5000;
    private Vector3 cameraPos = new(-10000, 0, 0);
    private LuaCallBack callBackFun;

    public UIModelTexture() => _rotBg = new TurnArea(() => _uiEffect == null ? null : _root);

    public UIEffect? uiEffect => _uiEffect;

    /// <summary>What stands before the camera: the model, or what the scripts hang there.</summary>
    public SceneObject? root => _root;

    // ---- for what is made later

    public void setShader(string shaderName) => _shaderStr = shaderName;

    /// <param name="isUser">The scripts bring a model of their own.</param>
    public void setCreateModel(bool isUser) => _isUserPlayer = isUser;

    public void setOffsetZ(float offset_z) => offsetZ = offset_z;

    /// <param name="color">A decimal ARGB number.</param>
    public void setCamColor(string color) => _camColor = SimpleComponent.ParseColor(color);

    // ---- making

    public void init(SceneObject parent, Vector2 imgPos, Vector2 imgSize, int imgDepth, Vector3 modelAngle, Vector2 modelOffset, float modelScale)
    {
        (_parent, _imgPos, _imgDepth) = (parent, imgPos, imgDepth);
        MakeCamera(imgSize);
        _effectImage?.dispose();
        MakeImage(imgSize).setShader(_shaderStr);

        _uiEffect?.dispose();
        _uiEffect = null;
        _root?.DestroyNow();
        _root = UICreate.createSceneObject(_uiEffectCam!.Object, modelOffset.X, modelOffset.Y, offsetZ);
        _root.Name = "uiEffectRoot";
        if (_isUserPlayer)
            return;
        _uiEffect = UICreate.createUIEffect(_root, null, null, 0, 0);
        _uiEffect.setSacle(modelScale, modelScale, modelScale);
        _uiEffect.content!.LocalEuler = modelAngle;
    }

    /// <summary>Without a model and its place.</summary>
    public void init(SceneObject parent, Vector2 imgPos, Vector2 imgSize, int imgDepth)
    {
        (_parent, _imgPos, _imgDepth) = (parent, imgPos, imgDepth);
        MakeCamera(imgSize);
        if (_effectImage is not { isDispose: false })
            MakeImage(imgSize);
    }

    private void MakeCamera(Vector2 size)
    {
        // The last one may have gone with its window.
        if (_renderTexture != null && _uiEffectCam.Exists())
            return;
        _renderTexture ??= new RenderTexture((int)size.X, (int)size.Y, "uiEffect");
        createCamera(_renderTexture);
    }

    private Image MakeImage(Vector2 size)
    {
        _effectImage = UICreate.createImage(_parent, null, (int)_imgPos.X, (int)_imgPos.Y, (int)size.X, (int)size.Y);
        _effectImage.name = "effectImage";
        _effectImage.setIsPool(false);
        _effectImage.setDepth(_imgDepth);
        _effectImage.Show(_renderTexture!);
        return _effectImage;
    }

    /// <summary>Takes the place of the last one, whose model goes with it.</summary>
    public void createCamera(RenderTexture rt)
    {
        _uiEffectCamGo?.DestroyNow();
        var stand = UICreate.createSceneObject(_parent, cameraPos.X, cameraPos.Y, cameraPos.Z);
        stand.Name = "uiEffectCam";
        _uiEffectCam = stand.Add<Camera>();
        (_uiEffectCam.ClearMode, _uiEffectCam.Background, _uiEffectCam.Target) = (CameraClear.Color, _camColor, rt);
        (_uiEffectCam.Depth, _uiEffectCam.FieldOfView, _uiEffectCam.Far) = (2, 15, 30);
    }

    public void resetRenderTextureSize(Vector2 imgSize)
    {
        var before = _renderTexture;
        _renderTexture = null;
        MakeCamera(imgSize);
        _effectImage?.SetDimensions((int)imgSize.X, (int)imgSize.Y);
        _effectImage?.Show(_renderTexture!);
        before?.Destroy();
    }

    // ---- the camera

    private SceneObject? _uiEffectCamGo => _uiEffectCam.Exists() ? _uiEffectCam.Object : null;

    /// <param name="layer">A bit for each layer that it sees.</param>
    public void setCamCullingMask(int layer)
    {
        if (_uiEffectCam.Exists())
            _uiEffectCam.CullingMask = layer;
    }

    /// <summary>Also for the cameras that follow.</summary>
    public void setCameraPos(float x, float y, float z)
    {
        cameraPos = new Vector3(x, y, z);
        setCamPos(x, y, z);
    }

    public void setCamPos(float pos_x, float pos_y, float pos_z) => Place(_uiEffectCamGo, pos_x, pos_y, pos_z);

    /// <param name="view">Degrees from the lower to the upper edge.</param>
    public void setCamView(float view)
    {
        if (_uiEffectCam.Exists())
            _uiEffectCam.FieldOfView = view;
    }

    private static void Place(SceneObject? thing, float x, float y, float z)
    {
        if (thing.Exists())
            thing.LocalPosition = new Vector3(x, y, z);
    }

    // ---- the picture

    public void setImgDepth(int depth) => _effectImage?.setDepth(depth);

    public void setImgSize(int width, int height) => _effectImage?.SetDimensions(width, height);

    public void setImgPos(float pos_x, float pos_y)
    {
        _imgPos = new Vector2(pos_x, pos_y);
        _effectImage?.setLocation(pos_x, pos_y);
    }

    // ---- the model

    public void setModelAngle(float angle_x, float angle_y, float angle_z)
    {
        if (_uiEffect?.content is { } model)
            model.LocalEuler = new Vector3(angle_x, angle_y, angle_z);
    }

    public void setModelOffset(float offset_x, float offset_y) => setModelOffset(offset_x, offset_y, 5000);

    public void setModelOffset(float offset_x, float offset_y, float offset_z) => Place(_root, offset_x, offset_y, offset_z);

    public void setEffectPos(float pos_x, float pos_y, float pos_z) => Place(_uiEffect?.content, pos_x, pos_y, pos_z);

    public void setUrl(string? url, string? modelName)
    {
        if (_uiEffect == null)
            return;
        _uiEffect.callBack = onEffectLoaded;
        _uiEffect.setUrl(url, modelName);
    }

    /// <summary>Called once, after the next load.</summary>
    public void addLuaLoadedCallBack(LuaTable? tb, LuaFunction? lf) => LuaCallBack.Put(ref callBackFun, tb, lf, "a loaded model");

    public void onEffectLoaded(UIEffect eff)
    {
        var script = callBackFun;
        callBackFun = default;
        script.CallAndRelease("a loaded model");
    }

    public void setAction(int value) => _uiEffect?.setAction(value);

    public void setAction(int actIdx, int preActIdx) => _uiEffect?.setAction(actIdx, preActIdx);

    /// <summary>Lets a finger turn it in an area around the picture's place.</summary>
    public void setRotEnable(bool val, float px, float py, int width, int height, int depth)
    {
        if (val && _parent.Exists())
            _rotBg.Show(_parent, _imgPos.X + px, _imgPos.Y + py, width, height, depth);
        else
            _rotBg.TurnOff();
    }

    // A script's own area can turn it, too.

    public void onMouseDown(SceneObject go) => _rotBg.onMouseDown(go);

    public void onModelRoting(float val) => _rotBg.onModelRoting(val);

    public void onMouseUp(SceneObject go) => _rotBg.onMouseUp(go);

    public void setEffectActive(bool isActive)
    {
        _effectImage?.setEnable(isActive);
        if (_uiEffectCamGo is { } stand)
            stand.Active = isActive;
        _rotBg.SetEnable(isActive);
    }

    public void dispose()
    {
        _rotBg.Dispose();
        _uiEffect?.dispose();
        _uiEffectCamGo?.Destroy();
        _effectImage?.dispose();
        _renderTexture?.Destroy();
        addLuaLoadedCallBack(null, null);
        (_uiEffect, _uiEffectCam, _root, _effectImage, _renderTexture) = (null, null, null, null, null);
    }
}
