using Engine;

namespace Client.Tests;

/// <summary>A player whose map does not load.</summary>
[Fresh]
public class MapTroubleTests
{
    [Test]
    public void He_tries_again_or_goes_back_to_his_heroes()
    {
        using var visitor = new Visitor();
        visitor.See("Dawnhaven");
        visitor.Fill("Anna");
        visitor.Press(Key.Enter);
        visitor.See("A new hero");
        visitor.Click("Create");
        visitor.See("Your heroes");

        // A map that no table knows. Internal builds would show the errors on top of everything.
        GlobalVar.mustShowLog = false;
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
}
