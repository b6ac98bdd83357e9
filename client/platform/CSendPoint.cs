/*
 * Numbers three hotfix steps; SendPointData calls NotBuilt.Note without passing the step.
 */
namespace Client;

public static class CSendPoint
{
    public enum POINT_TYPE
    {
        CHECK_HOTFIX = 30,
        CHECK_HOTFIX_START = 31,
        CHECK_HOTFIX_SUCC = 35,
    }

    [NotBuilt] public static void SendPointData(int pStep) => NotBuilt.Note();
}
