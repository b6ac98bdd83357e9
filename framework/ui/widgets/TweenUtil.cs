using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// Moves, turns and scales objects towards targets. All steps of one object count their delays from the moment its first step was
/// added, and each starts from where the object is, so that the motion eases out.
/// </summary>
[Scripted]
public sealed partial class TweenUtil
{
    private static readonly TweenUtil _instance = new();

    private readonly List<TweenStruct> tweenStructList = [];
    private readonly Dictionary<int, TweenStruct> tweenStructDic = [];
    private readonly Stack<TweenStruct> tweenStructPool = [];

    /// <summary>One object and what it still has to do.</summary>
    private sealed class TweenStruct
    {
        public readonly List<TweenStateStruct> states = [];
        public Action<object>? ended;
        public object? endedFor;
        public SceneObject? go;
        public double startTime;
        public bool isEnded;
    }

    /// <summary>A step. It changes only what it has a target for.</summary>
    private readonly record struct TweenStateStruct(float time, float delay, Vector3? vertices, Vector3? targetPos, Quaternion? targetRot, Vector3? targetScale);

    public static TweenUtil getInstance() => _instance;

    /// <param name="time">Seconds that it takes.</param>
    /// <param name="delay">Seconds until it begins.</param>
    public void addTween(SceneObject? go, float time, float delay, Vector3? targetPos, Quaternion? targetRot, Vector3? targetScale) =>
        Add(go, new TweenStateStruct(time, delay, null, targetPos, targetRot, targetScale));

    /// <summary>A move whose way is bent towards <paramref name="vertices"/>.</summary>
    public void addShootTween(SceneObject? go, float time, float delay, Vector3 vertices, Vector3? targetPos, Quaternion? targetRot, Vector3? targetScale) =>
        Add(go, new TweenStateStruct(time, delay, vertices, targetPos, targetRot, targetScale));

    public void addTransTween(SceneObject? go, float time, float delay, Vector3 targetPos) => addTween(go, time, delay, targetPos, null, null);

    private void Add(SceneObject? go, in TweenStateStruct state)
    {
        if (!go.Exists())
            return;
        if (!tweenStructDic.TryGetValue(go.Id, out var record))
        {
            if (!tweenStructPool.TryPop(out record))
                record = new TweenStruct();
            (record.go, record.startTime, record.isEnded) = (go, Clock.Real, false);
            tweenStructDic[go.Id] = record;
            tweenStructList.Add(record);
        }
        record.states.Add(state);
    }

    /// <summary>Leaves the object where it is.</summary>
    public void stop(SceneObject? go)
    {
        if (go != null && tweenStructDic.TryGetValue(go.Id, out var record))
            End(record);
    }

    /// <summary>Calls once, with that object, when the motion of the other one ends.</summary>
    internal void WhenOver(SceneObject go, Action<object> ended, object endedFor)
    {
        if (tweenStructDic.TryGetValue(go.Id, out var record))
            (record.ended, record.endedFor) = (ended, endedFor);
    }

    [Unscripted]
    public void OnFrame()
    {
        for (var i = 0; i < tweenStructList.Count; i++)
        {
            var record = tweenStructList[i];
            if (record.isEnded)
                continue;
            if (record.go.Exists())
                Advance(record, record.go, (float)(Clock.Real - record.startTime));
            else
                record.states.Clear();
            if (record.states.Count == 0)
                End(record);
        }
        // Ended ones wait here, since a step may end another object's motion.
        for (var i = tweenStructList.Count - 1; i >= 0; i--)
        {
            if (!tweenStructList[i].isEnded)
                continue;
            tweenStructPool.Push(tweenStructList[i]);
            tweenStructList.RemoveAt(i);
        }
    }

    private static void Advance(TweenStruct record, SceneObject go, float elapsed)
    {
        var states = record.states;
        for (var i = 0; i < states.Count; i++)
        {
            var state = states[i];
            if (elapsed < state.delay)
                continue;
            var part = elapsed >= state.delay + state.time ? 1 : (elapsed - state.delay) / state.time;
            if (state.targetPos is { } place)
                go.LocalPosition = part == 1 ? place : state.vertices is { } bend ? Bent(go.LocalPosition, place, bend, part) : Vector3.Lerp(go.LocalPosition, place, part);
            if (state.targetRot is { } rotation)
                go.LocalRotation = part == 1 ? rotation : go.LocalRotation + ((rotation - go.LocalRotation) * part);
            if (state.targetScale is { } scale)
                go.LocalScale = part == 1 ? scale : Vector3.Lerp(go.LocalScale, scale, part);
            if (part == 1)
                states.RemoveAt(i--);
        }
    }

    private static Vector3 Bent(Vector3 from, Vector3 to, Vector3 bend, float part)
    {
        var middle = (from + to + bend) / 2;
        var rest = 1 - part;
        return (from * rest * rest) + (middle * 2 * part * rest) + (to * part * part);
    }

    private void End(TweenStruct record)
    {
        record.isEnded = true;
        tweenStructDic.Remove(record.go!.Id);
        var (ended, endedFor) = (record.ended, record.endedFor);
        (record.go, record.ended, record.endedFor) = (null, null, null);
        record.states.Clear();
        ended?.Invoke(endedFor!);
    }
}
