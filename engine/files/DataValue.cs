/*
 * Turns a value into bytes and back by walking its declared type. Write and Read mirror each
 * other: both try the same cases in the same order (engine object, null flag, simple type, enum,
 * array or list, members) and call themselves for items and members. The bytes hold no type or
 * member names, so changing one side alone, the order of the cases or the members of a stored
 * class breaks the reading of existing bytes. References are left to the caller's refer.
 */
using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>
/// Writes and reads the data of components: numbers, texts, enums, curves, references, arrays and lists, and plain classes and
/// structs made of those. The declared type says what comes, so that a file can't name classes of its own.
/// </summary>
internal static class DataValue
{
    /// <summary>
    /// Read takes depths 0 to 16 and throws at 17, so a type that contains itself can't make a
    /// damaged file recurse until the stack ends.
    /// </summary>
    private const int Deepest = 16;

    private delegate void Writer(AssetWriter to, object value);

    private delegate object Reader(AssetReader from);

    /// <summary>
    /// Looked up by exact type once the null flag is dealt with: null never gets here, and an int?
    /// is found as int.
    /// </summary>
    private static readonly Dictionary<Type, (Writer Write, Reader Read)> Simple = new()
    {
        [typeof(bool)] = ((to, value) => to.Bool((bool)value), from => from.Bool()),
        [typeof(byte)] = Raw<byte>(),
        [typeof(short)] = Raw<short>(),
        [typeof(ushort)] = Raw<ushort>(),
        [typeof(int)] = Raw<int>(),
        [typeof(uint)] = Raw<uint>(),
        [typeof(long)] = Raw<long>(),
        [typeof(ulong)] = Raw<ulong>(),
        [typeof(float)] = Raw<float>(),
        [typeof(double)] = Raw<double>(),
        [typeof(Vector2)] = Raw<Vector2>(),
        [typeof(Vector3)] = Raw<Vector3>(),
        [typeof(Vector4)] = Raw<Vector4>(),
        [typeof(Quaternion)] = Raw<Quaternion>(),
        [typeof(Color)] = Raw<Color>(),
        [typeof(Matrix)] = Raw<Matrix>(),
        [typeof(Matrix4x4)] = Raw<Matrix4x4>(),
        [typeof(string)] = ((to, value) => to.Text((string)value), from => from.Text()),
        [typeof(Curve)] = (
            (to, value) => to.Array<Curve.Key>(((Curve)value).Keys.ToArray()),
            from => new Curve(from.Array<Curve.Key>())),
    };

    /// <summary>
    /// The cast unboxes, so the value must be exactly a T: a boxed int given for a long would
    /// throw.
    /// </summary>
    private static (Writer Write, Reader Read) Raw<T>() where T : unmanaged =>
        ((to, value) => to.Raw((T)value), from => from.Raw<T>());

    /// <param name="refer">Writes a reference to another object.</param>
    public static void Write(AssetWriter to, Type type, object? value, Action<EngineObject?> refer)
    {
        if (typeof(EngineObject).IsAssignableFrom(type))
        {
            // Comes before the null flag, because null references are handed on as well and refer
            // has to express them.
            refer((EngineObject?)value);
            return;
        }
        if (!type.IsValueType || Nullable.GetUnderlyingType(type) != null)
        {
            // Keeps a null text apart from an empty one. Value types that can't be null, such as
            // int, get no flag.
            to.Bool(value != null);
            if (value == null)
                return;
            type = Nullable.GetUnderlyingType(type) ?? type;
        }
        if (Simple.TryGetValue(type, out var simple))
        {
            simple.Write(to, value!);
        }
        else if (type.IsEnum)
        {
            to.Raw(Convert.ToInt64(value));
        }
        else if (ItemType(type) is { } item)
        {
            // An int[] of 7 and 8 becomes true, 2, 7, 8. In a string[] each item has a null flag
            // of its own.
            var items = (ICollection)value!;
            to.Int(items.Count);
            foreach (var one in items)
                Write(to, item, one, refer);
        }
        else
        {
            // Goes by the declared type, so what a subclass adds is not written.
            foreach (var member in MembersOf(type))
                Write(to, member.Type, member.Get(value!), refer);
        }
    }

    public static object? Read(AssetReader from, Type type, Func<AssetReader, Type, EngineObject?> refer, int depth = 0)
    {
        if (depth > Deepest)
            throw new InvalidDataException("Values lie in each other too deep.");
        if (typeof(EngineObject).IsAssignableFrom(type))
            return refer(from, type);
        if (!type.IsValueType || Nullable.GetUnderlyingType(type) != null)
        {
            if (!from.Bool())
                return null;
            type = Nullable.GetUnderlyingType(type) ?? type;
        }
        if (Simple.TryGetValue(type, out var simple))
            return simple.Read(from);
        if (type.IsEnum)
            return Enum.ToObject(type, from.Raw<long>());
        if (ItemType(type) is { } item)
        {
            var count = from.Count();
            IList items = type.IsArray
                ? Array.CreateInstance(item, count)
                : (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(item))!;
            for (var i = 0; i < count; i++)
            {
                var one = Read(from, item, refer, depth + 1);
                // An array has its full length from the start and can't grow, while the list
                // starts empty.
                if (type.IsArray)
                    items[i] = one;
                else
                    items.Add(one);
            }
            return items;
        }
        var whole = DataMember.Make(type);
        foreach (var member in MembersOf(type))
            member.Set(whole, Read(from, member.Type, refer, depth + 1));
        return whole;
    }

    private static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.IsAssignableFrom(typeof(List<>).MakeGenericType(type.GetGenericArguments()[0]))
            ? type.GetGenericArguments()[0]
        : null;

    /// <summary>
    /// Throws on an empty result, since such a value would otherwise be written as nothing and lost
    /// unnoticed. Abstract types and interfaces end here too.
    /// </summary>
    private static IReadOnlyList<DataMember> MembersOf(Type type)
    {
        var members = type.IsAbstract ? [] : DataMember.Of(type);
        return members.Count > 0
            ? members
            : throw new InvalidOperationException($"{type} can't be stored: it has no public data that can be set again.");
    }
}
