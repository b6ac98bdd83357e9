using System.Numerics;
using Engine;

namespace Client;

// Placeholders, so that the parts of the world fit together while they are built. Whoever builds one takes it out of here.

// combat/effects

public class SceneEffect(SceneObject? p) : ThingPlayer(p);

public class SceneEffectData : ThingData
{
    public string effectFile = "";
    public string effectName = "";
    public float rotX;
    public float rotY;
    public float rotZ;
    public float scaX;
    public float scaY;
    public float scaZ;
}
