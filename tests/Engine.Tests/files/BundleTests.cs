/*
 * Writes objects, assets and scenes into a bundle in memory, loads the bytes again and compares
 * what comes back. Sample builds the common bundle, and Load and Wait run frames until an
 * operation is done. Marker.Alive and SceneLook are static, so Sample sets them to known values
 * after writing; what differs later comes from loading or copying. Unpacked rewrites a bundle
 * without compression for the test that damages it byte by byte.
 */
using System.IO.Compression;
using System.Numerics;

namespace Engine.Tests;

[Fresh]
public class BundleTests
{
    [SetUp]
    public void Quietly() => Log.ToConsole = false;

    public enum Mood
    {
        Calm,
        Wild,
    }

    public readonly record struct Spot(Vector2 Place, string? Label);

    /// <summary>
    /// Has a member for each kind of value the tests follow through a bundle: references to
    /// objects, components and assets, an enum, a list of structs, a curve, and values that may be
    /// null.
    /// </summary>
    public class Marker : Component
    {
        /// <summary>
        /// Counts calls of Created. Sample sets it to zero at its end, so that its own two markers
        /// do not count in the tests.
        /// </summary>
        public static int Alive;

        public SceneObject? Target { get; set; }
        public Marker? Friend { get; set; }
        public TextAsset? Story { get; set; }
        public Mood Mood { get; set; }
        public List<Spot> Spots { get; set; } = [];
        /// <summary>
        /// A field among properties, so that both ways of holding a value are tried.
        /// </summary>
        public float[]? Numbers;
        public int? Maybe { get; set; }
        public Curve Shape { get; set; } = new();

        protected override void Created() => Alive++;
    }

    private static byte[] Sample()
    {
        var root = new SceneObject("tower") { Tag = "home", Layer = 9, LocalPosition = new Vector3(1, 2, 3) };
        var top = new SceneObject("top", root) { Active = false };
        var story = new TextAsset("Once upon a time") { Name = "story" };
        var marker = root.Add<Marker>();
        marker.Target = top;
        // The friend sits on the inactive child; a copy must find the component there and not on
        // the template.
        marker.Friend = top.Add<Marker>();
        // The story is never added to the writer itself. It comes along only because the marker
        // refers to it.
        marker.Story = story;
        marker.Mood = Mood.Wild;
        marker.Spots = [new Spot(new Vector2(1, 2), "a"), new Spot(default, null)];
        marker.Numbers = [0.5f, -1];
        marker.Maybe = 7;
        marker.Shape = new Curve(new Curve.Key(0, 0), new Curve.Key(2, 4));

        var writer = new BundleWriter();
        writer.Add(root);
        writer.Add(new TextAsset("second"), "words");
        // The look is set before AddScene and changed again after it, so a fog end of 77 or a
        // lightmap 3 wide can later only come from the bundle.
        SceneLook.FogEnd = 77;
        SceneLook.Lightmaps = [new SceneLook.LightmapEntry(new Texture(3, 2))];
        writer.AddScene("map", [root, new SceneObject("ground")]);
        (SceneLook.FogEnd, SceneLook.Lightmaps) = (5, []);
        Marker.Alive = 0;
        return writer.ToBytes();
    }

    /// <summary>The same bundle without compression, whose checksum would keep damage away from the code behind it.</summary>
    private static byte[] Unpacked(byte[] bundle)
    {
        // Follows the layout of the bundle: 5 bytes, the number of entries, one more number, then
        // for each entry two texts with their lengths and two sizes, and at last the contents in
        // the same order.
        var from = new BinaryReader(new MemoryStream(bundle));
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write(from.ReadBytes(5));
        var entries = from.ReadInt32();
        to.Write(entries);
        to.Write(from.ReadInt32());
        var sizes = new (int Packed, int Plain)[entries];
        for (var i = 0; i < entries; i++)
        {
            for (var text = 0; text < 2; text++)
            {
                var length = from.ReadInt32();
                to.Write(length);
                to.Write(from.ReadBytes(length));
            }
            sizes[i] = (from.ReadInt32(), from.ReadInt32());
            // The plain size goes in twice, because equal sizes mean that the content is stored as
            // it is.
            to.Write(sizes[i].Plain);
            to.Write(sizes[i].Plain);
        }
        foreach (var (packed, plain) in sizes)
        {
            var content = from.ReadBytes(packed);
            // The stream takes the packed bytes before the argument puts a new array into content,
            // so both can go by one name. Equal sizes skip the step.
            if (packed != plain)
                new ZLibStream(new MemoryStream(content), CompressionMode.Decompress).ReadExactly(content = new byte[plain]);
            to.Write(content);
        }
        return file.ToArray();
    }

