using System.Numerics;
using Proto;

namespace Server;

/// <summary>
/// Heroes walk and jump by themselves and report it; others see it. What a hero can't have done is refused, and he gets his place back.
/// </summary>
public sealed class Walks
{
    // Walking and jumping take time, and nobody has more of it than has passed. So much of it may be told at once: at first, and after a
    // line that held his reports back.
    private const float FirstSeconds = 1.5f + (HeadStart / 1000f);
    private const float MostSeconds = 6;

    // Clocks differ a little, and a player must not pay for it.
    private const float ClockSlack = 1.1f;

    // Others see a hero set off so many milliseconds late. His next report comes before the way that they know of ends, and he never halts.
    private const int HeadStart = 100;

    // Seconds of his way that others should know of.
    private const float Ahead = 0.35f;

    // Clients tell of a third of a second at once, which has few corners.
    private const int MostPoints = 100;

    // Who is stunned has walked on until he heard of it.
    private const int HearsWithin = 700;

    // Of a jump: what he walked on until it began.
    private const float JumpSlack = 300;

    // Two follow each other in the air; of a flight the shortest.
    private const float JumpSeconds = 0.4f;
    private const float FlightSeconds = 1.5f;

    private const int ThroughPoint = 1;
    private const int ByButton = 3;

    // By hero: the seconds that he had left at his last report, and when that was.
    private readonly Dictionary<long, (float Left, long Time)> _credits = [];
    private readonly World _world;
    private readonly Flights _flights;
    private readonly float _jumpDistance;

    public Walks(World world)
    {
        _world = world;
        _flights = new Flights(world.Files.Table("flightAct"));
        _jumpDistance = world.Files.Table("common")["player_jump_dis"].Number("value");
        world.On<Proto10400109>(Walk);
        world.On<Proto10400113>(Jump);
        world.On<Proto10400050>(TestWay);
    }

    private void Walk(Hero hero, Proto10400109 wish)
    {
        // Sent before he heard that he is on another map.
        if (wish.scene_id != hero.Land.Id)
            return;
        hero.Toward = wish.toward;
        if (wish.step_list.Count == 0)
        {
            hero.Land.Tell(hero, hero.WalkNotice([]), except: hero);
            return;
        }
        // Who sits behind somebody goes where he goes.
        if (hero.Carrier != null && hero.Carrier != hero)
            return;
        if (!MayMove(hero) || WayAlong(hero, wish.step_list) is not { } way || Gates.Bars(hero, way) || !TrySpend(hero, Ground.Length(hero.Place, way) / hero.Speed))
        {
            PutBack(hero, wish.step_list[^1]);
            return;
        }
        Show(hero, way);
        hero.Send(new Proto50400109 { scene_id = hero.Land.Id, coord = wish.step_list[^1] });
    }

    private void Show(Hero hero, List<Vector3> way)
    {
        if (hero.IsWalking)
        {
            if (way.Count > 0 && CutsCorner(hero, way[0]))
                way.Insert(0, hero.Goal);
            hero.Follow(way);
            hero.Land.Tell(hero, hero.WalkNotice(), except: hero);
            return;
        }
        hero.Follow(way, HeadStart);
        _world.After(HeadStart, () =>
        {
            if (hero.IsWalking)
                hero.Land.Tell(hero, hero.WalkNotice(), except: hero);
        });
    }

    /// <summary>The short way round a corner would bring him there before his next report, and others would see him halt.</summary>
    private static bool CutsCorner(Hero hero, Vector3 next)
    {
        var (place, goal) = (hero.Place, hero.Goal);
        return Ground.Distance(place, next) < hero.Speed * Ahead
            && Vector3.Dot((next - goal) with { Y = 0 }, (goal - place) with { Y = 0 }) >= 0
            && hero.Land.Ground.IsStraight(place, goal) && hero.Land.Ground.IsStraight(goal, next);
    }

    /// <param name="wish">Where he wanted to go: he may have set off somewhere else since.</param>
    private void PutBack(Hero hero, ProtoCoord wish)
    {
        // What he does not walk costs nothing, or he could not set off again.
        _credits[hero.Id] = (SecondsOf(hero), _world.Now);
        hero.Stop();
        hero.Send(new Proto50400109 { scene_id = hero.Land.Id, coord = wish, error_coord = Ground.Coord(hero.Place) });
    }

    private bool MayMove(Hero hero) => !hero.IsDead && (hero.CanMove || _world.Now - hero.HeldAt < HearsWithin);

