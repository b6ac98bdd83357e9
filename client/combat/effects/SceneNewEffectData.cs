namespace Client;

/// <summary>An effect that belongs to a map.</summary>
[NotBuilt]
public sealed class SceneNewEffectData;
