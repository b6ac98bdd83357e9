using Engine;

namespace Client;

/// <summary>What an activity leaves open meanwhile; the bits of an <see cref="ActionState"/>.</summary>
[Flags]
internal enum Open
{
    Nothing = 0,
    Move = 1 << AnConst.CAN_MOVE,
    Jump = 1 << AnConst.CAN_JUMP,
    Fight = 1 << AnConst.CAN_FIGHT,
    Rush = 1 << AnConst.CAN_RUSH,

    /// <summary>Walking may change the body's action.</summary>
    Action = 1 << AnConst.CAN_ACTION_CHANGE,

    /// <summary>The stick steers.</summary>
    Stick = 1 << AnConst.CAN_JOY_MOVE,

    /// <summary>The stick moves the thing; without it, it only turns it.</summary>
    Speed = 1 << AnConst.CAN_NORMAL_MOVE_SPEED,
    Flight = 1 << AnConst.CAN_FLIGHT,
}

/// <summary>
/// The activities that a moving thing is in, and so what it may begin: whatever all of them leave open. A timed activity stops
/// forbidding things at its end, but goes on until it is disabled.
/// </summary>
[Scripted]
public sealed class ActionControl
{
    private const Open Fresh = Open.Move | Open.Jump | Open.Fight | Open.Rush | Open.Stick | Open.Flight;

    private readonly ActionState[] states = new ActionState[AnConst.STATE_LEN];
    private readonly AnimalPlayer owner;

    public ActionControl(AnimalPlayer owner)
    {
        this.owner = owner;
        for (var i = 0; i < states.Length; i++)
            states[i] = new ActionState { value = (int)Fresh };
    }

    public bool isDoingAction(int state) => states[state].getState(AnConst.CUR);

    /// <param name="bit">One of the capabilities in <see cref="AnConst"/>.</param>
    public bool getCanDoAction(int bit)
    {
        if (owner.data is { isDead: true })
            return false;
        var now = Clock.Game;
        foreach (var state in states)
        {
            if (state.getState(AnConst.CUR) && (state.endTime == -1 || now < state.endTime) && !state.getState(bit))
                return false;
        }
        return true;
    }

    /// <param name="noMoveSpeed">Against its name: true lets the stick move the thing at its usual speed, false only turn it.</param>
    /// <param name="liftTime">Seconds; -1 for no end.</param>
    public void setActionState(
        int state, bool canMove, bool canFight, bool canRush, bool canJump, bool canChangeAction, bool canJoyMove, bool noMoveSpeed, float liftTime, bool canFlight) =>
        Begin(
            state,
            If(canMove, Open.Move) | If(canFight, Open.Fight) | If(canRush, Open.Rush) | If(canJump, Open.Jump) | If(canChangeAction, Open.Action)
                | If(canJoyMove, Open.Stick) | If(noMoveSpeed, Open.Speed) | If(canFlight, Open.Flight),
            liftTime);

    /// <summary>Lets a character act or keeps him from it, by the flags of a table; the own role, if it names nobody.</summary>
    internal static void SetByScript(LuaTable flags)
    {
        using (flags)
        {
            var state = new ScriptValue(flags);
            var id = state["roleId"].IsMissing ? Session.RoleId : state["roleId"].ToLong;
            if (Things.Find(id) is not AnimalPlayer animal)
                return;
            if (!state["isOn"].Bool)
            {
                animal.ac.disableActionState(state["state"].Int);
                return;
            }
            animal.ac.setActionState(
                state["state"].Int, state["canMove"].Bool, state["canFight"].Bool, state["canRush"].Bool, state["canJump"].Bool, state["canChangeAction"].Bool,
                state["canJoyMove"].Bool, state["noMoveSpeed"].Bool, state["lastTime"].Int, !state["canFlight"].IsMissing && state["canFlight"].Bool);
        }
    }

    /// <summary>An activity begins, or begins anew.</summary>
    /// <param name="state">One of the activities in <see cref="AnConst"/>.</param>
    internal void Begin(int state, Open open, float seconds = -1)
    {
        states[state].value = (int)open | (1 << AnConst.CUR);
        states[state].endTime = seconds == -1 ? -1 : Clock.Game + seconds;
    }

    public void disableActionState(int state) => states[state].setState(AnConst.CUR, false);

    private static Open If(bool allowed, Open what) => allowed ? what : Open.Nothing;
}
