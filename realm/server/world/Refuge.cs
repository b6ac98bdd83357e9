using System.Numerics;

namespace Server;

/// <summary>Where heroes come to a map or stand up again: nobody begins among those who bite.</summary>
public static class Refuge
{
    private const float Slack = 300;
    private const float Farthest = 6000;
    private const float Ring = 250;
    private const int Directions = 16;

    /// <summary>The nearest place that he can reach from there and where nobody sees him; where newcomers arrive if there is none.</summary>
    public static Vector3 Near(Hero hero, Land land, Vector3 place)
    {
        if (!Bites(land, place))
            return place;
        for (var distance = Ring; distance <= Farthest; distance += Ring)
        {
            for (var direction = 0; direction < Directions; direction++)
            {
                if (land.Ground.At(Ground.Ahead(place, direction * 360f / Directions, distance)) is { } there && !Bites(land, there)
                    && land.Ground.Way(place, there) is { } way && Ground.Length(place, way) < 2 * distance && !Gates.Bars(hero, land, place, way))
                {
                    return there;
                }
            }
        }
        return land.Arrival;
    }

    /// <summary>Somebody stands there who attacks, or may come by.</summary>
    private static bool Bites(Land land, Vector3 place) => !land.IsSafe(place) && land.Beings.OfType<Monster>().Any(monster =>
        !monster.IsGathered && (Ground.Distance(place, monster.Place) < monster.Sight + Slack
            || (monster.Sight > 0 && Ground.Distance(place, monster.Herd.Centre) < monster.Herd.Radius + monster.Sight + Slack)));
}
