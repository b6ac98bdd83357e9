using Engine;

namespace Client;

/// <summary>Sits beside a camera and paints the strip black in which some phones have their notch.</summary>
public sealed class IOSRect : Component
{
    private const string MaskCamera = "IOS Rect Camera";

    // How much longer than wide a screen is that has a notch.
    private const float NotchedRatio = 1.98f;

    /// <summary>For each orientation the picture's part of the screen, and the strip's.</summary>
    private static readonly Dictionary<ScreenOrientation, (Rect Own, Rect Mask)> rectMap = new()
    {
        [ScreenOrientation.Portrait] = (new Rect(0, 0, 1, 1), new Rect(0, 0.962f, 1, 0.038f)),
    };

    private ScreenOrientation? orientation;

    protected override void Frame()
    {
        var now = Screen.Orientation;
        if (App.Platform != AppPlatform.Phone || !IsLiuHaiScreen() || now == orientation)
            return;
        orientation = now;
        if (!rectMap.ContainsKey(now))
            return;
        FitLiuHaiScreen();
        CreateCamera();
        Log.Info($"重新设置刘海适配:{now}");
    }

    public bool IsLiuHaiScreen() => (float)Math.Max(Screen.Width, Screen.Height) / Math.Min(Screen.Width, Screen.Height) >= NotchedRatio;

    public void FitLiuHaiScreen()
    {
        if (Object.Get<Camera>() is { } own)
            own.Viewport = rectMap[Screen.Orientation].Own;
    }

    public void CreateCamera()
    {
        var holder = Scenes.FindObject(MaskCamera);
        if (holder == null)
        {
            holder = new SceneObject(MaskCamera);
            Scenes.KeepAcrossLoads(holder);
        }
        var mask = holder.GetOrAdd<Camera>();
        (mask.ClearMode, mask.Background, mask.CullingMask, mask.Depth) = (CameraClear.Color, Color.Black, 0, 99);
        mask.Viewport = rectMap[Screen.Orientation].Mask;
    }
}
