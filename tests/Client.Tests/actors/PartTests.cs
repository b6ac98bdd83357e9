/*
 * Covers two things that parts of a model must undo: effects they have loaded and shaders that
 * were swapped. The first test feeds PlayerEffect from Lua functions that stand for the game's
 * tables, runs frames until the nested model hangs in place, then disposes it and looks for
 * leftovers in the tree and in the bundles. The second swaps shaders on a deep tree through
 * EffectUitl.setShader and has them put back from a ShaderMemory.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Models that hang on others, and what a hit flash does to a body with many parts.</summary>
[Fresh]
public class PartTests
{
    /// <summary>
    /// find skips its first argument and follows the others through rows, so one set of rows
    /// answers whatever table is asked for. A missing step gives nil, which the callers turn into
    /// 0, an empty length or false. The part glow names spark as its effect, so heal should appear
    /// below hit.
    /// </summary>
    private const string Scripts = """
        local rows = { glow = { floder = "/effects", fileName = "hit", modelName = "hit", hang = "base", wing_pos = { 0, 2, 0 }, effects = { "spark" } },
            spark = { floder = "/effects", fileName = "heal", modelName = "heal", hang = "base" } }
        local function find(_, ...)
            local value = rows
            for _, step in ipairs { ... } do value = type(value) == "table" and value[step] or nil end
            return value
        end
        function getConfigInLuaInt(...) return find(...) or 0 end
        function getConfigInLua(...) return find(...) end
        function getConfigInLuaLen(...) return #(find(...) or {}) end
        function getConfigInLuaContain(...) return find(...) ~= nil end
        """;

    private readonly Stage _stage = new();

    [TearDown]
    public void End() => LuaManager.getInstance().dispose();

    [TestCase(false)]
    [TestCase(true)]
    public void A_part_brings_its_own_effects_and_takes_them_with_it(bool endsWhileLoading)
    {
        LuaManager.getInstance().buildLua();
        LuaManager.getInstance().lua!.Run(Scripts);
        var root = new SceneObject("owner");
        var part = new PlayerEffect(new PlayerEffectData("glow", PlayerHangerConfig.instance.getHangerItem("glow")!, 7), root, null);
        var calls = 0;
        part.initCallback = _ => calls++;
        part.init();
        if (endsWhileLoading)
            part.dispose();
        // If the part was disposed, heal should never come, so all 300 rounds pass to give a late
        // load its chance to show. Otherwise the loop stops as soon as heal hangs there, or gives
        // up after 3000.
        for (var i = 0; i < (endsWhileLoading ? 300 : 3000) && root.Find("hit/heal") == null; i++)
        {
            _stage.Frames(1);
            // Frames here cost hardly any real time, so loading gets some.
            Thread.Sleep(1);
        }
        // A part that ended early must neither call back nor hang anything on its owner. The other
        // calls back once and sits at the 0, 2, 0 of its row.
        Assert.That((calls, root.Find("hit")?.LocalPosition, root.Find("hit/heal") != null), Is.EqualTo(endsWhileLoading ? (0, (Vector3?)null, false) : (1, new Vector3(0, 2, 0), true)));

        // For the part that ended while loading this is the second dispose, which must do no harm.
        part.dispose();
        _stage.Frames();
        Assert.That(root.Children, Is.Empty);
        foreach (var url in new[] { "/effects/hit.ab", "/effects/heal.ab" })
        {
            var bundle = LoadManager.getInstance().getResource(url, "test");
            bundle?.returnTo("test");
            // A bundle that isn't there counts as unused.
            Assert.That(bundle?.haveEle() ?? false, Is.False, url);
        }
    }

    [Test]
    public void A_flash_gives_every_part_its_own_shader_back()
    {
        var body = new SceneObject("body");
        var parts = new List<(Material Material, Shader Shader)>();
        var at = body;
        // Makes 14 levels of 12 parts. The shaders alternate both along a level and from one level
        // to the next, so giving all parts the same one back would be noticed.
        for (var depth = 0; depth < 14; depth++)
        {
            // More than ten side by side, and deep.
            for (var i = 0; i < 12; i++)
                Add(new SceneObject($"{i}", at), (depth + i) % 2 == 0 ? "Lit" : "Character");
            at = new SceneObject("deeper", at);
        }
        var guarded = new SceneObject("guarded", body);
        guarded.Add<NeverChangeShader>();
        var kept = Add(new SceneObject("kept", guarded), "Lit");

        var before = new ShaderMemory();
        // The second pass finds the flash's shader already in place. If it were remembered as the
        // part's own, the original would be lost.
        foreach (var name in new[] { "Transparent_Gray", "Transparent_Gray" })
            EffectUitl.setShader(body, before, Shader.Find(name), 1, null, false, null);
        // parts has 169 entries, for Add notes the guarded one as well; only the 168 others may
        // have changed.
        Assert.That(parts.Count(static part => part.Material.Shader != part.Shader), Is.EqualTo(14 * 12));
        Assert.That(kept.Shader!.Name, Is.EqualTo("Lit"));
        // The same ShaderMemory has to be passed again, since the shaders to put back come from
        // it.
        EffectUitl.setShader(body, before, null, 1, null, true, null);
        Assert.That(parts.Where(static part => part.Material.Shader != part.Shader), Is.Empty);

        Material Add(SceneObject thing, string shader)
        {
            var renderer = thing.Add<MeshRenderer>();
            renderer.SharedMaterials = [new Material(shader)];
            var own = renderer.Materials[0]!;
            parts.Add((own, own.Shader!));
            return own;
        }
    }
}
