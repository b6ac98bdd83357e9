using System.Numerics;
using Engine;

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
        visitor.Until(static () => Foe != null, 60);
        var (role, place) = (ThingUtil.instance.getRole()!, Foe!.currentPoint);
        Vector3? free = null;
        visitor.Until(() =>
        {
            // Rocks may stand between.
            if (free == null && Vector3.Distance(role.currentPoint, place) < 700 && Scene3DControl.getInstance().CanWalkThePath(place, role.currentPoint))
                free = role.currentPoint;
            return role.getMoveingLength() == 0;
        });
        Assert.That(Vector3.Distance(role.currentPoint, free ?? role.currentPoint), Is.LessThan(150));
        Assert.That(visitor.Errors, Is.Empty);
    }

    /// <summary>The last blow of a foe may throw him up just as the task tells where to go next.</summary>
    [TestCase("require('server').send(11499999, { cmd_name = 'spell', param1 = 403, param2 = 1500 })")]
    [TestCase("require('server').send(11499999, { cmd_name = 'spell', param1 = 404, param2 = 1500 })")]
    [TestCase("MsgUtil.callFunc('PLAYER_JUMP_CLICK', nil)")]
    public void A_press_counts_also_while_he_can_t_walk(string trouble)
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.Frames(60);
        var task = visitor.See("Talk to Elder");
        Visitor.Run(trouble);
        visitor.Until(static () => ThingUtil.instance.getRole() is { } role && (role.isJumping() || !role.anData!.getBuffCanDo(AnConst.CAN_MOVE)));
        visitor.ClickAt(task.Object.ToWorld(new Vector3(task.LocalRect.Center, 0)));
        visitor.See("You slept long");
        Assert.That(visitor.Errors, Is.Empty);
    }

    [Test]
    public void Who_has_begun_to_do_something_himself_is_not_led_on_after_a_fright()
    {
        using var visitor = new Visitor();
        visitor.Play("Anna");
        visitor.Frames(60);
        visitor.Click("Talk to Elder");
        visitor.Press(Key.Space);
        Visitor.Master("spell", 401, 500);
        visitor.Until(static () => ThingUtil.instance.getRole()!.anData!.getBuffKongJu() != null);
        visitor.Until(static () => ThingUtil.instance.getRole()!.anData!.getBuffKongJu() == null);
        visitor.Frames(200);
        Assert.That(visitor.Find("You slept long"), Is.Null);
        // Between two maps, or after a lost line, there is no hero to send.
        Visitor.Run("ThingUtil.instance:removeThing(GlobalVar.roleId) c_excuTask(1)");
        visitor.Frames(5);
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
