/*
 * Tests how findPath straightens a way, on a map small enough to work out by hand. ThreeByThree
 * writes a way file byte by byte, with vertices, cells and a search tree of one leaf, and lets
 * MapData read it. The order of the writes is the file format, so it must match what MapData.read
 * expects.
 */
using System.Numerics;

namespace Paths.Tests;

public class CornerTests
{
    private const int Fields = 3;

    // The way leads around the middle. In the open it is straightened afterwards, but never through a hole.
    [TestCase(1, true, ExpectedResult = 2)]
    [TestCase(0, true, ExpectedResult = 4)]
    [TestCase(1, false, ExpectedResult = 4)]
    public int Corners_in_the_open_are_cut(byte flag, bool hasMiddle)
    {
        // From the middle of the left field to the middle of the right one, straight across the
        // centre. Two points are a direct way, four have two bends.
        var way = ThreeByThree(flag, hasMiddle).nav!.findPath(new Vector3(500, 0, 1500), new Vector3(2500, 0, 1500))!;
        return way.Count;
    }

    /// <summary>A square of nine fields, each 1,000 map units wide. Nobody likes to walk through the one in the middle.</summary>
    /// <param name="flag">Of all vertices; 1 in the open.</param>
    private static MapData ThreeByThree(byte flag, bool hasMiddle)
    {
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write((byte)2);
        to.Write((Fields + 1) * (Fields + 1));
        for (var vertex = 0; vertex < (Fields + 1) * (Fields + 1); vertex++)
        {
            to.Write((int)Place(vertex).X);
            to.Write(0);
            to.Write((int)Place(vertex).Z);
            to.Write(flag);
        }
        var cells = new List<(int[] Corners, int Cost)>();
        for (var field = 0; field < Fields * Fields; field++)
        {
            var isMiddle = field == Fields * Fields / 2;
            if (isMiddle && !hasMiddle)
                continue;
            // A row has one more vertex than fields. Field 4 starts at vertex 5 and gives the
            // cells 5, 9, 10 and 5, 10, 6.
            var corner = (field / Fields * (Fields + 1)) + (field % Fields);
            // Has to stay below 32,768, since costs are written as shorts.
            var cost = isMiddle ? 30_000 : 500;
            cells.Add(([corner, corner + Fields + 1, corner + Fields + 2], cost));
            cells.Add(([corner, corner + Fields + 2, corner + 1], cost));
        }
        to.Write(cells.Count);
        foreach (var (corners, cost) in cells)
        {
            Short(1, corners[0], corners[1], corners[2]);
            // A neighbour runs along the shared side in the opposite direction: 10 to 5 in one
            // cell is 5 to 10 in the other. FindIndex gives -1 where there is none, at the rim and
            // around the hole.
            for (var side = 0; side < 3; side++)
                Short(cells.FindIndex(other => Enumerable.Range(0, 3).Any(k => other.Corners[k] == corners[(side + 1) % 3] && other.Corners[(k + 1) % 3] == corners[side])));
            // Products for testing whether a point lies in the triangle. Cell 5, 9, 10 has
            // 2,000,000, 1,000,000 and 1,000,000, and the last number is 1 / 10^12. A triangle
            // without area would divide by zero.
            var (ca, ba) = (Place(corners[2]) - Place(corners[0]), Place(corners[1]) - Place(corners[0]));
            var (caca, caba, baba) = (Vector3.Dot(ca, ca), Vector3.Dot(ca, ba), Vector3.Dot(ba, ba));
            foreach (var number in new[] { caca, caba, baba, 1 / ((caca * baba) - (caba * caba)) })
                to.Write(number);
            to.Write((byte)0);
            Short(cost, cost, cost);
        }
        // One leaf with all cells.
        Short(0);
        to.Write((byte)0);
        // The count is one byte; there are 18 cells, or 16 around a hole.
        to.Write((byte)cells.Count);
        Short([.. Enumerable.Range(0, cells.Count)]);
        // Two zero bytes: no left node and no right one.
        Short(0);
        var map = new MapData();
        map.read(file.ToArray());
        return map;

        void Short(params int[] values)
        {
            foreach (var value in values)
                to.Write((short)value);
        }
    }

    private static Vector3 Place(int vertex) => new(vertex % (Fields + 1) * 1000, 0, vertex / (Fields + 1) * 1000);
}
