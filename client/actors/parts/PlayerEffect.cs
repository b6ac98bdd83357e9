using System.Numerics;
using Engine;

namespace Client;

/// <summary>An effect that hangs on a bone of somebody for a while, one of each kind: what a skill or a buff shows, a selection, the trails of a jump.</summary>
public sealed class PlayerEffect : OtherBase
{
    public const int SELECTED_EFFECT = 2;
    public const int SKILL_EFFECT = 3;
    public const int JUMP_LEFT_HAND_EFFECT = 4;
    public const int JUMP_RIGHT_HAND_EFFECT = 5;
    public const int NPC_TASK_HEAD_EFFECT = 6;

    /// <summary>Riders sit on bones of this name: what hangs on the rider is not looked for there.</summary>
    internal const string MountPoint = "mount_point";

    private readonly SceneObject? _avatar;

    /// <param name="owner">The root of whom it hangs on.</param>
    /// <param name="avatar">His body, if there is one.</param>
    public PlayerEffect(PlayerEffectData data, SceneObject? owner, SceneObject? avatar) : base(owner)
    {
        this.data = data;
        _avatar = avatar;
        effectNameList = data.phi.effects;
    }

    public PlayerEffectData data { get; }

    private protected override string getModelName() => data.phi.modelName ?? "";

    private protected override string getFilePath() => UrlManager.ModelPath(data.phi.fileName ?? "", data.phi.floder ?? "");

    private protected override void loadModelComplete()
    {
        base.loadModelComplete();
        // A blow that makes somebody flash leaves his effects alone.
        gameObject?.GetOrAdd<NeverChangeShader>();
        updateState();
    }

    /// <summary>Puts it back to its bone, after its owner has got on or off something.</summary>
    public void updateState()
    {
        if (!gameObject.Exists())
            return;
        var bone = data.phi.hang;
        var place = string.IsNullOrEmpty(bone) || bone == "base" ? Owner : FindBone(_avatar, bone) ?? FindBone(Owner, bone);
        if (place.Exists())
            gameObject.SetParent(place, keepWorld: false);
        SetPlace(data.phi.posList[0], data.phi.rotList[0], data.phi.scaList[0]);
    }

    private static SceneObject? FindBone(SceneObject? body, string bone) => body.Exists() ? ContainerUtil.findBoneTransform(body, bone, MountPoint) : null;
}

/// <summary>A row of "playerHanger", and as which kind of effect it hangs: one of the constants of <see cref="PlayerEffect"/>, or a buff's.</summary>
public sealed record PlayerEffectData(string srcId, PlayerHangerItem phi, int type);
