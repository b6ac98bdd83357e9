using System.Buffers.Binary;

namespace Client;

/// <summary>
/// Cuts the received bytes into frames: each begins with the length of what follows. A length that no frame has means that the
/// stream can't be trusted any more.
/// </summary>
public sealed class ByteArrayBuffer
{
    private const int LengthSize = 4;
    private const int LongestFrame = 16 << 20;

    private byte[] buffer = new byte[8192];
    private int _start;
    private int _end;

    public void pushByteArray(ReadOnlySpan<byte> ba)
    {
        if (_end + ba.Length > buffer.Length)
        {
            var pending = buffer.AsSpan(_start, _end - _start);
            var target = pending.Length + ba.Length > buffer.Length ? new byte[(pending.Length + ba.Length) * 2] : buffer;
            pending.CopyTo(target);
            (buffer, _start, _end) = (target, 0, pending.Length);
        }
        ba.CopyTo(buffer.AsSpan(_end));
        _end += ba.Length;
    }

    /// <summary>Every complete frame without its length; null when there is none. Those before a bad length come first, the exception at the next call.</summary>
    public List<byte[]>? split()
    {
        List<byte[]>? bag = null;
        while (_end - _start >= LengthSize)
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(buffer.AsSpan(_start));
            if (length is < ByteCode.HeadSize or > LongestFrame)
                return bag ?? throw new InvalidDataException($"The server announces a frame of {length} bytes.");
            if (_end - _start - LengthSize < length)
                break;
            (bag ??= []).Add(buffer.AsSpan(_start + LengthSize, length).ToArray());
            _start += LengthSize + length;
        }
        return bag;
    }

    public void clear() => _start = _end = 0;
}
