/*
 * Plays gestures on two sprites, left and right, and checks exactly what the UiEvents hooks report
 * and in which order. The set-up installs a clock that the test controls, opens a page, places the
 * sprites and points the hooks at a recorder. Move and Button each change one input and run one
 * frame. Hear collects the reports, and Heard returns and empties them, so each check covers only
 * what came since the one before.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>What the hooks for all objects hear, gesture by gesture.</summary>
[Fresh]
public class EventTests
{
    private readonly List<string> _heard = [];
    private Vector2 _left;
    private Vector2 _right;
    /// <summary>
    /// Time in seconds as the engine sees it. It moves only in Frame, so real time has no influence
    /// on double clicks and tips.
    /// </summary>
    private double _now;

    [SetUp]
    public void ListenToAll()
    {
        Clock.Source = () => _now;
        var page = WidgetPage.Open();
        _left = Place("left", -200);
        _right = Place("right", 200);
        UiEvents.Clicked = thing => Hear("click", thing);
        UiEvents.DoubleClicked = thing => Hear("double", thing);
        UiEvents.Hovered = (thing, on) => Hear(on ? "over" : "off", thing);
        UiEvents.Pressed = (thing, down) => Hear(down ? "down" : "up", thing);
        UiEvents.SelectionChanged = (thing, on) => Hear(on ? "selected" : "deselected", thing);
        UiEvents.Scrolled = (thing, notches) => Hear($"scroll{notches}", thing);
        UiEvents.DragStarted = thing => Hear("drag", thing);
        UiEvents.Dragged = (thing, way) => Hear($"by{way.X}", thing);
        UiEvents.DraggedOver = (thing, what) => Hear($"enter({what.Name})", thing);
        UiEvents.DraggedOut = (thing, what) => Hear($"leave({what.Name})", thing);
        UiEvents.DragEnded = thing => Hear("dragged", thing);
        UiEvents.Dropped = (thing, what) => Hear($"drop({what.Name})", thing);
        UiEvents.KeyTyped = (thing, key) => Hear($"key{key}", thing);
        UiEvents.Navigated = (thing, key) => Hear($"go{key}", thing);
        UiEvents.Panned = (thing, way) => Hear($"pan{way.Y}", thing);
        UiEvents.TipShown = (thing, on) => Hear(on ? "tip" : "notip", thing);
        // The list isn't emptied after this frame, so anything reported here would show up in a
        // test's first check.
        Frame();

        Vector2 Place(string name, float x)
        {
            var sprite = WidgetPage.Sprite(page, x, 0, 200, 200);
            sprite.Object.Name = name;
            sprite.Object.Add<BoxCollider>().Size = new Vector3(200, 200, 0);
            Loop.Frame();
            var point = UiRoot.Camera!.WorldToScreen(sprite.Object.Position);
            // Whole pixels keep the reported distances whole, as in by50.
            return new Vector2(MathF.Round(point.X), MathF.Round(point.Y));
        }
    }

    private void Hear(string what, SceneObject thing) => _heard.Add($"{what}:{thing.Name}");

    private void Frame(double seconds = 0.02)
    {
        _now += seconds;
        Loop.Frame();
    }

    private string Heard()
    {
        var all = string.Join(' ', _heard);
        _heard.Clear();
        return all;
    }

    private void Button(bool down, int button = 0)
    {
        Input.SetMouseButton(button, down);
        Frame();
    }

    private void Move(Vector2 point)
    {
        Input.MovePointer(point);
        Frame();
    }

    [Test]
    public void Each_gesture_is_told_in_order()
    {
        Move(_left);
        Assert.That(Heard(), Is.EqualTo("over:left"));
        Button(true);
        Button(false);
        Assert.That(Heard(), Is.EqualTo("selected:left down:left up:left click:left"));
        // These presses follow within hundredths of a second, hence the double. The sprite is
        // already selected, so that isn't reported again.
        Button(true);
        Button(false);
        Assert.That(Heard(), Is.EqualTo("down:left up:left click:left double:left"));

        // The sprites are 400 apart: the first move covers 50 and the second the other 350. The
        // dragged sprite also enters and leaves itself.
        Button(true);
        Move(_left + new Vector2(50, 0));
        Move(_right);
        Button(false);
        Assert.That(Heard(), Is.EqualTo(
            "down:left drag:left by50:left enter(left):left off:left over:right by350:left leave(left):left enter(left):right up:left dragged:left drop(left):right"));

        Input.Turn(2);
        Frame();
        // A whole second of rest brings up the tip. The frame before it is too short for that and
        // delivers only the wheel.
        Frame(1);
        Assert.That(Heard(), Is.EqualTo("scroll2:right tip:right"));
        Button(true, 1);
        Move(_right + new Vector2(0, 7));
        Button(false, 1);
        Assert.That(Heard(), Is.EqualTo("pan7:right"));

        // Dragging didn't change the selection, so the key goes to left although the pointer is
        // over right.
        Input.SetKey(Key.Left, true);
        Frame();
        Button(true);
        Button(false);
        Assert.That(Heard(), Is.EqualTo("keyLeft:left goLeft:left deselected:left selected:right down:right up:right click:right"));
        Move(new Vector2(3, 3));
        Assert.That(Heard(), Is.EqualTo("off:right notip:right"));
    }

    [Test]
    public void Objects_may_vanish_under_the_finger()
    {
        Move(_left);
        // Replaces the recorder from the set-up. Once the sprite is destroyed by its own press,
        // neither its release nor a second press at that place may report anything.
        UiEvents.Pressed = (thing, down) =>
        {
            Hear(down ? "down" : "up", thing);
            thing.DestroyNow();
        };
        Button(true);
        Button(false);
        Button(true);
        Button(false);
        Assert.That(Heard(), Is.EqualTo("over:left selected:left down:left"));
    }
}
