using System.Numerics;

namespace Engine.Tests;

/// <summary>A page with every kind of widget, drawn at two window sizes.</summary>
[Fresh]
public class WidgetTests
{
    private static SceneObject _root = null!;

    private static SceneObject BuildRoot()
    {
        _root = new SceneObject("UI Root") { Layer = UiRoot.LayerNumber };
        _root.Add<UiRoot>();
        var camera = new SceneObject("Camera", _root).Add<Camera>();
        camera.Orthographic = true;
        camera.OrthographicSize = 1;
        camera.Near = -10;
        camera.Far = 10;
        camera.ClearMode = CameraClear.Color;
        camera.Background = Color.Hex(0x24405a);
        UiRoot.Camera = camera;
        var panel = new SceneObject("panel", _root);
        panel.Add<UiPanel>();
        return panel;
    }

    private static T Add<T>(SceneObject parent, float x, float y, int width, int height) where T : UiWidget, new()
    {
        var widget = new SceneObject(typeof(T).Name, parent) { LocalPosition = new Vector3(x, y, 0) }.Add<T>();
        widget.SetSize(width, height);
        return widget;
    }

    private static UiAtlas MakeAtlas()
    {
        // A round button with a light edge, and a star-like dot.
        var texture = new Texture(64, 64);
        for (var y = 0; y < 64; y++)
        {
            for (var x = 0; x < 64; x++)
            {
                var distance = Vector2.Distance(new Vector2(x, y), new Vector2(31.5f));
                var color = distance < 26 ? Color.Hex(0xe08a2c) : Color.Hex(0xffe2a8);
                texture.SetPixel(x, y, color with { A = Math.Clamp(31 - distance, 0, 1) });
            }
        }
        return new UiAtlas(texture, [new UiSpriteData("button", new Rect(0, 0, 64, 64), 30, 30, 30, 30)]);
    }

    private static void Label(SceneObject parent, float x, float y, string text, Action<UiLabel>? more = null)
    {
        var label = Add<UiLabel>(parent, x, y, 300, 60);
        (label.Font, label.Text, label.FontSize, label.Pivot) = (UiFont.BuiltIn, text, 30, UiPivot.Left);
        more?.Invoke(label);
    }

    [TestCase(720, 1440)]
    [TestCase(1280, 720)]
    public void Every_kind_of_widget_is_drawn(int width, int height)
    {
        using var window = Offscreen.Open(width, height);
        var page = BuildRoot();
        var atlas = MakeAtlas();
        var kinds = Enum.GetValues<UiSpriteKind>();
        for (var i = 0; i < kinds.Length; i++)
        {
            var sprite = Add<UiSprite>(page, -270 + (i * 135), 600, 120, 90);
            (sprite.Atlas, sprite.Sprite, sprite.Kind, sprite.FillAmount) = (atlas, "button", kinds[i], 0.7f);
        }
        var gray = Add<UiSprite>(page, -270, 480, 120, 90);
        (gray.Atlas, gray.Sprite, gray.Color) = (atlas, "button", new Color(0, 1, 1));
        var tinted = Add<UiSprite>(page, -135, 480, 120, 90);
        (tinted.Atlas, tinted.Sprite, tinted.Color) = (atlas, "button", new Color(0.5f, 1, 0.5f, 0.6f));

        Label(page, -330, 380, "The quick brown fox jumps");
        Label(page, -330, 330, "Tiếng Việt · 中文字 · 한국어 · Ägäis");
        Label(page, -330, 270, "[ffcc00]Gold[-] and [url=shop]a [66ccff]link[-][/url]", label => label.Overflow = UiOverflow.ResizeFreely);
        Label(page, -330, 210, "Outline", label => (label.Effect, label.FontSize, label.EffectDistance) = (UiTextEffect.Outline8, 44, new Vector2(2, 2)));
        Label(page, 0, 210, "Shadow", label => (label.Effect, label.FontSize, label.EffectDistance) = (UiTextEffect.Shadow, 44, new Vector2(3, 3)));
        Label(page, -330, 150, "Gradient", label => (label.Gradient, label.GradientTop, label.GradientBottom, label.FontSize) = (true, Color.Hex(0xfff6c8), Color.Hex(0xff8a00), 44));
        Label(page, -330, 60, "A long text that breaks at the width of its label and goes on below, as far as it needs.", label =>
        {
            label.Overflow = UiOverflow.ResizeHeight;
            label.Pivot = UiPivot.TopLeft;
        });
        Label(page, 30, 60, "Shrinks until all of this fits into its place", label => label.Overflow = UiOverflow.Shrink);

        var clipped = new SceneObject("clipped", page) { LocalPosition = new Vector3(0, -300, 0) };
        var region = clipped.Add<UiPanel>();
        (region.Depth, region.Clips, region.ClipRegion, region.ClipSoftness) = (1, true, new Rect(-200, -100, 400, 200), new Vector2(20, 20));
        var large = Add<UiSprite>(clipped, 0, 0, 600, 400);
        (large.Atlas, large.Sprite, large.Kind) = (atlas, "button", UiSpriteKind.Tiled);

        var picture = Offscreen.Picture($"widgets-{width}x{height}");
        var (wide, tall) = (picture.Width, picture.Height);
        Assert.That((wide, tall), Is.EqualTo((width, height)));
    }

