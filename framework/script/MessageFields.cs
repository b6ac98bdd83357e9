/*
 * Moves values between Lua and protobuf messages by looking up field descriptions at run time.
 * Open gives scripts single fields through Get and Set, while Fill and Read carry whole tables, as
 * Pb2 needs them. Values from Lua pass through Convert, which uses ListOf or ConvertOne to reach
 * the field's type; a nested table leads through RecordOf back to Fill, so the recursion follows
 * the nesting of the table.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Proto;

namespace Client;

/// <summary>
/// The fields of any message by name, driven by the descriptions that the messages carry. Scripts see a message as an object
/// with these fields: message.role_id = 5. A list comes as a table of its own; to change it, assign the table.
/// </summary>
public static class MessageFields
{
    internal static void Open(LuaState lua) => lua.OpenFields(typeof(ProtoMessage), Get, Set);

    private static object? Get(object message, string name) => FieldOf(message, name).get_value((ProtoMessage)message);

    private static void Set(object message, string name, object? value)
    {
        var field = FieldOf(message, name);
        // Conversion comes first, so a value that can't be converted leaves the field as it was.
        field.set_value((ProtoMessage)message, Convert(field, value));
    }

    private static ProtoField FieldOf(object message, string name) =>
        Array.Find(((ProtoMessage)message).fields, field => field.name == name)
        ?? throw new ArgumentException(Spelling.NoMember(message.GetType().Name, name, ((ProtoMessage)message).fields.Select(static field => field.name)));

    /// <summary>
    /// Fields that the table lacks are not touched. An unknown name or a bad value throws midway,
    /// and fields set before it stay set. Releasing the table is left to the caller.
    /// </summary>
    public static void Fill(ProtoMessage message, LuaTable values)
    {
        foreach (var (key, value) in values.ToPairs())
        {
            var field = FieldOf(message, LuaText.Of(key));
            // Bytes would not survive as a text.
            field.set_value(message, Convert(field, field.field_type == ProtoField.Bytes ? values.Get<byte[]>(field.name) : value));
        }
    }

    public static LuaFields Read(ProtoMessage message)
    {
        var values = new LuaFields();
        foreach (var field in message.fields)
        {
            var value = field.get_value(message);
            // The test for Record keeps out byte arrays and lists of plain values, which are IList
            // too and are passed on as they are.
            values[field.name] = value switch
            {
                ProtoMessage record => Read(record),
                IList records when field.base_field_type() == ProtoField.Record => records.Cast<ProtoMessage>().Select(Read).ToArray(),
                _ => value,
            };
        }
        return values;
    }

    private static object? Convert(ProtoField field, object? value)
    {
        try
        {
            // For an Int32 field the text "abc" gives a FormatException and 3000000000 an
            // OverflowException; both become an error naming the field. An ArgumentException from
            // a nested record passes through, so the innermost field is named.
            return field.is_array() ? ListOf(field, (LuaTable?)value) : ConvertOne(field, value);
        }
        catch (Exception problem) when (problem is FormatException or InvalidCastException or OverflowException)
        {
            // A message with something else in it would go out, and nobody would know why it has no effect.
            throw new ArgumentException($"\"{field.name}\" can't be {LuaText.Given(value)}", problem);
        }
    }

    private static IList ListOf(ProtoField field, LuaTable? items)
    {
        // Made as the type that the field declares, so its Add needs items of the exact element
        // type. A null table gives an empty list.
        var list = (IList)Activator.CreateInstance(field.member_type)!;
        foreach (var item in items?.ToArray() ?? [])
            list.Add(ConvertOne(field, item));
        items?.Release();
        return list;
    }

    /// <summary>
    /// Null becomes 0 or false for numbers and Bool, and a new record for a record field.
    /// Whole-number fields round halves to the even number, so 2.5 gives 2. For Uint64, -1 gives
    /// 18446744073709551615.
    /// </summary>
    private static object? ConvertOne(ProtoField field, object? value) => field.base_field_type() switch
    {
        ProtoField.Int32 => System.Convert.ToInt32(value, CultureInfo.InvariantCulture),
        ProtoField.Int64 => System.Convert.ToInt64(value, CultureInfo.InvariantCulture),
        ProtoField.Uint32 => System.Convert.ToUInt32(value, CultureInfo.InvariantCulture),
        // The upper half is negative in Lua.
        ProtoField.Uint64 => unchecked((ulong)System.Convert.ToInt64(value, CultureInfo.InvariantCulture)),
        ProtoField.Float => System.Convert.ToSingle(value, CultureInfo.InvariantCulture),
        ProtoField.Double => System.Convert.ToDouble(value, CultureInfo.InvariantCulture),
        ProtoField.Bool => System.Convert.ToBoolean(value, CultureInfo.InvariantCulture),
        ProtoField.String => value is LuaReference ? throw new InvalidCastException() : LuaText.Of(value),
        ProtoField.Bytes => value is string text ? System.Text.Encoding.UTF8.GetBytes(text) : (byte[]?)value,
        _ => value as ProtoMessage ?? RecordOf(field, (LuaTable?)value),
    };

    private static ProtoMessage RecordOf(ProtoField field, LuaTable? values)
    {
        var record = ProtoFactory.Instance().create_instance(field.field_type_name!)!;
        if (values != null)
        {
            Fill(record, values);
            // Fill reads from the table, so the release has to follow it.
            values.Release();
        }
        return record;
    }
}
