/*
 * Boots the client in a temporary home folder and checks which events are heard and which files
 * remain. Starter sets up the package's files there, Boot starts the client, and Run lets it go on
 * until a condition holds or its limit is reached; a condition that is always false uses up the
 * whole limit. Most tests spoil, remove or prepare a file before or during the start, then count
 * how often the start window was asked for. Exactly once is right: none means a start that hangs,
 * and two a stage that was finished twice.
 */
using Engine;

namespace Client.Tests;

/// <summary>The start of the client, from the first object to the scripts' first window.</summary>
[Fresh]
public class BootTests
{
    /// <summary>
    /// The start can't do without this file and the next one; the client keeps asking for them,
    /// whereas it goes on without the others tried below.
    /// </summary>
    private const string Scripts = "bundles_JT/lua/main.lz";
    private const string TableList = "bundles_JT/configs/first.lz";

    private string _home = "";

    [SetUp]
    public void MakeHome() => _home = Directory.CreateTempSubdirectory("boot-").FullName;

    [TearDown]
    public void RemoveHome() => UserFolder.Delete(_home);

    [Test]
    public void The_start_window_opens_once_on_an_empty_and_on_a_filled_folder()
    {
        // An empty text means that nothing was wrong, so a failure prints the whole list of
        // complaints.
        Assert.That(StartAndTell(_home), Is.Empty);
        File.WriteAllText(Path.Combine(_home, "files", "mine.txt"), "of the player");
        // The home is kept between the starts, so this one finds what the first has written, and
        // the player's own file besides.
        Assert.That(FreshAttribute.Again(StartAndTell, _home), Is.Empty);
        Assert.That(File.Exists(Path.Combine(_home, "files", "mine.txt")), "the same build deletes nothing");

        // One letter is enough to lose a value.
        var information = Path.Combine(_home, "files", "data_game.txt");
        // The file remains valid JSON, but the language can no longer be found under its name.
        File.WriteAllText(information, File.ReadAllText(information).Replace("\"language\"", "\"6anguage\""));
        Assert.That(FreshAttribute.Again(StartAndTell, _home), Is.Empty, "with a damaged file");
    }

    /// <summary>What was wrong with a start that should go well.</summary>
    private static string StartAndTell(string home)
    {
        using var client = new Starter(home);
        client.Boot();
        // A second request for the window would come later.
        client.Run(static () => false, 2);
        // The list begins with the errors logged so far, so a start that reaches the window but
        // logs an error counts as bad too.
        var wrong = client.Errors.ToList();
        Expect(client.Times(Starter.StartWindow) == 1, $"windows: {string.Join(", ", client.Heard)}");
        Expect(UrlManager.resName == "bundles_JT", $"assets are sought in {UrlManager.resName}");
        Expect(MyUISettings.defaultFont is { } font && font != UiFont.BuiltIn, "the font has not come through the loader");
        Expect(ConfigManager.getConfig("lang") is LangConfigData { lanDic.Count: > 0 }, "no texts");
        Expect(LuaManager.getInstance().moduleDic.ContainsKey("main"), "no scripts");
        Expect(File.Exists(GlobalPath.PATH_GAME_DATA_ROOT), "no build information of the user's own");
        // Stands for the end of an update that comes after the start; it has to ask for the window
        // a second time.
        GameEnter.Instance!.onUpdateEnd(null);
        Expect(client.Times(Starter.StartWindow) == 2, "a later update does not lead back to the start window");
        return string.Join('\n', wrong);

        // Collects and does not throw, so one start reports everything that is wrong with it.
        void Expect(bool holds, string otherwise)
        {
            if (!holds)
                wrong.Add(otherwise);
        }
    }

    [TestCase(1)]
    [TestCase(7, Description = "a release asks for the device before anything else")]
    public void The_device_is_reported_once_to_the_web_interface(int packageType)
    {
        using var client = new Starter(_home);
        var information = client.PathOf("resources/txt/data_game.txt");
        // Changed in the package before the boot, because the client reads its kind of package
        // from there.
        File.WriteAllText(information, File.ReadAllText(information).Replace("\"packgeType\": 1", $"\"packgeType\": {packageType}"));
        var reports = new List<string>();
        // Subscribed before the boot, or an early report would be missed. The prefix is 15
        // characters long, and what follows it is the address.
        Log.Subscribe((message, _, _) =>
        {
            if (message.StartsWith("uploadPhpPostC:", StringComparison.Ordinal))
                reports.Add(message[15..].Trim());
        });
        client.Boot();
        // The reports are joined with spaces, so a second one would make the text differ from the
        // single address expected.
        Assert.That((GlobalPath.isRelease, string.Join(' ', reports)), Is.EqualTo((packageType != 1, $"{UrlManager.FIX_HTTP}{GlobalPath.domain}/connector/client")));
    }

    [Test]
    public void A_disk_that_takes_nothing_keeps_nobody_from_playing()
    {
        // A plain file stands where the client wants its folder, so it can neither create the
        // folder nor save anything in it.
        File.WriteAllText(Path.Combine(_home, "files"), "where the folder should be");
        using var client = new Starter(_home);
        client.Boot();
        Assert.That(client.Times(Starter.StartWindow), Is.EqualTo(1), string.Join('\n', client.Errors));
    }

