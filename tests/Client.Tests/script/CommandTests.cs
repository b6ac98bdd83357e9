/*
 * Feeds values to LuaUtil.setValue from Lua and checks, command number by command number, which
 * ones raise an error. The chunk in Tries defines the helpers, and the chunk in Values calls them
 * with good and bad values, so both must run in that order in one Lua state. Mismatches pile up in
 * the Lua global wrong and the numbers tried in seen. The test reads both at the end: wrong has to
 * be empty, and seen has to cover LuaUtil.CommandNumbers.
 */
using Engine;

namespace Client.Tests;

/// <summary>Each numbered command takes what scripts may hand it, and refuses what is missing or written wrong.</summary>
[Fresh]
public class CommandTests
{
    private readonly UserFolder _folder = new();

    [TearDown]
    public void End() => _folder.Dispose();

    /// <summary>
    /// A call runs under pcall, so one mismatch is noted and the rest still run. What Values needs
    /// is global, because locals end with their chunk. The pattern in each turns "3-5 7" into 3, 4,
    /// 5 and 7; "-1" stays minus one, since its second capture is empty and the range falls back to
    /// its start. entries calls the command once with the whole table and once more for each key
    /// left out: { ticks1 = 1, ticks2 = 2 } makes one call that must work and two that must fail.
    /// </summary>
    private const string Tries = """
        wrong, seen = {}, {}

        local function try(index, value, isGood, what)
            local worked, problem = pcall(LuaUtil.setValue, index, value)
            if worked ~= isGood then
                wrong[#wrong + 1] = ("%d %s %s: %s"):format(index, isGood and "refuses" or "takes", what or tostring(value), problem)
            end
        end

        -- "3-5 7" or one number; values that must fail may follow
        local function each(list, act)
            for from, to in tostring(list):gmatch("(%-?%d+)%-?(%d*)") do
                for index = tonumber(from), tonumber(to) or tonumber(from) do
                    seen[index] = true
                    act(index)
                end
            end
        end

        function takes(list, value)
            each(list, function(index) try(index, value, true) end)
        end

        function needs(list, value, bad)
            each(list, function(index)
                try(index, value, true)
                try(index, nil, false)
                try(index, bad, false)
            end)
        end

        -- a table of which every entry is needed
        function entries(index, all)
            takes(index, all)
            for left in pairs(all) do
                local rest = {}
                for key, value in pairs(all) do
                    rest[key] = key ~= left and value or nil
                end
                try(index, rest, false, "no " .. left)
            end
        end
        """;

