/*
 * Gives text and byte conversions that take their input and return what NotBuilt.Answer makes of
 * it. The key plays no part in the result, and no state is kept between calls.
 */
using Engine;

namespace Client;

public static class StringEncrypt
{
    [NotBuilt] public static string Encrypt(string content, string key) => NotBuilt.Answer(content);

    [NotBuilt] public static string Decrypt(string content, string key) => NotBuilt.Answer(content);
}

public sealed class RC4Crypto
{
    [NotBuilt] public static string ConvertStringToHex(string text) => NotBuilt.Answer(text);

    [NotBuilt] public static string ConvertHexToString(string text) => NotBuilt.Answer(text);

    [NotBuilt] public byte[] EncryptEx(byte[] data, string key) => NotBuilt.Answer(data);

    [NotBuilt] public byte[] DecryptEx(byte[] data, string key) => NotBuilt.Answer(data);
}
