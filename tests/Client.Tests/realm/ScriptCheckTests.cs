/*
 * Feeds short scripts to the checks and compares the messages word for word; an empty string means
 * that nothing was found. A message begins with line and column, both counted from 1. The cases go
 * from members of classes to global names, known through the second argument, and to required
 * scripts, known through the third. The last test builds the listing for editors from a small
 * folder of sources and the client's assembly.
 */
using System.Runtime.CompilerServices;
using Builder;

namespace Client.Tests;

/// <summary>What the build finds in scripts before a player does.</summary>
public class ScriptCheckTests
{
    /// <summary>
    /// Runs the module's initializer before the first case, as typeof alone would not.
    /// </summary>
    [OneTimeSetUp]
    public void RegisterClasses() => RuntimeHelpers.RunModuleConstructor(typeof(GameData).Module.ModuleHandle);

    /// <summary>
    /// In the first case OperateAlert fills columns 1 to 12 and the dot is 13, so the error stands
    /// at 14. A near name is offered for getInstace, but not for shwo or Saev. A local of the same
    /// name hides the class, and strings and comments are not looked at.
    /// </summary>
    [TestCase("OperateAlert.shwo('x')", ExpectedResult = "(1,14): error SCRIPT: OperateAlert has no member \"shwo\"")]
    [TestCase("\n\nx = GameData.getInstance():Saev('x')", ExpectedResult = "(3,28): error SCRIPT: GameData has no member \"Saev\"")]
    [TestCase("GameData.getInstace()", ExpectedResult = "(1,10): error SCRIPT: GameData has no member \"getInstace\"; there is \"getInstance\"")]
    [TestCase("SceneObject('a'):find('b') x = SceneObject:fnid('b')", ExpectedResult = "(1,44): error SCRIPT: SceneObject has no member \"fnid\"")]
    [TestCase("thing.localPosition.x = 5", ExpectedResult = "(1,7): error SCRIPT: localPosition is a copy, of which this changes a part: set it as a whole")]
    [TestCase("local p = thing.localPosition p.x = 5 if thing.localPosition.x == 5 then self.place.x = 5 self.startPlace.x = 5 end", ExpectedResult = "")]
    [TestCase("local x = {\ny = 1", ExpectedResult = "(2,1): error SCRIPT: '}' expected (to close '{' at line 1) near <eof>")]
    [TestCase("GameData.getInstance():Save('a', 'b') OperateAlert.show('c')", ExpectedResult = "")]
    [TestCase("-- GameData.x\nf('GameData.x', \"it's GameData.x\") --[==[ ]] GameData.x ]==]", ExpectedResult = "")]
    [TestCase("local a, Camera = 1, { x = 1 } print(Camera.x)", ExpectedResult = "")]
    [TestCase("Tool.anything() self.Camera.x = 1", ExpectedResult = "")]
    public string Members_that_there_are_not_are_errors(string code) => string.Join("\n", ScriptCheck.Errors(code));

    /// <summary>
    /// The globals come from the small script below: other, first, second, long and short. There
    /// kind and list are only keys of a table, so they stay unknown, while data.kind is a member
    /// and is not reported.
    /// </summary>
    [TestCase("local kinds, data = 1, {} if data.kind == kind then end", ExpectedResult = "(1,43): error SCRIPT: nothing has the name \"kind\"")]
    [TestCase("for i, entry in ipairs(list) do print(i .. entry, Camera.main, other, second) end", ExpectedResult = "(1,24): error SCRIPT: nothing has the name \"list\"")]
    [TestCase("local function walk(self, far) return { name = far, UpdateBeat } end later = walk(nil, 0x1F) . x : y()", ExpectedResult = "")]
    [TestCase("local least, most <const>, end_ <const> = 1, 5 for i = least, most, end_ do if i == 2 then goto continue end print(_ENV, long, short) ::continue:: end", ExpectedResult = "")]
    public string Names_without_a_meaning_are_errors(string code) => string.Join("\n", ScriptCheck.Errors(code, ScriptCheck.Globals(["function other()\n    first, second = 1, 2\nend\nlong = other(1,\n    2)\nif long then short = { kind = 1,\n    list = 2 } end"])));

    /// <summary>
    /// A dotted name is found by its last part, so parts.ui is ui. A name that is put together at
    /// run time is passed over.
    /// </summary>
    [TestCase("local ui = require 'parts.ui'\nrequire('wrold').start() require(name) require('scene' .. 1) -- require 'old'", ExpectedResult = "(2,10): error SCRIPT: there is no script or table \"wrold\"")]
    public string Scripts_that_there_are_not_are_errors(string code) => string.Join("\n", ScriptCheck.Errors(code, null, new HashSet<string> { "ui", "world" }));

    [Test]
    public void Editors_learn_what_scripts_can_call()
    {
        var sources = Directory.CreateTempSubdirectory();
        Directory.CreateDirectory(Path.Combine(sources.FullName, "realm/scripts/main"));
        File.WriteAllText(Path.Combine(sources.FullName, "realm/scripts/main/commands.lua"), "return {\n    playSound = 107, -- a name\n}");
        // One event is given by its text and one by its constant: both must be listed with the
        // file that names them.
        File.WriteAllText(Path.Combine(sources.FullName, "Door.cs"), """MsgUtil.callFunc("DOOR_OPENS"); MsgUtil.addEventListener(EventsDefine.SCENE_LOADED, Close);""");
        var names = ScriptNames.All(sources.FullName, typeof(GameData).Assembly.Location).Split('\n');
        // Deleted before the assertions, so that a failed one leaves no folder behind.
        sources.Delete(recursive: true);
        Assert.That(names, Is.SupersetOf(new[]
        {
            "---@class CheckBox : CompositeComponent",
            "---@field addBoxChange fun(self, callback: function) | fun(self, table: table, fun: function)",
            "---@field createSceneObject fun(p: SceneObject, x?: number, y?: number, z?: number): SceneObject",
            "---@overload fun(x: number, y: number, z: number): Vector3",
            "-- commands.playSound = 107, -- a name",
            "-- DOOR_OPENS: Door.cs",
            "-- SCENE_LOADED: Door.cs",
            "---@field way number 0 None 1 Vertical 2 Horizontal 3 Both",
        }));
        // The listing has to pass the check as a script itself.
        Assert.That(ScriptCheck.Errors(string.Join('\n', names)), Is.Empty);
    }
}
