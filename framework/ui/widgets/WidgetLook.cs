using System.Numerics;
using Engine;

namespace Client;

/// <summary>Materials for pictures that don't look as usual: the hue that the web interface may ask for, and round corners.</summary>
internal static class WidgetLook
{
    /// <summary>The name by which scripts ask for the usual look.</summary>
    public const string UsualShader = "Unlit/Transparent Colored";

    private static Material? _shared;

    /// <summary>What all sprites are drawn with; null for the usual look.</summary>
    public static Material? Shared
    {
        get
        {
            if (PhpDefineData.Current.no_func_open_tips != 1)
                return null;
            _shared ??= new Material("Ui");
            Tone(_shared);
            return _shared;
        }
    }

    /// <summary>A material of its own for one texture, or null when nothing is special.</summary>
    public static Material? For(Texture texture, Shader? shader, Vector4? radius, Vector4 center)
    {
        var toned = PhpDefineData.Current.no_func_open_tips == 1;
        if (!toned && radius == null && shader == null)
            return null;
        var material = new Material(shader ?? Shader.Find("Ui")) { MainTexture = texture };
        if (toned)
            Tone(material);
        if (radius is { } round)
        {
            material.Set("_showRadius", round);
            material.Set("_showCenter", center);
        }
        return material;
    }

    private static void Tone(Material material)
    {
        var wanted = PhpDefineData.Current;
        material.Set("_Hue", wanted.hue);
        material.Set("_Saturation", wanted.saturation);
        material.Set("_Bright", wanted.bright);
    }
}