    private static Operation<Bundle> Load(byte[] bytes)
    {
        var load = Bundle.Load(bytes);
        Wait(load);
        return load;
    }

    private static void Wait(Operation operation)
    {
        // Each poll runs a frame, since loading goes on while frames pass. It gives up after ten
        // seconds instead of hanging.
        Assert.That(() =>
        {
            Loop.Frame();
            return operation.IsDone;
        }, Is.True.After(10_000, 1), "the load ends");
    }

    [Test]
    public void Who_waits_for_a_bundle_and_fails_harms_nobody()
    {
        var told = false;
        var load = Bundle.Load(Sample());
        // Throws before the second listener has its turn. That one must still be told, and the
        // exception must not become the error of the load.
        load.Then(static () => throw new InvalidOperationException("on purpose"));
        load.Then(() => told = true);
        for (var tries = 0; tries < 2000 && !load.IsDone; tries++)
        {
            Loop.Frame();
            Thread.Sleep(1);
        }
        Assert.That((told, load.Error, load.Result?.MainAsset.Exists()), Is.EqualTo((true, (string?)null, (bool?)true)));
    }

    [Test]
    public void A_template_comes_back_whole_and_is_copied_from()
    {
        var bundle = Load(Sample()).Result!;
        // Only what was added under a name is listed, neither the story nor the objects of the
        // scene.
        Assert.That(bundle.GetAll<EngineObject>().Select(asset => asset.Name), Is.EqualTo(new[] { "tower", "words" }));
        Assert.That(bundle.Get<TextAsset>("words")!.Text, Is.EqualTo("second"));
        Assert.That(bundle.Get<TextAsset>("tower"), Is.Null, "another kind");
        Assert.That(bundle.Get("story"), Is.Null, "what only came along has no name");

        var template = (SceneObject)bundle.MainAsset!;
        Assert.That(Marker.Alive, Is.Zero, "a template sleeps");
        Assert.That(Scenes.All.SelectMany(scene => scene.Roots), Has.None.SameAs(template));

        var copy = template.Copy();
        var marker = copy.Get<Marker>()!;
        var top = copy.Children[0];
        // The marker on the inactive child is counted as well.
        Assert.That(Marker.Alive, Is.EqualTo(2));
        Assert.That((copy.Tag, copy.Layer, copy.Position, top.Active), Is.EqualTo(("home", 9, new Vector3(1, 2, 3), false)));
        // The reference must lead to the child of this copy, not to the one in the template.
        Assert.That(marker.Target, Is.SameAs(top));
        Assert.That(marker.Friend, Is.SameAs(top.Get<Marker>()));
        Assert.That(marker.Story!.Text, Is.EqualTo("Once upon a time"));
        // The last key of the curve is (2, 4), so at 5 it still gives 4.
        Assert.That((marker.Mood, marker.Maybe, marker.Shape.At(5)), Is.EqualTo((Mood.Wild, (int?)7, 4f)));
        Assert.That(marker.Spots, Is.EqualTo(new[] { new Spot(new Vector2(1, 2), "a"), new Spot(default, null) }));
        Assert.That(marker.Numbers, Is.EqualTo(new[] { 0.5f, -1 }));
    }

