namespace Engine;

/// <summary>A table of the scripts. Reads and writes obey its metatable, so that objects of script classes work.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaState state, int key) : base(state, key)
    {
    }

    public object? this[string key]
    {
        get => Get<object>(key);
        set => Set(key, value);
    }

    /// <summary>Items count from 1.</summary>
    public object? this[int index]
    {
        get => Get<object>(index);
        set => Set(index, value);
    }

    public int Length => State.Length(Key);

    /// <summary>The value at the key; 0, false or null when there is none.</summary>
    public T? Get<T>(string key) => State.GetField<T>(Key, key, 0);

    public T? Get<T>(int index) => State.GetField<T>(Key, null, index);

    public void Set(string key, object? value) => State.SetField(Key, key, 0, value);

    public void Set(int index, object? value) => State.SetField(Key, null, index, value);

    public bool Contains(string key)
    {
        var value = Get<object>(key);
        (value as LuaReference)?.Release();
        return value != null;
    }

    /// <summary>The items from 1 up to the first gap.</summary>
    public object?[] ToArray()
    {
        var items = new object?[Length];
        for (var i = 0; i < items.Length; i++)
            items[i] = Get<object>(i + 1);
        return items;
    }

    /// <summary>All keys with their values, in no order.</summary>
    public List<KeyValuePair<object, object?>> ToPairs() => State.Pairs(Key);
}
