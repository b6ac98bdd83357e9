/*
 * Sets a level through the script and reads it back from the engine, the shadow and the stored
 * setting, then lets the script's start find it again.
 */
using Engine;

namespace Client.Tests;

/// <summary>The three levels that a player may choose from.</summary>
[Fresh]
public class QualityTests
{
    [Test]
    public void A_level_changes_drawing_shadow_and_effects_and_counts_again_at_the_next_start()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        Assert.That((Quality.Level, ShadowMananger.instance.shadowState), Is.EqualTo((2, true)));
        Visitor.Run("require('quality').set(0)");
        Assert.That((Quality.Level, ShadowMananger.instance.shadowState), Is.EqualTo((0, false)));
        Assert.That(PlayerData.getInstance().getSettingValue(SettingDefine.QUALITY_NUM), Is.EqualTo(33));

        // What the next start finds.
        Quality.Level = 2;
        Visitor.Run("require('quality').start()");
        Assert.That((Quality.Level, Preferences.GetInt(SettingDefine.SHADOW_STATUS)), Is.EqualTo((0, 0)));
        Assert.That(visitor.Errors, Is.Empty);
    }
}
