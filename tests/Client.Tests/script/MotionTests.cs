/*
 * Starts motions from Lua on one object and moves the clock by hand, so that a motion of a second
 * takes ten quick frames. Begin builds a state and an object under a shifted holder; Run hands the
 * object to a piece of script, and Pass lets time go by. The tests then read place, turn and size
 * from the object itself.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Motions that scripts start, on a clock that the test moves.</summary>
[Fresh]
public class MotionTests
{
    private LuaState _lua = null!;
    private SceneObject _thing = null!;
    private double _now;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        // Scripts know the client's classes once it has been used.
        LuaUtil.isNull(null);
        _lua = new LuaState(static _ => null);
        _lua.Start();
        // The holder stands at x = 100, which tells the two kinds of target apart: a motion to x =
        // 10 ends at 10 in the world, but at 110 if it is local.
        _thing = new SceneObject("thing", new SceneObject("holder") { LocalPosition = new Vector3(100, 0, 0) });
        // The script sees the object as the global go, because a chunk made by load can't see the
        // locals of run.
        _lua.Run("ended = {} function run(thing, code) go = thing return load(code)() end");
    }

    [TearDown]
    public void End() => _lua.Dispose();

    private void Run(string code) => _lua.GetFunction("run")!.Call(_thing, code);

    private void Pass(float seconds)
    {
        // Time moves in ten steps with a frame after each, so a motion passes through places
        // between its start and its end.
        for (var i = 0; i < 10; i++)
        {
            _now += seconds / 10;
            Loop.Frame();
        }
    }

    [TestCase("LuaUtil.fluxOper(1, go, nil, { x = 10, y = '20', z = 0, time = 0.5 })", "(10, 20, 0) (0, 0, 0) 1")]
    [TestCase("LuaUtil.fluxOper(1, go, LuaUtil.Hash('time', 0.5, 'islocal', true), { x = 10, y = 20, z = 0 })", "(110, 20, 0) (0, 0, 0) 1")]
    [TestCase("LuaUtil.fluxOper(1, go, LuaUtil.Hash({ 'time', 0.5, 'islocal', true }), { x = 10, y = 20, z = 0 })", "(110, 20, 0) (0, 0, 0) 1")]
    [TestCase("LuaUtil.fluxOper(2, go, nil, { x = 2, y = 2, z = 2, time = 0.5 })", "(100, 0, 0) (0, 0, 0) 2")]
    [TestCase("LuaUtil.fluxOper(3, go, nil, { x = 0, y = 0, z = 90, time = 0.5 })", "(100, 0, 0) (0, 0, 90) 1")]
    [TestCase("LuaUtil.fluxOper(4, go, LuaUtil.Hash('z', 300, 'time', 0.5))", "(100, 0, 0) (0, 0, 300) 1")]
    [TestCase("LuaUtil.PanelSpring(go, 5, 6, 0, 20)", "(105, 6, 0) (0, 0, 0) 1")]
    [TestCase("LuaUtil.fluxOper(7, go, nil, {})", "(100, 0, 0) (0, 0, 0) 1")]
    public void Motions_end_exactly_where_they_should(string code, string expected)
    {
        Run(code);
        // Twice the half second that most cases ask for, so the motion must be over and its Tween
        // gone.
        Pass(1);
        var (place, turn) = (_thing.Position, _thing.Euler);
        Assert.That($"({place.X:0}, {place.Y:0}, {place.Z:0}) ({turn.X:0}, {turn.Y:0}, {turn.Z:0}) {_thing.LocalScale.X:0}", Is.EqualTo(expected));
        Assert.That(_thing.Get<Tween>(), Is.Null);
    }

    [Test]
    public void A_motion_can_wait_tell_its_end_and_be_stopped()
    {
        // The second motion waits one second, just as long as the first one lasts.
        Run("""
            LuaUtil.fluxOper(1, go, nil, { x = 0, y = 50, z = 0, time = 1 })
            local told = LuaUtil.fluxAction("done", function(what) ended[#ended + 1] = what end)
            LuaUtil.fluxOper(1, go, LuaUtil.Hash("time", 1, "delay", 1, "easetype", "linear", "oncomplete", told), { x = 0, y = 100, z = 0 })
            """);
        Pass(1.5f);
        // Halfway from 50 to 100 is 75, within the allowed 60 to 80. Had the second motion started
        // from 0, it would be at 50 and fail.
        Assert.That(_thing.Position.Y, Is.EqualTo(70).Within(10), "the second begins where the first has ended");
        Pass(1);
        Assert.That(_lua.Run("return table.concat(ended)")[0], Is.EqualTo("done"));
        // Operation 5 stops the motion before a frame has run, so the object stays at 100 instead
        // of going to 0.
        Run("LuaUtil.fluxOper(1, go, nil, { x = 0, y = 0, z = 0, time = 1 }) LuaUtil.fluxOper(5, go)");
        Pass(1);
        Assert.That(_thing.Position.Y, Is.EqualTo(100).Within(0.01));
    }
}
