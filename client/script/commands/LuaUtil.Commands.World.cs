/*
 * Registers the low-numbered handlers: pacing of the scene and the loader, type lookup, small
 * calculations, picture effects and quitting. Handlers read their argument through ScriptValue,
 * whose errors setValue rethrows with the command number in front. Commands -1 and 29 answer null
 * and write their results into the table the script passed, so the script has to look there.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Proto;

namespace Client;

/// <summary>Commands -1 to 61: the scene, the loader's pace, small calculations, picture effects.</summary>
public static partial class LuaUtil
{
    private static void AddWorldCommands()
    {
        Do(-1, DescribeScenes);
        Answer(0, static value => value.Raw?.GetType().Name);
        Do(1, static value => Scene3DControl.getInstance().sceneTextLoadDlay = value.Float);
        Answer(2, static value => Scene3DControl.getInstance().findGameObject(value.Text));
        Do(3, static value => Scene3DControl.getInstance().intervalDist = value.Int);
        Do(4, static value => Scene3DControl.getInstance().intervalMaxCount = value.Int);
        Do(5, static value => Scene3DControl.getInstance().closestOffsetH = value.Int);
        Do(6, static value =>
        {
            // Read before the check, so a malformed argument is an error even while there is no
            // GameEnter.
            var isAsync = value.Bool;
            if (GameEnter.Instance != null)
                GameEnter.UnloadUnusedAssets(isAsync);
        });
        Do(7, static value => NavMesh.findMaxCount = value.Int);
        // Looks in the Client namespace first and then in Proto, so a name found in both gives the
        // Client type. A name found in neither gives nil.
        Answer(8, static value => typeof(LuaUtil).Assembly.GetType($"{nameof(Client)}.{value.Text}")
            ?? typeof(ProtoMessage).Assembly.GetType($"{nameof(Proto)}.{value.Text}"));
        Do(9, static value => LoadManager.getInstance().unloadIntervalTime = value.Int);
        Do(13, static value => LoadRequest.TIME_OUT = value.Int);
        Do(14, static value => LoadManager.getInstance().checkDisposeTime = value.Int);
        Do(15, static value => Scene3DControl.getInstance().changeMpt(value.Text));
        Do(16, static value => LoadManager.getInstance().checkExeTime = value.Float);
        Answer(18, static value => Primitive.Create((PrimitiveKind)value.Int));
        Do(19, static value => Clipboard.Text = value.Text);
        Do(20, static value => ServerConfig.pefix_ext = value.Text);
        Do(21, static value => App.OpenUrl(value.Text));
        // Text is counted in UTF-8 bytes, not characters: "é" answers 2.
        Answer(22, static value => value.Bytes.Length);
        // A destroyed engine object still exists as a C# reference, so it has to be asked for
        // besides nil.
        Answer(23, static value => value.IsMissing || value.Raw is EngineObject { IsDestroyed: true });
        Answer(24, static value => value.ToLong.ToString(CultureInfo.InvariantCulture));
        // ToLong also converts text, so the ticks that query 14 answers can be passed straight
        // back. Duration drops the sign.
        Answer(25, static value => new TimeSpan(DateTime.Now.Ticks - value.ToLong).Duration().Milliseconds);
        Answer(26, static value => new TimeSpan(value["ticks1"].ToLong - value["ticks2"].ToLong).Duration().Milliseconds);
        Do(28, static value => ServerConfig.userID = value.Text);
        Do(29, static value =>
        {
            var corners = MathUtil.getPointRectByAngle(Point(value, "center"), value["angle"].Float, value["width"].Float, value["height"].Float);
            // Corners are numbered from 1, so corners[0] lands in point1, the first of the keys
            // that command 30 reads.
            for (var i = 0; i < corners.Length; i++)
                value.Table.Set($"point{i + 1}", corners[i]);
        });
        Answer(30, static value => MathUtil.isPointInRect(
            Point(value, "point"), value["point1"].Must<Vector2>(), value["point2"].Must<Vector2>(), value["point3"].Must<Vector2>(), value["point4"].Must<Vector2>()));
        // ToInt rounds a fraction, so 1279.6 becomes 1280, where Int would reject the same value.
        Do(32, static value => WindowMananger.getInstance().curScreenWidth = value.ToInt);
        Do(33, static value => WindowMananger.getInstance().curScreenHeight = value.ToInt);
        Answer(50, static value => ShaderMananger.getInstance().getObject(value.Text));
        Do(51, static value => PostEffectManager.getInstance().changePPL(value["cameraGo"].As<SceneObject>(), value["trigger"].As<SceneObject>(), value["layer"].Int));
        Do(52, static value => PostEffectManager.getInstance().changePPV(value["isGlobal"].Bool, value["weight"].Float, value["priority"].Float, value["blendDistance"].Float));
        Do(53, static value => PostEffectManager.getInstance().enablePPV(value.Bool));
        Do(54, static value => PostEffectManager.getInstance().changePPPF(value.As<EngineObject>()));
        Do(55, static value => PostEffectManager.getInstance().changePPPFData(value.Table));
        Do(56, static value => PostEffectManager.getInstance().setPostRender(value.Table));
        Do(60, static value => Loop.RunsInBackground = value.Bool);
        Do(61, static _ => App.RequestQuit());
    }

    /// <summary>
    /// Reads a point from three flat keys: the name "center" needs centerX, centerY and centerZ. A
    /// missing one throws with its key in the message.
    /// </summary>
    private static Vector3 Point(ScriptValue table, string name) => new(table[name + "X"].Float, table[name + "Y"].Float, table[name + "Z"].Float);

    /// <summary>Writes down what stands at the top of the first and the active scene: 1 a panel, 2 a root of widgets, 3 both.</summary>
    private static void DescribeScenes(ScriptValue value)
    {
        // An argument that is not a table is ignored without an error, as there would be nowhere
        // to write.
        if (value.Raw is not LuaTable table)
            return;
        table.Set("rootCount1", UiRoot.All.Count);
        table.Set("rootCount2", UiRoot.All.Count);
        Scene?[] scenes = [Scenes.Find("CodeUpdate"), Scenes.Active];
        for (var i = 0; i < scenes.Length; i++)
        {
            // A scene that is not there gives an empty array, so both pairs of keys are set in any
            // case.
            var roots = scenes[i]?.Roots.ToArray() ?? [];
            table.Set($"scene_go_{i}", roots);
            // The kind is a sum: 2 for a UiRoot plus 1 for a UiPanel. A root named "UI Root" with
            // both adds "UI Root_3 , ", one named "Thing" with only a panel adds "Thing_1 , ", and
            // one with neither adds nothing.
            table.Set($"scene_s_{i}", string.Concat(roots.Select(static root =>
                ((root.Get<UiRoot>() != null ? 2 : 0) + (root.Get<UiPanel>() != null ? 1 : 0)) is > 0 and var kind ? $"{root.Name}_{kind} , " : "")));
        }
    }
}
