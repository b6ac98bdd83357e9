/*
 * Checks how the orbiting camera turns, follows the role, reacts to walls and land, and obeys
 * script messages, smoothing and shakes. StandBehind gives each test the same start: pan 0, tilt
 * 0, distance 10. A test then changes goals, role or walls, and the result shows only after Frames
 * has run the loop. Tests on walking take their player from Role.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>How the camera stands around the role, and what comes between.</summary>
[Fresh]
public class OrbitTests
{
    private CameraStage _stage = null!;

    private HoverController Orbit => _stage.Orbit;

    /// <summary>Ten metres behind the role (towards -z), as high as the point that it looks at.</summary>
    [SetUp]
    public void StandBehind()
    {
        _stage = new CameraStage();
        MsgUtil.callFunc("CAM_Hc_CanChangeDistance", true);
        _stage.Rig.updateLimit(0, 60, 9999, 9999);
        _stage.Rig.updateToValue(0.3f, 100, 0, 0, 10, 2, 15, true);
    }

    [Test]
    public void Turns_the_shorter_way_round_and_goes_with_the_role()
    {
        _stage.Rig.rotCamTo(350, 9999, 9999);
        _stage.Frames(100);
        _stage.Rig.rotCamTo(10, 9999, 9999);
        for (var i = 0; i < 100; i++)
        {
            _stage.Frames(1);
            // 350 counts as -10 here, so the short way to 10 leads through 0. The long way would
            // pass 180 and leave the range.
            Assert.That(Orbit.currentPanAngle, Is.InRange(-10, 10));
        }
        Assert.That(Orbit.currentPanAngle, Is.EqualTo(10));

        var before = _stage.Camera.Object.Position;
        _stage.Followed.Position = new Vector3(3, 0, 4);
        _stage.Frames(1);
        // The whole step of 5 m must arrive in one frame: turning is smoothed, following is not.
        Assert.That(Vector3.Distance(_stage.Camera.Object.Position - before, new Vector3(3, 0, 4)), Is.LessThan(1e-3f), "in the same frame");
    }

    [Test]
    public void A_wall_pulls_it_in_at_once_and_lets_it_out_smoothly()
    {
        MsgUtil.callFunc("CAM_Hc_CheckClosestSwitch", false);
        // This one stands between role and camera, but on layer 12, which does not hold the camera
        // back; the default layer 10 of Wall does.
        CameraStage.Wall(new Vector3(0, 1, -3), Vector3.One, layer: 12);
        _stage.Frames(1);
        Assert.That(Orbit.currentDistance, Is.EqualTo(10), "a tree");

        var wall = CameraStage.Wall(new Vector3(0, 1, -5), new Vector3(8, 8, 2));
        _stage.Frames(1);
        // The wall is 2 thick around z -5, so its near face lies at -4, and the camera stops 0.3
        // before it.
        Assert.That(Orbit.currentDistance, Is.EqualTo(3.7f).Within(0.01f), "right before the wall");

        wall.Active = false;
        _stage.Frames(1);
        Assert.That(Orbit.currentDistance, Is.InRange(3.7f, 5));
        _stage.Frames(200);
        Assert.That(Orbit.currentDistance, Is.EqualTo(10));
    }

    /// <summary>Pulled in before a rock face it would show nothing but the role.</summary>
    [Test]
    public void It_rises_smoothly_to_look_over_land_that_is_higher_than_the_role()
    {
        const int Ground = 8;
        CameraStage.Wall(new Vector3(0, 1, -4), new Vector3(20, 3, 6), Ground);
        // Ten metres behind him is z -1, just where the block begins, so each further step brings
        // the land into the camera's way.
        _stage.Followed.Position = new Vector3(0, 0, 9);
        _stage.Frames(50);
        var last = _stage.Camera.Object.Position - _stage.Followed.Position;
        for (var z = 9f; z > 0.5f; z -= 0.1f)
        {
            _stage.Followed.Position = new Vector3(0, 0, z);
            _stage.Frames(1);
            // Measured from the role, so that his own step of 0.1 does not count, only the
            // camera's swing around him.
            var now = _stage.Camera.Object.Position - _stage.Followed.Position;
            Assert.That(Vector3.Distance(now, last), Is.LessThan(0.6f), $"at {z}");
            last = now;
        }
        // 1.5 along and 2 up make a slope of 2.5, whose sine is 0.8. The camera's 10 m along it
        // end 8 above the point it looks at, which is 1 high. That is about 53 degrees, still
        // under the tilt limit of 60.
        _stage.Frames(100);
        // From his knees the edge lies 1.5 m away and 2 m higher.
        Assert.That(_stage.Camera.Object.Position.Y, Is.EqualTo(1 + (10 * 0.8f)).Within(0.4f));
        _stage.Followed.Position = new Vector3(0, 0, 30);
        _stage.Frames(100);
        Assert.That(_stage.Camera.Object.Position.Y, Is.EqualTo(1).Within(0.01f), "and comes down again");
    }

    [Test]
    public void On_a_long_walk_it_swings_behind_the_role_and_rests_while_he_fights()
    {
        var role = Role();
        var data = role.mpData!;
        CamFollowBackManager.getInstance().checkStartMove(true);
        CamFollowBackManager.getInstance().onCheckStartCamMove();
        _stage.Frames(15);
        // After 0.3 s it must be on its way from 0 to 90, neither waiting nor there already;
        // otherwise the halt below would test nothing.
        Assert.That(Orbit.currentPanAngle, Is.InRange(5, 85));

        data.curState.setState(FightConst.PLAYER_FIGHT_STATE, true);
        _stage.Frames(1);
        var halted = Orbit.currentPanAngle;
        for (var i = 0; i < 50; i++)
        {
            _stage.Frames(1);
            Assert.That(Orbit.currentPanAngle, Is.EqualTo(halted).Within(0.1f));
        }
        // Leaving the fight is enough: the swing goes on to 90 without being started again.
        data.curState.setState(FightConst.PLAYER_FIGHT_STATE, false);
        _stage.Frames(500);
        Assert.That(Orbit.currentPanAngle, Is.EqualTo(90).Within(0.1f));
    }

    /// <summary>
    /// Gives the player's data and GlobalVar the same id, 5, which makes this role the user's own.
    /// Direction 0 looks along +x, and pan 90 is behind it.
    /// </summary>
    private static RolePlayer Role()
    {
        var data = PlayerData.getInstance().data;
        (data.roleId, data.kind, data.hp, data.spd, GlobalVar.roleId) = (5, AnKind.PLAYER, 1, 500, 5);
        var role = new RolePlayer(null) { data = data };
        ThingUtil.instance.add(role);
        role.direction = 0;
        return role;
    }

    /// <summary>The stick counts from the camera: if that turned with the role, he would run in circles.</summary>
    [Test]
    public void A_long_walk_that_a_portal_or_a_skill_cuts_short_is_over_for_the_camera_too()
    {
        var role = Role();
        role.walking([new Vector3(5000, 0, 0)]);
        _stage.Frames(300);
        Assert.That(Orbit.currentPanAngle, Is.EqualTo(90).Within(1), "behind him");
        role.disableMoveState(false);
        // Turned about after the walk was cut short. A camera still following would now leave 90
        // for his other side.
        role.direction = 180;
        _stage.Frames(100);
        Assert.That(Orbit.currentPanAngle, Is.EqualTo(90).Within(1));
    }

    [TestCase(20, ExpectedResult = 40, Description = "the first free side")]
    [TestCase(0, ExpectedResult = 0, Description = "no step, no search")]
    public float Where_it_may_not_come_nearer_it_looks_for_a_free_side(int step)
    {
        // As it may not come nearer, turning is the only way out. The wall reaches 2.5 to each
        // side with its face at 4.5: at 20 degrees the line of sight passes it at 4.5 * tan 20 =
        // 1.6 and is blocked, at 40 at 3.8 and is free.
        MsgUtil.callFunc("CAM_Hc_CanChangeDistance", false);
        MsgUtil.callFunc("CAM_Hc_CheckClosestAngle", step);
        CameraStage.Wall(new Vector3(0, 1, -5), new Vector3(5, 8, 1));
        _stage.Frames(500);
        return Orbit.currentPanAngle;
    }

    [Test]
    public void In_a_closed_room_the_search_ends()
    {
        // The inner faces lie 3.5 away on four sides, and walls 10 long overlap at the corners, so
        // no angle is free. The search has to give up, return to 0 and let the camera come nearer.
        foreach (var (x, z) in new[] { (0, -4), (0, 4), (-4, 0), (4, 0) })
            CameraStage.Wall(new Vector3(x, 1, z), new Vector3(x == 0 ? 10 : 1, 8, z == 0 ? 10 : 1));
        _stage.Frames(10);
        Assert.That((Orbit.currentPanAngle, Orbit.currentDistance < 4), Is.EqualTo((0f, true)));
    }

    [Test]
    public void Comes_back_to_what_the_scripts_kept_first()
    {
        MsgUtil.callFunc("CAM_Hc_Data", 1);
        _stage.Rig.rotCamTo(200, 50, 5);
        // Keeping a second time must not overwrite the first, or 2 would bring back 200, 50 and 5.
        MsgUtil.callFunc("CAM_Hc_Data", 1);
        MsgUtil.callFunc("CAM_Hc_Data", 2);
        Assert.That((Orbit.panAngle, Orbit.tiltAngle, Orbit.distance), Is.EqualTo((0f, 0f, 10f)));
        Assert.That(GlobalVar.cameraHcData, Is.SameAs(Orbit.data));
    }

    [Test]
    public void Smooth_motion_of_the_scripts_leaves_nothing_behind()
    {
        _stage.Rig.rotCamTo(30, 9999, 9999);
        _stage.Frames(100);
        var place = _stage.Camera.Object.Position;
        _stage.Rig.rotCamTo(0, 9999, 9999);
        MsgUtil.callFunc("CAM_Hc_SmoothEffect", true);
        _stage.Frames(100);
        _stage.Rig.rotCamTo(30, 9999, 9999);
        // So slow that after 100 frames the camera is still far from 30; switched off, it must
        // stand there in the next frame.
        MsgUtil.callFunc("CAM_Hc_SmoothSpeed", 0.001f);
        _stage.Frames(100);
        MsgUtil.callFunc("CAM_Hc_SmoothEffect", false);
        _stage.Frames(1);
        Assert.That(_stage.Camera.Object.Position, Is.EqualTo(place), "it was still on its way");

        var way = new Vector3(40, 0, 0);
        // Moved while smoothing is off. Switched on again, it must start from the camera's present
        // place and not from the one it remembers, 40 m back.
        _stage.Followed.Position = way;
        _stage.Frames(1);
        MsgUtil.callFunc("CAM_Hc_SmoothSpeed", 0.1f);
        MsgUtil.callFunc("CAM_Hc_SmoothEffect", true);
        _stage.Frames(100);
        Assert.That(Vector3.Distance(_stage.Camera.Object.Position, place + way), Is.LessThan(0.01f), "where it stood at the last time is long past");
    }

    [Test]
    public void A_camera_that_was_off_can_be_switched_on_again()
    {
        _stage.Rig.setCameraEnable(false);
        _stage.Frames(2);
        _stage.Rig.setCameraEnable(true);
        // No frame runs before this check, so switching on has to take effect within the call
        // itself.
        Assert.That((_stage.Camera.Enabled, _stage.Rig.camState), Is.EqualTo((true, true)));
    }

    [Test]
    public void A_second_blow_renews_the_shake_and_nothing_stays_of_it()
    {
        var shaken = ContainerUtil.getConainer("camRoot2")!;
        ShakeUtil.beginShake(0.3f, 0.2f, 0);
        _stage.Frames(10);
        ShakeUtil.beginShake(0.3f, 0.1f, 0);
        // The first shake would end 5 frames after the second blow, so 12 frames of motion, 0.24
        // s, show that the time began anew.
        for (var i = 0; i < 12; i++)
        {
            _stage.Frames(1);
            Assert.That(shaken.LocalPosition, Is.Not.EqualTo(Vector3.Zero));
            // A vector equals its clamped self only inside the box: at most 0.1 in x and z, the
            // strength of the second blow alone, and nothing in y.
            Assert.That(Vector3.Abs(shaken.LocalPosition), Is.EqualTo(Vector3.Clamp(Vector3.Abs(shaken.LocalPosition), Vector3.Zero, new Vector3(0.1f, 0, 0.1f))));
        }
        _stage.Frames(10);
        Assert.That(shaken.LocalPosition, Is.EqualTo(Vector3.Zero));
    }
}
