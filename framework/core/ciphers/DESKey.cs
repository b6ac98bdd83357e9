using System.Security.Cryptography;
using System.Text;

namespace Client;

/// <summary>A cipher of blocks of eight bytes; the last one is filled up with zeros. The client offers it to games and does not use it itself.</summary>
public sealed class DESKey
{
    private byte[] key = [];

    public void setPassWord(string sKey) => key = Encoding.UTF8.GetBytes(sKey);

    public byte[] Encrypt(byte[] inputByteArray)
    {
        using var cipher = Cipher();
        return cipher.EncryptEcb(inputByteArray, PaddingMode.Zeros);
    }

    public byte[] Decrypt(byte[] inputByteArray)
    {
        using var cipher = Cipher();
        return cipher.DecryptEcb(inputByteArray, PaddingMode.Zeros);
    }

    private DES Cipher()
    {
        var cipher = DES.Create();
        cipher.Key = key;
        return cipher;
    }
}

/// <summary>Mixes a text into bytes; doing it twice undoes it.</summary>
public static class MyEncDec
{
    public static byte[]? EncEx(byte[]? data, string? pass)
    {
        var key = Encoding.UTF8.GetBytes(pass ?? Settings.Current.MixKey);
        return data?.Select((part, i) => (byte)(part ^ key[i % key.Length])).ToArray();
    }

    public static byte[]? DecEx(byte[]? data, string? pass) => EncEx(data, pass);
}
