using System.Numerics;
using Engine;

namespace Client;

/// <summary>
/// A flight along configured curves, where the map allows one: some steps, each of several parts. The button begins each step; at the
/// end the flyer glides down to the ground.
/// </summary>
internal sealed class FlightMotion(AnimalPlayer owner) : Motion(owner, AnConst.STATE_FLIGHT)
{
    private const int LowestHeight = -500;

    private List<FlightActVo> curFlightActionList = [];
    private FlightActVo? curFlightVo;
    private int curFlightActionListIdx;
    private int curFlightStep;
    private double _flightStartTime;
    private Vector3 _flightStartPos;
    private float _flightStartDir;

    // Where the flight began, and the height at which it is given up.
    private Vector3 _takeOff;
    private int flightDownPos;

    private static int Map(string key) => LuaConfigUtil.getConfigInt("tb_scene", Hero.Data.scene_id, key);

    private float Time => (float)Math.Max(Clock.Game - _flightStartTime, 0);

    /// <summary>Begins the next step, if it may begin now.</summary>
    public void Next()
    {
        if (Owner.data is not { isDead: false } || Map("flight") != 1 || (IsRunning && curFlightVo?.canFlightNext(Time) == false))
            return;
        var parts = FlightUtil.getInstance().getFlightByStep(curFlightStep + 1);
        if (parts.Count == 0)
            return;
        if (curFlightStep == 0)
        {
            _takeOff = Owner.currentPoint;
            Owner.TakeOffFrom(_takeOff);
        }
        curFlightStep++;
        curFlightActionList = parts;
        curFlightActionListIdx = 1;
        flightDownPos = Map("flightDownPos") is not 0 and var height ? height : LowestHeight;
        Owner.disableMoveState(true);
        Owner.ac.disableActionState(AnConst.STATE_RUSH);
        Owner.ac.disableActionState(AnConst.STATE_COLLECT);
        // From where he is seen, a little above the ground, or a gentle rise would end there at once.
        Enter(parts[0], Owner.currentShowPoint * Direction2D.MAP_RATE_MUL);
        Owner.ShowTrails();
        ShowPet(false);
    }

    private void Enter(FlightActVo part, Vector3 from)
    {
        curFlightVo = part;
        _flightStartPos = from;
        _flightStartTime = Clock.Game;
        _flightStartDir = Owner.direction;
        Begin(Open.Flight
            | (part.canMove ? Open.Move : Open.Nothing)
            | (part.canJoyMove ? Open.Stick : Open.Nothing)
            | (part.noMoveSpeed ? Open.Speed : Open.Nothing));
        Act();
    }

    private void Act()
    {
        var action = curFlightVo!.getShowActIdx(Owner.curAction, Time);
        if (action != Owner.curAction)
            Owner.Act(action);
    }

    public override void Step(float deltaTime)
    {
        // Nobody dead flies.
        if (curFlightVo is not { } part || Owner.data is not { isDead: false })
        {
            Finish();
            return;
        }
        // Begun in this frame, it is ahead of the frame's steps, and still on the ground.
        if (Time == 0)
            return;
        var ground = Utils.GetGroundY3(Owner.currentPoint / Direction2D.MAP_RATE_MUL, 0.03f, 10000, 1000) * Direction2D.MAP_RATE_MUL;
        if (Time >= part.time)
        {
            GoOn(part, ground);
            return;
        }
        var place = part.getShowPos(_flightStartPos, Owner.direction, Time);
        if (ground >= place.Y)
        {
            Place(place with { Y = ground }, true);
            Finish();
        }
        else if (place.Y <= flightDownPos)
        {
            Place(_takeOff, true);
            Finish();
        }
        else
        {
            Act();
            Place(place, true);
        }
    }

    private void GoOn(FlightActVo last, float ground)
    {
        var place = Owner.currentShowPoint * Direction2D.MAP_RATE_MUL;
        if (curFlightActionListIdx < curFlightActionList.Count)
            Enter(curFlightActionList[curFlightActionListIdx++], place);
        else if (ground < place.Y && FlightUtil.getInstance().getFlightVoById(last.endIdx) is { time: > 0 } glide)
            Enter(glide, place);
        else
            Finish();
    }

    /// <summary>What is left of the flight turns with the flyer.</summary>
    public void Turn(float direction)
    {
        var (sin, cos) = MathF.SinCos((direction - _flightStartDir) * MathF.PI / 180);
        var middle = Owner.currentPoint;
        var way = _flightStartPos - middle;
        _flightStartPos = new Vector3(middle.X + (cos * way.X) - (sin * way.Z), _flightStartPos.Y, middle.Z + (sin * way.X) + (cos * way.Z));
        _flightStartDir = direction;
    }

    public void Shift(Vector3 way) => _flightStartPos += way;

    public void Finish()
    {
        Clear();
        End();
        Owner.HideTrails();
        Owner.Act(AnConst.STAND);
        // Out of the air, he stands on what lies below, or beside it: nobody could leave a roof.
        Place(Scene3DControl.getInstance().OnGround(Owner.currentPoint), true);
        MsgUtil.callFunc("PLAYER_FLIGHT_COMPLETE");
    }

    protected override void Land()
    {
        Clear();
        Owner.HideTrails();
        Place(_takeOff, true);
    }

    private void Clear()
    {
        ShowPet(true);
        curFlightVo = null;
        curFlightActionList = [];
        curFlightStep = 0;
    }

    private void ShowPet(bool value)
    {
        if (Owner.data is MpData { pet_id: not 0 } known && Things.Find(known.pet_id)?.root is { } pet && pet.Exists())
            pet.Active = value;
    }
}
