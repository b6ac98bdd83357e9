/*
 * Pins the exact bytes and texts of the ciphers and byte formats, since whoever is at the other
 * end must read the same. Fixed results catch a change that a mere round trip would miss; round
 * trips cover what is random or has several forms.
 */
using System.Text;

namespace Client.Tests;

/// <summary>Formats that peers and stored files speak.</summary>
public class CipherTests
{
    [Test]
    public void Ciphers_give_the_published_results()
    {
        Assert.That(Convert.ToHexString(RC4Crypto.RC4.EncryptEx("Plaintext"u8.ToArray(), "Key")!), Is.EqualTo("BBF316E8D940AF0AD3"));
        Assert.That(StringEncrypt.Encrypt("maps/Größe", "key"), Is.EqualTo("LJG5UU2Xg+FTCuFG5YW/rg=="));
        Assert.That(StringEncrypt.Decrypt("LJG5UU2Xg+FTCuFG5YW/rg==", "key"), Is.EqualTo("maps/Größe"));
        // Only the text is passed, so what is needed to read it travels along: eight characters
        // stand before the Base64 part and eight after it.
        Assert.That(AESClass.getDecryptPhpContent("abcdefgh5fn4CFtOAiWJUM44oUbAqg==12345678"), Is.EqualTo("hello"));
        var blocks = new DESKey();
        blocks.setPassWord("8bytekey");
        // Eleven bytes are filled up to two blocks of eight, so 16 bytes come out.
        Assert.That(Convert.ToHexStringLower(blocks.Encrypt("eightbyt123"u8.ToArray())), Is.EqualTo("52a0f38db2477877488173e1bdb2fb6e"));
    }

    [Test]
    public void Bytes_have_two_text_forms()
    {
        Assert.That(RC4Crypto.ConvertHexToString(RC4Crypto.ConvertStringToHex("ab=", "-"), "-"), Is.EqualTo("ab="));
        Assert.That(() => RC4Crypto.ConvertHexToString("616"), Throws.TypeOf<FormatException>());
        // Unlike ConvertHexToString, this answers null for odd or wrong digits and does not throw.
        Assert.That(new[] { "", "0", "0g", "0a" }.Select(CryptoBase.HexToByte), Is.All.Null);
        // Runs over the enum, so a new mode is tested as soon as it exists.
        foreach (var form in Enum.GetValues<CryptoBase.EncoderMode>())
            Assert.That(RC4Crypto.RC4.Decrypt(RC4Crypto.RC4.Encrypt("Größe", "key", form), "key", form), Is.EqualTo("Größe"));
        Assert.That(RC4Crypto.RC4.Decrypt("no hex", "key", CryptoBase.EncoderMode.HexEncoder), Is.Null);
    }

    [Test]
    public void A_post_carries_its_own_key()
    {
        var wrapped = AESClass.randomKeyAndEncryContent("{\"a\":\"ü\"}");
        Assert.That(AESClass.getDecryptPhpContent(wrapped), Is.EqualTo("{\"a\":\"ü\"}"));
        // Text that is not wrapped comes back unchanged. Sixteen letters leave nothing between the
        // two eights. In the last one the middle, "bcdefgh/", is valid Base64 but gives only six
        // bytes, which is no whole cipher block.
        foreach (var plain in new[] { "", "16 letters long.", "no wrapping at all, but long", "ünäütöräbcdefgh/ÄÖÜßÄÖÜß" })
            Assert.That(AESClass.getDecryptPhpContent(plain), Is.EqualTo(plain));
        Assert.That(AESClass.decodeSdkStrToJson("a=1&b=x\"y"), Is.EqualTo("{\"a\":\"1\",\"b\":\"x\\\"y\"}"));
    }

    [Test]
    public void A_wrapped_reply_of_the_server_is_read() => Assert.That(
        Utils.Decode("3YWJleUp5WlhNaU9qQXNJbU5rYmw5b2IzTjBJam9pTVRJM0xqQXVNQzR4T2pnd09EQWlmUXx8Mg||xyz")!["cdn_host"]!.GetValue<string>(),
        Is.EqualTo("127.0.0.1:8080"));

    /// <summary>
    /// The four numbers become hexadecimal behind the prefix: 192.0 is c000 and 2.10 is 020a. IPv6
    /// addresses and names stay as they are, even a name of four parts.
    /// </summary>
    [TestCase("192.0.2.10", ExpectedResult = "64:ff9b::c000:020a")]
    [TestCase("2001:db8::1", ExpectedResult = "2001:db8::1")]
    [TestCase("one.realm.example.org", ExpectedResult = "one.realm.example.org")]
    public string An_address_of_four_numbers_has_a_form_for_newer_networks(string address) => new Connection(null, 0, 1).FromIPv4ToIPv6(address);

    [Test]
    public void What_a_byte_array_writes_it_reads()
    {
        var writer = new WriteByteArray();
        writer.writeInt32(-5);
        writer.writeInt16(-2);
        writer.writeByte(200);
        writer.writeBool(true);
        writer.writeByteList([1, 2]);
        writer.writeString("Größe");
        var reader = new ByteArray(writer.getBytes());
        // Fields carry no names, so they must be read in the order in which they were written. 200
        // stays 200: the byte has no sign.
        Assert.That((reader.readInt32(), reader.readInt16(), reader.readInt8(), reader.readBool()), Is.EqualTo((-5, -2, 200, true)));
        Assert.That(reader.readByteList(), Is.EqualTo(new byte[] { 1, 2 }));
        Assert.That(reader.readString(), Is.EqualTo("Größe"));
        Assert.Throws<ArgumentOutOfRangeException>(() => reader.readByte());
        // 40000 is more than the 32767 that a signed 16-bit length can tell.
        Assert.Throws<ArgumentException>(() => writer.writeString(new string('x', 40000)));
        Assert.That(Encoding.UTF8.GetString(new ByteArray(null).bytes), Is.Empty);
    }
}
