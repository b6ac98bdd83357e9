/*
 * Places an effect's model by the hang value of its row: under the owner's root, under his body,
 * or in the "Thing" container at a given point. canPlayEffect first checks that the parent is
 * there; initEffectPos then attaches, turns, scales and switches on the model. Offsets and points
 * come in map units and are multiplied by Direction2D.MAP_RATE on the way.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>An effect that stands free in the world or hangs on its owner, as its row says.</summary>
public class SkillEffect(string eId, EffectConfigData config) : BaseEffect(eId, config)
{
    private const int OnRoot = 1;
    private const int OnBody = 2;
    private const int AsOwner = 1;
    private const int Unturned = 0;
    private const int AlongLine = 3;

    /// <summary>
    /// The body is required with hang 2 alone, because initEffectPos makes it the parent there.
    /// </summary>
    private protected override bool canPlayEffect() => player is { } owner && owner.root.Exists() && (Config.hang != OnBody || owner.avatar.Exists());

    public override bool checkDisposeEffect(IEffectOwner s) => player == s && Config.hang is OnRoot or OnBody;

    private protected override void initEffectPos(IEffectOwner startPlayer, IEffectOwner? targetPlayer, VecData pos, VecData? rot, VecData? scale)
    {
        var model = avatar!;
        var offset = (Config.offsetPos ?? Vector3.Zero) * Direction2D.MAP_RATE;
        switch (Config.hang)
        {
            case OnRoot:
                model.SetParent(startPlayer.root, keepWorld: false);
                model.Rotation = Rotation.FromEuler(rot?.Vector ?? Vector3.Zero);
                // AsOwnerLooks returns a height of 0, so the offset's own is added back.
                model.LocalPosition = AsOwnerLooks(offset, startPlayer) + new Vector3(0, offset.Y, 0);
                break;
            case OnBody:
                model.SetParent(startPlayer.avatar, keepWorld: false);
                model.LocalRotation = Quaternion.Identity;
                model.LocalPosition = offset;
                break;
            default:
                model.SetParent(ContainerUtil.getConainer("Thing"), keepWorld: false);
                Turn(model, startPlayer, rot);
                // The height of the offset is in the position already.
                model.LocalPosition = AsOwnerLooks(offset, startPlayer) + (pos.Vector * Direction2D.MAP_RATE);
                break;
        }
        model.LocalScale = scale?.Vector ?? Vector3.One;
        // With an Animator only the top object is switched on, and the children keep their state;
        // without one the whole tree is.
        SwitchOn(model, all: model.Get<Animator>() == null);
    }

    /// <summary>
    /// With direction 3 but no rotation, or with a value not listed, the model keeps the rotation
    /// it has.
    /// </summary>
    private void Turn(SceneObject model, IEffectOwner owner, VecData? rot)
    {
        if (Config.direction == AlongLine && rot != null)
            model.Rotation = rot.Quaternion;
        else if (Config.direction == AsOwner)
            model.Rotation = Rotation.FromEuler(0, 90 - owner.direction, 0);
        else if (Config.direction == Unturned)
            model.Rotation = Quaternion.Identity;
    }

    private static Vector3 AsOwnerLooks(Vector3 offset, IEffectOwner owner)
    {
        // Direction 90 means no turn: 90 - 90 = 0 here, and Turn gives a yaw of 90 - 90 = 0 too.
        var turned = MathUtil.getRotatePos(offset.X, offset.Z, owner.direction - 90);
        return new Vector3(turned.X, 0, turned.Y);
    }

    private static void SwitchOn(SceneObject model, bool all)
    {
        model.Active = true;
        if (!all)
            return;
        foreach (var child in model.Children)
            SwitchOn(child, true);
    }
}
