namespace Client;

/// <summary>Where a scene server is reached.</summary>
public sealed class SceneAddressVo
{
    public int scene_id;
    public string address = "";
    public int port;
    public string domain = "";
}
