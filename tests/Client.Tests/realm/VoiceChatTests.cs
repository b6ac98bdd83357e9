/*
 * Tests voice messages from the microphone to the loudspeaker, with a real server between the
 * players. The first test drives the voice script directly and lets a second player answer through
 * raw messages; the second holds the button in the chat window. Both count on the Visitor's clock:
 * recording lasts as long as frames are run, and the server moves on only with them.
 */
using System.Numerics;
using Engine;
using Proto;
using Server.Tests;

namespace Client.Tests;

[Fresh]
public class VoiceChatTests
{
    private const int Frequency = 8000;

    /// <summary>Anna speaks into the microphone, which hears nothing here; Bella answers with a tone, and Anna hears it.</summary>
    [Test]
    public void Players_speak_and_hear_each_other()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        // The callback runs three frames, 0.06 s, enough for one server step of 0.05 s; without
        // frames the server's clock would stand still and Bella could wait in vain.
        using var bella = new TestPlayer(visitor.Server.Ports.Game, "Bella", () => visitor.Frames(3));
        bella.Send(new Proto10600102 { name = "Bella", career = 1, sex = 2 });
        bella.Enter();

        Visitor.Run("""
            voice = require "voice"
            require("server").on(80200002, function(message) heard = message.content[1] end)
            assert(voice.begin())
            """);
        // 60 frames are 1.2 s, which is announced below as a voice_len of 2.
        visitor.Frames(60);
        Visitor.Run("assert(voice.send())");
        var entry = bella.Hear<Proto80200002>().content[0];
        Assert.That((entry.name, entry.type, entry.voice_len), Is.EqualTo(("Anna", ChatDefine.CHAT_TYPE_VOICE, 2)));
        bella.Send(new Proto10200006 { channel = entry.channel, voice_id = entry.voice_id });
        var silence = AudioClipCompressor.DecompressAudioClip(bella.Hear<Proto50200006>().content, 1, Frequency, 1)!;
        // The clip has the full length of a recording, however short the speech was.
        Assert.That(silence.Seconds, Is.EqualTo(ChatDefine.Max_RecordTimes));

        // One byte that claims to last int.MaxValue seconds: the message still arrives, but with
        // voice_id 0, so there is nothing to fetch.
        bella.Send(new Proto10200002 { channel = 1, type = ChatDefine.CHAT_TYPE_VOICE, voice_len = int.MaxValue, vcontent = [1] });
        Assert.That(bella.Hear<Proto80200002>().content[0].voice_id, Is.Zero, "nobody makes others silent for ever");

        var tone = AudioClip.Create("tone", Frequency, 1, Frequency);
        // One second of a sine with a peak of 0.5; a period of about 19 samples makes some 424 Hz.
        // The peak is compared after packing and unpacking.
        tone.Write([.. Enumerable.Range(0, Frequency).Select(static at => 0.5f * MathF.Sin(at / 3f))]);
        bella.Send(new Proto10200002 { channel = 1, type = ChatDefine.CHAT_TYPE_VOICE, voice_len = 1, vcontent = AudioClipCompressor.CompressAudioClip(tone, 1) });
        // heard holds whatever came last, which may be Anna's own message or the refused one with
        // voice_id 0, so both are ruled out.
        visitor.Until(() => LuaManager.getInstance().lua!.Run("return heard and heard.voice_id ~= 0 and heard.name")[0] is "Bella");
        Visitor.Run("voice.play(heard)");
        visitor.Until(static () => AudioManager.isPlayingVioce);
        var player = Scenes.FindAll<AudioItem>().Single(static player => player.isPlaying && player.id == null);
        var sound = new float[Frequency];
        player.audioSource!.Clip!.Read(sound);
        Assert.That(sound.Max(), Is.EqualTo(0.5f).Within(0.02f));
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void The_button_of_the_chat_records_as_long_as_it_is_held()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Visitor.Run("""require("window").show("Lua_ChatWindow")""");
        visitor.See("Hold to speak");
        visitor.Frames(30);
        // Looked up again, since the label may have moved while the window opened.
        var label = visitor.See("Hold to speak");
        var point = UiRoot.Camera!.WorldToScreen(label.Object.ToWorld(new Vector3(label.LocalRect.Center, 0)));
        Input.MovePointer(new Vector2(point.X, point.Y));
        // Pressed and released by hand, as a click would not hold the button. The 90 frames
        // between are 1.8 s, shown as 2 s in the list.
        Input.SetMouseButton(0, true);
        visitor.Frames(90);
        Input.SetMouseButton(0, false);
        visitor.Click("»  voice, 2 s");
        visitor.Until(static () => AudioManager.isPlayingVioce);
        Assert.That(visitor.Errors, Is.Empty);
    }
}
