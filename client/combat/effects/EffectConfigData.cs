/*
 * Pairs two texts; its lookup answers null, which callers must handle.
 */
namespace Client;

public sealed class EffectConfigData
{
    public string path = "";
    public string floder = "";

    [NotBuilt] public static EffectConfigData? getEffectConfig(string? str) => NotBuilt.Answer<EffectConfigData?>(null);
}
