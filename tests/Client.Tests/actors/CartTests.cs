/*
 * Sets a cart 700 units from its master and checks after 400 steps that it has stopped within 370
 * units of the ground below him, though he hangs at height 900.
 */
using System.Numerics;

namespace Client.Tests;

/// <summary>A cart that is led over a map.</summary>
[Fresh]
public class CartTests
{
    [Test]
    public void It_waits_below_a_master_in_the_air_and_goes_on_when_he_has_landed_elsewhere()
    {
        using var stage = new WayStage(SmallWorld.Ways(1), new Vector3(200, 0, 500));
        var cart = (Car)ThingUtil.instance.addPet(new PetData(3, 0, 0, 0) { roleId = 50, kind = AnKind.CAR, master_id = 5, hp = 1, spd = 300, px = 900, pz = 500 })!;
        stage.Role.setPosPoint(200, 900, 500, false);
        stage.Steps(400);
        Assert.That((Distance() < 370, cart.curAction), Is.EqualTo((true, AnConst.STAND)));
        // The new place lies about 806 units from the old one, so a cart that stayed put would be
        // at least 436 away and fail.
        stage.Role.setPosPoint(900, 0, 900, true);
        stage.Steps(400);
        Assert.That(Distance(), Is.LessThan(370));
        Assert.That(stage.Errors, Is.Empty);

        float Distance() => WayStage.Distance(cart.currentPoint, stage.Role.currentPoint);
    }
}
