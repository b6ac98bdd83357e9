/*
 * Tests the bridge between the client and the platform's service in both directions. Outgoing
 * calls land in ServiceOfOurs, set as AndroidUtil.currentActivity, which writes them to Calls as
 * text; answers come in through Hear, which sends OnMessage to the scene object SDKInterface.
 * Start writes the package's config and runs SDKPlatform.Init, and tests that use Hear call it
 * first. Raised events are gathered in _heard and log lines in _log, and most checks compare those
 * lists. Some tests put a DesktopHost, or nothing, in the place of the service.
 */
using System.Net;
using Engine;

namespace Client.Tests;

/// <summary>The bridge to the platform's service, with a service of our own behind it.</summary>
[Fresh]
public class SdkTests
{
    /// <summary>
    /// One recognisable text for token, account and device numbers, so that a single search of the
    /// log finds it wherever it slips through.
    /// </summary>
    private const string Secret = "s3cret";

    private readonly UserFolder _folder = new();
    private readonly ServiceOfOurs _service = new();
    private readonly List<string> _log = [];
    private readonly List<string> _heard = [];

    private sealed class ServiceOfOurs : IHostActivity, IAlarmReceiver
    {
        public List<string> Calls { get; } = [];

        public string? Call(string method, params string[] arguments)
        {
            // Noted before the throw below, so a call that fails is listed as well.
            Calls.Add($"{method}({string.Join(',', arguments)})");
            // "Broken", and Pay with an empty first argument, fail as methods that the platform
            // lacks. Other calls return null, which means no answer.
            return method == "Broken" || (method == "Pay" && arguments[0].Length == 0) ? throw new MissingMethodException(method) : null;
        }

        public IAlarmReceiver CreateAlarmReceiver() => this;

        public void Register(int id, string name, string title, string content, int delaySeconds, bool repeat) =>
            Calls.Add($"remind {id} {name} {title} {content} {(delaySeconds + 30) / 60} {repeat}");

