/*
 * Draws with each shader that the engine's embedded files name and expects no error in the log.
 * Names finds them in the text of the resources, so a new shader is tested without being listed
 * here. The test puts each one on a ball and on a skinned body in one scene, then runs all its
 * passes over the picture of that scene.
 */
using System.Numerics;
using Art;

namespace Engine.Tests;

[Fresh]
public class ShaderTests
{
    /// <summary>On a ball, on a body with bones and over a whole picture, as each of them may be used.</summary>
    [Test]
    public void Every_shader_compiles_and_draws()
    {
        var errors = new List<string>();
        // Subscribed before the window opens, so that errors from its start count too. They are
        // collected and compared at the end, which lets one run report all failing shaders.
        Log.Subscribe((message, _, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                errors.Add(message);
        });
        using var window = Offscreen.Open(1200, 800);
        var camera = new SceneObject("Main Camera") { LocalPosition = new Vector3(0, 0, -14) }.Add<Camera>();
        camera.FieldOfView = 40;

        var names = Names().ToArray();
        var body = Humanoid.Create(Figure.Goblin, "body");
        for (var i = 0; i < names.Length; i++)
        {
            // Seven places to a row, 2 units apart: number 8 goes to x = 1 * 2 - 6 = -4 and y = 3
            // - 2 = 1.
            var place = new Vector3((i % 7 * 2) - 6, 3 - (i / 7 * 2), 0);
            var material = new Material(names[i]) { MainColor = Color.Hex(0xe06040) };
            var ball = Primitive.Create(PrimitiveKind.Sphere);
            ball.LocalPosition = place;
            ball.Get<MeshRenderer>()!.SharedMaterials = [material];
            var copy = body.Copy(null);
            copy.LocalPosition = place + new Vector3(0.8f, -0.5f, 0);
            copy.Descendants().Select(static part => part.Get<SkinnedRenderer>()).First(static skin => skin != null)!.SharedMaterials = [new Material(names[i])];
        }
        // Only the copies should be in the picture, so their model goes before it is taken.
        body.DestroyNow();
        var picture = Offscreen.Picture("shaders");
        var canvas = new RenderTexture(8, 8);
        foreach (var shader in names.Select(static name => Shader.Find(name)!))
        {
            for (var pass = 0; pass < shader.PassCount; pass++)
                Graphics.Blit(picture, canvas, new Material(shader), pass);
        }
        Assert.That(errors, Is.Empty);
    }

    private static IEnumerable<string> Names()
    {
        var engine = typeof(Shader).Assembly;
        foreach (var file in engine.GetManifestResourceNames().Where(static name => name.EndsWith(".shader", StringComparison.Ordinal)))
        {
            using var text = new StreamReader(engine.GetManifestResourceStream(file)!);
            // A file may declare several shaders. The marker with its space is 8 characters long,
            // and Trim also takes the carriage return that splitting at line feeds can leave.
            foreach (var line in text.ReadToEnd().Split('\n').Where(static line => line.StartsWith("#shader ", StringComparison.Ordinal)))
                yield return line[8..].Trim();
        }
    }
}
