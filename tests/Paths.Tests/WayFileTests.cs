using System.Numerics;

namespace Paths.Tests;

public class WayFileTests
{
    // A square of 1,000 map units out of two cells.
    private static readonly byte[] Square = Convert.FromHexString("""
        02 04000000
        00000000 00000000 00000000 00  00000000 00000000 e8030000 00  e8030000 00000000 e8030000 00  e8030000 00000000 00000000 00
        02000000
        0100 0000 0100 0200 ffff ffff 0100 0024f449 00247449 00247449 ccbc8c2b 00 e902 e902 d701
        0100 0000 0200 0300 0000 ffff ffff 00247449 00247449 0024f449 ccbc8c2b 00 d701 e902 e902
        0000 00 02 0000 0100 00 00
        """.Replace(" ", "").Replace("\n", ""));

    [Test]
    public void A_file_becomes_ground_to_walk_on()
    {
        var map = new MapData();
        map.read(Square);

        Assert.That(map.nav!.findPath(new Vector3(900, 0, 100), new Vector3(100, 0, 900)), Is.EqualTo(new[] { new Vector3(900, 0, 100), new Vector3(100, 0, 900) }));
        Assert.That(map.nav.getRoundCellByPos(new Vector3(1000.5f, 0, 500), 500, -1)!.foundPos, Is.EqualTo(new Vector3(1000, 0, 500)));
        Assert.That(map.nav.getRoundCellByPos(new Vector3(1002, 0, 500), 500, -1), Is.Null);
    }
}
