namespace Server;

/// <summary>Somebody who lives, and may die.</summary>
public abstract class Fighter(long id) : Being(id)
{
    public int Level { get; set; } = 1;

    public long Life { get; set; }

    public long MostLife { get; set; }

    public bool IsDead => Life <= 0;
}
