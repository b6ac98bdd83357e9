/*
 * Drives the LoadManager singleton without a network or real time: FakeWeb answers the requests,
 * and _now is the clock that the loader reads. Load asks for a file and notes each answer in
 * _heard; Step runs one frame and then moves the clock. Answers arrive on other threads, so tests
 * wait with Until, which repeats steps, and jump ahead by adding to _now. A path without an entry
 * in FakeWeb stays unanswered, which is how a silent server is played.
 */
using System.IO.Pipelines;
using Engine;

namespace Client.Tests;

/// <summary>The loader on a web and a clock of our own.</summary>
[Fresh]
public class LoadManagerTests
{
    private readonly FakeWeb _web = new();
    /// <summary>
    /// One entry for each callback: the name, "failed" if it failed, and who asked, as in "a failed
    /// x".
    /// </summary>
    private readonly List<string> _heard = [];
    private readonly List<string> _log = [];
    private double _now;

    private static LoadManager Loader => LoadManager.getInstance();

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Log.Subscribe((message, _, kind) => _log.Add($"{kind}: {message}"));
        Clock.Source = () => _now;
        // Has to be in place before the first Load, or the request would leave for a real server.
        WebRequest.Client = new HttpClient(_web);
    }

    private static string Url(string name) => "http://web/" + name;

    private void Load(string name, string who = "", int type = LoadFileType.TXT, int priority = 1, float keepTime = 25, int errMaxNum = 3) => Loader.Load(
        type, Url(name), (request, param) => _heard.Add($"{request.url[11..]} {param}".Trim()), who, priority,
        (request, param) => _heard.Add($"{request.url[11..]} failed {param}".Trim()), null, keepTime, true, 0, errMaxNum);

    /// <summary>
    /// The clock moves last, so time added by a test is seen by the very next frame.
    /// </summary>
    private void Step()
    {
        Loop.Frame();
        Loader.OnFrame();
        _now += 0.02;
    }

    /// <summary>Steps until the condition holds; answers come from other threads, which get some real time.</summary>
    private void Until(Func<bool> condition)
    {
        // Each round also moves the clock by 0.02, so a long wait brings time limits nearer; 2000
        // rounds are 40 seconds of it.
        for (var i = 0; !condition(); i++)
        {
            Assert.That(i, Is.LessThan(2000), $"heard {string.Join(", ", _heard)}; asked {string.Join(", ", _web.Asked)}");
            Step();
            Thread.Sleep(1);
        }
    }

    [Test]
    public void Two_callers_share_one_download_and_its_owners_are_counted()
    {
        _web.Say("/a", "text");
        Load("a", "first");
        Load("a", "second");
        Until(() => _heard.Count == 2);
        Assert.That(_heard, Is.EqualTo(new[] { "a first", "a second" }));

        Load("a", "third");
        Assert.That(_heard, Has.Count.EqualTo(2), "a cached file is told in the next step");
        Step();
        Assert.That(_heard[2], Is.EqualTo("a third"));
        Assert.That(_web.Asked, Is.EqualTo(new[] { "/a" }));

        var resource = Loader.getResource(Url("a"), "one")!;
        Loader.getResource(Url("a"), "two");
        // Two names hold the file now. After the first gives it back, even 1000 seconds must not
        // remove it, though its keep time is 25.
        Loader.returnResource(resource, "one", true);
        _now += 1000;
        Step();
        Assert.That(Loader.hasResource(Url("a")), "somebody holds it");
        // The keep time starts when the last holder returns the file and not when it was loaded:
        // the 1000 seconds before do not count, but the 26 below do.
        Loader.returnResource(resource, "two", false);
        Loader.disposeAsset(false, null, false);
        Assert.That(Loader.hasResource(Url("a")), "it stays for its keep time");
        _now += 26;
        Loader.disposeAsset(false, null, false);
        Assert.That(Loader.hasResource(Url("a")), Is.False);
    }

    [Test]
    public void The_important_ones_start_first_and_few_of_a_kind_run_at_once()
    {
        // The first fills the place for models; the others wait in order of priority, old ones before new ones.
        Load("model0", type: LoadFileType.ZEMI3D);
        Load("model1", type: LoadFileType.ZEMI3D, priority: 1);
        Load("model2", type: LoadFileType.ZEMI3D, priority: 5);
        Load("model3", type: LoadFileType.ZEMI3D, priority: 5);
        for (var i = 0; i < 6; i++)
            Load($"text{i}");
        // Nothing is answered, so whatever starts keeps its place: one model and five texts, while
        // text5 waits. The extra step gives a seventh request the chance to show.
        Until(() => _web.Asked.Length == 6);
        Step();
        Assert.That(_web.Asked, Is.EquivalentTo(new[] { "/model0", "/text0", "/text1", "/text2", "/text3", "/text4" }));

        // Removing a running load frees its place. The next is model2, the older of the two with
        // priority 5, then model3; model1 with priority 1 still waits.
        Loader.RemoveResourceNowAll(Url("model0"), true);
        Until(() => _web.Asked.Length == 7);
        Loader.RemoveResourceNowAll(Url("model2"), true);
        Until(() => _web.Asked.Length == 8);
        Assert.That(_web.Asked[6..], Is.EqualTo(new[] { "/model2", "/model3" }));
    }

    [Test]
    public void A_silent_server_is_asked_four_times_and_then_the_callers_hear_of_it_once()
    {
        Load("a", "x");
        Load("a", "y");
        for (var i = 0; i < 4; i++)
        {
            Step();
            Assert.That(_heard, Is.Empty);
            // Each round goes just past the time limit, so the next step gives up the running
            // attempt. Three attempts end in a warning and the fourth in an error.
            _now += LoadRequest.TIME_OUT + 1;
        }
        // Two steps, so that a second report to the same callers would be noticed. Failures are
        // told to the last caller first, unlike successes.
        Step();
        Step();
        Assert.That(_heard, Is.EqualTo(new[] { "a failed y", "a failed x" }));
        Assert.That(_log.Select(static line => line.Split(':')[0]), Is.EqualTo(new[] { "Warning", "Warning", "Warning", "Error" }));
    }

    [Test]
    public void A_slow_line_brings_a_large_file_at_last()
    {
        const string Text = "large";
        var line = new Pipe();
        // The length is announced in advance, so that progress can be told as a part of the whole
        // while the bytes trickle in.
        _web.Answers["/a"] = () => new HttpResponseMessage { Content = new StreamContent(line.Reader.AsStream()) { Headers = { ContentLength = Text.Length } } };
        var here = 0f;
        Loader.Load(LoadFileType.TXT, Url("a"), null, null, 1, null, (_, progress, _) => here = progress, 0, true, 0, 3);
        Load("a");
        for (var i = 1; i <= Text.Length; i++)
        {
            line.Writer.WriteAsync(new[] { (byte)Text[i - 1] }).AsTask().Wait();
            Until(() => here >= (float)i / Text.Length);
            // Each pause stays 5 seconds below the limit, but there are five of them. The limit
            // therefore has to run from the last byte and not from the start, or the file would be
            // asked for again.
            _now += LoadRequest.TIME_OUT - 5;
        }
        line.Writer.Complete();
        Until(() => _heard.Count == 1);
        Assert.That((_heard[0], string.Join(' ', _web.Asked)), Is.EqualTo(("a", "/a")));
    }

    [Test]
    public void A_caller_that_fails_keeps_nobody_waiting()
    {
        _web.Say("/a", "text").Say("/b", "text");
        // This caller comes first and throws; the second caller of the same file and the other
        // file must still get their answers.
        Loader.Load(LoadFileType.TXT, Url("a"), static (_, _) => throw new InvalidOperationException("me"), null, 1, null, null, 0, true, 0, 3);
        Load("a", "next");
        Load("b");
        Until(() => _heard.Count == 2);
        Assert.That(_heard, Is.EquivalentTo(new[] { "a next", "b" }));
    }

    [Test]
    public void A_file_that_failed_too_often_is_refused_until_the_errors_are_forgotten()
    {
        _web.Refuse("/a");
        for (var i = 1; i <= 4; i++)
        {
            Load("a");
            Until(() => _heard.Count == i);
        }
        Assert.That(_heard, Has.All.EqualTo("a failed"));
        // Each refusal counts as an error and is not tried again by itself. After three, the
        // fourth load fails without asking the web.
        Assert.That(_web.Asked, Has.Length.EqualTo(3));
        _web.Say("/a", "text");
        Loader.clearError();
        Load("a");
        Until(() => _heard.Count == 5);
        Assert.That(_heard[4], Is.EqualTo("a"));
    }

    [TestCase(LoadFileType.ZEMI3D)]
    [TestCase(LoadFileType.FONT)]
    [TestCase(LoadFileType.IMG)]
    [TestCase(LoadFileType.LUA)]
    [TestCase(LoadFileType.CONFIG_FILE)]
    [TestCase(LoadFileType.ZIP)]
    public void A_damaged_file_is_a_failed_load_and_the_next_one_comes(int type)
    {
        // The same body serves all types. It begins like an archive, so that ZIP gets past a look
        // at the start, and then goes on as plain text.
        _web.Say("/bad", "PK\u0003\u0004 this is nothing").Say("/good", "text");
        Load("bad", type: type);
        Load("good");
        Until(() => _heard.Count == 2);
        Assert.That(_heard, Is.EquivalentTo(new[] { "bad failed", "good" }));
        Assert.That(Loader.hasResource(Url("bad")), Is.False);
    }

    [Test]
    public void Who_takes_back_his_wish_hears_nothing()
    {
        _web.Say("/a", "text");
        // Kept in a variable because removeLoad finds the wish by its delegate.
        DownCompleteDelegate gone = (_, _) => _heard.Add("gone");
        Loader.Load(LoadFileType.TXT, Url("a"), gone, null, 1, null, null, 25, true, 0, 3);
        Loader.removeLoad(Url("a"), gone);
        // The download goes on without its caller and ends in the cache. The step after it is when
        // a caller who was not removed would be told.
        Until(() => Loader.hasResource(Url("a")));
        Step();
        Assert.That(_heard, Is.Empty);
    }
}
