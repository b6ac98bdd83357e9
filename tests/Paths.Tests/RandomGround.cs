/*
 * Builds a repeatable test map: the constructor draws the boxes from the seed, has WayFile make a
 * file of them and reads it into Map. Point draws from the same generator afterwards, so the order
 * of calls decides which points a test gets.
 */
using System.Numerics;
using Builder;

namespace Paths.Tests;

/// <summary>A hilly square of 100 m with boxes strewn over it.</summary>
internal sealed class RandomGround
{
    public const float HalfSize = 50;

    public readonly Random Random;
    public readonly List<Vector2[]> Boxes = [];
    public readonly MapData Map = new();
    public readonly byte[] File;

    public RandomGround(int seed, int boxes)
    {
        Random = new Random(seed);
        for (var i = 0; i < boxes; i++)
            Boxes.Add(Box());
        Vector2[] outline = [new(-HalfSize, -HalfSize), new(HalfSize, -HalfSize), new(HalfSize, HalfSize), new(-HalfSize, HalfSize)];
        File = WayFile.Make(new GroundPlan([new GroundArea(outline, Boxes)], Height));
        Map.read(File);
    }

    public static float Height(Vector2 at) => 2 * MathF.Sin(at.X * 0.1f) * MathF.Cos(at.Y * 0.07f);

    /// <summary>A random point on the ground, in map units.</summary>
    public Vector3 Point()
    {
        // Draws again until a point hits the ground and not a box, and returns it with the height
        // of the ground. It would never end on a map without ground.
        while (true)
        {
            var point = new Vector3(Random.Next(-5000, 5000), 0, Random.Next(-5000, 5000));
            if (Map.nav!.getCellByPos(point, 500, -1) is { } ground)
                return ground.setpos;
        }
    }

    private Vector2[] Box()
    {
        var middle = new Vector2(Within(HalfSize), Within(HalfSize));
        var along = Vector2.Transform(new Vector2(1 + (Random.NextSingle() * 6), 0), Matrix3x2.CreateRotation(Within(3)));
        // Half the width is 0.1 to 0.6 of half the length: 5 m and a factor of 0.2 make a box of
        // 10 by 2 m. The corners below run counterclockwise. Boxes may overlap or stick out over
        // the rim.
        var across = new Vector2(-along.Y, along.X) * (0.1f + (Random.NextSingle() * 0.5f));
        return [middle - along - across, middle + along - across, middle + along + across, middle - along + across];

        float Within(float limit) => ((Random.NextSingle() * 2) - 1) * limit;
    }
}
