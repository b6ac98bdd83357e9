using System.Buffers.Binary;
using System.Diagnostics;
using System.Numerics;
using Client;
using Engine;
using Proto;

/// <summary>
/// A fixed step of the real game while 200 players with names, weapons and wings stand around the hero and 150 of them walk. Promised:
/// less than 2 ms, and no memory for those who only stand or walk.
/// </summary>
internal static class CharacterBenchmark
{
    private const int People = 200;
    private const int Walkers = 150;
    private const int Steps = 1000;
    private const long FirstId = 5000;

    private static double _now;

    public static void Play()
    {
        // The server's clock stands but for the second in which the village comes to life. Once its heart was heard, it would beat too
        // seldom for the fast clock here, and the line would count as lost.
        using var game = new RealGame("--clock hand");
        game.CreateHero();
        game.Enter();
        game.AdvanceServer(1000);
        // The first scene hides whoever passes by.
        game.Frames(60);
        RealGame.Do("require('scenes').finish()");
        PlayerData.getInstance().setSettingValue(SettingDefine.SHOW_PLAYER_NUM, People * 2);
        PlayerData.getInstance().setSettingValue(SettingDefine.SHOW_MONSTER_NUM, People);
        _now = Clock.Real;
        Clock.Source = static () => _now;
        Measure("the hero and the village");
        var people = Enumerable.Range(0, People).Select(Add).ToList();
        // Bodies and weapons come one after the other.
        for (var i = 0; i < 900; i++)
        {
            _now += Clock.FixedSeconds;
            Loop.Frame();
            Thread.Sleep(1);
        }
        Console.WriteLine($"{people.Count(static one => one.avatar != null)} bodies");
        Measure("all stand");
        foreach (var one in people.Take(Walkers))
            one.walking(WayFrom(one.currentPoint));
        Measure("most walk");
        Console.WriteLine($"{people.Count(static one => one.ac.isDoingAction(AnConst.STATE_MOVE))} walk");
    }

    private static UserPlayer Add(int number)
    {
        var place = Around();
        // As the server would tell it.
        var message = new Proto80400102
        {
            role_id = FirstId + number, name = $"Player {number}", career = (number % 3) + 1, sex = (number % 2) + 1, level = 5, blood = 100, max_blood = 100,
            speed = 480, scene_id = 1001, coord = new ProtoCoord { pixel_x = (int)place.X, pixel_z = (int)place.Z }, shape_info = new ProtoRoleShape(),
        };
        byte[] head = new byte[ByteCode.HeadSize];
        BinaryPrimitives.WriteInt32LittleEndian(head, 80400102);
        ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).handler([.. head, .. ProtobufNet.Serialize(message)]);
        return (UserPlayer)ThingUtil.instance.getThingById(FirstId + number)!;
    }

    // All of them are seen.
    private static Vector3 Around()
    {
        while (true)
        {
            var place = ThingUtil.instance.getRole()!.currentPoint + new Vector3(Random.Shared.Next(-700, 700), 0, Random.Shared.Next(-400, 700));
            if (Scene3DControl.getInstance().getCellByPos(place, 500, -1) is { } ground)
                return ground.setpos;
        }
    }

    private static List<Vector3> WayFrom(Vector3 place)
    {
        var way = new List<Vector3>();
        while (way.Count < 60)
        {
            var next = Around();
            if (Scene3DControl.getInstance().findPath(place, next) is not { Count: > 1 } path)
                continue;
            way.AddRange(path.Skip(1));
            place = next;
        }
        return way;
    }

    private static void Measure(string what)
    {
        for (var i = 0; i < Steps / 5; i++)
            OneStep();
        var times = new List<double>();
        var memory = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Steps; i++)
        {
            var start = Stopwatch.GetTimestamp();
            OneStep();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        memory = GC.GetAllocatedBytesForCurrentThread() - memory;
        times.Sort();
        Console.WriteLine($"{what}: {times[Steps / 2]:0.00} ms a step, one of a hundred {times[Steps * 99 / 100]:0.00} ms; {memory / Steps} bytes");
    }

    private static void OneStep()
    {
        _now += Clock.FixedSeconds;
        FrameTimerManager.getInstance().frameHandle();
        MsgUtil.checkDispose();
        TextTweenDelay.getInstance().OnFrame();
        EffectManager.getInstance().playCollectedEffect();
        CSceneEfxManager.getInstance().onUpdate();
    }
}
