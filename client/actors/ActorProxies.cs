/*
 * Two proxies that give BaseProxy nothing but a name of their own.
 */
namespace Client;

[NotBuilt]
public sealed class ThingProxy : BaseProxy
{
    public override string name => "ThingProxy";
}

[NotBuilt]
public sealed class PlayerProxy : BaseProxy
{
    public override string name => "PlayerProxy";
}
