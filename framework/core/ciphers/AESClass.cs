/*
 * Wraps texts with AES in ECB mode and turns query strings or dictionaries into JSON.
 * randomKeyAndEncryContent draws the key letters and puts them around the Base64 result, and
 * getDecryptPhpContent cuts them off and hands the middle to AesDecrypt. Both directions take
 * their cipher from Cipher, so a change to key or mode there must be matched by whoever reads or
 * writes these texts.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>The wrapping of what is posted to the web interface: each text carries its own key in its first and last letters.</summary>
public static class AESClass
{
    private const int KeyPart = 8;

    public static string randomStr = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    public static string randomKeyAndEncryContent(string? content)
    {
        if (string.IsNullOrEmpty(content))
            return "";
        // Eight and eight ASCII letters give the 16 bytes of an AES-128 key. "hi" is padded to 16
        // bytes, which are 24 letters in Base64, so 40 come out.
        var (before, after) = (getRandomChats(KeyPart, randomStr), getRandomChats(KeyPart, randomStr));
        return before + AesEncrypt(content, before + after) + after;
    }

    /// <summary>What can't be unwrapped comes back as it is.</summary>
    public static string getDecryptPhpContent(string? content)
    {
        if (string.IsNullOrEmpty(content))
            return "";
        // Up to 16 letters would leave nothing between the two key halves.
        if (content.Length <= KeyPart * 2)
            return content;
        try
        {
            return AesDecrypt(content[KeyPart..^KeyPart], content[..KeyPart] + content[^KeyPart..]) ?? content;
        }
        catch (Exception problem) when (problem is CryptographicException or FormatException)
        {
            return content;
        }
    }

    public static string getRandomChats(int num, string? priStr) =>
        num < 1 ? "" : RandomNumberGenerator.GetString(string.IsNullOrEmpty(priStr) ? randomStr : priStr, num);

    public static string? AesEncrypt(string? str, string key)
    {
        if (string.IsNullOrEmpty(str))
            return null;
        using var cipher = Cipher(key);
        return Convert.ToBase64String(cipher.EncryptEcb(Encoding.UTF8.GetBytes(str), PaddingMode.PKCS7));
    }

    public static string? AesDecrypt(string? str, string key)
    {
        if (string.IsNullOrEmpty(str))
            return null;
        using var cipher = Cipher(key);
        return Encoding.UTF8.GetString(cipher.DecryptEcb(Convert.FromBase64String(str), PaddingMode.PKCS7));
    }

    private static Aes Cipher(string key)
    {
        var cipher = Aes.Create();
        // The key must be 16, 24 or 32 bytes long in UTF-8, or this throws a
        // CryptographicException.
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return cipher;
    }

    /// <summary>"a=1&amp;b=2" as a JSON object of texts.</summary>
    public static string decodeSdkStrToJson(string str)
    {
        var values = new JsonObject();
        foreach (var pair in str.Split('&'))
        {
            // Only the first "=" cuts, so "sign=ab==" keeps "ab==" as its value.
            var cut = pair.IndexOf('=');
            if (cut < 0)
                throw new FormatException($"\"{pair}\" has no value.");
            // A repeated name overwrites the earlier value.
            values[pair[..cut]] = pair[(cut + 1)..];
        }
        return values.ToJsonString(JsonUtil.Plain);
    }

    public static string decodeSdkStrToJson(Dictionary<string, string>? dic) =>
        new JsonObject((dic ?? []).Select(static entry => KeyValuePair.Create(entry.Key, (JsonNode?)entry.Value))).ToJsonString(JsonUtil.Plain);
}
