using System.Text.Json;

namespace Server;

/// <summary>A role as it is stored.</summary>
public sealed class Role
{
    public long Id { get; set; }

    /// <summary>Counts how often he came into the world. Of two servers that have him, the one with the higher number knows him better.</summary>
    public int Visit { get; set; }

    public string Name { get; set; } = "";

    public int Career { get; set; } = 1;

    public int Sex { get; set; } = 1;

    public int Level { get; set; } = 1;

    /// <summary>Within the level.</summary>
    public int Experience { get; set; }

    /// <summary>0 for one who has not lived yet, or who died.</summary>
    public long Life { get; set; }

    /// <summary>0 before the first visit of the world.</summary>
    public int Map { get; set; }

    // In map units.
    public int X { get; set; }

    public int Y { get; set; }

    public int Z { get; set; }

    public int Toward { get; set; }

    public List<Possession> Things { get; set; } = [];

    /// <summary>Items by the place where they are worn.</summary>
    public Dictionary<string, int> Worn { get; set; } = [];

    public List<TaskProgress> Tasks { get; set; } = [];

    public HashSet<int> TasksDone { get; set; } = [];

    /// <summary>Those that he has seen.</summary>
    public HashSet<int> Scenes { get; set; } = [];

    public Role Copy() => JsonSerializer.Deserialize<Role>(JsonSerializer.SerializeToUtf8Bytes(this))!;
}
