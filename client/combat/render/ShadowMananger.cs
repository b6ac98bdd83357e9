/*
 * Keeps the shadow switch and the shadow layer, while its update methods only log their names once
 * through NotBuilt and change nothing.
 */
using Engine;

namespace Client;

public sealed class ShadowMananger
{
    /// <summary>
    /// The bit mask of the layer index below, 1 &lt;&lt; 11 = 2048, so the two constants must
    /// change together.
    /// </summary>
    public const int shadowLayer = 2048;
    public const int shadowLayerIndex = 11;

    public static ShadowMananger instance { get; } = new();

    /// <summary>Real shadows are on.</summary>
    public bool shadowState { get; set; }

    [NotBuilt] public void updateMatrix() => NotBuilt.Note();

    [NotBuilt] public void updateCareamX(float posX) => NotBuilt.Note();

    [NotBuilt] public void updateCareamY(float posY) => NotBuilt.Note();

    [NotBuilt] public void updateCareamZ(float posZ) => NotBuilt.Note();

    [NotBuilt] public void updateGray(int val) => NotBuilt.Note();
}
