/*
 * Sets flat coloured plates before cameras in a 64 by 64 offscreen window and compares single
 * pixels of the captured frame with worked-out colours. A test changes the scene that the set-up
 * has begun, runs a frame with Loop.Frame and reads it through Graphics.Capture; Middle does the
 * last two in one call for the centre pixel. Look and Plate fit each other: a plate left as made
 * fills the view of a camera left as made. SceneLook, Quality and Clock are static and reach the
 * whole picture, so they must be set before the frame they are meant for. The small nested
 * components step into the drawing at different moments.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Plain plates before a camera; the pixels tell who was in front.</summary>
[Fresh]
public class PictureTests
{
    private static readonly Color Red = new(1, 0, 0, 1);
    private static readonly Color Green = new(0, 1, 0, 1);
    private static readonly Color Blue = new(0, 0, 1, 1);

    private GameWindow _window = null!;
    private Camera _camera = null!;

    [SetUp]
    public void OpenWindow()
    {
        // Comes first because cameras, plates and textures are made after it. 64 pixels for a view
        // 2 units high give 32 pixels to a unit, on which the positions in the tests rest.
        _window = Offscreen.Open(64, 64);
        _camera = Look("Main Camera");
        // Plain colours, as they were set.
        SceneLook.Grading = 0;
        SceneLook.Clouds = 0;
    }

    [TearDown]
    public void CloseWindow() => _window?.Dispose();

    private static Camera Look(string name)
    {
        // From z = -10 a plate with a greater z is farther away. A size of 1 shows heights from -1
        // to 1.
        var camera = new SceneObject(name) { Position = new Vector3(0, 0, -10) }.Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize) = (true, 1);
        (camera.ClearMode, camera.Background) = (CameraClear.Color, Color.Black);
        return camera;
    }

    /// <summary>Covers the view unless it is moved or made smaller.</summary>
    private static MeshRenderer Plate(Color color, float z = 0, int queue = 3000, string shader = "Unlit/Transparent Colored", int layer = 0)
    {
        // Twice the unit quad is 2 by 2, just what the orthographic camera sees in a square
        // window. A scale of 0.5 instead covers pixels 24 to 40.
        var plate = new SceneObject("plate") { Position = new Vector3(0, 0, z), LocalScale = new Vector3(2), Layer = layer }.Add<MeshRenderer>();
        plate.Mesh = Primitive.Mesh(PrimitiveKind.Quad);
        // A new material for each plate, so that a change through SharedMaterials touches this
        // plate alone unless a test shares the array itself.
        plate.SharedMaterials = [new Material(shader) { MainColor = color, RenderQueue = queue }];
        return plate;
    }

    private static string At(Texture picture, int x, int y)
    {
        var color = picture.GetPixel(x, y);
        // One decimal swallows the rounding of colour bytes: 128 / 255 = 0.502 is written as 0.5.
        return $"{color.R:0.0} {color.G:0.0} {color.B:0.0}";
    }

    private static string Middle()
    {
        // Draws anew on each call, so whatever a test changed since the last call is in the
        // picture.
        Loop.Frame();
        return At(Graphics.Capture(), 32, 32);
    }

    [Test]
    public void Queues_go_first_and_then_the_farthest()
    {
        // Made in another order than they must be drawn. Green gives (0, 1, 0), half of red over
        // it (0.5, 0.5, 0), and 0.4 of blue over that 0.6 * (0.5, 0.5, 0) + 0.4 * (0, 0, 1) =
        // (0.3, 0.3, 0.4).
        Plate(Red with { A = 0.5f }, z: 1);
        Plate(Green, z: 5);
        Plate(Blue with { A = 0.4f }, z: -3);
        Assert.That(Middle(), Is.EqualTo("0.3 0.3 0.4"), "green, red over it, blue over both");

        // At z = 3 this lies behind red and blue, but 3001 comes after their 3000, and being
        // opaque it covers both.
        Plate(Green, z: 3, queue: 3001);
        Assert.That(Middle(), Is.EqualTo("0.0 1.0 0.0"), "the later queue, although it is behind");

        // The shader is exchanged on a finished material. Queue 2000 puts red first, so it stays
        // visible only if the plates drawn afterwards are held back by its depth.
        Plate(Red, z: -5, queue: 2000, shader: "ty/TransparentCullBack").Materials[0]!.Shader = Shader.Find("Custom/2Side_Alpha_Cutout_Custom_shader");
        // White ambient light at full strength and no sun leave a lit surface its own colour, so
        // that red can be expected as exactly 1.0.
        SceneLook.SunStrength = 0;
        (SceneLook.AmbientMode, SceneLook.AmbientFlat, SceneLook.AmbientStrength) = (AmbientMode.Flat, Color.White, 1);
        Assert.That(Middle(), Is.EqualTo("1.0 0.0 0.0"), "solid things hide what is drawn later behind them");
    }

    /// <summary>The world may be smoothed, or have fewer pixels than the window. What is written over heads may not.</summary>
    [Test]
    public void Name_plates_are_sharp_and_stand_behind_what_hides_them([Values(1f, 0.5f)] float worldScale)
    {
        Quality.ResolutionScale = worldScale;
        (_camera.Orthographic, _camera.FieldOfView) = (false, 60);
        (SceneLook.AmbientMode, SceneLook.AmbientFlat, SceneLook.AmbientStrength, SceneLook.SunStrength) = (AmbientMode.Flat, Color.White, 1, 0);
        // Point filtering keeps neighbouring texels apart; any blur from smoothing or scaling
        // would then show as a mixture of green and blue.
        var writing = new Texture(64, 64) { Filter = TextureFilter.Point };
        // Green wherever (x + 2y) % 3 is 0. In row 32 that makes x = 50 green, as 50 + 64 = 114,
        // and 51 and 52 blue.
        for (var i = 0; i < 64 * 64; i++)
            writing.SetPixel(i % 64, i / 64, (i % 64 + (i / 64 * 2)) % 3 == 0 ? Green : Blue);
        var sign = Plate(Color.White, queue: 3500);
        sign.Materials[0]!.MainTexture = writing;
        // At distance 10 a view of 60 degrees is 2 * 10 * tan(30°) high, about 11.55. The sign
        // fills it exactly, so one texel falls on one pixel.
        sign.Object.LocalScale = new Vector3(20 * MathF.Tan(MathF.PI / 6));
        var wall = Plate(Red, z: -5, queue: 2000, shader: "Custom/2Side_Alpha_Cutout_Custom_shader");
        // The wall now reaches from x = -3 to -1 at distance 5, where half the view is 2.89 wide.
        // It hides roughly pixels 0 to 20, so 12 is red and 50 to 52 stay free.
        wall.Object.Position += new Vector3(-2, 0, 0);
        Loop.Frame();
        var picture = Graphics.Capture();
        Assert.That(
            new[] { 12, 50, 51, 52 }.Select(x => At(picture, x, 32)),
            Is.EqualTo(new[] { "1.0 0.0 0.0", "0.0 1.0 0.0", "0.0 0.0 1.0", "0.0 0.0 1.0" }));
    }

    [Test]
    public void Cameras_draw_in_their_order_what_their_mask_lets_through()
    {
        Plate(Red);
        // Layer 5 is bit 5 of a mask. The first camera's mask of 1 has only bit 0, so green can
        // come into the frame only through the second camera.
        var small = Plate(Green, layer: 5);
        small.Object.LocalScale = new Vector3(1);
        _camera.CullingMask = 1;
        // A greater Depth draws later, and clearing only depth keeps the colours the first camera
        // has left.
        var upper = Look("Camera");
        (upper.Depth, upper.ClearMode, upper.CullingMask) = (1, CameraClear.Depth, 1 << 5);
        // The quarter is 32 pixels wide and shows the same 2 units, so the plate of size 1 covers
        // pixels 8 to 24 there. (16, 16) meets it, (2, 2) lies in the quarter but beside it, and
        // (16, 48) lies outside the quarter.
        upper.Viewport = new Rect(0, 0, 0.5f, 0.5f);
        Loop.Frame();
        var picture = Graphics.Capture();
        Assert.Multiple(() =>
        {
            Assert.That(At(picture, 16, 16), Is.EqualTo("0.0 1.0 0.0"), "below on the left: rows begin at the bottom");
            Assert.That(At(picture, 16, 48), Is.EqualTo("1.0 0.0 0.0"));
            Assert.That(At(picture, 2, 2), Is.EqualTo("1.0 0.0 0.0"), "beside the small plate the first camera's picture stays");
        });
    }

    /// <summary>A picture with smooth edges is finished only when somebody looks at it, in the middle of drawing another one.</summary>
    [Test]
    public void Things_can_show_what_another_camera_sees()
    {
        Plate(Blue, layer: 3);
        // Depth -1 puts this camera before the main one, so its picture exists when the white
        // plate needs it as a texture.
        var inner = Look("inner");
        (inner.Depth, inner.CullingMask) = (-1, 1 << 3);
        inner.Target = new RenderTexture(32, 32, samples: 4);
        // Hides the blue plate from the main camera; blue in the frame must have come by way of
        // the texture.
        _camera.CullingMask = 1;
        Plate(Color.White).SharedMaterials[0]!.MainTexture = inner.Target;
        // Drawn after the textured plate in the same frame. It would be missing if finishing the
        // smoothed picture left the drawing aimed at the wrong target.
        Plate(Red, z: -1).Object.LocalScale = new Vector3(0.5f);
        Loop.Frame();
        var picture = Graphics.Capture();
        Assert.Multiple(() =>
        {
            Assert.That(At(picture, 8, 8), Is.EqualTo("0.0 0.0 1.0"));
            Assert.That(At(picture, 32, 32), Is.EqualTo("1.0 0.0 0.0"), "drawn after the picture was finished");
            Assert.That(At(inner.Target.Read(new Rect(10, 10, 4, 4)), 0, 0), Is.EqualTo("0.0 0.0 1.0"));
        });
    }

    [Test]
    public void Lightmaps_light_only_who_lies_in_them()
    {
        // With sun and ambient light gone, a lit plate is black until a lightmap adds something.
        SceneLook.SunStrength = 0;
        SceneLook.AmbientStrength = 0;
        var plate = Plate(Color.White, shader: "Lit");
        Assert.That(Middle(), Is.EqualTo("0.0 0.0 0.0"));
        // The first entry is black and the second has only red, so a red plate proves that index 1
        // chose its entry.
        SceneLook.Lightmaps = [new(Texture.Black), new(new Texture(1, 1, false, [188, 0, 0, 255]))];
        plate.Lightmap = 1;
        Assert.That(Middle(), Is.EqualTo("1.0 0.0 0.0"));
    }

    /// <summary>As a mirror does it: fronts have turned into backs.</summary>
    [Test]
    public void Mirrored_views_flip_what_counts_as_front()
    {
        Plate(Green, shader: "ty/TransparentCullBack");
        // Turning x round also turns the winding of the triangles. The shader drops backs, so the
        // plate vanishes and the black background remains until FlipCulling swaps the two sides.
        _camera.WorldToCamera = Matrix.Scaling(new Vector3(-1, 1, 1)) * _camera.WorldToCamera;
        Assert.That(Middle(), Is.EqualTo("0.0 0.0 0.0"));
        _camera.FlipCulling = true;
        Assert.That(Middle(), Is.EqualTo("0.0 1.0 0.0"));
    }

    /// <summary>The shadow picture: white where nothing is, else the way from the near plane.</summary>
    [Test]
    public void A_replacement_shader_draws_everything()
    {
        Plate(Red, z: 5);
        // The camera stands at z = -10 and its near plane is 1 away. The plate at z = 1 is 11
        // away, (11 - 1) / 20 = 0.5, and the one at z = 5 gives (15 - 1) / 20 = 0.7. Being small,
        // the nearer one leaves (4, 4) to the other.
        Plate(Green, z: 1).Object.LocalScale = new Vector3(0.5f);
        (_camera.Near, _camera.Far, _camera.Background) = (1, 21, Color.White);
        _camera.Replacement = Shader.Find("genShadow");
        Loop.Frame();
        var picture = Graphics.Capture();
        Assert.Multiple(() =>
        {
            Assert.That(picture.GetPixel(32, 32).R, Is.EqualTo(10 / 20f).Within(1 / 255f), "the nearer one");
            Assert.That(picture.GetPixel(4, 4).R, Is.EqualTo(14 / 20f).Within(1 / 255f));
        });
    }

    /// <summary>
    /// Multiplies the finished frame by cyan, which takes the red out: yellow (1, 1, 0) becomes
    /// green (0, 1, 0). When told to fail it throws before it has written anything to the
    /// destination.
    /// </summary>
    private sealed class Swapped : Component, IFramePass
    {
        public bool Fails { get; set; }

        public void Draw(RenderTexture source, RenderTexture destination)
        {
            if (Fails)
                throw new InvalidOperationException("not today");
            Graphics.Blit(source, destination, new Material("Unlit/Transparent Colored") { MainColor = new Color(0, 1, 1, 1) });
        }
    }

    [Test]
    public void Passes_work_on_the_finished_frame()
    {
        Plate(new Color(1, 1, 0, 1));
        var pass = _camera.Object.Add<Swapped>();
        Assert.That(Middle(), Is.EqualTo("0.0 1.0 0.0"));
        pass.Fails = true;
        Assert.That(Middle(), Is.EqualTo("1.0 1.0 0.0"), "a pass that fails leaves the frame as it was");
    }

    /// <summary>Draws the camera into a texture and that one into the frame, much darker.</summary>
    private sealed class Detour : Component, IViewFollower
    {
        public RenderTexture Canvas { get; } = new(16, 16);

        /// <summary>
        /// Has to happen in each frame, before the drawing, because AfterDrawing takes the target
        /// away again.
        /// </summary>
        protected override void LateFrame() => Object.Get<Camera>()!.Target = Canvas;

        public void AfterDrawing(Camera camera)
        {
            // With the target back at null, the blit to null reaches the frame. White times 0.2
            // gives the 0.2 that the test expects.
            camera.Target = null;
            Graphics.Blit(Canvas, null, new Material("Unlit/Transparent Colored") { MainColor = new Color(0.2f, 0.2f, 0.2f, 1) });
        }
    }

    [Test]
    public void A_view_can_take_another_way_into_the_frame()
    {
        Plate(Color.White);
        var detour = _camera.Object.Add<Detour>();
        Assert.That(Middle(), Is.EqualTo("0.2 0.2 0.2"));
        // LateFrame no longer sets a target, and the last AfterDrawing left it null, so the camera
        // draws straight into the frame again.
        detour.Enabled = false;
        Assert.That(Middle(), Is.EqualTo("1.0 1.0 1.0"));
    }

    /// <summary>A wall that shows, while it is looked at, what another camera sees at that moment.</summary>
    private sealed class Mirror : Component, IDrawable
    {
        public Camera Inner { get; set; } = null!;

        /// <summary>
        /// Registered only while switched on, so that a mirror that is off is not asked to collect.
        /// </summary>
        protected override void Switched(bool on)
        {
            if (on)
                Graphics.Register(this);
            else
                Graphics.Unregister(this);
        }

        public void Collect(Camera camera, DrawList list)
        {
            // Rendering Inner asks the registered drawables again, this one included. Without the
            // check, Collect would call itself without end.
            if (camera != Inner)
                Inner.Render();
        }
    }

    [Test]
    public void Cameras_can_draw_while_another_one_does()
    {
        Plate(Blue, layer: 3);
        // Disabled, so the frame loop does not draw it by itself; its picture comes only from the
        // Render call in Mirror.
        var inner = Look("inner");
        (inner.Enabled, inner.CullingMask, inner.Target) = (false, 1 << 3, new RenderTexture(16, 16));
        _camera.CullingMask = 1;
        var wall = Plate(Color.White);
        wall.SharedMaterials[0]!.MainTexture = inner.Target;
        // Inner must be set before the next frame, since Collect uses it without looking for null.
        wall.Object.Add<Mirror>().Inner = inner;
        Assert.That(Middle(), Is.EqualTo("0.0 0.0 1.0"));
    }

    /// <summary>The graphics card unpacks what we have packed; pixels lie on pixels here.</summary>
    [Test]
    public void Compressed_pictures_take_less_and_look_the_same([Values] bool isOpaque)
    {
        var picture = new Texture(64, 64, mipmaps: false);
        for (var i = 0; i < 64 * 64; i++)
        {
            var (x, y) = (i % 64 / 63f, i / 64 / 63f);
            // One edge is steep and of a steady red, as between a fire and its wood.
            var steep = i % 4 / 3f;
            var color = i / 64 < 4 ? new Color(1, steep, 1 - steep) : new Color(x, y, 1 - x);
            picture.SetPixel(i % 64, i / 64, color with { A = isOpaque ? 1 : y });
        }
        // Both captures start from this decoded picture, so the way through PNG adds nothing to
        // the difference measured below.
        picture = Texture.Decode(picture.EncodePng(), mipmaps: false)!;
        Plate(Color.White).SharedMaterials[0]!.MainTexture = picture;
        Loop.Frame();
        var before = Graphics.Capture();
        picture.Compress();
        Loop.Frame();
        var after = Graphics.Capture();

        var (worst, sum) = (0, 0);
        for (var i = 0; i < before.Pixels.Length; i++)
        {
            var off = Math.Abs(before.Pixels[i] - after.Pixels[i]);
            (worst, sum) = (Math.Max(worst, off), sum + off);
        }
        Assert.Multiple(() =>
        {
            // Half a byte for each pixel without alpha, 2048 in all, and a whole byte with it,
            // 4096.
            Assert.That(picture.ByteSize, Is.EqualTo(isOpaque ? 64 * 64 / 2 : 64 * 64));
            // Green there is 60 / 63 = 0.95, or about 0.91 once alpha of the same size has dimmed
            // it over black. Upside down, the pixel would come from row 3, where green is 0 at
            // this column.
            Assert.That(before.GetPixel(60, 60).G, Is.GreaterThan(0.85f), "the first row of a PNG is the upper one");
            // Both limits are in steps of a colour byte: no single value may be off by 24, and the
            // mean must stay under 4.
            Assert.That(worst, Is.LessThan(24));
            Assert.That((float)sum / before.Pixels.Length, Is.LessThan(4));
        });
    }

    /// <summary>Fine stripes, of which the middle pixel of a far picture would show only one.</summary>
    [Test]
    public void From_afar_a_picture_shows_the_mean_of_its_colours([Values] bool isCompressed)
    {
        var picture = new Texture(64, 64);
        for (var i = 0; i < 64 * 64; i++)
            picture.SetPixel(i % 64, i / 64, i % 2 == 0 ? Red : Blue);
        picture = Texture.Decode(picture.EncodePng())!;
        if (isCompressed)
            picture.Compress();
        Plate(Color.White).SharedMaterials[0]!.MainTexture = picture;
        // The view is now 32 units high, so the plate of 2 units shrinks to 4 pixels and 16 texels
        // share one pixel in each direction. Half of them are red and half blue, hence (0.5, 0,
        // 0.5).
        _camera.OrthographicSize = 16;
        Loop.Frame();
        var seen = Graphics.Capture().GetPixel(32, 32);
        Assert.That((seen.R, seen.G, seen.B), Is.EqualTo((0.5f, 0f, 0.5f)).Using<(float, float, float)>((a, b) =>
            MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) + MathF.Abs(a.Item3 - b.Item3) < 0.05f));
        Assert.That(At(picture, 4, 4), Is.EqualTo("1.0 0.0 0.0"), "it can still be read");
    }

    [Test]
    public void What_goes_just_before_it_would_be_drawn_is_left_out()
    {
        Plate(Red, z: 1);
        var (gone, plain) = (Plate(Green), Plate(Blue, z: -1));
        // A mesh of its own, so that destroying it leaves the other two plates theirs.
        gone.Mesh = new Mesh(gone.Mesh!.Vertices.ToArray(), gone.Mesh.Indices.ToArray());
        Assert.That(Middle(), Is.EqualTo("0.0 0.0 1.0"));
        // Runs within the frame, when the plates were still whole at its start. Green loses its
        // mesh and blue its shader, and red, the farthest, is what remains.
        Camera.BeforeRendering = _ =>
        {
            gone.Mesh.DestroyNow();
            plain.SharedMaterials[0]!.Shader = null;
        };
        Assert.That(Middle(), Is.EqualTo("1.0 0.0 0.0"));
    }

    [Test]
    public void Own_materials_leave_the_shared_one_alone()
    {
        var (one, other) = (Plate(Red), Plate(Red, z: -1));
        // Both plates now hold the same material. Asking for Materials gives the nearer one its
        // own copy, so blue shows in front, and hiding it must reveal a red that has not changed.
        other.SharedMaterials = one.SharedMaterials;
        other.Materials[0]!.MainColor = Blue;
        Assert.That(Middle(), Is.EqualTo("0.0 0.0 1.0"));
        other.Visible = false;
        Assert.That(Middle(), Is.EqualTo("1.0 0.0 0.0"));
    }

    /// <summary>Clouds, plants and water move by one clock, which must not be set back while somebody looks.</summary>
    [Test]
    public void The_sky_drifts_on_hour_after_hour()
    {
        const float Hour = 3600;
        var now = 0.0;
        Clock.Source = () => now;
        // Longer than any step taken here, so that an hour passing in one frame does not call for
        // a long row of fixed steps.
        Clock.FixedSeconds = 2 * Hour;
        (SceneLook.Clouds, _camera.ClearMode, _camera.Orthographic) = (1, CameraClear.Sky, false);
        _camera.Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -1);
        Pass(0);
        // Stops 0.1 s short of the first full hour. Each round then takes 0.2 s across the hour,
        // from 3599.9 to 3600.1 at first, and goes on to 0.1 s before the next. A clock that wraps
        // at an hour would make the sky jump between the two captures.
        Pass(Hour - 0.1f);
        for (var hour = 1; hour < 20; hour++)
        {
            var before = Graphics.Capture();
            Pass(0.2f);
            var after = Graphics.Capture();
            // The largest change of any one pixel counts, since a mean could hide a jump in a
            // small part of the sky.
            var change = Enumerable.Range(0, 64 * 64).Max(at => (after.GetPixel(at % 64, at / 64).Vector - before.GetPixel(at % 64, at / 64).Vector).Length());
            Assert.That(change, Is.LessThan(0.1f), $"after {hour} h");
            Pass(Hour - 0.2f);
        }

        void Pass(float seconds)
        {
            now += 0.1;
            // The source moves 0.1 s in each frame and the scale stretches that to the time
            // wanted: 0.2 s needs a scale of 2, an hour 36000.
            Clock.Scale = seconds / 0.1f;
            Loop.Frame();
        }
    }
}
