/*
 * Runs real Lua scripts against the loaders for texts, tables, models, scenes and pictures, and
 * checks what reaches the scripts and what stays cached. Begin builds the Lua state and gives it a
 * function hear, which callbacks use to add lines to a list; Heard reads that list back. Loading
 * goes on only while Until turns the loop, the loader and the frame timers. Time is the field
 * _now, so a test moves it by waiting or by hand.
 */
using Engine;

namespace Client.Tests;

/// <summary>What scripts load through the framework, from the realm's package and from files of the test.</summary>
[Fresh]
public class ScriptLoadTests
{
    private const string Goblin = "/model/goblin.ab";

    private readonly UserFolder _folder = new();
    /// <summary>
    /// One test also puts the answers of the picture check in here, and tells them from errors by
    /// their bar.
    /// </summary>
    private readonly List<string> _errors = ErrorLog.Collect();
    /// <summary>
    /// Seconds on the client's clock. The clock reads this field anew at each call, so adding to it
    /// moves the time at once.
    /// </summary>
    private double _now;

    private static LuaState Lua => LuaManager.getInstance().lua!;

    private static LoadManager Loader => LoadManager.getInstance();

    [SetUp]
    public void Begin()
    {
        Clock.Source = () => _now;
        new SceneObject("Main Camera").Add<Camera>();
        ContainerUtil.addConainer(new SceneObject("pool"));
        LuaManager.getInstance().buildLua();
        // This runs after buildLua because its globals belong to the state just built. Counting
        // with select("#") keeps nil arguments, and the extra brackets cut select down to one
        // value. Events sent to Lua_MsgUtil land in the same list as the callbacks' lines. The
        // config function gives the picture limits of 64 by 64 and 0 for unknown rows.
        Lua.Run("""
            heard = {}
            function hear(...)
                local parts = {}
                for i = 1, select("#", ...) do parts[i] = tostring((select(i, ...))) end
                heard[#heard + 1] = table.concat(parts, " ")
            end
            Lua_MsgUtil = { callFunc = function(name) hear(name) end }
            local common = { img_width = 64, img_height = 64, img_size = 16 }
            function getConfigInLuaInt(_, row) return common[row] or 0 end
            """);
    }

    [TearDown]
    public void End()
    {
        LuaManager.getInstance().dispose();
        _folder.Dispose();
    }

