namespace Engine;

/// <summary>
/// Who is called in which part of the frame. A component joins when it starts and leaves when it goes off;
/// what joins during a pass is called from the next one on, because scripts create things while we walk the list.
/// </summary>
internal static class FrameCalls
{
    private static readonly CallList[] Lists = [.. Enumerable.Range(0, (int)Callback.Quit + 1).Select(_ => new CallList())];
    private static readonly List<Component> Starting = [];

    public static void StartLater(Component component) => Starting.Add(component);

    public static void Add(Component component)
    {
        var type = ComponentType.Of(component);
        for (var i = 0; i < Lists.Length; i++)
        {
            if (type.Has((Callback)i))
                Lists[i].Add(component);
        }
    }

    public static void Remove(Component component)
    {
        var type = ComponentType.Of(component);
        for (var i = 0; i < Lists.Length; i++)
        {
            if (type.Has((Callback)i))
                Lists[i].Remove(component);
        }
    }

    /// <summary>Starts what was switched on since, also what starting others switches on.</summary>
    public static void StartNew()
    {
        for (var i = 0; i < Starting.Count; i++)
            Starting[i].Start();
        Starting.Clear();
    }

    public static void FixedStep() => Lists[(int)Callback.FixedStep].Run(static component => component.FixedStep(), nameof(FixedStep));

    public static void Animate() => Lists[(int)Callback.Animate].Run(static component => component.Animate(), nameof(Animate));

    public static void Frame() => Lists[(int)Callback.Frame].Run(static component => component.Frame(), nameof(Frame));

    public static void LateFrame() => Lists[(int)Callback.LateFrame].Run(static component => component.LateFrame(), nameof(LateFrame));

    public static bool HasDebugGui => Lists[(int)Callback.DebugGui].Count > 0;

    public static void DebugGui() => Lists[(int)Callback.DebugGui].Run(static component => component.DebugGui(), nameof(DebugGui));

    public static void Quit() => Lists[(int)Callback.Quit].Run(static component => component.Quit(), nameof(Quit));

    public static void Paused(bool paused)
    {
        if (paused)
            Lists[(int)Callback.Paused].Run(static component => component.Paused(true), nameof(Paused));
        else
            Lists[(int)Callback.Paused].Run(static component => component.Paused(false), nameof(Paused));
    }

    public static void Focused(bool focused)
    {
        if (focused)
            Lists[(int)Callback.Focused].Run(static component => component.Focused(true), nameof(Focused));
        else
            Lists[(int)Callback.Focused].Run(static component => component.Focused(false), nameof(Focused));
    }

    /// <summary>Components in the order of joining. Leaving makes a hole, which the next pass closes.</summary>
    private sealed class CallList
    {
        private readonly List<Component?> _members = [];
        private readonly Dictionary<Component, int> _places = [];
        private int _holes;
        private bool _running;

        public int Count => _places.Count;

        public void Add(Component component)
        {
            // One that went off and on in its own start is here already.
            if (_places.TryAdd(component, _members.Count))
                _members.Add(component);
        }

        public void Remove(Component component)
        {
            if (!_places.Remove(component, out var place))
                return;
            _members[place] = null;
            _holes++;
        }

        public void Run(Action<Component> call, string name)
        {
            if (_holes > 0 && !_running)
                CloseHoles();
            var outer = _running;
            _running = true;
            var count = _members.Count;
            for (var i = 0; i < count; i++)
            {
                if (_members[i] is { } component)
                    Guard.Call(component, call, name);
            }
            _running = outer;
        }

        private void CloseHoles()
        {
            var kept = 0;
            for (var i = 0; i < _members.Count; i++)
            {
                if (_members[i] is not { } member)
                    continue;
                _places[member] = kept;
                _members[kept++] = member;
            }
            _members.RemoveRange(kept, _members.Count - kept);
            _holes = 0;
        }
    }
}
