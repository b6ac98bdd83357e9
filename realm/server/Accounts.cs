using System.Text.Json;

namespace Server;

/// <summary>
/// Accounts and their roles, in one file that is replaced whole. Each running game has a server of its own, and all of them use
/// this file: so nothing of it is kept in memory, and one server at a time reads or changes it.
/// </summary>
public sealed class Accounts(string file)
{
    public const int MostRoles = 4;

    // Nobody's account: the numbers of removed roles stay there, so that no other one gets them and no server brings them back.
    private const string Nobody = "";

    private static readonly TimeSpan LongestWait = TimeSpan.FromSeconds(5);
    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    // The same once more, for the day on which the file is damaged.
    private readonly string _twin = file + ".twin";

    public IReadOnlyList<Role> RolesOf(string account)
    {
        using var alone = Lock();
        return Read().GetValueOrDefault(account) ?? [];
    }

    public bool IsTaken(string name)
    {
        using var alone = Lock();
        return IsTaken(Read(), name);
    }

    /// <summary>False when the name is taken or the account is full.</summary>
    public bool TryAdd(string account, Role role)
    {
        using var alone = Lock();
        var all = Read();
        var roles = Of(all, account);
        if (IsTaken(all, role.Name) || roles.Count >= MostRoles)
            return false;
        role.Id = all.Values.SelectMany(static known => known).Select(static known => known.Id).DefaultIfEmpty(1_000_000).Max() + 1;
        roles.Add(role);
        Save(all);
        return true;
    }

    /// <summary>False when the account has no such role.</summary>
    public bool Remove(string account, long id)
    {
        using var alone = Lock();
        var all = Read();
        if (Of(all, account).RemoveAll(known => known.Id == id) == 0)
            return false;
        Of(all, Nobody).Add(new Role { Id = id, Visit = int.MaxValue });
        Save(all);
        return true;
    }

    /// <summary>A role goes into the world: from now on only whoever got it here may store it. Null when the account has none with that number.</summary>
    public Role? Begin(string account, long id)
    {
        using var alone = Lock();
        var all = Read();
        if (Of(all, account).Find(known => known.Id == id) is not { } role)
            return null;
        role.Visit++;
        try
        {
            Save(all);
        }
        catch (Exception problem) when (IsOfDisk(problem))
        {
            // He may play all the same; what he wins can't be stored either, and then he hears of it.
        }
        return role;
    }

    /// <summary>Stores what has become of roles.</summary>
    /// <returns>Those that are not stored: another server has them since, or they were removed.</returns>
    public IReadOnlyList<Role> Update(IReadOnlyList<Role> roles)
    {
        using var alone = Lock();
        var all = Read();
        var late = new List<Role>();
        foreach (var role in roles)
        {
            var known = all.Values.FirstOrDefault(known => known.Exists(other => other.Id == role.Id && other.Visit <= role.Visit));
            if (known == null)
                late.Add(role);
            else
                known[known.FindIndex(other => other.Id == role.Id)] = role;
        }
        Save(all);
        return late;
    }

    /// <summary>The disk is full, or nobody may write there.</summary>
    public static bool IsOfDisk(Exception problem) => problem is IOException or UnauthorizedAccessException;

    private static List<Role> Of(Dictionary<string, List<Role>> all, string account) =>
        all.TryGetValue(account, out var roles) ? roles : all[account] = [];

    private static bool IsTaken(Dictionary<string, List<Role>> all, string name) =>
        all.Values.Any(roles => roles.Exists(role => string.Equals(role.Name, name, StringComparison.OrdinalIgnoreCase)));

    private Dictionary<string, List<Role>> Read()
    {
        if (Read(file) is { } all)
            return all;
        if (Read(_twin) is { } twin)
        {
            Console.Error.WriteLine($"Without {file} the heroes come from {_twin}");
            return twin;
        }
        if (File.Exists(file))
            File.Move(file, file + ".damaged", overwrite: true);
        return [];
    }

    private static Dictionary<string, List<Role>>? Read(string path)
    {
        try
        {
            return File.Exists(path) ? JsonSerializer.Deserialize<Dictionary<string, List<Role>>>(File.ReadAllText(path)) : null;
        }
        catch (JsonException problem)
        {
            Console.Error.WriteLine($"{path} is damaged: {problem.Message}");
            return null;
        }
    }

    private void Save(Dictionary<string, List<Role>> all)
    {
        var text = JsonSerializer.SerializeToUtf8Bytes(all, Readable);
        // Heroes who rest are stored every few seconds, too, and would never let the disk sleep.
        if (Holds(file, text) && Holds(_twin, text))
            return;
        using (var stream = File.Create(file + ".new"))
        {
            stream.Write(text);
            // A machine that loses its power would otherwise find an empty file.
            stream.Flush(flushToDisk: true);
        }
        File.Move(file + ".new", file, overwrite: true);
        File.Copy(file, _twin, overwrite: true);
    }

    private static bool Holds(string path, byte[] text) => File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(text);

    /// <summary>Null where nothing can be written: then nobody else changes the file either.</summary>
    private FileStream? Lock()
    {
        for (var end = DateTime.UtcNow + LongestWait; ;)
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(file)!);
                return new FileStream(file + ".lock", FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException problem) when (IsHeld(problem))
            {
                if (DateTime.UtcNow > end)
                    throw;
                Thread.Sleep(10);
            }
            catch (Exception problem) when (IsOfDisk(problem))
            {
                return null;
            }
        }
    }

    /// <summary>Another server has the file open: as Windows says it, Linux, and a Mac.</summary>
    private static bool IsHeld(IOException problem) => (problem.HResult & 0xFFFF) is 32 or 11 or 35;
}
