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

    private readonly float _longest = Slack + (CurveUnit * curves.Numbered.Sum(static part => part.Row["hKeys"].Items.Max(static key => key.Number("value"))));

    public bool CanReach(Hero hero, Vector3 place) =>
        hero.Land.Source.Has("flight") && hero.Worn.ContainsKey("wing") && Ground.Distance(hero.Place, place) <= _longest;
}
