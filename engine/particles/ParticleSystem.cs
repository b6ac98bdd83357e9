using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>From where particles come: a point, a ball, a ring on the ground, a disc, or a cone that opens upwards.</summary>
public enum ParticleShape
{
    Point,
    Sphere,
    Ring,
    Disc,
    Cone,
}

public enum ParticleFacing
{
    /// <summary>Turned to the camera.</summary>
    Camera,

    /// <summary>Upright, turned about the vertical axis.</summary>
    Upright,

    /// <summary>Flat on the ground.</summary>
    Ground,

    /// <summary>Drawn out along the way it flies.</summary>
    Flight,
}

/// <summary>Which scale makes the particles larger: that of the whole tree above, the object's own, or none.</summary>
public enum ParticleScaling
{
    Hierarchy,
    Local,
    None,
}

/// <summary>A value between two limits, drawn anew for each particle.</summary>
public record struct Spread(float From, float To)
{
    public static implicit operator Spread(float value) => new(value, value);

    public readonly float Draw(Random random) => From + ((To - From) * random.NextSingle());
}

/// <summary>
/// Fire, smoke, sparks, magic: many small pictures with a life of their own. What particles do is data; a system that is
/// switched off and on begins anew. Particles go up the object's y axis.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    private struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public float Angle;
        public float Turn;
    }

    private const int MostWarmSteps = 100;

    private readonly Random _random = new();
    private readonly ViewMeshes _meshes = new();
    private Particle[] _particles = [];
    private int _count;
    private float _seconds;
    private float _due;
    private bool _isPlaying;
    private bool _startsSoon;
    private Bounds _bounds;

    // ---- how many

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; } = 10;

    /// <summary>Particles at once when it begins, and again with each loop.</summary>
    public int Burst { get; set; }

    public int Most { get; set; } = 200;

    /// <summary>Seconds until the first ones come.</summary>
    public float Delay { get; set; }

    /// <summary>How long new ones come, in seconds.</summary>
    public float Duration { get; set; } = 5;

    public bool Loops { get; set; } = true;

    public bool PlaysAtStart { get; set; } = true;

    /// <summary>Starts as if it had been running for a while.</summary>
    public bool IsWarm { get; set; }

    // ---- how each begins

    public ParticleShape Shape { get; set; }

    public float Radius { get; set; } = 0.2f;

    /// <summary>How far the cone opens, in degrees from its axis.</summary>
    public float ConeAngle { get; set; } = 15;

    public Spread Life { get; set; } = 1;

    public Spread Speed { get; set; } = 1;

    public Spread Size { get; set; } = 0.2f;

    /// <summary>Degrees.</summary>
    public Spread Angle { get; set; }

    /// <summary>Degrees a second.</summary>
    public Spread Turn { get; set; }

    // ---- how they go on

    /// <summary>Colours over a life, evenly spread.</summary>
    public Color[] Colors { get; set; } = [Color.White, Color.White with { A = 0 }];

    /// <summary>How the size changes over a life, from 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }

    /// <summary>Constant push in the world: gravity, wind, hot air.</summary>
    public Vector3 Force { get; set; }

    /// <summary>The part of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Particles stay behind when the object moves on.</summary>
    public bool InWorld { get; set; } = true;

    public ParticleFacing Facing { get; set; }

    /// <summary>For <see cref="ParticleFacing.Flight"/>: length by width.</summary>
    public float Stretch { get; set; } = 3;

    public ParticleScaling Scaling { get; set; }

    /// <summary>How fast time passes for it.</summary>
    public float SimulationSpeed { get; set; } = 1;

    // ---- control

    [NotData]
    public bool IsPaused { get; private set; }

    public int Count => _count;

    /// <summary>New ones are coming or old ones are left.</summary>
    public bool IsAlive => _isPlaying || _startsSoon || _count > 0;

    /// <summary>Goes on after a pause, or begins anew.</summary>
    public void Play()
    {
        if (IsPaused)
        {
            IsPaused = false;
            return;
        }
        _isPlaying = true;
        _startsSoon = false;
        _seconds = -Delay;
        _due = Burst;
        if (!IsWarm)
            return;
        var step = MathF.Max(0.05f, Life.To / MostWarmSteps);
        for (var passed = 0f; passed < Life.To; passed += step)
            Simulate(step);
    }

    public void Pause() => IsPaused = true;

    /// <summary>No new ones come; those that are there live on.</summary>
    public void Stop() => _isPlaying = _startsSoon = false;

    public void Clear() => _count = 0;

    protected internal override void Switched(bool on)
    {
        base.Switched(on);
        if (!on)
            return;
        IsPaused = false;
        Clear();
        // Whoever has just made it still tells what it shall do.
        _startsSoon = PlaysAtStart;
    }

    protected internal override void Animate()
    {
        if (_startsSoon && !IsPaused)
            Play();
        if (!IsPaused && IsAlive)
            Simulate(Clock.FrameSeconds * SimulationSpeed);
    }

    protected override void Add(Camera camera, DrawList list)
    {
        if (_count == 0 || !camera.Sees(Bounds))
            return;
        var mesh = _meshes.For(list);
        Build(camera, mesh);
        AddParts(list, mesh, InWorld ? Matrix4x4.Identity : Placement(), _bounds.Center, -1);
    }

    public override Bounds Bounds => _bounds;

    // ---- life

    private void Simulate(float seconds)
    {
        Age(seconds);
        if (_isPlaying)
            Emit(seconds);
        MeasureBounds();
    }

    private void Age(float seconds)
    {
        var kept = MathF.Max(1 - (Drag * seconds), 0);
        var push = (InWorld ? Force : Object.DirectionToLocal(Force)) * seconds;
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
            {
                particle = _particles[--_count];
                i--;
                continue;
            }
            particle.Velocity = (particle.Velocity + push) * kept;
            particle.Position += particle.Velocity * seconds;
            particle.Angle += particle.Turn * seconds;
        }
    }

    private void Emit(float seconds)
    {
        _seconds += seconds;
        if (_seconds < 0)
            return;
        if (_seconds >= Duration)
        {
            _isPlaying = Loops;
            _seconds %= MathF.Max(Duration, 0.01f);
            _due += Loops ? Burst : 0;
        }
        _due += Rate * seconds;
        if (_particles.Length < Most)
            MakeRoom();
        var frame = InWorld ? Placement() : Matrix4x4.Identity;
        for (var coming = (int)MathF.Min(_due, Most - _count); coming > 0; coming--)
            _particles[_count++] = Make(frame, _random.NextSingle() * seconds);
        // Those that find no room don't come later.
        _due -= MathF.Floor(_due);
    }

    private void MakeRoom()
    {
        var room = ArrayPool<Particle>.Shared.Rent(Most);
        _particles.AsSpan(0, _count).CopyTo(room);
        GiveBack();
        _particles = room;
    }

    /// <summary>A battle makes and ends effects in each second: their room goes from one to the next.</summary>
    private void GiveBack()
    {
        if (_particles.Length > 0)
            ArrayPool<Particle>.Shared.Return(_particles);
        _particles = [];
    }

    private Particle Make(in Matrix4x4 frame, float age)
    {
        var (sin, cos) = MathF.SinCos(_random.NextSingle() * MathF.Tau);
        var around = new Vector3(cos, 0, sin);
        var (position, direction) = (Vector3.Zero, Vector3.UnitY);
        switch (Shape)
        {
            case ParticleShape.Sphere:
                var height = (_random.NextSingle() * 2) - 1;
                direction = (around * MathF.Sqrt(1 - (height * height))) + new Vector3(0, height, 0);
                position = direction * Radius * MathF.Cbrt(_random.NextSingle());
                break;
            case ParticleShape.Ring:
                position = around * Radius;
                break;
            case ParticleShape.Disc:
                position = around * Radius * MathF.Sqrt(_random.NextSingle());
                break;
            case ParticleShape.Cone:
                var part = MathF.Sqrt(_random.NextSingle());
                position = around * Radius * part;
                var (outwards, upwards) = MathF.SinCos(ConeAngle * part * MathF.PI / 180);
                direction = (around * outwards) + new Vector3(0, upwards, 0);
                break;
        }
        var velocity = Vector3.TransformNormal(direction, frame) * Speed.Draw(_random);
        return new Particle
        {
            Position = Vector3.Transform(position, frame) + (velocity * age),
            Velocity = velocity,
            Age = age,
            Life = MathF.Max(Life.Draw(_random), 0.01f),
            Size = Size.Draw(_random) * (InWorld ? Scale : 1),
            Angle = Angle.Draw(_random) * MathF.PI / 180,
            Turn = Turn.Draw(_random) * MathF.PI / 180,
        };
    }

    private float Scale => Scaling switch
    {
        ParticleScaling.Hierarchy => Object.WorldScale.Y,
        ParticleScaling.Local => Object.LocalScale.Y,
        _ => 1,
    };

    /// <summary>The object's place with the scale that counts.</summary>
    private Matrix4x4 Placement() =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Object.Rotation) * Matrix4x4.CreateTranslation(Object.Position);

    private void MeasureBounds()
    {
        if (_count == 0)
            return;
        var (min, max) = (_particles[0].Position, _particles[0].Position);
        foreach (ref var particle in _particles.AsSpan(0, _count))
        {
            min = Vector3.Min(min, particle.Position);
            max = Vector3.Max(max, particle.Position);
        }
        var margin = new Vector3(Size.To * Scale * (Facing == ParticleFacing.Flight ? Stretch : 1));
        _bounds = Bounds.Between(min - margin, max + margin);
        if (!InWorld)
            _bounds = _bounds.Moved(Placement());
    }

    // ---- looks

    private void Build(Camera camera, Mesh mesh)
    {
        var vertices = mesh.SetQuads(_count);
        var view = InWorld ? camera.Object.Rotation : Quaternion.Conjugate(Object.Rotation) * camera.Object.Rotation;
        var (right, up, forward) = (Turned(Vector3.UnitX), Turned(Vector3.UnitY), Turned(Vector3.UnitZ));
        if (Facing == ParticleFacing.Ground)
            (right, up) = (Vector3.UnitX, Vector3.UnitZ);
        else if (Facing == ParticleFacing.Upright)
            up = Vector3.UnitY;
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var part = particle.Age / particle.Life;
            var half = particle.Size / 2 * (SizeOverLife?.At(part) ?? 1);
            Vector3 x, y;
            if (Facing == ParticleFacing.Flight && particle.Velocity.LengthSquared() > 1e-6f)
            {
                y = Vector3.Normalize(particle.Velocity);
                x = Vector3.Cross(y, forward);
                x = x.LengthSquared() > 1e-6f ? Vector3.Normalize(x) * half : right * half;
                y *= half * Stretch;
            }
            else
            {
                var (sin, cos) = MathF.SinCos(particle.Angle);
                x = ((right * cos) + (up * sin)) * half;
                y = ((up * cos) - (right * sin)) * half;
            }
            var color = Vertex.Pack(ColorAt(part));
            var (at, middle) = (i * 4, particle.Position);
            vertices[at] = new Vertex(middle - x - y, -forward, new Vector2(0, 0), color);
            vertices[at + 1] = new Vertex(middle - x + y, -forward, new Vector2(0, 1), color);
            vertices[at + 2] = new Vertex(middle + x + y, -forward, new Vector2(1, 1), color);
            vertices[at + 3] = new Vertex(middle + x - y, -forward, new Vector2(1, 0), color);
        }

        Vector3 Turned(Vector3 axis) => Vector3.Transform(axis, view);
    }

    private Vector4 ColorAt(float part)
    {
        if (Colors.Length < 2)
            return Colors.Length == 0 ? Vector4.One : Colors[0].Vector;
        var at = part * (Colors.Length - 1);
        var first = Math.Min((int)at, Colors.Length - 2);
        return Vector4.Lerp(Colors[first].Vector, Colors[first + 1].Vector, at - first);
    }

    protected internal override void Destroyed()
    {
        _meshes.Destroy();
        _count = 0;
        GiveBack();
    }
}
