using Engine;

namespace Client;

/// <summary>Tells the scripts whose spirit shall come or go.</summary>
[Scripted]
public sealed class JingLingAddData
{
    private const long FirstSpirit = 10_000_000_000;

    public long ownerId;
    public int sharpId;
    public float px;
    public float py;
    public float pz;

    /// <summary>The id of the spirit itself.</summary>
    public long selfId => SpiritOf(ownerId);

    [Unscripted] public static long SpiritOf(long owner) => owner + FirstSpirit;
}
