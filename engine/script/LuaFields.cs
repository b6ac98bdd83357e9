namespace Engine;

/// <summary>Names and values that arrive in Lua as a table of its own, like lists do.</summary>
public sealed class LuaFields : Dictionary<string, object?>;
