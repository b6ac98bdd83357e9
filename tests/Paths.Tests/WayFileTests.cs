/*
 * Tests the reader of way files with a tiny file written out in hex: it must become usable ground,
 * and damaged copies must be refused with an orderly exception. The damage is done at fixed
 * offsets, so a change to the bytes of Square means working out Tree and the offsets of the test
 * cases again.
 */
using System.Numerics;

namespace Paths.Tests;

public class WayFileTests
{
    // A square of 1,000 map units out of two cells; each line of numbers is a record of the file.
    private static readonly byte[] Square = Convert.FromHexString("""
        02 04000000
        00000000 00000000 00000000 00  00000000 00000000 e8030000 00  e8030000 00000000 e8030000 00  e8030000 00000000 00000000 00
        02000000
        0100 0000 0100 0200 ffff ffff 0100 0024f449 00247449 00247449 ccbc8c2b 00 e902 e902 d701
        0100 0000 0200 0300 0000 ffff ffff 00247449 00247449 0024f449 ccbc8c2b 00 d701 e902 e902
        0000 00 02 0000 0100 00 00
        """.Replace(" ", "").Replace("\n", ""));

    /// <summary>
    /// Where the search tree begins: 5 bytes of head, 4 vertices of 13, the cell count of 4 and 2
    /// cells of 37.
    /// </summary>
    private const int Tree = 135;

    [Test]
    public void A_file_becomes_ground_to_walk_on()
    {
        // Bytes after the tree are ignored.
        var nav = Read([.. Square, 1, 2, 3]).nav!;

        Assert.That(nav.findPath(new Vector3(900, 0, 100), new Vector3(100, 0, 900)), Is.EqualTo(new[] { new Vector3(900, 0, 100), new Vector3(100, 0, 900) }));
        // Half a unit beyond the rim is moved back onto it, two units are too far.
        Assert.That(nav.getRoundCellByPos(new Vector3(1000.5f, 0, 500), 500, -1)!.foundPos, Is.EqualTo(new Vector3(1000, 0, 500)));
        Assert.That(nav.getRoundCellByPos(new Vector3(1002, 0, 500), 500, -1), Is.Null);
        Assert.That(nav.getRoundCellByPos(new Vector3(500, 0, 500), 500, 2), Is.Null, "another area");
    }

    [Test]
    public void A_file_that_ends_early_is_an_error()
    {
        for (var length = 0; length < Square.Length; length++)
            Refuses(Square[..length], $"cut after {length} bytes");
    }

    /// <summary>
    /// Numbers are little-endian, so ffffff7f is 2,147,483,647. The first cell starts at 61, with
    /// its corners from 63, its links from 69 and its costs from 92. Its third link, at 73, leads
    /// to cell 1; 2 would be no cell and 0 the cell itself.
    /// </summary>
    [TestCase(1, "ffffffff", TestName = "vertices below zero")]
    [TestCase(1, "ffffff7f", TestName = "billions of vertices")]
    [TestCase(57, "ffffff7f", TestName = "billions of cells")]
    [TestCase(63, "0400", TestName = "a corner at no vertex")]
    [TestCase(73, "0200", TestName = "a link to no cell")]
    [TestCase(73, "0000", TestName = "a link that does not lead back")]
    [TestCase(96, "ffff", TestName = "a cost below zero")]
    [TestCase(Tree, "0200", TestName = "a tree that divides by no cell")]
    [TestCase(Tree + 2, "03", TestName = "a tree that divides by no side")]
    [TestCase(Tree + 4, "0200", TestName = "a tree that holds no cell")]
    public void A_file_with_a_wrong_number_is_an_error(int at, string bytes)
    {
        var damaged = (byte[])Square.Clone();
        Convert.FromHexString(bytes).CopyTo(damaged, at);
        Refuses(damaged, "wrong number");
    }

    // Left: the next node follows at once. Right: after the mark that there is no left one.
    [TestCase("0000000001", TestName = "a tree of 100,000 nodes to the left")]
    [TestCase("000000000001", TestName = "a tree of 100,000 nodes to the right")]
    public void An_endless_tree_is_an_error(string node)
    {
        var tree = Enumerable.Repeat(Convert.FromHexString(node), 100_000).SelectMany(static bytes => bytes);
        // The zeros complete the last node and the open marks of the others, so the file doesn't
        // just end early and its depth must be what is refused. A reader that recursed without
        // limit would overflow the stack and take the test run down.
        Refuses([.. Square[..Tree], .. tree, .. new byte[100_010]], "endless tree");
    }

    /// <summary>
    /// The end of a stream is an IOException, but InvalidDataException is not, so both are named.
    /// An index out of range or a lack of memory counts as a failure.
    /// </summary>
    private static void Refuses(byte[] file, string what) =>
        Assert.That(() => Read(file), Throws.InstanceOf<IOException>().Or.InstanceOf<InvalidDataException>(), what);

    private static MapData Read(byte[] file)
    {
        var map = new MapData();
        map.read(file);
        return map;
    }
}
