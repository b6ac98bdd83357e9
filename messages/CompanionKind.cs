namespace Proto;

/// <summary>Who accompanies a player, as <see cref="Proto80400103.type"/> tells it and scripts name it to the client.</summary>
public enum CompanionKind
{
    Pet = 1,
    Spirit = 2,
    Cart = 3,
    Assistant = 4,
}
