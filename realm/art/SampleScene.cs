/*
 * Builds a whole demo scene in code: light, ground, houses, plants, three heroes, the shadow and
 * the camera. Height is the one source for the terrain, since the ground is made from it and
 * OnGround sets things down by it; a change there moves both. PathDistance likewise colours the
 * path and keeps plants off it. Once the scene runs, Performer gives a hero its next action at the
 * end of a clip, and SlowView places the camera anew in each late frame.
 */
using System.Numerics;
using Engine;

namespace Art;

/// <summary>Heroes round a fire at the edge of a village: a little of all that the engine draws.</summary>
public static class SampleScene
{
    private static readonly Color Meadow = Color.Hex(0x9ccb5f);
    private static readonly Color Shady = Color.Hex(0x74ad52);
    private static readonly Color Earth = Color.Hex(0xd9b988);

    public static void Build()
    {
        Light();
        Ground.Create(90, 0.5f, Height, GroundColor);
        Village();
        Grow();
        Heroes();
        // SunShadow centres its picture on this object, which is not moved here; by default it
        // covers 12 units to each side.
        new SceneObject("shadow").Add<SunShadow>();
        // Add returns the camera, and Object leads back to its owner, so both components sit on
        // one object. SlowView relies on that when it asks for the camera.
        new SceneObject("Main Camera").Add<Camera>().Object.Add<SlowView>();
    }

    private static void Light()
    {
        // Points from the sun down to the ground. It needs length 1, because SunShadow multiplies
        // it by a distance to place its eye.
        SceneLook.SunDirection = Vector3.Normalize(new Vector3(0.62f, -1, 0.5f));
        SceneLook.SunColor = Color.Hex(0xfff0cf);
        (SceneLook.SkyTop, SceneLook.SkyHorizon) = (Color.Hex(0x5aa4e6), Color.Hex(0xe4f1f2));
        (SceneLook.Fog, SceneLook.FogMode, SceneLook.FogColor) = (true, FogMode.Linear, Color.Hex(0xd6eaf0));
        (SceneLook.FogStart, SceneLook.FogEnd) = (12, 62);
    }

    private static float Height(Vector2 at)
    {
        // Within 13 units of the origin this is 0, so the camp stays flat but for the finest
        // noise. At 23 units it is 10, which gives a rise of 0.6 and hills of up to 1.2 times the
        // noise.
        var far = MathF.Max(at.Length() - 13, 0);
        return (far * far * 0.006f) + (Ground.Noise(at * 0.11f) * MathF.Min(far * 0.12f, 1.4f)) + (Ground.Noise(at * 0.5f) * 0.04f);
    }

    /// <summary>The path runs past the fire to the house.</summary>
    private static float PathDistance(Vector2 at) => MathF.Abs(at.X - (MathF.Sin(at.Y * 0.24f) * 2.1f) + 0.4f);

    private static Color GroundColor(Vector2 at)
    {
        var grass = Color.Lerp(Meadow, Shady, 0.5f + (Ground.Noise(at * 0.28f) * 0.5f));
        var rough = Ground.Noise(at * 1.7f) * 0.3f;
        // Without roughness the earth is full up to about 0.7 from the path's middle and gone at
        // 1.15. The noise shifts that edge so that it looks worn.
        var path = Math.Clamp((1.15f + rough - PathDistance(at)) * 2.2f, 0, 1);
        var camp = Math.Clamp((1.9f + rough - (at - new Vector2(1.5f, 0.7f)).Length()) * 1.6f, 0, 1);
        // The larger of the two, not their sum, keeps the share within 0 and 1 where path and camp
        // overlap.
        return Color.Lerp(grass, Earth, MathF.Max(path, camp));
    }

    /// <summary>
    /// The second number of a ground point is the world's z, here and in all the functions that
    /// take a Vector2.
    /// </summary>
    private static Vector3 OnGround(float x, float z) => new(x, Height(new Vector2(x, z)), z);

    private static void Village()
    {
        Scenery.Create(Scenery.House(Color.Hex(0xd0644a)), OnGround(-4.6f, 9.5f), 155);
        Scenery.Create(Scenery.House(Color.Hex(0x5c86b8)), OnGround(6.8f, 14.5f), 205);
        var fence = Scenery.Fence();
        // Each piece goes 1.95 along x and 0.5 along z, a slant of about 14 degrees, which the
        // turn of -14 follows. All five share one mesh.
        for (var i = 0; i < 5; i++)
            Scenery.Create(fence, OnGround(3.6f + (i * 1.95f), 6.4f + (i * 0.5f)), -14);
        Scenery.Create(Scenery.Campfire(), OnGround(1.5f, 0.7f));
        Fire.Create().Position = OnGround(1.5f, 0.7f) + new Vector3(0, 0.12f, 0);
    }