        public void Unregister(int id) => Calls.Add($"forget {id}");
    }

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        // The stack is kept too, so the search for secrets covers it.
        Log.Subscribe((message, stack, kind) => _log.Add($"{kind} {message} {stack}"));
        Folders.Package = Path.GetDirectoryName(_folder.Beside("package/x"))!;
        AndroidUtil.currentActivity = _service;
        GameData.getInstance().Save(GameData.key_internal_channel_id, "");
        foreach (var name in new[] { "EVT", "LOGIN_BACK_SEVER_SELECTED", "SELECT_FILE", "SDK_LOGIN_OUT", "CONNECTION_TIPS" })
            MsgUtil.addEventListener(name, argument => _heard.Add($"{name} {argument}".Trim()));
    }

    [TearDown]
    public void End() => _folder.Dispose();

    private void Start(string config)
    {
        Directory.CreateDirectory(Folders.Package);
        File.WriteAllText(GlobalPath.PATH_SDK_CONFIG_ROOT, config);
        SDKPlatform.Init();
    }

    private static void Hear(string text) => Scenes.FindObject("SDKInterface")!.Send("OnMessage", text);

    /// <summary>
    /// The words after the first are platform, channel, channel id, version and the effect flag.
    /// Fewer than five leave only the id: "x 5 ch 1001" gives platform 0 and no channel. Ids are
    /// read as numbers, so 007 becomes 7 and "none" 0. The flag accepts any case and a line break
    /// after it, but not "yes". In these rows the last value is True exactly where the platform is
    /// not 0.
    /// </summary>
    [TestCase("x 5 nosdk_a 1001 2", ExpectedResult = "5 nosdk_a 1001 1001 2 False True")]
    [TestCase("x 5 ch 1001", ExpectedResult = "0  1001 1001  False False")]
    [TestCase("x 5 ch 007 v TRUE\n", ExpectedResult = "5 ch 7 7 v True True")]
    [TestCase("x 5 ch 007 v yes", ExpectedResult = "5 ch 7 7 v False True")]
    [TestCase("x a ch none v true more", ExpectedResult = "0 ch 0 0 v True False")]
    [TestCase("x 5 ch", ExpectedResult = "0  0 0  False False")]
    [TestCase("", ExpectedResult = "0  0   False False")]
    public string The_package_names_its_channel(string config)
    {
        SceneData.channel = "";
        Start(config);
        // A second Init must not reach the service again: one "Init()" is expected.
        SDKPlatform.Init();
        Assert.That(_service.Calls, Is.EqualTo(new[] { "Init()" }));
        return $"{SDKPlatform.CUR_PLATFORM} {ServerConfig.channel} {ServerConfig.market} {SDKPlatform.ChannelID} {SDKInterface.sdkConfigVersion} {SDKInterface.IsDontNeedEffect} {SDKInterface.IsNeedSDKBackShowLogin}";
    }

    /// <summary>
    /// Two forms of answer: name~argument raises the event of that name, with anything after a
    /// second ~ dropped, and number;payload is handled by its number. The semicolon decides first,
    /// so "7;a~b.png" keeps its ~ and so does a login token. Malformed logins, such as a list or an
    /// open brace, raise nothing and must not throw.
    /// </summary>
    [TestCase("EVT~a~b", ExpectedResult = "EVT a")]
    [TestCase("EVT~", ExpectedResult = "EVT")]
    [TestCase("7;a~b.png", ExpectedResult = "SELECT_FILE a~b.png")]
    [TestCase("5;x", ExpectedResult = "")]
    [TestCase("9;x", ExpectedResult = "")]
    [TestCase("2;a;b", ExpectedResult = "")]
    [TestCase("2;[1]", ExpectedResult = "")]
    [TestCase("2;{", ExpectedResult = "")]
    [TestCase("", ExpectedResult = "")]
    [TestCase("""2;{"token":"a~b","pid":"12","gid":7}""", ExpectedResult = "LOGIN_BACK_SEVER_SELECTED")]
    public string Answers_raise_events(string answer)
    {
        Start("x 0 nosdk 1 1");
        Hear(answer);
        return string.Join(", ", _heard);
    }

    [Test]
    public void A_login_overwrites_what_it_holds_and_no_more()
    {
        Start("x 1 ch 1 1");
        var player = PlayerData.getInstance();
        (player.appid, player.pid, player.token) = ("kept", 3, "old");
        Hear("""2;{"pid":"abc","gid":7,"token":"t~1"}""");
        Assert.That((player.appid, player.pid, player.gid, player.token), Is.EqualTo(("kept", 0, 7, "t~1")));
        // A change of account is not carried out at once. It is stored as "2;new", in the form of
        // a login answer that can be handled later, and userID is emptied.
        Hear("6;new");
        Assert.That((ServerConfig.userID, ServerConfig.switchingUserInfo), Is.EqualTo(("", "2;new")));
    }

    [Test]
    public void The_device_is_reported_once_with_the_first_whole_record()
    {
        Start("x 1 ch 1 1");
        // Three fields are too few and leave the device unknown. The record of six is taken, and
        // the one of PhoneB after it changes nothing.
        Hear("3;PhoneA~10~00:11");
        Assert.That(SDKInfo.isInitPhoneInfo, Is.False);
        Hear("3;PhoneA~10~00:11~512~860000~dev7");
        Hear("3;PhoneB~11~00:22~256");
        Assert.That((SDKInfo.isInitPhoneInfo, SDKInfo.PhoneModel, SDKInfo.AvailMemory, ServerConfig.IMEI, ServerConfig.custom_device), Is.EqualTo((true, "PhoneA", 512, "860000", "dev7")));
    }

    private sealed class WebInterface(HttpStatusCode answer) : HttpMessageHandler
    {
        /// <summary>
        /// The body "heard" turns up in the line expected for a good answer.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(new HttpResponseMessage(answer) { Content = new StringContent("heard") });
    }

    [TestCase(HttpStatusCode.OK, "Log Home key message notice php ok : heard")]
    [TestCase(HttpStatusCode.BadGateway, "Error Home key message notice php error :The server answered 502 Bad Gateway.")]
    public void Leaving_by_the_home_key_is_reported(HttpStatusCode answer, string line)
    {
        Engine.WebRequest.Client = new HttpClient(new WebInterface(answer));
        Start("x 1 ch 1 1");
        SceneData.serverURL = "http://web/connector/client";
        Hear("8;");
        // The answer comes from another thread at no fixed time, so frames and upload checks run
        // up to 1000 times, a millisecond apart, and stop once the line is logged.
        for (var i = 0; i < 1000 && !_log.Exists(told => told.StartsWith(line, StringComparison.Ordinal)); i++, Thread.Sleep(1))
        {
            Loop.Frame();
            UploadManager.getInstance().onCheckUpload(0);
        }
        Assert.That(_log, Has.Some.StartsWith(line));
    }

    [Test]
    public void No_secret_reaches_the_log()
    {
        Start("x 1 ch 1 1");
        GameData.getInstance().Save(GameData.key_language, 2);
        ServerConfig.sign = ServerConfig.userID = Secret;
        // Each kind of answer that can carry a secret, both well formed and broken, since a
        // complaint about a bad answer could quote it.
        Hear($$"""2;{"pid":1,"token":"{{Secret}}"}""");
        Hear($"2;{Secret}");
        Hear($"3;Phone~10~{Secret}~512~{Secret}~{Secret}");
        Hear($"3;Phone~10~{Secret}");
        Hear($"6;{Secret}");
        // Set again because the change of account just above has emptied it, and Pay is to send
        // it.
        ServerConfig.userID = Secret;
        SDKInterface.Instance!.Pay(1, 6.5f, 0, 2, 3, 4, 5, "gems", "store.1");
        // The service must still get the secret: it is to be kept from the log, not from the
        // payment.
        Assert.That(_service.Calls[^1], Does.StartWith($$"""Pay({"customInfo":"{{Secret}}|1","payType":3,"googleId":"store.1","goodsName":"gems","waresid":2,"orderId":"1""").And.EndWith(""":6,"dollar":""})"""));
        foreach (var method in new[] { "Pay", "AddMethod", "loginInfoCallback", "setClipboard" })
            Assert.That(SDKInterface.CallSDKInterfaceString(method, Secret), Is.Null);
        // Without an activity the calls below fail, which brings the error path, where arguments
        // could be printed, under the same search.
        AndroidUtil.currentActivity = null!;
        SDKInterface.copyToClipboard(Secret);
        SDKLua.AddMethob("event", Secret);
        SDKInterface.AddMethod("event", Secret);
        SDKInterface.loginInfoCallback(Secret);
        SDKInterface.Instance.Pay(Secret);
        // The method name is the second field between commas of the error line. AddMethod comes
        // twice, once by way of SDKLua and once directly.
        Assert.That(string.Concat(_log.Where(static line => line.StartsWith("Error CallSDKInterface error")).Select(static line => line.Split(',')[1] + " ")), Is.EqualTo("setClipboard AddMethod AddMethod loginInfoCallback Pay "), "failures are told");
        Assert.That(_log.Concat(LogManager.getInstance().list).Where(line => line.Contains(Secret)), Is.Empty);
    }

    /// <summary>
    /// A channel containing nosdk in any case, or an empty one, has no service, so the failed call
    /// is not reported there. Elsewhere the line names the method and its argument.
    /// </summary>
    [TestCase("cn01", ExpectedResult = true)]
    [TestCase("NoSdk_cn", ExpectedResult = false)]
    [TestCase("", ExpectedResult = false)]
    public bool A_missing_method_is_told_where_there_is_a_service(string channel)
    {
        SceneData.channel = channel;
        SDKInterface.CallSDKInterface("Broken", "abc");
        return _log.Exists(static line => line.Contains("CallSDKInterface error ,Broken,abc"));
    }

    [Test]
    public void The_service_hears_of_the_role()
    {
        Start("x 1 ch 1 1");
        // The names have blanks on purpose: of "S12 Hero Two" only "Hero" is sent, and "S12
        // Dragon" becomes "S12-Dragon".
        var role = PlayerData.getInstance().data;
        (role.roleId, role.nickname, role.lvl, role.league_name, role.fighting) = (5, "S12 Hero Two", 9, "Owls", 77);
        (ServerConfig.serverName, ServerConfig.serverId, ServerConfig.center_server) = ("S12 Dragon", 12, "c");
        (SDKInterface.CreateRoleTime, SDKInterface.IsCreateRole) = ("1", true);
        SDKInterface.UpdateLevel(9, null);
        SDKInterface.UpdatePlayerInfo(null, null);
        SDKInterface.UpdatePlayerInfo(null, null);
        // Stops before the closing quote of CreateRoleTime; the texts built on it begin with that
        // quote.
        const string Role = """{"roleID":5,"roleName":"Hero","roleLevel":9,"serverID":12,"serverName":"S12-Dragon","balance":0,"vipLevel":0,"factionName":"Owls","CreateRoleTime":"1""";
        const string Player = $$"""{{Role}}","center_server":"c","power":77})""";
        // The first call, Init, is skipped. IsCreateRole adds CreateRole to the first
        // UpdatePlayerInfo only, which is why the second stands alone.
        Assert.That(_service.Calls[1..], Is.EqualTo(new[]
        {
            $$"""UpdateLevel({{Role}}","state":"updateLevel","power":77})""", $"UpdatePlayerInfo({Player}", $"CreateRole({Player}", $"UpdatePlayerInfo({Player}",
        }));
    }

    [Test]
    public void The_back_key_leaves_the_game_and_rests_for_ten_steps()
    {
        var now = 0.0;
        Clock.Source = () => now;
        Start("x 1 ch 1 1");
        Loop.Frame();
        now += 0.02;
        // Escape is pressed at steps 0, 5 and 11. The first leaves, the second falls into the rest
        // of ten steps, the third comes after it: two Exit calls.
        foreach (var steps in new[] { 5, 6, 1 })
        {
            Input.SetKey(Key.Escape, true);
            for (var i = 0; i < steps; i++, now += 0.02)
            {
                Loop.Frame();
                // Released after one frame, so each round is a single press and not a held key.
                Input.SetKey(Key.Escape, false);
            }
        }
        Assert.That(_service.Calls, Is.EqualTo(new[] { "Init()", "Exit()", "Exit()" }));
    }

    [Test]
    public void Reminders_go_to_the_receiver_until_they_are_disposed_of()
    {
        var push = PushManager.Instance;
        // The receiver gets the content twice, as name and as content, with the title between
        // them.
        push.Register(7, "Boss", "It wakes", DateTime.Now.AddMinutes(150), true);
        // Empty content means no reminder, and the time is not complained about. With content, as
        // in the case of 25:00, a bad time throws and nothing is registered.
        push.Register(8, "Boss", "", "no time", false);
        push.Unregister(7);
        Assert.That(() => push.Register(9, "Boss", "It wakes", "25:00", false), Throws.InstanceOf<FormatException>());
        push.Dispose();
        // After Dispose nothing reaches the receiver, so the list ends with "forget 7".
        push.Register(7, "Boss", "It wakes", DateTime.Now, false);
        Assert.That(_service.Calls, Is.EqualTo(new[] { "remind 7 It wakes Boss It wakes 150 True", "forget 7" }));
    }

    [Test]
    public void A_desktop_rings_at_the_time_of_day_and_again_the_next_day()
    {
        var now = 0.0;
        Clock.Source = () => now;
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, toast => _heard.Add(((MsgStruct)((WinParam)toast!).data!).msg));
        AndroidUtil.currentActivity = new DesktopHost();
        PushManager.Instance.Register(1, "Boss", "daily", DateTime.Now.AddSeconds(100), true);
        PushManager.Instance.Register(2, "Boss", "once", DateTime.Now.AddSeconds(200), false);
        // A moment already past today is due at the same time tomorrow, 86,300 seconds from now.
        PushManager.Instance.Register(3, "Boss", "tomorrow", DateTime.Now.AddSeconds(-100), false);
        PushManager.Instance.Register(4, "Boss", "never", DateTime.Now.AddSeconds(200), false);
        PushManager.Instance.Unregister(4);
        // Due are 100 and then 86,500 and 172,900 for daily, 200 for once and 86,300 for tomorrow.
        // Every check lies at least ten seconds from them, as Register reads the real time, which
        // goes on during the test. The bars mark the checks, so a reminder too early, too late or
        // doubled shows.
        foreach (var moment in new[] { 90, 110, 210, 86_000, 86_390, 86_520, 172_940 })
        {
            now = moment;
            FrameTimerManager.getInstance().frameHandle();
            _heard.Add("|");
        }
        Assert.That(string.Join(' ', _heard), Is.EqualTo("| Boss: daily | Boss: once | | Boss: tomorrow | Boss: daily | Boss: daily |"));
    }

    [Test]
    public void The_desktop_answers_in_the_place_of_a_phone()
    {
        AndroidUtil.currentActivity = new DesktopHost();
        Start("x 0 nosdk_pc 1 1 false");
        // The desktop's answer goes through the same reader as a phone's record and has to be
        // whole enough for it.
        SDKInfo.SetPhoneInfo(SDKInterface.getPhoneInfo());
        Assert.That((SDKInfo.isInitPhoneInfo, SDKInfo.PhoneModel), Is.EqualTo((true, Device.Model)));
        SDKInterface.copyToClipboard("text");
        Assert.That(Clipboard.Text, Is.EqualTo("text"));
        SDKInterface.Login("");
        // The login is answered in a later frame, not within the call.
        Loop.Frame();
        Assert.That((string.Join(',', _heard), PlayerData.getInstance().sdkUserId), Is.EqualTo(("LOGIN_BACK_SEVER_SELECTED", Device.UniqueId)));
    }

    /// <summary>What scripts hear on either bus, and the values that they read then.</summary>
    [Test]
    public void Scripts_log_in_change_the_account_log_out_and_pay()
    {
        AndroidUtil.currentActivity = new DesktopHost();
        new SceneObject("Main Camera").Add<Camera>();
        Start("x 1 ch 1 1");
        GameData.getInstance().Save(GameData.key_packgeType, (int)GlobalPath.PACKAGE_TYPE.WIN);
        (Settings.Current.TestLoginPid, Settings.Current.TestLoginToken) = (7, "a~b");
        MsgUtil.addEventListener(EventsDefine.WIN_SHOW_HIDE, toast => _heard.Add($"toast {((MsgStruct)((WinParam)toast!).data!).msg}"));
        _heard.Clear();
        var host = LuaManager.getInstance();
        host.onDecompress("base.lua", """
            heard = {}
            local function hear(name) heard[#heard + 1] = name end
            Lua_MsgUtil = { callFunc = function(name) hear("script " .. name) end }
            function initLua()
                for _, name in ipairs { "LOGIN_BACK_SEVER_SELECTED", "SDK_LOGIN_OUT" } do
                    MsgUtil.addEventListener(name, function() hear(name) end)
                end
            end
            """u8.ToArray());
        host.onLuaMainLoaded("main", null, null);
        string Do(string script)
        {
            // Empties heard before each script and runs one frame after it, as answers come late;
            // the result holds only what this script caused.
            host.lua!.Run($"heard = {{}} {script}");
            Loop.Frame();
            return (string)host.lua.Run("return table.concat(heard, ' ')")[0]!;
        }
        var login = $$"""{"pid":7,"token":"a~b","sdkUserId":"{{Device.UniqueId}}"}""";
        Assert.That(Do("SDKLua.Login('')"), Is.EqualTo("LOGIN_BACK_SEVER_SELECTED"));
        Assert.That((PlayerData.getInstance().pid, PlayerData.getInstance().token, ServerConfig.pefix_ext), Is.EqualTo((7, "a~b", login)));
        Assert.That(Do("SDKLua.ShowCenter()"), Is.Empty);
        // The new account waits in switchingUserInfo as a login answer; passing the stored value
        // to HandleMessage then raises the login event.
        Assert.That(ServerConfig.switchingUserInfo, Is.EqualTo($"2;{login}"));
        Assert.That(Do("SDKLua.HandleMessage(LuaUtil.getValue(105))"), Is.EqualTo("LOGIN_BACK_SEVER_SELECTED"), "the new account");
        // A logout goes out on both buses, a login on one.
        Assert.That(Do("SDKLua.LoginOut()"), Is.EqualTo("SDK_LOGIN_OUT script SDK_LOGIN_OUT"));
        Assert.That(Do("SDKLua.Pay(1, 6, 2, 3, 0, 4, 5, 'gems', 'store.1')"), Is.Empty);
        Assert.That(_heard, Has.Some.StartsWith("toast"));
        host.dispose();
    }

    /// <summary>
    /// The limit lies between 1.98 (2138/1080), which gets no strip, and 2.0 (2160/1080), which
    /// does.
    /// </summary>
    [TestCase(1125, 2436, ExpectedResult = true)]
    [TestCase(1080, 2160, ExpectedResult = true)]
    [TestCase(1080, 2138, ExpectedResult = false)]
    [TestCase(1242, 2208, ExpectedResult = false)]
    public bool Long_screens_of_phones_get_a_strip_for_their_notch(int width, int height)
    {
        App.Platform = AppPlatform.Phone;
        Screen.SetResolution(width, height, true);
        new SceneObject("eye").Add<Camera>().Object.Add<IOSRect>();
        Loop.Frame();
        // Without that camera the comparison is with null and gives false.
        return Scenes.FindObject("IOS Rect Camera")?.Get<Camera>()?.Viewport.Height > 0;
    }

    /// <summary>
    /// Memory, graphics and frequency are weighed together: from 2800 to 2000 the first row falls
    /// to Center, and 2048 of graphics can't lift two low figures. An Intel processor, in any
    /// spelling of case, is Low whatever its figures.
    /// </summary>
    [TestCase("arm", 8192, 1024, 2800, ExpectedResult = "Top")]
    [TestCase("arm", 8192, 1024, 2000, ExpectedResult = "Center")]
    [TestCase("arm", 3072, 512, 2000, ExpectedResult = "Low")]
    [TestCase("arm", 3072, 2048, 1700, ExpectedResult = "Low")]
    [TestCase("an InTel one", 8192, 8192, 4000, ExpectedResult = "Low")]
    public string Two_figures_of_three_make_the_grade(string processor, int memory, int graphics, int frequency) =>
        AndroidUtil.GradeOf(processor, memory, graphics, frequency).ToString();
}
