/*
 * Plays the server for a real game client and measures its frames. Run enters the game, moves the
 * hero to the battle, adds widgets and fighters, waits for their bodies and then starts one
 * endless chain of Act for each fighter. Act and Hurt put follow-up work into Later, which Frame
 * runs when the simulated clock reaches it, just before the engine's own frame. Whatever the
 * fighters do reaches the client through Tell as an encoded message. Ids and Lives hold the
 * server's view of each fighter, by an index that stays the same when he returns under a new id.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Globalization;
using Client;
using Engine;
using Proto;

/// <summary>
/// The battle of <see cref="Battle"/> in the whole game: 150 fighters walk, strike, die and come again by messages of the server, with
/// scripts, name plates, effects, numbers and 500 widgets; only the driver is missing. Promised: 5 ms of our own work a frame, and no
/// memory that grows. Time is simulated, so that ten minutes take less.
/// </summary>
internal static class BattleInGame
{
    private const int Fighters = 150;
    private const int Widgets = 500;
    private const double FrameSeconds = 1 / 60.0;
    private const int FramesOfMinute = 3600;
    private const long FirstId = 900_000;
    private const int Wood = 1002;

    /// <summary>
    /// Places, pauses, choices and harm all draw from this one sequence, so an additional draw
    /// anywhere shifts all that follow.
    /// </summary>
    private static readonly Random Dice = new(5);
    /// <summary>
    /// Ordered by the simulated time at which the work is due.
    /// </summary>
    private static readonly PriorityQueue<Action, double> Later = new();
    private static readonly long[] Ids = new long[Fighters];
    private static readonly int[] Lives = new int[Fighters];
    private static double _now;
    private static long _lastId = FirstId;

    public static void Run(int minutes)
    {
        Clock.Source = static () => _now;
        // The server's clock stands, so that nobody else comes to the battle.
        using var game = new RealGame("--clock hand --master", static () =>
        {
            Frame();
            // Files are read on other threads.
            Thread.Sleep(1);
        });
        game.CreateHero();
        game.Enter();
        // The two place parameters are a hundredth of -3400 and 4200, the middle of the field in
        // Place.
        RealGame.Do($"require('server').send(11499999, {{ cmd_name = 'place', param1 = {Wood}, param2 = -34, param3 = 42 }})");
        game.Until(static () => PlayerData.getInstance().data.scene_id == Wood && ThingUtil.instance.getRole()?.avatar != null && Scene3DControl.getInstance().getCellByPos(Place(), 1000, -1) != null);
        AddWidgets();
        // Players see fewer of them, unless they ask for more.
        PlayerData.getInstance().setSettingValue(SettingDefine.SHOW_PLAYER_NUM, Fighters);
        PlayerData.getInstance().setSettingValue(SettingDefine.SHOW_MONSTER_NUM, Fighters);
        // The limits above have to be raised first, or the wait below for a body of each fighter
        // could not be met.
        for (var i = 0; i < Fighters; i++)
            Appear(i);
        game.Until(static () => Bodies == Fighters);
        // Fighting starts only when all bodies are there, so that loading them stays out of the
        // measured minutes.
        for (var i = 0; i < Fighters; i++)
            Act(i);

        for (var minute = 1; minute <= minutes; minute++)
        {
            var process = Process.GetCurrentProcess();
            // The list gets its full size before the allocation count is read, so that it does not
            // show up in the result.
            var (before, works) = (process.TotalProcessorTime, new List<double>(FramesOfMinute));
            var allocated = GC.GetTotalAllocatedBytes();
            for (var i = 0; i < FramesOfMinute; i++)
            {
                var start = Stopwatch.GetTimestamp();
                // Called directly and not through the game's callback, whose sleep would spoil the
                // times.
                Frame();
                works.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            process.Refresh();
            works.Sort();
            // Worked out before the report is put together, whose own text would otherwise count
            // too.
            allocated = (GC.GetTotalAllocatedBytes() - allocated) / FramesOfMinute;
            // From 3600 sorted times the median is entry 1800 and the slowest hundredth begins at
            // 3564. GetTotalMemory(true) collects first, so a figure that rises from minute to
            // minute means memory that is still held.
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"minute {minute}: {works[works.Count / 2]:0.0} ms a frame, {works[works.Count * 99 / 100]:0.0} ms the longest hundredth, {(process.TotalProcessorTime - before).TotalMilliseconds / FramesOfMinute:0.0} ms of processor time; {allocated / 1024.0:0.0} KB allocated a frame; {GC.GetTotalMemory(true) / 1048576.0:0.0} MB in use, {Scenes.Active.Roots.Sum(static root => root.Descendants().Count())} objects, {Bodies} bodies, {Graphics.DrawnLastFrame} things drawn"));
        }
    }

    private static int Bodies => Ids.Count(static id => ThingUtil.instance.getThingById(id) is { avatar: not null });

    private static void AddWidgets()
    {
        var place = new SceneObject("more", Scenes.FindAll<UiPanel>().First(static panel => panel.Object.Layer == UiRoot.LayerNumber).Object) { Layer = UiRoot.LayerNumber };
        for (var i = 0; i < Widgets; i++)
        {
            // Rows of 30: number 65 is in column 5 of row 2, at x = -360 and y = -160, and being
            // odd it is a label.
            var (x, y) = ((i % 30 * 36) - 540, (i / 30 * 20) - 200);
            if (i % 2 == 0)
                UICreate.createUIAtlasImage(place, "iconantlas1", "card", x, y, 34, 18).setDepth(i);
            else
                UICreate.createLabel(place, $"{i}", x, y, 34, 24, 18).setDepth(i);
        }
    }

    // ---- the server's part

    private static void Tell(ProtoMessage message)
    {
        // The head has 8 bytes: the message's number in the first four, low byte first, then four
        // zeros. The number comes from the type's name, so Proto80400105 gives 80400105; a name
        // without digits after "Proto" would throw. The handler is called at once, with no socket
        // between.
        var body = ProtobufNet.Serialize(message);
        var frame = new byte[8 + body.Length];
        BinaryPrimitives.WriteInt32LittleEndian(frame, int.Parse(message.GetType().Name.AsSpan("Proto".Length), CultureInfo.InvariantCulture));
        body.CopyTo(frame, 8);
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).handler(frame);
    }

    /// <summary>
    /// The upper bounds of Next are exclusive: x runs from -4300 to -2501 and z from 3500 to 5099.
    /// </summary>
    private static System.Numerics.Vector3 Place() => new(-3400 + Dice.Next(-900, 900), 0, 4200 + Dice.Next(-700, 900));

    private static ProtoCoord Coord()
    {
        var place = Place();
        return new ProtoCoord { pixel_x = (int)place.X, pixel_z = (int)place.Z };
    }

    private static bool IsHero(int i) => i % 3 == 0;

    private static void Appear(int i)
    {
        // Each return gets an id never used before here; the first is 900001.
        Ids[i] = ++_lastId;
        Lives[i] = 1000;
        // Fighter 3 gets career 2, sex 2 and clothes 6299 + 4 + 1 = 6304. Monsters have i % 3 of 1
        // or 2, so their sort is 3002 or 3003.
        var career = 1 + (i % 9 / 3);
        Tell(IsHero(i)
            ? new Proto80400102 { role_id = Ids[i], name = $"Hero {i}", level = 5, sex = 1 + (i % 2), career = career, scene_id = Wood, coord = Coord(), blood = 1000, max_blood = 1000, speed = 480, shape_info = new ProtoRoleShape { career = career, clothes = 6299 + (career * 2) + (i % 2) } }
            : new Proto80400111 { ai_id = Ids[i], ai_sort = 3001 + (i % 3), speed = 260, ai_blood = 1000, max_blood = 1000, scene_id = Wood, coord = Coord(), lvl = 3 });
    }

    /// <summary>Walks or strikes, and goes on so.</summary>
    private static void Act(int i)
    {
        // The next turn is queued before anything can return, so the chain outlasts death and
        // Appear need not start another.
        Later.Enqueue(() => Act(i), _now + 1 + Dice.NextDouble());
        if (Lives[i] <= 0)
            return;
        if (Dice.Next(2) == 0)
        {
            var walk = new Proto80400105 { mover_id = Ids[i] };
            walk.step_list.Add(Coord());
            Tell(walk);
            return;
        }
        // The target may be dead already; Hurt sorts that out when the blow lands.
        var other = Dice.Next(Fighters);
        var skill = IsHero(i) ? 100 + (10 * (1 + (i % 9 / 3))) + Dice.Next(4) : 301 + Dice.Next(7);
        var attack = new Proto80400201 { fighter_id = Ids[i], skill_id = skill, skill_level = 1, skill_step = 1, target_id = Ids[other], skill_coord = Coord() };
        attack.target_list.Add(Ids[other]);
        Tell(attack);
        Later.Enqueue(() => Hurt(other, skill), _now + 0.3);
    }

    private static void Hurt(int i, int skill)
    {
        // Several blows can be on their way to one fighter. Without this test, those landing after
        // his death would each queue another return.
        if (Lives[i] <= 0)
            return;
        // Harm is 60 to 199, so 1000 lives last for 6 to 17 blows.
        var harm = Dice.Next(60, 200);
        Lives[i] = Math.Max(0, Lives[i] - harm);
        // The player sees the numbers of his own blows.
        var info = new ProtoFightInfo { type = 1, value = harm, attackor_id = GlobalVar.roleId, skill_id = skill, tips1 = Lives[i], tips2 = 1, tips3 = 1 };
        Tell(new Proto80400202 { fighter_id = Ids[i], fight_info = info });
        if (Lives[i] > 0)
            return;
        Later.Enqueue(() =>
        {
            // The old id must be sent first, since Appear overwrites it.
            Tell(new Proto80400104 { mover_id = Ids[i] });
            Appear(i);
        }, _now + 4);
    }

    // ---- the game's part

    private static void Frame()
    {
        _now += FrameSeconds;
        // Work that is run here queues more, but at least 0.3 s ahead, so the loop ends.
        while (Later.TryPeek(out var work, out var time) && time <= _now)
        {
            Later.Dequeue();
            work();
        }
        Loop.Frame();
    }
}
