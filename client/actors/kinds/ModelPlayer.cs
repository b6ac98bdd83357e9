/*
 * Shows a UserPlayer below a parent object and keeps what callers ask for until its body exists.
 * init stores the place and scale, drops the earlier character and starts a load; updateModel runs
 * when the body is complete, hangs its root under the parent and applies what was remembered.
 * setPosition, setDir, setAction and setGray store their value first and touch the root only if it
 * is there, so they may come before the load ends. After SetRenderQueue, a frame timer keeps
 * calling ResetQueue until dispose removes it.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A player's character in a window, with all that he wears: a <see cref="UserPlayer"/> that stands among widgets and can be turned by
/// hand. Only the scripts use it.
/// </summary>
[Scripted]
public sealed class ModelPlayer
{
    private const string _grayShader = "Transparent_Gray";
    private const float BusySeconds = 8;
    private const float RestSeconds = 1;

    private readonly DrawOrder _order = new();
    /// <summary>
    /// Goes along with both setShader calls and is emptied in init, so that nothing kept for one
    /// body reaches the next.
    /// </summary>
    private readonly ShaderMemory shaderDic = [];
    private UserPlayer? playerModel;
    private SceneObject? _parent;
    private Vector3 _position;
    private Vector3 _angle;
    private float _scale = 1;
    private int _act;
    private bool isFinishLoad;
    private LuaCallBack _loadedScript;
    private UsData? usData;

    // Whoever has turned the character finds it so again.
    private bool isSetAngle;
    private readonly TurnArea rotBg;

    private bool isResetQueue;
    /// <summary>
    /// -1 lets the next ResetQueue through without the wait of RestSeconds.
    /// </summary>
    private double lastSetTime = -1;
    /// <summary>
    /// Not a length but a moment: when init last ran, from which BusySeconds count.
    /// </summary>
    private double intervalSetTime;
    private int _renderQueue = -1;
    private bool _gray;

    public delegate void LoadCallback();

    public ModelPlayer() => rotBg = new TurnArea(() => Root, () => isSetAngle = true);

    public UsData? modelData { get; set; }

    /// <summary>Called once, when the body has come.</summary>
    public LoadCallback? _loadCallback { get; set; }

    public SceneObject? Avatar => Root;

    /// <summary>
    /// Null before init, after dispose, and also when the root object itself is gone, so the
    /// methods here ask this rather than playerModel.
    /// </summary>
    private SceneObject? Root => playerModel?.root is { } root && root.Exists() ? root : null;

    public void addLuaLoadedCallBack(LuaTable? tb, LuaFunction? lf) => LuaCallBack.Put(ref _loadedScript, tb, lf, "a loaded character");

    // ---- the character

    public void init(SceneObject parent, Vector3 position, Vector3 angle, UsData data, LoadCallback? loadCallBack, float scale)
    {
        _parent = parent;
        _position = position;
        _scale = scale;
        _loadCallback = loadCallBack;
        // Once setDir or the turn area has set the flag, a later init keeps the stored angle and
        // ignores the one passed in.
        if (!isSetAngle)
            _angle = angle;
        data.showShadow = false;
        data.space_id = Hero.Data.space_id;
        modelData = data;
        isFinishLoad = false;
        playerModel?.dispose();
        shaderDic.Clear();
        playerModel = new UserPlayer(parent) { parent = parent, stateCanChange = false, data = data };
        // Must be set before loadBody, or a body that completes within that call would go
        // unnoticed.
        playerModel.loadBodyCompleteCallBack = updateModel;
        playerModel.loadBody();
        intervalSetTime = Clock.Real;
        lastSetTime = -1;
    }

    private void updateModel()
    {
        if (Root is not { } root)
            return;
        // The parent may vanish while the body loads. Then the body is destroyed, isFinishLoad
        // stays false and neither callback is called.
        if (!_parent.Exists())
        {
            root.Destroy();
            return;
        }
        isFinishLoad = true;
        EffectUitl.transLayer(root, modelData is { IsUI: true } ? UiRoot.LayerNumber : _parent.Layer);
        root.SetParent(_parent, keepWorld: false);
        root.SetLocal(_position, Rotation.FromEuler(_angle), new Vector3(_scale));
        setAction(_act);
        // Emptied before the call, so a callback that itself calls init does not lose the new one
        // it sets there. The script below is handled likewise.
        var loaded = _loadCallback;
        _loadCallback = null;
        if (loaded != null)
            Guard.Call(() => loaded(), "a loaded character");
        var script = _loadedScript;
        _loadedScript = default;
        script.CallAndRelease("a loaded character");
        if (_gray)
            resetGrayState();
        if (_renderQueue != -1)
            EffectUitl.setRenderQueue(root, _renderQueue, includeInactive: true);
        ResetQueue(0);
    }

    public void updateBody(UsData data)
    {
        usData = data;
        if (isFinishLoad)
            updateBody();
    }

    /// <summary>
    /// Works on what the overload with data has stored; the data given to init does not count, so
    /// without that overload nothing happens.
    /// </summary>
    public void updateBody()
    {
        if (usData == null || playerModel == null)
            return;
        usData.showShadow = false;
        playerModel.data = usData;
        // New data put anybody where they say that he stands in the world.
        if (isFinishLoad && Root is { } root)
            root.LocalPosition = _position;
    }

    public void setAction(int act)
    {
        // Remembered even without a body, since updateModel plays it on the next one.
        _act = act;
        if (Root != null)
            playerModel!.forceUpdate(act, false, -1, 0, false, -1, 0);
    }

    /// <summary>Shows or hides him with all that floats around him, once he is there.</summary>
    public void setActive(bool show)
    {
        if (isFinishLoad && Root is { } root)
            root.Active = show;
    }

    // ---- place

    public void setPosition(float x, float y, float z)
    {
        _position = new Vector3(x, y, z);
        if (Root is { } root)
            root.LocalPosition = _position;
    }

    public Vector3 getPosition() => _position;

    public void setDir(int dir)
    {
        // Turns against the direction: 0 gives a Y angle of 90, 90 gives 0, 180 gives -90.
        _angle = new Vector3(0, 90 - dir, 0);
        isSetAngle = true;
        if (Root is { } root)
            root.LocalEuler = _angle;
    }

    /// <summary>Lets the player turn the character: an area around it takes his drags.</summary>
    public void setRotEnable(bool val, float px, float py, int width, int height, int depth)
    {
        // Takes _position as it is now, so the place has to be set before the area is shown. A
        // parent that is gone turns the area off, even if val is true.
        if (val && _parent.Exists())
            rotBg.Show(_parent, _position.X + px, _position.Y + py, width, height, depth);
        else
            rotBg.TurnOff();
    }

    // ---- between which widgets it is drawn

    /// <param name="sortType">1 draws all of it at once.</param>
    public void SetRenderQueue(SimpleComponent? sc, int offset, int sortType)
    {
        if (sc?.widget == null)
            return;
        _order.Follow(sc.widget, offset, sortType);
        isResetQueue = true;
        ResetQueue(0);
        FrameTimerManager.getInstance().add("UIEffect_SetRenderQueue", FrameTimerManager.EveryStep, ResetQueue, -1);
    }

    public void setRenderQueue(int index)
    {
        // -1 means no queue of its own: the present body is not touched here, and updateModel
        // skips the step for later ones.
        _renderQueue = index;
        if (index != -1 && isFinishLoad && Root is { } root)
            EffectUitl.setRenderQueue(root, index, includeInactive: true);
    }

    /// <summary>Parts come one after the other at first; later, once a second is enough.</summary>
    private void ResetQueue(float deltaTime)
    {
        var now = Clock.Real;
        // With init at second 100 and the last pass at 108, a call at 108.5 returns, and one at
        // 109 goes through. Up to 108, no call has to wait.
        if (!isResetQueue || Root is not { } root || (lastSetTime != -1 && now - intervalSetTime > BusySeconds && now - lastSetTime < RestSeconds))
            return;
        lastSetTime = now;
        _order.Apply(root);
        EffectUitl.setParticleScaleMode(root, true);
        EffectUitl.transLayer(root, UiRoot.LayerNumber);
    }

    // ---- the grey look of what the player does not have

    public void setGray(bool val)
    {
        _gray = val;
        resetGrayState();
    }

    private void resetGrayState()
    {
        if (Root is not { } root)
            return;
        // Without the grey shader the look stays as it is, but the order below is still applied
        // anew.
        if (!_gray)
            EffectUitl.setShader(root, shaderDic, null, 1, null, true, null);
        else if (EffectUitl.getShader(_grayShader) is { } gray)
            EffectUitl.setShader(root, shaderDic, gray, 1, null, false, null);
        // Lifts the wait, so the drawing order follows the shader change at once and not up to a
        // second later.
        lastSetTime = -1;
        ResetQueue(0);
    }

    public void dispose()
    {
        FrameTimerManager.getInstance().removeCallback(ResetQueue);
        playerModel?.dispose();
        playerModel = null;
        // Lets go of a script that no finished load has called; the default after it keeps a
        // second dispose from releasing it again.
        _loadedScript.Release();
        _loadedScript = default;
        rotBg.Dispose();
    }
}