    private static void Grow()
    {
        // The fixed seed gives the same scene at each start. All draws below come from this one
        // sequence, so one more or one fewer changes everything placed after it.
        var random = new Random(11);
        Mesh[] trees = [Plants.Tree(1), Plants.Tree(2), Plants.Tree(3), Plants.Pine(1), Plants.Pine(2), Plants.Pine(3)];
        foreach (var (x, z, kind) in new[] { (-5.2f, 3.2f, 0), (5.6f, 3.1f, 1), (-8.2f, 5.6f, 3), (8.4f, 8.2f, 2), (-1, 13.5f, 4) })
            Scenery.Create(trees[kind], OnGround(x, z), random.Next(360));
        // These are 110 tries, not 110 trees: a spot that is refused is not replaced. They fall in
        // a ring from 14 to 40 units around the origin.
        for (var i = 0; i < 110; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var far = 14 + (random.NextSingle() * 26);
            var (x, z) = (cos * far, sin * far);
            // Keeps trees off the path, out of the camera's side of the scene and away from the
            // farther house. The nearer house stands about 10.6 units from the origin, inside the
            // ring, and needs no test.
            if (PathDistance(new Vector2(x, z)) > 2.5f && z > -8 && Vector2.Distance(new Vector2(x, z), new Vector2(6.8f, 14.5f)) > 5)
                Scenery.Create(trees[random.Next(trees.Length)], OnGround(x, z), random.Next(360), 0.85f + (random.NextSingle() * 0.5f));
        }
        Mesh[] rocks = [Scenery.Rock(1), Scenery.Rock(2), Scenery.Rock(3)];
        Mesh[] bushes = [Plants.Bush(1), Plants.Bush(2)];
        Mesh[] grass = [.. Enumerable.Range(0, 9).Select(static seed => Plants.Grass(seed))];
        Scatter(14, 11, 2.2f, rocks, 0.5f);
        Scatter(26, 13, 2.6f, bushes, 0.8f);
        Scatter(420, 12, 1.35f, grass, 0.9f);

        // Tries spots in a square that goes as far as reach to each side. The distance kept from
        // the fire grows with offPath: grass, with 1.35, stays 2.15 away. Sizes vary from 0.7 to
        // 1.3 times the given one.
        void Scatter(int count, float reach, float offPath, Mesh[] kinds, float size)
        {
            for (var i = 0; i < count; i++)
            {
                var at = new Vector2((random.NextSingle() * 2) - 1, (random.NextSingle() * 2) - 1) * reach;
                if (PathDistance(at) > offPath && Vector2.Distance(at, new Vector2(1.5f, 0.7f)) > offPath + 0.8f && Vector2.Distance(at, new Vector2(-4.6f, 9.5f)) > 3.3f)
                    Scenery.Create(kinds[random.Next(kinds.Length)], OnGround(at.X, at.Y), random.Next(360), size * (0.7f + (random.NextSingle() * 0.6f)));
            }
        }
    }

    private static void Heroes()
    {
        Hero(1, 1, Weapons.Sword(), new Vector2(0, -0.8f), 190, [0, 4000, 2, 102, 103, 4000, 0]);
        Hero(2, 2, Weapons.Staff(), new Vector2(2.7f, 0.9f), 232, [0, 0, 121, 0, 4000, 103]);
        Hero(3, 1, Weapons.Bow(), new Vector2(-1.35f, 1.5f), 150, [0, 0, 0, 4000, 2, 102]);
    }

    /// <summary>
    /// The career picks the figure, the moves and the hand: career 3 holds its weapon in the left.
    /// </summary>
    private static void Hero(int career, int sex, Mesh weapon, Vector2 at, float turn, int[] actions)
    {
        var controller = Moves.Controller($"u_animator_{career}{sex}", (Moves.Weapon)career, (Sex)sex);
        var hero = Humanoid.Create(Figure.Hero(career, sex), "hero", controller);
        (hero.Position, hero.Euler) = (OnGround(at.X, at.Y), new Vector3(0, turn, 0));
        hero.Add<Performer>().Actions = actions;
        // Not all of them breathe and blink as one.
        hero.Get<Animator>()!.Play("wait", 0, career * 0.31f);
        Weapons.Create(weapon, Skeleton.Fist(hero, isLeft: career == 3));
    }
}

/// <summary>Goes through a list of actions, one after each clip's end.</summary>
public sealed class Performer : Component
{
    /// <summary>
    /// Raised before it is used, so the first entry is not sent at the start. With [0, 4000, 2] the
    /// ends of clips send 4000, 2, 0 and then 4000 again.
    /// </summary>
    private int _next;

    /// <summary>
    /// Must hold at least one entry, as the index is taken modulo its length.
    /// </summary>
    public int[] Actions { get; set; } = [0];

    /// <summary>Called by the clips.</summary>
    public void OnExitAnimation() => Object.Get<Animator>()!.SetInteger("action", Actions[++_next % Actions.Length]);
}

/// <summary>Drifts a little from side to side, and steps back where the window is narrow.</summary>
public sealed class SlowView : Component
{
    protected override void LateFrame()
    {
        var camera = Object.Get<Camera>()!;
        camera.FieldOfView = 30;
        // From an aspect of 1.1 upwards the distance stays 7.4. At 0.5 the quotient of 2.2 is cut
        // to 1.9, which gives about 14.
        var back = 7.4f * Math.Clamp(1.1f / camera.Aspect, 1, 1.9f);
        // The angle swings between -0.11 and 0.21 radians. It is worked out from the clock each
        // time, so no error adds up.
        var (sin, cos) = MathF.SinCos(((float)Math.Sin(Clock.Game * 0.2) * 0.16f) + 0.05f);
        var middle = new Vector3(0.75f, 1.15f, 0.4f);
        Object.Position = middle + (new Vector3(-sin, 0.12f, -cos) * back);
        Object.LookAt(middle);
    }
}
