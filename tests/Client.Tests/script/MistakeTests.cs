/*
 * Feeds faulty script lines one after another to a single Lua state and expects each to throw a
 * LuaException that opens with the chunk's name and the right line number. The slips share that
 * state, so one that harmed it would show in those after it. A frame of the loop and a small sum
 * at the end prove that both still work.
 */
using Engine;

namespace Client.Tests;

/// <summary>Slips of scripts' authors. None ends or holds the game, and each names the line that made it.</summary>
[Fresh]
public class MistakeTests
{
    private const string Slips = """
        SceneObject('x'):add(nil)
        SceneObject('x'):add('UiLabel')
        SceneObject('x'):add(UiLabel):callLater(misspelt, 1)
        SceneObject('x'):add(UiLabel):setSize({}, 5)
        SceneObject('x').layer = {}
        SceneObject('x').positon = 5
        SceneObject.destroy(5)
        Vector3('a', {}, nil)
        UICreate.createImge()
        LanUtil.getValue({})
        LanUtil.replaceStr(nil, 'a', 'b')
        LuaUtil.ScaleTexture('x', 1e18, 4)
        LuaUtil.CameraRenderTexture(nil, 1e18, -1, 0)
        LuaUtil.tableToTypeList(3, { 'x' })
        GameData.getInstance().Save('a', 'b')
        require 'nothing'
        ('x'):rep(1e18)
        local function again() return 1 + again() end again()
        local function again() return LuaUtil.isNull({ again() }) end again()
        function again() SceneObject('x'):add(UiLabel).text = LanUtil.formateStr({ again() }) end again()
        coroutine.wrap(function() local row = nil; return row.name end)()
        """;

    [Test]
    public void Each_slip_names_its_line()
    {
        Log.ToConsole = false;
        // Scripts know the client's classes once it has been used.
        LuaUtil.isNull(null);
        using var lua = new LuaState(static _ => null);
        lua.Start();
        var lines = Slips.Split('\n');
        // Failures are gathered, so one bad slip does not hide the rest.
        Assert.Multiple(() =>
        {
            // The i line breaks put slip i on line i + 1: the third is reported at ui/shop:3 or
            // ui/shop.lua:3.
            for (var i = 0; i < lines.Length; i++)
                Assert.That(() => lua.Run(new string('\n', i) + lines[i], "ui/shop"), Throws.TypeOf<LuaException>().With.Message.Match($"^ui/shop(.lua)?:{i + 1}: "), lines[i]);
        });
        Loop.Frame();
        Assert.That(lua.Run("return 1 + 1"), Is.EqualTo(new object[] { 2.0 }));
    }
}
