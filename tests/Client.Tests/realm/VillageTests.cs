using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The way from the choice of heroes into the village, with the real server.</summary>
[Fresh]
public class VillageTests
{
    [Test]
    public void Who_has_seen_the_first_scene_is_spared_it_the_next_time()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.Click("Settings");
        visitor.Click("Other hero");
        visitor.See("Your heroes");
        visitor.Click("Play");
        visitor.Until(() => visitor.Find("Skip") != null || (visitor.Find("1  Anna") != null && ThingUtil.instance.getRole() is { avatar: not null }));
        visitor.Frames(50);
        Assert.That(visitor.Find("Skip"), Is.Null);
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void A_hero_walks_through_the_village_and_the_server_agrees()
    {
        using var visitor = new Visitor();
        var role = visitor.Play("Anna");
        visitor.Frames(100);
        visitor.Picture("village");
        var start = role.currentPoint;
        foreach (var away in new Vector3[] { new(900, 0, 0), new(0, 0, -500), default })
        {
            role.moveTo(start + away, null);
            visitor.Until(() => Vector3.Distance(role.currentPoint with { Y = 0 }, (start + away) with { Y = 0 }) < 1);
        }
        visitor.Frames(50);
        Assert.That(Vector3.Distance(role.currentPoint, start), Is.LessThan(1), "it stays there");

        // In a wide window the view of an upright one would stretch whoever stands at its sides.
        var view = Camera.Main!.FieldOfView;
        Screen.SetResolution(1280, 720, false);
        visitor.Until(() => Camera.Main.FieldOfView < view);

        Input.SetKey(Key.W, true);
        visitor.Frames(50);
        Input.SetKey(Key.W, false);
        visitor.Frames(50);
        var ahead = role.currentPoint;
        var wentAway = Vector3.Transform(ahead - start, Quaternion.Inverse(Camera.Main!.Object.Rotation)).Z;
        Assert.That(wentAway, Is.GreaterThan(200), "by the keyboard, away from the camera");
        visitor.Press(Key.T);
        visitor.See("Say something");
        Input.SetKey(Key.W, true);
        visitor.Frames(50);
        Assert.That(Vector3.Distance(role.currentPoint, ahead), Is.LessThan(1), "but not while he talks");
        Assert.That(visitor.Errors, Is.Empty);
    }
}
