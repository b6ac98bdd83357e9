using System.Globalization;
using System.Numerics;
using Engine;

namespace Client;

/// <summary>A function to call with its argument when a motion has ended.</summary>
public record MotionEnd(object? param, LuaFunction? callBack)
{
    public void onCompleteAction(Tween tween) => callBack?.Call(param);
}

/// <summary>Motions of scene objects and pictures taken by cameras, for scripts.</summary>
internal static class ScriptPictures
{
    // ---- motions

    /// <summary>
    /// Options of a motion, as names and values in turn: "time" or "speed", "delay", "islocal", "easetype" ("linear", "easeInOut",
    /// "easeOutBack"), "oncomplete" with what <see cref="MotionEnd"/> made. They may also come as one table.
    /// </summary>
    public static Dictionary<string, object?> Hash(params object?[] args)
    {
        if (args is [LuaTable list])
        {
            args = list.ToArray();
            list.Release();
        }
        var options = new Dictionary<string, object?>();
        for (var i = 0; i + 1 < args.Length; i += 2)
            options[LuaText.Of(args[i]) ?? ""] = args[i + 1];
        return options;
    }

    /// <param name="type">1 move, 2 scale, 3 rotate to the table's x, y, z; 4 rotate by what the options say; 5 stop all.</param>
    public static void fluxOper(int type, SceneObject go, Dictionary<string, object?>? hash, LuaTable? table)
    {
        if (type == 5)
        {
            Tween.StopAll(go);
            return;
        }
        if (type is < 1 or > 4)
            return;
        var tween = go.Add<Tween>();
        (tween.Kind, tween.IsAdded) = (type == 4 ? TweenKind.Rotate : (TweenKind)type, type == 4);
        if (type == 4)
        {
            tween.Target = hash?.GetValueOrDefault("amount") is Vector3 amount ? amount : new Vector3(Number("x"), Number("y"), Number("z"));
        }
        else
        {
            var target = new ScriptValue(table);
            tween.Target = new Vector3(target["x"].Float, target["y"].Float, target["z"].Float);
            if (!target["time"].IsMissing)
                hash = new Dictionary<string, object?> { ["time"] = target["time"].Float };
        }
        tween.Seconds = hash?.ContainsKey("speed") == true && tween.Kind == TweenKind.Move
            ? Vector3.Distance(go.Position, tween.Target) / MathF.Max(Number("speed"), 0.001f)
            : hash?.ContainsKey("time") == true ? Number("time") : 1;
        tween.Delay = Number("delay");
        tween.IsLocal = hash?.GetValueOrDefault("islocal") is true;
        tween.Ease = hash?.GetValueOrDefault("easetype") switch
        {
            "linear" => Tween.Linear,
            "easeInOut" => Tween.EaseInOut,
            "easeOutBack" => Tween.EaseOutBack,
            _ => Tween.EaseOut,
        };
        tween.Ended = hash?.GetValueOrDefault("oncomplete") is MotionEnd action ? action.onCompleteAction : null;

        float Number(string key) => UtilObject.ToFloat(hash?.GetValueOrDefault(key));
    }

    // ---- pictures

    /// <summary>Makes the camera draw into a texture of that size.</summary>
    public static RenderTexture CameraRenderTexture(Camera? camera, int width, int height, int depth)
    {
        var target = new RenderTexture(width, height) { Filter = TextureFilter.Point };
        if (camera.Exists())
            (camera.Viewport, camera.Target) = (new Rect(0, 0, 1, 1), target);
        return target;
    }

    public static void CameraRenderTextureClear(Camera? camera)
    {
        if (camera.Exists())
            camera.Target = null;
    }

    /// <summary>Takes a picture: what the camera sees in one rectangle of the screen, of which another rectangle is kept.</summary>
    public static Texture CaptureCamera(
        Camera camera, LuaTable pixelTable, LuaTable texTable, float textScale, int depth, int rendType, int textureFormat, int wrapMode, int filterMode, int compress)
    {
        var (view, kept) = (RectOf(pixelTable), RectOf(texTable));
        var (width, height) = ((int)(kept.Width * textScale), (int)(kept.Height * textScale));
        var viewport = camera.Viewport;
        var canvas = new RenderTexture(width, height);
        try
        {
            camera.Viewport = new Rect(view.X / Screen.Width, view.Y / Screen.Height, view.Width / Screen.Width, view.Height / Screen.Height);
            camera.Target = canvas;
            camera.Render();
            var picture = canvas.Read(new Rect(kept.X, kept.Y, width, height));
            (picture.Wrap, picture.Filter) = ((TextureWrap)wrapMode, (TextureFilter)filterMode);
            if (compress != 2)
                picture.Compress();
            return picture;
        }
        finally
        {
            (camera.Viewport, camera.Target) = (viewport, null);
            canvas.DestroyNow();
        }
    }

    private static Rect RectOf(LuaTable table)
    {
        var read = new ScriptValue(table);
        return new Rect(read["x"].Float, read["y"].Float, read["width"].Float, read["height"].Float);
    }

    public static Texture ScaleTexture(Texture source, int targetWidth, int targetHeight)
    {
        try
        {
            // What a camera draws into changes all the time.
            var picture = source is RenderTexture live ? live.Read() : source;
            var scaled = new Texture(targetWidth, targetHeight, mipmaps: false);
            for (var y = 0; y < targetHeight; y++)
            {
                for (var x = 0; x < targetWidth; x++)
                    scaled.SetPixel(x, y, picture.Sample((float)x / targetWidth, (float)y / targetHeight));
            }
            scaled.Apply();
            return scaled;
        }
        catch (Exception problem)
        {
            Log.Error($"ScaleTexture error {problem.Message}");
            return source;
        }
    }
}
