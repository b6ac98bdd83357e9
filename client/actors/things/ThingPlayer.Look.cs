using Engine;

namespace Client;

/// <summary>What shows around the body: name and health, the shadow, the flash of a hit, numbers that float up.</summary>
public partial class ThingPlayer
{
    private SceneObject? headContainer;
    private AtlasImage? shadowSp;

    public double flashEndTime = -1;

    /// <summary>The scripts end the flash themselves.</summary>
    public bool isLuaFlash;
    public ShaderMemory shaderDic = [];

    /// <summary>Nobody shines up when he is hit.</summary>
    internal static bool HidesHits { get; set; }

    // ---- name and health

    /// <summary>Turns name and health to the camera.</summary>
    public virtual void faceToCam()
    {
        if (_data is not ({ isShowName: true } or { isShowHpBar: true }) || playerLuaTable == null)
            return;
        if (Head is { } head && WorldView.Camera is { } camera && camera.Exists())
            head.Rotation = camera.Object.Rotation;
    }

    /// <summary>What carries name and health; the scripts make it.</summary>
    internal SceneObject? Head => headContainer.Exists() ? headContainer : headContainer = playerLuaTable?.Get<SceneObject>("headContainer");

    public void refreshName() => callLuaFun("showName");

    public void refreshLeagueName() => callLuaFun("showLeagueName");

    public void hideName() => callLuaFun("hideName");

    /// <summary>Shows name and health, also without a body.</summary>
    public void doLoadComplete() => callLuaFun("loadBodyComplete");

    // ---- shadow

    [Unscripted]
    public void showShadow()
    {
        if (_data is not { showShadow: true })
        {
            shadowSp?.setEnable(false);
            return;
        }
        if (shadowSp == null)
        {
            shadowSp = UICreate.createUIAtlasImage(root, "iconantlas2", "shadow", 0, 0, 2, 2);
            var flat = Rotation.FromEuler(90, 0, 0);
            shadowSp.setRot(flat.X, flat.Y, flat.Z, flat.W);
            shadowSp.setSacle(MainWinDefine.SCENE_UI_SCALE, MainWinDefine.SCENE_UI_SCALE, MainWinDefine.SCENE_UI_SCALE);
            shadowSp.setDepth(-2);
        }
        shadowSp.setEnable(true);
        shadowSp.SetDimensions(MainWinDefine.DEFAULT_SHADOW_SIZE, MainWinDefine.DEFAULT_SHADOW_SIZE);
    }

    private protected AtlasImage? Shadow => shadowSp;

    // ---- the flash of a hit

    [Unscripted]
    public virtual void doFlash(Color color, float fw, float t)
    {
        if (HidesHits || !avatar.Exists() || ShaderMananger.getInstance().getShader("Custom_shouji") is not { } shader)
            return;
        EffectUitl.setShader(avatar, shaderDic, shader, 1, ShowFlash, false, null);
        flashEndTime = Clock.Real + t;

        void ShowFlash(Material material)
        {
            material.Set("_Color", Color.White);
            material.Set("_RimColor", color);
            material.Set("_RimWidth", fw);
        }
    }

    public void resetFlashShader()
    {
        if (isLuaFlash)
        {
            callLuaFun("resetFlashShader");
            return;
        }
        flashEndTime = -1;
        if (avatar.Exists())
            EffectUitl.setShader(avatar, shaderDic, null, 1, HideFlash, true, null);

        static void HideFlash(Material material)
        {
            material.Set("_Color", Color.White);
            material.Set("_RimColor", Color.White);
        }
    }

    // ---- numbers

    /// <summary>A number that floats up from the thing.</summary>
    [Unscripted]
    public void addFightText(int type, double num, int attSource, ThingPlayer? attacker)
    {
        if (_data != null && attacker?.data != null)
            TextTweenDelay.getInstance().addTextTween(_data.roleId, attacker.data.roleId, currentShowPoint, attacker.currentShowPoint, type, num, attSource);
    }
}
