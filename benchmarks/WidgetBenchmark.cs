/*
 * Lays out sprites and labels in four panels and times a frame in which nothing changes against
 * one in which a single label does. BuildPage ties the clock to _now, which Still moves on by a
 * sixtieth, and runs 100 frames so that the first building of the panels is not timed.
 * One_label_changes ends in Still, so the difference between the two is the price of the change.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;

/// <summary>
/// 2,000 widgets in four panels: standing still they may cost 0.3 ms of a frame and no garbage; a label that changes rebuilds only
/// its own panel.
/// </summary>
[MemoryDiagnoser]
public class WidgetBenchmark
{
    private const int Widgets = 2000;
    private const int Panels = 4;

    private readonly List<UiLabel> _labels = [];
    private double _now;
    private int _count;

    [GlobalSetup]
    public void BuildPage()
    {
        Clock.Source = () => _now;
        SilentOpenGl.Open();
        var root = new SceneObject("UI Root") { Layer = UiRoot.LayerNumber };
        root.Add<UiRoot>();
        var camera = new SceneObject("Camera", root).Add<Camera>();
        (camera.Orthographic, camera.OrthographicSize, camera.Near, camera.Far) = (true, 1, -10, 10);
        UiRoot.Camera = camera;
        var atlas = new UiAtlas(new Texture(64, 64), [new UiSpriteData("tile", new Rect(0, 0, 64, 64), 16, 16, 16, 16)]);
        for (var panel = 0; panel < Panels; panel++)
        {
            var holder = new SceneObject("panel", root);
            holder.Add<UiPanel>().Depth = panel;
            for (var i = 0; i < Widgets / Panels; i++)
            {
                // 500 widgets to a panel, in 20 columns and 25 rows: number 45 is in column 5 of
                // row 2, at x = 180 - 360 = -180 and y = 100 - 600 = -500. The panels lie on top
                // of one another and differ in depth.
                var thing = new SceneObject("widget", holder) { LocalPosition = new Vector3((i % 20 * 36) - 360, (i / 20 * 50) - 600, 0) };
                // Even numbers become sprites and odd ones labels, 250 of each in a panel.
                if (i % 2 == 0)
                {
                    var sprite = thing.Add<UiSprite>();
                    (sprite.Atlas, sprite.Sprite, sprite.Kind) = (atlas, "tile", UiSpriteKind.Sliced);
                    sprite.SetSize(34, 34);
                }
                else
                {
                    var label = thing.Add<UiLabel>();
                    (label.Font, label.Text, label.Depth) = (UiFont.BuiltIn, $"text {i}", 1);
                    _labels.Add(label);
                }
            }
        }
        for (var i = 0; i < 100; i++)
            Still();
    }

    [Benchmark]
    public void Still()
    {
        _now += 1 / 60.0;
        Loop.Frame();
    }

    [Benchmark]
    public void One_label_changes()
    {
        // Alternates, so that the text differs from the last one in each call.
        _labels[0].Text = (++_count % 2) == 0 ? "one" : "two";
        Still();
    }
}
