/*
 * Follows log lines to the places where they end up: output_log.txt and the files put aside for
 * it, the HTTP upload of errors, the error window's list, and the reports of start points.
 * LogService sits behind the engine's HTTP client, notes the path and query of each request in
 * Told and replies with the status in Answer, so a test can play a failing server. Tests that
 * upload call Frames afterwards, because requests and answers need other threads and some frames
 * before Told can be counted.
 */
using System.Collections.Concurrent;
using System.Net;
using Engine;

namespace Client.Tests;

/// <summary>Where the log ends up: file, web interface, error window.</summary>
[Fresh]
public class LogTests
{
    private readonly UserFolder _folder = new();
    private readonly LogService _service = new();

    private sealed class LogService : HttpMessageHandler
    {
        /// <summary>
        /// Requests may be sent from another thread than the one that counts them, hence a
        /// concurrent queue.
        /// </summary>
        public ConcurrentQueue<string> Told { get; } = [];

        public HttpStatusCode Answer { get; set; } = HttpStatusCode.OK;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Told.Enqueue(request.RequestUri!.PathAndQuery);
            return Task.FromResult(new HttpResponseMessage(Answer));
        }
    }

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Engine.WebRequest.Client = new HttpClient(_service);
        new SceneObject("camRoot");
        DB.getInstance();
    }

    [TearDown]
    public void End() => _folder.Dispose();

    private static string[] Files => [.. Directory.GetFiles(Folders.Persistent, "output_log*").Order()];

    private static string File0 => Path.Combine(Folders.Persistent, "output_log.txt");

    /// <summary>Answers come from other threads, and are heard in the frame after.</summary>
    private static void Frames()
    {
        // Ends only after three frames in a row with no other thread busy; a busy one sets the
        // count back to 0. One idle frame would not do, since an answer is heard a frame after its
        // thread is done.
        for (var quiet = 0; quiet < 3; quiet = OtherThreads.AreBusy ? 0 : quiet + 1)
            Loop.Frame();
    }

    [Test]
    public void The_file_holds_errors_always_and_the_rest_on_demand()
    {
        DB.IsActive = false;
        Log.Warning("quiet");
        DB.LogWarning("unheard", 0);
        Log.Exception(new IOException("full"), "disk");
        DB.IsActive = true;
        DB.Log("said", 0);
        var text = File.ReadAllText(File0);
        // The UTF-8 mark is checked on the bytes, because ReadAllText strips it and the text then
        // starts with the creation time.
        Assert.That(File.ReadAllBytes(File0)[..3], Is.EqualTo(new byte[] { 0xEF, 0xBB, 0xBF }));
        Assert.That(text, Does.StartWith("Create Time =============== ").And.Contain("\nException disk: IOException: full:").And.Contain(" -> Log: said\n"));
        Assert.That(text, Does.Not.Contain("quiet").And.Not.Contain("unheard"));
    }

    /// <summary>As scripts make them that cut a Chinese name by bytes.</summary>
    [Test]
    public void Half_a_letter_keeps_no_later_line_out()
    {
        // A lone low surrogate has no UTF-8 form, so it has to be written as U+FFFD instead of
        // failing the write and those after it.
        Log.Info("half \uDCE5");
        Log.Info("next");
        Assert.That(File.ReadAllText(File0), Does.EndWith("\nLog half \uFFFD:\nLog next:"));
    }

    [Test]
    public void A_full_file_is_put_aside_and_no_line_is_lost()
    {
        for (var i = 0; i < 3; i++)
        {
            Directory.CreateDirectory(Folders.Persistent);
            // SetLength makes a file of 10 MiB without writing it out. Each of the three rounds
            // fills the current file again, so three files are put aside and one is in use, four
            // in all.
            using (var file = File.OpenWrite(File0))
                file.SetLength(10 * 1024 * 1024);
            Log.Info($"line {i}");
            Assert.That(File.ReadAllText(File0), Does.StartWith("Create Time").And.EndWith($"\nLog line {i}:"));
        }
        Assert.That(Files, Has.Length.EqualTo(4));
    }

    [Test]
    public void A_file_that_another_program_holds_gets_its_lines_later()
    {
        Log.Info("before");
        // With FileShare.None the log can't open its file. Both lines must wait in memory and come
        // out, in order, before the next line that can be written.
        using (File.Open(File0, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Log.Info("meanwhile");
            Log.Error("oh");
        }
        Log.Info("after");
        Assert.That(File.ReadAllText(File0), Does.Match("(?s)\nLog before:\nLog meanwhile:\nError oh:.*\nLog after:$"));
    }

    [Test]
    public void An_error_is_uploaded_until_it_is_heard_and_then_no_more()
    {
        var now = 0.0;
        Clock.Source = () => now;
        Settings.Current.UseWebInterface("web");
        var told = new List<int>();
        (string Message, HttpStatusCode Answer, double Pause)[] errors =
        [
            ("first & last", HttpStatusCode.BadGateway, 2), ("first & last", HttpStatusCode.OK, 2), ("first & last", HttpStatusCode.OK, 2),
            ("access is denied", HttpStatusCode.OK, 2), ("second", HttpStatusCode.OK, 0.5), ("too soon", HttpStatusCode.OK, 2), ("third", HttpStatusCode.OK, 2),
            (new string('错', 3000), HttpStatusCode.OK, 2),
        ];
        // Uploading is still off here, so this error must not show up in the counts below.
        Log.Error("off");
        DB.IsActiveHttp = true;
        foreach (var (message, answer, pause) in errors)
        {
            _service.Answer = answer;
            DB.LogError("only printed", 0);
            Log.Error(message);
            Frames();
            told.Add(_service.Told.Count);
            now += pause;
        }
        // Requests so far, after each error: the refused one is sent again (1, 2), then not once
        // more (2). "access is denied" is left out (2), "second" goes (3), "too soon" comes only
        // half a second later and is dropped (3), and the last two go (4, 5).
        Assert.That(told, Is.EqualTo(new[] { 1, 2, 2, 2, 3, 3, 4, 5 }));
        // Each of the 3000 characters takes three UTF-8 bytes, nine characters once escaped, so
        // 27000 in all: the message has to be cut.
        Assert.That(_service.Told.Max(static address => address.Length), Is.LessThan(8000), "web servers refuse longer ones");
        Assert.That(_service.Told.First(), Does.StartWith("/velk/logClient/?error_info=first%20%26%20last%3A").And.Contain("&platform=5&package_type=1&channel=dev&").And.EndWith("&mini_ver=0&plat="));
    }

    [Test]
    public void The_error_window_keeps_the_last_errors_and_no_noise()
    {
        new SceneObject("errors").Add<OutLog>();
        Loop.Frame();
        for (var i = 0; i < 25; i++)
            Log.Error($"error {i}.");
        Log.Error("Desired shader compiler platform 9 is missing");
        // Of errors 0 to 24 the last 21 stay, so the list starts at 4. The shader line is not
        // among them.
        Assert.That((OutLog.Lines.Count, OutLog.Lines[0][..8], OutLog.Lines[^1][..9]), Is.EqualTo((21, "error 4.", "error 24.")));
        OutLog.isNotPrintAndRecord = true;
        Log.Error("unseen");
        Assert.That(OutLog.Lines[^1], Does.StartWith("error 24."));
        for (var i = 0; i < 101; i++)
            LogManager.getInstance().showLog($"crumb {i}");
        // 101 crumbs for 100 places: crumb 0 has gone.
        Assert.That((LogManager.getInstance().list.Count, LogManager.getInstance().list[0][..13]), Is.EqualTo((100, "crumb 1 Time:")));
    }

    [Test]
    public void A_point_of_the_start_is_sent_until_it_arrives()
    {
        Settings.Current.UseWebInterface("web");
        GameData.getInstance().Save(GameData.key_platformMacro, 13);
        void Send(HttpStatusCode answer, int expected)
        {
            _service.Answer = answer;
            // Sent twice at once, yet only one request may result. The expected number is the
            // running total: 1 refused, 2 accepted, and still 2 as the point has arrived.
            CSendPoint.SendPointData(30);
            CSendPoint.SendPointData(30);
            Frames();
            Assert.That(_service.Told, Has.Count.EqualTo(expected));
        }
        Send(HttpStatusCode.BadGateway, 1);
        Send(HttpStatusCode.OK, 2);
        Send(HttpStatusCode.OK, 2);
        Assert.That(_service.Told.Last(), Does.StartWith("/velk/logClient/step?device_id=").And.Contain("&chid=dev&step=30&tid="));
        // The device id belongs in the address but must stay out of the log file.
        Assert.That(File.ReadAllText(File0), Does.Not.Contain(Device.UniqueId));
    }
}