    /// <summary>The stage whose first file is late ends last.</summary>
    [TestCase(TableList, "ConfigFirstLoadedComplete", "LuaInitComplete")]
    [TestCase(Scripts, "LuaInitComplete", "ConfigFirstLoadedComplete")]
    public void A_file_without_which_nothing_starts_is_asked_for_until_it_comes(string file, string waits, string ends)
    {
        using var client = new Starter(_home);
        File.Move(client.PathOf(file), client.PathOf(file) + ".away");
        // The start has time enough for the stage that has its file, while the other one waits and
        // holds back the window.
        client.Boot(15);
        Assert.That(client.Heard, Does.Contain(ends).And.Not.Contain(waits).And.Not.Contain(Starter.StartWindow));

        // Now a file is there but can't be used: for the tables a proper pack with broken JSON
        // inside, for the scripts something that is no pack at all.
        if (file == TableList)
            client.WritePack(file, "[ 1, {");
        else
            File.WriteAllText(client.PathOf(file), "damaged");
        client.Run(static () => false, 5);
        // A damaged file must count as not yet come, neither ending the stage nor stopping the
        // attempts.
        Assert.That(client.Heard, Does.Not.Contain(waits));

        // Overwrites, because the damaged file has taken the name.
        File.Move(client.PathOf(file) + ".away", client.PathOf(file), overwrite: true);
        client.Run(() => client.Heard.Contains(Starter.StartWindow));
        // Time for a stage or the window to come a second time, which the counts below would show.
        client.Run(static () => false, 5);
        Assert.That((client.Times(waits), client.Times(ends), client.Times(Starter.StartWindow)), Is.EqualTo((1, 1, 1)));
    }

    [Test]
    public void Any_other_file_may_be_missing_or_damaged(
        [Values(
            "uiatlas/heiti_font.ab", "shader/shader.ab", "configs/lang.lz", "configs/moduleRe.lz", "configs/roleName.lz", "configs/common.lz",
            "configs/loadingTips.lz")]
        string file,
        [Values("missing", "cut", "nonsense")] string state)
    {
        using var client = new Starter(_home);
        // Names the tables to be loaded, in a first group with sort 1 and a later one with sort 2
        // or 3. One sort is given as text, and "unknown" belongs to no table.
        client.WritePack(TableList, """
            {
              "lang": { "sort": 1, "type": 1 }, "moduleRe": { "sort": 1, "type": 1 }, "role": { "sort": 1, "type": 1 }, "common": { "sort": 1, "type": 2 },
              "error": { "sort": 2, "type": 1 }, "loadingTips": { "sort": "2", "type": 2 }, "unknown": { "sort": 3, "type": 1 }
            }
            """);
        var path = client.PathOf("bundles_JT/" + file);
        // Three kinds of harm: no file, a file without its last 40 bytes, and one with useless
        // content. A table with useless content is still a proper pack, so it fails only when the
        // JSON is read.
        if (state == "missing")
            File.Delete(path);
        else if (state == "cut")
            File.WriteAllBytes(path, File.ReadAllBytes(path)[..^40]);
        else if (file.EndsWith(".lz", StringComparison.Ordinal))
            client.WritePack("bundles_JT/" + file, "[ 1, {");
        else
            File.WriteAllText(path, "nonsense");

        client.Boot();
        // Set before the second group is asked for, as after a login.
        GlobalVar.roleId = 1;
        ConfigManager.getInstance().loadOtherConfig();
        client.Run(() => client.Heard.Contains("CONFIG_OTHER_LOADED"));
        // A second CONFIG_OTHER_LOADED would come in this time and spoil the count.
        client.Run(static () => false, 1);
        Assert.That(
            (client.Times("ConfigFirstLoadedComplete"), client.Times(Starter.StartWindow), client.Times("CONFIG_OTHER_LOADED")),
            Is.EqualTo((1, 1, 1)),
            string.Join('\n', client.Errors));
        Assert.That(ConfigManager.loadedOtherConfigStatus, Is.EqualTo(2), "frames of the server are held back until then");
    }

    /// <summary>The loading screen wants a tip while the file with the tips is still on its way.</summary>
    [Test]
    public void A_table_that_was_asked_too_early_is_asked_again()
    {
        // No call here asks too early on purpose; the loading screen does so during the boot. The
        // empty answer it got must not be kept, so after the load there has to be a tip.
        using var client = new Starter(_home);
        client.WritePack("bundles_JT/configs/first.lz", """{"lang":{"sort":1,"type":1},"moduleRe":{"sort":1,"type":1},"setting":{"sort":1,"type":2},"loadingTips":{"sort":2,"type":2}}""");
        client.Boot();
        GlobalVar.roleId = 5;
        ConfigManager.getInstance().loadOtherConfig();
        client.Run(static () => ConfigManager.loadedOtherConfigStatus == 2);
        Assert.That(LuaConfigUtil.getConfigLen("loadingTips", "tips"), Is.GreaterThan(0));
    }