    /// <summary>
    /// needs also tries nil, while takes without a value passes nil as the good case, so a number
    /// belongs under takes when nothing is an acceptable value. A number may stand in several lines
    /// to cover several forms: 110 works with winParam = 2 alone, but with winParam = 1 it needs
    /// all five entries. 733 to 739 accept an obj of 5 without val, yet must refuse the writer from
    /// command 730 when val is missing.
    /// </summary>
    private const string Values = """
        local corner, place = Vector2(1, 2), Vector3(1, 2, 3)
        local connection, writer = LuaUtil.setValue(631, 1), LuaUtil.setValue(730)

        needs("3-5 7 9 13 14 18 96 103 141 187 220 396 397 401 403-406 412 418 419 424 426-429 431-434 436-438 445 460 552 653 660 630-632 700", "1", "1.5")
        needs("1 16 221 260 261 389-395 398 410 414 430 655 661 663 664 666 667", "0.5", "x")
        needs("6 12 53 60 80 140 150 173 203 350 351 384 402 407-409 413 417 421 440 443 550 551 553-555 665", "True", "1")
        needs("24 25 32 33 133 155 170", 2.6, "x")
        needs("129 400", 1, "x")
        needs("2 8 10 15 19-21 28 31 50 99 101 107 108 131 151 152 156 157 160 161 204 263 303 321 322 324 326 328", "text")
        needs(22, "bytes", 5)
        needs(158, "a=b", "text")
        takes(649, sky)
        takes("650 651", 5)
        needs(435, place, 5)
        needs("654 656-659 662", Color(1, 1, 1, 1), 5)
        needs(111, Camera.main, 5)
        needs(119, clip, 5)
        takes("-1 0 23 54 105 106 126 132 159 638 640 641 731 732", 5)
        takes("61 97 104 124 125 130 134 142 143 171 185 202 262 320 323 386-388 399 420 422 423 439 441 442 633-635 652 730 740-742")
        takes("105 106 126 305")

        entries(26, { ticks1 = 1, ticks2 = 2 })
        needs(29, { centerX = 1, centerY = 1, centerZ = 1, angle = 1, width = 1, height = 1 }, { centerX = 1 })
        entries(30, { pointX = 1, pointY = 1, pointZ = 1, point1 = corner, point2 = corner, point3 = corner, point4 = corner })
        entries(51, { layer = 1 })
        entries(52, { isGlobal = true, weight = 1, priority = 1, blendDistance = 1 })
        needs("55 56", {}, 5)
        entries(98, { log = "text", type = 3 })
        entries(109, { playerType = 1, isDispose = false })
        entries(110, { winParam = 1, maxValue = 1, curValue = 1, str = "text", type = 5 })
        entries(110, { winParam = 2 })
        entries(112, { shape = 1, career = 1 })
        needs(120, {}, 5)
        entries(121, { channel = 1, frequency = 8000 })
        entries(122, { test = clip, voiceLength = 1 })
        needs(128, { { domain = "", address = "text", scene_id = 1, port = 1 } }, { { domain = "" } })
        entries(153, { server_addr = "text", server_port = 1, sign = "text", tick = "text", flag = "text", sort = 1, name = "text" })
        entries(154, { timeStr = "2020", data_type = "yyyy" })
        entries(172, { id = "text", val = 1, val_z = 1 })
        entries(186, { type = 1, range = 1, isNotOverTouch = true, isNotMoveFingerId = true, isCheckUICollider = true })
        needs(201, { sceneName = "text", url = "text" }, 5)
        entries(301, { x = 1, y = 1, w = 1, h = 1 })
        entries(302, { parent = SceneObject("parent"), pos = place, scale = place, anlge = place, isfullsize = true })
        entries(325, { key = "text", defaultValue = 1.5 })
        entries(327, { key = "text", defaultValue = 1 })
        entries(329, { key = "text", defaultValue = "text" })
        entries(330, { key = "text", value = 1.5 })
        entries(331, { key = "text", value = 1 })
        entries(332, { key = "text", value = "text" })
        entries(383, { type = 1, val = 1, isAdd = true })
        entries(385, { values = { 1, 2 }, type = 1 })
        entries(444, { index = 1, aec = true })
        entries(500, { key = "text", index = 2 })
        needs(501, { key = "text", index = 2 }, { index = 2 })
        entries(502, { index = 2 })
        entries(570, { url = "text", unload = true })
        entries(630, { connId = 1, errorCode = 1 })
        entries(636, { id = 9, ip = "127.0.0.1", port = 1 })
        takes(637, { con = 5 })
        takes(639, { con = 5 })
        takes("733-739", { obj = 5 })
        for index, value in pairs { [733] = "bytes", [734] = true, [735] = 1, [736] = 1, [737] = true, [738] = 1, [739] = "text" } do
            takes(index, { obj = writer, val = value })
            needs(index, { obj = writer, val = value }, { obj = writer })
        end
        """;

    [Test]
    public void Every_command_takes_its_value_and_no_other()
    {
        ErrorLog.Collect();
        // The action does nothing, so whatever the commands pass to it has no effect outside the
        // test.
        App.Browser = static _ => { };
        // Values reads Camera.main for command 111, so the camera has to exist first. A nil there
        // would be tried both as the good value and as the missing one, and one of the two would
        // be reported.
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        using var lua = new LuaState(static _ => null);
        lua.Start();
        // Values names clip and sky as globals, so they must be in _G before that chunk runs.
        foreach (var (name, thing) in new (string, object)[] { ("clip", AudioClip.Create("clip", 100, 1, 8000)), ("sky", new Material(Shader.Find("Skybox")!)) })
            lua.GetFunction("rawset")!.Call(lua.Run("return _G")[0], name, thing);
        lua.Run(Tries);
        lua.Run(Values);
        // Joining by line breaks puts all mismatches into one failure message, such as "22 refuses
        // bytes: ..." with the problem Lua reported.
        Assert.That(lua.Run("return table.concat(wrong, '\\n')")[0], Is.Empty);
        // The keys of seen count a number once however often it was tried. The comparison works
        // both ways: a new command without a case here fails the test, and so does a case whose
        // number is no command.
        var tried = ((LuaTable)lua.Run("return seen")[0]!).ToPairs().Select(static pair => Convert.ToInt32(pair.Key));
        // Whether there is a microphone (118) depends on the machine.
        Assert.That(LuaUtil.CommandNumbers, Is.EquivalentTo(tried.Append(118)));
    }
}
