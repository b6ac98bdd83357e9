/*
 * Reads and changes the materials of scene objects: their properties, their shaders and the edges
 * at which interface panels cut them off. Most methods collect materials through MaterialsOf or
 * Chosen and pass them to ForEach, which applies one change to each. The clipping methods work out
 * an area as least x, least y, greatest x and greatest y, and hand it to Clip, which may swap the
 * shader before it sets the edges. The table of clipping shaders is shared static state, so a
 * change through setClipShader holds for later calls of Clip.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Materials of models, chosen by the name of their shader, and the clipping of models and effects that stand in a window.
/// Always the materials of these renderers alone.
/// </summary>
public static partial class Utils
{
    private const string Monster = "Mav/MonsterShader";
    private const string MonsterHidden = "Mav/MonsterShaderOcc";

    /// <summary>
    /// ChangeShadowShader appends "_Shadow" to these names. The resulting names are not in the
    /// list, so a material that wears one is passed over.
    /// </summary>
    private static readonly string[] WithShadow = [Monster, "Mav/MonsterShader_UVMask", "Mav/MonsterShaderTransBOSS", "Mav/PlayerShader"];

    /// <summary>Shaders that can't clip, and those that can in their place.</summary>
    private static readonly Dictionary<string, string> clipShaderDic = new()
    {
        ["Particles/Additive"] = "Particles/Additive_Clip",
        ["Particles/Alpha Blended"] = "Particles/Alpha Blended_Clip",
        ["Particles/Blend"] = "Particles/Blend_Clip",
        ["Mobile/Particles/Additive"] = "Particles/Additive_Clip",
        ["Mobile/Particles/Alpha Blended"] = "Particles/Alpha Blended_Clip",
        ["Mobile/Particles/Blend"] = "Particles/Blend_Clip",
    };

    public static bool canSetModelRender => true;

    // ---- properties

    private static IEnumerable<Material> MaterialsOf(SceneObject? go) =>
        !go.Exists() ? [] : go.GetAll<Renderer>(inactive: true).SelectMany(static renderer => renderer.Materials).OfType<Material>();

    /// <summary>
    /// Takes either skinned or mesh renderers, so renderers of other kinds, such as those of
    /// particles, are left out. A null shader name lets every material of the chosen kind through;
    /// otherwise the name must match exactly, and a material without a shader drops out.
    /// </summary>
    private static IEnumerable<Material> MaterialsOf(SceneObject? go, string? shaderName, bool isSkinned) => !go.Exists() ? [] : go.GetAll<Renderer>(inactive: true)
        .Where(renderer => isSkinned ? renderer is SkinnedRenderer : renderer is MeshRenderer)
        .SelectMany(static renderer => renderer.Materials)
        .OfType<Material>()
        .Where(material => shaderName == null || material.Shader?.Name == shaderName);

    private static void ForEach(IEnumerable<Material> materials, Action<Material> change)
    {
        // The array settles the choice before the first change. The queries run lazily and filter
        // by shader name, which the change may replace.
        foreach (var material in materials.ToArray())
            change(material);
    }

    public static void setMaterialColor(SceneObject? go, string shaderName, string propertyName, Color pColorValue, bool isSkinned) =>
        ForEach(MaterialsOf(go, shaderName, isSkinned), material => material.Set(propertyName, pColorValue));

    /// <summary>
    /// Only the first matching material is asked; white stands for no match.
    /// </summary>
    public static Color getMaterialColor(SceneObject? go, string shaderName, string propertyName, bool isSkinned) =>
        MaterialsOf(go, shaderName, isSkinned).FirstOrDefault()?.GetColor(propertyName) ?? Color.White;

    public static void setMaterialFloat(SceneObject? go, string shaderName, string propertyName, float value, bool isSkinned) =>
        ForEach(MaterialsOf(go, shaderName, isSkinned), material => material.Set(propertyName, value));

    /// <summary>
    /// Only the first match counts, and 1 stands for none.
    /// </summary>
    public static float getMaterialFloat(SceneObject? go, string shaderName, string propertyName, bool isSkinned) =>
        MaterialsOf(go, shaderName, isSkinned).FirstOrDefault()?.GetFloat(propertyName) ?? 1;

    /// <summary>
    /// With any shader allowed, many materials may lack the property, so those are filtered out
    /// first.
    /// </summary>
    public static void setMaterialFloatAll(SceneObject? go, string propertyName, float value, bool isSkinned) =>
        ForEach(MaterialsOf(go, null, isSkinned).Where(material => material.Has(propertyName)), material => material.Set(propertyName, value));

    public static void setMaterialTexture(SceneObject? go, string shaderName, string propertyName, Texture? textVal, bool isSkinned) =>
        ForEach(MaterialsOf(go, shaderName, isSkinned), material => material.Set(propertyName, textVal));

    [Unscripted]
    public static void setMaterialTexture(SceneObject? go, string shaderName, string[] propertys, Texture?[] texts, bool isSkinned)
    {
        // Names and textures pair up by index, so texts must be at least as long as propertys.
        for (var i = 0; i < propertys.Length; i++)
            setMaterialTexture(go, shaderName, propertys[i], texts[i], isSkinned);
    }

    public static void setMaterialTextureTable(SceneObject? go, string shaderName, LuaTable propertyTable, LuaTable textTable, bool isSkinned)
    {
        // Script tables count from 1. An entry that is no texture becomes null and is set as such.
        for (var i = 1; i <= propertyTable.Length; i++)
            setMaterialTexture(go, shaderName, LuaText.Of(propertyTable[i]), textTable[i] as Texture, isSkinned);
    }

    public static Texture? getMaterialTexture(SceneObject? go, string shaderName, string propertyName, bool isSkinned) =>
        MaterialsOf(go, shaderName, isSkinned).FirstOrDefault()?.GetTexture(propertyName);

    /// <summary>
    /// Answers for the first matching material alone, and false when there is none.
    /// </summary>
    public static bool isMaterialHasProperty(SceneObject? go, string shaderName, string propertyName, bool isSkinned) =>
        MaterialsOf(go, shaderName, isSkinned).FirstOrDefault()?.Has(propertyName) ?? false;

    // ---- shaders

    /// <summary>All below the object, or only the first material of each skin right below it.</summary>
    public static void setShader(SceneObject? go, string shaderName, bool InChildren) => SwapShader(go, shaderName, InChildren, null);

    public static void setShaderAndColor(SceneObject? go, string shaderName, bool InChildren, Color color) => SwapShader(go, shaderName, InChildren, color);

    private static void SwapShader(SceneObject? go, string shaderName, bool inChildren, Color? color)
    {
        if (!go.Exists())
            return;
        var shader = ShaderBook.FindShader(shaderName);
        // Without inChildren the object's own renderer is not touched, and children without a skin
        // are skipped.
        var materials = inChildren
            ? MaterialsOf(go)
            : go.Children.Select(static child => child.Get<SkinnedRenderer>()?.Materials.FirstOrDefault()).OfType<Material>();
        ForEach(materials, material =>
        {
            material.Shader = shader;
            // setShader passes no color, which leaves the main color as it was.
            if (color is { } wanted)
                material.MainColor = wanted;
        });
    }

    /// <param name="childrenType">2 all below, 1 the direct children, else the object itself.</param>
    private static IEnumerable<Material> Chosen(SceneObject go, int childrenType) => childrenType switch
    {
        2 => MaterialsOf(go),
        1 => go.Children.SelectMany(static child => child.Get<Renderer>()?.Materials ?? []).OfType<Material>(),
        _ => (go.Get<Renderer>()?.Materials ?? []).OfType<Material>(),
    };

    /// <summary>Turns a model to stone; <see cref="setShaderList"/> brings it back with the list that this gives.</summary>
    /// <param name="seekShaderName">Only materials with this shader, if it is given.</param>
    public static KeptList setPetrifactionShader(SceneObject? go, string? seekShaderName, int childrenType, float xiaoRong, bool isStringList)
    {
        var before = new List<object?>();
        if (!go.Exists())
            return new KeptList(before);
        // Materials without a shader are passed over, so the list holds one entry for each
        // material that is changed, in the order of the visit.
        ForEach(Chosen(go, childrenType).Where(material => material.Shader != null && (seekShaderName == null || material.Shader.Name == seekShaderName)), material =>
        {
            // Has to come before the new shader is set, or the list would record the stone one.
            before.Add(isStringList ? material.Shader!.Name : material.Shader);
            material.Shader = ShaderBook.FindShader("Petrifaction");
            material.Set("_ShiHua_Tex", ShaderBook.FindTexture("rock"));
            material.Set("_XiaoRong", xiaoRong);
        });
        return new KeptList(before);
    }

    public static void setShaderList(SceneObject? go, string? seekShaderName, int childrenType, KeptList shaderList)
    {
        if (!go.Exists())
            return;
        // Counts the list entries used up, not the materials visited. Entries are matched by order
        // alone, so childrenType and the hierarchy must be the same as when the list was made.
        var next = 0;
        ForEach(Chosen(go, childrenType), material =>
        {
            // A null entry ends the work like the end of the list does: next stays on it, and the
            // remaining materials keep their shaders.
            if (next >= shaderList.Items.Count || shaderList.Items[next] is not { } wanted)
                return;
            // Compares with the shader worn now, which after setPetrifactionShader is the stone
            // one and not the one sought then. A skipped material uses up no entry.
            if (seekShaderName != null && material.Shader != null && material.Shader.Name != seekShaderName)
                return;
            // Entries may be shaders or names, so both kinds of list from setPetrifactionShader
            // work.
            material.Shader = wanted as Shader ?? ShaderBook.FindShader(LuaText.Of(wanted));
            next++;
        });
    }

    /// <summary>Lets monsters shine through what hides them, or not.</summary>
    public static void ChangeMonsterShader(SceneObject? pGo, bool pBool)
    {
        // Only materials that wear the from shader change, so a repeated call with the same flag
        // finds nothing to do.
        var (from, to) = pBool ? (Monster, MonsterHidden) : (MonsterHidden, Monster);
        ForEach(MaterialsOf(pGo).Where(material => material.Shader?.Name == from), material => material.Shader = Shader.Find(to));
    }

    public static void ChangeShadowShader(SceneObject? trans, float x, float y, float z, float w) =>
        ForEach(MaterialsOf(trans).Where(static material => WithShadow.Contains(material.Shader?.Name)), material =>
        {
            // The new name grows from the current one: "Mav/PlayerShader" becomes
            // "Mav/PlayerShader_Shadow". The filter has already dropped materials without a
            // shader, as the list holds no null.
            material.Shader = Shader.Find(material.Shader!.Name + "_Shadow");
            material.Set("_LightDir", new Vector4(x, y, z, w));
        });

    public static void SetModelRenderQueue(SceneObject? avatargo, int pRenderQueue)
    {
        foreach (var renderer in avatargo.Exists() ? avatargo.GetAll<Renderer>() : [])
            ForEach(renderer.Materials.OfType<Material>(), material => material.RenderQueue = pRenderQueue);
    }

    /// <summary>Makes the materials whose name holds the text invisible.</summary>
    public static void SetAvatarMaterial(SceneObject? avatargo, string matName) => ForEach(
        (avatargo?.Get<SkinnedRenderer>()?.Materials ?? []).OfType<Material>().Where(material => material.Name.Contains(matName)),
        static material => material.MainColor = Color.White with { A = 0 });

    // ---- clipping

    /// <summary>Names the shader that clips in place of another one; "" forgets it.</summary>
    public static void setClipShader(string temp_oldShader, string? temp_newShader)
    {
        // Materials that Clip has already changed keep their shader; only later calls see the new
        // entry.
        if (string.IsNullOrEmpty(temp_newShader))
            clipShaderDic.Remove(temp_oldShader);
        else
            clipShaderDic[temp_oldShader] = temp_newShader;
    }

    /// <summary>Cuts the models and effects below an object off where its panel ends.</summary>
    /// <param name="leftRightClipPanel">Another panel for the left and right edges.</param>
    public static void UIClip(SceneObject? clipGo, SceneObject? panelOrRootGo, UiPanel? leftRightClipPanel, float offsetX)
    {
        // Each object stands in for the other when one is missing. The target is what gets cut,
        // and the holder is where the search for the panel starts.
        var target = clipGo.Exists() ? clipGo : panelOrRootGo;
        var holder = panelOrRootGo.Exists() ? panelOrRootGo : clipGo;
        if (target?.GetInParents<UiRoot>() is not { } root || holder?.GetInParents<UiPanel>() is not { Clips: true } panel)
            return;
        var area = CalcClipArea(panel, root);
        if (leftRightClipPanel is { Clips: true })
        {
            // Only the left and right edges are replaced, and the offset then moves both. With a
            // panel area of (-1, -0.5, 1, 0.5), sides at -0.6 and 0.6 and an offset of 0.1, the
            // result is (-0.5, -0.5, 0.7, 0.5).
            var sides = CalcClipArea(leftRightClipPanel, root);
            (area.X, area.Z) = (sides.X, sides.Z);
        }
        (area.X, area.Z) = (area.X + offsetX, area.Z + offsetX);
        // The area is measured from the root, so the root's place in the world goes to the shaders
        // with it.
        Shader.SetGlobal("_UiRootPlace", new Vector4(root.Object.Position, 0));
        Clip(target, area);
    }

    /// <summary>Cuts to where two panels cross.</summary>
    /// <param name="dragType">2 takes the sides from the outer panel, else its upper and lower edge.</param>
    public static void UIMultipleClip(SceneObject? insidePanelGo, SceneObject? outsidePanelGo, int dragType)
    {
        // The panel must sit on the object itself; unlike UIClip, this does not search the
        // parents.
        if (insidePanelGo?.Get<UiPanel>() is not { Clips: true } inside)
            return;
        var inner = CalcClipArea2(inside);
        if (!outsidePanelGo.Exists())
        {
            Clip(insidePanelGo, inner);
            return;
        }
        if (outsidePanelGo.Get<UiPanel>() is not { Clips: true } outside)
        {
            // An outer panel that does not clip opens the area to the limits of float, so the
            // inner panel's edges cut nothing either.
            Clip(insidePanelGo, new Vector4(float.MinValue, float.MinValue, float.MaxValue, float.MaxValue));
            return;
        }
        var outer = CalcClipArea2(outside);
        // Edges are picked, not compared. With inner (-1, -2, 1, 2) and outer (-0.5, -1, 0.5, 1),
        // type 2 gives (-0.5, -2, 0.5, 2) and other types give (-1, -1, 1, 1).
        Clip(insidePanelGo, dragType == 2 ? new Vector4(outer.X, inner.Y, outer.Z, inner.W) : new Vector4(inner.X, outer.Y, inner.Z, outer.W));
    }

    private static void Clip(SceneObject target, Vector4 area) => ForEach(MaterialsOf(target), material =>
    {
        // Comes before the property test, because the old shader may lack _isUiClip where its
        // replacement has it. If the replacement is not found, the old shader stays.
        if (material.Shader != null && clipShaderDic.TryGetValue(material.Shader.Name, out var clipping))
            material.Shader = ShaderBook.FindShader(clipping) ?? material.Shader;
        if (!material.Has("_isUiClip"))
            return;
        material.Set("_isUiClip", 1);
        material.Set("_MinY", area.Y);
        material.Set("_MaxY", area.W);
        material.Set("_MinX", area.X);
        material.Set("_MaxX", area.Z);
    });

    /// <summary>What a panel shows, as least x and y and greatest x and y, in world units from the root of the widgets.</summary>
    [Unscripted]
    public static Vector4 CalcClipArea(UiPanel panel, UiRoot uiroot)
    {
        // One widget unit in world units, as ActiveHeight of them span 2. At a height of 1000 the
        // unit is 0.002, and a region edge at -400 lies 0.8 left of the panel's position.
        var (region, unit) = (panel.FinalRegion, 2 / uiroot.ActiveHeight);
        var from = panel.Object.Position - uiroot.Object.Position;
        return new Vector4(from.X + (region.X * unit), from.Y + (region.Y * unit), from.X + (region.Right * unit), from.Y + (region.Top * unit));
    }

    /// <summary>The same in the world, around the panel's own place.</summary>
    [Unscripted]
    public static Vector4 CalcClipArea2(UiPanel p)
    {
        // Needs a container named "UI Root" that carries a UiRoot; without either this throws.
        var unit = 2 / ContainerUtil.getConainer("UI Root")!.Get<UiRoot>()!.ActiveHeight;
        // The region gives only its size here, so the clip offset has to move the middle. At a
        // unit of 0.002, a width of 400 reaches 0.4 to each side of it.
        var middle = p.Object.Position + (new Vector3(p.ClipOffset, 0) * unit);
        var half = new Vector2(p.FinalRegion.Width, p.FinalRegion.Height) * unit / 2;
        return new Vector4(middle.X - half.X, middle.Y - half.Y, middle.X + half.X, middle.Y + half.Y);
    }
}
