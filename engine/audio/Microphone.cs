using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Records into a clip, which fills from frame to frame.</summary>
public static unsafe class Microphone
{
    private sealed class Recording(SDL_AudioDeviceID device, SDL_AudioStream* stream, AudioClip clip, bool loop)
    {
        public SDL_AudioDeviceID Device { get; } = device;

        public AudioClip Clip { get; } = clip;

        private int _next;

        /// <summary>Takes over what has been heard since. False when the clip is full.</summary>
        public bool Go()
        {
            var samples = Clip.Samples;
            while (_next < samples.Length)
            {
                int bytes;
                fixed (short* to = &samples[_next])
                    bytes = SDL_GetAudioStreamData(stream, (nint)to, (samples.Length - _next) * sizeof(short));
                if (bytes <= 0)
                    return true;
                _next += bytes / sizeof(short);
                if (loop)
                    _next %= samples.Length;
            }
            return false;
        }

        public void Close() => SDL_DestroyAudioStream(stream);
    }

    private static readonly List<Recording> Running = [];

    /// <summary>Scripts only count them. The first stands for the one that the user has chosen in his system.</summary>
    public static IReadOnlyList<string> Devices => [.. Ids().Select(id => SDL_GetAudioDeviceName(id) ?? "?")];

    /// <param name="device">Its place in <see cref="Devices"/>.</param>
    /// <param name="loop">Begin again at the clip's start when it is full.</param>
    /// <returns>The clip, of the full length from the start; null when the device doesn't record.</returns>
    public static AudioClip? Start(int device, bool loop, int seconds, int frequency)
    {
        var ids = Ids();
        if (device < 0 || device >= ids.Length)
            throw new ArgumentOutOfRangeException(nameof(device), $"There is no microphone {device}, but {ids.Length}.");
        var clip = AudioClip.Create("Microphone", seconds * frequency, 1, frequency);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_S16, channels = 1, freq = frequency };
        var stream = SDL_OpenAudioDeviceStream(device == 0 ? SDL_AUDIO_DEVICE_DEFAULT_RECORDING : ids[device], &format, null, 0);
        if (stream == null)
        {
            Log.Warning($"The microphone does not record: {SDL_GetError()}");
            return null;
        }
        SDL_ResumeAudioStreamDevice(stream);
        Running.Add(new Recording(ids[device], stream, clip, loop));
        return clip;
    }

    /// <summary>Ends this recording alone, if it still runs.</summary>
    public static void End(AudioClip clip) => End(recording => recording.Clip == clip);

    /// <summary>Ends all recordings of a device.</summary>
    public static void End(int device = 0)
    {
        var ids = Ids();
        if (device >= 0 && device < ids.Length)
            End(recording => recording.Device == ids[device]);
    }

    internal static void Frame()
    {
        if (Running.Count > 0)
            End(static recording => !recording.Go());
    }

    private static void End(Func<Recording, bool> which)
    {
        for (var i = Running.Count - 1; i >= 0; i--)
        {
            if (!which(Running[i]))
                continue;
            // What was said since the last frame belongs to it.
            Running[i].Go();
            Running[i].Close();
            Running.RemoveAt(i);
        }
    }

    private static SDL_AudioDeviceID[] Ids()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return [];
        using var ids = SDL_GetAudioRecordingDevices();
        return ids == null ? [] : [.. Enumerable.Range(0, ids.Count).Select(i => ids[i])];
    }
}
