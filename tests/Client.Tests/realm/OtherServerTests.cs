/*
 * Checks that the client bears a server that is silent, names things it does not know, refuses or
 * repeats itself. Hear builds a frame and gives it straight to the handler of the main connection,
 * beside what the visitor's own server sends. Silence is made by emptying the client's list of
 * listeners for one message id, and ended by filling it again. Where the hero may have been built
 * anew, the role is fetched again, because the earlier object may no longer be his.
 */
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Servers that other people have written: they know other tasks and maps than the client, and say less.</summary>
[Fresh]
public class OtherServerTests
{
    private const int Beat = 80200008;
    private const int Village = 1001;

    [Test]
    public void A_server_may_be_silent_and_know_what_the_client_lacks()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        // This one has no heart that could be heard.
        var heart = LuaUtil.getLusMsgOperate(Beat)!;
        // The copy is taken first: emptying the client's own list stops the beats from being
        // heard, and only the copy can bring them back.
        List<LuaMsgStruct> listeners = [.. heart];
        heart.Clear();
        var role = visitor.Play("Anna");
        Wait();
        // Now and then it beats. That promises more only once.
        BeatOnce();
        // This silence follows a beat, so the line may be given up in it and the hero built anew.
        // The role must be fetched again, as Wait compares with whatever the variable holds.
        visitor.Frames(20 * 50);
        visitor.Until(static () => ThingUtil.instance.getRole() is { avatar: not null });
        role = (RolePlayer)ThingUtil.instance.getRole()!;
        for (var i = 0; i < 2; i++)
        {
            BeatOnce();
            Wait();
        }

        // The client lacks 987654, which is used in turn as task, skill and item. The tasks must
        // still be shown afterwards, and the item under some name.
        Hear(new Proto81400203 { cmd = 1, task_id = 987654, cur_value = 1, final_value = 2 });
        Hear(new Proto51400325 { task_list = { new ProtoTaskInfo { task_id = 2 } } });
        Hear(new Proto80400220 { skill_id = 987654 });
        visitor.See("Turnip thieves");
        Hear(new Proto51400101 { pack_type = 1, item_list = { new ProtoItem { index = 1, id = 987654, amount = 1 } } });
        Hear(new Proto81400102 { del_item_list = { new ProtoDelItem { del_index = 77, del_amount = 1 } } });
        visitor.Press(Key.C);
        visitor.See("Something unknown");
        visitor.Press(Key.C);
        var place = new ProtoCoord { pixel_x = (int)role.currentPoint.X + 100, pixel_z = (int)role.currentPoint.Z };
        Hear(new Proto80400111 { ai_id = 5108, ai_sort = 987654, ai_blood = 10, max_blood = 10, coord = place });
        Hear(new Proto80400102 { role_id = 9120, name = "Bert", career = 77, coord = place });
        visitor.Until(static () => ThingUtil.instance.getThingById(5108)?.avatar != null && ThingUtil.instance.getThingById(9120)?.avatar != null, 5);
        Assert.That(visitor.Errors, Is.Empty);

        // A healer raises the dead.
        Hear(Life(role, -5));
        visitor.See("You have fallen");
        Hear(Life(role, 77));
        visitor.Until(() => visitor.Find("You have fallen") == null && visitor.Find("77 /") != null, 5);

        // The client has no such scene, so the road is closed; the village that follows must take
        // the notice away.
        Hear(new Proto50400110 { scene_id = 4711 });
        visitor.See("The road is closed");
        // In the well: its map has none.
        Hear(new Proto50400110 { scene_id = Village });
        visitor.Until(static () => !GlobalVar.isMapLoading && PlayerData.getInstance().data.scene_id == Village && ThingUtil.instance.getRole() is { avatar: not null });
        Assert.That(visitor.Find("The road is closed"), Is.Null);
        role = (RolePlayer)ThingUtil.instance.getRole()!;
        var before = role.currentPoint;
        role.moveTo(new Vector3(600, 0, -600), null);
        visitor.Until(() => Vector3.Distance(role.currentPoint, before) > 200, 5);

        // Where it thinks the ground is lies far below.
        Hear(new Proto50400110 { scene_id = Village, pixel_x = 300, pixel_y = -900, pixel_z = -600 });
        visitor.Until(static () => !GlobalVar.isMapLoading && ThingUtil.instance.getRole() is { avatar: not null, currentPoint.X: > 200 });
        // Only X and Z are compared: the height of -900 that was sent need not be where he stands.
        Assert.That((role.currentPoint.X, role.currentPoint.Z), Is.EqualTo((300, -600)));

        void BeatOnce()
        {
            heart.AddRange(listeners);
            Hear(new Proto80200008());
            heart.Clear();
        }

