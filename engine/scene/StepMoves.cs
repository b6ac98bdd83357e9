using System.Numerics;

namespace Engine;

/// <summary>
/// Shows smoothly what fixed steps move. Game code only sets places in its fixed steps and need not know of it: 50 steps a second
/// against 60 or 144 frames would judder, so each frame draws an object, the camera too, between its places after the last two steps.
/// <list type="bullet">
/// <item>Late frames and the drawing see the shown place; everything else in the frame sees the true one.</item>
/// <item>A place that is set outside a fixed step counts and is shown at once, and so is that of an object which is new, has just
/// been switched on or has got another parent.</item>
/// <item>More than <see cref="LongestWay"/> in one step is a jump and never smears; <see cref="SceneObject.Jump"/> says so for a shorter one.</item>
/// </list>
/// </summary>
internal sealed class StepMoves
{
    /// <summary>In the world, for one step: 100 m a second.</summary>
    private const float LongestWay = 2;

    private static readonly List<StepMoves> Moves = [];
    private static readonly Stack<StepMoves> Free = new();

    private SceneObject _object = null!;
    private Vector3 _position;
    private Quaternion _rotation;
    private Vector3 _truePosition;
    private Quaternion _trueRotation;

    /// <summary>Whether a fixed step is running.</summary>
    public static bool InStep { get; private set; }

    /// <summary>Counts the steps, so that objects can tell what has happened to them in this one.</summary>
    public static int Step { get; private set; } = 1;

    public bool MovesPosition { get; set; }

    public bool MovesRotation { get; set; }

    public static StepMoves Begin(SceneObject thing)
    {
        var move = Free.TryPop(out var free) ? free : new StepMoves();
        move._object = thing;
        move._position = thing.LocalPosition;
        move._rotation = thing.LocalRotation;
        move.MovesPosition = false;
        move.MovesRotation = false;
        Moves.Add(move);
        return move;
    }

    public static void BeginStep()
    {
        foreach (var move in Moves)
        {
            move._object.ForgetMove();
            Free.Push(move);
        }
        Moves.Clear();
        Step++;
        InStep = true;
    }

    public static void EndStep() => InStep = false;

    /// <summary>Puts all that the last step moved where this frame shows it.</summary>
    public static void Show()
    {
        foreach (var move in Moves)
            move.ShowOne(Clock.StepPart);
    }

    public static void ShowTrue()
    {
        foreach (var move in Moves)
        {
            if (move.MovesPosition || move.MovesRotation)
                move._object.SetShown(move.MovesPosition ? move._truePosition : null, move.MovesRotation ? move._trueRotation : null);
        }
    }

    private void ShowOne(float part)
    {
        if (!MovesPosition && !MovesRotation)
            return;
        _truePosition = _object.LocalPosition;
        _trueRotation = _object.LocalRotation;
        var way = _truePosition - _position;
        if (_object.Parent is { } parent)
            way = Vector3.TransformNormal(way, parent.LocalToWorld);
        if (way.LengthSquared() > LongestWay * LongestWay)
        {
            MovesPosition = false;
            MovesRotation = false;
            return;
        }
        _object.SetShown(
            MovesPosition ? Vector3.Lerp(_position, _truePosition, part) : null,
            MovesRotation ? Quaternion.Slerp(_rotation, _trueRotation, part) : null);
    }
}
