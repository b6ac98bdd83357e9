namespace Engine.Tests;

/// <summary>What scripts can require without a pack.</summary>
[Fresh]
public class ModuleTests
{
    private LuaState _lua = null!;

    [SetUp]
    public void Start()
    {
        _lua = new LuaState(static _ => null);
        JsonModule.Preload(_lua);
        StructModule.Preload(_lua);
        _lua.Run("json = require 'cjson' safe = require 'cjson.safe' struct = require 'struct'");
    }

    [TearDown]
    public void End() => _lua.Dispose();

    [TestCase("json.encode({1, 2.5, 'a\"b', true, json.null})", ExpectedResult = "[1,2.5,\"a\\\"b\",true,null]")]
    [TestCase("json.encode({name = 'Größe'})", ExpectedResult = "{\"name\":\"Größe\"}")]
    [TestCase("json.encode({})", ExpectedResult = "{}")]
    [TestCase("json.encode({[1] = 1, [3] = 3})", ExpectedResult = "[1,null,3]")]
    [TestCase("json.encode(9007199254740993)", ExpectedResult = "9007199254740993")]
    [TestCase("json.encode(1e15)", ExpectedResult = "1000000000000000")]
    [TestCase("json.encode(1/3)", ExpectedResult = "0.33333333333333")]
    [TestCase("math.type(json.decode('1'))", ExpectedResult = "integer")]
    [TestCase("math.type(json.decode('1.0'))", ExpectedResult = "float")]
    [TestCase("json.decode('[1,null]')[2] == json.null", ExpectedResult = true)]
    [TestCase("json.decode('{\"a\":[{\"b\":\"ü\"}]}').a[1].b", ExpectedResult = "ü")]
    [TestCase("select(2, safe.decode('{')) ~= nil and safe.decode('{') == nil", ExpectedResult = true)]
    [TestCase("safe.encode(print) == nil", ExpectedResult = true)]
    [TestCase("pcall(json.encode, {[1] = 1, [1000] = 1})", ExpectedResult = false)]
    [TestCase("struct.size('<i4h')", ExpectedResult = 6)]
    [TestCase("select(2, struct.unpack('<i4s', struct.pack('<i4s', 7, 'hi')))", ExpectedResult = "hi")]
    public object? They_do_what_scripts_expect(string code) => _lua.Run("return " + code)[0];
}