    [Test]
    public void A_model_brings_its_mesh_materials_and_textures()
    {
        var picture = new Texture(2, 1, mipmaps: false, [1, 2, 3, 4, 250, 6, 7, 8]) { Wrap = TextureWrap.Clamp };
        var material = new Material("Lit") { Name = "bark", MainTexture = picture, MainColor = Color.Hex(0x336699), RenderQueue = 2100 };
        material.Set("shadowMatrix", Matrix.Translation(Vector3.One));
        var model = Primitive.Create(PrimitiveKind.Cube);
        var renderer = model.Get<MeshRenderer>()!;
        // The second material sets no queue of its own and must come back with the shader's 2000,
        // while the first keeps its 2100.
        renderer.SharedMaterials = [material, new Material("Lit")];
        var vertices = renderer.Mesh!.Vertices.Length;
        var clip = AudioClip.Create("knock", 3, 1, 8000);
        // Silence and both ends of the range must come back exactly.
        clip.Write([0, 1, -1]);
        var writer = new BundleWriter();
        writer.Add(model, "tree");
        writer.Add(Shader.Find("Lit")!);
        writer.Add(clip);

        var bundle = Load(writer.ToBytes()).Result!;
        var copy = bundle.Get<SceneObject>("tree")!.Copy().Get<MeshRenderer>()!;
        var bark = copy.SharedMaterials[0]!;
        Assert.That(copy.Mesh!.Vertices.Length, Is.EqualTo(vertices));
        Assert.That((bark.Name, bark.RenderQueue, bark.MainColor), Is.EqualTo(("bark", 2100, Color.Hex(0x336699))));
        Assert.That(bark.MainTexture!.Pixels.ToArray(), Is.EqualTo(picture.Pixels.ToArray()));
        Assert.That(copy.SharedMaterials[1]!.RenderQueue, Is.EqualTo(2000), "the shader's own");
        var samples = new float[3];
        bundle.Get<AudioClip>("knock")!.Read(samples);
        Assert.That(samples, Is.EqualTo(new[] { 0, 1, -1 }));

        // A shader is found again among the engine's own and not made anew, which is why unloading
        // the bundle with its objects destroys the bark but not the shader.
        Assert.That(bundle.Get<Shader>("Lit"), Is.SameAs(Shader.Find("Lit")));
        bundle.Unload(withObjects: true);
        Assert.That(bark.Exists(), Is.False);
        Assert.That(Shader.Find("Lit").Exists(), "the engine keeps its shaders");
    }

    [Test]
    public void Scenes_open_by_name_in_place_of_others_or_beside_them()
    {
        var bundle = Load(Sample()).Result!;
        Assert.That(bundle.LoadScene("nowhere", additive: true), Is.Null);

        // One small step in each frame, so that a loading screen can show how far it is.
        SpareTime.SecondsEachFrame = 0;
        var load = bundle.LoadScene("map", additive: true)!;
        var seen = new List<float>();
        // Progress is noted before each frame, so the first value is the 0 from before any work.
        for (; !load.IsDone; Loop.Frame())
            seen.Add(load.Progress);
        Assert.That(seen, Is.Ordered.And.Member(0f).And.All.InRange(0, 1));
        Assert.That(seen.Distinct().Count(), Is.GreaterThan(6));
        Assert.That(Scenes.All.Select(scene => scene.Name), Is.EqualTo(new[] { "Main", "map" }));
        Assert.That(Scenes.Find("map")!.Roots.Select(root => root.Name), Is.EqualTo(new[] { "tower", "ground" }));
        Assert.That(Marker.Alive, Is.EqualTo(2), "scene objects wake");
        // The loaded look waits with its scene: 5 from Sample holds until the scene is made
        // active, and then 77 applies.
        Assert.That(SceneLook.FogEnd, Is.EqualTo(5), "a scene keeps its own look");
        Scenes.Active = Scenes.Find("map")!;
        Assert.That((SceneLook.FogEnd, SceneLook.Lightmaps.Single().Color!.Width), Is.EqualTo((77, 3)));

        // Not additive, so both open scenes give way, also the earlier one called \"map\".
        Wait(bundle.LoadScene("map", additive: false)!);
        Assert.That(Scenes.All, Has.Count.EqualTo(1));
        Assert.That(Scenes.Active.Roots.Select(root => root.Name), Is.EqualTo(new[] { "tower", "ground" }));
    }

    [Test]
    public void A_damaged_file_ends_with_an_error()
    {
        var whole = Unpacked(Sample());
        // The bundle must load while whole, or the refusals below would prove nothing.
        Assert.That(Bundle.LoadNow(whole), Is.Not.Null);
        for (var length = 0; length < whole.Length; length++)
            Assert.That(Bundle.LoadNow(whole[..length]), Is.Null, $"cut at {length}");
        Assert.That(Load(whole[..^1]).Error, Does.Contain("damaged"));

        // Any byte may be wrong, also one that is a count: the load may succeed with odd values, but it must end, and soon.
        var before = GC.GetTotalAllocatedBytes();
        for (var place = 0; place < whole.Length; place++)
        {
            // As the highest byte of a count these give a small number, one above two thousand
            // million, and a negative one.
            foreach (var value in new byte[] { 0, 0x7f, 0xff })
            {
                var broken = (byte[])whole.Clone();
                broken[place] = value;
                // Whatever still loads is unloaded at once, so that thousands of tries do not pile
                // up objects.
                Bundle.LoadNow(broken)?.Unload(withObjects: true);
            }
        }
        // Three tries for each byte of the file. A wrong count that was believed and allocated for
        // would push this mean far up.
        Assert.That((GC.GetTotalAllocatedBytes() - before) / (3 * whole.Length), Is.LessThan(1_000_000), "bytes for each try");
    }
}
