using System.Collections.Concurrent;
using System.Reflection;

namespace Proto;

/// <summary>One field of a message class: what it is called, where it stands and what it holds.</summary>
public sealed class ProtoField
{
    private static readonly ConcurrentDictionary<Type, ProtoField[]> Known = new();

    private readonly FieldInfo _member;

    private ProtoField(Type type, string description, int number)
    {
        var words = description.Split(' ');
        name = words[0];
        this.number = number;
        field_type = int.Parse(words[1]);
        field_type_name = words.Length > 2 ? words[2] : null;
        _member = type.GetField(name)!;
    }

    public string name { get; }

    /// <summary>From 1, as it stands in the encoded body.</summary>
    public int number { get; }

    /// <summary>
    /// 1 int32, 2 int64, 3 uint32, 4 uint64, 5 float, 6 double, 7 string, 8 record, 9 bytes, 10 bool; a list adds 100.
    /// </summary>
    public int field_type { get; }

    /// <summary>The record's class name, for records and lists of them.</summary>
    public string? field_type_name { get; }

    public int base_field_type() => field_type % 100;

    public bool is_array() => field_type / 100 == 1;

    public object? get_value(ProtoMessage message) => _member.GetValue(message);

    public void set_value(ProtoMessage message, object? value) => _member.SetValue(message, value);

    internal static ProtoField[] describe(Type type, string schema) => Known.TryGetValue(type, out var known)
        ? known
        : Known[type] = [.. schema.Split(';', StringSplitOptions.RemoveEmptyEntries).Select((line, i) => new ProtoField(type, line, i + 1))];
}
