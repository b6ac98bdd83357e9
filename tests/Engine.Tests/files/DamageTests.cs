namespace Engine.Tests;

/// <summary>Downloads can arrive damaged. They must fail, and not take the program with them.</summary>
public class DamageTests
{
    [TestCase("", TestName = "No picture: nothing")]
    [TestCase("89504E470D0A1A0A0000000D49484452", TestName = "No picture: a PNG that ends in its head")]
    [TestCase("89504E470D0A1A0A0000000D494844520000FFFF0000FFFF0806000000", TestName = "No picture: a PNG that claims 16 GB")]
    [TestCase("FFD8FFE0FFFF4A464946", TestName = "No picture: a JPEG that skips beyond its end")]
    public void A_damaged_picture_is_none(string bytes) => Assert.That(Texture.Decode(Convert.FromHexString(bytes)), Is.Null);

    /// <summary>The library that draws letters follows wrong offsets anywhere, which no catch survives.</summary>
    [TestCase(0, Description = "the list of fonts")]
    [TestCase(113, Description = "a table's name")]
    [TestCase(700, Description = "which letters there are")]
    [TestCase(3785100, Description = "where they are")]
    [TestCase(1000000, Description = "a letter")]
    [TestCase(-1, Description = "cut off")]
    public void A_damaged_font_is_refused(int at)
    {
        using var stream = typeof(UiFont).Assembly.GetManifestResourceStream("font.ttc")!;
        var file = new byte[stream.Length];
        stream.ReadExactly(file);
        if (at < 0)
            file = file[..3_800_000];
        else
            file[at] ^= 0x55;
        Assert.That(() => new UiFont(file), Throws.TypeOf<InvalidDataException>());
    }
}
