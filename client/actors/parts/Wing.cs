/*
 * Loads the model of one put-on item and places it by the item's own numbers. Only an item whose
 * putOnType is MpData.WING is also registered with the AnimatorControl and announced by a message;
 * the rest are merely hung up by their owner.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Anything that is put on: wings, cloaks, banners, what flies around somebody. Real wings move with the body.</summary>
public sealed class Wing : OtherBase
{
    private readonly IPlayerEqu _wingData;
    private readonly AnimatorControl? _ac;

    public MountPlayer? ownerPlayer;

    public Wing(IPlayerEqu wingData, SceneObject? owner, AnimatorControl? ac) : base(owner)
    {
        _wingData = wingData;
        _ac = ac;
        effectNameList = wingData.exEffectList;
    }

    private bool IsWing => _wingData.putOnType == MpData.WING;

    private protected override string getModelName() => _wingData.getModelId() ?? "";

    private protected override string getFilePath() => UrlManager.ModelPath(_wingData.getModelFile() ?? "", _wingData.getFloder() ?? "/mounts");

    private protected override void loadModelComplete()
    {
        base.loadModelComplete();
        // Without an animator even real wings stop here, and no message is sent.
        if (!IsWing || _ac == null)
            return;
        _ac.SetWing(gameObject);
        MsgUtil.callFunc("WING_LOADCOMPLETE", new object?[] { gameObject, ownerPlayer });
    }

    public override void dispose()
    {
        // Mirrors the registration on loading; without the test, taking off a cloak would remove
        // the wings from the animator.
        if (IsWing)
            _ac?.removeWing();
        base.dispose();
    }

    /// <param name="isMount">Its owner rides, which may need more room.</param>
    public void updateConfigTrans(bool isMount)
    {
        // Wing data has one placement, mounted or not. For the other kind a position of (0, 1, 0)
        // and an offset of (0, 0.5, 0) give (0, 1.5, 0) for a rider.
        if (_wingData is WingHangerData wing)
            SetPlace(wing.localposion, wing.localrotion, wing.localscale);
        else if (_wingData is ZhanQiHanger item)
            SetPlace(item.localposion + (isMount ? item.getOffsetPos() : Vector3.Zero), item.localrotion, item.localscale);
    }
}
