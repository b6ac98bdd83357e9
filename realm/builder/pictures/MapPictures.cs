using System.Numerics;
using Art;
using Engine;

namespace Builder;

/// <summary>
/// Takes pictures of a finished map as players see it, from the places that its source lists:
/// <c>pictures = { { x =, z =, pan =, tilt =, distance = }, ... }</c>, or from its arrival. A hero stands at each of them.
/// </summary>
public static class MapPictures
{
    private const float FieldOfView = 40;

    public static void Take(string source, string files, string target, int width = 1280, int height = 800)
    {
        var map = new MapSource(source);
        using var window = new GameWindow("Pictures", width, height);
        Loop.Window = window;
        var name = Path.Combine(files, "maps", map.Name, map.Name);
        var scene = Bundle.LoadNow(File.ReadAllBytes(name + ".ab"))?.LoadScene(map.Name, additive: true)
            ?? throw new InvalidDataException($"{name}.ab holds no scene {map.Name}.");
        while (!scene.IsDone)
            Loop.Frame();
        // Its look is what the cameras see.
        Scenes.Active = Scenes.Find(map.Name)!;
        BringTextures(map.Name, Bundle.LoadNow(File.ReadAllBytes(name + "_tex.ab"))!);

        var camera = new SceneObject("Main Camera").Add<Camera>();
        (camera.FieldOfView, camera.Far) = (FieldOfView, 150);
        var shadow = new SceneObject("shadow").Add<SunShadow>();
        var hero = Humanoid.Create(Figure.Hero(1, 1), "hero", Moves.Controller("hero", Moves.Weapon.Sword));
        Directory.CreateDirectory(target);
        // A new map lists none yet: then from where newcomers arrive.
        foreach (var (number, view) in map.Values["pictures"].Items.DefaultIfEmpty(map.Values["arrival"]).Index())
        {
            var at = new Vector3(view.Place.X, map.Land.Top(view.Place), view.Place.Y);
            hero.Position = shadow.Object.Position = at;
            var turn = Rotation.FromEuler(view.Number("tilt", 30), view.Number("pan"), 0);
            camera.Object.Position = at + Vector3.UnitY - (Vector3.Transform(Vector3.UnitZ, turn) * view.Number("distance", 17));
            camera.Object.Rotation = turn;
            for (var i = 0; i < 3; i++)
                Loop.Frame();
            File.WriteAllBytes(Path.Combine(target, $"{map.Name}-{number + 1}.png"), Graphics.Capture().EncodePng());
        }
        Console.WriteLine($"{Graphics.DrawnLastFrame} calls in the last picture");
    }

    private static void BringTextures(string scene, Bundle textures)
    {
        var late = Scenes.Find(scene)!.Roots.Select(static root => root.Get<SceneModels>()).OfType<SceneModels>().First();
        foreach (var (at, renderer) in late.mListRenderer!.Index())
            renderer!.SharedMaterials[int.Parse(late.mListMaterialIndex![at])]!.Set(late.mListProperty![at], textures.Get<Texture>(late.mListTextureName![at]));
    }
}
