/*
 * Keeps a role's identity, level, fighting value and place in open fields that other code reads
 * and writes directly. A new one has career and gender 1, empty names and 0 for every number else.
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
    public string league_name = "";
    public int fighting;

    // In map units.
    public float px;
    public float py;
    public float pz;

    /// <summary>Forgets which temporary walls are gone already.</summary>
    [NotBuilt, Unscripted] public void clearWall() => NotBuilt.Note();

    [NotBuilt, Unscripted] public void readFromServer(Proto80400101 entered) => NotBuilt.Note();
}
