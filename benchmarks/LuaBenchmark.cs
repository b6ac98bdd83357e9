/*
 * Times calls between C# and Lua in both directions, each with the engine's own binding and with
 * NLua. Start runs the same Lua text in both states and keeps the functions it defines, so the
 * pairs differ only in the binding. From Lua, one call of work makes 1000 calls of Add; into Lua,
 * back is called once.
 */
using BenchmarkDotNet.Attributes;
using Engine;

/// <summary>Calls over the border between C# and Lua, beside the binding that one would otherwise take.</summary>
[MemoryDiagnoser]
public class LuaBenchmark
{
    /// <summary>
    /// Must equal the loop's end in the Lua text below, since the measured time is divided by it to
    /// give the cost of one Add.
    /// </summary>
    private const int Calls = 1000;
    private const string Loop = """
        function work(counter)
            for i = 1, 1000 do
                counter:Add(i)
            end
        end
        function back(a, b)
            return a
        end
        """;

    private readonly LuaCounter _counter = new();
    private readonly LuaCounterWithField _withField = new();
    /// <summary>
    /// Made once, so that the array and its boxed numbers are not charged to each call.
    /// </summary>
    private readonly object[] _arguments = [1, 2];
    private LuaState _ours = null!;
    private LuaFunction _work = null!;
    private LuaFunction _back = null!;
    private NLua.Lua _rival = null!;
    private NLua.LuaFunction _rivalWork = null!;
    private NLua.LuaFunction _rivalBack = null!;

    [GlobalSetup]
    public void Start()
    {
        _ours = new LuaState(static _ => null);
        _ours.Start();
        _ours.Run(Loop);
        (_work, _back) = (_ours.GetFunction("work")!, _ours.GetFunction("back")!);
        _rival = new NLua.Lua();
        _rival.DoString(Loop);
        (_rivalWork, _rivalBack) = (_rival.GetFunction("work"), _rival.GetFunction("back"));
    }

    [Benchmark(OperationsPerInvoke = Calls)]
    public void From_Lua() => _work.Call(_counter);

    [Benchmark(OperationsPerInvoke = Calls)]
    public void From_Lua_NLua() => _rivalWork.Call(_counter);

    [Benchmark(OperationsPerInvoke = Calls)]
    public void From_Lua_with_field() => _work.Call(_withField);

    [Benchmark(OperationsPerInvoke = Calls)]
    public void From_Lua_with_field_NLua() => _rivalWork.Call(_withField);

    [Benchmark]
    public int Into_Lua() => _back.Call<int>(1, 2);

    /// <summary>
    /// Lua's integers have 64 bits and come back boxed, so the cast must be to long; int would
    /// throw.
    /// </summary>
    [Benchmark]
    public long Into_Lua_NLua() => (long)_rivalBack.Call(_arguments)[0];
}

[Scripted]
public class LuaCounter
{
    /// <summary>
    /// One run of work adds 1 + 2 + ... + 1000 = 500,500.
    /// </summary>
    private int _sum;

    public int Add(int number) => _sum += number;
}

/// <summary>Members of a class with fields are found by a function in place of a table, which costs some time.</summary>
[Scripted]
public class LuaCounterWithField : LuaCounter
{
    /// <summary>
    /// The Lua text does not touch it; its presence alone makes the difference, and a property in
    /// its place would end the comparison.
    /// </summary>
    public int Limit;
}
