/*
 * Runs the preferences and the text resources against a temporary folder. UseOwnFolder points the
 * engine's folders there before each test and Tidy deletes everything afterwards. The preferences
 * are expected in a file beside the persistent folder, not inside it, while text resources are
 * read from a resources folder below the package folder.
 */
namespace Engine.Tests;

[Fresh]
public class PreferencesTests
{
    private static readonly string Folder = Directory.CreateTempSubdirectory().FullName;

    [SetUp]
    public void UseOwnFolder()
    {
        Log.ToConsole = false;
        Folders.Persistent = Path.Combine(Folder, "files") + Path.DirectorySeparatorChar;
        Folders.Package = Folder;
    }

    [TearDown]
    public void Tidy() => Directory.Delete(Folder, recursive: true);

    [Test]
    public void Values_keep_their_kind_and_outlive_the_persistent_folder()
    {
        Preferences.SetText("userId", "12 \"ü\"");
        Preferences.SetInt("MUSIC_VOLUME", 50);
        Preferences.SetFloat("scale", 3);
        // The same name is written as a number and then as text; the later kind must replace the
        // earlier one, so the number reads as 0 afterwards.
        Preferences.SetInt("old", 1);
        Preferences.SetText("old", "new");
        Preferences.Save();
        Assert.That(Preferences.GetInt("scale"), Is.Zero, "3.0 is no whole number");
        Assert.That((Preferences.GetInt("old"), Preferences.GetText("old")), Is.EqualTo((0, "new")));
        Assert.That(Preferences.GetText("nothing", "else"), Is.EqualTo("else"));

        // Single also proves that saving leaves exactly one file directly in the folder.
        var file = Directory.GetFiles(Folder).Single();
        Assert.That(File.ReadAllText(file), Does.Contain("MUSIC_VOLUME").And.Contain("50").And.Contain("\"new\""));
        Assert.That(Directory.Exists(Folders.Persistent), Is.False);
    }

    /// <summary>
    /// The cases are a whole file, one cut off in the middle, one whose table is null and an empty
    /// one.
    /// </summary>
    [TestCase("{\"Numbers\":{\"a\":5}}", ExpectedResult = 5)]
    [TestCase("{\"Numbers\":{\"a\":", ExpectedResult = 0)]
    [TestCase("{\"Numbers\":null}", ExpectedResult = 0)]
    [TestCase("", ExpectedResult = 0)]
    public int A_damaged_file_starts_anew(string text)
    {
        File.WriteAllText(Path.Combine(Folder, "files.preferences.json"), text);
        var value = Preferences.GetInt("a");
        // Writing and saving after the read shows that a damaged file leaves the preferences
        // usable.
        Preferences.SetInt("b", 1);
        Preferences.Save();
        return value;
    }

    [TestCase("txt/data_game", ExpectedResult = "game")]
    [TestCase("txt/nothing", ExpectedResult = null)]
    [TestCase("../secret", ExpectedResult = null)]
    [TestCase(@"txt\..\..\secret", ExpectedResult = null)]
    public string? Text_resources_stay_in_their_folder(string path)
    {
        Directory.CreateDirectory(Path.Combine(Folder, "resources", "txt"));
        File.WriteAllText(Path.Combine(Folder, "resources", "txt", "data_game.txt"), "game");
        // This file really exists where both climbing paths would lead, so null there means that
        // the path was refused, not that nothing was found.
        File.WriteAllText(Path.Combine(Folder, "secret.txt"), "secret");
        return TextResources.Read(path);
    }
}
