/*
 * Turns a map's source into Lua text for two tables: Write gives the scene row, WriteEffects the
 * effect rows. Both fill the same buffer, which only WriteEffects empties first, so Write belongs
 * at the start and once per instance. Heights come mostly from the map's land, as sources give x
 * and z only. Text goes through Line, which fixes the number format, and List wraps the entries of
 * one key in braces.
 */
using System.Globalization;
using System.Numerics;
using System.Text;

namespace Builder;

/// <summary>A map's row of the table "tb_scene": what the client knows of it besides its files. Lengths are in map units, 100 to a metre.</summary>
public sealed class SceneRow(MapSource map)
{
    // Metres at which others appear; farther than the usual camera shows.
    private const float SeenFrom = 52;

    private readonly StringBuilder _text = new();

    /// <summary>The row as Lua text.</summary>
    public string Write()
    {
        var values = map.Values;
        _text.Append(CultureInfo.InvariantCulture, $"[{map.Id}] = {{\n");
        // The name without its first letter serves as the number: "s1001" becomes 1001.
        Line($"name = \"{values.Text("name")}\", scene = \"{map.Name}\", src_id = {map.Name[1..]}, world_map = 1, scene_effect_id = 0, music = \"{values.Text("music")}\",");
        Line($"view_distance = {Units(SeenFrom)}, view_distance_user = {Units(SeenFrom)}, view_distance_other = {Units(SeenFrom)},");
        // One table among the monsters is enough to set hunt to 1.
        Line($"flight = {values.Number("flight")}, hunt = {(values["monsters"].Items.Any() ? 1 : 0)},");
        var camera = values["camera"];
        // The camera's values go out as the source has them, without Units, so its distances are
        // not multiplied by 100. The second argument stands in for what the source leaves out.
        Line($"camera = {{ default_pan_angle = {camera.Number("pan")}, default_tilt_angle = {camera.Number("tilt", 30)}, default_distance = {camera.Number("distance", 17)}, min_distance = {camera.Number("nearest", 6)}, max_distance = {camera.Number("farthest", 24)}, nearClipPlane = 0.3, farClipPlane = {values["look"].Number("far", MapSource.SeenTo)} }},");
        List("exits", values["exits"], exit => $"{Position(exit)}, {Target(exit["to"], isHere: false)}, id = {exit.Number("map")}, r = {Units(exit.Number("r", 2))}");
        List("npc", values["npcs"], npc => $"{Position(npc)}, id = {npc.Number("id")}, dir = {npc.Number("dir")}");
        // Monsters and gathering places share one list, monsters first.
        List("herds", values["monsters"].Items.Concat(values["gather"].Items), herd => $"{Position(herd)}, id = {herd.Number("id")}");
        List("jump_point", values["jumps"], Jump);
        List("tempWall", values["walls"], Wall);
        List("safe_area", values["safe"], area => $"safe_type = 1, center = {{ {Units(area.Place.X)}, {Units(map.Land.Top(area.Place))}, {Units(area.Place.Y)} }}, r = {Units(area.Number("r"))}");
        _text.Append("},\n");
        return _text.ToString();
    }

