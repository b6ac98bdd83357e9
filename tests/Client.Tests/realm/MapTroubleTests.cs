using Engine;

namespace Client.Tests;

/// <summary>A player whose map does not load.</summary>
[Fresh]
public class MapTroubleTests
{
    [TestCase(".mpt")]
    [TestCase(".ab")]
    public void Once_its_damaged_file_is_mended_the_next_try_works(string ending)
    {
        using var visitor = ChooseHero();
        // What was downloaded goes before the package.
        var file = new FileInfo($"{GlobalPath.PATH_ASSETBUNDLE}maps/s1001/s1001{ending}");
        file.Directory!.Create();
        File.WriteAllText(file.FullName, "damaged");
        visitor.Click("Play");
        visitor.See("The road is closed");
        // Whoever would rather leave and changes his mind still has the way on.
        visitor.Press(Key.Escape);
        visitor.See("Quit?");
        visitor.Frames(20);
        visitor.Press(Key.Escape);
        visitor.Errors.Clear();
        visitor.Click("Try again");
        visitor.Until(() => visitor.Errors.Count > 0);

        file.Delete();
        visitor.Click("Try again");
        visitor.Until(() => ThingUtil.instance.getRole()?.avatar != null);
        Assert.That(visitor.Find("The road is closed"), Is.Null);
    }

    [Test]
    public void He_goes_back_to_his_heroes()
    {
        using var visitor = ChooseHero();
        // A map that no table knows.
        LuaUtil.setValue(126, null);
        PlayerData.getInstance().data.scene_id = 9;
        MsgUtil.callFunc(EventsDefine.CONFIG_LOADED);
        visitor.See("The road is closed");
        visitor.Picture("map-trouble");
        visitor.Click("Try again");
        visitor.Frames(20);
        visitor.Click("Heroes");
        visitor.Until(() => visitor.Find("The road is closed") == null);
        visitor.See("Your heroes");
        visitor.Picture("map-trouble-heroes");
    }

    private static Visitor ChooseHero()
    {
        var visitor = new Visitor();
        visitor.See("Dawnhaven");
        visitor.Fill("Anna");
        visitor.Press(Key.Enter);
        visitor.See("A new hero");
        visitor.Click("Create");
        visitor.See("Your heroes");
        // Internal builds would show the errors on top of everything.
        GlobalVar.mustShowLog = false;
        return visitor;
    }
}
