using Engine;

namespace Client;

/// <summary>An effect that belongs to a model: the glow of a sword, the steam of a horse. The model's row in "playerHanger" names it.</summary>
public sealed class ExternalEffect(IPlayerEqu wingData, SceneObject? owner) : OtherBase(owner)
{
    private const int Career = 1;

    private protected override string getModelName() => wingData.getModelId() ?? "";

    private protected override string getFilePath() => UrlManager.ModelPath(wingData.getModelFile() ?? "", wingData.getFloder() ?? "/mounts");

    private protected override void loadModelComplete()
    {
        base.loadModelComplete();
        var bone = wingData.getNormalHangPoint(Career);
        var place = !Owner.Exists() || bone == "base" ? Owner : ContainerUtil.findBoneTransform(Owner, bone ?? "", PlayerEffect.MountPoint);
        if (!gameObject.Exists() || !place.Exists())
        {
            dispose();
            return;
        }
        gameObject.SetParent(place, keepWorld: false);
        updateConfigTrans();
    }

    public void updateConfigTrans()
    {
        if (wingData is ZhanQiHanger item)
            SetPlace(item);
    }
}
