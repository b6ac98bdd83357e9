using Engine;

namespace Client;

/// <summary>What a map brings with it: music, people, exits, jumps, effects, walls and the marks of safe areas.</summary>
public sealed partial class ThingUtil
{
    [NotBuilt] public void initSceneConfigObject() => NotBuilt.Note();

    /// <summary>Marks where the player has tapped; there is one mark, which begins anew.</summary>
    [Unscripted]
    public void showMouseClickEffect(float px, float py, float pz)
    {
        if (getRole()?.ac.isDoingAction(AnConst.STATE_CHANGE_MAP) == true)
            return;
        var marker = getThingById(MouseClickData.MOUSE_EFFECT_ID);
        if (marker == null)
        {
            marker = addMouseEffect(new MouseClickData { roleId = MouseClickData.MOUSE_EFFECT_ID, kind = AnKind.MOUSE_EFFECT, mustShow = true, canBeClick = false });
        }
        else
        {
            SetActive(marker, false);
            SetActive(marker, true);
        }
        marker.setPosPoint(px, py, pz, true);
    }
}
