using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>What the engine owns and can take away: scene objects, components, textures, meshes and the like.</summary>
[Scripted]
public abstract class EngineObject
{
    private static int _lastId;

    [NotData]
    public int Id { get; } = Interlocked.Increment(ref _lastId);

    public virtual string Name { get; set; } = "";

    [NotData]
    public bool IsDestroyed { get; private set; }

    /// <summary>Belongs to the engine: shaders, plain textures, the built-in font. Whoever uses it can't take it away.</summary>
    internal bool IsLasting { get; init; }

    /// <summary>Takes the object away at the end of the frame, so that the code around still finds it whole.</summary>
    public void Destroy() => Scenes.DestroyLater(this);

    public void DestroyNow()
    {
        if (IsDestroyed || IsLasting)
            return;
        IsDestroyed = true;
        Release();
    }

    /// <summary>Gives back what the object holds. Called once.</summary>
    protected virtual void Release()
    {
    }

    public override string ToString() => $"{GetType().Name} \"{Name}\"";
}

public static class EngineObjects
{
    /// <summary>A destroyed object counts as missing, although somebody still holds a reference.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? thing) => thing is { IsDestroyed: false };
}