    private static UiListener Button(SceneObject parent, float x, float y, int width, int height, int depth, List<string> heard)
    {
        var sprite = Add<UiSprite>(parent, x, y, width, height);
        sprite.Depth = depth;
        sprite.Object.Name = $"button {depth}";
        sprite.Object.Add<BoxCollider>().Size = new Vector3(width, height, 0);
        var listener = UiListener.On(sprite.Object);
        listener.Press = (thing, down) => heard.Add($"{thing.Name} {(down ? "down" : "up")}");
        listener.Click = thing => heard.Add($"{thing.Name} click");
        return listener;
    }

    [TestCase(720, 1440)]
    [TestCase(1500, 900)]
    public void A_press_reaches_what_is_drawn_on_top_and_so_does_its_release(int width, int height)
    {
        Screen.SetResolution(width, height, false);
        var page = BuildRoot();
        var heard = new List<string>();
        Button(page, 0, 0, 400, 400, 1, heard);
        Button(page, 50, 0, 200, 200, 2, heard);
        var window = new SceneObject("window", _root);
        window.Add<UiPanel>().Depth = 5;
        Button(window, -100, 0, 100, 100, 0, heard);
        Loop.Frame();

        Press(At(50, 0), At(50, 0));
        Press(At(-100, 0), At(-100, 0));
        Press(At(150, 150), At(50, 0));
        Press(At(300, 300), At(300, 300));
        Assert.That(heard, Is.EqualTo(new[]
        {
            "button 2 down", "button 2 up", "button 2 click",
            "button 0 down", "button 0 up", "button 0 click",
            "button 1 down", "button 1 up",
        }));

        Vector2 At(float x, float y)
        {
            var point = UiRoot.Camera!.WorldToScreen(_root.ToWorld(new Vector3(x, y, 0)));
            return new Vector2(point.X, point.Y);
        }

        static void Press(Vector2 from, Vector2 to)
        {
            Input.MovePointer(from);
            Input.SetMouseButton(0, true);
            Loop.Frame();
            Input.MovePointer(to);
            Loop.Frame();
            Input.SetMouseButton(0, false);
            Loop.Frame();
        }
    }

    [Test]
    public void A_label_knows_its_new_size_at_once()
    {
        var label = Add<UiLabel>(BuildRoot(), 0, 0, 10, 10);
        (label.Font, label.FontSize, label.Overflow, label.Text) = (UiFont.BuiltIn, 20, UiOverflow.ResizeFreely, "Hi");
        var (width, height) = (label.Width, label.Height);
        label.Text = "Hi there,\nyou [ff0000]there[-]";
        Assert.That((label.Width > width * 2, label.Height), Is.EqualTo((true, height * 2)));
        Assert.That(label.SizeOf("Hi").X, Is.EqualTo(width).Within(1), "asking for another text's size changes nothing");
        Assert.That(label.Height, Is.EqualTo(height * 2));
    }
}
