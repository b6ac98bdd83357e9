/*
 * Collects text, boxes and buttons as quads in one vertex list and draws them as a single mesh
 * through a camera of its own. Frame drives a pass: it resets the shared static state, pushes
 * Root, lets the components make their calls and hands the result to GuiCamera. A flowing element
 * takes its place from the group on top of Groups through Advance, then draws through Write or
 * Fill, which end in Quad and its cut to _clip. Begin and End calls must nest, since the stacks
 * are popped without a check. Held button, dragged window and last pointer outlive a pass here;
 * scroll positions and window places are the caller's to keep.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How a debug text looks.</summary>
public sealed record GuiStyle(int Size = 18, Color? Color = null, bool Bold = false)
{
    /// <summary>
    /// ButtonAt measures its text with a literal 18, the default size of this style, so the two
    /// have to change together.
    /// </summary>
    internal static readonly GuiStyle Plain = new();
}

/// <summary>
/// The debug layer: drawn over everything, told anew in each frame from <see cref="Component.DebugGui"/>. Elements flow from the
/// upper left corner down, or to the right in a horizontal group; places are pixels that count downwards.
/// <code>
/// Gui.BeginVertical(box: true);
/// Gui.Label("Errors: 3");
/// if (Gui.Button("Clear")) ...
/// Gui.EndVertical();
/// </code>
/// </summary>
public static class Gui
{
    private const int Gap = 4;
    private const int Padding = 8;
    private const int ButtonHeight = 34;
    private const int BarWidth = 12;

    private static readonly Color BoxColor = Color.Hex(0x14161f, 0.82f);
    private static readonly Color ButtonColor = Color.Hex(0x3a4152, 0.95f);
    private static readonly Color HeldColor = Color.Hex(0x5a6884, 0.95f);
    private static readonly Color TitleColor = Color.Hex(0x2c3550, 0.95f);

    private static readonly GuiStyle Title = new(Bold: true);
    private static readonly Stack<Group> Groups = new();
    private static readonly List<Vertex> Vertices = [];
    private static readonly List<uint> Indices = [];
    private static readonly Group Root = new(Vector2.Zero, flowsDown: true, -1);
    /// <summary>
    /// Fills up during a pass with the places of windows and boxes. Frame swaps it with
    /// _coveredBefore, so that Takes reads a finished list, not one that is still growing.
    /// </summary>
    private static List<Rect> _covered = [];
    private static List<Rect> _coveredBefore = [];
    /// <summary>
    /// In pixels that count downwards, like the places. Quad cuts to it, and ButtonAt ignores a
    /// pointer outside it.
    /// </summary>
    private static Rect _clip;
    /// <summary>
    /// Numbers the buttons of a pass in the order of their calls. A held button is known again in
    /// the next frame only by this number, so the buttons called before it must stay the same in
    /// count.
    /// </summary>
    private static int _button;
    private static int _heldButton = -1;
    /// <summary>
    /// From is the grip: the pointer's distance from the window's corner at the press. Window -1
    /// means that none is dragged, so no window may have that id.
    /// </summary>
    private static (int Window, Vector2 From) _dragged = (-1, default);
    private static GuiCamera? _camera;

    private sealed class Group(Vector2 start, bool flowsDown, int box)
    {
        public readonly Vector2 Start = start;
        public readonly bool FlowsDown = flowsDown;

        /// <summary>Where its background waits among the vertices, or -1.</summary>
        public readonly int Box = box;

        /// <summary>
        /// Pen is where the next element goes; End is the farthest corner reached so far. The gap
        /// after an element moves only Pen, so the last gap does not count towards the group's
        /// size.
        /// </summary>
        public Vector2 Pen = start;
        public Vector2 End = start;
    }

    /// <summary>Multiplies everything until the end of the pass.</summary>
    public static Color Tint { get; set; } = Color.White;

    /// <summary>The pointer is over the debug layer: what lies below gets no press.</summary>
    internal static bool Takes(Vector2 point) => _coveredBefore.Exists(place => place.Contains(Flip(point)));

    /// <summary>
    /// Input and the 3D world count upwards, places here downwards. On a screen 1080 high, 1000
    /// becomes 80, and a second flip gives 1000 again.
    /// </summary>
    private static Vector2 Flip(Vector2 point) => new(point.X, Screen.Height - point.Y);

    private static Vector2 Pointer => Flip(Input.MousePosition);

    // ---- groups

    public static void BeginVertical(bool box = false) => Begin(Next(), flowsDown: true, box);

    public static void EndVertical() => End();

    public static void BeginHorizontal(bool box = false) => Begin(Next(), flowsDown: false, box);

    public static void EndHorizontal() => End();

    private static Vector2 Next() => Groups.Peek().Pen;

    /// <summary>
    /// Leaves the parent's pen alone; only End, which knows the size, takes the room there. So
    /// nothing may advance the parent in between.
    /// </summary>
    private static void Begin(Vector2 start, bool flowsDown, bool box)
    {
        var background = box ? Vertices.Count : -1;
        // The background must lie before the content in the list to be drawn beneath it, but its
        // size is known only in End. An empty quad keeps the four vertices until Replace sets
        // their corners.
        if (box)
            Fill(default, BoxColor);
        var padding = box ? new Vector2(Padding) : Vector2.Zero;
        Groups.Push(new Group(start + padding, flowsDown, background));
    }

    private static Rect End()
    {
        var group = Groups.Pop();
        var padding = group.Box >= 0 ? new Vector2(Padding) : Vector2.Zero;
        // A box around one element of 100 by 20 becomes 116 by 36, with 8 of padding on each side.
        var size = group.End - group.Start + (padding * 2);
        var place = new Rect(group.Start.X - padding.X, group.Start.Y - padding.Y, size.X, size.Y);
        if (group.Box >= 0)
            Replace(group.Box, place);
        Advance(size);
        return place;
    }

    /// <summary>Takes room for an element and gives its place.</summary>
    private static Rect Advance(Vector2 size)
    {
        var group = Groups.Peek();
        var place = new Rect(group.Pen.X, group.Pen.Y, size.X, size.Y);
        // Two elements 20 high in a vertical group stand at 0 and 24; End.Y is then 44, while the
        // pen waits at 48.
        group.End = Vector2.Max(group.End, group.Pen + size);
        group.Pen += group.FlowsDown ? new Vector2(0, size.Y + Gap) : new Vector2(size.X + Gap, 0);
        return place;
    }

    /// <summary>
    /// Moves the pen but not End, so space after the last element does not enlarge the group or its
    /// box.
    /// </summary>
    public static void Space(int pixels) => Groups.Peek().Pen += Groups.Peek().FlowsDown ? new Vector2(0, pixels) : new Vector2(pixels, 0);

    // ---- elements

    public static void Label(string text, GuiStyle? style = null)
    {
        var look = style ?? GuiStyle.Plain;
        // Where nothing scrolls sideways, what is too long goes on below.
        var room = Scrolls.TryPeek(out var scroll) && !scroll.HasBars ? _clip.Right - BarWidth - Groups.Peek().Pen.X : float.PositiveInfinity;
        // Broken gives at least one line even for an empty one, so Max below has something to work
        // on and an empty text still takes the height of a line.
        var lines = text.Split('\n').SelectMany(line => Broken(line, look.Size, room)).ToList();
        var width = lines.Max(line => WidthOf(line, look.Size));
        var place = Advance(new Vector2(width, lines.Count * look.Size * 1.25f));
        for (var i = 0; i < lines.Count; i++)
            Write(lines[i], new Vector2(place.X, place.Y + (i * look.Size * 1.25f)), look);
    }

    /// <summary>One line at a place of the screen, beside all that flows.</summary>
    public static void Label(Vector2 corner, string text, GuiStyle? style = null) => Write(text, corner, style ?? GuiStyle.Plain);

    /// <summary>
    /// Breaks between any two letters, not just at spaces, and never inside a surrogate pair, as it
    /// goes by runes. With room for 50 and letters 20 wide, a line takes two.
    /// </summary>
    private static IEnumerable<string> Broken(string line, int size, float room)
    {
        var (start, at, width) = (0, 0, 0f);
        foreach (var letter in line.EnumerateRunes())
        {
            var advance = UiFont.BuiltIn.Advance(letter.Value) * size;
            // The check of at against start leaves at least one letter on a line, so that a letter
            // wider than the room does not yield an empty line before it.
            if (width + advance > room && at > start)
            {
                yield return line[start..at];
                (start, width) = (at, 0);
            }
            width += advance;
            at += letter.Utf16SequenceLength;
        }
        yield return line[start..];
    }

    /// <summary>True in the frame in which it is let go after a press.</summary>
    public static bool Button(string text, int width = 0, int height = ButtonHeight) =>
        ButtonAt(Advance(new Vector2(width > 0 ? width : WidthOf(text, 18) + 24, height)), text);

    public static bool Button(Rect place, string text)
    {
        // A stack is enumerated from its top, so Last is Root, which starts at zero: the place
        // counts from the screen's corner even within a window or scroll.
        var start = Groups.Last().Start;
        Groups.Last().End = Vector2.Max(Groups.Last().End, new Vector2(place.Right, place.Top));
        return ButtonAt(place with { X = start.X + place.X, Y = start.Y + place.Y }, text);
    }

    private static bool ButtonAt(Rect place, string text)
    {
        var id = _button++;
        var isOver = place.Contains(Pointer) && _clip.Contains(Pointer);
        var clicked = false;
        foreach (var touch in Input.Touches)
        {
            // Where buttons overlap, the later call overwrites the id, so the one drawn on top
            // gets the press.
            if (touch.Phase == TouchPhase.Began && isOver)
                _heldButton = id;
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled && _heldButton == id)
                (clicked, _heldButton) = (isOver, -1);
        }
        // Comes after the touches, so that a press shows in the same frame.
        Fill(place, _heldButton == id ? HeldColor : ButtonColor);
        Write(text, new Vector2(place.X + ((place.Width - WidthOf(text, 18)) / 2), place.Y + ((place.Height - 22) / 2)), GuiStyle.Plain);
        return clicked;
    }

    /// <summary>Shows a part of what is too long. Give back the position that it gives you.</summary>
    /// <param name="hasBars">Always shows both bars, and scrolls long lines sideways instead of breaking them.</param>
    public static Vector2 BeginScroll(Vector2 position, int width, int height, bool hasBars = false)
    {
        var place = Advance(new Vector2(width, height));
        if (place.Contains(Pointer) && Input.Scroll != 0)
            position.Y -= Input.Scroll * 60;
        // Content follows the pointer, so the position moves against it. In the first frame of a
        // touch _lastPointer is still null, which avoids a jump from wherever the pointer was
        // before.
        foreach (var touch in Input.Touches)
        {
            if (touch.Phase == TouchPhase.Moved && place.Contains(Flip(touch.Position)) && _lastPointer is { } before)
                position -= hasBars ? Pointer - before : new Vector2(0, Pointer.Y - before.Y);
        }
        // Only the lower bound can be held here; the upper one depends on the content's length,
        // which EndScroll measures.
        position = Vector2.Max(position, Vector2.Zero);
        Scrolls.Push((place, _clip, position, hasBars));
        // Lines end where the bars begin.
        _clip = hasBars ? place with { Width = width - BarWidth, Height = height - BarWidth } : place;
        // This shifted start is what scrolls: content flows as usual from above or left of the
        // place, and Quad cuts off what lies outside.
        Groups.Push(new Group(new Vector2(place.X, place.Y) - position, flowsDown: true, -1));
        return position;
    }

    /// <summary>Gives the position again, held to what there is.</summary>
    public static Vector2 EndScroll()
    {
        var content = Groups.Pop();
        var (place, clip, position, hasBars) = Scrolls.Pop();
        // The outer clip must be back before the bars are drawn, because with hasBars the inner
        // one ends where they begin.
        _clip = clip;
        var length = content.End - content.Start;
        var room = new Vector2(place.Width, place.Height) - (hasBars ? new Vector2(BarWidth) : Vector2.Zero);
        // The inner Max keeps the upper bound from falling below zero when the content is shorter
        // than the room. Content of 1000 in a room of 400 scrolls up to 600.
        position = Vector2.Clamp(position, Vector2.Zero, Vector2.Max(length - room, Vector2.Zero));
        // The share of the content that shows, at most 1; the One below the fraction prevents a
        // division by zero for empty content. For 400 of 1000 it is 0.4: the bar is 160 long and
        // at position 600 starts at 240, so it ends at 400.
        var part = Vector2.Min(room / Vector2.Max(length, Vector2.One), Vector2.One);
        if (part.Y < 1 || hasBars)
            Fill(new Rect(place.Right - BarWidth, place.Y + (position.Y * part.Y), BarWidth - 4, room.Y * part.Y), HeldColor);
        if (hasBars)
            Fill(new Rect(place.X + (position.X * part.X), place.Top - BarWidth, room.X * part.X, BarWidth - 4), HeldColor);
        return position;
    }

    private static readonly Stack<(Rect Place, Rect Clip, Vector2 Position, bool HasBars)> Scrolls = new();
    private static Vector2? _lastPointer;

    /// <summary>A window that can be moved by its title. Gives its new place.</summary>
    public static Rect Window(int id, Rect place, string title, Action content)
    {
        var head = new Rect(place.X, place.Y, place.Width, 30);
        foreach (var touch in Input.Touches)
        {
            // With overlapping windows the later call wins, as with buttons. The id must be
            // unique, or windows that share it move together.
            if (touch.Phase == TouchPhase.Began && head.Contains(Flip(touch.Position)))
                _dragged = (id, Flip(touch.Position) - new Vector2(place.X, place.Y));
            if (touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled)
                _dragged = (-1, default);
        }
        // Moves only the local copy; the caller has to pass the returned place in again, or the
        // window springs back after the drag.
        if (_dragged.Window == id)
            (place.X, place.Y) = (Pointer.X - _dragged.From.X, Pointer.Y - _dragged.From.Y);
        Fill(place, BoxColor);
        Fill(head with { X = place.X, Y = place.Y }, TitleColor);
        Write(title, new Vector2(place.X + Padding, place.Y + 4), Title);
        _covered.Add(place);
        // The group is popped after the content without an Advance, so a window takes no room in
        // the flow around it.
        Groups.Push(new Group(new Vector2(place.X + Padding, place.Y + 30 + Padding), flowsDown: true, -1));
        content();
        Groups.Pop();
        return place;
    }

    // ---- drawing

    private static float WidthOf(string text, int size)
    {
        var width = 0f;
        foreach (var letter in text.EnumerateRunes())
            width += UiFont.BuiltIn.Advance(letter.Value) * size;
        return width;
    }

    private static void Write(string text, Vector2 corner, GuiStyle style)
    {
        var font = UiFont.BuiltIn;
        // Whole pixels keep the letters sharp. The pen itself goes on with fractions and is
        // rounded anew for each letter, so errors do not add up: an advance of 8.4 gives 0, 8, 17,
        // 25.
        var pen = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y + (font.Ascent * style.Size)));
        foreach (var letter in text.EnumerateRunes())
        {
            var glyph = font.Draw(letter.Value, style.Size);
            // Skips letters without a picture, such as spaces; Quad takes a width of zero for a
            // waiting background and would add vertices for it.
            if (glyph.Place.Width > 0)
            {
                var place = new Rect(MathF.Round(pen.X) + glyph.Place.X, pen.Y - glyph.Place.Top, glyph.Place.Width, glyph.Place.Height);
                Quad(place, glyph.Uv, style.Color ?? Color.White);
                if (style.Bold)
                    Quad(place with { X = place.X + 1 }, glyph.Uv, style.Color ?? Color.White);
            }
            pen.X += font.Advance(letter.Value) * style.Size;
        }
    }

    /// <summary>
    /// Takes its plain area from the font's texture, so that fills and letters share one material
    /// and one mesh.
    /// </summary>
    private static void Fill(Rect place, Color color) => Quad(place, UiFont.Solid, color);

    /// <summary>Cuts the rectangle, and its picture with it, to the part that shows.</summary>
    private static void Quad(Rect place, Rect picture, Color color)
    {
        var (left, top) = (MathF.Max(place.X, _clip.X), MathF.Max(place.Y, _clip.Y));
        var (right, bottom) = (MathF.Min(place.Right, _clip.Right), MathF.Min(place.Top, _clip.Top));
        // Backgrounds get their place later.
        if (place.Width > 0 && (right <= left || bottom <= top))
            return;
        // A width of zero would divide by zero, so a waiting background takes its picture uncut.
        // Otherwise the picture shrinks in proportion: a place from 90 to 110 cut at 100 keeps the
        // left half.
        var uv = place.Width <= 0 ? picture : new Rect(
            picture.X + ((left - place.X) / place.Width * picture.Width),
            picture.Y + ((top - place.Y) / place.Height * picture.Height),
            (right - left) / place.Width * picture.Width,
            (bottom - top) / place.Height * picture.Height);
        // The tint goes into the vertices at once, so a change of Tint affects only what is drawn
        // afterwards.
        var packed = Vertex.Pack(color * Tint);
        var texel = 1f / UiFont.Texture.Width;
        // Upper left, upper right, lower right, lower left: Replace and the indices in Frame rely
        // on this order and on four vertices per quad.
        Add(left, top, uv.X, uv.Y);
        Add(right, top, uv.Right, uv.Y);
        Add(right, bottom, uv.Right, uv.Top);
        Add(left, bottom, uv.X, uv.Top);

        void Add(float x, float y, float u, float v) =>
            Vertices.Add(new Vertex(new Vector3(x, Screen.Height - y, 0), -Vector3.UnitZ, new Vector2(u, v) * texel, packed));
    }

    private static void Replace(int at, Rect place)
    {
        var corners = CollectionsMarshal.AsSpan(Vertices).Slice(at, 4);
        corners[0].Position = new Vector3(place.X, Screen.Height - place.Y, 0);
        corners[1].Position = new Vector3(place.Right, Screen.Height - place.Y, 0);
        corners[2].Position = new Vector3(place.Right, Screen.Height - place.Top, 0);
        corners[3].Position = new Vector3(place.X, Screen.Height - place.Top, 0);
        // An empty box is exactly as wide as its padding and covers nothing, so it does not take
        // presses.
        if (place.Width > Padding * 2)
            _covered.Add(place);
    }

    /// <summary>One pass over all components that draw something here.</summary>
    internal static void Frame()
    {
        // After the last component is gone, one more pass runs while old vertices remain; it
        // empties the list and so switches the camera off.
        if (!FrameCalls.HasDebugGui && Vertices.Count == 0)
            return;
        Vertices.Clear();
        (_coveredBefore, _covered) = (_covered, _coveredBefore);
        _covered.Clear();
        (_button, Tint) = (0, Color.White);
        _clip = new Rect(0, 0, Screen.Width, Screen.Height);
        // Drops groups and scrolls that were left open, so that they do not reach into this pass.
        Groups.Clear();
        Scrolls.Clear();
        Root.Pen = Root.End = Vector2.Zero;
        Groups.Push(Root);
        FrameCalls.DebugGui();
        _lastPointer = Input.Touches.Count > 0 ? Pointer : null;

        // Indices depend only on a quad's number, so they are kept between frames and only
        // extended. Quad 2 gets 8, 9, 10 and 8, 10, 11.
        for (var quad = Indices.Count / 6; quad < Vertices.Count / 4; quad++)
        {
            var at = (uint)quad * 4;
            Indices.AddRange([at, at + 1, at + 2, at, at + 2, at + 3]);
        }
        _camera ??= new GuiCamera();
        // The list may hold indices from a fuller frame, hence the cut to six for each quad of
        // this one.
        _camera.Show(CollectionsMarshal.AsSpan(Vertices), CollectionsMarshal.AsSpan(Indices)[..(Vertices.Count / 4 * 6)]);
    }

    /// <summary>Draws the layer after all others, pixel by pixel.</summary>
    private sealed class GuiCamera : IDrawable
    {
        private const int Layer = 31;

        private readonly Mesh _mesh = new() { Name = "debug layer" };
        private readonly Material _material = new("Ui") { RenderQueue = 5000 };
        private readonly Camera _camera;

        public GuiCamera()
        {
            var holder = new SceneObject("debug layer") { Layer = Layer };
            // The camera is made only once and kept in a static field, so its object has to
            // outlast a change of scene.
            Scenes.KeepAcrossLoads(holder);
            _camera = holder.Add<Camera>();
            (_camera.Depth, _camera.ClearMode, _camera.CullingMask) = (1000, CameraClear.Nothing, 1 << Layer);
            (_camera.Orthographic, _camera.Near, _camera.Far, _camera.Smoothing) = (true, -10, 10, false);
            Graphics.Register(this);
        }

        public void Show(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<uint> indices)
        {
            // Half the height as size and the middle of the screen as position make one unit one
            // pixel, with zero in the lower left corner. Set in each pass, so it follows a change
            // of the screen's size.
            _camera.OrthographicSize = Screen.Height / 2f;
            _camera.Object.Position = new Vector3(Screen.Width / 2f, Screen.Height / 2f, 0);
            _camera.Enabled = vertices.Length > 0;
            _material.MainTexture = UiFont.Texture;
            _mesh.Set(vertices, indices);
        }

        public void Collect(Camera camera, DrawList list)
        {
            // Other cameras get nothing, so the layer is drawn once. The vertices already are in
            // world coordinates, hence the identity.
            if (camera == _camera)
                list.AddWidgets(_mesh, _material, Matrix4x4.Identity);
        }
    }
}