        // A line given up and taken again would leave another object in getRole, so finding the
        // same one after 1000 frames means that it has held.
        void Wait()
        {
            visitor.Frames(20 * 50);
            Assert.That(ThingUtil.instance.getRole(), Is.SameAs(role), "The line was given up.");
        }
    }

    [Test]
    public void Whoever_is_let_in_and_hears_of_no_heroes_can_try_again()
    {
        const int Heroes = 50600107;
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        var listeners = LuaUtil.getLusMsgOperate(Heroes)!;
        List<LuaMsgStruct> later = [.. listeners];
        // Without listeners the list of heroes is lost on the client even if it arrives, so the
        // first Enter must run into the notice.
        listeners.Clear();
        visitor.Fill("Anna");
        visitor.Click("Enter");
        visitor.See("The server does not answer", 15);
        listeners.AddRange(later);
        visitor.Click("Enter");
        visitor.See("A new hero");
        // A watch left over from the first try would have these 750 frames to bring the notice
        // back.
        visitor.Frames(15 * 50);
        Assert.That(visitor.Find("The server does not answer"), Is.Null);
    }

    [Test]
    public void A_server_may_tell_only_who_asks_and_refuse_what_he_wants()
    {
        const int NoRoom = 3001;
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        // Wraps the sending before he logs in, so that each request is noted with its id and its
        // pack or drop: pack_type 2 gives "11400101 2". The request itself still goes out.
        Visitor.Run("""
            asked = {}
            local server = require "server"
            local send = server.send
            server.send = function(id, values)
                asked[#asked + 1] = ("%d %s"):format(id, values and (values.pack_type or values.drop_id) or "")
                send(id, values)
            end
            """);
        var role = visitor.Play("Anna");
        Assert.That(Asked("11400101"), Is.EqualTo("11400101 1, 11400101 2"), "what he carries and wears");

        Hear(new Proto80400112 { drop_id = 6100, drop_type = 2, item_id = 5001, amount = 1, pixel_x = (int)role.currentPoint.X, pixel_z = (int)role.currentPoint.Z, viewer_set = { role.data!.roleId } });
        visitor.Until(static () => Asked("10400002").Length > 0);
        // The thing still lies where he stands, so within the next 200 frames a second request
        // would show.
        Hear(new Proto50400002(), NoRoom);
        visitor.Frames(200);
        Assert.That(Asked("10400002"), Is.EqualTo("10400002 6100"), "he asks again and again");

        Hear(new Proto80200002 { content = { new ProtoChatInfo { name = "Bert", content = "One\r\ntwo" } } });
        visitor.See("Bert: One two");
        Visitor.Run("require('world').skills = {}");
        visitor.Press(Key.Space);
        visitor.See("Nobody has taught you");
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>
    /// Lists the noted requests that begin with the id, joined by commas. Storing nil behind the
    /// end leaves the list as it is, so the others are passed over without gaps, and no match gives
    /// an empty string.
    /// </summary>
    private static string Asked(string id) => (string)LuaManager.getInstance().lua!.Run($$"""
        local found = {}
        for _, one in ipairs(asked) do
            found[#found + 1] = one:find("^{{id}}") and one or nil
        end
        return table.concat(found, ", ")
        """)[0]!;

    /// <summary>A server may begin anew with a player whom it still has, whatever he is doing: he is who it says, and can go on.</summary>
    [Test]
    public void His_own_data_may_come_again_at_any_moment()
    {
        using var visitor = new Visitor();
        Proto80400101? told = null;
        // Listens before he enters, so that the server's own data are caught and can be sent again
        // with a few values changed.
        MsgUtil.addEventListener("80400101", frame => told = (Proto80400101)ProtobufNet.unSerialize(((ByteCode)frame!).getBody(), typeof(Proto80400101))!);
        var role = visitor.Play("Anna");
        Assert.That(told, Is.Not.Null);

        // He has seen the first scene.
        told!.main_act = 0;
        var life = told.blood;
        told.blood = 0;
        Hear(told);
        visitor.See("You have fallen", 5);
        // The same object is sent again and again, so his life has to be put back before the next
        // time.
        told.blood = life;
        Hear(told);
        visitor.Until(() => visitor.Find("You have fallen") == null, 5);
        Walks();

        const int Horse = 6001;
        told.shape_info.mount_shape = Horse;
        Hear(told);
        visitor.Until(static () => ThingUtil.instance.getRole()?.avatar?.Parent?.Name == "Saddle", 5);
        Walks();
        // The data without the horse come ten frames after the jump, to catch him in the midst of
        // it.
        MsgUtil.callFunc("PLAYER_JUMP_CLICK");
        visitor.Frames(10);
        told.shape_info.mount_shape = 0;
        Hear(told);
        Walks();
        Assert.That(ThingUtil.instance.getRole()!.avatar!.Parent!.Name, Is.Not.EqualTo("Saddle"));
        Assert.That(visitor.Errors, Is.Empty);

        void Walks()
        {
            visitor.Frames(50);
            visitor.Until(static () => ThingUtil.instance.getRole() is { avatar: not null });
            role = (RolePlayer)ThingUtil.instance.getRole()!;
            var before = role.currentPoint;
            role.moveTo(new Vector3(600, 0, -600), null);
            visitor.Until(() => Vector3.Distance(role.currentPoint, before) > 200, 5);
        }
    }

    /// <summary>
    /// Tells of a fight that leaves the hero the given life, in tips1: -5 fells him, and 77 must
    /// raise him and show as "77 /".
    /// </summary>
    private static Proto80400202 Life(RolePlayer role, long left) =>
        new() { fighter_id = role.data!.roleId, fight_info = new ProtoFightInfo { type = FightConst.HP, value = 10, tips1 = left } };

    private static void Hear(ProtoMessage message, int error = 0)
    {
        // A frame is the id, the error and the body. The id is the number in the type's name, so
        // the refusal with Proto50400002 begins with 50400002 and 3001; 0 means no error.
        var frame = new byte[8];
        BitConverter.TryWriteBytes(frame, int.Parse(message.GetType().Name["Proto".Length..]));
        BitConverter.TryWriteBytes(frame.AsSpan(4), error);
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).handler([.. frame, .. ProtobufNet.Serialize(message)]);
    }
}
