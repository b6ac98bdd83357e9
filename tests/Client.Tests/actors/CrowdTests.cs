/*
 * Sends made-up server messages straight into the client's handler and compares what is left after
 * two equal rounds of 500 players. ComeAndGo brings players in, moves them about and removes them
 * until nobody is left. Left then clears the scene, lets both garbage collectors run and counts
 * objects, models and Lua references. The first round only fills pools and caches, so its count is
 * the measure for the second.
 */
using System.Buffers.Binary;
using System.Numerics;
using Engine;
using Proto;

namespace Client.Tests;

/// <summary>Players come, go, leave the view, change their weapons and come back, faster than their bodies can be loaded.</summary>
[Fresh]
public class CrowdTests
{
    private const int People = 500;
    private const long FirstId = 5000;

    /// <summary>
    /// A fixed seed gives the same run of random numbers each time. Both rounds draw from it in
    /// turn, so the second differs from the first.
    /// </summary>
    private readonly Random _random = new(7);

    [Test]
    public void A_thousand_come_and_go_and_leave_nothing_behind()
    {
        using var visitor = new Visitor(1280, 720);
        visitor.Play("Anna");
        PlayerData.getInstance().setSettingValue(SettingDefine.SHOW_PLAYER_NUM, People);
        // The first ones fill the pools.
        ComeAndGo(visitor);
        var before = Left(visitor);
        var bodies = ComeAndGo(visitor);
        Assert.That(bodies, Is.GreaterThan(20), "some of them have been seen");
        var after = Left(visitor);
        Assert.That((after.Objects, after.Models), Is.EqualTo((before.Objects, before.Models)));
        // What the rest of the game does meanwhile may add a few.
        Assert.That(after.References + after.OfScripts, Is.EqualTo(before.References + before.OfScripts).Within(10));
        Assert.That(visitor.Errors, Is.Empty);
    }

    private int ComeAndGo(Visitor visitor)
    {
        var (present, next, bodies) = (new List<long>(), FirstId, 0);
        // Someone comes with a chance of 20 / (present + 20): certainly while nobody is there,
        // half the time at 20. One pass in five sends somebody away, so the crowd levels off near
        // 80. Once all 500 have come, the loop runs on until the last has gone.
        while (next < FirstId + People || present.Count > 0)
        {
            visitor.Frames(1);
            // More come than go, then more go than come.
            if (next < FirstId + People && _random.Next(present.Count + 20) < 20)
            {
                present.Add(next);
                Add(next++);
            }
            if (present.Count == 0)
                continue;
            var id = present[_random.Next(present.Count)];
            // The player may have been added in this same pass, so Hear must have made the thing
            // before it returns.
            var player = (UserPlayer)ThingUtil.instance.getThingById(id)!;
            switch (_random.Next(5))
            {
                case 0:
                    // Counted before the message that removes the player. One who goes with his
                    // body still unloaded adds nothing.
                    bodies += player.avatar == null ? 0 : 1;
                    Hear(new Proto80400104 { mover_id = id });
                    present.Remove(id);
                    break;
                case 1:
                    player.setPosPoint(9000, 0, 0, true);
                    break;
                case 2:
                    // Gives either weapon 101011001 or 0.
                    Hear(new Proto80400208 { role_id = id, weapon_id = _random.Next(2) * 101011001 });
                    break;
                default:
                    var place = Around();
                    player.setPosPoint(place.X, place.Y, place.Z, true);
                    break;
            }
        }
        return bodies;
    }

    private Vector3 Around() => ThingUtil.instance.getRole()!.currentPoint + new Vector3(_random.Next(-500, 500), 0, _random.Next(-300, 500));

    private void Add(long id)
    {
        var place = Around();
        Hear(new Proto80400102
        {
            role_id = id, name = $"Player {id}", career = _random.Next(1, 4), sex = _random.Next(1, 3), level = 5, blood = 100, max_blood = 100, speed = 480,
            scene_id = 1001, coord = new ProtoCoord { pixel_x = (int)place.X, pixel_z = (int)place.Z }, shape_info = new ProtoRoleShape(),
        });
    }

    private static void Hear(ProtoMessage message)
    {
        // Only the first four bytes are filled, with the number from the type's name:
        // Proto80400104 gives 80400104. A message type named otherwise would fail to parse.
        var head = new byte[ByteCode.HeadSize];
        BinaryPrimitives.WriteInt32LittleEndian(head, int.Parse(message.GetType().Name["Proto".Length..]));
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).handler([.. head, .. ProtobufNet.Serialize(message)]);
    }

    /// <summary>What is there without anybody but the own role.</summary>
    private static (int Objects, string Models, int References, int OfScripts) Left(Visitor visitor)
    {
        ThingUtil.instance.removeAll(ThingUtil.OthersLeave);
        visitor.Frames(100);
        // Takes out whoever came in during the 100 frames.
        ThingUtil.instance.removeAll(ThingUtil.OthersLeave);
        visitor.Frames(5);
        var lua = LuaManager.getInstance().lua!;
        // What one collector frees may hold something on the other side, so Lua and .NET take
        // turns, with frames between for the clean-up.
        for (var i = 0; i < 3; i++)
        {
            lua.Run("collectgarbage()");
            GC.Collect();
            GC.WaitForPendingFinalizers();
            visitor.Frames(5);
        }
        var models = new[] { "u1", "u2", "sword", "staff", "bow" }.Select(static name =>
        {
            var bundle = LoadManager.getInstance().getResource($"/model/{name}.ab", "test");
            // Handed back before haveEle is asked, so that this look at the bundle doesn't count
            // as a use of it.
            bundle?.returnTo("test");
            return $"{name}: {bundle?.haveEle()}";
        });
        return (ContainerUtil.getConainer("Thing")!.Descendants().Count(), string.Join(", ", models), lua.ReferenceCount, lua.ObjectCount);
    }
}
