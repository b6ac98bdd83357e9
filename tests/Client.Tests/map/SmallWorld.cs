/*
 * Gives tests a tiny game world: a clock, a web that answers from memory and a Lua script with the
 * given tables. Tests first say what each file's address answers, then open a map, then move time
 * with Steps, Wait or Until. Map files are built here in the formats that the game reads: walkable
 * ground, a scene bundle and a texture bundle. Dispose ends the scripts and removes the user
 * folder.
 */
using System.Text;
using Engine;

namespace Client.Tests;

/// <summary>Maps of a few objects, whose files arrive when the test wants it, and the scripts' tables that name them. The clock belongs to the test.</summary>
internal sealed class SmallWorld : IDisposable
{
    private readonly UserFolder _folder = new();
    private readonly FakeWeb _web = new();
    private double _now;

    /// <param name="tables">Lua: what stands in the table "tb_scene", and further tables.</param>
    public SmallWorld(string tables)
    {
        Clock.Source = () => _now;
        WebRequest.Client = new HttpClient(_web);
        // In this text doubled braces insert the tables and single ones belong to Lua. find
        // follows the given keys one by one and gives nil as soon as one is missing, so an absent
        // row reads as 0, length 0 or nil and raises no error.
        LuaManager.getInstance().onDecompress("base.lua", Encoding.UTF8.GetBytes($$"""
            local tables = { {{tables}} }
            local function find(...)
                local value = tables
                for _, step in ipairs({ ... }) do
                    value = type(value) == "table" and value[step] or nil
                end
                return value
            end
            function getConfigInLua(...) local value = find(...) return value ~= nil and tostring(value) or nil end
            function getConfigInLuaInt(...) return find(...) or 0 end
            function getConfigInLuaLen(...) return #(find(...) or {}) end
            function getConfigInLuaContain(...) return find(...) ~= nil end
            """));
        LuaManager.getInstance().buildLua();
    }

    public List<string> Errors { get; } = ErrorLog.Collect();

    public static Scene3DControl Map => Scene3DControl.getInstance();

    /// <summary>The address under which the loader looks for an asset.</summary>
    private static string Address(string file) => new Uri(UrlManager.GetRealResourcesRootPath(file, false).rsUrl).AbsolutePath;

    /// <summary>
    /// Tests name a file as the game does; the web knows it by the path of its full address.
    /// </summary>
    public void Has(string file, byte[] content) => _web.Say(Address(file), content);

    public void Lacks(string file) => _web.Refuse(Address(file));

    /// <summary>Neither there nor missing: it is still on its way.</summary>
    public void Delays(string file) => _web.Answers.TryRemove(Address(file), out _);

    /// <summary>
    /// Sets all three files anew, so it also ends an earlier Lacks or Delays for them.
    /// </summary>
    public void HasMap(int id, int areas = 1)
    {
        Has($"/maps/s{id}/s{id}.mpt", Ways(areas));
        Has($"/maps/s{id}/s{id}.ab", SceneFile($"scene{id}"));
        Has($"/maps/s{id}/s{id}_tex.ab", TextureFile());
    }

    /// <summary>
    /// One step is a frame of 0.02 seconds. The pause is real time, at most about 100 milliseconds,
    /// because downloads do not follow the test's clock.
    /// </summary>
    public void Steps(int count)
    {
        for (var i = 0; i < count; i++)
        {
            Loop.Frame();
            LoadManager.getInstance().OnFrame();
            FrameTimerManager.getInstance().frameHandle();
            _now += 0.02;
            // Files come from other threads, which may be late on a busy machine.
            Thread.Sleep(1);
            SpinWait.SpinUntil(static () => !OtherThreads.AreBusy, millisecondsTimeout: 100);
        }
    }

    /// <summary>Lets time pass in which nothing happens.</summary>
    public void Wait(float seconds)
    {
        // The clock jumps first; the steps after it let keep times that have run out take effect.
        _now += seconds;
        Steps(200);
    }

