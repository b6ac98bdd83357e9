/*
 * Measures one step of 10,000 timers and listeners, and a look into a configuration table beside a
 * plain dictionary. Start fills the shared timer and message managers and gives Lua a tiny
 * function for the table; the step then moves a clock of its own, so no real time has to pass.
 */
using System.Text;
using BenchmarkDotNet.Attributes;
using Client;
using Engine;

/// <summary>What each fixed step and each look into the tables costs, beside plain .NET doing the same.</summary>
[MemoryDiagnoser]
public class CoreBenchmark
{
    private const int Many = 10_000;

    private readonly Dictionary<string, int> _plain = new() { ["tb_scene_7_level"] = 3 };
    private int _called;
    private double _now;

    private sealed class Thing(CoreBenchmark owner)
    {
        public void Tick(float elapsed) => owner._called++;

        public void Hear(object? payload) => owner._called++;
    }

    [GlobalSetup]
    public void Start()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        for (var i = 0; i < Many; i++)
        {
            // Delegates of the same object and method compare equal; a new object each time keeps
            // all 10,000 distinct.
            var thing = new Thing(this);
            FrameTimerManager.getInstance().add("", 0.01f, thing.Tick, -1);
            MsgUtil.addEventListener("STEP", thing.Hear);
        }
        LuaManager.getInstance().onDecompress("base.lua", Encoding.UTF8.GetBytes("function getConfigInLuaInt() return 3 end"));
        LuaManager.getInstance().buildLua();
    }

    /// <summary>Every timer is due, and an event reaches every listener.</summary>
    [Benchmark]
    public int A_step()
    {
        // Twice the timers' interval of 0.01, so none is left waiting.
        _now += 0.02;
        FrameTimerManager.getInstance().frameHandle();
        MsgUtil.callFunc("STEP");
        MsgUtil.checkDispose();
        return _called;
    }

    [Benchmark]
    public int A_known_value() => LuaConfigUtil.getConfigInt("tb_scene", 7, "level");

    /// <summary>
    /// The number in the braces keeps the text from being a constant, so it is built anew in each
    /// call, as a caller with a changing id would have to.
    /// </summary>
    [Benchmark]
    public int A_dictionary_with_a_text_put_together() => _plain[$"tb_scene_{7}_level"];
}
