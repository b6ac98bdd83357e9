/*
 * Builds pages of widgets in a scene, runs frames by hand and checks the outcome in captured
 * pictures, in what lies under a pixel, or in the events and rebuilds that hooks write down. A
 * test opens its page through WidgetPage, changes it, and lets a frame run before it reads
 * positions or draw calls, since these follow from the frame. At and Screen turn places in the
 * scene into window pixels; Drag and Frames spread input and time over several frames. Input,
 * clock, hooks and window size are static and are left as they stand at the end of a test, which
 * relies on Fresh for separate processes.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Looks at widgets as the user does: what is drawn where, and what a press at a pixel reaches.</summary>
[Fresh]
public class WidgetTests
{
    private static SceneObject Root => WidgetPage.Root;

    /// <summary>
    /// The assertion covers the size of the picture. The size is part of its name as well, so the
    /// two cases do not share one.
    /// </summary>
    [TestCase(720, 1440)]
    [TestCase(1280, 720)]
    public void Every_kind_of_widget_is_drawn(int width, int height)
    {
        using var window = Offscreen.Open(width, height);
        var typed = WidgetPage.Fill(WidgetPage.Open());
        Loop.Frame();
        // The focus gets a frame of its own before the keys go down, so that Control and A meet a
        // widget that already has it. The test does not release them.
        typed.Focus();
        Loop.Frame();
        Input.SetKey(Key.Control, true);
        Input.SetKey(Key.A, true);
        var picture = Offscreen.Picture($"widgets-{width}x{height}");
        Assert.That((picture.Width, picture.Height), Is.EqualTo((width, height)));
    }

    /// <summary>
    /// Rectangles of many colours lie over each other in panels of many kinds. The picture says which one is on top at a pixel, and
    /// that one must take a press there.
    /// </summary>
    [TestCase(720, 1440, false)]
    [TestCase(1500, 900, true)]
    public void A_press_reaches_what_is_drawn_there(int width, int height, bool fixedQueues)
    {
        using var window = Offscreen.Open(width, height);
        // The fixed seed makes the same scene and the same pixels on each run. One more or one
        // less call to random shifts all values after it, and with them the number of hits that is
        // checked at the end.
        var random = new Random(7);
        var page = WidgetPage.Open();
        var colors = new Dictionary<SceneObject, uint>();
        for (var i = 0; i < 12; i++)
        {
            // Panels 2, 5, 8 and 11 go under whatever is the root's last child at that moment, the
            // others directly under the root, so the order is tested for nested panels too.
            var holder = WidgetPage.Panel($"panel {i}", i % 3 == 2 ? Root.Children[^1] : Root, random.Next(4), Somewhere(150));
            // Panels with an even number clip. Without softness their edges do not fade, so a
            // clipped widget shows its full colour or nothing.
            var panel = holder.Get<UiPanel>()!;
            (panel.Clips, panel.ClipRegion, panel.ClipSoftness) = (i % 2 == 0, new Rect(-200, -250, 400, 500), Vector2.Zero);
            // With fixed queues a panel of depth 2 starts at 3200. Panels of equal depth then
            // start at the same queue, and the press must still find the one that is drawn on top.
            panel.StartingQueue = fixedQueues ? 3000 + (panel.Depth * 100) : -1;
            for (var j = 0; j < 8; j++)
            {
                var widget = WidgetPage.Add<UiTexture>(holder, 0, 0, random.Next(40, 300), random.Next(40, 300));
                widget.Object.LocalPosition = Somewhere(300);
                // The first widget of a panel is scaled by 1.5, so a click area that leaves out
                // the object's scale would be caught.
                widget.Object.LocalScale = new Vector3(j == 0 ? 1.5f : 1);
                (widget.Texture, widget.Depth, widget.Pivot) = (Texture.White, random.Next(3), (UiPivot)random.Next(9));
                // Eight widgets share the depths 0 to 2, so some are bound to be equal, and
                // drawing and pressing must settle such a tie alike. Colours are not checked for
                // duplicates: the comparison below is by colour, so two widgets of one colour
                // would count as the same.
                widget.Color = Color.Hex((uint)random.Next(0xffffff));
                // The collider is given no size here. The size changes by one unit after the flag
                // is set and the collider is there, so that this change has a click area to take
                // along.
                widget.ResizesClickArea = true;
                widget.Object.Add<BoxCollider>();
                widget.SetSize(widget.Width + 1, widget.Height + 1);
                // Packed in the same way as the pixels in SeenAt, so both sides are rounded alike
                // and can be compared for equality.
                colors[widget.Object] = Vertex.Pack(widget.Color);
            }
        }
        var picture = Offscreen.Picture($"pressed-{width}x{height}");
        var (hits, wrong) = (0, new List<string>());
        for (var i = 0; i < 3000; i++)
        {
            var pixel = new Vector2(random.Next(width), random.Next(height));
            var seen = SeenAt(pixel);
            // Pixels at an edge say nothing: they are mixed, and panels stand on whole pixels.
            if (!colors.ContainsValue(seen) || SeenAt(pixel + Vector2.One) != seen || SeenAt(pixel - Vector2.One) != seen)
                continue;
            hits++;
            // The half leads from the pixel's corner to its middle, which is the place whose
            // colour the picture holds.
            var found = UiEvents.ObjectAt(pixel + new Vector2(0.5f));
            if (found == null || colors[found] != seen)
                wrong.Add($"{pixel}: {seen:x} is drawn, {found} is hit");
        }
        // Skipped pixels prove nothing, so more than 400 of the 3000 must have been compared.
        // Otherwise an empty picture would leave the list of errors empty and pass.
        Assert.That(hits, Is.GreaterThan(400));
        Assert.That(wrong, Is.Empty);

        uint SeenAt(Vector2 pixel) => Vertex.Pack(picture.GetPixel((int)pixel.X, (int)pixel.Y));

        // The upper end is exclusive: a range of 150 gives whole numbers from -150 to 149.
        Vector3 Somewhere(int range) => new(random.Next(-range, range), random.Next(-range, range), 0);
    }

    /// <summary>Particles change their distance all the time. A widget of the same queue must not come and go with it.</summary>
    [TestCase(-1, 0, ExpectedResult = "green")]
    [TestCase(1, 0, ExpectedResult = "green")]
    [TestCase(1, 1, ExpectedResult = "red")]
    public string A_model_of_the_same_queue_lies_below_the_widgets(float distance, int later)
    {
        using var window = Offscreen.Open(64, 128);
        var page = WidgetPage.Open();
        var widget = WidgetPage.Add<UiTexture>(page, 0, 0, 400, 400);
        (widget.Texture, widget.Color) = (Texture.White, Color.Hex(0x00ff00));
        // The widget has no draw call to read the queue from until a frame has run, and the
        // model's material below needs that number.
        Loop.Frame();
        var model = Primitive.Create(PrimitiveKind.Quad, page);
        model.SetLocal(new Vector3(0, 0, distance), Quaternion.Identity, new Vector3(400));
        model.Get<MeshRenderer>()!.SharedMaterials =
            [new Material("Unlit/Transparent Colored") { MainColor = Color.Hex(0xff0000), RenderQueue = widget.DrawCall!.RenderQueue + later }];
        Loop.Frame();
        // Widget and model both cover the middle of the window, so the pixel there has the colour
        // of the upper one. Green has a G of 1 and red of 0, which leaves 0.5 as a wide border
        // between them.
        return Graphics.Capture().GetPixel(32, 64).G > 0.5f ? "green" : "red";
    }

    /// <summary>
    /// The numbers are the expected pixel in a window of 1600 by 900, counted from the lower left
    /// corner.
    /// </summary>
    [TestCase(UiSide.BottomLeft, 0, 0)]
    [TestCase(UiSide.Left, 0, 450)]
    [TestCase(UiSide.TopLeft, 0, 900)]
    [TestCase(UiSide.Top, 800, 900)]
    [TestCase(UiSide.TopRight, 1600, 900)]
    [TestCase(UiSide.Right, 1600, 450)]
    [TestCase(UiSide.BottomRight, 1600, 0)]
    [TestCase(UiSide.Bottom, 800, 0)]
    [TestCase(UiSide.Center, 800, 450)]
    public void An_anchor_follows_its_side_of_the_window_or_of_a_widget(UiSide side, int x, int y)
    {
        var page = WidgetPage.Open();
        var box = WidgetPage.Sprite(page, 100, -50, 200, 100);
        // One anchor has no container and follows the window, the other follows the box. Its
        // relative offset of 1 moves it by one whole width of the box.
        var (free, bound) = (new SceneObject("free", page).Add<UiAnchor>(), new SceneObject("bound", page).Add<UiAnchor>());
        (free.Side, bound.Side, bound.Container, bound.RelativeOffset) = (side, side, box.Object, new Vector2(1, 0));
        // This frame places the anchors in the old window. The next one must move them, so an
        // anchor that is placed just once fails.
        Loop.Frame();
        // Engine is spelled out because Screen alone means the method of this class.
        Engine.Screen.SetResolution(1600, 900, false);
        Loop.Frame();
        Assert.That(Vector2.Distance(Screen(free.Object.Position), new Vector2(x, y)), Is.LessThan(0.5f));
        // The box reaches from 0 to 200 and from -100 to 0, and the offset adds its width of 200.
        // For the top right corner, 1600 and 900, this gives 200 + 200 = 400 and -100 + 100 = 0.
        var expected = new Vector3(200 + (x / 1600f * 200), -100 + (y / 900f * 100), 0);
        Assert.That(Vector3.Distance(bound.Object.LocalPosition, expected), Is.LessThan(0.5f));
    }

    /// <summary>
    /// Adds a square sprite with a collider of its size, whose listener writes what it hears into
    /// the shared list. The depth is also the name, so buttons of one test need different depths to
    /// be told apart.
    /// </summary>
    private static UiListener Button(SceneObject parent, float x, float y, int size, int depth, List<string> heard)
    {
        var sprite = WidgetPage.Sprite(parent, x, y, size, size);
        (sprite.Depth, sprite.Object.Name) = (depth, $"button {depth}");
        sprite.Object.Add<BoxCollider>().Size = new Vector3(size, size, 0);
        var listener = UiListener.On(sprite.Object);
        listener.Press = (thing, down) => heard.Add($"{thing.Name} {(down ? "down" : "up")}");
        listener.Click = thing => heard.Add($"{thing.Name} click");
        return listener;
    }

    /// <summary>
    /// Button 1 covers -200 to 200 both ways. Button 2 lies above it, from -50 to 150 across and
    /// -100 to 100 up. The second drag starts at 150, 150, which only button 1 covers, and ends
    /// over button 2: button 1 hears the release, but there is no click. The third misses both.
    /// </summary>
    [Test]
    public void The_release_goes_to_what_took_the_press_and_a_mask_swallows_the_rest()
    {
        var page = WidgetPage.Open();
        var heard = new List<string>();
        Button(page, 0, 0, 400, 1, heard);
        Button(page, 50, 0, 200, 2, heard);
        var window = WidgetPage.Panel("window", Root, 5);
        // The mask is almost invisible but still takes presses. Its depth of -10 puts it below
        // button 0 of its own panel, yet it shields the buttons of the page, because the depth of
        // the panel counts before that of the widget.
        var mask = WidgetPage.Sprite(window, 0, 0, 4000, 4000);
        (mask.Depth, mask.Alpha) = (-10, 0.01f);
        mask.Object.Add<BoxCollider>().Size = new Vector3(4000, 4000, 0);
        Button(window, -100, 0, 100, 0, heard);
        window.Active = false;
        Loop.Frame();

        Drag(At(50, 0), At(50, 0));
        Drag(At(150, 150), At(50, 0));
        Drag(At(300, 300), At(300, 300));
        window.Active = true;
        Loop.Frame();
        Drag(At(50, 0), At(50, 0));
        Drag(At(-100, 0), At(-100, 0));
        Assert.That(heard, Is.EqualTo(new[]
        {
            "button 2 down", "button 2 up", "button 2 click",
            "button 1 down", "button 1 up",
            "button 0 down", "button 0 up", "button 0 click",
        }));
    }

    [Test]
    public void A_failing_hook_stops_neither_the_frame_nor_the_other_widgets()
    {
        var page = WidgetPage.Open();
        var heard = new List<string>();
        var errors = 0;
        // Subscribed before the hooks are set, so that no exception is missed. At least three must
        // be logged.
        Log.Subscribe((_, _, kind) => errors += kind == LogKind.Exception ? 1 : 0);
        var broken = WidgetPage.Sprite(page, 0, 300, 100, 100);
        broken.Object.Add<BoxCollider>().Size = new Vector3(100, 100, 0);
        broken.Filled = static (_, _, _) => throw new InvalidOperationException("filled");
        broken.HitTest = static _ => throw new InvalidOperationException("hit");
        UiEvents.PointerMoved = static _ => throw new InvalidOperationException("moved");
        Button(page, 0, 0, 100, 1, heard);
        Loop.Frame();
        Drag(At(0, 300), At(0, 300));
        Drag(At(0, 0), At(0, 0));
        // The three entries are down, up and click of the healthy button. The first drag goes to
        // the broken sprite and adds none.
        Assert.That((heard.Count, errors > 2), Is.EqualTo((3, true)));
    }

    [TestCase(false)]
    [TestCase(true, Description = "rows that are panels of their own")]
    public void Dragging_a_row_scrolls_the_list_which_springs_back_from_its_end(bool hasPanels)
    {
        var page = WidgetPage.Open();
        var scroll = WidgetPage.List(page);
        foreach (var inner in hasPanels ? scroll.Object.Children.ToArray() : [])
            inner.Add<UiPanel>().Depth = 2;
        var clicks = 0;
        UiListener.On(scroll.Object.Children[0]).Click = _ => clicks++;
        var now = 0.0;
        // Each reading of the clock moves it on by a sixtieth of a second, so the springing and
        // running on below do not depend on the speed of the machine.
        Clock.Source = () => now += 1 / 60.0;
        Frames(2);
        var panel = scroll.Object.Get<UiPanel>()!;
        Assert.That(panel.ContentArea.Top, Is.EqualTo(panel.FinalRegion.Top).Within(0.1), "it begins at its beginning");
        var start = scroll.Object.LocalPosition.Y;

        // Both places are taken before the list moves and are kept as fixed points: the finger
        // starts there again later, and the row's old place must still be visible at the end.
        var row = scroll.Object.Children[0].Position;
        var finger = Screen(row);
        Drag(finger, finger + new Vector2(0, 40), finger + new Vector2(0, 120));
        Frames(200);
        Assert.That(scroll.Object.LocalPosition.Y, Is.GreaterThan(start + 115), "it follows the finger and runs on");
        Assert.That(clicks, Is.Zero, "a drag is no click");
        // Each drag pulls 600 pixels, to get well past the end. The frames after them give the
        // list time to spring back.
        for (var i = 0; i < 3; i++)
            Drag(finger, finger + new Vector2(0, 300), finger + new Vector2(0, 600));
        Frames(300);
        Assert.That(panel.ContentArea.Y, Is.EqualTo(panel.FinalRegion.Y).Within(0.5), "the last row rests on the lower edge");
        // The pointer is put back over the list before the wheel turns, as the drags have left it
        // far above.
        Input.MovePointer(finger);
        Input.Turn(50);
        Frames(300);
        Assert.That(panel.ContentArea.Top, Is.EqualTo(panel.FinalRegion.Top).Within(0.5), "the wheel leads back to the start");
        // Scrolling moves the object that carries the panel, so the visible region has to be
        // shifted against it. If it went along, the old place of the row could drop out of it.
        Assert.That(panel.Shows(row), "the window onto the list has not moved");

        var before = scroll.Object.LocalPosition;
        // The pointer still rests on the finger's place from the wheel. One frame lets the list
        // take the press before scrolling is turned off, and the last 30 frames would show any
        // movement it had saved up. The comparison is exact, so the list must have come to rest
        // before.
        Input.SetMouseButton(0, true);
        Frames(1);
        scroll.Way = UiScrollWay.None;
        Input.MovePointer(finger + new Vector2(60, 90));
        Frames(3);
        Input.SetMouseButton(0, false);
        Frames(1);
        scroll.Way = UiScrollWay.Vertical;
        Frames(30);
        Assert.That(scroll.Object.LocalPosition, Is.EqualTo(before), "a row can be carried away from a list that is held still");
    }

    [Test]
    public void Widgets_of_one_picture_share_a_drawing_unless_something_lies_between()
    {
        var page = WidgetPage.Open();
        // Rows are 50 apart and sprites 40 high, so no text touches the sprite of another row. All
        // sprites can therefore be drawn first and all texts after them, which makes two draw
        // calls.
        for (var i = 0; i < 10; i++)
        {
            WidgetPage.Sprite(page, 0, i * 50, 200, 40);
            WidgetPage.Text(page, -50, i * 50, "text", 20, 100).Depth = 0;
        }
        Loop.Frame();
        var panel = page.Get<UiPanel>()!;
        Assert.That(panel.DrawCallCount, Is.EqualTo(2), "rows don't touch each other");

        // What comes back takes its old place below the text, not a new one above.
        var first = page.Children[0];
        first.Active = false;
        Loop.Frame();
        first.Active = true;
        Loop.Frame();
        Assert.That(panel.DrawCallCount, Is.EqualTo(2));
        // It lies over the text of the first row and so cannot join the sprites that are drawn
        // before the texts. Sprites, texts and this one make three.
        WidgetPage.Sprite(page, 0, 0, 100, 30);
        Loop.Frame();
        Assert.That(panel.DrawCallCount, Is.EqualTo(3), "this one covers a text");
    }

    /// <summary>
    /// The amount is a share of the angle, not of the area of 100. For 0.3 of a full turn, 108
    /// degrees, a whole quarter gives 25 and the remaining 18 degrees a triangle of 12.5 * tan 18°
    /// = 4.06, together 29.1.
    /// </summary>
    [TestCase(UiFillDirection.Radial360, 0.3f, ExpectedResult = 29.1f)]
    [TestCase(UiFillDirection.Radial360, 0.9f, ExpectedResult = 90.9f)]
    [TestCase(UiFillDirection.Radial180, 0.7f, ExpectedResult = 82.8f)]
    [TestCase(UiFillDirection.Radial90, 0.7f, ExpectedResult = 74.5f)]
    public float A_picture_that_opens_like_a_clock_has_all_its_corners(UiFillDirection direction, float amount)
    {
        var sprite = WidgetPage.Sprite(WidgetPage.Open(), 0, 0, 10, 10);
        (sprite.Kind, sprite.FillDirection, sprite.FillAmount) = (UiSpriteKind.Filled, direction, amount);
        var area = 0f;
        sprite.Filled = (_, _, geometry) =>
        {
            // Corners come in fours. Each four is cut into the triangles 0-1-2 and 0-2-3, and half
            // the length of a cross product is the area of one. Lengths have no sign, so the
            // winding does not matter, but quads that overlap would count twice.
            var corners = geometry.Vertices.ConvertAll(static vertex => vertex.Position);
            for (var i = 0; i < corners.Count; i += 4)
                area += (Vector3.Cross(corners[i + 1] - corners[i], corners[i + 2] - corners[i]).Length() + Vector3.Cross(corners[i + 2] - corners[i], corners[i + 3] - corners[i]).Length()) / 2;
        };
        Loop.Frame();
        return MathF.Round(area, 1);
    }

    [Test]
    public void Only_what_has_changed_is_built_anew()
    {
        var page = WidgetPage.Open();
        var built = new List<string>();
        // The hook notes the name whenever the label's geometry is filled, so the list shows what
        // was rebuilt and in which order.
        UiLabel Label(string name, SceneObject parent)
        {
            var label = WidgetPage.Text(parent, 0, 0, name);
            label.Filled = (_, _, _) => built.Add(name);
            return label;
        }

        var first = Label("first", page);
        Label("second", page);
        Label("other panel", WidgetPage.Panel("other", Root, 1));
        Loop.Frame();
        // The first build of all three labels is not counted. After it come a frame without a
        // change, one with a new text and one with a moved page, and just the new text may leave
        // an entry.
        built.Clear();
        Loop.Frame();
        first.Text = "new";
        Loop.Frame();
        page.LocalPosition = new Vector3(10.3f, 0, 0);
        Loop.Frame();
        Assert.That(built, Is.EqualTo(new[] { "first" }), "a panel takes its widgets along as they are");
        Engine.Screen.SetResolution(360, 720, false);
        Loop.Frame();
        // The list was not cleared: one entry from the new text and three from the labels that the
        // new window size rebuilds.
        Assert.That(built, Has.Count.EqualTo(4), "letters follow the size of the window");
    }

    /// <summary>
    /// Takes units of the root, not of the window. The pixel depends on the root and the camera as
    /// they are now, so it has to be computed again after the window changes.
    /// </summary>
    private static Vector2 At(float x, float y) => Screen(Root.ToWorld(new Vector3(x, y, 0)));

    private static Vector2 Screen(Vector3 place)
    {
        var point = UiRoot.Camera!.WorldToScreen(place);
        return new Vector2(point.X, point.Y);
    }

    /// <summary>
    /// Presses at the first point, moves through all of them and releases at the last, with a frame
    /// after each step so that the widgets see it. The first point is visited twice: two equal
    /// points make a press that stands still, which is a click, and take four frames.
    /// </summary>
    private static void Drag(params Vector2[] way)
    {
        Input.MovePointer(way[0]);
        Input.SetMouseButton(0, true);
        foreach (var point in way)
        {
            Loop.Frame();
            Input.MovePointer(point);
        }
        Loop.Frame();
        Input.SetMouseButton(0, false);
        Loop.Frame();
    }

    private static void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            Loop.Frame();
    }
}
