/*
 * Checks flight paths against small tables written in Lua, so that each expected place can be
 * worked out by hand. One test reads a part with curves and timed actions, the other asks simple
 * rows for their place after one second.
 */
using System.Globalization;
using System.Numerics;

namespace Client.Tests;

/// <summary>Where a flight has come to after some time, and what the flyer does there.</summary>
[Fresh]
public class FlightPathTests
{
    private const string Tables = """
        flightAct = {
            [1] = {
                time = 2, nextFlightStartTime = 5, bNextFlight = 1,
                action = { { actionId = 12, actionStartTime = 1 }, { actionId = 10, actionStartTime = 0.5 }, { actionId = 13, actionStartTime = 1 } },
                vKeys = { { time = 0, value = 0, outTangent = 1 }, { time = 1, value = 1, inTangent = 1 } },
                hKeys = { { time = 0, value = 0, outTangent = 2 }, { time = 2, value = 4, inTangent = 2 } },
            },
        },
        flightCommon = { flight_actionInfo_len = { value = 1 }, flight_actionInfo_1 = { arr = { 1, 0, 1 } } },
        flightAction = {
            [1] = { type = 1, speed = 500, accSpeed = 0, distance = 300, height = 400 },
            [2] = { type = 2, speed = 500, accSpeed = 0, distance = 300, height = 400 },
            [3] = { type = 3, distance = 1000, height = 400 },
            [4] = { type = 4, speed = 100, accSpeed = 1000, distance = 300, height = 400 },
            [5] = { type = 1, speed = 500 },
        }
        """;

    /// <summary>
    /// NUnit shares one instance among the tests of a class unless told otherwise, and End disposes
    /// this world after each test. The fixture therefore relies on Fresh for a new instance.
    /// </summary>
    private readonly SmallWorld _world = new(Tables);

    [TearDown]
    public void End() => _world.Dispose();

    [Test]
    public void Curves_lead_up_and_ahead_and_stay_flat_after_their_last_key()
    {
        var part = FlightUtil.getInstance().getFlightVoById(1)!;
        var place = part.getShowPos(new Vector3(100, 0, 0), 90, 1.5f);
        // At 1.5 s the upward curve has passed its last key and stays at 1, while the forward one,
        // with slope 2, is at 3. A curve's unit is 1000 map units, and direction 90 points along
        // z.
        Assert.That(Vector3.Distance(place, new Vector3(100, 1000, 3000)), Is.LessThan(1));
        // Before 0.5 s nothing has started and the given 7 comes back. At 1.5 s both 12 and 13
        // have started at 1, and the later in the list wins.
        Assert.That(new[] { 0.2f, 0.7f, 1.5f }.Select(time => part.getShowActIdx(7, time)), Is.EqualTo(new[] { 7, 10, 13 }));
        // The part's time of 2 decides here, although nextFlightStartTime is 5.
        Assert.That((part.canFlightNext(1.9f), part.canFlightNext(2)), Is.EqualTo((false, true)));
        // The row 1, 0, 1 yields two parts for step 1, and steps without a row give an empty list.
        Assert.That(Enumerable.Range(0, 3).Select(static step => FlightUtil.getInstance().getFlightByStep(step).Count), Is.EqualTo(new[] { 0, 2, 0 }));
    }

    // After a second, flying along z. The throw is too weak for its height and goes straight up.
    [TestCase(1, ExpectedResult = "0 400 300")]
    [TestCase(2, ExpectedResult = "0 -400 300")]
    [TestCase(3, ExpectedResult = "0 0 1000")]
    [TestCase(4, ExpectedResult = "0 -400 0")]
    [TestCase(5, ExpectedResult = "0 0 0")]
    [TestCase(9, ExpectedResult = "0 0 0")]
    public string Simple_paths_follow_their_rows(int row)
    {
        // In rows 1 and 2, 300 ahead and 400 up or down make a way of 500, done in one second at
        // speed 500. Row 4 comes to 100 - 1000 / 2 = -400. Row 5 has no way and row 9 doesn't
        // exist, so both stay at the start.
        var place = new FlightVo(row).getShowPos(Vector3.Zero, Vector3.Zero, 90, 90, 1);
        // The cast to int also turns a negative zero into 0, which would otherwise print as "-0".
        return string.Join(" ", new[] { place.X, place.Y, place.Z }.Select(static axis => ((int)MathF.Round(axis)).ToString(CultureInfo.InvariantCulture)));
    }
}
