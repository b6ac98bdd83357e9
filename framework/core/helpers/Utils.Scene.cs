using System.Numerics;
using Engine;

namespace Client;

/// <summary>Tests of points, and small changes to scene objects.</summary>
public static partial class Utils
{
    private const float NoGround = -9999999;

    // A widget's place in the world is exact to a tenth of its own units: the root of the interface is small and far out.
    private const float EdgeSlack = 0.25f;

    private static Material? lastSkyBoxMat;
    private static SceneObject? objSce;
    private static SceneObject? objTexiao;

    public static bool hasPartBloom => true;

    // ---- tests

    public static bool RectIntersectPoint(float rx, float ry, float rw, float rh, float tx, float ty) => rx <= tx && tx <= rx + rw && ry <= ty && ty <= ry + rh;

    /// <summary>Whether a rectangle at an object lies wholly in what a panel shows.</summary>
    public static bool inPanelRect(UiPanel? panel, SceneObject? go, int w, int h, int xOffset, int yOffset)
    {
        if (!panel.Exists() || !go.Exists())
            return false;
        var middle = panel.Object.ToLocal(go.Position) + new Vector3(xOffset, yOffset, 0);
        var shown = panel.FinalRegion;
        return middle.X - (w / 2f) >= shown.X - EdgeSlack && middle.X + (w / 2f) <= shown.Right + EdgeSlack
            && middle.Y - (h / 2f) >= shown.Y - EdgeSlack && middle.Y + (h / 2f) <= shown.Top + EdgeSlack;
    }

    /// <summary>Whether a point of the world lies in front of, in or behind the object's click area.</summary>
    public static bool inBox(SceneObject? go, float x, float y, float z, bool isCheckChildBox)
    {
        var box = !go.Exists() ? null : isCheckChildBox ? go.GetAll<BoxCollider>().FirstOrDefault() : go.Get<BoxCollider>();
        return box != null && inBox2(box.Object, x, y, z, box.Center.X, box.Center.Y, box.Size.X, box.Size.Y);
    }

    public static bool inBox2(SceneObject? go, float x, float y, float z, float centerX, float centerY, float sizeX, float sizeY)
    {
        if (!go.Exists())
            return false;
        var point = go.ToLocal(new Vector3(x, y, z));
        return MathF.Abs(point.X - centerX) <= sizeX / 2 && MathF.Abs(point.Y - centerY) <= sizeY / 2;
    }

    /// <summary>Makes an object's click area as large as the widgets below it.</summary>
    public static void CalcBoxCollider(SceneObject? go)
    {
        if (!go.Exists() || go.Get<BoxCollider>() is not { } box)
            return;
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var widget in go.GetAll<UiWidget>(inactive: true))
        {
            foreach (var corner in widget.WorldCorners)
            {
                var point = go.ToLocal(corner);
                (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
            }
        }
        if (min.X <= max.X)
            (box.Center, box.Size) = ((min + max) / 2, (max - min) with { Z = 0 });
    }

    /// <summary>The corners of what a camera sees at a distance: upper left, upper right, lower left, lower right.</summary>
    [Unscripted]
    public static void CalcCameraCornersByDistance(Camera camera, float distance, ref Vector3[] corners) => camera.Corners(distance).CopyTo(corners, 0);

    // ---- looking around

    public static string? GetGameObjectPath(SceneObject? go) => go.Exists() ? $"{GetGameObjectPath(go.Parent)}/{go.Name}" : null;

    public static SceneObject? GetTarnsformByName(SceneObject? pTransform, string pName)
    {
        if (!pTransform.Exists())
            return null;
        return pTransform.Find(pName) ?? (pTransform.Name == pName ? pTransform : pTransform.Descendants().FirstOrDefault(thing => thing.Name == pName));
    }

    /// <summary>One component of a kind from each object, from the top down.</summary>
    [Unscripted]
    public static List<T> GetComponentsInChildren<T>(SceneObject parent) where T : class =>
        [.. new[] { parent }.Concat(parent.Descendants()).Select(static thing => thing.Get<T>()).OfType<T>()];

    public static bool IsHasTheAnim(SceneObject? go, string pName) => go.Exists() && go.Get<ClipPlayer>()?.Find(pName) != null;

    public static void DestroyComponent(SceneObject? go, Type type)
    {
        if (go.Exists())
            go.Get(type)?.Destroy();
    }

    // ---- layers

    public static void ChangeLayer(SceneObject? pGo, string pLayer)
    {
        if (!pGo.Exists())
            return;
        if (LayerDefine.Find(pLayer) is not { } layer)
        {
            Log.Error($"There is no layer \"{pLayer}\".");
            return;
        }
        pGo.Layer = layer;
        foreach (var thing in pGo.Descendants())
            thing.Layer = layer;
    }

