using System.Security.Cryptography;
using System.Text;

namespace Client;

public static class EncryptUtil
{
    public static string convertToMd5(string sourceStr) => convertToMd5(Encoding.UTF8.GetBytes(sourceStr));

    /// <summary>Texts of scripts are bytes, which need not be letters.</summary>
    public static string convertToMd5(byte[] source) => Convert.ToHexStringLower(MD5.HashData(source));
}
