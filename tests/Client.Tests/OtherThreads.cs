namespace Client.Tests;

/// <summary>What runs beside the frames. On a busy machine a thread can stand still anywhere, so a clock that is turned by hand has to wait for it.</summary>
internal static class OtherThreads
{
    public static bool AreBusy
    {
        get
        {
            ThreadPool.GetMaxThreads(out var all, out _);
            ThreadPool.GetAvailableThreads(out var idle, out _);
            return idle < all || ThreadPool.PendingWorkItemCount > 0;
        }
    }
}
