/*
 * Has a Reset that only calls NotBuilt.Note and holds no data.
 */
using Engine;

namespace Client;

public sealed class SkillDataCenter
{
    [NotBuilt] public void Reset() => NotBuilt.Note();
}
