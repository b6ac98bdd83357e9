/*
 * Feeds one FollowPace a row of distances in order, as its answer depends on those before: 700
 * gives 100 at first, but 200 after 740.
 */
namespace Client.Tests;

/// <summary>Companions hurry only as long as they have to.</summary>
public class FollowPaceTests
{
    [Test]
    public void It_hurries_when_it_has_fallen_behind_until_it_is_near_again()
    {
        var pace = new FollowPace(270, 370);
        pace.Set(100, 200);
        // 740 is twice 370 and starts the hurry; 541 still keeps it, and 540, twice 270, ends it.
        var speeds = new[] { 300f, 700, 740, 700, 541, 540, 700 }.Select(pace.getSpeed);
        Assert.That(speeds, Is.EqualTo(new[] { 100, 100, 200, 200, 200, 100, 100 }));
        Assert.That((pace.getRunDis(true), pace.getRunDis(false)), Is.EqualTo((270, 370)));
    }
}
