/*
 * Turns the areas of a ground plan into the bytes of a way file. Make has WalkableGround cut them,
 * allowing a larger height error each time until the triangles are few enough. Write then lays out
 * the vertices, the cells with their neighbours and measures, and last a search tree. The finished
 * bytes go through MapData once, so that whatever its reader rejects with an exception fails here
 * and is not returned.
 */
using System.Numerics;
using Paths;

namespace Builder;

/// <summary>Makes the way file of a map out of its ground, as <see cref="MapData"/> reads it.</summary>
public static class WayFile
{
    private const byte Version = 2;
    private const float MapUnits = 100;

    // How far the ground may lie above or below its triangles, in metres: as little as the file has room for.
    private static readonly float[] HeightErrors = [0.04f, 0.08f, 0.16f, 0.32f];

    /// <summary>An <see cref="InvalidDataException"/> names the place where the plan is impossible.</summary>
    public static byte[] Make(GroundPlan plan)
    {
        // Nothing is cut before FirstOrDefault asks for it, so a coarser error costs time only
        // when the finer one gave more than 32767 triangles. Cell numbers are written as shorts,
        // hence the limit.
        var areas = HeightErrors.Select(error => plan.Areas.Select((area, i) => WalkableGround.Cut(area, plan.Height, error, i + 1)).ToList())
            .FirstOrDefault(static areas => areas.Sum(static area => area.Triangles().Count) <= short.MaxValue)
            ?? throw new InvalidDataException("The map's ground is too large or too rough for a way file.");
        var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        Write(writer, areas, plan.Height);
        var bytes = file.ToArray();
        new MapData().read(bytes);
        return bytes;
    }

    private static void Write(BinaryWriter writer, List<Triangulation> areas, Func<Vector2, float> height)
    {
        // The file's cells turn the other way round than the triangles.
        var triangles = areas.SelectMany((area, i) => area.Triangles().Select(triangle => (Area: i, Corners: new[] { triangle.A, triangle.C, triangle.B }))).ToList();
        // Areas may touch, and have vertices of their own even there.
        var vertices = triangles.SelectMany(triangle => triangle.Corners.Select(corner => (triangle.Area, corner))).Distinct().ToList();

        var vertexIndices = vertices.Index().ToDictionary(vertex => vertex.Item, vertex => vertex.Index);
        var positions = vertices.ConvertAll(vertex => Position(vertex.corner));
        var atWalls = new HashSet<int>();
        var cellBySide = new Dictionary<(int, int), int>();
        var cells = triangles.Select(triangle => Array.ConvertAll(triangle.Corners, corner => vertexIndices[(triangle.Area, corner)])).ToList();
        for (var i = 0; i < cells.Count; i++)
        {
            // Add throws if two cells run along a side in the same direction. Neighbours run along
            // it in opposite ones: cell 4, 7, 9 has the side 4 to 7, and the cell across it has 7
            // to 4.
            for (var side = 0; side < 3; side++)
                cellBySide.Add(Side(cells[i], side), i);
        }
        // A side without its reverse has no cell beyond it. This holds where areas touch, too,
        // since their vertices have different numbers.
        foreach (var (from, to) in cellBySide.Keys.Where(side => !cellBySide.ContainsKey((side.Item2, side.Item1))))
        {
            atWalls.Add(from);
            atWalls.Add(to);
        }

        writer.Write(Version);
        writer.Write(vertices.Count);
        for (var i = 0; i < vertices.Count; i++)
        {
            writer.Write((int)positions[i].X);
            writer.Write((int)positions[i].Y);
            writer.Write((int)positions[i].Z);
            writer.Write(!atWalls.Contains(i));
        }
        writer.Write(cells.Count);
        for (var i = 0; i < cells.Count; i++)
        {
            // Counts from 1, as the number that Cut puts in its errors does.
            writer.Write((short)(triangles[i].Area + 1));
            foreach (var corner in cells[i])
                writer.Write((short)corner);
            for (var side = 0; side < 3; side++)
            {
                var (from, to) = Side(cells[i], side);
                writer.Write((short)cellBySide.GetValueOrDefault((to, from), -1));
            }
            WriteMeasures(writer, Array.ConvertAll(cells[i], corner => positions[corner]));
        }
        // The tree gets the cells' numbers in the order in which they were written above; both
        // have to stay the same.
        SearchTree.Write(writer, [.. cells.Select(cell => Array.ConvertAll(cell, corner => positions[corner]))], [.. Enumerable.Range(0, cells.Count)]);

        // Points are in map units, but the height function takes and gives metres. A height of
        // 1.234 m becomes 123, a whole number, so the cast to int drops nothing.
        Vector3 Position(GroundPoint at) => new(at.X, MathF.Round(height(new Vector2(at.X, at.Z) / MapUnits) * MapUnits), at.Z);
        static (int From, int To) Side(int[] cell, int side) => (cell[side], cell[(side + 1) % 3]);
    }

    private static void WriteMeasures(BinaryWriter writer, Vector3[] corners)
    {
        // Seen from the first corner, these products are the part of a point's barycentric
        // coordinates that depends on the triangle alone. Two sides of 100 at a right angle give
        // 10000, 0, 10000 and, as one over the square of twice the area, 0.00000001.
        var alongB = corners[1] - corners[0];
        var alongC = corners[2] - corners[0];
        double dot00 = Vector3.Dot(alongC, alongC), dot01 = Vector3.Dot(alongC, alongB), dot11 = Vector3.Dot(alongB, alongB);
        writer.Write((float)dot00);
        writer.Write((float)dot01);
        writer.Write((float)dot11);
        writer.Write((float)(1 / ((dot00 * dot11) - (dot01 * dot01))));
        writer.Write((byte)0);

        var middle = (corners[0] + corners[1] + corners[2]) / 3;
        // Sides come in the same order as the neighbours above. Twice the way from the middle to a
        // side's midpoint is as long as the way from the middle to the opposite corner; in the
        // triangle with two sides of 100 that is 74.5 for each of those, cut to 74.
        for (var side = 0; side < 3; side++)
            writer.Write((short)(2 * Vector3.Distance(middle, (corners[side] + corners[(side + 1) % 3]) / 2)));
    }
}
