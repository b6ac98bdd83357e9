/*
 * Plays short stories of requests, arrivals and passing seconds against the one LuaManager, with a
 * false web and a clock that the test moves, and compares the order in which the callbacks are
 * heard. Each arrival runs frames until the manager has stored the module or logged an error, so
 * the next step of a story starts from a settled state. Two further tests check how packs are read
 * and how often a script's bytes can be fetched.
 */
using System.Globalization;
using Builder;
using Engine;

namespace Client.Tests;

/// <summary>Modules of scripts: those who ask are answered in the order of asking, as long as nothing takes too long.</summary>
[Fresh]
public class ModuleTests
{
    private readonly UserFolder _folder = new();
    private readonly FakeWeb _web = new();
    private readonly List<string> _heard = [];
    /// <summary>
    /// Grows while a test runs; Deliver notes its length beforehand to tell new errors from old
    /// ones.
    /// </summary>
    private readonly List<string> _errors = ErrorLog.Collect();
    private double _now;

    private static LuaManager Host => LuaManager.getInstance();

    [SetUp]
    public void Begin()
    {
        // The clock reads the field at each call, so adding to _now moves time at once.
        Clock.Source = () => _now;
        WebRequest.Client = new HttpClient(_web);
    }

    [TearDown]
    public void End() => _folder.Dispose();

    /// <summary>?A asks for module A, +A lets it come, -A lets it fail, !A lets it come damaged; a number lets seconds pass.</summary>
    [TestCase("?A ?B +B +A", ExpectedResult = "A B")]
    [TestCase("?A ?B 1 +B 2 +A", ExpectedResult = "A B", Description = "late, but nobody has looked")]
    [TestCase("?L +L ?A ?B 1 +B 1.5 ?L 0.5 +A", ExpectedResult = "L B L A", Description = "late ones stand aside")]
    [TestCase("?A ?B ?C 3 +C +B +A", ExpectedResult = "C B A")]
    [TestCase("?A ?B 3 +B 15 ?C +C ?A +A", ExpectedResult = "B C A", Description = "much too late: nobody wants it any more")]
    [TestCase("?A ?B +B -A ?A +A", ExpectedResult = "B A")]
    [TestCase("?A ?B +B !A ?A +A", ExpectedResult = "B A")]
    [TestCase("?A -A ?A -A ?A -A ?A ?B +B", ExpectedResult = "B", Description = "refused without a try, which must not hold up the next")]
    public string Modules_are_answered(string story)
    {
        // In "?A ?B +B +A" module B arrives first but is heard second, because A was asked for
        // before it.
        foreach (var part in story.Split(' '))
        {
            // Names here are letters, so +A or -A can't be taken for a signed number. The
            // invariant culture keeps 1.5 readable on any machine.
            if (double.TryParse(part, CultureInfo.InvariantCulture, out var seconds))
                _now += seconds;
            else if (part[0] == '?')
                Host.loadLuaModule(part[1..], (name, _, _) => _heard.Add(name!), "window", null);
            else
                Deliver(part[0], part[1..]);
        }
        return string.Join(' ', _heard);
    }

    private void Deliver(char how, string name)
    {
        var path = $"/data/subpver/a/1/0/5/lua/{name}.lz";
        var errors = _errors.Count;
        if (how == '-')
            _web.Refuse(path);
        else
            _web.Say(path, how == '+' ? Packed(name, "return 1") : [1, 2, 3]);
        // Waits for a module that came well to appear in moduleDic, and otherwise for a new "load
        // lua error". The callback is not awaited, since it may rightly be held back by an earlier
        // request.
        for (var i = 0; how == '+' ? !Host.moduleDic.ContainsKey(name) : !_errors.Skip(errors).Any(static error => error.StartsWith("load lua error")); i++)
        {
            // Turns an endless wait into a failure after 3000 rounds of at least a millisecond
            // each.
            Assert.That(i, Is.LessThan(3000), $"{how}{name} after {string.Join(' ', _heard)}; {string.Join('\n', _errors)}");
            Loop.Frame();
            LoadManager.getInstance().OnFrame();
            Thread.Sleep(1);
        }
        // Otherwise a later request in the same story could still get this answer.
        _web.Answers.Clear();
    }

    private byte[] Packed(string name, string code)
    {
        var file = _folder.Beside(name + ".lua");
        File.WriteAllText(file, code);
        return Pack.Of(file, name);
    }

    [Test]
    public void A_pack_cut_anywhere_or_with_false_lengths_is_an_error()
    {
        using var whole = new MemoryStream();
        using (var to = new BinaryWriter(whole))
        {
            to.Write(2);
            foreach (var name in new[] { "a/x.lua", "b/x.lua" })
            {
                // A pack is a count, then for each entry the name's length, its characters, the
                // content's length and the content. The characters go out as an array, because
                // BinaryWriter would put a length of its own before a string.
                to.Write(name.Length);
                to.Write(name.ToArray());
                to.Write(3);
                to.Write("one"u8);
            }
        }
        // Each entry takes 4 + 7 + 4 + 3 bytes, so with the count the pack has 40. ToArray still
        // works after the writer has closed the stream.
        var pack = whole.ToArray();
        Assert.That(PackReader.Read(pack).Keys, Is.EqualTo(new[] { "a/x.lua", "b/x.lua" }));
        Assert.That(PackReader.Read([0, 0, 0, 0]), Is.Empty);
        // Tries the 40 shorter lengths from 0 to 39, so the cut falls in each field once.
        for (var length = 0; length < pack.Length; length++)
            Assert.That(() => PackReader.Read(pack[..length]), Throws.InstanceOf<IOException>().Or.InstanceOf<InvalidDataException>(), $"{length}");
        foreach (var lie in new[] { -1, int.MaxValue })
        {
            // Offset 4 is the length of the first name, right after the count. One lie is
            // negative, the other far beyond the 40 bytes.
            BitConverter.TryWriteBytes(pack.AsSpan(4), lie);
            Assert.That(() => PackReader.Read(pack), Throws.InstanceOf<InvalidDataException>());
        }
    }

    [Test]
    public void A_script_can_be_read_once_and_the_first_one_always()
    {
        Host.onDecompress("ui/base.lua", [1]);
        Host.onDecompress("ui/bag.lua", [2]);
        // Takes the place of ui/bag.lua, as scripts are kept by bare name without folder or
        // ending: asking for ui/bag gives 3, and then null. The script that was stored first,
        // base, can be read twice.
        Host.onDecompress("other/bag.lua", [3]);
        Assert.That((Host.isExistsLuaBuffer("bag"), Host.isExistsLuaBuffer("bag.lua")), Is.EqualTo((true, false)));
        Assert.That((Host.getLuaBuffer("ui/bag"), Host.getLuaBuffer("ui/bag")), Is.EqualTo((new byte[] { 3 }, (byte[]?)null)));
        Assert.That((Host.getLuaBuffer("base"), Host.getLuaBuffer("base")), Is.EqualTo((new byte[] { 1 }, new byte[] { 1 })));
    }
}
