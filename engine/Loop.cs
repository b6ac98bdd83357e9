namespace Engine;

/// <summary>The heart beat. <see cref="Frame"/> shows the whole frame in order; start reading the engine here.</summary>
public static class Loop
{
    private static readonly TimeSpan LookForFocus = TimeSpan.FromMilliseconds(50);

    /// <summary>Where the frames are shown; none in a test that only needs the world.</summary>
    public static GameWindow? Window { get; set; }

    /// <summary>Whether frames go on while another program has the keyboard.</summary>
    public static bool RunsInBackground { get; set; } = true;

    public static void Frame()
    {
        MainThread.Claim();
        Clock.BeginFrame();

        // what came from outside: window events and input, work of other threads
        Window?.ReadEvents();
        MainThread.RunPosted();
        SpareTime.Run();
        WebRequest.CheckTimes();
        Input.BeginFrame();
        UiEvents.Frame();

        FrameCalls.StartNew();
        while (Clock.TakeFixedStep())
        {
            Input.BeginStep();
            StepMoves.BeginStep();
            FrameCalls.FixedStep();
            FrameCalls.StartNew();
            StepMoves.EndStep();
            Input.EndStep();
        }

        FrameCalls.Animate();
        FrameCalls.Frame();
        DeferredCalls.Run();
        Routines.Resume(endOfFrame: false);
        FrameCalls.StartNew();
        StepMoves.Show();
        FrameCalls.LateFrame();
        Physics.Frame();
        Mixer.PassTime();
        Microphone.Frame();

        Gui.Frame();
        UiPanel.BuildAll();
        App.TellBeforeDrawing();
        Graphics.Frame();
        Window?.Show();
        StepMoves.ShowTrue();

        Routines.Resume(endOfFrame: true);
        Scenes.DestroyDoomed();
        Log.Flush();
    }

    /// <summary>Frames until somebody asks to quit.</summary>
    public static void Run(Action? afterFrame = null)
    {
        while (!App.IsQuitting)
        {
            if (Window != null && !RunsInBackground && !App.HasFocus)
            {
                Window.ReadEvents();
                Thread.Sleep(LookForFocus);
                continue;
            }
            var start = Clock.Real;
            Frame();
            afterFrame?.Invoke();
            if (Clock.TargetFrameRate <= 0)
                continue;
            var left = start + (1.0 / Clock.TargetFrameRate) - Clock.Real;
            if (left > 0)
                Thread.Sleep(TimeSpan.FromSeconds(left));
        }
        FrameCalls.Quit();
        AudioOutput.Close();
        Preferences.Save();
        Log.Flush();
    }
}
