namespace Engine;

/// <summary>A value that one profile sets and another one leaves as it is.</summary>
public record struct PostSetting<T>(bool IsOn, T Value)
{
    /// <summary>Switches it on with a value.</summary>
    public static implicit operator PostSetting<T>(T value) => new(true, value);

    public readonly PostSetting<T> Off => this with { IsOn = false };
}

/// <summary>How bright parts of a picture shine over their edges.</summary>
public sealed class BloomSettings
{
    public PostSetting<float> Intensity { get; set; }

    /// <summary>From which brightness on things shine, from 0 to 1.</summary>
    public PostSetting<float> Threshold { get; set; } = new(false, 1);

    /// <summary>How gently that begins: 0 at once, 1 from half of the threshold on.</summary>
    public PostSetting<float> SoftKnee { get; set; } = new(false, 0.5f);

    /// <summary>The most that one pixel counts.</summary>
    public PostSetting<float> Clamp { get; set; } = new(false, 65472);

    /// <summary>How far it shines, from 1 to 10.</summary>
    public PostSetting<float> Diffusion { get; set; } = new(false, 7);

    /// <summary>Draws the glow out: upright below 0, across above, up to 1.</summary>
    public PostSetting<float> AnamorphicRatio { get; set; }

    public PostSetting<Color> Color { get; set; } = new(false, Engine.Color.White);

    /// <summary>Coarser, and at a quarter of the price.</summary>
    public PostSetting<bool> FastMode { get; set; }

    /// <summary>Moves towards another one's values, as far as those are on.</summary>
    internal void Approach(BloomSettings other, float part)
    {
        Intensity = Mix(Intensity, other.Intensity, part);
        Threshold = Mix(Threshold, other.Threshold, part);
        SoftKnee = Mix(SoftKnee, other.SoftKnee, part);
        Clamp = Mix(Clamp, other.Clamp, part);
        Diffusion = Mix(Diffusion, other.Diffusion, part);
        AnamorphicRatio = Mix(AnamorphicRatio, other.AnamorphicRatio, part);
        if (other.Color.IsOn)
            Color = Engine.Color.Lerp(Color.Value, other.Color.Value, part);
        if (other.FastMode.IsOn && part > 0)
            FastMode = other.FastMode;
    }

    private static PostSetting<float> Mix(PostSetting<float> own, PostSetting<float> other, float part) =>
        other.IsOn ? float.Lerp(own.Value, other.Value, part) : own;
}

/// <summary>The settings of a whole picture's look, shared by all that use them. Bundles can hold it.</summary>
public sealed class PostProfile : EngineObject
{
    /// <summary>Null in a profile that has nothing to say about it.</summary>
    public BloomSettings? Bloom { get; set; }
}

internal sealed class PostProfileCodec : AssetCodec<PostProfile>
{
    protected override void Write(PostProfile asset, AssetWriter to) => DataValue.Write(to, typeof(BloomSettings), asset.Bloom, to.Asset);

    protected override Func<PostProfile> Read(AssetReader from)
    {
        var bloom = (BloomSettings?)DataValue.Read(from, typeof(BloomSettings), static (part, _) => part.Asset<EngineObject>().Value);
        return () => new PostProfile { Bloom = bloom };
    }
}
