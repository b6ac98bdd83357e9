/*
 * Plays sounds from a small table through the loader and the mixer and checks which players sound
 * and how loud. Begin writes the packed tables and two clips to the resource folder and waits
 * until the table is loaded; most tests then call AudioManager.init to get the channels. Step
 * moves the clock and drives one frame, Run covers a span of game time, and Until steps until
 * something has happened. Volumes are read from the players in the scene, except in the distance
 * test, which listens to the mixed output.
 */
using System.Globalization;
using System.Numerics;
using Builder;
using Engine;

namespace Client.Tests;

/// <summary>Sounds through the real loader and mixer; the clock is ours, so a minute of music takes no time.</summary>
[Fresh]
public class AudioTests
{
    /// <summary>
    /// player_id is the channel a sound plays on, 0 to 6. Some rows are there to fail: "lost" names
    /// a clip that is not written, "mute" names none, and "never" has a play_rate of 0.
    /// </summary>
    private const string Table = """
        {
          "map1": {"play_rate": 100, "kind": 1, "player_id": 1, "loop": 1, "fileName": "long"},
          "map2": {"play_rate": 100, "kind": 1, "player_id": 1, "loop": 1, "fileName": "long"},
          "login": {"play_rate": 100, "kind": 4, "player_id": 1, "loop": 1, "fileName": "long"},
          "hit": {"play_rate": 100, "kind": 2, "player_id": 3, "fileName": "short"},
          "step": {"play_rate": 100, "kind": 2, "player_id": 3, "fileName": "short", "unique": 1},
          "late": {"play_rate": 100, "kind": 2, "player_id": 3, "fileName": "short", "delay_time": 1.5},
          "lost": {"play_rate": 100, "kind": 2, "player_id": 3, "fileName": "none"},
          "mute": {"play_rate": 100, "kind": 2, "player_id": 3},
          "never": {"play_rate": 0, "kind": 2, "player_id": 3, "fileName": "short"},
          "chat": {"play_rate": 100, "kind": 3, "player_id": 0, "fileName": "long"},
          "river": {"play_rate": 100, "kind": 2, "player_id": 2, "fileName": "long", "maxDistance": 9},
          "charm": {"play_rate": 100, "kind": 2, "player_id": 3, "fileName": "long"},
          "bell": {"play_rate": 100, "kind": 2, "player_id": 4, "fileName": "long"},
          "talk": {"play_rate": 100, "kind": 5, "player_id": 5, "fileName": "long"},
          "other": {"play_rate": 100, "kind": 2, "player_id": 6, "fileName": "long"},
          "well": {"play_rate": 100, "kind": 2, "player_id": 2, "fileName": "short", "px": 2, "py": 3, "minDistance": 1, "maxDistance": 9}
        }
        """;

