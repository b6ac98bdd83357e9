using Engine;

namespace Client.Tests;

/// <summary>The way from the choice of heroes into the village, with the real server.</summary>
[Fresh]
public class VillageTests
{
    [Test]
    public void Play_leads_into_the_village()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        visitor.Fill("Anna");
        visitor.Click("Enter");
        visitor.See("A new hero");
        visitor.Fill("Anna");
        visitor.Click("Create");
        visitor.See("Your heroes");
        visitor.Click("Play");
        visitor.See("1  Anna");
        visitor.Frames(100);
        visitor.Picture("village");
        Assert.That(ThingUtil.instance.getRole()?.avatar, Is.Not.Null);
        Assert.That(visitor.Errors, Is.Empty);
    }
}
