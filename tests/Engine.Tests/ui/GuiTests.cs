/*
 * Draws a panel of the debug layer and operates it with a simulated pointer. The panel's DebugGui
 * records which buttons were pressed and keeps the window's place and the scroll position between
 * calls. The test clicks one button outside the window and one inside it, then drags the window
 * and checks where it ended up.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>The debug layer with everything that it can show.</summary>
[Fresh]
public class GuiTests
{
    private sealed class Panel : Component
    {
        private Rect _window = new(60, 160, 420, 330);
        private Vector2 _scroll;

        public List<string> Heard { get; } = [];

        public Rect Place => _window;

        protected override void DebugGui()
        {
            Gui.BeginVertical(box: true);
            Gui.Label("3 errors", new GuiStyle(22, Color.Hex(0xff8866), Bold: true));
            Gui.BeginHorizontal();
            if (Gui.Button("Clear"))
                Heard.Add("clear");
            if (Gui.Button("Close"))
                Heard.Add("close");
            Gui.EndHorizontal();
            Gui.EndVertical();
            // The call returns the window's place after any dragging. Without storing it, the next
            // call would put the window back.
            _window = Gui.Window(0, _window, "错误窗口", () =>
            {
                _scroll = Gui.BeginScroll(_scroll, 400, 200, hasBars: true);
                for (var i = 0; i < 30; i++)
                    Gui.Label($"line {i}");
                _scroll = Gui.EndScroll();
                if (Gui.Button("Inside"))
                    Heard.Add("inside");
            });
        }
    }

    [Test]
    public void Buttons_hear_presses_and_windows_move()
    {
        using var window = Offscreen.Open(640, 600);
        var camera = new SceneObject("Main Camera").Add<Camera>();
        camera.Background = Color.Hex(0x4a6a8a);
        var panel = new SceneObject("panel").Add<Panel>();
        Offscreen.Picture("debug-layer");
        Click(new Vector2(110, 60));
        Click(new Vector2(100, 425));
        Assert.That(panel.Heard, Is.EqualTo(new[] { "close", "inside" }));

        // Grips the window 10 below its top edge. The way of (30, 20) takes it from (60, 160) to
        // (90, 180).
        Drag(new Vector2(200, 170), new Vector2(230, 190));
        Assert.That((panel.Place.X, panel.Place.Y), Is.EqualTo((90, 180)));

        // The debug layer counts y from the top, the pointer from the bottom: at a height of 600,
        // 60 becomes 540.
        static Vector2 Up(Vector2 point) => new(point.X, Screen.Height - point.Y);

        static void Click(Vector2 point) => Drag(point, point);

        // Press, move and release each get a frame of their own. A click is a drag that goes
        // nowhere.
        static void Drag(Vector2 from, Vector2 to)
        {
            Input.MovePointer(Up(from));
            Input.SetMouseButton(0, true);
            Loop.Frame();
            Input.MovePointer(Up(to));
            Loop.Frame();
            Input.SetMouseButton(0, false);
            Loop.Frame();
        }
    }
}
