/*
 * Proves that a start takes up a version served into the visitor's home, and that a version which
 * fails at its start gives way to the package's. Each test writes files below accounts/files, then
 * hands a static method and the home to FreshAttribute.Again and judges the string that comes
 * back. Changed makes the served packs out of the package's own, and Write puts them in place. The
 * home is deleted only after that judgement.
 */
using System.IO.Compression;
using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>What the server has become since the package was made: the next start brings it.</summary>
[Fresh]
public class NewerRealmTests
{
    [Test]
    public void The_next_start_fetches_newer_scripts_and_what_the_package_leaves_out()
    {
        var home = Visitor.NewHome();
        using (var visitor = new Visitor(home: home))
        {
            visitor.See("Dawn Realm");
            // As the package of a phone says it, in data_game.txt.
            foreach (var (key, value) in new[] { ("packgeType", "4"), ("external_test", "1"), ("hotfix_flag", "true"), ("subpackageTotal", "2") })
                GameData.getInstance().Save(key, value);
        }

        var served = Path.Combine(home, "accounts", "files");
        Write(Path.Combine(served, "velkvernew", "a", "1", "lua", "main.lz"), Changed(File.ReadAllBytes(Path.Combine(Folders.Package, "bundles_JT", "lua", "main.lz")), "Dawn Realm", "Dusk Realm"));
        // The file is empty, so only its being there can tell the client anything.
        Write(Path.Combine(served, "velkvernew", "a", "1", "whole"), []);
        Write(Path.Combine(served, "subpver", "a", "1", "2", "5", "images", "news.jpg"), File.ReadAllBytes(Path.Combine(Folders.Package, "bundles_JT", "images", "loading", "meadow.jpg")));

        Assert.That(FreshAttribute.Again(Errors, home), Is.Empty);
        UserFolder.Delete(home);
    }

    /// <summary>
    /// Gives the errors as text, or a sentence when the picture is missing from the bundle folder,
    /// so an empty string is the one good result.
    /// </summary>
    private static string Errors(string home)
    {
        using var visitor = new Visitor(home: home);
        visitor.See("Dusk Realm", 60);
        // Both callbacks write the same global, which the later Run calls can read. The wait for 1
        // ends with a progress of 1 or a code of -1; a positive code turns negative and does not
        // end it.
        Visitor.Run("""
            picture = UICreate.createImage(Camera.main.object, "/images/news.jpg", 0, 0, 100, 100)
            CSubPackageManager.getInstance():BeginSubPackage(2, function(progress) part = progress end, function(code) part = -code end)
            """);
        visitor.Until(static () => Convert.ToDouble(LuaManager.getInstance().lua!.Run("return part or 0")[0]) >= 1);
        visitor.Until(static () => ((Image)LuaManager.getInstance().lua!.Run("return picture")[0]!).Texture.Texture != null);
        return File.Exists(GlobalPath.PATH_ASSETBUNDLE + "images/news.jpg") ? string.Join('\n', visitor.Errors) : "The picture has not been kept.";
    }

    [Test]
    public void Who_is_back_on_the_package_plays_without_a_trace_of_the_version_that_could_not_start()
    {
        var home = Visitor.NewHome();
        Write(Path.Combine(home, "accounts", "files", "velkvernew", "a", "1", "whole"), []);
        // It has a window open when it fails.
        const string Comment = "-- Names like UICreate and LuaUtil, which no script defines, are C# classes marked [Scripted] in client/, framework/ and engine/.";
        // Takes the comment's place in the pack. PadRight fills it up with spaces to the same
        // length, and its closing -- keeps the rest of the line a comment.
        const string Opens = "MsgUtil.addEventListener('GAME_INIT_COMPLETE', nil, function() require('window').show('Lua_ReconnectWindow') end) --";
        Serve("lua/main.lz", ("\"startWindow\"", "\"startWindoo\""), (Comment, Opens.PadRight(Comment.Length)));
        Serve("configs/setting.lz", ("{ 20 }", "{ 30 }"));
        Assert.That(FreshAttribute.Again(PlayAfterFall, home), Is.EqualTo("20 numbers"));
        UserFolder.Delete(home);

        void Serve(string name, params (string Word, string Other)[] changes) => Write(
            Path.Combine(home, "accounts/files/velkvernew/a/1", name),
            changes.Aggregate(File.ReadAllBytes(Path.Combine(Folders.Package, "bundles_JT", name)), static (pack, change) => Changed(pack, change.Word, change.Other)));
    }

    private static string PlayAfterFall(string home)
    {
        using var visitor = new Visitor(home: home);
        foreach (var (key, value) in new[] { ("packgeType", "4"), ("external_test", "1"), ("hotfix_flag", "true") })
            GameData.getInstance().Save(key, value);
        visitor.Until(() => visitor.Errors.Exists(static error => error.StartsWith("The downloaded version can't start", StringComparison.Ordinal)), 120);
        // The report of the fall is expected; left in the list it would come back with the result
        // and spoil the comparison.
        visitor.Errors.Clear();
        visitor.Until(static () => WindowMananger.getInstance().isWindowShowing("Lua_StartWindow"));
        Assert.That(WindowMananger.getInstance().isWindowShowing("Lua_ReconnectWindow"), Is.False);
        visitor.Play("Anna");
        // The served setting says 30 and the package's 20, so the number shows whose is read. Any
        // later error adds a line and breaks the equality.
        return string.Join('\n', visitor.Errors.Prepend($"{LuaConfigUtil.getConfigInt("setting", "spriteMaxNubmer", 1)} numbers"));
    }

    internal static void Write(string file, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
    }

    /// <summary>A pack with one word in place of another of the same length.</summary>
    internal static byte[] Changed(byte[] pack, string word, string other)
    {
        using var archive = new MemoryStream();
        archive.Write(pack);
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Update, leaveOpen: true))
        {
            var entry = zip.Entries.Single();
            using var content = new MemoryStream();
            using (var stream = entry.Open())
                stream.CopyTo(content);
            // Latin1 turns each byte into one character and back, so bytes that are no text
            // survive.
            var text = Encoding.Latin1.GetString(content.ToArray());
            // Or a test whose word has been written otherwise since would test nothing, and pass.
            Assert.That(text.Contains(word, StringComparison.Ordinal), $"Nothing reads \"{word}\" any more.");
            text = text.Replace(word, other, StringComparison.Ordinal);
            var name = entry.Name;
            entry.Delete();
            // It closes before the archive does, and the archive writes its changes back when it
            // closes: ToArray must stay behind the block.
            using var changed = zip.CreateEntry(name).Open();
            changed.Write(Encoding.Latin1.GetBytes(text));
        }
        return archive.ToArray();
    }
}
