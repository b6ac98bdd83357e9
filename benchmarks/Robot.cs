/*
 * Plays the client with random input and judges whether it stays steady. Play runs Act until a
 * minute's frames are used up, then samples processor time and memory. Act throws the dice for one
 * deed, lets some frames pass and returns their number. When the role has been missing for more
 * than 20 acts in a row, FindTheWayBack clicks through the windows until it is there again or
 * patience ends. The result needs both steady samples and an empty error list.
 */
using System.Diagnostics;
using System.Numerics;
using Client;
using Client.Tests;
using Engine;

/// <summary>
/// A player who never rests: presses all buttons and keys, taps everywhere, fights, dies, changes maps, loses the line, kills the server
/// and pulls the window to other sizes, with the real server, in simulated time. Promised: no error line, and in the end the memory
/// and the frames of the beginning.
/// </summary>
internal sealed class Robot(int seed)
{
    /// <summary>
    /// 50 frames for each of the 60 seconds.
    /// </summary>
    private const int FramesOfMinute = 3000;
    private const int PatienceFrames = 1500;

    // What would end the game, or the account's hero.
    private static readonly string[] Forbidden = ["Delete", "Leave the game"];

    private static readonly Key[] Keys = [Key.Space, Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4, Key.Digit5, Key.Escape, Key.Enter, Key.C, Key.O, Key.Left, Key.Right, Key.Tab];
    private static readonly (int Width, int Height)[] Sizes = [(720, 1440), (1600, 900), (1280, 800), (400, 700), (1024, 768)];

    private readonly Random _dice = new(seed);
    private readonly Visitor _visitor = new();
    private int _outside;
    private int _inWorld;

    /// <returns>Whether all promises are kept.</returns>
    public static bool Run(int minutes, int seed)
    {
        var robot = new Robot(seed);
        return robot.Play(minutes);
    }

