using System.Collections;

namespace Engine;

/// <summary>A list that stays one on its way through Lua; plain lists arrive there as tables of their own.</summary>
public sealed class KeptList(IList items)
{
    public IList Items { get; } = items;
}
