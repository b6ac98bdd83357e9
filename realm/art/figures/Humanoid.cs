using System.Numerics;
using Engine;

namespace Art;

/// <summary>
/// Makes people and creatures out of a <see cref="Figure"/>: a body with bones that an animator moves. Start here for
/// characters; how they move stands in <see cref="Moves"/>.
/// </summary>
public static class Humanoid
{
    // Of a hero's 5,500 triangles, for those who stand farther away.
    private static readonly float[] CoarseParts = [0.22f, 0.1f];

    /// <summary>The template of a character; its renderers lie right below the body.</summary>
    public static SceneObject Create(Figure figure, string name, AnimatorController? controller = null)
    {
        var body = new SceneObject(name);
        var bones = Skeleton.Create(body);
        var renderer = new SceneObject("skin", body).Add<SkinnedRenderer>();
        renderer.Mesh = MakeMesh(figure);
        renderer.Mesh.Name = name;
        renderer.Coarse = [.. CoarseParts.Select(part => CoarseMesh.Make(renderer.Mesh, part))];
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

    /// <summary>The head alone, for whoever changes faces; it stands on the end of the neck.</summary>
    public static SceneObject CreateHead(Figure figure, string name)
    {
        var clay = new Sculptor { Place = Matrix4x4.CreateTranslation(-Skeleton.Place(Bone.Head)) };
        new Head(clay, figure).Make();
        var head = new SceneObject(name);
        var renderer = head.Add<MeshRenderer>();
        renderer.Mesh = clay.ToMesh(name);
        renderer.SharedMaterials = [new Material("Character") { Name = "figure" }];
        return head;
    }
}