    private bool Play(int minutes)
    {
        _visitor.Play("Robot");
        var samples = new List<(double Milliseconds, long Bytes)>();
        Console.WriteLine("minute  processor ms a frame  memory MB  objects  in the world  errors");
        for (var minute = 1; minute <= minutes; minute++)
        {
            _inWorld = 0;
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            // The last act is not cut short: one that starts at frame 2999 and returns 200 ends
            // the minute at 3199.
            for (var frames = 0; frames < FramesOfMinute;)
                frames += Act();
            var spent = (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / FramesOfMinute;
            // A full collection first, so that garbage not yet collected doesn't pass for growth.
            samples.Add((spent, GC.GetTotalMemory(forceFullCollection: true)));
            Console.WriteLine($"{minute,6}  {spent,20:0.00}  {samples[^1].Bytes / 1048576.0,9:0.0}  {Scenes.FindAll<Component>(inactive: true).Count,7}  {100 * _inWorld / FramesOfMinute,10} %  {_visitor.Errors.Count,6}");
        }
        // Errors that agree in their first 12 lines count as one, whatever follows in the stack;
        // the 20 most frequent are printed.
        foreach (var error in _visitor.Errors.GroupBy(static error => string.Join('\n', error.Split('\n').Take(12))).OrderByDescending(static same => same.Count()).Take(20))
            Console.WriteLine($"{error.Count()} x {error.Key}");
        _visitor.Dispose();

        // The first minutes fill caches that stay.
        var (early, late) = (samples.Skip(2).Take(3).ToList(), samples.TakeLast(3).ToList());
        // Eight samples are the fewest at which minutes 3 to 5 and the last three don't overlap;
        // shorter runs pass as steady. Memory is compared by average: after an early 200 MB, 231
        // MB is too much. Time varies more from minute to minute, so the best late minute is held
        // against the worst early one, and a single good one is enough.
        var isSteady = samples.Count < 8
            || (late.Average(static sample => sample.Bytes) < early.Average(static sample => sample.Bytes) * 1.15
                && late.Min(static sample => sample.Milliseconds) < early.Max(static sample => sample.Milliseconds) * 1.3);
        Console.WriteLine(isSteady ? "steady" : "IT GROWS");
        return isSteady && _visitor.Errors.Count == 0;
    }

    /// <returns>How many frames that took.</returns>
    private int Act()
    {
        var role = ThingUtil.instance.getRole();
        // Counts acts in a row without a role; one act with a role sets it back to 0.
        _outside = role == null ? _outside + 1 : 0;
        if (_outside > 20)
            FindTheWayBack();
        var frames = _dice.Next(5, 40);
        // The cases are tried from the top, so each range starts where the one before ends: 0 to
        // 39 presses a button, 40 to 59 taps anywhere. Without a role the two guarded cases are
        // passed over, and 85 to 94 all end in typing. 99, and 98 in three throws of four, do
        // nothing but let frames pass.
        switch (_dice.Next(100))
        {
            case < 40:
                PressSomething();
                break;
            case < 60:
                Tap(new Vector2(_dice.Next(Screen.Width), _dice.Next(Screen.Height)));
                break;
            case < 75:
                _visitor.Press(Keys[_dice.Next(Keys.Length)]);
                break;
            case < 85:
                Drag();
                break;
            case < 90 when role != null:
                Visitor.Master("place", 1001 + _dice.Next(2), _dice.Next(-80, 80), _dice.Next(-60, 60));
                break;
            case < 93 when role != null:
                // The one behind the gate makes short work of it.
                Visitor.Master("place", 1002, 79, 18);
                // Long enough for a fight, in place of the usual 5 to 39 frames.
                frames = 200;
                break;
            case < 95:
                Input.Type("Hello 你好 [b]");
                break;
            case < 97:
                var (width, height) = Sizes[_dice.Next(Sizes.Length)];
                Screen.SetResolution(width, height, fullScreen: false);
                break;
            case 97:
                ConnectionManager.getInstace().getConnection(Connection.MAIN_SOCKET).close();
                break;
            case 98 when _dice.Next(4) == 0:
                // The ports are read before the server goes, so that the next one opens on the
                // same ones and the client can reach it again. In between, 10 to 299 frames pass
                // without a server.
                var (game, web) = _visitor.Server.Ports;
                _visitor.Server.Dispose();
                _visitor.Frames(_dice.Next(10, 300));
                _visitor.StartServer(game, web);
                break;
        }
        _visitor.Frames(frames);
        // The role is the one found when the act began, so an act that leaves or enters the world
        // counts by its start.
        _inWorld += role == null ? 0 : frames;
        return frames;
    }

    private void PressSomething()
    {
        // Buttons of other layers, without a widget or as good as transparent are left out, as a
        // player would not see them.
        var buttons = Scenes.FindAll<UiListener>().FindAll(static button => button.Object.Layer == UiRoot.LayerNumber && button.Object.Get<UiWidget>() is { Alpha: > 0.01f });
        if (buttons.Count == 0)
            return;
        // The tap goes to the place, not to the button itself, so Tap checks again what lies
        // there.
        var place = UiRoot.Camera!.WorldToScreen(buttons[_dice.Next(buttons.Count)].Object.Position);
        Tap(new Vector2(place.X, place.Y));
    }

    private void Tap(Vector2 point)
    {
        // Looks at the labels anywhere under the parent of what was hit, so a caption beside the
        // hit object protects it too. The text must match exactly. Where nothing is hit, or the
        // hit has no parent, the click goes ahead.
        if (UiEvents.ObjectAt(point) is { } hit && Array.Exists(Forbidden, text => hit.Parent?.GetAll<UiLabel>().Exists(label => label.Text == text) ?? false))
            return;
        Input.Click(point);
    }

    private void Drag()
    {
        var from = new Vector2(_dice.Next(Screen.Width), _dice.Next(Screen.Height));
        var step = new Vector2(_dice.Next(-9, 10), _dice.Next(-9, 10));
        Input.MovePointer(from);
        Input.SetMouseButton(0, true);
        for (var i = 0; i < 20; i++)
        {
            // A frame between the moves lets the client see each one by itself. The first move
            // repeats the starting point, so the pointer travels 19 steps, at most 171 pixels
            // along each axis.
            _visitor.Frames(1);
            Input.MovePointer(from + (step * i));
        }
        Input.SetMouseButton(0, false);
    }

    /// <summary>Wherever he has got, a patient player finds back into the world.</summary>
    private void FindTheWayBack()
    {
        // Each try takes 60 off the patience, which makes 25 tries.
        for (var left = PatienceFrames; left > 0 && ThingUtil.instance.getRole() == null; left -= 60)
        {
            _visitor.Press(Key.Escape);
            // The order is the priority: with "Cancel" and "Play" both on the screen, "Cancel" is
            // clicked.
            var text = Array.Find(["Cancel", "Try again", "Play", "Create", "Enter"], text => _visitor.Find(text) != null);
            if (text == "Create")
                _visitor.Fill($"R{_dice.Next(1_000_000)}");
            // Looked up again because the label may have gone after the name was filled in.
            if (text != null && _visitor.Find(text) is { } label)
                _visitor.ClickAt(label.Object.ToWorld(new Vector3(label.LocalRect.Center, 0)));
            _visitor.Frames(50);
        }
        // Set back even if he is still lost, so that other deeds get their turn before the next
        // search.
        _outside = 0;
        if (ThingUtil.instance.getRole() == null)
            Console.WriteLine($"        He is lost here: {string.Join(" | ", Scenes.FindAll<UiLabel>().Select(static label => label.Text.Replace('\n', ' ')).Where(static shown => shown.Length > 0).Take(20))}");
    }
}
