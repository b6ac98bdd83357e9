/*
 * Runs each case as a Lua expression against the JSON and struct modules and compares the first
 * value it returns. Before each case a new state is made, both modules are preloaded, and a script
 * requires them into the globals json, safe and struct that the expressions use. The state is
 * disposed afterwards, so globals set by one case don't reach the next.
 */
namespace Engine.Tests;

/// <summary>What scripts can require without a pack.</summary>
[Fresh]
public class ModuleTests
{
    private LuaState _lua = null!;

    [SetUp]
    public void Start()
    {
        // This loader gives null for every name, so the modules have to be preloaded before the
        // script below requires them.
        _lua = new LuaState(static _ => null);
        JsonModule.Preload(_lua);
        StructModule.Preload(_lua);
        _lua.Run("json = require 'cjson' safe = require 'cjson.safe' struct = require 'struct'");
    }

    [TearDown]
    public void End() => _lua.Dispose();

    /// <summary>
    /// The integer 9007199254740993 is 2^53 + 1, which no double can hold, so it must be written
    /// without passing through one. Small gaps in a table become null, but with only the keys 1 and
    /// 1000 encoding fails until encode_sparse_array(true) turns the table into an object.
    /// Precision 3 applies to json alone: json.new() still writes 14 digits.
    /// </summary>
    [TestCase("json.encode({1, 2.5, 'a\"b', true, json.null})", ExpectedResult = "[1,2.5,\"a\\\"b\",true,null]")]
    [TestCase("json.encode({name = 'Größe/\\1'})", ExpectedResult = "{\"name\":\"Größe\\/\\u0001\"}")]
    [TestCase("json.decode(json.encode({['\\195'] = '\\255'}))['\\195'] == '\\255'", ExpectedResult = true)]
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
    [TestCase("select(2, safe.encode(print))", ExpectedResult = "Cannot serialise function: type not supported")]
    [TestCase("pcall(json.encode, {[1] = 1, [1000] = 1})", ExpectedResult = false)]
    [TestCase("json.encode_sparse_array(true) and json.encode({[1] = 1, [1000] = 1}):sub(1, 1)", ExpectedResult = "{")]
    [TestCase("json.encode_number_precision(3) and json.encode(1/3) .. json.new().encode(1/3)", ExpectedResult = "0.3330.33333333333333")]
    [TestCase("json.encode_max_depth(2) and pcall(json.encode, {{{}}})", ExpectedResult = false)]
    [TestCase("json.decode_max_depth(2) and pcall(json.decode, '[[[]]]')", ExpectedResult = false)]
    [TestCase("pcall(json.decode, '[] []')", ExpectedResult = false)]
    [TestCase("pcall(json.encode, 0/0)", ExpectedResult = false)]
    [TestCase("(function() local t = {} t.t = t json.encode_max_depth(1 << 30) return pcall(json.encode, t) end)()", ExpectedResult = false)]
    [TestCase("struct.size('<i4h')", ExpectedResult = 6)]
    [TestCase("select(2, struct.unpack('<i4s', struct.pack('<i4s', 7, 'hi')))", ExpectedResult = "hi")]
    public object? They_do_what_scripts_expect(string code) => _lua.Run("return " + code)[0];
}