    /// <summary>
    /// Lua joins the lines and C# splits them again, so a heard text with a line break would count
    /// as two. Without RemoveEmptyEntries an empty list would come back as one empty line.
    /// </summary>
    private static string[] Heard => [.. Lua.Run("return table.concat(heard, '\\n')").Cast<string>().Single().Split('\n', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>
    /// The condition is tested before the first round, so one that already holds moves no time.
    /// Each round adds 0.02 seconds and sleeps a millisecond to let reads on other threads finish.
    /// After 5000 rounds, 100 seconds of the client's time, the test fails and shows what was heard
    /// and logged.
    /// </summary>
    private void Until(Func<bool> condition)
    {
        for (var i = 0; !condition(); i++)
        {
            Assert.That(i, Is.LessThan(5000), string.Join('\n', Heard.Concat(_errors)));
            Loop.Frame();
            Loader.OnFrame();
            FrameTimerManager.getInstance().frameHandle();
            _now += 0.02;
            Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Takes the name without a leading slash, while the loader is asked with one: "a.txt" here is
    /// "/a.txt" there.
    /// </summary>
    private static void Put(string name, byte[] content) => Utils.saveFileToLocale(GlobalPath.PATH_ASSETBUNDLE + name, content);

    [Test]
    public void A_script_gets_texts_tables_and_models_and_keeps_only_what_it_must_return()
    {
        Put("a.txt", "hello"u8.ToArray());
        Put("b.json", """{"list":[1,2,3]}"""u8.ToArray());
        // The file type may be a number or a string. With classTab the callback gets that table
        // first, as self, and the request after it. The last load names a file that does not exist
        // and must end in errorFunc with some text.
        Lua.Run($$"""
            LoadManagerLua.Load({ fileType = 3, url = "/a.txt", completeFunc = function(request, text) hear(text) end }, 1, 10, false, 0, 3)
            LoadManagerLua.Load({ fileType = "5", url = "/b.json", classTab = { me = "me" },
                completeFunc = function(self, request, json) hear(self.me, #json.list) end }, 1, 10, false, 0, 3)
            LoadManagerLua.Load({ fileType = 2, url = "{{Goblin}}", modelName = "goblin",
                completeFunc = function(request, model) goblin = model hear(model.name) end }, 1, 10, false, 0, 3)
            LoadManagerLua.Load({ fileType = 3, url = "{{Goblin}}x",
                errorFunc = function(request, text) hear("error", #text > 0) end }, 1, 10, false, 0, 1)
            """);
        Until(() => Heard.Length == 4);
        // The loads may finish in any order, so the lines are compared without it.
        Assert.That(Heard, Is.EquivalentTo(new[] { "hello", "me 3", "goblin", "error true" }));
        Assert.That((Loader.hasResource("/a.txt"), Loader.hasResource("/b.json")), Is.EqualTo((false, false)));

        // This sweep must pass the goblin over, because the script has not given its model back
        // yet. After returnResourceGo the same sweep disposes one resource.
        Loader.disposeAsset(true, null, false);
        Assert.That(Loader.hasResource(Goblin), "the script holds it");
        Lua.Run($"""LoadManagerLua.returnResourceGo("{Goblin}", "luaLoadres", "goblin", goblin, false)""");
        Assert.That(ContainerUtil.getConainer("pool")!.Find("goblin")?.Active, Is.False, "it waits for its next use");
        Assert.That(Loader.disposeAsset(true, null, false), Is.EqualTo(1));
    }

    [Test]
    public void Models_that_come_back_are_used_again()
    {
        var isLoaded = false;
        Loader.LoadSceneZemi3d(Goblin, (_, _) => isLoaded = true, null, null, null, 1, 10, false, 0);
        Until(() => isLoaded);
        var bundle = (BekLoadParam)Loader.getResource(Goblin, "me")!;
        // Both calls make a model, since none has come back yet. The 2 is the most that may exist,
        // so a third call gets null.
        var two = new[] { bundle.getGameObject("goblin", 2), bundle.getGameObject("goblin", 2) };
        Assert.That(bundle.getGameObject("goblin", 2), Is.Null, "that is the limit");
        bundle.returnTo("me", "goblin", two[1]);
        Assert.That(two[1]!.Active, Is.False);
        // The tuple is evaluated from left to right: taking the model out switches it on again,
        // and only then is Active read.
        Assert.That((bundle.getGameObject("goblin", 2), two[1]!.Active), Is.EqualTo((two[1], true)));

        // Ten wait at most, and one that somebody has destroyed is passed over.
        var many = two.Concat(Enumerable.Range(0, 9).Select(_ => bundle.getGameObject("goblin"))).ToArray();
        foreach (var model in many)
            bundle.returnTo("me", "goblin", model);
        many[0]!.DestroyNow();
        Loop.Frame();
        // The count is read before the next model is taken, and still includes many[0], which was
        // destroyed from outside. The request then skips many[0] and gives many[1].
        Assert.That((many[10].Exists(), bundle.getStruct("goblin").instanceNum, bundle.getGameObject("goblin")), Is.EqualTo((false, 10, many[1])));

        // The request must stand first in the tuple, because it writes the error that the second
        // part reads.
        Assert.That((bundle.getGameObject("troll"), _errors.Last()), Is.EqualTo(((SceneObject?)null, $"no troll in {Goblin}")));
        // The name must be the one the bundle was fetched under, here "me".
        Loader.returnResource(bundle, "me", true);
        Loop.Frame();
        Assert.That(many[2].Exists(), Is.False, "what waits goes with its bundle");
    }

    [Test]
    public void One_scene_goes_before_the_next_comes_and_a_missing_one_is_told_once()
    {
        foreach (var name in new[] { "east", "west" })
        {
            var writer = new BundleWriter();
            writer.AddScene(name, [new SceneObject(name + " tree")]);
            Put($"maps/{name}.ab", writer.ToBytes());
            // Building the tree for the bundle also put it in the running scene. Left there, it
            // would be found by name later and hide whether the loaded scene is really gone.
            Scenes.FindObject(name + " tree")!.DestroyNow();
        }
        Lua.Run("""
            function open(scene, url)
                LuaUtil.setValue(201, { sceneName = scene, url = url, loadModel = 1,
                    completeFunc = function() hear(scene) end, errorFunc = function(request, text) hear("error", text) end })
            end
            open("east", "/maps/east.ab")
            """);
        Until(() => Heard.Length == 1);
        Assert.That(LoadSceneUtil.isLoadSceneComplete("east"));
        LoadSceneUtil.getInstance().setVisible(false);
        Assert.That(Scenes.Find("east")!.Roots.Single().Active, Is.False);

        Lua.Run("""open("west", "/maps/west.ab")""");
        // Opening west makes two lines, its own and the event that east has been disposed. Their
        // order is left open.
        Until(() => Heard.Length == 3);
        Assert.That(Heard, Is.EquivalentTo(new[] { "east", "west", "DISPOSE_SCENE_DONE" }));
        Assert.That((Scenes.FindObject("east tree"), Scenes.Active.Name), Is.EqualTo(((SceneObject?)null, "west")));

        // The bundle is there but holds no scene called north, so the failure comes from loading
        // the scene and not from reading the file.
        Lua.Run("""open("north", "/maps/west.ab")""");
        Until(() => Heard.Contains("error load async obj is null"));
        // A second on the clock and ten timer rounds give a check that is still running the chance
        // to report again. The count must stay at one.
        _now += 1;
        for (var i = 0; i < 10; i++)
            FrameTimerManager.getInstance().frameHandle();
        Assert.That(Heard.Count(static line => line.StartsWith("error")), Is.EqualTo(1));
        // Here the file itself is missing, which must also reach errorFunc, as the second error.
        Lua.Run("""open("north", "/maps/none.ab")""");
        Until(() => Heard.Count(static line => line.StartsWith("error")) == 2);
    }

    /// <summary>
    /// Without loadModel the new scene joins Main, and with loadModel = 0 it takes its place. The
    /// object camRoot, made before the load, must outlive both.
    /// </summary>
    [TestCase("", "Main east")]
    [TestCase("loadModel = 0,", "east")]
    public void No_scene_takes_the_client_away(string mode, string open)
    {
        var client = new SceneObject("camRoot");
        var writer = new BundleWriter();
        writer.AddScene("east", [new SceneObject("tree")]);
        Put("maps/east.ab", writer.ToBytes());
        Lua.Run($$"""LuaUtil.setValue(201, { sceneName = "east", url = "/maps/east.ab", {{mode}} completeFunc = function() hear("here") end })""");
        Until(() => Heard.Length == 1);
        Assert.That((client.Exists(), string.Join(' ', Scenes.All.Select(static scene => scene.Name))), Is.EqualTo((true, open)));
    }

    /// <summary>
    /// Both values of isAniProLoadObject must lead to the same result.
    /// </summary>
    [TestCase(true)]
    [TestCase(false)]
    public void Animators_wait_for_every_career_and_sex(bool atOnce)
    {
        var ahead = PreLoadManager.getInstance();
        ahead.isAniProLoadObject = atOnce;
        ahead.proloadAnimator();
        ahead.proloadKneadHead();
        // Only "32" and one head are waited for. Key "11" must be there by then, and "41" must
        // give null without an error.
        Until(() => ahead.getAnimatorController("32") != null && ahead.getKHGameObject(2, "head") != null);
        Assert.That(ahead.getAnimatorController("11")?.Name, Is.EqualTo("u_animator_11"));
        Assert.That(ahead.getAnimatorController("41"), Is.Null);
        Assert.That(_errors, Is.Empty);
    }

    [Test]
    public void What_is_loaded_early_says_so_and_waits_in_the_cache()
    {
        // Each addEventListener gets a table of its own, so EARLY has two listeners. It is also
        // preloaded twice but told once, which makes two lines and not four. The effect that does
        // not exist leaves an error and never calls hear.
        Lua.Run($$"""
            for _, name in ipairs({ "EARLY", "LATE", "EARLY" }) do
                MsgUtil.addEventListener(name, {}, function(self, url) hear(name, url) end)
                PreLoadManager.getInstance():preLoadData(2, "{{Goblin}}", 60, name)
            end
            PreLoadManager.getInstance():preLoadEffect("/model/goblin", { name = "me" }, function(self) hear(self.name) end)
            PreLoadManager.getInstance():preLoadEffect("/model/none", {}, hear)
            """);
        Until(() => Heard.Length == 4 && _errors.Count > 0);
        // Both listeners of the event that was named twice; the last name first.
        Assert.That(Heard, Is.EqualTo(new[] { $"LATE {Goblin}", $"EARLY {Goblin}", $"EARLY {Goblin}", "me" }));
        // All these requests share one cached goblin, so one resource is disposed.
        Assert.That(Loader.disposeAsset(true, null, false), Is.EqualTo(1), "nobody holds it");
    }

    [Test]
    public void Pictures_are_measured_against_the_limits_and_cut_as_the_player_saw_them()
    {
        var images = ImageManager.getInstance();
        MsgUtil.addEventListener("CHECKIMG_UPLOAD", answer => _errors.Add(Path.GetFileName((string)answer!)));
        var files = new[] { (8, 20), (64, 64), (65, 10) }.Select(size =>
        {
            var picture = new Texture(size.Item1, size.Item2, mipmaps: false);
            for (var x = 0; x < picture.Width; x++)
            {
                for (var y = 0; y < picture.Height; y++)
                    picture.SetPixel(x, y, new Color(x * 4 / 255f, y * 4 / 255f, 0, 1));
            }
            Put($"{size.Item1}.png", picture.EncodePng());
            return $"{GlobalPath.PATH_ASSETBUNDLE}{size.Item1}.png";
        }).ToArray();
        // The two checks number their answers differently: the 8 by 20 picture gives 1 here and 3
        // from checkImgNew below.
        Assert.That(files.Append("none").Select(images.checkImg), Is.EqualTo(new[] { 1, 0, 1, 4 }));

        // checkImgNew answers through the event and not by a return value. An empty path gets an
        // answer too, "|4", so five are awaited for three pictures, one empty path and one missing
        // file.
        images.checkImgNew("");
        foreach (var file in files.Append("/none.png"))
            images.checkImgNew("file://" + file);
        Until(() => _errors.Count(static line => line.Contains('|')) == 5);
        Assert.That(_errors.Where(static line => line.Contains('|')), Is.EquivalentTo(new[] { "|4", "8.png|3", "64.png|0", "65.png|1", "none.png|4" }));

        // Shown at half its size, each unit stands for two pixels.
        var part = Texture.Decode(images.cutImage(files[1], 32, 32, 10, 5, 4, 3))!;
        Assert.That((part.Width, part.Height), Is.EqualTo((4, 3)));
        // The 64 pixels are shown as 32, a scale of 2. Point (1, 2) of a cut that starts at (10,
        // 5) is therefore pixel ((10 + 1) * 2, (5 + 2) * 2), or (22, 14).
        Assert.That(part.GetPixel(1, 2), Is.EqualTo(new Color(22 * 4 / 255f, 14 * 4 / 255f, 0, 1)));
    }

    [Test]
    public void An_encrypted_picture_is_opened_and_a_plain_one_in_its_place_shows_too()
    {
        var plain = new Texture(4, 4).EncodePng();
        // SHA-1 gives 20 bytes: the first 8 are the DES key and the next 8 the starting vector for
        // CBC. The loader must derive both in the same way, or the picture will not decode.
        var key = System.Security.Cryptography.SHA1.HashData(System.Text.Encoding.UTF8.GetBytes(GameData.key_texture_encryption));
        using (var cipher = System.Security.Cryptography.DES.Create())
        {
            cipher.Key = key[..8];
            Put("images/secret.png", cipher.EncryptCbc(plain, key[8..16]));
        }
        Put("images/plain.png", plain);
        // Both names go through the same call with the same arguments, so the loader has to tell
        // from the content whether to decrypt.
        foreach (var name in new[] { "/images/secret.png", "/images/plain.png" })
        {
            Loader.LoadImg(name, null, null, null, null, 1, 10, 0, false);
            Until(() => Loader.hasResource(name));
            Assert.That((Loader.getResource(name, "me") as TextureLoadParam)?.texture2d?.Width, Is.EqualTo(4));
        }
    }
}
