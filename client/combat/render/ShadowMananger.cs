using Engine;

namespace Client;

public sealed class ShadowMananger
{
    public const int shadowLayer = 2048;
    public const int shadowLayerIndex = 11;
}
