namespace Server;

/// <summary>Names for players who can't decide.</summary>
public static class Names
{
    private static readonly string[] First = ["Al", "Bran", "Cor", "Dar", "Ela", "Fen", "Gal", "Hal", "Ira", "Jor", "Kel", "Lor", "Mir", "Nor", "Or", "Ral", "Sel", "Tor", "Val", "Wyn"];
    private static readonly string[] Men = ["dan", "ric", "wyn", "mar", "gard", "den", "mond", "las", "thor", "ven"];
    private static readonly string[] Women = ["ia", "wen", "lyn", "na", "riel", "sa", "dra", "lia", "mira", "thea"];

    public static string Random(int sex, Func<string, bool> isTaken)
    {
        var endings = sex == 2 ? Women : Men;
        for (var number = 1; ; number++)
        {
            var name = First[System.Random.Shared.Next(First.Length)] + endings[System.Random.Shared.Next(endings.Length)];
            // Short names run out some day.
            if (number > 50)
                name += number;
            if (!isTaken(name))
                return name;
        }
    }
}
