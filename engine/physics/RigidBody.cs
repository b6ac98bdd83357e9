namespace Engine;

/// <summary>How heavy a thing is. Nothing falls or collides by itself here: the numbers are for those who ask.</summary>
public sealed class RigidBody : Component
{
    public float Mass { get; set; } = 1;
    public float Drag { get; set; }
    public float AngularDrag { get; set; }
}
