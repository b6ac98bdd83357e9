/*
 * Registers numbered script commands that pass straight to the single CSceneEfxManager, which
 * holds all the state.
 */
namespace Client;

/// <summary>Commands for the effects that a map brings.</summary>
internal sealed class MapEffectCommands : ScriptCommands
{
    public MapEffectCommands()
    {
        Do(172, static value => CSceneEfxManager.getInstance().changeViewOff(value["id"].Text, value["val"].Float, value["val_z"].Float));
        Do(173, static value => CSceneEfxManager.getInstance().forceHide = value.Bool);

        Ask(164, static () =>
        {
            // Rereads the settings and hides effects only if shielding or quality changed; the
            // answer is -1 either way.
            CSceneEfxManager.getInstance().noticeSettingChange();
            return -1;
        });
        Ask(165, static () => CSceneEfxManager.getInstance().forceHide);
    }
}
