using Engine;

namespace Client;

/// <summary>An object that must be drawn just above the widgets of its window.</summary>
public sealed class Quor_Data
{
    public const int NeverWritten = -9999;

    public SceneObject go = null!;

    /// <summary>How much above.</summary>
    public int d_value;

    public int oldRenderQueue = NeverWritten;
    public UiPanel? panel;
}

/// <summary>Keeps models and effects that scripts put into windows above the widgets, also when the panel gains some.</summary>
public sealed class QuorUIManager
{
    private const int Classes = 13;
    private const float TickSeconds = 5;

    private readonly Dictionary<int, Quor_Data> m_quorDictionary = [];
    private int QUOR_NEXT_ID = 10000;
    private int each_Quor_index;

    public static QuorUIManager Instance { get; } = new();

    /// <param name="id">-1 lets us choose one.</param>
    /// <param name="isNow">Without it the first tick does the work.</param>
    public void AddOrResert(SceneObject? go, int d_value, int id, bool isNow)
    {
        if (go == null)
            return;
        var known = GetId(go);
        var data = GetData(go) ?? m_quorDictionary.GetValueOrDefault(id) ?? new Quor_Data();
        if (id == -1)
            id = known != -1 ? known : QUOR_NEXT_ID++;
        if (known != id)
            m_quorDictionary.Remove(known);
        m_quorDictionary[id] = data;
        (data.go, data.d_value, data.oldRenderQueue, data.panel) = (go, d_value, Quor_Data.NeverWritten, go.GetInParents<UiPanel>());
        if (isNow)
            UpdateChildRenderQueue(data);
        if (m_quorDictionary.Count == 1)
            FrameTimerManager.getInstance().add("quorUTickI", TickSeconds, Tick, -1);
    }

    public int GetId(SceneObject? go)
    {
        foreach (var (id, data) in m_quorDictionary)
        {
            if (data.go == go)
                return id;
        }
        return -1;
    }

    public Quor_Data? GetData(SceneObject? go) => m_quorDictionary.GetValueOrDefault(GetId(go));

    /// <summary>Writes anew at the next tick.</summary>
    public void Resert(SceneObject? go) => Resert(GetId(go));

    public void Resert(int id)
    {
        if (m_quorDictionary.TryGetValue(id, out var data))
            data.oldRenderQueue = Quor_Data.NeverWritten;
    }

    public void Remove(SceneObject? go) => Remove(GetId(go));

    public void Remove(int id)
    {
        if (m_quorDictionary.Remove(id))
            QuorcheckStop();
    }

    public void ClearAll()
    {
        m_quorDictionary.Clear();
        QuorcheckStop();
    }

    private void QuorcheckStop()
    {
        if (m_quorDictionary.Count == 0)
            FrameTimerManager.getInstance().removeCallback(Tick);
    }

    /// <summary>Looks after one thirteenth of them.</summary>
    public void Tick(float deltaTime)
    {
        foreach (var (id, data) in m_quorDictionary.ToArray())
        {
            if (id % Classes != each_Quor_index)
                continue;
            if (!data.go.Exists())
                m_quorDictionary.Remove(id);
            else if (data.go.ActiveInWorld)
                UpdateChildRenderQueue(data);
        }
        each_Quor_index = (each_Quor_index + 1) % Classes;
        QuorcheckStop();
    }

    public void UpdateChildRenderQueue(Quor_Data data)
    {
        if (!data.panel.Exists() || QueueAbove(data.panel, data.d_value) is var queue && queue == data.oldRenderQueue)
            return;
        data.oldRenderQueue = queue;
        EffectUitl.setRenderQueue(data.go, queue, includeInactive: false);
    }

    /// <summary>The first queue above the widgets around an object, or -1 outside of all panels.</summary>
    public static int getRenderQueue(SceneObject? go) => go.Exists() && go.GetInParents<UiPanel>() is { } panel ? QueueAbove(panel, 0) : -1;

    private static int QueueAbove(UiPanel panel, int d_value)
    {
        // One that was just made, or moved between the others, learns its queues when it is drawn.
        panel.Refresh();
        return panel.FirstQueueInUse + panel.DrawCallCount + d_value;
    }

    /// <summary>Once, for the object and what is active below it.</summary>
    /// <param name="renderQueue">Below 1 it is worked out from the panel.</param>
    public static void UpdateChildRenderQueueNow(SceneObject? go, int d_value, int renderQueue) => Write(go, d_value, renderQueue, includeInactive: false);

    public static void UpdateChildRenderQueueNowAll(SceneObject? go, int d_value, int renderQueue) => Write(go, d_value, renderQueue, includeInactive: true);

    private static void Write(SceneObject? go, int d_value, int renderQueue, bool includeInactive)
    {
        if (go.Exists() && go.GetInParents<UiPanel>() is { } panel)
            EffectUitl.setRenderQueue(go, renderQueue < 1 ? QueueAbove(panel, d_value) : renderQueue, includeInactive);
    }
}
