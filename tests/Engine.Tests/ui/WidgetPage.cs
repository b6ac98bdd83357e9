/*
 * Builds the scenes that the widget tests use, from a bare root up to a page with all kinds of
 * widgets. Open comes first: it makes the root and its camera, registers that camera and returns
 * an empty panel. Panel, Add, Text and Sprite are the building blocks, on which Field, List and
 * the private parts of Fill rest. The sprites share one atlas, which is drawn in code on first
 * use. Positions are in the parent's units, mostly counted from the middle of the page.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>A root with its camera, and a page that shows every kind of widget.</summary>
internal static class WidgetPage
{
    /// <summary>
    /// Null until Open has run, and replaced by each further call.
    /// </summary>
    public static SceneObject Root { get; private set; } = null!;

    /// <summary>The skeleton that all widgets need. Gives an empty panel.</summary>
    public static SceneObject Open()
    {
        Root = new SceneObject("UI Root") { Layer = UiRoot.LayerNumber };
        Root.Add<UiRoot>();
        // This camera draws only the layer of the widgets and clears only the depth, so a picture
        // drawn before it stays visible behind them.
        var camera = new SceneObject("Camera", Root).Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) = (true, 1, -10, 10);
        (camera.ClearMode, camera.CullingMask, camera.Depth) = (CameraClear.Depth, 1 << UiRoot.LayerNumber, 1);
        UiRoot.Camera = camera;
        return Panel("panel", Root, 0);
    }

    /// <summary>
    /// Without a parent the panel stands freely in the world, as the signs in World do.
    /// </summary>
    public static SceneObject Panel(string name, SceneObject? parent, int depth, Vector3 place = default)
    {
        var holder = new SceneObject(name, parent) { LocalPosition = place };
        holder.Add<UiPanel>().Depth = depth;
        return holder;
    }

    public static T Add<T>(SceneObject parent, float x, float y, int width, int height) where T : UiWidget, new()
    {
        var widget = new SceneObject(typeof(T).Name, parent) { LocalPosition = new Vector3(x, y, 0) }.Add<T>();
        widget.SetSize(width, height);
        return widget;
    }

    /// <summary>
    /// The pivot makes x the left edge and y the middle of the label. The assignments run from left
    /// to right, so the font and its size are set before the text arrives. The depth of 2 is meant
    /// to lie above sprites, whose depth is left alone.
    /// </summary>
    public static UiLabel Text(SceneObject parent, float x, float y, string text, int size = 26, int width = 320)
    {
        var label = Add<UiLabel>(parent, x, y, width, size + 4);
        (label.Font, label.FontSize, label.Pivot, label.Depth, label.Text) = (UiFont.BuiltIn, size, UiPivot.Left, 2, text);
        return label;
    }

    /// <summary>
    /// The name must be one of the two in the atlas, "button" or "box".
    /// </summary>
    public static UiSprite Sprite(SceneObject parent, float x, float y, int width, int height, string name = "button")
    {
        var sprite = Add<UiSprite>(parent, x, y, width, height);
        (sprite.Atlas, sprite.Sprite, sprite.Kind) = (Atlas.Value, name, UiSpriteKind.Sliced);
        return sprite;
    }

    private static readonly Lazy<UiAtlas> Atlas = new(() =>
    {
        var texture = new Texture(128, 64);
        Draw(texture, 0, 20, Color.Hex(0xffc65c), Color.Hex(0xf0912e), Color.Hex(0x8a4a16));
        Draw(texture, 64, 16, Color.Hex(0x3b4a78), Color.Hex(0x2a3560), Color.Hex(0x7f95d8));
        // The borders are wider than the round corners, 24 against a radius of 20 and 20 against
        // 16, so slicing stretches only straight edges and the middle.
        return new UiAtlas(texture, [new("button", new Rect(0, 0, 64, 64), 24, 24, 24, 24), new("box", new Rect(64, 0, 64, 64), 20, 20, 20, 20)]);
    });

    /// <summary>A box with round corners and a rim.</summary>
    private static void Draw(Texture texture, int left, float radius, Color top, Color bottom, Color rim)
    {
        for (var y = 0; y < 64; y++)
        {
            for (var x = 0; x < 64; x++)
            {
                // How far the pixel lies beyond the inner rectangle around which the corners are
                // rounded, per axis and never below zero. Less the radius, its length is the
                // distance to the box's edge, negative inside. For radius 20, the pixel (61, 31)
                // gives 29.5 - 10 = 19.5, so it lies 0.5 inside.
                var corner = Vector2.Max(Vector2.Abs(new Vector2(x, y) - new Vector2(31.5f)) - new Vector2(30 - radius), Vector2.Zero);
                var outside = corner.Length() - radius;
                // The rim starts 3.5 inside the edge and has its full colour from 2.5 on. Below,
                // the alpha falls from 1 to 0 within half a pixel on either side of the edge,
                // which smooths it.
                var color = Color.Lerp(Color.Lerp(bottom, top, y / 63f), rim, Math.Clamp(outside + 3.5f, 0, 1));
                texture.SetPixel(left + x, y, color with { A = Math.Clamp(0.5f - outside, 0, 1) });
            }
        }
    }

    private static Texture Landscape()
    {
        var texture = new Texture(128, 96);
        for (var y = 0; y < 96; y++)
        {
            for (var x = 0; x < 128; x++)
            {
                // The hill's height swings between 18 and 42, so it stays below the sun, which
                // reaches down to just above 58.
                var hill = 30 + (12 * MathF.Sin(x * 0.07f));
                var sun = Vector2.Distance(new Vector2(x, y), new Vector2(92, 70)) < 12;
                texture.SetPixel(x, y, y < hill ? Color.Hex(0x4f9b4a) : sun ? Color.Hex(0xfff0a0) : Color.Lerp(Color.Hex(0xcfe8f5), Color.Hex(0x5d9fd6), (y - 30) / 66f));
            }
        }
        return texture;
    }

    /// <summary>All of it. Gives the field in which somebody types.</summary>
    public static UiInput Fill(SceneObject page)
    {
        // Mask 1 takes in layer 0 alone, so this camera shows the things made in World and leaves
        // the page to the camera from Open.
        var sky = new SceneObject("Main Camera") { LocalPosition = new Vector3(0, 0, -16) }.Add<Camera>();
        (sky.ClearMode, sky.Background, sky.CullingMask, sky.FieldOfView) = (CameraClear.Color, Color.Hex(0x1d2745), 1, 30);

        var title = Text(page, 0, 670, "Every widget", 64, 700);
        (title.Pivot, title.Effect, title.EffectDistance, title.EffectColor) = (UiPivot.Center, UiTextEffect.Outline, new Vector2(4, 4), Color.Hex(0x4a2038));
        (title.Gradient, title.GradientTop, title.GradientBottom) = (true, Color.Hex(0xfff3c4), Color.Hex(0xffa63c));

        foreach (var side in Enum.GetValues<UiSide>())
        {
            // A mark at each side of the window, a little inwards.
            var anchor = Sprite(page, 0, 0, 24, 24).Object.Add<UiAnchor>();
            // The unit direction towards the middle of the window. Times 14, it leaves 2 pixels
            // between the edge and a mark that is 24 wide and centred on its place; at the corners
            // this holds on both axes.
            var inwards = side switch
            {
                UiSide.BottomLeft => new Vector2(1, 1),
                UiSide.Left => new Vector2(1, 0),
                UiSide.TopLeft => new Vector2(1, -1),
                UiSide.Top => new Vector2(0, -1),
                UiSide.TopRight => new Vector2(-1, -1),
                UiSide.Right => new Vector2(-1, 0),
                UiSide.BottomRight => new Vector2(-1, 1),
                UiSide.Bottom => new Vector2(0, 1),
                _ => Vector2.Zero,
            };
            (anchor.Side, anchor.PixelOffset) = (side, inwards * 14);
        }
        Pictures(page);
        Texts(page);
        var typed = Fields(page);
        List(page);
        World();
        return typed;
    }

    private static void Pictures(SceneObject page)
    {
        // Taken from the enum, so a new kind appears here by itself. Columns are 140 apart, and a
        // caption starts 60 left of the sprite's centre, at its left edge.
        var kinds = Enum.GetValues<UiSpriteKind>();
        for (var i = 0; i < kinds.Length; i++)
        {
            var sprite = Sprite(page, -280 + (i * 140), 570, 120, 80);
            (sprite.Kind, sprite.FillAmount) = (kinds[i], 0.7f);
            Text(page, -340 + (i * 140), 518, kinds[i].ToString(), 18, 120).Color = Color.Hex(0xa9b7dd);
        }
        Sprite(page, -280, 460, 120, 60).Color = new Color(0, 1, 1);
        Sprite(page, -140, 460, 120, 60).Color = new Color(0.5f, 1, 0.5f, 0.6f);
        var hue = Sprite(page, 0, 460, 120, 60);
        // A material of its own, so that the hue changes this sprite only.
        hue.Material = new Material("Ui");
        hue.Material.Set("_Hue", 200);
        var part = Sprite(page, 140, 460, 120, 60);
        (part.Kind, part.FillDirection, part.FillAmount) = (UiSpriteKind.Filled, UiFillDirection.Horizontal, 0.4f);
        var turned = Sprite(page, 280, 460, 120, 60);
        turned.Object.LocalEuler = new Vector3(0, 0, 12);

        var landscape = Landscape();
        for (var i = 0; i < 5; i++)
        {
            var picture = Add<UiTexture>(page, -280 + (i * 140), 360, 120, 90);
            picture.Texture = landscape;
            // The first picture stays plain, the next two get a shape through materials of their
            // own, the fourth is mirrored and the last shows just a part of the texture. The
            // material needs the texture too.
            if (i is 1 or 2)
            {
                picture.Material = new Material("Ui") { MainTexture = landscape };
                picture.Material.Set("_showRadius", i == 1 ? new Vector4(1, 0, 0.5f, 1) : new Vector4(2, 0, 0.25f, 1));
                picture.Material.Set("_showCenter", new Vector4(0.5f, 0.5f, 0, 1));
            }
            picture.Flip = i == 3 ? UiFlip.Horizontal : UiFlip.None;
            picture.Uv = i == 4 ? new Rect(0.5f, 0.5f, 0.4f, 0.4f) : new Rect(0, 0, 1, 1);
        }
    }

    private static void Texts(SceneObject page)
    {
        Text(page, -340, 280, "Tiếng Việt · 中文字 · 한국어 · Ägäis", 26, 680);
        Text(page, -340, 240, "[ffcc00]Gold[-] and [url=shop]a [66ccff]link[-][/url]");
        var shadow = Text(page, 20, 240, "Shadow");
        (shadow.Effect, shadow.EffectDistance) = (UiTextEffect.Shadow, new Vector2(2, 2));
        var outline = Text(page, 180, 240, "Outline");
        (outline.Effect, outline.EffectDistance) = (UiTextEffect.Outline8, new Vector2(2, 2));
        // Pinned at its top left, the label grows downwards as its lines need more height.
        var high = Text(page, -340, 210, "A long text that breaks at the width of its label and goes on below, 也包括中文标点符号，就像这样。", 22);
        (high.Pivot, high.Overflow) = (UiPivot.TopLeft, UiOverflow.ResizeHeight);
        // The height is fixed at 40, so the letters must get smaller instead.
        var small = Text(page, 20, 180, "Shrinks until all of this fits into its own small place", 26);
        (small.Overflow, small.Height) = (UiOverflow.Shrink, 40);
        var cut = Text(page, 20, 130, "Leaves out what does not fit into a single line", 26);
        cut.Overflow = UiOverflow.Clamp;
    }

    private static UiInput Fields(SceneObject page)
    {
        var typed = Field(page, -340);
        typed.Value = "Typed words";
        Field(page, 20).Placeholder = "Your name";
        return typed;
    }

    /// <summary>
    /// The box spans from left to left + 320, and the label inside it leaves 20 free at both ends.
    /// As the label's origin is its left edge, the click area is shifted by 140 to left + 160, the
    /// middle of the box, and so covers all of it.
    /// </summary>
    public static UiInput Field(SceneObject page, float left)
    {
        Sprite(page, left + 160, 30, 320, 60, "box");
        var label = Text(page, left + 20, 30, "", 26, 280);
        label.Overflow = UiOverflow.Clamp;
        var area = label.Object.Add<BoxCollider>();
        (area.Center, area.Size) = (new Vector3(140, 0, 0), new Vector3(320, 60, 0));
        var input = label.Object.Add<UiInput>();
        input.Label = label;
        return input;
    }

    public static UiScroll List(SceneObject page, int rows = 9)
    {
        var back = Sprite(page, -180, -190, 340, 340, "box");
        // Placed at the centre of the backing sprite, so the rows and the clip region are counted
        // from there. The region is 320 wide and high and leaves a border of 10 inside the
        // sprite's 340.
        var list = Panel("list", page, 1, back.Object.LocalPosition);
        var panel = list.Get<UiPanel>()!;
        (panel.Clips, panel.ClipRegion, panel.ClipSoftness) = (true, new Rect(-160, -160, 320, 320), new Vector2(4, 12));
        // Rows are 74 high and 84 apart, which leaves gaps of 10. The first reaches up to 105 + 37
        // = 142, inside the clip edge at 160; the ninth is centred at 105 - 672 = -567, so it can
        // be seen only by scrolling. Object names count from 0, the shown texts from 1.
        for (var i = 0; i < rows; i++)
        {
            var row = Sprite(list, 0, 105 - (i * 84), 300, 74);
            (row.Object.Name, row.ResizesClickArea) = ($"row {i}", true);
            row.Object.Add<BoxCollider>().Size = new Vector3(300, 74, 0);
            var label = Text(list, -120, 105 - (i * 84), $"Row {i + 1}", 26, 200);
            label.Color = Color.Hex(0x5a2c0c);
        }
        var scroll = list.Add<UiScroll>();
        scroll.Way = UiScrollWay.Vertical;
        return scroll;
    }

    /// <summary>A sign in the world, which a cube half hides, and one that lies flat on the ground.</summary>
    private static void World()
    {
        var cube = Primitive.Create(PrimitiveKind.Cube);
        (cube.LocalPosition, cube.LocalEuler) = (new Vector3(1.2f, -1.6f, 0), new Vector3(0, 30, 0));
        // At z 1.2 the sign stands behind the cube at z 0, seen from the camera at z -16. The
        // scale brings its 300 units down to 1.8 in the world.
        var sign = Panel("sign", null, 0, new Vector3(1.1f, -1, 1.2f));
        sign.LocalScale = new Vector3(0.006f);
        Sprite(sign, 0, 0, 300, 120, "box");
        Text(sign, -130, 20, "Behind the cube", 36, 280);
        // Tilted by 90 degrees about x to lie flat. A cube with sides of 1 centred at -1.6 ends at
        // -2.1, just where this lies.
        var ground = Panel("ground", null, 0, new Vector3(1.2f, -2.1f, 0));
        (ground.LocalScale, ground.LocalEuler) = (new Vector3(0.012f), new Vector3(90, 0, 0));
        Sprite(ground, 0, 0, 180, 180);
    }
}
