using System.Numerics;

namespace Paths;

/// <summary>The walkable ground of a map, out of its way file. All of it is in map units, hundredths of the engine's.</summary>
public sealed class MapData
{
    // From this version on, vertices and cells have one byte more.
    private const int FlagVersion = 2;

    /// <summary>Null until a file is read, and after <see cref="clear"/>.</summary>
    public NavMesh? nav { get; private set; }

    public int version { get; private set; }

    public Cell[] cellList { get; private set; } = [];

    public Vector3[] verList { get; private set; } = [];

    /// <summary>A damaged file is an <see cref="IOException"/> or an <see cref="InvalidDataException"/>, and changes nothing here.</summary>
    public void read(byte[] br)
    {
        using var reader = new BinaryReader(new MemoryStream(br));
        var fileVersion = reader.ReadByte();
        var hasFlags = fileVersion >= FlagVersion;

        var vertices = new Vector3[ReadCount(reader, hasFlags ? 13 : 12, "vertices")];
        var flags = new byte[hasFlags ? vertices.Length : 0];
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i] = new Vector3(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
            if (hasFlags)
                flags[i] = reader.ReadByte();
        }

        var cells = new Cell[ReadCount(reader, hasFlags ? 37 : 36, "cells")];
        for (var i = 0; i < cells.Length; i++)
            cells[i] = ReadCell(reader, i, vertices, hasFlags);
        foreach (var cell in cells)
            CheckLinks(cell, cells);

        nav = new NavMesh(cells, flags, Bsp2dTreeNode.decode(reader, cells));
        version = fileVersion;
        cellList = cells;
        verList = vertices;
    }

    public void clear()
    {
        nav = null;
        cellList = [];
        verList = [];
    }

    private static int ReadCount(BinaryReader reader, int recordSize, string what)
    {
        var count = reader.ReadInt32();
        var room = (reader.BaseStream.Length - reader.BaseStream.Position) / recordSize;
        if (count < 0 || count > room)
            throw new InvalidDataException($"The way file announces {count} {what} and has room for {room}.");
        return count;
    }

    private static Cell ReadCell(BinaryReader reader, int index, Vector3[] vertices, bool hasFlags)
    {
        var areaId = reader.ReadInt16();
        int p1 = reader.ReadInt16(), p2 = reader.ReadInt16(), p3 = reader.ReadInt16();
        if (!IsVertex(p1) || !IsVertex(p2) || !IsVertex(p3))
            throw new InvalidDataException($"Cell {index} has the corners {p1}, {p2} and {p3}; there are {vertices.Length} vertices.");

        var cell = new Cell(vertices[p1], vertices[p2], vertices[p3]) { areaId = areaId, index = index, p1_index = p1, p2_index = p2, p3_index = p3 };
        cell.getSide(0).setPointIndex(p1, p2);
        cell.getSide(1).setPointIndex(p2, p3);
        cell.getSide(2).setPointIndex(p3, p1);
        for (var side = 0; side < 3; side++)
            cell.links[side] = reader.ReadInt16();
        cell.dot00 = reader.ReadSingle();
        cell.dot01 = reader.ReadSingle();
        cell.dot11 = reader.ReadSingle();
        cell.inverDeno = reader.ReadSingle();
        if (hasFlags)
            cell.areaValue = reader.ReadByte();
        for (var side = 0; side < 3; side++)
            cell.wallDistance[side] = reader.ReadInt16();
        return cell;

        bool IsVertex(int vertex) => vertex >= 0 && vertex < vertices.Length;
    }

    // The search trusts these: it goes back over each link, and a cost below 0 would lead it round in circles.
    private static void CheckLinks(Cell cell, Cell[] cells)
    {
        for (var side = 0; side < 3; side++)
        {
            var link = cell.links[side];
            if (link < 0)
                continue;
            if (link >= cells.Length || cells[link].getArrivalWall(cell.index) < 0)
                throw new InvalidDataException($"Side {side} of cell {cell.index} leads to cell {link}, which does not lead back.");
            if (cell.wallDistance[side] < 0)
                throw new InvalidDataException($"Side {side} of cell {cell.index} costs {cell.wallDistance[side]}.");
        }
    }
}
