/*
 * Offers a dropped item to the player's own role while that role is near. frameScript checks at
 * most every 0.4 seconds: distance, then protection time, then isCanPickup, which looks at life,
 * room in the bag and, while hunting, colour. pickup only sends a request and counts it; the item
 * stays until something removes it or the count reaches 60.
 */
using Engine;

namespace Client;

/// <summary>Something that lies on the ground; whoever comes near takes it.</summary>
public sealed class DropItemThing(SceneObject? p) : ThingPlayer(p)
{
    private const float CheckSeconds = 0.4f;

    // It always fits into the bag.
    private const int WeightlessType = 5;

    // After so many wishes that the server has not heard, it goes.
    private const int MostTries = 60;

    private double lastCheckTime;
    private int pickTime;

    private protected override string getLuaTableStr() => "DropItemThing";

    private DropItemData? itemData => data as DropItemData;

    public override void checkShieldState() => callLuaFun("updateNameState");

    private protected override void OnBody()
    {
        if (itemData is { dropEffect.Length: > 0 } item)
            EffectManager.getInstance().playActionEffect(this, item.dropEffect, 0, 0, 0, this);
    }

    public override void frameScript(float deltaTime)
    {
        base.frameScript(deltaTime);
        var now = Clock.Real;
        if (now - lastCheckTime < CheckSeconds || itemData is not { } item || Things.Find(Session.RoleId) is not { } role)
            return;
        // Stamped only after the checks above, so a frame without item data or role does not use
        // up the interval.
        lastCheckTime = now;
        var reach = item.isAutoPickUp ? CommonConfig.getPickRange() + ReachFor(item.itemType) : CommonConfig.getBasicPickRange();
        // A protectTime of 0 or less means no wait; otherwise the server's clock must have reached
        // it.
        if (GroundDistance(role.currentPoint, currentPoint) <= reach && (item.protectTime <= 0 || item.protectTime <= ServerClock.Seconds) && isCanPickup(item, role))
            pickup(item);
    }

    /// <summary>How much farther one can reach for drops of a kind.</summary>
    internal static int ReachFor(int itemType) => Scripts.Ask<int>("c_getFairyPickUpRage", itemType);

    private static bool isCanPickup(DropItemData item, ThingPlayer role)
    {
        if (role.data is not { isDead: false })
            return false;
        if (item.itemType != WeightlessType)
        {
            using var askBag = Scripts.Function("c_getBagEmptySize");
            // Stays 1 when the scripts have no such function, so the item then counts as fitting.
            var room = 1;
            if (askBag != null)
                Guard.Call(() => room = askBag.Call<int>(true, item.itemId), "c_getBagEmptySize");
            if (room < 1)
                return false;
        }
        // With the setting at 3, colour 2 is left lying and colour 3 is taken; outside hunting
        // colour plays no part.
        return !Session.IsHunting || item.itemColor >= PlayerSettings.Get(SettingDefine.PICK_ITEM);
    }

    private void pickup(DropItemData item)
    {
        if (item.roleId != 0)
            MsgUtil.callFunc("PICK_UP_DROP", item.roleId);
        // Counted over the item's whole life, even if the role walks away in between: 60 tries
        // take at least 59 × 0.4 = 23.6 seconds.
        if (++pickTime >= MostTries)
            Things.Remove(item.roleId);
    }
}
