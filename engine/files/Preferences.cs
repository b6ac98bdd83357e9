using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Small values that outlive the program. They lie beside the persistent folder and not in it, because the client empties
/// that folder after an update. Written by <see cref="Save"/> and at the end of the program.
/// </summary>
public static class Preferences
{
    private static Store? _store;
    private static bool _changed;

    private static string FilePath => Path.TrimEndingDirectorySeparator(Folders.Persistent) + ".preferences.json";

    /// <summary>One dictionary for each kind, so that 3 stays a whole number and 3.0 a fraction; a name lives in one of them.</summary>
    [JsonObjectCreationHandling(JsonObjectCreationHandling.Populate)]
    private sealed class Store
    {
        public SortedDictionary<string, int> Numbers { get; } = new(StringComparer.Ordinal);
        public SortedDictionary<string, float> Fractions { get; } = new(StringComparer.Ordinal);
        public SortedDictionary<string, string> Texts { get; } = new(StringComparer.Ordinal);

        /// <summary>Texts of scripts that are no proper ones: the file could not hold them otherwise.</summary>
        public SortedDictionary<string, byte[]> Bytes { get; } = new(StringComparer.Ordinal);
    }

    private static Store Values => _store ??= Load();

    public static int GetInt(string name, int missing = 0) => Values.Numbers.GetValueOrDefault(name, missing);

    public static float GetFloat(string name, float missing = 0) => Values.Fractions.GetValueOrDefault(name, missing);

    public static string GetText(string name, string missing = "") =>
        Values.Bytes.TryGetValue(name, out var bytes) ? TextBytes.Read(bytes) : Values.Texts.GetValueOrDefault(name, missing);

    public static void SetInt(string name, int value)
    {
        Delete(name);
        Values.Numbers[name] = value;
    }

    public static void SetFloat(string name, float value)
    {
        Delete(name);
        Values.Fractions[name] = float.IsFinite(value) ? value : 0;
    }

    public static void SetText(string name, string value)
    {
        Delete(name);
        if (TextBytes.MayHoldStrays(value))
            Values.Bytes[name] = TextBytes.Write(value);
        else
            Values.Texts[name] = value;
    }

    public static bool Has(string name) =>
        Values.Numbers.ContainsKey(name) || Values.Fractions.ContainsKey(name) || Values.Texts.ContainsKey(name) || Values.Bytes.ContainsKey(name);

    public static void Delete(string name)
    {
        _changed = true;
        Values.Numbers.Remove(name);
        Values.Fractions.Remove(name);
        Values.Texts.Remove(name);
        Values.Bytes.Remove(name);
    }

    public static void DeleteAll()
    {
        _changed = true;
        _store = new Store();
    }

    public static void Save()
    {
        if (!_changed)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
            // Written beside and then renamed: a crash in between leaves the old values, not half of the new ones.
            // Under a name of its own, since a second program may end at the same moment.
            var beside = $"{FilePath}.{Environment.ProcessId}";
            File.WriteAllText(beside, JsonSerializer.Serialize(Values, Readable));
            File.Move(beside, FilePath, overwrite: true);
            _changed = false;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences can't be saved: {problem.Message}");
        }
    }

    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true };

    private static Store Load()
    {
        try
        {
            if (File.Exists(FilePath))
                return JsonSerializer.Deserialize<Store>(File.ReadAllText(FilePath)) ?? new Store();
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be read and start anew: {problem.Message}");
        }
        return new Store();
    }
}
