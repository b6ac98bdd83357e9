using System.Numerics;
using Engine;

namespace Client;

// Placeholders, so that the parts of the world fit together while they are built. Whoever builds one takes it out of here.

public class ExitPlayer(SceneObject? p) : ThingPlayer(p);

public class WallPlayer(SceneObject? p) : ThingPlayer(p);

public class JumpPlayer(SceneObject? p) : ThingPlayer(p);

public class DropItemThing(SceneObject? p) : ThingPlayer(p);

public class NpcPlayer(SceneObject? p) : AnimalPlayer(p);

public class CooperateMount(SceneObject? p) : AnimalPlayer(p);

public class Follower(SceneObject? p) : MountPlayer(p);

public class FaQiObject(SceneObject? p) : Follower(p);

public class Pet(SceneObject? p, int rang1, int rang2) : Follower(p)
{
    public int rang = rang1 + rang2;
}

public class Car(SceneObject? p, int rang1, int rang2) : Follower(p)
{
    public int rang = rang1 + rang2;
}

// combat/effects

public class SceneEffect(SceneObject? p) : ThingPlayer(p);

public class SceneEffectData : ThingData
{
    public string effectFile = "";
    public string effectName = "";
}

// combat/camera

public class CamEffectItem
{
    public int cid;

    public void dispose()
    {
    }
}
