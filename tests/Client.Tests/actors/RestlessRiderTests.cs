/*
 * Sends Anna, the played role, and Bert, a second player, through 150 random moments per seed and
 * checks that both come out whole. The test gives both the same things, draws a moment from a
 * table of names and actions, runs it, lets some frames pass and looks for errors at once.
 * Afterwards it shows, revives, unseats and places them, so that the last checks start from one
 * known state. The names gathered on the way go into the failure messages.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Mounts, riders, wings and companions come and go at any moment, in a random order that a seed repeats.</summary>
[Fresh]
public class RestlessRiderTests
{
    /// <summary>
    /// Both players get one of each. The moments that saddle a mount draw from 6001 to 6003, so
    /// these three have to stay in the list.
    /// </summary>
    private static readonly int[] Things = [6001, 6002, 6003, 6101, 6102, 6201, 6202, 6203, 6204, 6205, 6206, 6207, 6208, 6209, 6210];

    /// <summary>
    /// Looked up at each use, because the role can vanish and return during the run and a kept
    /// reference would go stale.
    /// </summary>
    private static RolePlayer Role => ThingUtil.instance.getRole()!;

    [TestCase(1)]
    [TestCase(2)]
    [TestCase(3)]
    public void Everybody_is_whole_in_the_end(int seed)
    {
        // One generator draws the moments, their arguments and the pauses. An added moment or one
        // more draw therefore changes all that follows under the same seed.
        var random = new Random(seed);
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var bert = new OtherPlayer(visitor, "Bert");
        foreach (var thing in Things)
        {
            Visitor.Master("item", thing);
            bert.Send(new Proto11499999 { cmd_name = "item", param1 = thing });
        }
        visitor.Frames(50);

        (string Name, Action Do)[] moments =
        [
            ("use", () => Visitor.Run($"require('pack').use({random.Next(1, 20)})")),
            ("use", () => Visitor.Run($"require('pack').use({random.Next(1, 20)})")),
            ("take off", () => Visitor.Run($"require('pack').takeOff({random.Next(1, 12)})")),
            ("saddle", () => Use(random.Next(6001, 6004))),
            ("ride", static () => Visitor.Run("require('riding').toggle()")),
            ("saddle and ride", () =>
            {
                Use(random.Next(6001, 6004));
                Visitor.Run("require('riding').toggle()");
            }),
            ("ride together", () =>
            {
                Use(6003);
                // The place command counts in hundreds of the points used here, and the cast cuts
                // towards zero: X 250 becomes 2, so Bert lands less than a hundred from her on
                // either axis.
                bert.Send(new Proto11499999 { cmd_name = "place", param1 = PlayerData.getInstance().data.scene_id, param2 = (int)(Role.currentPoint.X / 100), param3 = (int)(Role.currentPoint.Z / 100) });
                Visitor.Run($"local riding = require('riding') riding.toggle() riding.ask({bert.Id})");
                // The question gets ten frames to reach Bert before he says yes to it.
                visitor.Frames(10);
                bert.Send(new Proto11402402 { respone_type = 1, role_id = GlobalVar.roleId });
            }),
            ("jump", static () => MsgUtil.callFunc("PLAYER_JUMP_CLICK")),
            ("fly", static () => MsgUtil.callFunc("PLAYER_FLIGHT_CLICK")),
            ("attack", static () => MsgUtil.callFunc("USE_SKILL_KESTAL", "110")),
            ("leap", static () => MsgUtil.callFunc("USE_SKILL_KESTAL", "100")),
            ("walk", () => Role.moveTo(Role.currentPoint + new Vector3(random.Next(-600, 600), 0, random.Next(-600, 600)), null)),
            ("die", static () => Visitor.Master("harm", 100_000)),
            ("revive", static () => Visitor.Run("require('server').send(10400203, { relive = 1 })")),
            ("revive", static () => Visitor.Run("require('server').send(10400203, { relive = 1 })")),
            ("revive", static () => Visitor.Run("require('server').send(10400203, { relive = 1 })")),
            ("travel", () => Visitor.Master("place", random.Next(1001, 1003), random.Next(-6, 6), -6)),
            ("ask", () => Visitor.Run($"require('riding').ask({bert.Id})")),
            ("agree", () => Visitor.Run($"require('server').send(11402402, {{ respone_type = 1, role_id = {bert.Id} }})")),
            ("hide", static () => ThingUtil.instance.hidePlayer(GlobalVar.roleId)),
            ("show", static () => ThingUtil.instance.showPlayer(GlobalVar.roleId)),
            ("bert uses", () => bert.Send(new Proto11400110 { index = random.Next(1, 20) })),
            ("bert rides", () => bert.Send(new Proto11400415 { ride_on = random.Next(2) })),
            ("bert asks", () => bert.Send(new Proto11402401 { role_id = GlobalVar.roleId })),
            ("bert agrees", () => bert.Send(new Proto11402402 { respone_type = 1, role_id = GlobalVar.roleId })),
            ("bert dies", () => bert.Send(new Proto11499999 { cmd_name = "harm", param1 = 100_000 })),
            ("bert revives", () => bert.Send(new Proto10400203 { relive = 1 })),
            ("bert follows", () => bert.Send(new Proto11499999 { cmd_name = "place", param1 = PlayerData.getInstance().data.scene_id, param2 = 0, param3 = -6 })),
        ];
        // Searches the pack for the item, since pack.use wants its place there and not its id.
        // Nothing happens when it is not carried.
        static void Use(int item) => Visitor.Run($"local pack = require('pack') for at, thing in pairs(pack.carried) do if thing.id == {item} then pack.use(at) end end");

        var story = new List<string>();
        for (var i = 0; i < 150; i++)
        {
            // The 28 entries are equally likely, so one that is listed several times comes up more
            // often: revive in 3 of 28 draws, die in 1.
            var (name, act) = moments[random.Next(moments.Length)];
            story.Add(name);
            act();
            // A pause of 1 to 29 frames can be too short for a moment to finish, so that the next
            // one cuts into it.
            visitor.Frames(random.Next(1, 30));
            Assert.That(visitor.Errors, Is.Empty, string.Join(", ", story));
            // On a busy machine the line may break; then the role returns.
            visitor.Until(static () => ThingUtil.instance.getRole() != null);
        }

        // From here on each order takes back something the run may have left behind: hidden, dead,
        // mounted, on another map.
        ThingUtil.instance.showPlayer(GlobalVar.roleId);
        Visitor.Run("require('server').send(10400203, { relive = 1 })");
        bert.Send(new Proto10400203 { relive = 1 });
        visitor.Frames(50);
        Visitor.Run("require('server').send(11400415, { ride_on = 0 })");
        bert.Send(new Proto11400415 { ride_on = 0 });
        Visitor.Master("place", 1001, 0, -6);
        bert.Send(new Proto11499999 { cmd_name = "place", param1 = 1001, param2 = 2, param3 = -6 });
        visitor.Until(() => PlayerData.getInstance().data.scene_id == 1001 && ThingUtil.instance.getThingById(bert.Id) is UserPlayer { avatar: not null } && Role.avatar != null);
        visitor.Frames(200);
        var told = $"after {string.Join(", ", story)}";
        // She was placed at 0, -6, which is 0, -600 in points. Height is left out of the
        // comparison.
        Assert.That(Role.currentPoint with { Y = 0 }, Is.EqualTo(new Vector3(0, 0, -600)), told);
        foreach (var player in new[] { Role, (UserPlayer)ThingUtil.instance.getThingById(bert.Id)! })
        {
            // On a shared mount the root hangs at a saddle, on a mount for one the body does. Here
            // neither may.
            Assert.That((player.root!.Parent?.Name, player.avatar!.Parent == player.root), Is.EqualTo(("Thing", true)), told);
            Assert.That(Vector3.Distance(player.root.Position, player.currentShowPoint), Is.LessThan(0.1f), told);
            var busy = string.Join(", ", Enumerable.Range(0, AnConst.STATE_LEN).Where(player.ac.isDoingAction));
            Assert.That((player.data!.isDead, player.ac.getCanDoAction(AnConst.CAN_MOVE), player.root.ActiveInWorld), Is.EqualTo((false, true, true)), $"{player.data.nickname} is busy with {busy} {told}");
        }
        var goal = Role.currentPoint + new Vector3(300, 0, -100);
        Role.moveTo(goal, null);
        // Reaching a new goal shows that she really walks, beyond the state saying that she could.
        visitor.Until(() => Vector3.Distance(Role.currentPoint with { Y = 0 }, goal with { Y = 0 }) < 2);
        Assert.That(visitor.Errors, Is.Empty, told);
    }
}