    private readonly UserFolder _folder = new();
    private double _now;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        Clock.Source = () => _now;
        new SceneObject("Main Camera").Add<Camera>();
        // The first table names the others to load, so both have to be on disk before
        // loadFirstFileList.
        Write("configs/first.lz", Packed("first", """{"sound":{"type":1,"sort":1}}"""));
        Write("configs/sound.lz", Packed("sound", Table));
        Write("audio/short.ab", Clip(1));
        Write("audio/long.ab", Clip(20));
        ConfigManager.getInstance().loadFirstFileList();
        Until(static () => ConfigManager.firstConfigLoaded == 1);
    }

    [TearDown]
    public void End() => _folder.Dispose();

    private static void Write(string name, byte[] bytes)
    {
        var path = $"{UrlManager.sdResPath}/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }

    private byte[] Packed(string name, string text)
    {
        File.WriteAllText(_folder.Beside(name), text);
        return Pack.Of(_folder.Beside(name), name);
    }

    /// <summary>
    /// Each sample is 0.5, so a measured output level is 0.5 times the volume and can be compared
    /// with a plain number.
    /// </summary>
    private static byte[] Clip(int seconds)
    {
        var clip = AudioClip.Create("clip", seconds * 8000, 1, 8000);
        clip.Write(Enumerable.Repeat(0.5f, seconds * 8000).ToArray());
        var bundle = new BundleWriter();
        bundle.Add(clip);
        return bundle.ToBytes();
    }

    /// <summary>
    /// The 0.001 absorbs rounding. Run(0.1) is meant to take five steps of 0.02; if their sum fell
    /// a hair short of 0.1, a sixth would follow.
    /// </summary>
    private void Run(double seconds)
    {
        for (var end = _now + seconds - 0.001; _now < end;)
            Step();
    }

    /// <summary>
    /// The clock moves first, so the loop, the loader and the timers see the same time within a
    /// step.
    /// </summary>
    private void Step()
    {
        _now += 0.02;
        Loop.Frame();
        LoadManager.getInstance().OnFrame();
        FrameTimerManager.getInstance().frameHandle();
    }

    /// <summary>
    /// The sleep gives loading threads real time, but game time runs on as well, 0.02 a round. A
    /// long wait can therefore outlast the one-second clip.
    /// </summary>
    private void Until(Func<bool> condition)
    {
        for (var i = 0; !condition(); i++, Thread.Sleep(1))
        {
            Assert.That(i, Is.LessThan(3000));
            Step();
        }
    }

    private static AudioItem[] Players => [.. Scenes.FindAll<AudioItem>()];

    /// <summary>What sounds now, with its volume.</summary>
    private static string Sounding => string.Join(' ', Players.Where(static player => player.isPlaying)
        .Select(static player => FormattableString.Invariant($"{player.id}:{(player.mute ? 0 : player.audioSource!.Volume):0.###}")));

    /// <summary>
    /// One playing player per id is enough, so with repeated ids this returns when the first of
    /// them sounds. Tests that count players run a little longer afterwards.
    /// </summary>
    private void PlayAll(params string[] ids)
    {
        foreach (var id in ids)
            AudioManager.play(id);
        Until(() => ids.All(static id => Players.Any(player => player.id == id && player.isPlaying)));
    }

    [Test]
    public void The_login_sounds_before_there_are_channels()
    {
        // Without channels this request has to vanish: the only player found below is the one of
        // the login.
        AudioManager.play("map1");
        PlayAll("login");
        var player = Players.Single();
        AudioManager.play("login");
        Step();
        Assert.That((Players.Single(), Sounding), Is.EqualTo((player, "login:0.35")), "it goes on");
        AudioManager.removeLogin();
        Step();
        Assert.That((Players, Scenes.FindAll<AudioSource>()), Is.EqualTo((Array.Empty<AudioItem>(), new List<AudioSource>())));
    }

    [Test]
    public void Effects_share_five_players_and_give_their_clips_back()
    {
        AudioManager.init();
        // Sounds without a file must not use up the five players that the effects need next.
        foreach (var id in Enumerable.Repeat("mute", 5))
            AudioManager.play(id);
        Run(0.1);
        PlayAll("hit", "step");
        // "step" is unique and already sounds, so it must not start twice; "never" and "unknown"
        // must not start at all. The hits ask for more players than there are.
        foreach (var id in new[] { "step", "never", "unknown", "lost", "hit", "hit", "hit" })
            AudioManager.play(id);
        Run(0.2);
        Until(() => Players.Count(static player => player.isPlaying) == 4);
        Assert.That((Players.Length, Players.Count(static player => player.id == "step")), Is.EqualTo((5, 1)));
        // The clips last one second, so they are over by now. The five players stay for reuse and
        // only lose their ids.
        Run(1.2);
        Assert.That((Sounding, Players.Length), Is.EqualTo(("", 5)));
        Until(static () => Players.All(static player => player.id == null));
        var url = UrlManager.GetAudioPath("short");
        Assert.That(LoadManager.getInstance().hasResource(url));
        // A clip still held by a player would survive this clearing, however much time has passed.
        _now += 100;
        LoadManager.getInstance().disposeAsset(false, null, false);
        Assert.That(LoadManager.getInstance().hasResource(url), Is.False, "nobody holds the clip");
    }

    /// <summary>How many of eight sound at once, and how loud one is by the usual settings, and by full ones when it begins again.</summary>
    [TestCase("chat", 0, ExpectedResult = "1 1 1")]
    [TestCase("map1", 1, ExpectedResult = "1 0.35 0.7")]
    [TestCase("river", 2, ExpectedResult = "8 0.35 0.7")]
    [TestCase("charm", 3, ExpectedResult = "5 0.2 0.4")]
    [TestCase("bell", 4, ExpectedResult = "3 0.35 0.7")]
    [TestCase("talk", 5, ExpectedResult = "1 1 1")]
    [TestCase("other", 6, ExpectedResult = "1 0.35 0.7")]
    public string Every_channel_begins_fades_and_stops(string id, int channel)
    {
        static string Loudness() => Players.First(static player => player.isPlaying).audioSource!.Volume.ToString("0.##", CultureInfo.InvariantCulture);
        AudioManager.init();
        PlayAll([.. Enumerable.Repeat(id, 8)]);
        // PlayAll came back at the first of the eight; the others get their chance to start here.
        Run(0.2);
        var told = $"{Players.Count(static player => player.isPlaying)} {Loudness()}";
        // A full fade takes two seconds, so one second leaves 0.5 and 2.2 seconds leave silence.
        // The volume of a player is only this fade factor; the loudness in the result also
        // contains the setting.
        AudioManager.allMusicDownTo(0, channel, true, true);
        Run(1);
        Assert.That(Players.Select(static player => player.volume), Is.All.EqualTo(0.5f).Within(0.06f), "half way");
        Run(1.2);
        Assert.That(Sounding, Is.Empty);

        PlayerData.getInstance().setSettingValue(SettingDefine.MUSIC_VOLUME, 100);
        PlayerData.getInstance().setSettingValue(SettingDefine.SOUND_VOLUME, 100);
        // The fade left the factor at 0. The new sound has to begin at 1 again, or the third
        // number would be 0.
        PlayAll(id);
        told += $" {Loudness()}";
        // No step follows before the check, so a stop without a fade has to work at once.
        AudioManager.stop(channel, id, false);
        Assert.That(Sounding, Is.Empty);
        return told;
    }

    [Test]
    public void Stopping_a_sound_that_still_loads_keeps_it_silent()
    {
        AudioManager.init();
        AudioManager.play("hit");
        // No frame has passed since play, so the stop meets a sound that has no clip yet. The clip
        // that arrives later must not start it.
        AudioManager.stop(AudioDefine.EFFECT_PLAYER, "hit", false);
        // Silence gives nothing to wait for, so a fixed number of rounds lets the loader finish.
        for (var i = 0; i < 50; i++, Thread.Sleep(1))
            Step();
        Assert.That(Sounding, Is.Empty);
        AudioManager.play("late");
        Until(() => LoadManager.getInstance().hasResource(UrlManager.GetAudioPath("short")));
        // The delay is 1.5 seconds: nothing sounds after 1.4, and after 1.7 the one-second clip is
        // still in its middle.
        Run(1.4);
        Assert.That(Sounding, Is.Empty);
        Run(0.3);
        Assert.That(Sounding, Is.EqualTo("late:0.2"));
        AudioManager.play("late");
        // The sound is still in its delay here. Two seconds are more than the 1.5 it waits for, so
        // a forgotten timer would show.
        AudioManager.removeAllSound(false);
        Run(2);
        Assert.That(Players, Is.Empty);
    }

    [Test]
    public void Music_fades_from_where_it_is()
    {
        AudioManager.init();
        PlayAll("map1");
        Assert.That(Sounding, Is.EqualTo("map1:0.35"));
        AudioManager.allMusicDownTo(0, 1, false, true);
        Run(1.02);
        Assert.That(Players[0].volume, Is.EqualTo(0.5f).Within(0.051));
        // The way back starts at about 0.5, not at 0 or 1, and at half a unit per second: 0.52
        // seconds add about 0.25. One more second would overshoot, so the volume has to stop at
        // exactly 1.
        AudioManager.allMusicDownTo(1, 1, false, true);
        Run(0.52);
        Assert.That(Players[0].volume, Is.EqualTo(0.75f).Within(0.051));
        Run(1);
        Assert.That(Players[0].volume, Is.EqualTo(1));
        AudioManager.allMusicDownTo(0, 1, true, true);
        // From 1 the fade needs two seconds, so the music still plays after 1.9 and has stopped
        // after 2.1.
        Run(1.9);
        Assert.That(Players[0].isPlaying);
        Run(0.2);
        Assert.That(Players[0].isPlaying, Is.False);
        // Music that was faded away leaves no silence for the next.
        PlayAll("map1");
        AudioManager.muteAllMusicByFadeOut();
        Run(3);
        PlayAll("map2");
        Assert.That(Sounding, Is.EqualTo("map2:0.35"));
        PlayerData.getInstance().setSettingValue(SettingDefine.MUSIC_VOLUME, 100);
        // Music that already plays takes over a changed setting through this call, without a new
        // start.
        AudioManager.resetMosicVolumn();
        Assert.That(Sounding, Is.EqualTo("map2:0.7"));
        PlayerData.getInstance().setSettingValue(SettingDefine.IS_PLAY_MUSIC, 0);
        AudioManager.resetMosicVolumn();
        // Switched off means muted, not stopped: the player is still listed, with volume 0.
        Assert.That(Sounding, Is.EqualTo("map2:0"));
    }

    [Test]
    public void Everything_is_silent_while_somebody_talks()
    {
        AudioManager.init();
        PlayAll("map1");
        var voice = AudioClip.Create("voice", 8000 * 30, 1, 8000);
        AudioManager.play(voice, 5);
        Run(4);
        // The music returns about eight seconds after a voice begins. Counted from the first voice
        // that would be four seconds from here, so silence after 7.9 proves that the second one
        // set the time anew.
        AudioManager.play(voice, 5);
        // Turning the music up must not break the silence either.
        AudioManager.allMusicDownTo(1, 1, false, false);
        Run(7.9);
        // A voice has no id, so its entry begins with the colon.
        Assert.That(Sounding, Is.EqualTo("map1:0 :1"), "the second voice has its own time");
        Run(0.3);
        Assert.That(Sounding, Is.EqualTo("map1:0.35"));
        // The login follows when the game is left in the middle of a talk.
        AudioManager.play(voice, 5);
        // The silence has to end together with the voice, or the login would start muted.
        AudioManager.removeAllSound(false);
        PlayAll("login");
        Assert.That(Sounding, Is.EqualTo("login:0.35"));
    }

    [Test]
    public void A_sound_of_the_scene_is_heard_near_it_and_goes_with_its_object()
    {
        var loudest = 0f;
        // Keeps the louder side of the last stereo sample of a block. Each block overwrites the
        // one before, so the value follows the camera.
        AudioOutput.Heard = stereo => loudest = Math.Max(stereo[^2], stereo[^1]);
        BuildSceneUtil.buildScene();
        AudioManager.init();
        PlayAll("well");
        var player = Players.Single();
        Assert.That((player.Object.Position.X, player.Object.Position.Z, player.audioSource!.MaxDistance), Is.EqualTo((2f, 3f, 9f)));
        // Loudness falls evenly from distance 1 to 9. At x = 7 the camera is 5 away, which leaves
        // (9 - 5) / (9 - 1), a half; at x = 12 it is 10 away and hears nothing.
        foreach (var (x, loudness) in new[] { (2f, 0.5f * 0.35f), (7, 0.5f * 0.35f / 2), (12, 0) })
        {
            Camera.Main!.Object.Position = new Vector3(x, 0, 3);
            Run(0.1);
            Assert.That(loudest, Is.EqualTo(loudness).Within(0.001f), $"from {x}");
        }
        // A sound of the scene takes its object along when it ends, unlike the effects, whose
        // players stay.
        Run(1.2);
        Assert.That((Players.Length, player.Object.IsDestroyed), Is.EqualTo((0, true)));
        // Nor does one stay that can't be heard.
        PlayerData.getInstance().setSettingValue(SettingDefine.IS_PLAY_SOUND, 0);
        AudioManager.play("well");
        Run(0.1);
        Assert.That(Players, Is.Empty);
    }

    [Test]
    public void A_fight_that_stands_still_is_silent_and_goes_on()
    {
        AudioManager.init();
        GlobalVar.fightPlaySpeed = 0;
        PlayAll("hit");
        // Three seconds are more than the clip lasts, so a sound that ran on while paused would be
        // gone.
        Run(3);
        Assert.That(Sounding, Is.EqualTo("hit:0.2"), "a paused sound has not ended");
        GlobalVar.fightPlaySpeed = 2;
        // The sound began under the old speed, so the new one has to be passed on to it. At double
        // speed the one-second clip needs 0.5 seconds, which fits into the 0.6 below.
        AudioManager.updateSpeed();
        AudioManager.updatePause();
        Run(0.6);
        Assert.That(Sounding, Is.Empty);
    }
}
