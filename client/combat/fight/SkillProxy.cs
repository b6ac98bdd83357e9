/*
 * Gives BaseProxy the name "SkillProxy" and adds nothing else.
 */
namespace Client;

[NotBuilt]
public sealed class SkillProxy : BaseProxy
{
    public override string name => "SkillProxy";
}
