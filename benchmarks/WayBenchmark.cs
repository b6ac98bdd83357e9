/*
 * Makes a walkable map of wavy ground with 250 boxes, then times finding the cell under a point
 * and finding a way across. BuildMap has to read the map before it can pick the points at the west
 * and east edges, which both benchmarks share. The fixed seed gives the same map and points in
 * each run, and OperationsPerInvoke turns the times into those of one lookup or one way.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Builder;
using Paths;

/// <summary>
/// Some 20,000 cells of rough ground with boxes on it: the cell under a point in under 1 µs, a way from one side to the other in under
/// 1 ms, and nothing allocated but the answers.
/// </summary>
[MemoryDiagnoser]
public class WayBenchmark
{
    private const int HalfSize = 100;
    private const int Ways = 100;

    private readonly MapData _map = new();
    private readonly Vector3[] _west = new Vector3[Ways];
    private readonly Vector3[] _east = new Vector3[Ways];

    [GlobalSetup]
    public void BuildMap()
    {
        var random = new Random(1);
        var boxes = new Vector2[250][];
        for (var i = 0; i < boxes.Length; i++)
        {
            var corner = new Vector2(random.Next(-HalfSize, HalfSize), random.Next(-HalfSize, HalfSize));
            // Boxes may overlap one another and reach over the outline: a corner at 99 puts the
            // next one at 103.
            boxes[i] = [corner, corner + new Vector2(4, 1), corner + new Vector2(3, 3), corner + new Vector2(-1, 2)];
        }
        Vector2[] outline = [new(-HalfSize, -HalfSize), new(HalfSize, -HalfSize), new(HalfSize, HalfSize), new(-HalfSize, HalfSize)];
        _map.read(WayFile.Make(new GroundPlan([new GroundArea(outline, boxes)], static at => 1.4f * MathF.Sin(at.X * 0.2f) * MathF.Cos(at.Y * 0.17f))));
        // The slashes mark the line as a remark, as in BenchmarkDotNet's own log.
        Console.WriteLine($"// {_map.cellList.Length} cells");
        for (var i = 0; i < Ways; i++)
        {
            _west[i] = Ground(-1, random);
            _east[i] = Ground(1, random);
        }
    }

    [Benchmark(OperationsPerInvoke = Ways)]
    public int CellUnderPoint()
    {
        var found = 0;
        foreach (var point in _west)
            found += _map.nav!.getCellByPos(point, 500, -1) == null ? 0 : 1;
        return found;
    }

    [Benchmark(OperationsPerInvoke = Ways)]
    public int WayAcross()
    {
        var corners = 0;
        // Needs a way for each pair, as a null would throw here.
        for (var i = 0; i < Ways; i++)
            corners += _map.nav!.findPath(_west[i], _east[i])!.Count;
        return corners;
    }

    private Vector3 Ground(int side, Random random)
    {
        // A throw may land in a box, so it is repeated until there is a cell below. Without any
        // cell on that side it would not end.
        while (true)
        {
            // Counted in hundredths of the plan's unit: its edge at 100 is 10,000 here, so x lies
            // in the outer fifth.
            var point = new Vector3(side * random.Next(8000, 10_000), 0, random.Next(-10_000, 10_000));
            if (_map.nav!.getCellByPos(point, 500, -1) is { } ground)
                return ground.setpos;
        }
    }
}
