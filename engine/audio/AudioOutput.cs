using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Sends the mixed sound to the system. The program opens it when it starts; without it everything plays unheard.</summary>
public static unsafe class AudioOutput
{
    private const int FrameBytes = 2 * sizeof(float);

    // How far we mix ahead: 50 ms bridge what the system's scheduler may take, and are not late for the picture.
    private const int LeastAhead = Mixer.Frequency / 20 * FrameBytes;
    private const int MostAhead = 4 * LeastAhead;

    // How fast we return from there: within ten seconds.
    private const int BackEachTurn = 4 * FrameBytes;

    // While the game loads, it makes 100 MB a second and more, and collecting them stops all threads for up to 130 ms. At play it makes 3.
    private const double LoadingBytes = 4e6;

    // What the sound card itself holds back, at most.
    private const int CardMilliseconds = 50;

    private static Thread? _thread;
    private static volatile bool _closing;

    /// <summary>While it is closed, tests hear here what would sound: left and right samples in turn, 48,000 pairs a second.</summary>
    public static Action<ReadOnlySpan<float>>? Heard { get; set; }

    public static bool IsOpen => _thread != null;

    public static void Open()
    {
        if (IsOpen)
            return;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Frequency };
        SDL_AudioStream* stream = null;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, null, 0);
        if (stream == null)
        {
            Log.Warning($"There is no sound: {SDL_GetError()}");
            return;
        }
        SDL_ResumeAudioStreamDevice(stream);
        _closing = false;
        _thread = new Thread(() => Feed(stream)) { IsBackground = true, Name = "sound", Priority = ThreadPriority.AboveNormal };
        _thread.Start();
    }

    /// <summary>Takes a moment, in which all that still sounds fades.</summary>
    public static void Close()
    {
        _closing = true;
        _thread?.Join();
        _thread = null;
    }

    // A thread of our own rather than SDL's callback: it keeps this code loaded for as long as it is called.
    private static void Feed(SDL_AudioStream* stream)
    {
        var piece = new float[2 * Mixer.PieceFrames];
        var ahead = LeastAhead;
        var (made, lately) = (GC.GetTotalAllocatedBytes(), 0.0);
        while (!_closing)
        {
            var before = made;
            made = GC.GetTotalAllocatedBytes();
            // Of the last twentieth of a second, more or less.
            lately = (lately * 0.9) + (made - before);
            if (lately > LoadingBytes)
                ahead = MostAhead;
            while (SDL_GetAudioStreamQueued(stream) < ahead && Send(stream, piece))
            {
            }
            Thread.Sleep(5);
            // A machine that has let us run dry is busy: for a while we mix further ahead.
            ahead = SDL_GetAudioStreamQueued(stream) == 0 ? Math.Min(2 * ahead, MostAhead) : Math.Max(ahead - BackEachTurn, LeastAhead);
        }
        // All fades in the last piece, which comes after what was mixed before.
        Mixer.StopAll();
        Send(stream, piece);
        Thread.Sleep((SDL_GetAudioStreamQueued(stream) * 1000 / FrameBytes / Mixer.Frequency) + CardMilliseconds);
        SDL_DestroyAudioStream(stream);
    }

    private static bool Send(SDL_AudioStream* stream, float[] piece)
    {
        Mixer.Mix(piece);
        fixed (float* samples = piece)
            return SDL_PutAudioStreamData(stream, (nint)samples, piece.Length * sizeof(float));
    }
}
