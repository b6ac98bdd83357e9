/*
 * Packs a small folder tree with UtilityZip and unpacks it again, to disk and to memory, with and
 * without a password. Begin makes a new temporary folder with res/x.txt and res/sub/y.txt, and End
 * deletes it with all that was unpacked there. The last test feeds in broken archives, which must
 * give null or the full length but never an exception.
 */
using System.Text;
using Engine;
using ICSharpCode.SharpZipLib.Zip;

namespace Client.Tests;

public class ZipTests
{
    private string _folder = "";

    private string At(string name) => Path.Combine(_folder, name);

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        _folder = Directory.CreateTempSubdirectory("zip").FullName;
        Directory.CreateDirectory(At("res/sub"));
        File.WriteAllText(At("res/x.txt"), "x");
        File.WriteAllText(At("res/sub/y.txt"), "y");
    }

    [TearDown]
    public void End() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Refuses names that end in x.txt and notes what is reported afterwards. This shows that a
    /// refused entry gets no OnPostUnzip.
    /// </summary>
    private sealed class Picky : UtilityZip.UnzipCallback
    {
        public List<string> Heard { get; } = [];

        public override bool OnPreUnzip(ZipEntry entry) => !entry.Name.EndsWith("x.txt");

        public override void OnPostUnzip(ZipEntry entry) => Heard.Add(entry.Name);

        public override void OnFinished(bool result) => Heard.Add(result.ToString());
    }

    [TestCase(null)]
    [TestCase("908172635490")]
    public void What_goes_in_comes_out_with_its_password_only(string? password)
    {
        // x.txt goes in twice, once within its folder as "res/x.txt" and once alone as "x.txt".
        // Folders get entries of their own, ending in a slash, ahead of what they hold.
        Assert.That(UtilityZip.Zip([At("res"), At("res/x.txt")], At("a.zip"), password));
        using (var archive = new ZipFile(At("a.zip")))
            Assert.That(archive.Cast<ZipEntry>().Select(static entry => entry.Name), Is.EqualTo(new[] { "res/", "res/x.txt", "res/sub/", "res/sub/y.txt", "x.txt" }));

        var picky = new Picky();
        Assert.That(UtilityZip.UnzipFile(At("a.zip"), At("out"), password, picky));
        // Folder entries are not reported, and the overall result comes last.
        Assert.That(picky.Heard, Is.EqualTo(new[] { "res/sub/y.txt", "True" }));
        Assert.That(File.ReadAllText(At("out/res/sub/y.txt")), Is.EqualTo("y"));
        Assert.That(File.Exists(At("out/x.txt")), Is.False);
        Assert.That(Encoding.UTF8.GetString(UtilityZip.UnzipByte(File.ReadAllBytes(At("a.zip")), "x.txt", password)!), Is.EqualTo("x"));
        Assert.That(UtilityZip.UnzipByte(File.ReadAllBytes(At("a.zip")), "y.txt", password), Is.Null, "the whole name counts");
        Assert.That(UtilityZip.UnzipByte(File.ReadAllBytes(At("a.zip")), "X.txt", password), Is.Null, "and each letter as it is");
        // A wrong password can fail only where the archive has one.
        if (password != null)
            Assert.That(UtilityZip.UnzipFile(At("a.zip"), At("locked"), "wrong"), Is.False);
    }

    /// <summary>
    /// ZipByte writes a single entry and none for deep/ or deep/down/, so unpacking has to create
    /// these folders itself.
    /// </summary>
    [Test]
    public void A_file_without_an_entry_for_its_folder_is_unpacked_too() =>
        Assert.That(UtilityZip.UnzipFile(UtilityZip.ZipByte("z"u8.ToArray(), "deep/down/z.txt"), At("out")) && File.Exists(At("out/deep/down/z.txt")));

    [Test]
    public void An_archive_that_is_damaged_or_cut_short_anywhere_fails_quietly()
    {
        // 301 bytes in all. The long run packs small, which keeps trying each length and each
        // position quick.
        var whole = UtilityZip.ZipByte(Encoding.UTF8.GetBytes(new string('a', 300) + "b"), "f")!;
        for (var length = 0; length < whole.Length; length++)
            Assert.That(UtilityZip.UnzipByte(whole[..length], "f"), Is.Null);
        for (var at = 0; at < whole.Length; at++)
        {
            var damaged = (byte[])whole.Clone();
            // Flips four bits of one byte. Damage in a field the reader ignores may go unnoticed,
            // so a full result of 301 bytes is accepted as well as null.
            damaged[at] ^= 0x55;
            Assert.That(UtilityZip.UnzipByte(damaged, "f")?.Length, Is.Null.Or.EqualTo(301));
        }
    }
}