    /// <summary>The map's rows of the table "other_scene_effect", in which z is the height.</summary>
    public string WriteEffects()
    {
        // Drops what Write left in the shared buffer; otherwise the scene row would come out again
        // before the effects.
        _text.Clear();
        _text.Append(CultureInfo.InvariantCulture, $"[{map.Id}] = {{\n");
        foreach (var effect in map.Values["effects"].Items)
            Effect(effect.Text("effect"), effect.Number("class"), new Vector3(effect.Place.X, map.Land.Top(effect.Place) + effect.Number("y"), effect.Place.Y), effect.Number("r", 2));
        foreach (var house in map.Furniture.Things)
        {
            // The chimney's top is given in the mesh's own space, so the thing's World brings it
            // to where that house stands, with its size and turn. Kinds without a chimney are
            // passed over.
            if (house.Kind.Chimney is { } top)
                Effect("chimney", 1, Vector3.Transform(top, house.World), 3);
        }
        _text.Append("},\n");
        return _text.ToString();

        // Y and Z change places here: a point at (3, 2, 5) metres, 2 high, gives posX 300, posY
        // 500, posZ 200. The radius is written unscaled.
        void Effect(string name, float quality, Vector3 at, float radius) =>
            Line($"{{ effectFile = \"{name}\", occ_type = {quality}, posX = {Units(at.X)}, posY = {Units(at.Z)}, posZ = {Units(at.Y)}, rotX = 0, rotY = 0, rotZ = 0, scaX = 1, scaY = 1, scaZ = 1, radius = {radius} }},");
    }

    private string Jump(Table jump)
    {
        // Each middle point is lifted by its own "y" above the ground, while the target below lies
        // on the ground itself. Without middle points the braces stay empty.
        var middle = jump["mid"].Items.Select(point => $"{{ {Units(point.Place.X)}, {Units(map.Land.Top(point.Place) + point.Number("y"))}, {Units(point.Place.Y)} }}");
        var to = jump["to"];
        return $"{Position(jump)}, targetX = {Units(to.Place.X)}, targetY = {Units(map.Land.Top(to.Place))}, targetZ = {Units(to.Place.Y)}, r = {Units(jump.Number("r", 1.5f))}, mid_points = {{ {string.Join(", ", middle)} }}";
    }

    private string Wall(Table wall)
    {
        var (from, to) = (wall["from"].Place, wall["to"].Place);
        // The lower end decides both limits. With ends at 2 and 3 metres and the usual height of
        // 4, minH is 100 and maxH is 600. scaleX is the wall's length in metres, not in map units.
        var low = MathF.Min(map.Land.Top(from), map.Land.Top(to));
        return $"id = {wall.Number("id")}, type = {wall.Number("type")}, minH = {Units(low - 1)}, maxH = {Units(low + wall.Number("height", 4))}, leftX = {Units(from.X)}, leftY = {Units(from.Y)}, rightX = {Units(to.X)}, rightY = {Units(to.Y)}, scaleX = {Number(Vector2.Distance(from, to))}";
    }

    private string Position(Table place) => $"posX = {Units(place.Place.X)}, posY = {Units(map.Land.Top(place.Place))}, posZ = {Units(place.Place.Y)}";

    /// <summary>The ground's height is known for this map only; elsewhere one comes down on it.</summary>
    private string Target(Table place, bool isHere) =>
        $"targetPosX = {Units(place.Place.X)}, targetPosY = {(isHere ? Units(map.Land.Top(place.Place)) : "0")}, targetPosZ = {Units(place.Place.Y)}";

    private void List(string key, Table entries, Func<Table, string> write) => List(key, entries.Items, write);

    private void List(string key, IEnumerable<Table> entries, Func<Table, string> write)
    {
        Line($"{key} = {{");
        foreach (var entry in entries)
            Line($"    {{ {write(entry)} }},");
        Line($"}},");
    }

    /// <summary>
    /// Taking a FormattableString leaves the formatting to this method. A plain string would
    /// already have been formatted with the machine's culture, where 0.5 may read "0,5", which Lua
    /// takes for two values.
    /// </summary>
    private void Line(FormattableString text) => _text.Append("    ").Append(text.ToString(CultureInfo.InvariantCulture)).Append('\n');

    /// <summary>
    /// Rounds to whole map units: 1.234 metres become 123.
    /// </summary>
    private static string Units(float metres) => Number(MathF.Round(metres * 100));

    /// <summary>
    /// At most two decimals and no trailing zeros: 3.14159 gives 3.14, and 5 gives 5.
    /// </summary>
    private static string Number(float value) => value.ToString("0.##", CultureInfo.InvariantCulture);
}
