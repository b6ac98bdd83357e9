using Engine;

namespace Client;

/// <summary>What somebody rides. He sits on one of its bones.</summary>
public sealed class Mount : OtherBase
{
    private readonly IPlayerEqu _mountData;
    private readonly AnimatorControl _ac;
    private readonly ActionState state = new();
    private string? _lastFile;
    private string? _lastModel;

    /// <summary>The mount_id of its rider's data for which it was made.</summary>
    public int id;

    public MountPlayer? ownerPlayer;

    public Mount(IPlayerEqu mountData, SceneObject? owner, AnimatorControl ac) : base(owner)
    {
        _mountData = mountData;
        _ac = ac;
        if (mountData is ZhanQiHanger item)
        {
            ac.setMountActOffset(item.actOffset);
            ac.setMountActGu(item.actGuOffset);
        }
        effectNameList = mountData.exEffectList;
    }

    /// <summary>With any of the lowest three bits it is its other model.</summary>
    public int stateValue
    {
        get => state.value;
        set
        {
            state.value = value;
            init();
        }
    }

    private bool IsOtherModel => (state.value & 0b111) != 0;

    private protected override string getModelName() => (IsOtherModel ? _mountData.getModelId2() : _mountData.getModelId()) ?? "";

    private protected override string getFilePath() =>
        UrlManager.ModelPath((IsOtherModel ? _mountData.getModelFile2() : _mountData.getModelFile()) ?? "", _mountData.getFloder() ?? "/mounts");

    /// <summary>A model that is there already stays; its creator is only told again.</summary>
    public override void init()
    {
        var (file, model) = (getFilePath(), getModelName());
        if (file == _lastFile && model == _lastModel)
        {
            var created = initCallback;
            initCallback = null;
            created?.Invoke(0);
            return;
        }
        base.init();
        _lastFile = file;
        _lastModel = model;
    }

    private protected override void loadModelComplete()
    {
        if (IsDisposed)
            return;
        base.loadModelComplete();
        _ac.SetMount(gameObject);
        if (gameObject.Exists())
        {
            var box = gameObject.Add<BoxCollider>();
            box.Center = BodyBox.CenterOf(getModelName());
            box.Size = BodyBox.SizeOf(getModelName());
        }
        MsgUtil.callFunc("MOUNT_LOADCOMPLETE", new object?[] { gameObject, ownerPlayer, (_mountData as ZhanQiHanger)?.hideShader });
    }

    public override void dispose()
    {
        base.dispose();
        _lastFile = null;
        _lastModel = null;
    }

    public void updateConfigTrans()
    {
        if (_mountData is ZhanQiHanger item)
            SetPlace(item);
    }

    /// <summary>The size that it has in a window.</summary>
    public void updateConfigUITrans()
    {
        if (_mountData is ZhanQiHanger item && gameObject.Exists())
            gameObject.LocalScale = item.localUIScale;
    }
}
