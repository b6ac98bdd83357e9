namespace Client;

/// <summary>Something that a map's table places, in map units.</summary>
public abstract class BaseSceneConfigData
{
    public int posX;
    public int posY;
    public int posZ;
    public int targetPosX;
    public int targetPosY;
    public int targetPosZ;
}

public sealed class ExitsSceneConfigData : BaseSceneConfigData
{
    /// <summary>The map behind it.</summary>
    public int targetScene;
    public string effectFile = "";
    public string effectName = "";

    /// <summary>How near one must come.</summary>
    public float r;
}

public sealed class EffectSceneConfigData : BaseSceneConfigData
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

public sealed class NpcSceneConfigData : BaseSceneConfigData
{
    /// <summary>The row in "tb_monster".</summary>
    public int id;

    /// <summary>In degrees.</summary>
    public int dir;
    public string name = "";
    public string desc = "";

    // Switches: on from 1.
    public int noShadow;
    public int mustShow;

    /// <summary>1: keeps looking where it looks when somebody talks to it.</summary>
    public int noTurn;
}
