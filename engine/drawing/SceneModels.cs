namespace Engine;

/// <summary>
/// Stands on the root "model" of a map's scene and names the textures that come later, in a bundle of their own. Place i of each
/// list belongs to one renderer; its texts hold one piece for each texture, with "|" between them.
/// </summary>
public sealed class SceneModels : Component
{
    public Renderer?[]? mListRenderer { get; set; }

    /// <summary>Places among the renderer's materials.</summary>
    public string[]? mListMaterialIndex { get; set; }

    /// <summary>Properties of those materials, such as "_MainTex".</summary>
    public string[]? mListProperty { get; set; }

    /// <summary>Names in the bundle of textures.</summary>
    public string[]? mListTextureName { get; set; }
}
