namespace Engine;

/// <summary>What this frame has spent on bringing pictures to the graphics card; see <see cref="Quality.UploadMilliseconds"/>.</summary>
internal static class UploadTime
{
    private static int _frame;
    private static double _spent;

    public static bool IsOver => _frame == Clock.FrameCount && _spent > Quality.UploadMilliseconds;

    public static void Add(TimeSpan time)
    {
        if (_frame != Clock.FrameCount)
            _spent = 0;
        _frame = Clock.FrameCount;
        _spent += time.TotalMilliseconds;
    }
}
