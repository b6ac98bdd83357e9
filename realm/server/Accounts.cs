using System.Text.Json;

namespace Server;

/// <summary>A role as it is stored.</summary>
public sealed class Role
{
    public long Id { get; set; }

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
}

/// <summary>
/// Accounts and their roles, in one file that is replaced whole. Each running game has a server of its own, and all of them use
/// this file: so nothing of it is kept in memory, and one server at a time changes it.
/// </summary>
public sealed class Accounts
{
    public const int MostRoles = 4;

    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(5);
    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    private readonly string _file;

    public Accounts(string file)
    {
        _file = file;
        try
        {
            Read();
        }
        catch (JsonException problem)
        {
            Console.Error.WriteLine($"{file} is damaged and lies aside now: {problem.Message}");
            File.Move(file, file + ".damaged", overwrite: true);
        }
    }

    public IReadOnlyList<Role> RolesOf(string account) => Read().GetValueOrDefault(account) ?? [];

    public bool IsTaken(string name) => IsTaken(Read(), name);

    /// <summary>False when the name is taken or the account is full.</summary>
    public bool TryAdd(string account, Role role)
    {
        using var alone = Lock();
        var all = Read();
        if (!all.TryGetValue(account, out var roles))
            all[account] = roles = [];
        if (IsTaken(all, role.Name) || roles.Count >= MostRoles)
            return false;
        role.Id = all.Values.SelectMany(static known => known).Select(static known => known.Id).DefaultIfEmpty(1_000_000).Max() + 1;
        roles.Add(role);
        Save(all);
        return true;
    }

    public void Remove(string account, long role)
    {
        using var alone = Lock();
        var all = Read();
        if (all.TryGetValue(account, out var roles) && roles.RemoveAll(known => known.Id == role) > 0)
            Save(all);
    }

    /// <summary>Stores what has become of roles. One that its player removed meanwhile stays removed.</summary>
    public void Update(IEnumerable<Role> roles)
    {
        using var alone = Lock();
        var all = Read();
        var changed = roles.ToDictionary(static role => role.Id);
        foreach (var known in all.Values)
        {
            for (var i = 0; i < known.Count; i++)
                known[i] = changed.GetValueOrDefault(known[i].Id) ?? known[i];
        }
        Save(all);
    }

    private static bool IsTaken(Dictionary<string, List<Role>> all, string name) =>
        all.Values.Any(roles => roles.Exists(role => string.Equals(role.Name, name, StringComparison.OrdinalIgnoreCase)));

    private Dictionary<string, List<Role>> Read() =>
        File.Exists(_file) ? JsonSerializer.Deserialize<Dictionary<string, List<Role>>>(File.ReadAllText(_file)) ?? [] : [];

    private void Save(Dictionary<string, List<Role>> all)
    {
        File.WriteAllText(_file + ".new", JsonSerializer.Serialize(all, Readable));
        File.Move(_file + ".new", _file, overwrite: true);
    }

    private FileStream Lock()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_file)!);
        for (var end = DateTime.UtcNow + LongestWait; ;)
        {
            try
            {
                return new FileStream(_file + ".lock", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException) when (DateTime.UtcNow < end)
            {
                Thread.Sleep(10);
            }
        }
    }
}
