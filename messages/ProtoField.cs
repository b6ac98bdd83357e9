using System.Collections.Concurrent;
using System.Reflection;

namespace Proto;

/// <summary>One field of a message class: what it is called, where it stands and what it holds.</summary>
public sealed class ProtoField
{
    // What field_type can be; a list adds 100.
    public const int Int32 = 1;
    public const int Int64 = 2;
    public const int Uint32 = 3;
    public const int Uint64 = 4;
    public const int Float = 5;
    public const int Double = 6;
    public const int String = 7;
    public const int Record = 8;
    public const int Bytes = 9;
    public const int Bool = 10;

    private static readonly ConcurrentDictionary<Type, ProtoField[]> Known = new();

    // Records and lists are properties, because they are made when first asked for.
    private readonly FieldInfo? _field;
    private readonly PropertyInfo? _property;

    private ProtoField(Type type, string description, int number)
    {
        var words = description.Split(' ');
        name = words[0];
        this.number = number;
        field_type = int.Parse(words[1]);
        field_type_name = words.Length > 2 ? words[2] : null;
        (_field, _property) = (type.GetField(name), type.GetProperty(name));
    }

    public string name { get; }

    /// <summary>From 1, as it stands in the encoded body.</summary>
    public int number { get; }

    public int field_type { get; }

    public Type member_type => _field?.FieldType ?? _property!.PropertyType;

    /// <summary>The record's class name, for records and lists of them.</summary>
    public string? field_type_name { get; }

    public int base_field_type() => field_type % 100;

    public bool is_array() => field_type / 100 == 1;

    public object? get_value(ProtoMessage message) => _field != null ? _field.GetValue(message) : _property!.GetValue(message);

    public void set_value(ProtoMessage message, object? value)
    {
        _field?.SetValue(message, value);
        _property?.SetValue(message, value);
    }

    internal static ProtoField[] describe(Type type, string schema) => Known.TryGetValue(type, out var known)
        ? known
        : Known[type] = [.. schema.Split(';', StringSplitOptions.RemoveEmptyEntries).Select((line, i) => new ProtoField(type, line, i + 1))];
}
