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

    public Dictionary<string, int> Face { get; set; } = [];
}

/// <summary>Accounts and their roles, in one file that is replaced whole.</summary>
public sealed class Accounts
{
    public const int MostRoles = 4;

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    private readonly string _file;
    private readonly Lock _lock = new();
    private readonly Dictionary<string, List<Role>> _roles;

    public Accounts(string file)
    {
        _file = file;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        _roles = File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, List<Role>>>(File.ReadAllText(file)) ?? [] : [];
    }

    public IReadOnlyList<Role> RolesOf(string account)
    {
        lock (_lock)
            return _roles.TryGetValue(account, out var roles) ? [.. roles] : [];
    }

    public bool IsTaken(string name)
    {
        lock (_lock)
            return _roles.Values.Any(roles => roles.Exists(role => string.Equals(role.Name, name, StringComparison.OrdinalIgnoreCase)));
    }

    /// <summary>False when the name is taken or the account is full.</summary>
    public bool TryAdd(string account, Role role)
    {
        lock (_lock)
        {
            if (IsTaken(role.Name) || RolesOf(account).Count >= MostRoles)
                return false;
            if (!_roles.TryGetValue(account, out var roles))
                _roles[account] = roles = [];
            role.Id = _roles.Values.SelectMany(static known => known).Select(static known => known.Id).DefaultIfEmpty(1_000_000).Max() + 1;
            roles.Add(role);
            Save();
            return true;
        }
    }

    public void Remove(string account, long role)
    {
        lock (_lock)
        {
            if (_roles.TryGetValue(account, out var roles) && roles.RemoveAll(known => known.Id == role) > 0)
                Save();
        }
    }

    private void Save()
    {
        File.WriteAllText(_file + ".new", JsonSerializer.Serialize(_roles, Readable));
        File.Move(_file + ".new", _file, overwrite: true);
    }
}
