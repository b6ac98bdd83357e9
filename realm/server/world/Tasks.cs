using Proto;

namespace Server;

/// <summary>How far a hero is with a task, as it is stored.</summary>
public sealed class TaskProgress
{
    public int Task { get; set; }

    public int Count { get; set; }
}

/// <summary>A hero's tasks. The table "task" says what each one counts, what it brings, and which other one has to be done before.</summary>
public sealed class Tasks(Hero hero, Row table, List<TaskProgress> open, HashSet<int> finished)
{
    private const int Changed = 1;
    private const int Finished = 2;

    public static void Listen(World world)
    {
        world.On<Proto11400326>(static (hero, wish) => hero.Tasks.Accept(wish.task_id));
        world.On<Proto11400328>(static (hero, wish) => hero.Tasks.Finish(wish.task_id));
    }

    public void Killed(int monster) => Progress("kill", monster, 1);

    /// <summary>He has more of it, or less.</summary>
    public void Carries(int item)
    {
        foreach (var task in open.Where(task => table[task.Task]["get"].Int("id") == item))
            Tell(task, Changed);
    }

    public void Reached(int map) => Progress("reach", map, 1);

    /// <summary>A cart is where it belongs. There is no second one: whoever has not yet taken the task that asks for it has it now.</summary>
    public void Led(int cart)
    {
        foreach (var (id, _) in table.Numbered.Where(task => task.Row["lead"].Int("id") == cart))
            Accept(id);
        Progress("lead", cart, 1);
    }

    public void Flew(int map) => Progress("fly", map, 1);

    /// <summary>He has taken that task, or done it.</summary>
    public bool Has(int task) => finished.Contains(task) || open.Exists(known => known.Task == task);

    public Proto51400325 List()
    {
        var list = new Proto51400325();
        list.task_list.AddRange(open.Select(task => new ProtoTaskInfo { task_id = task.Task, status = IsComplete(task) ? Finished : Changed, cond_list = { Condition(task) } }));
        list.task_finish.AddRange(finished);
        return list;
    }

    private void Accept(int id)
    {
        var row = table[id];
        if (row == Row.Empty || Has(id) || (row.Has("after") && !finished.Contains(row.Int("after"))) || hero.Level < row.Int("level"))
            return;
        var task = new TaskProgress { Task = id };
        open.Add(task);
        Tell(task, Changed);
    }

    private void Finish(int id)
    {
        if (open.Find(task => task.Task == id) is not { } task || !IsComplete(task))
            return;
        open.Remove(task);
        finished.Add(id);
        Tell(task, Finished);
        if (table[id].Has("get"))
            hero.Bag.TryTake(table[id]["get"].Int("id"), Needed(task));
        foreach (var gift in table[id]["gifts"].Items.Where(gift => hero.Land.World.Wardrobe.Suits(hero, gift.Int("item"))))
        {
            hero.Bag.Add(gift.Int("item"), gift.Int("amount", 1));
            hero.Land.World.Wardrobe.TryOn(hero, gift.Int("item"));
        }
        hero.Gain(table[id].Int("experience"));
    }

    private void Progress(string what, int id, int amount)
    {
        foreach (var task in open)
        {
            if (!table[task.Task][what].Has("id") || table[task.Task][what].Int("id") != id || IsComplete(task))
                continue;
            task.Count = Math.Min(task.Count + amount, Needed(task));
            Tell(task, Changed);
        }
    }

    private bool IsComplete(TaskProgress task) => Count(task) >= Needed(task);

    /// <summary>What is to be brought counts as long as he has it.</summary>
    private int Count(TaskProgress task) =>
        table[task.Task].Has("get") ? Math.Min(hero.Bag.Amount(table[task.Task]["get"].Int("id")), Needed(task)) : task.Count;

    private int Needed(TaskProgress task) => table[task.Task].Int("count");

    private ProtoTaskCond Condition(TaskProgress task) => new() { index = 1, value = Count(task), final_value = Needed(task) };

    private void Tell(TaskProgress task, int what) => hero.Send(new Proto81400203
    {
        cmd = what,
        task_id = task.Task,
        status = IsComplete(task) ? Finished : Changed,
        cond_index = 1,
        cur_value = Count(task),
        final_value = Needed(task),
    });
}
