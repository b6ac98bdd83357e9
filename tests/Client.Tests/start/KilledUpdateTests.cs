/*
 * Starts the client against a local web interface that offers versions of its scripts, and
 * compares the title and table number found at the login. Serve lays out a version, then a test
 * hands Start or StartAndKeepEachState to FreshAttribute.Again with one string that holds the home
 * folder, the port and perhaps a package version. What one start leaves for the next lies in the
 * home folder, so the order of starts within a test matters. Title looks for a label with "Realm"
 * in it, so a served title must keep that word.
 */
using System.Globalization;
using Engine;
using Server;

namespace Client.Tests;

/// <summary>Players whose program or machine dies during an update, and those who get a version that can't start: they always come to the login.</summary>
public class KilledUpdateTests
{
    /// <summary>
    /// Takes the port's place in the argument, so Start points the client at port 1 instead of the
    /// test's server and the title has to come from what is on disk.
    /// </summary>
    private const string NoNet = "1";

    private string _home = "";
    private WebInterface _server = null!;

    [SetUp]
    public void Begin()
    {
        _home = Directory.CreateTempSubdirectory("killed-").FullName;
        _server = new WebInterface(0, 0, Path.Combine(_home, "served"));
    }

    [TearDown]
    public void End()
    {
        _server.Dispose();
        // A home may hold a symbolic link to the shared package; the recursive delete removes the
        // link and leaves its target alone.
        Directory.Delete(_home, recursive: true);
    }

    private string Port => _server.Port.ToString(CultureInfo.InvariantCulture);

    /// <summary>The realm's scripts with other words in them, and a table that must come from the same version.</summary>
    private void Serve(int version, string word, string other)
    {
        // Each version is made from the package's own scripts, so version 2 inherits nothing that
        // version 1 broke.
        Write("lua/main.lz", NewerRealmTests.Changed(File.ReadAllBytes(Path.Combine(Folders.Package, "bundles_JT/lua/main.lz")), word, other));
        // One ASCII digit, so version must lie between 0 and 9: 2 is written as "2" and comes back
        // from Start as "table 2".
        Write("configs/version.txt", [(byte)('0' + version)]);
        // Comes after the files it vouches for. Deleting it is enough to withdraw a version.
        Write("whole", []);

        void Write(string name, byte[] content) => NewerRealmTests.Write(Path.Combine(_home, "served/velkvernew/a", $"{version}", name), content);
    }

    [Test]
    public void One_whole_version_starts_after_a_kill_between_any_two_writes()
    {
        Serve(1, "Dawn Realm", "Realm no 1");
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}"), Is.EqualTo("Realm no 1, table 1"));
        Serve(2, "Dawn Realm", "Realm no 2");
        Assert.That(FreshAttribute.Again(StartAndKeepEachState, $"{_home}|{Port}"), Is.EqualTo("Realm no 2, table 2"));

