/*
 * Builds a small realm of Lua and JSON files in a temporary folder, writes a file with one mistake
 * over or beside them, and expects TableCheck.Errors to report just that mistake. Every test
 * starts from the files of MakeRealm, which give no error by themselves as long as the package
 * list names audio/bite.ab. Single throws when there is no error or more than one, so the correct
 * rows in each text are tested as well. The folder goes away after each test.
 */
using Builder;

namespace Client.Tests;

/// <summary>What the build finds in tables and maps before a player or the server does.</summary>
public class TableCheckTests
{
    private string _realm = "";

    [SetUp]
    public void MakeRealm()
    {
        _realm = Directory.CreateTempSubdirectory().FullName;
        // The exit leads back to the map's own id, so one map is complete without a second. The
        // cases about tasks and doubled maps count on 1003 being taken.
        Write("maps/islet.lua", "return { id = 1003, exits = { { map = 1003 } } }");
        Write("tables/sound.json", """{ "bite": { "fileName": "bite" } }""");
        // A monster may name skill 302 without an error. Its sound needs the key "bite", so a
        // sound.json written over the one above must keep that key.
        Write("tables/tb_monster_skill.lua", "return { [302] = { sound = { 'bite' } } }");
    }

    [TearDown]
    public void Forget() => Directory.Delete(_realm, recursive: true);

    /// <summary>
    /// Lines and columns count from 1, and a text is pointed at behind its quote: in the second
    /// case the quote stands in column 20 - 1 = 19 and the w of wolff in 20. Where a function made
    /// the row, as for slam, the place is that of the row's key.
    /// </summary>
    [TestCase("tables/tb_monster.lua", "return {\n    [392] = { jid = 'wolf',\n        skills = { 302, 392 } },\n}", ExpectedResult = "(3,25): error TABLE: tb_monster_skill has no row 392")]
    [TestCase("tables/tb_monster.lua", "return {\n    [1] = { jid = 'wolff' } }", ExpectedResult = "(2,20): error TABLE: the package has no file model/wolff.ab")]
    [TestCase("tables/effect.lua", "local function effect(path) return { floder = 'effects', path = path } end\nreturn {\n    slam = effect('slam'),\n}", ExpectedResult = "(3,5): error TABLE: the package has no file effects/slam.ab")]
    [TestCase("tables/task.lua", "return {\n    [1] = { reach = { id = 1003 }, after = 1 }, \n    [2] = { reach = { id = 1004 } } }", ExpectedResult = "(3,28): error TABLE: maps has no row 1004")]
    [TestCase("tables/sound.json", "{\n  \"bite\": { \"fileName\": \"howl\" } }", ExpectedResult = "(2,26): error TABLE: the package has no file audio/howl.ab")]
    [TestCase("tables/sound.json", "{\n  \"bite\": { \"fileName\" \"howl\" } }", ExpectedResult = "(2,24): error TABLE")]
    [TestCase("tables/item.lua", "return {\n    [1] = { name = 'Coins' }\n    [2] = {} }", ExpectedResult = "(3,1): error TABLE: '}' expected (to close '{' at line 1) near '['")]
    [TestCase("tables/item.lua", "local row = nil\nreturn { row.name }", ExpectedResult = "(2,1): error TABLE: attempt to index a nil value (local 'row')")]
    [TestCase("tables/tb_monster.lua", "return { { life = 130 }, { life = 170 },\n    [2005] = { life = '240' } }", ExpectedResult = "(2,24): error TABLE: life is a text here, and a number in other rows")]
    [TestCase("tables/tb_monster.lua", "return {\n    [2005] = { jid = wolf } }", ExpectedResult = "(2,22): error SCRIPT: nothing has the name \"wolf\"")]
    [TestCase("maps/islet.lua", "return {\n    id = 1003, monsters = { { id = 3005, x = 1 } } }", ExpectedResult = "(2,36): error TABLE: tb_monster has no row 3005")]
    [TestCase("tables/tb_monster.lua", "local function row(a) return { id = 1, a = a } end\nreturn {\n    [1] = { life = 1 }, [2] = row({ life = 2 }), -- [1] = 1\n    [1] = { life = 3 } }", ExpectedResult = "(4,5): error TABLE: there is another row 1")]
    [TestCase("maps/village.lua", "return {\n    id = 1003 }", ExpectedResult = "(2,10): error TABLE: there is another map 1003")]
    public string Names_that_lead_nowhere_are_errors(string file, string text)
    {
        // Replaces a file of MakeRealm that has the same name, such as sound.json or islet.lua;
        // any other name adds a file to the realm.
        Write(file, text);
        var error = TableCheck.Errors(_realm, ["model/wolf.ab", "audio/bite.ab"]).Single();
        Assert.That(error, Does.StartWith(Path.Combine(_realm, file)));
        // What the reader of JSON says is its own.
        return file == "tables/sound.json" && !error.Contains("package") ? error[Path.Combine(_realm, file).Length..].Split(": ")[0] + ": error TABLE" : error[Path.Combine(_realm, file).Length..];
    }

    [Test]
    public void A_skill_that_heroes_learn_has_a_picture()
    {
        // Of the learned skills, 112 passes without an icon, 116 borrows the picture of 112, and
        // only 115 is left without one. 117 has no icon either, but no career learns it, so it
        // must not be reported.
        Write("tables/career.lua", "return { { skills = { { id = 115 }, { id = 112 }, { id = 116 } } } }");
        Write("tables/tb_player_skill.lua", "return {\n    [112] = {},\n    [115] = {},\n    [116] = { icon = 'skill112' },\n    [117] = {},\n}");
        Assert.That(TableCheck.Errors(_realm, ["audio/bite.ab"]).Single(), Does.Contain("tb_player_skill.lua(3,5): error TABLE: there is no picture skill115"));
    }

    [Test]
    public void A_thing_has_a_picture()
    {
        // An empty row is looked up by its own number: 6205 has a picture, 6211 has none. 6212
        // passes because its icon names the picture of 6205.
        Write("tables/item.lua", "return {\n    [6205] = {},\n    [6211] = {},\n    [6212] = { icon = 'item6205' },\n}");
        Assert.That(TableCheck.Errors(_realm, ["audio/bite.ab"]).Single(), Does.Contain("item.lua(3,5): error TABLE: there is no picture item6211"));
    }

    [Test]
    public void What_is_worn_can_be_seen()
    {
        // Rows that must pass surround the wrong one: 6202 is seen through its shape 6205, and
        // boots need no row at all. Item 6201 has a row here, but it is worn as a wing, and that
        // is looked up elsewhere.
        Write("tables/playerHanger.lua", "return { [6201] = {}, [6205] = {}, [1106209] = {} }");
        Write("tables/item.lua", """
            return {
                [6205] = { wear = "fashion_headdress_id" }, [6209] = { wear = "longmai_shape" }, [6210] = { wear = "boots" },
                [6202] = { wear = "fashion_headdress_id", shape = 6205, icon = "item6201" },
                [6201] = { wear = "wing" },
            }
            """);
        Assert.That(TableCheck.Errors(_realm, ["audio/bite.ab"]).Single(), Does.EndWith("item.lua(4,24): error TABLE: nobody would see item 6201: wing has no row 6201"));
    }

    private void Write(string name, string text)
    {
        // The name holds its folder, maps or tables, which is created when missing; an existing
        // folder is left as it is.
        var file = Path.Combine(_realm, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
