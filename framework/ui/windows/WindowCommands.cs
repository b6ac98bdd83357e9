/*
 * Ties numbered script commands to handlers that set the remembered screen size and the pool flag,
 * show the loading screen, report layout sizes and lay a picture into the scene. The sizes come
 * from MainWinDefine, which WindowMananger.SetPortraitScreen fills, so a picture keeps the scale
 * that held when it was laid.
 */
using System.Numerics;
using Engine;

namespace Client;

/// <summary>Commands for windows and the screen that they fill.</summary>
internal sealed class WindowCommands : ScriptCommands
{
    public WindowCommands()
    {
        // A value that differs from the real screen makes the next onCheckScreenChange lay the
        // screen out again.
        Do(32, static value => WindowMananger.getInstance().curScreenWidth = value.ToInt);
        Do(33, static value => WindowMananger.getInstance().curScreenHeight = value.ToInt);
        Do(80, static value => PoolManager.getInstance().isReturn = value.Bool);
        Do(110, ShowLoadingScreen);
        Answer(302, LayPicture, releases: true);

        // The answer is a bare array, so its order must stay. It is read at each call, because a
        // resize changes the last four.
        Ask(60, static () => new[]
        {
            MainWinDefine.DEFAULT_WIDTH, MainWinDefine.DEFAULT_HEIGHT, MainWinDefine.V_width, MainWinDefine.V_height,
            MainWinDefine.bgWidth, MainWinDefine.bgHeight,
        });
    }

    private static void ShowLoadingScreen(ScriptValue value)
    {
        var action = value["winParam"].Int;
        var progress = action == WinParam.ACTION_CLOSE
            ? null
            : LoadingScreenData.getData(value["maxValue"].Int, value["curValue"].Int, value["str"].Text, value["type"].Int);
        MsgUtil.callFunc(EventsDefine.WIN_SHOW_HIDE, WinParam.getWinParam(WindowDefine.LoadingScreenWindow, action, progress));
    }

    /// <summary>Lays a picture on a plate before a camera, so large that it fills the view at its distance.</summary>
    private static object LayPicture(ScriptValue value)
    {
        // The plate is ten units wide.
        const float PlateWidth = 10;
        var parent = value["parent"].Must<SceneObject>();
        var texture = value["minTexture"].As<Texture>();
        var (place, size, turn) = (value["pos"].Must<Vector3>(), value["scale"].Must<Vector3>(), value["anlge"].Must<Vector3>());
        var fillsScreen = value["isfullsize"].Bool;

        var wide = 1f;
        // Degrees * PI / 360 is half the view angle in radians. With 60 degrees, Z 10 and aspect
        // 0.5 the view is 5.77 units wide, a scale of 0.577. Without a camera the scale stays 1.
        if (parent.Get<Camera>() is { } camera)
            wide = 2 * place.Z * MathF.Tan(camera.FieldOfView * MathF.PI / 360) * camera.Aspect / PlateWidth;
        float deep;
        if (fillsScreen)
        {
            deep = wide * MainWinDefine.V_height / MainWinDefine.V_width;
        }
        else if (size is { X: > 1, Y: > 1 })
        {
            // X counts in units of V_width: 360 of 720 takes half the view. The next line needs
            // this reduced width to keep the ratio of X to Y.
            wide = size.X * wide / MainWinDefine.V_width;
            deep = size.Y * wide / size.X;
        }
        else
        {
            // A missing texture counts as 1 by 1.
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
        if (texture != null)
            texture.Wrap = TextureWrap.Clamp;
        plate.SetLocal(place, Rotation.FromEuler(turn), new Vector3(wide, 1, deep));
        return renderer;
    }
}
