/*
 * Loads one weapon model and registers it with the owner's AnimatorControl under its index.
 * Weapons fills in the bones and offsets before it calls init, then picks the bone itself and
 * leaves the placing on that bone to updateConfigTrans.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>One weapon: on the back while its owner is at peace, in his hand while he fights.</summary>
public sealed class Weapon : OtherBase
{
    private readonly IPlayerEqu _weaponData;
    private readonly AnimatorControl _ac;

    public MountPlayer? ownerPlayer;

    /// <summary>Its place among its owner's weapons.</summary>
    public int index;

    public string normalBone = "";
    public string fightBone = "";
    public Vector3 offsetNorPos;
    public Vector3 offsetFightPos;
    /// <summary>
    /// Scales start at one, unlike the positions, because a scale of zero would make the model
    /// vanish.
    /// </summary>
    public Vector3 offsetNorSca = Vector3.One;
    public Vector3 offsetFightSca = Vector3.One;
    public Quaternion offsetNorRot;
    public Quaternion offsetFightRot;

    public Weapon(IPlayerEqu weaponData, SceneObject? owner, AnimatorControl ac) : base(owner)
    {
        _weaponData = weaponData;
        _ac = ac;
        effectNameList = weaponData.exEffectList;
    }

    private protected override string getModelName() => _weaponData.getModelId() ?? "";

    private protected override string getFilePath() => UrlManager.ModelPath(_weaponData.getModelFile() ?? "", _weaponData.getFloder() ?? "/model");

    private protected override void loadModelComplete()
    {
        base.loadModelComplete();
        // The index is the key under which dispose takes the weapon out again, so it must be set
        // before init and not change afterwards.
        _ac.SetWeapon(index, gameObject);
        MsgUtil.callFunc("WEAPON_LOADCOMPLETE", new object?[] { gameObject, ownerPlayer });
    }

    public override void dispose()
    {
        // The animator lets go of the model before the base class disposes of it.
        _ac.removeWeapon(index);
        base.dispose();
    }

    /// <param name="type">1 at peace, anything else in a fight.</param>
    public void updateConfigTrans(int type)
    {
        // Such an item has a single placement of its own, so type and the offset fields do not
        // matter for it.
        if (_weaponData is ZhanQiHanger item)
            SetPlace(item);
        else if (type == 1)
            SetPlace(offsetNorPos, offsetNorRot, offsetNorSca);
        else
            SetPlace(offsetFightPos, offsetFightRot, offsetFightSca);
    }
}
