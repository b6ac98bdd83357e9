/*
 * Plays the village through a Visitor, who clicks, presses keys and runs frames for the game and
 * its server together. The tests cover the first scene and its end, walking by order and by
 * keyboard, and the camera near rocks and houses. Each makes its own Visitor and calls Play first,
 * which leaves a hero standing in the world with the first scene already skipped. Waiting is
 * counted in frames of 0.02 s, so 50 frames are one second of game time.
 */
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
        // Ends on either outcome, the scene or the hero in the world, so that a scene shown again
        // fails at the assertion below and not by running out of time. The further 50 frames give
        // a late scene its chance to begin.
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
        // The last entry is the zero vector, which brings him back to the start. Height is left
        // out while he walks, as the ground decides it.
        foreach (var away in new Vector3[] { new(900, 0, 0), new(0, 0, -500), default })
        {
            role.moveTo(start + away, null);
            visitor.Until(() => Vector3.Distance(role.currentPoint with { Y = 0 }, (start + away) with { Y = 0 }) < 1);
        }
        // One more second, about 20 steps of the server, in which it could still set him back.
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
        // Turning the way by the inverse of the camera's rotation gives it in the camera's own
        // axes, where a positive Z leads away from it.
        var wentAway = Vector3.Transform(ahead - start, Quaternion.Inverse(Camera.Main!.Object.Rotation)).Z;
        Assert.That(wentAway, Is.GreaterThan(200), "by the keyboard, away from the camera");
        visitor.Press(Key.T);
        visitor.See("Say something");
        Input.SetKey(Key.W, true);
        visitor.Frames(50);
        Assert.That(Vector3.Distance(role.currentPoint, ahead), Is.LessThan(1), "but not while he talks");
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>Close to the plateau, on the side that the camera does not see, and round a house.</summary>
    [Test]
    public void Nothing_pulls_the_camera_to_his_head_or_into_a_rock()
    {
        // A mask with bit 8 alone, 256, so that the ray below meets nothing but that layer.
        const int Land = 1 << 8;
        using var visitor = new Visitor(1280, 720);
        var role = visitor.Play("Anna");
        // Corners are in units of 100 game units, as Put shows. The modulo below joins the last
        // corner to the first, so he goes all the way round.
        foreach (var (pan, corners) in new[]
        {
            (180, new Vector2[] { new(-34, 29), new(-14, 29), new(-14, 44), new(-34, 45) }),
            (0, [new(-20, 6), new(-20, 18), new(-8, 18), new(-8, 6)]),
        })
        {
            Visitor.Run($"CameraControl.Instance:rotCamTo({pan}, 20, 12)");
            Put(corners[0]);
            // The camera needs time to swing to the new side; otherwise the first comparison would
            // take that swing for a jump.
            visitor.Frames(100);
            var last = Away();
            for (var i = 0; i < corners.Length; i++)
            {
                var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
                for (var way = 0f; way < Vector2.Distance(from, to); way += 0.1f)
                {
                    Put(from + (Vector2.Normalize(to - from) * way));
                    visitor.Frames(1);
                    var away = Away();
                    // 11 lies just under the 12 given to rotCamTo, so the camera may hardly come
                    // closer. Between two frames, in which he moves by 0.1, it may shift by less
                    // than 1.
                    Assert.That((away.Length() > 11, Vector3.Distance(away, last) < 1), Is.EqualTo((true, true)), $"at {from} + {way}");
                    // Land above the camera means that the camera is below it.
                    Assert.That(Physics.Raycast(new Ray(Camera.Main!.Object.Position, Vector3.UnitY), 50, Land, out _), Is.False, $"under the ground at {from} + {way}");
                    last = away;
                }
            }
        }

        void Put(Vector2 place) => role.setPosPoint(place.X * 100, 0, place.Y * 100, true);

        // Measured from the point it looks at, so that the hero's own step does not count as a
        // movement of the camera.
        Vector3 Away() => Camera.Main!.Object.Position - GlobalVar.cameraHcData!.lookAtPosition;
    }

    private static IEnumerable<ThingPlayer> Passers => ThingUtil.instance.getAllThings().Values.Where(static thing => thing.data!.kind == AnKind.USER && thing.avatar != null);

    [Test]
    public void Nobody_disturbs_a_scene_and_it_ends_with_its_game()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        using var other = new OtherPlayer(visitor, "Bert");
        // Bert must be visible before the scene starts, because All below is also true when there
        // is nobody.
        visitor.Until(static () => Passers.Any());
        Visitor.Run("require('scenes').start(1)");
        visitor.See("Skip");
        visitor.Until(static () => Passers.All(static passer => ThingUtil.instance.isHidingItem(passer.data!.roleId)), 5);
        Visitor.Run("OperateAlert.show('Somebody wants something')");
        visitor.Frames(50);
        Assert.That(visitor.Find("Somebody wants"), Is.Null, "a scene is not the time for it");
        // Leaves in the middle of the scene. isActing is static and would outlive the game if the
        // end of the scene did not clear it.
        ConnectionManager.getInstace().loginOut();
        visitor.Click("Enter");
        visitor.Click("Play");
        visitor.Until(() => ThingUtil.instance.getRole()?.avatar != null);
        Assert.That(GlobalVar.isActing, Is.False, "nobody could steer");
    }
}