    /// <summary>
    /// The points that he reports, with the corners that lie between them: whoever says that he went through a wall went around it. Null when
    /// no way leads there, or none that he has had the time for.
    /// </summary>
    private List<Vector3>? WayAlong(Hero hero, List<ProtoCoord> points)
    {
        var ground = hero.Land.Ground;
        var way = new List<Vector3>();
        var from = hero.Place;
        var most = SecondsOf(hero) * hero.Speed;
        var length = 0f;
        foreach (var point in points)
        {
            var to = Ground.PlaceOf(point);
            // First, since looking for a way takes long.
            if (length + Ground.Distance(from, to) > most || way.Count > MostPoints)
                return null;
            if (ground.IsStraight(from, to))
                way.Add(to);
            else if (ground.Way(from, to) is { } around)
                way.AddRange(around);
            else
                return null;
            length = Ground.Length(hero.Place, way);
            from = to;
        }
        return way;
    }

    private float SecondsOf(Hero hero)
    {
        var (left, time) = _credits.GetValueOrDefault(hero.Id, (FirstSeconds, _world.Now));
        // What he has reported before and not walked yet lies on this way, too.
        return Math.Min(MostSeconds, left + (hero.LeftToWalk / hero.Speed) + (ClockSlack * (_world.Now - time) / 1000f));
    }

    private bool TrySpend(Hero hero, float seconds)
    {
        var left = SecondsOf(hero);
        if (seconds > left)
            return false;
        _credits[hero.Id] = (left - seconds, _world.Now);
        return true;
    }

    private void Jump(Hero hero, Proto10400113 wish)
    {
        // His jump would take the mount along, and everybody on it.
        if (hero.Carrier != null && hero.Carrier != hero)
            return;
        hero.Arrive();
        var wished = new Vector3(wish.pixel_x, wish.pixel_y, wish.pixel_z);
        var coord = Ground.Coord(wished);
        var distance = Ground.Distance(hero.Place, wished);
        // Nobody jumps as far as wings carry.
        var isFlight = wish.action_type == ByButton && distance >= _jumpDistance + JumpSlack;
        var landing = !MayMove(hero) ? null : wish.action_type switch
        {
            ThroughPoint when TrySpend(hero, JumpSeconds) => LandingOf(hero, wished),
            ByButton when Gates.Bars(hero, [wished]) => null,
            ByButton when isFlight => _flights.CanReach(hero, wished) && TrySpend(hero, FlightSeconds) ? Beside(hero, wished) : null,
            ByButton when TrySpend(hero, JumpSeconds + (Math.Max(0, distance - _jumpDistance) / hero.Speed)) => Beside(hero, wished),
            _ => null,
        };
        if (landing is not { } place)
        {
            PutBack(hero, coord);
            return;
        }
        if (isFlight)
            hero.Tasks.Flew(hero.Land.Id);
        hero.Follow([]);
        hero.Toward = Ground.Direction(hero.Place, place);
        hero.Place = place;
        // Others see him fly over the points between.
        var shown = wish.action_type == ThroughPoint ? wished : place;
        var jump = new Proto80400214 { mover_id = hero.Id, action_type = wish.action_type, pixel_x = (int)shown.X, pixel_y = (int)shown.Y, pixel_z = (int)shown.Z };
        hero.Land.Tell(hero, jump, except: hero);
        // Where he came down nobody can stand, and he has to hear where he does.
        if (wish.action_type == ByButton && hero.Land.Ground.At(wished) == null)
            PutBack(hero, coord);
    }

    /// <summary>
    /// Where the jump point leads at which he stands, if he wants to go there or to one of the points on the way. Those hang in the air:
    /// whatever happens to him meanwhile, he must not be left there.
    /// </summary>
    private static Vector3? LandingOf(Hero hero, Vector3 wished) => hero.Land.Source["jumps"].Items
        .Where(jump => IsAt(hero.Place, jump) || IsAt(hero.Place, jump["to"]))
        .Where(jump => jump["mid"].Items.Append(jump["to"]).Any(point => IsAt(wished, point)))
        .Select(jump => hero.Land.Ground.At(Ground.PlaceOf(jump["to"])))
        .FirstOrDefault();

    private static bool IsAt(Vector3 place, Row point) => Ground.Distance(place, Ground.PlaceOf(point)) < JumpSlack;

    // Who comes out of the air on a roof or into a well stands beside it then.
    private static Vector3? Beside(Hero hero, Vector3 wished)
    {
        const int Steps = 100;
        return Enumerable.Range(0, Steps + 1).Select(step => hero.Land.Ground.At(Vector3.Lerp(wished, hero.Place, (float)step / Steps))).FirstOrDefault(static place => place != null);
    }

    private static void TestWay(Hero hero, Proto10400050 wish)
    {
        var reply = new Proto50400050();
        if (hero.Land.Ground.Way(hero.Place, Ground.PlaceOf(wish.goal)) is { } way)
            reply.steps.AddRange(way.Select(Ground.Coord));
        hero.Send(reply, reply.steps.Count > 0 ? 0 : 1);
    }
}
