using System.Numerics;
using Engine;

namespace Art;

/// <summary>Signs that float over the heads of people who have something to say.</summary>
public static class Marks
{
    /// <summary>"!"</summary>
    public static SceneObject Call(string name, Color color)
    {
        var clay = new Sculptor { Crease = 40 };
        clay.Tube([Round(0.14f, 0.035f), Round(0.4f, 0.07f), Round(0.46f, 0.05f)], 10);
        return Gear.Floating(name, clay, color);

        Ring Round(float up, float radius) => new(new Vector3(0, up, 0), radius, radius, color, 0);
    }

    /// <summary>"?"</summary>
    public static SceneObject Question(string name, Color color)
    {
        var clay = new Sculptor { Crease = 40 };
        // From the left over the top, and down to the middle.
        var bow = Enumerable.Range(0, 9).Select(static step =>
        {
            var (sin, cos) = MathF.SinCos((170 - (step * 30)) * MathF.PI / 180);
            return new Vector3(cos * 0.11f, 0.36f + (sin * 0.1f), 0);
        }).Append(new Vector3(0, 0.21f, 0)).Append(new Vector3(0, 0.14f, 0));
        clay.Tube([.. bow.Select(point => new Ring(point, 0.035f, 0.035f, color, 0))], 8, Vector3.UnitZ);
        return Gear.Floating(name, clay, color);
    }
}
