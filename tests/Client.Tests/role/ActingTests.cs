/*
 * Runs scripted scenes in a small world whose files a test can offer, delay or leave out. startAct
 * loads what a scene names under preLoad and then calls the Lua function c_startAct, which Begin
 * replaces with one that only adds up. GlobalVar.isActing tells whether the control is taken, and
 * both endAct and dispose must clear it.
 */
using System.Text;

namespace Client.Tests;

/// <summary>A scripted scene takes the control from the player, and must give it back whatever happens.</summary>
[Fresh]
public class ActingTests
{
    /// <summary>
    /// Scene 1 loads nothing beforehand. Scene 2 names a model that the tests offer or delay, one
    /// that is missing, and an entry of another type.
    /// </summary>
    private const string Tables = """
        acting = {
            { sendType = 0, endPos = { 0, 0, 0, 0 } },
            { sendType = 0, endPos = { 0, 0, 0, 0 }, preLoad = { { type = 1, resName = "/model/there" }, { type = 1, resName = "/model/missing" }, { type = 3, resName = "nothing to load" } } },
        }
        """;

    private SmallWorld _world = null!;

    [SetUp]
    public void Begin()
    {
        _world = new SmallWorld(Tables);
        // Adds up scene numbers instead of counting calls: scene 2 begun once gives 2, begun twice
        // gives 4.
        LuaManager.getInstance().lua!.Run("begun = 0 function c_startAct(id) begun = begun + id end");
        _world.Has("/lua/acting_lua.lz", Builder.Pack.Of([("scene.lua", Encoding.UTF8.GetBytes("return 1"))], "acting_lua"));
        _world.Lacks("/model/missing.ab");
    }

    [TearDown]
    public void End() => _world.Dispose();

    private static long Begun => Convert.ToInt64(LuaManager.getInstance().lua!.Run("return begun")[0]);

    private static ActingManager Acting => ActingManager.getInstance();

    [TestCase(1)]
    [TestCase(2)]
    public void It_begins_once_also_without_what_can_not_be_loaded(int scene)
    {
        _world.Has("/model/there.ab", SmallWorld.SceneFile("there"));
        var ended = new List<object?>();
        MsgUtil.addEventListener("FINISH_ACT", ended.Add);
        Acting.startAct(scene, null);
        Assert.That(GlobalVar.isActing);
        _world.Until(() => Begun > 0);
        // Goes on after the first start, so that a second one would show in the sum.
        _world.Steps(100);
        Assert.That(Begun, Is.EqualTo(scene));
        Acting.endAct();
        Assert.That((GlobalVar.isActing, ended.Single()), Is.EqualTo((false, (object)scene)));
    }

    [Test]
    public void One_that_is_asked_for_twice_while_it_loads_plays_once()
    {
        _world.Has("/model/there.ab", SmallWorld.SceneFile("there"));
        Acting.startAct(2, null);
        _world.Steps(1);
        Acting.startAct(2, null);
        _world.Until(() => Begun > 0);
        _world.Steps(100);
        Assert.That(Begun, Is.EqualTo(2));
        Acting.endAct();
    }

    [Test]
    public void One_that_is_broken_off_while_it_loads_never_begins()
    {
        // The model neither arrives nor fails, so the scene is still loading when dispose comes.
        _world.Delays("/model/there.ab");
        Acting.startAct(2, null);
        _world.Steps(50);
        Acting.dispose();
        Assert.That(GlobalVar.isActing, Is.False);
        _world.Has("/model/there.ab", SmallWorld.SceneFile("there"));
        _world.Steps(100);
        Assert.That(Begun, Is.Zero);

        // The next one is not kept waiting by it.
        Acting.startAct(1, null);
        _world.Until(() => Begun == 1);
        Acting.endAct();
        Assert.That(GlobalVar.isActing, Is.False);
    }
}
