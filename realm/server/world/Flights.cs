using System.Numerics;

namespace Server;

/// <summary>
/// Heroes with wings fly where the map allows it. The table "flightAct" says how far; their clients tell only where they come down.
/// </summary>
public sealed class Flights(Row curves)
{
    // Curves count in tens of metres.
    private const float CurveUnit = 1000;
    private const float Slack = 300;

    // Whoever comes down earlier has jumped on the last map, and not heard yet that he is on this one.
    private const int ShortestMilliseconds = 1000;

    private readonly float _longest = Slack + (CurveUnit * curves.Numbered.Sum(static part => part.Row["hKeys"].Items.Max(static key => key.Number("value"))));

    public bool CanReach(Hero hero, Vector3 place) =>
        hero.Land.Source.Has("flight")
        && hero.Worn.ContainsKey("wing")
        && hero.Land.World.Now - hero.CameAt >= ShortestMilliseconds
        && Ground.Distance(hero.Place, place) <= _longest;
}
