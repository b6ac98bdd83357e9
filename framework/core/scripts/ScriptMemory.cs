namespace Client;

/// <summary>What the scripts have told, kept as long as they run. For static fields: it is never given up itself.</summary>
internal sealed class ScriptMemory<TKey, TValue> : Dictionary<TKey, TValue> where TKey : notnull
{
    public ScriptMemory() => Scripts.Ending += Clear;
}
