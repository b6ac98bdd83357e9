using Art;
using Engine;

namespace Builder;

/// <summary>Makes what the art project holds as code, one kind at a time. <see cref="Package"/> finds it ready: most changes are none of the art.</summary>
public static class ArtFiles
{
    public static void Make(string kind, string target)
    {
        if (Directory.Exists(target))
            Directory.Delete(target, recursive: true);
        foreach (var file in All(kind).GroupBy(static one => one.File))
        {
            var path = Path.Combine(target, file.Key);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, Package.Bundle([.. file.Select(static one => (one.Make(), one.Name))]));
        }
    }

    private static IEnumerable<(string File, string Name, Func<EngineObject> Make)> All(string kind) => kind switch
    {
        "interface" => Interface.All().Select(static atlas => ($"uiatlas/{atlas.Key}.ab", atlas.Key, (Func<EngineObject>)atlas.Value)),
        "music" => Sounds.All().Select(static sound => ($"audio/{sound.File}.ab", sound.File, (Func<EngineObject>)sound.Make)),
        "models" => Models.All(),
        _ => throw new InvalidDataException($"There is no art of the kind \"{kind}\"."),
    };
}