    /// <summary>
    /// Gives up after 5000 steps, which is 100 seconds of the test's time. If the condition already
    /// holds, no step is taken.
    /// </summary>
    public void Until(Func<bool> holds)
    {
        for (var i = 0; i < 5000 && !holds(); i++)
            Steps(1);
        Assert.That(holds(), "it has not come to that");
    }

    public void Dispose()
    {
        LuaManager.getInstance().dispose();
        _folder.Dispose();
    }

    /// <summary>Squares of 10 × 10 metres beside each other with 10 metres between them, each an area of its own.</summary>
    public static byte[] Ways(int areas)
    {
        var file = new MemoryStream();
        var to = new BinaryWriter(file);
        to.Write((byte)1);
        to.Write(areas * 4);
        for (var area = 0; area < areas; area++)
        {
            foreach (var (x, z) in new[] { (0, 0), (0, 1000), (1000, 1000), (1000, 0) })
            {
                to.Write((area * 2000) + x);
                to.Write(0);
                to.Write(z);
            }
        }
        to.Write(areas * 2);
        for (var cell = 0; cell < areas * 2; cell++)
        {
            var (corner, isFirst) = (cell / 2 * 4, cell % 2 == 0);
            // Each square is cut along its diagonal into two triangles. The area number starts at
            // 1, then come three corners and the neighbour across each edge, -1 for none. The
            // diagonal is the last edge of the first triangle and the first edge of the second.
            // Squares are not linked, so only leaps join them.
            Short((cell / 2) + 1, corner, corner + (isFirst ? 1 : 2), corner + (isFirst ? 2 : 3));
            if (isFirst)
                Short(-1, -1, cell + 1);
            else
                Short(cell - 1, -1, -1);
            const float Side = 1e6f;
            // Products for finding a point in a triangle: both edges from the first corner
            // squared, with their dot product between them. Legs of 1000 give 1e6, the diagonal
            // 2e6. The factor after them is 1 / (2e6 × 1e6 - 1e6²) = 1e-12.
            var (toThird, toSecond) = isFirst ? (2 * Side, Side) : (Side, 2 * Side);
            to.Write(toThird);
            to.Write(Side);
            to.Write(toSecond);
            to.Write(1 / (Side * Side));
            Short(745, 745, 471);
        }
        Short(0);
        to.Write((byte)0);
        // The count is one byte, so at most 127 areas fit.
        to.Write((byte)(areas * 2));
        for (var cell = 0; cell < areas * 2; cell++)
            Short(cell);
        to.Write((short)0);
        return file.ToArray();

        void Short(params int[] values)
        {
            foreach (var value in values)
                to.Write((short)value);
        }
    }

    public static byte[] SceneFile(string name)
    {
        var model = new SceneObject("model");
        var house = new SceneObject("house", model).Add<MeshRenderer>();
        house.Mesh = Primitive.Mesh(PrimitiveKind.Cube);
        house.SharedMaterials = [new Material("Lit")];
        // The four lists run in parallel, with | between the parts of an entry. They hold bad
        // entries on purpose: no renderer, material 7 of a house that has one, and a texture that
        // is not in the bundle. The good entry must still get its wall.
        var late = model.Add<SceneModels>();
        late.mListRenderer = [null, house];
        late.mListMaterialIndex = ["0", "0|7|0"];
        late.mListProperty = ["_MainTex", "_MainTex|_MainTex|_MainTex"];
        late.mListTextureName = ["wall", "wall|wall|nothing"];
        var collider = new SceneObject("collider");
        new SceneObject("box", collider).Add<BoxCollider>();
        var writer = new BundleWriter();
        writer.AddScene(name, [model, collider]);
        var bytes = writer.ToBytes();
        model.DestroyNow();
        collider.DestroyNow();
        return bytes;
    }

    private static byte[] TextureFile()
    {
        var writer = new BundleWriter();
        writer.Add(new Texture(2, 2), "wall");
        return writer.ToBytes();
    }
}
