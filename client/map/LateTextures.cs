/*
 * Loads a bundle of textures and sets them on the materials of a map's renderers, spread over
 * several timer calls. Load starts the download, whose success registers the timed Bind; that
 * walks the renderer list from _next until the list ends, then removes its own timer and drops the
 * models. Release stops this at any point. The lists in SceneModels run in parallel: one index
 * means the same renderer in all of them.
 */
using System.Diagnostics;
using System.Globalization;
using Engine;

namespace Client;

/// <summary>
/// The textures of a map that come after it has opened, in a bundle of their own, and go onto its models a few at a time. When they
/// don't come, the map stays as it is.
/// </summary>
internal sealed class LateTextures(string owner)
{
    private const int Priority = 50;
    private const double MostSeconds = 0.005;

    private readonly LoadedFile _bundle = new(owner);
    private SceneModels? _models;
    /// <summary>
    /// The first renderer not handled yet, kept between timer calls so that each goes on where the
    /// last one stopped.
    /// </summary>
    private int _next;

    public void Load(SceneModels models, string url, float keepSeconds, float pauseSeconds)
    {
        _models = models;
        _next = 0;
        // Needs nothing from the bundle, so the lightmaps are right even if the load fails.
        ChangeLodGroupLightmap(models.Object);
        LoadManager.getInstance().clearError(url);
        _bundle.Load(
            LoadFileType.ZEMI3D, url, () => FrameTimerManager.getInstance().add("MapTexture", pauseSeconds, Bind, -1),
            () => Log.Error($"Load 3d Scene Texture error {_bundle.ErrorAt}"), Priority, keepSeconds);
    }

    public void Release()
    {
        FrameTimerManager.getInstance().removeCallback(Bind);
        _bundle.Release();
        _models = null;
    }

    private void Bind(float deltaTime)
    {
        // If the models are gone the list is empty, so the loop is skipped and the timer ends
        // below.
        var renderers = _models.Exists() ? _models.mListRenderer ?? [] : [];
        var start = Stopwatch.GetTimestamp();
        while (_next < renderers.Length)
        {
            Bind(renderers[_next], _next);
            _next++;
            // Checked after the work, so each call handles at least one renderer, however slow,
            // and the list is sure to end.
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > MostSeconds)
                return;
        }
        FrameTimerManager.getInstance().removeCallback(Bind);
        _models?.Destroy();
        _models = null;
    }

    private void Bind(Renderer? renderer, int place)
    {
        if (!renderer.Exists() || _bundle.Resource is not BekLoadParam textures)
            return;
        // Entries are split at "|" and matched by position: slots "0|2" with names "a|b" put a
        // into material 0 and b into material 2. A missing or unreadable slot counts as 0; an
        // empty name or property skips that texture.
        var slots = Pieces(_models!.mListMaterialIndex, place);
        var properties = Pieces(_models.mListProperty, place);
        var names = Pieces(_models.mListTextureName, place);
        for (var i = 0; i < names.Length; i++)
        {
            var slot = int.TryParse(slots.ElementAtOrDefault(i), CultureInfo.InvariantCulture, out var number) ? number : 0;
            if (names[i].Length > 0 && textures.getObject(names[i]) is Texture texture && properties.ElementAtOrDefault(i) is { Length: > 0 } property)
                renderer.SharedMaterials.ElementAtOrDefault(slot)?.Set(property, texture);
        }
    }

    private static string[] Pieces(string[]? list, int place) => list?.ElementAtOrDefault(place)?.Split('|') ?? [];

    /// <summary>Lightmaps are baked for the finest level only; the coarser ones, which lie in the same place, take them over.</summary>
    private static void ChangeLodGroupLightmap(SceneObject model)
    {
        foreach (var levels in model.GetAll<LodGroup>(inactive: true).Select(static group => group.Levels))
        {
            // The first renderer of the first level is the source for the whole group; without it
            // the group is left alone.
            if (levels.FirstOrDefault()?.FirstOrDefault() is not { } finest)
                continue;
            foreach (var renderer in levels.Skip(1).SelectMany(static level => level).OfType<Renderer>().Where(static renderer => renderer.Object.Name.EndsWith("_lod", StringComparison.Ordinal)))
            {
                renderer.Lightmap = finest.Lightmap;
                renderer.LightmapPlace = finest.LightmapPlace;
                renderer.ProbeUse = finest.ProbeUse;
                renderer.ProbeVolume = finest.ProbeVolume;
            }
        }
    }
}
