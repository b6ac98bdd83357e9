using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class ShaderTests
{
    [Test]
    public void Every_shader_compiles_and_draws()
    {
        var names = new List<string>();
        foreach (var file in typeof(Shader).Assembly.GetManifestResourceNames().Where(static name => name.EndsWith(".shader", StringComparison.Ordinal)))
        {
            using var text = new StreamReader(typeof(Shader).Assembly.GetManifestResourceStream(file)!);
            names.Add(text.ReadToEnd().Split('\n').First(static line => line.StartsWith("#shader", StringComparison.Ordinal))[8..].Trim());
        }
        var errors = new List<string>();
        Log.Subscribe((message, _, kind) =>
        {
            if (kind is LogKind.Error or LogKind.Exception)
                errors.Add(message);
        });
        using var window = Offscreen.Open(800, 600);
        var camera = new SceneObject("Main Camera") { LocalPosition = new Vector3(0, 0, -9) }.Add<Camera>();
        camera.FieldOfView = 40;
        for (var i = 0; i < names.Count; i++)
        {
            var ball = Primitive.Create(PrimitiveKind.Sphere);
            ball.LocalPosition = new Vector3((i % 5 * 1.4f) - 2.8f, 2 - (i / 5 * 1.4f), 0);
            ball.Get<MeshRenderer>()!.SharedMaterials = [new Material(names[i]) { MainColor = Color.Hex(0xe06040) }];
        }
        Offscreen.Picture("shaders");
        Assert.That(errors, Is.Empty);
    }
}
