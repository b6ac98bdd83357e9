/*
 * Holds a role's basic values in open fields; career and gender start at 1, the numbers beside
 * them at 0.
 */
using Engine;
using Proto;

namespace Client;

[Scripted]
public sealed class RoleData
{
    [Unscripted] public bool mustShow;
    public int career = 1;
    public int gender = 1;
    public int scene_id;
    public int lvl;
    public long roleId;
    public string nickname = "";

    [NotBuilt, Unscripted] public void readFromServer(Proto80400101 entered) => NotBuilt.Note();
}
