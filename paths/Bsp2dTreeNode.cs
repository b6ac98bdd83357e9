using System.Numerics;

namespace Paths;

/// <summary>Halves the map along a side of a cell, down to leaves that hold a few cells each: the ones that may lie under a point.</summary>
public sealed class Bsp2dTreeNode
{
    private const float OnLine = 1e-6f;

    private readonly Line2D line2d;
    private readonly int[] containCell;
    private Bsp2dTreeNode? leftNode;
    private Bsp2dTreeNode? rightNode;

    private Bsp2dTreeNode(BinaryReader reader, Cell[] cells)
    {
        var cellid = reader.ReadInt16();
        var lineid = reader.ReadByte();
        if (cellid < 0 || cellid >= cells.Length || lineid > 2)
            throw new InvalidDataException($"The search tree divides by side {lineid} of cell {cellid}; there are {cells.Length} cells.");
        line2d = cells[cellid].getSide(lineid);

        var count = reader.ReadByte();
        containCell = count == 0 ? [] : new int[count];
        for (var i = 0; i < count; i++)
        {
            containCell[i] = reader.ReadInt16();
            if (containCell[i] < 0 || containCell[i] >= cells.Length)
                throw new InvalidDataException($"The search tree holds cell {containCell[i]}; there are {cells.Length}.");
        }
    }

    /// <summary>Reads a node and all below it. The file may be damaged, so neither reading nor searching goes down by recursion.</summary>
    public static Bsp2dTreeNode decode(BinaryReader reader, Cell[] cells)
    {
        // No side divides twice on the way down.
        var deepest = (3 * cells.Length) + 1;
        var root = new Bsp2dTreeNode(reader, cells);
        var rightToRead = new Stack<(Bsp2dTreeNode Node, int Depth)>();
        var node = root;
        var depth = 1;
        while (true)
        {
            if (reader.ReadByte() != 0)
            {
                rightToRead.Push((node, depth));
                node = node.leftNode = new Bsp2dTreeNode(reader, cells);
            }
            else
            {
                while (reader.ReadByte() == 0)
                {
                    if (!rightToRead.TryPop(out var above))
                        return root;
                    (node, depth) = above;
                }
                node = node.rightNode = new Bsp2dTreeNode(reader, cells);
            }
            if (++depth > deepest)
                throw new InvalidDataException($"The search tree is {depth} nodes deep, for {cells.Length} cells.");
        }
    }

    /// <summary>Adds the cells that may lie under a point; the ones on the left of a line first, when the point lies on it.</summary>
    /// <param name="open">Empty, and empty again afterwards.</param>
    public void findPoints(Vector3 vec, List<int> found, Stack<Bsp2dTreeNode> open)
    {
        for (var node = this; node != null || open.TryPop(out node);)
        {
            if (node.containCell.Length > 0)
            {
                found.AddRange(node.containCell);
                node = null;
                continue;
            }
            var side = node.line2d.classifyPoint(vec, OnLine);
            if (side == PointClassification.ON_LINE && node.rightNode != null)
                open.Push(node.rightNode);
            node = side == PointClassification.RIGHT_SIDE ? node.rightNode : node.leftNode;
        }
    }
}
