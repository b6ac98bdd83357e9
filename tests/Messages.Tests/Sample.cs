/*
 * Lets tests handle messages without knowing their classes. Fill and Value call each other for
 * nested messages, so a class that contained itself would never end. Difference goes down in the
 * same way and returns the path of the first mismatch, such as ".steps[0].pixel_x: 1 / 2"; lists
 * of unequal length already differ as a whole. Decode reads into an instance that the caller
 * brings.
 */
using System.Collections;
using Proto;

namespace Messages.Tests;

/// <summary>Fills, compares and encodes messages of any class through the descriptions of their fields.</summary>
internal static class Sample
{
    /// <summary>Values that are not the default, so that each of them must arrive.</summary>
    public static T Fill<T>(T message, Random random) where T : ProtoMessage
    {
        foreach (var field in message.fields)
        {
            if (!field.is_array())
            {
                field.set_value(message, Value(field, random, message.GetType()));
                continue;
            }
            // The list must exist already, as it is filled in place. It gets one or two elements,
            // because the upper limit of Next is exclusive.
            var list = (IList)field.get_value(message)!;
            for (var count = random.Next(1, 3); count > 0; count--)
                list.Add(Value(field, random, message.GetType()));
        }
        return message;
    }

    /// <summary>
    /// The arms have no common type, so each value is boxed as its own, an int as int and a uint as
    /// uint. The casts to ulong turn negative numbers into ones with the highest bit set, which
    /// need the longest encoding.
    /// </summary>
    private static object Value(ProtoField field, Random random, Type owner) => field.base_field_type() switch
    {
        1 => random.Next(2) == 0 ? random.Next(1, 300) : -random.Next(1, int.MaxValue),
        2 => random.NextInt64(long.MinValue, 0),
        3 => (uint)random.NextInt64(1, uint.MaxValue),
        4 => (ulong)random.NextInt64(long.MinValue, 0),
        5 => random.NextSingle() + 1,
        6 => -random.NextDouble() - 1,
        7 => "a\0é世🙂"[..random.Next(1, 5)],
        8 => Fill((ProtoMessage)Activator.CreateInstance(owner.Assembly.GetType("Proto." + field.field_type_name)!)!, random),
        9 => new byte[] { 0, (byte)random.Next(256) },
        10 => true,
        _ => throw new ArgumentException($"{owner.Name}.{field.name} has the unknown type {field.field_type}."),
    };

    /// <summary>Where two messages differ, or null.</summary>
    public static string? Difference(object? one, object? other, string path = "") => (one, other) switch
    {
        (ProtoMessage a, ProtoMessage b) when a.GetType() == b.GetType() => a.fields
            .Select(field => Difference(field.get_value(a), field.get_value(b), $"{path}.{field.name}"))
            .FirstOrDefault(difference => difference != null),
        (IList a, IList b) when a.Count == b.Count => Enumerable.Range(0, a.Count)
            .Select(i => Difference(a[i], b[i], $"{path}[{i}]"))
            .FirstOrDefault(difference => difference != null),
        _ => Equals(one, other) ? null : $"{path}: {one ?? "null"} / {other ?? "null"}",
    };

    /// <summary>
    /// Doesn't reset the instance first, so whatever Deserialize fails to clear shows in a
    /// comparison.
    /// </summary>
    public static T Decode<T>(T into, byte[] body) where T : ProtoMessage
    {
        using var reader = new ProtoReaderStream();
        reader.set_stream(new MemoryStream(body));
        into.Deserialize(reader);
        return into;
    }
}
