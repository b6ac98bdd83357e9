using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// Makes people and creatures out of a <see cref="Figure"/>: a body with bones that an animator moves. Start here for
/// characters; how they move stands in <see cref="Moves"/>.
/// </summary>
public static class Humanoid
{
    /// <summary>The template of a character; its renderers lie right below the body.</summary>
    public static SceneObject Create(Figure figure, string name, AnimatorController? controller = null)
    {
        var body = new SceneObject(name);
        var bones = Skeleton.Create(body);
        var renderer = new SceneObject("skin", body).Add<SkinnedRenderer>();
        renderer.Mesh = MakeMesh(figure);
        renderer.Mesh.Name = name;
        renderer.Bones = bones;
        renderer.SharedMaterials = [new Material("Character") { Name = "figure" }];
        body.Add<Animator>().Controller = controller;
        return body;
    }

    public static Mesh MakeMesh(Figure figure)
    {
        var clay = new Sculptor();
        new Body(clay, figure).Make();
        new Head(clay, figure).Make();
        return clay.ToMesh("figure", shade: 0.55f, reach: 0.22f, Skeleton.BindPoses);
    }
}
