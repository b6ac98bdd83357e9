/*
 * Stores a clip behind a flag that tells which of the two forms follows; Read must take the fields
 * in the order in which Write puts them.
 */
namespace Engine;

/// <summary>Clips lie in bundles as the file that they came from, or as plain samples when code made them.</summary>
internal sealed class AudioClipCodec : AssetCodec<AudioClip>
{
    protected override void Write(AudioClip asset, AssetWriter to)
    {
        to.Bool(asset.File != null);
        if (asset.File != null)
        {
            to.Array<byte>(asset.File);
            return;
        }
        to.Int(asset.Channels);
        to.Int(asset.Frequency);
        to.Array<short>(asset.Samples);
    }

    protected override Func<AudioClip> Read(AssetReader from)
    {
        if (from.Bool())
        {
            // Decoded here and not in the returned function, which then only hands over the
            // finished clip. File stays null, so the compressed bytes are not kept with it.
            var decoded = AudioFile.Decode(from.Array<byte>());
            return () => decoded;
        }
        var (channels, frequency) = (from.Int(), from.Int());
        if (channels is < 1 or > AudioFile.MostChannels || frequency < 1)
            throw new InvalidDataException($"A clip of {channels} channels and {frequency} Hz can't be played.");
        var samples = from.Array<short>();
        return () => new AudioClip(samples, channels, frequency);
    }
}
