/*
 * Builds progress bars, effects and masks under a given parent, and places each before handing it
 * back.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Widgets that show models and effects.</summary>
public static partial class UICreate
{
    public static ProgressBar createProgressBar(
        SceneObject? p, string? bgAtals, string? bgSpriteName, string? barAtals, string? barSpriteName, float x, float y, int w, int h)
    {
        var bar = Place(Take(p, static parent => new ProgressBar(parent)), x, y, w, h);
        bar.setBarAtlas(barAtals, barSpriteName);
        bar.setBarBgAtlas(bgAtals, bgSpriteName);
        return bar;
    }

    public static UIEffect createUIEffect(SceneObject? p, string? url, string? modelName, float x, float y)
    {
        var effect = Take(p, static parent => new UIEffect(parent));
        effect.setSacle(1, 1, 1);
        effect.setLocation(x, y);
        // With a null or empty url or name this only clears, so a caller can set callBack first
        // and load by a later setUrl, as AddEffects does.
        effect.setUrl(url, modelName);
        // The model hangs below content, so a caller's own angle must be set after this returns.
        effect.content!.LocalRotation = Quaternion.Identity;
        return effect;
    }

    /// <param name="t">0 for a plane, else a quad.</param>
    public static MaskObj createMask(SceneObject? p, float x, float y, int w, int h, int t)
    {
        // Constructed directly, not through Take, so each call makes a new mask.
        var mask = new MaskObj(p, t);
        mask.setLocation(x, y);
        mask.SetDimensions(w, h);
        return mask;
    }
}
