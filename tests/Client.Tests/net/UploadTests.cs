/*
 * Sends posts through the upload manager into a handler that replaces the network, then compares
 * what was posted with what the callbacks heard. Begin puts the handler, a clock of the test's own
 * and a Lua state in place; Until then drives frames and timers by hand, and time passes only
 * there or where a test moves it.
 */
using System.Net;
using Engine;

namespace Client.Tests;

/// <summary>Posts to the web interface, and what their callers hear.</summary>
[Fresh]
public class UploadTests
{
    private readonly UserFolder _folder = new();
    private readonly List<string> _posts = [];
    private readonly List<string> _heard = [];
    private double _now;

    /// <summary>Keeps what is posted; answers all but "/silent".</summary>
    private sealed class Post(List<string> posts) : HttpMessageHandler
    {
        /// <summary>
        /// The body is kept before the address is looked at, so a post that gets no answer is
        /// recorded too. "/silent" ends only by cancellation, which leaves its caller to the
        /// timeout.
        /// </summary>
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            var text = await request.Content!.ReadAsStringAsync(cancel);
            // Requests can be handled on several threads at once, and a List doesn't bear that
            // unguarded.
            lock (posts)
                posts.Add(text);
            if (request.RequestUri!.AbsolutePath == "/silent")
                await Task.Delay(Timeout.Infinite, cancel);
            return new HttpResponseMessage { Content = new StringContent("thanks") };
        }
    }

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        Engine.WebRequest.Client = new HttpClient(new Post(_posts));
        new SceneObject("Main Camera").Add<Camera>();
        LuaManager.getInstance().buildLua();
        LuaManager.getInstance().lua!.Run("heard = {} function c_getServerDataFlag() return 'S1' end");
    }

    [TearDown]
    public void End()
    {
        LuaManager.getInstance().dispose();
        _folder.Dispose();
    }

    /// <summary>
    /// The clock stands still while other threads are busy, so slow work doesn't use up a timeout:
    /// 15 seconds take 300 idle rounds of 0.05.
    /// </summary>
    private void Until(Func<bool> condition)
    {
        for (var i = 0; !condition(); i++)
        {
            Assert.That(i, Is.LessThan(5000), string.Join('\n', _heard));
            Loop.Frame();
            FrameTimerManager.getInstance().frameHandle();
            _now += OtherThreads.AreBusy ? 0 : 0.05;
            Thread.Sleep(1);
        }
    }

    [Test]
    public void A_post_is_encrypted_and_answered_once_even_when_the_caller_fails()
    {
        UploadManager.getInstance().uploadPhpPostC(
            "http://web/a", "a=1&b=2",
            (text, param) =>
            {
                _heard.Add($"{text} {param}");
                // A failure inside the callback must not count as a failed upload, or the caller
                // would hear a second answer.
                throw new InvalidOperationException();
            },
            null, null, "x", 15);
        UploadManager.getInstance().uploadPhpPostC("http://web/silent", "a=1", null, (text, _) => _heard.Add(text!), null, null, 15);
        Until(() => _heard.Count == 2);
        _now += 100;
        Until(() => _now > 110);
        Assert.That(_heard, Is.EqualTo(new[] { "thanks x", "upload time out" }));
        // The two posts can arrive in either order, so the right one is found by the b in its
        // decrypted text. The form fields have become JSON by then.
        var token = WebUtility.UrlDecode(_posts.Single(static post => AESClass.getDecryptPhpContent(WebUtility.UrlDecode(post["tokenstr=".Length..])).Contains('b'))["tokenstr=".Length..]);
        Assert.That(AESClass.getDecryptPhpContent(token), Is.EqualTo("""{"a":"1","b":"2"}"""));
    }

    [Test]
    public void A_picture_travels_with_the_players_identity_and_a_missing_one_not_at_all()
    {
        (PlayerData.getInstance().data.roleId, SceneData.channel) = (7654321, "test");
        var file = _folder.Beside("me.png");
        File.WriteAllText(file, "picture");
        LuaManager.getInstance().lua!.Run($$"""
            local function done(self, text) heard[#heard + 1] = text end
            UploadManager.getInstance():uploadFile("http://web/up", "{{file}}.not", "me.png", {}, done, done, 15)
            UploadManager.getInstance():uploadFile("http://web/up", "{{file}}", "me.png", {}, done, done, 15)
            """);
        // Lua numbers arrive as doubles, hence 2.0.
        Until(() => LuaManager.getInstance().lua!.Run("return #heard") is [2.0]);
        Assert.That(LuaManager.getInstance().lua!.Run("return table.unpack(heard)"), Is.EqualTo(new[] { "no file", "thanks" }));
        foreach (var part in new[] { "filename=\"me.png\"", "picture", "S1", "7654321" })
            Assert.That(_posts.Single(), Does.Contain(part));
    }
}
