/*
 * Lines up the named models along x in a window, sets the action on those with an animator, and
 * saves one frame as PNG. Each model's bounds decide its room in the row; the row's width and the
 * tallest model then decide where the camera stands, so it is placed after the loop.
 */
using System.Numerics;
using Art;
using Engine;

namespace Builder;

/// <summary>One picture of some models side by side, in an action of theirs, for whoever shapes them.</summary>
public static class ModelPicture
{
    public static void Take(string target, int action, string[] names)
    {
        using var window = new GameWindow("Models", 1600, 700);
        Loop.Window = window;
        new SceneObject("shadow").Add<SunShadow>().Reach = 9;
        Ground.Create(60, 1, static _ => 0, static _ => Color.Hex(0x9ccb5f));
        // x is the end of the row so far. Starting the tallest at 1 keeps the camera from coming
        // too close to small models.
        var (x, tallest) = (0f, 1f);
        foreach (var name in names)
        {
            var make = Models.All().FirstOrDefault(model => model.Name == name).Make ?? throw new InvalidDataException($"There is no model \"{name}\".");
            var model = (SceneObject)make();
            var boxes = model.GetAll<Renderer>().Where(static renderer => renderer is MeshRenderer or SkinnedRenderer).Select(static renderer => renderer.Bounds).ToArray();
            var box = boxes.Length == 0 ? new Bounds(Vector3.Zero, Vector3.One) : boxes.Aggregate(static (a, b) => a.With(b));
            // Half the room for this model, added before and after placing it. A box 2 wide and 1
            // deep gets 0.72 on either side; small ones get at least 0.45.
            var half = MathF.Max(MathF.Max(box.Size.X, box.Size.Z) * 0.36f, 0.45f);
            x += half;
            // Turned a little, so that one sees the side, too; what hangs from shoulders needs room below it.
            var stands = model.GetAll<SkinnedRenderer>().Count > 0;
            (model.Position, model.Euler) = (new Vector3(x, stands ? 0 : MathF.Max(-box.Min.Y, 0), 0), new Vector3(0, 215, 0));
            model.Get<Animator>()?.SetInteger("action", action);
            x += half;
            tallest = MathF.Max(tallest, box.Size.Y);
        }
        var camera = new SceneObject("Main Camera").Add<Camera>();
        camera.FieldOfView = 20;
        var middle = new Vector3(x / 2, tallest * 0.4f, 0);
        // Steps back for the width or the height, whichever needs more: a row 4 wide and 2 tall
        // gives 6.8, from the height.
        camera.Object.Position = middle + new Vector3(0, tallest * 0.7f, -MathF.Max(x * 1.3f, tallest * 3.4f));
        camera.Object.LookAt(middle);
        // Half a second of game time lets the action get under way before the capture.
        for (var end = Clock.Game + 0.5; Clock.Game < end;)
            Loop.Frame();
        File.WriteAllBytes(target, Graphics.Capture().EncodePng());
    }
}
