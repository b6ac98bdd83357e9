/*
 * Tells from the player's settings and Hero.Neighbours whether a thing is to stay out of sight;
 * true means hidden. Has chooses the rule by kind and passes players, and pets with their owner,
 * on to HasPlayer.
 */
namespace Client;

/// <summary>Whom the player does not want to see: more than so many people and monsters, pets of others, friends in a battle.</summary>
internal static class HiddenBySettings
{
    public static bool Has(ThingData thing)
    {
        if (thing.isCollect)
            return false;
        switch (thing.kind)
        {
            case AnKind.SCENE_EFFECT:
                return thing.roleId >= SceneEffectData.FirstOfMap && PlayerSettings.Get(SettingDefine.SHIELD_SCENE_EFFECT) == 1;
            case AnKind.MONSTER:
                return !Hero.Neighbours.canShow(AnKind.MONSTER, thing.roleId);
            case AnKind.USER:
                if (thing is UsData player)
                    return HasPlayer(player, thing.roleId);
                // More than an answer: an entry of this kind without player data is also removed
                // from Things.
                Things.Remove(thing.roleId);
                return true;
            case AnKind.PET or AnKind.JINGLING:
                // A pet whose master is not here as a player with data stays hidden.
                if (thing is not PetData pet || Things.Find(pet.master_id) is not UserPlayer { usData: { } owner })
                    return true;
                // The player's own pets escape this setting, but HasPlayer is still asked about
                // them.
                return (owner.roleId != Session.RoleId && PlayerSettings.Get(SettingDefine.SHIELD_OTHER_PET) == 1) || HasPlayer(owner, thing.roleId);
            default:
                return false;
        }
    }

    /// <param name="id">The player's own, or that of somebody who goes with him.</param>
    private static bool HasPlayer(UsData player, long id)
    {
        // These exceptions come before the settings; Hero.Data, for one, is made with mustShow.
        if (player.IsUI || player.mustShow || player.kind == AnKind.PLAYER)
            return false;
        foreach (var buff in player.buffDataList)
        {
            if (buff.never_shield == 1)
                return false;
        }
        var hidesFriends = !MapConfigData.getConfigData(Hero.Data.scene_id).is_normal_map && PlayerSettings.Get(SettingDefine.SHIELD_FRIEND) == 1;
        // When friends are hidden, whoever may be attacked is shown and the limit on neighbours is
        // not asked. That limit goes by the owner's id, so a pet shares its owner's fate.
        return hidesFriends ? !Target.MayAttack(id, false) : !Hero.Neighbours.canShow(AnKind.USER, player.roleId);
    }
}