        var states = Directory.GetDirectories(Path.Combine(_home, "states"));
        Assert.That(states, Has.Length.GreaterThan(3));
        // The start without a server must come first: the one with it updates the same folder, and
        // the title of the interrupted state would be lost.
        var seen = states.AsParallel().WithDegreeOfParallelism(4).Select(state =>
            (Without: FreshAttribute.Again(Start, $"{state}|{NoNet}"), With: FreshAttribute.Again(Start, $"{state}|{Port}"))).ToArray();
        // One distinct pair for all states means that even the last copy still starts version 1
        // offline; only the finished update, checked next, starts version 2.
        Assert.That(seen.Distinct(), Is.EqualTo(new[] { ("Realm no 1, table 1", "Realm no 2, table 2") }), "the last write switches");
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{NoNet}"), Is.EqualTo("Realm no 2, table 2"));
    }

    [TestCase("function initLua", "function initLu(", Description = "scripts that can't be read")]
    [TestCase("\"startWindow\"", "\"startWindoo\"", Description = "scripts without a login")]
    public void A_version_that_cannot_start_makes_way_for_the_package(string word, string other)
    {
        Serve(1, word, other);
        // "table -" shows that nothing of the broken version is in use, since its version.txt
        // would give "table 1".
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}"), Is.EqualTo("Dawn Realm, table -"));
        Serve(2, "Dawn Realm", "Realm no 2");
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}"), Is.EqualTo("Realm no 2, table 2"));
    }

    [Test]
    public void Damaged_scripts_are_replaced_and_a_withdrawn_version_goes()
    {
        Serve(1, "Dawn Realm", "Realm no 1");
        Serve(2, "Dawn Realm", "Realm no 2");
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}"), Is.EqualTo("Realm no 2, table 2"));
        // Single also demands that just one copy of the scripts is left, though two versions are
        // served.
        var scripts = Directory.GetFiles(Path.Combine(_home, "files"), "main.lz", SearchOption.AllDirectories).Single();
        File.WriteAllBytes(scripts, File.ReadAllBytes(scripts)[..1000]);
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{NoNet}"), Is.EqualTo("Dawn Realm, table -"));
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}"), Is.EqualTo("Realm no 2, table 2"));

        File.Delete(Path.Combine(_home, "served/velkvernew/a/2/whole"));
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}"), Is.EqualTo("Realm no 1, table 1"));
    }

    [Test]
    public void A_package_that_is_ahead_of_the_server_stays()
    {
        Serve(1, "Dawn Realm", "Realm no 1");
        // The third part makes Start write 2 into the package's build information, above the
        // served 1.
        Assert.That(FreshAttribute.Again(Start, $"{_home}|{Port}|2"), Is.EqualTo("Dawn Realm, table -"));
    }

    private static string StartAndKeepEachState(string argument)
    {
        var (home, count, copying) = (argument.Split('|')[0], 0, new Lock());
        Utils.Writing = _ =>
        {
            // Writes may come from several threads; the lock gives each copy its own number and
            // keeps two copies from mixing.
            lock (copying)
                Copy(Path.Combine(home, "files"), Path.Combine(home, "states", $"{count++}", "files"));
        };
        return Start(argument);
    }

    private static void Copy(string from, string to)
    {
        Directory.CreateDirectory(to);
        foreach (var folder in Directory.GetDirectories(from))
            Copy(folder, Path.Combine(to, Path.GetFileName(folder)));
        foreach (var file in Directory.GetFiles(from))
        {
            try
            {
                File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
            }
            catch (IOException)
            {
                // Another thread is writing it: a kill leaves a part of it.
                File.WriteAllText(Path.Combine(to, Path.GetFileName(file)), "half");
            }
        }
    }

    /// <summary>What the player sees at the login.</summary>
    /// <param name="argument">His folder, the port of the web interface, and the version of the package if it is not the first.</param>
    private static string Start(string argument)
    {
        var (home, port, version) = (argument.Split('|')[0], argument.Split('|')[1], argument.Split('|').ElementAtOrDefault(2));
        // The link has to exist before Starter is made, which copies the whole package when it
        // finds none. With a version the copy is wanted, because SetBuild would write through the
        // link into the shared package.
        if (version == null && !Directory.Exists(Path.Combine(home, "package")))
            Directory.CreateSymbolicLink(Path.Combine(home, "package"), Folders.Package);
        using var client = new Starter(home);
        if (version != null)
            client.SetBuild("miniVersion", version);
        // Saved on the first start in a home only; later starts find the file and keep what is in
        // it.
        if (!File.Exists(GlobalPath.PATH_GAME_DATA_ROOT))
        {
            foreach (var (key, value) in new[] { ("packgeType", "4"), ("external_test", "1"), ("hotfix_flag", "true") })
                GameData.getInstance().Save(key, value);
        }
        Settings.Current.UseWebInterface($"127.0.0.1:{port}");
        client.Boot(120);
        client.Run(static () => Title != null, 20);
        // Without a title the collected errors take its place, so a failed comparison shows why
        // the client did not come up.
        return $"{Title ?? string.Join('\n', client.Errors)}, table {UpdateTests.Have("configs/version.txt") ?? "-"}";
    }

    private static string? Title => Engine.Scenes.FindAll<UiLabel>().Find(static label => label.Text.Contains("Realm"))?.Text;
}
