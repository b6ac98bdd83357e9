using System.Numerics;
using Engine;

namespace Client;

/// <summary>What scripts do with characters without a class of its own.</summary>
public static partial class LuaUtil
{
    public static List<Vector3>? findPath(Vector3 st, Vector3 et) => Scene3DControl.getInstance().findPath(st, et);

    /// <summary>Lets a character act or keeps him from it, by the flags of the table.</summary>
    public static void setPlayerState(LuaTable lt)
    {
        using (lt)
        {
            var state = new ScriptValue(lt);
            var id = state["roleId"].IsMissing ? GlobalVar.roleId : state["roleId"].ToLong;
            if (ThingUtil.instance.getThingById(id) is not AnimalPlayer animal)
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
}
