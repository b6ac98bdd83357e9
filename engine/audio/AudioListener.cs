namespace Engine;

/// <summary>The ears. The one switched on last hears; without any, every sound is heard as if it were near.</summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> On = [];

    internal static AudioListener? Current => On.Count > 0 ? On[^1] : null;

    protected internal override void Switched(bool on)
    {
        On.Remove(this);
        if (on)
            On.Add(this);
    }
}
