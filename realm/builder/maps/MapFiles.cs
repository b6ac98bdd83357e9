using System.Text;

namespace Builder;

/// <summary>
/// Makes all files of one map, into a folder of its own:
/// <code>
/// maps/s1001/s1001.ab, s1001_tex.ab, s1001.mpt    scene, textures that follow, ways
/// rows/tb_scene, rows/other_scene_effect          its rows in these tables
/// world/NAME.lua, world/s1001.mpt                 what the server reads
/// </code>
/// <see cref="Package"/> puts those of all maps together.
/// </summary>
public static class MapFiles
{
    public static void Make(string source, string target)
    {
        if (Directory.Exists(target))
            Directory.Delete(target, recursive: true);
        var map = new MapSource(source);
        var name = $"maps/{map.Name}/{map.Name}";
        Write($"{name}.ab", new MapScene(map).ToBundle());
        Write($"{name}_tex.ab", MapScene.Textures());
        var ways = WayFile.Make(map.Plan());
        MapCheck.Run(map, ways);
        Write($"{name}.mpt", ways);
        Write($"world/{map.Name}.mpt", ways);
        var row = new SceneRow(map);
        Write("rows/tb_scene", Encoding.UTF8.GetBytes(row.Write()));
        Write("rows/other_scene_effect", Encoding.UTF8.GetBytes(row.WriteEffects()));
        Write($"world/{Path.GetFileName(source)}", File.ReadAllBytes(source));

        void Write(string file, byte[] bytes)
        {
            var path = Path.Combine(target, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }
}
