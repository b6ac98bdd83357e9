using Proto;

namespace Client.Tests;

/// <summary>What is known of the own role after the server's notice that it has entered a map.</summary>
[Fresh]
public class RoleDataTests
{
    private readonly SmallWorld _world = new("""item = { [5] = { modelFile = "robe" }, [7] = { modelFile = "feast" } }""");

    [TearDown]
    public void End() => _world.Dispose();

    private static RoleData Enter(ProtoRoleShape shape, int camp = 0)
    {
        PlayerData.getInstance().readFrom(ProtobufNet.Serialize(new Proto80400101 { role_id = 9, career = 2, sex = 1, camp_id = camp, shape_info = shape }));
        return PlayerData.getInstance().data;
    }

    [Test]
    public void It_has_a_weapon_in_any_case_keeps_its_camp_and_rides_when_it_has_a_mount()
    {
        var role = Enter(new ProtoRoleShape { mount_shape = 3 }, camp: 2);
        Assert.That((role.weapon_id, role.camp_id, role.curState.getState(FightConst.PLAYER_RIDE_STATE)), Is.EqualTo((102_011_000, 2, true)));
        Enter(new ProtoRoleShape { weapon = 5 });
        Assert.That((role.weapon_id, role.camp_id, role.curState.getState(FightConst.PLAYER_RIDE_STATE), GlobalVar.roleId), Is.EqualTo((5, 2, false, 9)));
    }

    /// <summary>A server may tell of each map that he enters, and of his spells only when they begin and end.</summary>
    [Test]
    public void What_holds_it_goes_with_it_to_the_next_map()
    {
        var role = Enter(new ProtoRoleShape());
        (role.buffDataList, role.bianXingState) = ([new BuffVo { buffId = 1 }], 1);
        Enter(new ProtoRoleShape());
        Assert.That((role.buffDataList.Count, role.bianXingState), Is.EqualTo((1, 1)), "it would never get its own body back");
    }

    [TestCase(5, 7, ExpectedResult = "feast")]
    [TestCase(5, 0, ExpectedResult = "robe")]
    [TestCase(0, 0, ExpectedResult = "u1")]
    public string Fashion_goes_over_clothes(int clothes, int fashion) =>
        Enter(new ProtoRoleShape { clothes = clothes, fashion_clothes_id = fashion }).srcCid;
}
