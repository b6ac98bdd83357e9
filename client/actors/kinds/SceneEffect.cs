using System.Numerics;
using Engine;

namespace Client;

/// <summary>An effect that a map places as a thing: an exit's whirl, the ring around a safe area.</summary>
[Scripted]
public class SceneEffectData : ThingData
{
    /// <summary>Ids from here on are a map's own effects, which the player's settings may hide; marks that help him are below.</summary>
    internal const long FirstOfMap = 75000;

    public string effectFile = "";
    public string effectName = "";
    public float rotX;
    public float rotY;
    public float rotZ;
    public float scaX = 1;
    public float scaY = 1;
    public float scaZ = 1;

    public override string srcCid => effectFile;

    public override string modelSrc => effectName;

    /// <summary>Rows without a size have three zeros.</summary>
    public override Vector3 scale => new Vector3(scaX, scaY, scaZ) is var given && given != Vector3.Zero ? given : Vector3.One;

    public override Vector3 rot => new(rotX, rotY, rotZ);
}

public sealed class SceneEffect(SceneObject? p) : ThingPlayer(p)
{
    public override string getBodyUrl() => SceneNewEffectData.UrlOf(data?.srcCid ?? "");

    // It hangs where the map has put it, also in the air.
    public override void setPosPoint(float px, float py, float pz, bool toLand) => base.setPosPoint(px, py, pz, false);
}
