/*
 * Turns texts into ciphered Base64 or hexadecimal and back, with RC4 as the cipher. The base class
 * converts between text and bytes and leaves the bytes to EncryptEx and DecryptEx, which RC4Crypto
 * overrides. Each of those calls builds a new state from the password with GetKey, so the shared
 * instance keeps nothing between calls but Mode.
 */
using System.Globalization;
using System.Text;

namespace Client;

/// <summary>The text forms that byte ciphers share.</summary>
public abstract class CryptoBase
{
    public enum EncoderMode
    {
        Base64Encoder,
        HexEncoder,
    }

    public static readonly Encoding Encode = Encoding.UTF8;

    /// <summary>
    /// Base64 unless set. On the shared RC4 instance a change reaches every caller that passes no
    /// mode of its own.
    /// </summary>
    public EncoderMode Mode;

    public virtual byte[]? EncryptEx(byte[]? data, string? pass) => null;

    public virtual byte[]? DecryptEx(byte[]? data, string? pass) => null;

    public string? Encrypt(string? data, string? pass) => Encrypt(data, pass, Mode);

    public string? Encrypt(string? data, string? pass, EncoderMode em)
    {
        if (data == null || pass == null)
            return null;
        var encrypted = EncryptEx(Encode.GetBytes(data), pass)!;
        // An empty text gives "" as Base64 but null as hexadecimal, since ByteToHex returns null
        // for no bytes.
        return em == EncoderMode.Base64Encoder ? Convert.ToBase64String(encrypted) : ByteToHex(encrypted);
    }

    public string? Decrypt(string? data, string? pass) => Decrypt(data, pass, Mode);

    public string? Decrypt(string? data, string? pass, EncoderMode em)
    {
        if (data == null || pass == null)
            return null;
        // Bad hexadecimal, small letters included, becomes null and passes through DecryptEx as
        // null; bad Base64 throws a FormatException.
        var encrypted = em == EncoderMode.Base64Encoder ? Convert.FromBase64String(data) : HexToByte(data);
        return DecryptEx(encrypted, pass) is { } plain ? Encode.GetString(plain) : null;
    }

    public static string? ByteToHex(byte[]? vByte) => vByte is { Length: > 0 } ? Convert.ToHexString(vByte) : null;

    /// <summary>Pairs of digits and capitals; null for anything else.</summary>
    public static byte[]? HexToByte(string szHex) =>
        szHex.Length > 0 && szHex.Length % 2 == 0 && szHex.All(static letter => letter is (>= '0' and <= '9') or (>= 'A' and <= 'F'))
            ? Convert.FromHexString(szHex)
            : null;
}

/// <summary>The stream cipher of resource contents. It undoes itself.</summary>
public sealed class RC4Crypto : CryptoBase
{
    private const int StateSize = 256;

    public static readonly RC4Crypto RC4 = new();

    public override byte[]? EncryptEx(byte[]? data, string? pass)
    {
        if (data == null || pass == null)
            return null;
        // The state must start afresh for each call: deciphering works only if it XORs with the
        // same byte sequence from the beginning.
        var state = GetKey(Encode.GetBytes(pass), StateSize);
        var result = new byte[data.Length];
        var (i, j) = (0, 0);
        for (var at = 0; at < data.Length; at++)
        {
            i = (i + 1) % StateSize;
            j = (j + state[i]) % StateSize;
            (state[i], state[j]) = (state[j], state[i]);
            result[at] = (byte)(data[at] ^ state[(state[i] + state[j]) % StateSize]);
        }
        return result;
    }

    public override byte[]? DecryptEx(byte[]? data, string? pass) => EncryptEx(data, pass);

    /// <summary>
    /// Shuffles the numbers 0 to kLen - 1 by the password, which needs at least one byte because
    /// its length is a divisor. With "A" (65), j is 65 in the first round and 65 + 1 + 65 = 131 in
    /// the second.
    /// </summary>
    public static byte[] GetKey(byte[] pass, int kLen)
    {
        var state = Enumerable.Range(0, kLen).Select(static value => (byte)value).ToArray();
        for (int i = 0, j = 0; i < kLen; i++)
        {
            j = (j + state[i] + pass[i % pass.Length]) % kLen;
            (state[i], state[j]) = (state[j], state[i]);
        }
        return state;
    }

    /// <summary>No cipher: only the text form.</summary>
    public static string Encrypt(byte[] bytes) => Convert.ToBase64String(bytes);

    public static byte[] Decrypt(string rbytes) => Convert.FromBase64String(rbytes);

    /// <summary>
    /// The separator also follows the last letter: "AB" with "-" gives "41-42-".
    /// </summary>
    public static string ConvertStringToHex(string strASCII, string? separator = null) =>
        string.Concat(strASCII.Select(letter => $"{(int)letter:X2}{separator}"));

    public static string ConvertHexToString(string HexValue, string? separator = null)
    {
        if (!string.IsNullOrEmpty(separator))
            HexValue = HexValue.Replace(separator, "");
        if (HexValue.Length % 2 != 0)
            throw new FormatException("Hexadecimal digits come in pairs.");
        // Each pair becomes one letter with a code from 0 to 255; the pairs are not read as UTF-8.
        return string.Concat(HexValue.Chunk(2).Select(static pair => (char)byte.Parse(pair, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture)));
    }
}
