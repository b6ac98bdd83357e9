using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Keeps the names readable that the scripts hang over heads. They have the same size everywhere in the picture: else those before the
/// camera would be huge, and those behind the hero too small. Where they would lie on each other, the nearest stay and the others wait.
/// </summary>
[Scripted]
public static class NamePlates
{
    // Where a name has the size that the scripts gave it, in metres, and how far from there it keeps that in the picture.
    private const float Usual = 17;
    private const float Nearest = 5;
    private const float Farthest = 34;

    private const float LineHeight = 30;
    private const int MostLines = 5;

    private static readonly List<Plate> Plates = [];
    private static readonly List<Plate> Seen = [];
    private static readonly Comparison<Plate> ByDistance = static (a, b) => a.Distance.CompareTo(b.Distance);

    private sealed class Plate(SceneObject head, float scale, TextField? name, bool stacks)
    {
        public readonly SceneObject Head = head;
        public readonly TextField? Name = name;
        public readonly bool Stacks = stacks;
        public readonly float Scale = scale;
        public readonly float Height = name?.content?.LocalPosition.Y ?? 0;
        public int Line;
        public bool Waits;

        // In pixels; half its width and the height of a line.
        public Vector2 Place;
        public Vector2 Size;
        public float Distance;
    }

    /// <param name="name">None where there is only a bar.</param>
    /// <param name="stacks">It never waits, but stands in a higher line.</param>
    public static void hang(SceneObject head, TextField? name, bool stacks)
    {
        var scale = Plates.Find(plate => plate.Head == head)?.Scale ?? head.LocalScale.X;
        takeDown(head);
        Plates.Add(new Plate(head, scale, name, stacks));
    }

    public static void takeDown(SceneObject head) => Plates.RemoveAll(plate => plate.Head == head);

    /// <summary>In each frame, after the camera has moved.</summary>
    internal static void Arrange(Camera camera)
    {
        Seen.Clear();
        var (view, pixels) = (camera.Projection * camera.WorldToCamera, camera.PixelRect);
        var pixelsOfMetre = pixels.Height / 2 / MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        for (var i = Plates.Count - 1; i >= 0; i--)
        {
            var plate = Plates[i];
            if (!plate.Head.Exists())
            {
                Plates.RemoveAt(i);
                continue;
            }
            var seen = view * new Vector4(plate.Head.Position, 1);
            plate.Distance = seen.W;
            var scale = plate.Scale * Math.Clamp(seen.W, Nearest, Farthest) / Usual;
            plate.Head.LocalScale = new Vector3(scale);
            if (plate.Name == null || seen.W <= 0)
                continue;
            var unit = scale * pixelsOfMetre / seen.W;
            plate.Place = new Vector2(seen.X * pixels.Width, seen.Y * pixels.Height) / seen.W / 2;
            plate.Size = new Vector2(plate.Name.Label.PrintedSize.X / 2, LineHeight) * unit;
            Seen.Add(plate);
        }
        Seen.Sort(ByDistance);
        for (var i = 0; i < Seen.Count; i++)
            Settle(i);
    }

    private static void Settle(int index)
    {
        var plate = Seen[index];
        var line = 0;
        while (line < (plate.Stacks ? MostLines - 1 : 1) && IsTaken(index, line))
            line++;
        plate.Place.Y += line * plate.Size.Y;
        var waits = line > 0 && !plate.Stacks;
        if (waits != plate.Waits)
            plate.Name!.alpha = waits ? 0 : 1;
        if (plate.Stacks && line != plate.Line)
            plate.Name!.setLocation(0, plate.Height + (line * LineHeight));
        (plate.Waits, plate.Line) = (waits, line);
    }

    private static bool IsTaken(int index, int line)
    {
        var plate = Seen[index];
        // One that has come or gone just now does not flicker.
        var room = plate.Size.Y * (plate.Waits ? 1.1f : 0.9f);
        var place = plate.Place + new Vector2(0, line * plate.Size.Y);
        for (var i = 0; i < index; i++)
        {
            var other = Seen[i];
            if (!other.Waits && MathF.Abs(other.Place.Y - place.Y) < room && MathF.Abs(other.Place.X - place.X) < other.Size.X + plate.Size.X)
                return true;
        }
        return false;
    }
}
