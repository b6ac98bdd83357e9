using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A row of a configuration table of the scripts. <see cref="LuaConfigUtil"/> keeps every value that it has read; keep here only
/// lists, vectors and what is asked for in every step.
/// </summary>
public abstract class ConfigRow(string table, ConfigStep row)
{
    protected bool Exists => LuaConfigUtil.hasConfig(table, row);

    protected bool Has(ConfigStep key) => LuaConfigUtil.hasConfig(table, row, key);

    protected int Int(ConfigStep key, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null) => LuaConfigUtil.getConfigInt(table, row, key, b, c, d);

    protected float Float(ConfigStep key, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null) => LuaConfigUtil.getConfigFloat(table, row, key, b, c, d);

    protected string Text(ConfigStep key, ConfigStep? b = null, ConfigStep? c = null, ConfigStep? d = null) => LuaConfigUtil.getConfigString(table, row, key, b, c, d) ?? "";

    protected string? TextOrNull(ConfigStep key) => LuaConfigUtil.getConfigString(table, row, key);

    protected int Count(ConfigStep key, ConfigStep? b = null, ConfigStep? c = null) => LuaConfigUtil.getConfigLen(table, row, key, b, c);

    /// <summary>Three numbers in a list.</summary>
    protected Vector3 Vector(ConfigStep key) => new(Float(key, 1), Float(key, 2), Float(key, 3));

    protected Vector3 Vector(ConfigStep key, Vector3 otherwise) => Has(key) ? Vector(key) : otherwise;

    /// <summary>Three angles in degrees; <paramref name="otherwise"/> when there are none.</summary>
    protected Quaternion Turn(ConfigStep key, Quaternion otherwise = default) => Has(key) ? Rotation.FromEuler(Vector(key)) : otherwise;

    /// <summary>All items of a list; the reader gets their places, from 1.</summary>
    protected List<T> ListOf<T>(ConfigStep key, Func<int, T> read) => [.. Enumerable.Range(1, Count(key)).Select(read)];

    protected List<int> Ints(ConfigStep key) => ListOf(key, i => Int(key, i));

    protected List<string> Texts(ConfigStep key) => ListOf(key, i => Text(key, i));

    /// <summary>A list of vectors.</summary>
    protected List<Vector3> Vectors(ConfigStep key) => ListOf(key, i => new Vector3(Float(key, i, 1), Float(key, i, 2), Float(key, i, 3)));
}
