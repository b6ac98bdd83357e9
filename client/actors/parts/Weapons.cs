/*
 * Builds one Weapon for each resting place of the owner's weaponVo and keeps them in a list whose
 * positions match their index. Load creates them all before it starts any loading; each finished
 * model calls OnLoaded, which hangs whatever is there and sets its visibility. Hang can be called
 * again whenever the fight state changes, since it works out bone and placement anew.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>The weapons of somebody, one for each place that his "weaponVo" names: on the back, and in the hand while he fights.</summary>
internal sealed class Weapons(MountPlayer owner)
{
    private readonly List<Weapon> weapons = [];

    public void Load()
    {
        // These checks come before Clear, so a call that is turned away here leaves the present
        // weapons as they are.
        if (!owner.avatar.Exists() || owner.animationControl is not { } animation || owner.getRideState() == FightConst.RIDE_STATE_SWIM
            || owner.mpData is not { weaponVo: { } item } known)
        {
            return;
        }
        Clear();
        // Equipment can name several places, with lists of offsets; any other item gives one bone
        // and gets the neutral offsets below.
        var equipment = item as EquipVO;
        var career = known.career;
        List<string?> atRest = equipment != null ? [.. equipment.getNormalHangPoints(career)] : [item.getNormalHangPoint(career)];
        List<string?> inFight = equipment != null ? [.. equipment.getFightHangPoints(career)] : [item.getFightHangPoint(career)];
        for (var i = 0; i < atRest.Count; i++)
        {
            // The resting places decide how many weapons there are. If the fight list is shorter,
            // the resting bone serves for both: with two places at rest and one in a fight, the
            // second weapon stays on its resting bone.
            weapons.Add(new Weapon(item, owner.avatar, animation)
            {
                index = i,
                ownerPlayer = owner,
                initCallback = OnLoaded,
                normalBone = atRest[i] ?? "",
                fightBone = (i < inFight.Count ? inFight[i] : atRest[i]) ?? "",
                offsetNorPos = At(equipment?.getNormalPos, i, Vector3.Zero),
                offsetFightPos = At(equipment?.getFightPos, i, Vector3.Zero),
                offsetNorRot = At(equipment?.getNormalRot, i, default),
                offsetFightRot = At(equipment?.getFightRot, i, default),
                offsetNorSca = At(equipment?.getNormalSca, i, Vector3.One),
                offsetFightSca = At(equipment?.getFightSca, i, Vector3.One),
            });
        }
        // One that is here already calls back at once.
        foreach (var weapon in weapons.ToArray())
            weapon.init();

        // Covers an item without the list as well as a list shorter than the number of places.
        static T At<T>(List<T>? list, int i, T otherwise) => list != null && i < list.Count ? list[i] : otherwise;
    }

    private void OnLoaded(int pt)
    {
        if (!owner.avatar.Exists())
            return;
        // A failure while hanging is caught and reported as not hung, and then all weapons are
        // dropped, not just the new one. As this can happen inside Load's loop, that loop runs
        // over a copy of the list.
        var isHung = Guard.Call(() =>
        {
            Hang();
            owner.checkLoadBodyComplete();
            // Weapons stay hidden while he rides, including one whose model arrives only then.
            owner.setWeaponState(owner.getRideState() != FightConst.RIDE_STATE_MOUNT);
        }, "a new weapon");
        if (!isHung)
            Clear();
    }

    /// <summary>Puts them where they belong, at rest or in a fight. One without a bone stays on the body.</summary>
    public void Hang()
    {
        if (!owner.avatar.Exists() || owner.mpData is not { } known)
            return;
        var fights = known.curState.getState(FightConst.PLAYER_FIGHT_STATE);
        foreach (var weapon in weapons)
        {
            // Weapons still loading are passed over; their own callback comes back here.
            if (weapon.gameObject is not { } model || !model.Exists())
                continue;
            var bone = fights ? weapon.fightBone : weapon.normalBone;
            // An unknown bone falls back to the body, so the weapon always has a parent.
            model.SetParent(string.IsNullOrEmpty(bone) ? owner.avatar : ContainerUtil.findBoneTransform(owner.avatar, bone) ?? owner.avatar, keepWorld: false);
            weapon.updateConfigTrans(fights ? 2 : 1);
        }
    }

    public void Show(bool value)
    {
        foreach (var weapon in weapons)
        {
            if (weapon.gameObject.Exists())
                weapon.gameObject.Active = value;
        }
    }

    public void Clear()
    {
        foreach (var weapon in weapons)
            weapon.dispose();
        weapons.Clear();
    }
}
