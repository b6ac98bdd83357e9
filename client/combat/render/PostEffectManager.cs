using Engine;

namespace Client;

public static class PostEffectManager
{
    [NotBuilt] public static void init() => NotBuilt.Note();

    /// <summary>The look of the main camera's whole picture, as a bundle of shaders brings it; null for none.</summary>
    [NotBuilt] internal static void SetCameraProfile(EngineObject? profile) => NotBuilt.Note();

    [NotBuilt] public static void changePPL(SceneObject? cameraGo, SceneObject? trigger, int layer) => NotBuilt.Note();

    [NotBuilt] public static void changePPV(bool isGlobal, float weight, float priority, float blendDistance) => NotBuilt.Note();

    [NotBuilt] public static void enablePPV(bool isEnable) => NotBuilt.Note();

    [NotBuilt] public static void changePPPF(EngineObject? profile) => NotBuilt.Note();

    [NotBuilt] public static void changePPPFData(LuaTable table) => NotBuilt.Note();

    [NotBuilt] public static void setPostRender(LuaTable table) => NotBuilt.Note();
}
