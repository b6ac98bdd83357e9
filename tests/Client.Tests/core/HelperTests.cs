/*
 * Exercises the shared helpers by calling them with awkward input and comparing the exact results.
 * Conversions and geometry are plain calls, while the archive, file and folder tests build their
 * paths through _folder, which End disposes. The address and clock tests first write static state
 * (Settings.Current, GameData, Clock.Source, GlobalVar) and then read values derived from it, so
 * their assignments must stay ahead of the assertions.
 */
using System.Globalization;
using System.IO.Compression;
using System.Numerics;
using System.Text.Json.Nodes;
using Engine;
using Paths;

namespace Client.Tests;

/// <summary>Conversions, geometry, files and addresses that everybody uses.</summary>
[Fresh]
public class HelperTests
{
    private readonly UserFolder _folder = new();

    [SetUp]
    public void Begin() => Log.ToConsole = false;

    [TearDown]
    public void End() => _folder.Dispose();

    [Test]
    public void Values_convert_the_same_way_in_every_country()
    {
        // With a comma as decimal separator, a helper that parsed by the current culture would
        // fail to read "0.5" as a half.
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = "," } };
        object?[] values = [null, " -7 ", "1.5", 2.5, 3.5f, true, "99999999999", JsonNode.Parse("2.5"), JsonNode.Parse("\"12\""), "text"];
        // Numbers round half to even (2.5 gives 2, 3.5 gives 4), but text must be a whole number
        // in range: "1.5", "99999999999" and "text" give 0. Blanks around the digits are allowed,
        // and a JSON string counts as its text.
        Assert.That(values.Select(UtilObject.ToInt32), Is.EqualTo(new[] { 0, -7, 0, 2, 4, 1, 0, 2, 12, 0 }));
        // This number is above 2^53, so a detour through double would change its last digits.
        Assert.That(UtilObject.ToInt64(JsonNode.Parse("1234567890123456789")), Is.EqualTo(1234567890123456789));
        Assert.That((UtilObject.ToFloat("0.5"), UtilObject.ToFloat(JsonNode.Parse("1e3"))), Is.EqualTo((0.5f, 1000f)));
        // Text is true only by the word, in spite of blanks and capitals, so "1" is false although
        // the number 2 is true.
        Assert.That(new object?[] { " True", "1", 2, JsonNode.Parse("true"), null }.Select(UtilObject.ToBool), Is.EqualTo(new[] { true, false, true, true, false }));
        Assert.That((JsonUtil.getFloat("""{"a":"0.5"}""", "a"), JsonUtil.getInt("""{"a":""}""", "a")), Is.EqualTo((0.5f, 0)));
    }

    [Test]
    public void Directions_and_places_on_the_ground()
    {
        // The second angle is about -179.99 and becomes -179: the fraction is dropped, not
        // rounded.
        Assert.That((MathUtil.getDirectionByXY(0, 0, -1, 0), MathUtil.getDirectionByXY(0, 0, -1, -0.0001f)), Is.EqualTo((180, -179)));
        // Height is ignored: 5 and -3 in y don't change the 45 degrees between x and z.
        Assert.That(MathUtil.getDirectionByPoint(new Vector3(0, 5, 0), new Vector3(1, -3, 1)), Is.EqualTo(45));
        // A step larger than the gap stops at the goal (20, not 40). Otherwise the turn takes the
        // short way across 180 and the result isn't wrapped: from -170 towards 170 by 5 gives 185,
        // the same direction as -175.
        Assert.That(
            (MathUtil.getAngleApproach(10, 20, 30), MathUtil.getAngleApproach(-170, 170, 5), MathUtil.getAngleApproach(170, -170, 5)),
            Is.EqualTo((20, 185, -185)));
        Assert.That(Vector3.Distance(MathUtil.getLineNormal(default, new Vector3(0, 0, 3)), -Vector3.UnitX), Is.LessThan(1e-6));

        // At angle 0 the length 4 lies along x and the 2 along z. The corners come in order around
        // the rectangle, and Holds hands them on in that order; a point right on a corner counts
        // as inside.
        var corners = MathUtil.getPointRectByAngle(Vector3.Zero, 0, 2, 4);
        Assert.That(corners, Is.EqualTo(new Vector2[] { new(-2, -1), new(-2, 1), new(2, 1), new(2, -1) }));
        bool Holds(float x, float z) => MathUtil.isPointInRect(new Vector3(x, 9, z), corners[0], corners[1], corners[2], corners[3]);
        Assert.That((Holds(2, 1), Holds(2.01f, 0)), Is.EqualTo((true, false)));

        // The plane lies one unit below the start while the line points up, so they meet only
        // behind the start. With false that is no crossing and the ref argument keeps its value,
        // which is why it begins as One, a point that can't be the answer.
        var crossing = Vector3.One;
        Assert.That(MathUtil.getLineCrossPlane(Vector3.Zero, Vector3.UnitY, Vector3.UnitY, -Vector3.UnitY, ref crossing, false), Is.False);
        Assert.That(crossing, Is.EqualTo(Vector3.One));
        Assert.That(MathUtil.getLineCrossPlane(Vector3.Zero, Vector3.UnitY, Vector3.UnitY, -Vector3.UnitY, ref crossing, true));
        Assert.That(crossing, Is.EqualTo(-Vector3.UnitY));
    }

    [Test]
    public void A_wrapped_reply_opens_however_much_is_around_it()
    {
        for (var junk = 0; junk < 10; junk++)
        {
            // Both layers carry a count of their junk. For junk = 3 the inner text is "xxx", the
            // Base64 and a last digit 3 for the characters to drop in front; the outer one is a
            // first digit 6, the Base64 and six "y" to drop at the end. '|' stands in for the '='
            // padding.
            var filler = new string('x', junk);
            var inner = $"{filler}{Utils.ZZBase64_Encode("{\"a\":1}").Replace('=', '|')}{junk}";
            Assert.That((int?)Utils.Decode($"{9 - junk}{Utils.ZZBase64_Encode(inner).Replace('=', '|')}{new string('y', 9 - junk)}")?["a"], Is.EqualTo(1));
        }
        // "[]" unwraps to valid JSON but isn't an object, so the answer is null as for null input.
        Assert.That((Utils.Decode(null), Utils.Decode("0" + Utils.ZZBase64_Encode(Utils.ZZBase64_Encode("[]") + "0"))), Is.EqualTo(((JsonObject?)null, (JsonObject?)null)));
        Assert.That(Utils.EscapeCharacter("a+b%c#d e"), Is.EqualTo("a%2Bb%25c%23d%20e"));
    }

    [Test]
    public void An_archive_leaves_nothing_outside_its_folder()
    {
        var (archive, target) = (_folder.Beside("a.zip"), _folder.Beside("out"));
        using (var zip = ZipFile.Open(archive, ZipArchiveMode.Create))
        {
            foreach (var name in new[] { "a.txt", "../up.txt", "b/c.txt", "/root.txt", "..\\up.txt", "C:\\up.txt", "d.txt" })
                zip.CreateEntry(name);
        }
        var told = new List<object?>();
        Assert.That(Utils.UnpackFiles(archive, target, 0, told.Add));
        var files = Directory.GetFiles(_folder.Beside(""), "*.txt", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(target, file));
        Assert.That(files, Is.EquivalentTo(new[] { "a.txt", Path.Combine("b", "c.txt"), "d.txt" }));
        Assert.That(told, Is.EqualTo(new object[] { 1, 2, 3, 3 }), "with nothing left out the last number would come once");
        // Tuple elements are evaluated left to right, so told[^1] is what the failed call
        // reported, not the 3 before it.
        Assert.That((Utils.UnpackFiles("none.zip", target, 0, told.Add), told[^1]), Is.EqualTo((false, 1)));
    }

    [Test]
    public void A_file_is_whole_also_when_two_programs_write_it()
    {
        var path = _folder.Beside("shared");
        Parallel.For(0, 400, i =>
        {
            // Each writer fills the file with one byte value, and a reader may well get another
            // writer's file. A short length would mean a half-written file, and two distinct
            // values a mixture.
            Utils.saveFileToLocale(path, [.. Enumerable.Repeat((byte)i, 200_000)]);
            var bytes = File.ReadAllBytes(path);
            Assert.That((bytes.Length, bytes.Distinct().Count()), Is.EqualTo((200_000, 1)));
        });
    }

    [Test]
    public void An_emptied_folder_keeps_what_its_links_lead_to()
    {
        var (inside, outside) = (_folder.Beside("in"), _folder.Beside("kept"));
        Utils.saveFileToLocale($"{outside}/file.txt", "text", false);
        Utils.saveFileToLocale($"{inside}/deep/file.txt", "text", false);
        // Some systems refuse to delete a read-only file, so emptying has to cope with that as
        // well as with the link.
        File.SetAttributes($"{inside}/deep/file.txt", FileAttributes.ReadOnly);
        Directory.CreateSymbolicLink($"{inside}/link", outside);
        Utils.DeleteDirectory(inside, false);
        Assert.That((Directory.Exists(inside), Directory.GetFileSystemEntries(inside).Length, File.Exists($"{outside}/file.txt")), Is.EqualTo((true, 0, true)));
    }

    // Hosts by language; the web host of language 5 has no port.
    [TestCase(4, 2, "0", 13, "web2:80 | web2:80/velk/version?plat=a | load2/data/velkvernew/a/")]
    [TestCase(4, 2, "1", 13, "test2 | test2/velk/version?plat=a | test2/data/velkvernew/a/")]
    [TestCase(1, 3, "0", 13, "dev | test3/velk/version?plat=a | test3/data/velkvernew/a/")]
    [TestCase(1, 3, "1", 13, "test3 | test3/velk/version?plat=a | test3/data/velkvernew/a/")]
    [TestCase(5, 5, "0", 9, "web5 | web5/velk/version?plat=i | load5/data/velkvernew/i/")]
    [TestCase(6, 1, "0", 9, "web1:9443 | web1:9443/velk/version?plat=y | load1/data/velkvernew/y/")]
    [TestCase(7, 5, "0", 5, "test5 | test5/velk/version?plat= | test5/data/velkvernew//")]
    [TestCase(4, 8, "0", 13, " | /velk/version?plat=a | /data/velkvernew/a/")]
    public void Each_build_has_its_hosts(int package, int language, string isTest, int platform, string expected)
    {
        // Each name ends in its language number, so language 5 must pick "web5". Language 8 lies
        // past the seven entries and leaves the address without a host.
        string[] Hosts(string name) => [.. Enumerable.Range(1, 7).Select(number => name + number)];
        var settings = Settings.Current;
        (settings.TestHosts, settings.WebHosts, settings.DownloadHosts, settings.DevelopmentHost) = (Hosts("test"), Hosts("web"), Hosts("load"), "dev");
        settings.Scheme = "http://";
        var data = GameData.getInstance();
        foreach (var (key, value) in new (string, object)[] { ("packgeType", package), ("language", language), ("external_test", isTest), ("platformMacro", platform), ("internal_channel_id", "") })
            data.Save(key, value);
        Assert.That($"{GlobalPath.domain} | {GlobalPath.HotfixUrl} | {GlobalPath.HotfixUrlDownload}".Replace("http://", ""), Is.EqualTo(expected));
        // A provided CDN host replaces the one chosen by language, and the scheme is still put in
        // front.
        GlobalPath.cdnUrlProvided = "other";
        Assert.That((GlobalPath.SubPackageDomainUri, GlobalPath.assetFullDomain), Is.EqualTo(("http://other", "http://other")));
        SDKPlatform.ChannelID = "a&b c";
        Assert.That(GlobalPath.ServerConnectSuc, Does.EndWith("?channelid=a%26b%20c"));
        Assert.That(GlobalPath.NoticeListLink("", "12"), Does.EndWith(package is 5 or 6 ? "login_notice?t=1&s=12" : "login_notice?t=2&s=12"));
    }

    [Test]
    public void The_server_clock_goes_on_and_answers_are_timed()
    {
        var now = 5.0;
        // The lambda captures the variable, so each assignment to now moves the clock.
        Clock.Source = () => now;
        GlobalVar.cur_tick = 1_000_000;
        // Before any answer has been timed, the time is 0.5.
        Assert.That(GlobalVar.getSocketTime(), Is.EqualTo(0.5f));
        GlobalVar.setSendTime();
        now = 7.9;
        Assert.That(GlobalVar.cur_tick, Is.EqualTo(1_000_002));
        GlobalVar.setReciveTime();
        now = 9;
        // This answer has no request of its own, so the 2.9 seconds from 5.0 to 7.9 must stand.
        GlobalVar.setReciveTime();
        Assert.That(GlobalVar.getSocketTime(), Is.EqualTo(2.9f).Within(1e-5));
        Assert.That(GlobalVar.serverTime.ToUniversalTime(), Is.EqualTo(DateTime.UnixEpoch.AddSeconds(1_000_004)));
    }
}
