using System.Numerics;
using Engine;

namespace Client;

/// <summary>Draws the cells of a way map over the scene, each area in a colour of its own, to see where ways and ground part.</summary>
internal static class MeshView
{
    private const string Name = "MapMeshObj";

    // Above the ground, or both would flicker.
    private const float Lift = 0.05f;

    private static readonly Color[] AreaColors =
    [
        Color.Hex(0x33dd66), Color.Hex(0x3399ff), Color.Hex(0xff9933), Color.Hex(0xdd44dd), Color.Hex(0xeeee33), Color.Hex(0x33dddd),
    ];

    public static void Show(MapData map)
    {
        var view = ContainerUtil.getConainer(Name) ?? new SceneObject(Name);
        view.Active = true;
        view.LocalPosition = new Vector3(0, Lift, 0);
        var renderer = view.GetOrAdd<MeshRenderer>();
        var mesh = renderer.Mesh ?? new Mesh();
        // Each cell has corners of its own, which tell the shader where the edges are.
        var corners = new List<Vertex>();
        foreach (var cell in map.cellList)
        {
            var color = Vertex.Pack(AreaColors[cell.areaId % AreaColors.Length]);
            corners.Add(Corner(cell.pointA, new Vector2(1, 0), color));
            corners.Add(Corner(cell.pointB, new Vector2(0, 1), color));
            corners.Add(Corner(cell.pointC, new Vector2(0, 0), color));
        }
        mesh.Set([.. corners], [.. Enumerable.Range(0, corners.Count).Select(static place => (uint)place)]);
        mesh.MeasureBounds();
        renderer.Mesh = mesh;
        renderer.SharedMaterials = [ShaderMananger.getInstance().getMaterial("wireframe")];
    }

    public static void Hide()
    {
        if (ContainerUtil.getConainer(Name) is { } view)
            view.Active = false;
    }

    private static Vertex Corner(Vector3 place, Vector2 edges, uint color) => new(place * Direction2D.MAP_RATE, Vector3.UnitY, edges, color);
}
