/*
 * Plays finger and mouse input against the rig of CameraStage and reads back where the camera came
 * to rest. Begin sets a known pose before each test. Play turns a line of touches into Input calls
 * and lets frames pass after each, and Pose gives pan, tilt and distance as text for the expected
 * results. The last two tests drive a Joystick instead: one compares its move events with the view
 * direction, the other checks that a closed screen's stick leaves reused pictures alone.
 */
using System.Globalization;
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What fingers do to the camera, and to the stick.</summary>
[Fresh]
public class CameraTouchTests
{
    private CameraStage _stage = null!;

    /// <summary>Plays "finger x y" for a finger that comes down or moves and "finger up" for one that leaves.</summary>
    private void Play(string touches)
    {
        // Holds the last place of each finger that is down. It decides between Began and Moved,
        // and supplies the place for "up", which has no coordinates; "up" for a finger that is not
        // down throws.
        var places = new Dictionary<int, Vector2>();
        foreach (var touch in touches.Split(", "))
        {
            var words = touch.Split(' ');
            var finger = Number(words[0]);
            if (words[1] == "up")
            {
                Input.SetTouch(finger, TouchPhase.Ended, places[finger]);
                // Forgetting the finger makes its next coordinates a new touch, so "0 up, 0 600
                // 700" begins a second drag instead of a jump.
                places.Remove(finger);
            }
            else
            {
                var phase = places.ContainsKey(finger) ? TouchPhase.Moved : TouchPhase.Began;
                places[finger] = new Vector2(Number(words[1]), Number(words[2]));
                Input.SetTouch(finger, phase, places[finger]);
            }
            // Long enough for the camera to come to rest.
            _stage.Frames(60);
        }

        static int Number(string word) => int.Parse(word, CultureInfo.InvariantCulture);
    }

    // The screen is 720 wide. The camera begins at 90 degrees, 25 degrees up, 10 away; 5 pixels are a degree.
    [TestCase("0 500 700, 0 525 700", ExpectedResult = "95 25 10")]
    [TestCase("0 300 700, 0 500 700, 0 600 700", ExpectedResult = "90 25 10", Description = "from the left half")]
    [TestCase("0 600 200, 0 500 200, 0 400 200", ExpectedResult = "90 25 10", Description = "from a widget")]
    [TestCase("0 500 700, 0 500 600, 0 500 625", ExpectedResult = "90 35 10", Description = "back from the highest tilt")]
    [TestCase("0 500 700, 0 525 700, 1 600 900, 0 600 700, 1 up, 0 625 700, 0 650 700", ExpectedResult = "100 25 10", Description = "a second finger in between")]
    [TestCase("0 500 700, 0 525 700, 0 up, 0 600 700, 0 625 700", ExpectedResult = "100 25 10", Description = "one drag after the other")]
    public string Dragging_turns_the_camera(string touches)
    {
        // With a second finger in between, 500 to 525 gives 5 degrees. The way to 600 does not
        // count while two are down, 625 only sets a new start, and 650 gives 5 more: 100.
        Play(touches);
        return Pose();
    }

    /// <summary>
    /// With a threshold of 10 pixels, 8 do nothing, and of 15 only the 5 beyond it count, which is
    /// 1 degree.
    /// </summary>
    [TestCase("0 500 700, 0 508 700", ExpectedResult = "90 25 10")]
    [TestCase("0 500 700, 0 515 700", ExpectedResult = "91 25 10", Description = "counts from where it became a drag")]
    public string A_drag_may_need_some_way(string touches)
    {
        MsgUtil.callFunc("TOUCH_SLIDE_CHECK_DIS", 10);
        Play(touches);
        return Pose();
    }

    /// <summary>
    /// The fingers go from 100 to 160 pixels apart, and these 60 bring the camera from 10 to 8.
    /// Once one leaves, the move to 550 is only a new start, and 550 to 575 turns by 5 degrees.
    /// </summary>
    [TestCase("0 500 700, 1 600 700, 1 660 700", ExpectedResult = "90 25 8")]
    [TestCase("0 500 700, 1 600 700, 1 660 700, 1 up, 0 550 700, 0 575 700", ExpectedResult = "95 25 8", Description = "the finger that stays turns it anew")]
    public string Spreading_two_fingers_brings_it_nearer(string touches)
    {
        MsgUtil.callFunc("TOUCH_CAN_FOVOPER", "true");
        Play(touches);
        return Pose();
    }

    [SetUp]
    public void Begin()
    {
        _stage = new CameraStage();
        MsgUtil.callFunc("CAM_Hc_CanChangeDistance", true);
        MsgUtil.callFunc("TOUCH_CAN_TILTOPER", true);
        MsgUtil.callFunc("TOUCH_ANGLE_INTERVAL_X", 0);
        // The upper tilt limit of 40 matters to a drag: 100 pixels down would lead from 25 to 45
        // but stop at 40, and 25 back up give 35 at once.
        _stage.Rig.updateLimit(10, 40, 9999, 9999);
        _stage.Rig.updateToValue(0.3f, 100, 90, 25, 10, 2, 15, true);
        var button = UICreate.createUIAtlasImage(ContainerUtil.getConainer("uiContainer"), "", "", 240, -520, 100, 100);
        button.addClickFuntion(static _ => { });
        _stage.Frames(1);
    }

