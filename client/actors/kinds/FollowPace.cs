namespace Client;

/// <summary>How fast and how near a companion follows: it hurries when it has fallen behind, until it is near again.</summary>
/// <param name="rang1">How near it comes, in map units.</param>
/// <param name="rang2">From where on it follows.</param>
public sealed class FollowPace(int rang1, int rang2)
{
    private const int BeforeData = 600;

    private int curSpeed = BeforeData;

    public int norSpeed { get; private set; }

    public int accSpeed { get; private set; }

    /// <summary>In map units a second.</summary>
    public void Set(int normal, int hurried) => (norSpeed, accSpeed, curSpeed) = (normal, hurried, normal);

    /// <summary>The speed at a distance from whom it follows.</summary>
    public int getSpeed(float dis)
    {
        if (curSpeed == accSpeed && dis <= rang1 * 2)
            curSpeed = norSpeed;
        else if (curSpeed == norSpeed && dis >= rang2 * 2)
            curSpeed = accSpeed;
        return curSpeed;
    }

    /// <summary>The distance at which it stops, or begins to go.</summary>
    public int getRunDis(bool isRunning) => isRunning ? rang1 : rang2;
}
