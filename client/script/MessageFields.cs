/*
 * Lets scripts read and write protocol messages by field name. Open registers Get and Set for
 * ProtoMessage, and both find the field's description with FieldOf. Values on their way in pass
 * through Convert, which handles lists and leaves single values to ConvertOne; a nested record
 * comes back to Fill, so tables of any depth work. Read is the opposite direction and turns a
 * whole message into LuaFields.
 */
using System.Collections;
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
        field.set_value((ProtoMessage)message, Convert(field, value));
    }

    /// <summary>
    /// Searches the message's descriptions in order; an unknown name throws, so a misspelt field in
    /// a script shows up at once.
    /// </summary>
    private static ProtoField FieldOf(object message, string name) =>
        Array.Find(((ProtoMessage)message).fields, field => field.name == name)
        ?? throw new ArgumentException($"{message.GetType().Name} has no member \"{name}\"");

    /// <summary>
    /// Fields that the table does not mention keep their value. The table stays the caller's to
    /// release.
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
            // Nested records are unfolded recursively and lists of records become arrays.
            // Everything else, null and byte arrays included, is passed on as it is.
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
        if (!field.is_array())
            return ConvertOne(field, value);
        var list = (IList)Activator.CreateInstance(field.member_type)!;
        // Anything but a table, nil included, gives an empty list and not null.
        if (value is not LuaTable items)
            return list;
        foreach (var item in items.ToArray())
            list.Add(ConvertOne(field, item));
        // The items are converted by now, so the table reference can go.
        items.Release();
        return list;
    }

    private static object? ConvertOne(ProtoField field, object? value)
    {
        switch (field.base_field_type())
        {
            case ProtoField.Int32:
                return UtilObject.ToInt32(value);
            case ProtoField.Int64:
                return UtilObject.ToInt64(value);
            case ProtoField.Uint32:
                // Goes through a long because the upper half of the range does not fit an int:
                // 3000000000 would be too large for ToInt32.
                return (uint)UtilObject.ToInt64(value);
            case ProtoField.Uint64:
                return (ulong)UtilObject.ToInt64(value);
            case ProtoField.Float:
                return UtilObject.ToFloat(value);
            case ProtoField.Double:
                // Needs the "System." because Convert alone means the method above. Null counts as
                // 0.
                return System.Convert.ToDouble(value ?? 0, System.Globalization.CultureInfo.InvariantCulture);
            case ProtoField.String:
                return LuaText.Of(value);
            case ProtoField.Bytes:
                return value is string text ? System.Text.Encoding.UTF8.GetBytes(text) : value as byte[];
            case ProtoField.Bool:
                return UtilObject.ToBool(value);
            default:
                // A finished message is stored as the same object, not copied.
                if (value is ProtoMessage made)
                    return made;
                // Nil or any other value leaves the new record with its initial fields, so a
                // record is never set to null here.
                var record = ProtoFactory.Instance().create_instance(field.field_type_name!)!;
                if (value is LuaTable values)
                {
                    Fill(record, values);
                    values.Release();
                }
                return record;
        }
    }
}
