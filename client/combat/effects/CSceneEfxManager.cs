/*
 * Gives the client one shared object for the effects of a map; its methods only call
 * NotBuilt.Note, so forceHide is the one thing that changes here.
 */
namespace Client;

public sealed class CSceneEfxManager
{
    public static readonly CSceneEfxManager g_instance = new();

    public bool forceHide;

    [NotBuilt] public void onUpdate() => NotBuilt.Note();

    [NotBuilt] public void AddSceneEffectList(List<SceneNewEffectData> list) => NotBuilt.Note();

    [NotBuilt] public void sceneEffectClear() => NotBuilt.Note();

    [NotBuilt] public void noticeSettingChange() => NotBuilt.Note();

    [NotBuilt] public void changeViewOff(string effect_id, float eff_radius, float viewOff_z) => NotBuilt.Note();
}
