using Engine;

namespace Client;

/// <summary>A bundle of shaders and what goes with them. It stays for the life of the program, because everything is drawn with it.</summary>
public sealed class ShaderLoadParam : BundleLoadParam
{
    public Shader? getShader(string str) => assetbundle?.Get<Shader>(str);

    public Material? getMaterial(string str) => assetbundle?.Get<Material>(str);

    public Texture? getTexture(string str) => assetbundle?.Get<Texture>(str);

    public EngineObject? getObject(string str) => assetbundle?.Get(str);

    public AnimatorController? getAnimatorController(string str) => assetbundle?.Get<AnimatorController>(str);

    /// <summary>Settings of the picture effects; of whatever kind those read.</summary>
    public EngineObject? getPostProfile(string str) => assetbundle?.Get(str);

    public override bool checkDispose(bool checkNoUse) => false;

    // What has been taken out of it is in use everywhere.
    protected override bool outlivesCache => true;
}
