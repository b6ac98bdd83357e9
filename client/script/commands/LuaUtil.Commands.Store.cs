/*
 * Fills the command table with handlers for scene loading, script modules, drawing, file reading,
 * preferences and text tweens. AddStoreCommands runs once, from the static constructor, and only
 * registers; a handler runs later, when setValue gets its number. Do adds a handler that answers
 * null, Answer one whose result goes back to the script. A number may be registered just once
 * across the groups, because Commands.Add throws on a duplicate and the class would then fail to
 * initialise.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands 201 to 400: extra scenes, script modules, a picture on the ground, files, preferences, combat numbers.</summary>
public static partial class LuaUtil
{
    private static void AddStoreCommands()
    {
        // setValue releases the script's table as soon as the command returns, so the loader gets
        // a copy instead of the table itself.
        Do(201, static value => LoadSceneUtil.getInstance().LoadScene(value.Table.Copy()));
        Do(202, static _ => LoadSceneUtil.DestoryScene());
        Do(203, static value => LoadSceneUtil.getInstance().setVisible(value.Bool));
        Answer(204, static value => LoadSceneUtil.isLoadSceneComplete(value.Text));
        Do(220, static value => Scene3DControl.getInstance().mapKeepTime = value.Int);
        Do(221, static value => Scene3DControl.getInstance().loadMinTime = value.Float);
        Do(260, static value => LuaManager.getInstance().winOrderOutTime = value.Float);
        Do(261, static value => LuaManager.getInstance().winOrderDelTime = value.Float);
        Do(262, static _ => LuaManager.getInstance().clearWinOrder());
        Answer(263, static value => LuaManager.getInstance().isExistsLuaBuffer(value.Text));
        Answer(301, static value => new Rect(value["x"].Float, value["y"].Float, value["w"].Float, value["h"].Float));
        Answer(302, LayPicture);
        Do(303, static value => log(value.Text));
        Answer(305, ReadFile);

        Do(320, static _ => Preferences.DeleteAll());
        Do(321, static value => Preferences.Delete(value.Text));
        Answer(322, static value => Preferences.Has(value.Text));
        Do(323, static _ => Preferences.Save());
        Answer(324, static value => Preferences.GetFloat(value.Text));
        Answer(325, static value => Preferences.GetFloat(value["key"].Text, value["defaultValue"].Float));
        Answer(326, static value => Preferences.GetInt(value.Text));
        // The cast makes the script receive a float here, where 326 answers an int.
        Answer(327, static value => (float)Preferences.GetInt(value["key"].Text, value["defaultValue"].Int));
        Answer(328, static value => Preferences.GetText(value.Text));
        Answer(329, static value => Preferences.GetText(value["key"].Text, value["defaultValue"].Text));
        Do(330, static value => Preferences.SetFloat(value["key"].Text, value["value"].Float));
        Do(331, static value => Preferences.SetInt(value["key"].Text, value["value"].Int));
        Do(332, static value => Preferences.SetText(value["key"].Text, value["value"].Text));

        Do(350, static value => GlobalVar.isForceShoujiHide = value.Bool);
        Do(351, static value => GlobalVar.isExceWeaponAction = value.Bool);
        Do(383, static value => TextTweenDefine.getInstance().changeParam(value["type"].Int, value["val"].Int, value["isAdd"].Bool));
        Do(384, static value => TextTweenDelay.getInstance().setIsRange(value.Bool));
        Do(385, static value =>
        {
            // The nested table is a reference of its own. setValue releases only the outer one, so
            // this one is disposed here, even if setRangle throws.
            using var limits = value["values"].Table;
            TextTweenDelay.getInstance().setRangle(value["type"].Int, limits);
        });
        Do(386, static _ => TextTweenDefine.getInstance().clearNumStructPool());
        Do(387, static _ => TextTweenDelay.getInstance().stopAll());
        Do(388, static _ => TextTweenDelay.getInstance().dispose());
        Do(389, static value => TextTweenDelay.getInstance().multiple = value.Float);
        Do(390, static value => TextTweenDelay.getInstance().maxTime = value.Float);
        Do(391, static value => TextTweenDelay.getInstance().minTime = value.Float);
        Do(392, static value => TextTweenDelay.getInstance().multiple_end = value.Float);
        Do(393, static value => TextTweenDelay.getInstance().maxTime_end = value.Float);
        Do(394, static value => TextTweenDelay.getInstance().minTime_end = value.Float);
        Do(395, static value => TextTweenDelay.getInstance().peak_end = value.Float);
        Do(396, static value => TextTweenDelay.getInstance().checkTextCount = value.Int);
        Do(397, static value => TextTweenDelay.getInstance().textDepth = value.Int);
        Do(398, static value => TextTweenDelay.getInstance().maxCheckTime = value.Float);
        Do(399, static _ => TextTweenDefine.getInstance().InitConfig());
        // ToBool converts numbers too, so 0 and 1 pass here; the commands that read Bool take only
        // the words true and false.
        Do(400, static value => TextTweenDelay.getInstance().isForceHide = value.ToBool);
    }

    /// <summary>Lays a picture on a plate before a camera, so large that it fills the view at its distance.</summary>
    private static object LayPicture(ScriptValue value)
    {
        // The plate is ten units wide.
        const float PlateWidth = 10;
        var parent = value["parent"].Must<SceneObject>();
        // The picture is optional: without one the plate is still made and is measured as 1 by 1.
        var texture = value["minTexture"].As<Texture>();
        var (place, size, turn) = (value["pos"].Must<Vector3>(), value["scale"].Must<Vector3>(), value["anlge"].Must<Vector3>());
        var fillsScreen = value["isfullsize"].Bool;

        var wide = 1f;
        // Half the view angle in radians is FieldOfView * PI / 360. At distance Z the view is 2 *
        // Z * tan(half) high, and Aspect turns that into its width. With Z 10, an angle of 60 and
        // aspect 1.5 that is 17.32 units, so the scale is 1.732. Without a camera on the parent it
        // stays 1.
        if (parent.Get<Camera>() is { } camera)
            wide = 2 * place.Z * MathF.Tan(camera.FieldOfView * MathF.PI / 360) * camera.Aspect / PlateWidth;
        float deep;
        if (fillsScreen)
        {
            deep = wide * MainWinDefine.V_height / MainWinDefine.V_width;
        }
        else if (size is { X: > 1, Y: > 1 })
        {
            // Here size is in design units and takes its share of the full width. The new wide
            // must be set before deep uses it: with wide 2, V_width 1000 and a size of 500 by 250,
            // wide becomes 1 and deep 0.5.
            wide = size.X * wide / MainWinDefine.V_width;
            deep = size.Y * wide / size.X;
        }
        else
        {
            // A scale such as (1, 1, 1) ends here, and the picture's own pixels count as design
            // units.
            var (width, height) = (texture?.Width ?? 1, texture?.Height ?? 1);
            wide = wide * width / MainWinDefine.V_width;
            deep = wide * height / width;
        }

        var plate = Primitive.Create(PrimitiveKind.Plane, parent);
        (plate.Name, plate.Layer) = ("groundImgMesh", 0);
        var renderer = plate.Get<MeshRenderer>()!;
        var material = renderer.Materials[0]!;
        material.Shader = ShaderMananger.getInstance().getShader("ty/TransparentCullBack") ?? material.Shader;
        material.MainTexture = texture;
        // Clamping keeps the opposite edge from bleeding in at the border.
        if (texture != null)
            texture.Wrap = TextureWrap.Clamp;
        plate.SetLocal(place, Rotation.FromEuler(turn), new Vector3(wide, 1, deep));
        return renderer;
    }

    /// <summary>A whole file, or nil whatever goes wrong.</summary>
    private static object? ReadFile(ScriptValue value)
    {
        // The arguments are read inside the try as well, so a missing or malformed entry gives nil
        // just like a missing file.
        try
        {
            // The numbers are those of the .NET enums: 3, 1, 1 opens an existing file for reading
            // and lets others read it.
            using var file = new FileStream(value["url"].Text, (FileMode)value["mode"].Int, (FileAccess)value["access"].Int, (FileShare)value["share"].Int);
            var bytes = new byte[file.Length];
            // Throws if the file ends early, so a script gets the whole content or nil, not a
            // half-filled array.
            file.ReadExactly(bytes);
            return bytes;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            return null;
        }
    }
}
