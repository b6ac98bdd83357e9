using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>The interface without a game: windows of widgets with the realm's pictures. Time and finger belong to the test.</summary>
internal sealed class Stage
{
    private const double StepSeconds = 0.02;

    private double _now;

    public Stage()
    {
        Errors = ErrorLog.Collect();
        Clock.Source = () => _now;
        // Our time runs ahead of the threads that read files: none of them is late.
        LoadRequest.TIME_OUT = float.PositiveInfinity;
        new SceneObject("Main Camera").Add<Camera>();
        BuildSceneUtil.buildScene();
        MyUISettings.defaultFont = UiFont.BuiltIn;
        WindowMananger.getInstance().init();
        Style.getInstance().setStyleDefault();
        Window = OpenWindow();
    }

    public List<string> Errors { get; }

    /// <summary>An open window that holds nothing but what the test puts there.</summary>
    public SceneObject Window { get; private set; }

    private static SceneObject OpenWindow()
    {
        var window = UICreate.createSceneObject(ContainerUtil.getConainer("uiContainer"));
        window.Add<UiPanel>().Depth = 100;
        return window;
    }

    /// <summary>Its widgets go back to their pools. The next window is open at once.</summary>
    public void CloseWindow()
    {
        WindowMananger.getInstance().returnToPool(Window);
        Window.DestroyNow();
        Window = OpenWindow();
    }

    public void Frames(int count = 2)
    {
        for (var i = 0; i < count; i++)
        {
            _now += StepSeconds;
            Loop.Frame();
            LoadManager.getInstance().OnFrame();
            FrameTimerManager.getInstance().frameHandle();
        }
    }

    public void Seconds(double seconds) => Frames((int)Math.Round(seconds / StepSeconds));

    /// <summary>Until all pictures are there; they are read on other threads, which need real time.</summary>
    public void Load(params SimpleComponent[] images)
    {
        for (var tries = 0; !Array.TrueForAll(images, static image => image.widget is UiSprite { Data: not null } or UiTexture { Texture: not null }); tries++)
        {
            Assert.That(tries, Is.LessThan(3000), $"a picture does not come\n{string.Join('\n', Errors)}");
            Frames(1);
            Thread.Sleep(1);
        }
        Frames();
    }

    // ---- the finger

    public static Vector2 PointOf(SceneObject thing, float x = 0, float y = 0)
    {
        var point = UiRoot.Camera!.WorldToScreen(thing.ToWorld(new Vector3(x, y, 0)));
        return new Vector2(point.X, point.Y);
    }

    public void Move(Vector2 point)
    {
        Input.MovePointer(point);
        Frames(1);
    }

    public void Press(Vector2 point)
    {
        Move(point);
        Input.SetMouseButton(0, true);
        Frames(1);
    }

    public void Release()
    {
        Input.SetMouseButton(0, false);
        Frames(1);
    }

    public void Click(Vector2 point)
    {
        Press(point);
        Release();
    }

    public void Click(DisplayObject widget, float x = 0, float y = 0) => Click(PointOf(widget.mainContent!, x, y));
}
