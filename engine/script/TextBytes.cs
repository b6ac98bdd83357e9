using System.Buffers;
using System.Text;

namespace Engine;

/// <summary>
/// Texts whose bytes come out as they went in. Scripts keep bytes in strings, and cut letters in half; what is no UTF-8 travels in a
/// text as lone surrogates, which no proper text holds.
/// </summary>
internal static class TextBytes
{
    private const int FirstStray = 0xDC00;
    private const char LeastStray = '\uDC80';
    private const char LargestStray = '\uDCFF';
    private const char Unreadable = '\uFFFD';

    public static string Read(ReadOnlySpan<byte> bytes)
    {
        var plain = Encoding.UTF8.GetString(bytes);
        if (!plain.Contains(Unreadable))
            return plain;
        var text = new StringBuilder();
        while (!bytes.IsEmpty)
        {
            if (Rune.DecodeFromUtf8(bytes, out var letter, out var used) == OperationStatus.Done)
            {
                text.Append(letter.ToString());
                bytes = bytes[used..];
            }
            else
            {
                text.Append((char)(FirstStray + bytes[0]));
                bytes = bytes[1..];
            }
        }
        return text.ToString();
    }

    /// <summary>Whether the text may hold bytes that are none of it; the second halves of emojis look alike.</summary>
    public static bool MayHoldStrays(ReadOnlySpan<char> text) => text.ContainsAnyInRange(LeastStray, LargestStray);

    public static byte[] Write(ReadOnlySpan<char> text)
    {
        var bytes = new MemoryStream();
        Span<byte> encoded = stackalloc byte[4];
        while (!text.IsEmpty)
        {
            var isLetter = Rune.DecodeFromUtf16(text, out var letter, out var used) == OperationStatus.Done;
            if (!isLetter && text[0] is >= LeastStray and <= LargestStray)
                bytes.WriteByte((byte)(text[0] - FirstStray));
            else
                bytes.Write(encoded[..letter.EncodeToUtf8(encoded)]);
            text = text[used..];
        }
        return bytes.ToArray();
    }
}
