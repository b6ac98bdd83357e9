using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>Texts under a key text, as the names of encrypted resources are stored.</summary>
public static class StringEncrypt
{
    public static string Encrypt(string text, string key) =>
        Convert.ToBase64String(Encrypt(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(key)));

    public static string Decrypt(string text, string key, Encoding? encoding = null) =>
        (encoding ?? Encoding.UTF8).GetString(Decrypt(Convert.FromBase64String(text), Encoding.UTF8.GetBytes(key)));

    public static byte[] Encrypt(byte[] data, byte[] key)
    {
        using var cipher = Cipher(key);
        return cipher.EncryptEcb(data, PaddingMode.PKCS7);
    }

    public static byte[] Decrypt(byte[] data, byte[] key)
    {
        using var cipher = Cipher(key);
        return cipher.DecryptEcb(data, PaddingMode.PKCS7);
    }

    public static byte[] MakeMD5(byte[] original) => MD5.HashData(original);

    private static TripleDES Cipher(byte[] key)
    {
        var cipher = TripleDES.Create();
        // Two keys: the first one serves again as the third.
        var digest = MakeMD5(key);
        cipher.Key = [.. digest, .. digest[..8]];
        return cipher;
    }
}
