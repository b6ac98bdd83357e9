/*
 * Plays through the life of a game world: create it, load the configuration, load a scene, drop
 * the connection, and start over in the same process. Begin subscribes to a fixed list of events
 * and writes them to _heard, so that the tests can compare what was sent, in which order and with
 * which payload. The managers and GlobalVar are shared by both rounds, which is why leftovers of
 * the first game would show up in the second.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Entering the game, leaving it, and entering again.</summary>
[Fresh]
public class WorldTests
{
    private readonly List<string> _heard = [];

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        LuaManager.getInstance().buildLua();
        foreach (var name in new[] { "FIRST_ENTER_GAME", "ADD_CHECK_CHAT_SOCKET", "SCENE_LOADED_BEFORE", "SCENE_LOADED_ERROR", "SCENE_LOADED", "GAME_DISPOSE" })
            MsgUtil.addEventListener(name, payload => _heard.Add(payload == null ? name : $"{name} {payload}"));
    }

    [TearDown]
    public void End() => LuaManager.getInstance().dispose();

    /// <summary>
    /// Empties the list as it reads it, so a comparison covers only the events since the previous
    /// call.
    /// </summary>
    private string Heard()
    {
        var all = string.Join(", ", _heard);
        _heard.Clear();
        return all;
    }

    [Test]
    public void A_world_serves_one_game_after_the_other()
    {
        for (var game = 0; game < 2; game++)
        {
            LuaUtil.setValue(126, null);
            var world = (GameWorld)GlobalVar.gameWorld!;
            GlobalVar.roleId = 7;
            MsgUtil.callFunc(EventsDefine.CONFIG_LOADED);
            Assert.That(Heard(), Is.EqualTo("FIRST_ENTER_GAME, ADD_CHECK_CHAT_SOCKET 1, SCENE_LOADED_BEFORE, SCENE_LOADED_ERROR 111500"), "no table names a scene");
            Assert.That((GlobalVar.isInGame, GlobalVar.notReconnect), Is.EqualTo((1, 0)));
            // hasFunction answers with an index, or -1 when the function is not registered, so 0
            // already counts as found.
            Assert.That(FrameTimerManager.getInstance().hasFunction(world.onCheckThingDistance), Is.GreaterThanOrEqualTo(0));

            world.onSceneLoaded(3, false);
            Assert.That(Heard(), Is.EqualTo("SCENE_LOADED_ERROR 3"), "without a connection nobody is placed");
            Assert.That((GlobalVar.isMapLoading, GlobalVar.notReconnect), Is.EqualTo((false, 0)));

            ConnectionManager.getInstace().clearConnection();
            Assert.That(Heard(), Is.EqualTo("GAME_DISPOSE"));
            // Dropping the connection must reset the role from 7 to 0 and take the world's
            // distance check off the timer.
            Assert.That((GlobalVar.roleId, FrameTimerManager.getInstance().hasFunction(world.onCheckThingDistance)), Is.EqualTo((0L, -1)));
        }
    }

    [Test]
    public void A_world_that_was_hidden_when_its_game_ended_serves_the_next_one()
    {
        LuaUtil.setValue(126, null);
        var things = ContainerUtil.getConainer("Thing")!;
        // The things are hidden while the game ends and shown only afterwards, so the same
        // container has to survive the end in a usable state.
        ThingUtil.instance.setScenceShowHide(false);
        ConnectionManager.getInstace().clearConnection();
        ThingUtil.instance.setScenceShowHide(true);
        var newcomer = new NpcPlayer(null) { data = new MonsterData(1, 1) };
        Assert.That((things.ActiveInWorld, newcomer.root!.Parent), Is.EqualTo((true, things)), "elsewhere it would go with the next map");
    }
}
