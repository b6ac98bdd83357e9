using System.Numerics;

namespace Client.Tests;

/// <summary>Tasks beside those that follow each other, as authors add them.</summary>
[Fresh]
public class TaskBoxTests
{
    [TestCase(720, 1440)]
    [TestCase(1600, 900)]
    public void All_that_were_taken_are_shown_and_numbers_may_have_gaps(int width, int height)
    {
        using var visitor = new Visitor(width, height);
        visitor.See("Dawnhaven");
        Visitor.Run("""require("task")[100] = { name = "Lost hammer", giver = 2002, taker = 2003, get = { id = 5002 }, count = 2, hint = "Wolves took it", text = "", done = "" }""");
        visitor.Play("Anna");
        visitor.Frames(60);
        visitor.See("Awake");
        Assert.That(visitor.Find("Lost hammer"), Is.Null, "nobody was asked yet");

        Tell("{ 1, 0 }, { 100, 2 }", "");
        visitor.See("Awake");
        visitor.See("Lost hammer  0 / 2");
        visitor.See("Wolves took it");
        visitor.Picture($"tasks-{width}");

        // The last one is offered when the others are done.
        Tell("", string.Join(", ", Enumerable.Range(1, 14)));
        visitor.See("Lost hammer");
        visitor.See("Talk to Hode the smith");
        Tell("", string.Join(", ", Enumerable.Range(1, 100)));
        visitor.See("Free to roam");
        Assert.Multiple(() =>
        {
            Assert.That(visitor.Find("Awake"), Is.Null);
            Assert.That(visitor.Errors, Is.Empty);
        });
    }

    /// <summary>On another map he does not know yet whom he will meet.</summary>
    [TestCase("{ 2, 3 }", "Turnip thieves")]
    [TestCase("{ 10, 3 }", "Fangs")]
    public void A_task_leads_an_archer_no_nearer_than_he_must(string task, string name)
    {
        using var visitor = new Visitor();
        visitor.Play("Anna", career: 3);
        Tell(task, "");
        visitor.Click(name);
        visitor.Until(static () => Foe != null && ThingUtil.instance.getRole()!.getMoveingLength() == 0, 60);
        Assert.That(Vector3.Distance(ThingUtil.instance.getRole()!.currentPoint, Foe!.currentPoint), Is.GreaterThan(300));
        Assert.That(visitor.Errors, Is.Empty);
    }

    private static ThingPlayer? Foe => ThingUtil.instance.getThingById(PlayerData.getInstance().selectedId);

    /// <summary>The server's list: the taken ones with how many they want, 1 that the table no longer has, and the numbers of those that are done.</summary>
    private static void Tell(string taken, string done) => Visitor.Run($$"""
        local list = { task_list = {}, task_finish = { {{done}} } }
        for i, task in ipairs { {{taken}}{{(taken.Length > 0 ? "," : "")}} { 999, 1 } } do
            list.task_list[i] = { task_id = task[1], cond_list = { { value = 0, final_value = task[2] } } }
        end
        require("world").hears[51400325](list)
        """);
}
