/*
 * Reads flight parts and steps from the configuration when first asked and keeps them for the
 * whole run. getFlightByStep builds its lists through getFlightVoById, so steps that name the same
 * id share one FlightActVo.
 */
namespace Client;

/// <summary>The parts of flights, and which of them make up each step; the table "flightCommon" says it.</summary>
public sealed class FlightUtil
{
    private const string Table = "flightCommon";

    private static readonly FlightUtil _instance = new();

    private readonly Dictionary<int, FlightActVo> fightDic = [];
    private readonly Dictionary<int, List<FlightActVo>> fightStepDic = [];

    public static FlightUtil getInstance() => _instance;

    /// <summary>How many steps a flight has.</summary>
    public int flightLen => LuaConfigUtil.getConfigInt(Table, "flight_actionInfo_len", "value");

    public int endDropFlightId => LuaConfigUtil.getConfigInt(Table, "flight_actionInfo_end", "value");

    public FlightActVo? getFlightVoById(int id)
    {
        // Ids below 1 stand for no part, as in an endIdx of 0.
        if (id < 1)
            return null;
        if (!fightDic.TryGetValue(id, out var part))
            fightDic[id] = part = new FlightActVo(id);
        return part;
    }

    /// <param name="Step">From 1.</param>
    public List<FlightActVo> getFlightByStep(int Step)
    {
        // An empty list tells FlightMotion.Next that no further step exists: with a flightLen of
        // 3, step 4 ends here.
        if (Step < 1 || Step > flightLen)
            return [];
        if (!fightStepDic.TryGetValue(Step, out var parts))
        {
            var row = $"flight_actionInfo_{Step}";
            // Ids without a part drop out, so 11, 0, 12 give two parts. The list is kept and
            // handed out itself; callers must not change it.
            fightStepDic[Step] = parts = [.. Enumerable.Range(1, LuaConfigUtil.getConfigLen(Table, row, "arr"))
                .Select(i => getFlightVoById(LuaConfigUtil.getConfigInt(Table, row, "arr", i)))
                .OfType<FlightActVo>()];
        }
        return parts;
    }
}
