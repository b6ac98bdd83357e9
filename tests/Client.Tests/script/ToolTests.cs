/*
 * Checks the helpers through which scripts handle lists, dictionaries, messages, scene objects and
 * rendered pictures. Give puts a C# object into a Lua global, Run executes a piece of script and
 * returns its first result, and the tests compare that result or look at the object afterwards.
 * Much of it is about values that change on their way between the two sides, such as whole
 * numbers, long numbers and broken text. The tests with pictures render offscreen and read single
 * pixels, whose rows count from the bottom.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>What scripts do with lists, dictionaries, objects and pictures of the framework.</summary>
[Fresh]
public class ToolTests
{
    private readonly UserFolder _folder = new();
    private LuaState _lua = null!;

    [SetUp]
    public void Begin()
    {
        Log.ToConsole = false;
        // Scripts know the client's classes once it has been used.
        LuaUtil.isNull(null);
        _lua = new LuaState(static _ => null);
        _lua.Start();
    }

    [TearDown]
    public void End()
    {
        _lua.Dispose();
        _folder.Dispose();
    }

    private object? Run(string code) => _lua.Run(code).FirstOrDefault();

    /// <summary>
    /// Run takes only text, so an object has to come in as an argument: rawset is called from C#
    /// with the table of globals.
    /// </summary>
    private void Give(string name, object thing) => _lua.GetFunction("rawset")!.Call(Run("return _G"), name, thing);

    [Test]
    public void A_dictionary_of_the_framework_takes_the_numbers_of_scripts()
    {
        var names = new Dictionary<int, string> { [7] = "seven" };
        Give("names", names);
        // A key with a fraction is rounded to the nearest whole number, and a half to the even
        // one: 2.5 becomes 2 and 3.5 becomes 4. Operation 1 stores an entry, 6 removes the 7 that
        // was there from the start, 5 asks whether a key exists, and 2 fetches its value.
        Assert.That(Run("""
            LuaUtil.dicHandle(1, names, 2.5, "two")
            LuaUtil.dicHandle(1, names, 3.5, "four")
            LuaUtil.dicHandle(6, names, 7)
            local seen, entries = {}, LuaUtil.dicGetEnumerator(names)
            while entries:MoveNext() do
                seen[#seen + 1] = entries.Current.Key .. entries.Current.Value
            end
            return table.concat(seen, " ") .. tostring(LuaUtil.dicHandle(5, names, 4)) .. LuaUtil.dicHandle(2, names, 4) .. LuaUtil.collectType(names)
            """), Is.EqualTo("2two 4fourtruefour2"));
        // Operation 3 refuses the key 4 because it is already taken.
        Assert.That(() => Run("LuaUtil.dicHandle(3, names, 4, 'again')"), Throws.TypeOf<LuaException>());

        var byId = new Dictionary<long, string>();
        // This number is 2^53 + 1, which no double can hold; a detour through double would store
        // it as 9007199254740992.
        LuaUtil.dicHandle(1, byId, 9007199254740993, "far");
        LuaUtil.dicHandle(1, byId, 7.0, "near");
        Assert.That(byId, Is.EqualTo(new Dictionary<long, string> { [9007199254740993] = "far", [7] = "near" }));
    }

    /// <summary>
    /// A nil inside the table is left out, so { 1, nil, 3 } gives two items. List type 1 holds text
    /// made by the framework, which is why true arrives as "True". Type 4 keeps a long number exact
    /// when it comes as text, and rounds 2.5 to the even 2.
    /// </summary>
    [TestCase("tableToTypeList(1, { 5, 'a', true })", "5 a True")]
    [TestCase("tableToTypeList(2, { 1, nil, 3 })", "1 3")]
    [TestCase("tableToTypeList(3, { '1', 2.0 })", "1 2")]
    [TestCase("transToListType(4, { '9007199254740993', 2.5 })", "9007199254740993 2")]
    [TestCase("transToListType(2, { 1 })", "1")]
    public void A_table_becomes_a_list_of_the_framework(string call, string items) => Assert.That(
        Run($"local list = LuaUtil.ListToArray(LuaUtil.{call}) for i, item in ipairs(list) do list[i] = tostring(item) end return table.concat(list, ' ')"), Is.EqualTo(items));

    /// <summary>
    /// The exact type is asked for: a FormatException from the framework would not do, since the
    /// script could not be told where it went wrong.
    /// </summary>
    [Test]
    public void What_is_no_number_is_an_error_of_the_script([Values("tableToTypeList(3, { 'x' })", "transToListType(4, { 'x' })", "isCompareLong('x', 1, 2)")] string call) =>
        Assert.That(() => Run($"LuaUtil.{call}"), Throws.TypeOf<LuaException>());

    /// <summary>Drivers end the program when they are asked for such a picture.</summary>
    [Test]
    public void A_picture_of_no_possible_size_is_an_error_of_the_script([Values("1e9, 1", "16000, 16000", "0, 5")] string size) =>
        Assert.That(() => Run($"LuaUtil.CameraRenderTexture(nil, {size}, 0)"), Throws.TypeOf<LuaException>().With.Message.StartsWith("code:1: ").And.Message.Contains("no texture"));

    [Test]
    public void A_list_of_the_framework_can_be_changed_and_a_copy_says_that_it_can_not()
    {
        // Operation 1 appends and 8 removes at an index, so "a", "b" becomes "b", "c".
        // FriendIdList is read anew for each call and still shows the added 7, so scripts change
        // the client's own list there.
        Assert.That(Run("""
            local list = LuaUtil.tableToTypeList(1, { "a", "b" })
            LuaUtil.listHandle(1, list, 0, "c")
            LuaUtil.listHandle(8, list, 0)
            ChatUtil.FriendIdList = { 5 }
            LuaUtil.listHandle(1, ChatUtil.FriendIdList, 0, 7)
            return table.concat(LuaUtil.ListToArray(list)) .. table.concat(LuaUtil.ListToArray(ChatUtil.FriendIdList))
            """), Is.EqualTo("bc57"));
        // These operations would change the list. On chatSpriteArray the change would be lost in a
        // copy, so each has to raise an error instead of seeming to work.
        foreach (var change in new[] { 1, 2, 6, 7, 8 })
            Assert.That(() => Run($"LuaUtil.listHandle({change}, ChatUtil.chatSpriteArray, 0, 5)"), Throws.TypeOf<LuaException>().With.Message.Contains("a copy"));
    }

    /// <summary>A Chinese name that string.sub has shortened may end in half a letter.</summary>
    [TestCase("LuaUtil.setValue(332, { key = 'name', value = half }) return LuaUtil.setValue(328, 'name')")]
    [TestCase("return LuaUtil.ListToArray(LuaUtil.transToListType(2, { half }))[1]")]
    [TestCase("local w = LuaUtil.setValue(730) LuaUtil.setValue(739, { obj = w, val = half }) return LuaUtil.setValue(732, w):sub(3)")]
    [TestCase("return Pb2.encode('Proto10600102', { name = half }):match(half)")]
    [TestCase("return LuaUtil.strReplace('x' .. half, 'x', '')")]
    public void Half_a_letter_goes_through_unchanged(string way) =>
        Assert.That(Run($"half = '\\u{{4f60}}\\u{{1f600}}\\229' return (function() {way} end)() == half"), Is.True);

    [Test]
    public void Scripts_read_a_message_by_its_class()
    {
        // Command 8 turns a class name into the type that unSerialize needs, and the message goes
        // through bytes and back.
        var read = Run("return MsgUtil.unSerialize(Pb2.encode('Proto10600102', { name = 'Anna' }), LuaUtil.setValue(8, 'Proto10600102'))");
        Assert.That((read as Proto.Proto10600102)?.name, Is.EqualTo("Anna"));
    }

    [Test]
    public void A_computed_version_is_still_a_whole_number()
    {
        // In Lua 24 / 2 is the float 12.0. It must be saved as "12", and a 12.0 that stands in
        // JSON must be read as 12.
        Run("GameData.getInstance():Save('miniVersion', 24 / 2)");
        Assert.That((GameData.getInstance().GetLocalValue("miniVersion"), JsonUtil.getInt("""{"a":12.0}""", "a")), Is.EqualTo(("12", 12)));
    }

    [Test]
    public void A_whole_number_comes_back_as_one()
    {
        // Joining a float to text in Lua writes its fraction, so a number that lost its kind on
        // the way through C# would give "id1001.0" or "7.0".
        Assert.That(Run("""
            local heard
            MsgUtil.addEventListener("NUMBER", function(number) heard = "id" .. number end)
            MsgUtil.callFunc("NUMBER", 1001)
            return heard .. " " .. LuaUtil.ListToArray(LuaUtil.transToListType(1, { 7 }))[1]
            """), Is.EqualTo("id1001 7"));
    }

    [Test]
    public void A_component_goes_by_the_class_that_the_framework_names()
    {
        var thing = new SceneObject("thing");
        thing.Add<PoolConnect>();
        Give("thing", thing);
        Run("""Utils.DestroyComponent(thing, LuaUtil.setValue(8, "PoolConnect"))""");
        // The component is looked for only after a frame, so the removal may wait for the frame's
        // end.
        Loop.Frame();
        // An unknown class name gives nil and no error.
        Assert.That((thing.Get<PoolConnect>(), Run("""return LuaUtil.setValue(8, "Nobody")""")), Is.EqualTo(((PoolConnect?)null, (object?)null)));
    }

    [Test]
    public void Functions_on_a_missing_object_do_nothing()
    {
        var gone = new SceneObject("gone");
        gone.DestroyNow();
        Give("gone", gone);
        // The loop runs once with a destroyed object that C# still holds, and once with nil. A
        // table can't store nil, so false takes its place and "thing or nil" turns it back.
        // Functions with an answer must give their neutral one, which is 0 for GetTransformValue
        // and 1 for getMaterialFloat.
        Run("""
            for _, thing in pairs { gone = gone, none = false } do
                thing = thing or nil
                Utils.SetGroundPostion(thing)
                Utils.CalcBoxCollider(thing)
                Utils.ChangeLayer(thing, "UI")
                Utils.ChangeRendererLayer(thing, 1, true, true, true)
                Utils.SetParent(thing, thing)
                Utils.SetPosition(thing, 1, 2, 3)
                Utils.DontDestroyChildOnLoad(thing)
                Utils.ClearParticleAndTrail(thing)
                Utils.setShader(thing, "", true)
                Utils.SetModelRenderQueue(thing, 1)
                Utils.SetAvatarMaterial(thing, "")
                Utils.UIClip(thing, thing, nil, 0)
                Utils.UIMultipleClip(thing, thing, 1)
                Utils.Destory(thing)
                assert(not Utils.inPanelRect(nil, thing, 1, 1, 0, 0))
                assert(not Utils.inBox(thing, 0, 0, 0, true))
                assert(not Utils.IsHasTheAnim(thing, ""))
                assert(not Utils.GetGameObjectPath(thing))
                assert(not Utils.GetTarnsformByName(thing, ""))
                assert(Utils.GetTransformValue(thing, 1, 1) == 0)
                assert(Utils.getMaterialFloat(thing, "", "", true) == 1)
            end
            """);
    }

    [Test]
    public void What_touches_the_edge_of_a_panel_is_inside()
    {
        // The root stands far from the origin, so mixing up world and panel coordinates would
        // fail.
        var root = new SceneObject("root") { Position = new Vector3(-1000, 0, 0) };
        root.Add<UiRoot>();
        var panel = new SceneObject("panel", root).Add<UiPanel>();
        (panel.ClipRegion, panel.ClipOffset) = (new Rect(-100, -50, 200, 100), new Vector2(10, 0));
        // The offset moves the clip region to x from -90 to 110. At -80 and at 100, a thing 20
        // wide just touches an edge, as 100 + 10 = 110; at 22 wide it sticks out by one.
        for (var x = -80; x <= 100; x += 180)
        {
            var thing = new SceneObject("thing", panel.Object) { LocalPosition = new Vector3(x, 0, 0) };
            Assert.That((Utils.inPanelRect(panel, thing, 20, 20, 0, 0), Utils.inPanelRect(panel, thing, 22, 20, 0, 0)), Is.EqualTo((true, false)), $"at {x}");
        }
    }

    [Test]
    public void A_camera_takes_a_picture_for_the_scripts()
    {
        Offscreen.Open(200, 100);
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.ClearMode, camera.Background, camera.Orthographic, camera.OrthographicSize) = (CameraClear.Color, Color.Black, true, 1);
        // Fills the upper half of the view.
        var plate = Primitive.Create(PrimitiveKind.Cube);
        // An orthographic size of 1 shows y from -1 to 1. The plate covers y from 0 to 2 and is
        // wider than the view, so the border between light and black runs through the middle.
        plate.SetLocal(new Vector3(0, 1, 5), Quaternion.Identity, new Vector3(10, 2, 1));
        plate.Get<MeshRenderer>()!.SharedMaterials = [new Material("Unlit/Transparent Colored")];
        Loop.Frame();
        Give("camera", camera);
        // The size of the result is the second area times the factor: 100 * 0.4 = 40 by 50 * 0.4 =
        // 20. That area is given as text on purpose.
        var picture = (Texture)Run("""
            local function area(width, height) return { x = 0, y = 0, width = width, height = height } end
            return LuaUtil.CaptureCamera(camera, area(200, 100), area("100", "50"), 0.4, 24, 0, 4, 1, 0, 2)
            """)!;
        // Kept in the work directory so that a failure can be looked at.
        File.WriteAllBytes(Path.Combine(TestContext.CurrentContext.WorkDirectory, "capture.png"), picture.EncodePng());
        Assert.That((picture.Width, picture.Height, picture.Wrap, picture.Filter), Is.EqualTo((40, 20, TextureWrap.Clamp, TextureFilter.Point)));
        // Row 15 of 20 lies in the upper half and shows the plate; row 5 shows the black
        // background.
        Assert.That((picture.GetPixel(20, 15).R > 0.5f, picture.GetPixel(20, 5).R), Is.EqualTo((true, 0f)));
        // Taking the picture must leave the camera as it was, with no target and the full
        // viewport.
        Assert.That((camera.Target, camera.Viewport), Is.EqualTo(((RenderTexture?)null, new Rect(0, 0, 1, 1))));

        Give("picture", picture);
        // The second source is a texture the camera draws into, which has content only once the
        // camera has rendered.
        Run("live = LuaUtil.CameraRenderTexture(camera, 40, 20, 0)");
        camera.Render();
        foreach (var source in new[] { "picture", "live" })
        {
            // Both sources must keep their upright position when scaled to 4 by 4: the top row is
            // light and the bottom row black.
            var smaller = (Texture)Run($"return LuaUtil.ScaleTexture({source}, 4, 4)")!;
            Assert.That((smaller.Width, smaller.GetPixel(1, 3).R > 0.5f, smaller.GetPixel(1, 0).R), Is.EqualTo((4, true, 0f)), source);
        }
    }
    /// <summary>
    /// UIClip is told which object to cut. UIMultipleClip gets only the panel and has to find the
    /// plate among its children.
    /// </summary>
    [TestCase("Utils.UIClip(plate, panel, nil, 0)")]
    [TestCase("Utils.UIMultipleClip(panel, nil, 1)")]
    public void An_effect_in_a_window_ends_where_its_panel_does(string cut)
    {
        Offscreen.Open(200, 100);
        var root = new SceneObject("UI Root") { Position = new Vector3(-1000, 0, 0) };
        root.Add<UiRoot>();
        var camera = new SceneObject("camera") { Position = new Vector3(-1000, 0, -5) }.Add<Camera>();
        (camera.ClearMode, camera.Background, camera.Orthographic, camera.OrthographicSize) = (CameraClear.Color, Color.Black, true, 1);
        // The region spans x from -2000 to 2000, and the offset moves it to -4000 to 0. Its right
        // edge thus falls on the centre of the view, since root and camera share the same x.
        var panel = new SceneObject("panel", root).Add<UiPanel>();
        // The left half of the view.
        (panel.Clips, panel.ClipRegion, panel.ClipOffset) = (true, new Rect(-2000, -1000, 4000, 2000), new Vector2(-2000, 0));
        var plate = Primitive.Create(PrimitiveKind.Cube);
        plate.SetParent(panel.Object);
        // Larger than the clip region, so the edge in the picture is the panel's and not the
        // plate's own.
        plate.SetLocal(Vector3.Zero, Quaternion.Identity, new Vector3(9000, 9000, 1));
        plate.Get<MeshRenderer>()!.SharedMaterials = [new Material("Particles/Additive")];
        Give("plate", plate);
        Give("panel", panel.Object);
        // Runs before the frame and the picture, so the cut is in place when the plate is drawn.
        Run(cut);
        Loop.Frame();
        Give("camera", camera);
        var picture = (Texture)Run("local all = { x = 0, y = 0, width = 200, height = 100 } return LuaUtil.CaptureCamera(camera, all, all, 1, 24, 0, 4, 1, 0, 2)")!;
        File.WriteAllBytes(Path.Combine(TestContext.CurrentContext.WorkDirectory, "clip.png"), picture.EncodePng());
        // Columns 90 and 110 lie on either side of the edge at column 100.
        Assert.That((picture.GetPixel(90, 50).R > 0.5f, picture.GetPixel(110, 50).R), Is.EqualTo((true, 0f)));
    }
}
