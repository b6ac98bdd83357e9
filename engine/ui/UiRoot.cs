using System.Numerics;

namespace Engine;

/// <summary>
/// The top of the widgets: scales what hangs below so that the design size fits into any window. The design is 720 × 1440 units
/// with the origin in the middle; a window of another shape shows more of one direction, never less.
/// </summary>
[Scripted]
public sealed class UiRoot : Component
{
    public const int LayerNumber = 5;

    private static readonly List<UiRoot> Roots = [];
    private (int Width, int Height) _size;

    public static IReadOnlyList<UiRoot> All => Roots;

    /// <summary>The camera that draws the widgets and into whose view points are translated.</summary>
    public static Camera? Camera { get; set; }

    public int DesignWidth { get; set; } = 720;

    public int DesignHeight { get; set; } = 1440;

    /// <summary>Units from the lower to the upper edge of the window.</summary>
    public float ActiveHeight
    {
        get
        {
            var shape = (float)Screen.Width / Screen.Height;
            var design = (float)DesignWidth / DesignHeight;
            return shape >= design ? DesignHeight : DesignWidth / shape;
        }
    }

    /// <summary>Pixels for each unit.</summary>
    public static float PixelsPerUnit => Roots.Count > 0 ? Screen.Height / Roots[0].ActiveHeight : 1;

    protected internal override void Switched(bool on)
    {
        if (on)
            Roots.Add(this);
        else
            Roots.Remove(this);
        Fit();
    }

    protected internal override void Frame()
    {
        if (_size != (Screen.Width, Screen.Height))
            Fit();
    }

    private void Fit()
    {
        _size = (Screen.Width, Screen.Height);
        // The cameras of the widgets see two world units from edge to edge.
        Object.LocalScale = new Vector3(2 / ActiveHeight);
    }
}