    /// <summary>Moves what is drawn to a layer: the object itself, all below it, or only its direct children.</summary>
    public static void ChangeRendererLayer(SceneObject? p_temp_go, int p_temp_level, bool inSelf, bool inChildrens, bool includeInactive)
    {
        if (!p_temp_go.Exists())
            return;
        if (inSelf && p_temp_go.Get<Renderer>() != null)
            p_temp_go.Layer = p_temp_level;
        var drawn = inChildrens
            ? p_temp_go.GetAll<Renderer>(includeInactive).Select(static renderer => renderer.Object)
            : p_temp_go.Children.Where(static child => child.Get<Renderer>() != null);
        foreach (var thing in drawn)
            thing.Layer = p_temp_level;
    }

    // ---- places, for scripts that have three numbers and no vector

    public static void SetPosition(SceneObject? tf, float x, float y, float z)
    {
        if (tf.Exists())
            tf.Position = new Vector3(x, y, z);
    }

    public static void SetLocalPosition(SceneObject? tf, float x, float y, float z)
    {
        if (tf.Exists())
            tf.LocalPosition = new Vector3(x, y, z);
    }

    public static void SetEulerAngles(SceneObject? tf, float x, float y, float z)
    {
        if (tf.Exists())
            tf.Euler = new Vector3(x, y, z);
    }

    public static void SetLocalEulerAngles(SceneObject? tf, float x, float y, float z)
    {
        if (tf.Exists())
            tf.LocalEuler = new Vector3(x, y, z);
    }

    public static void SetLocalScale(SceneObject? tf, float x, float y, float z)
    {
        if (tf.Exists())
            tf.LocalScale = new Vector3(x, y, z);
    }

    public static void SetParent(SceneObject? tf, SceneObject? parent)
    {
        if (tf.Exists())
            tf.SetParent(parent.Exists() ? parent : null);
    }

    /// <param name="type">1 place, 2 angles, 3 scale.</param>
    /// <param name="index">1 x, 2 y, 3 z.</param>
    public static float GetTransformLocalValue(SceneObject? tf, int type, int index) => !tf.Exists() ? 0 : Part(index, type switch
    {
        1 => tf.LocalPosition,
        2 => tf.LocalEuler,
        3 => tf.LocalScale,
        _ => Vector3.Zero,
    });

    /// <summary>The same in the world, but for the scale.</summary>
    public static float GetTransformValue(SceneObject? tf, int type, int index) => !tf.Exists() ? 0 : Part(index, type switch
    {
        1 => tf.Position,
        2 => tf.Euler,
        3 => tf.LocalScale,
        _ => Vector3.Zero,
    });

    private static float Part(int index, Vector3 value) => index is >= 1 and <= 3 ? value[index - 1] : 0;

    // ---- taking away

    public static void Destory(EngineObject? obj)
    {
        try
        {
            obj?.DestroyNow();
        }
        catch (Exception problem)
        {
            Log.Error($"Util.Destory error:{obj?.Name} , {problem.Message}");
        }
    }

    [Unscripted]
    public static void DestoryScene(string? sceneName)
    {
        if (sceneName == null || Scenes.Find(sceneName) is not { } scene)
            return;
        // It stays until the end of the frame. Whoever comes into sight on the next map before that must not stand on its hills.
        foreach (var collider in scene.Roots.SelectMany(static root => root.GetAll<Collider>()))
            collider.Enabled = false;
        Scenes.Unload(scene);
    }

    /// <summary>Lets go of the map's lightmaps. Their textures belong to its bundle, which shows the same map again when the player soon returns.</summary>
    [Unscripted]
    public static void DestoryAllLightmapData()
    {
        if (Session.RoleId != 0)
            SceneLook.Lightmaps = [];
    }

    public static void DontDestroyChildOnLoad(SceneObject? child)
    {
        if (child.Exists())
            Scenes.KeepAcrossLoads(child);
    }

    public static void ClearParticleAndTrail(SceneObject? go)
    {
        if (!go.Exists())
            return;
        go.GetAll<ParticleSystem>(inactive: true).ForEach(static particles => particles.Clear());
        go.GetAll<Trail>(inactive: true).ForEach(static trail => trail.Clear());
    }

    // ---- the look of the scene

    public static void FogEnable(bool isEnable) => SceneLook.Fog = isEnable;

    public static bool IsFogEnable() => SceneLook.Fog;

    /// <summary>The sky before it is kept for <see cref="RevertSkyBox"/>.</summary>
    public static void SetSkyBox(Material? mat)
    {
        if (SceneLook.Sky.Exists())
            lastSkyBoxMat = SceneLook.Sky;
        SceneLook.Sky = mat;
    }

    public static void RevertSkyBox()
    {
        if (lastSkyBoxMat.Exists())
            (SceneLook.Sky, lastSkyBoxMat) = (lastSkyBoxMat, null);
    }

    public static Material? GetLastSkyBox() => lastSkyBoxMat;

    public static void SceObjEnable(bool isEnable) => Show("objsce_container", ref objSce, isEnable);

    public static void SceTexiaoEnable(bool isEnable) => Show("texiao", ref objTexiao, isEnable);

    /// <summary>A hidden container can't be found by name, so we remember it.</summary>
    private static void Show(string name, ref SceneObject? hidden, bool shows)
    {
        var container = Scenes.FindObject(name) ?? hidden;
        if (!container.Exists())
            return;
        container.Active = shows;
        hidden = shows ? null : container;
    }
}