    /// <summary>
    /// Reads the current values, not the goals, so a camera still moving shows up as a wrong pose.
    /// One decimal is kept and a zero dropped: 95.04 reads "95".
    /// </summary>
    private string Pose() => string.Create(CultureInfo.InvariantCulture, $"{_stage.Orbit.currentPanAngle:0.#} {_stage.Orbit.currentTiltAngle:0.#} {_stage.Orbit.currentDistance:0.#}");

    [Test]
    public void With_a_mouse_the_right_button_turns_it_and_the_wheel_brings_it_nearer()
    {
        Input.MovePointer(new Vector2(100, 700));
        Input.SetMouseButton(1, true);
        // The press needs a frame of its own at x 100, so that the 25 pixels after it count as a
        // drag.
        _stage.Frames(1);
        Input.MovePointer(new Vector2(125, 700));
        Input.Turn(2);
        _stage.Frames(60);
        Assert.That(Pose(), Is.EqualTo("95 25 10"), "the wheel waits for the leave of the scripts");

        MsgUtil.callFunc("TOUCH_CAN_FOVOPER", true);
        Input.Turn(2);
        _stage.Frames(60);
        Assert.That(Pose(), Is.EqualTo("95 25 7"));
    }

    // ---- the stick

    [TestCase(0)]
    [TestCase(90)]
    [TestCase(215)]
    public void Pushed_straight_up_the_stick_leads_away_from_the_camera(float pan)
    {
        _stage.Rig.rotCamTo(pan, 9999, 9999);
        _stage.Frames(300);
        var moves = new List<Vector3>();
        var stops = 0;
        MsgUtil.addEventListener("JOYSTICK_MOVE", data => moves.Add(((JoystickData)data!).pos));
        MsgUtil.addEventListener("JOYSTICK_STOP_MOVE", _ => stops++);
        var stick = new Joystick(ContainerUtil.getConainer("uiContainer"));

        Input.SetTouch(4, TouchPhase.Began, new Vector2(150, 300));
        _stage.Frames(1);
        stick.onJoystickDown(4);
        _stage.Frames(2);
        Assert.That(moves, Is.Empty, "where it came down");

        Input.SetTouch(4, TouchPhase.Moved, new Vector2(150, 500));
        _stage.Frames(2);
        // Flattened to the ground and brought to length 1, since the stick reports world x and z
        // in the X and Y of pos.
        var away = Vector3.Normalize(_stage.Camera.Object.Forward with { Y = 0 });
        Assert.That(Vector3.Distance(moves[^1], new Vector3(away.X, away.Z, 0)), Is.LessThan(0.01f));

        // Others are on the screen, its own is missing.
        GlobalVar.joystickFingerId = 9;
        // No finger has the id 9 now, and finger 5 must not be taken for the stick's: the last
        // direction sent has to remain the old one.
        Input.SetTouch(5, TouchPhase.Began, new Vector2(600, 900));
        _stage.Frames(3);
        Assert.That(Vector3.Distance(moves[^1], new Vector3(away.X, away.Z, 0)), Is.LessThan(0.01f), "goes on as before");

        stick.onMouseUp(null);
        var count = moves.Count;
        _stage.Frames(3);
        Assert.That((stops, moves.Count, GlobalVar.joystickFingerId), Is.EqualTo((1, count, -1)));
    }

    [Test]
    public void The_stick_of_a_closed_screen_moves_nothing_of_the_next()
    {
        // The pool must hand the stick's pictures out again, or a listener left over from the old
        // stick would have nothing here to move.
        PoolManager.getInstance().registPoolableType(typeof(AtlasImage), 10);
        var layer = ContainerUtil.getConainer("uiContainer");
        var screen = UICreate.createSceneObject(layer);
        _ = new Joystick(screen);
        WindowMananger.getInstance().returnToPool(screen);
        screen.Destroy();
        _stage.Frames(1);
        // They are the stick's, used again.
        var pictures = Enumerable.Range(0, 3).Select(_ => UICreate.createUIAtlasImage(layer, null, null, 5, 5, 10, 10)).ToArray();
        // ToArray has already made the pictures. Left lazy, they would be created in the
        // assertion, after this event, and prove nothing.
        MsgUtil.callFunc(EventsDefine.SCENE_CHANGE);
        Assert.That(pictures.Select(static picture => picture.mainContent!.LocalPosition), Is.All.EqualTo(new Vector3(5, 5, 0)));
    }
}
