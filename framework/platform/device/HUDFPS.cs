using System.Globalization;
using Engine;

namespace Client;

/// <summary>Writes the frame rate into the lower left corner: that of the last half second, and the mean of the last ten.</summary>
[Scripted]
public sealed class HUDFPS : Component
{
    private const int Height = 50;
    private const float Empty = -1;

    private static readonly GuiStyle guiSty = new(36, new Color(1, 0, 0), Bold: true);

    private readonly float[] fpsArr;
    private int m_FrameCount;

    // The frame whose time is measured now.
    private int ind = -1;

    private double timePassed;
    private string _text = "";

    public HUDFPS()
    {
        fpsArr = new float[(int)(1 / f_UpdateInterval * 10)];
        Array.Fill(fpsArr, Empty);
    }

    public float f_UpdateInterval { get; set; } = 0.5f;

    /// <summary>Whether the mean is kept.</summary>
    public bool isCalcAve { get; set; } = true;

    public float m_FPS { get; private set; }

    public float aveFPS { get; private set; }

    protected override void Switched(bool on)
    {
        (m_FrameCount, timePassed) = (0, Clock.Real + f_UpdateInterval);
        Write();
    }

    protected override void Frame()
    {
        m_FrameCount++;
        var now = Clock.Real;
        if (now <= timePassed)
            return;
        m_FPS = (float)(m_FrameCount / (now - timePassed + f_UpdateInterval));
        (m_FrameCount, timePassed) = (0, now + f_UpdateInterval);
        if (isCalcAve)
        {
            ind = (ind + 1) % fpsArr.Length;
            fpsArr[ind] = m_FPS;
            aveFPS = fpsArr.Where(static rate => rate != Empty).Average();
        }
        Write();
    }

    private void Write() => _text = string.Create(CultureInfo.InvariantCulture, $"FPS:{m_FPS:f1} , {aveFPS:f1}");

    protected override void DebugGui() => Gui.Label(new(0, Screen.Height - Height), _text, guiSty);
}