    [Test]
    public void What_a_killed_program_has_half_written_goes()
    {
        using var client = new Starter(_home);
        var half = "";
        // Called while the file is being saved; the content then lies beside the target under its
        // name with an ending added. Single makes the test fail if there is not just one such
        // file.
        Utils.Writing = path => half = Directory.GetFiles(Path.GetDirectoryName(path)!, Path.GetFileName(path) + ".*").Single();
        Utils.saveFileToLocale(GlobalPath.PATH_ASSETBUNDLE + "maps/one.ab", "whole", false);
        // Taken away before the boot, whose own saves would otherwise call it again.
        Utils.Writing = null;
        // Puts the unfinished file back after the save has ended, as a killed program would leave
        // it, and dates it a day ago so that it can't pass for a save still going on.
        File.WriteAllText(half, "hal");
        File.SetLastWriteTimeUtc(half, DateTime.UtcNow.AddDays(-1));
        client.Boot();
        Assert.That(Directory.GetFiles(GlobalPath.PATH_ASSETBUNDLE + "maps").Select(Path.GetFileName), Is.EqualTo(new[] { "one.ab" }));
    }

    [Test]
    public void Whoever_ends_the_cleaning_after_a_new_build_has_it_go_on_at_the_next_start()
    {
        using var client = new Starter(_home);
        // The user's copy names another build than the package, which makes the next start clean
        // up.
        Utils.saveFileToLocale(GlobalPath.PATH_GAME_DATA_ROOT, """{ "packgeType": 1, "language": 5, "bundleVersionCode": "old" }""", false);
        Utils.saveFileToLocale(GlobalPath.PATH_ASSETBUNDLE + "lua/main.lz", "old", false);
        var seen = "";
        // Set after the two saves above, so that it sees only those of the boot. It records the
        // first writing of the build information and no later one: whether the old download still
        // exists, and whether the old build is still named on the disk.
        Utils.Writing = path => seen += path == GlobalPath.PATH_GAME_DATA_ROOT && seen.Length == 0
            ? $"{File.Exists(GlobalPath.PATH_ASSETBUNDLE + "lua/main.lz")} {File.ReadAllText(path).Contains("old")}"
            : "";
        client.Boot();
        // If the new build were noted first, a program ended during the cleaning would take the
        // leftovers for its own at the next start.
        Assert.That(seen, Is.EqualTo("False True"), "all else is gone before the old build is forgotten");
    }

    /// <summary>
    /// The package is build "1" with bigVersion 1, and the text is what the user's copy says. A
    /// different bigVersion costs the downloads in bundles_JT and assets, a different build costs
    /// the player's file as well. If either side can't be read, there is nothing to compare and
    /// everything stays.
    /// </summary>
    [TestCase("\"bundleVersionCode\": \"1\", \"bigVersion\": 1", ExpectedResult = "mine.txt bundles_JT/old.ab assets/old.ab")]
    [TestCase("\"bundleVersionCode\": \"1\", \"bigVersion\": 0", ExpectedResult = "mine.txt", Description = "a new version: downloads are old")]
    [TestCase("\"bundleVersionCode\": \"0\", \"bigVersion\": 1", ExpectedResult = "", Description = "a new build: everything is")]
    [TestCase("\"bundleVersionCode\": \"0", ExpectedResult = "mine.txt bundles_JT/old.ab assets/old.ab", Description = "broken off while it was written")]
    [TestCase(null, ExpectedResult = "mine.txt bundles_JT/old.ab assets/old.ab", Description = "a package without the information")]
    public string After_an_update_only_what_is_still_right_stays(string? known)
    {
        using var client = new Starter(_home);
        string[] files = ["mine.txt", "bundles_JT/old.ab", "assets/old.ab"];
        foreach (var file in files)
            Utils.saveFileToLocale($"{Folders.Persistent}/{file}", file, false);
        const string InPackage = "resources/txt/data_game.txt";
        // In the broken case the quote is still open, so the closing brace ends up inside the text
        // and the JSON can't be read.
        var local = known == null ? File.ReadAllText(client.PathOf(InPackage)) : $"{{ \"packgeType\": 1, \"language\": 5, {known} }}";
        Utils.saveFileToLocale(GlobalPath.PATH_GAME_DATA_ROOT, local, false);
        // Without the package's file there is no build to set either, and the user's copy holds
        // what the package said before.
        if (known == null)
            File.Delete(client.PathOf(InPackage));
        else
            client.SetBuild("bundleVersionCode", "1");

        client.Boot();
        Assert.That(client.Times(Starter.StartWindow), Is.EqualTo(1));
        GameData.getInstance().Save("miniVersion", 12);
        // Saving one value must keep the others. The bigVersion has to be 1 here even where the
        // user's copy said 0 or was broken off.
        Assert.That(File.ReadAllText(GlobalPath.PATH_GAME_DATA_ROOT), Does.Contain("\"miniVersion\":12").And.Contain("\"bigVersion\":1"));
        // Lists the survivors in the order of the array, which the expected texts follow.
        return string.Join(' ', files.Where(static file => File.Exists($"{Folders.Persistent}/{file}")));
    }
}
