/*
 * Writes a binary tree over triangles by recursion: each node names a side of one cell as its
 * dividing line, then come its two halves. The line is chosen so that the larger half is as small
 * as possible. A cell that the line cuts goes into both halves, so the same cell can stand in
 * several leaves.
 */
using System.Numerics;
using Paths;

namespace Builder;

/// <summary>Halves the cells of a way file along their own sides, until few enough are left, and writes the halves one within the other.</summary>
internal static class SearchTree
{
    private const int FewCells = 6;
    private const int MostCells = 255;

    // Sides to choose a line from: more make the tree hardly better.
    private const int Tries = 24;

    public static void Write(BinaryWriter writer, Vector3[][] cells, List<int> held)
    {
        var best = (Cell: held[0], Side: 0);
        // A line must make both halves smaller than the whole to beat this, which is also why the
        // recursion ends. Zero marks a list short enough for a leaf.
        var bestCost = held.Count > FewCells ? held.Count : 0;
        for (var i = 0; i < Tries && held.Count > FewCells; i++)
        {
            // Spreads the tries evenly over the list: of 48 cells, every second one is tried.
            var cell = held[i * held.Count / Tries];
            for (var side = 0; side < 3; side++)
            {
                var left = held.Count(other => Lies(cells, other, cell, side, PointClassification.LEFT_SIDE));
                var right = held.Count(other => Lies(cells, other, cell, side, PointClassification.RIGHT_SIDE));
                if (Math.Max(left, right) < bestCost)
                {
                    bestCost = Math.Max(left, right);
                    best = (cell, side);
                }
            }
        }

        var isLeaf = bestCost == 0 || bestCost == held.Count;
        // The leaf's count is written as a single byte, so more cells would not fit.
        if (isLeaf && held.Count > MostCells)
            throw new InvalidDataException($"{held.Count} triangles of the ground lie one above the other at {cells[held[0]][0]}.");
        writer.Write((short)best.Cell);
        writer.Write((byte)best.Side);
        // A count of 0 tells an inner node from a leaf, which holds at least one cell. A leaf
        // still writes a cell and side, though they divide nothing.
        writer.Write((byte)(isLeaf ? held.Count : 0));
        if (isLeaf)
            held.ForEach(cell => writer.Write((short)cell));
        WriteHalf(PointClassification.LEFT_SIDE);
        WriteHalf(PointClassification.RIGHT_SIDE);

        void WriteHalf(int half)
        {
            // A leaf has no halves, so two false flags end it.
            var within = isLeaf ? [] : held.FindAll(other => Lies(cells, other, best.Cell, best.Side, half));
            writer.Write(within.Count > 0);
            if (within.Count > 0)
                Write(writer, cells, within);
        }
    }

    private static bool Lies(Vector3[][] cells, int other, int cell, int side, int half)
    {
        // One corner in the half is enough.
        foreach (var corner in cells[other])
        {
            if (Line2D.classifyPoint(cells[cell][side], cells[cell][(side + 1) % 3], corner, 0) == half)
                return true;
        }
        return false;
    }
}
