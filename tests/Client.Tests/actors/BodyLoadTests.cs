/*
 * Puts one monster into a small world whose model files can be made to arrive, be late or be
 * missing, and runs that world step by step to see which body hangs on it. The file helpers build
 * bundles in memory and hand them to the world under the path that the monster's model is loaded
 * from. Each test begins with a new world and disposes of it at the end. The last test needs no
 * loading: it reads only the hanger table.
 */
using System.Numerics;
using Engine;

namespace Client.Tests;

/// <summary>Bodies whose files come late or not at all, while their things leave the view, change or end.</summary>
[Fresh]
public class BodyLoadTests
{
    private static readonly string[] Models = ["one", "two"];

    /// <summary>
    /// Row 1 of tb_monster is "one" and row 2 "two", in the order of Models. The hanger has no
    /// wing_sca2 and no wing_pos3, so career 2 is expected at scale 1 and career 3 at the plain
    /// wing_pos.
    /// </summary>
    private const string Tables = """
        tb_monster = { { jid = "one" }, { jid = "two" } },
        playerHanger = { all = { fileName = "f", modelName = "m", wing_pos = { 1, 2, 3 }, wing_pos2 = { 4, 5, 6 }, wing_sca3 = { 2, 2, 2 } } },
        """;

    private SmallWorld _world = null!;

    [SetUp]
    public void Begin()
    {
        new SceneObject("Main Camera").Add<Camera>();
        _world = new SmallWorld(Tables);
    }

    [TearDown]
    public void End() => _world.Dispose();

    private static string File(string model) => $"/model/{model}.ab";

    /// <summary>
    /// The bone makes a loaded body countable and its name tells the model. The scene object is
    /// only the pattern for the bundle, so it goes once the bytes are written.
    /// </summary>
    private void Comes(string model)
    {
        var body = new SceneObject(model);
        body.Add<BoxCollider>();
        _ = new SceneObject($"bone of {model}", body);
        var writer = new BundleWriter();
        writer.Add(body, model);
        _world.Has(File(model), writer.ToBytes());
        body.DestroyNow();
    }

    private static AnimalPlayer Monster() => ThingUtil.instance.addAnimal(new MonsterData(7, 1) { kind = AnKind.NPC, hp = 1, maxHp = 1, mustShow = true, showShadow = false });

    /// <summary>
    /// Two bodies would give two names, so comparing with one name also proves that the other body
    /// is gone.
    /// </summary>
    private static string Bodies(ThingPlayer thing) => string.Join(" ", thing.root!.Children.SelectMany(static body => body.Children).Select(static bone => bone.Name));

    [Test]
    public void Whatever_happens_while_it_loads_there_is_one_body_or_none([Range(1, 5)] int seed)
    {
        var random = new Random(seed);
        var monster = Monster();
        var most = 0;
        for (var i = 0; i < 150; i++)
        {
            var model = Models[random.Next(2)];
            switch (random.Next(6))
            {
                case 0:
                    // Nothing is in view but what must be.
                    monster.data!.mustShow = !monster.data.mustShow;
                    break;
                case 1:
                    Change(random.Next(1, 3));
                    break;
                case 2:
                    Comes(model);
                    break;
                case 3:
                    _world.Delays(File(model));
                    break;
                case 4:
                    monster.resetBodyUrl();
                    break;
                default:
                    ThingUtil.instance.removeThing(7);
                    monster = Monster();
                    break;
            }
            _world.Steps(random.Next(1, 6));
            // Taken after every round: 2 would mean that an old body stayed beside a new one, 0
            // that none ever came.
            most = Math.Max(most, monster.root!.Children.Count(static child => child.Children.Count > 0));
        }
        Assert.That(most, Is.EqualTo(1));
        // Either file may still be delayed from the rounds above, and the wait below needs "two".
        Array.ForEach(Models, Comes);
        monster.data!.mustShow = true;
        Change(2);
        _world.Until(() => Bodies(monster) == "bone of two");
        ThingUtil.instance.removeThing(7);
        _world.Steps(5);
        foreach (var model in Models)
        {
            var bundle = LoadManager.getInstance().getResource(File(model), "test");
            // Its own hold is given back first, or haveEle would count it.
            bundle?.returnTo("test");
            Assert.That(bundle?.haveEle() ?? false, Is.False, $"somebody still holds {model}");
        }
        Assert.That(_world.Errors, Is.Empty);

        void Change(int row)
        {
            monster.data!.objId = row;
            ((MonsterData)monster.data).resetDefaultSrc();
            if (monster.data.mustShow)
                monster.loadBody();
        }
    }

    [Test]
    public void A_body_that_could_not_be_had_is_asked_for_again()
    {
        _world.Lacks(File("one"));
        var monster = Monster();
        _world.Steps(100);
        Assert.That(monster.avatar, Is.Null);
        Comes("one");
        // Nothing is called on the monster in between: stepping alone must bring the body.
        _world.Until(() => monster.avatar != null);
    }

    // By career; 0 for a row that there is not.
    [TestCase("all", 1, "f <1, 2, 3> <1, 1, 1>")]
    [TestCase("all", 2, "f <4, 5, 6> <1, 1, 1>")]
    [TestCase("all", 3, "f <1, 2, 3> <2, 2, 2>")]
    [TestCase("none", 2, "none <0, 0, 0> <1, 1, 1>")]
    public void What_hangs_on_somebody_is_placed_by_career(string shape, int career, string placed)
    {
        var hanger = new ZhanQiHanger(shape, career);
        Assert.That($"{hanger.getModelFile()} {hanger.localposion} {hanger.localscale}", Is.EqualTo(placed));
    }
}
