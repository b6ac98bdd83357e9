using System.Numerics;
using Engine;

namespace Client;

public delegate void ShaderCallback(Material material);

/// <summary>The shaders that materials had before others took their place, by the materials' ids.</summary>
[Scripted]
public sealed class ShaderMemory : Dictionary<int, Shader?>;

/// <summary>Changes whole trees of scene objects at once: layers, shaders, colours, drawing order, speed.</summary>
[Scripted]
public static class EffectUitl
{
    /// <summary>Moves an object and all that is drawn below it to a layer, without the light of the map.</summary>
    public static void transLayer(SceneObject go, int layer)
    {
        go.Layer = layer;
        foreach (var renderer in go.GetAll<Renderer>(inactive: true))
        {
            renderer.Object.Layer = layer;
            if (renderer.Materials.FirstOrDefault() is not { } material)
                continue;
            material.Set("_DLSky", -1);
            material.Set("_EdgeLightX", 0);
        }
    }

    /// <summary>Gives nested panels successive depths; panels side by side share one.</summary>
    public static void resetPanelDepth(SceneObject t, int depth, int offset, int count)
    {
        if (t.Get<UiPanel>() is { } panel)
        {
            panel.Depth = panel.StartingQueue = depth + (offset * count);
            count++;
        }
        foreach (var child in t.Children)
            resetPanelDepth(child, depth, offset, count);
    }

    // ---- shaders

    /// <summary>
    /// Gives a tree another shader and remembers in <paramref name="shaderDic"/> which one each material had; without a shader, the
    /// remembered ones come back. Particles get a shader of their own, or hide.
    /// </summary>
    /// <param name="start">Not used.</param>
    public static void setShader(
        SceneObject? t, ShaderMemory shaderDic, Shader? shader, int start, ShaderCallback? callBack, bool showPar, Shader? parShader)
    {
        if (!t.Exists() || t.Get<NeverChangeShader>() != null)
            return;
        var isParticles = t.Get<ParticleSystem>() != null;
        if (isParticles && parShader == null)
            t.Active = showPar;
        var materials = MaterialsOf(t);
        for (var i = 0; i < materials.Count; i++)
        {
            if (materials[i] is { } material && Swap(material, isParticles ? parShader : shader, shaderDic) && !isParticles)
                callBack?.Invoke(material);
        }
        foreach (var child in t.Children)
            setShader(child, shaderDic, shader, start, callBack, showPar, parShader);
    }

    private static IReadOnlyList<Material?> MaterialsOf(SceneObject thing) => thing.Get<Renderer>()?.Materials ?? [];

    private static bool Swap(Material material, Shader? shader, ShaderMemory before)
    {
        if (shader == null)
        {
            if (!before.TryGetValue(material.Id, out shader))
                return false;
        }
        else if (material.Shader != shader)
        {
            before[material.Id] = material.Shader;
        }
        material.Shader = shader;
        return true;
    }

    public static void setShaderParam(SceneObject t, ShaderCallback callBack)
    {
        var materials = t.Get<ParticleSystem>() == null ? MaterialsOf(t) : [];
        for (var i = 0; i < materials.Count; i++)
        {
            if (materials[i] is { } material)
                callBack(material);
        }
        foreach (var child in t.Children)
            setShaderParam(child, callBack);
    }

    public static Shader? getShader(string str) => ShaderMananger.getInstance().getShader(str);

    public static Material? getMaterial(string str) => ShaderMananger.getInstance().getMaterial(str);

    public static Texture? getTexture(string str) => ShaderMananger.getInstance().getTexture(str);

    // ---- colours and drawing order

    /// <summary>Colours everything below an object. Particles can't be seen through, so they hide when it fades.</summary>
    public static void setColor(SceneObject t, Color color, bool isAlpha)
    {
        foreach (var thing in t.Descendants().ToArray())
        {
            if (thing.Get<ParticleSystem>() != null)
                thing.Active = !isAlpha;
            else if (thing.Get<Renderer>()?.Materials.FirstOrDefault() is { } material)
                material.MainColor = color;
        }
    }

    public static void resetAddDepth(SceneObject t, int addDepth)
    {
        foreach (var thing in t.Descendants())
        {
            if (thing.Get<Renderer>()?.Materials.FirstOrDefault() is { } material)
                material.RenderQueue += addDepth;
        }
    }

    public static void setRenderQueue(SceneObject? p_temp_go, int renderQueue, bool includeInactive)
    {
        if (!p_temp_go.Exists())
            return;
        foreach (var renderer in p_temp_go.GetAll<Renderer>(includeInactive))
        {
            foreach (var material in renderer.Materials)
            {
                if (material != null)
                    material.RenderQueue = renderQueue;
            }
        }
    }

    // ---- particles and speed

    /// <summary>Those on the object itself, not those below.</summary>
    public static void setParticleState(SceneObject go, bool val)
    {
        if (go.Get<ParticleSystem>() != null)
            go.Active = val;
    }

    /// <summary>In windows particles take the scale of all that lies above them; in the world only their own.</summary>
    public static void setParticleScaleMode(SceneObject go, bool isUI)
    {
        foreach (var particles in go.GetAll<ParticleSystem>())
        {
            particles.Scaling = isUI ? ParticleScaling.Hierarchy : ParticleScaling.Local;
            if (isUI)
                particles.Object.LocalScale = Vector3.One;
        }
    }

    /// <summary>0 stops everything where it is.</summary>
    public static void updateSpeed(SceneObject go, float defaultSpeed)
    {
        foreach (var animator in go.GetAll<Animator>(inactive: true))
            animator.Speed = defaultSpeed;
        foreach (var clips in go.GetAll<ClipPlayer>(inactive: true))
            clips.Clips.ForEach(clip => clip.Speed = defaultSpeed);
        foreach (var particles in go.GetAll<ParticleSystem>(inactive: true))
        {
            if (defaultSpeed <= 0)
            {
                particles.Pause();
                continue;
            }
            if (particles.IsPaused)
                particles.Play();
            particles.SimulationSpeed = defaultSpeed;
        }
    }
}
