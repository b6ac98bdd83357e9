using System.Numerics;
using Proto;

namespace Server;

/// <summary>Somebody on a map: stands, walks along points, and is seen by the players around.</summary>
public abstract class Being(long id)
{
    private readonly Queue<Vector3> _steps = [];
    private long _setsOff;

    public long Id { get; } = id;

    /// <summary>Set by <see cref="Server.Land.Add"/>.</summary>
    public Land Land { get; internal set; } = null!;

    public Vector3 Place { get; protected internal set; }

    /// <summary>In degrees: 0 is east, 90 north.</summary>
    public float Toward { get; set; }

    /// <summary>Map units a second.</summary>
    public int Speed { get; set; }

    /// <summary>The speed as it is now.</summary>
    public virtual float Pace => Speed;

    public bool IsWalking => _steps.Count > 0;

    /// <summary>Where the walk ends. A hero's player sees him there already: what he asks for is judged from there.</summary>
    public Vector3 Goal => IsWalking ? _steps.Last() : Place;

    /// <summary>The length of the walk that lies ahead.</summary>
    public float LeftToWalk => Ground.Length(Place, _steps);

    /// <summary>What a client is told when it comes into sight.</summary>
    public virtual IEnumerable<ProtoMessage> Appearance()
    {
        yield return LookNotice();
        if (IsWalking)
            yield return WalkNotice();
    }

    protected abstract ProtoMessage LookNotice();

    /// <param name="delay">Milliseconds until the walk begins.</param>
    public void Follow(IEnumerable<Vector3> steps, int delay = 0)
    {
        if (delay > 0)
            _setsOff = Land.World.Now + delay;
        _steps.Clear();
        foreach (var step in steps)
            _steps.Enqueue(step);
    }

    /// <summary>Walks there by itself, and tells who sees it. False when no way leads there.</summary>
    public bool WalkTo(Vector3 goal)
    {
        if (Land.Ground.Way(Place, goal) is not { } way)
            return false;
        Follow(way);
        Land.Tell(this, WalkNotice(way));
        return true;
    }

    public void Stop()
    {
        if (!IsWalking)
            return;
        _steps.Clear();
        Land.Tell(this, WalkNotice([Place]));
    }

    /// <summary>The rest of the walk, for those who see it.</summary>
    public ProtoMessage WalkNotice() => WalkNotice(_steps);

    public ProtoMessage WalkNotice(IEnumerable<Vector3> steps)
    {
        var walk = new Proto80400105 { mover_id = Id, toward = (int)Toward };
        walk.step_list.AddRange(steps.Select(Ground.Coord));
        return walk;
    }

    public virtual void Step(float seconds)
    {
        if (Land.World.Now <= _setsOff)
            return;
        var left = Pace * seconds;
        while (left > 0 && _steps.TryPeek(out var next))
        {
            var distance = Ground.Distance(Place, next);
            if (distance > 1)
                Toward = Ground.Direction(Place, next);
            if (distance > left)
            {
                Place = Vector3.Lerp(Place, next, left / distance);
                return;
            }
            Place = next;
            left -= distance;
            _steps.Dequeue();
        }
    }
}
