using System.Numerics;

namespace Client;

/// <summary>An effect that belongs to a map, such as smoke or fireflies. In the engine's units.</summary>
[NotBuilt]
public sealed class SceneNewEffectData
{
    public const float RADIUS_DEFAULT = 2;

    public string effect_id = "";
    public string srcCid = "";

    /// <summary>It shows from this quality on.</summary>
    public int occ_type;
    public Vector3 pos;

    /// <summary>The point that must be in view.</summary>
    public Vector3 checkPos;
    public Vector3 rotation;
    public Vector3 scale = Vector3.One;
    public float eff_radius = RADIUS_DEFAULT;
    public float viewOff_z;

    /// <summary>Farther away it never shows; -1 for any distance.</summary>
    public float force_hide_dist = -1;
}
