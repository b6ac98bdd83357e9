using System.Globalization;
using System.Numerics;
using Engine;

// Reads the arguments, opens the window, starts engine and client, reports a crash.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
var frames = Option("--frames") is { } count ? int.Parse(count) : int.MaxValue;
var picture = Option("--picture");

using var window = new GameWindow("Realm", 720, 1280);
Loop.Window = window;
AudioOutput.Open();

var camera = new SceneObject("Main Camera") { Position = new Vector3(0, 3, -8) };
camera.Add<Camera>();
camera.LookAt(new Vector3(0, 0.5f, 0));
Primitive.Create(PrimitiveKind.Plane);
var x = -3f;
foreach (var kind in new[] { PrimitiveKind.Cube, PrimitiveKind.Sphere, PrimitiveKind.Cylinder, PrimitiveKind.Capsule })
{
    var thing = Primitive.Create(kind);
    thing.Position = new Vector3(x, 1, 0);
    ((MeshRenderer)thing.Get<Renderer>()!).Materials[0]!.MainColor = Color.Hex(0xff8844);
    x += 2;
}
var turning = Primitive.Create(PrimitiveKind.Cube);
turning.Position = new Vector3(0, 1, 3);
turning.Euler = new Vector3(20, 30, 0);

for (var i = 0; i < frames; i++)
    Loop.Frame();
if (picture != null)
    File.WriteAllBytes(picture, Graphics.Capture().EncodePng());

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
