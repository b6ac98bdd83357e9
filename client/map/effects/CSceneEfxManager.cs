namespace Client;

/// <summary>
/// Brings a map's smoke, fireflies and the like into the scene and takes them out again, as view and quality demand. It looks at one
/// of them in each fixed step, so that many cost no more than few.
/// </summary>
public sealed class CSceneEfxManager
{
    private const int HighQuality = 66;
    private const int MediumQuality = 33;

    private static readonly CSceneEfxManager g_instance = new();

    private readonly List<SceneNewEffectData> sceneEffectList = [];
    private int m_tickCheck;
    private int quality_num;
    private int occ_typeLevel = 2;
    private bool isShieldSceneEffect;
    private bool isForceHide;

    public static CSceneEfxManager getInstance() => g_instance;

    public void AddSceneEffectList(List<SceneNewEffectData> list) => sceneEffectList.AddRange(list);

    public void AddSceneEffect(SceneNewEffectData seData) => sceneEffectList.Add(seData);

    public void RemoveSceneEffect(string effect_id)
    {
        if (Find(effect_id) is not { } effect)
            return;
        effect.dispose();
        sceneEffectList.Remove(effect);
    }

    public void sceneEffectClear()
    {
        Hide(0);
        sceneEffectList.Clear();
    }

    /// <summary>For one that shows too late or too early; from its next look on.</summary>
    public void changeViewOff(string effect_id, float eff_radius, float viewOff_z)
    {
        if (Find(effect_id) is not { } effect)
            return;
        effect.eff_radius = eff_radius;
        effect.viewOff_z = viewOff_z;
    }

    private SceneNewEffectData? Find(string id) => sceneEffectList.Find(effect => effect.effect_id == id);

    public void onUpdate()
    {
        if (isForceHide || isShieldSceneEffect || sceneEffectList.Count == 0)
            return;
        if (m_tickCheck >= sceneEffectList.Count)
            m_tickCheck = 0;
        var effect = sceneEffectList[m_tickCheck++];
        if (effect.occ_type <= occ_typeLevel)
            effect.updateInView();
    }

    /// <summary>The player has changed his settings.</summary>
    public void noticeSettingChange()
    {
        var isShielded = PlayerSettings.Get(SettingDefine.SHIELD_SCENE_EFFECT) == 1;
        var quality = PlayerSettings.Get(SettingDefine.QUALITY_NUM);
        if (isShielded == isShieldSceneEffect && quality == quality_num)
            return;
        isShieldSceneEffect = isShielded;
        quality_num = quality;
        occ_typeLevel = quality > HighQuality ? 2 : quality > MediumQuality ? 1 : 0;
        Hide(isShielded ? 0 : occ_typeLevel + 1);
    }

    /// <summary>The scripts want none of them.</summary>
    public bool forceHide
    {
        get => isForceHide;
        set
        {
            isForceHide = value;
            if (value)
                Hide(0);
        }
    }

    private void Hide(int lowestType)
    {
        foreach (var effect in sceneEffectList)
        {
            if (effect.occ_type >= lowestType)
                effect.dispose();
        }
    }
}
