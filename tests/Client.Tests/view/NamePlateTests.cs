/*
 * Hangs labels on heads before a level camera and checks which stay visible, how they stack and
 * how they scale. Name builds a head and its label and hands both to NamePlates, whose work shows
 * after a frame.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

[Fresh]
public class NamePlateTests
{
    [Test]
    public void The_nearest_name_stays_where_others_would_lie_on_it()
    {
        var stage = new CameraStage();
        MyUISettings.defaultFont = UiFont.BuiltIn;
        stage.Rig.updateLimit(0, 60, 9999, 9999);
        stage.Rig.updateToValue(0.3f, 100, 0, 0, 17, 17, 17, true);
        var (near, far, aside) = (Name("Wolf", 0, 0), Name("Goblin", 0, 3), Name("Anna", 9, 0));
        var things = new[] { Name("Coins", -9, 0, stacks: true), Name("Berries", -9, 0.1f, stacks: true) };
        stage.Frames(1);
        Assert.That((near.alpha, far.alpha, aside.alpha), Is.EqualTo((1f, 0f, 1f)));
        // A hidden name would make the product 0. The second stands one label height above the
        // first: 18 + 30 = 48.
        Assert.That(things.Select(static name => name.alpha * name.content!.LocalPosition.Y), Is.EqualTo(new[] { 18, 48 }), "things on the ground stand one over the other");
        // The camera is 17 from the near head and 20 from the far one, so scale must grow with
        // distance.
        Assert.That(far.content!.Parent!.LocalScale.X / near.content!.Parent!.LocalScale.X, Is.EqualTo(20f / 17).Within(0.01f), "as large in the picture");

        near.content.Parent.Destroy();
        stage.Frames(2);
        Assert.That(far.alpha, Is.EqualTo(1));
    }

    private static TextField Name(string text, float x, float z, bool stacks = false)
    {
        var head = new SceneObject("head") { Position = new Vector3(x, 2, z), LocalScale = new Vector3(0.012f) };
        var name = UICreate.createLabel(head, text, 0, 18, 200, 30, 28);
        NamePlates.hang(head, name, stacks);
        return name;
    }
}
