namespace Engine;

/// <summary>What an animated object can do: a clip under a name, for certain values of "action".</summary>
public sealed class AnimatorState(string name, AnimationClip clip, params int[] actions)
{
    public string Name { get; } = name;

    public AnimationClip Clip { get; } = clip;

    public int[] Actions { get; } = actions;

    /// <summary>Stays until "action" is set again. States without actions, which are played by name, always do.</summary>
    public bool Holds { get; init; } = actions.Length == 0;

    /// <summary>How long the way from the state before takes.</summary>
    public float BlendSeconds { get; init; } = 0.15f;

    public float Speed { get; init; } = 1;

    /// <summary>Stands for the name; neither 0 nor -1, which callers use for "none".</summary>
    public int Hash { get; } = HashOf(name);

    /// <summary>The same in every run of the program.</summary>
    public static int HashOf(string name)
    {
        var hash = 2166136261;
        foreach (var letter in name)
            hash = (hash ^ letter) * 16777619;
        return hash is 0 or uint.MaxValue ? 1 : (int)hash;
    }
}

/// <summary>The states of an <see cref="Animator"/>; shared by all objects that move alike. The first one is where it begins.</summary>
public sealed class AnimatorController : EngineObject
{
    private readonly Dictionary<int, AnimatorState> _byAction = [];
    private readonly Dictionary<int, AnimatorState> _byHash = [];

    public AnimatorController(string name, params AnimatorState[] states)
    {
        Name = name;
        States = states;
        foreach (var state in states)
        {
            if (!_byHash.TryAdd(state.Hash, state))
                throw new ArgumentException($"{this} has two states that can't be told apart: {state.Name} and {_byHash[state.Hash].Name}.");
            foreach (var action in state.Actions)
                _byAction.TryAdd(action, state);
        }
    }

    public IReadOnlyList<AnimatorState> States { get; }

    public AnimatorState? ForAction(int action) => _byAction.GetValueOrDefault(action);

    public AnimatorState? WithHash(int hash) => _byHash.GetValueOrDefault(hash);
}
