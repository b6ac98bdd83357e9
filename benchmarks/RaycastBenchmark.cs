/*
 * Builds one random height field twice, as a mesh collider of the engine and as static Jitter2
 * triangles, and times the same downward rays against both. BuildMap fills the shared origins and
 * both worlds, then compares the two sums, so that a map which one side misses stops the run
 * before anything is timed. Each benchmark returns its sum of hit heights, which also keeps the
 * work from being optimized away.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

/// <summary>
/// What a second of game rules asks: 100,000 rays from far above against a map of 50,000 triangles, promised in under 100 ms.
/// Beside it a physics library that can do much more.
/// </summary>
public class RaycastBenchmark
{
    private const int Rays = 100_000;
    /// <summary>
    /// 158 x 158 squares of two triangles make 49,928 triangles.
    /// </summary>
    private const int Side = 158;

    private readonly Vector3[] _origins = new Vector3[Rays];
    private readonly World _world = new();

    [GlobalSetup]
    public void BuildMap()
    {
        var random = new Random(1);
        var points = new Vector3[(Side + 1) * (Side + 1)];
        for (var i = 0; i < points.Length; i++)
        {
            var (x, z) = (i % (Side + 1), i / (Side + 1));
            points[i] = new Vector3(x, (5 * MathF.Sin(x * 0.1f) * MathF.Cos(z * 0.07f)) + random.NextSingle(), z);
        }
        var corners = new List<int>();
        for (var i = 0; i < Side * Side; i++)
        {
            // A row has one point more than it has squares: square 158, the first of the second
            // row, starts at point 159.
            var at = (i / Side * (Side + 1)) + (i % Side);
            // Both triangles wind so that their normals point up, towards the rays.
            corners.AddRange([at, at + Side + 1, at + 1, at + 1, at + Side + 1, at + Side + 2]);
        }
        for (var i = 0; i < Rays; i++)
            _origins[i] = new Vector3(random.NextSingle() * Side, 1000, random.NextSingle() * Side);

        var vertices = points.Select(point => new Vertex(point, Vector3.UnitY, default)).ToArray();
        new SceneObject("ground") { Layer = 8 }.Add<MeshCollider>().Mesh = new Engine.Mesh(vertices, [.. corners.Select(corner => (uint)corner)]);

        var mesh = new TriangleMesh(points.Select(point => new JVector(point.X, point.Y, point.Z)).ToArray(), corners.ToArray());
        var body = _world.CreateRigidBody();
        body.AddShapes(TriangleShape.CreateAllShapes(mesh), MassInertiaUpdateMode.Preserve);
        body.MotionType = MotionType.Static;
        // The sums may differ by 1,000, a mean of 0.01 a ray, which leaves room for rounding.
        if (MathF.Abs(Ours() - PhysicsLibrary()) > Rays * 0.01f)
            throw new InvalidOperationException("The two don't meet the same ground.");
    }

    [Benchmark(Baseline = true)]
    public float Ours()
    {
        var sum = 0f;
        foreach (var origin in _origins)
        {
            // 256 is 1 << 8, to match the ground's layer 8.
            if (Physics.Raycast(new Ray(origin, -Vector3.UnitY), 10_000, 256, out var hit))
                sum += hit.Point.Y;
        }
        return sum;
    }

    [Benchmark]
    public float PhysicsLibrary()
    {
        var sum = 0f;
        foreach (var origin in _origins)
        {
            var from = new JVector(origin.X, origin.Y, origin.Z);
            if (_world.DynamicTree.RayCast(from, -JVector.UnitY, 10_000, null, null, out _, out _, out var distance))
                sum += origin.Y - distance;
        }
        return sum;
    }
}
